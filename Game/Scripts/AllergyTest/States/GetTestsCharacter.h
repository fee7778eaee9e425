#pragma once

#include "Game/Scripts/AllergyTest/AllergyTestSceneStateMachine.h"
#include "Game/Scripts/AllergyTest/States/AlergyTestStick.h"
#include "Game/Scripts/Doable/DoableNode.h"
#include "engine/drawing/Effects.h"

namespace Tavimor::AlergyTest::States {

// The first state: the child brings the stick to the patient, and it hops into the test tube.
class GetTestsCharacter : public Component, public ::Game::AmbulanceRoad::StateMachine::IState {
  SCENE(GetTestsCharacter, Component, _stateMachine, _testStick, _slotTestStick, _stickHolder,
        _headStickHolder, _showPanel, _hidePanel, _stars)

 public:
  void Enter() override;
  void Exit() override;

 protected:
  void OnDisabled() override { _animation.Stop(); }

 private:
  void TestGeted();
  Routine TakeSample();

  Ref<AllergyTestSceneStateMachine> _stateMachine;
  Ref<AlergyTestStick> _testStick;
  Ref<DragDropSystem::DropSlotIndex> _slotTestStick;
  Ref<Transform> _stickHolder;  // the tube; it meets the stick at its parent's point
  // Its cap, with the same parent, 2 above where it closes the tube.
  Ref<Transform> _headStickHolder;
  Ref<Doable::DoableNode> _showPanel, _hidePanel;
  Ref<Particles> _stars;
  Vec3 _stickHolderEndPos{0};  // where the tube stood, and goes back to
  RoutineHandle _animation;
};

}  // namespace Tavimor::AlergyTest::States
