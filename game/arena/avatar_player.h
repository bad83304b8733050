// How the hero looks and moves, in battle and in menus: <AvatarPlayer/> beside his skeleton.
//
// His legs play on one track and his upper body on another, so that he strikes while he runs. What brings him down or
// shows him off takes the whole body, from the track below both.
#pragma once

#include "engine/anim/skeleton.h"
#include "game/engine.h"

namespace game {

struct EquipAvatarRow;

class AvatarPlayer final : public Component {
 public:
  void SetSkin(int skinId, bool isBattle, bool isUpgrade);  // a row of EquipAvatar: what the worn weapon makes of him
  void SetSkin(std::string_view name);                      // an unknown one changes nothing
  void SetSkinDefault() { SetSkin("Skin_Default"); }
  void ShowWeapon(int skinId);  // in his hand, as menus have it; 0: his own

  void SetMoving(bool moving);
  void PlayAttack(Delegate<> done = {});  // as his skin says, else he throws
  void PlayDead();
  void PlayRevive();
  void PlayIdle();
  void PlayCheer();  // hops, again and again
  void PlayShow();   // what his weapon can do, then idle
  Entry* PlayAnimation(int track, std::string_view name, bool loop, Delegate<> done = {});

  Object* GetWeaponHolder(int type) const;  // where something can be held; none when there is none

 protected:
  void created() override;

 private:
  void swingArms();
  void playWhole(std::string_view name, bool loop);  // nothing else goes on

  Ref<Skeleton> skeleton_;
  const EquipAvatarRow* config_ = nullptr;
  std::string currentSkinName_;
  bool isMoving_ = false, isAttacking_ = false;
};

}  // namespace game
