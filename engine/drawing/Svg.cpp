#include "engine/drawing/Svg.h"

#include <cairo.h>
#include <librsvg/rsvg.h>

#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <iomanip>
#include <optional>
#include <sstream>

#include "engine/base/Log.h"
#include "engine/base/Xml.h"

namespace engine {
namespace {

template <auto Free>
struct Freeing {
  void operator()(auto* owned) const { Free(owned); }
};
using Document = std::unique_ptr<RsvgHandle, Freeing<g_object_unref>>;
using Problem = std::unique_ptr<GError, Freeing<g_error_free>>;
using Surface = std::unique_ptr<cairo_surface_t, Freeing<cairo_surface_destroy>>;
using Context = std::unique_ptr<cairo_t, Freeing<cairo_destroy>>;

// From the drawing library's order, with the opacity multiplied into the colours, to our own.
void TakeApart(Pixels& pixels) {
  for (size_t i = 0; i < pixels.bytes.size(); i += 4) {
    uint8_t* at = &pixels.bytes[i];
    uint32_t mixed;
    std::memcpy(&mixed, at, 4);
    const uint32_t alpha = mixed >> 24;
    if (alpha == 0) continue;
    for (int c = 0; c < 3; ++c) {
      const uint32_t colour = mixed >> (16 - 8 * c) & 255;
      at[c] = static_cast<uint8_t>(alpha == 255 ? colour : (colour * 255 + alpha / 2) / alpha);
    }
    at[3] = static_cast<uint8_t>(alpha);
  }
}

// The same document, of this size, with nothing but a part of it in view, in its own units; none if
// it doesn't say in the usual way what is in view.
std::optional<std::string> ShowingOnly(const Box& part, const std::string& text, Vec2 size) {
  constexpr std::string_view kView = "viewBox=\"";
  const size_t tag = text.find("<svg"), view = text.find(kView, tag);
  if (view >= text.find('>', tag)) return std::nullopt;
  const size_t begin = view + kView.size(), end = text.find('"', begin);
  double x = 0, y = 0;
  float width = 0, height = 0;
  std::sscanf(&text[begin], "%lf%*[ ,]%lf%*[ ,]%f%*[ ,]%f", &x, &y, &width, &height);
  if (Vec2(width, height) != size) return std::nullopt;
  std::ostringstream only;
  only << std::setprecision(12) << x + part.min.x << ' ' << y + part.min.y << ' ' << part.size().x
       << ' ' << part.size().y;
  return std::string(text).replace(begin, end - begin, only.str());
}

}  // namespace

Vec2 SvgSize(const std::string& text) {
  const size_t begin = text.find("<svg"), end = text.find('>', begin);
  if (end == std::string::npos) return Vec2(0);
  std::string tag = text.substr(begin, end - begin);
  if (tag.back() != '/') tag += '/';
  const auto head = ParseXml(tag + '>');
  if (!head) return Vec2(0);
  const auto value = [&](const char* name) {
    const auto at = head->attributes.find(name);
    return at == head->attributes.end() ? "" : at->second.c_str();
  };
  Vec2 size(std::strtof(value("width"), nullptr), std::strtof(value("height"), nullptr));
  if (size.x <= 0 || size.y <= 0) {
    std::sscanf(value("viewBox"), "%*f%*[ ,]%*f%*[ ,]%f%*[ ,]%f", &size.x, &size.y);
  }
  return size;
}

Pixels DrawSvg(const std::string& text, Vec2 whole, const Box& part, const std::string& name) {
  constexpr int kAtOnce = 1 << 19;  // pixels
  Pixels pixels(static_cast<int>(part.size().x), static_cast<int>(part.size().y));
  const Vec2 size = SvgSize(text), scale = whole / size;
  // Strip by strip: for whatever something shines through, the library takes room for all that is
  // in view once more.
  const int rows = std::max(1, kAtOnce / std::max(1, pixels.width));
  for (int top = 0; top < pixels.height; top += rows) {
    const int height = std::min(rows, pixels.height - top);
    const Vec2 corner = part.min + Vec2(0, top);
    const Box strip{corner / scale, (corner + Vec2(pixels.width, height)) / scale};
    const bool isAll = Vec2(pixels.width, height) == whole;
    const auto shown = isAll ? std::nullopt : ShowingOnly(strip, text, size);
    const std::string& drawn = shown ? *shown : text;
    const RsvgRectangle view = shown ? RsvgRectangle{0, 0, strip.size().x, strip.size().y}
                                     : RsvgRectangle{-strip.min.x, -strip.min.y, size.x, size.y};
    GError* error = nullptr;
    const Document document(rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(drawn.data()),
                                                      drawn.size(), &error));
    const Surface surface(cairo_image_surface_create_for_data(
        pixels.At(0, top), CAIRO_FORMAT_ARGB32, pixels.width, height, pixels.width * 4));
    const Context context(cairo_create(surface.get()));
    cairo_scale(context.get(), scale.x, scale.y);
    if (!document || !rsvg_handle_render_document(document.get(), context.get(), &view, &error)) {
      LogError(name, " can't be drawn: ", Problem(error)->message);
      return {};
    }
    cairo_surface_flush(surface.get());
  }
  TakeApart(pixels);
  return pixels;
}

}  // namespace engine
