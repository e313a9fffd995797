/*
 * Lays eyes or fog over the background by building one effect view and placing it right in front
 * of the background button. A new effect disposes of the view before it, except that clearing fog
 * joins the view in which fog already holds. The view stays until the next effect or
 * ClearEffectView takes it away.
 */
#include "story/panel/ConversationEffects.h"

#include "core/defines/SysPathDefine.h"
#include "core/ui/LentEffect.h"
#include "core/ui/RequireChild.h"
#include "engine/app/Dissolve.h"
#include "engine/text/Format.h"
#include "engine/ui/Packages.h"
#include "formats/StoryPanelConfigs.h"

namespace Game {
namespace {

constexpr double AwakeDelay = 0.8;

}  // namespace

void ConversationEffects::UpdateEffectViewUI(StoryEffectType type) {
    switch (type) {
        case StoryEffectType::None: break;
        case StoryEffectType::Awake: {
            CreateEffectView();
            const auto eyes = RequireChild<UI::Component>(_effectView, "awakeEffectView");
            eyes->SetVisible(true);
            UI::Play(eyes->GetTransition("awake"), Bind(this, &ConversationEffects::StoryEffectPlayFinishedCallBack),
                     {.delay = AwakeDelay});
            break;
        }
        case StoryEffectType::StoryFogHold:
            CreateEffectView();
            _currentWrapper = Host("m_effectHolder", "JQ_fog_baowuPrefab");
            break;
        case StoryEffectType::StoryFogDisappear:
            // A skip may have passed over the line that brought the fog.
            if (!_currentWrapper) CreateEffectView();
            // The clearing fog starts before the holding fog is disposed of, so the screen is not
            // bare in between.
            Host("m_fogDisappearHolder", "JQ_fog_xiaosanPrefab");
            if (_currentWrapper) _currentWrapper->Dispose();
            break;
    }
}

// AddChild alone would put the view in front of the portraits and the box. With the button at
// index 0, the view moves to 1.
void ConversationEffects::CreateEffectView() {
    ClearEffectView();
    Dissolve::Ask();
    const Ref<UI::Component> view = _bgBtn->Parent();
    _effectView = UI::Packages::Create<UI::Component>("Panel_Story", "StoryEffectView");
    _effectView->SetName("StoryEffectView");
    view->AddChild(_effectView);
    view->SetChildIndex(_effectView, view->ChildIndex(_bgBtn) + 1);
}

Ref<UI::Wrapper> ConversationEffects::Host(const char* holder, const char* effect) const {
    return ShowLentEffect(Format(SysPathDefine::STORY_TEMPLATE_PATH, effect),
                          RequireChild<UI::Graph>(_effectView, holder), /*destoryCache=*/true);
}

// The view is just hidden here; ClearEffectView disposes of it later.
void ConversationEffects::StoryEffectPlayFinishedCallBack() {
    _effectView->SetVisible(false);
}

void ConversationEffects::ClearEffectView() {
    if (!_effectView) return;
    _effectView->Dispose();
    Dissolve::Ask();
}

}  // namespace Game
