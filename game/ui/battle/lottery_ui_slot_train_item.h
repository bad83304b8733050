// A slot in the ring of the lucky dip, which lights up as the lights pass. A copy of it flies to the card.
#pragma once

#include "engine/anim/clips.h"
#include "engine/render/particles.h"
#include "game/battle/skills/battle_skill_manager.h"

namespace game {

class LotteryUISlotTrainItem : public Component {
 public:
  static void describe(Fields<LotteryUISlotTrainItem>& f);

  void Reset();
  void SetSkill(const SkillInfo& skill);
  void SetSoundId(int id) { soundIndex_ = id; }  // notes that passing lights play; −1: none
  void Show() { Animator->play("Show"); }
  void Stop();  // stops all animations

  void SelectNodeEnter(bool effects);               // a light arrives
  void SelectNodeExit(bool effects);                // the light moves on
  void SelectNodeSelect(bool skipEffects = false);  // the light stays: this is a result
  void ShowHighLight(float change, float hold);     // both in seconds
  void ResultItemFly();

 private:
  void showFrame();

  std::vector<Ref<Object>> ImageBGs;  // for a supply, a weapon and an evolved weapon
  Ref<Image> ImageIcon, ImageSelect;  // ImageSelect covers it while it is lit
  Ref<Clips> Animator;
  Ref<Particles> EnterParticle, SelectParticle;
  size_t bgKind_ = 1;  // index in ImageBGs
  int soundIndex_ = -1;
};

}  // namespace game
