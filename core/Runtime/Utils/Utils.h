#pragma once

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
template <class List, class Predicate>
const auto& GetRandomElement(const List& list, Predicate&& fits) {
  return list[GetRandomIndex(list, fits)];
}
template <class List>
const auto& GetRandomElement(const List& list) {
  return GetRandomElement(list, [](const auto&) { return true; });
}
template <class E>
E GetRandomEnum() {
  return static_cast<E>(GetRandomElement(EnumValues<E>()).value);
}

// --- Texts ---

std::string LowerCase(std::string_view text);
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
