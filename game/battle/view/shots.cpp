/*
 * Draws bullets and dropped items straight from the arrays of their worlds, as pictures from
 * sheets of frames. What the tables say about an id is looked up once and kept as a Kind; draw
 * then walks the rows, leaves out what is beyond the view and hands the rest to the sheets in one
 * batch. Bullets whose layout has children also get a scene object, the companion, which step
 * makes, moves and destroys.
 */
#include "game/battle/view/shots.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/atlas.h"
#include "game/battle/systems/bullet_components.h"
#include "game/battle/systems/item_components.h"
#include "game/battle/view/layers.h"
#include "game/tables/drop.h"
#include "game/tables/resources.h"
#include "game/tables/weapon.h"

namespace game {

static const bool known = registerComponent<MonoBullet>("MonoBullet");

Shots::~Shots() {
  for (const Companion& one : companions_) {
    if (one.object) destroy(*one.object.get());
  }
}

const Shots::Kind& Shots::kindOf(int bulletId) {
  // The entry is made before the tables are read, so an id without a row or resource keeps the
  // default Kind and isn't searched for again. step holds pointers to these entries while others
  // are added, so they must not move in memory.
  const auto [at, isNew] = kinds_.try_emplace(bulletId);
  Kind& kind = at->second;
  const BulletRow* row = isNew ? CsvAssistant::GetBulletCsv().GetRowByKey(bulletId) : nullptr;
  const ResourcesRow* resource = row ? CsvAssistant::GetResourcesCsv().GetRowByKey(row->PrefabId) : nullptr;
  if (!resource) return kind;
  if (const Asset<Template> layout = load<Template>(resource->Path)) {
    if (const auto* own = layout->pattern().get<MonoBullet>()) kind.ground = own->Ground, kind.once = own->Once;
    if (layout->pattern().childCount() > 0) kind.companion = layout;
  }
  const Asset<Sheet> sheet = load<Sheet>(resource->Path);
  // The index of the last frame: 7 for a sheet of 8.
  kind.last = sheet ? float(sheet->frames - 1) : 0;
  // Lying and flying bullets have separate sheets, so this number only means something together
  // with kind.ground.
  kind.sheet = (kind.ground ? lying_ : flying_).sheets.of(resource->Path);
  return kind;
}

void Shots::step() {
  const auto place = [](Object& object, const CBulletTransformData& at) {
    object.setPosition({at.Position.x, 0, at.Position.y});
    object.setEuler({0, at.Angle, 0});
  };
  // An entry stays only while both its bullet and its object exist. If just the object is gone,
  // the entry goes too, and the loop at the end makes a new companion for the bullet.
  std::erase_if(companions_, [&](const Companion& one) {
    const auto* at = battle_.world.find<CBulletTransformData>(one.bullet);
    if (at && one.object) return place(*one.object.get(), *at), false;
    if (one.object) destroy(*one.object.get());
    return true;
  });
  // Companions are made after the loop, from this list, so that no object is created while the
  // tables are being walked.
  static std::vector<std::pair<ecs::Entity, const Kind*>> accompanied;
  accompanied.clear();
  battle_.world.eachTable<CBulletTransformData, CId>([&](auto bullets, auto, auto ids) {
    int known = 0;
    const Kind* kind = nullptr;
    for (size_t i = 0; i < ids.size(); ++i) {
      // Neighbours with the same id share one lookup. The test for null covers the first row,
      // whose id could happen to be the 0 that known starts with.
      if (!kind || ids[i].EntityId != known) kind = &kindOf(known = ids[i].EntityId);
      if (kind->companion) accompanied.push_back({bullets[i], kind});
    }
  });
  for (const auto& [bullet, kind] : accompanied) {
    if (std::ranges::find(companions_, bullet, &Companion::bullet) != companions_.end()) continue;
    Object& made = instantiate(*kind->companion, &parent_);
    place(made, *battle_.world.find<CBulletTransformData>(bullet));
    companions_.push_back({bullet, &made});
  }
}

void Shots::draw(Layer& layer, bool ground, vec2 middle, vec2 half) {
  layer.seen.clear();
  const vec2 most = half + 6.f;  // the largest ones reach so far
  battle_.world.eachTable<CBulletTransformData, CId>([&](auto bullets, auto places, auto ids) {
    int known = 0;
    const Kind* kind = nullptr;
    for (size_t i = 0; i < places.size(); ++i) {
      const CBulletTransformData& place = places[i];
      // Taking off Scale measures from the bullet's edge: with half.x = 10, one of Scale 2 is kept
      // up to 18 from the middle.
      const vec2 from = glm::abs(place.Position - middle) - place.Scale;
      if (from.x > most.x || from.y > most.y) continue;
      if (!kind || ids[i].EntityId != known) kind = &kindOf(known = ids[i].EntityId);
      // Both layers walk all bullets, and each takes only its own kind, whose sheet number belongs
      // to it.
      if (kind->sheet < 0 || kind->ground != ground) continue;
      // Gives a value from −2 to −1 that depends on the Index: 1 gives −1.618, 2 gives −1.236.
      float current = -1 - std::fmod(float(ids[i].Index) * 0.618034f, 1.f);  // so that they don't move in step
      if (kind->once) {
        const CInterval* life = battle_.world.find<CInterval>(bullets[i]);
        // Follows the bullet's life from 0 to 1: with 0.5 left of 2 seconds it is 0.75. Without a
        // usable lifetime it is 1, the end.
        current = life && life->MaxTime > 0 ? std::clamp(1 - life->Counter / life->MaxTime, 0.f, 1.f) : 1;
      }
      layer.seen.push_back({.at = {place.Position.x, ground ? Layers::LyingBullets : Layers::Bullets, place.Position.y},
                            .angle = place.Angle,
                            .size = vec2(place.Scale),
                            .sheet = kind->sheet,
                            .last = kind->last,
                            .current = current});
    }
  });
  layer.sheets.draw(layer.seen);
}

Pickups::Pickups(Battle& battle) : battle_(battle), beam_(sheets_.of("Game/Pickup/Beam")) {
  for (const BattleItemMeshMappingRow& row : CsvAssistant::GetBattleItemMeshMappingCsv().GetTable()) {
    // mesh_index counts along this list, so the rows must keep the table's order.
    meshes_.push_back(row.MappingResourceId);
    sheets_.of(row.MappingResourceId);
  }
}

const Pickups::Kind& Pickups::kindOf(int itemId) {
  // The −1 makes draw pass over the item; it remains if the row is missing or its mesh_index is
  // out of range.
  const auto [known, isNew] = kinds_.try_emplace(itemId, Kind{-1, 0, 1, false});
  const BattleItemRow* row = isNew ? CsvAssistant::GetBattleItemCsv().GetRowByKey(itemId) : nullptr;
  // A negative index becomes a huge number in the cast, so one comparison refuses both ends.
  if (row && size_t(row->mesh_index) < meshes_.size()) {
    known->second = {sheets_.of(meshes_[size_t(row->mesh_index)]), float(row->mat_index) + 0.1f, row->scale,
                     row->item_GuideType != 0};
  }
  return known->second;
}

void Pickups::draw(vec2 middle, vec2 half) {
  constexpr vec2 beamSize{0.6f, 3.4f};
  seen_.clear();
  battle_.itemWorld.eachTable<CItemMoveData, CId>([&](auto, auto places, auto ids) {
    int known = 0;
    const Kind* kind = nullptr;
    for (size_t i = 0; i < places.size(); ++i) {
      const vec2 at = places[i].Position, from = glm::abs(at - middle);
      // The margin is wider in y, the way in which the beam of a rare item is 3.4 long.
      if (from.x > half.x + 1 || from.y > half.y + 7) continue;
      if (!kind || ids[i].EntityId != known) kind = &kindOf(known = ids[i].EntityId);
      if (kind->sheet < 0) continue;
      const vec3 place(at.x, Layers::Pickups, at.y);
      // A rare item adds two pictures at the same place, the beam first.
      if (kind->rare) seen_.push_back({.at = place, .size = beamSize, .sheet = beam_, .current = 0});
      seen_.push_back({.at = place, .size = vec2(kind->scale), .sheet = kind->sheet, .current = kind->frame});
    }
  });
  sheets_.draw(seen_);
}

}  // namespace game
