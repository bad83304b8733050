// Checks that a player keeps everything that the game has shown, and gets it only once, whatever happens to game,
// server, network and power.
//
//   witness ledger   from now on writes everything that the player is shown to this file
//   risk 2           battles and errands, until the game is killed. Answers get lost. Now and then, within this many
//                    seconds, the server, the game or both are killed; in every fourth run just after a battle.
//                    "risk 2 both" always kills both, as a power cut does
//   books            everything works again; compares the ledger with the server's database and the tables
//
// tools/evening/losses runs these, one session after the other.
#include <fcntl.h>
#include <unistd.h>

#include <atomic>
#include <chrono>
#include <csignal>
#include <fstream>
#include <map>
#include <set>
#include <sstream>
#include <thread>

#include "engine/app/frame.h"
#include "engine/app/run.h"
#include "engine/app/script.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/scene/object.h"
#include "game/battle/core/battle_manager.h"
#include "game/battle/core/player_state.h"
#include "game/battle/core/reward_collector.h"
#include "game/data/battle_data.h"
#include "game/data/equipment/equip_manager.h"
#include "game/data/rules/player_rules.h"
#include "game/data/rules/talents.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/battles/game_mode_data.h"
#include "game/net/account.h"
#include "game/net/audience.h"
#include "game/net/http_net_manager.h"
#include "game/net/requests.h"
#include "game/panels/ui_manager.h"
#include "game/panels/widgets/button_ctrl.h"
#include "game/protocol/equip.pb.h"
#include "game/protocol/mission.pb.h"
#include "game/protocol/talent.pb.h"
#include "game/tables/equip.h"
#include "game/tables/item.h"
#include "game/tables/talent.h"
#include "server/database.h"
#include "tests/server/ledger.h"
#include "tools/evening/evening.h"

