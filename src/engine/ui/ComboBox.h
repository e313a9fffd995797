#pragma once

#include <string>
#include <vector>

#include "engine/ui/Button.h"

namespace Engine::UI {

class Window;

/// A button that shows one of several texts, and opens a list of all of them. `OnChanged` tells of the player's choice,
/// never of one made by code. The list closes at a touch elsewhere, and goes with the box.
class ComboBox final : public Button {
public:
    ComboBox();
    ~ComboBox() override { DestroyNow(); }

    const std::vector<std::string>& Items() const { return items_; }
    /// Each text may have a value. The first is selected.
    void SetItems(std::vector<std::string> texts, std::vector<std::string> values = {});

    /// -1 = none.
    int SelectedIndex() const { return index_; }
    /// Shows that text as the title; `SetTitle` may put another in its place.
    void SetSelectedIndex(int index);
    /// That of the selected text; empty when there is none.
    std::string Value() const;
    void SetValue(const std::string& value);

    /// The component that opens, "ui://Package/Item": its child "list" gets a row for each text.
    void SetDropdownAddress(std::string address) { dropdownAddress_ = std::move(address); }
    bool IsOpen() const;

private:
    void OnDestroying() override;
    void OnClicked(const TouchContext& context) override;
    void Open();
    /// Keeps the open list beside the box, and closes it when that leaves the screen.
    void Follow();
    void Close();
    void RenderRow(int index, const Ref<Component>& row);
    void Choose(int index);

    std::vector<std::string> items_, values_;
    int index_ = -1;
    std::string dropdownAddress_;
    Ref<Window> dropdown_;
    std::int64_t closedInFrame_ = -1;
    bool touchClosedIt_ = false;
};

}  // namespace Engine::UI
