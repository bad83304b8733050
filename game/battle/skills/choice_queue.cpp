#include "game/battle/skills/choice_queue.h"

#include <algorithm>

#include "engine/base/random.h"
#include "game/battle/core/battle.h"
#include "game/battle/core/boss_tracker.h"
#include "game/battle/core/cheat_flags.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/go_manager.h"
#include "game/battle/skills/battle_skill_manager.h"
#include "game/battle/systems/item_components.h"
#include "game/tables/drop.h"
#include "game/tables/entity.h"

namespace game {

static constexpr double between = 2.5, celebration = 0.3;  // seconds
static constexpr double first = 3.5;  // from the start of the battle, so that players can first read its goal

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
    const int kind = present ? present->item_type : 0;  // a damaged record may hold any id
    if (kind >= BattleItemType::SmallPresent && kind <= BattleItemType::GrandPresent) QueueLottery(*present);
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
  next_ = std::max(next_, battle_.time() + celebration);
}

float ChoiceQueue::GetWait() const {
  const double stage = std::max(battle_.bosses->GetStageLeft(), battle_.bosses->GetClashLeft());
  const double wait = std::max(next_ - battle_.time(), stage);
  return float(std::max(wait + between * double(pendingPresents_.size()) - celebration, 0.));
}

// A choice on the screen pauses the battle, so the time until the next one counts from its end.
void ChoiceQueue::Update() {
  const BossTracker& bosses = *battle_.bosses;
  if (battle_.over.finished) return CashPresents();
  if (battle_.player->IsDead()) next_ = std::max(next_, battle_.time() + TaskDeathHandler::StandingUp);
  if (battle_.time() < next_ || bosses.GetClashLeft() > 0 || !battle_.isInGame()) return;
  if (const BattleCheatFlags* cheats = BattleManager::Cheats()) {
    if (cheats->SuppressLevelUpChoice) given_ += std::exchange(pendingLevelUps_, 0), goesOn_ = false;
    if (cheats->SuppressSlotMachine) pendingPresents_.clear();
  }
  const bool isLevelDue = pendingLevelUps_ > 0 || (goesOn_ && LevelsToCelebrate() > 0);
  if (isLevelDue && bosses.GetStageLeft() <= 0) {
    const bool mayBringMore = battle_.itemWorld.any<CItemFly>();  // dew, and with it further levels
    if (mayBringMore && !IsFighting()) return;
    pendingLevelUps_ = std::max(pendingLevelUps_ - 1, 0);
    ++given_;
    Pause();
    battle_.listener.Broadcast("InGame_Event_Seq_LevelupSKillLearn");
    battle_.view.OpenSkillChoice();
  } else if (!pendingPresents_.empty() && !bosses.IsTreasureFalling()) {
    const BattleItemRow& present = *pendingPresents_.front();
    pendingPresents_.pop_front();
    Pause();
    OpenLottery(present);
  } else {
    goesOn_ = false;
  }
}

bool ChoiceQueue::IsFighting() const {
  const auto fights = [&](int slot) { return battle_.go->GetData(slot)->Config->kind() != EntityKind::Roadblock; };
  return std::ranges::any_of(battle_.go->GetEnemiesInView(), fights);
}

// Call it as a choice opens. The next one comes after some seconds of battle. If nobody is there to fight, it opens as
// soon as this one closes, even if the display hasn't celebrated that level yet.
void ChoiceQueue::Pause() {
  goesOn_ = !IsFighting();
  next_ = battle_.time() + (goesOn_ ? 0 : between);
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
