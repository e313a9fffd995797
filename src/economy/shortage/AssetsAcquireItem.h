#pragma once

#include <string>

#include "core/defines/SysPathDefine.h"
#include "core/ui/FairyItemBase.h"
#include "engine/ui/Button.h"

namespace Game {

/// One way to come by a resource. Pictures are named as in "Item_Component".
struct AcquireWay {
    std::string _acquireName = {};  ///< on the button
    std::string _resName = {};      ///< the icon
    std::string _resName1 = {};     ///< a larger one, shown instead
    std::string _nbrStr = {};       ///< under the icon; `_exchangeCount` is filled into it
    int _exchangeCount = 0;
    int _acquirelimit = 0;  ///< times a day
    bool _isAdExchange = false;
    bool isUnlocked = true;
    bool pays = false;  ///< at a press on the button
    Delegate<> action = {};
};

/// A card that offers an `AcquireWay`, in the resource window and in the power popup, which own it. Each `SetData`
/// starts from the authored card.
class AssetsAcquireItem final : public FairyItemBase {
public:
    static constexpr const char* IconRootPath = SysPathDefine::MAIN_RES_PATH;

    void SetData(AcquireWay way);
    /// A price in place of the button's title; `icon` is an address.
    void SetButton(const std::string& icon, const std::string& title);
    void SetButton(const std::string& icon, int cost) { SetButton(icon, "x" + std::to_string(cost)); }
    Ref<UI::Button> ExecuteBtn() const { return Child<UI::Button>("m_btn"); }

    void InitComplete() override;
    void OnDestory() override;

private:
    void ShowIconsAndNumbers();
    void ShowButton();

    AcquireWay way_;
};

}  // namespace Game
