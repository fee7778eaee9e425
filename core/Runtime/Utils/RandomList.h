#pragma once

#include "core/Runtime/Utils/Utils.h"

namespace JXT::Utility {

// Hands out its elements in a shuffled order, over and over. It shuffles anew when it has grown or
// shrunk by two or more.
template <class T>
class RandomList : public std::vector<T> {
 public:
  using std::vector<T>::vector;
  explicit RandomList(size_t capacity = 0) { this->reserve(capacity); }
  RandomList(std::vector<T> from) : std::vector<T>(std::move(from)) {}

  T Get() {
    const int count = static_cast<int>(this->size());
    if (count == 0) return T();
    if (std::abs(count - last_shuffled) >= 2) {
      Utils::ShuffleThis(*this);
      last_shuffled = count;
      index = 0;
    }
    index = (index + 1) % count;
    return (*this)[static_cast<size_t>(index)];
  }
  void ForceShuffle() { last_shuffled = -3; }

 private:
  int last_shuffled = -3;
  int index = 0;  // of the element handed out last
};

}  // namespace JXT::Utility
