/*
 * Collects the names of the functions on the native stack and turns mangled names into readable
 * ones.
 */
#include "engine/base/CallStack.h"

#include <cxxabi.h>
#include <dlfcn.h>
#if __has_include(<execinfo.h>)
#include <execinfo.h>
#endif

#include <cstdlib>
#include <memory>

namespace Engine {

std::vector<StackFrame> CaptureCallStack([[maybe_unused]] int skip) {
    std::vector<StackFrame> frames;
#if __has_include(<execinfo.h>)
    constexpr int MaxFrames = 24;
    void* addresses[MaxFrames];
    const int count = backtrace(addresses, MaxFrames);
    // One more than `skip`, since the first address lies in this function itself.
    for (int i = skip + 1; i < count; ++i) {
        Dl_info info{};
        // Frames without a known symbol are left out, so neighbours in the result need not have
        // called each other directly.
        if (dladdr(addresses[i], &info) && info.dli_sname) frames.push_back({ReadableName(info.dli_sname)});
    }
#endif
    return frames;
}

std::string ReadableName(const char* mangled) {
    const std::unique_ptr<char, decltype(&std::free)> name(abi::__cxa_demangle(mangled, nullptr, nullptr, nullptr),
                                                           &std::free);
    // Names that are not mangled, such as `main`, yield null and are returned as they came.
    return name ? name.get() : mangled;
}

}  // namespace Engine
