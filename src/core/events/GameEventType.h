/*
 * Defines the typed keys of the event bus: each constant pairs a table index with its own name as
 * text and carries the argument list in its type alone. GAME_EVENT writes these constants;
 * EventCenter uses the number to find a slot, the types to cast that slot's handler list, and the
 * text to name the event in an exception. Numbers must therefore stay unique and below Count.
 * Where neighbouring arguments have the same type, the compiler can't tell them apart, so raiser
 * and listener must agree on the order.
 */
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "core/Prelude.h"
#include "core/types/ADType.h"
#include "core/types/ClothesTypes.h"
#include "core/types/FurnishTypes.h"
#include "core/types/MatchTypes.h"
#include "core/types/PlantTypes.h"
#include "core/types/ResourceType.h"
#include "core/types/RewardItem.h"
#include "core/types/ShopTypes.h"
#include "core/types/StoryTypes.h"
#include "core/types/TaskProgress.h"
#include "core/types/TaskTypes.h"
#include "engine/base/Math.h"
#include "engine/base/Ref.h"

namespace Engine::UI {
// A declaration is enough for the list, because GameEvent stores none of its arguments. Code that
// touches the image behind the Ref needs the full definition.
class Image;
}

namespace Game {

// These five appear only inside shared_ptr arguments, which may name an incomplete type. A
// listener that reads a member must include the definition itself.
struct BrandConfig;
struct ShopData;
struct StoryConfigConversation;
struct StoryConfigPlayAudio;
struct StoryConfigPlayVideo;

/// An event's number and name. Its argument types are part of its type, so a wrong listener or raise does not compile.
template <class... Args>
struct GameEvent {
    // Index into EventCenter's table, where one slot serves one signature. The slot is cast,
    // without a check, to the list type of whichever event is passed in, so two events with one
    // number and different arguments would treat a list as the wrong type. With equal arguments,
    // each would reach the other's listeners. The compiler does not report a duplicate.
    int id;
    // Goes into the message when a listener is removed from an event whose slot is empty. Lookup
    // doesn't use it, so renaming an event changes that text but not the dispatch.
    const char* name;
};

// The argument types come last so that their commas need no care: __VA_ARGS__ puts them back as
// one list. Number 14, for example, becomes a GameEvent<ResourceType, int> called
// MainView_UpdateSingleResource, holding 14 and that same name as text; with no types the result
// is GameEvent<>. #name takes the text from the identifier, so the two can't differ. The semicolon
// is left to the place of use.
#define GAME_EVENT(id, name, ...)                  \
    static constexpr GameEvent<__VA_ARGS__> name { \
        id, #name                                  \
    }

/// Every event of the game, named after the module that hears or raises it. Build and Close events ask a facade for a
/// panel, Update events tell what is new, Init events come from the login.
struct GameEventType {
    // Zero is a real event that owns the first slot of the table, so an id of 0 can't stand for
    // "no event".
    GAME_EVENT(0, GameraControl_SynServerTimeComplete);

    // 1, 2 and 3 are all of type GameEvent<>, so the compiler accepts one in place of another; the
    // number alone decides whose listeners are called.
    GAME_EVENT(1, SwitchScene_SwitchToMainScene);
    GAME_EVENT(2, SwitchScene_SwitchToMatchScene);
    GAME_EVENT(3, SwitchScene_SwitchToLoginScene);
    // A raise may pass a string literal: it is converted to a temporary std::string, which lives
    // until the last listener has returned.
    GAME_EVENT(4, SwitchScene_SwitchSceneComplete, std::string);
    GAME_EVENT(5, SwitchScene_LoadSceneDataFinished);
    GAME_EVENT(6, SwitchScene_LoadSceneAndDataCompleted);
    GAME_EVENT(7, SwitchScene_LoadClouldComplete);
    GAME_EVENT(8, SwitchScene_LoadFacilityComplete);
    GAME_EVENT(9, SwitchScene_LoadMapBlockComplete);

