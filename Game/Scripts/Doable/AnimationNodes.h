#pragma once

#include "Game/Scripts/Doable/WaitNodes.h"

namespace Doable {

// Starts an animation of the figure beside it after its time, or clears the track.
// No room uses it yet.
class SkeletalAnimationNode : public WaitNode {
  SCENE(SkeletalAnimationNode, WaitNode, m_trackIndex, m_animation, m_loop)

 public:
  bool Cancel() override;  // also clears the track while its animation is on it

 protected:
  void OnComplete() override;

 private:
  int m_trackIndex = 0;
  std::string m_animation;  // empty: clears the track
  bool m_loop = false;
  std::shared_ptr<Figure::Play> m_trackEntry;  // what it has started
};

// The same 32 bits, read as the other kind of number.
namespace ConvertUnsafe {
inline int GetRawInt(float value) { return std::bit_cast<int>(value); }
inline float GetRawFloat(int value) { return std::bit_cast<float>(value); }
}  // namespace ConvertUnsafe

// A parameter of an animator and what it is set to.
struct AnimatorValue {
  enum class ValueType { Int, Float, Bool, Trigger };
  RECORD(AnimatorValue, animator, propertyName, type, floatValue)

  Ref<Animator> animator;
  std::string propertyName;
  ValueType type = ValueType::Int;
  // Whatever the type is; an Int lies in it bit for bit. Scene data writes it as it is: 5.
  float floatValue = 0;

  int intValue() const { return ConvertUnsafe::GetRawInt(floatValue); }
  bool boolValue() const { return floatValue != 0; }
  void Apply() const;  // a trigger is set, or reset by 0
};
void ReadValue(const SceneValue& from, AnimatorValue& into);

// Tells an animator something after its time. Without an animator it never completes.
class AnimatorNode : public WaitNode {
  SCENE(AnimatorNode, WaitNode, m_value)

 protected:
  void OnComplete() override;

 private:
  AnimatorValue m_value;
};

// Leaves for another scene after its time. No room uses it yet.
class SwitchToSceneNode : public WaitNode {
  SCENE(SwitchToSceneNode, WaitNode, m_scene)

 protected:
  void OnComplete() override;

 private:
  std::string m_scene;
};

}  // namespace Doable

namespace Extension {

// Lets one of the animator's clips call a function at a time; the same call twice is one. What lies
// outside the clip is refused with a line in the log.
void AddAnimationEvent(Animator& animator, const Clip& clip, float time, std::string function);

}  // namespace Extension
