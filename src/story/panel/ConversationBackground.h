#pragma once

#include <memory>
#include <string>

#include "core/Prelude.h"
#include "engine/ui/Graph.h"
#include "engine/ui/Loader.h"

namespace Game {

struct Conversation;

/// The picture behind a conversation. It comes and goes over a dark cover, may pan, and has stars when it is
/// "bg_black". The conversation's view owns it; it keeps only the picture that it shows.
class ConversationBackground final : public Object {
public:
    explicit ConversationBackground(const Ref<UI::Component>& bgBtn);

    /// Calls `done` when the line's background is in place, and `panned` at the end of a pan that the line begins. A
    /// change that is still under way is dropped.
    void UpdateBgBtnAnimation(const Conversation& line, bool isFirst, Delegate<> done, Delegate<> panned);
    /// Fades out after a conversation's last line.
    void Leave();
    bool IsShown() const { return !shown_.empty(); }
    bool IsPanning() const;
    void ZoomIn(double delay);
    void StopZoom();
    void OnDestory() { Clear(); }

private:
    void Replace(const std::string& name, const std::string& panName, const Delegate<>& done, const Delegate<>& panned);
    void ShowStoryBgIcon(const std::string& name);
    void CheckAddBlackEffectOnBgBtn(const std::string& name);
    void CoverScreen();
    void DialogBgXMoveAnima(const std::string& panName, const Delegate<>& panned);
    void Clear();
    void BeginChange();
    void Play(const char* transition, Delegate<> done = {}) const;

    Ref<UI::Component> _bgBtn;
    Ref<UI::Loader> icon_, iconAnima_;
    Ref<UI::Widget> black_;
    Ref<UI::Wrapper> stars_;
    std::shared_ptr<Picture> _bgTrextureRes;
    std::string shown_;
    Own<Object> change_;  // receives what the change under way waits for
};

}  // namespace Game