    GAME_EVENT(10, MainView_BuildMainViewMediator);
    GAME_EVENT(11, MainView_CloseMainViewMediator);
    GAME_EVENT(12, MainView_GetPlayerResourceInfo);
    // Four arguments of one type: a raise with two of them swapped still compiles, so the order is
    // an agreement between raiser and listeners.
    GAME_EVENT(13, MainView_UpdatePlayerResourceInfo, int, int, int, int);
    // 14, 15 and 16 share one signature. A listener written for one fits the others, so check the
    // event itself when adding or raising.
    GAME_EVENT(14, MainView_UpdateSingleResource, ResourceType, int);
    GAME_EVENT(15, MainView_ReduceUserResource, ResourceType, int);
    GAME_EVENT(16, MainView_AddUserResource, ResourceType, int);
    GAME_EVENT(17, MainView_ChangeBaseUIComponentState, bool);
    GAME_EVENT(18, MainView_MainViewMediatorTheTop);
    GAME_EVENT(19, MainView_MainViewMediatorNoTheTop);
    GAME_EVENT(20, MainView_UpdateMouseClickDown);
    GAME_EVENT(21, MainView_UpdateMouseClickTime);
    GAME_EVENT(22, MainView_ClearMouseClickTime);
    GAME_EVENT(23, MainView_AddPowerToMax);
    GAME_EVENT(24, MainView_UnLimitPowerStateChange);
    GAME_EVENT(25, MainView_UnLimitPowerItemUse, int, int);
    GAME_EVENT(26, MainView_OnGivePowerBack, Vec3, Ref<UI::Image>, int);
    GAME_EVENT(27, MainView_Back2MainView, bool);
    GAME_EVENT(28, MainView_SpecialEntranceVisible, SpecialEntranceType, bool);
    GAME_EVENT(29, MainView_EvaluateFinished);
    GAME_EVENT(30, MainView_SetUserEvaluated);

    GAME_EVENT(31, LoginView_BuildLoginViewMediator);
    GAME_EVENT(32, LoginView_CloseLoginViewMediator);
    GAME_EVENT(33, LoginView_UpdateLoadingProgress, int);
    GAME_EVENT(34, LoginView_VisitorLoginGame);
    GAME_EVENT(35, LoginView_ShowNewVersionTips, std::string);
    GAME_EVENT(36, LoginView_CheckClientVersionComplete, bool);

    GAME_EVENT(37, Task_BuildTaskMediator);
    GAME_EVENT(38, Task_CloseTaskMediator);
    // 39, 41 and 44 are free in this group. Gaps are harmless, as their slots just stay empty.
    GAME_EVENT(40, Task_InitTaskChapterData);
    GAME_EVENT(42, Task_BuildTaskChooseMediator, int, int);
    GAME_EVENT(43, Task_CloseTaskChooseMediator);
    GAME_EVENT(45, Task_TaskFinished, TaskType, int);
    // The two ints stand on either side of the Vec3 and can be confused with each other, though
    // not with the vector.
    GAME_EVENT(46, Task_MoveToModelPosition, int, Vec3, int);
    GAME_EVENT(47, Task_SetCurrentTaskInfo, int);
    // Has one int fewer than 49, so the two are different types and a raise for one can't be
    // turned into the other by changing the name alone.
    GAME_EVENT(48, Task_GetChapterReward, int, Vec3);
    GAME_EVENT(49, Task_GiveUserChapterReward, int, int, Vec3);
    // Raise and TriggerEvent hand the vector on by const reference, so neither of them copies it,
    // and the raiser's vector must not be changed by a listener while the raise is running.
    GAME_EVENT(50, Task_UpdateRewardInfo, std::vector<int>, int);
    GAME_EVENT(51, Task_SetChooseOptionStoryId, int);
    GAME_EVENT(52, Task_ExecuteWithoutPlotBefore);
    GAME_EVENT(53, Task_CloseModalWindow);
    GAME_EVENT(54, Task_BuildNamedWindow, int);
    GAME_EVENT(55, Task_CloseNamedWindow);
    GAME_EVENT(56, Task_UpdateTaskDailyProgress, TaskDailyType, int);
    GAME_EVENT(57, Task_UpdateTaskDailyInfo, int);
    GAME_EVENT(58, Task_TaskDailyFinished, int);
    GAME_EVENT(59, Task_TaskMainComplete, int);
    GAME_EVENT(60, Task_TaskDataProgress, TaskType, TaskProgressInfo);
    GAME_EVENT(61, Task_ShowTaskChapterReward, int);
    GAME_EVENT(62, Task_TaskDailyUnlockChaneg);
    GAME_EVENT(63, Task_RoomTaskProgressUpdate, RoomTaskType, IRTEventContext);
    GAME_EVENT(64, Task_RoomTaskTakeReward, int);
    GAME_EVENT(65, Task_RoomTaskUpdate);
    GAME_EVENT(67, Task_ShowGivePowerWindow, int);
    GAME_EVENT(68, Task_TaskNamedComplete, int);

