#pragma once

#include "Game/Scripts/Extensions/Extensions.h"

namespace Tavimor {

// Copies of a template that are used again and again. Whoever has one gives it back by switching
// its object off.
template <class T>
class PoolMono {
 public:
  PoolMono(Ref<T> prefab, int count, Ref<Transform> container = nullptr)
      : PoolMono(std::vector{prefab}, count, container) {}
  PoolMono(std::vector<Ref<T>> templates, int count, Ref<Transform> container)
      : _templates(std::move(templates)), _conteiner(container) {
    for (const auto& each : _templates) {
      _current = each;
      for (int i = 0; i < count; ++i) CreateObject(false);
    }
  }

  // Switched on. With none free it makes one more if it may, else it throws.
  T& GetFreeElement(bool useRandom = false) {
    if (Ref<T> free = FindFree(useRandom)) {
      free->object().SetActive(true);
      return *free;
    }
    if (autoExpand) return CreateObject(true);
    throw std::runtime_error("There is not free elements in pool of type " +
                             scene_type::Of<T>().fullName);
  }

  // The same, but none instead of the exception.
  Ref<T> TryGetFreeElement() {
    if (!autoExpand && !FindFree(false)) return nullptr;
    return GetFreeElement();
  }

  bool autoExpand = false;
  const std::vector<Ref<T>>& templates() const { return _templates; }
  const Ref<Transform>& conteiner() const { return _conteiner; }

 private:
  Ref<T> FindFree(bool useRandom) const {
    std::vector<Ref<T>> free;
    for (const auto& each : _poll) {
      if (!each || each->object().activeInScene()) continue;
      if (!useRandom) return each;
      free.push_back(each);
    }
    return Extensions::RandomOne(free);
  }

  T& CreateObject(bool active) {
    SceneObject& copy =
        CopyInactive(_current->object(), _conteiner ? &_conteiner->object() : nullptr);
    copy.SetActive(active);
    _poll.push_back(copy.Get<T>());
    return *_poll.back();
  }

  Ref<T> _current;  // the template that is copied
  std::vector<Ref<T>> _templates;
  Ref<Transform> _conteiner;
  std::vector<Ref<T>> _poll;  // all copies, in the order in which they were made
};

}  // namespace Tavimor
