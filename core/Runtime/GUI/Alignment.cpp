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
  const Vec2 middle = view.center(), half = view.size() * 0.5f;
  Vec3 place = transform().position();
  switch (relative ? hAlignment::centerRelative : hAlign) {
    case hAlignment::none:
      break;
    case hAlignment::left:
      place.x = view.min.x + xOffset;
      break;
    case hAlignment::center:
      place.x = middle.x + xOffset;
      break;
    case hAlignment::right:
      place.x = view.max.x + xOffset;
      break;
    case hAlignment::centerRelative:
      place.x = middle.x + half.x * xOffset;
      break;
  }
  switch (relative ? vAlignment::centerRelative : vAlign) {
    case vAlignment::none:
      break;
    case vAlignment::top:
      place.y = view.max.y + yOffset;
      break;
    case vAlignment::center:
      place.y = middle.y + yOffset;
      break;
    case vAlignment::bottom:
      place.y = view.min.y + yOffset;
      break;
    case vAlignment::centerRelative:
      place.y = middle.y + half.y * yOffset;
      break;
  }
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
