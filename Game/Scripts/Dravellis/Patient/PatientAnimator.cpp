#include "Game/Scripts/Dravellis/Patient/PatientAnimator.h"

namespace Dravellis {

namespace {

void PlayOrRest(const Ref<Figure>& part, const std::string& animation, bool loop) {
  if (!part) return;
  if (animation.empty() || animation == "<None>") return part->Clear(0, 0.2f);
  part->Set(0, animation, loop);
}

void SetLocalY(Transform& body, float y) {
  const Vec3 now = body.localPosition();
  body.SetLocalPosition({now.x, y, now.z});
}

}  // namespace

void PatientLoader::OnStarted() {
  const Tavimor::Character patient = _characterSelector->GetCurrentCharacter();
  if (const auto figure = Get<Figure>()) figure->SetSkin(EnumName(patient));
  const auto skin = std::ranges::find(m_skinDatas, patient, &PatientSkinData::personName);
  if (skin != m_skinDatas.end()) Dress(*skin);
}

void PatientLoader::Dress(const PatientSkinData& skin) {
  m_bodyRenderer->SetPicture(skin.bodySprite);
  SetLocalY(m_bodyRenderer->transform(), skin.bodyYPosition);
  m_headRenderer->SetPicture(skin.headSprite);
  m_headRenderer->SetColour(skin.headColor);
  m_noseRenderer->SetPicture(skin.noseSprite);
  SetLocalY(*m_noseYPosition, skin.noseYPosition);
}

void PatientAnimator::SetState(State state, bool loop) {
  const auto pair = std::ranges::find(m_pairs, state, &PatientAnimationPair::state);
  if (state == m_state || pair == m_pairs.end()) return;
  PlayOrRest(m_headAnim, pair->headAnim, loop);
  PlayOrRest(m_mouthAnim, pair->mouthAnim, loop);
  PlayOrRest(m_tongueAnim, pair->tongueAnim, loop);
  m_state = state;

  m_delayRoutine.Cancel();
  if (loop || state == State::IdleMouthClosed) return;
  const auto idle = state > State::IdleMouthOpen ? &PatientAnimator::IdleOpenState
                                                 : &PatientAnimator::IdleClosedState;
  m_delayRoutine = After(Seconds(GetStateTime()), {this, idle});
}

float PatientAnimator::GetStateTime() const {
  float longest = 0;
  for (const auto& part : {m_headAnim, m_mouthAnim, m_tongueAnim}) {
    if (const auto play = part ? part->playing(0) : nullptr)
      longest = std::max(longest, play->length);
  }
  return longest;
}

}  // namespace Dravellis

void Doable::Custom::PatientAnimationNode::OnComplete() {
  if (m_target) m_target->SetState(m_animation, m_loop);
  WaitNode::OnComplete();
}
