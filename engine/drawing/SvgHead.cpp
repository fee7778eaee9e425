#include "engine/drawing/SvgHead.h"

#include <cstdio>
#include <cstdlib>

#include "engine/base/Log.h"

namespace engine {

SvgHead::SvgHead(const std::string& text) {
  begin = text.find("<svg");
  end = begin == std::string::npos ? begin : text.find('>', begin);
  if (end == std::string::npos) return;
  for (size_t at = begin + 4;;) {
    const size_t equals = text.find('=', at);
    if (equals == std::string::npos || equals > end) break;
    const size_t open = text.find_first_of("\"'", equals);
    const size_t close = open < end ? text.find(text[open], open + 1) : std::string::npos;
    if (close == std::string::npos) break;
    const size_t first = text.find_first_not_of(" \t\r\n", at);
    const std::string key = text.substr(first, text.find_first_of(" \t\r\n=", first) - first);
    const std::string value = text.substr(open + 1, close - open - 1);
    if (key == "width") {
      size.x = std::strtof(value.c_str(), nullptr);
    } else if (key == "height") {
      size.y = std::strtof(value.c_str(), nullptr);
    } else if (key == "viewBox") {
      viewBox = value;
    } else if (key != "preserveAspectRatio") {
      others += " " + text.substr(first, close + 1 - first);
    }
    at = close + 1;
  }
  if (viewBox.empty()) {
    viewBox = Join("0 0 ", size.x, " ", size.y);
  } else if (size.x <= 0 || size.y <= 0) {
    float x = 0, y = 0;
    std::sscanf(viewBox.c_str(), "%f%*[ ,]%f%*[ ,]%f%*[ ,]%f", &x, &y, &size.x, &size.y);
  }
}

}  // namespace engine
