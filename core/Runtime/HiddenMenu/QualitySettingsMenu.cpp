#include "core/Runtime/HiddenMenu/QualitySettingsMenu.h"

#include "core/Runtime/HiddenMenu/HiddenMenuExtension.h"
#include "core/Runtime/Services/NextFrameCall.h"
#include "engine/drawing/Quality.h"

namespace JXT {
namespace {

const Program::RunOnLoad kStoredLevel(Program::Moment::BeforeFirstScene, 0, "QualityLevel", [] {
  Quality::SetLevel(Store::GetInt(QualitySettingsMenu::settingLevelPref, Quality::level()));
});

const Utility::HiddenMenuExtension kRow(Utility::HiddenMenuExtension::GUILine, "QualityLevel",
                                        [](RectTransform& column) {
                                          Copy(*Template("Framework/QualityLevel"),
                                               &column.object());
                                        });

}  // namespace

void QualitySettingsMenu::OnCreated() {
  increaseLevel->OnClick({this, &QualitySettingsMenu::IncreaseLevel});
  decreaseLevel->OnClick({this, &QualitySettingsMenu::DecreseLevel});
}

void QualitySettingsMenu::OnEnabled() { SetLevel(Quality::level()); }

void QualitySettingsMenu::OnDisabled() { Quality::SetLevel(targetLevel); }

void QualitySettingsMenu::SetLevel(int level) {
  targetLevel = level;
  const float share = static_cast<float>(level) / static_cast<float>(Quality::highest);
  fillProgress->SetAnchors(fillProgress->anchorMin(), {share, fillProgress->anchorMax().y});
  levelName->SetText(GetLevelName(level));
  Store::SetInt(settingLevelPref, level);
  NextFrameCall::SavePrefs();
}

void QualitySettingsMenu::IncreaseLevel() {
  if (targetLevel < Quality::highest) SetLevel(targetLevel + 1);
}

void QualitySettingsMenu::DecreseLevel() {
  if (targetLevel > 0) SetLevel(targetLevel - 1);
}

std::string QualitySettingsMenu::GetLevelName(int level) const {
  return Quality::levels.at(static_cast<size_t>(level)).name;
}

}  // namespace JXT
