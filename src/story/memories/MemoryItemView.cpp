/*
 * Shows one memory in the gallery and answers a tap on it. SetData stores everything before
 * SetDataComplete, because InitComplete draws from those members. The unlocked state is a copy, so
 * a later unlock appears only with the next SetData.
 */
#include "story/memories/MemoryItemView.h"

#include "config/WorldTables.h"
#include "core/module/Facade.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/PopupManager.h"
#include "core/ui/reddot/RedDotManager.h"
#include "engine/ui/Ui.h"
#include "story/memories/MemoriesProxy.h"

namespace Game {
namespace {

constexpr const char* IconRootPath = "ui://Panel_Memories/";
constexpr const char* UNLOCK_IMG = "m_item_icon";

}  // namespace

void MemoryItemView::SetData(int id, bool unlocked) {
    proxy_ = MediatorFacadeHelper::GetProxy<MemoriesProxy>(MemoriesProxy::NAME);
    id_ = id;
    unlocked_ = unlocked;
    config_ = MemoryCfgManager::Instance().GetConfigByID(id);
    SetDataComplete();
}

void MemoryItemView::GetUIElement() {
    redDot_->SetComponent(Child<UI::Component>("m_reddot"));
    _viewItem->OnClick().Set(Bind(this, &MemoryItemView::OnItemClick));
}

void MemoryItemView::InitComplete() {
    _viewItem->GetController("m_state")->SetPage(unlocked_ ? 1 : 0);
    Child<UI::Loader>("icon")->SetAddress(config_ ? IconRootPath + (unlocked_ ? config_->plotIDtiny : UNLOCK_IMG) : "");
    Child<UI::Text>("title")->SetText(config_ ? config_->memoryName : "");
    // The red dot type is shared by the whole gallery, so only the item unlocked last is tied to
    // it.
    if (proxy_->UnlockMemoryId == id_) redDot_->SetData({RedDotType::User_Memories});
}

void MemoryItemView::OnItemClick() {
    // Done before the other checks, so a tap puts the dot out even if the memory has no table row.
    if (proxy_->UnlockMemoryId == id_) {
        RedDotManager::Instance().SetRedDotData(RedDotType::User_Memories, false);
        proxy_->UnlockMemoryId = 0;
    }
    if (!config_) return;
    if (unlocked_) return PopupManager::Instance().ShowSceneSwitchWindow(true, config_->plotID);
    const std::string tip = CommonMethods::UnlockTip(config_->unlockTaskID);
    if (!tip.empty()) Raise(GameEventType::UICommon_ShowMiddleAlertTip, tip);
}

}  // namespace Game
