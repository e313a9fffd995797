#include "wardrobe/book/ClothesCollectionMediator.h"

#include "core/defines/SysPathDefine.h"
#include "core/module/Facade.h"
#include "core/services/FirebasePoint.h"
#include "core/ui/ButtonTexts.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/UIManager.h"
#include "engine/ui/List.h"
#include "engine/ui/Ui.h"
#include "userdata/PlayerClothesInfo.h"
#include "userdata/StoreHelpers.h"
#include "wardrobe/ClothesChangeProxy.h"
#include "wardrobe/ClothesNames.h"
#include "wardrobe/book/SuitItem.h"

namespace Game {
namespace {

using Event = GameEventType;
using Self = ClothesCollectionMediator;

constexpr int ComingSoonText = 7010284;
constexpr int Places = 4;
constexpr int ShownAsTab = 1;
constexpr double GlideSeconds = 0.8;
constexpr float OpenScale = 1.15f;

/// The entries of a brand's `bannerRes`.
enum Banner { TabPicture, TabCrest, PageHeading, PageGround, CompleteSeal, BackButton };

std::string AddressOf(const BrandData& brand, Banner banner) {
    return SysPathDefine::UI_CLOTHESCOLLECT + brand.Cfg->bannerRes.at(banner);
}

bool HasUnseenSuit(const BrandData& brand) {
    return std::ranges::any_of(brand.AllSuit, [](const auto& suit) {
        return StoreHelpers::Contains(PlayerClothesInfo::Wardrobe().SuitRedDotLt, suit->Id);
    });
}

void ShowRedPoint(const Ref<UI::Component>& tab, bool isOn) {
    RequireChild<UI::Component>(tab, "redPoint")->GetController("m_state")->SetPage(isOn ? 1 : 0);
}

}  // namespace

void ClothesCollectionMediator::AddEventListener() {
    UIManager::Instance().LoadPackageAsset(ClothesPackage);
    subscriptions_.Add(Event::ClothesCollect_TakeBrandRewardBack, Bind(this, &Self::OnTakeCollectRewardBack));
    subscriptions_.Add(Event::ClothesCollect_ShowFirstBrand, Bind(this, &Self::OnShowFirstBrand));
}

void ClothesCollectionMediator::RemoveEventListener() {
    subscriptions_.RemoveAll();
    UIManager::Instance().RemovePackageAssets(ClothesPackage);
}

void ClothesCollectionMediator::GetUIElement() {
    const auto frame = Child<UI::Component>("Frame");
    const auto close = RequireChild<UI::Button>(frame, "closeButton");
    close->SetTitle(CommonMethods::ClientString(BackTextId));
    close->OnClick().Set(Bind(this, [] { Raise(Event::UI_CloseClothesCollectView); }));
    frame_ = MakeOwn<PanelCommonBase>();
    frame_->SetComponent(frame);

    Child("OpenGroup")->SetVisible(false);
    Child("btn_back")->OnClick().Set(Bind(this, &Self::OnClickBackBtn));
    Child<UI::Loader>("m_character")->SetAddress(SysPathDefine::UI_CLOTHESCOLLECT + std::string("character_02"));
    suits_ = RequireChild<UI::List>(Child<UI::Component>("lt_Suit"), "lt_Suit");
    suits_->MakeVirtual();
    suits_->SetRenderer(Bind(this, [this](int index, const UI::List::Row& row) {
        SuitItem::OnRender(row, *_allBrandCom[_curClickIndex].brand->AllSuit[index]);
    }));
}

void ClothesCollectionMediator::InitComplete() {
    InitBrandItemLt();
    FirebasePoint::ShowClothesBook();
}

void ClothesCollectionMediator::OnDestoryView() {
    if (frame_) frame_->OnDestoryComponent();
}

void ClothesCollectionMediator::InitBrandItemLt() {
    const auto model = MediatorFacadeHelper::GetProxy<ClothesChangeProxy>(ClothesChangeProxy::NAME);
    for (const auto& brand : model->BrandDataList()) {
        if (brand->Cfg->showType != ShownAsTab || _allBrandCom.size() == Places) continue;
        AddTab("BrandTabItem", brand);
        ShowBrandItem(static_cast<int>(_allBrandCom.size()) - 1);
    }
    while (_allBrandCom.size() < Places) {
        AddTab("NoBrandTab", nullptr);
        RequireChild<UI::Text>(_allBrandCom.back().view, "txt_NoBrand")
            ->SetText(CommonMethods::ClientString(ComingSoonText));
    }
}

void ClothesCollectionMediator::AddTab(const char* component, std::shared_ptr<BrandData> brand) {
    const auto place = PlaceOf(static_cast<int>(_allBrandCom.size()));
    const auto view = UI::Packages::Create<UI::Component>(CollectionPackage, component);
    view->SetName(fmt::format("tab_{}", _allBrandCom.size()));
    PanelView->AddChild(view);
    view->SetPosition(place->Position());
    for (const UI::Edge edge : {UI::Edge::Left, UI::Edge::Top}) view->GetRelations().Keep(edge, *place, edge);
    _allBrandCom.push_back({view, std::move(brand)});
}

Ref<UI::Widget> ClothesCollectionMediator::PlaceOf(int place) const {
    return Child(fmt::format("pos_{0}", place));
}

void ClothesCollectionMediator::ShowBrandItem(int place) {
    const auto& [view, brand] = _allBrandCom[place];
    ShowRedPoint(view, HasUnseenSuit(*brand));
    RequireChild<UI::Text>(view, "txt_barndName")->SetText(brand->Cfg->name);
    RequireChild<UI::Text>(view, "txt_barndProgress")->Format(brand->Progress, brand->AllSuit.size());
    RequireChild<UI::Text>(view, "txt_complete")->SetText(CommonMethods::ClientString(SuitItem::CompleteText));
    RequireChild<UI::Loader>(view, "img_banner1")->SetAddress(AddressOf(*brand, TabPicture));
    RequireChild<UI::Loader>(view, "img_banner2")->SetAddress(AddressOf(*brand, TabCrest));
    RequireChild<UI::Loader>(view, "m_completeImg")->SetAddress(AddressOf(*brand, CompleteSeal));
    RequireChild(view, "ClickMask")->OnClick().Set(Bind(this, &Self::OnClickBrand, place));

    const auto piece = ClothesCfgManager::Instance().GetConfigByID(brand->Cfg->rewardID);
    const auto reward = RequireChild<UI::Button>(view, "img_reward");
    RequireChild(view, "rewardGroup")->SetVisible(piece != nullptr);
    if (piece) reward->SetIcon(SmallIconOf(*piece));
    reward->OnClick().Set(Bind(this, &Self::OnClickBrandReward, place));
    ShowRewardState(_allBrandCom[place]);
}

void ClothesCollectionMediator::ShowRewardState(const Tab& tab) {
    const BrandData& brand = *tab.brand;
    tab.view->GetController("completeCtrl")->SetPage(brand.Complete() ? 0 : 1);
    RequireChild(tab.view, "taken")->SetVisible(brand.TakeReward());
    const auto shock = tab.view->GetTransition("shock");
    const bool hasRewardToTake = brand.Complete() && brand.Cfg->rewardID != 0 && !brand.TakeReward();
    hasRewardToTake ? shock->Play({}, {.times = -1}) : shock->Stop();
}

void ClothesCollectionMediator::OnClickBrand(int place) {
    if (std::exchange(_showFlag, true)) return;
    suits_->SetItemCount(0);
    _curClickIndex = place;
    const auto& [view, brand] = _allBrandCom[place];

    for (const Tab& tab : _allBrandCom) tab.view->SetVisible(tab.view == view);
    UI::Play(PanelView->GetTransition("hideCharacter"));
    UI::TweenScale(view, {OpenScale, OpenScale}, GlideSeconds);
    UI::TweenPosition(view, Child("pos_open")->Position(), GlideSeconds).OnComplete(Bind(this, &Self::OnTabOpened));
    ShowRedPoint(view, false);
    Child<UI::Button>("btn_back")->SetIcon(AddressOf(*brand, BackButton));
    Raise(Event::ClothesCollect_RemoveSuitRp, brand->Id);
}

void ClothesCollectionMediator::OnTabOpened() {
    const auto& [view, brand] = _allBrandCom[_curClickIndex];
    RequireChild(view, "img_banner2")->SetVisible(false);
    Child("OpenGroup")->SetVisible(true);
    suits_->SetItemCount(static_cast<int>(brand->AllSuit.size()));
    Child<UI::Loader>("img_seasonReturn")->SetAddress(AddressOf(*brand, PageHeading));
    Child<UI::Loader>("backBg")->SetAddress(AddressOf(*brand, PageGround));
    UI::Play(PanelView->GetTransition("openPage"));

    const auto back = Child("btn_back");
    back->SetPosition(Child("pos_tabOpenStart")->Position());
    UI::TweenPosition(back, Child("pos_tabOpenEnd")->Position(), GlideSeconds);
}

void ClothesCollectionMediator::OnClickBackBtn() {
    if (std::exchange(isClosing_, true)) return;
    const auto back = Child("btn_back");
    KillTweens(back.Get());
    UI::TweenPosition(back, Child("pos_tabOpenStart")->Position(), GlideSeconds)
        .OnComplete(Bind(this, &Self::OnBackBtnGone));
}

void ClothesCollectionMediator::OnBackBtnGone() {
    const auto view = _allBrandCom[_curClickIndex].view;
    Child("OpenGroup")->SetVisible(false);
    RequireChild(view, "img_banner2")->SetVisible(true);
    UI::Play(PanelView->GetTransition("hideCharacter"), {}, {.reversed = true});
    UI::TweenScale(view, {1, 1}, GlideSeconds);
    UI::TweenPosition(view, PlaceOf(_curClickIndex)->Position(), GlideSeconds)
        .OnComplete(Bind(this, &Self::OnTabClosed));
}

void ClothesCollectionMediator::OnTabClosed() {
    for (const Tab& tab : _allBrandCom) tab.view->SetVisible(true);
    _showFlag = isClosing_ = false;
}

void ClothesCollectionMediator::OnClickBrandReward(int place) {
    const BrandData& brand = *_allBrandCom[place].brand;
    if (!brand.Complete()) return Raise(Event::UICommon_ShowClothesCollectRewardWindow, brand.Cfg);
    if (!brand.TakeReward()) Raise(Event::ClothesCollect_TakeBrandReward, brand.Id);
}

void ClothesCollectionMediator::OnTakeCollectRewardBack() {
    for (const Tab& tab : _allBrandCom) {
        if (tab.brand && tab.brand->TakeReward()) ShowRewardState(tab);
    }
}

void ClothesCollectionMediator::OnShowFirstBrand() {
    if (!_allBrandCom.empty() && _allBrandCom.front().brand) OnClickBrand(0);
}

}  // namespace Game
