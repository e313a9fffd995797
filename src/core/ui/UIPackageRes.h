/*
 * Ties the name callers use for a UI package to the folder its bundles are named after. Both are
 * cut from one path: the part after the slash is the name to search by, and the part before it, in
 * lower case, is the stem of the bundle names.
 */
#pragma once

#include <array>
#include <cctype>
#include <string>
#include <string_view>

namespace Game {

/// The UI packages that exist, each as its folder below Assets/Res/UI, "/" and its name.
struct UIPackageRes {
    // Folder and name are both spelled out because one need not follow from the other, as in
    // "Planting/Panel_Plant".
    static constexpr std::array<std::string_view, 29> UIPackagePathArray = {
        "Res_Game/Res_Game",
        "Component/Item_Component",
        "Reddot/Panel_Reddot",
        "MainView/Panel_MainView",
        "LoginView/Panel_LoginView",
        "Task/Panel_Task",
        "Building/Panel_Building",
        "Story/Panel_Story",
        "Match/Panel_Match",
        "MatchLoading/Panel_MatchLoading",
        "RoleUI/Panel_RoleUI",
        "UserView/Panel_UserView",
        "Shop/Panel_Shop",
        "BeginnerTutorial/Panel_BeginnerTutorial",
        "Planting/Panel_Plant",
        "ScencePackage/Panel_ScenePackage",
        "RoomStore/Panel_RoomStore",
        "RoomTask/Panel_RoomTask",
        "ClothesChange/Panel_ClothesChange",
        "Furnish/Panel_Furnish",
        "Backpack/Panel_Backpack",
        "CharacterFile/Panel_CharacterFile",
        "Memories/Panel_Memories",
        "Mail/Panel_Mail",
        "AreaUnlock/Panel_AreaUnlock",
        "TestUI/Panel_TestUI",
        "ClothesCollection/Panel_ClothesCollection",
        "PopReward/Pop_Reward",
        "Raffle/Panel_Raffle",
    };

    // "Shop/Panel_Shop" gives "Panel_Shop". Without a slash, `rfind` returns npos, adding 1 wraps
    // it to 0, and the whole path comes back. The result points into the path and copies nothing.
    static std::string_view NameOf(std::string_view path) { return path.substr(path.rfind('/') + 1); }
    /// The folder in lower case; the package's bundles add "_res" and "_desc" to it.
    static std::string BundleStemOf(std::string_view path) {
        std::string stem(path.substr(0, path.find('/')));
        for (char& letter : stem) letter = static_cast<char>(std::tolower(letter));
        return stem;
    }
};

}  // namespace Game