namespace game {

namespace {

// ---- the ledger

std::string ledger;
std::string lastBegun;
double slowUntil = 0;  // plays in real time until then, so that the player sees a result; otherwise as fast as possible

void note(const std::string& line) {  // a single write, so that a killed game leaves a whole line or none
  const int file = ::open(ledger.c_str(), O_WRONLY | O_CREAT | O_APPEND | O_CLOEXEC, 0644);
  if (::write(file, (line + "\n").data(), line.size() + 1) < 0) fail(ledger + " can't be written");
  ::close(file);
}

std::string text(const std::map<int, int64_t>& items) {
  std::string line;
  for (const auto& [item, count] : items) {
    if (count) line += " " + std::to_string(item) + ":" + std::to_string(count);
  }
  return line;
}

// A result counts as seen after it was visible for a moment.
Routine watchResults() {
  constexpr float Moment = 0.5f;
  std::string told;
  while (true) {
    co_await nextFrame();
    const std::string name = VekGame::BattleData() ? VekGame::BattleData()->ReportName : lastBegun;
    // A battle can be given up later from its first frame on, even if the player never saw it.
    if (BattleManager::Current() && name != lastBegun) note("begun " + (lastBegun = name));
    if (!UIManager::Instance().TryGetUI(WindowID::InGameGameOver) || told == name) continue;
    slowUntil = std::max(slowUntil, now().realTime + Moment);
    co_await realSeconds(Moment);
    std::map<int, int64_t> rewards;
    for (const auto& [item, count] : GameModeData::Over().rewardItems) rewards[item] += count;
    note("battle " + (told = name) + text(rewards));
  }
}

Routine witness(std::string file) {
  ledger = std::move(file);
  start(watchResults());
  hear<Proto::Equip::EquipLevelResetResponse>([](const auto&) { note("levels given back"); });
  co_return;
}

// ---- faults

enum Victim { Server = 1, Game = 2, Both = 3 };

using Time = std::chrono::steady_clock;
std::atomic<Time::time_point> battleEnded = Time::time_point();

void strike(Victim victim) {
  const bool isAtEnd = Time::now() - battleEnded.load() < std::chrono::seconds(1);
  const std::string when = isAtEnd ? " at a battle's end" : "";
  std::ifstream children("/proc/self/task/" + std::to_string(::getpid()) + "/children");
  for (pid_t child; victim & Server && children >> child;) ::kill(child, SIGKILL), note("killed server" + when);
  if (victim & Game) note("killed game" + when), ::kill(::getpid(), SIGKILL);
}

// Kills within these seconds, and perhaps again. Uses a thread, so that it can happen in the middle of a frame.
void strikeWithin(float seconds, Victim first, bool again) {
  std::thread([=, chance = Random(uint64_t(dice().pick(0, INT32_MAX)))]() mutable {
    do {
      std::this_thread::sleep_for(std::chrono::duration<float>(chance.range(0, seconds)));
      strike(chance.pick(0, 4) ? first : Victim(chance.pick(first, Both + 1)));  // servers restart faster than games
    } while (again);
  }).detach();
}

void keepPace(float) {
  static auto next = Time::now();
  if (now().realTime > slowUntil) return;
  next = std::max(next + std::chrono::microseconds(16667), Time::now());
  std::this_thread::sleep_until(next);
}

// ---- playing

bool isHome() {
  return BattleManager::State() == BattleState::Outside && UIManager::Instance().TryGetUI(WindowID::MainUIPanel);
}

// Closes everything in front of the main screen by tapping. Wins a running battle.
Routine getHome() {
  constexpr int Patience = 200, Sure = 3;
  for (int i = 0, quiet = 0; quiet < Sure; ++i) {
    if (i == Patience) fail("the player can't get home");
    co_await realSeconds(0.3f);
    const Battle* battle = BattleManager::Current();
    const bool hasFallen = battle && battle->player->IsDead();  // a panel then offers to revive
    if (battle && battle->isInGame() && !hasFallen) BattleManager::Current()->GameOver(true, false);
    std::vector<WindowID> open = UIManager::Instance().OpenWindowIds();
    std::erase(open, WindowID::MainUIPanel);
    quiet = isHome() && open.empty() ? quiet + 1 : 0;
    if (open.empty() || !(isHome() || hasFallen || BattleManager::State() == BattleState::GameOver)) continue;
    const auto buttons = UIManager::Instance().TryGetUI(open.back())->object().allBelow<ButtonCtrl>(false);
    if (!buttons.empty()) buttons[size_t(dice().pick(0, int(buttons.size())))]->onClick();
  }
}

constexpr float Moment = 1;  // after a battle

// False if there is nothing to request.
bool takeGift() {
  const int gift = VekGame::User()->MissionInfo.GetNextBoxIndex();
  if (!VornethOutside::MissionBoxRules::CanOpenBox(gift)) return false;
  NetworkManager::RequestMissionReceiveBox(gift, [=](const auto&) { note("gift " + std::to_string(gift)); });
  return true;
}

bool learn() {
  using namespace VornethOutside::TalentRules;
  RequestTalentUnlock(false, [](const auto& answer) { note("talent " + std::to_string(answer.talentordinary())); }, {});
  return true;
}

bool upgrade() {
  const auto& all = EquipManager::Instance().all();
  if (all.empty()) return false;
  const uint64_t row = all.front().RowId;
  const int level = all.front().Level + 1;
  const auto upgraded = [=](const auto&...) { note("piece " + std::to_string(row) + " " + std::to_string(level)); };
  EquipManager::Instance().RequestUpgradeEquip(row, 1, upgraded, {});
  return true;
}

Routine loseNext(std::string kind) {
  const char* how[] = {" drop-after-commit", " drop-before"};
  GameUtils::Develop::DoRequestTools("next " + kind + how[dice().pick(0, 2)]);
  return answers();
}

Routine goOnAnErrand() {
  const bool isLost = dice().pick(0, 4) > 0;
  if (isLost) co_await finish(loseNext, "any");
  bool (*const errands[])() = {takeGift, learn, upgrade};
  const bool hasAsked = errands[dice().pick(0, 3)]();
  co_await finish(answers);
  if (isLost && hasAsked) note("cut");
}

Routine fight(std::function<void()> onEnd) {
  constexpr int Sparks = 30;
  GameUtils::Develop::DoRequestChangeResource(Sparks, Constant::ItemVitalityId);
  co_await finish(answers);
  EventManager::Dispatcher().PushEvent(EventType::UIMain_JumpToIndex, int(MainPageIndex::eBattle));
  co_await realSeconds(1);
  if (Object* button = startButton()) button->get<ButtonCtrl>()->onClick();
  for (int i = 0; BattleManager::State() != BattleState::InGame; ++i) {
    if (i == 300) co_return;  // something covers the button
    co_await nextFrame();
  }
  const bool isLost = dice().pick(0, 2);
  if (isLost) co_await finish(loseNext, "10405");
  co_await realSeconds(dice().range(0.2f, 1.5f));
  if (BattleManager::State() != BattleState::InGame) co_return;
  Battle& battle = *BattleManager::Current();
  battle.rewards->AddGold(dice().pick(1, 90), false, true);
  slowUntil = now().realTime + Moment;
  battleEnded = Time::now();
  onEnd();
  const int how = dice().pick(0, 5);
  if (how == 3) battle.player->TakeDamage(1'000'000, 0, DamageSource::Collision);
  if (how == 4) battle.GameOver(false, true), GameModeData::LeaveBattle();
  if (how < 3) battle.GameOver(how > 0, false);
  co_await realSeconds(Moment + 1);
  if (isLost && how < 3) note("cut");
}

Routine risk(float seconds, std::optional<std::string> victims) {
  const Victim first = victims ? Both : Server;
  std::function<void()> onEnd = [] {};
  if (dice().pick(0, 4) == 0) {
    onEnd = [=] { strikeWithin(Moment, first, false); };
  } else {
    strikeWithin(seconds, first, true);
  }
  hang(Phase::End, Delegate<float>::to<&keepPace>());
  while (true) {
    co_await finish(getHome);
    if (!isHome()) fail("the player can't get home");
    for (int i = dice().pick(0, 8); i > 0; --i) {
      co_await finish(goOnAnErrand);
    }
    co_await finish(fight, onEnd);
  }
}

// ---- comparing

struct Books {
  std::map<std::string, std::string> battles;  // by name: the rewards that were shown
  std::set<std::string> begun;
  int gift = 0, talent = 0;
  std::map<int64_t, int64_t> levels;  // of pieces
  std::map<std::string, int> counts;
};

Books read() {
  Books all;
  std::ifstream file(ledger);
  for (std::string line, word; std::getline(file, line);) {
    std::istringstream rest(line);
    rest >> word;
    std::string name;
    int64_t row = 0, level = 0;
    if (word == "battle") rest >> name, std::getline(rest, all.battles[name]);
    if (word == "begun") rest >> name, all.begun.insert(name);
    if (word == "gift") rest >> all.gift;
    if (word == "talent") rest >> all.talent;
    if (word == "piece") rest >> row >> level, all.levels[row] = std::max(all.levels[row], level);
    if (word == "levels") all.levels.clear();
    ++all.counts[word == "killed" ? line : word];
  }
  return all;
}

// What the server has stored, and what the player should own by the tables: rewards of battles and gifts, minus
// spending.
struct Account {
  std::map<std::string, std::map<int64_t, int64_t>> has;  // by name and id
  std::map<std::string, std::string> paid;                // battles, in the ledger's format
  server::Ledger owed;

