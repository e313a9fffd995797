#include <algorithm>

#include "core/Prelude.h"
#include "engine/input/Input.h"
#include "support/EngineTest.h"
#include "support/driver/Place.h"
#include "support/journey/Sight.h"

namespace Game {
namespace {

constexpr const char *Garden = "MainViewMediator", *Menu = "MainMenuWindow", *Level = "MatchMediator";
constexpr const char *Room = "FurnishMediator", *Tutorial = "BeginnerTutorialMediator";

/// A place, and what lies in front once the Escape key has been pressed there.
struct Way {
    const char *place, *front;
};
constexpr Way Ways[] = {
    {"settings", Menu},
    {"language", "SettingsWindow"},
    {"sign-out", Menu},
    {"main-menu", Garden},
    {"profile", Garden},
    {"rename", "AvatarWindow"},
    {"backpack", Menu},
    {"memories", Menu},
    {"memory", "MemoriesMediator"},
    {"character-files", Menu},
    {"character-files-drawer", "CharacterFileMediator"},
    {"collection", Menu},
    {"collection-brand", "ClothesCollectionMediator"},
    {"collection-reward", "ClothesCollectionMediator"},
    {"mail", Garden},
    {"mail-open", "MailMediator"},
    {"exchange-code", Garden},
    {"contact", Garden},
    {"phone", Garden},
    {"rating", Garden},

    {"tasks", Garden},
    {"world-styles", Garden},
    {"area-unlock", Garden},
    {"power-gift", Garden},
    {"reward", Garden},
    {"reward-task", Garden},
    {"clothes-get", Garden},
    {"scene-packages", Garden},
    {"message-box-two", Garden},

    {"info-gold", Garden},
    {"short-power", Garden},
    {"short-gold", Garden},
    {"buy-prop", Garden},
    {"exchange", Garden},
    {"shop-gold", Menu},
    {"test-purchase", Garden},
    {"shop-unavailable", "ShopMediator"},
    {"gift-bag", Garden},
    {"room-store", Garden},
    {"room-store-buy", "RoomStoreMediator"},
    {"raffle-wish", Garden},
    {"raffle-gold", Garden},
    {"ad-yurbel", Garden},
    {"free-gold", Garden},

    {"room-empty", Garden},
    {"room-markers", Room},
    {"room-options", Room},
    {"room-buy", "FurnishOptionMediator"},
    {"room-reward", Room},
    {"room-unlock", Room},
    {"room-photo", Room},
    {"room-tasks", Room},
    {"nursery-intro", Room},
    {"nursery-start", Garden},
    {"nursery-frenzy-intro", "PlantMediator"},
    {"nursery-level", "PlantMediator"},
    {"wardrobe", Garden},
    {"wardrobe-how-to-get", "ClothesChangeMediator"},

    {"level-info", Garden},
    {"win-streak", "MatchInfoMediator"},
    {"board", "MatchExitMediator"},
    {"level-exit", Level},
    {"level-exit-clothes", Level},
    {"level-aim", Level},

    // Nothing leads out of these but a name, a price, a loss or time.
    {"task-name", "NamedWindow"},
    {"task-choice", "TaskChooseMediator"},
    {"buy-steps", "MatchBuyStepsMediator"},
    {"buy-steps-power", "MatchBuyStepsMediator"},
    {"buy-steps-clothes", "MatchBuyStepsMediator"},
    {"level-passed", Level},
    {"ad-card", "AdCard"},
    {"waiting", "RequestTipsWindow"},
    {"update-prompt", "UpdateTipWindow"},
    {"login-start", "LoginViewMediator"},
    {"story-conversation", "StoryMediator"},
    {"guide-9010102", Tutorial},
    {"guide-9010401", Tutorial},
};

class BackKey : public EngineTest, public testing::WithParamInterface<Way> {};

TEST_P(BackKey, LeavesWhatLiesInFrontIfThatIsHarmless) {
    const Place* place = Place::Named(GetParam().place);
    place->Visit();
    for (const std::string_view error : place->errors) TakeMessages(error);
    Play::Wait(1);
    Input::PutKey(Key::Escape);
    Play::Wait(1.5);
    EXPECT_EQ(Sight::FrontScreen(), GetParam().front);
}

INSTANTIATE_TEST_SUITE_P(At, BackKey, testing::ValuesIn(Ways), [](const auto& info) {
    std::string name = info.param.place;
    std::ranges::replace(name, '-', '_');
    return name;
});

}  // namespace
}  // namespace Game
