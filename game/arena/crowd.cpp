/*
 * Draws the ordinary monsters in batches, without an object for each. Step moves the clock now_ on
 * and tells ways_ where everyone alive stands. Flash, Squash and Dissolve only write the current
 * time into the slot's Look, and Draw turns the age of those times into brightness, size and
 * animation frames. Since all ages are measured on now_, everything stands still when Step isn't
 * called.
 */
#include "game/arena/crowd.h"

#include <algorithm>

#include "game/arena/layers.h"
#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/tables/entity.h"
#include "game/tables/mission.h"

namespace game {

namespace {

// A flash is gone after 1/4 second, a death after 2/3 of a second.
constexpr float FlashFall = 4, DeathFall = 1.5f;  // per second
constexpr float Brightest = 0.35f;  // share of white or red in a flash: a white crowd would hide everything

// How a body wobbles: width and height at moments after a hit.
struct Jelly {
  float seconds;
  vec2 size;
};
// The moments must ascend, because wobbling divides by the distance between neighbours.
constexpr Jelly jelly[] = {{0, {1, 1}},
                           {0.066f, {0.6f, 1.4f}},
                           {0.099f, {0.72f, 1.25f}},
                           {0.133f, {0.6f, 1.4f}},
                           {0.232f, {1.22f, 0.7f}},
                           {0.332f, {0.75f, 1.25f}},
                           {0.431f, {1.1f, 0.9f}},
                           {0.531f, {0.9f, 1.08f}}};

// The first rate is the strength of the wobble, the second stretches its time. With fewer than two
// rates, or no positive strength, the body keeps its size.
vec2 wobbling(float seconds, const std::vector<float>& rate) {
  if (rate.size() < 2 || !(rate[0] > 0)) return vec2(1);
  seconds = std::min(seconds / rate[1], std::rbegin(jelly)->seconds);  // after that, the body keeps its last size
  // The search leaves out the last key, so if none is later the result is that last key and not
  // the end of the array.
  const auto next = std::ranges::find_if(jelly + 1, std::end(jelly) - 1,
                                         [seconds](const Jelly& key) { return key.seconds > seconds; });
  const Jelly& from = *(next - 1);
  const float t = (seconds - from.seconds) / (next->seconds - from.seconds);
  // With rates 0.5 and 1, a hit 0.033 seconds ago lies halfway between the first two keys: the
  // size there is 0.8 by 1.2, and half the strength makes it 0.9 by 1.1.
  return 1.f + (from.size + (next->size - from.size) * t - 1.f) * rate[0];
}

uint64_t idOf(const EntityGoData& record) {  // slots are reused
  return uint64_t(record.Entity.index) << 32 | record.Entity.generation;
}

}  // namespace

// Lists the kinds in the order of their first appearance. Ids without a row are passed over, and
// so are rows with a SpinId, which Draw doesn't draw either.
std::vector<const EntityRow*> grumblersOf(const MissionRow& mission) {
  std::vector<const EntityRow*> kinds;
  for (const int id : mission.WavePool) {
    const WaveRow* wave = CsvAssistant::GetWaveCsv().GetRowByKey(id);
    if (!wave) continue;
    for (const auto& monsters : {wave->CircleMonsterPool, wave->CircleMonsterPool2, {wave->DotMonsterPool}}) {
      for (const int monster : monsters) {
        const EntityRow* row = CsvAssistant::GetEntityCsv().GetRowByKey(monster);
        if (row && row->SpinId == 0 && !std::ranges::count(kinds, row)) kinds.push_back(row);
      }
    }
  }
  return kinds;
}

Crowd::Crowd(Battle& battle) : battle_(battle) {
  // Draw gives shadows sheet 0, so this one has to stay the first in shadow_.
  shadow_.of("Game/Monster/Shadow");
  for (const EntityRow* kind : grumblersOf(battle.mission)) {  // now, so that no frame has to wait for a sheet later
    monsters_.of(kind->MatResourceId);
  }
}

Crowd::Look& Crowd::lookOf(const EntityGoData& record) {
  Look& look = looks_[size_t(record.Index)];
  // The comparison includes the entity's generation, so a new owner of the slot doesn't inherit
  // flashes or a death from the last one.
  if (look.who != record.Entity) look = {.who = record.Entity, .sheet = monsters_.of(record.Config->MatResourceId)};
  return look;
}

// A flash 0.1 seconds old gives 0.6. Never lies so far back that the result is 0.
float Crowd::left(float flashed) const { return std::max(1 - FlashFall * (now_ - flashed), 0.f); }

void Crowd::Flash(int slot, EShaderChangeType type) {
  Look& look = lookOf(*battle_.go->GetData(slot));
  if (type == EShaderChangeType::Glow) look.glowed = now_;
  if (type == EShaderChangeType::Red) look.reddened = now_;
}
void Crowd::Squash(int slot) { lookOf(*battle_.go->GetData(slot)).squashed = now_; }
void Crowd::Dissolve(int slot) { lookOf(*battle_.go->GetData(slot)).ended = now_; }

void Crowd::Step(float dt) {
  now_ += dt;
  ways_.begin();
  battle_.go->EachAlive(
      [&](const EntityGoData& record) { ways_.add(size_t(record.Index), idOf(record), record.Position()); });
}

vec2 Crowd::SeenAt(const EntityGoData& record) const {
  return ways_.seen(size_t(record.Index), idOf(record), record.Position());
}

void Crowd::Draw(vec2 middle, vec2 half) {
  seen_.clear();
  const vec2 hero = battle_.player->Position;
  battle_.go->EachAlive([&](const EntityGoData& record) {
    const EntityRow& row = *record.Config;
    const vec2 at = SeenAt(record), from = glm::abs(at - middle);
    // The margins keep bodies that reach into the picture though their position lies outside it.
    if (from.x > half.x + 2 || from.y > half.y + 3 || record.Index == battle_.player->PlayerGoIndex || row.SpinId > 0)
      return;
    const Look& look = lookOf(record);
    const bool dying = look.ended != Never;
    const float idle = -1 - phaseOf(uint64_t(record.Index));  // neighbours don't move alike
    const vec2 size = record.Scale * (look.squashed == Never ? vec2(1) : wobbling(now_ - look.squashed, row.JellyRate));
    seen_.push_back({.at = {at.x, Layers::depth(at.y, hero.y), at.y},
                     .size = {record.FacingRight ? size.x : -size.x, size.y},
                     .sheet = look.sheet,
                     .first = float(dying ? row.DeathStartIndex : row.IdleStartIndex),
                     .last = float(dying ? row.DeathEndIndex : row.IdleEndIndex),
                     .current = dying ? std::max(1 - DeathFall * (now_ - look.ended), 0.f) : idle,
                     .glow = Brightest * left(look.glowed),
                     .beat = Brightest * left(look.reddened)});
  });
  sortByHeight(seen_);
  // Copied after sorting, so that shadows have the order, size and frames of their bodies.
  shadows_ = seen_;
  for (Instance& shadow : shadows_) shadow.at.y = Layers::Shadows, shadow.sheet = shadow.glow = shadow.beat = 0;
  shadow_.draw(shadows_);
  monsters_.draw(seen_);
}

}  // namespace game