  std::map<int, int64_t> owned() const {  // without sparks, which change by themselves
    std::map<int, int64_t> all;
    for (const auto& [item, count] : has.at("item")) all[int(item)] += count;
    for (const auto& [row, piece] : has.at("piece")) ++all[int(piece)];
    all.erase(server::Sparks);
    return all;
  }
};

void countBattles(server::Database& database, int64_t player, Account& account) {
  auto rows = database.read("SELECT name, answer FROM answered WHERE player = ? AND at = ?", player, INT64_MAX);
  while (rows.next()) {
    Proto::Mission::MissionCompleteResponse report;
    report.ParseFromString(rows.text(1));
    std::map<int, int64_t> rewards;
    for (const auto& reward : report.commondata().reward()) {
      rewards[int(reward.configid())] += reward.count();
      account.owed.add(int(reward.configid()), reward.count());
    }
    account.paid[rows.text(0)] = text(rewards);
  }
}

void countGiftsAndSpending(Account& account) {
  auto& [has, paid, owed] = account;
  for (int64_t gift = 1; gift <= has["chapter gift"][0]; ++gift) {
    const MissionBoxRow& box = *CsvAssistant::GetMissionBoxCsv().GetRowByKey(int(gift));
    owed.add(CsvAssistant::GetRewardCsv().GetRowByKey(box.MainReward)->reward);
  }
  for (int id = 1001; id <= has["talents"][0]; ++id) {
    const TalentRow& talent = *CsvAssistant::GetTalentCsv().GetRowByKey(id);
    owed.pay(talent.NeedItem, talent.ItemNum);
  }
  for (const auto& [row, level] : has["piece level"]) {
    const EquipUpgradeCfgRow& spent = *CsvAssistant::GetEquipUpgradeCfgCsv().GetRowByKey(int(level));
    owed.pay(server::Gold, spent.cost_coin_total);
    owed.pay(CsvAssistant::GetEquipCfgCsv().GetRowByKey(int(has["piece"][row]))->upgrade_item, spent.cost_item_total);
  }
  owed.pay(server::Diamonds, has["done"][int64_t(server::Deed::DiamondsSpent)]);  // spent on revives
  owed.owned.erase(server::Sparks);
}

Account readAccount() {
  server::Database database(dataFolder() / "server/players.db");
  const auto player = int64_t(VekGame::User()->AccountInfo.UserID);
  Account account;
  account.has = {{"item", {}}, {"piece", {}}};
  auto rows = database.read("SELECT name, id, value FROM number WHERE player = ?", player);
  while (rows.next()) account.has[rows.text(0)][rows.number(1)] = rows.number(2);
  countBattles(database, player, account);
  countGiftsAndSpending(account);
  return account;
}

// Returns a line for each thing that was lost, or paid without being earned.
std::string compare(const Books& shown, Account& account) {
  auto& [has, paid, owed] = account;
  std::string wrong;
  for (const auto& [name, rewards] : paid) {
    if (!shown.begun.contains(name)) wrong += "\n  a battle that never was: " + name;
  }
  for (const auto& [name, rewards] : shown.battles) {
    if (!paid.contains(name)) {
      wrong += "\n  lost: battle " + name + " with" + rewards;
    } else if (paid[name] != rewards) {
      wrong += "\n  shown" + rewards + ", paid" + paid[name];
    }
  }
  if (shown.gift > has["chapter gift"][0]) wrong += "\n  lost: gift " + std::to_string(shown.gift);
  if (shown.talent > has["talents"][0]) wrong += "\n  lost: talent " + std::to_string(shown.talent);
  for (const auto& [row, level] : shown.levels) {
    if (level > has["piece level"][row]) wrong += "\n  lost: an upgrade to level " + std::to_string(level);
  }
  const std::string owned = text(account.owned()), due = text(owed.owned);
  if (owned != due) wrong += "\n  the player has" + owned + "\n  and should have" + due;
  if (has["level"][0] != owed.level) wrong += "\n  the level should be " + std::to_string(owed.level);
  return wrong;
}

Routine books() {
  co_await finish(getHome);
  if (!isHome()) fail("the player can't get home");
  while (HttpNetManager::Instance().TrySyncAllCache()) co_await finish(answers);
  const Books shown = read();
  Account account = readAccount();
  std::string line = "ledger:";
  for (const auto& [what, count] : shown.counts) line += " " + what + " " + std::to_string(count) + ",";
  line += " paid " + std::to_string(account.paid.size()) + "; the player has" + text(account.owned());
  log(Severity::Plain, line);
  const std::string wrong = compare(shown, account);
  if (!wrong.empty()) fail("the player was shown something else than there is:" + wrong);
}

AT_START(word("witness", witness) && word("risk", risk) && word("books", books));

}  // namespace
}  // namespace game
