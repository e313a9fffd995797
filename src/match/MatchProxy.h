#pragma once

#include <map>
#include <memory>
#include <vector>

#include "core/module/Proxy.h"
#include "core/types/ResourceType.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Ref.h"
#include "match/PassRewards.h"

namespace Game {

struct LevelData;
struct MatchReport;
enum class MatchBaseType;

/// The level that is being played and the rules above its board: steps, targets, coins and the pass. Others read it and
/// change it by events. The match module registers it for the whole run.
class MatchProxy final : public Proxy {
public:
    static constexpr const char* NAME = "MatchProxy";
    /// From this many steps down the player is warned.
    static constexpr int FewSteps = 5;
    /// The magic points that send the butterfly.
    static constexpr int FullMeter = 100;
    /// Element id to a number of pieces, in the level file's order, which is the targets' order everywhere.
    using Targets = OrderedMap<int, int>;

    MatchProxy();
    ~MatchProxy() override;
    /// None while the match module is not registered.
    static Ref<MatchProxy> Find();

    void OnRegister() override;
    void OnRemove() override;

    // The loaded level.

    /// Loads the player's current level unless it is loaded. False, and a console line, when its file is unusable.
    bool LoadCurrentLevel();
    /// Takes a level that has been read and checked.
    void SetLevel(int levelId, const LevelData& level);
    /// 0 until the first load.
    int CurrentLevelId() const { return currentLevelId_; }
    Game::MatchBaseType MatchBaseType() const;
    /// The number by which files and tables name the level: 100007 for the seventh.
    int LevelFileNumber() const;
    /// 0 for no limit.
    int MatchInstanceMaxSteps() const;
    const std::vector<int>& MatchInstanceGridDatas() const;
    const std::vector<int>& MatchInstanceGrassDatas() const;
    const std::vector<int>& MatchInstanceElementDatas() const;
    const std::vector<int>& MatchInstanceObstacleDatas() const;
    /// By the name of an `ElementType`.
    const OrderedMap<std::string, int>& ElementRandomWeightDict() const;
    const Targets& OriginalCollectionDict() const { return originalCollectionDict_; }
    bool CheckIsCollectionElement(int collectionID) const { return originalCollectionDict_.contains(collectionID); }
    /// 0 for what is no target.
    int GetTargetTotalCollectionAmount(int targetElementID) const;

    // The attempt.

    int CurrentLeftSteps() const { return currentLeftSteps_; }
    /// The level has a limit, is not passed, and no more than `steps` are left.
    bool IsDownTo(int steps) const;
    /// What is still to be collected.
    const Targets& CurrentCollectionDict() const { return currentCollectionDict_; }
    std::vector<int> GetUncollectedTargetElements() const;
    /// The last piece passes the level before this returns.
    void OnAddCollectionItem(int collectionId, int collectionCount);
    bool IsPassCurrentInstance() const { return attempt_.IsPassCurrentInstance; }
    int BuyStepTimes() const { return attempt_.BuyStepTimes; }
    int GetTotalGoldReward() const { return attempt_.GetTotalGoldReward; }
    std::vector<int> GetSelectedBombPropItems() const { return _selectedBombPropItems; }
    /// The pre-level helpers were a tutorial's gift, and are not taken from the backpack.
    bool IsUserPropWithGuide() const { return isUserPropWithGuide_; }

    /// What a pass is worth.
    PassRewards& Rewards() const { return *rewards_; }

private:
    /// What a replay and leaving the level both set back.
    struct Attempt {
        int BuyStepTimes = 0;
        int BuyStepTotalAmount = 0;
        int GetTotalGoldReward = 0;
        int _currentMagicPoint = 0;
        bool IsPassCurrentInstance = false;
        bool IsRestarted = false;
        std::map<int, int> _usedHelpfulPropDict;
    };
    enum class Outcome { Quit = -1, Fail = 0, Win = 1 };

    void OnEnterCurrentInstance();
    void OnDeleteStepsLimit();
    void OnAddInstanceStepAmount(int step, bool bADBought);
    void OnAddInstanceCoin(int coinNum);
    void OnAddInstanceMagicPoint(int amount);
    void OnUseHelpfulPropItem(int helpfulPropID);
    void OnSaveSelectedBombProp(const std::vector<int>& selectedBombProps, bool bGuideUse);
    void OnFailedToPassTheInstance();
    void OnRestartCurrentInstance();
    void OnExitCurrentInstance(bool bMidway);
    void OnResetInstanceEnterSign();
    void Pass();
    void GotoNextMatchInstance();
    void ResetAttempt(bool isRestarted);

    int FactorRow() const;
    void OnMultipleCoinAfterAD(float multipleTimes);
    void OnAppPaused(bool paused);
    MatchReport Report() const;
    void LogFirebaseOnMatch(Outcome state) const;

    int currentLevelId_ = 0;
    std::unique_ptr<LevelData> level_;
    Targets originalCollectionDict_;

    /// From entering until giving up or leaving. A cascade that runs on behind the closing doors counts for nothing.
    bool isCounting_ = false;
    int currentLeftSteps_ = 0;
    Targets currentCollectionDict_;
    std::vector<int> _selectedBombPropItems;
    /// The tutorial has lent them. It stays with the choice, which a replay makes before it sets the attempt back.
    bool isUserPropWithGuide_ = false;
    Attempt attempt_;

    int FailedTimes = 0;
    Own<PassRewards> rewards_;

    Subscriptions subscriptions_;
};

}  // namespace Game
