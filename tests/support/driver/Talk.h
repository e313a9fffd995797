#pragma once

#include <memory>
#include <string>
#include <vector>

#include "formats/StoryPanelConfigs.h"
#include "story/StoryManager.h"

/// Conversations that are put together in code, for the places and tests of the story's panel.
namespace Game::Talk {

/// No script has this number.
inline constexpr int StoryId = 8800;

/// `figure` is the end of a portrait's name, such as "puff". Whoever talks is the speaker, and all face the middle.
inline RoleData2D Portrait(int roleId, const std::string& figure, int position, const std::string& mood = "idle") {
    return {.roleName = figure,
            .roleId = roleId,
            .rolePosition = position,
            .roleHighLight = mood.ends_with("talk"),
            .isSkeleton = true,
            .skeletonAnimName = mood,
            .skeletonName = "portrait_" + figure,
            .skeletonLoop = true,
            .needFlip = position > 2};
}

/// `line` with a little item of that type.
inline Conversation WithItem(Conversation line, StoryLittleItemShowType type, std::string name) {
    line.littleItemShowType = type;
    line.littleItemImage = std::move(name);
    line.littleItemAnimName = "show";
    return line;
}

inline std::shared_ptr<StoryConfigConversation> ConversationOf(std::vector<Conversation> lines) {
    auto config = std::make_shared<StoryConfigConversation>();
    config->type = StoryCommandType::StoryCommandConversation;
    config->conversations = std::move(lines);
    return config;
}

/// A story of these conversations, one after another, that can be skipped and auto-played.
inline std::shared_ptr<StoryModel> StoryOf(const std::vector<std::vector<Conversation>>& conversations) {
    auto story = std::make_shared<StoryModel>(StoryModel{.storyId = StoryId, .canSkip = true, .canAutoPlay = true});
    for (const auto& lines : conversations) story->storyConfigs.push_back(ConversationOf(lines));
    return story;
}

inline std::shared_ptr<StoryConfig> Film(std::string name, int loopCount = 0, bool holdSceneMask = false) {
    auto film = std::make_shared<StoryConfigPlayVideo>();
    film->type = StoryCommandType::StoryCommandPlayVideo;
    film->videoName = std::move(name);
    film->loopCount = loopCount;
    film->holdSceneMask = holdSceneMask;
    return film;
}

inline std::shared_ptr<StoryConfig> Night() {
    auto night = std::make_shared<StoryConfigNightModel>();
    night->type = StoryCommandType::StoryCommandDayNightSwitch;
    return night;
}

/// A story that begins with these commands and has one line after `lineAt` seconds of its clock.
inline std::shared_ptr<StoryModel> BeforeALine(const std::vector<std::shared_ptr<StoryConfig>>& commands,
                                               float lineAt) {
    auto line = std::make_shared<StoryConfigConversation>();
    line->type = StoryCommandType::StoryCommandConversation;
    line->startTime = lineAt;
    line->conversations = {{.dialogText = "6309101"}};
    auto story = StoryOf({});
    story->storyConfigs.assign(commands.begin(), commands.end());
    story->storyConfigs.push_back(std::move(line));
    return story;
}

inline void Begin(std::shared_ptr<const StoryModel> story) {
    StoryManager::Instance().ParseStoryModel(std::move(story));
    StoryManager::Instance().Play(StoryId);
}

inline void Begin(std::vector<Conversation> lines) {
    Begin(StoryOf({std::move(lines)}));
}

}  // namespace Game::Talk
