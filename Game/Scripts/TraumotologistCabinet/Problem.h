#pragma once

#include "Game/Scripts/GameEnums.h"

namespace Tavimor::Traumatologist {

// An injury on a patient, with a collider for the magnifying glass. It is inactive until the room
// has chosen it.
class Problem : public Component {
  SCENE(Problem, Component, _nextNeed, _targenScene)

 public:
  Need NextNeed() const { return _nextNeed; }
  Scenes TargetScene() const { return _targenScene; }  // that treats it

 private:
  Need _nextNeed = Need::None;
  Scenes _targenScene{};
};

// The injuries that its patient can show; at least one.
class CharacterTraumolosit : public Component {
  SCENE(CharacterTraumolosit, Component, _problems)

 public:
  const std::vector<Ref<Problem>>& Problems() const { return _problems; }

 private:
  std::vector<Ref<Problem>> _problems;
};

// The picture of an injury that moves.
class ProblemOdject : public Component {
  SCENE(ProblemOdject, Component, _animator)

 public:
  const Ref<engine::Animator>& Animator() const { return _animator; }

 private:
  void OnCreated() override {
    if (!_animator) _animator = Get<engine::Animator>();
  }

  Maybe<engine::Animator> _animator;
};

}  // namespace Tavimor::Traumatologist
