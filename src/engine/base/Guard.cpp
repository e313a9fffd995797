/*
 * Turns a caught exception into text for the console; whatever does not derive from std::exception
 * gets one fixed text.
 */
#include "engine/base/Guard.h"

#include "engine/base/Console.h"

namespace Engine {

std::string DescribeException(const std::exception_ptr& exception) {
    try {
        std::rethrow_exception(exception);
    } catch (const std::exception& known) {
        return known.what();
    } catch (...) {
        return "Unknown exception";
    }
}

void ReportException(const std::exception_ptr& exception) {
    Console::Write(MessageType::Exception, DescribeException(exception));
}

}  // namespace Engine
