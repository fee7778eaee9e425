#include "core/Runtime/HiddenMenu/HiddenMenuExtension.h"

#include "core/Runtime/Services/CatchedException.h"

namespace JXT::Utility {
namespace {

std::vector<HiddenMenuExtension>& Entries() {
  static std::vector<HiddenMenuExtension> entries;
  return entries;
}

}  // namespace

HiddenMenuExtension::HiddenMenuExtension(Kind kind, std::string name, Method method, int priority)
    : _kind(kind), _name(std::move(name)), _method(method), _priority(priority) {
  auto& entries = Entries();
  entries.insert(
      std::find_if(entries.begin(), entries.end(),
                   [&](const HiddenMenuExtension& each) { return each._priority < priority; }),
      *this);
}

template <class F>
void HiddenMenuExtension::ForAll(Kind kind, F&& run) {
  for (const HiddenMenuExtension& each : Entries()) {
    if (each._kind != kind) continue;
    try {
      run(each._method);
    } catch (...) {
      CatchedException::Log(
          Join("Hidden menu attach ", EnumName(kind), " extension failed. Target: ", each._name));
    }
  }
}

void HiddenMenuExtension::RunAll(Kind kind, std::string& text) {
  ForAll(kind, [&](const Method& method) {
    std::string longer = text;
    std::get<Write>(method)(longer);
    text = std::move(longer);
  });
}

void HiddenMenuExtension::RunAll(Kind kind, const std::function<RectTransform&()>& parent) {
  ForAll(kind, [&](const Method& method) { std::get<Add>(method)(parent()); });
}

void HiddenMenuExtension::RunAll(Kind kind) {
  ForAll(kind, [](const Method& method) { std::get<Call>(method)(); });
}

}  // namespace JXT::Utility
