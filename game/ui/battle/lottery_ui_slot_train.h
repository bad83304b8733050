// The ring of the lucky dip. Lights run around it and stop on what is in the present: one for a single skill; a few
// that melt into one for up to four; a train for more, after fireworks. Nothing is decided here: the slots that hold
// the results are chosen first, and the lights are steered onto them.
#pragma once

#include "engine/text/text.h"
#include "game/ui/battle/lottery_ui_slot_light.h"
#include "game/ui/battle/slot_spin_controller.h"

namespace game {

struct LotteryPanelData;

struct LotteryResult {
  int skill;
  vec3 from;  // where its slot is
};

class LotteryUISlotTrain : public Component {
 public:
  static void describe(Fields<LotteryUISlotTrain>& f);

  void Reset();
  void Show(const LotteryPanelData& present);
  void StartSlot();
  void SkipAnimation();
  std::vector<LotteryResult> GetResultList() const;  // in the order of the present
  Object& Gold() const { return *GoldParent; }       // its counter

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

  SlotSpinController& addSpinner();
  void stopNext(float after);  // the light, on its next result
  void OnNodeSelected();
  void PlayBGFx(size_t kind);
  void countGold(float dt);
  void finishGold();
  LotteryUISlotTrainItem& item(int index) const;

  Ref<Clips> Animator;
  Ref<LotteryUISlotLight> SlotLight;
  Ref<Text> Text_Gold;
  Ref<Object> GoldParent, ChallengeParent;  // the latter in trials, which give no gold
  Ref<Image> ChallengeDifficultyIcon;
  std::vector<Ref<Particles>> GoldBGParticles;  // by the kind of show
  Ref<Particles> TrainBGParticle;
  std::vector<Ref<Particles>> FireWorks;
  std::vector<Ref<Object>> FireWorkHolders;
  SlotSpinController::Slots items;

  struct Placed {
    int skill, slot;
  };
  std::vector<Placed> Results;
  std::vector<int> StopSlots;  // to which the light is sent, one after the other
  std::vector<SlotSpinController> Spinners;
  size_t SelectedCount = 0;
  int TotalGold = 0, ShownGold = 0;
  struct Count {
    float time, seconds;
  };
  std::optional<Count> gold_;  // while it counts up
};

}  // namespace game
