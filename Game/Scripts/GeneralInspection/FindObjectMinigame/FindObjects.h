#pragma once

#include "Game/Scripts/FingerTip/PromptWay.h"
#include "Game/Scripts/GeneralInspection/Handling.h"
#include "Game/Scripts/Instruments.h"
#include "engine/physics/Physics.h"

namespace Tavimor::GeneralInspection {

// The shadow of an instrument, with a trigger.
class Shiluette : public Component {
  SCENE(Shiluette, Component, instrumentType)

 public:
  Instruments instrumentType = Instruments::None;
};

// An instrument on the table. It snaps onto the shadow of its kind; let go elsewhere, it flies
// back.
class ItemOnTable : public Component,
                    public IPointerDown,
                    public IDrag,
                    public IPointerUp,
                    public ITouch,
                    public Prompt::IHavePlace {
  SCENE(ItemOnTable, Component, instrumentType, _target, OnUp, OnDown)

 public:
  static inline Event<> OnRightChoise;  // once for each that is placed
  Event<> OnUp, OnDown;

  Ref<Transform> Place() const override;  // its shadow, as long as that waits for it

 protected:
  void OnEnabled() override;
  void OnStarted() override { StartRoutine(SetInteractive()); }
  void OnPointerDown(PointerEvent&) override;
  void OnDrag(PointerEvent& event) override;
  void OnPointerUp(PointerEvent&) override;
  void OnTouchBegan(Collider& other) override;

 private:
  Routine SetInteractive();
  Routine FlyBack();
  void CompleteAction(Transform& shadow);

  Instruments instrumentType = Instruments::None;
  Maybe<Transform> _target;  // if there is one, it flies to this shadow wherever it is let go
  Vec3 startPoint{0};
  bool isIneractible = false;
  bool isRightChoise = false;  // placed
  bool _isMoveToStart = false;
  Grip _grip;
};

// The game in which three things against a fever are found among the instruments. It is played
// where its object lies, as long as that is active.
class FindObjectsMinigameController : public Component, public IHavePrompt {
  SCENE(FindObjectsMinigameController, Component, _silhuettePanel, _panelTarget)

 public:
  static inline Event<> OnEnableFindObjectsMinigame;
  static inline Event<> OnCompleteFindObjectsMinigame;

 protected:
  void OnEnabled() override;
  void OnStarted() override { StartRoutine(Introduce()); }
  void OnDisabled() override;

 private:
  Routine Introduce();
  void PointAtNextThing();
  void CheckEndOfMinigame();
  Routine DisableMinigame();

  Ref<Transform> _silhuettePanel, _panelTarget;  // on its way there it must touch no instrument
  static constexpr int kToFind = 3;
  int countOnFindingObjects = 0;
};

}  // namespace Tavimor::GeneralInspection
