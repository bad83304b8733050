/*
 * Runs a wave from its row: the constructor sets up timers, Init calls elites and bosses, and
 * DeInit clears up. Update advances the timers, whose ring monsters are not created at once but
 * put in a queue. IgnorePauseUpdate takes one batch a frame from that queue and also drives the
 * walls of the arena, so both go on while the timers stand still. Bunches, elites and bosses skip
 * the queue and go straight to the factory.
 */
#include "game/battle/spawning/flush_control_monster.h"

#include <algorithm>

#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/entity_factory.h"
#include "game/battle/entities/go_manager.h"
#include "game/battle/entities/item_manager.h"
#include "game/battle/spawning/flush_manager.h"
#include "game/battle/systems/components.h"
#include "game/battle/util/game_assistant.h"
#include "game/framework/glog.h"
#include "game/tables/entity.h"
#include "game/tables/mission.h"

namespace game {

using GameAssistant::RandomOf;

void FlushTypeInterval::Update(float deltaTime) {
  counter_ -= deltaTime;
  if (counter_ > 0) return;
  // Adds the interval instead of setting it, so that time that ran over isn't lost. With an
  // interval of 2 and a counter that has fallen to -0.3, the next shot is due in 1.7.
  counter_ += interval_;
  flush_();
}

FlushControl_Monster::FlushControl_Monster(Battle& battle, const WaveRow& row, float lifeTime, int waveIndex)
    : Config(row), LifeTime(lifeTime), WaveIndex(waveIndex), battle_(battle) {
  // The timers hold a pointer to this object, so it must stay where it is while they can fire.
  if (row.DotRefreshTime != 0) timers_.emplace_back(float(row.DotRefreshTime) / 1000, [this] { FlushPoint(); });
  // Two numbers: the item to create and the seconds between two of them.
  if (const std::vector<int>& crates = row.RoadBlockNumber; crates.size() == 2) {
    timers_.emplace_back(float(crates[1]), [this] { battle_.waves->CreateItem(Config.RoadBlockNumber[0]); });
  }
  addRing(row.CircleMonsterPool, 1, row.CircleRefreshTime, row.CircleRefreshType);
  addRing(row.CircleMonsterPool2, 2, row.CircleRefreshTime2, row.CircleRefreshType2);
}

// Two sizes make a circle, four a frame. Elites appear in the first ring, even if no other monsters do.
void FlushControl_Monster::addRing(const std::vector<int>& ids, int group, int milliseconds,
                                   const std::vector<float>& sizes) {
  if (sizes.size() != 2 && sizes.size() != 4) return;
  // The timer below keeps a reference to this ring. A deque leaves its elements in place when
  // another is added at the end; a vector could move them.
  Ring& ring = rings_.emplace_back(Ring{ids, group, nullptr});
  if (sizes.size() == 2) {
    ring.shape = std::make_unique<FlushPosCircle>(battle_, sizes[0], sizes[1]);
  } else {
    ring.shape = std::make_unique<FlushPosRectangle>(sizes);
  }
  // The ring stays in the list even without a timer, because callElite needs its shape.
  if (milliseconds == 0 || ids.empty()) return;
  timers_.emplace_back(float(milliseconds) / 1000, [this, &ring] { FlushCircle(ring); });
}

void FlushControl_Monster::Init() {
  callElite();
  // Opens the arena of the wave before. This must come before callBosses, which may close a new
  // one.
  battle_.player->BarrierActive = false;
  if (!Config.BossPool.empty()) callBosses();
  battle_.listener.Broadcast("InGame_Event_FlushNotice", Config.Notice, WaveIndex, Config.ID);
}

void FlushControl_Monster::Update(float deltaTime) {
  for (FlushTypeInterval& timer : timers_) timer.Update(deltaTime);
}

void FlushControl_Monster::IgnorePauseUpdate(float deltaTime) {
  if (barrier_) barrier_->Update(deltaTime);
  if (waitFlushData_.empty()) return;
  // Taken out of the queue before anything is created, so each batch is used once.
  const FlushData batch = std::move(waitFlushData_.front());
  waitFlushData_.pop_front();
  battle_.factory->CreateCharacterEntities(batch.id, batch.positions, batch.type, batch.group);
}

// Fills up the group. All kinds get an equal share of the missing monsters; the first also gets the remainder.
void FlushControl_Monster::FlushCircle(const Ring& ring) {
  constexpr int mostAtOnce = 20;
  const int missing = battle_.waves->GetCreateCount(ring.group);
  if (missing < 1) return;
  const std::vector<vec2> positions = ring.shape->GetFlushPos(battle_.player->Position, missing, false);
  // With 50 missing and three kinds, each is 16 and the first kind gets 50 - 32 = 18, so all 50
  // positions are used. A single kind would be split into batches of 20, 20 and 10.
  const int kinds = int(ring.ids.size()), each = missing / kinds;
  auto next = positions.begin();
  for (int kind = 0; kind < kinds; ++kind) {
    for (int left = kind == 0 ? missing - each * (kinds - 1) : each; left > 0;) {
      const int count = std::min(left, mostAtOnce);
      waitFlushData_.push_back(
          {ring.ids[size_t(kind)], {next, next + count}, EntityBehaviourType::EnemyFollow, ring.group});
      next += count;
      left -= count;
    }
  }
}

// DotMove_type as behaviour: 2 to 5 are the four directions, in the same order.
static EntityBehaviourType wayOf(int type) {
  constexpr int up = 2, right = 5;
  // Any type outside the four directions makes them march toward the hero.
  if (type < up || type > right) return EntityBehaviourType::EnemyStraightMoveToPlayer;
  return EntityBehaviourType(int(EntityBehaviourType::EnemyStraightMoveUp) + type - up);
}

// Calls bunches that march straight on.
void FlushControl_Monster::FlushPoint() {
  const int id = Config.DotMonsterPool;
  const EntityRow* row = CsvAssistant::GetEntityCsv().GetRowByKey(id);
  if (!row || Config.DotRefreshCount.size() != 2) return;
  const EntityBehaviourType type = wayOf(Config.DotMove_type);
  const FlushPosPoint shape(battle_, Config.DotRefresh_type);
  const int count = Config.DotRefreshCount[1];
  // Counts of 3 and 10 mean three bunches of ten, each with positions of its own. They belong to
  // group 0, not to group 1 or 2 of the rings.
  for (int i = 0; i < Config.DotRefreshCount[0]; ++i) {
    const std::vector<vec2> positions = shape.GetFlushPos(battle_.player->Position, count, row->ThroughWall);
    if (!positions.empty()) battle_.factory->CreateCharacterEntities(id, positions, type, 0);
  }
}

void FlushControl_Monster::callElite() {
  // The elite is placed by the shape of the first ring, so a wave without rings can't have one.
  if (Config.ElitePoll.empty() || rings_.empty()) return;
  const vec2 at = rings_.front().shape->GetFlushPos(battle_.player->Position, false);
  battle_.factory->CreateCharacterEntity(RandomOf(Config.ElitePoll), at, EntityBehaviourType::EnemyFollow);
}

// The pool has three lists: the bosses of chapters, those that trials draw one from, and those for extra bosses.
std::vector<int> FlushControl_Monster::chooseBosses() const {
  const IntGroups& pool = Config.BossPool;
  // A list that the pool doesn't have counts as empty.
  const auto list = [&](size_t number) { return number < pool.size() ? pool[number] : std::vector<int>(); };
  int more = battle_.start.modifiers.bossCount;
  std::vector<int> chosen = list(0);
  if (battle_.isChallengeMode() && !list(1).empty()) {
    // Keeps the number of bosses the same although one drawn boss replaces the whole first list.
    // With two bosses there and one extra, more becomes 1 + 2 - 1 = 2, which makes three in all,
    // as it would without the trial.
    more += int(chosen.size()) - 1;
    chosen = {RandomOf(list(1))};
  }
  // Each draw is made from the full list, so the same boss can come more than once.
  for (; more > 0 && !list(2).empty(); --more) chosen.push_back(RandomOf(list(2)));
  if (chosen.empty()) GLog::LogError("Select boss error. Current GameModel - {0}.", int(battle_.start.mode));
  return chosen;
}

static std::vector<vec2> GetFlushBossPos(vec2 pos, int count) {
  constexpr float apart = 3.5f;
  const vec2 forward(0, apart), left(-apart, 0), right(apart, 0);
  if (count == 1) return {pos};
  if (count == 2) return {pos + left, pos + right};
  if (count == 3) return {pos + forward, pos + left, pos + right};
  // There are set formations for up to three. A larger number is logged, and the bosses then
  // appear at random within one unit of the place along each axis.
  GLog::LogError("Flush boss pos {0} is not enough.", count);
  std::vector<vec2> positions;
  for (int i = 0; i < count; ++i) {
    const float z = chance().range(-1, 1), x = chance().range(-1, 1);
    positions.push_back(pos + vec2(x, z));
  }
  return positions;
}

void FlushControl_Monster::callBosses() {
  std::vector<const EntityRow*> bosses;
  const std::vector<int> chosen = chooseBosses();
  // Gets the ids as they were chosen, before those without a row are dropped.
  battle_.waves->AddBossIndex(chosen);
  for (const int id : chosen) {
    const EntityRow* row = CsvAssistant::GetEntityCsv().GetRowByKey(id);
    row ? bosses.push_back(row) : GLog::LogError("Wave {0} names a boss that there is not: {1}", Config.ID, id);
  }
  // Made before the bosses, since it decides where they appear. It is also made when no boss is
  // left, and a map locked both ways is closed even then.
  barrier_ = std::make_unique<FlushBarrier>(battle_, bosses);
  if (bosses.empty()) return;
  const std::vector<vec2> positions = GetFlushBossPos(barrier_->BossBornPos, int(bosses.size()));
  for (size_t i = 0; i < bosses.size(); ++i) {
    battle_.factory->CreateCharacterEntity(bosses[i]->ID, positions[i], EntityBehaviourType::EnemyFollow);
  }
}

// Removes the monsters that leave with the wave, also those yet to appear: some as if killed, the others without a
// trace. Also hands the hero the wave's parting gifts.
void FlushControl_Monster::DeInit() {
  if (const std::vector<int>& gifts = Config.GetItemOnFinish; !gifts.empty()) {
    // Runs a second later, when this object may be gone. It therefore captures the battle and the
    // row's own list, not this.
    battle_.after(1, [&battle = battle_, &gifts] {
      battle.items->WaitCollect.insert(battle.items->WaitCollect.end(), gifts.begin(), gifts.end());
    });
  }
  const std::vector<int>& leaving = Config.RecycleMonster;
  if (leaving.empty()) return;
  const auto leaves = [&leaving](int id) { return std::ranges::find(leaving, id) != leaving.end(); };
  // Collected first and destroyed after the walk, so that the loop doesn't change what it is going
  // through.
  std::vector<ecs::Entity> onTheirWay;
  battle_.otherWorld.each<CDelayCallEntity>([&](ecs::Entity entity, CDelayCallEntity& call) {
    if (leaves(call.EntityId)) onTheirWay.push_back(entity);
  });
  battle_.otherWorld.destroy(onTheirWay);
  // Monsters that are already waiting for their destruction are passed over. The others are only
  // marked here, and the flag is set before the mark on those that should not count as killed.
  battle_.world.each<CEntityEnemy, CId, CDestroy>(ecs::None<CDestroyDelay>{}, [&](CId& id, CDestroy& mark) {
    if (!leaves(id.EntityId)) return;
    if (!Config.IsKillDrop) id.ComponentFlags |= ComponentFlags::CSystemKill;
    mark.Destroy = true;
  });
}

}  // namespace game
