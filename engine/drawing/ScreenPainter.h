#pragma once

#include <future>
#include <unordered_map>

#include "engine/drawing/Renderer.h"
#include "engine/drawing/TrimmedPicture.h"

struct SDL_Renderer;

namespace engine {

// A painter on one of SDL's renderers: the window's, or one that fills a picture in main memory. It
// keeps the pictures that it has drawn lately, in the sizes in which they were seen.
class ScreenPainter : public Painter {
 public:
  // `density` is the number of real pixels for one of the painter's.
  ScreenPainter(SDL_Renderer* renderer, float density);
  ScreenPainter(const ScreenPainter&) = delete;
  ScreenPainter& operator=(const ScreenPainter&) = delete;
  ~ScreenPainter() override;

  void Draw(Picture& picture, const Corners& corners, Box part, Colour colour) override;
  void Fill(const Corners& corners, Colour colour) override;
  void PushClip(Box pixels) override;
  void PopClip() override;
  float density() const override { return _density; }

  // From Begin to End everything goes to the screen, or into a picture, which is empty at first.
  void Begin(Vec2 size, const Picture* target = nullptr);
  void End();
  Pixels Read(const Picture& target);

  // The window's painter draws each frame between these two.
  void BeginFrame() { _renderer->BeginFrame(); }
  void EndFrame();
  // What nothing needs any more goes. EndFrame does so by itself.
  void Tidy();
  // The window may have lost what it showed.
  void DrawAllAnew() { _renderer->DrawAllAnew(); }

 private:
  // A picture in one size.
  struct Texture {
    std::unique_ptr<Sheet> sheet;
    float scale = 1;  // pixels for a unit of the picture, if that is sharp at any size
    uint32_t version = 0;
    int64_t used = 0;             // the frame
    bool target = false;          // drawn into: it can't be made again
    std::optional<Colour> plain;  // the picture is nothing but this colour
    Box area{Vec2(0), Vec2(1)};   // of the picture; around it is nothing
    Box known{Vec2(0), Vec2(1)};  // where that is true; beside it the picture wasn't drawn

    bool isWhole() const { return known.size() == Vec2(1); }
    bool Shows(const Box& part) const { return known.Contains(part); }
    size_t bytes() const { return static_cast<size_t>(sheet->width) * sheet->height * 4; }
  };
  struct Entry {
    std::weak_ptr<const uint64_t> picture;
    std::vector<Texture> textures;
    Box seen, seenBefore;  // parts of it, in the last frame that drew it and the one before
    int64_t drawn = -1;    // that frame
    int covered = 0;       // for so many frames something has hidden all of it
    // The scales in which it was missing last, as two cameras may see it, and since which frame.
    float wanted = 0, alsoWanted = 0;
    int64_t since = 0;
  };
  // A picture that is drawn in another size, while it is shown in the one that it has.
  struct Redrawing {
    std::shared_ptr<const Picture> picture;
    float scale;
    Box known;  // as its texture will have it
    std::future<TrimmedPicture> drawn;
    std::optional<Texture> arriving{};  // once it is drawn
  };

  Texture* Find(Picture& picture, float scale, const Box& seen);
  Texture* StandIn(const Picture& picture, Entry& entry, float scale, const Box& seen);
  Box PartToDraw(const Picture& picture, const Entry& entry, float scale) const;
  std::optional<Texture> Make(const Picture& picture, float scale, TrimmedPicture drawn);
  void TakeRedrawn();
  bool HandOver(Redrawing& redrawing);
  void Update(Picture& picture, Texture& texture);
  void Remove(Texture& texture);
  Sheet* Target(const Picture& picture);
  void Add(Sheet* sheet, const Corners& corners, Box part, Colour colour);
  std::optional<Box> Clip() const;  // in real pixels from the upper left

  std::unique_ptr<Renderer> _renderer;
  float _density;
  Vec2 _size{0};
  std::vector<Box> _clips;
  std::unordered_map<uint64_t, Entry> _entries;
  std::vector<Redrawing> _redrawing;
  size_t _bytes = 0;
  int64_t _frame = 0;
};

}  // namespace engine
