#include "wardrobe/profile/AvatarChoice.h"

#include "core/ui/CommonMethods.h"
#include "core/ui/reddot/RedDotManager.h"

namespace Game {

void AvatarItem::SetData(int id, std::string picture) {
    _itemId = id;
    picture_ = std::move(picture);
    SetDataComplete();
}

void AvatarItem::InitComplete() {
    Child<UI::Loader>("icon")->SetAddress(picture_);
}

AvatarChoice::AvatarChoice(const Ref<UI::List>& list, const Ref<UI::Loader>& preview, PictureOf pictureOf,
                           GameEvent<int> chosen)
    : list_(list), preview_(preview), pictureOf_(pictureOf), chosen_(chosen) {
    list_->OnRowClick().Set(Bind(this, [this](const UI::List::Row&) { OnRowClick(); }));
}

void AvatarChoice::Fill(const RecordList<AvatarData>& datas, int currentId) {
    CommonMethods::ClearViewList(items_);
    list_->ReturnAllRows();
    for (const auto& data : datas) {
        std::string picture = pictureOf_(data->Id);
        const UI::List::Row row = picture.empty() ? nullptr : list_->AddRow();
        if (!row) continue;
        row->SetName(std::to_string(data->Id));
        row->SetEnabled(data->Unlocked);
        RequireChild(row, "lock")->SetVisible(!data->Unlocked);
        const auto& item = items_.emplace_back(MakeOwn<AvatarItem>());
        item->SetComponent(row);
        item->SetData(data->Id, std::move(picture));
        if (data->Id == currentId) list_->SetSelectedIndex(list_->ItemOf(row));
    }
    UpdateView();
}

void AvatarChoice::OnRowClick() {
    UpdateView();
    RedDotManager::Instance().SetRedDotData(RedDotType::User_PersonalInfo, false);
}

void AvatarChoice::UpdateView() {
    const int selected = list_->SelectedIndex();
    if (selected < 0) return;
    preview_->SetAddress(items_[selected]->Picture());
    Raise(chosen_, items_[selected]->ItmeId());
}

}  // namespace Game
