#include "support/driver/GuideRoads.h"

#include <algorithm>

#include "core/events/EventCenter.h"
#include "support/driver/Garden.h"
#include "support/driver/Nursery.h"
#include "support/driver/Play.h"
#include "support/driver/Rooms.h"
#include "support/driver/Travel.h"
#include "support/driver/Tutorial.h"
#include "userdata/PlayerMatchInfo.h"

namespace Game::Tutorial {
namespace {

template <int Head, int LastTask = 0>
void InGarden() {
    Garden::Enter(LastTask);
    Play::Wait(3);  // for the tips of the login
    Begin(Head);
}

void WhenTheRoomsOpen() {
    Garden::Enter(3020105);
    Raise(GameEventType::Story_StoryFinished, 1051);
    Play::Wait(3);
    Begin(9011001);
}

void InBareRoom() {
    Rooms::StartInGarden();
    Play::Wait(3);
    SwitchOn();
    Rooms::Enter();
}

void AfterFirstPiece() {
    Rooms::StartInGarden();
    Rooms::EnterToFurnish();
    SwitchOn();
    Rooms::Buy(1010002);
}

template <int Level>
void BeforeLevel() {
    Play::StartGame();
    Travel::ToMain();
    PlayerMatchInfo::SetCurrentLevelIDByGM(Level);
    SwitchOn();
    Play::Wait(1);
    Play::Press("m_levelBtn");
}

template <int Level>
void InLevel() {
    Play::StartGame();
    Travel::ToMain();
    PlayerMatchInfo::SetCurrentLevelIDByGM(Level);
    SwitchOn();
    Travel::CloseDoorsToMatch();
}

void FromMenu(const char* button) {
    Garden::Enter(3020107);
    Play::Wait(3);
    Play::Press("m_characterBtn");
    Play::Wait(0.5);
    SwitchOn();
    Play::Press(button);
}

void InNursery() {
    Nursery::StartInGarden();
    SwitchOn();
    Nursery::Open();
}

constexpr Road AllRoads[] = {
    {9010101, InGarden<9010101>},
    {9010102, InGarden<9010101>},
    {9010201, InGarden<9010201, 3020101>},
    {9010301, BeforeLevel<1>},
    {9010401, InLevel<1>},
    {9010402, InLevel<1>},
    {9010501, InGarden<9010501, 3020101>},
    {9010601, InLevel<2>},
    {9010602, InLevel<2>},
    {9010701, InLevel<3>},
    {9010702, InLevel<3>},
    {9010703, InLevel<3>},
    {9010801, InLevel<5>},
    {9010802, InLevel<5>},
    {9010901, BeforeLevel<8>},
    {9010902, BeforeLevel<8>},
    {9011001, WhenTheRoomsOpen},
    {9011101, InBareRoom},
    {9011102, InBareRoom},
    {9011103, InBareRoom},
    {9011104, InBareRoom},
    {9011201, AfterFirstPiece},
    {9011301, InNursery},
    {9011302, InNursery},
    {9011303, InNursery},
    {9011304, InNursery},
    {9011401, [] { FromMenu("btn_pdjy"); }},
    {9011501, [] { FromMenu("btn_files"); }},
    {9011601, [] { FromMenu("btn_personalInfo"); }},
    {9011701, InLevel<4>},
    {9011801, InLevel<8>},
    {9011901, InLevel<15>},
    {9012001, InLevel<26>},
    {9012101, InLevel<28>},
    {9012201, InLevel<13>},
};

}  // namespace

std::span<const Road> Roads() {
    return AllRoads;
}

void Reach(int guideId) {
    std::ranges::find(AllRoads, guideId, &Road::guideId)->toChain();
    while (WaitForStep() != guideId) FollowStep();
}

}  // namespace Game::Tutorial
