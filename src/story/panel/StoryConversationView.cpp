/*
 * Runs a conversation line by line. UpdateViewInfo starts a step with the effect and the
 * background; then come the item and voice, the box with its text, the portraits, and at last
 * AcceptClicks. A tap, a timer or an item's end leads to GetNextConversationData, which asks the
 * proxy for the next line or, after the last, removes the parts in turn and raises
 * Story_CurrentConversationFinished. Most callbacks are bound to step_, which BeginStep replaces,
 * so that late ones from an earlier line go nowhere.
 */
#include "story/panel/StoryConversationView.h"

#include <algorithm>

#include "core/audio/AudioManager.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/reddot/RedDotManager.h"
#include "engine/app/Dissolve.h"
#include "engine/ui/Timers.h"
#include "formats/StoryPanelConfigs.h"
#include "story/StoryManager.h"
#include "story/StoryProxy.h"
#include "story/panel/ConversationBackground.h"
#include "story/panel/ConversationEffects.h"
#include "story/panel/ConversationItem.h"
#include "story/panel/StoryConversationRole.h"
#include "story/panel/StoryTaskTipItem.h"
#include "userdata/PlayerStoryInfo.h"
#include "world/RoleAndNPCUtils.h"

namespace Game {
namespace {

using Self = StoryConversationView;

constexpr int AutoPlayText = 7010057, AutoPlayingText = 7010058;
constexpr int AutoPlayOn = 1, AutoPlayOff = 2;
constexpr double SecondsPerCharacter = 0.03, _autoDelayTime = 3, AwakeSeconds = 4.5, FogZoomDelay = 1;

bool IsSkipping() {
    return StoryManager::Instance().SkipState();
}

bool HasText(const Conversation* line) {
    return line && !line->dialogText.empty();
}

// The result points into the line's own list, so it must not outlive the line. A missing line
// counts as an empty place, which suits the first line of a conversation.
const RoleData2D* RoleAt(const Conversation* line, int position) {
    if (!line) return nullptr;
    const auto role = std::ranges::find(line->roleList, position, &RoleData2D::rolePosition);
    return role == line->roleList.end() ? nullptr : &*role;
}

// Positions 1 and 3 do not crowd each other, but 1 and 2 do, and then the portraits of the whole
// line shrink.
bool HasNeighbours(const Conversation& line) {
    return std::ranges::any_of(line.roleList,
                               [&](const RoleData2D& role) { return RoleAt(&line, role.rolePosition + 1); });
}

}  // namespace

StoryConversationView::StoryConversationView() = default;
StoryConversationView::~StoryConversationView() = default;

void StoryConversationView::OnGetUIElement() {
    _bottomView = Child<UI::Component>("m_bottomView");
    _dialogText = RequireChild<UI::Text>(_bottomView, "m_dialogText");
    _nextBtn = RequireChild(_bottomView, "m_nextBtn");
    _taskTipsListNode = Child<UI::List>("m_taskTipsList");
    _taskTipsListNode->MakeVirtual();
    _taskTipsListNode->SetRenderer(Bind(this, &Self::RenderListItem));
    _autoPlayBtn = Child<UI::Button>("m_autoPlayBtn");
    _autoPlayBtn->SetTitle(CommonMethods::ClientString(AutoPlayText));
    _autoPlayBtn->SetSelectedTitle(CommonMethods::ClientString(AutoPlayingText));
    _autoPlayBtn->OnClick().Set(Bind(this, &Self::AutoPlayBtnClick));
    // The box takes no touches, so this also answers a tap on its arrow.
    const auto bgBtn = Child<UI::Button>("m_bgBtn");
    bgBtn->OnClick().Set(Bind(this, &Self::NextBtnClick));

    background_ = MakeOwn<ConversationBackground>(bgBtn);
    effects_ = MakeOwn<ConversationEffects>(bgBtn);
    item_ = MakeOwn<ConversationItem>(_view);
    for (int index = 0; index < StoryConversationRole::Count; ++index)
        _roleList.push_back(MakeOwn<StoryConversationRole>(_view, _bottomView, index));
    subscriptions_.Add(GameEventType::Story_CloseAutoDelayAndWriterOnSkipBtnClicked,
                       Bind(this, &Self::CloseAutoDelayAndWriterOnSkipBtnClicked));
}

void StoryConversationView::OnDestory() {
    // InitView sets the parts up only when it finds the view, so without one there is nothing here
    // to take down.
    if (!_view) return;
    subscriptions_.RemoveAll();
    // Pending callbacks and timers go first, so that none reaches a part which is already cleared.
    BeginStep();
    StopVoice();
    background_->OnDestory();
    item_->OnDestory();
    for (const auto& role : _roleList) role->OnDestory();
}

void StoryConversationView::UpdateViewInfo(Ref<StoryProxy> proxy, int /*index*/) {
    if (!_view) return;
    _storyProxy = std::move(proxy);
    BeginStep();
    if (IsSkipping()) {
        // The line that the skip cut short has not cleared up after itself.
        effects_->ClearEffectView();
        RemoveAllTaskTips({});
    }
    ShowTaskTips();
    // The mask covers the scene until the background is in place; OnUpdateBgBtnAnimationComplate
    // lifts it.
    if (_storyProxy->PreSceneMask()) Raise(GameEventType::Story_HandleSceneMaskVisible, true);
    SetAutoPlayBtn();

    const StoryEffectType effect = Line().conversationEffect.effectType;
    effects_->UpdateEffectViewUI(effect);
    // An awakening moves on by itself. If something else moves on sooner, this timer's callback
    // belongs to an old step and is dropped.
    if (effect == StoryEffectType::Awake) UI::Timers::After(AwakeSeconds, InThisStep(&Self::GetNextConversationData));
    if (effect == StoryEffectType::StoryFogDisappear) background_->ZoomIn(FogZoomDelay);
    // No line before this one means a new conversation, so the background starts afresh. The end
    // of a pan moves on at once in automatic play, without the usual three seconds.
    background_->UpdateBgBtnAnimation(Line(), !_storyProxy->PreConversation(),
                                      InThisStep(&Self::OnUpdateBgBtnAnimationComplate),
                                      InThisStep(&Self::AutoPlayDelayCallback));
}

void StoryConversationView::ShowTaskTips() {
    _storyTaskTipItems.clear();
    if (!Line().taskTips) return;
    _taskTipsListNode->SetItemCount(static_cast<int>(Line().taskTips->size()));
    RedDotManager::Instance().SetRedDotData(RedDotType::Task_MainTask, true);
}

void StoryConversationView::RenderListItem(int index, UI::List::Row row) {
    const Conversation* line = _storyProxy->CurrentConversation();
    // The list may ask for a row when the current line has changed, has no tips or has fewer than
    // before.
    if (!line || !line->taskTips || index >= std::ssize(*line->taskTips)) return;
    StoryTaskTipItem& tip = *_storyTaskTipItems.emplace_back(MakeOwn<StoryTaskTipItem>());
    tip.SetComponent(row);
    tip.SetData((*line->taskTips)[index].taskId);
}

void StoryConversationView::SetAutoPlayBtn() {
    // This is done once for the view, so later lines keep what the player has chosen on the button
    // since.
    if (std::exchange(_autoPlayBtnHasBeenSet, true)) return;
    _isAutoPlay = _storyProxy->CanAutoPlay() && PlayerStoryInfo::UserAutoPlayBtnStatus() == AutoPlayOn;
    _autoPlayBtn->SetVisible(_storyProxy->CanAutoPlay() && _storyProxy->CanSkip());
    _autoPlayBtn->SetSelected(_isAutoPlay);
}

void StoryConversationView::OnUpdateBgBtnAnimationComplate() {
    // The item has to be shown before its state is read for the arrow on the next line.
    item_->Show(Line(), Bind(this, &Self::OnLittleItemComplete));
    _nextBtn->SetVisible(!item_->IsPlaying());  // it would beckon in vain
    UpdateConversationViewUI();
    Raise(GameEventType::Story_HandleSceneMaskVisible, false);
}

void StoryConversationView::UpdateConversationViewUI() {
    const Conversation& line = Line();
    if (!line.dialogAudio.empty()) {
        voice_ = Format(AudioRes::StoryAudio_Conversation, line.dialogAudio);
        AudioManager::Instance().Play(voice_);
    }
    // A line with text opens the box before the portraits move. One without leaves the box alone
    // until they are in place, and OnRolesInPlace closes it then.
    if (!HasText(&line)) return UpdateRoleViewUI();

    const auto box = _bottomView->GetController("m_isAside");
    if (_bottomView->IsVisible() && box->PageIndex() != line.isAside) Dissolve::Ask();
    box->SetPage(line.isAside ? 1 : 0);
    Child("bottomMask")->SetVisible(!line.isAside);
    _dialogText->SetVariables(RoleAndNPCUtils::GetTemplateVarsToText());
    _dialogText->SetText(CommonMethods::GetStoryConfigDialogContent(line.dialogText));
    _dialogText->StartTyping();
    _isWriterPlaying = true;
    // At one character a tick, 100 characters take 3 seconds. Typing begins while the box is still
    // opening.
    UI::Timers::Every(SecondsPerCharacter, Bind(this, &Self::PrintText));
    PlayBox(true, InThisStep(&Self::UpdateRoleViewUI));
}

void StoryConversationView::UpdateRoleViewUI() {
    // Each of the places has to answer once, also an empty one, or the line would not come to
    // accept clicks.
    const Delegate<> done = AfterAll(_roleList.size(), &Self::OnRolesInPlace);
    for (const auto& role : _roleList) {
        role->UpdateRoleUI(RoleAt(_storyProxy->PreConversation(), role->Index()), RoleAt(&Line(), role->Index()),
                           HasNeighbours(Line()), done);
    }
}

void StoryConversationView::OnRolesInPlace() {
    HasText(&Line()) ? AcceptClicks() : PlayBox(false, InThisStep(&Self::AcceptClicks));
}

void StoryConversationView::AcceptClicks() {
    _canClickNext = true;
    // Without a text, an awakening and a pan take their own time.
    const bool endsItself = Line().conversationEffect.effectType == StoryEffectType::Awake || background_->IsPanning();
    // If the text is still being typed, PrintText starts the wait when it ends. If typing was
    // faster than the portraits, it has done so already, and StartAutoPlayDelay does not start a
    // second one.
    if (HasText(&Line()) ? !_isWriterPlaying : !endsItself) StartAutoPlayDelay();
}

void StoryConversationView::PrintText() {
    if (_dialogText && _dialogText->TypeNext()) return;
    _isWriterPlaying = false;
    UI::Timers::Remove(Bind(this, &Self::PrintText));
    StartAutoPlayDelay();
}

// A tap during typing just completes the text, and the next one moves on. While an animated item
// plays, taps have no effect.
void StoryConversationView::NextBtnClick() {
    if (!_canClickNext || item_->IsPlaying()) return;
    if (!std::exchange(_isWriterPlaying, false)) return GetNextConversationData();
    _dialogText->CancelTyping();
}

void StoryConversationView::AutoPlayBtnClick() {
    _isAutoPlay = _autoPlayBtn->IsSelected();
    PlayerStoryInfo::SetUserAutoPlayBtnStatus(_isAutoPlay ? AutoPlayOn : AutoPlayOff);
    // Switched on at a finished line, automatic play moves on without a wait. During typing, the
    // wait begins at the end of the text.
    if (_isAutoPlay && _canClickNext && !_isWriterPlaying) GetNextConversationData();
}

void StoryConversationView::StartAutoPlayDelay() {
    const Delegate<> wait = Bind(this, &Self::AutoPlayDelayCallback);
    // Both the end of typing and AcceptClicks come here; the check keeps the first wait running
    // instead of starting it over.
    if (_isAutoPlay && !UI::Timers::Has(wait)) UI::Timers::After(_autoDelayTime, wait);
}

void StoryConversationView::AutoPlayDelayCallback() {
    // Switching automatic play off leaves a running timer in place, so the choice is read again
    // when it ends.
    if (_isAutoPlay) GetNextConversationData();
}

void StoryConversationView::OnLittleItemComplete(const std::string& name) {
    // This is raised during a skip too, and says so, although the call after it then does nothing.
    Raise(GameEventType::Story_StoryLittleItemAnimaComplete, name, IsSkipping());
    GetNextConversationData();
}

void StoryConversationView::CloseAutoDelayAndWriterOnSkipBtnClicked() {
    BeginStep();
    StopVoice();
}

void StoryConversationView::GetNextConversationData() {
    // During a skip the story chooses the lines, and an item moves on at its own end.
    if (!_view || IsSkipping() || item_->IsPlaying()) return;
    // From here on a second trigger for the same line is void: clicks are refused and the waiting
    // callbacks are dropped.
    BeginStep();
    _dialogText->CancelTyping();
    const auto [effect, playEffectAtNext] = Line().conversationEffect;
    // Holding fog stays over the lines that follow until another effect replaces it, and so does
    // an effect marked to play on into the next line.
    if (effect != StoryEffectType::None && effect != StoryEffectType::StoryFogHold && !playEffectAtNext)
        effects_->ClearEffectView();
    if (effect == StoryEffectType::StoryFogDisappear) background_->StopZoom();
    if (!_storyProxy->IsLastConversation()) return RemoveAllTaskTips(InThisStep(&Self::RequestNextLine));

    if (_storyProxy->HoldSceneMask()) Raise(GameEventType::Story_HandleSceneMaskVisible, true);
    Raise(GameEventType::Story_Change2DHeadBubbleAfterUpdateConversationInfo, 0);
    // The background fades alongside the chain that RemoveAllRoleImg starts: portraits, item,
    // tips, box, then Finish. The chain does not wait for it.
    background_->Leave();
    RemoveAllRoleImg();
}

void StoryConversationView::RemoveAllTaskTips(Delegate<> done) {
    if (_storyTaskTipItems.empty()) return done();
    // The list is emptied before the tips play out, so that a repeated call finds none and does
    // not play them again.
    const auto tips = std::exchange(_storyTaskTipItems, {});
    // Of three tips just the third carries `done`, so it is called once.
    for (const auto& tip : tips) tip->PlayTranstion(false, &tip == &tips.back() ? done : nullptr);
}

void StoryConversationView::RequestNextLine() {
    _storyProxy->ShowConversation(_storyProxy->CurrentIndex() + 1);
}

void StoryConversationView::RemoveAllRoleImg() {
    const Delegate<> done = AfterAll(_roleList.size(), &Self::RemoveLittleItemImage);
    for (const auto& role : _roleList) role->RemoveRoleImg(done);
}

void StoryConversationView::RemoveLittleItemImage() {
    item_->RemoveLittleItemImage(InThisStep(&Self::RemoveLastTaskTips));
}

void StoryConversationView::RemoveLastTaskTips() {
    RemoveAllTaskTips(InThisStep(&Self::RemoveBox));
}

void StoryConversationView::RemoveBox() {
    PlayBox(false, InThisStep(&Self::Finish));
}

void StoryConversationView::Finish() {
    if (background_->IsShown()) Dissolve::Ask();  // it is still fading, and goes with this view
    Raise(GameEventType::Story_CurrentConversationFinished);
}

// Must have run before InThisStep or AfterAll is used, as both bind to step_. The two timers are
// bound to the view itself, so a new step_ does not cancel them and they are removed by hand.
void StoryConversationView::BeginStep() {
    step_ = MakeOwn<Object>();
    _canClickNext = _isWriterPlaying = false;
    UI::Timers::Remove(Bind(this, &Self::PrintText));
    UI::Timers::Remove(Bind(this, &Self::AutoPlayDelayCallback));
}

Delegate<> StoryConversationView::InThisStep(Method method) {
    return Bind(step_.Get(), [this, method] { (this->*method)(); });
}

Delegate<> StoryConversationView::AfterAll(std::size_t calls, Method method) {
    // The counter is shared because the delegate is copied to each caller. With five calls it goes
    // from 5 to 0, and the fifth runs the method; with zero calls nothing would run it.
    return Bind(step_.Get(), [this, method, left = std::make_shared<std::size_t>(calls)] {
        if (--*left == 0) (this->*method)();
    });
}

// The transitions themselves show and hide the box.
void StoryConversationView::PlayBox(bool show, Delegate<> done) {
    // The opposite transition is stopped first, or its end could undo this one. A box that is
    // already as wanted answers at once.
    _view->GetTransition(show ? "bottomMaskHide" : "bottomMaskShow")->Stop();
    if (_bottomView->IsVisible() == show) return done();
    UI::Play(_view->GetTransition(show ? "bottomMaskShow" : "bottomMaskHide"), std::move(done));
}

void StoryConversationView::StopVoice() {
    if (!voice_.empty()) AudioManager::Instance().Stop(std::exchange(voice_, {}));
}

const Conversation& StoryConversationView::Line() const {
    // Needs a proxy with a current line, so it is for use within a step. RenderListItem, which the
    // list calls in its own time, checks for itself.
    return *_storyProxy->CurrentConversation();
}

}  // namespace Game
