/*
 * Keeps the skip button and the tip line, and carries out a skip. The mediator decides when they
 * are visible, while the item events decide whether a press is accepted. A press needs the proxy,
 * which arrives through `UpdateViewInfo`.
 */
#include "story/panel/StoryTopView.h"

#include "core/ui/CommonMethods.h"
#include "story/StoryManager.h"
#include "story/StoryProxy.h"
#include "world/CameraController.h"

namespace Game {
namespace {

constexpr int SkipText = 7010059, GoesOnText = 7010060;

}  // namespace

void StoryTopView::OnGetUIElement() {
    _skipBtn = Child<UI::Button>("m_skipBtn");
    _titleTips = Child<UI::Text>("title");
    _skipBtn->OnClick().Set(Bind(this, &StoryTopView::SkipBtnClick));
    _skipBtn->SetTitle(CommonMethods::ClientString(SkipText));
    _titleTips->SetText(CommonMethods::ClientString(GoesOnText));
    SetSkipVisible(false);
    SetTipsVisible(false);
    subscriptions_.Add(GameEventType::Story_StoryLittleItemAnimaPlay,
                       Delegate<std::string>::Ignoring(Bind(this, &StoryTopView::OnStoryLittleAnimaStartPlay)));
    subscriptions_.Add(
        GameEventType::Story_StoryLittleItemAnimaComplete,
        Delegate<std::string, bool>::Ignoring(Bind(this, &StoryTopView::OnStoryLittleItemAnimPlayComplete)));
}

void StoryTopView::UpdateViewInfo(Ref<StoryProxy> proxy) {
    _storyProxy = std::move(proxy);
}

void StoryTopView::SetSkipVisible(bool visible) {
    // The mediator may call this before the children are fetched; the call then has no effect.
    if (_skipBtn) _skipBtn->SetVisible(visible);
}

void StoryTopView::SetTipsVisible(bool visible) {
    if (_titleTips) _titleTips->SetVisible(visible);
}

// An item lasts for seconds, and a button that looked ready all that time would seem broken.
void StoryTopView::RefuseSkip(bool refuse) {
    _canSkip = refuse;
    if (_skipBtn) _skipBtn->SetGreyed(refuse);
}

void StoryTopView::SkipBtnClick() {
    StoryManager& story = StoryManager::Instance();
    // Visibility alone does not permit a skip: the proxy is asked again at the press, and a press
    // is dropped while an item plays or while `SkipState` is already set.
    if (!_storyProxy || !_storyProxy->CanSkip() || _canSkip || story.SkipState()) return;
    // The conversation drops its delay and typing before the remaining commands are forced
    // through, so neither can move the story on in between.
    Raise(GameEventType::Story_CloseAutoDelayAndWriterOnSkipBtnClicked);
    story.ForceExcuteAllCommands();
    Raise(GameEventType::Story_Change2DHeadBubbleAfterUpdateConversationInfo, 0);
    if (const auto camera = CameraController::Instance()) camera->OnStoryFinsied();
}

}  // namespace Game
