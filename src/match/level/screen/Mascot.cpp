/*
 * Puts the figure and its two effects into their holders on the screen and switches them on or off
 * by events and by calls from outside. The figure is also handed to the shared mood manager, which
 * plays its animations when the animation event is raised.
 */
#include "match/level/screen/Mascot.h"

#include "core/ui/RequireChild.h"
#include "match/level/screen/ScreenParts.h"
#include "match/level/screen/YurbelImmortalManager.h"

namespace Game {

Mascot::Mascot(const Ref<UI::Component>& screen) : shadow_(RequireChild(screen, "shadow")) {
    const auto show = [&](const char* effect, const char* holder) {
        return ScreenParts::ShowEffect(effect, RequireChild<UI::Graph>(screen, holder));
    };
    _yurbelImmortal = show("YurbelImmortal", "m_immortalHolder");
    // The figure is missing when its template can't be loaded, hence the test.
    if (_yurbelImmortal) _yurbelImmortal->SetLocalPosition({116, -383, 0});
    _immortalMagic = show("ImmortalMagic", "m_immortalMagicHolder");
    _immortalFadeParticle = show("YurbHuaXian_XiaoShi", "m_yurbelImmortalFadeParticle");
    // Both effects are shown on creation, so they are put out here until they are called for.
    ScreenParts::SetActive(_immortalMagic, false);
    ScreenParts::SetActive(_immortalFadeParticle, false);

    YurbelImmortalManager& moods = YurbelImmortalManager::Instance();
    // The manager gets the figure before the animation event is subscribed, so the event can't
    // reach it without one from this screen.
    moods.SetSkeleton(_yurbelImmortal);
    subscriptions_.Add(GameEventType::Match_ShowImmortalMagicParticle,
                       Bind(this, &Mascot::OnShowImmortalMagicParticle));
    // The handler belongs to the manager, but the subscription is held here and ends with this
    // object.
    subscriptions_.Add(GameEventType::Match_PlayYurbelImmortalAnim,
                       Bind(&moods, &YurbelImmortalManager::PlayAnimation));
}

void Mascot::OnShowImmortalMagicParticle() {
    ScreenParts::SetActive(_immortalMagic, true);
}

void Mascot::PlayYurbelImmortalFadeEffect() const {
    ScreenParts::SetActive(_immortalFadeParticle, true);
}

void Mascot::SetYurbelImmortalVisible(bool bShow) const {
    ScreenParts::SetActive(_yurbelImmortal, bShow);
    // The shadow is a widget of the screen and not a part of the figure, so it has to be switched
    // along with it.
    shadow_->SetVisible(bShow);
}

}  // namespace Game
