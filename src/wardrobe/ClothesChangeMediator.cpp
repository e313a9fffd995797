#include "wardrobe/ClothesChangeMediator.h"

#include "core/module/Facade.h"
#include "core/services/FirebasePoint.h"
#include "core/ui/ButtonTexts.h"
#include "core/ui/CommonMethods.h"
#include "engine/base/Clock.h"
#include "engine/text/ParseInteger.h"
#include "engine/ui/ComboBox.h"
#include "engine/ui/List.h"
#include "userdata/PlayerResourceInfo.h"
#include "userdata/StoreHelpers.h"
#include "userdata/UserDataManager.h"
#include "wardrobe/ClothesChangeProxy.h"
#include "wardrobe/ClothesNames.h"
#include "wardrobe/dressing/ClothesItem.h"

namespace Game {
namespace {

using Event = GameEventType;
using Self = ClothesChangeMediator;
using StoreHelpers::Contains;
using enum WearPart;

constexpr WearPart DressingOrder[] = {Hair, Suit, Coat, Hand, Shoes, Pants};
constexpr float HeroineScale = 80;
constexpr Vec3 HeroinePosition{-49, -464, 0};
/// Presses on the wear button that follow one another faster are counted once.
constexpr double WearClickSeconds = 0.2;

Outfit InDressingOrder(const Outfit& worn) {
    Outfit outfit;
    for (const WearPart part : DressingOrder) outfit[part] = worn.at(part);
    return outfit;
}

std::vector<int> GetAllClothesIdByBrand(int brandId) {
    const auto brand = BrandCfgManager::Instance().GetConfigByID(brandId);
    if (!brand) {
        Console::Error("未找到Brand id ---{0}的配置", brandId);
        return {};
    }
    std::vector<int> ids;
    for (const int suitId : brand->suitId) {
        const auto suit = SuitCfgManager::Instance().GetConfigByID(suitId);
        if (suit) ids.insert(ids.end(), suit->clothesId.begin(), suit->clothesId.end());
    }
    return ids;
}

}  // namespace

ClothesChangeMediator::ClothesChangeMediator() : FairyBase(NAME) {}
ClothesChangeMediator::~ClothesChangeMediator() = default;

void ClothesChangeMediator::AddEventListener() {
    subscriptions_.Add(Event::MainView_UpdateSingleResource, Bind(this, [this](ResourceType type, int) {
                           if (type == ResourceType::Diamond) ShowDiamonds();
                       }));
    subscriptions_.Add(Event::ClothesChange_UpdateCurWear,
                       Bind(this, [this](const std::vector<int>&) { RestoreRoleClothes(); }));
    subscriptions_.Add(Event::ClothesChange_SetCurWearTemp, Bind(this, &Self::OnSetRoleClothes));
    // The book opens over the wardrobe, and a reward taken there is owned on the way back.
    subscriptions_.Add(Event::ClothesCollect_TakeBrandRewardBack, Bind(this, &Self::RestoreRoleClothes));
}

void ClothesChangeMediator::RemoveEventListener() {
    subscriptions_.RemoveAll();
    if (proxy_ && proxy_->CurWearDic() != _originWear) UserDataManager::Instance().SerializeAllUserDatas(true);
}

void ClothesChangeMediator::GetMediatorData() {
    proxy_ = MediatorFacadeHelper::GetProxy<ClothesChangeProxy>(ClothesChangeProxy::NAME);
    _originWear = proxy_->CurWearDic();
    _wearTemp = InDressingOrder(_originWear);
    SetDataComplete();
}

void ClothesChangeMediator::GetUIElement() {
    for (const WearPart part : DressingOrder) {
        Child(fmt::format("btn_{}", NameOf(part)))->OnClick().Set(Bind(this, &Self::OnClickPart, part));
    }
    Child("btn_All")->OnClick().Set(Bind(this, &Self::OnClickAll, true));
    Child("btn_Had")->OnClick().Set(Bind(this, &Self::OnClickAll, false));
    Child("btn_Wear")->OnClick().Set(Bind(this, &Self::OnClickWearBtn));
    Child("btn_Collection")->OnClick().Set(Bind(this, [] { Raise(Event::UI_ShowClothesCollectView); }));
    const auto close = Child<UI::Button>("btn_Close");
    close->SetTitle(CommonMethods::ClientString(BackTextId));
    close->OnClick().Set(Bind(this, [] { Raise(Event::UI_CloseClothesChangeView); }));
    for (const char* diamonds : {"m_resLabel", "m_resPowerBtn"}) {
        Child(diamonds)->OnClick().Set(Bind(this, [] { Raise(Event::Furnish_ShowPlantIntro, true); }));
    }

    brandSearch_ = Child<UI::ComboBox>("BrandSearch");
    list_ = RequireChild<UI::List>(Child<UI::Component>("lt_Clothes"), "lt_Clothes");
    list_->MakeVirtual();
    list_->SetRenderer(Bind(this, &Self::ClotheItemRender));
    list_->OnRowClick().Set(Bind(this, [this](const UI::List::Row&) { OnClickItem(); }));

    heroine_ = ClothesChangeHelper::SetClothesView(Child<UI::Graph>("m_nvzhuHolder"), HeroineScale, HeroinePosition,
                                                   IdsOf(_wearTemp));
    ShowDiamonds();
}

void ClothesChangeMediator::InitComplete() {
    Child<UI::Button>("btn_All")->SetSelected(true);
    Child<UI::Button>("btn_Hair")->SetSelected(true);
    FillBrandSearch();
    OnClikBrandItem();
}

void ClothesChangeMediator::OnDestoryView() {
    items_.clear();
    if (heroine_.wrapper) heroine_.wrapper->Dispose();
}

void ClothesChangeMediator::ShowDiamonds() {
    const auto label = Child<UI::Label>("m_resLabel");
    if (label) label->SetTitle(std::to_string(PlayerResourceInfo::GetResource(ResourceType::Diamond)));
}

void ClothesChangeMediator::FillBrandSearch() {
    std::vector<std::string> names{Child<UI::Button>("btn_All")->AuthoredTitle()}, ids{"0"};
    for (const auto& [id, brand] : BrandCfgManager::Instance().TableDataDict()) {
        names.push_back(brand->name);
        ids.push_back(std::to_string(id));
    }
    brandSearch_->SetItems(std::move(names), std::move(ids));
    brandSearch_->OnChanged().Set(Bind(this, &Self::OnClikBrandItem));
}

void ClothesChangeMediator::OnClickPart(WearPart part) {
    _showViewPart = part;
    list_->SetScrollPosition(0);
    RestoreRoleClothes();
}

void ClothesChangeMediator::OnClickAll(bool isAll) {
    _isAll = isAll;
    RestoreRoleClothes();
}

void ClothesChangeMediator::OnClikBrandItem() {
    _curSearchBrandId = ParseInteger(brandSearch_->Value()).value_or(0);
    if (_curSearchBrandId == 0) brandSearch_->SetTitle(brandSearch_->AuthoredTitle());
    RestoreRoleClothes();
}

void ClothesChangeMediator::RefreshClothesLt() {
    const ClothesChangeProxy::Rack& rack = proxy_->ClothesDataDic().at(_showViewPart);
    _curClothesData = _isAll ? rack.all : rack.owned;
    _curTryWearClotheId = 0;
    if (_curSearchBrandId != 0) {
        const std::vector<int> ofBrand = GetAllClothesIdByBrand(_curSearchBrandId);
        std::erase_if(_curClothesData, [&](const ClotheData& piece) { return !Contains(ofBrand, piece.Id); });
    }
    list_->SetItemCount(static_cast<int>(_curClothesData.size()));
    const auto worn = std::ranges::find(_curClothesData, proxy_->CurWearDic().at(_showViewPart), &ClotheData::Id);
    list_->SetSelectedIndex(worn == _curClothesData.end() ? -1 : static_cast<int>(worn - _curClothesData.begin()));
}

void ClothesChangeMediator::ClotheItemRender(int index, const Ref<UI::Component>& row) {
    Own<ClothesItem>& item = items_[row.Get()];
    if (!item) item = MakeOwn<ClothesItem>(row.As<UI::Button>());
    item->SetData(_curClothesData[index]);
}

void ClothesChangeMediator::OnClickItem() {
    const int index = list_->SelectedIndex();
    if (index < 0 || index >= std::ssize(_curClothesData)) return;
    const int id = _curClothesData[index].Id;
    if (Contains(IdsOf(_wearTemp), id)) return;

    FirebasePoint::VisitClothes();
    Raise(Event::ClothesChange_SetCurWearTemp, std::vector{id});
    _curTryWearClotheId = id;
    const auto shock = Child<UI::Button>("btn_Wear")->GetTransition("shock");
    if (!shock->IsPlaying()) shock->Play();
}

void ClothesChangeMediator::OnClickWearBtn() {
    const ClotheData* tried = StoreHelpers::FindBy(_curClothesData, &ClotheData::Id, _curTryWearClotheId);
    if (!tried) return;
    const int id = tried->Id;
    tried->Had ? Raise(Event::ClothesChange_SetCurWear, std::vector{id}) : Raise(Event::UI_ShowClothesGetWayWinodw, id);

    if (Clock::DeviceTime() - _lastClickWearBtnTime <= WearClickSeconds) return;
    FirebasePoint::OnClickWearBtn();
    _lastClickWearBtnTime = Clock::DeviceTime();
}

void ClothesChangeMediator::OnSetRoleClothes(const std::vector<int>& ids) {
    for (const int id : ids) ClothesChangeHelper::PutOn(_wearTemp, id);
    ClothesChangeHelper::SetClothes(heroine_.skeleton, IdsOf(_wearTemp));
}

void ClothesChangeMediator::RestoreRoleClothes() {
    if (!list_) return;
    RefreshClothesLt();
    _wearTemp = InDressingOrder(proxy_->CurWearDic());
    ClothesChangeHelper::SetClothes(heroine_.skeleton, IdsOf(_wearTemp));
}

}  // namespace Game
