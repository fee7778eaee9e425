#pragma once

namespace Tavimor {

// A panel that grows into view and shrinks away, and tells when it has.
class MiniGamePanel : public Component {
  SCENE(MiniGamePanel, Component, _scaleOnShow, _scaleOnHide, _durationShow, _durationHide, _back,
        MiniGamePanelShow, MiniGamePanelHide, Show, Hide)

 public:
  Event<> MiniGamePanelShow;  // it is open
  Event<> MiniGamePanelHide;  // it is closed; its object is switched off after this

  void Show();
  void Hide();

 private:
  void Shown() { MiniGamePanelShow(); }
  void Hidden();

  Vec2 _scaleOnShow{1}, _scaleOnHide{0};
  float _durationShow = 0.3f, _durationHide = 0.3f;
  Maybe<SceneObject> _back;  // what lies behind it while it is open
  Tween _scaling;
};

}  // namespace Tavimor
