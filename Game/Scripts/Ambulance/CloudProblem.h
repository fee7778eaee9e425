#pragma once

#include "Game/Scripts/GameEnums.h"
#include "engine/Engine.h"

namespace Tavimor::Ambulance {

enum class TypeProblem {
  None,
  Falling,
  PinchedFinger,
  Scorch,
  Scratch,
  Sunstroke,
  Splinter,
  LegInjury,
  MosquitoBite,
  Stomach,
  Temperature,
  Cold,
  Dizziness,
  FallSkates,
  BurnSitting,
};

struct ProblemCharacterVisual {
  RECORD(ProblemCharacterVisual, _typeProblem, _sprite)
  TypeProblem _typeProblem = TypeProblem::None;  // which fits every problem
  std::shared_ptr<Picture> _sprite;
};

// How a patient sees itself in its cloud. Of the pictures that fit the last one counts.
struct ProblemCloud {
  RECORD(ProblemCloud, _character, _problems)
  Character _character = Character::None;
  std::vector<ProblemCharacterVisual> _problems;
};

// The cloud in which the patient thinks of its mishap.
class CloudProblem : public Component {
  SCENE(CloudProblem, Component, _problemsData, _TargetProblem, _characterInCloud, Show, Hide)

 public:
  void Init(Character patient);  // without a picture of it the scene's own stays
  void Show();
  void Hide() { ScaleTo(transform(), 0, 1); }

 private:
  std::vector<ProblemCloud> _problemsData;
  TypeProblem _TargetProblem = TypeProblem::None;
  Ref<SpriteRenderer> _characterInCloud;
};

}  // namespace Tavimor::Ambulance
