/*
 * Reads each built story script and looks up what its commands name, such as roles, actions,
 * texts, tasks, pictures, sounds and skeletons. CheckStories gathers the known names once into
 * Names, then CheckScript parses each file and makes a CommandCheck for each command. That one
 * picks its checks by the command's class, and they all end in Refuse, which reports the file and
 * the current line. The story choices come last and are checked against the paths of the same
 * scripts.
 */
#include <fmt/core.h>

#include <algorithm>
#include <filesystem>
#include <set>

#include "assets/checks/Checks.h"
#include "config/TaskTables.h"
#include "config/WorldTables.h"
#include "core/audio/AudioRes.h"
#include "core/defines/SysPathDefine.h"
#include "engine/anim/Skeleton.h"
#include "engine/json/Json.h"
#include "engine/text/ParseInteger.h"
#include "formats/StoryModel.h"
#include "formats/StoryPanelConfigs.h"
#include "formats/StoryRoleConfigs.h"
#include "formats/StoryWorldConfigs.h"

namespace ContentBuild {
namespace {

using namespace Engine;
using namespace Game;

constexpr int PortraitSlots = 5;

/// What a script may name.
struct Names {
    // Built once for all scripts, since it reads whole tables and the world file. Each
    // CommandCheck holds only a reference to it, so it has to outlive them.
    explicit Names(const Inspection& inspection)
        : lines(inspection.Rows<StoryDialogCfgManager>()),
          roles(inspection.Rows<RoleCfgManager>()),
          tasks(inspection.Rows<TaskCfgManager>()),
          groups(inspection.Rows<FacilityGroupCfgManager>()) {
        // Clouds are known by their areaId, not by the id of the row, and rows that share an area
        // give one entry.
        for (const auto& [id, shade] : inspection.Rows<ShadeCfgManager>()) clouds.insert(shade.areaId);
        for (const Output* file : inspection.Below("Assets/Res/UI/Story/")) {
            // Only the stem is kept, as scripts name a picture without folder or ending:
            // "Assets/Res/UI/Story/b.png" is known as "b".
            if (file->path.ends_with(".png")) panelPictures.insert(std::filesystem::path(file->path).stem());
        }
        const Output* file = inspection.Find(SysPathDefine::LOAD_WORLD_FACILITY_PATH);
        const auto world = Json::Parse(file ? file->data.View() : "");
        // Without the file or its list, facilities stays empty, and each guid that a command needs
        // is then refused.
        if (const auto* list = world ? (*world)["MapFacilityDataList"].AsArray() : nullptr) {
            for (const Json::Value& facility : *list) facilities.insert(facility["GUID"].AsInteger().value_or(0));
        }
    }

    OrderedMap<int, StoryDialogConfig> lines;
    OrderedMap<int, RoleConfig> roles;
    OrderedMap<int, TaskConfig> tasks;
    OrderedMap<int, FacilityGroupConfig> groups;
    std::set<int64_t> facilities;
    std::set<int> clouds;
    std::set<std::string> panelPictures;
};

/// Looks up all that one command names.
class CommandCheck {
public:
    CommandCheck(const Inspection& inspection, const Names& names, const Output& file, int line)
        : inspection_(inspection), names_(names), file_(file), line_(line) {}

    void Run(const StoryConfig& config) {
        // A command with a fault of its own stops here, so it gives one problem and none of its
        // names are looked up.
        if (const std::string fault = config.Fault(); !fault.empty()) return Refuse(fault);
        RunAs<StoryConfigOfRole, StoryConfigOfMotion, StoryConfigRoleDoAction, StoryConfigRoleTalk,
              StoryConfigOfFacility, StoryConfigFacilityReplace, StoryConfigCloudVisible, StoryConfigSceneEffectCreate,
              StoryConfigSceneTransition, StoryConfigPlayAudio, StoryConfigPlayVideo, StoryConfigConversation>(config);
    }

private:
    template <class... Kinds>
    void RunAs(const StoryConfig& config) {
        // The cast gives null unless the command is of that kind or derives from it. A command
        // that derives from another listed kind therefore gets the checks of both, in the order of
        // the list. The overload of Check is chosen by the listed kind at compile time, so a new
        // kind needs an overload as well as a place in the list in Run; without the latter, only
        // its Fault is looked at.
        const auto checkIfItIs = [this](const auto* kind) {
            if (kind) this->Check(*kind);
        };
        (checkIfItIs(dynamic_cast<const Kinds*>(&config)), ...);
    }

    void Check(const StoryConfigOfRole& config) { NeedRole(config.roleId); }
    void Check(const StoryConfigOfMotion& config) { NeedAction(config.roleId, config.actionName); }
    void Check(const StoryConfigRoleDoAction& config) { NeedAction(config.roleId, config.actionName); }
    void Check(const StoryConfigRoleTalk& config) { NeedText(config.text); }
    void Check(const StoryConfigSceneTransition& config) { NeedText(config.transCentent); }
    void Check(const StoryConfigOfFacility& config) { Need(names_.facilities, "facility", config.guid); }
    void Check(const StoryConfigCloudVisible& config) { Need(names_.clouds, "cloud", config.index); }

