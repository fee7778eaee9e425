#pragma once

#include <unordered_map>

#include "engine/drawing/Painter.h"
#include "engine/drawing/Sprite.h"

namespace engine {

class ScreenPainter;

// All that has a place on the screen, and the order in which it is drawn. For the engine's own
// files.
class Drawing {
 public:
  static Drawing& Get();

  // The last part of a frame: in-view reports, each camera, and the calls after it.
  void Frame();
  // The cameras by depth, then what lies over the screen.
  void DrawScreen(ScreenPainter& painter);
  // What a camera that draws into a picture sees now.
  Pixels Capture(const Camera& camera);
  // Into that picture, between two frames; it stays with the window's painter.
  void DrawAtOnce(const Camera& camera) { DrawCamera(camera, *_window); }
  // The window's, which every frame is drawn on; none without a window.
  void SetWindow(ScreenPainter* painter) { _window = painter; }
  bool hasWindow() const { return _window; }
  // Nobody will look, so there is nothing to capture until the screen is drawn after all.
  void SetUnseen() { _seen = false; }

  void Add(Drawable& drawable) { _drawables[&drawable] = ++_joined; }
  void Remove(Drawable& drawable) { _drawables.erase(&drawable); }
  void Add(Overlay& overlay) { _overlays.push_back(&overlay); }
  void Remove(Overlay& overlay) { std::erase(_overlays, &overlay); }
  void Add(SortingGroup& group) { _groups[&group.object()] = &group; }
  void Remove(SortingGroup& group) { _groups.erase(&group.object()); }
  const SortingGroup* GroupOn(const SceneObject& object) const;
  int PlaceInScene(const SceneObject& object);
  // Whose coming into view somebody wants to know.
  void Watch(SpriteRenderer& sprite);

 private:
  struct Entry {
    Drawable* drawable;
    DrawingRank rank;
    uint64_t joined;
  };
  std::vector<Entry> SeenBy(const Camera& camera);  // from back to front
  void ReportViews();
  void DrawCamera(const Camera& camera, ScreenPainter& painter);
  void DrawOverlays(ScreenPainter& painter);

  std::unordered_map<Drawable*, uint64_t> _drawables;  // with the order in which they joined
  uint64_t _joined = 0;
  std::vector<Overlay*> _overlays;
  std::unordered_map<const SceneObject*, SortingGroup*> _groups;
  std::vector<Ref<SpriteRenderer>> _watched;
  ScreenPainter* _window = nullptr;
  bool _seen = true;
  uint32_t _tree = 0;  // the version of the scenes' tree that the places in it are of
};

// Each pixel is the mean of so many by so many.
Pixels ScaledDown(const Pixels& from, int by);

}  // namespace engine