    // An int converts to bool and a bool to int without a cast, so a raise with these arguments in
    // the wrong order still compiles. Keep both ints ahead of both bools.
    GAME_EVENT(69, Facility_BuildBuildingMediator, int, int, bool, bool);
    GAME_EVENT(70, Facility_CloseBuildingMediator);
    GAME_EVENT(71, Facility_UpdateFacilityChange, int);
    GAME_EVENT(72, Facility_UpdateFacilityChangeWithAddOpt, int);

    GAME_EVENT(73, Story_StartStoryProcess, int);
    GAME_EVENT(74, Story_BuildStoryMediator);
    GAME_EVENT(75, Story_CloseStoryMediator);
    GAME_EVENT(76, Story_UpdateTopWindowInfo);
    GAME_EVENT(77, Story_HideConversationWindow);
    // The shared_ptr lets a listener keep the data after the raise has ended, and const keeps it
    // from altering what later listeners read. The bus passes a null pointer on unchecked.
    GAME_EVENT(78, Story_GetStoryConversationData, std::shared_ptr<const StoryConfigConversation>, int);
    GAME_EVENT(80, Story_UpdateConversationInfo, int);
    GAME_EVENT(81, Story_CurrentConversationFinished);
    GAME_EVENT(82, Story_StoryResetData);
    GAME_EVENT(83, Story_StoryFinished, int);
    GAME_EVENT(84, Story_CloseAutoDelayAndWriterOnSkipBtnClicked);
    GAME_EVENT(85, Story_SceneTransitionBegin, Vec3, CameraFadeType, std::string, bool);
    GAME_EVENT(86, Story_SceneTransitionFinished);
    // The numbers jump from 86 to 91 here; 87 to 90 are free.
    GAME_EVENT(91, Story_Change2DHeadBubbleAfterUpdateConversationInfo, int);
    GAME_EVENT(93, Story_UpdatePlayVideoView, std::shared_ptr<const StoryConfigPlayVideo>);
    GAME_EVENT(95, Story_PlayVideoFinished);
    GAME_EVENT(96, Story_HandleSceneMaskVisible, bool);
    GAME_EVENT(97, Story_Switch2NightModel, float, std::string);
    GAME_EVENT(99, Story_GetPlayAudioData, std::shared_ptr<const StoryConfigPlayAudio>);
    GAME_EVENT(100, Story_StoryLittleItemAnimaPlay, std::string);
    GAME_EVENT(101, Story_StoryLittleItemAnimaComplete, std::string, bool);

