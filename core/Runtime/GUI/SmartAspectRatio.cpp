#include "core/Runtime/GUI/SmartAspectRatio.h"

namespace JXT {

void SmartAspectRatio::OnCreated() {
  Destroy(*this);
  const Vec2 screen = Screen::Size();
  const bool lying = screen.y < screen.x;
  const float usual = static_cast<float>(lying ? defaultAspectX : defaultAspectY) /
                      static_cast<float>(lying ? defaultAspectY : defaultAspectX);
  const float ratio = lying ? screen.x / screen.y : screen.y / screen.x;
  if (std::abs(ratio - usual) < 1e-5f) return;

  // Two decimals of each: the screen's are rounded, the table's are cut.
  const int hundredths = static_cast<int>(std::nearbyint(ratio * 100));
  const auto found = std::find_if(aspects.begin(), aspects.end(), [&](const Aspect& each) {
    return each.y > 0 && hundredths >= each.x * 100 / each.y;
  });
  if (found == aspects.end() || found->type == 0) return;
  Camera& camera = *Get<Camera>();
  camera.SetSize(SizeForAspect(camera.size(), camera.aspect(), found->type, usual));
}

float SmartAspectRatio::SizeForAspect(float size, float aspect, float fraction,
                                      float defaultAspect) {
  return defaultAspect * size / (aspect + (1 - fraction * 0.5f) * (defaultAspect - aspect));
}

}  // namespace JXT
