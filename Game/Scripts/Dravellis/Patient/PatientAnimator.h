#pragma once

#include "Game/Scripts/CharacterSelector.h"
#include "Game/Scripts/Doable/WaitNodes.h"

// The patient's large head in the dentist's chair.
namespace Dravellis {

// What one patient wears in place of the pictures of its skin.
struct PatientSkinData {
  RECORD(PatientSkinData, personName, bodySprite, bodyYPosition, headSprite, headColor, noseSprite,
         noseYPosition)
  Tavimor::Character personName = Tavimor::Character::None;
  std::shared_ptr<Picture> bodySprite, headSprite, noseSprite;
  float bodyYPosition = 0, noseYPosition = 0;
  Colour headColor;
};

// Makes it the head of the patient on stage: the figure beside it has a skin for each of them.
class PatientLoader : public Component {
  SCENE(PatientLoader, Component, m_bodyRenderer, m_headRenderer, m_noseRenderer, m_noseYPosition,
        m_skinDatas, _characterSelector)

  void OnStarted() override;
  void Dress(const PatientSkinData& skin);

  Ref<SpriteRenderer> m_bodyRenderer, m_headRenderer, m_noseRenderer;
  Ref<Transform> m_noseYPosition;
  std::vector<PatientSkinData> m_skinDatas;
  Ref<Tavimor::CharacterSelector> _characterSelector;
};

// Those after IdleMouthOpen are played with the mouth open, and leave it open.
enum class PatientAnimationState {
  IdleMouthClosed = 0,
  IdleMouthOpen = 128,
  OpenMouth,
  FearMouthOpen,
  PainMouthOpen,
};

}  // namespace Dravellis

template <>
inline constexpr int engine::kLargestEnumValue<Dravellis::PatientAnimationState> = 131;

namespace Dravellis {

struct PatientAnimationPair {
  RECORD(PatientAnimationPair, state, headAnim, mouthAnim, tongueAnim)
  PatientAnimationState state = PatientAnimationState::IdleMouthClosed;
  std::string headAnim, mouthAnim, tongueAnim;  // empty or "<None>": that part rests
};

// Moves head, mouth and tongue together. What doesn't loop is followed by an idle state.
class PatientAnimator : public Component {
  SCENE(PatientAnimator, Component, m_headAnim, m_mouthAnim, m_tongueAnim, m_pairs, IdleOpenState,
        IdleClosedState)

 public:
  using State = PatientAnimationState;

  void SetState(State state, bool loop);
  void IdleOpenState() { SetState(State::IdleMouthOpen, true); }
  void IdleClosedState() { SetState(State::IdleMouthClosed, true); }
  State state() const { return m_state; }
  float GetStateTime() const;  // seconds of the longest of the three

 private:
  Maybe<Figure> m_headAnim, m_mouthAnim, m_tongueAnim;
  std::vector<PatientAnimationPair> m_pairs;
  State m_state = State::IdleMouthClosed;
  DelayHandle m_delayRoutine;
};

}  // namespace Dravellis

namespace Doable::Custom {

// Tells the patient's head what to do, after its time.
class PatientAnimationNode : public WaitNode {
  SCENE(PatientAnimationNode, WaitNode, m_target, m_animation, m_loop)

  void OnComplete() override;

  Maybe<Dravellis::PatientAnimator> m_target;
  Dravellis::PatientAnimationState m_animation = Dravellis::PatientAnimationState::IdleMouthClosed;
  bool m_loop = false;
};

}  // namespace Doable::Custom
