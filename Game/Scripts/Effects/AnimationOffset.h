#pragma once

namespace Tavimor {

// Lets equal animations begin at different moments. No room uses it yet.
class AnimationOffset : public Component {
  SCENE(AnimationOffset, Component, s_parameterName)

 protected:
  void OnStarted() override {
    m_Offset = Random::Value();
    Get<Animator>()->SetFloat(s_parameterName, m_Offset);
  }

 private:
  float m_Offset = 0;
  std::string s_parameterName;  // of the animator
};

}  // namespace Tavimor
