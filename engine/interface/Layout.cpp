#include "engine/interface/Layout.h"

#include "engine/base/Time.h"

namespace engine {

// --- ScrollView ---

RectTransform& ScrollView::rect() const { return dynamic_cast<RectTransform&>(transform()); }

Box ScrollView::ContentBox() const {
  const RectTransform& window = rect();
  auto corners = _content->WorldCorners();
  for (Vec2& each : corners) each = Vec2(window.ToLocal(WithZ(each, window.position().z)));
  return Box::Around(corners);
}

void ScrollView::MoveContent(Vec2 way) {
  if (way == Vec2(0)) return;
  const RectTransform& window = rect();
  _content->Move(window.ToWorld(WithZ(way)) - window.ToWorld(Vec3(0)));
}

Vec2 ScrollView::position() const { return glm::clamp(unclampedPosition(), 0.0f, 1.0f); }

Vec2 ScrollView::unclampedPosition() const {
  if (!_content) return Vec2(0);
  const Box window = rect().rect(), content = ContentBox();
  const Vec2 hidden = content.size() - window.size(), before = window.min - content.min;
  auto share = [&](int axis) {
    if (std::abs(hidden[axis]) < 0.01f) return 0.0f;
    return before[axis] / hidden[axis];
  };
  return {share(0), share(1)};
}

void ScrollView::SetPosition(Vec2 position) {
  if (!_content) return;
  const Box window = rect().rect(), content = ContentBox();
  const Vec2 hidden = content.size() - window.size();
  MoveContent(window.min - position * hidden - content.min);
  Stop();
  Report();
}

Vec2 ScrollView::Past(const Box& content) const {
  const Box window = rect().rect();
  // A content that is smaller than the window rests at the side of its pivot.
  const Vec2 spare = glm::max(window.size() - content.size(), Vec2(0));
  const Vec2 pivot = _content->pivot();
  const Vec2 low = window.min - (content.min - spare * pivot);
  const Vec2 high = window.max - (content.max + spare * (Vec2(1) - pivot));
  Vec2 way(0);
  for (int axis = 0; axis < 2; ++axis) {
    if (!(axis ? _vertical : _horizontal)) continue;
    if (low[axis] < -0.01f) way[axis] = low[axis];
    if (high[axis] > 0.01f) way[axis] = high[axis];
  }
  return way;
}

Vec2 ScrollView::FingerAt(const PointerEvent& event) const {
  const auto canvas = GetInParents<Canvas>();
  const RectTransform& window = rect();
  const Vec2 world = canvas ? canvas->FromScreen(event.position) : Vec2(event.world());
  return Vec2(window.ToLocal(WithZ(world, window.position().z)));
}

void ScrollView::OnBeginDrag(PointerEvent& event) {
  if (!_content) return;
  _held = true;
  Stop();
  _last = ContentBox().min;
  _grip = _last - FingerAt(event);
}

void ScrollView::OnDrag(PointerEvent& event) {
  if (!_held || !_content) return;
  Box content = ContentBox();
  Vec2 way = FingerAt(event) + _grip - content.min;
  if (!_horizontal) way.x = 0;
  if (!_vertical) way.y = 0;
  // Past an edge the content follows less and less.
  const Vec2 past = Past({content.min + way, content.max + way});
  const Vec2 room = glm::max(rect().size(), Vec2(1));
  for (int axis = 0; axis < 2; ++axis) {
    const float far = std::abs(past[axis]);
    const float shown = (1 - 1 / (far * 0.55f / room[axis] + 1)) * room[axis];
    way[axis] += past[axis] - std::copysign(shown, past[axis]);
  }
  MoveContent(way);
}

void ScrollView::OnLateFrame() {
  const float seconds = Time::RealDelta();
  if (!_content || seconds <= 0) return;
  const Box content = ContentBox();
  if (_held) {
    _speed = Lerp(_speed, (content.min - _last) / seconds, seconds * 10);
    _last = content.min;
    return Report();
  }
  const Vec2 past = Past(content);
  if (past == Vec2(0) && _speed == Vec2(0)) return Report();
  Vec2 way(0);
  for (int axis = 0; axis < 2; ++axis) {
    if (past[axis] != 0) {
      const float back = std::abs(past[axis]) < 0.5f ? 1 : 1 - std::exp(-12 * seconds);
      way[axis] = past[axis] * back;
      _speed[axis] = 0;
    } else {
      _speed[axis] *= std::pow(0.135f, seconds);
      if (std::abs(_speed[axis]) < 1 || !(axis ? _vertical : _horizontal)) _speed[axis] = 0;
      way[axis] = _speed[axis] * seconds;
    }
  }
  MoveContent(way);
  Report();
}

void ScrollView::OnEnabled() {
  if (_bar) Hear(_bar->OnChanged, {this, &ScrollView::FollowBar});
}

void ScrollView::OnDisabled() {
  _held = false;
  Stop();
}

void ScrollView::FollowBar(float share) {
  Vec2 position = this->position();
  (_vertical ? position.y : position.x) = share;
  SetPosition(position);
}

void ScrollView::Report() {
  const Vec2 position = this->position();
  if (position == _reported) return;
  _reported = position;
  if (_bar) _bar->SetSilently(_vertical ? position.y : position.x);
  OnScrolled(position);
}

// --- LayoutGroup ---

RectTransform& LayoutGroup::rect() const { return dynamic_cast<RectTransform&>(transform()); }

std::vector<RectTransform*> LayoutGroup::Children() const {
  std::vector<RectTransform*> all;
  for (SceneObject* child : object().children()) {
    if (!child->active() || child->destroyed()) continue;
    if (auto* rect = dynamic_cast<RectTransform*>(&child->transform())) all.push_back(rect);
  }
  return all;
}

bool LayoutGroup::HasChanged() const {
  if (rect().size() != _size) return true;
  size_t known = 0;
  for (const SceneObject* child : object().children()) {
    if (!child->active() || child->destroyed()) continue;
    const Transform* transform = &child->transform();
    if (known < _arranged.size() && _arranged[known].first == transform) {
      if (_arranged[known].first->sizeDelta() != _arranged[known].second) return true;
      ++known;
    } else if (dynamic_cast<const RectTransform*>(transform)) {
      return true;
    }
  }
  return known < _arranged.size();
}

void LayoutGroup::Arrange() {
  RectTransform& own = rect();
  const auto children = Children();
  const float count = static_cast<float>(children.size());
  const Vec2 margins(_margins[0] + _margins[2], _margins[1] + _margins[3]);
  const bool grid = _direction == Direction::Grid;
  const int along = _direction == Direction::Column ? 1 : 0;

  int columns = _columns;
  if (columns <= 0) {
    columns = static_cast<int>((own.size().x - margins.x + _spacing) / (_cell.x + _spacing));
  }
  columns = std::clamp(columns, 1, std::max(1, static_cast<int>(children.size())));
  const int rows = (static_cast<int>(children.size()) + columns - 1) / columns;

  Vec2 needed(0);
  if (grid) {
    needed = Vec2(columns, rows) * (_cell + _spacing) - _spacing;
  } else {
    needed[along] = std::max(0.0f, count - 1) * _spacing;
    for (const RectTransform* child : children) {
      needed[along] += child->size()[along];
      needed[1 - along] = std::max(needed[1 - along], child->size()[1 - along]);
    }
  }
  if (_fit) Fit(needed + margins);

  Box room = own.rect();
  room.min += Vec2(_margins[0], _margins[3]);
  room.max -= Vec2(_margins[2], _margins[1]);
  const Vec2 share(static_cast<float>(static_cast<int>(_align) % 3) / 2,
                   1 - static_cast<float>(static_cast<int>(_align) / 3) / 2);
  const Vec2 spare = room.size() - needed;
  // The upper left corner of all, then of each one.
  Vec2 corner(room.min.x + spare.x * share.x, room.max.y - spare.y * (1 - share.y));
  const Vec2 first = corner;
  for (size_t i = 0; i < children.size(); ++i) {
    RectTransform& child = *children[i];
    if (grid) {
      child.SetSize(_cell);
      const Vec2 cell(static_cast<int>(i) % columns, static_cast<int>(i) / columns);
      corner = first + Vec2(1, -1) * cell * (_cell + _spacing);
    } else {
      const int across = 1 - along;
      Vec2 size = child.size();
      if (_stretch) {
        size[across] = room.size()[across];
        child.SetSize(size);
      }
      if (along == 0) {
        corner.y = room.max.y - (room.size().y - size.y) * (1 - share.y);
      } else {
        corner.x = room.min.x + (room.size().x - size.x) * share.x;
      }
    }
    const Vec2 size = child.size();
    const Vec2 place = corner + size * (child.pivot() - Vec2(0, 1));
    child.SetLocalPosition(WithZ(place, child.localPosition().z));
    if (!grid) corner[along] += (along ? -1.0f : 1.0f) * (size[along] + _spacing);
  }

  _arranged.clear();
  for (const RectTransform* child : children) _arranged.emplace_back(child, child->sizeDelta());
  const bool grown = std::exchange(_size, own.size()) != _size;
  const SceneObject* above = object().parent();
  if (const auto group = above && grown ? above->Get<LayoutGroup>() : nullptr) {
    if (group->live()) group->Arrange();
  }
}

void LayoutGroup::Fit(Vec2 needed) {
  RectTransform& own = rect();
  Vec2 size = own.size();
  for (int axis = 0; axis < 2; ++axis) {
    if (own.anchorMin()[axis] == own.anchorMax()[axis]) size[axis] = needed[axis];
  }
  own.SetSize(size);
}

}  // namespace engine
