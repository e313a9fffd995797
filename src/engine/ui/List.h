#pragma once

#include <string>
#include <vector>

#include "engine/ui/Component.h"
#include "engine/ui/Scroller.h"

namespace Engine::UI {

/// How a list places its rows.
struct ListLayout {
    Direction direction = Direction::Vertical;
    /// Rows side by side: the columns of a vertical list, the lines of a horizontal one. 0 = as many as fit.
    int lanes = 1;
    Vec2 gap;            ///< between columns and between lines
    Vec2 alignment;      ///< of rows that don't fill the list: 0 = left or top, 1 = right or bottom
    bool folds = false;  ///< hidden rows leave no gap
};

/// A component whose children are rows, which it places itself and keeps in a pool while they are not needed. Row n
/// shows item n, but in a virtual list only the rows in sight exist. Pooled rows are disposed with the list.
class List final : public Component {
public:
    using Row = Ref<Component>;

    List() { SetSolid(true); }
    ~List() override { DestroyNow(); }

    /// The component that new rows are made of, "ui://Package/Item".
    void SetRowAddress(std::string address);

    // Rows by hand; not for a virtual list. A row from the pool has the state and handlers of its last use.

    /// From the pool, or a new one. None, with a console line, when none can be made.
    Row AddRow();
    /// Back to the pool.
    void ReturnRow(const Row& row);
    void ReturnAllRows();
    /// Disposes the rows in the pool.
    void EmptyPool();

    // Rows by count.

    /// Fills the row that shows an item. Rows are used again and again, so it sets handlers and never adds them.
    void SetRenderer(Delegate<int, Row> renderer) { renderer_ = std::move(renderer); }
    int ItemCount() const { return virtual_ ? itemCount_ : ChildCount(); }
    /// Renders every row inside the call, in order. Existing rows are used from the first on.
    void SetItemCount(int count);
    void Refresh() { SetItemCount(ItemCount()); }

    /// From now on it scrolls, and renders rows as they come into sight. All have the size of a new row.
    void MakeVirtual();
    /// A virtual list in which the first item follows the last.
    void MakeLooping();

    /// None for an item that a virtual list has out of sight.
    Row RowOf(int item) const;
    /// -1 for what is no row of this list.
    int ItemOf(const Ref<Widget>& row) const;

    // Layout.

    const ListLayout& Layout() const { return layout_; }
    void SetLayout(const ListLayout& layout);
    int Columns() const { return layout_.lanes; }
    void SetColumns(int columns);
    float LineGap() const { return layout_.gap.y; }
    /// Otherwise rows get their places at the end of a frame in which some came, went, hid or changed their size.
    /// Between such changes code may move them.
    void LayOutNow();
    /// Of all rows, with the padding.
    Vec2 Extent() override;
    /// The top left corner of an item's row, whether that exists or not; in a looping list, within the first round.
    Vec2 PlaceOf(int item);

    // Scrolling; a list that was not authored to scroll stays at 0.

    float ScrollPosition() const;
    void SetScrollPosition(float position);
    /// At once, and as little as is needed unless the row is to be the first in sight.
    void ScrollToItem(int item, bool asFirst = false);

    // Selection. The selected row is a selected button, if it is one.

    /// -1 = none.
    int SelectedIndex() const;
    /// Tells nobody.
    void SetSelectedIndex(int item);
    /// Whether a click selects a row.
    void SetSelects(bool selects) { selects_ = selects; }
    /// After the selection has changed, and before the row's own click handlers.
    HandlerList<Row>& OnRowClick() { return rowClick_; }

private:
    void OnDestroying() override;
    void OnResized() override;
    void OnChildResized(Widget&) override { OnChildrenChanged(); }
    void OnChildrenChanged() override;
    void OnChildClicked(Widget& child) override;
    void OnScrolled() override;
    void OnLayout() override { LayOutNow(); }

    Row TakeRow();
    void PutInPool(const Ref<Widget>& child);
    bool RefusesRowsByHand() const;
    static void ShowSelected(const Ref<Widget>& row, bool selected);
    void Render(int item, const Row& row);
    int LaneCount(float rowBreadth) const;
    /// Where rows of this total size begin.
    Vec2 StartOf(Vec2 rows) const;
    static void Place(Widget& row, Vec2 corner);
    void PlaceRows();

    // ListVirtual.cpp. A slot is a place for a row; those of a looping list go on past the last item.
    void MeasureSlots();
    /// The first, and how many.
    std::pair<int, int> SlotsInSight() const;
    /// Renders the rows that have come into sight, or all when they are not `placed_`.
    void FillSlots();
    int ItemInSlot(int slot) const;
    Vec2 PlaceOfSlot(int slot) const;

    std::string rowAddress_;
    std::vector<Row> pool_;
    Delegate<int, Row> renderer_;
    HandlerList<Row> rowClick_;
    ListLayout layout_;
    Vec2 extent_;
    Ref<Widget> selectedRow_;
    bool selects_ = true, placed_ = false;

    bool virtual_ = false, looping_ = false;
    std::vector<Row> slots_;  // those in sight
    int itemCount_ = 0, selectedItem_ = -1;
    int firstSlot_ = 0, lanes_ = 1;
    Vec2 rowSize_, start_;
};

}  // namespace Engine::UI
