#pragma once

#include <future>
#include <unordered_map>

#include "engine/drawing/Renderer.h"
#include "engine/drawing/TrimmedPicture.h"

namespace engine {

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

// The pictures that a painter has drawn lately, in the sizes in which they were seen. Here is
// chosen how finely each is held and which part of it, what stands in for that until it is drawn,
// and what goes.
class Textures {
 public:
  // `density` is the painter's.
  Textures(Renderer& renderer, float density) : _renderer(renderer), _density(density) {}

  // What shows a part of a picture over four corners of a screen; none if it has no room there, or
  // can't be drawn.
  const Texture* Of(Picture& picture, const Corners& corners, const Box& part, Vec2 screen);
  // To draw into; none if there is no memory for it.
  Sheet* Target(const Picture& picture);
  // What nothing needs any more goes; once a frame.
  void Tidy();

 private:
  // All that is held of a picture.
  struct Entry {
    // What shows this part of it as finely as needed, or half an octave finer.
    Texture* Fitting(float scale, const Box& part);
    // What may do until there is one: the nearest to it, and the coarsest that is whole.
    Texture* StandIn(float scale, const Box& part);
    Texture* Whole(float scale);
    void See(const Box& part, int64_t frame);
    void Miss(float scale, int64_t frame);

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
    Box part;
    std::future<TrimmedPicture> drawn;
    std::optional<Texture> arriving{};  // once it is drawn
  };

  Entry& EntryOf(const Picture& picture);
  float ScaleFor(const Picture& picture, const Entry& entry, float needed) const;
  Box PartToDraw(const Picture& picture, const Entry& entry, float scale) const;
  bool CanWait(const Picture& picture) const;
  Texture* DrawAtOnce(const Picture& picture, Entry& entry, float scale, Vec2 screen);
  void Redraw(const Picture& picture, const Entry& entry, float scale);
  void TakeRedrawn();
  bool HandOver(Redrawing& redrawing);
  std::optional<Texture> Make(const Picture& picture, float scale, const Box& part,
                              TrimmedPicture drawn);
  void Update(Picture& picture, Texture& texture);
  void Remove(Texture& texture);
  void MakeRoom();

  Renderer& _renderer;
  float _density;
  std::unordered_map<uint64_t, Entry> _entries;
  std::vector<Redrawing> _redrawing;
  size_t _bytes = 0;
  int64_t _frame = 0;
};

}  // namespace engine
