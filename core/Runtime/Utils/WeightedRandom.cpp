#include "core/Runtime/Utils/WeightedRandom.h"

#include <numeric>

namespace JXT {

int WeightedRandom::RandomW(const std::vector<float>& weights) {
  float left = Random::Value() * std::accumulate(weights.begin(), weights.end(), 0.0f);
  const int last = static_cast<int>(weights.size()) - 1;
  for (int i = 0; i < last; ++i) {
    left -= weights[static_cast<size_t>(i)];
    if (left <= 0) return i;
  }
  return last;
}

}  // namespace JXT
