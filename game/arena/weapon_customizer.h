// The weapon in the hero's hand. One of these components in the weapon's layout file decides where it is held, and
// whether it points where the hero aims.
#pragma once

#include "engine/anim/skeleton.h"
#include "game/framework/state_machine.h"

namespace game {

class AvatarPlayer;
class BattlePlayerState;

class WeaponCustomizerBase : public Component {
 public:
  virtual void Init(const AvatarPlayer& avatar) = 0;  // puts it into the hero's hands
  virtual void SetVisible(bool value) { object().setActive(value); }
  virtual void SetAimDirection(vec2) {}  // for a hero who faces right
  virtual void Step(const BattlePlayerState&, float) {}
  virtual void Fire([[maybe_unused]] bool mainHand) {}
};

class WeaponCustomizerKunai final : public WeaponCustomizerBase {  // just held
 public:
  void Init(const AvatarPlayer& avatar) override;
};

class WeaponCustomizerShotgun final : public WeaponCustomizerBase {  // aimed
 public:
  void Init(const AvatarPlayer& avatar) override;
  void SetAimDirection(vec2 direction) override;
};

class WeaponCustomizerRevolver final : public WeaponCustomizerBase {  // one in each hand, or only in the first
 public:
  static void describe(Fields<WeaponCustomizerRevolver>& f);
  Ref<Skeleton> MainHand, OffHand;
  void Init(const AvatarPlayer& avatar) override;
  void SetVisible(bool value) override;
  void SetAimDirection(vec2 direction) override;
  void Step(const BattlePlayerState& state, float dt) override;  // plays rearming at the end of a reload
  void Fire(bool mainHand) override;

 protected:
  void destroyed() override;

 private:
  bool reloaded_[2] = {};
};

}  // namespace game
