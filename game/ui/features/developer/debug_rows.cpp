/*
 * Builds the rows of the developers' panel and supplies the actions behind their buttons. Most
 * actions are lines of script: says fills in the field's text, begin starts a routine, and play
 * runs the lines in order and reports the result as a tip. Other actions change settings, flags or
 * managers directly. Battle commands go through orders, which throws outside a battle; the panel
 * catches what an action throws and shows it. Captions and script templates are kept as
 * string_view, so they must be literals or otherwise outlive the rows.
 */
#include "game/ui/features/developer/debug_rows.h"

#include <fmt/format.h>

#include "engine/app/device.h"
#include "engine/app/frame.h"
#include "engine/app/script.h"
#include "engine/base/files.h"
#include "engine/base/settings.h"
#include "game/battle/core/battle_manager.h"
#include "game/battle/core/cheat_flags.h"
#include "game/battle/weapons/weapon_manager.h"
#include "game/data/game_data_hub.h"
#include "game/data/player_prefs.h"
#include "game/data/rules/items.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/adverts/ads_request_helper.h"
#include "game/features/mail/quorvel_mail_manager.h"
#include "game/features/shop/limit_gifts.h"
#include "game/net/network_global_define.h"
#include "game/panels/show_tips.h"
#include "game/panels/ui_manager.h"
#include "game/tables/drop.h"
#include "game/tables/entity.h"
#include "game/tables/weapon.h"

