/*
 * Drives the login panel from its first picture to the started game. Two things must both have
 * happened before the main scene is asked for: the version check has finished and the logo has
 * played out. Loading progress then fills the bar, and at 100 the background slides aside and the
 * start button appears. An accepted click starts the modules and usually closes the panel. When
 * the view could not be made, the same events still lead to the game, with a timer in place of the
 * click.
 */
#include "net/login/LoginViewMediator.h"

#include <algorithm>

#include "core/audio/AudioManager.h"
#include "core/defines/SysConfigDefine.h"
#include "core/events/RaiseGuarded.h"
#include "core/services/AndroidPush.h"
#include "core/services/FirebasePoint.h"
#include "core/time/TimeHelper.h"
#include "core/types/ResourceType.h"
#include "core/types/StorySource.h"
#include "core/types/TaskStorySource.h"
#include "core/types/WorldEntry.h"
#include "core/ui/CommonMethods.h"
#include "engine/anim/ParticleEmitter.h"
#include "engine/ui/Root.h"
#include "engine/ui/WidgetTweens.h"
#include "net/DeviceID.h"
#include "net/SynServerTime.h"
#include "net/VersionManager.h"
#include "net/login/LoginViewPorxy.h"
#include "userdata/PlayerBaseInfo.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/RafflePeriod.h"

