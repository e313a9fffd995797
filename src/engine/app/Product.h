#pragma once

#include <string>

/// What this program is called and which version it is, as the build says.
namespace Engine::Product {

std::string Name();
/// Dotted numbers.
std::string Version();

}  // namespace Engine::Product
