/*
 * Fills a panel's frame with skeleton decorations and a background effect, and wires its close
 * button. `On` binds a new object to the frame before anything else, since the button it then
 * titles is looked up in `GetUIElement`, which also starts the decorations. The effect's wrapper
 * is kept until `OnDestory` disposes it.
 */
#include "core/ui/frames/PanelCommonBase.h"

#include "core/defines/SysPathDefine.h"
#include "core/resources/SkeletonHelper.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/LentEffect.h"

namespace Game {

// The frame must have a "closeButton", as it is used here without a check.
Own<PanelCommonBase> PanelCommonBase::On(const Ref<UI::Component>& frame, int titleText, Delegate<> onClose) {
    auto base = MakeOwn<PanelCommonBase>();
    base->SetComponent(frame);
    base->SetData();
    base->_closeBtn->SetTitle(CommonMethods::ClientString(titleText));
    base->_closeBtn->OnClick().Set(std::move(onClose));
    return base;
}

void PanelCommonBase::GetUIElement() {
    _closeBtn = _viewItem->Child<UI::Button>("closeButton");
    _leftTopLoader = _viewItem->Child<UI::SkeletonLoader>("m_lefttop_loader");
    _leftLoader = _viewItem->Child<UI::SkeletonLoader>("m_leftloader");
    _rightTopLoader = _viewItem->Child<UI::SkeletonLoader>("m_righttop_loader");
    _rightCenterLoader = _viewItem->Child<UI::SkeletonLoader>("m_rightcenter_loader");
    _rightLoader = _viewItem->Child<UI::SkeletonLoader>("m_rightloader");
    _animaHolder = _viewItem->Child<UI::Graph>("_animaHolder");
    // Both calls work on the children found above, so they have to stay below the lookups.
    ShowPanelEffects();
    ShowWindowAnima();
}

void PanelCommonBase::ShowPanelEffects() {
    const std::pair<Ref<UI::SkeletonLoader>, const char*> decorations[] = {
        {_leftTopLoader, "UI_jiemian_hua_SP"},       {_leftLoader, "UI_jiemian_chuanglian1_SP"},
        {_rightTopLoader, "UI_jiemian_shuying1_SP"}, {_rightCenterLoader, "UI_jiemian_shuying2_SP"},
        {_rightLoader, "UI_jiemian_chuanglian2_SP"},
    };
    for (const auto& [loader, skeleton] : decorations) {
        // A missing decoration is passed over and the others still appear.
        if (!loader) continue;
        SkeletonHelper::SetSkeletonAnimationToLoader3D(skeleton, loader, {}, {}, 0, "idle", true,
                                                       SysPathDefine::PUBLIC_SKELETON_RES_PATH);
    }
}

void PanelCommonBase::ShowWindowAnima() {
    // The effect's name fills the gap in the path template, and the wrapper is stored so that the
    // effect can be disposed later.
    _goWrapper = ShowLentEffect(fmt::format(SysPathDefine::UI_TEMPLATE_PATH, "UI_beijing_fx"), _animaHolder);
}

void PanelCommonBase::SetCloseButtonVisible(bool visible) {
    if (_closeBtn) _closeBtn->SetVisible(visible);
}

void PanelCommonBase::OnDestory() {
    if (_goWrapper) _goWrapper->Dispose();
}

}  // namespace Game
