#include "game/battle/skills/choice_queue.h"

#include "engine/base/random.h"
#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/skills/battle_skill_manager.h"
#include "game/battle/systems/item_components.h"
#include "game/tables/drop.h"

namespace game {

static constexpr double between = 0.55;  // seconds

void ChoiceQueue::QueueStartSkillChoices(int count) {
  if (count < 1) return;
  pendingLevelUps_ += count;
  next_ = battle_.time() + 1 + between;
}

// What is shown pauses the battle, so the time until the next one counts from its end.
void ChoiceQueue::Update() {
  if (battle_.time() < next_ || !battle_.isInGame() || battle_.player->IsDead()) return;
  if (pendingLevelUps_ > 0) {
    --pendingLevelUps_;
    next_ = battle_.time() + between;
    battle_.listener.Broadcast("InGame_Event_Seq_LevelupSKillLearn");
    battle_.view.OpenSkillChoice();
  } else if (!pendingPresents_.empty()) {
    const BattleItemRow& present = *pendingPresents_.front();
    pendingPresents_.pop_front();
    next_ = battle_.time() + between;
    OpenLottery(present);
  }
}

void ChoiceQueue::OpenLottery(const BattleItemRow& present) {
  struct Kind {
    int skills, goldStep;
  };
  constexpr Kind kinds[] = {{1, 10}, {3, 20}, {5, 50}};
  const Kind kind = kinds[present.item_type - ItemType::SmallPresent];
  const int gold = present.item_value + kind.goldStep * chance().pick(-3, 4);
  battle_.view.OpenLottery({battle_.skills->GetChestDropUpgrades(kind.skills), battle_.isChallengeMode() ? 0 : gold});
}

}  // namespace game
