#pragma once

#include <future>
#include <unordered_map>

#include "engine/drawing/TextureMemory.h"
#include "engine/drawing/TrimmedPicture.h"

struct SDL_Renderer;
struct SDL_Texture;

namespace engine {

class PlainCopies;
class Strokes;
struct Stroke;

// A painter on one of SDL's renderers: the window's, or one that fills a picture in main memory. It
// keeps the pictures that it has drawn lately as textures.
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

  // The window's painter draws each frame between these two. Without a graphics card it draws, and
  // hands to the display, only what has changed since the last one.
  void BeginFrame();
  void EndFrame();
  // Textures that nothing needs any more go. EndFrame does so by itself.
  void Tidy();
  // The window may have lost what it showed.
  void DrawAllAnew() { _anew = true; }

 private:
  struct Texture {
    SDL_Texture* texture = nullptr;
    int width = 0, height = 0;
    float scale = 1;  // pixels for a unit of the picture, if that is sharp at any size
    uint32_t version = 0;
    int64_t used = 0;     // the frame
    bool target = false;  // drawn into: it can't be made again
    bool premultiplied = false;
    std::optional<Colour> plain;  // the picture is nothing but this colour
    Box area{Vec2(0), Vec2(1)};   // of the picture; around it is nothing
  };
  struct Entry {
    std::weak_ptr<const uint64_t> picture;
    std::vector<Texture> textures;
    float wanted = 0;   // the scale in which it was missing last,
    int64_t since = 0;  // from this frame on
  };
  // A picture that is drawn in another size, while it is shown in the one that it has.
  struct Redrawing {
    std::shared_ptr<const Picture> picture;
    float scale;
    std::unique_ptr<TextureMemory> memory;  // without a graphics card
    std::future<TrimmedPicture> drawn;
    TrimmedPicture ready{};  // once it is drawn; it is handed over in strips,
    Texture texture{};       // to this one,
    int rows = 0;            // which has so many of them
  };

  Texture* Find(Picture& picture, float scale);
  Texture* StandIn(const Picture& picture, Entry& entry, float scale);
  std::optional<Texture> Make(const Picture& picture, float scale, const TrimmedPicture& drawn);
  void TakeRedrawn();
  bool HandOver(Redrawing& redrawing);
  void Update(Picture& picture, Texture& texture);
  void Remove(Texture& texture);
  void Forget(SDL_Texture* texture);
  void ShowChanges();
  void Quad(SDL_Texture* texture, const Corners& corners, Box part, Colour colour);
  std::optional<Box> Clip() const;  // in real pixels from the upper left
  void SetClip(const std::optional<Box>& clip);
  Texture* Target(const Picture& picture);

  SDL_Renderer* _renderer;
  float _density;
  std::unique_ptr<PlainCopies> _plain;  // without a graphics card
  std::unique_ptr<Strokes> _strokes;    // the same, in a window
  bool _anew = true;
  int _largest = 4096;
  Vec2 _size{0};
  Texture* _target = nullptr;
  std::vector<Box> _clips;
  std::unordered_map<uint64_t, Entry> _entries;
  std::vector<Redrawing> _redrawing;
  size_t _bytes = 0;
  int64_t _frame = 0;
};

}  // namespace engine
