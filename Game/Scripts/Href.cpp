#include "Game/Scripts/Href.h"

namespace Tavimor {
namespace {

constexpr size_t kNotFound = std::string_view::npos;
using Rewritten = std::optional<std::string>;  // none: it is no such tag after all

// Rewrites what stands between the two marks. Texts may come from a server: each letter is looked
// at a few times only.
std::string RewriteTags(std::string_view text, std::string_view opening, std::string_view closing,
                        Rewritten (*rewrite)(std::string_view inside)) {
  std::string written;
  for (size_t end; (end = text.find(closing)) != kNotFound;) {
    const size_t start = text.substr(0, end).rfind(opening), inside = start + opening.size();
    const Rewritten tag =
        start == kNotFound ? Rewritten() : rewrite(text.substr(inside, end - inside));
    end += closing.size();
    written += text.substr(0, tag ? start : end);
    written += tag.value_or("");
    text.remove_prefix(end);
  }
  return written.append(text);
}

// terms>the terms
Rewritten RewriteLink(std::string_view inside) {
  const size_t end = inside.find_first_of("> \t\r\n");
  if (end == 0 || end == kNotFound || inside[end] != '>') return std::nullopt;
  return Join("<color=#FF0000><link=\"", inside.substr(0, end), "\">", inside.substr(end + 1),
              "</link></color>");
}

// Takes " size=40" or " size=40%" from the end, and answers what follows the name.
std::optional<std::string_view> TakeNumber(std::string_view& text, std::string_view name) {
  const size_t at = text.rfind(name);
  if (at == kNotFound) return std::nullopt;
  const std::string_view value = text.substr(at + name.size());
  const std::string_view digits = value.substr(0, value.size() - value.ends_with('%'));
  if (digits.empty() || digits.find_first_not_of("0123456789.") != kNotFound) return std::nullopt;
  text = text.substr(0, at);
  return value;
}

// Icons/Star size=40 width=1
Rewritten RewritePicture(std::string_view inside) {
  if (!TakeNumber(inside, " width=")) return std::nullopt;
  const auto size = TakeNumber(inside, " size=");
  if (!size || inside.empty()) return std::nullopt;
  std::string sprite = Join("<sprite name=\"", Href::funLoadSprite ? "Href:" : "", inside, "\">");
  // A size in per cent has no meaning: such a picture is as high as the letters.
  return size->ends_with('%') ? sprite : Join("<size=", *size, ">", sprite, "</size>");
}

}  // namespace

std::string Href::GetOutputText(const std::string& outputText) const {
  return RewriteTags(RewriteTags(outputText, "<a href=", "</a>", &RewriteLink),
                     "<quad name=", " />", &RewritePicture);
}

void Href::Rewrite() {
  if (text() == m_OutputText) return;
  if (funLoadSprite) TextPictureSources()["Href"] = funLoadSprite;
  m_OutputText = GetOutputText(text());
  SetText(m_OutputText);
}

void Href::OnPointerClick(PointerEvent& event) {
  const Ref<Canvas> canvas = GetInParents<Canvas>();
  if (!canvas) return;
  const Vec2 point = transform().ToLocal(WithZ(canvas->FromScreen(event.position)));
  for (const Link& link : Links()) {
    for (const Box& box : link.boxes) {
      if (box.Contains(point)) return m_OnHrefClick(link.name);
    }
  }
}

}  // namespace Tavimor
