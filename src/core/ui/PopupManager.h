#pragma once

#include <any>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <variant>

#include "core/events/Subscriptions.h"
#include "core/ui/popups/PopupKinds.h"
#include "engine/ui/Window.h"

namespace Game {

/// A window that has just been made for a request.
struct Popup {
    Ref<UI::Window> window;
    /// Hands it the request's data, at the kind's step `SetData`.
    Delegate<> setData = {};
    /// Lets it release listeners, timers and rows when it has left the stage, before it is disposed.
    Delegate<> teardown = {};
};

template <class... Args>
using PopupMaker = std::function<Popup(const Args&...)>;

/// What a window wants to find again when it is opened the next time.
using ParameterTable = std::map<std::string, std::variant<std::int64_t, double, std::string>>;

/// Opens the common popups, each kind at most once: a request for an open kind is dropped. A window hides itself; when
/// it has left the stage the manager tears it down and disposes it. One for the run, set up and ended with the UI.
///
/// The windows belong to the features, which supply their makers when their modules register:
///
///     PopupManager::Instance().SetMaker(Popups::PowerAlert, [](ResourceType type) {
///         const auto window = MakeWindow<PowerAlertWindow>();
///         return Popup{window, Bind(window, &PowerAlertWindow::SetWindowData, type),
///                      Bind(window, &PowerAlertWindow::OnDestroy)};
///     });
class PopupManager : public Singleton<PopupManager> {
public:
    PopupManager();

    /// Installs the window hooks and listens for the events that open popups.
    void Init();
    /// Open windows stay.
    void Destory();

    /// An empty maker withdraws it. A request for a kind without one opens nothing and writes a console line.
    template <class... Args>
    void SetMaker(const PopupKind<Args...>& kind, std::type_identity_t<PopupMaker<Args...>> maker) {
        slots_[&kind].maker = std::move(maker);
    }
    /// The kind's open window, also while it is hiding.
    Ref<UI::Window> WindowOf(const PopupRule& kind) const;
    /// The popup that was opened in place of the settings window, while it is open.
    Ref<UI::Window> SecondaryPopupWindow() const { return secondaryPopupWindow_; }

    /// Shows any window as a popup of the root, without a slot. `addClose` has no effect.
    static void AddPopUp(const Ref<UI::Window>& window, bool modal, bool addClose, bool center);

    void ShowCommonBoxWindow(int title, const std::string& content, bool hasCancel, Delegate<> confirmAc = {},
                             Delegate<> cancelAc = {}, std::shared_ptr<const RoomstoreConfig> itemData = {},
                             bool pays = false);
    /// Replaces the open tip at once; an empty text is ignored.
    void ShowMiddleAlertTip(const std::string& tips, float stayTime = 1);
    void ShowRewardWinodw(const std::vector<RewardItem>& data, RewardShowType showType, Vec3 animStartPos,
                          Delegate<> onClose);
    void CloseCollectRewardWindow();
    void ShowClohteGetWindow(AddClothesWinodwFrom from, int clotheId);
    void ShowSceneSwitchWindow(bool needClickClose, const std::string& iconPath);
    /// Also writes the caller's stack to the console as an error.
    void ShowIAPAlterWindow(int title, int desc, int okBtnTitle, Delegate<> onClickOkBtn);
    void ShowWinStreakWindow();

    // Kept in memory only, and shared with the window.
    void UIRecord(const std::string& windowName, std::shared_ptr<ParameterTable> param);
    std::shared_ptr<ParameterTable> GetUITimer(const std::string& windowName) const;

private:
    struct Slot {
        std::any maker;  // the `PopupMaker` of the kind's arguments
        Popup open;
    };

    template <class... Args>
    void Open(const PopupKind<Args...>& kind, const std::type_identity_t<Args>&... args);
    template <class... Args>
    void OpenOn(GameEvent<Args...> event, const PopupKind<Args...>& kind);
    void Present(const PopupRule& kind, const Popup& popup);
    void RunStep(PopupStep step, const Popup& popup);
    void Close(const PopupRule* kind);

    std::map<const PopupRule*, Slot> slots_;
    Ref<UI::Window> secondaryPopupWindow_;
    std::map<std::string, std::shared_ptr<ParameterTable>> _uiTiemrDic;
    Subscriptions subscriptions_;
};

}  // namespace Game
