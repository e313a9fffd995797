/*
 * Prepares a stock of boosters and uses them through the robot. The enumeration's order links a
 * button's index to its item id.
 */
#include "support/robot/BoosterBar.h"

#include <stdexcept>

#include "core/defines/SysConfigDefine.h"
#include "support/driver/Play.h"
#include "support/driver/Travel.h"
#include "support/robot/Robot.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/PlayerPackageInfo.h"

namespace Game::BoosterBar {
namespace {

// Indexed by Booster, so the two orders must agree.
constexpr int ItemIds[] = {SysConfigDefine::TIANGONGCHUI_ID, SysConfigDefine::BISHUIZHU_ID,
                           SysConfigDefine::JINGTIANLEI_ID, SysConfigDefine::QIANKUNSHAN_ID};

}  // namespace

int ItemIdOf(Booster booster) {
    return ItemIds[static_cast<int>(booster)];
}

void StartGameWith(int count) {
    Play::StartGame();
    Travel::ToMain();
    PlayerMatchInfo::SetCurrentLevelIDByGM(24);
    // Adds the difference to what is owned: for a count of 3, owning 1 adds 2.
    for (const int id : ItemIds) PlayerPackageInfo::AddPackageItem(id, count - PlayerPackageInfo::GetItemCount(id));
}

void Use(Booster booster, Cell cell) {
    if (!Robot::UseBooster(static_cast<int>(booster), cell)) throw std::runtime_error("The booster bar did not answer");
}

}  // namespace Game::BoosterBar
