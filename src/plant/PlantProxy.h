#pragma once

#include <memory>
#include <vector>

#include "core/events/Subscriptions.h"
#include "core/module/Proxy.h"
#include "plant/FieldData.h"

namespace Game {

/// The nursery's rules: fields and merges, the seed bag, the golden tree and the frenzy. Panels read it, and change it
/// by events. It has no clock of its own: end times are stored in server seconds and compared whenever the panel asks.
class PlantProxy final : public Proxy {
public:
    static constexpr const char* NAME = "PlantProxy";
    static constexpr int PLANT_MIN_LEVEL = 3;
    static constexpr int FRENZY_DURING = 60;

    PlantProxy() : Proxy(NAME) {}
    static Ref<PlantProxy> Find();

    void OnRegister() override;
    void OnRemove() override { subscriptions_.RemoveAll(); }

    /// Opens the fields that the player has earned.
    void OnEnterPlantScene() { OnFieldUnlock(); }
    /// Announces a plant level that has risen, once.
    void ShowLevelUpTips();
    /// The two crops that the tutorial merges.
    void ShowBeginnnerTurtoialPlant();

    std::shared_ptr<FieldData> FindField(int id) const;
    bool BFrenzyModle() const { return Model == PlantModel::Frenzy; }

    /// In the order of the Land table; none before the game has been entered.
    std::vector<std::shared_ptr<FieldData>> FieldDatas;
    int PlantLevel = 0;  ///< a crop that reaches it is harvested
    int PlantSeedNum = 0;
    int DiamondGenerateCount = 0;  ///< ready on the golden tree
    PlantModel Model = PlantModel::Normal;
    bool CanShowLevelUpTips = false;

private:
    void InitFieldData();
    void InitPlantSysData();
    void InitGoldenTreeData();
    void OnFieldUnlock();
    void CheckPlantLevelUpdate();
    void OnFieldPlantACrop(int level);
    void OnFieldCropCompound(int source, int target);
    void OnFieldCropHarvest(int fieldId);

    // What goes by the clock, in PlantProxyTimes.cpp.
    void WithServerTime(void (PlantProxy::*step)());
    void OnGetSeedNumRecoverTime() { WithServerTime(&PlantProxy::SynRecoveryTime); }
    void SynRecoveryTime();
    void SetSeeds(int count);
    void OnUpdatePlantSeedNum();
    void OnGetSeedRecoverTime();
    void SynSeedRecoverTime();
    void OnRecoverAPlantSeed();
    void CountTreeDiamonds();
    void OnServerTime();
    void OnReceiveDiamondHandle() { WithServerTime(&PlantProxy::SynReceiveDiamondTime); }
    void SynReceiveDiamondTime();
    void ReceiveReward();
    void OnFrenzyADComplete(ADType type, int parameter);
    void OnSwitchPlantModel(PlantModel mode);
    void StartFrenzyClock();
    void SynFrenzyTime();

    int _diamondGenerateStep = 240;  ///< seconds
    int _diamondGenerateNumUnit = 2;
    int _diamondGenerateMaxTime = 21600;
    Subscriptions subscriptions_;
};

}  // namespace Game
