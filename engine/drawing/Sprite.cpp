#include "engine/drawing/Sprite.h"

#include <set>

#include "engine/drawing/Drawing.h"

namespace engine {

bool PicturePiece::CutTo(const Box& window) {
  const Vec2 scale = part.size() / place.size();
  const Box left = place.Common(window);
  if (!left.HasRoom()) return false;
  part = {part.min + (left.min - place.min) * scale, part.max + (left.max - place.max) * scale};
  place = left;
  return true;
}

std::array<PicturePiece, 9> Sliced(const Box& place, Vec2 size, float edge) {
  const Vec2 kept = glm::min(Vec2(edge), place.size() / 2.0f);
  const Vec2 share = glm::min(Vec2(edge) / size, Vec2(0.5f));
  const Vec2 to[] = {place.min, place.min + kept, place.max - kept, place.max};
  const Vec2 from[] = {Vec2(0), share, Vec2(1) - share, Vec2(1)};
  std::array<PicturePiece, 9> pieces;
  for (int i = 0; i < 9; ++i) {
    const int x = i % 3, y = i / 3;
    pieces[i] = {{{to[x].x, to[y].y}, {to[x + 1].x, to[y + 1].y}},
                 {{from[x].x, from[y].y}, {from[x + 1].x, from[y + 1].y}}};
  }
  return pieces;
}

int SortingLayerNumber(std::string_view name) {
  static constexpr std::string_view kLayers[] = {
      "Background", "Default", "Line0", "Line1", "Line2", "Foreground", "Effects", "Interface"};
  if (name == "UI") name = "Interface";
  const auto at = std::find(std::begin(kLayers), std::end(kLayers), name);
  if (at != std::end(kLayers)) return static_cast<int>(at - std::begin(kLayers));
  static std::set<std::string, std::less<>> told;
  if (told.emplace(name).second) LogError("There is no sorting layer ", name);
  return SortingLayerNumber("Default");
}

void SpriteRenderer::OnEnabled() {
  AddDrawable(*this);
  FindEffects();
}
void SpriteRenderer::OnDisabled() { RemoveDrawable(*this); }

void SpriteRenderer::FindEffects() {
  _effects.clear();
  for (Component* component : object().components()) {
    auto* effect = dynamic_cast<Effect*>(component);
    if (effect && component->live()) _effects.push_back(effect);
  }
}

SpriteRenderer::ViewEvent& SpriteRenderer::ViewEvent::operator+=(Handler action) {
  Event::operator+=(std::move(action));
  Drawing::Get().Watch(sprite);
  return *this;
}

bool SpriteRenderer::inView() const {
  if (!live() || !_picture) return false;
  const Vec3 scale = transform().worldScale();
  if (scale.x == 0 || scale.y == 0) return false;
  const Box box = bounds();
  for (const auto& camera : Camera::All()) {
    if (camera->Shows(object()) && camera->view().Overlaps(box)) return true;
  }
  return false;
}

Vec2 SpriteRenderer::ShownSize() const {
  if (_tiling != Tiling::None) return _size;
  return _picture ? _picture->size() / kPictureUnits : Vec2(0);
}

Box SpriteRenderer::localBounds() const {
  const Vec2 size = ShownSize();
  Box box{-pivot() * size, (Vec2(1) - pivot()) * size};
  if (_flipX) box = {{-box.max.x, box.min.y}, {-box.min.x, box.max.y}};
  if (_flipY) box = {{box.min.x, -box.max.y}, {box.max.x, -box.min.y}};
  return box;
}

Box SpriteRenderer::bounds() const {
  const Box local = localBounds();
  const Mat4& matrix = transform().matrix();
  const Vec2 x(matrix[0]), y(matrix[1]), half = local.size() * 0.5f;
  const Vec2 middle = Vec2(matrix[3]) + x * local.center().x + y * local.center().y;
  const Vec2 reach = glm::abs(x) * half.x + glm::abs(y) * half.y;
  return {middle - reach, middle + reach};
}

Vec2 SpriteRenderer::ToPicture(Vec2 world) const {
  Vec2 at(transform().ToLocal(WithZ(world, transform().position().z)));
  if (_flipX) at.x = -at.x;
  if (_flipY) at.y = -at.y;
  return at / glm::max(ShownSize(), Vec2(1e-6f)) + pivot();
}

Vec2 SpriteRenderer::FromPicture(Vec2 point) const {
  Vec2 at = (point - pivot()) * ShownSize();
  if (_flipX) at.x = -at.x;
  if (_flipY) at.y = -at.y;
  return Vec2(transform().ToWorld(WithZ(at)));
}

float SpriteRenderer::AlphaAt(Vec2 world) const {
  const Vec3 scale = transform().worldScale();
  const Vec2 size = ShownSize();
  if (!_picture || scale.x == 0 || scale.y == 0 || size.x <= 0 || size.y <= 0) return 0;
  Vec2 at = ToPicture(world);
  if (at.x > 1 - _hiddenRight || at.y > 1 - _hiddenTop || at.y < _hiddenBottom) return 0;
  if (_tiling == Tiling::Tiled && at.x >= 0 && at.x <= 1 && at.y >= 0 && at.y <= 1) {
    at = glm::fract(at * size / (_picture->size() / kPictureUnits));
  }
  return _picture->AlphaAt(at);
}

Drawable::Place SpriteRenderer::PlaceInOrder() const {
  return {SortingLayerNumber(_sorting), _order, transform().position().z};
}

void SpriteRenderer::DrawOn(Painter& painter, const Mat4& toPixels) {
  if (!_picture) return;
  const Colour colour = _colour * _tint;
  if (colour.a <= 0) return;
  const Vec2 size = ShownSize();
  if (size.x <= 0 || size.y <= 0) return;

  Mat4 matrix = toPixels * transform().matrix();
  // Mirroring is about the pivot and comes last.
  if (_flipX) matrix[0] = -matrix[0];
  if (_flipY) matrix[1] = -matrix[1];
  const Box whole{-pivot() * size, (Vec2(1) - pivot()) * size};
  const float right = std::clamp(_hiddenRight, 0.0f, 1.0f);
  const float top = std::clamp(_hiddenTop, 0.0f, 1.0f);
  const float bottom = std::clamp(_hiddenBottom, 0.0f, 1.0f);
  auto draw = [&](Picture& picture, PicturePiece piece, float margin, Colour tone) {
    const Box window{{whole.min.x - margin, whole.min.y + (bottom > 0 ? bottom * size.y : -margin)},
                     {whole.max.x - (right > 0 ? right * size.x : -margin),
                      whole.max.y - (top > 0 ? top * size.y : -margin)}};
    if (!piece.CutTo(window)) return;
    painter.Draw(picture, CornersOf(matrix, piece.place), piece.part, tone);
  };

  std::shared_ptr<Picture> picture = _picture;
  float margin = 0;
  for (Effect* effect : _effects) {
    float wider = 0;
    Colour tone = colour;
    if (auto behind = effect->Behind(_picture, wider, tone)) {
      wider /= kPictureUnits;
      draw(*behind, {{whole.min - wider, whole.max + wider}}, wider, tone);
    }
    picture = effect->Changed(std::move(picture), margin);
    if (!picture) return;
  }
  margin /= kPictureUnits;

  const Vec2 own = _picture->size() / kPictureUnits;
  if (_tiling == Tiling::None) {
    draw(*picture, {{whole.min - margin, whole.max + margin}}, margin, colour);
  } else if (_tiling == Tiling::Tiled) {
    for (float y = whole.min.y; y < whole.max.y - 1e-4f; y += own.y) {
      for (float x = whole.min.x; x < whole.max.x - 1e-4f; x += own.x) {
        draw(*picture, {{{x, y}, Vec2(x, y) + own}}, 0, colour);
      }
    }
  } else {
    const float edge = _edge > 0 ? _edge / kPictureUnits : std::min(own.x, own.y) / 3;
    for (const PicturePiece& piece : Sliced(whole, own, edge)) draw(*picture, piece, 0, colour);
  }
}

void SortingGroup::OnEnabled() { Drawing::Get().Add(*this); }
void SortingGroup::OnDisabled() { Drawing::Get().Remove(*this); }

}  // namespace engine
