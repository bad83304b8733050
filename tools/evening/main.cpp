// Plays everything between two battles by script. After each step it compares the player's belongings in the game with
// those in the server's database. tools/evening/play runs it.
//
// Besides the words that all scripts know (engine/app/script.h):
//
//   home                  waits for the main screen, and closes everything in front of it by tapping
//   fight                 starts a battle with the button
//   play 20               continues the battle for 20 seconds, with an invulnerable hero
//   end won               ends it; also lost, fallen, left
//   wear, upgrade, learn  uses the first available piece, pattern or talent
//   give 2 500            a gift from the server: item and count
//   advert                waits until an advert is ready
//   spent                 uses up all sparks, and checks that no battle starts
//   stronger              checks that the gear page shows more than last time; in a battle, that the hero matches it
//   belongings            waits for all answers, then compares
#include <cstdio>
#include <exception>
#include <map>
#include <set>
#include <span>

#include "engine/app/frame.h"
#include "engine/app/options.h"
#include "engine/app/script.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/scene/object.h"
#include "engine/ui/atlas.h"
#include "game/battle/core/battle_manager.h"
#include "game/battle/core/player_state.h"
#include "game/battle/stats/stats_registry.h"
#include "game/data/equipment/equip_manager.h"
#include "game/data/rules/player_rules.h"
#include "game/data/rules/talents.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/features/battles/game_mode_data.h"
#include "game/features/shop/adverts.h"
#include "game/flow/main_object.h"
#include "game/net/account.h"
#include "game/net/http_net_manager.h"
#include "game/net/network_manager.h"
#include "game/panels/ui_manager.h"
#include "game/ui/main/game_mode_main_mission.h"
#include "game/ui/main/main_page.h"
#include "server/database.h"
#include "tools/evening/evening.h"

