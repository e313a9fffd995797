#pragma once

#include <memory>
#include <string>

#include "engine/ui/Loader.h"
#include "engine/ui/Transition.h"
#include "story/panel/StoryBaseView.h"

namespace Engine {
class VideoPlayer;
}

namespace Game {

struct StoryConfigPlayVideo;

/// Shows a film over the whole story panel, which owns it: as often as the record asks, fading out and in between, and
/// then raises `Story_PlayVideoFinished`. A film that cannot be played has ended.
class StoryVideoView final : public StoryBaseView {
public:
    void OnGetUIElement() override;
    void UpdateViewInfo(Ref<StoryProxy> proxy, std::shared_ptr<const StoryConfig> config) override;
    void OnDestory() override;

private:
    void PlayVideo();
    void ReleaseVideoPlayer();
    void OnVideoPrepareCompleted();
    void OnVideoPlayEnd();
    void OnVideoPlayErrorOccurred(const std::string& message);
    void OnVideoHidden(int film);

    Ref<UI::Loader> _videoLoader;
    Ref<UI::Transition> _videoShow, _videoHide;
    Ref<VideoPlayer> _videoPlayer;
    std::shared_ptr<const StoryConfigPlayVideo> _storyConfigPlayVideo;
    int _loopCount = 0;  // plays completed
    int film_ = 0;       // counts the records, so that the end of one is never taken for the next one's
};

}  // namespace Game
