#include "game/battle/skills/choice_queue.h"

#include <utility>

#include "engine/base/random.h"
#include "game/battle/core/battle.h"
#include "game/battle/core/cheat_flags.h"
#include "game/battle/core/player_state.h"
#include "game/battle/skills/battle_skill_manager.h"
#include "game/tables/choices.h"
#include "game/tables/drop.h"

namespace game {

static constexpr double between = 0.55, first = 1.55;  // seconds: from one to the next; from the start of the battle

// Choices are also owed for a level that the display still celebrates, for a choice on the screen, and for those that a
// battle begins with.
void ChoiceQueue::SaveResume(BattleResume& saved) const {
  const bool hasBegun = battle_.state() != BattleState::EnterGame;
  saved.Player.OwedChoices = battle_.player->Level - given_ + battle_.skills->IsChoosing() +
                             (hasBegun ? 0 : battle_.start.playerAttributes.TalentBonus);
  saved.Player.OwedPresents.clear();
  for (const BattleItemRow* present : pendingPresents_) saved.Player.OwedPresents.push_back(present->id);
}

void ChoiceQueue::OnEntered() {
  const BattleResumePlayer& before = battle_.start.resume.Player;
  if (!battle_.start.isResume) return;
  given_ = battle_.player->Level;
  QueueStartSkillChoices(before.OwedChoices);
  for (const int id : before.OwedPresents) {
    const BattleItemRow* present = CsvAssistant::GetBattleItemCsv().GetRowByKey(id);
    // A damaged record may hold any id.
    if (present && BattleItemType::IsPresent(present->item_type)) QueueLottery(*present);
  }
}

void ChoiceQueue::QueueStartSkillChoices(int count) {
  if (count < 1) return;
  pendingLevelUps_ += count;
  given_ -= count;
  next_ = battle_.time() + first;
}

int ChoiceQueue::LevelsToCelebrate() const { return battle_.player->Level - given_ - pendingLevelUps_; }

void ChoiceQueue::QueueLevelUpChoice() {
  if (LevelsToCelebrate() == 0) --given_;  // developers can open a choice without a new level
  ++pendingLevelUps_;
}

void ChoiceQueue::Update() {
  if (battle_.over.finished) return CashPresents();
  if (battle_.player->IsDead() || battle_.time() < next_ || !battle_.isInGame()) return;
  const BattleCheatFlags* cheats = BattleManager::Cheats();
  if (pendingLevelUps_ > 0) {
    --pendingLevelUps_, ++given_;
    battle_.listener.Broadcast("InGame_Event_Seq_LevelupSKillLearn");
    if (cheats && cheats->SuppressLevelUpChoice) return;
    next_ = battle_.time() + between;
    battle_.view.OpenSkillChoice();
  } else if (!pendingPresents_.empty()) {
    const BattleItemRow& present = *pendingPresents_.front();
    pendingPresents_.pop_front();
    if (cheats && cheats->SuppressSlotMachine) return;
    next_ = battle_.time() + between;
    OpenLottery(present);
  }
}

void ChoiceQueue::OpenLottery(const BattleItemRow& present) {
  constexpr int skills[] = {1, 3, 5};
  const int gold = GoldIn(present);
  battle_.view.OpenLottery(battle_.skills->OpenPresent.emplace(
      battle_.skills->GetChestDropUpgrades(skills[present.item_type - BattleItemType::SmallPresent]), gold));
}

// After a victory there is nothing left to learn.
void ChoiceQueue::CashPresents() {
  for (const BattleItemRow* present : std::exchange(pendingPresents_, {})) {
    battle_.skills->TakePresent({{}, GoldIn(*present)});
  }
}

int ChoiceQueue::GoldIn(const BattleItemRow& present) const {
  constexpr int steps[] = {10, 20, 50};
  const int gold = present.item_value + steps[present.item_type - BattleItemType::SmallPresent] * chance().pick(-3, 4);
  return battle_.isChallengeMode() ? 0 : gold;
}

}  // namespace game
