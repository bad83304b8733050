#include "game/battle/view/shots.h"

#include <cmath>

#include "game/battle/systems/bullet_components.h"
#include "game/battle/systems/item_components.h"
#include "game/battle/view/layers.h"
#include "game/tables/drop.h"
#include "game/tables/weapon.h"

namespace game {

void Shots::draw(vec2 middle, vec2 half) {
  seen_.clear();
  battle_.world.eachTable<CBulletTransformData, CId>([&](auto, auto places, auto ids) {
    int known = 0;
    float sheet = -1;
    for (size_t i = 0; i < places.size(); ++i) {
      const CBulletTransformData& place = places[i];
      const vec2 from = glm::abs(place.Position - middle);
      if (from.x > half.x + 5 * place.Scale || from.y > half.y + 5 * place.Scale) continue;
      if (ids[i].EntityId != known) {
        known = ids[i].EntityId;
        const BulletRow* row = CsvAssistant::GetBulletCsv().GetRowByKey(known);
        sheet = row && row->PrefabId != 0 ? sheets_.of(row->PrefabId) : -1;
      }
      if (sheet < 0) continue;
      seen_.push_back({.at = {place.Position.x, Layers::Bullets, place.Position.y},
                       .angle = place.Angle,
                       .size = vec2(place.Scale),
                       .sheet = sheet,
                       .last = 0});
    }
  });
  sheets_.draw(seen_);
}

Pickups::Pickups(Battle& battle) : battle_(battle) {
  for (const BattleItemMeshMappingRow& row : CsvAssistant::GetBattleItemMeshMappingCsv().GetTable()) {
    meshes_.push_back(row.MappingResourceId);
    sheets_.of(row.MappingResourceId);
  }
}

const Pickups::Kind& Pickups::kindOf(int itemId) {
  const auto [known, isNew] = kinds_.try_emplace(itemId, Kind{-1, 0, 1});
  const BattleItemRow* row = isNew ? CsvAssistant::GetBattleItemCsv().GetRowByKey(itemId) : nullptr;
  if (row && size_t(row->mesh_index) < meshes_.size()) {
    known->second = {sheets_.of(meshes_[size_t(row->mesh_index)]), float(row->mat_index) + 0.1f, row->scale};
  }
  return known->second;
}

void Pickups::draw(vec2 middle, vec2 half) {
  seen_.clear();
  battle_.itemWorld.eachTable<CItemMoveData, CId>([&](auto, auto places, auto ids) {
    for (size_t i = 0; i < places.size(); ++i) {
      const vec2 at = places[i].Position, from = glm::abs(at - middle);
      if (from.x > half.x + 1 || from.y > half.y + 1) continue;
      const Kind& kind = kindOf(ids[i].EntityId);
      if (kind.sheet < 0) continue;
      seen_.push_back(
          {.at = {at.x, Layers::Pickups, at.y}, .size = vec2(kind.scale), .sheet = kind.sheet, .current = kind.frame});
    }
  });
  sheets_.draw(seen_);
}

}  // namespace game
