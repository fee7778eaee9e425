#pragma once

#include "Game/Scripts/DraggDropSystem/BaseDraggable.h"
#include "Game/Scripts/DraggDropSystem/TouchReactions.h"
#include "Game/Scripts/FingerTip/IHavePrompt.h"
#include "Game/Scripts/Items/Item.h"

namespace Tavimor::EmergencyRoom {

// The cotton pad, as the tweezers see it.
class Tampon : public Component {
  SCENE(Tampon, Component, _poinForTweezers, _spriteRenderer)

 public:
  const Ref<Transform>& PoinForTweezers() const { return _poinForTweezers; }
  const Ref<engine::SpriteRenderer>& SpriteRenderer() const { return _spriteRenderer; }

 private:
  Ref<Transform> _poinForTweezers;  // where they stand to grip it
  Ref<engine::SpriteRenderer> _spriteRenderer;
};

}  // namespace Tavimor::EmergencyRoom

namespace Tavimor::EmergencyRoom::Abrasion {

class TrashUrn;

// The abrasion; wiped, it grows paler.
class AbrasionPromblem : public Component {
  SCENE(AbrasionPromblem, Component, _pointForTwezers, _spriteRenderer)

 public:
  const Ref<Transform>& PointForTwezers() const { return _pointForTwezers; }
  void FixProblem() { FadeTo(*_spriteRenderer, _spriteRenderer->colour().a - 0.25f, 0.3f); }

 private:
  Ref<Transform> _pointForTwezers;  // where they stand to wipe
  Ref<SpriteRenderer> _spriteRenderer;
};

// Are carried to the pad, to the abrasion and to the urn; at each they do their work by themselves.
// They ask for no hint: the scene binds hints to their events.
class Twezeers : public Item,
                 public IHavePrompt,
                 public IPointerDown,
                 public IPointerUp,
                 public IGivesWay,
                 public ITouch {
  SCENE(Twezeers, Item, TwezeersActiveted, TakedTampon, FixedProblem, DroppedTampon, _tray,
        _animator, _drag, _resetPosition, MoveToUrn, HideTampon)

 public:
  Event<> TwezeersActiveted, TakedTampon, FixedProblem, DroppedTampon;

  void EnableAction(bool flag) override;
  void MoveToUrn() { GoOn(); }  // the wiping clip must call it at its end
  void HideTampon() { _currentTampon->SpriteRenderer()->SetEnabled(false); }

 protected:
  void OnEnabled() override { _currentTampon = nullptr; }
  void OnPointerDown(PointerEvent&) override;
  void OnPointerUp(PointerEvent&) override { _isHeld = false; }
  void OnTouchBegan(Collider& other) override;

 private:
  void ResetParams();
  void SetFree(bool free);  // then they can be carried, and go home when they are let go
  void GoOn();              // with the child who has held on to them meanwhile
  Tween FlyTo(const Transform& point);
  Routine TakeTampon();
  Routine FixProblem(Ref<AbrasionPromblem> abrasion);
  Routine DropTampon(Ref<TrashUrn> urn);
  void PadIsGone();
  void MoveToStart();

  Ref<Transform> _tray;  // their home
  Ref<Animator> _animator;
  Ref<DragDropSystem::SimpleDrag> _drag;
  Ref<DragDropSystem::ResetPositionOnEndDrag> _resetPosition;
  Ref<Tampon> _currentTampon;
  bool _isActive = false;  // they are in the child's hands, and what they touch counts
  bool _isHeld = false;    // by the finger that has carried them, also while they work
  bool _problemFixed = false;
};

// While the tweezers are held, an outline shows where they go next.
class TwezeersSilhouettesController : public Component {
  SCENE(TwezeersSilhouettesController, Component, _tamponSilhouette, _abrasionSilhouette, _twezeers)

 protected:
  void OnEnabled() override;

 private:
  void ShowSilhouetteTampon() { _tamponSilhouette->SetEnabled(true); }
  void ShowSilhouetteAbrasion();
  void ShowSilhouetteTrashUrn() { _abrasionSilhouette->SetEnabled(false); }

  Ref<DragDropSystem::ShowOnDrag> _tamponSilhouette, _abrasionSilhouette;
  Ref<Twezeers> _twezeers;
};

// Comes for the used pad, and pulses until it has it.
class TrashUrn : public Component {
  SCENE(TrashUrn, Component, _tweezers, _pointShow, _pointHide, _poinForTwezers, StoptScaling)

 public:
  const Ref<Transform>& PoinForTwezers() const { return _poinForTwezers; }
  void Show();
  void Hide();
  void StartScaling();
  void StoptScaling() { _scaling.Kill(); }

 protected:
  void OnEnabled() override;
  void OnStarted() override { _startScale = transform().localScale(); }

 private:
  Ref<Twezeers> _tweezers;
  Ref<Transform> _pointShow, _pointHide;
  Ref<Transform> _poinForTwezers;  // where they stand to drop the pad
  Tween _scaling;
  Vec2 _startScale{1};
};

}  // namespace Tavimor::EmergencyRoom::Abrasion
