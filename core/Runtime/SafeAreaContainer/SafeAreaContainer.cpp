#include "core/Runtime/SafeAreaContainer/SafeAreaContainer.h"

#include "core/Runtime/GUI/Alignment.h"
#include "core/Runtime/GUI/GetScreen.h"
#include "core/Runtime/Services/NextFrameCall.h"

namespace JXT::Utility {

Vec3 SafeAreaContainer::MinSafeAreaWorld() { return GetScreen::ScreenToWorldPoint(SafeArea().min); }

Vec3 SafeAreaContainer::MaxSafeAreaWorld() { return GetScreen::ScreenToWorldPoint(SafeArea().max); }

Vec3 SafeAreaContainer::CenterSafeAreaWorld() {
  return GetScreen::ScreenToWorldPoint(SafeArea().center());
}

void SafeAreaContainer::OnCreated() {
  container = Get<RectTransform>();
  if (!container) {
    return LogError("Cannot apply safe area - no RectTransform found on ", name());
  }
  Follow();
}

void SafeAreaContainer::Follow() {
  const Box area = SafeArea();
  if (!container || area == lastSafeArea) return;
  lastSafeArea = area;
  Refresh(area, *container, ignoreX, ignoreY);
}

void SafeAreaContainer::Refresh(RectTransform& rect, bool IgnoreX, bool IgnoreY) {
  Refresh(SafeArea(), rect, IgnoreX, IgnoreY);
}

void SafeAreaContainer::Refresh(Box safeArea, RectTransform& rect, bool IgnoreX, bool IgnoreY) {
  const Vec2 screen = Screen::Size();
  if (screen.x <= 0 || screen.y <= 0) {
    return NextFrameCall::Add(
        {&rect, [&rect, IgnoreX, IgnoreY] { Refresh(rect, IgnoreX, IgnoreY); }});
  }
  Vec2 min = safeArea.min / screen, max = safeArea.max / screen;
  if (IgnoreX) min.x = 0, max.x = 1;
  if (IgnoreY) min.y = 0, max.y = 1;
  rect.SetAnchors(min, max);
}

void SafeAreaAlignment::OnCreated() {
  if (awakeApply) SetAlignment();
}

void SafeAreaAlignment::OnStarted() {
  if (!awakeApply) SetAlignment();
}

void SafeAreaAlignment::SetAlignment() {
  Box area = GetScreen::FindCamera()->view();
  if (relativeSafeArea) {
    area = {SafeAreaContainer::MinSafeAreaWorld(), SafeAreaContainer::MaxSafeAreaWorld()};
  }
  Vec3 place = transform().position();
  place.x = AlignedPlace(hAlign, place.x, area.min.x, area.max.x, xOffset);
  place.y = AlignedPlace(vAlign, place.y, area.max.y, area.min.y, yOffset);
  transform().SetPosition(place);
}

}  // namespace JXT::Utility
