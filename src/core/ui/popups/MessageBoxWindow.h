#pragma once

#include <memory>
#include <string>

#include "core/ui/popups/ClosedWindows.h"
#include "core/ui/popups/ZoomingWindow.h"
#include "engine/ui/Button.h"
#include "engine/ui/Loader.h"

namespace Game {

struct RoomstoreConfig;

/// The common message box: a title, a text, one or two buttons and, for a purchase, the good. It gives at most one
/// answer. `PopupManager::ShowCommonBoxWindow` opens it, and it disposes itself when it has hidden.
class MessageBoxWindow final : public ZoomingWindow {
public:
    static constexpr const char* NAME = ClosedWindows::MessageBox;
    static constexpr const char* PACKAGE_NAME = "Item_Component";
    static constexpr float LEFT_MARGIN_COMMON = 235;

    /// When its "OK" pays, that waits for a press that is meant for it.
    explicit MessageBoxWindow(bool pays);

    /// The button texts "确定" and "取消" stand for the usual ones in the player's language.
    void SetData(int title, const std::string& content, bool hasCancel, Delegate<> confirmAc, Delegate<> cancelAc,
                 const std::string& confrimTxt, const std::string& cancleTxt,
                 const std::shared_ptr<const RoomstoreConfig>& ItemData);
    /// Drops both callbacks.
    void OnDestroy();

private:
    void PlaceButtons();
    void ShowItem(const RoomstoreConfig* item);
    void ShowTexts();
    void OnClickConfirmButton() { Answer(_confirmAc); }
    void OnClickCancelButton() { Answer(_cancelAc); }
    void OnClickCloseButton() { Answer({}); }
    void Answer(Delegate<> callback);
    void OnGone() override;

    Ref<UI::Text> _titleLabel, _content, _botTxt;
    Ref<UI::Button> _confirmButton, _cancelButton, _closeButton;
    Ref<UI::Controller> _panelControl;
    Ref<UI::Widget> _itemGroup;
    Ref<UI::Loader> _itemIcon;
    /// Makes room when there is both a text and a good.
    Ref<UI::Controller> itemControl_;
    Delegate<> _confirmAc, _cancelAc;
    bool _hasCancel = false;
    int _panelTitleId = 0;
    std::string _boxContent, ConfirmTxt, CancelTex;
};

}  // namespace Game
