#pragma once

#include "Game/Scripts/DraggDropSystem/DragIndex.h"
#include "Game/Scripts/DraggDropSystem/DropSlotIndex.h"
#include "Game/Scripts/Items/PromptItem.h"

// The first steps for an abrasion: cream is pressed onto a cotton pad.
namespace Tavimor::EmergencyRoom::Abrasion {

// The cotton pad that comes in and is laid under the tube.
class CreamPanelTampon : public Item,
                         public IPointerClick,
                         public IPointerDown,
                         public IHavePrompt {
  SCENE(CreamPanelTampon, Item, _dragIndex, _dropSlotTampon, _pointOnTable)

 public:
  void EnableAction(bool flag) override;
  void Action() override;

 protected:
  void OnPointerClick(PointerEvent&) override { Item::Action(); }
  void OnPointerDown(PointerEvent&) override { Item::Action(); }

 private:
  void Offered();

  Ref<DragDropSystem::DragIndex> _dragIndex;
  Ref<DragDropSystem::DropSlotIndex> _dropSlotTampon;
  Ref<Transform> _pointOnTable;  // where it waits to be taken
};

// The lid, which is tapped off.
class OpenItem : public PromptItem, public IPointerUp {
  SCENE(OpenItem, PromptItem, OpenClick, _needClicks, _animator, _speakerNameClip)

 public:
  Event<> OpenClick;  // a tap has counted

  void EnableAction(bool flag) override;
  void Action() override;
  int NeedClicks() const { return _needClicks; }

 protected:
  void OnPointerUp(PointerEvent&) override;

 private:
  Routine FallOff();

  int _needClicks = 3;  // that it still withstands; the one after them opens it
  Ref<Animator> _animator;
  std::string _speakerNameClip = "qm_hosp-25";
};

// The tube, which is tapped until the cream comes. Its closing clip ends the step.
class CreamTube : public PromptItem, public IPointerClick, public IClickWhenCarried {
  SCENE(CreamTube, PromptItem, _needClicks, _animator, _closeTubeClip, _eventTime)

 public:
  void Action() override;
  int NeedClicks() const { return _needClicks; }

 protected:
  void OnStarted() override;
  void OnPointerClick(PointerEvent&) override;

 private:
  int _needClicks = 3;  // still to come
  Ref<Animator> _animator;
  std::string _closeTubeClip;  // by its name in the animator
  float _eventTime = 0;        // seconds into it
};

// Tells that the cream is ready. Nothing else is left to do by then, so a pull counts too.
class CreamButton : public PromptItem, public IPointerClick, public IClickWhenCarried {
  SCENE(CreamButton, PromptItem)

 public:
  void Action() override;

 protected:
  void OnPointerClick(PointerEvent&) override;
};

}  // namespace Tavimor::EmergencyRoom::Abrasion

namespace Tavimor::EmergencyRoom {

// Shifts the lid a little at each tap.
class LidCreamOpenClick : public Component {
  SCENE(LidCreamOpenClick, Component, _stepOpen)

 public:
  void OpenChangePosition();

 protected:
  void OnEnabled() override;

 private:
  Vec2 _stepOpen{0};
};

// Fills with every tap on the lid, and then on the tube.
class ProgressBarOpenCream : public Component {
  SCENE(ProgressBarOpenCream, Component, _slider, _lid, _creamTube)

 public:
  void SetValue();
  void FollowCreamTube();
  void StopFolowCreamTube();  // the lid's step is over

 protected:
  void OnEnabled() override;

 private:
  Ref<SpriteRenderer> _slider;  // all taps together uncover 0.6 of it, towards its bottom
  Ref<Abrasion::OpenItem> _lid;
  Ref<Abrasion::CreamTube> _creamTube;
  Ref<DragDropSystem::InputInformation> _lidInput, _creamTubeInput;
  float _stepProgress = 0;
};

}  // namespace Tavimor::EmergencyRoom
