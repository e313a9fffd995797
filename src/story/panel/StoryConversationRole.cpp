/*
 * Places one portrait and its name plate, and fades them between the states none, normal and
 * highlighted. UpdateRoleUI compares the role of the line before with the current one, lays the
 * label out, fills it and plays the transition whose name TransitionBetween puts together. A
 * picture and a skeleton have separate labels, and LabelOf picks the one in use. The caller counts
 * the answers of several places, so `done` has to be called even when a place stays empty.
 */
#include "story/panel/StoryConversationRole.h"

#include <fmt/core.h>

#include <algorithm>

#include "config/WorldTables.h"
#include "core/defines/SysPathDefine.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/RequireChild.h"
#include "engine/ui/Packages.h"
#include "engine/ui/Text.h"
#include "engine/ui/WidgetTweens.h"
#include "formats/StoryPanelConfigs.h"
#include "userdata/PlayerBaseInfo.h"
#include "userdata/PlayerSettingInfo.h"

namespace Game {
namespace {

/// How far above the bottom of the screen a picture ends; a skeleton's root stands higher still.
constexpr float PictureOffset = 114, SkeletonOffset = PictureOffset + 60;
constexpr int PandaId = 5010004;
constexpr float PandaDrop = 30;
constexpr Vec2 SkeletonSize{389, 612}, SkeletonAnchor{1, 1};
/// Of the widest figure. That is more than a fifth of most screens, so neighbours have to shrink.
constexpr float PortraitWidth = 490;
constexpr double MakeRoomSeconds = 0.2;
/// What lies right in front of the portraits.
constexpr const char* Shade = "bottomMask";
constexpr float PlateOverhang = 38;
/// Towards the middle of the screen, in widths of the plate.
constexpr float PlateShift = 0.2f;

Ref<UI::Label> MakeLabel(const char* component, std::string name, UI::Component& parent, int index) {
    const auto label = UI::Packages::Create<UI::Label>("Panel_Story", component);
    label->SetName(std::move(name));
    label->SetVisible(false);
    label->SetTouchable(false);
    parent.AddChild(label);
    parent.SetChildIndex(label, index);
    return label;
}

// A name given by the player comes first, then the table's English name if the language is English
// and the role has a row, and last the name that the line carries.
std::string ShownNameOf(const RoleData2D& role) {
    if (const auto given = PlayerBaseInfo::GetRoleName(role.roleId); given && !given->empty()) return *given;
    const auto row = RoleCfgManager::Instance().GetConfigByID(role.roleId);
    if (row && PlayerSettingInfo::CurrentLanguageType() == LanguageType::English) return row->roleNameEn;
    return CommonMethods::GetStoryConfigDialogContent(role.roleName);
}

}  // namespace

StoryConversationRole::StoryConversationRole(const Ref<UI::Component>& view, const Ref<UI::Component>& bottomView,
                                             int index)
    : _view(view), _bottomView(bottomView), _index(index) {
    // Inserting at the shade's own index pushes the shade one forward, so both labels end up
    // behind it.
    const int behindBox = view->ChildIndex(RequireChild(view, Shade));
    _roleImgLabel = MakeLabel("RoleImg", fmt::format("roleImgLabel{}", index), *view, behindBox);
    _roleSkeletonLabel = MakeLabel("RoleSkeleton", fmt::format("roleSkeleton{}", index), *view, behindBox);
    // The window may change its shape in the middle of a line.
    for (const auto& label : {_roleImgLabel, _roleSkeletonLabel})
        label->GetRelations().Keep(UI::Edge::Top, *view, UI::Edge::Bottom);
    _roleNameLabel =
        MakeLabel("RoleName", fmt::format("roleNameLabel{}", index), *bottomView, bottomView->ChildCount());
    // With the box's picture at y 50 the plate stands at 12, so that it sticks out over the upper
    // edge.
    _roleNameLabel->SetY(RequireChild(bottomView, "m_dialogBgImg")->Y() - PlateOverhang);
    _roleSkeletonLoader3D = RequireChild<UI::SkeletonLoader>(_roleSkeletonLabel, "loader3D");
    skeleton_ = StorySkeleton(_roleSkeletonLoader3D, SkeletonSize, SkeletonAnchor);
}

void StoryConversationRole::UpdateRoleUI(const RoleData2D* previous, const RoleData2D* current, bool isCrowded,
                                         Delegate<> done) {
    // A line may arrive before the last one's transition has ended, and two on the same label
    // would work against each other.
    if (transition_) transition_->Stop();
    if (!current) {
        // With nobody before or now there is nothing to fade, but the labels are hidden in case an
        // earlier line left one showing.
        if (!previous) return HideLabels(done);
        _roleNameLabel->SetVisible(false);
        // A highlighted role at index 1 leaves with "leftHighlightToNone". The plate does not wait
        // for the fade.
        return DoTransition(LabelOf(*previous), Side() + (previous->roleHighLight ? "HighlightToNone" : "NormalToNone"),
                            Bind(this, &StoryConversationRole::HideLabels, std::move(done)));
    }

    // This has to run before the labels' visibility changes, since it glides a label that is
    // already visible and places a hidden one directly.
    LayOut(*current, isCrowded);
    _roleImgLabel->SetVisible(!current->isSkeleton);
    _roleSkeletonLabel->SetVisible(current->isSkeleton);
    if (current->isSkeleton) {
        skeleton_.Play(current->skeletonName, current->skeletonAnimName, current->skeletonLoop);
    } else {
        _roleImgLabel->SetIcon(current->roleImg.empty() ? "" : SysPathDefine::STORY_PKG_PATH + current->roleImg);
    }
    ShowName(*current);
    // A speaker's hands reach beyond the fifth.
    if (current->roleHighLight) _view->SetChildIndex(LabelOf(*current), _view->ChildIndex(_view->Child(Shade)) - 1);
    DoTransition(LabelOf(*current), TransitionBetween(previous, *current), std::move(done));
}

void StoryConversationRole::RemoveRoleImg(Delegate<> done) {
    if (transition_) transition_->Stop();
    // At most one of the two is expected to show; the picture is asked first. The plate stays
    // until HideLabels runs at the end of the transition.
    const Ref<UI::Label>& label = _roleImgLabel->IsVisible() ? _roleImgLabel : _roleSkeletonLabel;
    if (!label->IsVisible()) return HideLabels(done);
    DoTransition(label, IsLeft() ? "endLeftToNone" : "endRightToNone",
                 Bind(this, &StoryConversationRole::HideLabels, std::move(done)));
}

// Both kinds are mirrored about their own middle, so they stay in their fifth on every screen.
void StoryConversationRole::LayOut(const RoleData2D& role, bool isCrowded) {
    // On a view 2000 wide a fifth is 400, and index 1 has its middle at 600.
    const float fifth = _view->Width() / Count, middle = fifth * (static_cast<float>(_index) + 0.5f);
    // With a fifth of 400, a crowd gives a scale of 400 / 490, about 0.82, and a half of 200.
    // Without a crowd the scale is 1 and the half 245.
    const float scale = isCrowded ? std::min(1.f, fifth / PortraitWidth) : 1, half = scale * PortraitWidth / 2;
    // It shrinks towards the box's upper edge, so that as much of it shows.
    const float boxHeight = _bottomView->Height();
    // The clamp keeps the outer figures on the screen: at index 0 of a view 2000 wide, the middle
    // of 200 becomes 245 at full size. It needs a view at least as wide as the scaled portrait.
    const Vec2 foot{std::clamp(middle, half, _view->Width() - half), _view->Height() - boxHeight};
    // Y grows downwards, so this lowers the portrait. It is used for a picture, not for a
    // skeleton.
    const float drop = role.roleId == PandaId ? PandaDrop : 0;
    const Ref<UI::Label>& label = LabelOf(role);
    // This is the way from the foot to the label's origin at full size. With a box 300 high, a
    // picture of 400 by 700 gets {-200, -514}, which puts its lower edge 114 above the bottom of
    // the screen.
    const Vec2 fromFoot = role.isSkeleton
                              ? Vec2{0, boxHeight - SkeletonOffset}
                              : Vec2{-label->Width() / 2, boxHeight - PictureOffset - label->Height() + drop};

    // Scaling the distance together with the label keeps the foot fixed while the figure shrinks.
    const Vec2 position = foot + fromFoot * scale;
    KillTweens(label);
    if (label->IsVisible()) {
        UI::TweenPosition(label, position, MakeRoomSeconds);
        UI::TweenScale(label, {scale, scale}, MakeRoomSeconds);
    } else {
        label->SetPosition(position);
        label->SetScale({scale, scale});
    }
    _roleImgLabel->Child("icon")->SetMirrored(role.needFlip);
    _roleSkeletonLoader3D->SetMirrored(role.needFlip);
    // A plate 200 wide starts at middle - 60 on the left and at middle - 140 on the right, so its
    // centre lies 40 towards the middle of the screen. Index 2 counts as right.
    _roleNameLabel->SetX(middle + _roleNameLabel->Width() * ((IsLeft() ? PlateShift : -PlateShift) - 0.5f));
}

void StoryConversationRole::ShowName(const RoleData2D& role) {
    _roleNameLabel->SetVisible(role.roleHighLight);
    // As a variable, since the player may have chosen a name that looks like markup.
    _roleNameLabel->TitleText()->SetVariable("name", ShownNameOf(role));
    _roleNameLabel->SetTitle("[color=#FFFFFF,#FFE8BF]{name=}[/color]");
}

std::string StoryConversationRole::TransitionBetween(const RoleData2D* previous, const RoleData2D& current) const {
    const bool wasEmpty = previous && previous->roleImg.empty() && previous->skeletonName.empty();
    // The label of the other kind is in whatever state it was left in.
    if (!previous || previous->isSkeleton != current.isSkeleton || (wasEmpty && previous->roleHighLight))
        return Side() + (current.roleHighLight ? "NoneToHighlight" : "NoneToNormal");
    // An empty name means that the light stays as it is. Entering and leaving depend on the side,
    // but a change of light does not, so those names have no prefix.
    if (previous->roleHighLight == current.roleHighLight) return {};
    return current.roleHighLight ? "normalToHighlight" : "highlightToNormal";
}

const Ref<UI::Label>& StoryConversationRole::LabelOf(const RoleData2D& role) const {
    return role.isSkeleton ? _roleSkeletonLabel : _roleImgLabel;
}

void StoryConversationRole::DoTransition(const Ref<UI::Label>& label, const std::string& name, Delegate<> done) {
    transition_ = label->GetTransition(name);
    UI::Play(transition_, std::move(done));
}

// The labels are hidden before `done` is called, because that may go on to a line which shows them
// again.
void StoryConversationRole::HideLabels(const Delegate<>& done) {
    for (const auto& label : {_roleImgLabel, _roleNameLabel, _roleSkeletonLabel}) label->SetVisible(false);
    done();
}

}  // namespace Game
