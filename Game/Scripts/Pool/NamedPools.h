#pragma once

#include "Game/Scripts/Extensions/Extensions.h"

// The copies of one template. One is free while its object is switched off; with none free, the
// template is copied once more. They are handed out switched off.
template <class T>
class Pooling {
 public:
  void Initialize(int count, T& sample, SceneObject& objects_parent) {
    _objects.clear();
    _sample = sample;
    _objectsParent = objects_parent;
    for (int i = 0; i < count; ++i) AddObject();
  }

  // None without a template, and once the pool's scene is gone.
  Ref<T> AddObject() {
    if (!_sample || !_objectsParent) return nullptr;
    SceneObject& copy = CopyInactive(_sample->object(), _objectsParent.get());
    return _objects.emplace_back(copy.Get<T>());
  }
  Ref<T> GetObject() { return FreeOrNew(_objects); }
  Ref<T> GetRandomObject() { return FreeOrNew(Fennik::Randomize(_objects)); }
  const std::vector<Ref<T>>& objects() const { return _objects; }

 protected:
  static bool IsFree(const Ref<T>& copy) { return copy && !copy->object().activeInScene(); }

 private:
  Ref<T> FreeOrNew(const std::vector<Ref<T>>& order) {
    const auto free = std::ranges::find_if(order, IsFree);
    return free != order.end() ? *free : AddObject();
  }

  Ref<T> _sample;
  Ref<SceneObject> _objectsParent;
  std::vector<Ref<T>> _objects;
};

// One line of a scene's table of pools.
template <class T>
struct PoolPartOf {
  RECORD(PoolPartOf, name, prefab, count)

  std::string name;
  Ref<T> prefab;
  int count = 0;  // made at once
  Pooling<T> ferula{};
};

// The pools of a scene by their names, one table for each kind of thing. A room makes it its own by
//
//   using PoolManager = NamedPools<PoolPartOf<FoodItem>>;
template <class Part>
class NamedPools {
 public:
  using PoolPart = Part;

  // All copies lie below a new object "Pool", which is the answer.
  static SceneObject& Initialize(std::vector<Part> newPools) {
    pools = std::move(newPools);
    SceneObject& objectsParent = SceneObject::Make("Pool");
    for (Part& part : pools) {
      if (part.prefab) part.ferula.Initialize(part.count, *part.prefab, objectsParent);
    }
    return objectsParent;
  }

  // In its place and switched on; none if there is no such pool.
  static Ref<SceneObject> GetObject(std::string_view name, Vec3 position, Vec3 angles) {
    Part* part = Find(name);
    return part ? HandOut(part->ferula.GetObject(), position, angles) : nullptr;
  }
  static Ref<SceneObject> GetRandomObject(std::string_view name, Vec3 position, Vec3 angles) {
    Part* part = Find(name);
    return part ? HandOut(part->ferula.GetRandomObject(), position, angles) : nullptr;
  }

 protected:
  static Part* Find(std::string_view name) {
    const auto part = std::ranges::find(pools, name, &Part::name);
    return part != pools.end() ? &*part : nullptr;
  }
  static Ref<SceneObject> HandOut(Ref<Component> copy, Vec3 position, std::optional<Vec3> angles) {
    if (!copy) return nullptr;
    copy->transform().SetPosition(position);
    if (angles) copy->transform().SetAngles(*angles);
    copy->object().SetActive(true);
    return copy->object();
  }

 private:
  static inline std::vector<Part> pools;
};
