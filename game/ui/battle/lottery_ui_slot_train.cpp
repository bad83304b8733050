/*
 * Fills a ring of 16 slots, runs lights around it and counts up the gold until the lights have
 * stopped on the prizes. Show places the skills and plans the stops, then StartSlot picks one of
 * three shows by the number of results. The shows are timed sequences that create spinners and ask
 * them to stop, while frame moves the spinners and the gold. The spinners call OnNodeSelected,
 * which finishes the show once its count reaches the number of results. Reset must run between two
 * presents, because assign appends to results_.
 */
#include "game/ui/battle/lottery_ui_slot_train.h"

#include <numeric>

#include "engine/app/frame.h"
#include "game/battle/util/game_assistant.h"
#include "game/framework/glog.h"
#include "game/panels/battle_ui_helper.h"
#include "game/panels/ui_assistant.h"
#include "game/sound/sound_manager.h"
#include "game/tables/challenge.h"
#include "game/ui/battle/lottery_tweens.h"
#include "game/ui/battle/running_battle.h"

namespace game {

namespace {

constexpr int Slots = 16, Top = 2, Bottom = 10;  // slot numbers, counted clockwise
constexpr size_t Many = 5;                       // from this number of results on, the lights form a train
constexpr float MAX_SPIN_SPEED_RATIO = 5, SPIN_ACCELERATE_RATIO = 0.3f;
constexpr float GoldSeconds[] = {7.5f, 9.8f, 13.1f};  // duration of counting up, for each kind of show
constexpr float GoldScale = 1.5f;
constexpr int TrainSound = 15, SparklerSounds = 20, RaceSound = 23;

// Activating particles restarts them.
void light(const Ref<Particles>& particles, bool on) { particles->object().setActive(on); }

AT_START(registerComponent<LotteryUISlotTrain>("LotteryUISlotTrain"));

}  // namespace

void LotteryUISlotTrain::describe(Fields<LotteryUISlotTrain>& f) {
  f.need(FIELDS(LotteryUISlotTrain, Animator, SlotLight, Text_Gold, GoldParent, ChallengeParent,
                ChallengeDifficultyIcon, GoldBGParticles, TrainBGParticle, FireWorks, FireWorkHolders, items));
}

// Wraps a number of either sign into 0 to 15. The remainder of a negative number is negative in
// C++, hence the added Slots: −3 becomes 13, and 18 becomes 2.
LotteryUISlotTrainItem& LotteryUISlotTrain::item(int index) const {
  return *items[size_t((index % Slots + Slots) % Slots)];
}

void LotteryUISlotTrain::Reset() {
  // While gold_ is empty, countGold does nothing, so the text stays at 0 until PlayBGFx starts the
  // count.
  gold_.reset();
  totalGold_ = shownGold_ = 0;
  Text_Gold->set("0");
  GoldParent->setScale(vec3(GoldScale));
  selectedCount_ = 0;
  SlotLight->Show(false);
  light(TrainBGParticle, false);
  for (const Ref<Particles>& glow : GoldBGParticles) light(glow, false);
  for (const Ref<Particles>& firework : FireWorks) light(firework, false);
  results_.clear();
  stopSlots_.clear();
  spinners_.clear();
}

void LotteryUISlotTrain::Show(const LotteryPanelData& present) {
  const Battle& battle = runningBattle();
  totalGold_ = present.gold;
  GoldParent->setActive(!battle.isChallengeMode());
  ChallengeParent->setActive(battle.isChallengeMode());
  // Without a row for this challenge id the icon keeps its sprite.
  if (const ChallengeRow* row = CsvAssistant::GetChallengeCsv().GetRowByKey(battle.start.challengeId)) {
    ChallengeDifficultyIcon->setSprite(UIAssistant::GetChallengeLevelIcon(row->Level));
  }
  assign(present.skills);
  PlaySlotsShow();
}

// Fills the whole ring with other skills first and then overwrites the slots of the prizes, so
// that loop has to come last. places[i] is the slot of skills[i], whereas stopSlots_ holds the
// order of the stops.
void LotteryUISlotTrain::assign(const std::vector<int>& skills) {
  BattleSkillManager& known = *runningBattle().skills;
  // Must give 16 entries, since the loop reads one for each slot.
  const std::vector<int> others = known.GetChestDropAvailableSkills(Slots);
  for (int i = 0; i < Slots; ++i) {
    item(i).Reset();
    item(i).SetSkill(known.GetSkill(others[size_t(i)]));
    // Eight notes go around the ring twice, so slots 1 and 9 sound alike.
    item(i).SetSoundId(i % 8);
  }

  std::vector<int> places(Slots);
  std::iota(places.begin(), places.end(), 0);
  places = GameAssistant::RandomListOrder(places);
  // Cutting a shuffled list of all slots gives different slots without a check for duplicates. The
  // second shuffle makes the order of the stops independent of the order in the present.
  if (skills.size() < Many) {
    places.resize(skills.size());
    stopSlots_ = GameAssistant::RandomListOrder(places);
  } else {  // adjacent slots in random order; the train's head stops on the last of them
    stopSlots_ = {places.front()};
    // Counts up to the head's slot. With the head on 1 and five skills it starts at 1 − 5 + 1 =
    // −3, and after the cut −3 to 1 remain. Negative numbers stay in results_, so slots must be
    // looked up through item().
    std::iota(places.begin(), places.end(), stopSlots_.front() - int(skills.size()) + 1);
    places.resize(skills.size());
    places = GameAssistant::RandomListOrder(places);
  }
  for (size_t i = 0; i < skills.size(); ++i) {
    results_.push_back({skills[i], places[i]});
    item(places[i]).SetSkill(known.GetSkill(skills[i]));
  }
}

void LotteryUISlotTrain::PlaySlotsShow() {
  Animator->play("Show");
  Sequence show = lotterySequence();
  show.wait(0.1f);
  // Opposite slots appear together, first 0 and 8, last 7 and 15. The eight steps take 0.4 s, so
  // the message goes out after 0.1 + 0.4 + 0.5 = 1 s.
  for (int i = 0; i < Slots / 2; ++i) {
    show.call(Delegate<>::with(this, [this, i] { item(i).Show(), item(i + Slots / 2).Show(); })).wait(0.05f);
  }
  show.wait(0.5f).call(Delegate<>::with(this, [this] {
    Animator->play("Idle");
    BattleUIHelper::Tell("UI_Event_LotteryPanel_SlotShowFinish");
  }));
}

std::vector<LotteryResult> LotteryUISlotTrain::GetResultList() const {
  std::vector<LotteryResult> results;
  for (const Placed& one : results_) results.push_back({one.skill, item(one.slot).object().worldPosition()});
  return results;
}

// ---- animations

void LotteryUISlotTrain::StartSlot() {
  if (results_.empty()) {
    return GLog::LogError("Lottery Slot Train Panel Error: Skill Count is Invalid Count:{0}", results_.size());
  }
  if (results_.size() == 1) return PlaySkillCountOne();
  results_.size() < Many ? PlaySkillCountMedium() : PlaySkillCountMax();
}

// The returned reference holds only until the next spinner is added, since a growing vector moves
// its elements.
SlotSpinController& LotteryUISlotTrain::addSpinner() {
  return spinners_.emplace_back(items, [this] { OnNodeSelected(); });
}

void LotteryUISlotTrain::PlaySkillCountOne() {
  addSpinner().Begin(0, 1);
  PlayBGFx(0);
  lotterySequence().wait(3).call(Delegate<>::with(this, [this] { spinners_[0].RequestStop(stopSlots_[0]); }));
}

// The times count from the start of the sequence. With three results, lights start at 0.5 s on
// slots 0, 5 and 10 (16 / 3 = 5), the two extra ones go out at 1.7 and 1.9 s, and the remaining
// one is asked to stop at 3.9, 5.9 and 7.9 s.
void LotteryUISlotTrain::PlaySkillCountMedium() {
  Sequence show = lotterySequence();
  const auto at = [&](float seconds, auto action) { show.insertCall(seconds, Delegate<>::with(this, action)); };
  const int count = int(results_.size());
  at(0.5f, [this, count] {
    for (int i = 0; i < count; ++i) {
      SlotSpinController& spinner = addSpinner();
      spinner.Decelerate = spinner.Effects = false;
      spinner.Begin(i * (Slots / count), 1);
    }
    PlayBGFx(1);
  });
  at(1.5f, [this] { spinners_[0].Effects = true; });
  float time = 1.5f;
  for (int i = 1; i < count; ++i) {
    // Removes from the back, because the later steps use spinners_[0]. ExitCurrent comes first, so
    // that the slot doesn't stay lit without its spinner.
    at(time += 0.2f, [this] { spinners_.back().ExitCurrent(), spinners_.pop_back(); });
  }
  at(time, [this] { SlotLight->Show(true); });
  for (const int stop : stopSlots_) {
    at(time += 2, [this, stop] { spinners_[0].RequestStop(stop); });
  }
}

void LotteryUISlotTrain::PlaySkillCountMax() {
  Sequence show = lotterySequence();
  const auto at = [&](float seconds, auto action) { show.insertCall(seconds, Delegate<>::with(this, action)); };
  at(0.5f, [this] { ShowFireWorks(), ShowSlotItemSequenceUpwardHighLight(); });
  at(1.5f, [this] { ShowSlotItemSequenceUpwardHighLight(), light(TrainBGParticle, true); });
  // A flash takes 0.1 + 0.2 + 0.1 = 0.4 s, so it is over before the next one starts 0.5 s later.
  for (const float flash : {2.7f, 3.2f, 3.7f}) {
    at(flash, [this] {
      for (int i = 0; i < Slots; ++i) item(i).ShowHighLight(0.1f, 0.2f);
    });
  }
  at(4.2f, [this] { ShowSlotItemSequenceTrainHighLight(); });
  at(6, [this] {
    constexpr int right = 6;
    addSpinner().Begin(right, int(results_.size()));
    PlayBGFx(2);
    SoundManager::Instance().PlayUI(TrainSound);
  });
  // One request is enough for the whole train: it names the head's slot, and the other prizes lie
  // directly behind it.
  at(13, [this] { spinners_[0].RequestStop(stopSlots_[0]); });
}

void LotteryUISlotTrain::ShowFireWorks() {
  // Shuffles the member itself, so the fireworks change places from show to show. They go off one
  // after the other, 1 s each.
  FireWorks = GameAssistant::RandomListOrder(FireWorks);
  Sequence show = lotterySequence();
  for (size_t i = 0; i < std::min(FireWorks.size(), FireWorkHolders.size()); ++i) {
    FireWorks[i]->object().setWorldPosition(FireWorkHolders[i]->worldPosition());
    show.call(Delegate<>::with(this, [firework = FireWorks[i]] { light(firework, true); })).wait(0.3f);
    const int sound = SparklerSounds + chance().pick(0, 2);
    show.call(Delegate<>::with(this, [sound] { SoundManager::Instance().PlayUI(sound); })).wait(0.7f);
  }
}

void LotteryUISlotTrain::ShowSlotItemSequenceUpwardHighLight() {
  Sequence show = lotterySequence();
  for (int i = 0; i <= Bottom - Top; ++i) {  // up both sides of the ring
    show.insertCall(0.05f * float(i), Delegate<>::with(this, [this, i] {
                      item(Bottom + i).ShowHighLight(0.1f, 0.4f);
                      // Both sides meet at the ends: i = 0 gives slot 10 twice, and i = 8 gives
                      // 18, which wraps to 2, and 2. The check lights these slots once only, while
                      // i = 1 lights 11 and 9.
                      if (i % (Bottom - Top) != 0) item(Bottom - i).ShowHighLight(0.1f, 0.4f);
                    }));
  }
}

// Builds up the train from the top: slot 2, then 2 and 3, up to 2 to 6. A highlight lasts 0.35 s
// and the steps are 0.36 s apart, so it has faded before the next. Started at 4.2 s, the last one
// ends at 5.99 s, just before the real train sets off from slot 6.
void LotteryUISlotTrain::ShowSlotItemSequenceTrainHighLight() {
  SoundManager::Instance().PlayUI(RaceSound);
  Sequence show = lotterySequence();
  for (int step = 0; step < 5; ++step) {
    show.insertCall(0.36f * float(step), Delegate<>::with(this, [this, step] {
                      for (int i = 0; i <= step; ++i) item(Top + i).ShowHighLight(0.1f, 0.15f);
                    }));
  }
}

// ---- lights and gold

void LotteryUISlotTrain::frame(float) {
  // Real time, as in lotterySequence(), so that the spinners and the timed steps stay together.
  const float dt = now().realDt;
  countGold(dt);
  for (SlotSpinController& spinner : spinners_) {
    // Rises by 5 × 0.3 = 1.5 per second until it reaches 5.
    spinner.SpeedRatio =
        std::min(spinner.SpeedRatio + dt * MAX_SPIN_SPEED_RATIO * SPIN_ACCELERATE_RATIO, MAX_SPIN_SPEED_RATIO);
    spinner.Step(dt);
  }
}

void LotteryUISlotTrain::OnNodeSelected() {
  ++selectedCount_;
  // For a train, the first stop swaps the train's glow for the lamps; the other shows don't need
  // this.
  if (results_.size() >= Many && selectedCount_ == 1) {
    SlotLight->Show(true);
    light(TrainBGParticle, false);
  }
  if (selectedCount_ < results_.size()) return;
  for (const Ref<Particles>& glow : GoldBGParticles) glow->stop();
  // Has to come before the new scaling of GoldParent, because it ends the endless pulse that
  // PlayBGFx started there.
  finishGold();
  const auto tell = Delegate<>::with(this, [] { BattleUIHelper::Tell("UI_Event_LotteryPanel_SlotSpinFinish"); });
  lotterySequence()
      .wait(0.2f)
      .append(scaleTo(GoldParent, 2, 0.1f))
      .append(scaleTo(GoldParent, GoldScale, 0.1f))
      .wait(0.6f)
      .call(tell);
}

// kind is an index into both GoldBGParticles and GoldSeconds, so it must be 0 to 2. The pulse
// loops until finishGold ends it through its target.
void LotteryUISlotTrain::PlayBGFx(size_t kind) {
  light(GoldBGParticles[kind], true);
  gold_ = {0, GoldSeconds[kind]};
  lotterySequence()
      .append(scaleTo(GoldParent, 1.66f, 0.15f))
      .append(scaleTo(GoldParent, GoldScale, 0.15f))
      .loop()
      .target(GoldParent);
}

void LotteryUISlotTrain::countGold(float dt) {
  if (!gold_) return;
  gold_->time += dt;
  // Halfway through the time, 300 gold shows as 150. The limit of 1 keeps the count from passing
  // the total, and the text is only set when the whole number changes.
  const int gold = int(std::min(gold_->time / gold_->seconds, 1.f) * float(totalGold_));
  if (std::exchange(shownGold_, gold) != gold) Text_Gold->set(std::to_string(gold));
}

// Writes the full amount at once, since the lights may stop before the count is through. The pulse
// is killed before the scale is set, or it would change it again.
void LotteryUISlotTrain::finishGold() {
  killTweens(Ref<Thing>(GoldParent));
  gold_.reset();
  Text_Gold->set(std::to_string(totalGold_));
  GoldParent->setScale(vec3(GoldScale));
}

// Jumps to the final picture: lights and glows off, gold complete, prizes marked. Sequences under
// the shared id have to end as well, since their later steps use spinners_[0], which is removed
// here.
void LotteryUISlotTrain::SkipAnimation() {
  finishGold();
  SlotLight->Show(false);
  light(TrainBGParticle, false);
  for (const Ref<Particles>& firework : FireWorks) light(firework, false);
  for (const Ref<Particles>& glow : GoldBGParticles) light(glow, false);
  spinners_.clear();
  // Clears all slots before the prizes are marked, so that no half-faded light remains.
  for (int i = 0; i < Slots; ++i) item(i).Stop();
  for (const Placed& one : results_) item(one.slot).SelectNodeSelect(true);
}

}  // namespace game
