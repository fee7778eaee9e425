#pragma once

namespace Dravellis {

// A component of which there is one: the first that a scene places, else one that is made when it
// is asked for. Any further one destroys its own object. Its SCENE line names Component as its
// base.
template <class T>
class Singleton : public Component {
 public:
  // None only while the program quits.
  static Ref<T> Instance() {
    CreateInstance();
    return s_instance;
  }
  static Ref<T> UnsafeInstance() { return s_instance; }  // makes none

 protected:
  static void CreateInstance() {
    if (s_instance || Program::Quitting()) return;
    s_instance = SceneObject::Make(T::kSceneName).template Add<T>();
    static_cast<Singleton&>(*s_instance).OnInstanceCreated();
  }
  bool isInstance() const { return s_instance.get() == this; }

  virtual void OnInstanceCreated() {}  // only for one that was made on demand
  virtual void OnInstanceDestroyed() {}

  void OnCreated() override {
    if (!s_instance) s_instance = static_cast<T*>(this);
    if (!isInstance()) Destroy(object());
  }
  void OnDestroyed() override {
    if (!isInstance()) return;
    s_instance = nullptr;
    OnInstanceDestroyed();
  }

 private:
  static inline Ref<T> s_instance;
};

// One that is made anew whenever it is destroyed.
template <class T>
class UndestroyableSingleton : public Singleton<T> {
 protected:
  virtual bool CanCreateNewInstance() const { return true; }

  void OnDestroyed() override {
    Singleton<T>::OnDestroyed();
    if (CanCreateNewInstance()) Singleton<T>::CreateInstance();
  }
};

}  // namespace Dravellis