    GAME_EVENT(102, Match_BuildMatchMediator);
    GAME_EVENT(103, Match_CloseMatchMediator);
    GAME_EVENT(104, Match_BuildMatchInfoMediator, MatchInfoType);
    GAME_EVENT(105, Match_CloseMatchInfoMediator);
    GAME_EVENT(108, Match_DeleteStepsLimit);
    GAME_EVENT(111, Match_UpdateNewLeftSteps, int);
    GAME_EVENT(112, Match_BuildMatchResultMediator);
    GAME_EVENT(113, Match_CloseMatchResultMediator);
    GAME_EVENT(114, Match_UpdateTargetLeft, int, int);
    GAME_EVENT(115, Match_BuildMatchLoadingMediator, LoadingPanelType);
    GAME_EVENT(116, Match_CloseMatchLoadingMediator);
    GAME_EVENT(117, Match_PlayPassMatchAnimFinish);
    GAME_EVENT(118, Match_UpdateInstanceCoin, int);
    // 119 takes a state and 120 an int, while 121 is free.
    GAME_EVENT(119, Match_PlayYurbelImmortalAnim, ImmortalAnimState);
    GAME_EVENT(120, Match_AddInstanceCoin, int);
    GAME_EVENT(122, Match_AddInstanceMagicPoint, int);
    GAME_EVENT(123, Match_AddInstanceStepAmount, int, bool);
    GAME_EVENT(124, Match_UpdateInstanceMagicPoint, int);
    GAME_EVENT(125, Match_ShowImmortalMagicParticle);
    GAME_EVENT(126, Match_ShowStepLimitParticle, bool);
    GAME_EVENT(127, Match_BuildMatchPropMediator, int, Vec2);
    GAME_EVENT(128, Match_CloseMatchPropMediator);
    GAME_EVENT(129, Match_ShowMediatorLeftPin, bool);
    // The two bools can be swapped unnoticed, so name them at the place of the raise if their
    // meaning isn't plain there.
    GAME_EVENT(130, Match_UseBombPropItem, int, bool, bool);
    GAME_EVENT(131, Match_ExitCurrentInstance, bool);
    GAME_EVENT(132, Match_RestartCurrentInstance);
    GAME_EVENT(133, Match_UpdateHelpfulPropAmount, int);
    GAME_EVENT(134, Match_DoorAnimationOpenCompleted);
    GAME_EVENT(136, Match_UseHelpfulPropItem, int);
    GAME_EVENT(137, Match_SaveSelectedBombProp, std::vector<int>, bool);
    GAME_EVENT(138, Match_ResetMagicPoint);
    GAME_EVENT(139, Match_HideAllNodeExceptBackground);
    GAME_EVENT(140, Match_BuildMatchExitMediator);
    GAME_EVENT(141, Match_CloseMatchExitMediator);
    GAME_EVENT(142, Match_BuildMatchBuyStepsMediator);
    GAME_EVENT(143, Match_CloseMatchBuyStepsMediator);
    GAME_EVENT(144, Match_ShowInstanceEndingCheck);
    GAME_EVENT(145, Match_ResetInstanceEnterSign);
    GAME_EVENT(146, Match_EnterCurrentInstance);
    GAME_EVENT(147, Match_PlayComboAnimation, ComboType);
    GAME_EVENT(148, Match_ResetClothRewardData);
    GAME_EVENT(149, Match_FailedToPassTheInstance);
    // The only argument is a float; a raise with a double such as 1.5 is converted to it silently.
    GAME_EVENT(150, Match_MultipleCoinAfterAD, float);
    GAME_EVENT(151, Match_GetFirstPassReward);
    // Continues the Match numbers under another prefix, for prefixes play no part in numbering or
    // dispatch.
    GAME_EVENT(152, MatchLoading_ShowDoorOpenAnimation);

    GAME_EVENT(153, RoleAndNPC_ShowAllRoleAndNPC);
    GAME_EVENT(154, RoleAndNPC_HideAllRoleAndNPC);

    GAME_EVENT(155, UICommon_CloseWindowPanel, std::string);
    GAME_EVENT(156, UICommon_ShowMiddleAlertTip, std::string);
    GAME_EVENT(157, UICommon_ShowBindPhoneWindow);
    GAME_EVENT(159, UICommon_ShowContactServicesWindow);
    GAME_EVENT(160, UICommon_ShowSettingsWindow);
    GAME_EVENT(161, UICommon_ShowPowerAlertWindow, ResourceType);
    GAME_EVENT(162, UICommon_ShowExchangeCodeWindow);
    GAME_EVENT(163, UICommon_ShowUserResourceWindow, ResourceType);
    GAME_EVENT(164, UICommon_ShowAssetsExchangeWindow, ResourceType);
    // The comma between the vector and the show type reaches the macro as a separator, and
    // __VA_ARGS__ restores it, giving GameEvent<std::vector<RewardItem>, RewardShowType>.
    GAME_EVENT(165, UICommon_ShowRewardWindow, std::vector<RewardItem>, RewardShowType);
    GAME_EVENT(166, UICommon_ShowQuickBuyWindow, int, int);
    GAME_EVENT(167, UICommon_CloseRequestTipsWindow);
    GAME_EVENT(168, UICommon_ShowDiamondsLackAlertWinodw, OpenAlertWindowType);
    GAME_EVENT(169, UICommon_ShowClothesCollectRewardWindow, std::shared_ptr<const BrandConfig>);
    GAME_EVENT(170, UICommon_CloseClothesCollectRewardWindow);
    GAME_EVENT(171, UICommon_ShowSetLanguageWindow);
    GAME_EVENT(172, UICommon_SwitchingLanguage, int);
    // A MainView event numbered among the UICommon and User ones: look events up by name, not by
    // range of numbers.
    GAME_EVENT(173, MainView_BuildEvaluateWindow);
    GAME_EVENT(174, User_InitUserBaseData);
    GAME_EVENT(176, User_UpdatePackageInfo, int, int);
    GAME_EVENT(177, User_ReducePackageItem, int, int);
    GAME_EVENT(178, User_AddPackageItem, int, int);
    GAME_EVENT(179, User_SetUserAvatar, int);
    GAME_EVENT(180, User_SetUserAvatarFrame, int);
    // Spelled Avater here and in 182 but Avatar in 179 and 180, so a search for one spelling finds
    // only half of them.
    GAME_EVENT(181, User_SetUserAvaterBack);
    GAME_EVENT(182, User_SetUserAvaterFrameBack);
    GAME_EVENT(183, User_BuildUserMediator);
    GAME_EVENT(184, User_CloseUserMediator);
    GAME_EVENT(185, User_ShowUserInfoWindow);
    GAME_EVENT(186, User_ShowUserAvatarWindow);
    GAME_EVENT(187, User_UpdatePropItem, int);
    // 64 bits wide, so it can hold values above 2147483647, where a 32-bit int ends. A listener
    // that stores it in an int would lose them.
    GAME_EVENT(188, User_UpadatePowerTime, std::int64_t);