    void Check(const StoryConfigFacilityReplace& config) {
        // Without isSelect the command names one new facility outright. With it, the group and the
        // task are looked up instead and newGuid is not read.
        if (!config.isSelect) return Need(names_.facilities, "facility", config.newGuid);
        Need(names_.groups, "group", config.FullGroupId());
        Need(names_.tasks, "task", config.taskId);
    }

    void Check(const StoryConfigSceneEffectCreate& config) {
        NeedAsset("template", fmt::format(SysPathDefine::SCENE_EFFECT_TEMPLATE_PATH, config.effectName));
    }

    void Check(const StoryConfigPlayAudio& config) {
        if (!config.audioName.empty()) NeedSound(config.ClipPath());
    }

    void Check(const StoryConfigPlayVideo& config) {
        NeedAsset("film", fmt::format("{}{}.mp4", SysPathDefine::STORY_VIDEO_CLIP_PATH, config.videoName));
    }

    void Check(const StoryConfigConversation& config) {
        // The fog carries over from line to line but starts anew with each conversation. A hold, a
        // line without effect and a clearing pass; a second clearing right after that is refused,
        // because every effect other than a hold ends the fog.
        bool hasFog = false;
        for (const Conversation& line : config.conversations) {
            // From here on Refuse reports the line of this part of the conversation, not that of
            // the whole command.
            line_ = line.line;
            CheckLine(line);
            const StoryEffectType effect = line.conversationEffect.effectType;
            if (effect == StoryEffectType::StoryFogDisappear && !hasFog) Refuse("a clearing needs a fog before it");
            if (effect != StoryEffectType::None) hasFog = effect == StoryEffectType::StoryFogHold;
        }
    }

    void CheckLine(const Conversation& line) {
        NeedText(line.dialogText);
        CheckActWithLine(line.talkRoleID, line.roleAction);
        CheckActWithLine(line.roleActions.roleId, line.roleActions.actionName);
        if (!line.dialogAudio.empty()) NeedSound(fmt::format(AudioRes::StoryAudio_Conversation, line.dialogAudio));
        if (!line.dialogBg.empty())
            NeedAsset("picture", fmt::format("{}{}.png", SysPathDefine::STORY_TEXTURE_PATH, line.dialogBg));
        if (!line.dialogAnimaBg.empty()) Need(names_.panelPictures, "picture", line.dialogAnimaBg);
        if (!line.littleItemImage.empty()) CheckItem(line);
        if (line.dialogText.empty() && !line.roleList.empty()) Refuse("portraits need a text, whose box they stand in");
        for (const RoleData2D& portrait : line.roleList) CheckPortrait(portrait);
        // value_or returns a vector by value, which the loop keeps alive until it ends; without
        // tips it is empty and nothing is checked.
        for (const TaskTip& tip : line.taskTips.value_or(std::vector<TaskTip>()))
            Need(names_.tasks, "task", tip.taskId);
    }

    void CheckActWithLine(int roleId, const std::string& action) {
        // With an id of 0 or less there is no role to act, so the action is not looked at either.
        if (roleId <= 0) return;
        NeedRole(roleId);
        NeedAction(roleId, action);
        if (const RoleConfig* role = names_.roles.TryGet(roleId); role && std::ranges::count(role->actionCycle, action))
            Refuse(fmt::format("\"{}\" loops, so with a line it would last no time", action));
    }

    void CheckItem(const Conversation& line) {
        std::string name = line.littleItemImage;
        switch (line.littleItemShowType) {
            case StoryLittleItemShowType::Image: return Need(names_.panelPictures, "picture", name);
            case StoryLittleItemShowType::Prefeb:
                return NeedAsset("template", fmt::format(SysPathDefine::STORY_TEMPLATE_PATH, name));
            case StoryLittleItemShowType::Skeleton:
                // One item may consist of several skeletons. "a;b" becomes "a b", which is split
                // into words, and both a and b need the animation littleItemAnimName. The
                // replacing is why name is a copy.
                std::ranges::replace(name, ';', ' ');
                for (const std::string& skeleton : SplitWords(name)) NeedAnimation(skeleton, line.littleItemAnimName);
                return;
            default: return Refuse("an item needs a littleItemShowType from 1 to 3");
        }
    }

    void CheckPortrait(const RoleData2D& portrait) {
        // A portrait without a role has its name checked as a text, so the name may be empty but
        // is otherwise the id of a dialog line.
        portrait.roleId > 0 ? NeedRole(portrait.roleId) : NeedText(portrait.roleName);
        // With five slots, 4 is the highest position that passes. The message spells the range
        // out, so it has to change together with PortraitSlots.
        if (portrait.rolePosition < 0 || portrait.rolePosition >= PortraitSlots)
            Refuse("the positions run from 0 to 4");
        portrait.isSkeleton ? NeedAnimation(portrait.skeletonName, portrait.skeletonAnimName)
                            : Need(names_.panelPictures, "picture", portrait.roleImg);
    }

