/*
 * Keeps a target's id, number and tick flag, and writes them into its row as an icon, a text and
 * an optional tick image.
 */
#include "match/level/screen/MatchTargetViewItem.h"

#include "engine/ui/Loader.h"
#include "engine/ui/Text.h"
#include "match/level/screen/ScreenParts.h"

namespace Game {

void MatchTargetViewItem::SetData(int itemId, int needNum, bool bShowTickImg) {
    _itemId = itemId;
    _needNum = needNum;
    _isShowTickImg = bShowTickImg;
    SetDataComplete();
}

void MatchTargetViewItem::InitComplete() {
    // The tick is looked up and tested because a row may come without one.
    if (const auto tick = _viewItem->Child("m_tickImg")) tick->SetVisible(_isShowTickImg);
    Child<UI::Loader>("m_targetItemLoader")->SetAddress(ScreenParts::ElementIcon(_itemId));
    Child<UI::Text>("m_leftNum")->SetText(std::to_string(_needNum));
}

}  // namespace Game
