#pragma once

#include <memory>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/render/Batch.h"

namespace Engine {

class BatchRenderer;

namespace UI {
class Widget;
}

/// Makes the window's pictures, and softens the cuts between them: when a screen or a veil comes or goes at once, the
/// picture before that fades out over the following ones. The game knows nothing of it, and neither do touches and
/// snapshots. The loop owns it.
class Dissolve {
public:
    static constexpr double Seconds = 0.25;

    /// For a cut that is none of those, in the next picture.
    static void Ask();
    /// The next picture has no cut, whatever changes or is asked for.
    static void Spare();

    explicit Dissolve(BatchRenderer& renderer) : renderer_(renderer) {}

    /// It is to be drawn before the next one is asked for.
    const Batch& NextPicture();

private:
    /// Compares with the last picture, once for each.
    bool NoticeCut();

    BatchRenderer& renderer_;
    Batch picture_, before_;
    std::vector<Ref<UI::Widget>> screens_;
    std::shared_ptr<Texture> fading_;
    double cutTime_ = 0;
};

}  // namespace Engine