    void NeedRole(int roleId) { Need(names_.roles, "role", roleId); }

    void NeedAction(int roleId, const std::string& action) {
        const RoleConfig* role = names_.roles.TryGet(roleId);
        // An unknown role passes here, as NeedRole is the one that refuses it, and so does an
        // empty action.
        if (role && !action.empty() && std::ranges::count(role->actionNames, action) == 0)
            Refuse(fmt::format("the role {} has no action \"{}\"", roleId, action));
    }

    /// A text that stood in the script itself would have one language only.
    void NeedText(const std::string& text) {
        // No text at all is allowed. "120" has to be a row in lines, while "Hello" is refused
        // because it does not parse as an integer.
        if (text.empty()) return;
        const auto id = ParseInteger(text);
        id ? Need(names_.lines, "line", *id) : Refuse(fmt::format("\"{}\" is no row of StoryDialog", text));
    }

    void NeedAnimation(const std::string& skeleton, const std::string& animation) {
        const std::string path =
            fmt::format("{}{}{}", SysPathDefine::STORY_SKELETON_RES_PATH, skeleton, Skeleton::RigEnding);
        const Output* rig = inspection_.Find(path);
        // NeedAsset repeats the lookup only to word the problem. The return is needed because the
        // rig is read below.
        if (!rig) return NeedAsset("skeleton", path);
        DataReport known;
        if (!SkeletonRig::Read(DataNode::Decode(rig->data.View()), known).FindMotion(animation))
            Refuse(fmt::format("{} has no animation \"{}\"", skeleton, animation));
    }

    void NeedSound(const std::string& clip) {
        NeedAsset("sound", fmt::format("{}{}.mp3", Game::SysPathDefine::AudioConfigPath, clip));
    }

    void NeedAsset(std::string_view what, const std::string& path) {
        if (!inspection_.Find(path)) Refuse(fmt::format("there is no {} {}", what, path));
    }

    // Tables and sets both work here, as all it takes is contains. In a table the name is compared
    // with the key of the row.
    void Need(const auto& known, std::string_view what, const auto& name) {
        if (!known.contains(name)) Refuse(fmt::format("there is no {} {}", what, name));
    }

    void Refuse(const std::string& why) { inspection_.Problem(file_, line_, why); }

    const Inspection& inspection_;
    const Names& names_;
    const Output& file_;
    int line_;
};

void CheckScript(const Inspection& inspection, const Names& names, const Output& file) {
    // Holds what is wrong in a script that can still be read. Without a story there is only the
    // one error, and no commands to go through.
    std::vector<StoryFault> faults;
    const auto story = ReadStory(file.data.View(), faults, UnknownKeys::Reported);
    if (!story) return inspection.Problem(file, story.line, story.error);

    if (StoryFilePath(story->storyId) != file.path) faults.push_back({1, "its storyId is not that of its name"});
    if (story->storyConfigs.empty()) faults.push_back({1, "it has no command"});
    for (const StoryFault& fault : faults) inspection.Problem(file, fault.line, fault.what);
    // Each command gets a CommandCheck of its own, since a conversation moves line_ away from
    // where the command began.
    for (const auto& config : story->storyConfigs) CommandCheck(inspection, names, file, config->line).Run(*config);
}

void CheckChoices(const Inspection& inspection) {
    constexpr std::string_view PlaysStory = "3,";
    for (const auto& [id, choice] : inspection.Rows<StoryChooseOptionCfgManager>()) {
        int index = 0;
        for (const std::string_view result : {choice.optionResult0, choice.optionResult1, choice.optionResult2}) {
            // The index goes up before a result can be skipped, so the column name stays right for
            // the results after it.
            const std::string column = fmt::format("optionResult{}", index++);
            if (!result.starts_with(PlaysStory)) continue;
            // "3,1201" asks for the script of story 1201. If what follows the comma is no integer,
            // the path of story 0 is looked up.
            const std::string path = StoryFilePath(ParseInteger(result.substr(PlaysStory.size())).value_or(0));
            if (!inspection.Find(path))
                inspection.Problem<StoryChooseOptionCfgManager>(id, column, "there is no " + path);
        }
    }
}

}  // namespace

// The game plays on without a bad command or a missing picture, so a slip would show only to whoever watches.
void CheckStories(const Inspection& inspection) {
    constexpr std::string_view folder = "Assets/Res/Story/";
    // When the scripts are left out, their paths can't be found, so the choices are skipped too;
    // otherwise each one that plays a story would be reported.
    if (inspection.LeavesOut(folder)) return;
    const Names names(inspection);
    for (const Output* file : inspection.Below(folder)) CheckScript(inspection, names, *file);
    CheckChoices(inspection);
}

}  // namespace ContentBuild
