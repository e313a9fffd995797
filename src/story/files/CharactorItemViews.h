#pragma once

#include "core/ui/FairyItemBase.h"
#include "core/ui/reddot/RedDotItem.h"

namespace Game {

struct CharacterFileConfig;

/// A row of the character files' panel, which owns it and says when its red dot shows.
class DottedRow : public FairyItemBase {
public:
    void SetRedDotVisible(bool visible) { redDot_->SetRedDotVisible(visible); }

    void GetUIElement() override { redDot_->SetComponent(Child<UI::Component>("m_reddot")); }
    void OnDestory() override { redDot_->OnDestoryComponent(); }

private:
    Own<RedDotItem> redDot_ = MakeOwn<RedDotItem>();
};

/// A character in the drawer; greyed and untouchable while the file is locked.
class CharactorItemView final : public DottedRow {
public:
    /// Once it has its component.
    void SetData(const CharacterFileConfig& config, bool unlocked);
};

/// The button of one page of a file.
class CharactorStoryItemView final : public DottedRow {
public:
    /// Once it has its component.
    void SetData(int page);
};

}  // namespace Game
