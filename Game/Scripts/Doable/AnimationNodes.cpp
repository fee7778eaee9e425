#include "Game/Scripts/Doable/AnimationNodes.h"

#include "core/Runtime/SceneManagement/SceneLoaderBase.h"

namespace Doable {

// --- SkeletalAnimationNode ---

namespace {
constexpr float kFade = 0.1f;  // seconds in which a cleared track lets go
}

void SkeletalAnimationNode::OnComplete() {
  WaitNode::OnComplete();
  const auto figure = Get<Figure>();
  if (m_animation.empty()) return figure->Clear(m_trackIndex, kFade);
  m_trackEntry = figure->Set(m_trackIndex, m_animation, m_loop);
}

bool SkeletalAnimationNode::Cancel() {
  if (WaitNode::Cancel()) return true;
  const auto figure = Get<Figure>();
  const auto entry = m_trackEntry ? m_trackEntry : figure->playing(m_trackIndex);
  if (!entry || entry->name != m_animation) return false;
  figure->Clear(m_trackIndex, kFade);
  m_trackEntry = nullptr;
  return true;
}

// --- AnimatorNode ---

void ReadValue(const SceneValue& from, AnimatorValue& into) {
  engine::ReadValue<AnimatorValue>(from, into);
  if (into.type != AnimatorValue::ValueType::Int || !from.Has("floatValue")) return;
  const Json& number = from.json()["floatValue"];
  if (number.is_number_integer()) into.floatValue = ConvertUnsafe::GetRawFloat(number.get<int>());
}

void AnimatorValue::Apply() const {
  switch (type) {
    case ValueType::Int:
      return animator->SetInt(propertyName, intValue());
    case ValueType::Float:
      return animator->SetFloat(propertyName, floatValue);
    case ValueType::Bool:
      return animator->SetBool(propertyName, boolValue());
    case ValueType::Trigger:
      return boolValue() ? animator->SetTrigger(propertyName)
                         : animator->ResetTrigger(propertyName);
  }
}

void AnimatorNode::OnComplete() {
  if (!m_value.animator) return;
  m_value.Apply();
  WaitNode::OnComplete();
}

void SwitchToSceneNode::OnComplete() {
  WaitNode::OnComplete();
  JXT::SceneLoaderBase::SwitchToScene(m_scene);
}

}  // namespace Doable

void Extension::AddAnimationEvent(Animator& animator, const Clip& clip, float time,
                                  std::string function) {
  if (time < 0) {
    return LogError("Event time must be greater >= than <b><color=white>0.0</color>f</b> seconds");
  }
  if (time > clip.length()) {
    return LogError("Event time must be less <= than the clip's duration: ", clip.length(),
                    " seconds");
  }
  animator.AddCall(clip.name(), {time, std::move(function), nullptr});
}
