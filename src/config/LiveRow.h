#pragma once

#include <memory>
#include <utility>

namespace Game {

/// A row of a translated table for whoever keeps it over a change of language: it always reads as the row that the
/// table has now.
template <class Manager>
class LiveRow {
public:
    using Pointer = std::shared_ptr<const typename Manager::Row>;

    LiveRow() = default;
    LiveRow(Pointer row) : row_(std::move(row)) {}

    explicit operator bool() const { return row_ != nullptr; }
    Pointer operator->() const { return *this; }
    operator Pointer() const {
        Pointer current = row_ ? Manager::Instance().GetConfigByID(row_->id) : nullptr;
        return current ? current : row_;
    }

private:
    Pointer row_;
};

}  // namespace Game
