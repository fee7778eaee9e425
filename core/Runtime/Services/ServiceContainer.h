#pragma once

namespace JXT {

// The object on which the framework's services live, and below it the canvas of its boxes and
// fades, drawn above everything else. Both are made when they are first needed and survive every
// scene change.
class ServiceContainer {
 public:
  static SceneObject& container();
  static RectTransform& canvas();
  static bool Is(const SceneObject& object) { return _container == &object; }

  static SceneObject& Instantiate(const SceneObject& original);
  // At the beginning it is drawn behind what the canvas already holds.
  static SceneObject& InstantiateUI(const SceneObject& original, bool add_beginning = false);

 private:
  static inline Ref<SceneObject> _container;
  static inline Ref<RectTransform> _canvas;
};

}  // namespace JXT
