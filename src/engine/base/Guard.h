#pragma once

#include <exception>
#include <string>

namespace Engine {

std::string DescribeException(const std::exception_ptr& exception);
/// Writes one console message of type Exception.
void ReportException(const std::exception_ptr& exception);

/// Runs game code at a border of the engine: an exception is reported and answers `false`, and the game goes on.
template <class Function>
bool Guard(Function&& function) {
    try {
        function();
        return true;
    } catch (...) {
        ReportException(std::current_exception());
        return false;
    }
}

}  // namespace Engine
