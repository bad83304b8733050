// Copies whole trees. A reference into the source tree becomes one into the copy; all others stay the same.
#include "engine/scene/life.h"

namespace engine {

namespace {

// For each Slot index: what the Thing there was copied to, and in which run.
struct Twin {
  Slot source, made;
  uint64_t run = 0;
};
// Entries are never cleared: one whose run differs from the current number counts as absent, so a
// new copy needs no sweep.
std::vector<Twin> twins;
uint64_t run = 0;

void pair(const Thing& source, const Thing& made) {
  const uint32_t at = source.slot().index;
  if (at >= twins.size()) twins.resize(at + at / 2 + 1);
  twins[at] = {source.slot(), made.slot(), run};
}

Slot twinOf(Slot slot) {
  if (slot.index >= twins.size()) return slot;
  const Twin& twin = twins[slot.index];
  // Whole slots are compared, not just indices. A slot outside the source tree has no entry of
  // this run and comes back unchanged.
  return twin.run == run && twin.source == slot ? twin.made : slot;
}

}  // namespace

// The twin is complete, with its references, before enter() runs the first hook.
Object& copy(const Object& source, Object* parent) {
  Object& made = Life::twin(source);
  Life::enter(made, parent);
  return made;
}

Object& Life::twin(const Object& source) {
  ++run;
  std::vector<std::pair<const Component*, Component*>> linked;
  Object& made = twin(source, linked);
  // Links wait until the whole tree has twins, since a field may refer to a child that is copied
  // later.
  for (const auto& [from, to] : linked) {
    for (const Field& field : from->kind_->fields()) {
      if (!field.link) continue;
      // A list in the copy grows until it is as long as the source's; a single Ref already has its
      // one slot, so its missing grow() isn't called.
      const auto named = field.link->slots(field.in(*from));
      while (field.link->slots(field.in(*to)).size() < named.size()) field.link->grow(field.in(*to));
      std::transform(named.begin(), named.end(), field.link->slots(field.in(*to)).begin(), twinOf);
    }
  }
  return made;
}

Object& Life::twin(const Object& source, std::vector<std::pair<const Component*, Component*>>& linked) {
  Object& made = make(source.name);
  pair(source, made);
  made.layer = source.layer;
  made.position_ = source.position_;
  made.rotation_ = source.rotation_;
  made.scale_ = source.scale_;
  made.activeSelf_ = source.activeSelf_;
  made.standIn_ = source.standIn_;
  Component** end = &made.first_;
  for (const Component* one = source.first_; one; one = one->next_, end = &(*end)->next_) {
    *end = one->kind_->make();
    pair(*one, **end);
    (*end)->object_ = &made;
    (*end)->kind_ = one->kind_;
    (*end)->enabled_ = one->enabled_;
    // Has to point into the copy's own component, not the source's.
    if (one->kind_->placement) made.placement_ = one->kind_->placement(**end);
    bool links = false;
    for (const Field& field : one->kind_->fields()) {
      // Fields from set() have no copy function and are skipped here.
      if (field.value && field.value->copy) field.value->copy(field.in(*one), field.in(**end));
      links |= field.link != nullptr;
    }
    if (links) linked.emplace_back(one, *end);
  }
  made.children_.reserve(source.children_.size());
  for (const Object* child : source.children_) {
    made.children_.push_back(&twin(*child, linked));
    made.children_.back()->parent_ = &made;
  }
  return made;
}

}  // namespace engine
