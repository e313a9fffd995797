#include "wardrobe/dressing/ClothesItem.h"

#include "core/events/EventCenter.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/LentEffect.h"
#include "engine/ui/Loader.h"
#include "engine/ui/Text.h"
#include "userdata/PlayerClothesInfo.h"
#include "userdata/StoreHelpers.h"
#include "wardrobe/ClothesChangeHelper.h"
#include "wardrobe/ClothesNames.h"

namespace Game {
namespace {

constexpr int OwnedText = 7010150;
constexpr int NotOwnedText = 7010291;

}  // namespace

ClothesItem::ClothesItem(const Ref<UI::Button>& row) : row_(row) {
    // The first tells of a click on this row, the second also of the list's choosing another.
    row_->OnChanged().Set(Bind(this, &ClothesItem::OnChangeItemState));
    row_->GetController("button")->OnChanged().Set(Bind(this, &ClothesItem::OnChangeItemState));
    RequireChild(row_, "m_touchArea")->OnClick().Set(Bind(this, &ClothesItem::OnClickGetWay));
}

void ClothesItem::SetData(const ClotheData& data) {
    _data = data;
    row_->SetName(std::to_string(data.Id));
    const std::shared_ptr<const ClothesConfig> piece = data.Cfg;
    const auto icon = RequireChild<UI::Loader>(RequireChild<UI::Component>(row_, "com_clothesLoader"), "img_Icon");
    icon->SetAddress(IconOf(*piece));
    icon->SetGreyed(!data.Had);
    const auto name = RequireChild<UI::Text>(row_, "txt_Name");
    name->SetText(piece->name);
    name->SetGreyed(!data.Had);
    RequireChild(row_, "img_ClotheItemBg")->SetGreyed(!data.Had);
    RequireChild(row_, "lock")->SetVisible(!data.Had);
    row_->GetController("Wearing")->SetPage(StoreHelpers::Contains(PlayerClothesInfo::CurWear(), data.Id) ? 1 : 0);
    OnChangeItemState();
}

void ClothesItem::OnChangeItemState() {
    const bool isWanted = row_->IsSelected() && !_data.Had;
    const auto getWay = isWanted ? ClothesChangeHelper::GetStringByClotheId(_data.Id) : std::nullopt;
    RequireChild(row_, "GetTxtBg")->SetVisible(getWay.has_value());
    RequireChild<UI::Text>(row_, "txt_GetWay")
        ->SetText(getWay ? *getWay : CommonMethods::ClientString(_data.Had ? OwnedText : NotOwnedText));
    SetGetWayBtn(isWanted);
}

void ClothesItem::SetGetWayBtn(bool isOffered) {
    RequireChild(row_, "m_touchArea")->SetVisible(isOffered);
    const auto place = RequireChild<UI::Graph>(row_, "m_fxPos");
    place->SetVisible(isOffered);
    if (!isOffered || effect_) return;
    effect_ = ShowLentEffect(fmt::format(SysPathDefine::FURNISH_UI_TEMPLETE_PATH, "UI_ClothesBtn"), place);
}

void ClothesItem::OnClickGetWay() const {
    Raise(GameEventType::UI_ShowClothesGetWayWinodw, _data.Id);
}

}  // namespace Game
