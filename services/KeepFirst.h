#pragma once

// For a component of a scene that is to last for the whole run, once: the first of its class
// survives every scene change, and one that comes with a later visit of the scene switches itself
// off. The answer is the first one.
template <class T>
T& KeepFirst(T& component) {
  static Ref<T> first;
  if (first) {
    component.SetEnabled(false);
  } else {
    first = component;
    component.object().KeepForever();
  }
  return *first;
}
