/*
 * Reads a story script into a StoryModel and gathers the faults of its commands on the way.
 * ReadStory ends at once if the text or the top of the file can't be read, while a bad duration or
 * command only adds a fault and the rest is read on. ReadConfig finds the reader for a command's
 * `type` in a table, and ReadAs fills the record of that kind. When unknown keys are to be
 * reported, the JSON is walked beside the finished record to find keys that none of its fields
 * has.
 */
#include "formats/StoryModel.h"

#include <fmt/core.h>

#include <algorithm>

#include "core/defines/SysPathDefine.h"
#include "engine/json/Json.h"
#include "formats/StoryPanelConfigs.h"
#include "formats/StoryRoleConfigs.h"
#include "formats/StoryWorldConfigs.h"

namespace Game {
namespace {

using Faults = std::vector<StoryFault>;

/// The top of a file, before its commands are told apart.
struct StoryFile {
    int storyId = 0;
    bool canSkip = false;
    bool canAutoPlay = false;
    std::string desc;
    // `duration` and `storyConfigs` are not among the fields: the one may also be a text, and the
    // entries of the other have different record types. ReadStory takes both from the JSON itself.
    FIELDS(StoryFile, REQUIRED(storyId), REQUIRED(canSkip), REQUIRED(canAutoPlay), REQUIRED(desc))
};

// The value must be an object, as AsObject is used without a test; the callers have already read a
// compound from it.
void ReportKeysBeyond(const std::vector<std::string_view>& known, const Json::Value& object, Faults& faults) {
    for (const auto& [key, value] : *object.AsObject()) {
        if (std::ranges::count(known, key) == 0)
            faults.push_back({value.Line(), fmt::format("unknown key \"{}\"", key)});
    }
}

/// Walks a value beside what was read from it.
template <class T>
void ReportUnknownKeys(const Json::Value& from, const T& read, Faults& faults) {
    // A null holds no keys, and what was read from it may be empty, so this has to come before
    // `*read`.
    if (from.IsNull()) return;
    // The type that was read picks the branch at compile time. A type of none of the three kinds,
    // such as a number, ends the walk.
    if constexpr (Json::Kinds::Nullable<T>) {
        ReportUnknownKeys(from, *read, faults);
    } else if constexpr (Json::Kinds::List<T>) {
        // Element i of the list was read from element i of the array, so both are walked by one
        // index.
        for (size_t i = 0; i < read.size(); ++i) ReportUnknownKeys((*from.AsArray())[i], read[i], faults);
    } else if constexpr (Json::Kinds::Compound<T>) {
        std::vector<std::string_view> known;
        // One pass notes the names of the fields and goes down into their values. Faults from
        // inside the members therefore come before those of the object's own keys.
        Json::Kinds::ForEachMember(read, Json::Dialect::Save, [&](FieldInfo info, const auto& member) {
            known.push_back(info.name);
            ReportUnknownKeys(from[info.name], member, faults);
        });
        ReportKeysBeyond(known, from, faults);
    }
}

template <class Config>
std::shared_ptr<const StoryConfig> ReadAs(const Json::Value& from, Faults& faults, UnknownKeys unknownKeys) {
    const auto config = std::make_shared<Config>();
    // A record that can't be read leaves a fault and no command, whereas unknown keys further down
    // still let the record through.
    if (Json::Reader reader(Json::Dialect::Save); !reader.Read(from, *config)) {
        faults.push_back({reader.Line(), reader.Error()});
        return nullptr;
    }
    // The line is no field of the record, so the reader doesn't fill it in.
    config->line = from.Line();
    if constexpr (std::same_as<Config, StoryConfigConversation>) {
        // The array is only looked up inside the loop, so a record without conversations never
        // gets to that dereference.
        for (size_t i = 0; i < config->conversations.size(); ++i)
            config->conversations[i].line = (*from["conversations"].AsArray())[i].Line();
    }
    if (unknownKeys == UnknownKeys::Reported) ReportUnknownKeys(from, *config, faults);
    return config;
}

using ConfigReader = decltype(&ReadAs<StoryConfig>);
using enum StoryCommandType;

/// The record of each kind.
constexpr std::pair<StoryCommandType, ConfigReader> StoryCommandModelNameDic[] = {
    {StoryCommandSceneTransition, ReadAs<StoryConfigSceneTransition>},
    {StoryCommandConversation, ReadAs<StoryConfigConversation>},
    {StoryCommandRoleMove, ReadAs<StoryConfigRoleMove>},
    {StoryCommandRoleCreate, ReadAs<StoryConfigRoleCreate>},
    {StoryCommandRoleDelete, ReadAs<StoryConfigRoleDelete>},
    {StoryCommandRoleReplace, ReadAs<StoryConfigRoleReplace>},
    {StoryCommandRoleSetAngle, ReadAs<StoryConfigRoleSetAngle>},
    {StoryCommandRoleDoAction, ReadAs<StoryConfigRoleDoAction>},
    {StoryCommandNPCMove, ReadAs<StoryConfigNPCMove>},
    {StoryCommandNPCCreate, ReadAs<StoryConfigNPCCreate>},
    {StoryCommandNPCDelete, ReadAs<StoryConfigNPCDelete>},
    {StoryCommandNPCReplace, ReadAs<StoryConfigNPCReplace>},
    {StoryCommandNPCSetAngle, ReadAs<StoryConfigNPCSetAngle>},
    {StoryCommandNPCDoAction, ReadAs<StoryConfigNPCDoAction>},
    {StoryCommandCameraMove, ReadAs<StoryConfigCameraMove>},
    {StoryCommandCameraZoom, ReadAs<StoryConfigCameraZoom>},
    {StoryCommandFacilityCreate, ReadAs<StoryConfigFacilityCreate>},
    {StoryCommandFacilityDelete, ReadAs<StoryConfigFacilityDelete>},
    {StoryCommandFacilityReplace, ReadAs<StoryConfigFacilityReplace>},
    {StoryCommand3DWorldShake, ReadAs<StoryConfig3DWorldShake>},
    {StoryCommandPlayAudio, ReadAs<StoryConfigPlayAudio>},
    {StoryCommandRoleTalk, ReadAs<StoryConfigRoleTalk>},
    {StoryCommandCameraTeleport, ReadAs<StoryConfigCameraTeleport>},
    {StoryCommandFacilityVisible, ReadAs<StoryConfigFacilityVisible>},
    {StoryCommandRoleRotate, ReadAs<StoryConfigRoleRotate>},
    {StoryCommandNPCRotate, ReadAs<StoryConfigNPCRotate>},
    {StoryCommandRoleSetAIMode, ReadAs<StoryConfigRoleSetAIMode>},
    {StoryCommandNPCSetAIMode, ReadAs<StoryConfigNPCSetAIMode>},
    {StoryCommandCloudVisible, ReadAs<StoryConfigCloudVisible>},
    {StoryCommandSceneEffectCreate, ReadAs<StoryConfigSceneEffectCreate>},
    {StoryCommandSceneEffectDelete, ReadAs<StoryConfigSceneEffectDelete>},
    {StoryCommandSceneEffectPlayControl, ReadAs<StoryConfigSceneEffectPlayControl>},
    {StoryCommandPlayVideo, ReadAs<StoryConfigPlayVideo>},
    {StoryCommandDayNightSwitch, ReadAs<StoryConfigNightModel>},
    {StoryCommandSceneEffectMove, ReadAs<StoryConfigSceneEffectMove>},
    {StoryCommmandFacilityEffectPlayCtrl, ReadAs<StoryConfigPlantFacilityEffect>},
};

std::shared_ptr<const StoryConfig> ReadConfig(const Json::Value& from, Faults& faults, UnknownKeys unknownKeys) {
    // A type that is missing or no integer counts as 0, which has no row in the table and so ends
    // in the fault below, as 20 does. The number stays 64 bits wide for the comparison: cut to an
    // int, 4294967297 would pass for kind 1.
    const int64_t type = from["type"].AsInteger().value_or(0);
    for (const auto& [kind, read] : StoryCommandModelNameDic) {
        if (static_cast<int>(kind) == type) return read(from, faults, unknownKeys);
    }
    faults.push_back({from.Line(), fmt::format("创建剧情命令{0}，失败！！ unknown kind of command {0}", type)});
    return nullptr;
}

/// A number, or a text that holds one.
std::optional<float> ReadDuration(const Json::Value& from) {
    // 12.5 and "12.5" give the same. On failure the reader's own message and line are dropped, and
    // ReadStory words the fault instead.
    const Json::Result<float> duration = from.AsText() ? Json::Read<float>(*from.AsText()) : Json::Map<float>(from);
    return duration.value;
}

}  // namespace

std::vector<std::shared_ptr<const StoryConfig>> StoryModel::InStartOrder() const {
    std::vector<std::shared_ptr<const StoryConfig>> sorted;
    for (const auto& config : storyConfigs)
        sorted.insert(std::ranges::upper_bound(sorted, config->startTime, {}, &StoryConfig::startTime), config);
    return sorted;
}

std::string StoryFilePath(int storyFileId) {
    // Pads the id to four digits, so 7 gives "0007.json"; a longer id is written in full.
    return fmt::format("{}{:04}.json", SysPathDefine::StoryConfigPath, storyFileId);
}

Json::Result<StoryModel> ReadStory(std::string_view text, Faults& faults, UnknownKeys unknownKeys) {
    const Json::Result<Json::Value> file = Json::Parse(text);
    if (!file) return {std::nullopt, file.error, file.line};
    const Json::Result<StoryFile> top = Json::Map<StoryFile>(*file);
    if (!top) return {std::nullopt, top.error, top.line};
    // A missing duration ends the reading, unlike one that is there but can't be read.
    const Json::Value* duration = file->Find("duration");
    if (!duration) return {std::nullopt, "duration: it is missing", file->Line()};
    // Null when the key is missing or its value is no array; without the list there are no
    // commands to read.
    const Json::Value::Array* configs = (*file)["storyConfigs"].AsArray();
    if (!configs) return {std::nullopt, "storyConfigs: an array is expected", file->Line()};

    const std::optional<float> seconds = ReadDuration(*duration);
    // The story is still read, with a duration of 0, so that the faults of its commands come out
    // in the same run.
    if (!seconds) faults.push_back({duration->Line(), "请检查配置 duration"});
    if (unknownKeys == UnknownKeys::Reported)
        ReportKeysBeyond({"storyId", "duration", "canSkip", "canAutoPlay", "desc", "storyConfigs"}, *file, faults);

    // The values go in by position, so they must follow the order of StoryModel's members.
    StoryModel model{top->storyId, seconds.value_or(0), top->canSkip, top->canAutoPlay, top->desc, {}};
    for (const Json::Value& entry : *configs) {
        // A command that can't be read is left out, so an index into the model may differ from the
        // one in the script; `line` still gives its place.
        if (auto config = ReadConfig(entry, faults, unknownKeys)) model.storyConfigs.push_back(std::move(config));
    }
    // A model is returned even when faults were added, so the caller has to look at both.
    return {std::move(model), {}};
}

}  // namespace Game
