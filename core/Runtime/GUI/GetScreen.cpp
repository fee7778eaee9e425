#include "core/Runtime/GUI/GetScreen.h"

namespace JXT {

Ref<Camera> GetScreen::FindCamera() {
  auto all = Camera::All();
  if (all.empty()) all = FindAllInScenes<Camera>();  // while a scene is created, none is live yet
  const auto first = [&](auto&& fits) {
    auto at = std::find_if(all.begin(), all.end(), fits);
    return at == all.end() ? nullptr : *at;
  };
  if (auto main = first([](auto& each) { return each->object().tag() == "MainCamera"; })) {
    return main;
  }
  auto named = first([](auto& each) { return each->name() == "Main Camera"; });
  return named || all.empty() ? named : all.front();
}

Vec3 GetScreen::MinWorld(const Camera& cam) {
  return WithZ(cam.view().min, cam.transform().position().z);
}

Vec3 GetScreen::MaxWorld(const Camera& cam) {
  return WithZ(cam.view().max, cam.transform().position().z);
}

}  // namespace JXT
