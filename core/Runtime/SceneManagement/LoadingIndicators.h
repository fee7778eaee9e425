#pragma once

namespace JXT::SceneManagement {

// Show how far a scene change has come, on the loading picture or anywhere else. Each begins empty
// whenever it is switched on.
class LoadingProgress : public Component {
  SCENE(LoadingProgress, Component)

 protected:
  void OnEnabled() override;
  virtual void Show(float /*progress*/) {}  // 0 to 1
};

// The fill share of the image beside it.
class LoadingIndicator : public LoadingProgress {
  SCENE(LoadingIndicator, LoadingProgress)
  void Show(float progress) override;
};

// The text beside it: "25.0%". No room uses it yet.
class LoadingPercent : public LoadingProgress {
  SCENE(LoadingPercent, LoadingProgress)
  void Show(float progress) override;
};

// The share of its parent's width that its own rectangle spans.
class LoadingProgressRect : public LoadingProgress {
  SCENE(LoadingProgressRect, LoadingProgress)
  void Show(float progress) override;
};

// Lets the group beside it appear only when loading takes a moment, so that a quick scene change
// doesn't flicker.
class AppearLate : public Component {
  SCENE(AppearLate, Component, delay)

 private:
  void OnEnabled() override;

  float delay = 0.2f;  // seconds
};

}  // namespace JXT::SceneManagement
