/*
 * Shows the UI kit on panels of its own, in front of a lawn and without the game around them.
 * ShowGalleryPanel loads the scene, adds the packages in the run's language and puts one panel on
 * the root; the places then set its widgets in motion and stop at a telling moment. Windows are
 * opened by click handlers that are attached here and then pressed as a player would.
 */
#include "UiGallery.h"

#include "engine/app/Screen.h"
#include "engine/assets/Bundle.h"
#include "engine/input/Input.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Ui.h"
#include "support/driver/Place.h"

namespace Engine {

using namespace UI;

void AddGalleryPackages() {
    // The branch is chosen before the packages are added: "en" for an English run, "tc" for every
    // other.
    Packages::SetBranch(Play::IsEnglish() ? "en" : "tc");
    // Each stem stands for two bundles, so "gallery" opens gallery_desc and gallery_res.
    for (const std::string stem : {"res_game", "gallery"}) {
        Packages::Add(Bundle::Open(stem + "_desc"), Bundle::Open(stem + "_res"));
    }
}

Ref<UI::Component> ShowGalleryPanel(std::string_view name) {
    Scenes::LoadNow("GalleryLawn");
    AddGalleryPackages();
    const auto panel = Packages::Create<UI::Component>("Gallery", name);
    Root::Instance().AddChild(panel);
    return panel;
}

namespace {

// The name is taken by value, since the function is bound to clicks that come after the caller has
// returned.
void OpenWindow(std::string name) {
    const auto window = Make<Window>();
    window->SetContent(Packages::Create<UI::Component>("Gallery", name));
    window->SetModal(true);
    window->CentreOnRoot();
    // No caller keeps the window, so it disposes of itself once it has left the stage.
    window->RemovedFromStage().Add(Bind(window, &Window::Dispose));
    window->Show();
    // The content must have a transition named "open". The qualifier tells this function from the
    // driver's Play.
    UI::Play(window->Content()->GetTransition("open"));
}

void ReachLevelWindow() {
    ShowGalleryPanel("Home")->Child("level")->OnClick().Set(Bind(&OpenWindow, std::string("LevelWindow")));
    Play::Press("level");
    Play::Wait(0.6);
}

/// The curve as a row of beads, and a fruit that a tween with that easing carries along it.
void PlotEasing(UI::Component& plot, Ease ease) {
    // Places a widget by its middle: the pivot of one half also serves as its anchor, so no half
    // size has to be taken off the position.
    const auto centred = [&](const Ref<Widget>& widget, float size, Vec2 position) {
        widget->SetPivot({0.5f, 0.5f}, true);
        widget->SetSize({size, size});
        widget->SetPosition(position);
        plot.AddChild(widget);
    };
    // 24 steps make 25 beads, as both ends of the curve get one.
    constexpr int Beads = 24;
    for (int i = 0; i <= Beads; ++i) {
        const float time = static_cast<float>(i) / Beads;
        const auto bead = Make<Graph>();
        bead->SetColor(Color::Rgb(0x2DA897));
        bead->SetCornerRadius(5);
        // The y axis points down, so the eased value is taken from 1. On a plot of 240 by 120,
        // linear easing puts bead 12 (time 0.5) at (120, 60) and bead 0 at (0, 120), the lower
        // left corner.
        centred(bead, 10, plot.Size() * Vec2{time, 1 - Eased(ease, time)});
    }
    const auto fruit = Make<Loader>();
    fruit->SetAddress("ui://Res_Game/icon-yurbel");
    centred(fruit, 60, {0, plot.Height()});
    // Time runs evenly along x while y follows the easing. Both tweens need the same length and
    // the same loops, or the fruit would leave the beads.
    TweenX(fruit, plot.Width(), 2).WithEase(Ease::Linear).WithLoops(ForEver);
    TweenY(fruit, 0, 2).WithEase(ease).WithLoops(ForEver);
}

const Place texts("gallery-texts", "text styles, wrapping, shrinking, markup and typing",
                  [] {
                      ShowGalleryPanel("Texts");
                      const auto line = Play::Find("story").As<Label>()->TitleText();
                      line->StartTyping();
                      // In the 1.1 seconds below this makes about 44 steps in English and 22
                      // otherwise, so the text is caught while it is being typed.
                      Timers::Every(Play::IsEnglish() ? 0.025 : 0.05, Bind(line, &Text::TypeNext));
                      Play::Wait(1.1);
                  },
                  {"tooLong", "scripts"});

const Place buttons("gallery-buttons", "the kit's buttons in all their states", [] {
    ShowGalleryPanel("Buttons");
    // Each button gets a finger of its own, 0 and 1, and neither is lifted, so both stay pressed
    // at once.
    for (int finger = 0; const char* name : {"pressed", "pressedToo"}) {
        const auto button = Play::Find(name);
        Input::PutTouchDown(Screen::FlipY(button->LocalToGlobal(button->Size() / 2)), finger++);
    }
    Play::Frames();
});

const Place bars("gallery-bars", "progress bars, one of them on its way", [] {
    ShowGalleryPanel("Bars");
    // The tween takes 3 seconds and the place stops after 1, with the bar still moving.
    Play::Find("loading").As<ProgressBar>()->TweenValue(100, 3);
    Play::Wait(1);
});

const Place window("gallery-window", "a window over the modal layer", ReachLevelWindow);

const Place windows("gallery-windows", "two modal windows: the layer lies below the upper one", [] {
    ReachLevelWindow();
    // The handler can be attached only once the level window is open, as the button is looked up
    // in what is on screen.
    Play::Find("third")->OnClick().Set(Bind(&OpenWindow, std::string("Question")));
    Play::Press("first");
    Play::Press("third");
});

const Place tweens("gallery-tweens", "every easing, a curved path and an authored transition", [] {
    const auto sheet = ShowGalleryPanel("Tweens")->Child<UI::Component>("sheet");
    // The index serves both as the place of the name and as the value of the easing, so EaseNames
    // must keep the order of the enumeration.
    for (std::size_t i = 0; i < EaseNames.size(); ++i) {
        const auto card = Packages::Create<Label>("Gallery", "Easing");
        card->SetTitle(std::string(EaseNames[i]));
        // Four cards to a row, 414 apart and 270 down. Card 5 is in column 1 of row 1, at (63 +
        // 414, 90 + 270) = (477, 360).
        card->SetPosition(Vec2{63, 90} + Vec2{414, 270} * Vec2{static_cast<float>(i % 4), static_cast<float>(i / 4)});
        sheet->AddChild(card);
        PlotEasing(*card->Child<UI::Component>("plot"), static_cast<Ease>(i));
    }
    const CurvePath arc({{{40, 200}, Vec2{195, -10}}, {{350, 200}}});
    TweenAlong(Play::Find("coin"), arc, 2).WithEase(Ease::Linear).WithLoops(ForEver, LoopKind::ThereAndBack);
    // The tweens take 2 seconds one way, so they are seen at 55 percent of it.
    Play::Wait(1.1);
});

}  // namespace
}  // namespace Engine
