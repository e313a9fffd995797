#pragma once

#include <optional>
#include <string_view>

#include "engine/assets/NodeReader.h"

namespace ContentBuild {

/// The root element. None, with a problem in the report, when the text is not well-formed.
std::optional<Engine::DataNode> ReadXml(std::string_view text, Engine::DataReport& report);
/// The other way; comments and the order of text and children are lost.
std::string WriteXml(const Engine::DataNode& node);

}  // namespace ContentBuild
