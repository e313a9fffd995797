#pragma once

#include <string>
#include <vector>

/// The system's web browser.
namespace Engine::Browser {

/// Only a well-formed https address is opened. False, with a console line, for any other and when the system refuses.
/// With the virtual clock nothing leaves the process.
bool Open(const std::string& address);

/// What has been opened in this run, for tests.
const std::vector<std::string>& Opened();

}  // namespace Engine::Browser
