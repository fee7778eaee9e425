#pragma once

namespace Dravellis {

// Looks at a value whenever it is told to, and reports any change: the old value, then the new one.
template <class T>
class ValueObserver {
 public:
  explicit ValueObserver(std::function<T()> getter, Action<T, T> valueChanged = nullptr)
      : m_getter(std::move(getter)), m_lastValue(m_getter()) {
    m_valueChanged += std::move(valueChanged);
  }

  void Observe() {
    const T now = m_getter();
    if (Same(now, m_lastValue)) return;
    m_valueChanged(m_lastValue, now);
    m_lastValue = now;
  }
  // These report nothing.
  void InvokeGetter() { m_lastValue = m_getter(); }
  void SetValue(T value) { m_lastValue = value; }
  void SetGetter(std::function<T()> getter) { m_getter = std::move(getter); }

  void operator+=(Action<T, T> action) { m_valueChanged += std::move(action); }
  void operator-=(const Action<T, T>& action) { m_valueChanged -= action; }

 private:
  // What is not a number stays the same, too.
  static bool Same(const T& a, const T& b) { return a == b || (a != a && b != b); }

  Event<T, T> m_valueChanged;
  std::function<T()> m_getter;
  T m_lastValue;
};

}  // namespace Dravellis
