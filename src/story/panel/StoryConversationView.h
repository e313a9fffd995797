#pragma once

#include <string>
#include <vector>

#include "core/events/Subscriptions.h"
#include "engine/ui/Button.h"
#include "engine/ui/List.h"
#include "engine/ui/Text.h"
#include "story/panel/StoryBaseView.h"

namespace Game {

class ConversationBackground;
class ConversationEffects;
class ConversationItem;
class StoryConversationRole;
class StoryTaskTipItem;
struct Conversation;

/// Shows the lines of a conversation one by one: first the background, then the item and the typed text, then the
/// portraits. A tap, auto play, an awakening or an item's end moves on, and whichever comes first cancels the others.
/// After the last line everything leaves, and it raises `Story_CurrentConversationFinished`.
class StoryConversationView final : public StoryBaseView {
public:
    StoryConversationView();
    ~StoryConversationView() override;

    void OnGetUIElement() override;
    /// Shows the proxy's current line.
    void UpdateViewInfo(Ref<StoryProxy> proxy, int index) override;
    void OnDestory() override;

private:
    using Method = void (StoryConversationView::*)();

    // A line comes.
    void ShowTaskTips();
    void RenderListItem(int index, UI::List::Row row);
    void SetAutoPlayBtn();
    void OnUpdateBgBtnAnimationComplate();
    void UpdateConversationViewUI();
    void UpdateRoleViewUI();
    void OnRolesInPlace();
    void AcceptClicks();
    void PrintText();

    // What moves on.
    void NextBtnClick();
    void AutoPlayBtnClick();
    void StartAutoPlayDelay();
    void AutoPlayDelayCallback();
    void OnLittleItemComplete(const std::string& name);
    void CloseAutoDelayAndWriterOnSkipBtnClicked();
    void GetNextConversationData();

    // A line goes.
    void RemoveAllTaskTips(Delegate<> done);
    void RequestNextLine();
    void RemoveAllRoleImg();
    void RemoveLittleItemImage();
    void RemoveLastTaskTips();
    void RemoveBox();
    void Finish();

    /// Drops all that the line was waiting for.
    void BeginStep();
    /// A call that is made only if no other step has begun by then.
    Delegate<> InThisStep(Method method);
    /// The same, at the last of so many calls.
    Delegate<> AfterAll(std::size_t calls, Method method);
    void PlayBox(bool show, Delegate<> done);
    void StopVoice();
    const Conversation& Line() const;

    std::vector<Own<StoryConversationRole>> _roleList;
    std::vector<Own<StoryTaskTipItem>> _storyTaskTipItems;
    Own<ConversationBackground> background_;
    Own<ConversationEffects> effects_;
    Own<ConversationItem> item_;
    Ref<UI::Component> _bottomView;
    Ref<UI::Text> _dialogText;
    Ref<UI::Widget> _nextBtn;
    Ref<UI::Button> _autoPlayBtn;
    Ref<UI::List> _taskTipsListNode;

    Own<Object> step_;
    std::string voice_;
    bool _isAutoPlay = false;
    bool _autoPlayBtnHasBeenSet = false;
    bool _isWriterPlaying = false;
    bool _canClickNext = false;
    Subscriptions subscriptions_;
};

}  // namespace Game
