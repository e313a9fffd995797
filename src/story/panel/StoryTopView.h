#pragma once

#include "core/events/Subscriptions.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "story/panel/StoryBaseView.h"

namespace Game {

/// The skip button, and the line that says that the story goes on while nobody speaks.
class StoryTopView final : public StoryBaseView {
public:
    void SetSkipVisible(bool visible);
    void SetTipsVisible(bool visible);

    void OnGetUIElement() override;
    void UpdateViewInfo(Ref<StoryProxy> proxy) override;
    void OnDestory() override { subscriptions_.RemoveAll(); }

private:
    void SkipBtnClick();
    void OnStoryLittleAnimaStartPlay() { RefuseSkip(true); }
    void OnStoryLittleItemAnimPlayComplete() { RefuseSkip(false); }
    void RefuseSkip(bool refuse);

    Ref<UI::Button> _skipBtn;
    Ref<UI::Text> _titleTips;
    bool _canSkip = false;  ///< set while a skip is refused: an item is playing
    Subscriptions subscriptions_;
};

}  // namespace Game
