/*
 * Swaps the picture behind the dialogue with a fade out, a change of texture and a fade in.
 * UpdateBgBtnAnimation compares the line's picture with shown_ and returns early when nothing has
 * to change; otherwise Replace runs once the old picture is hidden, and loads and shows the new
 * one. The waiting steps are bound to change_, so BeginChange cancels them by making a new one.
 * Clear gives the texture back and must run before another is loaded.
 */
#include "story/panel/ConversationBackground.h"

#include <algorithm>

#include "core/defines/SysConfigDefine.h"
#include "core/defines/SysPathDefine.h"
#include "core/resources/ResourceManager.h"
#include "core/ui/LentEffect.h"
#include "core/ui/RequireChild.h"
#include "engine/assets/Sprite.h"
#include "engine/text/Format.h"
#include "engine/ui/WidgetTweens.h"
#include "formats/StoryPanelConfigs.h"

namespace Game {
namespace {

constexpr double PanSeconds = 7;
constexpr Vec2 PictureSize{SysConfigDefine::DesignScreenWidth, SysConfigDefine::DesignScrrenHeight};

}  // namespace

ConversationBackground::ConversationBackground(const Ref<UI::Component>& bgBtn)
    : _bgBtn(bgBtn),
      icon_(RequireChild<UI::Loader>(bgBtn, "icon")),
      iconAnima_(RequireChild<UI::Loader>(bgBtn, "iconAnima")),
      black_(RequireChild(bgBtn, "black")) {}

void ConversationBackground::UpdateBgBtnAnimation(const Conversation& line, bool isFirst, Delegate<> done,
                                                  Delegate<> panned) {
    BeginChange();
    if (isFirst) {
        // A skip can bring a line of another conversation before this one has left.
        Clear();
        black_->SetVisible(false);
    }
    // An aside is spoken over whatever is there.
    if (line.dialogBg.empty() ? line.isAside && !shown_.empty() : line.dialogBg == shown_) return done();

    // A line that keeps the picture has returned by now, so a pan carries on across such lines and
    // stops here for a real change.
    KillTweens(icon_);
    // The names are captured by value, because this may run after the fade out, when the line may
    // no longer be current.
    const Delegate<> replace = Bind(change_.Get(), [this, name = line.dialogBg, pan = line.dialogAnimaBg, done,
                                                    panned] { Replace(name, pan, done, panned); });
    // From no picture to "a" the cover fades in and the picture follows at once. From "a" to "b"
    // the cover stays, and just the pictures change.
    if (line.dialogBg.empty()) {
        if (black_->IsVisible()) Play("black_hide");
    } else if (!black_->IsVisible()) {
        Play("black_show");
    }
    shown_.empty() ? replace() : Play("hide", replace);
}

void ConversationBackground::Leave() {
    BeginChange();
    if (shown_.empty()) return;
    const Delegate<> hide = Bind(change_.Get(), [this] { Play("hide", Bind(change_.Get(), [this] { Clear(); })); });
    black_->IsVisible() ? Play("black_hide", hide) : hide();
}

// The old receiver goes before the transitions stop, so a stop can't set off the next step of the
// old change.
void ConversationBackground::BeginChange() {
    change_ = MakeOwn<Object>();
    for (const char* name : {"show", "hide", "black_show", "black_hide"}) _bgBtn->GetTransition(name)->Stop();
}

void ConversationBackground::Replace(const std::string& name, const std::string& panName, const Delegate<>& done,
                                     const Delegate<>& panned) {
    Clear();
    if (name.empty()) return done();
    shown_ = name;
    // This has to come before the pan, which takes its scale from the button's height.
    CoverScreen();
    ShowStoryBgIcon(name);
    CheckAddBlackEffectOnBgBtn(name);
    if (!panName.empty()) DialogBgXMoveAnima(panName, panned);
    Play("show", done);
}

void ConversationBackground::ShowStoryBgIcon(const std::string& name) {
    _bgTrextureRes =
        ResourceManager::Instance().LoadResource<Picture>(SysPathDefine::STORY_TEXTURE_PATH + name + ".png");
    icon_->SetPicture(_bgTrextureRes);
}

void ConversationBackground::CheckAddBlackEffectOnBgBtn(const std::string& name) {
    if (name != "bg_black") return;
    stars_ = ShowLentEffect(Format(SysPathDefine::STORY_TEMPLATE_PATH, "JQ_Star_Prefab"),
                            RequireChild<UI::Graph>(_bgBtn, "m_blackEffect"), /*destoryCache=*/true);
}

// The whole button grows beyond a screen of another shape, so that a pan's two pictures still meet.
void ConversationBackground::CoverScreen() {
    // The larger ratio wins. A picture of 1000 by 500 on a screen of 1200 by 500 grows by 1.2 to
    // 1200 by 600, and its y of -50 cuts both edges evenly.
    const Vec2 screen = _bgBtn->Parent()->Size();
    _bgBtn->SetSize(PictureSize * std::max(screen.x / PictureSize.x, screen.y / PictureSize.y));
    _bgBtn->SetPosition((screen - _bgBtn->Size()) / 2);
}

void ConversationBackground::DialogBgXMoveAnima(const std::string& panName, const Delegate<>& panned) {
    iconAnima_->SetAddress(SysPathDefine::STORY_PKG_PATH + panName);
    iconAnima_->SetWidth(iconAnima_->ContentSize().x * _bgBtn->Height() / PictureSize.y);
    UI::TweenX(icon_, -iconAnima_->Width(), PanSeconds).OnComplete(panned);
}

// With a second picture 800 wide, an x of -300 is still panning and -800 is the end.
bool ConversationBackground::IsPanning() const {
    return !iconAnima_->Address().empty() && icon_->X() > -iconAnima_->Width();
}

void ConversationBackground::Clear() {
    shown_.clear();
    if (icon_) {
        KillTweens(icon_);
        icon_->Clear();
        icon_->SetX(0);
        iconAnima_->Clear();
    }
    if (stars_) stars_->Dispose();
    // Parked, each would keep a whole screen of texture memory.
    if (_bgTrextureRes)
        ResourceManager::Instance().ReleaseResource(std::exchange(_bgTrextureRes, {}), /*bDestroy=*/true);
}

void ConversationBackground::ZoomIn(double delay) {
    UI::Play(_bgBtn->GetTransition("zoomIn"), {}, {.delay = delay});
}

void ConversationBackground::StopZoom() {
    _bgBtn->GetTransition("zoomIn")->Stop();
    icon_->SetScale({1, 1});
}

void ConversationBackground::Play(const char* transition, Delegate<> done) const {
    UI::Play(_bgBtn->GetTransition(transition), std::move(done));
}

}  // namespace Game
