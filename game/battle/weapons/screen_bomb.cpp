#include "game/battle/weapons/screen_bomb.h"

#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/entity_factory.h"
#include "game/battle/stats/stats_registry.h"
#include "game/tables/weapon.h"

namespace game {

void ExplodeScreenBomb(Battle& battle) {
  constexpr int bomb = 90002;
  const WeaponRow* weapon = CsvAssistant::GetWeaponCsv().GetRowByKey(bomb);
  if (!weapon) return;
  battle.factory->CreateBullet(weapon->BulletID, battle.stats->GetPlayerWeaponStats(bomb), battle.player->Position,
                               true, BulletParam_Const{});
  battle.listener.Broadcast("InGame_Event_ScreenBombExplosion");
}

}  // namespace game
