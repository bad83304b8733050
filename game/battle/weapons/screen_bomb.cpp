/*
 * Fires the bullet of the ScreenBombId weapon row from the hero's position, with the hero's stats
 * for that weapon, and then announces the explosion to listeners.
 */
#include "game/battle/weapons/screen_bomb.h"

#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/entity_factory.h"
#include "game/battle/stats/stats_registry.h"
#include "game/tables/constants.h"
#include "game/tables/weapon.h"

namespace game {

void ExplodeScreenBomb(Battle& battle) {
  const WeaponRow* weapon = CsvAssistant::GetWeaponCsv().GetRowByKey(Constant::ScreenBombId);
  // Without the row there is neither a bullet nor an event.
  if (!weapon) return;
  battle.factory->CreateBullet(weapon->BulletID, battle.stats->GetPlayerWeaponStats(Constant::ScreenBombId),
                               battle.player->Position, true, BulletParam_Const{});
  battle.listener.Broadcast("InGame_Event_ScreenBombExplosion");
}

}  // namespace game
