#pragma once

#include <any>

namespace JXT {

// Through it a scene leaves a value for a later one: under a key, until it is removed or the
// program ends. A value is read as the type that it was stored as; objects of a scene are stored as
// Ref. A shared record can also be read as const, or as one of its bases.
class BufferManager {
 public:
  template <class T>
  static void SetVar(std::string_view key, T value) {
    static_assert(!std::is_pointer_v<T>, "store a std::string, a Ref or a shared record");
    if constexpr (kShared<T>) {
      buffer[std::string(key)] = SharedRecord{value, [record = value.get()] { throw record; }};
    } else {
      buffer[std::string(key)] = std::move(value);
    }
  }

  // `defVar` if there is nothing under the key, none, or something else than a T.
  template <class T>
  static T GetVar(std::string_view key, T defVar = T()) {
    auto at = buffer.find(std::string(key));
    const std::optional<T> value = at == buffer.end() ? std::nullopt : As<T>(at->second);
    if (!value) return defVar;
    if constexpr (requires { *value == nullptr; }) {
      if (*value == nullptr) return defVar;
    }
    return *value;
  }

  static void RemoveVar(std::string_view key) { buffer.erase(std::string(key)); }

 private:
  template <class T>
  static constexpr bool kShared = requires { typename T::weak_type; };

  // Only a catch clause can convert a pointer whose type has been forgotten.
  struct SharedRecord {
    std::shared_ptr<const void> owner;
    std::function<void()> throwPointer;
  };

  template <class T>
  static std::optional<T> As(const std::any& stored) {
    if constexpr (kShared<T>) {
      const auto* shared = std::any_cast<SharedRecord>(&stored);
      try {
        if (shared) shared->throwPointer();
      } catch (typename T::element_type* record) {
        return T(shared->owner, record);
      } catch (...) {  // a record of another kind
      }
    } else if (const T* value = std::any_cast<T>(&stored)) {
      return *value;
    }
    return std::nullopt;
  }

  static inline std::unordered_map<std::string, std::any> buffer;
};

}  // namespace JXT
