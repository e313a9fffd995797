#pragma once

#include <vector>

#include "core/Prelude.h"
#include "engine/tween/Tween.h"
#include "engine/ui/List.h"

namespace Game {

/// The reel of the result popup, which owns it: it spins through the factors that an ad can bring, slows down, and
/// comes to rest on the one that was drawn.
class FactorReel final : public Object {
public:
    /// With a `drawn` that is not among the factors it rests on the first.
    FactorReel(const Ref<UI::List>& list, std::vector<float> factors, float drawn);

    /// "x2.5"
    static std::string Caption(float factor);

    /// On the drawn factor, at once.
    void Stop();

private:
    void RenderRow(int item, const UI::List::Row& row) const;
    void Turn();

    Ref<UI::List> list_;
    std::vector<float> factors_;
    int stopRow_ = 0;
    float speed_ = 0;
    int _smTimerId = 0;
    /// The speed over time; the reel looks for its row once this has ended.
    Tween _smSequ;
};

}  // namespace Game
