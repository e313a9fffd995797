#pragma once

#include <memory>
#include <string>

#include "core/events/Subscriptions.h"
#include "core/ui/FairyBase.h"

namespace Game {

class PanelMaskItem;
class StoryConversationView;
class StoryProxy;
class StoryTopView;
class StoryVideoView;

/// The panel that lies over the garden for as long as a story plays: conversations, films, the masks of its cuts and
/// the skip button. Every story gets a new one.
class StoryMediator final : public FairyBase {
public:
    static constexpr const char* NAME = "StoryMediator";

    StoryMediator();
    ~StoryMediator() override;

    /// Hides the panels below and starts the story's clock.
    using FairyBase::SetDataComplete;
    /// The line that says that the story goes on.
    void SetTipVisbile(bool visible);

    int ConfigId() const override { return 8010001; }
    std::string SetPackageName() const override { return "Panel_Story"; }
    std::string GetViewComponentName() const override { return NAME; }
    void AddEventListener() override;
    void RemoveEventListener() override { subscriptions_.RemoveAll(); }
    void GetMediatorData() override;
    void GetUIElement() override;
    void InitComplete() override;
    void OnDestoryView() override;

private:
    void OnUpdateConversationInfo(int index);
    void OnHideConversationWindow();
    void OnUpdateTopViewInfo();
    void OnSceneTransitionBegin(Vec3 position, CameraFadeType fadeType, const std::string& content, bool sceneMask);
    void OnSceneTransitionEnded(bool hadContent, bool sceneMask);
    void OnUpdatePlayVideoView(std::shared_ptr<const StoryConfigPlayVideo> config);
    void OnHandleSceneMaskVisible(bool visible);
    void OnShowBuildMediator() { SetTipVisbile(false); }
    void PlayVideoFinished() { OfferSkip(); }
    void ShowStoryStartEffect();
    void OfferSkip();

    Ref<StoryProxy> _storyProxy;
    Own<StoryTopView> _topView;
    Own<StoryConversationView> _conversationView;
    Own<StoryVideoView> _videoView;
    Own<PanelMaskItem> _maskItem;
    Ref<UI::Widget> _sceneMask;
    Subscriptions subscriptions_;
};

}  // namespace Game
