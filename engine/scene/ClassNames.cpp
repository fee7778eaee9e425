#include "engine/scene/ClassNames.h"

#include <algorithm>

#include "engine/base/Resources.h"

namespace engine {
namespace {

using Types = std::vector<const TypeInfo*>;

// The classes that share the last word of a name.
const Types& Namesakes(std::string_view written) {
  static const auto byName = [] {
    std::map<std::string, Types, std::less<>> index{{"", {}}};
    Types all = TypeInfo::All();
    std::ranges::sort(all, {}, &TypeInfo::fullName);
    for (const TypeInfo* type : all) index[type->name].push_back(type);
    return index;
  }();
  const auto found = byName.find(written.substr(written.rfind('.') + 1));
  return found == byName.end() ? byName.at("") : found->second;
}

const std::vector<std::string>& Common() {
  static const auto common = [] {
    std::vector<std::string> listed;
    if (const auto json = Resources::ReadJson("CommonNamespaces")) {
      ReadValue(SceneValue(*json, nullptr, "", "CommonNamespaces.json"), listed);
    }
    listed.insert(listed.begin(), "engine");
    return listed;
  }();
  return common;
}

// Whether the written name leads to the class from within a namespace.
bool Reaches(std::string_view from, std::string_view written, const TypeInfo& type) {
  if (!type.IsCalled(written)) return false;
  const std::string_view full = type.fullName;
  if (full.size() == written.size()) return from == "Global";
  return from == full || from == full.substr(0, full.size() - written.size() - 1);
}

std::string Listed(const Types& types) {
  std::string list;
  for (const TypeInfo* type : types) {
    list += Join(list.empty() ? "" : ", ", type->fullName == type->name ? "Global." : "",
                 type->fullName);
  }
  return list;
}

}  // namespace

const TypeInfo* ClassNames::ByFullName(std::string_view fullName) {
  const Types& types = Namesakes(fullName);
  const auto found = std::ranges::find(types, fullName, &TypeInfo::fullName);
  return found == types.end() ? nullptr : *found;
}

const TypeInfo* ClassNames::Find(std::string_view written, std::string& whyNot) const {
  if (written.find('.') != std::string_view::npos) {
    constexpr std::string_view kGlobal = "Global.";
    const size_t begin = written.starts_with(kGlobal) ? kGlobal.size() : 0;
    if (const TypeInfo* type = ByFullName(written.substr(begin))) return type;
  }
  const Types& namesakes = Namesakes(written);
  Types own;
  for (const TypeInfo* type : namesakes) {
    const auto reaches = [&](const std::string& from) { return Reaches(from, written, *type); };
    if (std::ranges::any_of(_used, reaches)) own.push_back(type);
  }
  if (own.size() == 1) return own[0];
  if (own.size() > 1) {
    whyNot = Join(written, " is ambiguous: ", Listed(own));
    return nullptr;
  }
  for (const std::string& from : Common()) {
    for (const TypeInfo* type : namesakes) {
      if (Reaches(from, written, *type)) return type;
    }
  }
  whyNot = Join("there is no component ", written);
  if (!namesakes.empty()) whyNot += " in what the file is \"using\"; there is " + Listed(namesakes);
  return nullptr;
}

}  // namespace engine
