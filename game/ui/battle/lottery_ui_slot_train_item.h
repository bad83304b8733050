// A slot of the lucky dip's ring, lit as lights run over it. A result flies to its card as another one of these.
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
  void SetSoundId(int id) { SoundIndex = id; }  // of the notes that passing lights play; −1: none
  void Show() { Animator->play("Show"); }
  void Stop();  // all that moves

  void SelectNodeEnter(bool effects);               // a light comes
  void SelectNodeExit(bool effects);                // and goes on
  void SelectNodeSelect(bool skipEffects = false);  // it stays: this is one of the results
  void ShowHighLight(float change, float hold);     // seconds
  void ResultItemFly();

 private:
  void showFrame();

  std::vector<Ref<Object>> ImageBGs;  // of a supply, a weapon and an evolved one
  Ref<Image> ImageIcon, ImageSelect;  // the latter lies over it while it is lit
  Ref<Clips> Animator;
  Ref<Particles> EnterParticle, SelectParticle;
  size_t BgKind = 1;  // which of the frames
  int SoundIndex = -1;
};

}  // namespace game