namespace Game::inline Module::inline User {
namespace {

constexpr int VersionTextId = 7010107;
constexpr int LoadingTipTextId = 7010302;
constexpr int ClientTooOldTextId = 7010177;
constexpr double SlideSeconds = 0.5;

// A loading text and the highest progress it is shown for.
struct Stage {
    int upTo;
    int textId;
};
// Must stay sorted by upTo, because the lookup is a binary search.
constexpr Stage Stages[] = {{20, 7010303}, {40, 7010304}, {80, 7010305}, {90, 7010306}, {100, 7010307}};

struct Animation {
    const char* holder;
    LoginEffects::Effect effect;
};
constexpr const char* HeroineHolder = "m_nvzhuHolder";
// The third value of an effect is its scale; entries without it keep their authored size.
constexpr Animation Animations[] = {
    {"m_heyeHolder", {"LoginAnima_Heye", AsyncPriority::MIDDLE}},
    {"m_yurbshuHolder", {"LoginAnima_Yurbshu", AsyncPriority::HIGHT}},
    {"m_niaoHolder", {"LoginAnima_Niao", AsyncPriority::HIGHT}},
    {"m_yingziHolder", {"LoginAnima_Yingzi", AsyncPriority::MIDDLE}},
    {"m_luweiHolder", {"LoginAnima_Luwei", AsyncPriority::HIGHT}},
    {"m_chuanHolder", {"LoginAnima_Chuan", AsyncPriority::MIDDLE}},
    {HeroineHolder, {"LoginAnima_Nvzhu", AsyncPriority::LOW, 70}},
    {"m_waterStarHolder", {"LoginStar_Water", AsyncPriority::LOW, 1}},
};

/// Adds to the y that the boat has at the time, so that it stays on the lake when the window changes its size.
void Bob(const Ref<UI::Widget>& boat, float distance, double seconds) {
    // Each step adds only the change since the last one. With offsets 1.0 and then 1.5, the second
    // call adds 0.5 to whatever y the boat has by then, so a y set from outside in the meantime is
    // kept.
    const auto move = [boat, moved = 0.0f](float offset) mutable {
        boat->SetY(boat->Y() + offset - std::exchange(moved, offset));
    };
    TweenValue(
        boat, [] { return 0.0f; }, move, distance, seconds, TweenKind::UI)
        .WithEase(Ease::QuadInOut)
        .WithLoops(ForEver, LoopKind::ThereAndBack);
}

}  // namespace

LoginViewMediator::LoginViewMediator() : FairyBase(NAME) {}

LoginViewMediator::~LoginViewMediator() = default;

void LoginViewMediator::AddEventListener() {
    subscriptions_.Add(GameEventType::LoginView_UpdateLoadingProgress,
                       Bind(this, &LoginViewMediator::OnUpdateLoadingProgress));
    subscriptions_.Add(GameEventType::SwitchScene_SwitchSceneComplete,
                       Bind(this, &LoginViewMediator::OnSwitchSceneComplete));
    subscriptions_.Add(GameEventType::LoginView_CheckClientVersionComplete,
                       Bind(this, &LoginViewMediator::OnCheckClientVersionComplete));
}

void LoginViewMediator::GetMediatorData() {
    proxy_ = MediatorFacadeHelper::GetProxy<LoginViewPorxy>(LoginViewPorxy::NAME);
    AudioManager::Instance().SetAudioProperty();
    // The modules that the start button sets going work out their daily limits from this time.
    SynServerTime::Instance().SynchronousServerTime();
    SetDataComplete();
}

void LoginViewMediator::GetUIElement() {
    background_ = Child("loadingBg");
    pages_ = PanelView->GetController("m_loginCtrl");
    startButton_ = Child<UI::Button>("btn_startGame");
    bar_ = Child<UI::ProgressBar>("m_loadingbar");
    stageText_ = RequireChild<UI::Text>(bar_, "m_describTxt");
    versionText_ = Child<UI::Text>("tipsDecs");

    RequireChild<UI::Text>(bar_, "m_loadingTipsTxt")->SetText(CommonMethods::ClientString(LoadingTipTextId));
    // Kept before the first progress update overwrites it: the authored text is the pattern into
    // which each stage's text is formatted.
    _rawLoadingDescString = stageText_->AuthoredText();
    startButton_->OnClick().Set(Bind(this, &LoginViewMediator::OnClickGameStartBtn));
    bar_->SetValue(0);
    // Stays hidden until the slide has ended, so no click can come before the main scene is
    // loaded.
    startButton_->SetVisible(false);
    // This button may be missing from the view, unlike the ones used above without a check.
    if (const auto tick = PanelView->Child<UI::Button>("m_tickReadBtn")) tick->SetSelected(true);
}

void LoginViewMediator::InitComplete() {
    bar_->TweenValue(_loadingProgress, 1);
    ShowVersion();
    // 20 still belongs to the first stage, so the label has a proper text before any real progress
    // comes in.
    OnUpdateLoadingProgress(20);
    ShowEffects();
    Bob(Child("m_boat"), 3, 2.5);
    Bob(Child("m_ship"), 7, 2);
}

void LoginViewMediator::OnDestoryView() {
    _isInLoading = false;
    // The button is null when the view was never made.
    if (startButton_) startButton_->OnClick().Clear();
    effects_.ReleaseAll();
    // Both conditions for the scene change have to be met anew after this.
    _versionCheckFinished = _loginViewInitFinished = false;
}

void LoginViewMediator::ShowVersion() {
    versionText_->SetText(
        Format(CommonMethods::ClientString(VersionTextId), VersionManager::Instance().ClientVersion()));
}

void LoginViewMediator::ShowEffects() {
    for (const auto& [holder, effect] : Animations) effects_.Load(effect, Child<UI::Graph>(holder));

    // Loaded at once, not in the background, because the length of its particles is needed on the
    // next lines.
    const Ref<SceneObject> logo = effects_.LoadNow("UI_Logo", Child<UI::Graph>("m_logoHolder"));
    if (const auto particles = logo ? logo->FindBelow<ParticleEmitter>() : nullptr) {
        // Runs once, after the emitter's duration, and then counts the logo as finished.
        TimeHelper::AddTimer(Bind(this, &LoginViewMediator::OnLogoFinished), particles->Duration(), TimeUnit::Second,
                             1);
    } else {
        // With no logo or no emitter there is nothing to time. Without this call the second
        // condition would stay unmet and the main scene would not be asked for.
        OnLogoFinished();
    }

    effects_.Load({"Login_light_GameBegin", AsyncPriority::MIDDLE},
                  RequireChild<UI::Graph>(startButton_, "_animaHolder"));
    effects_.Load({"Login_bodong", AsyncPriority::MIDDLE, 3}, Child<UI::Graph>("_waterHolder"));
}

void LoginViewMediator::OnLogoFinished() {
    _loginViewInitFinished = true;
    CheckAutoChangeToMainScene();
}

void LoginViewMediator::OnSwitchSceneComplete(const std::string& sceneName) {
    // The same event is raised for other scenes, such as the main scene that this class itself
    // asks for.
    if (sceneName != "Login") return;
    if (PanelView) {
        pages_->SetPage("login");
    } else {
        _loginViewInitFinished = true;  // there is no logo to wait for
    }
    VersionManager::Instance().SynchronousVersion();
}

void LoginViewMediator::OnCheckClientVersionComplete(bool) {
    // Written again, so that the text has the version as it stands after the check.
    if (PanelView) ShowVersion();
    // The login is asked for before the scene change is tried, so the request to log in always
    // precedes the request to switch.
    RaiseGuarded(GameEventType::LoginView_VisitorLoginGame);
    _versionCheckFinished = true;
    CheckAutoChangeToMainScene();
}

// The login's reply is not waited for.
void LoginViewMediator::CheckAutoChangeToMainScene() {
    // Both callers set their own flag and then come here, so whichever is later gets through. If
    // the logo ends after 2 seconds and the check after 5, the first call returns and the second
    // goes on.
    if (!_versionCheckFinished || !_loginViewInitFinished) return;
    if (PanelView) {
        pages_->SetPage("update");
        bar_->SetVisible(true);
    }
    RaiseGuarded(GameEventType::SwitchScene_SwitchToMainScene);
    FirebasePoint::GameInit();
}

void LoginViewMediator::OnUpdateLoadingProgress(int progress) {
    if (progress < 0) return;
    if (!PanelView) {
        // Without a view only the end of loading matters; lower values have nothing to update.
        if (progress >= 100) StartWithoutButton();
        return;
    }
    // Finds the first stage whose upper end is not below the progress: 40 gives text 7010304, 41
    // gives 7010305. Above 100 no stage is found and the text stays as it is.
    const auto stage = std::ranges::lower_bound(Stages, progress, {}, &Stage::upTo);
    if (stage != std::end(Stages)) {
        stageText_->SetText(Format(_rawLoadingDescString, CommonMethods::ClientString(stage->textId)));
    }
    _loadingProgress = progress;
    // At 100 the slide begins only when the bar's tween has ended, so the bar is seen to fill.
    // Lower values pass an empty delegate.
    bar_->TweenValue(progress, 0.1, progress >= 100 ? Bind(this, &LoginViewMediator::Switch2GameStart) : Delegate<>());
}

void LoginViewMediator::Switch2GameStart() {
    // A repeated report of 100 would otherwise begin the slide a second time.
    if (_isInLoading) return;
    UI::Root& root = UI::Root::Instance();
    // Moves the panel to the last place among the root's children.
    root.SetChildIndex(PanelView, root.ChildCount() - 1);
    _isInLoading = true;
    pages_->SetPage("start");
    // The target is negative for a window narrower than the background: at a width of 1920 it is
    // 1920 - 3462 = -1542, which puts the right end at 1920.
    UI::TweenX(background_, root.Width() - Total_Width, SlideSeconds)
        .WithEase(Ease::QuadInOut)
        .OnComplete(Bind(this, &LoginViewMediator::OnArrived));
    UI::Play(PanelView->GetTransition("slide"));
}

void LoginViewMediator::OnArrived() {
    // The window may have changed its size on the way, and may again.
    background_->SetX(UI::Root::Instance().Width() - Total_Width);
    // The tie to the centre is replaced by one to the right edge, set after the position is right,
    // so that later changes of size keep the right ends together.
    background_->GetRelations().Drop(UI::Edge::Centre);
    background_->GetRelations().Keep(UI::Edge::Right, *PanelView, UI::Edge::Right);

    startButton_->SetVisible(true);
    UI::Play(startButton_->GetTransition("appear"));
    // The heroine is loaded with low priority; if she has not arrived yet, nothing waves.
    LoginEffects::Wave(Child<UI::Graph>(HeroineHolder));
}

// After the same wait as the button's, by which the main scene has been shown.
void LoginViewMediator::StartWithoutButton() {
    TimeHelper::AddTimer(Bind(this, &LoginViewMediator::OnClickGameStartBtn), SlideSeconds, TimeUnit::Second, 1);
}

// Starting the modules usually closes the panel; nothing after it may touch the view.
void LoginViewMediator::OnClickGameStartBtn() {
    // Once accepted, further clicks do nothing. A refused click leaves the flag false, so the
    // player can try again.
    if (startAccepted_) return;
    startAccepted_ = proxy_->CanEnterGame();
    if (startAccepted_) {
        // Must come before the modules start the main music, or a late login reply could put the
        // login music over it.
        proxy_->OnGameEntered();
        StartModules();
        FirebasePoint::UserLogin(DeviceID::GetDeviceType());
    } else {
        RaiseGuarded(GameEventType::UICommon_ShowMiddleAlertTip, CommonMethods::ClientString(ClientTooOldTextId));
    }
    RaiseGuarded(GameEventType::MainView_ClearMouseClickTime);
    if (startAccepted_ && PlayerMatchInfo::ClothRewardID() > 0) RaiseGuarded(GameEventType::Match_GetFirstPassReward);
    AndroidPush::Instance().StartAndroidPush();
}

void LoginViewMediator::StartModules() {
    // The data comes first: entering the game below may already open the raffle, which was given
    // its data here.
    RaiseGuarded(GameEventType::Shop_InitShopData);
    RaiseGuarded(GameEventType::Task_InitTaskChapterData);
    RaiseGuarded(GameEventType::Raffle_InitRaffleData);
    RaiseGuarded(GameEventType::Ad_InitAdData);

    // The opening story closes the panel itself, once it covers the garden.
    if (TaskStorySource::GetCurrentTaskStoryId() != SysConfigDefine::FIRST_STORY_ID) {
        RaiseGuarded(GameEventType::LoginView_CloseLoginViewMediator);
        EnterGame();
    }

    WorldEntry::Instance().enterCharacterScene();
    RaiseGuarded(GameEventType::User_InitUserBaseData);
    RaiseGuarded(GameEventType::Furnish_InitFurnishRoomData);
    RaiseGuarded(GameEventType::Plant_InitPlantData);
    AudioManager::Instance().Play(AudioRes::MainBGM, /*loop=*/true);

    // Leaving the game in the middle of a level costs what losing it would.
    if (PlayerMatchInfo::IsEnteredInstanceSign()) {
        // The sign is reset after the charge, so one abandoned level is paid for once.
        RaiseGuarded(GameEventType::MainView_ReduceUserResource, ResourceType::Power, 1);
        RaiseGuarded(GameEventType::Match_ResetInstanceEnterSign);
    }
}

void LoginViewMediator::EnterGame() {
    // The count is stored before the checks below, so it also rises when no raffle is shown.
    const int entries = PlayerBaseInfo::NumberOfGameEntered() + 1;
    PlayerBaseInfo::SetEnterGameNumber(entries);
    // A story that the last run cut off has just begun again, and would play on behind the panel.
    if (!StorySource::StoryStoped()) return;
    // On the first entry the count is 0 + 1 = 1 and the raffle stays shut; from the second on it
    // opens within its period.
    if (entries > 1 && RafflePeriod::WithinPeriod()) RaiseGuarded(GameEventType::Raffle_BuildRaffleMediator);
}

}  // namespace Game::inline Module::inline User
