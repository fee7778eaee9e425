#pragma once

#include <iterator>

namespace Fennik {

// A fixed stock of copies. It only finds them: it never grows, and switches none on or off.
template <class T>
class Pool {
 public:
  enum class ObjecState { Active, NotActive, All };

  Pool() = default;
  Pool(const T& original, int number, Action<T&> made = nullptr) {
    InstantiateObjects(original, number, made);
  }

  // So many copies of each, at the top of the scene; `made` is told of every one.
  Pool& InstantiateObjects(const T& original, int number, Action<T&> made = nullptr) {
    for (int i = 0; i < number; ++i) {
      T& copy = Copy(original);
      made(copy);
      m_Objects.push_back(copy);
    }
    return *this;
  }
  Pool& InstantiateObjects(const std::vector<Ref<T>>& originals, int number,
                           Action<T&> made = nullptr) {
    for (const auto& original : originals) InstantiateObjects(*original, number, made);
    return *this;
  }
  Pool& SetActiveObjectCondition(std::function<bool(const T&)> condition) {
    m_ActiveObjectCondition = std::move(condition);
    return *this;
  }

  // A view of the pool for a loop: it looks at the copies only when it is walked.
  struct Objects {
    struct Step {
      const Ref<T>& operator*() const { return pool->m_Objects[at]; }
      Step& operator++() { return ++at, ToNext(); }
      bool operator==(std::default_sentinel_t) const { return at >= pool->m_Objects.size(); }
      Step& ToNext() {
        while (*this != std::default_sentinel && !pool->IsIn(state, **this)) ++at;
        return *this;
      }
      const Pool* pool;
      ObjecState state;
      size_t at = 0;
    };
    Step begin() const { return Step{pool, state}.ToNext(); }
    std::default_sentinel_t end() const { return {}; }
    const Pool* pool;
    ObjecState state;
  };
  Objects GetObjects(ObjecState state) const { return {this, state}; }
  Ref<T> GetObject(ObjecState state) const {
    for (const Ref<T>& first : GetObjects(state)) return first;
    return nullptr;
  }

 private:
  bool IsIn(ObjecState state, const Ref<T>& copy) const {
    return copy && (state == ObjecState::All ||
                    m_ActiveObjectCondition(*copy) == (state == ObjecState::Active));
  }

  std::vector<Ref<T>> m_Objects;
  std::function<bool(const T&)> m_ActiveObjectCondition = [](const T& copy) {
    return copy.object().activeInScene();
  };
};

}  // namespace Fennik
