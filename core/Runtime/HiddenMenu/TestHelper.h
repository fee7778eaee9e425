#pragma once

#include "core/Runtime/Services/AgentObject.h"
#include "engine/interface/Text.h"

namespace JXT {

// An overlay for testers that stays through all scenes: frame rate, scene, time scale, and the
// errors since it was switched on. Its button can be dragged away; it shows and hides the rest.
class TestHelper : public AgentObject<TestHelper> {
 public:
  static void Switch(bool on);
  static std::string FrameRate(int fps);  // in colour where it is low
  static inline Event<> OnTimeScaled;     // the tester makes the game faster or slower

 private:
  void OnAgentCreated() override;
  void OnFrame() override;
  void OnDestroyed() override;

  void OnFullscreenAd(bool visible) { interShownCount += visible; }
  void ToggleDetails();
  void ToggleErrors();
  void Show();

  Ref<SceneObject> overlay, details, errorTools, errorsView;
  Ref<Text> mainButton, systemInfo, errorsButton, scaleLabel;
  int interShownCount = 0;  // adverts over the whole screen
  double nextUpdateTime = 0;
  double sceneSince = 0;  // when the active scene has begun
  std::string scene;
};

}  // namespace JXT
