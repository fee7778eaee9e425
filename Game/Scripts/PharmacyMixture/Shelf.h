#pragma once

#include "Game/Scripts/FingerTip/IHavePrompt.h"
#include "Game/Scripts/FingerTip/PromptController.h"

namespace PharmaryMixture {

// Has the scene's finger show a tap for as long as its object is switched on.
class PromptClickMixture : public Tavimor::Prompt::PromptController, public Tavimor::IHavePrompt {
  SCENE(PromptClickMixture, PromptController)

 private:
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override { Deactivate(); }
};

}  // namespace PharmaryMixture

namespace Tavimor::PharmaryMixture {

// The light that gives the right shelf away.
class BlinkingSprite : public Component {
  SCENE(BlinkingSprite, Component)

 public:
  void StartBlinking();
  void StopBlinking();

 private:
  Tween _blinkingTween;
};

// The bottles, its children, that one tap clears away.
class GroupMixtures : public Component {
  SCENE(GroupMixtures, Component)

 public:
  // One by one; the callback comes as the last one starts to leave.
  RoutineHandle MoveOutScren(Action<> callback, Vec3 point) {
    return StartRoutine(Leave(std::move(callback), point));
  }

 private:
  Routine Leave(Action<> callback, Vec3 point);
};

// The wanted mixture, hidden behind the others.
class MixtureToFind : public Component, public IPointerClick, public IClickWhenCarried {
  SCENE(MixtureToFind, Component, _spriteRenderer, _hint)

 public:
  static inline Event<MixtureToFind&> MixtureFound;  // it has been tapped

  void Activate();  // it can be tapped
  void Show();      // through the others, for a while
  class SpriteRenderer& SpriteRenderer() const { return *_spriteRenderer; }

 private:
  void OnEnabled() override;
  void OnPointerClick(PointerEvent&) override;
  void SetCanClick(bool canClick);
  void GoTo(int order);  // it fades there, before the bottles or behind them

  Ref<class SpriteRenderer> _spriteRenderer;
  Ref<SceneObject> _hint;  // switched on while it can be tapped
  bool _canClick = false;
  Tween _scalingTween;
};

// One shelf of the cupboard. Once the magnifier has found it, each tap clears a group of bottles.
class Shelf : public Component, public IPointerClick, public IClickWhenCarried, public IHavePrompt {
  SCENE(Shelf, Component, _groupsMixtures, _mixtureSptite, _mixtureToFind, _positionOutScreen,
        _blikSprite)

 public:
  void Selected();  // it hides the mixture on this visit
  bool IsTarget() const { return _isTarget; }

 private:
  void OnEnabled() override;
  void OnPointerClick(PointerEvent&) override { MoveGroupMixture(); }
  void MakeVisibletargetMixture();
  void MoveGroupMixture();
  void NextGroupsMixturesActivate();
  void ActivateClickMixture();
  void DisablePrompt(MixtureToFind&) { StopShowPrompt(); }

  std::vector<Ref<GroupMixtures>> _groupsMixtures;  // in the order in which they go
  std::shared_ptr<Picture> _mixtureSptite;
  Ref<MixtureToFind> _mixtureToFind;
  Ref<Transform> _positionOutScreen;  // where the bottles fly
  Ref<BlinkingSprite> _blikSprite;
  bool _isTarget = false;
  bool _isFound = false;  // by the magnifier, which may not have gone yet
  bool _canClick = false;
  size_t _indexGroupMixture = 0;  // the next to go
  RoutineHandle _leaving;         // a group
};

}  // namespace Tavimor::PharmaryMixture
