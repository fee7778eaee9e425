#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

struct XmlElement {
  std::string name;
  std::map<std::string, std::string> attributes;
  std::vector<XmlElement> children;
};

// The topmost element; none for text that is not XML.
std::optional<XmlElement> ParseXml(std::string_view text);

}  // namespace engine
