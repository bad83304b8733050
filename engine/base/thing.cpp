#include "engine/base/thing.h"

namespace engine {

std::vector<Thing::Place> Thing::places;
std::vector<uint32_t> Thing::freed;

Thing::Thing() {
  if (freed.empty()) {
    slot_.index = uint32_t(places.size());
    places.emplace_back();
  } else {
    slot_.index = freed.back();
    freed.pop_back();
  }
  Place& place = places[slot_.index];
  place.thing = this;
  place.named = true;
  slot_.generation = place.generation;
}

Thing::~Thing() {
  Place& place = places[slot_.index];
  place.thing = nullptr;
  place.named = false;
  if (++place.generation == 0) place.generation = 1;
  freed.push_back(slot_.index);
}

}  // namespace engine
