#pragma once

#include "Game/Scripts/AllergyTest/AllergyTestSceneStateMachine.h"
#include "Game/Scripts/AllergyTest/PetriGlass.h"
#include "Game/Scripts/Doable/DoableNode.h"
#include "Game/Scripts/UI/UISlider.h"

namespace Tavimor::AlergyTest::States {

// The second state: the stick comes out of the tube, and the child rubs it over the glass.
class GetStickToGlass : public Component, public ::Game::AmbulanceRoad::StateMachine::IState {
  SCENE(GetStickToGlass, Component, _stateMachine, _panelChekingTypeAllergies, _testStick,
        _sampleStick, _stickHolder, _headStickHolder, _finger, _stickRotatinAngle, _stars, _bar,
        _showBarNode, _hideBarNode, _stickHolderEndPos)

 public:
  void Enter() override { StartRoutine(OpenTube()); }
  void Exit() override;  // leaves the scene
  void AllergyIncreased(float progress);
  void AllergyReceived();  // the glass is done

 private:
  Routine OpenTube();

  Ref<AllergyTestSceneStateMachine> _stateMachine;
  Ref<AllergyGlassPanel> _panelChekingTypeAllergies;
  Ref<AllergyCottonStick> _testStick;
  Ref<SceneObject> _sampleStick;  // stands in the tube, until the other one takes its place there
  Ref<Transform> _stickHolder, _headStickHolder;  // the tube and its cap
  Ref<SceneObject> _finger;                       // is hidden at the end
  float _stickRotatinAngle = 45;
  Ref<Particles> _stars;
  Maybe<XRay::UISlider> _bar;
  Ref<Doable::DoableNode> _showBarNode, _hideBarNode;
  Vec3 _stickHolderEndPos{15, 0, 0};  // where cap, tube and stick leave to, each from its parent
};

}  // namespace Tavimor::AlergyTest::States
