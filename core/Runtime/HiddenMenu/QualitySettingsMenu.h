#pragma once

#include "core/Runtime/GUI/PointerClickHandler.h"

namespace JXT {

// Two buttons and a bar with which testers choose how finely the game is drawn. The choice is kept,
// and comes into effect when they have gone.
class QualitySettingsMenu : public Component {
  SCENE(QualitySettingsMenu, Component, levelName, fillProgress, increaseLevel, decreaseLevel)

 public:
  static constexpr const char* settingLevelPref = "QualitySettingsLevel";

  void SetLevel(int level);
  void IncreaseLevel();
  void DecreseLevel();

 protected:
  virtual std::string GetLevelName(int level) const;

 private:
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

  Ref<Text> levelName;
  Ref<RectTransform> fillProgress;
  Ref<PointerClickHandler> increaseLevel, decreaseLevel;
  int targetLevel = 0;
};

}  // namespace JXT
