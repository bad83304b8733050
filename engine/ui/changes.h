// Change tracking: lets the UI skip everything that hasn't changed.
//
// One number increases with every visible change. Code that shows something remembers the number and compares it later,
// so nothing has to be notified.
#pragma once

#include <cstdint>

#include "engine/scene/fields.h"

namespace engine {

struct Changes {
  uint64_t last = 0;   // any change
  uint64_t order = 0;  // a change of which things are drawn, of their order, masks or dimming
};
extern Changes changes;
inline void reordered() { changes.order = ++changes.last; }  // call it after such a change

class Watcher {
 public:
  virtual void changed() = 0;  // one of its values has changed

 protected:
  ~Watcher() = default;
};

// A public value that notifies its owner when it changes. Use it like a plain one; access parts of it with "->":
// image->colour->a.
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
