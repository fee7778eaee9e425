#pragma once

#include "engine/interface/Canvas.h"
#include "engine/interface/TextLayout.h"

namespace engine {

// Written text in any of the game's languages. Rich text knows <b>, <i>, <color=#RRGGBB>,
// <size=N>, <link="…"> and <sprite name="…">, a picture as high as the letters by its path.
class Text : public Graphic {
  SCENE(Text, Graphic, _text, _size, _bestFit, _align, _bold, _rich, _outline, _outlineColour,
        _wrap, _lineSpacing)

 public:
  const std::string& text() const { return _text; }
  void SetText(std::string text);
  float size() const { return _size; }  // of the letters, in canvas units
  void SetSize(float size);
  // It then takes the largest size between these two that fits its rectangle; 0, 0 ends that.
  void SetBestFit(float smallest, float largest);
  float shownSize() const;  // as best fit has chosen it
  Align align() const { return _align; }
  void SetAlign(Align align);
  void SetOutline(float width, Colour colour);  // in canvas units
  // The width of its longest line if none is wrapped; the height of all lines as they are.
  Vec2 NeededSize() const;

  // Where each written character has come to stand, in the text's own space. Blanks at the end of a
  // line have no place; accents belong to their letter.
  struct Character {
    size_t at;  // its first byte in the text without tags
    int line;
    Box box;
  };
  std::vector<Character> Characters() const;
  std::string PlainText() const;  // without tags; a picture is the character U+FFFC
  struct Link {
    std::string name;
    std::vector<Box> boxes;  // one a line
  };
  std::vector<Link> Links() const;

 protected:
  void DrawWith(const CanvasPen& pen) override;

 private:
  struct Written;  // its layout, and its letters as pictures
  Written& Laid() const;

  std::string _text;
  float _size = 40;
  Vec2 _bestFit{0};  // smallest and largest size that it may choose; 0, 0 leaves the size alone
  Align _align = Align::MiddleCenter;
  bool _bold = false;
  bool _rich = true;
  float _outline = 0;  // canvas units
  Colour _outlineColour{0, 0, 0, 1};
  bool _wrap = true;
  float _lineSpacing = 1;

  mutable std::shared_ptr<Written> _written;  // none after a change
};

}  // namespace engine
