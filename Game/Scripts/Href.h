#pragma once

#include "engine/interface/Text.h"
#include "engine/interface/TextPictures.h"

namespace Tavimor {

// A text with links and pictures in it: <a href=terms>the terms</a>, <quad name=Icons/Star size=40
// width=1 />. A link is red and tells when it is touched. No room uses it yet.
class Href : public Text, public IPointerClick {
  SCENE(Href, Text, m_OnHrefClick)

 public:
  using HrefClickEvent = Event<std::string>;
  HrefClickEvent& onHrefClick() { return m_OnHrefClick; }  // with the link's name
  static inline TextPictureSource funLoadSprite;  // without it, pictures are packed resources

 protected:
  // The text as the engine's own text writes it.
  virtual std::string GetOutputText(const std::string& outputText) const;
  void OnCreated() override { Rewrite(); }
  void OnLateFrame() override { Rewrite(); }
  void OnPointerClick(PointerEvent& event) override;

 private:
  void Rewrite();

  HrefClickEvent m_OnHrefClick;
  std::string m_OutputText;
};

// Hears the links of the text beside it, and does nothing with them. No room uses it yet.
class ClickHref : public Component {
  SCENE(ClickHref, Component)

 public:
  void OnHrefClick(const std::string&) {}

 protected:
  void OnCreated() override { textPic = Get<Href>(); }
  void OnEnabled() override {
    if (textPic) Hear(textPic->onHrefClick(), {this, &ClickHref::OnHrefClick});
  }

 private:
  Ref<Href> textPic;
};

}  // namespace Tavimor
