#pragma once

#include "Game/Scripts/FingerTip/IHavePrompt.h"

// What scenes bind their buttons and events to.

namespace Tavimor {

// Ends a level for a child that has stopped playing. Whoever counts the child's steps starts it
// anew at each of them.
class AutoCompletionController : public Component {
  SCENE(AutoCompletionController, Component, m_gameplayFinished, m_transitionDelay, StartTimer,
        StopTimer, StopAutoComplete, FinishScene)

 public:
  Event<> m_gameplayFinished;

  void StartTimer();
  void StopTimer() { m_timer.Cancel(); }
  void StopAutoComplete();  // for good
  void FinishScene() { m_gameplayFinished(); }

 protected:
  void OnDisabled() override { StopTimer(); }

 private:
  float m_transitionDelay = 40;  // seconds, also while the game is paused
  bool m_isFinished = false;
  DelayHandle m_timer;
};

// Lets any event ask for the finger on its object, and send it away.
class ShowPromptHelper : public Component, public IHavePrompt {
  SCENE(ShowPromptHelper, Component, ShowPrompt, StopPrompt)

 public:
  void ShowPrompt() { StartPrompt(*this); }
  void StopPrompt() { StopShowPrompt(); }
};

// Opens a web page; no other link. No room uses it yet.
class URLTranslator : public Component {
  SCENE(URLTranslator, Component, _urlLink, OpenURL)

 public:
  void OpenURL();

 private:
  std::string _urlLink;
};

// Zooms the main camera in and out, nearer to its aim by a share in each frame.
// No room uses it yet.
class CameraZoom : public Component {
  SCENE(CameraZoom, Component, _speed, _targetOrthographicSize, _currentPosition, StartZoom,
        ResetZoom, SetPosition)

 public:
  void StartZoom() { _currentZoom = _targetOrthographicSize; }
  void ResetZoom();  // back to the whole scene
  void SetPosition() { _camera->transform().SetPosition(_currentPosition); }  // to the detail

 protected:
  void OnStarted() override;
  void OnLateFrame() override;

 private:
  float _speed = 0.1f;  // the share, 0 to 1
  float _targetOrthographicSize = 5, _startOrthographicSize = 5;
  Vec3 _currentPosition{0, 0, -10};
  std::optional<float> _currentZoom;  // the aim, from the first zoom on
  Ref<Camera> _camera;
};

// For developers: Space lets all voices race to their end, until it is pressed again.
// No room uses it yet.
class VoiceSkip : public Component {
  SCENE(VoiceSkip, Component)

 protected:
  void OnFrame() override;

 private:
  bool m_Skip = false;
};

}  // namespace Tavimor
