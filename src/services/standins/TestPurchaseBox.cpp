/*
 * Shows a product with three buttons and passes the choice on when the window hides. Buttons only
 * set the answer and hide; `OnHide` is the one place that reports it.
 */
#include "services/standins/TestPurchaseBox.h"

#include "core/ui/RequireChild.h"
#include "core/ui/UIManager.h"
#include "engine/ui/Text.h"

namespace Game {

TestPurchaseBox::TestPurchaseBox(const std::string& productId, Delegate<Answer> answered)
    : answered_(std::move(answered)) {
    const Ref<UI::Component> view = UIManager::Instance().CreateUIPanel(NAME, "Item_Component");
    // The box then stays without content, which `TestPurchases::Buy` checks before showing it.
    if (!view) return;
    SetContent(view);
    SetSortingOrder(Order);
    SetModal(true);
    OrphanFlag = true;
    RequireChild<UI::Text>(view, "product")->SetText(productId);
    RequireChild(view, "buy")->OnClick().Set(Bind(this, &TestPurchaseBox::Choose, Answer()));
    RequireChild(view, "fail")
        ->OnClick()
        .Set(Bind(this, &TestPurchaseBox::Choose, Answer(Purchases::Refusal::PaymentDeclined)));
    // Cancel leaves `answer_` at its initial value, `UserCancelled`.
    RequireChild(view, "cancel")->OnClick().Set(Bind(this, &TestPurchaseBox::Hide));
}

void TestPurchaseBox::Choose(Answer answer) {
    answer_ = answer;
    Hide();
}

void TestPurchaseBox::OnHide() {
    answered_(answer_);
    Dispose();
}

}  // namespace Game
