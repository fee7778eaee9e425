#include "engine/drawing/Drawing.h"

#include <SDL_image.h>

#include "engine/drawing/PictureFile.h"
#include "engine/drawing/ScreenPainter.h"
#include "engine/scene/Stages.h"
#include "engine/scene/World.h"

namespace engine {
namespace {

// A painter in main memory, for pictures of the screen. It draws at twice the size, so that edges
// are smooth when the result is scaled down.
struct MemoryScreen {
  static constexpr int kDensity = 2;

  explicit MemoryScreen(Vec2 size)
      : surface(SDL_CreateRGBSurfaceWithFormat(0, static_cast<int>(size.x) * kDensity,
                                               static_cast<int>(size.y) * kDensity, 32,
                                               SDL_PIXELFORMAT_BGRA32)),  // as its textures
        renderer(surface ? SDL_CreateSoftwareRenderer(surface) : nullptr) {
    if (!renderer) {
      LogError("No picture of the screen: ", SDL_GetError());
      return;
    }
    SDL_SetRenderDrawColor(renderer, 0, 0, 0, 255);
    SDL_RenderClear(renderer);
    painter = std::make_unique<ScreenPainter>(renderer, kDensity);
  }
  MemoryScreen(const MemoryScreen&) = delete;
  MemoryScreen& operator=(const MemoryScreen&) = delete;
  ~MemoryScreen() {
    painter.reset();
    if (renderer) SDL_DestroyRenderer(renderer);
    SDL_FreeSurface(surface);
  }

