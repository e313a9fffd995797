/*
 * Runs a list whose rows exist only for the slots in sight. MeasureSlots derives lanes, extent and
 * start from the item count and the one row size; SlotsInSight turns the scroll position into a
 * range of slots, and FillSlots moves rows into that range and renders them. Measuring has to come
 * before filling, as LayOutNow does it, while scrolling only fills. In a looping list slots run on
 * in both directions, and ItemInSlot folds them back to items.
 */
#include <algorithm>
#include <cmath>
#include <numeric>

#include "engine/ui/List.h"

namespace Engine::UI {
namespace {

/// Far more than a screen can show: rows without a size must not use up the memory.
constexpr int MostSlots = 1000;

/// From one row's corner to the next one's.
Vec2 PitchOf(Vec2 rowSize, Vec2 gap) {
    // At least 1, because SlotsInSight divides by it.
    return {std::max(rowSize.x + gap.x, 1.0f), std::max(rowSize.y + gap.y, 1.0f)};
}

}  // namespace

void List::MakeVirtual() {
    if (virtual_ || IsDisposed()) return;
    // Has to come before virtual_ is set: after that, a count of 0 would only be stored and the
    // existing rows would stay children.
    ReturnAllRows();
    if (const Row sample = TakeRow()) {
        rowSize_ = sample->Size();
        pool_.push_back(sample);
    }
    MakeScrolling(layout_.direction);
    virtual_ = true;
    selectedItem_ = -1;
}

void List::MakeLooping() {
    MakeVirtual();
    if (!std::exchange(looping_, true)) Refresh();
}

void List::MeasureSlots() {
    const auto along = Along(layout_.direction), across = Across(layout_.direction);
    lanes_ = LaneCount(rowSize_.*across);
    Vec2 count;
    count.*across = static_cast<float>(looping_ ? lanes_ : std::min(lanes_, itemCount_));
    // A round ends where the first item stands in the first lane again.
    count.*along = static_cast<float>(looping_ ? itemCount_ / std::gcd(itemCount_, lanes_)
                                               : itemCount_ / lanes_ + (itemCount_ % lanes_ > 0));

    const Vec2 withLastGaps = count * PitchOf(rowSize_, layout_.gap);
    const Vec2 all = itemCount_ > 0 ? withLastGaps - layout_.gap : Vec2();
    extent_ = all + Padding() * 2;
    start_ = StartOf(all);
    if (looping_) start_.*along = Padding().*along;
    // A round keeps the gap after its last line, since the first line follows there.
    if (GetScroller()) GetScroller()->round_ = looping_ ? withLastGaps.*along : 0;
}

Vec2 List::PlaceOfSlot(int slot) const {
    // Works for slots below 0 too: with 3 lanes, slot -1 is in lane 2, and (-1 - 2) / 3 puts it on
    // line -1.
    const int lane = (slot % lanes_ + lanes_) % lanes_;
    Vec2 cell;
    cell.*Across(layout_.direction) = static_cast<float>(lane);
    cell.*Along(layout_.direction) = static_cast<float>((slot - lane) / lanes_);
    return start_ + cell * PitchOf(rowSize_, layout_.gap);
}

int List::ItemInSlot(int slot) const {
    if (!looping_ || itemCount_ == 0) return slot;
    // Of 5 items, slot -1 shows item 4 and slot 5 shows item 0.
    return slot % itemCount_ + (slot % itemCount_ < 0 ? itemCount_ : 0);
}

std::pair<int, int> List::SlotsInSight() const {
    if (itemCount_ == 0) return {};
    const auto along = Along(layout_.direction);
    const double pitch = PitchOf(rowSize_, layout_.gap).*along, from = double{ScrollPosition()} - start_.*along;
    const auto slotOf = [&](double line) {
        constexpr double Farthest = 1e9;
        // Clamped while still a double, because converting a value beyond the range of int is
        // undefined.
        return static_cast<int>(std::clamp(line * lanes_, looping_ ? -Farthest : 0, looping_ ? Farthest : itemCount_));
    };
    const int first = slotOf(std::floor((from + layout_.gap.*along) / pitch));
    return {first, std::clamp(slotOf(std::ceil((from + Size().*along) / pitch)) - first, 0, MostSlots)};
}

void List::OnScrolled() {
    if (virtual_) FillSlots();
}

void List::FillSlots() {
    if (IsDisposed()) return;
    const bool rendersAll = !std::exchange(placed_, true);
    const auto [first, count] = SlotsInSight();
    if (!rendersAll && first == firstSlot_ && count == std::ssize(slots_)) return;

    std::vector<Row> slots(count), spare;
    for (int i = 0; i < std::ssize(slots_); ++i) {
        if (!slots_[i]) continue;
        // A row still in sight keeps its slot: when the first slot goes from 4 to 6, the row at
        // index 3 moves to index 1. The others become spare.
        const int index = firstSlot_ + i - first;
        (index >= 0 && index < count ? slots[index] : spare.emplace_back()) = slots_[i];
    }

    std::vector<std::pair<int, Row>> toRender;
    for (int i = 0; i < count; ++i) {
        Row& row = slots[i];
        // A row that stayed in sight already shows its item.
        if (row && !rendersAll) continue;
        if (!row && spare.empty()) spare.push_back(TakeRow());
        if (!row) {
            row = spare.back();
            spare.pop_back();
        }
        if (!row) break;
        if (row->Parent() != this) AddChild(row);
        Place(*row, PlaceOfSlot(first + i));
        toRender.emplace_back(first + i, row);
    }
    // Spare rows are used before the pool is asked, and only what is left over goes back.
    for (const Row& row : spare) PutInPool(row);
    for (int i = 0; i < count; ++i) SetChildIndex(slots[i], i);
    slots_ = std::move(slots);
    firstSlot_ = first;

    // Only now does the game run. It may scroll the list or fill it anew, and those calls render for themselves.
    for (const auto& [slot, row] : toRender) {
        const int index = slot - firstSlot_, item = ItemInSlot(slot);
        // Skips a row that a nested call has pooled or moved to another slot.
        if (index < 0 || index >= std::ssize(slots_) || slots_[index] != row) continue;
        if (selects_ || selectedItem_ >= 0) ShowSelected(row, item == selectedItem_);
        Render(item, row);
    }
}

}  // namespace Engine::UI
