// A free list of numbered slots, first in, first out: a returned slot is reused as late as possible, so that code that
// still writes to it for a moment harms no new owner.
#pragma once

#include <stdexcept>
#include <vector>

namespace engine::ecs {

class Slots {
 public:
  Slots(int first, int count) : queue_(size_t(count)), free_(count) {
    for (int& slot : queue_) slot = first++;
  }
  int take() {  // -1 if none is left
    if (free_ == 0) return -1;
    const int slot = queue_[next_];
    next_ = (next_ + 1) % queue_.size();
    --free_;
    return slot;
  }
  void give(int slot) {  // once
    if (free_ == int(queue_.size())) throw std::logic_error("a slot is given back twice");
    queue_[(next_ + size_t(free_)) % queue_.size()] = slot;
    ++free_;
  }
  int free() const { return free_; }

 private:
  std::vector<int> queue_;  // a ring
  size_t next_ = 0;
  int free_;
};

}  // namespace engine::ecs
