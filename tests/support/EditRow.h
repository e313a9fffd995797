#pragma once

#include <functional>
#include <memory>

namespace Game {

/// Changes a row for this run, as faulty content from an update would.
template <class Manager>
void EditRow(int id, const std::function<void(typename Manager::Row&)>& edit) {
    auto row = std::make_shared<typename Manager::Row>(*Manager::Instance().GetConfigByID(id));
    edit(*row);
    const_cast<typename Manager::RowMap&>(Manager::Instance().TableDataDict()).insert_or_assign(id, row);
}

}  // namespace Game
