#pragma once

#include <optional>
#include <string>

#include "core/Prelude.h"
#include "engine/services/Purchases.h"
#include "engine/ui/Window.h"

namespace Game {

/// Stands in for the store's sheet, above every window: buy without money, cancel, or fail. It answers exactly once,
/// when it leaves the stage, and then disposes itself.
class TestPurchaseBox final : public UI::Window {
public:
    static constexpr const char* NAME = "TestPurchaseBox";
    static constexpr int Order = 900;

    /// None for a purchase.
    using Answer = std::optional<Purchases::Refusal>;

    TestPurchaseBox(const std::string& productId, Delegate<Answer> answered);

private:
    void Choose(Answer answer);
    void OnHide() override;

    Delegate<Answer> answered_;
    Answer answer_ = Purchases::Refusal::UserCancelled;
};

}  // namespace Game
