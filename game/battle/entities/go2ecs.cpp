/*
 * Marks entities for destruction and passes damage on between linked slots. Nothing is removed
 * here: the code sets CDestroy and passes over entities that already have CDestroyDelay. Links run
 * one way and belong to slots, so GoManager::Push() has to drop them before a slot is reused.
 */
#include "game/battle/entities/go2ecs.h"

#include <algorithm>

#include "game/battle/core/battle.h"
#include "game/battle/core/dps_meter.h"
#include "game/battle/entities/go_manager.h"

namespace game {

void Go2Ecs::DestroyEntityByGoIndex(int index) {
  const EntityGoData* record = battle_.go->GetData(index);
  if (!record || !battle_.world.find<CEntityEnemy>(record->Entity)) return;
  if (!battle_.world.find<CDestroyDelay>(record->Entity)) battle_.world.find<CDestroy>(record->Entity)->Destroy = true;
}

void Go2Ecs::SendAllAway() {
  battle_.world.each<CEntityEnemy, CDestroy, CId>(ecs::None<CDestroyDelay>{}, [](CDestroy& mark, CId& id) {
    // One that is already marked doesn't get the CSystemKill flag, so a death under way keeps its
    // cause.
    if (mark.Destroy || ComponentFlags::ContainFlags(id.ComponentFlags, ComponentFlags::Things)) return;
    mark.Destroy = true;
    id.ComponentFlags |= ComponentFlags::CSystemKill;
  });
}

void Go2Ecs::LinkEntity2EntityHp(int index1, int index2) {
  if (index1 != 0 && index2 != 0) links_[index1].push_back(index2);
}

void Go2Ecs::UnLinkEntity2EntityHp(int index1, int index2) {
  const auto links = links_.find(index1);
  if (links == links_.end()) return;
  const auto link = std::find(links->second.begin(), links->second.end(), index2);
  // Takes out one link only; a pair linked twice needs two calls.
  if (link != links->second.end()) links->second.erase(link);
  if (links->second.empty()) links_.erase(links);
}

void Go2Ecs::UnLinkAll(int index) {
  links_.erase(index);
  // The slot can also be the target in other lists, so all of them are searched. Lists left empty
  // go too.
  for (auto links = links_.begin(); links != links_.end();) {
    std::erase(links->second, index);
    links = links->second.empty() ? links_.erase(links) : std::next(links);
  }
}

void Go2Ecs::TakeDamageEvent(int index, int value) {
  const auto links = links_.find(index);
  if (value <= 0 || links == links_.end()) return;
  const std::vector<int>& linked = links->second;
  for (auto slot = linked.begin(); slot != linked.end(); ++slot) {
    if (std::find(linked.begin(), slot, *slot) != slot) continue;  // linked twice, hurt once
    const ecs::Entity entity = battle_.go->GetData(*slot)->Entity;
    CHp* hp = battle_.world.find<CHp>(entity);
    if (!hp || battle_.world.find<CDestroyDelay>(entity)) continue;
    // Health is lowered directly, without another TakeDamageEvent(), so two slots linked to each
    // other don't pass the damage back and forth.
    hp->Value -= value;
    battle_.meter->AddTargetDamage(*slot, value);
    if (hp->Value < 0) battle_.world.find<CDestroy>(entity)->Destroy = true;
  }
}

}  // namespace game
