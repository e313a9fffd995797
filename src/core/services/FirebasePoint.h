#pragma once

#include <span>
#include <string>

namespace Game {

/// What the three events at the end of a level say about it.
struct MatchReport {
    std::string matchStartType;
    int matchMovesTarget = 0;
    int matchMovesLeft = 0;
    int matchMovesAdd = 0;
    int matchMovesAddTimes = 0;
    std::string matchUsedItems1;  ///< this and the next three: see `NumberConnectWithUnderLine`
    std::string matchUsedItems2;
    std::string matchGoalsTarget;
    std::string matchGoalsLeft;
    int matchDuration = 0;
};

/// The game's analytics vocabulary: one function for each event, so that names and parameters stand in one place.
/// All it keeps, for the run, is from where three panels were opened, which their purchases report later.
struct FirebasePoint {
    // Ads; `adSpace` is the `ADType` of the latest request.
    static void ADClickShowAds(int adSpace);
    static void DisplayAdsOK(const std::string& adSpace, const std::string& adNetworkName);
    static void DisplayAdsFail(const std::string& adSpace, int adFailInfo, const std::string& adNetworkName);
    static void LoadAdsFail(const std::string& adSpace, int adFailInfo, const std::string& adNetworkName);
    static void HideAds(const std::string& adSpace, const std::string& adNetworkName);
    static void ShowAdsSuccessful(const std::string& adSpace, const std::string& adNetworkName, double adRevenue);
    static void RewardedAdloandingSuccessful(const std::string& adSpace, const std::string& adNetworkName);
    static void ClickAdsLink(const std::string& adSpace, const std::string& adNetworkName);

    // Levels
    static void LogEventClickMatch(const std::string& refer);
    static void LogEventStartMatch(const std::string& matchStartType, int matchMovesTarget,
                                   const std::string& matchUsedItems1, const std::string& matchGoalsTarget);
    static void LogEventMatchWin(const MatchReport& report);
    static void LogEventMatchFail(const MatchReport& report);
    static void LogEventMatchQuit(const MatchReport& report);
    static void ShowPurchaseMoves();
    static void StartPurchaseMove(const std::string& productId, int productValue, int purchaseValue);
    static void PurchaseMoveSuccess(const std::string& productId, int productValue, int purchaseValue);
    static void PlayerUpdateMatchLevel(const std::string& currentLevel);

    // Shop and purchases
    static void ShopGoShop(const std::string& refer);
    static void ShopSpendCash(const std::string& matchLevel, const std::string& productID,
                              const std::string& productName, const std::string& cashCount, const std::string& refer);
    static void ShowShopGold(const std::string& refer);
    static void ShowShopItems(const std::string& refer);
    static void ShowPurchaseGold(const std::string& refer);
    static void StartPurchaseGold(int productId, int productValue, const std::string& purchaseValue);
    static void PurchaseGoldSuccess(const std::string& productId, int productValue, const std::string& purchaseValue);
    static void PurchaseGoldFail(const std::string& productId, int productValue, const std::string& purchaseValue,
                                 const std::string& failInfo);
    static void PurchaseShopItems(const std::string& refer, int productId, int productValue);
    static void StartPurchaseItems(const std::string& refer, int productId, int productValue,
                                   const std::string& productPos, int purchaseValue);
    static void PurchaseItemsSuccess(const std::string& refer, int productId, int productValue,
                                     const std::string& productPos, int purchaseValue);
    static void LXGiftbagClick();
    static void ShowLXGiftbagPanel(const std::string& refer);
    static void GoldRaffleClick();
    static void ShowGoldRaffle(const std::string& refer);
    static void GoldRaffleResult(const std::string& islucky);
    static void ShowWishPanel();

    // Rewards
    static void ReceiveRewardGold(const std::string& rewardSource, int rewardValue);
    static void ReceiveRewardItem(const std::string& rewardSource, const std::string& rewardId, int rewardValue);
    static void ReceiveRewardClothes(const std::string& rewardSource, int rewardId, int rewardValue);

    // Tasks and tutorial
    static void TaskDailyComplete(int taskType, int taskId, bool userAd);
    static void TaskMainComplete(int taskId);
    static void FinishRoomTask(int taskId, int matchLevel);
    static void OpenRoomTaskView();
    static void BeignnerTutorialTrigger(int btCfgId);
    static void BeginnerTutorialComplete(int btCfgId);

    // Garden, rooms, planting, wardrobe and room store
    static void PanelShow(const std::string& refer);
    static void EnterFurnish(const std::string& refer);
    static void StartFurnish();
    static void FurnishComplete();
    static void EnterPlant();
    static void GenerateMergeSeed();
    static void GetMergeCoins(int coinNum);
    static void GetTreeCoins(int coinNum);
    static void ShowSkinCoinPanel();
    static void OpenClothesView();
    static void VisitClothes();
    static void OnClickWearBtn();
    static void OnGetClothesByMatch(const std::string& clotheId);
    static void GoPreciousByclothesroom();
    static void ShowClothesBook();
    static void OpenRoomStoreView();
    static void ShowPreciousSoom();
    static void GetPrecious(const std::string& product_id);

    // Login and identity; `device` is the device type text.
    static void GameInit();
    static void UserLogin(const std::string& device);
    static void UserSignUp(const std::string& device);
    static void PlayerSetUserID(const std::string& userID);
    static void SetCampaignId(const std::string& msg);
    static void CampaignIdIsNull();

    /// Refreshes the four properties that describe the player: level, power, gold and Yurbel.
    static void SetUserProperty();

    static void CatchPanelRefer(const std::string& panelName, const std::string& refer);
    /// Empty for a panel that was not opened in this run.
    static std::string GetPanelRefer(const std::string& panelName);

    /// {3, 0, 12} gives "3_0_12".
    static std::string NumberConnectWithUnderLine(std::span<const int> numbers);
};

}  // namespace Game
