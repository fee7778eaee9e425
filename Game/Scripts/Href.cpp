#include "Game/Scripts/Href.h"

#include <regex>

namespace Tavimor {

std::string Href::GetOutputText(const std::string& outputText) const {
  static const std::regex link(R"(<a href=([^>\n\s]+)>([\s\S]*?)</a>)");
  static const std::regex picture(
      R"(<quad name=([^\n]+?) size=(\d*\.?\d+)(%?) width=\d*\.?\d+%? />)");
  std::string text =
      std::regex_replace(outputText, link, R"(<color=#FF0000><link="$1">$2</link></color>)");
  // A size in per cent has no meaning: such a picture is as high as the letters.
  std::string written;
  auto rest = text.cbegin();
  for (std::sregex_iterator at(text.begin(), text.end(), picture), end; at != end; ++at) {
    const std::smatch& match = *at;
    const std::string sprite = "<sprite name=\"" + match[1].str() + "\">";
    written.append(rest, match[0].first);
    written += match[3].length() ? sprite : "<size=" + match[2].str() + ">" + sprite + "</size>";
    rest = match[0].second;
  }
  return written.append(rest, text.cend());
}

void Href::Rewrite() {
  if (text() == m_OutputText) return;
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
