#pragma once

#include <memory>
#include <vector>

#include "engine/base/Fields.h"

namespace Game::inline Module::inline UserSystem {

/// The base of the 22 records that each make up one save file. Their member names are the keys in the files and in
/// the upload: renaming one, even to mend its spelling, loses what players have saved under it.
struct UserData {};

/// A list of records that modules change in place while a store holds them.
template <class T>
using RecordList = std::vector<std::shared_ptr<T>>;

/// A list that a module and a store hold together.
template <class T>
using SharedList = std::shared_ptr<std::vector<T>>;

}  // namespace Game::inline Module::inline UserSystem
