#include "engine/interface/Canvas.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/drawing/Sprite.h"
#include "engine/interface/Pointer.h"
#include "engine/scene/Scene.h"

namespace engine {
namespace {

// The ones that are live, in the order in which they became so.
std::vector<Canvas*>& Canvases() {
  static std::vector<Canvas*> all;
  return all;
}

Mat4 WorldToPixels(Vec2 pixels, const Box& world) {
  const Vec2 scale = pixels / world.size();
  return glm::translate(glm::scale(Mat4(1), Vec3(scale, 1)), WithZ(-world.min));
}

std::vector<CanvasPart*> LiveParts(const SceneObject& object) {
  std::vector<CanvasPart*> parts;
  for (Component* component : object.components()) {
    if (!component->live()) continue;
    if (auto* part = dynamic_cast<CanvasPart*>(component)) parts.push_back(part);
  }
  return parts;
}

void SetPen(const SceneObject& object, CanvasPen& pen) {
  for (CanvasPart* part : LiveParts(object)) part->SetPen(pen);
}

bool HasLiveCanvas(const SceneObject& object) {
  const auto canvas = object.Get<Canvas>();
  return canvas && canvas->live();
}

void DrawBelow(const SceneObject& object, CanvasPen pen) {
  if (!object.activeInScene() || object.destroyed()) return;
  const Mat4& place = object.transform().matrix();
  if (place[0][0] * place[1][1] - place[0][1] * place[1][0] == 0) return;
  const auto parts = LiveParts(object);
  pen.clips = 0;
  for (CanvasPart* part : parts) part->SetPen(pen);
  if (pen.opacity > 0) {
    for (CanvasPart* part : parts) {
      Guarded(dynamic_cast<Object*>(part), "drawing", [&] { part->DrawWith(pen); });
    }
    for (SceneObject* child : object.children()) {
      if (!HasLiveCanvas(*child)) DrawBelow(*child, pen);
    }
  }
  for (; pen.clips > 0; --pen.clips) pen.painter.PopClip();
}

bool TakesFingers(const SceneObject& object) {
  return object.HasLive<IPointerDown>() || object.HasLive<IPointerUp>() ||
         object.HasLive<IPointerClick>() || object.HasLive<IBeginDrag>() ||
         object.HasLive<IDrag>() || object.HasLive<IEndDrag>();
}

// Whether a finger at the point ends at this element rather than passing through.
bool Stops(const SceneObject& element, Vec2 world) {
  if (element.layer() == Layers::kUntouchable) return false;
  const auto graphic = element.Get<Graphic>();
  bool takes = graphic && graphic->live() && graphic->blocksFingers();
  for (const SceneObject* at = &element; at; at = at->parent()) {
    for (Component* component : at->components()) {
      if (!component->live()) continue;
      if (auto* group = dynamic_cast<CanvasGroup*>(component)) {
        if (!group->blocksFingers()) return false;
      } else if (dynamic_cast<RectMask*>(component)) {
        auto* rect = dynamic_cast<RectTransform*>(&at->transform());
        if (rect && !rect->Contains(world)) return false;
      }
    }
    takes = takes || TakesFingers(*at);
  }
  return takes;
}

}  // namespace

// --- Canvas ---

void Canvas::SetMode(CanvasMode mode) {
  _mode = mode;
  if (live()) Join();
  Fit();
}

void Canvas::SetCamera(Ref<Camera> camera) {
  _camera = camera;
  Fit();
}

void Canvas::SetReference(Vec2 size) {
  _reference = size;
  _fitted = {};
  Fit();
}

void Canvas::SetExpand(bool expand) {
  _expand = expand;
  _fitted = {};
  Fit();
}

float Canvas::ScaleFor(Vec2 pixels) const {
  const Vec2 scale = pixels / glm::max(_reference, Vec2(1));
  if (_expand) return std::min(scale.x, scale.y);
  return std::exp2(Lerp(std::log2(scale.x), std::log2(scale.y), _match));
}

float Canvas::scale() const {
  const auto above = Above();
  return above ? above->scale() : ScaleFor(Screen::Size());
}

Ref<Canvas> Canvas::Above() const {
  const SceneObject* parent = object().parent();
  return parent ? parent->GetInParents<Canvas>() : nullptr;
}

Canvas::View Canvas::Seen() const {
  if (const auto above = Above()) return above->Seen();
  View view{Screen::Size(), {}};
  Ref<Camera> camera = _mode == CanvasMode::OnCamera ? _camera.Or(Camera::Main()) : Camera::Main();
  // While a scene is being loaded its camera is there, but not live yet.
  if (!camera && !_fittedVersion) camera = FindInScenes<Camera>();
  if (camera) {
    view.world = camera->view();
  } else {
    const Vec2 half(5 * view.pixels.x / view.pixels.y, 5);
    view.world = {-half, half};
  }
  return view;
}

void Canvas::Fit() {
  if (!object().activeInScene() || Above()) return;
  auto* rect = dynamic_cast<RectTransform*>(&transform());
  if (!rect) {
    if (!_fittedVersion) LogError(Describe(), " needs a rectangle");
    _fittedVersion = 1;
    return;
  }
  const View view = Seen();
  if (view == _fitted && rect->version() == _fittedVersion) return;
  const Vec2 units = view.pixels / ScaleFor(view.pixels);
  const auto parent = rect->parent();
  const Vec3 above = parent ? parent->worldScale() : Vec3(1);
  const float scale = view.world.size().y / units.y;
  rect->SetPivot(Vec2(0.5f));
  rect->SetSize(units);
  rect->SetLocalScale({above.x ? scale / above.x : scale, above.y ? scale / above.y : scale, 1});
  rect->SetPosition(view.world.center());
  _fitted = view;
  _fittedVersion = rect->version();
}

Vec2 Canvas::FromScreen(Vec2 screen) const {
  const View view = Seen();
  return view.world.min + screen / view.pixels * view.world.size();
}

Vec2 Canvas::ToScreen(Vec2 world) const {
  const View view = Seen();
  return (world - view.world.min) / view.world.size() * view.pixels;
}

void Canvas::Join() {
  Leave();
  Canvases().push_back(this);
  const auto above = Above();
  _overScreen = (above ? above->mode() : _mode) == CanvasMode::OverScreen;
  if (_overScreen) {
    AddOverlay(*this);
  } else {
    AddDrawable(*this);
  }
}

void Canvas::Leave() {
  if (!std::erase(Canvases(), this)) return;
  if (_overScreen) {
    RemoveOverlay(*this);
  } else {
    RemoveDrawable(*this);
  }
}

void Canvas::OnEnabled() {
  Join();
  Fit();
}

void Canvas::OnDisabled() { Leave(); }

Drawable::Place Canvas::PlaceInOrder() const {
  return {SortingLayerNumber(_sorting), _order, transform().position().z};
}

Box Canvas::DrawnBounds() const { return Seen().world; }

void Canvas::DrawOn(Painter& painter, const Mat4& toPixels) {
  Fit();
  DrawTree(painter, toPixels);
}

void Canvas::DrawOverlay(Painter& painter) {
  Fit();
  const View view = Seen();
  DrawTree(painter, WorldToPixels(view.pixels, view.world));
}

void Canvas::DrawTree(Painter& painter, const Mat4& toPixels) const {
  CanvasPen pen{painter, toPixels};
  std::vector<const SceneObject*> above;
  for (const SceneObject* at = object().parent(); at; at = at->parent()) above.push_back(at);
  for (size_t i = above.size(); i-- > 0;) SetPen(*above[i], pen);
  DrawBelow(object(), pen);
  for (; pen.clips > 0; --pen.clips) painter.PopClip();
}

std::array<float, 4> Canvas::Rank() const {
  const auto camera = _camera.Or(Camera::Main());
  if (_overScreen) return {1, 0, 0, static_cast<float>(_order)};
  return {0, camera ? camera->depth() : 0, static_cast<float>(SortingLayerNumber(_sorting)),
          static_cast<float>(_order)};
}

Ref<SceneObject> Canvas::ElementAt(Vec2 screen) const {
  const Vec2 world = FromScreen(screen);
  std::vector<const SceneObject*> found;  // in drawing order
  auto walk = [&](auto& self, const SceneObject& at) -> void {
    if (!at.activeInScene() || at.destroyed()) return;
    auto* rect = dynamic_cast<RectTransform*>(&at.transform());
    if (rect && rect->Contains(world)) {
      for (CanvasPart* part : LiveParts(at)) {
        if (!part->HasArea()) continue;
        found.push_back(&at);
        break;
      }
    }
    for (SceneObject* child : at.children()) {
      if (!HasLiveCanvas(*child)) self(self, *child);
    }
  };
  walk(walk, object());
  for (size_t i = found.size(); i-- > 0;) {
    if (Stops(*found[i], world)) return const_cast<SceneObject*>(found[i]);
  }
  return nullptr;
}

Ref<SceneObject> InterfaceAt(Vec2 screen) {
  auto canvases = Canvases();
  std::stable_sort(canvases.begin(), canvases.end(),
                   [](const Canvas* a, const Canvas* b) { return a->Rank() < b->Rank(); });
  for (size_t i = canvases.size(); i-- > 0;) {
    if (auto element = canvases[i]->ElementAt(screen)) return element;
  }
  return nullptr;
}

// --- Graphic and Image ---

RectTransform& Graphic::rect() const {
  if (auto* rect = dynamic_cast<RectTransform*>(&transform())) return *rect;
  throw std::logic_error(Describe() + " needs a rectangle");
}

Box Image::Area() const {
  Box area = rect().rect();
  if (!_keepShape || !_picture) return area;
  const Vec2 room = area.size(), size = _picture->size();
  const Vec2 fitted = size * std::min(room.x / size.x, room.y / size.y);
  area.min += (room - fitted) * _pivot.value_or(Vec2(0.5f));
  area.max = area.min + fitted;
  return area;
}

void Image::DrawWith(const CanvasPen& pen) {
  const Box area = Area();
  const float fill = std::clamp(_fill, 0.0f, 1.0f);
  Box part{Vec2(0), Vec2(1)};
  switch (_fillFrom) {
    case FillFrom::None:
      break;
    case FillFrom::Left:
      part.max.x = fill;
      break;
    case FillFrom::Right:
      part.min.x = 1 - fill;
      break;
    case FillFrom::Bottom:
      part.max.y = fill;
      break;
    case FillFrom::Top:
      part.min.y = 1 - fill;
      break;
    case FillFrom::Around:
      if (fill < 1) return DrawAround(pen, area);
  }
  if (part.size().x <= 0 || part.size().y <= 0) return;
  if (!_picture || _sliced <= 0) return DrawPart(pen, area, part);

  const Mat4 place = pen.toPixels * transform().matrix();
  const Colour colour = _colour * Colour{1, 1, 1, pen.opacity};
  const Box shown{area.min + part.min * area.size(), area.min + part.max * area.size()};
  for (PicturePiece piece : Sliced(area, _picture->size(), _sliced)) {
    if (!piece.CutTo(shown)) continue;
    pen.painter.Draw(*_picture, CornersOf(place, piece.place), piece.part, colour);
  }
}

void Image::DrawPart(const CanvasPen& pen, Box area, Box part) const {
  const Box shown{area.min + part.min * area.size(), area.min + part.max * area.size()};
  const Corners corners = CornersOf(pen.toPixels * transform().matrix(), shown);
  const Colour colour = _colour * Colour{1, 1, 1, pen.opacity};
  if (_picture) {
    pen.painter.Draw(*_picture, corners, part, colour);
  } else {
    pen.painter.Fill(corners, colour);
  }
}

void Image::DrawAround(const CanvasPen& pen, Box area) const {
  const Mat4 place = pen.toPixels * transform().matrix();
  const Colour colour = _colour * Colour{1, 1, 1, pen.opacity};
  // On whole pixels, so that no gap shows between the pieces.
  auto toPixels = [&](Vec2 share) {
    const float density = pen.painter.density();
    const Vec2 at(place * glm::vec4(area.min + share * area.size(), 0, 1));
    return glm::round(at * density) / density;
  };
  // By the corner with the right angle and its neighbours in the picture's height and width.
  auto triangle = [&](Vec2 corner, Vec2 upright, Vec2 level) {
    const Corners corners{toPixels(upright), toPixels(corner), toPixels(level), toPixels(level)};
    if (_picture) {
      pen.painter.Draw(*_picture, corners, {{corner.x, upright.y}, {level.x, corner.y}}, colour);
    } else {
      pen.painter.Fill(corners, colour);
    }
  };

  const Vec2 middle(0.5f);
  const std::array<Vec2, 5> ways{Vec2(0, 0.5f), Vec2(0.5f, 0), Vec2(0, -0.5f), Vec2(-0.5f, 0),
                                 Vec2(0, 0.5f)};
  for (size_t quarter = 0; quarter < 4; ++quarter) {
    const float share = std::clamp(_fill * 4 - static_cast<float>(quarter), 0.0f, 1.0f);
    if (share == 0) break;
    const Vec2 from = ways[quarter], to = ways[quarter + 1];
    const float slope = std::tan(share * kPi / 2);
    // Up to the diagonal it is a triangle; beyond, there is a rectangle above a smaller one.
    const bool wide = share > 0.5f;
    const Vec2 corner = middle + from * (wide ? 1 / slope : 1.0f);
    const Vec2 end = corner + to * (wide ? 1 : slope);
    if (wide) {
      const Vec2 far = middle + from + to;
      DrawPart(pen, area, {glm::min(corner, far), glm::max(corner, far)});
    }
    if (from.x == 0) {
      triangle(corner, middle, end);
    } else {
      triangle(corner, end, middle);
    }
  }
}

// --- RectMask ---

void RectMask::SetPen(CanvasPen& pen) {
  auto* rect = dynamic_cast<RectTransform*>(&transform());
  if (!rect) return;
  pen.painter.PushClip(Box::Around(CornersOf(pen.toPixels * rect->matrix(), rect->rect())));
  ++pen.clips;
}

}  // namespace engine
