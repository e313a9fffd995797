/*
 * Turns story events into calls on the panel's views: conversation lines, films, the top view and
 * the masks. `GetMediatorData` fetches the proxy and `GetUIElement` ties the views to their
 * children; `InitComplete` needs both before it chooses how the story opens. Lines and films share
 * the skip button and the tip, so the handlers set these again as one gives way to the other. A
 * scene transition passes through the mask item and comes back as events.
 */
#include "story/panel/StoryMediator.h"

#include "core/defines/SysConfigDefine.h"
#include "core/types/TaskStorySource.h"
#include "core/ui/frames/PanelMaskItem.h"
#include "formats/StoryPanelConfigs.h"
#include "story/StoryManager.h"
#include "story/StoryProxy.h"
#include "story/films/StoryVideoView.h"
#include "story/panel/StoryConversationView.h"
#include "story/panel/StoryTopView.h"
#include "world/RoleAndNPCController.h"
#include "world/RoleComponent.h"

namespace Game {
namespace {

/// What the characters in the garden do with a line.
void ActLine(const Conversation& line) {
    if (const auto actor = RoleAndNPCController::Instance().GetRole(line.roleActions.roleId))
        actor->CharacterAct(line.roleActions.actionName, 0);
    // Raised before the speaker is looked up, so listeners hear of the line even when its speaker
    // has no character in the garden.
    Raise(GameEventType::Story_Change2DHeadBubbleAfterUpdateConversationInfo, line.talkRoleID);
    if (const auto speaker = RoleAndNPCController::Instance().GetRole(line.talkRoleID)) {
        speaker->Show2DHeadBubble(line.headBubblePos);
        speaker->CharacterAct(line.roleAction, 0);
    }
}

}  // namespace

StoryMediator::StoryMediator()
    : FairyBase(NAME),
      _topView(MakeOwn<StoryTopView>()),
      _conversationView(MakeOwn<StoryConversationView>()),
      _videoView(MakeOwn<StoryVideoView>()),
      _maskItem(MakeOwn<PanelMaskItem>()) {}

// Defined here because the `Own` members hold types that the header only declares, and destroying
// them needs the full types.
StoryMediator::~StoryMediator() = default;

void StoryMediator::AddEventListener() {
    using Event = GameEventType;
    subscriptions_.Add(Event::Story_UpdateConversationInfo, Bind(this, &StoryMediator::OnUpdateConversationInfo));
    subscriptions_.Add(Event::Story_HideConversationWindow, Bind(this, &StoryMediator::OnHideConversationWindow));
    subscriptions_.Add(Event::Story_UpdateTopWindowInfo, Bind(this, &StoryMediator::OnUpdateTopViewInfo));
    subscriptions_.Add(Event::Story_SceneTransitionBegin, Bind(this, &StoryMediator::OnSceneTransitionBegin));
    subscriptions_.Add(Event::Story_UpdatePlayVideoView, Bind(this, &StoryMediator::OnUpdatePlayVideoView));
    subscriptions_.Add(Event::Story_HandleSceneMaskVisible, Bind(this, &StoryMediator::OnHandleSceneMaskVisible));
    // The event carries four arguments and the handler takes none, so `Ignoring` drops them.
    subscriptions_.Add(Event::Facility_BuildBuildingMediator,
                       Delegate<int, int, bool, bool>::Ignoring(Bind(this, &StoryMediator::OnShowBuildMediator)));
    subscriptions_.Add(Event::Story_PlayVideoFinished, Bind(this, &StoryMediator::PlayVideoFinished));
}

void StoryMediator::GetMediatorData() {
    _storyProxy = MediatorFacadeHelper::GetProxy<StoryProxy>(StoryProxy::NAME);
}

void StoryMediator::GetUIElement() {
    _topView->InitView(PanelView, "TopView");
    _conversationView->InitView(PanelView, "ConversationView");
    _videoView->InitView(PanelView, "StoryVideoView");
    _sceneMask = Child("SceneMask");
    _maskItem->SetComponent(Child<UI::Component>("MaskPanel"));
}

void StoryMediator::InitComplete() {
    // The first story covers the garden with the scene mask and does not start the clock here; any
    // other story hides the other panels, calls `StartPlay` and offers the skip button.
    if (_storyProxy->CurrentStoryId() == SysConfigDefine::FIRST_STORY_ID) {
        // Its clock runs already, and the garden is not seen before the film.
        OnHandleSceneMaskVisible(true);
        HideBelowAllComponetWithoutLogin();
        Raise(GameEventType::LoginView_CloseLoginViewMediator);
    } else {
        HideAllOtherPanels();
        ShowStoryStartEffect();
    }
}

void StoryMediator::ShowStoryStartEffect() {
    StoryManager::Instance().StartPlay();
    OfferSkip();
}

void StoryMediator::OnDestoryView() {
    // A choice of style that outlasts a skip shows them when it is made.
    const bool isChoosing = Facade::Instance().HasMediator("BuildingMediator");
    if (StoryManager::Instance().GetStoryCommandAllFinished() && !isChoosing) ShowBelowAllComponent();
    for (StoryBaseView* view :
         std::initializer_list<StoryBaseView*>{_conversationView.Get(), _topView.Get(), _videoView.Get()}) {
        // `OnDestory` comes before `Dispose`, so that a view ends its subscriptions while it is
        // still whole.
        view->OnDestory();
        view->Dispose();
    }
    _maskItem->OnDestoryComponent();
}

void StoryMediator::SetTipVisbile(bool visible) {
    _topView->SetTipsVisible(visible);
}

void StoryMediator::OfferSkip() {
    _topView->SetSkipVisible(_storyProxy->CanSkip());
}

void StoryMediator::OnUpdateTopViewInfo() {
    _topView->UpdateViewInfo(_storyProxy);
    OfferSkip();
}

void StoryMediator::OnUpdateConversationInfo(int index) {
    const Conversation* line = _storyProxy->CurrentConversation();
    // Without a current line or a built panel nothing is touched, so the tip, the mask and the
    // window keep their state.
    if (!line || !PanelView) return;
    OfferSkip();
    // Takes away the mask that `InitComplete` lays over the first story, or that a transition left
    // visible.
    OnHandleSceneMaskVisible(false);
    SetTipVisbile(false);
    _conversationView->SetActive(true);
    _conversationView->UpdateViewInfo(_storyProxy, index);
    if (TaskStorySource::GetCurrentTaskStoryId() == SysConfigDefine::FIRST_STORY_ID)
        Raise(GameEventType::LoginView_CloseLoginViewMediator);
    ActLine(*line);
}

void StoryMediator::OnHideConversationWindow() {
    _conversationView->SetActive(false);
    SetTipVisbile(true);
}

void StoryMediator::OnSceneTransitionBegin(Vec3 position, CameraFadeType fadeType, const std::string& content,
                                           bool sceneMask) {
    // Whether there was text is worked out now and bound into the callback, because the callback
    // is not handed `content` itself. With an empty `content` it gets `hadContent` false, and the
    // end of the transition leaves the scene mask as it was.
    _maskItem->SetData(position, fadeType,
                       Bind(this, &StoryMediator::OnSceneTransitionEnded, !content.empty(), sceneMask), content);
}

void StoryMediator::OnSceneTransitionEnded(bool hadContent, bool sceneMask) {
    Raise(GameEventType::Story_SceneTransitionFinished);
    // Goes out as an event and returns to `OnHandleSceneMaskVisible` through this panel's own
    // subscription, after the listeners of the finished transition have been told.
    if (hadContent) Raise(GameEventType::Story_HandleSceneMaskVisible, sceneMask);
}

void StoryMediator::OnUpdatePlayVideoView(std::shared_ptr<const StoryConfigPlayVideo> config) {
    if (!PanelView) return;
    // The skip button stays hidden until `PlayVideoFinished` or a later line calls `OfferSkip`,
    // which asks the proxy again. The tip is not brought back by the film's end.
    _topView->SetSkipVisible(false);
    SetTipVisbile(false);
    _videoView->UpdateViewInfo(_storyProxy, std::move(config));
}

void StoryMediator::OnHandleSceneMaskVisible(bool visible) {
    // The mask is empty until `GetUIElement` has run, and a call before that changes nothing.
    if (_sceneMask) _sceneMask->SetVisible(visible);
}

}  // namespace Game
