#pragma once

#include <any>

namespace JXT {

// Through it a scene leaves a value for a later one: under a key, until it is removed or the
// program ends. A value is read as the type that it was stored as; objects of a scene are stored as
// Ref.
class BufferManager {
 public:
  template <class T>
  static void SetVar(std::string_view key, T value) {
    static_assert(!std::is_pointer_v<T>, "store a std::string, a Ref or a shared record");
    buffer[std::string(key)] = std::move(value);
  }

  // `defVar` if there is nothing under the key, none, or something else than a T.
  template <class T>
  static T GetVar(std::string_view key, T defVar = T()) {
    auto at = buffer.find(std::string(key));
    const T* value = at == buffer.end() ? nullptr : std::any_cast<T>(&at->second);
    if (!value) return defVar;
    if constexpr (requires { *value == nullptr; }) {
      if (*value == nullptr) return defVar;
    }
    return *value;
  }

  static void RemoveVar(std::string_view key) { buffer.erase(std::string(key)); }

 private:
  static inline std::unordered_map<std::string, std::any> buffer;
};

}  // namespace JXT
