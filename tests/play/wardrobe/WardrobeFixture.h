#pragma once

#include "engine/anim/SkeletonPlayer.h"
#include "play/mainview/MainViewFixture.h"
#include "support/driver/Census.h"
#include "support/driver/StandIns.h"
#include "userdata/PlayerClothesInfo.h"

namespace Game {

/// The skins of the heroine in a panel, sorted and without "default".
inline std::vector<std::string> SkinsIn(std::string_view holder) {
    auto skins = Play::WaitFor(holder, 0)->Node()->FindBelow<SkeletonPlayer>()->Skins();
    std::erase(skins, "default");
    std::ranges::sort(skins);
    return skins;
}

class WardrobeFixture : public MainViewFixture {
protected:
    using Ids = std::vector<int>;
    using From = AddClothesWinodwFrom;

    /// What the first brand lacks for a new player.
    inline static const Ids RestOfMorningDew{10004, 10005, 10006, 10007, 10008, 10009};

    static void Give(const Ids& ids) { Raise(Event::ClothesChange_AddClothesMute, ids); }
    static const Ids& Owned() { return PlayerClothesInfo::Wardrobe().ClothesList; }
    static void Open(GameEvent<> panel) {
        Raise(panel);
        Play::Wait(0.5);
    }
    static void ComeBack(Play::Ending ending) {
        Play::Restart(ending);
        EnterGarden();
    }

    static bool Shows(const std::string& text) { return std::ranges::count(Play::Texts(), text) > 0; }
    /// The bare name of what a loader shows.
    static std::string PictureIn(std::string_view path) {
        const std::string address = Play::WaitFor(path, 0).As<UI::Loader>()->Address();
        return address.substr(address.rfind('/') + 1);
    }
};

}  // namespace Game
