#include "engine/interface/Fonts.h"

#include <SDL_ttf.h>

#include <filesystem>
#include <map>
#include <memory>

#include "engine/base/Log.h"
#include "engine/base/Texts.h"

namespace engine::fonts {
namespace {

constexpr int kMeasured = 200;  // the size, in pixels, at which runs are measured

struct File {
  const char* regular;
  const char* bold;
  int index = 0;  // in a collection
};

#define NOTO "/usr/share/fonts/truetype/noto/NotoSans"
#define CJK "/usr/share/fonts/opentype/noto/NotoSansCJK-"

// The first ones of a list are the nicest, the last ones know the most.
const std::vector<File>& FilesOf(Script script) {
  static const std::vector<File> european{
      {"/usr/share/fonts/truetype/comfortaa/Comfortaa-Regular.ttf",
       "/usr/share/fonts/truetype/comfortaa/Comfortaa-Bold.ttf"},
      {NOTO "-Regular.ttf", NOTO "-Bold.ttf"},
      {"/usr/share/fonts/truetype/dejavu/DejaVuSans.ttf",
       "/usr/share/fonts/truetype/dejavu/DejaVuSans-Bold.ttf"}};
  static const File fallback{"/usr/share/fonts/truetype/droid/DroidSansFallbackFull.ttf",
                             "/usr/share/fonts/truetype/droid/DroidSansFallbackFull.ttf"};
  // The rounded one writes it as by hand, which is hard to read for a child.
  static const std::vector<File> cyrillic{european[1], european[2]};
  static const std::vector<File> arabic{
      {NOTO "Arabic-Regular.ttf", NOTO "Arabic-Bold.ttf"}, european[0], european[1], european[2]};
  static const std::vector<File> devanagari{
      {NOTO "Devanagari-Regular.ttf", NOTO "Devanagari-Bold.ttf"}, european[0], european[1]};
  static const std::vector<File> japanese{{CJK "Regular.ttc", CJK "Bold.ttc", 0}, fallback};
  static const std::vector<File> korean{{CJK "Regular.ttc", CJK "Bold.ttc", 1}, fallback};
  static const std::vector<File> chinese{{CJK "Regular.ttc", CJK "Bold.ttc", 2}, fallback};
  switch (script) {
    case Script::Cyrillic:
      return cyrillic;
    case Script::Arabic:
      return arabic;
    case Script::Devanagari:
      return devanagari;
    case Script::Chinese:
      return chinese;
    case Script::Japanese:
      return japanese;
    case Script::Korean:
      return korean;
    default:
      return european;
  }
}

const char* Code(Script script) {
  constexpr const char* codes[] = {"Latn", "Cyrl", "Grek", "Arab", "Deva", "Hani", "Kana", "Hang"};
  return codes[static_cast<int>(script)];
}

struct Closer {
  void operator()(TTF_Font* font) const { TTF_CloseFont(font); }
};
// By path and index; none where the file is missing.
struct Open {
  std::unique_ptr<TTF_Font, Closer> measuring, drawing;
  bool missing = false;
};

Open& OpenOf(const File& file, bool bold) {
  // Never closed: the library may be gone before static objects are.
  static auto& all = *new std::map<std::pair<std::string, int>, Open>;
  return all[{bold ? file.bold : file.regular, file.index}];
}

TTF_Font* Get(const File& file, bool bold, std::unique_ptr<TTF_Font, Closer> Open::* use) {
  Open& open = OpenOf(file, bold);
  if (!(open.*use) && !open.missing) {
    if (!TTF_WasInit() && TTF_Init() != 0) LogError("No text can be written: ", TTF_GetError());
    const char* path = bold ? file.bold : file.regular;
    if (std::filesystem::exists(path)) {
      (open.*use).reset(TTF_OpenFontIndex(path, kMeasured, file.index));
    }
    if (open.*use) {
      // Widths grow evenly with the size, so that a layout holds at every size.
      TTF_SetFontHinting((open.*use).get(), TTF_HINTING_LIGHT_SUBPIXEL);
    } else {
      open.missing = true;
      LogWarning("There is no typeface ", path);
    }
  }
  return (open.*use).get();
}

TTF_Font* Get(const Face& face, std::unique_ptr<TTF_Font, Closer> Open::* use) {
  const auto& files = FilesOf(face.script);
  TTF_Font* font = Get(files[static_cast<size_t>(face.file)], face.bold, use);
  if (!font) return nullptr;
  TTF_SetFontScriptName(font, Code(face.script));
  TTF_SetFontDirection(font, face.rightToLeft ? TTF_DIRECTION_RTL : TTF_DIRECTION_LTR);
  return font;
}

int Width(TTF_Font* font, const std::string& text) {
  int width = 0;
  TTF_SizeUTF8(font, text.c_str(), &width, nullptr);
  return width;
}

}  // namespace

Face FaceFor(Script script, bool bold, char32_t character) {
  const auto& files = FilesOf(script);
  int first = -1;
  for (int i = 0; i < static_cast<int>(files.size()); ++i) {
    TTF_Font* font = Get(files[static_cast<size_t>(i)], bold, &Open::measuring);
    if (!font) continue;
    if (first < 0) first = i;
    if (TTF_GlyphIsProvided32(font, character)) return {script, bold, i};
  }
  return {script, bold, std::max(first, 0)};
}

float Advance(const Face& face, std::string_view text) {
  TTF_Font* font = Get(face, &Open::measuring);
  if (!font || text.empty()) return 0.5f * static_cast<float>(text.size());
  // A size is that of the ink; between two strokes it is the way from one to the other.
  const std::string run = "|" + std::string(text) + "|";
  return static_cast<float>(Width(font, run) - Width(font, "||")) / kMeasured;
}

Drawn Draw(const Face& face, std::string_view text, const Look& look) {
  Drawn drawn;
  TTF_Font* font = Get(face, &Open::drawing);
  if (!font || text.empty()) return drawn;
  TTF_SetFontSize(font, std::max(look.size, 1));
  TTF_SetFontStyle(font, look.italic ? TTF_STYLE_ITALIC : TTF_STYLE_NORMAL);
  TTF_SetFontOutline(font, look.outline);
  const std::string run(text);
  SDL_Surface* surface = TTF_RenderUTF8_Blended(font, run.c_str(), {255, 255, 255, 255});
  if (!surface) return drawn;
  if (surface->format->format != SDL_PIXELFORMAT_RGBA32) {
    SDL_Surface* converted = SDL_ConvertSurfaceFormat(surface, SDL_PIXELFORMAT_RGBA32, 0);
    SDL_FreeSurface(surface);
    surface = converted;
    if (!surface) return drawn;
  }
  drawn.width = surface->w;
  drawn.height = surface->h;
  const size_t row = static_cast<size_t>(surface->w) * 4;
  drawn.pixels.resize(row * static_cast<size_t>(surface->h));
  for (int y = 0; y < surface->h; ++y) {
    std::copy_n(static_cast<uint8_t*>(surface->pixels) + y * surface->pitch, row,
                drawn.pixels.data() + static_cast<size_t>(y) * row);
  }
  SDL_FreeSurface(surface);
  // Ink that reaches out to the left of the line's start, or above the face's height, moves it.
  int left = 0;
  if (!face.rightToLeft) {
    TTF_GlyphMetrics32(font, ReadUtf8(text).first, &left, nullptr, nullptr, nullptr, nullptr);
  }
  const int above = std::max(0, drawn.height - TTF_FontHeight(font) - 2 * look.outline);
  // With an outline, the ascent counts it twice.
  const int baseline = above + TTF_FontAscent(font) - look.outline;
  drawn.start = Vec2(look.outline - std::min(left, 0), drawn.height - baseline);
  return drawn;
}

}  // namespace engine::fonts
