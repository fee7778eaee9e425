#pragma once

#include "engine/base/Texts.h"
#include "engine/interface/Canvas.h"

namespace JXT::Utils {

// --- Time stamps and identity, in the stored settings ---

void SetCurrentTimeToPref(std::string_view key);
// Whether more than this has passed since the stored time; `defVal` if no time is stored.
bool HasTimePassed(std::string_view key, std::chrono::duration<double> delay, bool defVal = true);
inline bool HasTimePassed(std::string_view key, int days, bool defVal = true) {
  return HasTimePassed(key, std::chrono::days(days), defVal);
}
std::string GetUID();  // of this installation, made on first use
std::string Md5Sum(std::string_view text);

// --- Chance ---

inline bool RandomBool() { return Random::Value() > 0.5f; }

template <class List>
void ShuffleThis(List& list) {
  for (int n = static_cast<int>(std::size(list)); n > 1; --n) {
    std::swap(list[static_cast<size_t>(n - 1)], list[static_cast<size_t>(Random::Range(0, n))]);
  }
}
template <class List>
List Shuffle(List copy) {
  ShuffleThis(copy);
  return copy;
}

// The first element that fits, from a random one on; that random one if none does.
template <class List, class Predicate>
size_t GetRandomIndex(const List& list, Predicate&& fits) {
  const size_t count = std::size(list);
  if (count == 0) throw std::invalid_argument("Get Random Element from empty list");
  const auto start = static_cast<size_t>(Random::Range(0, static_cast<int>(count)));
  for (size_t i = 0; i < count; ++i) {
    if (fits(list[(start + i) % count])) return (start + i) % count;
  }
  return start;
}
template <std::ranges::range List, class Predicate>
const auto& GetRandomElement(const List& list, Predicate&& fits) {
  return list[GetRandomIndex(list, fits)];
}
template <class List>
const auto& GetRandomElement(const List& list) {
  return GetRandomElement(list, [](const auto&) { return true; });
}
// The first that `converter` makes something of, from a random child on; none if there is none.
template <class Converter>
auto GetRandomElement(const Transform& container, Converter&& converter) {
  const auto children = container.object().children();
  decltype(converter(children[0]->transform())) found{};
  if (children.empty()) return found;
  GetRandomIndex(children,
                 [&](SceneObject* child) { return bool(found = converter(child->transform())); });
  return found;
}
template <class E>
E GetRandomEnum() {
  return static_cast<E>(GetRandomElement(EnumValues<E>()).value);
}

// --- Texts ---

std::string_view Trimmed(std::string_view text);  // without blanks at its ends
bool EqualIgnoringCase(std::string_view a, std::string_view b);
// The value of that name, in any case.
template <class E>
E ToEnum(std::string_view text, E defaultValue = E()) {
  for (const auto& each : EnumValues<E>()) {
    if (EqualIgnoringCase(each.text, text)) return static_cast<E>(each.value);
  }
  return defaultValue;
}
std::string UnencodeHtml(std::string_view text);  // without its numeric character references
template <class E>
void Add(std::set<std::string>& names, E value) {
  names.emplace(EnumName(value));
}

// For the log: a line for each element, after its index.
template <class Sequence>
std::string EnumerableToString(const Sequence& sequence) {
  std::string text;
  size_t index = 0;
  for (const auto& each : sequence) {
    if constexpr (requires { each.second; }) {
      text += Join(index++, ":\t[", each.first, ", ", each.second, "]\n");
    } else {
      text += Join(index++, ":\t", each, "\n");
    }
  }
  return text;
}
// The same below their number; the values of a map stand after their keys.
template <class List>
std::string ConvertToString(const List& list) {
  std::string text = Join("Length = ", std::size(list), "\n");
  if constexpr (requires { typename List::mapped_type; }) {
    for (const auto& [key, value] : list) text += Join(key, ":\t", value, "\n");
    return text;
  } else {
    return text + EnumerableToString(list);
  }
}

// --- Calculations and pictures ---

// How fast to go to cover the distance in that time.
inline float CalcMultiplier(float current, float target, float duration) {
  return duration == 0 ? 0 : std::abs(target - current) / duration;
}
// Where the screen's shape lies between the two: 0 at the narrower, 1 at the wider.
float GetAspectDelta(float min_aspect = 4.0f / 3, float max_aspect = 16.0f / 9);

// Fades the group in real time, and shows or hides its object unless told otherwise.
Routine FadeAction(Ref<CanvasGroup> group, float target, float duration,
                   Action<> callback = nullptr, bool toggle_object = true);

}  // namespace JXT::Utils