namespace game {

namespace {

using Field = const std::string&;

// The last window in the list counts as the front one.
bool isPanelInFront() {
  const std::vector<WindowID>& open = UIManager::Instance().OpenWindowIds();
  return !open.empty() && open.back() == WindowID::SettingDebugUIPanel;
}

using Outcome = std::string (*)();
std::string nothingMore() { return "Done"; }

// Runs the lines of a script, one after the other, and reports the result.
Routine play(std::string lines, Outcome outcome) {
  constexpr double Patience = 3;  // seconds
  std::exception_ptr failure;
  try {
    std::istringstream rest(lines);
    for (std::string line; std::getline(rest, line);) {
      // Each line is read just before it runs, so a mistake in the third line shows up after the
      // first two have taken effect.
      Routine act = readLine(line)();
      // The line runs as a routine of its own, so what it throws is not caught by this try block
      // directly. It is put into failure and thrown again below, which also skips the remaining
      // lines.
      act.body.promise().failure = &failure;
      const Run acting = engine::start(std::move(act));
      const double begun = now().realTime;
      // After 3 seconds the wait ends but the line goes on: the developer gets a tip, and the
      // routine then waits for the end without a limit.
      co_await until([=] { return !acting.running() || now().realTime - begun > Patience; });
      if (acting.running() && isPanelInFront()) sayToDeveloper("It waits for the server");
      co_await done(acting);
      if (failure) std::rethrow_exception(failure);
    }
    co_await nextFrame();  // the panel has closed by then, if it closes
    // Success is reported only while the panel is in front, so buttons that close it give no
    // "Done" over the battle. Failures are shown in either case.
    if (isPanelInFront()) sayToDeveloper(outcome());
  } catch (const std::exception& why) {
    sayToDeveloper(why.what());
  }
}

void begin(std::string lines, Outcome outcome = nothingMore) { engine::start(play(std::move(lines), outcome)); }

// With "give {} 10" and the field "3010104", the script is "give 3010104 10". Lines without {}
// ignore the field. The format is known only at run time, hence fmt::runtime, and a malformed one
// throws at the tap.
std::function<void(Field)> says(std::string_view lines, Outcome outcome = nothingMore) {  // {}: the field's text
  return [=](Field field) { begin(fmt::format(fmt::runtime(lines), field), outcome); };
}

// ---- the player

UserInfoData& player() { return VekGame::User()->UserInfo; }

void raiseLevel(int by) {  // by adding experience, with all its effects
  // Capped at the highest level: with a maximum of 80, +10 at level 75 aims for 80.
  const int level = std::min(player().Level + by, player().MaxLevel);
  // Gives the difference between the total experience at the start of the target level and the
  // present total. If that level starts at 1000 and the player has 940, the script gives 60, so
  // progress within the old level is not added on top.
  begin(fmt::format("give 5 {}", player().ToTotalExp(level, 0) - player().GetTotalExp()));
}

int chapter() { return VekGame::User()->MissionInfo.GetCurChapter(); }
// The sign-in is a line of the same script, so it runs after the server's command has ended and is
// skipped if that failed.
void openChapter(int chapter) { begin(fmt::format("server chapter {}\nsign-in", chapter)); }

DebugTap gearOf(std::string_view caption, int quality) {  // one piece for each part of the body
  std::string lines;
  // The id is put together from part and quality: part 1 with quality 3 gives 3010103, part 6 with
  // quality 7 gives 3060107. The six lines run as one script.
  for (int part = 1; part <= 6; ++part) lines += fmt::format("give {} 1\n", 3000000 + part * 10000 + 100 + quality);
  return {caption, [lines](Field) { begin(lines); }};
}

void tellOfAccount(Field) {
  const GameDataUser& user = *VekGame::User();
  UIManager::Instance().ShowPopCommon(
      {.Title = "The account",
       .Content = user.AccountInfo.ToString() + user.UserInfo.ToString() + user.ChallengeInfo.ToString()});
}

void beginBattle(Field chapter) {
  // The cheat flags exist during a battle, so their presence means that one is running. The
  // exception also keeps the panel open, although this button would close it.
  if (BattleManager::Cheats()) throw std::runtime_error("This needs the main screen");
  begin("battle " + chapter);
}

std::vector<DebugRow> playerRows() {
  // The initial text for "Play a chapter": the current chapter, but no higher than the limit.
  const int last = std::min(chapter(), VekGame::User()->MissionInfo.MaxChapterLimit);
  return {
      {"Gold", {{"+10 K", says("give 2 10000")}, {"+1 M", says("give 2 1000000")}}},
      {"Diamonds", {{"+1 K", says("give 1 1000")}, {"+100 K", says("give 1 100000")}}},
      {"Sparks and keys", {{"+30", says("give 4 30")}, {"+10 each", says("give 6 10\ngive 7 10")}}},
      {"Strands", {{"+100", says("give 3 100")}, {"+10 K", says("give 3 10000")}}},
      {"Patterns",
       {{"+100 of each", says("give 1101 100\ngive 1102 100\ngive 1103 100\ngive 1104 100\ngive 1105 100\n"
                              "give 1106 100")}}},
      {"A set of gear", {gearOf("Green", 2), gearOf("Blue", 3), gearOf("Purple", 4), gearOf("Orange", 7)}},
      {"Gear or item",
       {{"1", says("give {} 1")}, {"10", says("give {} 10")}},
       "3010104",
       VornethOutside::DailyStoreNames::GetItemName},
      {"Level", {{"+1", [](Field) { raiseLevel(1); }}, {"+10", [](Field) { raiseLevel(10); }}}},
      {"Chapters",
       {{"First", [](Field) { openChapter(1); }},
        {"Next", [](Field) { openChapter(chapter() + 1); }},
        {"All", [](Field) { openChapter(99); }}}},
      {"Play a chapter", {{"Begin", beginBattle, {}, true}}, std::to_string(last)},
      {"The server's clock",
       {{"+1 hour", says("server time 3600\nsign-in")},
        {"+1 day", says("server time 86400\nsign-in")},
        {"+1 week", says("server time 604800\nsign-in")}}},
      {"A letter", {{"With a gift", says("server mail 2,500 1,20\nsign-in")}}},
      {"The account", {{"Tell", tellOfAccount}}},
  };
}

// ---- the battle

BattleCheatFlags& cheats() {
  if (BattleCheatFlags* flags = BattleManager::Cheats()) return *flags;
  throw std::runtime_error("This needs a battle");
}

// The check runs at the tap, not when the rows are built, so the page can be shown outside battles
// too. Since cheats throws before the script starts, the panel stays open and shows the reason.
std::function<void(Field)> orders(std::string_view lines, Outcome outcome = nothingMore) {  // fails outside battles
  return [=](Field field) {
    cheats();
    says(lines, outcome)(field);
  };
}

DebugRow cheat(std::string_view name, bool BattleCheatFlags::*flag) {
  // Checks for a battle first, because the panel calls this on each frame, where the exception
  // from cheats would not be caught. Outside battles the switch therefore looks off, and a tap on
  // it reports that a battle is needed.
  const auto isOn = [=] { return BattleManager::Cheats() && cheats().*flag; };
  return {name, {{"", [=](Field) { cheats().*flag = !isOn(); }, isOn}}};
}

DebugTap markSwitch(const PlayerPrefsMgr::Pref<bool>& kind) {  // for marks in the arena; the setting is stored
  // The lambdas keep a reference to the preference itself, so it must outlive the panel. The
  // static members of PlayerPrefsMgr do.
  return {"", [&](Field) { kind.Set(!kind.Get()); }, [&] { return kind.Get(); }};
}

void setAimLooks(Field looks) {
  // Text that does not start with a number makes stoi throw, which the panel shows as a tip. Zero
  // and negative numbers are ignored, which keeps the window valid for the conversion to size_t in
  // the marks.
  const int number = std::stoi(looks);
  if (number > 0) AimSampleWindow() = number;
}

DebugTap speed(std::string_view caption, float factor) {
  // The buttons work as a group without knowing each other: the one whose factor equals the
  // current scale is lit. The exact comparison works because ¼, ½, 1, 2 and 4 have exact float
  // values; a factor like 0.1 needs the same float on both sides.
  return {caption, [=](Field) { GameDataHub::SetTimeScale(factor); },
          [=] { return GameDataHub::TimeScale() == factor; }};
}

template <class Row>
std::string describe(const Row* row) {
  return row ? row->Desc : "none of them";
}
std::string skill(int id) {
  // Supplies come first, so an id found in both tables is explained as a supply. An id in neither
  // gives "none of them".
  const SupplyRow* supply = CsvAssistant::GetSupplyCsv().GetRowByKey(id);
  return supply ? supply->Desc : describe(CsvAssistant::GetWeaponCsv().GetRowByKey(id));
}
std::string weapons() {  // the hero's present ones
  // This runs after the script, when the battle may be over; then the plain "Done" is reported.
  const Battle* battle = BattleManager::Current();
  return battle ? battle->weapons->GetWeaponString() : nothingMore();
}
std::string enemy(int id) { return describe(CsvAssistant::GetEntityCsv().GetRowByKey(id)); }

std::vector<DebugRow> battleRows() {
  return {
      {"A boss", {{"Comes", orders("boss"), {}, true}, {"Is nearly done", orders("weaken"), {}, true}}},
      {"The end", {{"Win", orders("finish won"), {}, true}, {"Lose", orders("finish lost"), {}, true}}},
      cheat("Nothing hurts", &BattleCheatFlags::IsSafe),
      {"Attack", {{"x 2", orders("boost ApRate 2")}, {"x 10", orders("boost ApRate 10")}}},
      {"Health", {{"x 10", orders("boost MaxHpRate 10")}, {"Heal", orders("heal 100")}, {"Hurt", orders("hurt 100")}}},
      {"Skills", {{"Learn 5", orders("teach 5")}, {"Choose", orders("choice"), {}, true}}},
      cheat("Draw again, always", &BattleCheatFlags::HasRerolls),
      cheat("No more choices", &BattleCheatFlags::SuppressLevelUpChoice),
      cheat("No more presents", &BattleCheatFlags::SuppressSlotMachine),
      {"A present",
       {{"Small", orders("present 150"), {}, true},
        {"Fine", orders("present 151"), {}, true},
        {"Grand", orders("present 152"), {}, true}}},
      {"Weapon or supply",
       {{"Give", orders("arm {}", weapons)}, {"Take", orders("disarm {}", weapons)}},
       "10071",
       skill},
      {"Enemy", {{"Call", orders("enemy {}"), {}, true}}, "10151", enemy},
      {"A crowd of", {{"Keep", orders("crowd {}"), {}, true}}, "500"},
      {"All enemies", {{"Fall", orders("fell"), {}, true}}},
      {"Speed", {speed("¼", 0.25f), speed("½", 0.5f), speed("1", 1), speed("2", 2), speed("4", 4)}},
      {"Camera", {{"Set", orders("camera {}"), {}, true}}, "35"},
      {"Show the last aims",
       {markSwitch(PlayerPrefsMgr::ShowAimDebug), {"So many", setAimLooks}},
       std::to_string(AimSampleWindow())},
      {"Show who is stuck", {markSwitch(PlayerPrefsMgr::ShowBlockDebug)}},
  };
}

// ---- screens

std::vector<DebugRow> screenRows() {
  // The same setting as in the frame rate display. The switch runs the script word instead of
  // writing the setting, since the word also creates or removes the display.
  const auto isDisplayed = [] { return settings().get<int>("De_Enable") == 1; };
  return {
      {"Frame display", {{"", [=](Field) { begin(isDisplayed() ? "display off" : "display on"); }, isDisplayed}}},
      {"Any panel", {{"Open", says("open {}")}}, "MailUIPanel"},
      {"Packs in the shop", {{"Show", says("sample shop")}}},
      {"The money pot",
       {{"Full", says("sample piggy")},
        {"Price", says("sample piggy-price")},
        {"Breaks", says("sample piggy-breaks")}}},
      {"Lucky parcels",
       {{"Shop", says("sample lucky"), {}, true},
        {"News", says("sample lucky-news")},
        {"Rates", says("sample lucky-rates")}}},
      {"Money spent", {{"Steps", says("sample spending")}, {"News", says("sample spending-news")}}},
      {"Diamonds spent", {{"Steps", says("sample gems")}, {"News", says("sample gems-news")}}},
      {"Days with a purchase", {{"Show", says("sample days")}}},
      {"A letter to choose by", {{"Get one", says("give 2101 1\nsample letter")}}},
      {"An announcement", {{"Show", says("sample news")}}},
      {"The first week", {{"Advert", says("open CarnivalAdvertisement")}}},
      {"Tell a friend", {{"Show", says("open ShareLinkPanel")}}},
      {"Consent", {{"Ask", says("open AskGDPRUIPanel")}, {"Leave", says("open IOSUnRegister")}}},
  };
}

// ---- services

void useServer(Field address) {
  PlayerPrefsMgr::DebugNetwork.Set(address);
  begin("sign-in");
}
void useMailServer(Field address) {
  PlayerPrefsMgr::DebugMailUrl.Set(address);
  QuorvelMailManager& mails = QuorvelMailManager::Instance();
  // The new address is stored before anything else, and the old letters are cleared before the new
  // list is requested, so that letters from two servers do not mix.
  mails.ClearAll();
  mails.Init();
  mails.RequestMailList();
}
void useDevice(Field id) {
  PlayerPrefsMgr::DebugDeviceId.Set(id);
  begin("sign-in");
}

DebugTap adverts(std::string_view caption, std::string mood) {  // sets the behaviour of the advert network
  constexpr const char* Mood = "Debug_Adverts";
  // All four buttons write one setting, so choosing one puts out the others.
  return {caption, [=](Field) { settings().set(Mood, mood); },
          [=] { return settings().get<std::string>(Mood) == mood; }};
}

void watchAdvert(Field) {
  const auto tell = [](std::string_view what) { return [what] { sayToDeveloper(what); }; };
  // The callbacks can run after this function has returned, so they hold their own views of the
  // texts, which are literals.
  const AdShow show{.onWatched = tell("Watched: there would be a reward"), .onMissed = tell("Missed: no reward")};
  if (!AdsRequestHelper::getRewardedAdapter()->Show(show)) throw std::runtime_error("None is loaded");
}

void inspectAdverts(Field) {
  UIManager::Instance().ShowPopCommon({.Title = "Adverts", .Content = AdsRequestHelper::showDebugger()});
}

void copyEvents(Field) {  // copies the end of the log of events
  constexpr size_t Most = 20000;
  const std::string all = readFile(dataFolder() / "events.jsonl").value_or("");
  // Takes the last 20000 bytes: from a log of 50000 it copies from 30000 on, which may begin in
  // the middle of a line. A shorter log is copied whole, and a missing one gives an empty text.
  setClipboard(all.substr(all.size() - std::min(all.size(), Most)));
  GameUtils::Tips::Show(ETips::Tips_CopySuccessfully);
}

std::vector<DebugRow> serviceRows() {
  constexpr const char* NoStore = "Debug_NoStore";
  const auto hasStore = [] { return !settings().get<bool>(NoStore); };
  const auto openStore = [=](Field) {
    // The setting is the negation of what the switch shows, so storing the shown state flips it:
    // with a store, hasStore is true, NoStore becomes true, and the store is gone. "Debug_NoMoney"
    // below works the same way.
    settings().set(NoStore, hasStore());
    EventManager::Dispatcher().PushEvent(EventType::MainUIIcon_Refresh);
  };
  const auto hasTestTables = [] { return NetworkGlobalDefine::IsCDNTest(); };
  const auto pays = [] { return !settings().get<bool>("Debug_NoMoney"); };
  std::vector<DebugTap> servers{{"Use", useServer}, {"Own", [](Field) { useServer(""); }}};
  // Without an address for the next server, the button is left out.
  if (const std::string next = NetworkGlobalDefine::PreReleaseServerUrl(); !next.empty()) {
    servers.push_back({"Next", [=](Field) { useServer(next); }});
  }
  std::vector<DebugRow> rows{
      {"Game server", servers, PlayerPrefsMgr::DebugNetwork.Get()},
      {"Mail server",
       {{"Use", useMailServer}, {"Own", [](Field) { useMailServer(""); }}},
       PlayerPrefsMgr::DebugMailUrl.Get()},
      {"Device", {{"Use", useDevice}, {"Own", [](Field) { useDevice(""); }}}, PlayerPrefsMgr::DebugDeviceId.Get()},
      {"Network",
       {{"Down", says("offline")}, {"Up", says("online")}, {"Slow", says("late 3")}, {"Fast", says("late 0")}}},
      {"The next request",
       {{"Gets lost", says("server next any drop-before")}, {"Is refused", says("server next any code 103")}}},
      {"Adverts",
       {adverts("Good", ""), adverts("Slow", "slow"), adverts("Empty", "empty"), adverts("Faulty", "faulty")}},
      {"An advert", {{"Watch", watchAdvert}, {"Inspect", inspectAdverts}}},
      {"Test store", {{"", openStore, hasStore}}},
      {"I pay in it", {{"", [=](Field) { settings().set("Debug_NoMoney", pays()); }, pays}}},
      {"Limited offers",
       {{"Tell",
         [](Field) {
           UIManager::Instance().ShowPopCommon(
               {.Title = "Limited offers", .Content = LimitGiftManager::Instance().GetDebugInfo()});
         }}}},
      {"Events", {{"Copy", copyEvents}}},
      {"A fault",
       {{"Exception", [](Field) { throw std::runtime_error("This is a test crash, ignore."); }},
        {"Crash", [](Field) { std::abort(); }}}},
  };
  // The first condition keeps the row available while the test tables are in use, so that they can
  // be switched off again even if both addresses are equal.
  if (hasTestTables() || NetworkGlobalDefine::HTTPPATH() != NetworkGlobalDefine::CDN_URL()) {  // otherwise the same
    const auto change = [=](Field) { NetworkGlobalDefine::IsCDNTest(!hasTestTables()); };
    rows.push_back({"Tables for tests", {{"", change, hasTestTables}}});
  }
  return rows;
}

}  // namespace

void sayToDeveloper(std::string_view what) { GameUtils::Tips::ShowTipsInfo(what, GameUtils::Tips::TipsLogType::eInfo); }

// Reads the player's data and the settings at the time of the call, so the user must be loaded.
// The order here is the order of the tabs.
std::vector<DebugPage> debugPages() {
  return {{"Player", playerRows()}, {"Battle", battleRows()}, {"Screens", screenRows()}, {"Services", serviceRows()}};
}

}  // namespace game
