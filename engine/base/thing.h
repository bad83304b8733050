// Weak references, as generational handles, to everything that can be destroyed while others still refer to it.
//
// Objects and components are Things. Each has a numbered place in one table while it exists. A Ref holds the number and
// the generation of that place, not the pointer. After destroy() a Ref reads as null, though the Thing itself exists
// until the end of the frame. Main thread only.
#pragma once

#include <cstdint>
#include <type_traits>
#include <vector>

namespace engine {

struct Slot {
  uint32_t index = 0, generation = 0;  // generation 0: null
  bool operator==(const Slot&) const = default;
};

class Thing {
 public:
  Thing();
  virtual ~Thing();
  Thing(const Thing&) = delete;
  Thing& operator=(const Thing&) = delete;

  Slot slot() const { return slot_; }
  static Thing* find(Slot slot) {  // nullptr after destroy()
    const Place* place = at(slot);
    return place && place->named ? place->thing : nullptr;
  }
  static Thing* standing(Slot slot) {  // until it is freed; for callbacks that must still reach a destroyed Thing
    const Place* place = at(slot);
    return place ? place->thing : nullptr;
  }

 protected:
  void forget() { places_[slot_.index].named = false; }  // called first by destroy()

 private:
  struct Place {
    Thing* thing = nullptr;
    uint32_t generation = 1;
    bool named = false;
  };
  static const Place* at(Slot slot) {
    return slot.index < places_.size() && places_[slot.index].generation == slot.generation ? &places_[slot.index]
                                                                                            : nullptr;
  }
  static std::vector<Place> places_;
  static std::vector<uint32_t> freed_;
  Slot slot_;
};

template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(T* thing) : slot_(thing ? thing->slot() : Slot{}) {}
  template <class U>
  requires std::is_convertible_v<U*, T*> Ref(const Ref<U>& other) : slot_(other.slot()) {}

  T* get() const { return static_cast<T*>(Thing::find(slot_)); }
  T* operator->() const { return get(); }
  T& operator*() const { return *get(); }
  explicit operator bool() const { return get() != nullptr; }
  Slot slot() const { return slot_; }
  bool operator==(const Ref&) const = default;              // the same Thing, alive or not
  bool operator==(std::nullptr_t) const { return !get(); }  // a destroyed one equals nullptr

 private:
  Slot slot_;
};

}  // namespace engine
