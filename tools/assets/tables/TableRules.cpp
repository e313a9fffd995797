#include "assets/tables/TableRules.h"

#include "core/defines/SysConfigDefine.h"
#include "core/defines/SysStuffIdDefine.h"
#include "core/types/TaskTypes.h"

namespace ContentBuild::Tables {
namespace {

using namespace Game;

template <class... Kinds>
std::vector<int> Any(Kinds... kinds) {
    return {static_cast<int>(kinds)...};
}

template <class... Types>
Cells TaskCells(std::string_view column, size_t element, Types... types) {
    return {{"Task"}, {column}, "taskType", Any(types...), element};
}

Cells StuffCells(std::vector<std::string_view> columns, std::vector<int> ids) {
    return {{"Stuff"}, std::move(columns), "id", std::move(ids)};
}

}  // namespace

std::vector<IdRule> IdRules() {
    using Id = SysStuffIdDefine;
    const std::vector<std::string_view> goods = {"UserResource", "Items"};
    return {
        {StuffCells({"config1"}, {Id::EXCHANGE_ID_LIST.begin(), Id::EXCHANGE_ID_LIST.end()}), {"Role"}},
        {StuffCells({"config3"}, {Id::PLANT_UNLOCK_ID}), {"Task"}},
        {StuffCells({"config5", "config8"}, {Id::BUY_POWER_ID}), {"UserResource"}},
        {StuffCells({"config3"}, {Id::BUY_STEP_ID_MID, Id::BUY_STEP_ID_LEFT, Id::BUY_STEP_ID_RIGHT}), {"UserResource"}},
        {StuffCells({"config1"}, {Id::RAFFLE_BASE}), {"UserResource"}},
        {StuffCells({"config1", "config2", "config3", "config4", "config5", "config6", "config7", "config8"},
                    {Id::MATCH_PROP_ID}),
         {"Items"}},
        {{{"Guide"}, {"nextId"}}, {"Guide"}},

        {{{"Element"}, {"linkid", "guideRelated", "influenceElement"}}, {"Element"}},
        {{{"LevelType"}, {"rewardId"}}, {"Clothes", "Stuff"}},
        {{{"MatchProp"}, {"elementId"}}, {"Element"}},

        {{{"Role"}, {"ClickTalk"}}, {"Language"}},
        {{{"NpcAI", "NpcAct"}, {"npcId"}}, {"Role"}},
        {{{"NpcAI"}, {"TaskId"}}, {"Task"}},
        {{{"NpcAI"}, {"npcAct"}}, {"NpcAct"}},
        {{{"NpcAct"}, {"actTalk"}}, {"Language"}},
        {{{"FacilityChange", "MatchProp"}, {"moneyType"}}, {"UserResource"}},
        {{{"FacilityChange"}, {"belongGroup"}}, {"FacilityGroup"}},
        {{{"FacilityGroup"}, {"changeList"}}, {"FacilityChange"}},
        {{{"FacilityGroup"}, {"taskId"}}, {"Task"}},
        {{{"Shade", "TaskFeedback"}, {"unlockId"}}, {"Task"}},
        {{{"CharacterFile"}, {"roleID"}}, {"Role"}},
        {{{"CharacterFile"}, {"fileUnlockId", "storyUnlockId"}}, {"Task"}},
        {{{"Memory"}, {"unlockTaskID"}}, {"Task"}},
        {{{"StoryChooseOption"}, {"optionType0", "optionType1", "optionType2"}}, {"UserResource"}},

        {{{"Task"}, {"chapterId"}}, {"Chapter"}, Game::SysConfigDefine::BASE_CHAPTER_ID},
        {{{"Task", "TaskFeedback"}, {"openItemId"}}, {"UserResource"}},
        {{{"Task"}, {"triggerTaskLst", "childTaskIds"}}, {"Task"}},
        {TaskCells("taskParam", 0, TaskType::ChangeModel, TaskType::BuildModel),
         {"FacilityGroup"},
         SysConfigDefine::FacilityGroupBaseId},
        {TaskCells("taskParam", 0, TaskType::ChooseOption), {"StoryChooseOption"}},
        {TaskCells("taskParam", 1, TaskType::GiveName), {"Role"}},
        {TaskCells("taskParam", 0, TaskType::Furnish), {"Room"}},
        {TaskCells("taskParam", 0, TaskType::Clothes), {"Suit"}},
        {TaskCells("rewardId", 0, TaskType::RewardTask), {"Reward"}},
        {TaskCells("rewardId", 0, TaskType::GivePower), {"TaskFeedback"}},
        {{{"Chapter"}, {"reward1Id", "reward2Id", "reward3Id", "reward4Id"}}, {"Reward"}},
        {{{"TaskDaily"}, {"taskParam", "rewardItem"}}, {"Items"}},
        {{{"TaskDaily"}, {"rewardResource"}}, {"UserResource"}},
        {{{"TaskDaily"}, {"unlockNum"}, "unlockType", Any(TaskDailyLockType::Task)}, {"Task"}},
        {{{"Roomtask"}, {"needItem"}, "taskType", Any(RoomTaskType::Remove, RoomTaskType::Combine)}, {"Element"}},
        {{{"Roomtask"}, {"needItem"}, "taskType", Any(RoomTaskType::UseItem)}, {"Items"}},
        {{{"TaskFeedback"}, {"rewardId"}}, {"Reward"}},

        {{{"Items"}, {"shopId"}}, {"Shop"}},
        {{{"Items"}, {"itemParams"}, "type", {2}}, {"Element"}},
        {{{"Items"}, {"itemParams"}, "isUse", {1}, 1}, goods},
        {{{"Reward", "Shop", "Vip"}, {"itemId"}}, goods},
        {{{"Shop", "Vip", "IAP"}, {"resourceId"}}, {"UserResource"}},
        {{{"Shop", "FurnitureChoose"}, {"costType"}}, {"UserResource"}},
        {{{"IAP"}, {"itemId"}, "rewardType", {1, 2}}, {"Items"}},
        {{{"IAP"}, {"itemId"}, "rewardType", {3, 4}}, {"Clothes"}},
        {{{"Raffle", "GoldRaffle"}, {"rewardIClothes"}}, {"Clothes"}},
        {{{"Raffle", "GoldRaffle"}, {"resourceIds"}}, {"UserResource"}},
        {{{"Raffle", "GoldRaffle"}, {"rewardItems"}}, {"Items"}},
        {{{"Adv"}, {"paramId"}}, goods},
        {{{"Roomstore"}, {"itemId"}, "itemType", {1}}, {"FacilityChange"}},
        {{{"Roomstore"}, {"itemId"}, "itemType", {2}}, {"Clothes"}},
        {{{"Roomstore"}, {"itemId"}, "itemType", {3}}, {"AvatarFrame"}},

        {{{"Suit"}, {"clothesId"}}, {"Clothes"}},
        {{{"Brand"}, {"suitId"}}, {"Suit"}},
        {{{"Brand"}, {"rewardID"}}, {"Clothes"}},

        {{{"Room"}, {"nextRoom"}}, {"Room"}},
        {{{"Room"}, {"rewardId"}, "rewardType", {1}}, {"FacilityChange"}},
        {{{"RoomFurniture"}, {"room"}}, {"Room"}},
        {{{"RoomFurniture"}, {"resId"}}, {"FurnitureChoose"}},
    };
}

std::vector<ListRule> ListRules() {
    using enum ListRule::Relation;
    return {
        {{{"GoldDouble"}, {"doubleRate"}}, SameLength, "doubleTimes"},
        {{{"NpcAI"}, {"actRate"}}, SameLength, "npcAct"},
        {{{"Role"}, {"ClickTalk"}}, SameLength, "doubleClickAct"},
        {{{"Role"}, {"roleNameEn"}}, SameLength, "roleName"},
        {{{"TaskFeedback"}, {"giverNameEn"}}, SameLength, "giver"},
        {{{"Reward", "Shop", "Vip"}, {"num"}}, SameLength, "itemId"},
        {{{"IAP"}, {"itemNum"}}, SameLength, "itemId"},
        {{{"IAP"}, {"resourceNum"}}, SameLength, "resourceId"},
        {{{"Raffle", "GoldRaffle"}, {"itemNum"}}, SameLength, "rewardItems"},
        {{{"FacilityGroup"}, {"defaultOption", "additionalOption"}}, PartOf, "changeList"},
    };
}

std::vector<AssetRule> AssetRules() {
    const std::vector<std::string_view> story = {"StoryData_{}"};
    return {
        {{{"Element"}, {"combineFX", "eliminateFX"}}, "Audios/"},
        {{{"ModelStyle"}, {"clickFX"}}, "Audios/"},

        {{{"UserResource"}, {"icon", "iconBig"}}, "UI/Component/"},
        {{{"Items", "FacilityChange"}, {"icon"}}, "UI/Res_Game/"},
        {{{"Task"}, {"taskIcon"}}, "UI/Res_Game/"},
        {{{"Roomstore"}, {"picRes"}, "itemType", {1, 3}}, "UI/Res_Game/"},
        {{{"Element"}, {"icon"}}, "UI/Match/"},
        {{{"Items"}, {"icon"}, "type", {1, 2}}, "UI/Match/"},
        {{{"Guide"}, {"highlight"}}, "UI/BeginnerTutorial/"},
        {{{"CharacterFile"}, {"avatar", "image"}}, "UI/CharacterFile/"},
        {{{"Memory"}, {"plotIDtiny"}}, "UI/Memories/"},
        {{{"Shop", "IAP"}, {"icon"}}, "UI/Shop/"},
        {{{"IAP"}, {"brandIcon"}}, "UI/Shop/"},
        {{{"Clothes"}, {"iconRes"}}, "UI/ClothesChange/", {"{}", "{}_S"}},
        {{{"Roomstore"}, {"picRes"}, "itemType", {2}}, "UI/ClothesChange/", {"{}_S"}},
        {{{"Suit"}, {"picRes", "unlockPicres"}}, "UI/ClothesCollection/"},
        {{{"Brand"}, {"bannerRes"}}, "UI/ClothesCollection/"},
        {{{"Avatar", "AvatarFrame"}, {"resName"}}, "UI/UserView/"},
        {{{"RoomFurniture"}, {"framePic"}}, "UI/Furnish/"},
        {{{"FurnitureChoose"}, {"smallPic"}}, "UI/Furnish/"},

        {{{"Memory"}, {"plotID"}}, "Sprites/Story/"},
        {{{"FurnitureChoose"}, {"picRes"}}, "Sprites/Furnish/"},
        {{{"Role"}, {"modelNames"}}, "Prefabs/RoleAndNPC/"},
        {{{"ModelStyle"}, {"clickEffect"}}, "Prefabs/World/FacilityParticle/Click/"},
        {{{"Room"}, {"roomRes"}}, "Prefabs/Furnish/"},
        {{{"FurnitureChoose"}, {"placeEff"}}, "Prefabs/Furnish/"},

        {{{"Task"}, {"plotBeforeId", "plotAfterId"}}, "Story/", story},
        {TaskCells("taskParam", 0, TaskType::ShowStory), "Story/", story},
        {{{"Chapter"}, {"chapterPlotId"}}, "Story/", story},
        {{{"Guide"}, {"storyId"}}, "Story/", story},
        {{{"icon"}, {"unlockNum"}}, "Story/", story},
        {{{"TaskDaily"}, {"unlockNum"}, "unlockType", Any(TaskDailyLockType::Story)}, "Story/", story},
    };
}

}  // namespace ContentBuild::Tables