    GAME_EVENT(189, Shop_BuildShopMediator, GoodsType);
    GAME_EVENT(190, Shop_BuildShopWithOutMain, GoodsType);
    GAME_EVENT(191, Shop_CloseShopMediatorWithOutMain);
    GAME_EVENT(192, Shop_CloseShopMediator);
    GAME_EVENT(193, Shop_InitShopData);
    // Three ints in a row, whose order the compiler can't check.
    GAME_EVENT(194, Shop_BuyAGoods, int, int, int);
    // Not const, unlike the story data: a listener can change the object, and listeners added
    // later see the change within the same raise.
    GAME_EVENT(195, Shop_UpdateAGoodsInfo, std::shared_ptr<ShopData>);
    // Its arguments differ from those of 202, so the two payment events need separate listeners.
    GAME_EVENT(199, Shop_ApplePayBack, std::string, int, int, int);
    GAME_EVENT(201, Shop_ShowRequestTipsWindow, int);
    GAME_EVENT(202, Shop_AndroidPayBack, std::string, bool, std::string);
    GAME_EVENT(203, Shop_BuildGiftBagMediator);
    GAME_EVENT(204, Shop_CloseGiftBagMediator);
    GAME_EVENT(205, Shop_PaymentRequestTimeout);

    GAME_EVENT(206, BeginnerTutorial_BuildBeginnerTutorialMediator, int);
    GAME_EVENT(207, BeginnerTutorial_CloseBeginnerTutorialMediator);
    GAME_EVENT(208, BeginnerTutorial_GetBeginnerTutorialGroupIDs, int);
    GAME_EVENT(209, BeginnerTutorial_PlayNextBeginnerTutorial);
    GAME_EVENT(210, BeginnerTutorial_SetCurrentUIWidgetClicked);
    GAME_EVENT(211, BeginnerTutorial_AllTutorialHaveFinished);
    GAME_EVENT(212, BeginnerTutorial_HideBeginnerTutorialTemp);
    // Both arguments are strings, so swapping them compiles.
    GAME_EVENT(213, BeginnerTutorial_SetCurrentUIWidgetHighLight, std::string, std::string);
    GAME_EVENT(214, BeginnerTutorial_SetPlantBeginnerTutorialCompoundData, int);
    // The prefix is spelled BeginnerTutroial in 215 and 216; a search for BeginnerTutorial_ misses
    // both.
    GAME_EVENT(215, BeginnerTutroial_BuildOperationPrompt, Vec3);
    GAME_EVENT(216, BeginnerTutroial_ReadyToShow);

