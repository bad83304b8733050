/*
 * Runs one battle from construction to its settled result. The constructor builds the parts,
 * applies the modifiers of the start data and takes the modules through OnInit and OnEntered.
 * StartBattle then schedules the opening, and Update drives the parts frame by frame. Delays go
 * through after and runDue, which count only the time passed to Update. GameOver decides the
 * battle and DoGameOver settles it; state_ and gameOverStarted_ together keep either from
 * happening twice.
 */
#include "game/battle/core/battle.h"

#include <stdexcept>

#include "game/battle/actors/mono_entity_controller.h"
#include "game/battle/core/boss_tracker.h"
#include "game/battle/core/dps_meter.h"
#include "game/battle/core/drop_generator.h"
#include "game/battle/core/player_state.h"
#include "game/battle/core/reward_collector.h"
#include "game/battle/entities/entity_factory.h"
#include "game/battle/entities/go2ecs.h"
#include "game/battle/entities/go_manager.h"
#include "game/battle/entities/item_manager.h"
#include "game/battle/skills/battle_skill_manager.h"
#include "game/battle/skills/choice_queue.h"
#include "game/battle/spawning/flush_manager.h"
#include "game/battle/spawning/in_game_camera_ctrl.h"
#include "game/battle/spawning/in_game_map_ctrl.h"
#include "game/battle/stats/stats_registry.h"
#include "game/battle/systems/systems.h"
#include "game/battle/weapons/bullet_manager.h"
#include "game/battle/weapons/weapon_manager.h"
#include "game/framework/glog.h"
#include "game/framework/services.h"
#include "game/tables/mission.h"

