#pragma once

namespace Tavimor {

// Stays as large on the screen as it was at its start, however close the camera comes.
class KeepSizeOnScreen : public Component {
  SCENE(KeepSizeOnScreen, Component)

  void OnStarted() override { _scaleBySize = transform().localScale() / Camera::Main()->size(); }
  void OnLateFrame() override { transform().SetLocalScale(_scaleBySize * Camera::Main()->size()); }

  Vec3 _scaleBySize{1};
};

}  // namespace Tavimor
