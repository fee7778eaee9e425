#include "core/Runtime/SceneManagement/LoadingIndicators.h"

#include <iomanip>

#include "core/Runtime/SceneManagement/SceneLoaderBase.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/Text.h"

namespace JXT::SceneManagement {

void LoadingProgress::OnEnabled() {
  Show(0);
  Hear(SceneLoaderBase::OnLoadProgressChange, {this, &LoadingProgress::Show});
}

void LoadingIndicator::Show(float progress) { Get<Image>()->SetFill(progress); }

void LoadingPercent::Show(float progress) {
  std::ostringstream percent;
  if (progress > 0) percent << std::fixed << std::setprecision(1) << progress * 100 << '%';
  Get<Text>()->SetText(percent.str());
}

void LoadingProgressRect::Show(float progress) {
  auto& rect = dynamic_cast<RectTransform&>(transform());
  rect.SetAnchors(rect.anchorMin(), Vec2(progress, 1));
}

void AppearLate::OnEnabled() {
  CanvasGroup& group = *Get<CanvasGroup>();
  KillTweens(group);
  group.SetOpacity(0);
  FadeTo(group, 1, 0.3f).Delay(delay).On(Clock::Real);
}

}  // namespace JXT::SceneManagement
