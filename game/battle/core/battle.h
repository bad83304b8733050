// One battle. It owns everything that lives from the moment it is entered until it ends.
//
// No battle state is static: each part is given the Battle and reaches the others through it. They are only declared
// here, so a change to one rebuilds only its users: include its own header.
//
// A frame updates in this order: controllers of the hero and bosses, the hero's weapons, the waves, the worlds with
// their systems (systems/systems.h), and last what follows the hero. Nothing updates while the game is paused.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <vector>

#include "game/battle/core/battle_view.h"
#include "game/battle/core/start_data.h"
#include "game/battle/systems/battle_world.h"
#include "game/events/listener.h"

namespace game {

class BattleDropGenerator;
class BattleModule;
class BattlePlayerState;
class BattleRewardCollector;
class BattleSkillManager;
class BossTracker;
class BulletManager;
class ChoiceQueue;
class DpsMeter;
class EntityFactory;
class FlushManager;
class Go2Ecs;
class GoManager;
class InGameCameraCtrl;
class InGameMapCtrl;
class ItemManager;
class StatsRegistry;
class WeaponManager;
struct HitEventData;
struct MissionRow;

enum class BattleState { Outside, EnterGame, InGame, GameOver };

class Battle {
 public:
  Battle(GameStartData startData, BattleView& view);
  ~Battle();
  Battle(const Battle&) = delete;

  void StartBattle();  // call it when everything is visible
  void GameOver(bool finish, bool immediatelyExit);
  void Update(float dt);

  // Runs the action later, in game time. Actions still pending when the battle ends are dropped.
  void after(float seconds, std::function<void()> action);
  double time() const { return time_; }
  GameOverData Result() const;  // as if the battle ended now

  BattleState state() const { return state_; }
  bool isInGame() const { return state_ == BattleState::InGame && !gameOverStarted_; }  // neither won nor lost yet
  bool isChallengeMode() const { return start.mode == GameMode::Challenge; }

  const GameStartData start;
  const MissionRow& mission;
  GameOverData over;           // filled when the battle is over
  int killCount, reviveCount;  // killCount: by the hero's side
  int endCount = 0;            // characters that have ended, killed or not

  BattleView& view;
  Listener listener;                            // "InGame_Event_…"
  Calls<int, const EntityStats&> EnemyCreated;  // slot, stats
  Calls<int, int, vec2> EnemyKilled;            // Entity row, slot, place; of everyone who has ended, killed or not
  Calls<const std::vector<HitEventData>&> HitEvents;  // of one frame; valid only during the call
  Calls<const std::vector<HitEventData>&> KillEvents;
  Calls<> Decided;                // won or lost; only the ending is left to show
  Calls<> CutShort;               // the program quits during the battle
  Calls<GameOverData&> Settling;  // at the very end: listeners add the player's gains before the result is announced

  const std::unique_ptr<StatsRegistry> stats;
  const std::unique_ptr<InGameMapCtrl> map;
  const std::unique_ptr<InGameCameraCtrl> camera;  // what is in view affects aiming, spawning and removal
  const std::unique_ptr<GoManager> go;             // characters, by slot
  const std::unique_ptr<Go2Ecs> go2ecs;            // … and their entities
  const std::unique_ptr<EntityFactory> factory;
  const std::unique_ptr<BulletManager> bullets;
  const std::unique_ptr<ItemManager> items;
  const std::unique_ptr<BattlePlayerState> player;
  const std::unique_ptr<DpsMeter> meter;
  const std::unique_ptr<WeaponManager> weapons;
  const std::unique_ptr<FlushManager> waves;
  const std::unique_ptr<BossTracker> bosses;
  const std::unique_ptr<BattleSkillManager> skills;  // what the hero learns
  const std::unique_ptr<ChoiceQueue> choices;        // when the player may choose
  const std::unique_ptr<BattleRewardCollector> rewards;
  const std::unique_ptr<BattleDropGenerator> dayDrops;
  std::vector<BattleModule*> modules;

  BattleWorld world;       // characters and bullets
  BattleWorld itemWorld;   // pickups
  BattleWorld otherWorld;  // monsters about to appear

 private:
  void darken();
  void DoGameOver();
  void runDue();

  std::multimap<double, std::function<void()>> due_;  // by time
  double time_ = 0;
  BattleState state_ = BattleState::EnterGame;
  bool gameOverStarted_ = false;
};

}  // namespace game
