// Calls the hooks of components in each frame.
//
// Every component that overrides such a hook has a row, ordered by age. One bit for each row and pass says whether the
// component is due. So thousands of inactive components are skipped 64 at a time, and activating one sets up to three
// bits.
#include <array>
#include <bit>

#include "engine/app/frame.h"
#include "engine/base/guard.h"
#include "engine/scene/life.h"

namespace engine {

namespace {

enum Pass { First, Frame, Late, Passes };

std::vector<Component*> rows;  // nullptr where a component was freed
std::array<std::vector<uint64_t>, Passes> due;
size_t struck = 0;

void set(Pass pass, uint32_t row, bool on) {
  const uint64_t bit = uint64_t(1) << (row % 64);
  uint64_t& word = due[pass][row / 64];
  word = on ? word | bit : word & ~bit;
}

// Calls all due components, oldest first. It skips those deactivated before their turn, and includes later ones
// activated meanwhile.
template <class Call>
bool callAll(Pass pass, Call call) {
  bool any = false;
  for (size_t word = 0; word < due[pass].size(); ++word) {
    uint64_t ahead = ~uint64_t(0);
    while (const uint64_t left = due[pass][word] & ahead) {
      const int bit = std::countr_zero(left);
      ahead = ~uint64_t(1) << bit;
      any = true;
      Component& component = *rows[word * 64 + size_t(bit)];
      guarded([&] { call(component); });
    }
  }
  return any;
}

}  // namespace

void Life::enrol(Component& component) {
  component.row_ = uint32_t(rows.size());
  rows.push_back(&component);
  for (auto& words : due) words.resize(rows.size() / 64 + 1);
}

void Life::refresh(Component& component) {
  if (component.row_ == Component::NoRow) return;
  const Hooks& hooks = component.kind_->hooks;
  const bool on = component.on_ && !gone(component);
  set(First, component.row_, on && !component.begun_);
  set(Frame, component.row_, on && component.begun_ && hooks.frame);
  set(Late, component.row_, on && component.begun_ && hooks.late);
}

void Life::strike(Component& component) {
  if (component.row_ == Component::NoRow) return;
  rows[component.row_] = nullptr;
  component.row_ = Component::NoRow;
  ++struck;
}

void Life::firstFrames(float) {
  if (struck > 1000 && struck > rows.size() / 2) {  // no pass is running, so rows can move
    std::vector<Component*> left;
    left.swap(rows);
    for (auto& words : due) words.clear();
    struck = 0;
    for (Component* component : left) {
      if (!component) continue;
      enrol(*component);
      refresh(*component);
    }
  }
  const auto begin = [](Component& component) {
    component.begun_ = true;
    refresh(component);
    component.firstFrame();
  };
  while (callAll(First, begin)) {  // again for those created or activated meanwhile, before any frame()
  }
}

void Life::frames(float dt) {
  callAll(Frame, [dt](Component& component) { component.frame(dt); });
}

void Life::lates(float dt) {
  callAll(Late, [dt](Component& component) { component.late(dt); });
}

namespace {
AT_START(fill(Step::FirstFrames, Life::firstFrames) && fill(Step::Frames, Life::frames) &&
         fill(Step::Late, Life::lates));
}

}  // namespace engine
