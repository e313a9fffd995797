#include "wardrobe/book/SuitItem.h"

#include "core/ui/CommonMethods.h"
#include "core/ui/PopupManager.h"
#include "engine/ui/List.h"
#include "engine/ui/Loader.h"
#include "engine/ui/Text.h"
#include "userdata/StoreHelpers.h"
#include "wardrobe/ClothesChangeHelper.h"
#include "wardrobe/ClothesNames.h"

namespace Game {
namespace {

/// A press on the picture tells how to get the piece; without one it is silent.
void LeadTo(const Ref<UI::Loader>& picture, std::optional<int> piece) {
    picture->OnClick().Clear();
    if (!piece) return;
    picture->OnClick().Set(Bind(picture, [id = *piece] {
        PopupManager::Instance().ShowMiddleAlertTip(ClothesChangeHelper::GetStringByClotheId(id).value_or(""));
    }));
}

std::optional<int> FirstMissing(const SuitData& suit) {
    const auto missing =
        std::ranges::find_if(suit.All, [&](int id) { return !StoreHelpers::Contains(suit.HadId, id); });
    return missing == suit.All.end() ? std::nullopt : std::optional(*missing);
}

void AddParts(UI::List& parts, const SuitData& suit) {
    for (const int id : suit.All) {
        const auto piece = ClothesCfgManager::Instance().GetConfigByID(id);
        if (!piece) continue;
        const bool isOwned = StoreHelpers::Contains(suit.HadId, id);
        const UI::List::Row row = parts.AddRow();
        row->SetTouchable(!isOwned);
        const auto icon = RequireChild<UI::Loader>(row, "Icon");
        icon->SetAddress(fmt::format("{}{}{}", SysPathDefine::UI_CLOTHESCOLLECT, NameOf(WearPart(piece->type)),
                                     isOwned ? "" : "_g"));
        LeadTo(icon, isOwned ? std::nullopt : std::optional(id));
    }
}

}  // namespace

void SuitItem::OnRender(const Ref<UI::Component>& row, const SuitData& suit) {
    if (!suit.Cfg) return;
    const bool isComplete = suit.Complete(), isBegun = !suit.HadId.empty();
    RequireChild(row, "partsBg")->SetVisible(isBegun && !isComplete);
    RequireChild(row, "BrandNameBg_1")->SetVisible(isBegun);
    RequireChild(row, "BrandNameBg_2")->SetVisible(!isBegun);
    const auto picture = RequireChild<UI::Loader>(row, "img_Suit");
    picture->SetAddress(SysPathDefine::UI_CLOTHESCOLLECT + (isComplete ? suit.Cfg->picRes : suit.Cfg->unlockPicres));
    LeadTo(picture, FirstMissing(suit));
    RequireChild<UI::Text>(row, "txt_brandName")->SetText(suit.Cfg->name);
    RequireChild<UI::Text>(row, "txt_Complete")->SetText(CommonMethods::ClientString(CompleteText));
    row->GetController("Complete")->SetPage(isComplete ? 0 : 1);

    const auto parts = RequireChild<UI::List>(row, "WearPartLt");
    parts->ReturnAllRows();
    if (!isComplete) AddParts(*parts, suit);
}

}  // namespace Game
