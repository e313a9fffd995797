#include "tutorial/overlay/StepTarget.h"

#include <vector>

#include "config/SystemTables.h"
#include "core/ui/FairyBase.h"
#include "core/ui/UIManager.h"
#include "engine/text/ParseInteger.h"
#include "engine/ui/Root.h"
#include "match/MatchInput.h"
#include "match/MatchUtils.h"
#include "plant/PlantHelper.h"

namespace Game {
namespace {

/// The holes for the board are drawn with cells of this size.
constexpr float DrawnCellSize = 104;

std::vector<int> Numbers(const std::vector<std::string>& entries) {
    std::vector<int> numbers;
    for (const std::string& entry : entries) numbers.push_back(ParseInteger(entry).value_or(0));
    return numbers;
}

Vec2 CentreOf(Cell cell) {
    return UI::WorldToRoot(MatchUtils::CentreOf(cell)).value_or(Vec2());
}

/// The panel or window that holds it.
Ref<UI::Widget> ViewOf(Ref<UI::Widget> widget) {
    while (widget->Parent() && widget->Parent()->Parent()) widget = widget->Parent();
    return widget;
}

}  // namespace

StepTarget::StepTarget(const GuideConfig& step) : isInWindow_(!step.uiName.empty()) {
    const TutorialType type{step.highlightType};
    const bool hasPair = step.highlightPos.size() == 2;
    if (PointsAtInterface(type) && hasPair) {
        panelName = step.highlightPos[0];
        widgetName = step.highlightPos[1];
    } else if (PointsAtInterface(type) && GestureType{step.type} != GestureType::ClickSolidArea) {
        cornerField_ = step.groupId;
    } else if (type == TutorialType::Match && hasPair) {
        const std::vector<int> corner = Numbers(step.highlightPos);
        cornerCell_ = {corner[0], corner[1]};
    }

    const std::vector<int> at = Numbers(step.gesturePos);
    if (GestureType{step.type} != GestureType::FingerSlide) {
        if (type == TutorialType::Match && at.size() >= 2) firstCell = {at[0], at[1]};
    } else if (at.size() == 2) {
        _firstFieldId = at[0];
        _secondFieldId = at[1];
    } else if (at.size() == 4) {
        firstCell = {at[0], at[1]};
        secondCell = {at[2], at[3]};
    }
}

Ref<UI::Widget> StepTarget::FindWidget() const {
    if (cornerField_ != 0) return PlantHelper::FieldComponent(cornerField_);
    if (isInWindow_) {
        const Ref<UI::Window> window = UIManager::Instance().GetWindowByName(panelName);
        return window && window->Content() ? window->Content()->Child(widgetName) : nullptr;
    }
    const auto panel = Facade::Instance().RetrieveMediator(panelName).As<FairyBase>();
    return panel ? panel->GetUIWidgetByName(widgetName) : nullptr;
}

StepTarget::Presence StepTarget::GetPresence() const {
    if (cornerCell_) return MatchInput::Instance() ? Presence::Reachable : Presence::Missing;
    if (cornerField_ == 0 && panelName.empty()) return Presence::Reachable;

    const Ref<UI::Widget> widget = FindWidget();
    if (!widget || !widget->IsOnScreen()) return Presence::Missing;
    UI::Root& root = UI::Root::Instance();
    const Vec2 centre = widget->LocalToRoot(widget->Size() / 2);
    if (!root.Box().Contains(centre)) return Presence::Missing;
    const Ref<UI::Widget> top = root.ObjectAt(root.LocalToGlobal(centre));
    const bool isFree = !top || ViewOf(top) == ViewOf(widget) || ViewOf(top)->Name() == "BeginnerTutorialMediator";
    return isFree ? Presence::Reachable : Presence::Covered;
}

Rect StepTarget::GetHighlightPosition(Vec2 shapeSize) const {
    Vec2 corner, size = shapeSize;
    if (cornerCell_) {
        const Vec2 centre = CentreOf(*cornerCell_);
        const float cellSize = CentreOf(*cornerCell_ + Cell{0, 1}).x - centre.x;
        corner = centre - Vec2{cellSize, cellSize} / 2;
        size = shapeSize * (cellSize / DrawnCellSize);
    } else if (cornerField_ != 0) {
        corner = PlantHelper::GetLogicScreenPos(cornerField_);
    } else if (const Ref<UI::Widget> widget = FindWidget()) {
        corner = widget->LocalToRoot({});
        if (widget->Size() != Vec2()) size = widget->LocalToRoot(widget->Size()) - corner;
    }
    return {corner.x, corner.y, size.x, size.y};
}

StepTarget::Aim StepTarget::GetAim(Vec2 shapeSize) const {
    const Rect hole = GetHighlightPosition(shapeSize);
    if (_firstFieldId != -1) return {hole, PlantHelper::FieldPos(_firstFieldId), PlantHelper::FieldPos(_secondFieldId)};
    if (firstCell.IsOnBoard()) return {hole, CentreOf(firstCell), CentreOf(secondCell)};
    return {hole, hole.Centre(), hole.Centre()};
}

}  // namespace Game
