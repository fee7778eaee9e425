#pragma once

#include "core/Runtime/Utils/Utils.h"

// Small things that rooms do with lists and with what the camera sees. A list that is answered
// is a new one.
namespace Extensions {

using JXT::Utils::Shuffle;

template <class T>
std::vector<T> Except(std::vector<T> list, const std::vector<T>& without) {
  std::erase_if(list, [&](const T& each) { return std::ranges::count(without, each) > 0; });
  return list;
}
template <class T>
std::vector<T> Except(std::vector<T> list, const std::type_identity_t<T>& without) {
  std::erase(list, without);
  return list;
}
template <class T>
std::vector<T> ClearNulls(std::vector<T> list) {
  for (size_t left = std::erase(list, nullptr); left > 0; --left) Log("NULLL");
  return list;
}
template <class T>
std::vector<T> Flip(std::vector<T> list) {
  std::ranges::reverse(list);
  return list;
}
// T() if there is none.
template <class T>
T RandomOne(const std::vector<T>& list) {
  return list.empty() ? T() : JXT::Utils::GetRandomElement(list);
}
// Takes it out of the list, which must not be empty.
template <class T>
T TakeRandom(std::vector<T>& list) {
  const T& drawn = JXT::Utils::GetRandomElement(list);
  T taken = drawn;
  list.erase(list.begin() + (&drawn - list.data()));
  return taken;
}

int GetNumberFromName(std::string_view name);  // 12 of "Slot (12)"; 0 if there is none

void SetOrderInLayer(const SceneObject& object, int delta);  // lifts all its sprites by so much
bool IsVisible(const Transform& point);  // strictly inside the main camera's view
bool IsFullyVisible(const SpriteRenderer& sprite, const Camera& camera);
// Whether an interface element lies where the finger is, or was last.
inline bool IsPointerOverUIObject() { return bool(InterfaceAt(Fingers::Position())); }

// Whether any finger that is down is over one.
inline bool IsPointerOverUI() {
  return std::ranges::any_of(
      Fingers::All(), [](const FingerState& finger) { return bool(InterfaceAt(finger.position)); });
}

}  // namespace Extensions

namespace Fennik {

// In an order of chance.
template <class T>
std::vector<T> Randomize(std::vector<T> source) {
  return JXT::Utils::Shuffle(std::move(source));
}
// The same with one of them last, once.
template <class T>
std::vector<T> Randomize(std::vector<T> source, const std::type_identity_t<T>& doLast) {
  std::vector<T> order = Randomize(Extensions::Except(std::move(source), doLast));
  order.push_back(doLast);
  return order;
}
// Each of them once, and at the end those of `doLast` as they are.
template <class T>
std::vector<T> Randomize(std::vector<T> source, const std::vector<T>& doLast) {
  std::vector<T> order;
  for (const T& each : Randomize(Extensions::Except(std::move(source), doLast))) {
    if (std::ranges::count(order, each) == 0) order.push_back(each);
  }
  order.insert(order.end(), doLast.begin(), doLast.end());
  return order;
}

}  // namespace Fennik

namespace AdvancedRandom {

// Between the two, or between their negatives: never near 0.
inline float Range(float externalInterval, float excludediInterval) {
  const float side = JXT::Utils::RandomBool() ? 1.0f : -1.0f;
  return side * Random::Range(excludediInterval, externalInterval);
}

}  // namespace AdvancedRandom