namespace game {

static const MissionRow& missionOf(int id) {
  const MissionRow* row = CsvAssistant::GetMissionCsv().GetRowByKey(id);
  if (!row) throw std::invalid_argument("There is no mission " + std::to_string(id) + ".");
  return *row;
}

// Members are initialised in the order the header declares them, whatever the order here. Many
// parts receive the battle while it is unfinished, so their constructors may only use members
// declared above their own: BossTracker, for example, subscribes to EnemyCreated, which exists by
// then.
Battle::Battle(GameStartData startData, BattleView& view)
    : start(std::move(startData)),
      mission(missionOf(start.missionId)),
      killCount(start.resume.Counters.KillCount),
      reviveCount(start.resume.Player.ReviveCount),
      view(view),
      stats(std::make_unique<StatsRegistry>()),
      map(std::make_unique<InGameMapCtrl>(mission)),
      camera(std::make_unique<InGameCameraCtrl>(*this)),
      go(std::make_unique<GoManager>(*this)),
      go2ecs(std::make_unique<Go2Ecs>(*this)),
      factory(std::make_unique<EntityFactory>(*this)),
      bullets(std::make_unique<BulletManager>(*this)),
      items(std::make_unique<ItemManager>()),
      player(std::make_unique<BattlePlayerState>(*this)),
      meter(std::make_unique<DpsMeter>()),
      weapons(std::make_unique<WeaponManager>(*this)),
      waves(std::make_unique<FlushManager>(*this)),
      bosses(std::make_unique<BossTracker>(*this)),
      skills(std::make_unique<BattleSkillManager>(*this)),
      choices(std::make_unique<ChoiceQueue>(*this)),
      rewards(std::make_unique<BattleRewardCollector>(*this)),
      dayDrops(std::make_unique<BattleDropGenerator>(*this)),
      modules{player.get(), rewards.get(), skills.get(), dayDrops.get(), choices.get()},
      world(*this, battleSystems),
      itemWorld(*this, itemSystems),
      otherWorld(*this, otherSystems) {
  start.modifiers.Apply(*stats);
  darken();
  view.Enter(*this);
  for (BattleModule* module : modules) module->OnInit();
  for (BattleModule* module : modules) module->OnEntered();
  if (start.isResume) player->RestoreHealth();
  camera->StartFollow();
}

Battle::~Battle() {
  // The parts are destroyed only after this body, so the hooks, the weapons and the remaining
  // characters can still reach one another here.
  for (auto module = modules.rbegin(); module != modules.rend(); ++module) (*module)->OnDeInit();
  weapons->Clear();
  go->EachAlive([this](EntityGoData& record) { go->Push(record.Index); });
}

// Talents let the hero see further.
void Battle::darken() {
  const float radius = start.modifiers.screenMaskRadius, more = start.playerAttributes.DarkView;
  // The bonus widens the part that is not masked: radius 0.6 leaves 0.4 clear, and a DarkView of
  // 0.5 makes that 0.4 * 1.5 = 0.6, so the final radius is 0.4.
  const float left = 1 - (1 - radius) * (more + 1);
  if (radius != 0) GLog::Log("Mask radius: {0}, MaskRadiusRate plus: {1}, final: {2}", radius, more, left);
  camera->SetMask(left, start.modifiers.screenMaskSmooth, 1);
}

void Battle::StartBattle() {
  if (state_ != BattleState::EnterGame) return;
  state_ = BattleState::InGame;
  for (BattleModule* module : modules) module->OnGameStart();
  listener.Broadcast("InGame_Event_GameStart");

  // Skill choices come at 0.01 s, waves at 0.51 s and weapons at 0.81 s. A new challenge shows its
  // info at 0.31 s and moves the three to 0.81, 1.31 and 1.61 s.
  float wait = 0.01f;
  if (start.challengeId > 0 && !start.isResume) {
    after(wait + 0.3f, [this] { listener.Broadcast("InGame_Event_GameStart_ShowChallengeInfo"); });
    wait += 0.8f;
  }
  after(wait, [this] {
    if (!start.isResume) choices->QueueStartSkillChoices(start.playerAttributes.TalentBonus);
  });
  after(wait + 0.5f, [this] { waves->StartFlush(); });
  after(wait + 0.8f, [this] { weapons->SetEnable(true); });
}

void Battle::GameOver(bool finish, bool immediatelyExit) {
  if (state_ != BattleState::InGame) {
    GLog::LogError("GameState Change Error:Game Over");
    return;
  }
  // Only the first call sets the outcome. A later one can merely cut the ending short: leaving
  // during the three seconds after a win settles the battle at once, still as a win, and the
  // delayed action below then finds the state changed.
  const bool first = !std::exchange(gameOverStarted_, true);
  if (first) {
    over.finished = finish;
    if (finish) player->Win();
    over.immediatelyExit = immediatelyExit;
    if (!over.immediatelyExit) Decided();
  }
  if (immediatelyExit) return DoGameOver();
  if (!first) return;
  after(finish ? 3 : 0, [this] {
    if (state_ != BattleState::InGame) return;  // the player has left meanwhile
    DoGameOver();
    view.OpenGameOver(over);
  });
}

GameOverData Battle::Result() const {
  GameOverData result = over;
  result.surviveSeconds = int(waves->CurrentTime);
  result.waveId = waves->CurrentWaveId();
  result.killCount = killCount;
  return result;
}

void Battle::DoGameOver() {
  state_ = BattleState::GameOver;
  // The result must be complete before the modules and the Settling listeners run, because the
  // listeners change this same record and the broadcast then passes it on.
  over = Result();
  for (BattleModule* module : modules) module->OnGameOver();
  Settling(over);
  listener.Broadcast("InGame_Event_GameOver", over);
}

void Battle::after(float seconds, std::function<void()> action) { due_.emplace(time_ + seconds, std::move(action)); }

// Actions that these add run in the next frame at the earliest.
void Battle::runDue() {
  // time_ is a sum of many float steps and may fall just short of a due time; without the
  // tolerance such an action would wait another frame.
  constexpr double tolerance = 1e-5;
  const auto later = due_.upper_bound(time_ + tolerance);
  // Actions may call after, which changes due_, so the due ones are moved out and erased before
  // the first one runs. Those with equal times keep the order in which they were added.
  std::vector<std::function<void()>> now;
  for (auto due = due_.begin(); due != later; ++due) now.push_back(std::move(due->second));
  due_.erase(due_.begin(), later);
  for (const auto& action : now) action();
}

void Battle::Update(float dt) {
  // Written this way, the test also turns away NaN.
  if (!(dt > 0)) return;
  time_ += dt;
  runDue();
  choices->Update();
  if (services().isPaused()) return;  // a panel has just opened
  go->EachSteered([dt](EntityGoData& record) { record.Controller->Update(dt); });
  weapons->Update(dt);
  waves->Update(dt);
  // GameOver sets this flag as soon as the battle is won, so this repeats in each frame of the
  // delay before the result.
  if (over.finished) {
    bullets->EndTheirs();
    go2ecs->SendAllAway();
  }
  factory->Update();
  for (BattleWorld* each : {&world, &itemWorld, &otherWorld}) each->step(dt);
  player->OnLateTick(dt);
  map->OnLateUpdate(player->Position);
  camera->OnLateUpdate(dt);
  view.Step(dt);
}

}  // namespace game