  SDL_Surface* surface;
  SDL_Renderer* renderer;
  std::unique_ptr<ScreenPainter> painter;
};

}  // namespace

Pixels ScaledDown(const Pixels& from, int by) {
  Pixels into(from.width / by, from.height / by);
  for (int y = 0; y < into.height; ++y) {
    for (int x = 0; x < into.width; ++x) {
      int sum[4] = {};
      for (int dy = 0; dy < by; ++dy) {
        for (int dx = 0; dx < by; ++dx) {
          const uint8_t* at = from.At(x * by + dx, y * by + dy);
          for (int i = 0; i < 3; ++i) sum[i] += at[i] * at[3];
          sum[3] += at[3];
        }
      }
      uint8_t* at = into.At(x, y);
      for (int i = 0; i < 3 && sum[3] > 0; ++i) at[i] = static_cast<uint8_t>(sum[i] / sum[3]);
      at[3] = static_cast<uint8_t>(sum[3] / (by * by));
    }
  }
  return into;
}

Drawing& Drawing::Get() {
  static Drawing* drawing = new Drawing;  // components may leave it while the program ends
  return *drawing;
}

// --- Order ---

int Drawing::PlaceInScene(const SceneObject& object) {
  if (_tree != World::Get().treeVersion()) {
    _tree = World::Get().treeVersion();
    int place = 0;
    auto number = [&](auto& self, const SceneObject& at) -> void {
      at._placeInScene = ++place;
      for (const auto& child : at._children) self(self, *child);
    };
    for (const SceneObject* top : TopObjects()) number(number, *top);
  }
  return object._placeInScene;
}

const SortingGroup* Drawing::GroupOn(const SceneObject& object) const {
  if (_groups.empty()) return nullptr;
  const auto at = _groups.find(&object);
  return at == _groups.end() ? nullptr : at->second;
}

DrawingRank::DrawingRank(const SceneObject& object, const Drawable::Place& place) {
  constexpr size_t kUsual = 4;
  Drawing& drawing = Drawing::Get();
  _steps.reserve(kUsual);
  _steps.push_back({place.sorting, place.order, -place.z, drawing.PlaceInScene(object)});
  for (const SceneObject* at = &object; at; at = at->parent()) {
    const SortingGroup* group = drawing.GroupOn(*at);
    if (!group) continue;
    _steps.push_back({SortingLayerNumber(group->sorting()), group->order(),
                      -at->transform().position().z, drawing.PlaceInScene(*at)});
  }
  std::reverse(_steps.begin(), _steps.end());
}

DrawingRank::DrawingRank(const SceneObject& object) {
  Drawable::Place place{SortingLayerNumber("Default"), 0, object.transform().position().z};
  if (const auto drawable = object.Get<Drawable>()) place = drawable->PlaceInOrder();
  *this = DrawingRank(object, place);
  int camera = 0;
  for (const auto& each : Camera::All()) {
    ++camera;
    if (!each->target() && each->Shows(object)) _camera = camera;
  }
}

std::vector<Drawing::Entry> Drawing::SeenBy(const Camera& camera) {
  const Box view = camera.view();
  std::vector<Entry> entries;
  entries.reserve(_drawables.size());
  for (const auto& [drawable, joined] : _drawables) {
    const SceneObject& object = drawable->DrawnObject();
    if (!camera.Shows(object) || !view.Overlaps(drawable->DrawnBounds())) continue;
    entries.push_back({drawable, {object, drawable->PlaceInOrder()}, joined});
  }
  std::sort(entries.begin(), entries.end(), [](const Entry& a, const Entry& b) {
    const auto order = a.rank <=> b.rank;
    return order == 0 ? a.joined < b.joined : order < 0;
  });
  return entries;
}

// --- A frame ---

void Drawing::Watch(SpriteRenderer& sprite) {
  if (std::find(_watched.begin(), _watched.end(), &sprite) == _watched.end()) {
    _watched.push_back(sprite);
  }
}

void Drawing::ReportViews() {
  std::erase_if(_watched, [](const Ref<SpriteRenderer>& sprite) {
    return !sprite || (sprite->OnCameIntoView.empty() && sprite->OnLeftView.empty());
  });
  for (const auto& sprite : std::vector(_watched)) {
    if (!sprite) continue;
    const bool inView = sprite->inView();
    if (std::exchange(sprite->_inView, inView) == inView) continue;
    (inView ? sprite->OnCameIntoView : sprite->OnLeftView)();
  }
}

void Drawing::Frame() {
  ReportViews();
  if (_window) DrawScreen(*_window);
  for (const auto& camera : Camera::All()) {
    if (!camera) continue;
    for (const auto& after : camera->object().GetAll<IAfterDraw>()) {
      auto* component = dynamic_cast<Component*>(after.get());
      if (!component || !component->live()) continue;
      Guarded(component, "OnDrawn", [&] { after->OnDrawn(); });
    }
  }
}

void Drawing::DrawCamera(const Camera& camera, ScreenPainter& painter) {
  const Vec2 size = camera.pixels();
  painter.Begin(size, camera.target().get());
  if (camera.background().a > 0) {
    painter.Fill({Vec2(0), Vec2(0, size.y), size, Vec2(size.x, 0)}, camera.background());
  }
  const Mat4 toPixels = camera.toPixels();
  for (const Entry& entry : SeenBy(camera)) {
    Guarded(&entry.drawable->DrawnObject(), "Drawing",
            [&] { entry.drawable->DrawOn(painter, toPixels); });
  }
  painter.End();
}

void Drawing::DrawOverlays(ScreenPainter& painter) {
  auto overlays = _overlays;
  std::stable_sort(overlays.begin(), overlays.end(),
                   [](Overlay* a, Overlay* b) { return a->OverlayOrder() < b->OverlayOrder(); });
  painter.Begin(Screen::Size());
  for (Overlay* overlay : overlays) {
    Guarded(nullptr, "Drawing over the screen", [&] { overlay->DrawOverlay(painter); });
  }
  painter.End();
}

void Drawing::DrawScreen(ScreenPainter& painter) {
  _seen = true;
  for (const auto& camera : Camera::All()) DrawCamera(*camera, painter);
  DrawOverlays(painter);
}

Pixels Drawing::Capture(const Camera& camera) {
  if (!_seen) return {};
  MemoryScreen screen(Vec2(1));
  if (!screen.painter || !camera.target()) return {};
  DrawCamera(camera, *screen.painter);
  return ScaledDown(screen.painter->Read(*camera.target()), MemoryScreen::kDensity);
}

Corners CornersOf(const Mat4& matrix, const Box& box) {
  const auto corner = [&](float x, float y) { return Vec2(matrix * glm::vec4(x, y, 0, 1)); };
  return {corner(box.min.x, box.min.y), corner(box.min.x, box.max.y), corner(box.max.x, box.max.y),
          corner(box.max.x, box.min.y)};
}

void stages::Draw() { Drawing::Get().Frame(); }

void AddDrawable(Drawable& drawable) { Drawing::Get().Add(drawable); }
void RemoveDrawable(Drawable& drawable) { Drawing::Get().Remove(drawable); }
void AddOverlay(Overlay& overlay) { Drawing::Get().Add(overlay); }
void RemoveOverlay(Overlay& overlay) { Drawing::Get().Remove(overlay); }

Pixels Screenshot() {
  MemoryScreen screen(Screen::Size());
  if (!screen.painter) return {};
  Drawing::Get().DrawScreen(*screen.painter);
  Pixels drawn(screen.surface->w, screen.surface->h);
  SDL_RenderReadPixels(screen.renderer, nullptr, SDL_PIXELFORMAT_RGBA32, drawn.bytes.data(),
                       drawn.width * 4);
  return ScaledDown(drawn, MemoryScreen::kDensity);
}

bool WriteScreenshot(const std::string& file) {
  const bool written = WritePicture(file, Screenshot());
  if (!written) LogError("Can't write ", file, ": ", SDL_GetError());
  return written;
}

}  // namespace engine
