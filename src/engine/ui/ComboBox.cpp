#include "engine/ui/ComboBox.h"

#include <algorithm>
#include <limits>

#include "engine/base/Clock.h"
#include "engine/base/Console.h"
#include "engine/ui/List.h"
#include "engine/ui/Packages.h"
#include "engine/ui/Root.h"
#include "engine/ui/Timers.h"

namespace Engine::UI {

ComboBox::ComboBox() {
    // A touch on the open box closes the list as any other does, and its click must not open it again.
    OnTouchBegin().Set(Bind(this, [this] { touchClosedIt_ = closedInFrame_ == Clock::Frame(); }));
}

void ComboBox::OnDestroying() {
    Close();
    Button::OnDestroying();
}

void ComboBox::SetItems(std::vector<std::string> texts, std::vector<std::string> values) {
    Close();
    items_ = std::move(texts);
    values_ = std::move(values);
    SetSelectedIndex(0);
}

void ComboBox::SetSelectedIndex(int index) {
    index_ = index >= 0 && index < std::ssize(items_) ? index : -1;
    SetTitle(index_ < 0 ? std::string() : items_[index_]);
}

std::string ComboBox::Value() const {
    return index_ >= 0 && index_ < std::ssize(values_) ? values_[index_] : std::string();
}

void ComboBox::SetValue(const std::string& value) {
    const auto found = std::ranges::find(values_, value);
    SetSelectedIndex(found == values_.end() ? -1 : static_cast<int>(found - values_.begin()));
}

bool ComboBox::IsOpen() const {
    return static_cast<bool>(dropdown_);
}

void ComboBox::OnClicked(const TouchContext& context) {
    Button::OnClicked(context);
    const bool hasJustClosed = std::exchange(touchClosedIt_, false) && context.finger != TouchContext::NoFinger;
    IsOpen() || hasJustClosed ? Close() : Open();
}

void ComboBox::Open() {
    if (items_.empty() || !IsOnScreen()) return;
    const Ref<Widget> made = Packages::CreateAt(dropdownAddress_);
    const Ref<Component> view = made.As<Component>();
    const Ref<List> list = view ? view->Child<List>("list") : nullptr;
    if (!list) {
        if (made) made->Dispose();
        return Console::Error("The combo box \"{}\" finds no list in \"{}\"", Name(), dropdownAddress_);
    }

    view->SetWidth(Width());
    list->SetRenderer(Bind(this, &ComboBox::RenderRow));
    list->OnRowClick().Set(Bind(this, [this, list](const List::Row& row) { Choose(list->ItemOf(row)); }));
    list->SetItemCount(static_cast<int>(items_.size()));
    // It is authored at its greatest height.
    view->SetHeight(view->Height() - std::max(list->Height() - list->Extent().y, 0.0f));
    list->SetSelectedIndex(index_);
    list->ScrollToItem(index_);

    const Ref<Window> window = dropdown_ = Make<Window>();
    window->SetName("Dropdown");
    window->SetSortingOrder(std::numeric_limits<int>::max());
    window->SetContent(view);
    window->RemovedFromStage().Add(Bind(this, &ComboBox::Close));
    Follow();
    Timers::Every(0, Bind(this, &ComboBox::Follow));
    SetSelected(true);
    window->ShowAsPopup();
}

void ComboBox::Follow() {
    if (!dropdown_ || !IsOnScreen()) return Close();
    const Vec2 top = LocalToRoot({}), below = LocalToRoot({0, Height()});
    const Rect room = Root::Instance().SafeArea();
    const bool fitsBelow = below.y + dropdown_->Height() <= room.y + room.height;
    dropdown_->SetPosition({top.x, fitsBelow ? below.y : std::max(top.y - dropdown_->Height(), room.y)});
}

void ComboBox::Close() {
    const Ref<Window> window = std::exchange(dropdown_, nullptr);
    if (!window) return;
    closedInFrame_ = Clock::Frame();
    Timers::Remove(Bind(this, &ComboBox::Follow));
    SetSelected(false);
    window->Dispose();
}

void ComboBox::RenderRow(int index, const Ref<Component>& row) {
    row->SetWidth(row->Parent()->Width() - 2 * row->Parent()->Padding().x);
    if (const Ref<Label> label = row.As<Label>()) label->SetTitle(items_[index]);
}

void ComboBox::Choose(int index) {
    Close();
    if (index == index_) return;
    SetSelectedIndex(index);
    OnChanged().Call();
}

}  // namespace Engine::UI
