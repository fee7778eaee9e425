#pragma once

namespace JXT {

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
