#pragma once

#include <string>
#include <vector>

namespace Engine {

/// One frame of a call stack; line and column are 0 where they are not known.
struct StackFrame {
    std::string function;
    int line = 0;
    int column = 0;
};

/// The caller's stack, innermost first, without `skip` frames. Empty where the platform keeps none.
std::vector<StackFrame> CaptureCallStack(int skip = 0);

/// A symbol or type name as it is written in the code.
std::string ReadableName(const char* mangled);

}  // namespace Engine
