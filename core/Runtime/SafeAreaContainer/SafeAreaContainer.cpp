#include "core/Runtime/SafeAreaContainer/SafeAreaContainer.h"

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
  if (!container || (area.min == lastSafeArea.min && area.max == lastSafeArea.max)) return;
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
  switch (hAlign) {
    case hAlignment::none:
      break;
    case hAlignment::left:
      place.x = area.min.x + xOffset;
      break;
    case hAlignment::center:
      place.x = area.center().x + xOffset;
      break;
    case hAlignment::right:
      place.x = area.max.x + xOffset;
      break;
  }
  switch (vAlign) {
    case vAlignment::none:
      break;
    case vAlignment::top:
      place.y = area.max.y + yOffset;
      break;
    case vAlignment::center:
      place.y = area.center().y + yOffset;
      break;
    case vAlignment::bottom:
      place.y = area.min.y + yOffset;
      break;
  }
  transform().SetPosition(place);
}

}  // namespace JXT::Utility
