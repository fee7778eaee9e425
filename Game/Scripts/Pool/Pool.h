#pragma once

#include <ranges>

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

  // A view of the pool: it looks at the copies only when it is walked.
  auto GetObjects(ObjecState state) const {
    return m_Objects | std::views::filter([this, state](const Ref<T>& copy) {
             return copy && (state == ObjecState::All ||
                             m_ActiveObjectCondition(*copy) == (state == ObjecState::Active));
           });
  }
  Ref<T> GetObject(ObjecState state) const {
    auto found = GetObjects(state);
    return found.empty() ? nullptr : found.front();
  }

 private:
  std::vector<Ref<T>> m_Objects;
  std::function<bool(const T&)> m_ActiveObjectCondition = [](const T& copy) {
    return copy.object().activeInScene();
  };
};

}  // namespace Fennik
