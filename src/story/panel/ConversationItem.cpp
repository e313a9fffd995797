/*
 * Shows one small item for a line, either a still picture or an animation that reports its end.
 * Show first stops the item before it, then picks the picture, skeleton or template path. Both
 * animated paths end in Await, which leads to OnLittleItemImagePlayComplete; that plays the next
 * skeleton in the list or, when none is left, calls played_. IsPlaying rests on played_ being set,
 * so it is cleared before the caller is told.
 */
#include "story/panel/ConversationItem.h"

#include "core/defines/SysPathDefine.h"
#include "core/events/EventCenter.h"
#include "core/events/GameEventType.h"
#include "core/ui/LentEffect.h"
#include "core/ui/RequireChild.h"
#include "engine/app/Dissolve.h"
#include "engine/ui/Timers.h"
#include "formats/StoryPanelConfigs.h"

namespace Game {
namespace {

/// "a;b" plays a and then b; what follows a second ";" is dropped. The last comes first.
std::vector<std::string> SkeletonsOf(const std::string& itemName) {
    // "a;b;c" gives {"b", "a"}: the rest is "b;c", cut at its own semicolon.
    // PlayLittleImageSkeletonAnima takes from the back, so a plays first.
    const std::size_t first = itemName.find(';');
    if (first == std::string::npos) return {itemName};
    const std::string rest = itemName.substr(first + 1);
    return {rest.substr(0, rest.find(';')), itemName.substr(0, first)};
}

}  // namespace

ConversationItem::ConversationItem(const Ref<UI::Component>& view)
    : _view(view),
      _littleItemImage(RequireChild<UI::Label>(view, "m_littleItemImage")),
      _littleItemSkeleton(RequireChild<UI::SkeletonLoader>(view, "m_dialogAnima")) {}

void ConversationItem::Show(const Conversation& line, Delegate<std::string> played) {
    StopAnimation();
    const bool isPicture = line.littleItemShowType == StoryLittleItemShowType::Image;
    // An empty name takes away the last line's picture, also when this line has no item.
    ShowLittleItemImage(isPicture ? line.littleItemImage : "");
    if (!line.HasAnimatedItem()) return;

    // This is set before the item starts and before the event is raised, so a listener already
    // finds IsPlaying true.
    played_ = std::move(played);
    if (line.littleItemShowType == StoryLittleItemShowType::Skeleton) {
        ShowLittleItemAnimation(line.littleItemImage, line.littleItemAnimName);
    } else {
        ShowLittleItemPrefeb(line.littleItemImage);
    }
    Raise(GameEventType::Story_StoryLittleItemAnimaPlay, line.littleItemImage);
}

void ConversationItem::ShowLittleItemImage(const std::string& name) {
    _view->GetTransition("littleImageHide")->Stop();
    // This is read before the label is made visible. One picture that follows another just changes
    // the icon, without a new fade in.
    const bool appears = !name.empty() && !_littleItemImage->IsVisible();
    if (name.empty() && _littleItemImage->IsVisible()) Dissolve::Ask();
    _littleItemImage->SetIcon(name.empty() ? "" : SysPathDefine::STORY_PKG_PATH + name);
    _littleItemImage->SetVisible(!name.empty());
    if (appears) UI::Play(_view->GetTransition("littleImageShow"));
}

void ConversationItem::RemoveLittleItemImage(Delegate<> done) {
    if (!_littleItemImage->IsVisible()) return done();
    _view->GetTransition("littleImageShow")->Stop();
    UI::Play(_view->GetTransition("littleImageHide"), std::move(done));
}

void ConversationItem::ShowLittleItemAnimation(const std::string& name, const std::string& animation) {
    playedName_ = animation;
    _littleAnimas = SkeletonsOf(name);
    PlayLittleImageSkeletonAnima();
}

void ConversationItem::PlayLittleImageSkeletonAnima() {
    const std::string name = std::move(_littleAnimas.back());
    // The entry is removed before it plays, so an empty list at its end means that it was the
    // last.
    _littleAnimas.pop_back();
    Await(_littleItemSkeleton.Play(name, playedName_, /*loop=*/false));
}

void ConversationItem::ShowLittleItemPrefeb(const std::string& name) {
    playedName_ = name;
    _littlePrefebObjGoWpr = ShowLentEffect(Format(SysPathDefine::STORY_TEMPLATE_PATH, name),
                                           RequireChild<UI::Graph>(_view, "m_prefebHolder"), /*destoryCache=*/true);
    const auto player = _littlePrefebObjGoWpr ? _littlePrefebObjGoWpr->Content()->FindBelow<SkeletonPlayer>() : nullptr;
    Await(player ? player->Current(0) : nullptr);
}

// Without a play to wait for, a timer of zero delay stands in. Calling straight away would move
// the conversation on while its view is still setting up the line that called Show.
void ConversationItem::Await(const Ref<SkeletonPlay>& play) {
    const Delegate<> complete = Bind(this, &ConversationItem::OnLittleItemImagePlayComplete);
    if (play) return play->OnComplete().Add(complete);
    UI::Timers::After(0, complete);
}

void ConversationItem::OnLittleItemImagePlayComplete() {
    if (!_littleAnimas.empty()) return PlayLittleImageSkeletonAnima();
    // Whoever hears of the end may show the next item.
    const Delegate<std::string> played = played_;
    // This must come before the call, since the conversation's view refuses to move on while
    // IsPlaying holds.
    StopAnimation();
    played(std::string(playedName_));
}

void ConversationItem::StopAnimation() {
    played_ = nullptr;
    _littleAnimas.clear();
    _littleItemSkeleton.Clear();
    if (_littlePrefebObjGoWpr) _littlePrefebObjGoWpr->Dispose();
    // A timer left behind would end the next item early.
    UI::Timers::Remove(Bind(this, &ConversationItem::OnLittleItemImagePlayComplete));
}

}  // namespace Game
