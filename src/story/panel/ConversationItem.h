#pragma once

#include <string>
#include <vector>

#include "engine/ui/Graph.h"
#include "engine/ui/Label.h"
#include "story/panel/StorySkeleton.h"

namespace Game {

struct Conversation;

/// The little item that a line shows in the middle of the screen: a picture, or a skeleton or template that plays
/// once. The conversation's view owns it.
class ConversationItem final : public Object {
public:
    explicit ConversationItem(const Ref<UI::Component>& view);

    /// Takes the place of the last line's item. An animated one raises `Story_StoryLittleItemAnimaPlay`, and calls
    /// `played` with the name that its end is known by: never inside this call, and at once if it cannot play.
    void Show(const Conversation& line, Delegate<std::string> played);
    bool IsPlaying() const { return !played_.IsEmpty(); }
    /// Fades a picture out.
    void RemoveLittleItemImage(Delegate<> done);
    void OnDestory() { StopAnimation(); }

private:
    void ShowLittleItemImage(const std::string& name);
    void ShowLittleItemAnimation(const std::string& name, const std::string& animation);
    void PlayLittleImageSkeletonAnima();
    void ShowLittleItemPrefeb(const std::string& name);
    void Await(const Ref<SkeletonPlay>& play);
    void OnLittleItemImagePlayComplete();
    void StopAnimation();

    Ref<UI::Component> _view;
    Ref<UI::Label> _littleItemImage;
    StorySkeleton _littleItemSkeleton;
    Ref<UI::Wrapper> _littlePrefebObjGoWpr;
    std::vector<std::string> _littleAnimas;  // the skeletons that are still to play, the last first
    std::string playedName_;                 // a skeleton's animation, or the template
    Delegate<std::string> played_;
};

}  // namespace Game
