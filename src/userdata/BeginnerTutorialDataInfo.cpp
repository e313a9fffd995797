#include "userdata/BeginnerTutorialDataInfo.h"

#include "userdata/StoreHelpers.h"

namespace Game {

using namespace StoreHelpers;

void BeginnerTutorialDataInfo::Add2OpenedList(const std::string& panelName) {
    AddOnce(Data()._firstOpenedList, panelName);
}

bool BeginnerTutorialDataInfo::HadShowBeginnerTutorial(const std::string& btName) {
    return Contains(FirstOpenedList(), btName);
}

void BeginnerTutorialDataInfo::AddIdToHadOpenList(int id) {
    AddOnce(Data()._hadOpenIdList, id);
}

bool BeginnerTutorialDataInfo::HadShowBeginnerTutorialId(int id) {
    return Contains(HadOpenIdList(), id);
}

}  // namespace Game
