#include <algorithm>
#include <map>

#include "engine/base/Texts.h"
#include "engine/interface/TextLayout.h"
#include "engine/interface/TextPictures.h"

namespace engine {
namespace {

std::shared_ptr<Picture> PictureInText(const std::string& name) {
  const size_t colon = name.find(':');
  if (colon == std::string::npos) return Picture::Load(name);
  const auto source = TextPictureSources().find(name.substr(0, colon));
  return source == TextPictureSources().end() ? nullptr : source->second(name.substr(colon + 1));
}

struct Tag {
  std::string name, value;
  bool closes = false;
};

std::string Trimmed(std::string_view text) {
  const size_t from = text.find_first_not_of(" \"'");
  if (from == std::string_view::npos) return {};
  return std::string(text.substr(from, text.find_last_not_of(" \"'") - from + 1));
}

// What stands between < and >: name, or name = value, or name attribute="value".
Tag ReadTag(std::string_view inside) {
  Tag tag;
  if (inside.starts_with('/')) {
    tag.closes = true;
    inside.remove_prefix(1);
  }
  tag.name = LowerCase(inside.substr(0, inside.find_first_of(" =")));
  const size_t equals = inside.find('=');
  if (equals != std::string_view::npos) tag.value = Trimmed(inside.substr(equals + 1));
  return tag;
}

std::optional<Colour> ReadColour(const std::string& text) {
  static const std::map<std::string, const char*> names{
      {"black", "#000000"},  {"white", "#FFFFFF"}, {"grey", "#808080"},   {"red", "#FF0000"},
      {"orange", "#FFA500"}, {"green", "#008000"}, {"yellow", "#FFFF00"}, {"blue", "#0000FF"}};
  const auto named = names.find(text);
  Colour colour;
  if (!Colour::Parse(named == names.end() ? text : named->second, colour)) return std::nullopt;
  return colour;
}

}  // namespace

RichText::RichText(const std::string& text, bool tags, bool bold) {
  TextStyle style;
  style.bold = bold;
  styles.push_back(style);
  size_t current = 0;
  std::vector<std::pair<std::string, TextStyle>> open;  // with the style before each tag

  auto add = [&](std::string_view bytes, char32_t code) {
    characters.push_back({code, plain.size(), current});
    plain += bytes;
  };
  auto use = [&](const TextStyle& next) {
    style = next;
    const auto known = std::find(styles.begin(), styles.end(), style);
    current = static_cast<size_t>(known - styles.begin());
    if (known == styles.end()) styles.push_back(style);
  };
  // False for what isn't a tag, and is written as it stands.
  auto apply = [&](const Tag& tag) {
    if (tag.closes) {
      for (size_t i = open.size(); i-- > 0;) {
        if (open[i].first != tag.name) continue;
        use(open[i].second);
        open.resize(i);
        return true;
      }
      return false;
    }
    TextStyle next = style;
    if (tag.name == "b") {
      next.bold = true;
    } else if (tag.name == "i") {
      next.italic = true;
    } else if (tag.name == "color") {
      const auto colour = ReadColour(tag.value);
      if (!colour) return false;
      next.colour = colour;
    } else if (tag.name == "size") {
      next.size = static_cast<float>(std::atof(tag.value.c_str()));
      if (next.size <= 0) return false;
    } else if (tag.name == "link") {
      next.link = static_cast<int>(links.size());
      links.push_back(tag.value);
    } else if (tag.name == "sprite") {
      const TextStyle before = style;
      next.picture = PictureInText(tag.value);
      if (!next.picture) return false;
      use(next);
      add("\uFFFC", 0xFFFC);
      use(before);
      return true;
    } else {
      return false;
    }
    open.emplace_back(tag.name, style);
    use(next);
    return true;
  };

  for (size_t at = 0; at < text.size();) {
    if (tags && text[at] == '<') {
      const size_t end = text.find('>', at);
      if (end != std::string::npos &&
          apply(ReadTag(std::string_view(text).substr(at + 1, end - at - 1)))) {
        at = end + 1;
        continue;
      }
    }
    const std::string_view rest = std::string_view(text).substr(at);
    const auto [code, length] = ReadUtf8(rest);
    if (code != '\r') add(code == 0xFFFD ? "\uFFFD" : rest.substr(0, length), code);
    at += length;
  }
}

}  // namespace engine