    GAME_EVENT(217, Plant_InitPlantData);
    GAME_EVENT(218, Plant_BuildPlantMediator);
    GAME_EVENT(219, Plant_ClosePlantMediator);
    GAME_EVENT(220, Plant_UnlockAField);
    GAME_EVENT(221, Plant_FieldInfoUpdate, int, FieldInfoUpdateType);
    GAME_EVENT(222, Plant_FiledPlantCrop, int);
    GAME_EVENT(223, Plant_PlantToHarvest, int);
    GAME_EVENT(224, Plant_ClickOnFieldUIWithGuide);
    GAME_EVENT(225, Plant_ShowFrenzyIntroWindow);
    GAME_EVENT(226, Plant_ShowFieldLvIntroWindow, PlantTipsType);
    GAME_EVENT(227, Plant_FieldCropCompound, int, int);
    GAME_EVENT(228, Plant_UpdatePlantSeedNum, int);
    GAME_EVENT(229, Plant_GetSeedRecoverTime);
    GAME_EVENT(230, Plant_UpdateSeedNumRecoverTime, int);
    GAME_EVENT(231, Plant_OnRecoverAPlantSeed);
    GAME_EVENT(232, Plant_ReceiveDiamond);
    GAME_EVENT(233, Plant_UpdateDiamondGenerateInfo, int);
    GAME_EVENT(234, Plant_UpdatePlantModelInfo, PlantModel, int);
    GAME_EVENT(235, Plant_SwitchPlantModel, PlantModel);
    GAME_EVENT(236, Plant_UpdateFieldCropCompoundInfo, bool);

    GAME_EVENT(237, Ad_InitAdData);
    GAME_EVENT(238, Ad_StartToWatchADs, ADType, int);
    GAME_EVENT(239, Ad_OnADPlayComplete, ADType, int);
    GAME_EVENT(240, AD_ADShowResultSucess);
    // Carries an int where 240 carries nothing, so one listener can't serve both outcomes.
    GAME_EVENT(241, AD_ADShowResultFail, int);
    GAME_EVENT(242, AD_ResetADTimes, ADType);

    // 243 to 245 are free before this one.
    GAME_EVENT(246, UI_ShowScenePackageView);
    GAME_EVENT(247, UI_CloseScenePackageView);

    GAME_EVENT(248, ScenePackage_UnlockSceneItem, int);

    GAME_EVENT(249, UI_ShowRoomStoreView, bool);
    GAME_EVENT(250, UI_CloseRoomStoreView);

    GAME_EVENT(251, RoomStore_BuyGoods, int);
    GAME_EVENT(252, RoomStore_RequestRefreshGoods);
    GAME_EVENT(253, RoomStore_RefreshGoods);

    GAME_EVENT(254, RoomTask_BuildRoomTaskView);
    GAME_EVENT(255, RoomTask_CloseRoomTaskView);

    GAME_EVENT(256, Furnish_BuildFurnishMediator, FurnishShowType);
    GAME_EVENT(257, Furnish_CloseFurnishMediator);
    // 258 and 259 have the same three ints, so a listener for the start would also be accepted for
    // the completion.
    GAME_EVENT(258, Furnish_StartPlaceFurniture, int, int, int);
    GAME_EVENT(259, Furnish_PlaceFurnitureComplete, int, int, int);
    GAME_EVENT(260, Furnish_InitFurnishRoomData);
    GAME_EVENT(261, Furnish_PlaceNextBatchFurniture);
    GAME_EVENT(262, Furnish_RoomFurnitureComplete, int);
    GAME_EVENT(263, Furnish_NextRoomUnlock, int);
    // Takes the rewards alone, without the show type that 165 wants; passing them on to that
    // window means choosing one.
    GAME_EVENT(264, Furnish_FurnishCompleteReward, std::vector<RewardItem>);
    GAME_EVENT(265, Furnish_ShowPlantIntro, bool);
    GAME_EVENT(266, Furnish_ShowFurnitureInfo, int);
    GAME_EVENT(267, Furnish_ShowFurnitureAnimaComplete, int);
    GAME_EVENT(268, Furnish_HideTopView);
    GAME_EVENT(269, Furnish_ShowTopView);
    GAME_EVENT(270, Furnish_ShowScreenShowWindow);
    GAME_EVENT(271, Furnish_BuildFurnishOptionMediator, int, FurnishOpType);
    GAME_EVENT(272, Furnish_CloseFurnishOptionMediator);
    GAME_EVENT(273, Furnish_SwitchFurnishOptionShow, int, int, int);
    GAME_EVENT(274, Furnish_ShowBuyFurnishWindow, int, FurnitureGetType);
    GAME_EVENT(275, Furnish_FurnishBuyComplete, int);
    // The bool comes first and the ResourceType second, whereas in 14 to 16 the ResourceType
    // leads.
    GAME_EVENT(276, Furnish_ShowFreeVoucherWindow, bool, ResourceType);
    GAME_EVENT(277, Furnish_PaidFurnitureComplete, int, int);
    GAME_EVENT(278, Furnish_CancelOptionFurniture, int);