namespace game {

// Never returns, so callers use it as the last word on a path. The exception carries the text, and
// main prints it and returns 2 if it gets that far.
void fail(const std::string& why) { throw std::runtime_error(why); }

// The generator is made on the first call, from the seed that the program was started with. All
// callers share one sequence, so the same seed repeats a run only as long as the draws come in the
// same order.
Random& dice() {
  static Random own(started().seed);
  return own;
}

namespace {

// Also true while other panels cover the main screen, so home() checks for those separately.
bool isHome() { return UIManager::Instance().TryGetUI(WindowID::MainUIPanel) != nullptr; }
bool isOutside() { return BattleManager::State() == BattleState::Outside; }

}  // namespace

// Taps one button of the newest open panel among the given ones. Repeated calls go through its
// buttons in turn: with three buttons they tap 0, 1, 2, then 0 again. The result tells whether
// such a panel is open, even if it has no button to tap.
bool tapOn(std::span<const WindowID> panels) {
  static std::map<WindowID, size_t> taps;  // counted for each panel, or two that open each other could loop for ever
  const std::vector<WindowID>& open = UIManager::Instance().OpenWindowIds();
  const auto newest = std::find_first_of(open.rbegin(), open.rend(), panels.begin(), panels.end());
  if (newest == open.rend()) return false;
  const auto buttons = UIManager::Instance().TryGetUI(*newest)->object().allBelow<ButtonCtrl>(false);
  if (!buttons.empty()) buttons[taps[*newest]++ % buttons.size()]->onClick();
  return true;
}

// Done only after four free checks in a row, about two seconds, because another panel may still
// pop up; one that does sets the count back to 0. Gives up after 120 rounds of half a second, so
// after about a minute.
Routine home() {
  constexpr int Patience = 120;  // taps
  int quiet = 0;
  for (int i = 0; quiet < 4; ++i) {
    if (i == Patience) fail("the main screen does not come");
    co_await realSeconds(0.5f);
    // A copy, because the main screen itself is taken out of it; what remains has to be closed.
    std::vector<WindowID> above = UIManager::Instance().OpenWindowIds();
    std::erase(above, WindowID::MainUIPanel);
    const bool isFree = isHome() && isOutside() && above.empty();
    quiet = isFree ? quiet + 1 : 0;
    UIManager::Instance().CloseUI(WindowID::DailyMissionPanel);  // the next tap there might cost something
    // Nothing is tapped while a battle runs without the main screen. The list was read before the
    // panel above was closed, but tapOn picks only from those that are open at the time of the
    // tap.
    if (isHome() || BattleManager::State() == BattleState::GameOver) tapOn(above);
  }
}

// Null while the page with the button is missing or inactive. pressStart turns that into a
// failure, while losses.cpp just goes on.
Object* startButton() {
  auto* view = findFirst<MainUIGameModeMainMission>();
  return view && view->object().active() ? view->object().find("Start") : nullptr;
}

void pressStart() {
  Object* button = startButton();
  if (!button) fail("there is no battle to start");
  button->get<ButtonCtrl>()->onClick();
}

namespace {

// Returns as soon as the battle is in progress, so that play and end can follow directly. The
// limit counts frames, not seconds.
Routine fight() {
  constexpr int Patience = 600;  // frames
  co_await realSeconds(1);
  pressStart();
  for (int i = 0; BattleManager::State() != BattleState::InGame; ++i) {
    if (i == Patience) fail("the battle does not begin");
    co_await nextFrame();
  }
}

// Checks the state on each call. play and end call it again after every wait instead of keeping
// the reference, so a battle that ended meanwhile gives a clear failure.
Battle& battle() {
  if (BattleManager::State() != BattleState::InGame) fail("there is no battle");
  return *BattleManager::Current();
}

// The panels that play and end may tap on during a battle; others stay untouched.
constexpr WindowID choices[] = {WindowID::InGameSkillLearn, WindowID::InGameLottery};

// Measures the length in battle time, and the patience in real time. "play 20" makes the hero
// invulnerable for 21 seconds, one more than needed, and fails if those 20 seconds of battle take
// over 200 real ones.
Routine play(float seconds) {
  battle().player->SetInvincible(seconds + 1);
  const double until = battle().time() + seconds, latest = now().realTime + 10 * seconds;
  while (battle().time() < until) {
    if (now().realTime > latest) fail("the battle stands still");
    tapOn(choices);
    co_await realSeconds(0.1f);
  }
}

// Exactly one of the four words applies; with another word nothing happens. For "fallen" the blow
// is repeated every tenth of a second until it counts, and open choices are tapped away in
// between.
Routine end(std::string how) {
  if (how == "won") battle().GameOver(true, false);
  if (how == "lost") battle().GameOver(false, false);
  if (how == "left") battle().GameOver(false, true), GameModeData::LeaveBattle();
  while (how == "fallen" && !battle().player->IsDead()) {  // the hero is invulnerable for a moment after a choice
    tapOn(choices);
    battle().player->TakeDamage(1'000'000, 0, DamageSource::Collision);
    co_await realSeconds(0.1f);
  }
}

}  // namespace

// Lets at least one frame pass, even if nothing is under way, then waits for the whole network
// manager, whoever made the requests. It sets no time limit of its own.
Routine answers() {
  const auto idle = [] { return HttpNetManager::Instance().IsIdle(); };
  co_await nextFrame();
  co_await until(idle);
}

namespace {

Routine advert() {
  const auto isThere = [] { return AdsPlatformHelper::IsReady(AdsShowType::eDiamondBoxSmall); };
  co_await until(isThere);
}

// Takes the first piece that isn't worn and has a free place. A negative place means none, and
// worn pieces get -1 to be skipped as well; 0 is a valid place.
Routine wear() {
  const EquipManager& gear = EquipManager::Instance();
  for (const EquipItemData& piece : gear.all()) {
    const int place = piece.WearPos < 0 ? gear.TryGetEmptyWearPos(piece.GetWearType()) : -1;
    if (place < 0) continue;
    EquipManager::Instance().WearEquipTo(place, std::string(piece.UniqueId));
    // Leaves the loop right after the request, so the list isn't walked any further once a piece
    // was put on.
    return answers();
  }
  fail("there is nothing to wear");
}

// Zero means that nothing was refused. upgrade and learn hand refused() to their requests, and
// accepted() reads the code after the answers are in.
int refusal = 0;  // code of the last refused request
void refused(int code) { refusal = code; }

Routine accepted() {
  co_await finish(answers);
  // Resets the code while reading it, or an old refusal would fail a later step too.
  if (const int code = std::exchange(refusal, 0)) fail("the server refuses: " + std::to_string(code));
}

// Raises the first worn piece by one level. losses.cpp instead takes the first piece of all, worn
// or not.
Routine upgrade() {
  const EquipManager::Pieces worn = EquipManager::Instance().GetWornEquips();
  if (worn.empty()) fail("nothing is worn");
  EquipManager::Instance().RequestUpgradeEquip(worn.front()->RowId, 1, {}, refused);
  return accepted();
}

Routine learn() {
  VornethOutside::TalentRules::RequestTalentUnlock(false, {}, refused);
  return accepted();
}

// The script names the item first, the request wants the count first: "give 2 500" asks for 500 of
// item 2.
Routine give(int item, int count) {
  GameUtils::Develop::DoRequestChangeResource(count, item);
  return answers();
}

// Takes away as many sparks as the game shows, 30 become a change of -30, then presses the button
// anyway. Two seconds later the player must still be outside, at the main screen.
Routine spent() {
  const int power = VornethOutside::Currency::GetPower();
  GameUtils::Develop::DoRequestChangeResource(-power, Constant::ItemVitalityId);
  co_await finish(answers);
  co_await realSeconds(1);
  pressStart();
  co_await realSeconds(2);
  if (!isOutside() || !isHome()) fail("a battle begins without sparks");
}

// Remembers the numbers from one call to the next. Outside it reads them from the gear page, in a
// battle it compares the hero with them, so the page has to be visited first. Only the sum must
// grow: from 100 and 500 to 90 and 520 is stronger. The first visit compares with 0.
Routine stronger() {
  static int attack = 0, health = 0;
  if (isOutside()) {
    const auto pages = UIManager::Instance().TryGetUI(WindowID::MainUIPanel)->object().allBelow<MainUIPageBase>(false);
    if (pages.empty() || pages[0]->object().name != "PageEquip") fail("the gear page isn't open");
    co_await realSeconds(1);  // the numbers count up
    const auto number = [&](const char* name) {
      std::string digits =
          pages[0]->object().find("Scroll/View/Content/" + std::string(name) + "/Text")->get<Text>()->get();
      // Drops separators, so "1,234" becomes 1234. Without a single digit std::stoi throws.
      std::erase_if(digits, [](char c) { return c < '0' || c > '9'; });
      return std::stoi(digits);
    };
    const int before = attack + health;
    attack = number("Attack"), health = number("Health");
    log(Severity::Plain, "attack " + std::to_string(attack) + ", health " + std::to_string(health));
    if (attack + health <= before) fail("the hero is no stronger than before");
  } else if (int(battle().stats->PlayerGroup.GetAp()) != attack || battle().player->MaxHp != health) {
    // Attack is cut to a whole number before the comparison, so 120.9 matches a promised 120.
    fail("the gear page promised attack " + std::to_string(attack) + " and health " + std::to_string(health) +
         ", the hero has " + std::to_string(int(battle().stats->PlayerGroup.GetAp())) + " and " +
         std::to_string(battle().player->MaxHp));
  }
}

// ---- belongings

using Belongings = std::map<std::string, int64_t>;

// The key joins name and id, as in "item 2". Values with the same key add up.
void add(Belongings& all, std::string_view name, int64_t id, int64_t value) {
  all[std::string(name) + ' ' + std::to_string(id)] += value;
}

// The game's side of the comparison. Names and ids must be those of the server's table "number",
// since belongings() matches both sides by key.
Belongings shown() {
  GameDataUser& user = *VekGame::User();
  Belongings all;
  add(all, "item", Constant::ItemDiamondId, user.UserInfo.Diamond);
  add(all, "item", Constant::ItemGoldId, user.UserInfo.Gold);
  add(all, "item", Constant::ItemVitalityId, user.UserInfo.Power);
  add(all, "level", 0, user.UserInfo.Level);
  add(all, "exp", 0, user.UserInfo.Exp);
  add(all, "chapter", 0, user.MissionInfo.GetCurChapter());
  add(all, "talents", 0, user.TalentInfo.TalentOrdinary);
  add(all, "talents", 1, user.TalentInfo.TalentAdvanced);
  for (const ItemData& item : user.ItemInfo.Items) add(all, "item", item.ItemId, item.Count);
  for (const EquipItemData& piece : EquipManager::Instance().all()) {
    add(all, "piece", int64_t(piece.RowId), piece.EquipId);
    add(all, "piece level", int64_t(piece.RowId), piece.Level);
    if (piece.WearPos >= 0) add(all, "worn", piece.WearPos, int64_t(piece.RowId));
  }
  return all;
}

// The server's side, read straight from its database. Rows under other names, such as "chapter
// gift", are left out, because shown() has no counterpart and they would count as differences. A
// new kind of belonging has to be added in both places.
Belongings kept() {
  static const std::set<std::string, std::less<>> compared{"item",    "level", "exp",         "chapter",
                                                           "talents", "piece", "piece level", "worn"};
  server::Database database(dataFolder() / "server/players.db");
  Belongings all;
  auto rows = database.read("SELECT name, id, value FROM number WHERE player = ?",
                            int64_t(VekGame::User()->AccountInfo.UserID));
  while (rows.next()) {
    if (compared.contains(rows.text(0))) add(all, rows.text(0), rows.number(1), rows.number(2));
  }
  return all;
}

}  // namespace

// Waits for the answers first, or a change still on its way would look like a difference.
Routine belongings() {
  co_await finish(answers);
  Belongings game = shown(), server = kept();
  const std::string sparks = "item " + std::to_string(Constant::ItemVitalityId);
  // Allows for just one spark, and only in the game: 21 against 20 passes, 22 against 20 doesn't,
  // nor does 20 against 21.
  if (game[sparks] == server[sparks] + 1) ++server[sparks];  // one grew since the last answer
  std::string differences;
  // Goes through both sides to find names that only one of them has. The braces copy the maps, so
  // the lookups below can insert into the originals without disturbing the loops.
  for (const auto& side : {game, server}) {
    for (const auto& [name, value] : side) {
      // A missing name counts as 0. Both values are zeroed once compared, so the second pass
      // doesn't report the same name again.
      if (std::exchange(game[name], 0) == std::exchange(server[name], 0)) continue;
      // Reads both sides afresh, because the values at hand were just set to 0.
      differences += "\n  " + name + ": the game has " + std::to_string(shown()[name]) + ", the server " +
                     std::to_string(kept()[name]);
    }
  }
  if (!differences.empty()) fail("the belongings differ:" + differences);
  const UserInfoData& user = VekGame::User()->UserInfo;
  log(Severity::Plain, "level " + std::to_string(user.Level) + ", " + std::to_string(user.Gold) + " gold, " +
                           std::to_string(user.Diamond) + " diamonds, " + std::to_string(user.Power) + " sparks, " +
                           std::to_string(EquipManager::Instance().all().size()) + " pieces, chapter " +
                           std::to_string(VekGame::User()->MissionInfo.GetCurChapter()));
}

namespace {

// Parameters come from the script's words in order, so "give 2 500" calls give(2, 500).
AT_START(word("home", home) && word("fight", fight) && word("play", play) && word("end", end) && word("wear", wear) &&
         word("upgrade", upgrade) && word("advert", advert) && word("learn", learn) && word("give", give) &&
         word("spent", spent) && word("stronger", stronger) && word("belongings", belongings));

void begin() { engine::create("Main").add<Main>(); }

}  // namespace
}  // namespace game

int main(int count, char** words) try {
  std::vector<std::string> options(words + 1, words + count);
  engine::Start start = engine::takeOptions(options);
  // std::erase returns how many it removed, so 0 means that the option wasn't given.
  start.headless = std::erase(options, "--window") == 0;  // a window plays in real time
  if (std::erase(options, "--blind")) {                   // drawing takes most of a start
    // Replaces the reader of all pictures by one that hands out the same single pixel. This has to
    // happen before the engine runs and loads any.
    const engine::Asset<void> dot = std::make_shared<engine::Pixels>(engine::ivec2(1), std::vector<uint32_t>{0});
    engine::assetKind<engine::Pixels>().read = [=](const auto&) { return dot; };
  }
  return engine::run(start, engine::Delegate<>::to<&game::begin>());
} catch (const std::exception& wrong) {
  std::fprintf(stderr, "%s\n", wrong.what());
  return 2;
}
