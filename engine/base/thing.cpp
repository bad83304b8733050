/*
 * Gives each Thing a place in a table and raises the place's generation when the Thing is freed,
 * so that older handles don't match its successor.
 */
#include "engine/base/thing.h"

namespace engine {

std::vector<Thing::Place> Thing::places_;
std::vector<uint32_t> Thing::freed_;

Thing::Thing() {
  if (freed_.empty()) {
    slot_.index = uint32_t(places_.size());
    places_.emplace_back();
  } else {
    slot_.index = freed_.back();
    freed_.pop_back();
  }
  Place& place = places_[slot_.index];
  place.thing = this;
  place.named = true;
  slot_.generation = place.generation;
}

Thing::~Thing() {
  Place& place = places_[slot_.index];
  place.thing = nullptr;
  place.named = false;
  // After 4294967295 comes 1, since 0 means null.
  if (++place.generation == 0) place.generation = 1;
  freed_.push_back(slot_.index);
}

}  // namespace engine
