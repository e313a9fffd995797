/*
 * Builds the panel over a character's head and runs the life of its 3D bubble: pop up, stay for
 * some seconds, hide, call back. These steps are chained through `timed_`, and ending that scope
 * drops what is still to come of the bubble. `onGone_` holds the callback still owed and is
 * emptied as it is taken, so that it cannot run twice. CreateRoleUI has to come first for a bubble
 * to show.
 */
#include "world/characters/HeadBubbles.h"

#include <fmt/core.h>

#include "core/defines/SysPathDefine.h"
#include "core/resources/ObjectManager.h"
#include "core/ui/UIManager.h"
#include "engine/app/Screen.h"
#include "engine/scene/CameraStack.h"
#include "engine/ui/Packages.h"
#include "engine/ui/SceneView.h"
#include "world/RoleComponent.h"
#include "world/characters/CallNextFrame.h"
#include "world/characters/RoleUIPanel.h"

namespace Game {
namespace {

constexpr const char* Package = "Panel_RoleUI";
constexpr const char* Panel = "RoleUIPanel";
constexpr const char* Shadow = "RoleShadow";
constexpr int SortingOrder = 10;
/// How far the main view's resource bar and its columns of buttons reach into the window, in design pixels.
constexpr float BarReach = 110, ButtonsReach = 200;

void AddShadow(SceneObject& character) {
    if (character.Child(Shadow)) return;
    const std::string path = fmt::format(SysPathDefine::ROLE_MODULE_TEMPLATE_ROOT, Shadow);
    if (const auto shadow = ObjectManager::Instance().InstantiateObject(path))
        shadow->SetParent(&character, Keep::Local);
}

}  // namespace

// The header only declares RoleUIPanel; here the type is complete, as destroying the owned panel
// needs.
HeadBubbles::HeadBubbles() = default;
HeadBubbles::~HeadBubbles() = default;

void HeadBubbles::OnDestroying() {
    // Ended first, so that no delayed hide reaches a panel that is being taken down.
    timed_.End();
    if (_roleUIPanel) _roleUIPanel->OnDestoryComponent();
}

void HeadBubbles::CreateRoleUI(SceneObject& character) {
    AddShadow(character);
    UIManager::Instance().CreateUIPanel(Panel, Package, /*isHUD=*/true);
    const auto content = UI::Packages::Create<UI::Component>(Package, Panel);
    // Without content `roleUI_` stays empty, CanShow answers false, and bubbles only call back a
    // frame later.
    if (!content) return;

    roleUI_ = SceneObject::Create("RoleUI", &character);
    roleUI_->SetEngineLayer(Layer::WorldTop);
    if (const auto top = character.Child("HeadTop")) {
        roleUI_->SetLocalPosition(top->LocalPosition() - RoleComponent::AboveHead);
    }
    const Ref<UI::SceneView> view = roleUI_->Add<UI::SceneView>();
    view->SetSortingOrder(SortingOrder);
    view->SetAlwaysOnTop(true);  // or a butterfly would sit on the words
    view->SetContent(content);
    _roleUIPanel = MakeOwn<RoleUIPanel>();
    _roleUIPanel->SetComponent(content);
}

void HeadBubbles::SetRoleId(int roleId) {
    if (_roleUIPanel) _roleUIPanel->SetData(roleId);
}

void HeadBubbles::Show3D(const std::string& text, Vec3 position, float seconds, Delegate<> onGone) {
    if (!CanShow()) return CallNextFrame(this, std::move(onGone));
    timed_.End();
    timed_.Begin();
    // The replaced bubble still gets its callback. If A is to stay 5 seconds and B comes after 2,
    // ending the scope drops A's hide; A's callback runs on the next frame, while B's waits in
    // `onGone_`.
    CallNextFrame(this, std::exchange(onGone_, std::move(onGone)));
    // The seconds count from the end of the pop-up, or from now if a 3D bubble shows already.
    _roleUIPanel->ShowHeadBubble(text, position, BubbleType::Bubble3D,
                                 Bind(timed_, [this, seconds] { StartTask(timed_, HideAfter(seconds)); }));
}

bool HeadBubbles::HasRoomFor(const std::string& text, Vec3 position) const {
    const Ref<Camera> camera = CameraStack::Main();
    if (!camera || !CanShow() || IsTalking()) return false;
    const Vec2 size = _roleUIPanel->SizeFor(text);
    // The tip is the middle of the bubble's lower edge. A bubble 2 wide and 1 high with its tip at
    // (5, 3) spans (4, 3) to (6, 4) before both corners are turned into screen pixels.
    const Vec3 tip = roleUI_->Position() + position;
    const Vec2 low = camera->WorldToScreen(tip - Vec3{size.x / 2, 0, 0});
    const Vec2 high = camera->WorldToScreen(tip + Vec3{size.x / 2, size.y, 0});
    const Rect area = Screen::SafeArea();
    const float buttons = ButtonsReach * Screen::DesignScale(), bar = BarReach * Screen::DesignScale();
    return low.x >= area.x + buttons && high.x <= area.x + area.width - buttons && low.y >= area.y &&
           high.y <= area.y + area.height - bar;
}

void HeadBubbles::CutShort() {
    if (!IsTalking()) return;
    timed_.End();
    timed_.Begin();
    // `onGone_` is left alone, so the callback comes by the usual way once the bubble has faded.
    StartTask(timed_, HideAfter(0));
}

bool HeadBubbles::IsTalking() const {
    return CanShow() && _roleUIPanel->IsShowing(BubbleType::Bubble3D);
}

Task HeadBubbles::HideAfter(float seconds) {
    co_await Seconds{seconds};
    // The field is emptied before the call, so the callback may itself show a new bubble and store
    // the next one.
    _roleUIPanel->HideHeadBubble(BubbleType::Bubble3D, Bind(timed_, [this] { std::exchange(onGone_, {})(); }));
}

void HeadBubbles::Show2D(Vec3 position, Delegate<> onShown) {
    if (!CanShow()) return CallNextFrame(this, std::move(onShown));
    // A 3D bubble pushed aside here keeps its running time, and its callback still comes at the
    // end of it.
    _roleUIPanel->ShowHeadBubble({}, position, BubbleType::Bubble2D, std::move(onShown));
}

}  // namespace Game
