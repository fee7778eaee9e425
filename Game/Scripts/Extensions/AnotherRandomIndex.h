#pragma once

namespace Tavimor {

// Any index of the list but the one that was drawn last, unless there is no other.
template <class List>
int AnotherRandomIndex(const List& list, int last) {
  if (list.size() < 2) return 0;
  const int index = Random::Range(0, static_cast<int>(list.size()) - 1);
  return index < last ? index : index + 1;
}

}  // namespace Tavimor
