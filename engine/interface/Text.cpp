#include "engine/interface/Text.h"

#include <cmath>

namespace engine {

struct Text::Written {
  // A run's letters, white, and where the run begins in the picture, in pixels.
  struct LetterPicture {
    std::shared_ptr<Picture> picture;
    Vec2 start{0};
  };

  RichText rich;
  Box room;
  TextLayout layout;

  // For each run, made for a number of pixels for one unit.
  std::vector<LetterPicture> letters, outlines;
  float drawnFor = 0, askedFor = 0;

  Written(const Text& text, Box box)
      : rich(text._text, text._rich, text._bold),
        room(box),
        layout(rich, {text._size, text._bestFit, text._align, text._wrap, text._lineSpacing}, box) {
  }

  // A text that grows or shrinks is drawn anew when it has come to rest, or is far off.
  void DrawFor(float scale, float outline) {
    const bool rests = std::exchange(askedFor, scale) == scale;
    if (scale == drawnFor || (!rests && drawnFor > 0.7f * scale && drawnFor < 1.5f * scale)) return;
    drawnFor = scale;
    letters = Make(scale, 0);
    outlines.clear();
    if (outline > 0) {
      outlines = Make(scale, std::max(1, static_cast<int>(std::lround(outline * scale))));
    }
  }

  std::vector<LetterPicture> Make(float scale, int outline) const {
    std::vector<LetterPicture> made;
    for (const auto& run : layout.runs()) {
      LetterPicture& one = made.emplace_back();
      const TextStyle& style = rich.styles[run.style];
      if (style.picture) continue;
      const int size = static_cast<int>(std::lround(run.size * scale));
      auto drawn = fonts::Draw(run.face, layout.Bytes(run), {size, outline, style.italic});
      one.start = drawn.start;
      if (drawn.width > 0 && drawn.height > 0) {
        one.picture =
            Picture::FromPixels("Text", drawn.width, drawn.height, std::move(drawn.pixels));
      }
    }
    return made;
  }

  void DrawRun(const CanvasPen& pen, const Mat4& toPixels, const TextLayout::Run& run,
               const LetterPicture& letters, Colour colour) const {
    if (!letters.picture) return;
    const float scale = drawnFor;
    const Vec2 low = run.start - letters.start / scale;
    Corners corners = CornersOf(toPixels, {low, low + letters.picture->size() / scale});
    // Upright letters stand on whole pixels, so that they stay sharp.
    const Vec2 across = corners[3] - corners[0];
    if (across.y == 0 && across.x > 0) {
      const float density = pen.painter.density();
      const Vec2 shift = glm::round(corners[0] * density) / density - corners[0];
      for (Vec2& corner : corners) corner += shift;
    }
    pen.painter.Draw(*letters.picture, corners, {Vec2(0), Vec2(1)}, colour);
  }
};

Text::Written& Text::Laid() const {
  const Box box = rect().rect();
  if (!_written || _written->room.min != box.min || _written->room.max != box.max) {
    _written = std::make_shared<Written>(*this, box);
  }
  return *_written;
}

void Text::SetText(std::string text) {
  if (text == _text) return;
  _text = std::move(text);
  _written = nullptr;
}

void Text::SetSize(float size) {
  if (size == _size) return;
  _size = size;
  _written = nullptr;
}

void Text::SetAlign(Align align) {
  _align = align;
  _written = nullptr;
}

void Text::SetBestFit(float smallest, float largest) {
  _bestFit = {smallest, largest};
  _written = nullptr;
}

void Text::SetOutline(float width, Colour colour) {
  _outline = width;
  _outlineColour = colour;
  _written = nullptr;
}

float Text::shownSize() const { return Laid().layout.size(); }
Vec2 Text::NeededSize() const { return Laid().layout.neededSize(); }
std::string Text::PlainText() const { return Laid().rich.plain; }

std::vector<Text::Character> Text::Characters() const {
  const Written& written = Laid();
  std::vector<Character> all;
  for (const auto& place : written.layout.Places()) {
    all.push_back({written.rich.characters[place.character].at, place.line, place.box});
  }
  return all;
}

std::vector<Text::Link> Text::Links() const {
  const Written& written = Laid();
  std::vector<Link> links;
  for (const std::string& name : written.rich.links) links.push_back({name, {}});
  std::vector<int> lines(links.size(), -1);
  for (const auto& place : written.layout.Places()) {
    const auto& character = written.rich.characters[place.character];
    const int link = written.rich.styles[character.style].link;
    if (link < 0) continue;
    auto& boxes = links[static_cast<size_t>(link)].boxes;
    if (std::exchange(lines[static_cast<size_t>(link)], place.line) != place.line) {
      boxes.push_back(place.box);
    } else {
      boxes.back() = boxes.back().Joined(place.box);
    }
  }
  return links;
}

void Text::DrawWith(const CanvasPen& pen) {
  if (_text.empty()) return;
  Written& written = Laid();
  const Mat4 toPixels = pen.toPixels * transform().matrix();
  const float density = pen.painter.density();
  written.DrawFor(Length(Vec2(toPixels[1])) * density, _outline);
  const Colour faded{1, 1, 1, pen.opacity * _colour.a};
  const auto& runs = written.layout.runs();
  for (size_t i = 0; i < written.outlines.size(); ++i) {
    written.DrawRun(pen, toPixels, runs[i], written.outlines[i], _outlineColour * faded);
  }
  for (size_t i = 0; i < runs.size(); ++i) {
    const TextStyle& style = written.rich.styles[runs[i].style];
    if (style.picture) {
      const Vec2 low = runs[i].start - Vec2(0, 0.15f * runs[i].size);
      const Vec2 high = low + Vec2(runs[i].width, runs[i].size);
      pen.painter.Draw(*style.picture, CornersOf(toPixels, {low, high}), {Vec2(0), Vec2(1)}, faded);
    } else {
      const Colour colour = style.colour.value_or(_colour.WithAlpha(1));
      written.DrawRun(pen, toPixels, runs[i], written.letters[i], colour * faded);
    }
  }
}

}  // namespace engine
