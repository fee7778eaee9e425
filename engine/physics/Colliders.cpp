#include <box2d/b2_distance.h>

#include "engine/drawing/Sprite.h"
#include "engine/physics/Space.h"
#include "engine/scene/RectTransform.h"

namespace engine {
namespace {

// Twice the area of a triangle; positive if it runs counter-clockwise.
float Area(Vec2 a, Vec2 b, Vec2 c) { return Cross(b - a, c - a); }

// Cuts a simple polygon into triangles, ear by ear, and joins neighbours that stay convex.
std::vector<std::vector<Vec2>> ConvexParts(const std::vector<Vec2>& points) {
  std::vector<size_t> left;
  float area = 0;
  for (size_t i = 0; i < points.size(); ++i) {
    area += Cross(points[i], points[(i + 1) % points.size()]);
    if (points[i] != points[(i + 1) % points.size()]) left.push_back(i);
  }
  if (area < 0) std::reverse(left.begin(), left.end());

  std::vector<std::vector<size_t>> parts;
  auto isEar = [&](size_t before, size_t at, size_t after) {
    const Vec2 a = points[before], b = points[at], c = points[after];
    if (Area(a, b, c) <= 0) return false;
    return std::none_of(left.begin(), left.end(), [&](size_t other) {
      const Vec2 p = points[other];
      return p != a && p != b && p != c && Area(a, b, p) >= 0 && Area(b, c, p) >= 0 &&
             Area(c, a, p) >= 0;
    });
  };
  while (left.size() >= 3) {
    const size_t count = left.size();
    size_t ear = 0;  // of a polygon that crosses itself, any corner goes
    for (size_t i = 0; i < count; ++i) {
      const size_t before = left[(i + count - 1) % count], after = left[(i + 1) % count];
      if (Area(points[before], points[left[i]], points[after]) == 0 ||
          isEar(before, left[i], after)) {
        ear = i;
        break;
      }
    }
    const std::vector<size_t> triangle{left[(ear + count - 1) % count], left[ear],
                                       left[(ear + 1) % count]};
    if (Area(points[triangle[0]], points[triangle[1]], points[triangle[2]]) > 0) {
      parts.push_back(triangle);
    }
    left.erase(left.begin() + static_cast<std::ptrdiff_t>(ear));
  }

  auto joined = [&](const std::vector<size_t>& a, const std::vector<size_t>& b) {
    std::vector<size_t> whole;
    for (size_t i = 0; i < a.size() && whole.empty(); ++i) {
      for (size_t j = 0; j < b.size() && whole.empty(); ++j) {
        if (a[i] != b[(j + 1) % b.size()] || a[(i + 1) % a.size()] != b[j]) continue;
        for (size_t k = 1; k <= a.size(); ++k) whole.push_back(a[(i + k) % a.size()]);
        for (size_t k = 2; k < b.size(); ++k) whole.push_back(b[(j + k) % b.size()]);
      }
    }
    const size_t count = whole.size();
    if (count > b2_maxPolygonVertices) whole.clear();
    for (size_t i = 0; i < whole.size(); ++i) {
      if (Area(points[whole[i]], points[whole[(i + 1) % count]], points[whole[(i + 2) % count]]) <
          0) {
        whole.clear();
      }
    }
    return whole;
  };
  for (size_t i = 0; i < parts.size(); ++i) {
    for (size_t j = i + 1; j < parts.size(); ++j) {
      auto whole = joined(parts[i], parts[j]);
      if (whole.empty()) continue;
      parts[i] = std::move(whole);
      parts.erase(parts.begin() + static_cast<std::ptrdiff_t>(j));
      j = i;  // the larger part may now fit an earlier one
    }
  }

  std::vector<std::vector<Vec2>> shapes;
  for (const auto& part : parts) {
    auto& shape = shapes.emplace_back();
    for (size_t i : part) shape.push_back(points[i]);
  }
  return shapes;
}

}  // namespace

// --- Pieces ---

Space::Gap Space::Between(const Piece& a, const Piece& b) {
  // Seen from a corner of the first one: exact wherever in the world they are.
  std::array<b2Vec2, 8> cornersA, cornersB;
  const Vec2 origin = a.corners[0];
  for (int i = 0; i < a.count; ++i) cornersA[size_t(i)] = ToB2(a.corners[size_t(i)] - origin);
  for (int i = 0; i < b.count; ++i) cornersB[size_t(i)] = ToB2(b.corners[size_t(i)] - origin);
  b2DistanceInput input;
  input.proxyA.Set(cornersA.data(), a.count, a.radius);
  input.proxyB.Set(cornersB.data(), b.count, b.radius);
  input.transformA.SetIdentity();
  input.transformB.SetIdentity();
  input.useRadii = true;
  b2SimplexCache cache;
  cache.count = 0;
  b2DistanceOutput output;
  b2Distance(&output, &cache, &input);
  return {FromB2(output.pointA), FromB2(output.pointB), output.distance};
}

Space::Piece Space::Upright(Vec2 center, Vec2 size) {
  const Vec2 half = glm::abs(size) * 0.5f;
  const Vec2 other(half.x, -half.y);
  return {{center - half, center + other, center + half, center - other}, 4};
}

Box Space::BoxAround(const std::vector<Piece>& pieces) {
  if (pieces.empty()) return {};
  Box box{Vec2(INFINITY), Vec2(-INFINITY)};
  for (const Piece& piece : pieces) {
    const Box corners = Box::Around({piece.corners.data(), size_t(piece.count)});
    box = box.Joined({corners.min - piece.radius, corners.max + piece.radius});
  }
  return box;
}

void Space::EachShape(const Piece& piece, const std::function<void(const b2Shape&)>& use) {
  auto circle = [&](Vec2 center) {
    b2CircleShape shape;
    shape.m_p = ToB2(center);
    shape.m_radius = piece.radius;
    if (piece.radius > 1e-4f) use(shape);
  };
  auto polygon = [&](const Vec2* corners, int count) {
    std::array<Vec2, 8> kept;
    size_t n = 0;
    for (int i = 0; i < count; ++i) {
      if (n == 0 || Distance(kept[n - 1], corners[i]) > 1e-4f) kept[n++] = corners[i];
    }
    while (n > 1 && Distance(kept[n - 1], kept[0]) <= 1e-4f) --n;
    float area = 0;
    Vec2 centroid{0};
    for (size_t i = 1; i + 1 < n; ++i) {
      const float part = Area(kept[0], kept[i], kept[i + 1]);
      area += part;
      centroid += part * (kept[0] + kept[i] + kept[i + 1]) / 3.0f;
    }
    if (std::abs(area) < 1e-6f) return;
    if (area < 0) std::reverse(kept.begin(), kept.begin() + static_cast<std::ptrdiff_t>(n));
    b2PolygonShape shape;
    shape.m_count = static_cast<int>(n);
    shape.m_centroid = ToB2(centroid / area);
    for (size_t i = 0; i < n; ++i) {
      const Vec2 edge = kept[(i + 1) % n] - kept[i];
      shape.m_vertices[i] = ToB2(kept[i]);
      shape.m_normals[i] = ToB2(Vec2(edge.y, -edge.x) / Length(edge));
    }
    use(shape);
  };
  if (piece.count > 2) return polygon(piece.corners.data(), piece.count);
  for (int i = 0; i < piece.count; ++i) circle(piece.corners[size_t(i)]);
  if (piece.count == 2 && piece.corners[0] != piece.corners[1]) {
    const Vec2 way = piece.corners[1] - piece.corners[0];
    const Vec2 side = Vec2(way.y, -way.x) * (piece.radius / Length(way));
    const Vec2 corners[] = {piece.corners[0] + side, piece.corners[1] + side,
                            piece.corners[1] - side, piece.corners[0] - side};
    polygon(corners, 4);
  }
}

// --- Collider ---

void Collider::OnEnabled() { Space::Get().Add(*this); }
void Collider::OnDisabled() { Space::Get().Remove(*this); }
void Collider::OnDestroyed() { Space::Get().Forget(*this); }
void Collider::ShapeChanged() { Space::Get().Changed(*this); }

void Collider::SetTrigger(bool trigger) {
  if (trigger == _trigger) return;
  _trigger = trigger;
  ShapeChanged();
}

void Collider::SetOffset(Vec2 offset) {
  _offset = offset;
  ShapeChanged();
}

std::vector<Collider::Piece> Collider::Pieces() const {
  std::vector<Piece> pieces;
  const Mat4& m = transform().matrix();
  if (std::abs(Cross(Vec2(m[0]), Vec2(m[1]))) > 1e-10f) AddPieces(pieces);
  return pieces;
}

bool Collider::Contains(Vec2 world) const {
  const Piece point{{world}, 1};
  const auto pieces = Pieces();
  return std::any_of(pieces.begin(), pieces.end(),
                     [&](auto& p) { return Space::Overlap(p, point); });
}

Box Collider::bounds() const {
  const auto pieces = Pieces();
  const Vec2 place(transform().position());
  return pieces.empty() ? Box{place, place} : Space::BoxAround(pieces);
}

bool Collider::Touches(const Collider& other) const {
  const auto pieces = Pieces(), others = other.Pieces();
  return std::any_of(pieces.begin(), pieces.end(), [&](auto& one) {
    return std::any_of(others.begin(), others.end(),
                       [&](auto& two) { return Space::Overlap(one, two); });
  });
}

void BoxCollider::SetSize(Vec2 size) {
  _size = size;
  ShapeChanged();
}

void BoxCollider::AddPieces(std::vector<Piece>& pieces) const {
  Box box{-_size * 0.5f, _size * 0.5f};
  if (_size == Vec2(0)) {
    if (auto picture = Get<SpriteRenderer>()) {
      box = picture->localBounds();
    } else if (auto* rect = dynamic_cast<const RectTransform*>(&transform())) {
      box = rect->rect();
    }
  }
  if (box.size().x == 0 || box.size().y == 0) return;
  Piece& piece = pieces.emplace_back();
  piece.count = 4;
  const Vec2 corners[] = {box.min, {box.max.x, box.min.y}, box.max, {box.min.x, box.max.y}};
  for (size_t i = 0; i < 4; ++i) {
    piece.corners[i] = Vec2(transform().ToWorld(WithZ(corners[i] + _offset)));
  }
}

void CircleCollider::SetRadius(float radius) {
  _radius = radius;
  ShapeChanged();
}

void CircleCollider::AddPieces(std::vector<Piece>& pieces) const {
  const Mat4& m = transform().matrix();
  const Vec2 center(transform().ToWorld(WithZ(_offset)));
  const float radius = _radius * std::max(Length(Vec2(m[0])), Length(Vec2(m[1])));
  pieces.push_back({{center}, 1, radius});
}

void CapsuleCollider::AddPieces(std::vector<Piece>& pieces) const {
  const Mat4& m = transform().matrix();
  Vec2 along = Vec2(m[1]) * _size.y * 0.5f, across = Vec2(m[0]) * _size.x * 0.5f;
  if (_lying) std::swap(along, across);
  const Vec2 center(transform().ToWorld(WithZ(_offset)));
  const float radius = Length(across), length = Length(along);
  const Vec2 way = length > radius ? along * (1 - radius / length) : Vec2(0);
  pieces.push_back({{center - way, center + way}, way == Vec2(0) ? 1 : 2, radius});
}

void PolygonCollider::SetPoints(std::vector<Vec2> points) {
  _points = std::move(points);
  ShapeChanged();
}

void PolygonCollider::AddPieces(std::vector<Piece>& pieces) const {
  if (_split != _points) {
    _split = _points;
    _parts = ConvexParts(_points);
  }
  for (const auto& part : _parts) {
    Piece& piece = pieces.emplace_back();
    for (Vec2 corner : part) {
      piece.corners[size_t(piece.count++)] = Vec2(transform().ToWorld(WithZ(corner + _offset)));
    }
  }
}

}  // namespace engine
