#pragma once

#include <stdexcept>

namespace Game {

/// A design table is missing or its bytes make no sense. It travels to whoever asked for the table, and from there
/// to the engine's border, which writes it to the console.
class TableError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

}  // namespace Game
