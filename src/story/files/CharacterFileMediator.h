#pragma once

#include <memory>
#include <vector>

#include "core/ui/FairyBase.h"
#include "core/ui/frames/PanelCommonBase.h"
#include "engine/ui/List.h"
#include "story/files/CharactorItemViews.h"

namespace Game {

class CharacterFileProxy;

/// The panel of the character files: one character's portrait, facts and pages, and a drawer with all characters.
/// `CharacterFileFacade` registers and removes it.
class CharacterFileMediator final : public FairyBase {
public:
    static constexpr const char* NAME = "CharacterFileMediator";

    CharacterFileMediator() : FairyBase(NAME) {}

    /// Opens the first file.
    void SetData() { SetDataComplete(); }

    std::string SetPackageName() const override { return "Panel_CharacterFile"; }
    std::string GetViewComponentName() const override { return NAME; }
    void GetMediatorData() override;
    void GetUIElement() override;
    void InitComplete() override;
    void OnDestoryView() override;

private:
    void SetDrawerOpen(bool open);
    void ShowCharacterList();
    void OnCharacterClick();
    void SwitchCurCharacterInfoData();
    /// Shows the selected page, which has then been seen.
    void SwitchHistoryInfo();
    void RefreshRedDots();

    Ref<CharacterFileProxy> proxy_;
    std::shared_ptr<const CharacterFileConfig> file_;  ///< the one shown
    Own<PanelCommonBase> frame_;
    Own<RedDotItem> drawerDot_;
    Ref<UI::Component> drawer_;
    Ref<UI::List> characterList_, pageList_;
    std::vector<Own<CharactorItemView>> characters_;
    std::vector<Own<CharactorStoryItemView>> pages_;
};

}  // namespace Game
