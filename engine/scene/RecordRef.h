#pragma once

#include "engine/base/Ref.h"
#include "engine/scene/SharedRecord.h"

namespace engine {

// A field for a shared record that its owner can't do without. Where the data has left it none,
// using it throws, as using a Ref to nothing does.
template <class T>
class RecordRef : public std::shared_ptr<T> {
 public:
  RecordRef(std::shared_ptr<T> record = nullptr) : std::shared_ptr<T>(std::move(record)) {}

  T* operator->() const { return &**this; }
  T& operator*() const {
    if (!this->get()) ThrowNone(typeid(T).name());
    return *this->get();
  }
};

}  // namespace engine
