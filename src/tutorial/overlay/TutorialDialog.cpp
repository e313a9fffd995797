#include "tutorial/overlay/TutorialDialog.h"

#include "config/SystemTables.h"
#include "core/resources/ResourceManager.h"
#include "core/ui/RequireChild.h"
#include "engine/anim/Skeleton.h"
#include "engine/ui/Ui.h"

namespace Game {
namespace {

constexpr const char* ANIMATION_IDLE_NAME = "idle";

constexpr struct {
    const char *avatar, *loader, *skeleton;
} Portraits[] = {
    {"xiaoyurb", "m_xiaoyurbSkeletonLoader", "Assets/Res/Characters/Puff.skel"},
    {"yurbhuaxian", "m_yurbhuaxianSkeletonLoader", "Assets/Res/UI/Res_StorySkeleton/yurbhuaxian.skel"},
};

}  // namespace

void TutorialDialog::Show(const GuideConfig& step) {
    if (step.avatar.empty() || step.contentId.empty()) return Hide();
    RequireChild(view_, "m_dialogGroup")->SetVisible(true);
    RequireChild<UI::Text>(view_, "m_contextTxt")->SetText(step.contentId);
    const DialogPositionType position = GetDialogPositionType(step.contentPos);
    if (position != DialogPositionType::None) {
        view_->GetController("m_dialogPosCtrl")->SetPage(static_cast<int>(position) - 1);
    }
    ShowPortrait(step.avatar);
}

void TutorialDialog::Hide() {
    RequireChild(view_, "m_dialogGroup")->SetVisible(false);
}

TutorialDialog::DialogPositionType TutorialDialog::GetDialogPositionType(int contentPos) {
    switch (contentPos) {
        case 0: return DialogPositionType::Down;
        case 1: return DialogPositionType::Middle;
        case 2: return DialogPositionType::Auto;
        default: return DialogPositionType::None;
    }
}

void TutorialDialog::ShowPortrait(const std::string& avatar) {
    if (std::exchange(_dialogAvatarName, avatar) == avatar) return;
    view_->GetController("m_dialogPortraitCtrl")->SetPage(avatar);
    ReleasePortrait();
    for (const auto& portrait : Portraits) {
        const auto loader = RequireChild<UI::SkeletonLoader>(view_, portrait.loader);
        loader->Clear();
        if (portrait.avatar != avatar) continue;
        portrait_ = ResourceManager::Instance().LoadResource<Skeleton>(portrait.skeleton);
        loader->SetSkeleton(portrait_);
        if (!loader->Player()) continue;
        loader->Player()->SetSortingLayer(SortingLayer::Forward);
        loader->Player()->Play(0, ANIMATION_IDLE_NAME, /*loop=*/true);
    }
}

void TutorialDialog::ReleasePortrait() {
    if (portrait_) ResourceManager::Instance().ReleaseResource(std::exchange(portrait_, {}), /*bDestroy=*/true);
}

}  // namespace Game
