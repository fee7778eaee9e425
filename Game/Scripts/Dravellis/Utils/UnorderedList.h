#pragma once

namespace Qova {

// A list for things that come and go in any order: a removal moves the last element into the hole.
// References are told apart by what they were set to, also when that is gone.
template <class T>
class UnorderedList {
 public:
  UnorderedList() : UnorderedList(4) {}
  explicit UnorderedList(int capacity) : m_array(capacity) {}
  explicit UnorderedList(std::vector<T> elements)
      : m_array(std::move(elements)), m_count(Capacity()) {}

  int Count() const { return m_count; }
  int Capacity() const { return static_cast<int>(m_array.size()); }
  void SetCapacity(int capacity) {  // drops what doesn't fit
    m_array.resize(capacity);
    m_count = std::min(m_count, capacity);
  }

  T operator[](int index) const { return m_array.at(index); }  // T() past the count
  void Set(int index, T item) { m_array[Checked(index)] = std::move(item); }
  int IndexOf(const T& item) const {
    for (int i = 0; i < m_count; ++i) {
      if (Same(m_array[i], item)) return i;
    }
    return -1;
  }
  bool Contains(const T& item) const { return IndexOf(item) >= 0; }

  void Add(T item) {
    if (m_count == Capacity()) SetCapacity(m_count + std::max(m_count, 2));
    m_array[m_count++] = std::move(item);
  }
  // What stood there moves to the end.
  void Insert(int index, T item) {
    if (index != m_count) std::swap(item, m_array[Checked(index)]);
    Add(std::move(item));
  }

  bool Remove(const T& item) {
    const int index = IndexOf(item);
    if (index >= 0) RemoveAtUnsafe(index);
    return index >= 0;
  }
  void RemoveAt(int index) { RemoveAtUnsafe(Checked(index)); }
  void RemoveAtUnsafe(int index) {
    if (index != --m_count) m_array[index] = std::move(m_array[m_count]);
    m_array[m_count] = T();
  }
  void Clear() { SetCapacity(0); }

  void CopyTo(std::span<T> array, int arrayIndex) const {
    if (arrayIndex < 0 || arrayIndex + m_count > std::ssize(array)) {
      throw std::out_of_range("arrayIndex");
    }
    std::copy_n(m_array.begin(), m_count, array.begin() + arrayIndex);
  }
  std::string ToEntriesString() const {  // "[1, 2]"
    std::string text;
    for (int i = 0; i < m_count; ++i) text += Join(i > 0 ? ", " : "", m_array[i]);
    return Join("[", text, "]");
  }

  // The list may change during a walk: what is added is reached, and what moves into a hole behind
  // the walker is left out.
  struct Walker {
    using value_type = T;
    using difference_type = std::ptrdiff_t;

    T operator*() const { return (*list)[index]; }
    Walker& operator++() {
      ++index;
      return *this;
    }
    Walker operator++(int) { return {list, index++}; }
    bool operator==(const Walker&) const = default;
    bool operator==(std::default_sentinel_t) const { return index >= list->m_count; }

    const UnorderedList* list = nullptr;
    int index = 0;
  };
  Walker begin() const { return {this}; }
  std::default_sentinel_t end() const { return {}; }

 private:
  static bool Same(const T& a, const T& b) {
    if constexpr (requires { a.life(); }) {
      return a.life() == b.life();
    } else {
      return a == b;
    }
  }
  int Checked(int index) const {
    if (index < 0 || index >= m_count) throw std::out_of_range("index");
    return index;
  }

  std::vector<T> m_array;  // as long as the capacity
  int m_count = 0;
};

}  // namespace Qova
