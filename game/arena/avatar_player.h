// How the hero looks and moves, in battles and in menus. In layouts: <AvatarPlayer/> beside the skeleton.
//
// Legs and upper body play on separate tracks, so that the hero can strike while running. Dying and showing off move
// the whole body, on the track below both.
#pragma once

#include "engine/anim/skeleton.h"
#include "game/engine.h"

namespace game {

struct EquipAvatarRow;

class AvatarPlayer final : public Component {
 public:
  void SetSkin(int skinId, bool isBattle, bool isUpgrade);  // row of EquipAvatar, for the worn weapon
  void SetSkin(std::string_view name);                      // an unknown one changes nothing
  void SetSkinDefault() { SetSkin("Skin_Default"); }
  void ShowWeapon(int skinId);  // in the hand, for menus; 0: the hero's own

  void SetMoving(bool moving);
  void PlayAttack(Delegate<> done = {});  // as the skin says, else a throw
  void PlayDead();
  void PlayRevive();
  void PlayIdle();
  void PlayCheer();  // hops, again and again
  void PlayShow();   // what the weapon can do, then idle
  Entry* PlayAnimation(int track, std::string_view name, bool loop, Delegate<> done = {});

  Object* GetWeaponHolder(int type) const;  // a place to hold something; null if there is none

 protected:
  void created() override;

 private:
  void swingArms();
  void playWhole(std::string_view name, bool loop);  // ends all other animations

  Ref<Skeleton> skeleton_;
  const EquipAvatarRow* config_ = nullptr;
  std::string currentSkinName_;
  bool isMoving_ = false, isAttacking_ = false;
};

}  // namespace game
