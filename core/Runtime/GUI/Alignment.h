#pragma once

namespace JXT {

// Where something goes on one axis. The alignments of both axes mean, in this order: where it is,
// the first edge, the middle, the last edge, a share of the way from the middle to an edge.
template <class Side>
float AlignedPlace(Side side, float now, float first, float last, float offset) {
  const float middle = (first + last) / 2, half = std::abs(last - first) / 2;
  const std::array places{now, first + offset, middle + offset, last + offset,
                          middle + half * offset};
  return places.at(static_cast<size_t>(side));
}

// Puts its object at an edge or in the middle of what the camera shows.
class Alignment : public Component {
  SCENE(Alignment, Component, awakeApply, relative, vAlign, hAlign, xOffset, yOffset, SetAlignment,
        GetRelativePosition)

 public:
  enum class vAlignment { none, top, center, bottom, centerRelative };
  enum class hAlignment { none, left, center, right, centerRelative };

  void SetAlignment();
  // Takes the place where the object is now, relative to the middle.
  void GetRelativePosition();

 private:
  void OnCreated() override;
  void OnStarted() override;

  bool awakeApply = true;  // when it is created, else when it starts
  bool relative = false;   // both ways as centerRelative
  vAlignment vAlign = vAlignment::none;
  hAlignment hAlign = hAlignment::none;
  float xOffset = 0, yOffset = 0;  // units; centerRelative: shares of half the view
};

}  // namespace JXT
