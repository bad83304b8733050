// The hero's picture in battle: the figure, the weapon in hand, and marks on the ground for movement and aim.
//
// Hears from the battle what happens to the hero, and moves with its frames.
#pragma once

#include "game/arena/avatar_player.h"
#include "game/arena/weapon_customizer.h"
#include "game/events/event_value.h"

namespace game {

class Battle;

class MonoCustomizerPlayer final : public Component {
 public:
  static void describe(Fields<MonoCustomizerPlayer>& f);
  Ref<AvatarPlayer> avatar;
  Ref<SpriteRenderer> hurt;             // behind the hero
  Ref<Object> aimRoot, moveRoot;        // turned to aim and movement
  std::vector<Ref<Object>> crosshairs;  // by AimIndicatorType
  Ref<Object> dirIndicatorMove;

  enum AimIndicatorType { MoveOnly = -1, CrosshairTarget, CrosshairRevolver, CrosshairShotgun, CrosshairBaseballBat };

  void Init(Battle& battle);
  void Step(float dt);
  void Flash() { hurt_ = 1; }  // when the hero is hurt

 private:
  void GameStart(const EventArgs&);
  void PreDead(const EventArgs&);
  void Revive(const EventArgs&);
  void OnWeaponAdd(const EventArgs& args);
  void OnUpdateSkin(const EventArgs& args);
  void OnWeaponAttack(const EventArgs& args);
  void OnRevolverFire(const EventArgs& args);
  void SetAimIndicatorType(AimIndicatorType type);
  void SetSkinAddWeapon(int skinId, int visualId, int quality);
  void show(bool value);  // weapon and marks
  void OnMovingChanged(bool moving);
  void OnAttackComplete() { attackPlaying_ = false; }
  void throwInTime();
  void cheer();

  Battle* battle_ = nullptr;
  Ref<WeaponCustomizerBase> weaponCustomizer_;
  int weaponCustomizerId_ = 0;
  bool moveOnlyIndicator_ = true, attackPlaying_ = false, started_ = false, throws_ = false, cheers_ = false;
  SimpleSwitch movingSwitch_;
  float hurt_ = 0;  // from 1 to 0
};

}  // namespace game
