// Dirty tracking: how still parts of the UI are known to be still.
//
// One number rises with every change that can be seen. Whoever shows something keeps the number at which he prepared it
// and compares; nobody has to be told.
#pragma once

#include <cstdint>

#include "engine/scene/fields.h"

namespace engine {

struct Changes {
  uint64_t last = 0;   // of anything
  uint64_t order = 0;  // of what is drawn, in which order, and what cuts or dims it
};
extern Changes changes;
inline void reordered() { changes.order = ++changes.last; }  // for whoever changes that

class Watcher {
 public:
  virtual void changed() = 0;  // one of its values is another now

 protected:
  ~Watcher() = default;
};

// A public value that tells its owner when it becomes another. It reads and is set like a plain one; a single part of
// it is read with "->": image->colour->a.
template <class T>
class Watched {
 public:
  explicit Watched(Watcher& owner, T value = {}) : owner_(owner), value_(value) {}
  Watched(const Watched&) = delete;

  operator const T&() const { return value_; }
  const T* operator->() const { return &value_; }
  const T& operator*() const { return value_; }
  Watched& operator=(const T& value) {
    if (value_ == value) return *this;
    value_ = value;
    owner_.changed();
    return *this;
  }
  Watched& operator=(const Watched& other) { return *this = other.value_; }
  friend bool operator==(const Watched& watched, const T& value) { return watched.value_ == value; }
  Watched& operator+=(const T& by) { return *this = value_ + by; }
  Watched& operator-=(const T& by) { return *this = value_ - by; }

 private:
  Watcher& owner_;
  T value_;
};

template <class T>
bool readValue(std::string_view text, Watched<T>& value) {
  T read = value;
  if (!readValue(text, read)) return false;
  value = read;
  return true;
}
template <class T>
auto toNumbers(const Watched<T>& value) -> decltype(toNumbers(*value)) {
  return toNumbers(*value);
}
template <class T>
void fromNumbers(const vec4& numbers, Watched<T>& value) {
  T plain = value;
  fromNumbers(numbers, plain);
  value = plain;
}

}  // namespace engine
