#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

// The names of an enumeration's values, as they are written in the code.
struct EnumNames {
  struct Name {
    int value;
    std::string text;
  };
  std::vector<Name> names;  // ascending by value

  // Takes them out of the text that the compiler has for a template over the values 0, 1, 2, …
  static EnumNames Parse(std::string_view function);
};

// Values above this are not found by name; an enumeration with larger ones specialises it.
template <class E>
constexpr int kLargestEnumValue = 127;

template <class E, E... Values>
std::string_view EnumSignature() {
  return __PRETTY_FUNCTION__;
}

template <class E>
const std::vector<EnumNames::Name>& EnumValues() {
  static const EnumNames all = [] {
    auto signature = []<int... I>(std::integer_sequence<int, I...>) {
      return EnumSignature<E, static_cast<E>(I)...>();
    };
    return EnumNames::Parse(signature(std::make_integer_sequence<int, kLargestEnumValue<E> + 1>()));
  }();
  return all.names;
}

// Empty for a number that has no name.
template <class E>
std::string EnumName(E value) {
  for (const auto& each : EnumValues<E>()) {
    if (each.value == static_cast<int>(value)) return each.text;
  }
  return {};
}

template <class E>
std::optional<E> EnumFromName(std::string_view name) {
  for (const auto& each : EnumValues<E>()) {
    if (each.text == name) return static_cast<E>(each.value);
  }
  return std::nullopt;
}

}  // namespace engine
