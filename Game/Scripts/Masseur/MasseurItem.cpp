#include "Game/Scripts/Masseur/MasseurItem.h"

#include "Game/Scripts/DraggDropSystem/BaseDraggable.h"
#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/Effects/Hop.h"
#include "Game/Scripts/Effects/Pulse.h"
#include "Game/Scripts/SayInstead.h"
#include "audio/AudioController.h"

namespace Tavimor::Masseur {

void MasseurItem::OnStarted() {
  _startPoint = transform().position();
  sortingGroup = Get<SortingGroup>();
  spriteRenderer = Get<SpriteRenderer>();
  if (sortingGroup) {
    startLayer = sortingGroup->order();
  } else if (spriteRenderer) {
    startLayer = spriteRenderer->order();
  }
}

void MasseurItem::EnableAction(bool flag) {
  isEnabled = flag;
  if (!flag) {
    Get<Collider>()->SetEnabled(false);  // it is used up
    return SetStartLayer();
  }
  isIneractible = true;
  if (_isScaling) {
    _tweenScale = PulseTo(transform(), Vec3(_maxScale, _maxScale, 1), _duration);
    AskForHand(object());
  }
  if (const char* line = Voice()) SayInstead(line);
}

void MasseurItem::OnPointerDown(PointerEvent&) {
  if (!isIneractible) return;
  AudioController::PlaySound("Click");
  _tweenScale.Kill();
  if (!isDrag) return;
  SetDragLayer();
  _tweenScale = ScaleTo(transform(), startScale * 1.2f, 0.12f);
  if (_isUsingFingerTutorial) OnDown();
}

void MasseurItem::OnDrag(PointerEvent& event) {
  if (!isIneractible || !isDrag) return;
  if (_silhuette) FadeIn(*_silhuette);
  DragDropSystem::FollowFinger(transform(), event, 1);
}

void MasseurItem::OnPointerUp(PointerEvent&) {
  if (!isIneractible || !isDrag) return;
  Drop();
  if (_isUsingFingerTutorial) OnUp();
}

void MasseurItem::OnTouchBegan(Collider& other) {
  if (isIneractible && _silhuette && &other.object() == &*_silhuette) Drop();
}

void MasseurItem::OnPointerClick(PointerEvent&) {
  if (isIneractible) ClickAction(true);
}

void MasseurItem::Drop() {
  if (_silhuette) {
    AudioController::PlaySound("Drop");
    FadeOut(*_silhuette);
  }
  ClickAction(true);
}

void MasseurItem::ClickAction(bool isScaleToStart) {
  DismissHand();
  if (isScaleToStart) ScaleTo(transform(), startScale, _duration);
  isIneractible = _isScaling = false;
  _tweenScale.Kill();
}

void MasseurItem::AskForHand(SceneObject& target) {
  if (_isUsingFingerTutorial) OnFallDown(target, 0, 0, FingerAnimation::Tap);
}

void MasseurItem::DismissHand() {
  if (_isUsingFingerTutorial) OnDisapear();
}

void MasseurItem::SetLayer(int order) {
  if (sortingGroup) {
    sortingGroup->SetOrder(order);
  } else if (spriteRenderer) {
    spriteRenderer->SetOrder(order);
  }
}

void Silhuette::OnEnabled() {
  _startScale = transform().localScale().x;
  _scalingTween = PulseTo(transform(), _startScale * 1.1f, 0.5f);
}

void Silhuette::OnDisabled() {
  _scalingTween.Kill();
  transform().SetLocalScale(_startScale);
}

Tween HopTo(Transform& thing, Vec2 place, float height) {
  thing.SetParent(nullptr);
  TurnTo(thing, Vec3(0), 1);
  return Hop(thing, WithZ(place, thing.position().z), height);
}

}  // namespace Tavimor::Masseur
