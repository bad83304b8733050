// The bars below the hero's feet: health, and below it how ready the weapon in hand is.
#pragma once

#include "engine/ui/graphic.h"
#include "game/engine.h"

namespace game {

struct WeaponStateData;
class BattlePlayerState;

class MonoCooldownSlider final : public Component {
 public:
  static void describe(Fields<MonoCooldownSlider>& f) { f.need(FIELDS(MonoCooldownSlider, HpSlider)); }
  Ref<Image> HpSlider;
  void UpdateCooldownWithPlayerWeaponData(const WeaponStateData& weapon);
};

class MonoAmmoSlider final : public Component {
 public:
  static void describe(Fields<MonoAmmoSlider>& f) { f.need(FIELDS(MonoAmmoSlider, Ammos)); }
  std::vector<Ref<Object>> Ammos;  // one for each shot
  void SetBulletCount(int count);
};

class MonoHpSlider final : public Component {
 public:
  static void describe(Fields<MonoHpSlider>& f);
  Ref<Image> HpSlider;
  Ref<MonoCooldownSlider> CooldownSliderMainHand, CooldownSliderOffHand;
  Ref<MonoAmmoSlider> AmmoSliderMainHand, AmmoSliderOffHand;
  Ref<Image> EquipIcon;

  void SetValue(int value, int max);
  static Colour GetPercentColor(float percent);
  void SetSliderWeaponId(int weaponId);                     // of the weapon in hand
  void UpdateWeaponSlider(const BattlePlayerState& state);  // once a frame
  void ShowGetEquip();                                      // a piece of gear was found

 protected:
  void created() override { SetSliderWeaponId(0); }

 private:
  enum class Bars { None, Cooldown, Shots } bars_ = Bars::None;
  bool hasSecondWeapon_ = false;
};

}  // namespace game
