/*
 * Fills one window for several kinds of plant tips. OnInit sets the fixed texts and the close
 * button, while SetData picks the page for each use and adds the level and crop for a level-up.
 */
#include "plant/windows/FieldIntroWindow.h"

#include "core/ui/CommonMethods.h"
#include "core/ui/UIManager.h"
#include "engine/ui/Ui.h"
#include "plant/PlantPackage.h"
#include "plant/PlantProxy.h"

namespace Game {
namespace {

constexpr int TitleText = 7010248, FieldsText = 7010249, LevelText = 7010250, LevelUpText = 7010269;

}  // namespace

FieldIntroWindow::FieldIntroWindow() {
    SetContent(UIManager::Instance().CreateUIPanel("FieldIntroWindow", PlantPackage));
}

void FieldIntroWindow::OnInit() {
    RequireChild<UI::Text>(Content(), "m_title")->SetText(CommonMethods::ClientString(TitleText));
    RequireChild<UI::Text>(Content(), "m_desc")
        ->SetText(CommonMethods::ClientString(FieldsText) + "\n" + CommonMethods::ClientString(LevelText));
    RequireChild(Content(), "m_closeBtn")->OnClick().Set(Bind(this, &FieldIntroWindow::Hide));
}

void FieldIntroWindow::SetData(PlantTipsType type) {
    // The enum's value is the page index, so its order has to match the pages of the controller.
    Content()->GetController("m_type")->SetPage(static_cast<int>(type));
    if (type != PlantTipsType::LevelUpTips) return;
    // Read at the call, so the new level must already be stored in the proxy.
    const int level = PlantProxy::Find()->PlantLevel;
    RequireChild<UI::Text>(Content(), "m_tips")->SetText(Format(CommonMethods::ClientString(LevelUpText), level));
    RequireChild<UI::Loader>(Content(), "ripe")->SetAddress(CropIcon(level));
}

}  // namespace Game
