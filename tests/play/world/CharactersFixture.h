/*
 * Gives character tests short ways to read a role's place, heading, animation and bubble, and to
 * enter or leave a story. The readings go straight to the components of the role's scene object,
 * so they show its state at the moment of the call.
 */
#pragma once

#include <string>

#include "engine/anim/Animator.h"
#include "engine/iso/IsoObject.h"
#include "engine/ui/Label.h"
#include "engine/ui/SceneView.h"
#include "engine/ui/Text.h"
#include "support/EngineTest.h"
#include "support/driver/Garden.h"
#include "support/driver/Play.h"
#include "world/RoleAndNPCController.h"
#include "world/RoleComponent.h"

namespace Game {

class CharactersFixture : public EngineTest {
protected:
    using Role = Ref<RoleComponent>;

    static RoleAndNPCController& Characters() { return RoleAndNPCController::Instance(); }
    /// As a story does: nobody begins an act of their own.
    static void BeginStory() { Characters().SetCurrentCharactersState(CharacterMode::InScenarioMode); }
    // Lets go of the roles first, then sets the mode in which they may begin acts again.
    static void EndStory() {
        Characters().ReleaseTheStoryOnRoles();
        Characters().SetCurrentCharactersState(CharacterMode::None);
    }

    // In isometric ground units, not the world position of the object.
    static Vec3 PlaceOf(const Role& role) { return role->IsometricComponent()->Position(); }
    static bool IsAt(const Role& role, Vec3 place) { return (PlaceOf(role) - place).Length() < 0.02f; }
    static float HeadingOf(const Role& role) { return role->Owner().LocalAngles().y; }
    static std::string StateOf(const Role& role) { return role->Owner().Find<Animator>()->StateName(); }

    static Ref<UI::Label> BubbleOf(const Role& role, std::string_view name = "bubbleIn3D") {
        return role->Owner().FindBelow<UI::SceneView>()->Content()->Child<UI::Label>(name);
    }
    /// Empty while its bubble is hidden.
    static std::string LineOf(const Role& role) {
        return BubbleOf(role)->IsVisible() ? BubbleOf(role)->TitleText()->GetText() : "";
    }

    // Holds the counter by reference, so it must outlive any callback still to come.
    Delegate<> Counting(int& calls) {
        return Bind(scope_, [&calls] { ++calls; });
    }
};

}  // namespace Game
