/*
 * Turns the bullets and pickups of the battle's worlds into instances for the batches. In both
 * classes step() records positions in ways_, look() collects what lies in view, and draw() passes
 * on that list, so look() has to come before draw(). What the tables and files say about an id is
 * worked out once and kept in kinds_. For bullets with a companion, step() also makes, moves and
 * destroys objects under the parent.
 */
#include "game/arena/shots.h"

#include <algorithm>
#include <cmath>

#include "engine/bulk/rows.h"
#include "engine/render/trail.h"
#include "engine/ui/atlas.h"
#include "game/arena/layers.h"
#include "game/battle/systems/bullet_components.h"
#include "game/battle/systems/item_components.h"
#include "game/tables/drop.h"
#include "game/tables/resources.h"
#include "game/tables/weapon.h"

namespace game {

AT_START(registerComponent<MonoBullet>("MonoBullet"));

Shots::~Shots() {
  for (const Companion& one : companions_) {
    if (one.object) destroy(*one.object.get());
  }
}

// The entry is made before the lookup, so an id without rows keeps the default sheet of −1 and
// look() skips it. Whether a kind is an enemy's is taken from the flags of the first bullet seen
// with that EntityId.
const Shots::Kind& Shots::kindOf(const CId& id) {
  const auto [at, isNew] = kinds_.try_emplace(id.EntityId);
  Kind& kind = at->second;
  const BulletRow* row = isNew ? CsvAssistant::GetBulletCsv().GetRowByKey(id.EntityId) : nullptr;
  const ResourcesRow* resource = row ? CsvAssistant::GetResourcesCsv().GetRowByKey(row->PrefabId) : nullptr;
  if (!resource) return kind;
  kind.theirs = ComponentFlags::ContainFlags(id.ComponentFlags, ComponentFlags::CBulletEnemy);
  if (kind.theirs) kind.layer = Theirs;
  if (const Asset<Template> layout = load<Template>(resource->Path)) {
    const auto* own = layout->pattern().get<MonoBullet>();
    // Ground overrides the enemy layer, but theirs stays set, so such a bullet keeps its full
    // opacity.
    if (own && own->Ground) kind.layer = Lying;
    kind.once = own && own->Once;
    if (layout->pattern().childCount() > 0) kind.companion = layout;
  }
  const Asset<Sheet> sheet = load<Sheet>(resource->Path);
  kind.last = sheet ? float(sheet->frames - 1) : 0;
  kind.area = sheet ? sheet->size.x * sheet->size.y : 0;
  kind.sheet = layers_[kind.layer].sheets.of(resource->Path);
  return kind;
}

void Shots::step() {
  const auto place = [](Object& object, const CBulletTransformData& at) {
    object.setPosition({at.Position.x, 0, at.Position.y});
    object.setEuler({0, at.Angle, 0});
  };
  // An entry goes when its bullet has left the world, but also when its object is gone, which
  // frees its place among MostCompanions.
  std::erase_if(companions_, [&](const Companion& one) {
    const auto* at = battle_.world.find<CBulletTransformData>(one.bullet);
    if (at && one.object) return place(*one.object.get(), *at), false;
    if (one.object) destroy(*one.object.get());
    return true;
  });
  static std::vector<std::pair<ecs::Entity, const Kind*>> accompanied;
  accompanied.clear();
  ways_.begin();
  battle_.world.eachTable<CBulletTransformData, CId>([&](auto bullets, auto places, auto ids) {
    int known = 0;
    const Kind* kind = nullptr;
    for (size_t i = 0; i < ids.size(); ++i) {
      ways_.add(bullets[i].index, bullets[i].generation, places[i].Position);
      if (!kind || ids[i].EntityId != known) known = ids[i].EntityId, kind = &kindOf(ids[i]);
      if (kind->companion) accompanied.push_back({bullets[i], kind});
    }
  });
  // The pointers to kinds hold although kindOf() may have added entries since, as an unordered_map
  // doesn't move its elements when it grows. The list is built anew in each step, so a bullet
  // turned away at the limit can get its object once a place is free.
  for (const auto& [bullet, kind] : accompanied) {
    if (companions_.size() == MostCompanions) break;
    if (std::ranges::find(companions_, bullet, &Companion::bullet) != companions_.end()) continue;
    Object& made = instantiate(*kind->companion, &parent_);
    const CBulletTransformData& at = *battle_.world.find<CBulletTransformData>(bullet);
    place(made, at);
    made.setScale({at.Scale, 1, at.Scale});
    if (auto* ribbon = made.below<Trail>()) ribbon->width *= at.Scale;
    companions_.push_back({bullet, &made});
  }
}

// The more of the picture the hero's own shots cover, the fainter they get, so that hero and monsters stay visible.
void Shots::look(vec2 middle, vec2 half) {
  constexpr float most = 6;  // how far the largest ones reach at scale 1
  constexpr float few = 0.4f, faintest = 0.55f, change = 0.05f;
  static std::vector<int> rows;
  float covered = 0;
  for (Drawn& layer : layers_) layer.seen.clear();
  battle_.world.eachTable<CBulletTransformData, CId>([&](auto bullets, auto places, auto ids) {
    bulk::rowsWhere(rows, places.size(), [places, middle, half](size_t i) {
      const CBulletTransformData& place = places[i];
      // A bullet at scale 0.5 is kept until its centre is 3 units outside the view, so that large
      // pictures don't vanish at the edge.
      const float reach = most * place.Scale;
      return (std::abs(place.Position.x - middle.x) < half.x + reach) &
             (std::abs(place.Position.y - middle.y) < half.y + reach);
    });
    int known = 0;
    const Kind* kind = nullptr;
    for (const int row : rows) {
      const auto i = size_t(row);
      const CBulletTransformData& place = places[i];
      if (!kind || ids[i].EntityId != known) known = ids[i].EntityId, kind = &kindOf(ids[i]);
      if (kind->sheet < 0) continue;
      float current = -1 - phaseOf(uint64_t(ids[i].Index));
      if (kind->once) {
        const CInterval* life = battle_.world.find<CInterval>(bullets[i]);
        // Without a positive MaxTime this gives 1 and avoids dividing by zero.
        current = life && life->MaxTime > 0 ? std::clamp(1 - life->Counter / life->MaxTime, 0.f, 1.f) : 1;
      }
      // In the order of the enum Layer, which is the index.
      constexpr float heights[] = {Layers::LyingBullets, Layers::HeroBullets, Layers::Bullets};
      const vec2 at = ways_.seen(bullets[i].index, bullets[i].generation, place.Position);
      layers_[kind->layer].seen.push_back({.at = {at.x, heights[kind->layer], at.y},
                                           .angle = place.Angle,
                                           .size = vec2(place.Scale),
                                           .sheet = kind->sheet,
                                           .last = kind->last,
                                           .current = current,
                                           .colour = {1, 1, 1, kind->theirs ? 1 : faint_}});
      if (!kind->theirs) covered += kind->area * place.Scale * place.Scale;
    }
  });
  const float share = covered / (4 * half.x * half.y);
  // With a share of 0.5 the target is 0.4 / 0.5 = 0.8; up to 0.4 it is 1, and from about 0.73 on
  // it stays at 0.55. Each call goes 5% of the way that is left, so the opacity doesn't jump when
  // many shots appear at once. The new value counts from the next look().
  faint_ += change * (std::max(few / std::max(share, few), faintest) - faint_);
}

// beam_ is initialised from sheets_, so sheets_ must stay declared before it. Asking for the
// mapped sheets here means that they are already in the list when the batch is first made.
Pickups::Pickups(Battle& battle) : battle_(battle), beam_(sheets_.of("Game/Pickup/Beam")) {
  for (const BattleItemMeshMappingRow& row : CsvAssistant::GetBattleItemMeshMappingCsv().GetTable()) {
    meshes_.push_back(row.MappingResourceId);
    sheets_.of(row.MappingResourceId);
  }
}

void Pickups::step() {  // only those that fly
  ways_.begin();
  battle_.itemWorld.eachTable<CItemMoveData, CItemFly>([&](auto pickups, auto places, auto) {
    for (size_t i = 0; i < places.size(); ++i) ways_.add(pickups[i].index, pickups[i].generation, places[i].Position);
  });
}

const Pickups::Kind& Pickups::kindOf(int itemId) {
  const auto [known, isNew] = kinds_.try_emplace(itemId, Kind{-1, 0, 1});
  const BattleItemRow* row = isNew ? CsvAssistant::GetBattleItemCsv().GetRowByKey(itemId) : nullptr;
  // A negative mesh_index becomes a huge size_t, so this one comparison rejects it too.
  if (row && size_t(row->mesh_index) < meshes_.size()) {
    constexpr float small = 0.88f;  // dew and single coins
    const bool find = row->scale > small, beam = row->item_GuideType != 0;
    const float sheet = sheets_.of(meshes_[size_t(row->mesh_index)]);
    known->second = {sheet, float(row->mat_index) + 0.1f, row->scale, find, beam};
  }
  return known->second;
}

void Pickups::look(vec2 middle, vec2 half) {
  constexpr vec2 beamSize{0.6f, 3.4f};
  constexpr float beamHeight = 7;
  constexpr float lift = 0.12f, often = 0.8f, glint = 0.35f;  // finds bob, `often` times per second
  static std::vector<int> rows;
  seen_.clear(), finds_.clear();
  bool isThrown = false;
  // Runs twice: first for pickups without CItemFlyBezier, then with isThrown set for those that
  // have it. Thrown ones go to finds_ without beam or bobbing.
  const auto add = [&](auto pickups, auto places, auto ids) {
    bulk::rowsWhere(rows, places.size(), [places, middle, half](size_t i) {
      const vec2 at = places[i].Position;
      return (std::abs(at.x - middle.x) < half.x + 1) & (std::abs(at.y - middle.y) < half.y + beamHeight);
    });
    int known = 0;
    const Kind* kind = nullptr;
    for (const int row : rows) {
      const ecs::Entity pickup = pickups[size_t(row)];
      const vec2 at = ways_.seen(pickup.index, pickup.generation, places[size_t(row)].Position);
      const int id = ids[size_t(row)].EntityId;
      if (!kind || id != known) kind = &kindOf(known = id);
      if (kind->sheet < 0) continue;
      Instance one{
          .at = {at.x, Layers::Pickups, at.y}, .size = vec2(kind->scale), .sheet = kind->sheet, .current = kind->frame};
      if (isThrown || !kind->find) {
        (isThrown ? finds_ : seen_).push_back(one);
        continue;
      }
      // The beam takes its place before the lift is added, so it stays put while the find bobs.
      if (kind->beam) finds_.push_back({.at = one.at, .size = beamSize, .sheet = beam_, .current = 0});
      // The phase comes from the item id, so pickups of one item move together. The lift runs from
      // 0 to 0.24. The eighth power keeps the glow to the top of the wave: at a wave of 0.5 it is
      // about 0.001, at 1 it is 0.35.
      const auto wave = float(std::sin(2 * M_PI * (often * battle_.time() + phaseOf(uint64_t(id)))));
      one.at.z += lift * (1 + wave);
      one.glow = glint * std::pow(std::max(wave, 0.f), 8.f);
      finds_.push_back(one);
    }
  };
  battle_.itemWorld.eachTable<CItemMoveData, CId>(ecs::None<CItemFlyBezier>{}, add);
  isThrown = true;
  battle_.itemWorld.eachTable<CItemMoveData, CId, CItemFlyBezier>(
      [&](auto pickups, auto places, auto ids, auto) { add(pickups, places, ids); });
  seen_.insert(seen_.end(), finds_.begin(), finds_.end());
}

}  // namespace game
