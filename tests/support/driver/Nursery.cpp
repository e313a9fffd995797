#include "support/driver/Nursery.h"

#include "engine/ui/Root.h"
#include "plant/PlantHelper.h"
#include "plant/PlantProxy.h"
#include "support/driver/Garden.h"
#include "support/driver/Play.h"
#include "support/driver/StandIns.h"
#include "userdata/PlayerMatchInfo.h"

namespace Game::Nursery {

void StartInGarden(int matchLevel) {
    Garden::Enter(Garden::YardRestored);
    PlayerMatchInfo::SetCurrentLevelIDByGM(matchLevel);
    Raise(GameEventType::Plant_UnlockAField);
    PlantProxy::Find()->CanShowLevelUpTips = false;
    Play::Wait(3);  // for the tips of the login
}

void Open() {
    Raise(GameEventType::Plant_BuildPlantMediator);
    Play::Wait(0.3);
}

void Plant(std::initializer_list<int> levels) {
    for (int id = 0; const int level : levels) {
        ++id;
        if (level > 0) PlantProxy::Find()->FindField(id)->PlantCrop(level);
    }
}

Vec2 PointOf(int fieldId) {
    return UI::Root::Instance().LocalToGlobal(PlantHelper::FieldPos(fieldId));
}

void Drag(int fromField, int toField) {
    Play::Drag(PointOf(fromField), PointOf(toField));
}

void StartFrenzy() {
    Play::Press("btn_frenzy");
    Play::Wait(0.4);
    Play::Press("m_adFrenzy");
    Play::WatchAd();
}

}  // namespace Game::Nursery
