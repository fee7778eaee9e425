#include "engine/base/Xml.h"

#include <pugixml.hpp>

namespace engine {
namespace {

XmlElement Read(const pugi::xml_node& node, int depth) {
  constexpr int kDeepest = 100;
  XmlElement element{node.name(), {}, {}};
  for (const auto& each : node.attributes()) element.attributes[each.name()] = each.value();
  for (const auto& child : node.children()) {
    if (child.type() == pugi::node_element && depth < kDeepest) {
      element.children.push_back(Read(child, depth + 1));
    }
  }
  return element;
}

}  // namespace

std::optional<XmlElement> ParseXml(std::string_view text) {
  pugi::xml_document document;
  if (!document.load_buffer(text.data(), text.size())) return std::nullopt;
  return Read(document.document_element(), 0);
}

}  // namespace engine
