/*
 * Plays the film of a story record, pass by pass. PlayVideo fetches the player and prepares the
 * clip, OnVideoPrepareCompleted starts it, and the end of the pass runs the hide transition, after
 * which OnVideoHidden either begins the next pass or closes the view. Errors join this path at the
 * end of a pass, so whoever waits for the film still gets its event.
 */
#include "story/films/StoryVideoView.h"

#include "core/defines/SysPathDefine.h"
#include "core/events/EventCenter.h"
#include "core/resources/ResourceManager.h"
#include "engine/base/Console.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"
#include "engine/video/VideoPlayer.h"
#include "formats/StoryPanelConfigs.h"

namespace Game {
namespace {

constexpr const char* PlayerName = "VideoPlayer";

/// Only for the first film of a scene: the others find it there.
Ref<VideoPlayer> CreateVideoPlayer() {
    Ref<SceneObject> object = Scenes::Find(PlayerName);
    if (!object) {
        ResourceManager& resources = ResourceManager::Instance();
        const auto made = resources.LoadResource<Template>(fmt::format(SysPathDefine::STORY_TEMPLATE_PATH, PlayerName));
        if (!made) return {};
        object = made->Instantiate();
        // The next film looks the object up by this name.
        object->SetName(PlayerName);
        resources.ReleaseResource(made);
    }
    return object->Find<VideoPlayer>();
}

}  // namespace

void StoryVideoView::OnGetUIElement() {
    SetActive(false);
    _videoLoader = Child<UI::Loader>("VideoLoader");
    _videoShow = _view->GetTransition("videoShow");
    _videoHide = _view->GetTransition("videoHide");
}

void StoryVideoView::UpdateViewInfo(Ref<StoryProxy> proxy, std::shared_ptr<const StoryConfig> config) {
    _storyProxy = proxy;
    _storyConfigPlayVideo = std::static_pointer_cast<const StoryConfigPlayVideo>(config);
    _loopCount = 0;
    // Counted up before the old hide transition is stopped: should stopping it call OnVideoHidden,
    // that call carries the old number and is ignored.
    ++film_;
    if (_videoHide) _videoHide->Stop();
    SetActive(true);
    Raise(GameEventType::Story_HandleSceneMaskVisible, true);
    PlayVideo();
}

void StoryVideoView::OnDestory() {
    ReleaseVideoPlayer();
    _loopCount = 0;
    // A hide transition that outlasts the view's teardown then reports an outdated number.
    ++film_;
}

void StoryVideoView::PlayVideo() {
    ReleaseVideoPlayer();
    UI::Play(_videoShow);
    _videoPlayer = CreateVideoPlayer();
    if (!_videoPlayer) return OnVideoPlayErrorOccurred("there is no video player");
    _videoPlayer->OnPassEnded().Set(Bind(this, &StoryVideoView::OnVideoPlayEnd));
    _videoPlayer->OnError().Set(Bind(this, &StoryVideoView::OnVideoPlayErrorOccurred));
    _videoPlayer->OnPrepared().Set(Bind(this, &StoryVideoView::OnVideoPrepareCompleted));
    _videoPlayer->SetLooping(_storyConfigPlayVideo->loopCount > 0);
    _videoPlayer->Prepare(SysPathDefine::VIDEO_CLIP_PATH(_storyConfigPlayVideo->videoName));
}

void StoryVideoView::ReleaseVideoPlayer() {
    if (_videoLoader) _videoLoader->Clear();
    // The member is emptied first and the handlers are cleared before the release, so nothing the
    // player does while it is released comes back to this view.
    const Ref<VideoPlayer> player = std::exchange(_videoPlayer, {});
    if (!player) return;
    player->OnPassEnded().Clear();
    player->OnError().Clear();
    player->OnPrepared().Clear();
    player->Release();
}

void StoryVideoView::OnVideoPrepareCompleted() {
    if (_videoLoader) _videoLoader->SetRegion(_videoPlayer->TargetPicture());
    _videoPlayer->Play();
}

void StoryVideoView::OnVideoPlayEnd() {
    if (_videoPlayer) _videoPlayer->Stop();
    Raise(GameEventType::Story_HandleSceneMaskVisible, _storyConfigPlayVideo->holdSceneMask);
    if (_videoShow) _videoShow->Stop();
    // The film's number is bound now, to be compared when the transition has ended.
    UI::Play(_videoHide, Bind(this, &StoryVideoView::OnVideoHidden, film_));
}

void StoryVideoView::OnVideoPlayErrorOccurred(const std::string& message) {
    Console::Error("播放错误：{}", message);
    // With a loopCount of 3 the counter becomes 3, OnVideoHidden raises it to 4, and no further
    // pass starts.
    _loopCount = _storyConfigPlayVideo->loopCount;  // it would fail again
    OnVideoPlayEnd();
}

void StoryVideoView::OnVideoHidden(int film) {
    if (film != film_) return;
    // With a loopCount of 3, the counts 1 and 2 start another pass and 3 ends the film. A
    // loopCount of 0 or 1 gives one pass.
    if (++_loopCount < _storyConfigPlayVideo->loopCount) return PlayVideo();
    ReleaseVideoPlayer();
    _loopCount = 0;
    SetActive(false);
    // Raised last, when the view is already reset and hidden; a listener that starts another film
    // at once would otherwise have it undone by those lines.
    Raise(GameEventType::Story_PlayVideoFinished);
}

}  // namespace Game
