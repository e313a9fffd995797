/*
 * Numbers the kinds of red dot from 0 to 16 without gaps, as the manager creates its flags by
 * counting through them.
 */
#pragma once

namespace Game {

/// The things that a badge can announce.
enum class RedDotType {
    None = 0,
    Task_MainTask = 1,
    Task_DailyTask = 2,
    Task_EnterPlant = 3,
    User_Shop = 4,
    User_PersonalInfo = 5,
    User_Package = 6,
    User_Mail = 7,
    User_CharacterFile_Character = 8,
    User_CharacterFile_Story = 9,
    User_Memories = 10,
    User_Set = 11,
    Main_Match = 12,
    ScenePackage = 13,
    RoomTask = 14,
    Clothe = 15,
    ClothesCollect = 16,
};

// Has to name the highest value: a kind above it would get no flag, and setting it would do
// nothing.
inline constexpr RedDotType LastRedDotType = RedDotType::ClothesCollect;

}  // namespace Game
