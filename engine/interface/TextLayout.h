#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/drawing/Picture.h"
#include "engine/interface/Fonts.h"

namespace engine {

enum class Align {
  UpperLeft,
  UpperCenter,
  UpperRight,
  MiddleLeft,
  MiddleCenter,
  MiddleRight,
  LowerLeft,
  LowerCenter,
  LowerRight,
};

// What tags say of the letters between them.
struct TextStyle {
  bool bold = false, italic = false;
  std::optional<Colour> colour;
  float size = 0;  // 0: the text's own
  int link = -1;
  std::shared_ptr<Picture> picture;  // stands in the place of one character
  bool operator==(const TextStyle&) const = default;
};

// A text without its tags; each character knows what they said.
struct RichText {
  struct Character {
    char32_t code;
    size_t at;  // its first byte
    size_t style;
  };
  std::string plain;  // a picture is the character U+FFFC
  std::vector<Character> characters;
  std::vector<TextStyle> styles;
  std::vector<std::string> links;

  RichText(const std::string& text, bool tags, bool bold);
};

// Where the letters of a text come to stand: lines of runs, each of one script, style and
// direction. Lengths are in the text's own space.
class TextLayout {
 public:
  struct Wish {
    float size = 40;
    Vec2 bestFit{0};  // smallest and largest size to choose from; 0, 0 leaves the size alone
    Align align = Align::MiddleCenter;
    bool wrap = true;
    float lineSpacing = 1;
  };
  struct Run {
    size_t from, to;  // characters of the rich text
    size_t style;
    fonts::Face face;
    int level;    // odd: from right to left
    float size;   // of its letters
    float width;  // from its start to where the next one starts
    Vec2 start;   // its left end on the line
    int line;
  };

  TextLayout(const RichText& text, const Wish& wish, Box room);

  const std::vector<Run>& runs() const { return _runs; }
  float size() const { return _size; }
  Vec2 neededSize() const;  // unwrapped width, height as it is wrapped
  // Between the characters that are drawn as one, as a letter and its accents.
  struct Place {
    size_t character;
    int line;
    Box box;
  };
  std::vector<Place> Places() const;
  std::string Bytes(const Run& run) const;

 private:
  struct Letter {
    fonts::Face face;
    int level = 0;
    bool joins = false;  // belongs to the one before it
  };
  // What is never parted, and the blanks behind it.
  struct Word {
    size_t from, to, next;
    float width = 0, blank = 0;  // at a letter size of 1
    bool ends = false;           // the line does
  };
  struct Line {
    size_t from, to;
  };

  void ReadScripts();
  void FindWords();
  bool CanPart(size_t before) const;
  float Factor(size_t character) const;  // its size by the text's own
  float Measure(size_t from, size_t to) const;
  std::vector<Line> Wrapped(float size, float width, bool& tooLong) const;
  float Height(const std::vector<Line>& lines, float size) const;
  float LineFactor(const Line& line) const;
  void Arrange(Box room);
  std::vector<Run> Runs(size_t from, size_t to) const;  // at a letter size of 1

  const RichText& _text;
  Wish _wish;
  float _size;
  float _widest = 0;  // line, unwrapped, at a letter size of 1
  int _base = 0;      // the level of the whole text
  std::vector<Letter> _letters;
  std::vector<Word> _words;
  std::vector<Line> _lines;
  std::vector<Run> _runs;
};

}  // namespace engine