    GAME_EVENT(279, ClothesChange_AddClothe, int);
    GAME_EVENT(280, ClothesChange_AddClothesMute, std::vector<int>);
    // The origin comes before the int, so the int of 279 moves to second place here.
    GAME_EVENT(281, ClothesChange_AddClotheWithFrom, AddClothesWinodwFrom, int);
    // 282, 283 and 284 each take one vector of ints and are told apart by number alone.
    GAME_EVENT(282, ClothesChange_SetCurWear, std::vector<int>);
    GAME_EVENT(283, ClothesChange_SetCurWearTemp, std::vector<int>);
    GAME_EVENT(284, ClothesChange_UpdateCurWear, std::vector<int>);

    GAME_EVENT(285, UI_ShowClothesChangeView);
    GAME_EVENT(286, UI_CloseClothesChangeView);
    GAME_EVENT(287, UI_ShowClothesGetWayWinodw, int);

    GAME_EVENT(288, ClothesChaneg_GoPlay);

    GAME_EVENT(289, ScreenShot_ShowHiddenUI);
    GAME_EVENT(290, ScreenShot_NoPermission);
    GAME_EVENT(291, ScreenShot_HaveAccesso);

    GAME_EVENT(292, Backpack_BuildBackpackMediator);
    GAME_EVENT(293, Backpack_CloseBackpackMediator);
    GAME_EVENT(294, Backpack_InitUserBackpackData);

    GAME_EVENT(295, CharacterFile_BuildCharacterFileMediator);
    GAME_EVENT(296, CharacterFile_CloseCharacterFileMediator);
    GAME_EVENT(297, CharacterFile_InitCharacterFileData);

    GAME_EVENT(298, Memories_BuildMemoriesMediator);
    GAME_EVENT(299, Memories_CloseMemoriesMediator);
    GAME_EVENT(300, Memories_InitMemoriesData);

    GAME_EVENT(301, Mail_BuildMailMediator);
    GAME_EVENT(302, Mail_CloseMailMediator);
    GAME_EVENT(303, Mail_InitMailData);

    GAME_EVENT(304, AreaUnlock_NewAreaUnlockByTaskFinish, int);
    GAME_EVENT(305, AreaUnlock_BuildAreaUnlockMediator, int);
    GAME_EVENT(306, AreaUnlock_CloseAreaUnlockMediator);
    GAME_EVENT(307, AreaUnlock_InitAreaUnlockData);

    GAME_EVENT(308, TaskFeedBack_BuildRewardMediator, int, int);
    GAME_EVENT(309, TaskFeedBack_CloseRewardMediator);

    GAME_EVENT(310, UI_ShowClothesCollectView);
    GAME_EVENT(311, UI_CloseClothesCollectView);

    GAME_EVENT(312, ClothesCollect_TakeBrandReward, int);
    GAME_EVENT(313, ClothesCollect_TakeBrandRewardBack);
    GAME_EVENT(314, ClothesCollect_ShowFirstBrand);
    GAME_EVENT(315, ClothesCollect_SuitComplete, int);
    GAME_EVENT(316, ClothesCollect_RemoveSuitRp, int);

    GAME_EVENT(317, Raffle_BuildRaffleMediator);
    GAME_EVENT(318, Raffle_CloseRaffleMediator);
    GAME_EVENT(319, Raffle_StartRaffle, bool);
    GAME_EVENT(320, Raffle_InitRaffleData);
    GAME_EVENT(321, Raffle_GetRewardComplete, RaffleType, int);
    GAME_EVENT(322, Raffle_BuildRaffleGoldMediator);
    GAME_EVENT(323, Raffle_CloseRaffleGoldMediator);
    GAME_EVENT(324, Raffle_StartGoldRaffle);

    // Sizes EventCenter's table, which is indexed without a range check, so it must stay above the
    // highest number, now 324. An event numbered 325 needs a Count of at least 326, while taking a
    // free number such as 39 needs no change. Each free number costs one null pointer.
    static constexpr int Count = 325;  ///< above every number; some are free
};

#undef GAME_EVENT

}  // namespace Game
