/*
 * Shows the held items of one page as piles, describes the chosen one and lets the player use it.
 * ShowList rebuilds the cells from the proxy and ends with ShowSelected, which also follows a
 * click on a row and a use. Using an item changes the save and the chosen cell without rebuilding
 * the list. The cells in _curShowViewList stand in the same order as the rows, and selected_
 * points to one of them.
 */
#include "economy/backpack/BackpackMediator.h"

#include "core/defines/SysPathDefine.h"
#include "core/types/Pictures.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/UIManager.h"
#include "economy/BackpackProxy.h"
#include "economy/TopFixedItem.h"
#include "engine/ui/Ui.h"

namespace Game {
namespace {

using Event = GameEventType;
using enum PackageItemType;

constexpr const char* TaskPackage = "Panel_Task";

constexpr int BackpackText = 7010044;
constexpr int KeepsakesText = 7010047;
constexpr int ToolsText = 7010048;
constexpr int NoSelectionText = 7010311;
constexpr int NoSelectionHintText = 7010312;
constexpr int EmptyText = 7010313;

/// Tools and helpers share a page.
int PageOf(const ItemsConfig& item) {
    // Each type below Food goes to the page of EliminateProps_Active; Food and the types above it
    // have the page of their own number.
    return item.type < static_cast<int>(Food) ? static_cast<int>(EliminateProps_Active) : item.type;
}

// The text of a Food item is a pattern that takes its last parameter: with parameters ending in
// 20, the placeholder becomes 20.
std::string DescriptionOf(const ItemsConfig& item) {
    const bool namesAmount = item.type == static_cast<int>(Food) && !item.itemParams.empty();
    return namesAmount ? Format(item.itemContent, item.itemParams.back()) : item.itemContent;
}

// The cell's count dates from the last ShowList or use, so the save is asked as well in case it
// has changed since.
bool CanUse(const PackageItemView& cell) {
    return cell.Item().isUse == 1 && cell.Count() > 0 && PlayerPackageInfo::GetItemCount(cell.Item().id) > 0;
}

/// None when the parameters name nothing that could be booked.
std::optional<RewardItem> ContentsOf(const ItemsConfig& item) {
    // The size is checked first so that the three reads are valid. {1, id, 20} gives 20 of a known
    // id, while {1, id, 0} or a list of two gives none.
    const std::vector<int>& params = item.itemParams;
    if (params.size() < 3 || params[0] != 1 || params[2] <= 0) return std::nullopt;
    if (!IsResourceId(params[1]) && !ItemsCfgManager::Instance().GetConfigByID(params[1])) return std::nullopt;
    return RewardItem(params[1], params[2]);
}

}  // namespace

void BackpackMediator::GetUIElement() {
    // Loaded for as long as the panel lives; OnDestoryView gives it back.
    UIManager::Instance().LoadPackageAsset(TaskPackage);
    frame_ = PanelCommonBase::On(Child<UI::Component>("frame"), BackpackText, Bind(this, &BackpackMediator::OnClose));

    itemType_ = PanelView->GetController("item_type");
    for (const auto& [name, title] : {std::pair{"btn_plot", KeepsakesText}, {"btn_match", ToolsText}}) {
        const auto tab = Child<UI::Button>(name);
        tab->SetTitle(CommonMethods::ClientString(title));
        // The click only rebuilds the list. Which page it shows is read from the item_type
        // controller at that moment.
        tab->OnClick().Set(Bind(this, &BackpackMediator::ShowList));
    }
    list_ = RequireChild<UI::List>(Child<UI::Component>("m_listCom"), "m_list");
    list_->OnRowClick().Set(Bind(this, &BackpackMediator::OnRowClick));
    Child<UI::Text>("m_noItemDecs")->SetText(CommonMethods::ClientString(EmptyText));
    Child("bnt_user")->OnClick().Set(Bind(this, &BackpackMediator::OnUse));
    // The resource bar leads to the shop, which sells tools.
    subscriptions_.Add(Event::Shop_CloseShopMediator, Bind(this, &BackpackMediator::ShowList));
}

void BackpackMediator::InitComplete() {
    // Set before ShowList, which filters by this page.
    itemType_->SetPage(static_cast<int>(PlotProps));
    ShowList();
    TopFixedItem::Instance().AttachToView({Child<UI::Graph>("m_fixedItemPos"), this});
}

void BackpackMediator::OnDestoryView() {
    CommonMethods::ClearViewList(_curShowViewList);
    frame_->OnDestoryComponent();
    // Hands the bar to the panel that had it before, or hides it when there is none.
    TopFixedItem::Instance().RemoveFormView(this);
    UIManager::Instance().RemovePackageAssets(TaskPackage);
}

void BackpackMediator::ShowList() {
    // The cells go before their rows are returned, as each holds a row as its component. The
    // choice was one of these cells and ends with them.
    CommonMethods::ClearViewList(_curShowViewList);
    list_->SetSelectedIndex(-1);
    list_->ReturnAllRows();
    for (const auto& held : BackpackProxy::Find()->PackageItems()) {
        const auto item = ItemsCfgManager::Instance().GetConfigByID(held->ItemTypeID);
        if (item && PageOf(*item) == itemType_->PageIndex()) AddCells(item, held->Count);
    }
    list_->SetScrollPosition(0);
    ShowSelected();
}

// Splits the count into full piles and a rest: 25 with piles of 10 gives cells of 10, 10 and 5. A
// count of 0 adds none.
void BackpackMediator::AddCells(const std::shared_ptr<const ItemsConfig>& item, int count) {
    if (item->maxPildNum < 1) Console::Error("The item {} has no size of its piles", item->id);
    // Without a valid size everything goes into one pile; a step of 0 would keep the loop from
    // ending.
    const int pile = item->maxPildNum < 1 ? count : item->maxPildNum;
    for (int rest = count; rest > 0; rest -= pile) {
        const auto& cell = _curShowViewList.emplace_back(MakeOwn<PackageItemView>());
        // The component has to be there before SetData, because the cell writes its icon and count
        // into it.
        cell->SetComponent(list_->AddRow());
        cell->SetData(item, std::min(rest, pile));
    }
}

void BackpackMediator::OnRowClick(const UI::List::Row& row) {
    // AddCells adds one row per cell, so the row's index is also the cell's.
    selected_ = _curShowViewList.at(list_->ItemOf(row));
    ShowSelected();
    UI::Play(PanelView->GetTransition("chosen"));
}

void BackpackMediator::ShowSelected() {
    const ItemsConfig* item = selected_ ? &selected_->Item() : nullptr;
    Child<UI::Text>("item_name")->SetText(item ? item->itemName : CommonMethods::ClientString(NoSelectionText));
    Child<UI::Text>("item_des")
        ->SetText(item ? DescriptionOf(*item) : CommonMethods::ClientString(NoSelectionHintText));
    Child<UI::Loader>("item_show")
        ->SetAddress(item ? GamePicture(item->icon) : std::string(SysPathDefine::UI_BACKPACK_PATH) + "noItemImg");
    Child("bnt_user")->SetVisible(selected_ && CanUse(*selected_));

    // A used up pile stays in the list as a hidden cell with count 0, so the number of cells does
    // not tell whether the page is empty.
    const bool isEmpty = std::ranges::none_of(_curShowViewList, [](const auto& cell) { return cell->Count() > 0; });
    Child("m_slotImg")->SetVisible(isEmpty);
    Child("m_noItemDecs")->SetVisible(isEmpty);
}

void BackpackMediator::OnUse() {
    if (!selected_ || !CanUse(*selected_)) return;
    const int id = selected_->Item().id;
    // Read before anything is taken, so an item with unusable parameters is not spent.
    const auto reward = ContentsOf(selected_->Item());
    if (!reward) return Console::Error("找不到物品配置相关参数{}", id);

    Raise(Event::User_ReducePackageItem, id, 1);
    reward->Receive();
    // Before ShowSelected, which hides the button once this pile or the save has run out.
    selected_->TakeOne();
    ShowSelected();
    Raise(Event::UICommon_ShowRewardWindow, {*reward}, RewardShowType::Normal);
}

void BackpackMediator::OnClose() {
    Raise(Event::Backpack_CloseBackpackMediator);
}

}  // namespace Game
