#include "wardrobe/profile/AvatarChoice.h"

#include "core/ui/CommonMethods.h"
#include "core/ui/reddot/RedDotManager.h"

namespace Game {

constexpr int SoldInShopTip = 7010500;

void AvatarItem::SetData(const AvatarData& data, std::string picture) {
    _itemId = data.Id;
    isUnlocked_ = data.Unlocked;
    picture_ = std::move(picture);
    SetDataComplete();
}

void AvatarItem::InitComplete() {
    Child<UI::Loader>("icon")->SetAddress(picture_);
    // Not the whole row, which answers a tap.
    for (const char* part : {"face", "icon"}) Child(part)->SetGreyed(!isUnlocked_);
    Child("lock")->SetVisible(!isUnlocked_);
}

AvatarChoice::AvatarChoice(const Ref<UI::List>& list, const Ref<UI::Loader>& preview, PictureOf pictureOf,
                           GameEvent<int> chosen)
    : list_(list), preview_(preview), pictureOf_(pictureOf), chosen_(chosen) {
    list_->OnRowClick().Set(Bind(this, &AvatarChoice::OnRowClick));
}

void AvatarChoice::Fill(const RecordList<AvatarData>& datas, int currentId) {
    CommonMethods::ClearViewList(items_);
    list_->ReturnAllRows();
    for (const auto& data : datas) {
        std::string picture = pictureOf_(data->Id);
        const UI::List::Row row = picture.empty() ? nullptr : list_->AddRow();
        if (!row) continue;
        row->SetName(std::to_string(data->Id));
        const auto& item = items_.emplace_back(MakeOwn<AvatarItem>());
        item->SetComponent(row);
        item->SetData(*data, std::move(picture));
        if (data->Id == currentId) list_->SetSelectedIndex(list_->ItemOf(row));
    }
    UpdateView();
}

void AvatarChoice::OnRowClick(const UI::List::Row& row) {
    if (!items_.at(list_->ItemOf(row))->IsUnlocked()) {
        list_->SetSelectedIndex(selected_);
        return CommonMethods::ShowMiddleTips(SoldInShopTip);
    }
    UpdateView();
    RedDotManager::Instance().SetRedDotData(RedDotType::User_PersonalInfo, false);
}

void AvatarChoice::UpdateView() {
    selected_ = list_->SelectedIndex();
    if (selected_ < 0) return;
    preview_->SetAddress(items_[selected_]->Picture());
    Raise(chosen_, items_[selected_]->ItmeId());
}

}  // namespace Game
