#pragma once

namespace JXT {

// Zooms the camera beside it once, so that a screen of another shape than the scene was made for
// shows what matters.
class SmartAspectRatio : public Component {
  SCENE(SmartAspectRatio, Component, defaultAspectX, defaultAspectY, aspects)

 public:
  // For screens of the ratio x:y and wider ones: 0 keeps the height of the view, 2 its width, 1
  // goes half the way.
  struct Aspect {
    int x = 16, y = 9;
    float type = 0;
    RECORD(Aspect, x, y, type)
  };

  static float SizeForAspect(float size, float aspect, float fraction, float defaultAspect);

 private:
  int StartOrder() const override { return -1100; }  // before all that looks at the camera's view
  void OnCreated() override;

  int defaultAspectX = 16, defaultAspectY = 9;
  std::vector<Aspect> aspects{{13, 6, 1},  {37, 18, 1}, {18, 9, 1}, {16, 9, 0},
                              {17, 10, 2}, {16, 10, 2}, {3, 2, 1},  {4, 3, 1}};  // widest first
};

}  // namespace JXT
