// The ring of the lucky dip. Lights run around it and stop on the content of the present: one light for a single skill,
// a few that merge into one for up to four, and a train after fireworks for more. The result is known before: the slots
// for the skills are chosen first, and the lights are steered to them.
#pragma once

#include "engine/text/text.h"
#include "game/ui/battle/lottery_ui_slot_light.h"
#include "game/ui/battle/slot_spin_controller.h"

namespace game {

struct LotteryPanelData;

struct LotteryResult {
  int skill;
  vec3 from;  // position of its slot
};

class LotteryUISlotTrain : public Component {
 public:
  static void describe(Fields<LotteryUISlotTrain>& f);

  void Reset();
  void Show(const LotteryPanelData& present);
  void StartSlot();
  void SkipAnimation();
  std::vector<LotteryResult> GetResultList() const;  // in the order in the present

 protected:
  void frame(float) override;

 private:
  void assign(const std::vector<int>& skills);
  void PlaySlotsShow();
  void PlaySkillCountOne();
  void PlaySkillCountMedium();
  void PlaySkillCountMax();
  void ShowFireWorks();
  void ShowSlotItemSequenceUpwardHighLight();
  void ShowSlotItemSequenceTrainHighLight();

  SlotSpinController& addSpinner();
  void OnNodeSelected();
  void PlayBGFx(size_t kind);
  void countGold(float dt);
  void finishGold();
  LotteryUISlotTrainItem& item(int index) const;

  Ref<Clips> Animator;
  Ref<LotteryUISlotLight> SlotLight;
  Ref<Text> Text_Gold;
  Ref<Object> GoldParent, ChallengeParent;  // ChallengeParent is for trials, which give no gold
  Ref<Image> ChallengeDifficultyIcon;
  std::vector<Ref<Particles>> GoldBGParticles;  // one for each kind of show
  Ref<Particles> TrainBGParticle;
  std::vector<Ref<Particles>> FireWorks;
  std::vector<Ref<Object>> FireWorkHolders;
  SlotSpinController::Slots items;

  struct Placed {
    int skill, slot;
  };
  std::vector<Placed> results_;
  std::vector<int> stopSlots_;  // the slots where the light must stop, in order
  std::vector<SlotSpinController> spinners_;
  size_t selectedCount_ = 0;
  int totalGold_ = 0, shownGold_ = 0;
  struct Count {
    float time, seconds;
  };
  std::optional<Count> gold_;  // while it counts up
};

}  // namespace game
