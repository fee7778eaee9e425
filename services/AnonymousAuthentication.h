#pragma once

#include "engine/device/Clients.h"

// Signs in, without a name, a player whom a campaign has brought. It tries until that succeeds,
// after ever longer pauses, and outlives its scene.
class AnonymousAuthentication : public Component {
  SCENE(AnonymousAuthentication, Component, _errorPanel, TryRelogin)

 public:
  static inline Event<> OnSuccessfullyAuthentication;
  static bool HasSucceeded() { return succeeded; }

  void Login();  // does nothing while an answer is awaited
  void TryRelogin() { _first->Login(); }

 private:
  void OnCreated() override;
  void OnStarted() override;
  void OnAnswered(SignInResult result);
  void StartMainGame(bool success);
  void ShowError(bool shown);

  static constexpr float kFirstPause = 2, kLongestPause = 60;
  static inline bool succeeded = false;

  Ref<SceneObject> _errorPanel;         // shown while it fails; goes with its scene
  Ref<AnonymousAuthentication> _first;  // which does the work; this one, or one of an earlier visit
  bool _asking = false;
  float _pause = kFirstPause;  // before the next try, in real seconds
  DelayHandle _retry;
};
