#include "engine/interface/TextLayout.h"

#include <algorithm>

namespace engine {
namespace {

using fonts::Script;

// Of a line, in shares of the letter size. All scripts share them, so that a text keeps its lines
// when its language changes.
constexpr float kAbove = 0.95f;
constexpr float kBelow = 0.25f;

constexpr char32_t kPicture = 0xFFFC;

enum class Kind { Letter, RightToLeft, Digit, Neutral };

bool In(char32_t c, char32_t from, char32_t to) { return c >= from && c <= to; }

bool IsDigit(char32_t c) { return In(c, '0', '9') || In(c, 0x660, 0x669) || In(c, 0x6F0, 0x6F9); }
bool IsBlank(char32_t c) { return c == ' ' || c == '\t' || c == 0x3000 || c == 0x200B; }

bool JoinsTheOneBefore(char32_t c) {
  return In(c, 0x300, 0x36F) || In(c, 0x64B, 0x65F) || c == 0x670 || In(c, 0x900, 0x903) ||
         In(c, 0x93A, 0x94F) || In(c, 0x951, 0x957) || In(c, 0x962, 0x963) || c == 0x200D ||
         In(c, 0xFE00, 0xFE0F) || In(c, 0x3099, 0x309A);
}

// None for what belongs to no script: digits, blanks, punctuation.
std::optional<Script> ScriptOf(char32_t c) {
  if (In(c, 'A', 'Z') || In(c, 'a', 'z') || In(c, 0xC0, 0x24F) || In(c, 0x1E00, 0x1EFF)) {
    return Script::Latin;
  }
  if (c < 0x370) return std::nullopt;
  if (In(c, 0x370, 0x3FF) || In(c, 0x1F00, 0x1FFF)) return Script::Greek;
  if (In(c, 0x400, 0x52F)) return Script::Cyrillic;
  if (In(c, 0x600, 0x6FF) || In(c, 0x750, 0x77F) || In(c, 0x8A0, 0x8FF) || In(c, 0xFB50, 0xFDFF) ||
      In(c, 0xFE70, 0xFEFE)) {
    return Script::Arabic;
  }
  if (In(c, 0x900, 0x97F)) return Script::Devanagari;
  if (In(c, 0x1100, 0x11FF) || In(c, 0x3130, 0x318F) || In(c, 0xAC00, 0xD7AF)) {
    return Script::Korean;
  }
  if (In(c, 0x3040, 0x30FF) || In(c, 0x31F0, 0x31FF) || In(c, 0xFF66, 0xFF9F)) {
    return Script::Japanese;
  }
  if (In(c, 0x2E80, 0x2FDF) || In(c, 0x3001, 0x303F) || In(c, 0x3400, 0x9FFF) ||
      In(c, 0xF900, 0xFAFF) || In(c, 0xFF01, 0xFFEF) || In(c, 0x20000, 0x3FFFF)) {
    return Script::Chinese;
  }
  return std::nullopt;
}

Kind KindOf(char32_t c) {
  if (IsDigit(c)) return Kind::Digit;
  const bool isArabicMark = c == 0x60C || c == 0x61B || c == 0x61F;
  const auto script = ScriptOf(c);
  if (!script || isArabicMark) return Kind::Neutral;
  return *script == Script::Arabic ? Kind::RightToLeft : Kind::Letter;
}

bool IsWide(char32_t c) {
  const auto script = ScriptOf(c);
  return script == Script::Chinese || script == Script::Japanese;
}
bool NeverBegins(char32_t c) {  // a line
  return std::u32string_view(
             U"、。，．：；？！）」』】》〉〕］｝・ー…”’ぁぃぅぇぉっゃゅょァィゥェォッャュョ"
             U"!),.:;?]}%")
             .find(c) != std::u32string_view::npos;
}
bool NeverEnds(char32_t c) {
  return std::u32string_view(U"（「『【《〈〔［｛“‘([{").find(c) != std::u32string_view::npos;
}

// The levels say how far parts of the line run against one another: the innermost turn first.
void Reorder(std::vector<TextLayout::Run>& runs) {
  int highest = 0;
  for (const auto& run : runs) highest = std::max(highest, run.level);
  for (int level = highest; level > 0; --level) {
    for (auto from = runs.begin(); from != runs.end();) {
      from = std::find_if(from, runs.end(), [&](auto& run) { return run.level >= level; });
      const auto to = std::find_if(from, runs.end(), [&](auto& run) { return run.level < level; });
      std::reverse(from, to);
      from = to;
    }
  }
}

}  // namespace

TextLayout::TextLayout(const RichText& text, const Wish& wish, Box room)
    : _text(text), _wish(wish), _size(wish.size) {
  ReadScripts();
  FindWords();
  const Vec2 space = room.size();
  const float width = _wish.wrap && space.x > 0 ? space.x : INFINITY;
  bool tooLong = false;
  if (_wish.bestFit.y > 0) {
    auto fits = [&](float size) {
      tooLong = !_wish.wrap && _widest * size > space.x;
      return Height(Wrapped(size, width, tooLong), size) <= space.y && !tooLong;
    };
    int low = static_cast<int>(std::max(1.0f, _wish.bestFit.x));
    int high = std::max(low, static_cast<int>(_wish.bestFit.y));
    while (low < high) {
      const int middle = (low + high + 1) / 2;
      if (fits(static_cast<float>(middle))) {
        low = middle;
      } else {
        high = middle - 1;
      }
    }
    _size = static_cast<float>(low);
  }
  _lines = Wrapped(_size, width, tooLong);
  Arrange(room);
}

void TextLayout::ReadScripts() {
  const auto& all = _text.characters;
  const size_t count = all.size();
  _letters.resize(count);

  // Han characters are written the Japanese way where the text has kana.
  const bool japanese = std::any_of(all.begin(), all.end(),
                                    [](auto& c) { return ScriptOf(c.code) == Script::Japanese; });
  std::vector<Kind> kinds(count);
  std::vector<std::optional<Script>> scripts(count);
  for (size_t i = 0; i < count; ++i) {
    kinds[i] = KindOf(all[i].code);
    scripts[i] = ScriptOf(all[i].code);
    if (japanese && scripts[i] == Script::Chinese) scripts[i] = Script::Japanese;
  }

  const auto strong = std::find_if(kinds.begin(), kinds.end(), [](Kind kind) {
    return kind == Kind::Letter || kind == Kind::RightToLeft;
  });
  _base = strong != kinds.end() && *strong == Kind::RightToLeft;

  // Which way the text ran before each character, and will run after it.
  const Kind outside = _base ? Kind::RightToLeft : Kind::Letter;
  std::vector<Kind> after(count + 1, outside);
  for (size_t i = count; i-- > 0;) {
    after[i] = all[i].code == '\n' ? outside : kinds[i] == Kind::Neutral ? after[i + 1] : kinds[i];
  }
  Kind before = outside, last = outside;  // with digits, and the last letter alone
  std::optional<Script> script;
  for (size_t i = 0; i < count; ++i) {
    Letter& letter = _letters[i];
    const char32_t code = all[i].code;
    if (code == '\n') before = last = outside;
    switch (kinds[i]) {
      case Kind::Letter:
        letter.level = _base ? 2 : 0;
        break;
      case Kind::RightToLeft:
        letter.level = 1;
        break;
      case Kind::Digit:
        letter.level = _base || last == Kind::RightToLeft ? 2 : 0;
        break;
      case Kind::Neutral: {
        const Kind next = after[i];
        const bool inNumber = before == Kind::Digit && next == Kind::Digit && !IsBlank(code) &&
                              i > 0 && IsDigit(all[i - 1].code) && i + 1 < count &&
                              IsDigit(all[i + 1].code);
        const bool right = last == Kind::RightToLeft && next != Kind::Letter;
        const bool left = before == Kind::Letter && next == Kind::Letter;
        letter.level = inNumber ? _letters[i - 1].level
                       : right  ? 1
                       : left   ? (_base ? 2 : 0)
                                : _base;
      }
    }
    if (kinds[i] != Kind::Neutral) before = kinds[i];
    if (kinds[i] == Kind::Letter || kinds[i] == Kind::RightToLeft) last = kinds[i];

    letter.joins =
        i > 0 && (JoinsTheOneBefore(code) || all[i - 1].code == 0x94D || all[i - 1].code == 0x200D);
    if (letter.joins) {
      letter.face = _letters[i - 1].face;
      letter.level = _letters[i - 1].level;
      continue;
    }
    if (scripts[i]) {
      script = scripts[i];
    } else if (!script) {
      const auto next = std::find_if(scripts.begin() + static_cast<std::ptrdiff_t>(i),
                                     scripts.end(), [](auto& s) { return s.has_value(); });
      script = next == scripts.end() ? Script::Latin : *next;
    }
    // Digits look the same in all languages that use them.
    const bool digit = In(code, '0', '9');
    const bool bold = _text.styles[all[i].style].bold;
    if (code == '\n' || code == kPicture) continue;
    letter.face = fonts::FaceFor(digit && !IsWide(code) ? Script::Latin : *script, bold, code);
    letter.face.rightToLeft = letter.level % 2 == 1;
  }
}

bool TextLayout::CanPart(size_t before) const {
  const char32_t last = _text.characters[before - 1].code, next = _text.characters[before].code;
  if (_letters[before].joins || NeverBegins(next) || NeverEnds(last)) return false;
  return IsWide(last) || IsWide(next) || last == kPicture || next == kPicture ||
         (last == '-' && !IsDigit(next) && before > 1 &&
          !IsBlank(_text.characters[before - 2].code));
}

void TextLayout::FindWords() {
  const auto& all = _text.characters;
  for (size_t at = 0; at < all.size();) {
    Word word{at, at, at};
    while (word.to < all.size() && !IsBlank(all[word.to].code) && all[word.to].code != '\n' &&
           (word.to == at || !CanPart(word.to))) {
      ++word.to;
    }
    word.next = word.to;
    while (word.next < all.size() && IsBlank(all[word.next].code)) ++word.next;
    word.width = Measure(word.from, word.to);
    word.blank = Measure(word.to, word.next);
    if (word.next < all.size() && all[word.next].code == '\n') {
      word.ends = true;
      ++word.next;
    }
    at = word.next;
    _words.push_back(word);
  }
  float line = 0;
  for (const Word& word : _words) {
    _widest = std::max(_widest, line + word.width);
    line = word.ends ? 0 : line + word.width + word.blank;
  }
}

Vec2 TextLayout::neededSize() const { return {_widest * _size, Height(_lines, _size)}; }

float TextLayout::Factor(size_t character) const {
  const TextStyle& style = _text.styles[_text.characters[character].style];
  return style.size > 0 ? style.size / _wish.size : 1;
}

std::string TextLayout::Bytes(const Run& run) const {
  const size_t end =
      run.to < _text.characters.size() ? _text.characters[run.to].at : _text.plain.size();
  const size_t from = _text.characters[run.from].at;
  return _text.plain.substr(from, end - from);
}

std::vector<TextLayout::Run> TextLayout::Runs(size_t from, size_t to) const {
  std::vector<Run> runs;
  for (size_t i = from; i < to; ++i) {
    const auto& character = _text.characters[i];
    const Letter& letter = _letters[i];
    if (!runs.empty() && runs.back().style == character.style && runs.back().face == letter.face &&
        runs.back().level == letter.level && character.code != kPicture) {
      ++runs.back().to;
    } else {
      runs.push_back({i, i + 1, character.style, letter.face, letter.level, Factor(i)});
    }
  }
  for (Run& run : runs) {
    const auto& picture = _text.styles[run.style].picture;
    const float width = picture ? picture->size().x / std::max(picture->size().y, 1.0f)
                                : fonts::Advance(run.face, Bytes(run));
    run.width = width * run.size;
  }
  return runs;
}

float TextLayout::Measure(size_t from, size_t to) const {
  float width = 0;
  for (const Run& run : Runs(from, to)) width += run.width;
  return width;
}

std::vector<TextLayout::Line> TextLayout::Wrapped(float size, float width, bool& tooLong) const {
  std::vector<Line> lines;
  const float room = width / size + 0.001f;
  bool open = false;
  float x = 0;
  for (const Word& word : _words) {
    if (open && x + word.width > room) open = false;
    if (!open) {
      lines.push_back({word.from, word.to});
      x = 0;
    }
    if (word.width > room) {
      tooLong = true;
      // It goes on wherever the line is full.
      for (size_t i = word.from; i < word.to;) {
        size_t next = i + 1;
        while (next < word.to && _letters[next].joins) ++next;
        const float step = Measure(i, next);
        if (x > 0 && x + step > room) {
          lines.back().to = i;
          lines.push_back({i, word.to});
          x = 0;
        }
        x += step;
        i = next;
      }
    } else {
      x += word.width;
    }
    lines.back().to = word.to;
    x += word.blank;
    open = !word.ends;
  }
  return lines;
}

float TextLayout::LineFactor(const Line& line) const {
  float factor = line.from == line.to ? 1 : 0;
  for (size_t i = line.from; i < line.to; ++i) factor = std::max(factor, Factor(i));
  return factor;
}

float TextLayout::Height(const std::vector<Line>& lines, float size) const {
  float height = 0;
  for (const Line& line : lines) {
    height += LineFactor(line) * size * (kAbove + kBelow) * (height > 0 ? _wish.lineSpacing : 1);
  }
  return height;
}

void TextLayout::Arrange(Box room) {
  const int row = static_cast<int>(_wish.align) / 3, column = static_cast<int>(_wish.align) % 3;
  const float height = Height(_lines, _size);
  float top = room.max.y - (room.size().y - height) * static_cast<float>(row) / 2;
  for (size_t i = 0; i < _lines.size(); ++i) {
    std::vector<Run> runs = Runs(_lines[i].from, _lines[i].to);
    Reorder(runs);
    float width = 0;
    for (Run& run : runs) {
      run.size *= _size;
      run.width *= _size;
      width += run.width;
    }
    const float tall = LineFactor(_lines[i]) * _size;
    if (i > 0) top -= tall * (kAbove + kBelow) * (_wish.lineSpacing - 1);
    float x = room.min.x + (room.size().x - width) * static_cast<float>(column) / 2;
    for (Run& run : runs) {
      run.start = {x, top - tall * kAbove};
      run.line = static_cast<int>(i);
      x += run.width;
      _runs.push_back(run);
    }
    top -= tall * (kAbove + kBelow);
  }
}

std::vector<TextLayout::Place> TextLayout::Places() const {
  std::vector<Place> places;
  for (const Run& run : _runs) {
    const bool picture = _text.styles[run.style].picture != nullptr;
    const float bottom = run.start.y - kBelow * run.size, top = run.start.y + kAbove * run.size;
    float from = 0;
    for (size_t i = run.from; i < run.to;) {
      size_t next = i + 1;
      while (next < run.to && _letters[next].joins) ++next;
      Run part = run;
      part.to = next;
      const float to = picture || next == run.to
                           ? run.width
                           : std::max(from, fonts::Advance(run.face, Bytes(part)) * run.size);
      const float x = run.start.x;
      const Box box = run.face.rightToLeft
                          ? Box{{x + run.width - to, bottom}, {x + run.width - from, top}}
                          : Box{{x + from, bottom}, {x + to, top}};
      places.push_back({i, run.line, box});
      from = to;
      i = next;
    }
  }
  std::sort(places.begin(), places.end(),
            [](const Place& a, const Place& b) { return a.character < b.character; });
  return places;
}

}  // namespace engine
