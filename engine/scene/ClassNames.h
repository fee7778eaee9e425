#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/SceneData.h"

namespace engine {

// What the name of a class means in one file of scene data. It is looked for in the namespaces that
// the file names, then in the engine and in those of Resources/CommonNamespaces.json, in their
// order, and nowhere else: so a class of the same name in another room changes nothing.
class ClassNames {
 public:
  ClassNames() = default;
  // Namespaces, or single classes by their full names; "Global" is what stands in no namespace.
  explicit ClassNames(std::vector<std::string> used) : _used(std::move(used)) {}

  // None if no class is meant, or several; `whyNot` then names the candidates.
  const TypeInfo* Find(std::string_view written, std::string& whyNot) const;
  static const TypeInfo* ByFullName(std::string_view fullName);

 private:
  std::vector<std::string> _used;
};

}  // namespace engine
