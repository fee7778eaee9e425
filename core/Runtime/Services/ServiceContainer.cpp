#include "core/Runtime/Services/ServiceContainer.h"

#include "engine/interface/Canvas.h"

namespace JXT {

SceneObject& ServiceContainer::container() {
  if (!_container) {
    _container = SceneObject::Make("ServiceContainer");
    _container->KeepForever();
  }
  return *_container;
}

RectTransform& ServiceContainer::canvas() {
  if (!_canvas) {
    SceneObject& object = SceneObject::MakeRect("ServiceCanvas", &container());
    Canvas& canvas = object.Add<Canvas>();
    canvas.SetExpand(true);
    canvas.SetOrder(32766);
    _canvas = object.Get<RectTransform>();
  }
  return *_canvas;
}

SceneObject& ServiceContainer::Instantiate(const SceneObject& original) {
  return Copy(original, &container());
}

SceneObject& ServiceContainer::InstantiateUI(const SceneObject& original, bool add_beginning) {
  SceneObject& copy = Copy(original, &canvas().object());
  if (add_beginning) copy.SetSiblingIndex(0);
  return copy;
}

}  // namespace JXT
