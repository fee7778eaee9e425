#pragma once

#include "Game/Scripts/CameraTools.h"
#include "Game/Scripts/Effects/Wiggle.h"

namespace Tavimor {

// The end of a room: a room raises FinalPanelCameraRenderer::OnShowFinalPanel, the child touches
// the button, and the next scene comes. The template UI/FinalPanel has all of it; a scene puts it
// beside what the child has made.
class FinalPanelCameraRenderer : public Component {
  SCENE(FinalPanelCameraRenderer, Component, _finalPanelUI, _praiseVoice, Show)

 public:
  static inline Event<> OnShowFinalPanel;
  void Show();  // and the patient on stage is cured

 protected:
  void OnEnabled() override { Hear(OnShowFinalPanel, {this, &FinalPanelCameraRenderer::Show}); }

 private:
  Ref<SceneObject> _finalPanelUI;
  std::string _praiseVoice;  // a line of the room's own
};

// Where the camera goes with the final panel, or before it, to show from near whom the room was
// about.
class LastView : public Component {
  SCENE(LastView, Component, _cameraModificator, _zoom, Show)

 public:
  void Show();

 protected:
  void OnEnabled() override {
    Hear(FinalPanelCameraRenderer::OnShowFinalPanel, {this, &LastView::Show});
  }

 private:
  Ref<CameraModificator> _cameraModificator;
  float _zoom = 0.66f;  // of the camera's size at the start
};

// Stands where the scene has put its FinalPanel, in units of the view however near the camera is:
// the star, and the coins that come before it. On a narrow screen it is smaller, and nearer.
class BesideTheWork : public Component {
  SCENE(BesideTheWork, Component, _scale)

 protected:
  void OnEnabled() override;
  void OnFrame() override;

 private:
  float _scale = 1;  // on a wide screen
  Vec2 _screen{0};   // for which it stands there
};

// Leaves for the next scene, or back to the last one if the room has set none.
class FinalPanelButton : public ShrinksWhenHeld<>, public IPointerClick {
  SCENE(FinalPanelButton, Component)

 protected:
  void OnPointerClick(PointerEvent&) override;
};

// Leaves for the next scene with the button beside it. No room uses it yet.
class FinalSceneButtonUI : public Component {
  SCENE(FinalSceneButtonUI, Component, SwitchScene)

 public:
  void SwitchScene();

 protected:
  void OnEnabled() override;
};

// A well-done panel in the world that pops up where it is wanted.
class FinalPanel : public Component {
  SCENE(FinalPanel, Component, _backPanel, _visualPanel, _animatorEffect)

 public:
  static inline Event<Vec3> ShowFinalPanel;
  void Show(Vec3 position);

 protected:
  void OnEnabled() override { Hear(ShowFinalPanel, {this, &FinalPanel::Show}); }
  void OnStarted() override;

 private:
  Maybe<Transform> _backPanel;
  Ref<Transform> _visualPanel;    // what pops up; the whole if there is none
  Ref<Animator> _animatorEffect;  // switched on once it has popped up
  Vec3 _defaultScale{1}, _scaleBack{1};
};

// A dark sheet over all that has a lower order; the template UI/Fade.
class FadePanel : public Component {
  SCENE(FadePanel, Component)

 public:
  Tween FadeBackground(int sortingLayerPanel, float alfa, float duration);
};

}  // namespace Tavimor
