#pragma once

#include "Game/Scripts/Doable/DoableNode.h"
#include "Game/Scripts/Dravellis/Parameters.h"
#include "engine/drawing/Effects.h"
#include "engine/interface/Controls.h"

namespace Dravellis::UI {

// Moves a slider to a new value, with sparks on the way.
class ProgressBar : public Component {
  SCENE(ProgressBar, Component, emptied, filled, progressChanged, m_defaultValue, m_slider,
        m_animationTime, m_animationParams, m_filledNode, m_emptiedNode, m_particles,
        m_particlesOverDistance)

 public:
  Event<> emptied, filled;       // it has arrived at exactly 0, or 1
  Event<float> progressChanged;  // at each step of a move

  float progress() const { return m_slider->value(); }
  // In so many seconds: with 0 it jumps, and below 0 it takes its own time.
  void SetProgress(float value, float time);

 private:
  void OnStarted() override;
  void Jump(float value);
  void OnAnimationComplete();

  float m_defaultValue = -1;  // below 0: what the slider has
  Ref<Slider> m_slider;
  float m_animationTime = 0.5f;
  TweenParams m_animationParams;
  Maybe<Doable::DoableNode> m_filledNode, m_emptiedNode;
  Maybe<Particles> m_particles;
  float m_particlesOverDistance = 10;  // that a jump over the whole bar throws
  Tween m_tween;
};

}  // namespace Dravellis::UI
