#pragma once

namespace JXT {

// A choice among entries of which some come more often.
class WeightedRandom {
 public:
  // An index, each with the chance that its weight is of their sum; -1 if there are none.
  static int RandomW(const std::vector<float>& weights);

  // The same in two steps, for weights that are chosen from often.
  static std::vector<float> CalcLookups(const std::vector<float>& weights);  // rising to 1
  static int PrecalculatedRandomW(const std::vector<float>& lookups);
};

}  // namespace JXT
