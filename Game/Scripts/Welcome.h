#pragma once

// The cast before the hospital, as its children: one after another waves, and whoever is touched
// waves back.
class Welcome : public Component {
  SCENE(Welcome, Component, _pause)

 private:
  void OnStarted() override;
  Routine WaveInTurn();
  Routine Wave(Ref<Animator> who);

  float _pause = 2.5f;  // seconds from wave to wave
};
