#include "engine/drawing/Svg.h"

#include <cairo.h>
#include <librsvg/rsvg.h>

#include <cstdio>
#include <cstdlib>
#include <cstring>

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

Pixels DrawSvg(const std::string& text, int width, int height, const std::string& name) {
  return DrawSvg(text, {width, height}, {Vec2(0), Vec2(width, height)}, name);
}

Pixels DrawSvg(const std::string& text, Vec2 whole, const Box& part, const std::string& name) {
  const auto fail = [&](const char* why) {
    LogError(name, " can't be drawn: ", why);
    return Pixels();
  };
  GError* error = nullptr;
  const Document document(
      rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(text.data()), text.size(), &error));
  if (!document) return fail(Problem(error)->message);

  Pixels pixels(static_cast<int>(part.size().x), static_cast<int>(part.size().y));
  const Surface surface(cairo_image_surface_create_for_data(
      pixels.bytes.data(), CAIRO_FORMAT_ARGB32, pixels.width, pixels.height, pixels.width * 4));
  const Context context(cairo_create(surface.get()));
  const Vec2 size = SvgSize(text);
  cairo_translate(context.get(), -part.min.x, -part.min.y);
  cairo_scale(context.get(), whole.x / size.x, whole.y / size.y);
  const RsvgRectangle all{0, 0, size.x, size.y};
  if (!rsvg_handle_render_document(document.get(), context.get(), &all, &error)) {
    return fail(Problem(error)->message);
  }
  cairo_surface_flush(surface.get());
  TakeApart(pixels);
  return pixels;
}

}  // namespace engine
