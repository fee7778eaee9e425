#include "core/Runtime/Utils/WeightedRandom.h"

#include <numeric>

namespace JXT {

int WeightedRandom::RandomW(const std::vector<float>& weights) {
  return PrecalculatedRandomW(CalcLookups(weights));
}

std::vector<float> WeightedRandom::CalcLookups(const std::vector<float>& weights) {
  std::vector<float> lookups(weights.size());
  std::partial_sum(weights.begin(), weights.end(), lookups.begin());
  const float total = lookups.empty() ? 0 : lookups.back();
  for (float& sum : lookups) sum /= total;
  return lookups;
}

int WeightedRandom::PrecalculatedRandomW(const std::vector<float>& lookups) {
  if (lookups.empty()) return -1;
  const auto chosen = std::lower_bound(lookups.begin(), lookups.end() - 1, Random::Value());
  return static_cast<int>(chosen - lookups.begin());
}

}  // namespace JXT
