/*
 * Places a component's children as rows in lanes, recycles them through a pool and keeps track of
 * the selected one. Changes of size, layout or children clear placed_ and ask for a layout, and
 * the next PlaceRows sets every position anew. In a virtual list the same entry points work on
 * slots instead: the count is only stored, and rows are made and rendered by FillSlots. Rows leave
 * through PutInPool and come back through TakeRow, which makes a new one when the pool has none to
 * give.
 */
#include "engine/ui/List.h"

#include <algorithm>

#include "engine/base/Console.h"
#include "engine/ui/Button.h"
#include "engine/ui/Packages.h"

namespace Engine::UI {

void List::OnDestroying() {
    // Pooled rows have no parent, so they are not among the children and have to be disposed here.
    EmptyPool();
    Component::OnDestroying();
}

void List::SetRowAddress(std::string address) {
    // The right side is read after the exchange, so this compares the old address with the new
    // one. Only pooled rows go; rows already in the list stay.
    if (std::exchange(rowAddress_, std::move(address)) != rowAddress_) EmptyPool();
}

List::Row List::TakeRow() {
    while (!pool_.empty()) {
        const Row row = pool_.back();
        pool_.pop_back();
        // A row that was disposed or given a parent while it lay in the pool is dropped, and the
        // search goes on.
        if (row && !row->Parent()) return row;
    }
    const Ref<Widget> made = Packages::CreateAt(rowAddress_);
    if (made && made.As<Component>()) return made.As<Component>();
    // Something was made, but it is no component and cannot serve as a row.
    if (made) made->Dispose();
    Console::Error("The list \"{}\" cannot make a row of \"{}\"", Name(), rowAddress_);
    return nullptr;
}

void List::PutInPool(const Ref<Widget>& child) {
    const Row row = child.As<Component>();
    // A disposed list must not fill its pool again, as nothing would empty it afterwards.
    if (!row || IsDisposed()) return child->Dispose();
    if (selectedRow_ == child) selectedRow_ = nullptr;
    ShowSelected(child, false);
    row->RemoveFromParent();
    pool_.push_back(row);
}

bool List::RefusesRowsByHand() const {
    if (virtual_) Console::Error("The virtual list \"{}\" takes its rows by count only", Name());
    return virtual_ || IsDisposed();
}

List::Row List::AddRow() {
    if (RefusesRowsByHand()) return nullptr;
    const Row row = TakeRow();
    AddChild(row);
    return row;
}

void List::ReturnRow(const Row& row) {
    if (!RefusesRowsByHand() && ChildIndex(row) >= 0) PutInPool(row);
}

void List::ReturnAllRows() {
    SetItemCount(0);
}

void List::EmptyPool() {
    // The pool is already empty when the first row is disposed, so code run by that finds no row
    // to take.
    for (const Row& row : std::exchange(pool_, {})) {
        if (row && !row->Parent()) row->Dispose();
    }
}

void List::SetItemCount(int count) {
    count = std::max(count, 0);
    if (virtual_) {
        itemCount_ = count;
        if (selectedItem_ >= count) selectedItem_ = -1;
        // Makes FillSlots render every row in sight, even if the same slots stay in sight.
        placed_ = false;
        return LayOutNow();
    }
    // The last goes first, so that the pool gives them out again in their order.
    while (ChildCount() > count) PutInPool(ChildAt(ChildCount() - 1));
    while (ChildCount() < count && AddRow()) continue;
    // The bound is worked out anew for each item, since a renderer may add or remove rows.
    for (int item = 0; item < std::min(count, ChildCount()); ++item) Render(item, RowOf(item));
}

void List::Render(int item, const Row& row) {
    if (row) Guard([&] { renderer_(item, row); });
}

List::Row List::RowOf(int item) const {
    if (!virtual_) return ChildAt(item).As<Component>();
    for (int i = 0; i < std::ssize(slots_); ++i) {
        // In a looping list an item can stand in several slots at once; the first of them is
        // returned.
        if (ItemInSlot(firstSlot_ + i) == item) return slots_[i];
    }
    return nullptr;
}

int List::ItemOf(const Ref<Widget>& row) const {
    if (!virtual_) return ChildIndex(row);
    for (int i = 0; row && i < std::ssize(slots_); ++i) {
        if (slots_[i].Get() == row.Get()) return ItemInSlot(firstSlot_ + i);
    }
    return -1;
}

void List::SetLayout(const ListLayout& layout) {
    layout_ = layout;
    OnResized();
}

void List::SetColumns(int columns) {
    layout_.lanes = columns;
    OnResized();
}

void List::OnResized() {
    placed_ = false;
    RequestLayout();
}

void List::OnChildrenChanged() {
    // A virtual list adds and removes rows itself in FillSlots. Taking that for a change of layout
    // would render everything again after each scroll.
    if (!virtual_) OnResized();
}

void List::LayOutNow() {
    if (IsDisposed()) return;
    virtual_ ? MeasureSlots() : PlaceRows();
    // The order matters: the scroller needs the new extent to correct its position, and FillSlots
    // needs the corrected position to know which slots are in sight.
    if (const Ref<Scroller> scroller = GetScroller()) scroller->KeepBetweenEnds();
    if (virtual_) FillSlots();
}

Vec2 List::Extent() {
    virtual_ ? MeasureSlots() : PlaceRows();
    return extent_;
}

Vec2 List::PlaceOf(int item) {
    Extent();
    if (virtual_) return PlaceOfSlot(item);
    const Ref<Widget> row = ChildAt(item);
    return row ? row->Box().Position() : Vec2();
}

int List::LaneCount(float rowBreadth) const {
    if (layout_.lanes > 0) return layout_.lanes;
    const auto across = Across(layout_.direction);
    // One gap is added because n rows have only n - 1 gaps. With a width of 320, padding 10, gap 5
    // and rows 95 wide, 305 / 100 gives 3 lanes.
    const float room = (Size() - Padding() * 2 + layout_.gap).*across;
    return static_cast<int>(std::clamp(room / std::max(rowBreadth + layout_.gap.*across, 1.0f), 1.0f, 1000.0f));
}

Vec2 List::StartOf(Vec2 rows) const {
    Vec2 room = Size() - Padding() * 2 - rows;
    // What stands before the start could not be scrolled to.
    if (GetScroller()) room = {std::max(room.x, 0.0f), std::max(room.y, 0.0f)};
    return Padding() + room * layout_.alignment;
}

void List::Place(Widget& row, Vec2 corner) {
    // A position refers to the anchor point: a row 40 wide with its anchor at 0.5 and its corner
    // at 100 gets x = 120.
    row.SetPosition(corner + row.AnchorPoint() * row.Size());
}

void List::PlaceRows() {
    // Until something clears placed_, later calls leave the rows alone, so positions set by other
    // code last.
    if (std::exchange(placed_, true)) return;
    auto rows = Children();
    if (layout_.folds) std::erase_if(rows, [](const Ref<Widget>& row) { return !row->IsShownInParent(); });
    const auto along = Along(layout_.direction), across = Across(layout_.direction);
    // The first row stands for all when the lanes are counted by room.
    const int lanes = rows.empty() ? 1 : LaneCount(rows[0]->Size().*across);

    std::vector<Vec2> corners;
    Vec2 next, all;
    for (const Ref<Widget>& row : rows) {
        // A new line starts beyond the furthest end so far. In a vertical list with 2 lanes, a gap
        // of 4 and rows of 50 by 20, the corners are (0, 0), (54, 0) and (0, 24).
        if (!corners.empty() && std::ssize(corners) % lanes == 0) {
            next.*along = (all + layout_.gap).*along;
            next.*across = 0;
        }
        corners.push_back(next);
        const Vec2 end = next + row->Size();
        all = {std::max(all.x, end.x), std::max(all.y, end.y)};
        next.*across = (end + layout_.gap).*across;
    }

    extent_ = all + Padding() * 2;
    // The alignment depends on the total size, so rows can be placed only after all corners are
    // known.
    const Vec2 start = StartOf(all);
    for (std::size_t i = 0; i < rows.size(); ++i) {
        if (rows[i]) Place(*rows[i], start + corners[i]);
    }
}

float List::ScrollPosition() const {
    return GetScroller() ? GetScroller()->Position() : 0;
}

void List::SetScrollPosition(float position) {
    if (GetScroller()) GetScroller()->SetPosition(position);
}

void List::ScrollToItem(int item, bool asFirst) {
    if (item < 0 || item >= ItemCount() || !GetScroller()) return;
    // The padding is taken off the corner and added on both sides of the size, so that scrolling
    // to the first row also shows the padding before it.
    const Vec2 corner = PlaceOf(item) - Padding();
    const Vec2 size = (virtual_ ? rowSize_ : ChildAt(item)->Size()) + Padding() * 2;
    if (asFirst) return SetScrollPosition(corner.*Along(layout_.direction));
    GetScroller()->BringIntoView({corner.x, corner.y, size.x, size.y});
}

void List::ShowSelected(const Ref<Widget>& row, bool selected) {
    if (const Ref<Button> button = row.As<Button>()) button->SetSelected(selected);
}

int List::SelectedIndex() const {
    if (virtual_) return selectedItem_;
    // The game may have selected a button itself.
    for (int item = 0; item < ChildCount(); ++item) {
        const Ref<Button> button = ChildAt(item).As<Button>();
        // A button's own state decides; any other row is compared with the one remembered here.
        if (button ? button->IsSelected() : ChildAt(item) == selectedRow_) return item;
    }
    return -1;
}

void List::SetSelectedIndex(int item) {
    if (item < 0 || item >= ItemCount()) item = -1;
    selectedItem_ = item;
    selectedRow_ = ChildAt(item);
    // Goes through all rows, because a looping list can show the selected item more than once.
    for (const Ref<Widget>& row : Children()) ShowSelected(row, item >= 0 && ItemOf(row) == item);
}

void List::OnChildClicked(Widget& child) {
    const Row row = dynamic_cast<Component*>(&child);
    if (!row) return;
    if (selects_) SetSelectedIndex(ItemOf(row));
    rowClick_.Call(row);
}

}  // namespace Engine::UI
