// A gun that gets shots back for its kills. It may bring a second gun for the other hand.
#include <algorithm>

#include "game/battle/core/battle.h"
#include "game/battle/systems/components.h"
#include "game/battle/weapons/weapon_base.h"
#include "game/battle/weapons/weapon_manager.h"
#include "game/tables/choices.h"
#include "game/tables/weapon.h"

namespace game {

namespace {

class Weapon_Revolver : public WeaponBase {  // Cork Popper, Twin Poppers
 protected:
  void OnInit() override {
    if (has("MinusReloadTime")) clip_->SetAdditionReloadTime(number("MinusReloadTime"));
    if (has("KillEnemyReload")) hear(battle().KillEvents, [this](const Kills& kills) { OnKills(kills); });
    if (has("SecondWeaponId")) {
      // The state lives in the player, and it is filled in before AddWeapon() gets a pointer to
      // it.
      WeaponStateData& display = battle().player->SecondWeaponState;
      display.WeaponId = whole("SecondWeaponId"), display.WeaponSkillId = HeldWeapon::Revolver;
      battle().weapons->AddWeapon(display.WeaponId, false, &display);
    }
  }
  void OnDeInit() override {
    // The second gun came with this one and has to go with it, or it would stay behind alone.
    if (has("SecondWeaponId")) battle().weapons->RemoveWeapon(whole("SecondWeaponId"));
  }
  void Fire(int trajectory) override {
    const BattlePlayerState& player = *battle().player;
    vec2 from = player.Position;
    if (IsCustomizedWeapon(HeldWeapon::Revolver)) {
      // The gun that OnInit() adds is not for the main hand, so it takes the second point.
      from = IsMainHand ? player.RevolverFirePoint1 : player.RevolverFirePoint2;
      battle().listener.Broadcast("IG_E_CWF_Rev", IsMainHand);
    }
    creator_.FireBullet(battle(), trajectory, BulletId(), group_, from, true);
  }

 private:
  using Kills = std::vector<HitEventData>;

  // Kills by what its bullets leave behind count, too.
  void OnKills(const Kills& kills) {
    const BulletRow* bullet = CsvAssistant::GetBulletCsv().GetRowByKey(BulletId());
    const int child = bullet ? bullet->DestroyCreateBulletParams.whole("Id") : 0;
    // A child of 0 means that the bullet leaves nothing behind, so it must not match any kill.
    // Only the direct child counts, not what that one leaves in turn.
    const auto own = std::ranges::count_if(kills, [&](const HitEventData& kill) {
      return kill.BulletEntityId == BulletId() || (child != 0 && kill.BulletEntityId == child);
    });
    const int more = int(own) * whole("KillEnemyReload");
    // A full clip is the limit: with 4 of 6 shots left, three kills worth 1 each give 6, not 7.
    clip_->Trajectory = std::min(clip_->Trajectory + more, weaponStats_.Trajectory);
  }
};

AT_START(registerWeapon<Weapon_Revolver>(29, "[KillEnemyReload MinusReloadTime SecondWeaponId]"));

}  // namespace

}  // namespace game
