#pragma once

#include "core/module/Facade.h"

// What the features below the tutorial ask of it.
namespace Game {

/// What starts a chain of steps: the Guide table's `premise`.
enum class BeginnerTutorialType {
    None = 0,  ///< a step inside a chain
    StoryTutorialType = 1,
    MatchInfoTutorialType = 2,
    MatchInstanceTutorialType = 3,
    BackMainSceneType = 4,
    FirstOpenPanelType = 5,
};

/// What a step asks for: its `type`.
enum class GestureType { None = 0, SingleClick = 1, FingerSlide = 2, DoubleClick = 3, ClickSolidArea = 4 };

/// How a step sets its target off: its `highlightType`.
enum class TutorialType {
    None = 0,
    NoMask = 1,
    UIHighLight = 2,  ///< the target's own panel darkens the rest
    UI = 3,
    Match = 4,
    AllMask = 5,
};

/// Whether a step of this kind is completed by `BeginnerTutorial_SetCurrentUIWidgetClicked`.
constexpr bool PointsAtInterface(TutorialType type) {
    return type >= TutorialType::NoMask && type <= TutorialType::UI;
}

/// The tutorial's proxy derives from this and is registered as "BeginnerTutorialProxy".
class TutorialSource {
public:
    /// The running step; 0 when there is none, or no tutorial module.
    static int GetCurrentTutorialID() {
        const auto* chain = ProxyAs<TutorialSource>("BeginnerTutorialProxy");
        return chain ? chain->CurrentTutorialID() : 0;
    }

protected:
    ~TutorialSource() = default;
    virtual int CurrentTutorialID() const = 0;
};

/// The tutorial's panel derives from this and is registered as "BeginnerTutorialMediator".
class TutorialOverlay {
public:
    /// None while it is not registered. Any event may close it, so ask again instead of keeping the answer.
    static TutorialOverlay* Find() { return MediatorAs<TutorialOverlay>("BeginnerTutorialMediator"); }
    static bool IsShowing() {
        const auto* overlay = Find();
        return overlay && overlay->IsShowingTutorial();
    }
    /// Whether all but the target of a step is dark.
    static bool IsScreenDark() {
        const auto* overlay = Find();
        return overlay && overlay->DarkensScreen();
    }

    virtual bool IsShowingTutorial() const = 0;
    virtual bool DarkensScreen() const = 0;
    virtual GestureType CurrentGestureType() const = 0;
    /// Whether any press ends the step: it asks for no gesture, and has shown for long enough to be noticed.
    virtual bool EndsAtAnyPress() const = 0;
    /// For `ClickSolidArea`, the facility group to tap.
    virtual int GetTypeParam() const = 0;

    /// Whether the step waits for a tap on something in the garden.
    virtual bool IsClickOnWorldObject() const = 0;
    // Whether this is the move on the board that the step asks for. If so, the tutorial goes on.
    virtual bool CheckClickHighlightLoader(int elementRow, int elementCol) = 0;
    virtual bool CheckSlideHighlightLoader(int firstElementRow, int firstElementCol, int secondElementRow,
                                           int secondElementCol) = 0;

protected:
    ~TutorialOverlay() = default;
};

}  // namespace Game
