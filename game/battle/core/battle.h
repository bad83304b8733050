// One battle: everything that lives from its entry to its end.
//
// Nothing of a battle hides in statics. Whoever takes part is given the Battle and finds the others through it. They
// are only named here, so that a change to one of them rebuilds only those who use it: include its own header.
//
// A frame runs in this order: the controllers of hero and bosses, the hero's weapons, the waves; then the worlds, each
// with its systems (systems/systems.h); last what follows the hero. While the game is paused nothing here moves.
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

  void StartBattle();  // when everything can be seen
  void GameOver(bool finish, bool immediatelyExit);
  void Update(float dt);

  // Does something later, in game time. What is left when the battle ends is forgotten.
  void after(float seconds, std::function<void()> action);
  double time() const { return time_; }
  GameOverData Result() const;  // if it were over now

  BattleState state() const { return state_; }
  bool isInGame() const { return state_ == BattleState::InGame && !gameOverStarted_; }  // nothing is decided yet
  bool isChallengeMode() const { return start.mode == GameMode::Challenge; }

  const GameStartData start;
  const MissionRow& mission;
  GameOverData over;           // filled when the battle is over
  int killCount, reviveCount;  // the former of those that fell by the hero's side

  BattleView& view;
  Listener listener;                            // "InGame_Event_…"
  Calls<int, const EntityStats&> EnemyCreated;  // slot, stats
  Calls<int, int, vec2> EnemyKilled;            // Entity row, slot, place; whatever ended it, the slot's IsKill tells
  Calls<const std::vector<HitEventData>&> HitEvents;  // of a frame; gone when the call returns
  Calls<const std::vector<HitEventData>&> KillEvents;
  Calls<> Decided;                // won or lost; what follows is only shown
  Calls<> CutShort;               // the program ends before it does
  Calls<GameOverData&> Settling;  // all is over: what the player gets goes into the result, before others hear of it

  const std::unique_ptr<StatsRegistry> stats;
  const std::unique_ptr<InGameMapCtrl> map;
  const std::unique_ptr<InGameCameraCtrl> camera;  // what is in view matters to aim, spawns and ends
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
  const std::unique_ptr<ChoiceQueue> choices;        // when he may choose
  const std::unique_ptr<BattleRewardCollector> rewards;
  const std::unique_ptr<BattleDropGenerator> dayDrops;
  std::vector<BattleModule*> modules;

  BattleWorld world;       // characters and bullets
  BattleWorld itemWorld;   // pickups
  BattleWorld otherWorld;  // monsters that are about to come

 private:
  void darken();
  void DoGameOver();
  void runDue();
  void look(float dt);  // nobody moves as long as the curtain rises on a battle that goes on

  std::multimap<double, std::function<void()>> due_;  // by time
  double time_ = 0;
  BattleState state_ = BattleState::EnterGame;
  bool gameOverStarted_ = false;
};

}  // namespace game
