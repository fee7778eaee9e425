#pragma once

namespace JXT {

// A choice among entries of which some come more often.
class WeightedRandom {
 public:
  // An index, each with the chance that its weight is of their sum; -1 if there are none.
  static int RandomW(const std::vector<float>& weights);
};

}  // namespace JXT
