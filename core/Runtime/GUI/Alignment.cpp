#include "core/Runtime/GUI/Alignment.h"

#include "core/Runtime/GUI/GetScreen.h"

namespace JXT {

void Alignment::OnCreated() {
  if (awakeApply) SetAlignment();
}

void Alignment::OnStarted() {
  if (!awakeApply) SetAlignment();
}

void Alignment::SetAlignment() {
  const Box view = GetScreen::FindCamera()->view();
  const auto h = relative ? hAlignment::centerRelative : hAlign;
  const auto v = relative ? vAlignment::centerRelative : vAlign;
  Vec3 place = transform().position();
  place.x = AlignedPlace(h, place.x, view.min.x, view.max.x, xOffset);
  place.y = AlignedPlace(v, place.y, view.max.y, view.min.y, yOffset);
  transform().SetPosition(place);
}

void Alignment::GetRelativePosition() {
  const Box view = GetScreen::FindCamera()->view();
  const Vec2 half = view.size() * 0.5f;
  const Vec2 way = Vec2(transform().position()) - view.center();
  xOffset = half.x == 0 ? 0 : way.x / half.x;
  yOffset = half.y == 0 ? 0 : way.y / half.y;
  hAlign = hAlignment::centerRelative;
  vAlign = vAlignment::centerRelative;
}

}  // namespace JXT
