/*
 * Puts the game's reusable window frames, the story's mask and the flying resource icons on the
 * screen with sample contents. For the frames, a component of the gallery is created over the
 * garden, placed in a modal window if it needs one, and its child named frame is bound to the
 * game's own frame class, whose SetData then fills it. The mask and the flight use the game's own
 * panels and effects and need no gallery component.
 */
#include "core/ui/CommonMethods.h"
#include "core/ui/ResourceEffectManager.h"
#include "core/ui/UIManager.h"
#include "core/ui/frames/PanelCommonBase.h"
#include "core/ui/frames/PanelMaskItem.h"
#include "core/ui/frames/PanelTipsBaseItem.h"
#include "core/ui/frames/TipsWindowFrame.h"
#include "engine/assets/Bundle.h"
#include "engine/scene/CameraStack.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Ui.h"
#include "support/driver/Place.h"
#include "support/driver/Travel.h"

namespace Game {
namespace {

void EnterGarden() {
    Play::StartGame();
    Travel::ToMain();
    Play::Wait(2);  // until the login's tip has gone
}

/// A component of the gallery, on the root and over the home world.
Ref<UI::Component> ShowOverGarden(std::string_view name) {
    EnterGarden();
    // Both bundles are registered before the component is created, because Create looks it up by
    // the name of its package.
    UI::Packages::Add(Bundle::Open("gallery_desc"), Bundle::Open("gallery_res"));
    const auto view = UI::Packages::Create<UI::Component>("Gallery", name);
    UI::Root::Instance().AddChild(view);
    return view;
}

// Gives the window its content before centring it, as the position depends on the size. Returns
// the view rather than the window, so that FrameOf can find the frame inside it.
Ref<UI::Component> OpenWindow(std::string_view name) {
    const auto view = ShowOverGarden(name);
    const auto window = UI::Make<UI::Window>();
    window->SetContent(view);
    window->SetModal(true);
    window->CentreOnRoot();
    window->Show();
    return view;
}

/// An item that lasts for the run, bound to the view's frame.
template <class Item>
Item& FrameOf(const Ref<UI::Component>& view) {
    // PerRun gives the same object for the same type at each call, so the item bound here is the
    // one returned below. The view must have a child with exactly this name.
    PerRun<Item>().SetComponent(view->Child<UI::Component>("frame"));
    return PerRun<Item>();
}

void ShowAlert(int title, bool happy) {
    const auto view = OpenWindow("AlertWindow");
    // The flag serves as the page number: false is page 0 and true page 1. The frame gets the same
    // flag, so that the view and its frame agree.
    view->GetController("mood")->SetPage(happy);
    FrameOf<TipsWindowFrame>(view).SetData(CommonMethods::ClientString(title), happy);
    Play::Wait(1.4);
}

// Both places show the same panel and line; only the kind of fade and the moment at which it is
// caught differ.
void PlayMask(CameraFadeType type, double seconds) {
    EnterGarden();
    PanelMaskItem& mask = PerRun<PanelMaskItem>();
    mask.SetComponent(UIManager::Instance().CreateUIPanel("MaskPanel", "Panel_Story"));
    mask.SetData(CameraStack::Main()->Owner().Position(), type, {},
                 Play::IsEnglish() ? "The next morning, the mist had lifted..." : "第二天清晨，雾散了……");
    Play::Wait(seconds);
}

const Place large("frame-large", "a large panel in the common frame", [] {
    // The panel goes straight onto the root, without the modal window that the alerts and tips are
    // given.
    FrameOf<PanelCommonBase>(ShowOverGarden("LargePanel")).SetData();
    Play::Wait(0.5);
});

const Place happy("frame-alert-happy", "the alert frame with the happy blossom spirit",
                  [] { ShowAlert(7010115, true); });
const Place sad("frame-alert-sad", "the alert frame with the sad blossom spirit", [] { ShowAlert(7010220, false); });

const Place confirm("frame-tips-confirm", "the tips frame with confirm and cancel", [] {
    // Passes no price and no resource and sets the last flag, whereas the place below gives 1200
    // gold and leaves that flag at its default. The two calls bring up the two sets of buttons of
    // one frame.
    FrameOf<PanelTipsBaseItem>(OpenWindow("TipsWindow")).SetData(7010008, {}, {}, true);
    Play::Frames();
});

const Place buy("frame-tips-buy", "the tips frame with its buy button", [] {
    FrameOf<PanelTipsBaseItem>(OpenWindow("TipsWindow")).SetData(7010008, 1200, ResourceType::Gold);
    Play::Frames();
});

const Place typing("mask-text", "the story's mask with its typed line", [] { PlayMask(CameraFadeType::TextFade, 1); });
const Place closing("mask-closing", "the story's mask as it closes", [] { PlayMask(CameraFadeType::LessenFade, 0.4); });

const Place flight("flight", "a diamond, gold and a Yurbel on their way to the counters", [] {
    EnterGarden();
    UI::Root& root = UI::Root::Instance();
    // Takes its points in the root's coordinates and converts them, since the effect wants global
    // ones; the numbers below can thus be read off the layout.
    const auto fly = [&](ResourceType type, Vec2 from, Vec2 to, Vec2 scale) {
        ResourceEffectManager::Instance().MoveIconWithBezierCurve(type, {88, 88}, root.LocalToGlobal(from),
                                                                  root.LocalToGlobal(to), 0.5f, 0.3f, &root, 1,
                                                                  Ease::Linear, true, {}, 0, scale);
    };
    // The Yurbel starts at the top and flies down at a fifth of its size; the gold and the diamond
    // rise from below to the height of 74 at full size.
    fly(ResourceType::Yurbel, {260, 74}, {700, 960}, {0.2f, 0.2f});
    fly(ResourceType::Gold, {1200, 960}, {576, 74}, {1, 1});
    fly(ResourceType::Diamond, {1700, 800}, {924, 74}, {1, 1});
    // Long enough for the icons to be under way, and short enough that they are still in flight.
    Play::Wait(0.65);
});

}  // namespace
}  // namespace Game
