// Plays two weeks of a new player with time for a few battles a day. The simulated player fights as a beginner does,
// collects the rewards on all pages, and spends them on getting stronger.
//
//   beginner     from now on the simulated player fights
//   days 14 4    14 days with 4 battles each
//
// Each evening it compares game and server, and prints a line: progress, the share of the day's gold that is left, how
// much stronger the hero is, and how much of that came from the morning's upgrades. tools/evening/fortnight runs it,
// and tables.awk beside it sums up these lines.
#include <fmt/format.h>

#include <cmath>
#include <set>

#include "engine/app/frame.h"
#include "engine/app/run.h"
#include "engine/app/script.h"
#include "engine/base/log.h"
#include "engine/scene/object.h"
#include "game/battle/core/battle_manager.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/entity_go_data.h"
#include "game/battle/entities/go_manager.h"
#include "game/battle/skills/choice_queue.h"
#include "game/battle/spawning/flush_manager.h"
#include "game/data/equipment/equip_manager.h"
#include "game/data/equipment/player_attributes.h"
#include "game/data/game_data_hub.h"
#include "game/data/kept_offers.h"
#include "game/data/rules/hang_up.h"
#include "game/data/rules/player_rules.h"
#include "game/data/rules/talents.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/battles/game_mode_data.h"
#include "game/features/guide/guide_manager.h"
#include "game/features/guide/system_unlock.h"
#include "game/features/shop/shop_manager.h"
#include "game/net/account.h"
#include "game/net/network_manager.h"
#include "game/net/requests.h"
#include "game/panels/battle_ui_helper.h"
#include "game/panels/ui_manager.h"
#include "game/panels/widgets/common_widgets.h"
#include "game/protocol/shop.pb.h"
#include "game/tables/challenge.h"
#include "game/tables/entity.h"
#include "game/tables/item.h"
#include "game/ui/features/tasks/task_widgets.h"
#include "game/ui/main/feature_icons.h"
#include "game/ui/main/red_dots.h"
#include "tools/beginner/beginner.h"
#include "tools/evening/evening.h"

namespace game {

using namespace VornethOutside;

namespace {

UIManager& panels() { return UIManager::Instance(); }
// Logs at plain severity, while `live` ends the run only for an exception, so a refusal leaves a
// trace and the day goes on.
void refused(int code) { log(Severity::Plain, fmt::format("fault: the server refuses with {}", code)); }

// ---- income

struct Purse {
  // `patterns` starts at 0 because `purse` sums it up in a loop; the other three are set when the
  // purse is made.
  int gold, patterns = 0, diamonds, keys;
};

// A snapshot by value, so a caller can keep one from before an action and compare it afterwards.
// Small and large box keys count together, and patterns are added up over all their stacks.
Purse purse() {
  const UserInfoData& user = VekGame::User()->UserInfo;
  Purse all{.gold = user.Gold, .diamonds = user.Diamond, .keys = user.SmallBoxKeyCount + user.LargeBoxKeyCount};
  for (const DropItemData& pattern : EquipManager::Instance().GetScrollDropList()) all.patterns += pattern.DropCount;
  return all;
}

// Logs for tables.awk what something has paid since `before`.
void tellPaid(std::string_view by, const Purse& before, double minutes = 0) {
  // Amounts are differences and turn negative if more was spent than gained: 500 gold before and
  // 740 now gives 240. `minutes` stays 0 for income that takes no battle. `sumUp` writes a line
  // with the same order of columns, so both must change together.
  const Purse now = purse();
  log(Severity::Plain,
      fmt::format("paid by {} {:.2f} {} {} {} {}", by, minutes, now.gold - before.gold, now.patterns - before.patterns,
                  now.diamonds - before.diamonds, now.keys - before.keys));
}

// ---- battles

int fought = 0, won = 0;  // today
// Set at the end of `fight`; callers pass it to `tellPaid` right after, before another battle
// replaces it.
double lasted = 0;        // minutes of the last battle

// Takes the place of the battle's view, so that `fight` can ask it for moves and step the battle
// without drawing it.
struct Player : Beginner {  // sees the battle instead of the screen
  void Enter(Battle& battle) override {
    Sit(battle);
    // Queues the choice for a new level here because `fight` turns off the experience bar, which
    // would otherwise offer it as well.
    battle.player->OnLevelUp += Delegate<>::with({}, [&] { battle.choices->QueueLevelUpChoice(); });
  }
  // Clears away panels and any pause left by the battle, so that neither holds up what follows.
  void Leave() override {
    UIManager::Instance().CloseAll();
    GameDataHub::ResetPause();
  }
};
// Doesn't own the object: the factory in `beginner` hands ownership to its caller and keeps this
// pointer. `fight` uses it without a check, so the word "beginner" must run before "days".
Player* player = nullptr;  // of the current battle

// Waits for a battle that something else has started, plays it to its end, and returns on the main
// screen. While nothing pauses the battle, the loop doesn't wait for frames, so minutes of battle
// pass as fast as they can be computed.
Routine fight() {
  constexpr double Patience = 1200, LongestPause = 30;  // seconds
  const auto begun = [] { return BattleManager::State() == BattleState::InGame; };
  co_await until(begun);
  panels().TryGetUI(WindowID::InGameExpBar)->object().setActive(false);  // it would offer the same choices
  Battle& battle = *BattleManager::Current();
  // `ran` is the real time at which the battle last moved. The paused branch leaves it alone, so
  // the check below measures one unbroken pause, not the sum of several.
  for (double ran = now().realTime; battle.state() == BattleState::InGame;) {
    if (now().realTime > ran + LongestPause) fail("something keeps the battle paused");
    // Measured in the battle's own time, not real time. A battle that drags on is logged with its
    // survivors and ended, so one stuck enemy doesn't cost the rest of the fortnight. Walls and
    // roadblocks are left out of the list, and its text is cut at 600 characters.
    if (battle.time() > Patience) {
      std::string alive;
      battle.go->EachAlive([&](const EntityGoData& one) {
        const EntityKind kind = one.Config->kind();
        if (kind == EntityKind::Wall || kind == EntityKind::Roadblock) return;
        alive += fmt::format(" {} at {:.1f},{:.1f}", one.Config->Desc, one.Position().x, one.Position().y);
      });
      log(Severity::Plain, fmt::format("fault: chapter {} does not end in {} s, wave {}:{}", battle.start.missionId,
                                       Patience, battle.waves->CurrentWaveId(), alive.substr(0, 600)));
      battle.GameOver(false, false);
    }
    // A trial's rules are dismissed by their button; any other pause is waited out until
    // `LongestPause` ends the run. The wait also lets frames pass: without it the loop would spin
    // and nothing could lift the pause.
    if (GameDataHub::IsPaused()) {  // by the panel with a trial's rules
      if (const UIBase* rules = panels().TryGetUI(WindowID::InGameChallengeInfo)) {
        rules->object().below<ButtonCtrl>(false)->onClick();
      }
      co_await realSeconds(1);
      continue;
    }
    ran = now().realTime;
    player->Play();
    // A fixed step makes the battle independent of the real frame rate. `Patience` of 1200 s is
    // thus about 72,000 steps.
    battle.Update(1 / 60.f);
  }
  // The results are read before LeaveBattle, while `battle` still refers to the current battle. A
  // finished battle adds 1 to `won`, any other 0, and callers compare `won` before and after to
  // learn the outcome.
  ++fought;
  won += battle.over.finished;
  lasted = battle.time() / 60;
  GameModeData::LeaveBattle();
  co_await finish(home);
}

// Relative to the attack and health of a new player.
double strength() {
  const PlayerAttributes hero = BuildPlayerAttributes();
  const StatsGroup stats = TotalsOf(hero);
  const EntityRow& fresh = *hero.PlayerRow;
  // The geometric mean of both ratios: twice the attack and twice the health give 2, twice the
  // attack alone gives about 1.41. A new hero without any bonus has 1.
  return std::sqrt(double(stats.GetAp()) / fresh.Ap * double(stats.GetMaxHp()) / fresh.MaxHp);
}

// Not reset in the evening, so a chapter that takes several days shows all its tries on the day it
// is cleared.
int tries = 0;          // at the newest chapter
// 0 means that no defeat stands in the way, and the newest chapter is tried at once.
double beatenWith = 0;  // the hero's strength at the last defeat there
std::string cleared;    // today: number of tries for each chapter, such as "2,4"

// After a defeat in the newest chapter, plays the one before it, which pays more, until the hero is clearly stronger.
Routine fightInChapter() {
  constexpr double Clearly = 1.04;
  MissionInfoData& progress = VekGame::User()->MissionInfo;
  // Measured before the battle, so that `beatenWith` holds the strength with which the battle was
  // actually lost.
  const double now = strength();
  const int newest = progress.GetPlayableChapter(), before = won;
  // True when progress has moved past the last playable chapter. Further wins there are repeats
  // and must not be listed in `cleared` again.
  const bool allCleared = progress.GetCurChapter() > newest;
  // After a defeat in chapter 5 with strength 2.00, the hero plays chapter 4 until the strength
  // reaches 2.08. In chapter 1 there is nothing easier, so it is repeated.
  const int chapter = now < Clearly * beatenWith ? std::max(newest - 1, 1) : newest;
  if (BattleManager::State() == BattleState::Outside) {  // the first battle starts by itself
    EventManager::Dispatcher().PushEvent(EventType::UIMain_JumpToIndex, int(MainPageIndex::eBattle));
    co_await realSeconds(2);  // until the button works
    progress.SetSelectedMission(chapter);
    pressStart();
  }
  const Purse purseBefore = purse();
  co_await finish(fight);
  tellPaid("chapter", purseBefore, lasted);
  log(Severity::Plain, fmt::format("fought in {} {:.2f} {}", chapter, now, won - before));
  // A battle in the easier chapter is no try at the newest one, so it changes neither `tries` nor
  // `beatenWith`.
  if (chapter < newest) co_return;
  ++tries;
  // A win forgets the last defeat, which opens the next chapter without waiting for growth. Two
  // defeats and then a win add "3" to `cleared` and set `tries` back to 0.
  beatenWith = won == before ? now : 0;
  if (won > before && !allCleared) cleared += fmt::format("{}{}", cleared.empty() ? "" : ",", std::exchange(tries, 0));
}

// ---- the tutorial

// Follows the tutorial until it has nothing more to say.
Routine learn() {
  // Six looks in a row without a step to follow, half a second apart, so about three seconds of
  // silence end the tutorial. A single look could fall between two steps.
  constexpr int Quiet = 6;
  co_await finish(home);
  for (int quiet = 0; quiet < Quiet; co_await realSeconds(0.5f)) {
    const GuideData* step = GuideManager::Instance().GetCurGuide();
    Object* target = step ? GuideManager::Instance().GetGuideTarget(step->GuideTargetName) : nullptr;
    ButtonCtrl* button = target && target->active() ? target->below<ButtonCtrl>() : nullptr;
    // Zero implies that `button` isn't null, which the press below relies on. A target that is
    // missing or inactive counts as silence, so the loop also ends if a step can't be followed.
    quiet = button && GuideManager::Instance().IsGuideShowing() ? 0 : quiet + 1;
    if (quiet > 0) continue;
    button->onClick();
    // Gives the press time to take effect, including the start of a battle, before the state is
    // checked again.
    if (BattleManager::State() == BattleState::Outside) co_await realSeconds(1.5f);
    if (BattleManager::State() == BattleState::Outside) continue;
    const Purse before = purse();  // the last step begins a gold run
    co_await finish(fight);
    tellPaid("run", before, lasted);
  }
  co_await finish(home);
}

// ---- pages

ButtonCtrl* find(const UIBase& page, std::string_view name) {
  // The name may belong to the button or to its parent, since some buttons sit inside a named
  // item. Disabled buttons are skipped; this is how `take` notices that a reward has been
  // collected. Returns nullptr if nothing fits.
  for (ButtonCtrl* button : page.object().allBelow<ButtonCtrl>(false)) {
    const Object& at = button->object();
    if (button->isEnabled() && (at.name == name || at.parent()->name == name)) return button;
  }
  return nullptr;
}

// A chest is ready when its button is enabled and its "Light" is shown; both are needed.
ButtonCtrl* findChest(const UIBase& page) {
  for (TaskBoxCtrl* chest : page.object().allBelow<TaskBoxCtrl>(false)) {
    if (chest->Button->isEnabled() && chest->object().find("Light")->active()) return chest->Button.get();
  }
  return nullptr;
}

// Closes everything in front of a page. Takes the first choice of a gift.
Routine leaveFor(WindowID window) {
  // Looks again after each step, because closing one panel or answering it may bring up another.
  // It stops at the wanted page, or at the main screen if that page has gone.
  while (true) {
    co_await realSeconds(0.5f);
    const WindowID newest = panels().OpenWindowIds().back();
    if (newest == window || newest == WindowID::MainUIPanel) co_return;
    const UIBase& page = *panels().TryGetUI(newest);
    // These two panels ask for a confirmation, so they are answered, not just closed. If no
    // enabled "Confirm" is found, the panel is closed like any other.
    const bool isAsked = newest == WindowID::ShopEquipDetailPanel || newest == WindowID::MailContentPanel;
    ButtonCtrl* choice = isAsked ? find(page, "Confirm")
                         : newest == WindowID::SelectGiftPanel
                             ? page.object().find("Root/Card/Options")->below<ButtonCtrl>(false)
                             : nullptr;
    choice ? choice->onClick() : void(panels().CloseUI(newest));
  }
}

// Collects everything from buttons with this name and from chests, and closes the panels that this opens.
Routine take(WindowID window, std::string_view name) {
  // A press that doesn't use up its button would repeat forever, so the sixtieth ends the run.
  constexpr int Most = 60;
  for (int taken = 0;; ++taken) {
    if (taken == Most) fail("a page never stops giving");
    co_await realSeconds(0.5f);
    // Looked up anew each time, since the last press and the panels it opened may have closed the
    // page. Without a page there is nothing to take, and the routine ends quietly.
    const UIBase* page = panels().TryGetUI(window);
    ButtonCtrl* button = page ? find(*page, name) : nullptr;
    // Chests come after the named buttons, because collecting those may be what fills the chests.
    if (page && !button) button = findChest(*page);
    if (!button) co_return;
    button->onClick();
    // Waits for the answer first, so that the panels it opens are there for `leaveFor` to close.
    co_await finish(answers);
    co_await finish(leaveFor, window);
  }
}

Routine openGifts() {
  if (waitingBehind("Milestones") == 0) co_return;
  panels().OpenUI(WindowID::MissionBoxPanel);
  co_await finish(take, WindowID::MissionBoxPanel, "Get");
  panels().CloseUI(WindowID::MissionBoxPanel);
}

Routine harvest() {
  // The time is checked before openFeature, so the page isn't opened when there is too little to
  // collect.
  if (!HangUpManager::Instance().IsOverTwoHours() || !openFeature(SystemType::OfflineEarn)) co_return;
  co_await finish(take, WindowID::OfflineEarningsUIPanel, "Collect");
  panels().CloseUI(WindowID::OfflineEarningsUIPanel);
}

Routine harvestQuickly() {
  constexpr int Price = 15;
  if (!neighbours().isUnlocked(SystemType::QuickOfflineEarns) || !HangUpManager::Instance().HasQuickLeft()) co_return;
  // Checked once, before the panel opens. After that, `take` presses "Buy" for as long as the
  // button stays enabled.
  if (Currency::GetPower() < Price) co_return;
  const Purse before = purse();
  panels().OpenUI(WindowID::QuickEarningsUIPanel);
  co_await finish(take, WindowID::QuickEarningsUIPanel, "Buy");
  tellPaid("harvest", before);
  panels().CloseUI(WindowID::QuickEarningsUIPanel);
}

Routine doTasks() {
  const Purse before = purse();
  if (!openFeature(SystemType::Achievement)) co_return;
  co_await realSeconds(1);
  // Each tab is switched on and then emptied, chests included. The page is fetched again for each
  // tab, as `take` opens and closes panels in between.
  for (const char* tab : {"Daily", "Weekly", "Feats"}) {
    const UIBase* page = panels().TryGetUI(WindowID::GameAchievementPanel);
    for (ToggleCtrl* toggle : page->object().allBelow<ToggleCtrl>(false)) {
      if (toggle->object().name == tab) toggle->Toggle();
    }
    co_await finish(take, WindowID::GameAchievementPanel, "Take");
  }
  tellPaid("tasks", before);
  panels().CloseUI(WindowID::GameAchievementPanel);
}

Routine celebrateWeek() {
  if (!openFeature(SystemType::Carnival7Days)) co_return;
  co_await realSeconds(1);
  for (int day = 1; day <= 7; ++day) {
    const UIBase* page = panels().TryGetUI(WindowID::CarnivalPanel);
    // A day whose tab is disabled or missing isn't opened; `take` then looks at the day that is
    // still shown, which is already emptied.
    if (ButtonCtrl* tab = page ? find(*page, fmt::format("Day{}", day)) : nullptr) tab->onClick();
    co_await finish(take, WindowID::CarnivalPanel, "Take");
  }
  panels().CloseUI(WindowID::CarnivalPanel);
}

Routine readLetters() {
  if (waitingBehind("Mail") == 0) co_return;
  panels().OpenUI(WindowID::MailUIPanel);
  // Presses the letter in the first place again and again; `leaveFor` confirms the panel that it
  // opens.
  co_await finish(take, WindowID::MailUIPanel, "Item_(0)");
  panels().CloseUI(WindowID::MailUIPanel);
}

// ---- runs and trials

Routine runForGold() {
  if (waitingBehind("Daily") == 0 || !neighbours().isUnlocked(SystemType::DailyMission)) co_return;
  panels().OpenUI(WindowID::DailyMissionPanel);
  co_await realSeconds(1);
  ButtonCtrl* begin = find(*panels().TryGetUI(WindowID::DailyMissionPanel), "Play");
  // Something was waiting behind "Daily", so a missing or disabled button contradicts the game's
  // own mark and ends the run.
  if (!begin) fail("the gold run can't be started");
  const Purse before = purse();
  begin->onClick();
  co_await finish(fight);
  tellPaid("run", before, lasted);
}

Routine tryATrial() {
  if (!neighbours().isUnlocked(SystemType::Page_Challenge)) co_return;
  for (const ChallengeRow& trial : CsvAssistant::GetChallengeCsv().GetTable()) {
    const int id = trial.ChallengeID;
    // Picks the first trial in the table that is unlocked and not finished. The `break` below
    // limits this to one a day, so a lost trial is tried again the next evening.
    if (!Challenge::IsUnlock(id) || Challenge::IsFinished(id)) continue;
    const Purse before = purse();
    panels().OpenUI(WindowID::ChallengeInfoPanel, id);
    co_await realSeconds(1);
    find(*panels().TryGetUI(WindowID::ChallengeInfoPanel), "Begin")->onClick();
    co_await finish(fight);
    // The reward of a trial is a separate request. Its answer must arrive before tellPaid, or the
    // line would miss it.
    if (Challenge::IsFinished(id)) NetworkManager::RequestCollectChallengeMissionBox(id, {}, refused);
    co_await finish(answers);
    tellPaid("trial", before, lasted);
    break;
  }
}

// ---- growing

Routine shop() {
  constexpr int Parcel = 300;  // diamonds
  // Opens one box and passes the answer to the shop, so that the next pass of the loop sees the
  // keys and ads that remain.
  const auto open = [](ShopBoxType box, ShopCostType price) {
    NetworkManager::RequestShopOpenBox(
        box, price, [](const auto& answer) { ShopManager::Instance().UpdateBoxes(answer); }, refused);
  };
  const auto bought = [](const auto&) { ShopManager::Instance().RequestShopGetInfo(true); };
  // Makes one request in each pass and waits for its answer, because the conditions depend on what
  // the last one changed. Free offers come first, then ads and keys; diamonds are spent last. The
  // loop ends when no condition holds.
  while (neighbours().isUnlocked(SystemType::Page_Shop)) {
    const ShopManager& offers = ShopManager::Instance();
    if (offers.HasDailyStoreFreeReward()) {
      // Exactly one of the two flags is set: the reward is taken either as free or by an ad.
      const bool isFree = offers.DailyStore().m_diamondFree;
      NetworkManager::RequestShopDailyStoreBuyItemRequest(1, isFree, !isFree, bought, refused);
    } else if (offers.IsBuyCoinFree()) {
      NetworkManager::RequestShopBuyCoins(1, true, false, bought, refused);
    } else if (PlayerPrefsMgr::GetAdShowTimesLeft(AdsShowType::eDiamondToCoin) > 0) {
      NetworkManager::RequestShopBuyCoins(1, false, true, bought, refused);
    } else if (offers.IsBoxAdReady(ShopBoxType::eSmallBox)) {
      open(ShopBoxType::eSmallBox, ShopCostType::eAd);
    } else if (offers.IsBoxAdReady(ShopBoxType::eLargeBox)) {
      open(ShopBoxType::eLargeBox, ShopCostType::eAd);
    } else if (offers.HasSmallBoxKey()) {
      open(ShopBoxType::eSmallBox, ShopCostType::eKey);
    } else if (offers.HasLargeBoxKey()) {
      open(ShopBoxType::eLargeBox, ShopCostType::eKey);
    } else if (Currency::GetDiamond() >= Parcel) {
      open(ShopBoxType::eLargeBox, ShopCostType::eDiamond);
    } else {
      break;
    }
    co_await finish(answers);
  }
}

// A piece that can merge, followed by the pieces that it uses up; empty if there is none. Worn pieces go first. Neither
// they nor heirlooms of another kind are used up.
std::vector<uint64_t> nextMerge(const EquipManager& gear) {
  EquipManager::Pieces pieces = gear.GetWornEquips();
  std::ranges::copy(gear.GetEquipsUnWorn(EquipOrder::Quality), std::back_inserter(pieces));
  for (const EquipItemData* main : pieces) {
    if (!gear.CanMerge(*main)) continue;
    // The count includes the piece itself, since `rowIds` starts with it. With 3 places, two other
    // pieces are needed.
    const size_t places = EquipManager::BuildQualityCostTypeList(main->EquipId, main->GetQuality()).size();
    std::vector<uint64_t> rowIds{main->RowId};
    for (const EquipItemData& other : gear.all()) {
      // Pieces are of one kind if their ids agree without the last two digits: 1203 and 1207 are,
      // 1203 and 1303 aren't.
      const bool isHeirloom = other.GetRank() > 0 && other.EquipId / 100 != main->EquipId / 100;
      if (other.IsWorn() || isHeirloom || !EquipManager::CanEquipMergeAsRelated(*main, other)) continue;
      if (rowIds.size() < places) rowIds.push_back(other.RowId);
    }
    // An incomplete set is dropped, and the next piece gets its turn.
    if (rowIds.size() == places) return rowIds;
  }
  return {};
}

// Puts on a better piece. Takes the old one apart, and spends what its levels have cost on the new one.
bool changeClothes(EquipManager& gear) {
  // Quality decides, and rank only breaks ties: quality 4 with rank 0 beats quality 3 with rank 2.
  const auto worth = [](const EquipItemData& piece) { return std::pair(piece.GetQuality(), piece.GetRank()); };
  for (const EquipItemData* piece : gear.GetEquipsUnWorn(EquipOrder::Quality)) {
    const int position = piece->GetWearType() - 1;
    const EquipItemData* old = gear.TryGetWornEquip(position);
    // Equal pieces stay where they are. Otherwise two of them could be swapped forever, as
    // `growUp` repeats until nothing is left to do.
    if (old && worth(*old) >= worth(*piece)) continue;
    const uint64_t row = piece->RowId, oldRow = old ? old->RowId : 0;
    // The new piece is raised to the old one's level, as far as its maximum allows: from level 1,
    // with an old piece at 20 and a maximum of 15, that is 14 levels. The result may be negative,
    // which `upgrade` ignores.
    const int levels = old ? std::min(old->Level, piece->GetMaxLevel()) - piece->Level : 0;
    // Runs when the reset is answered, after this function has returned, so it keeps copies of
    // `row` and `levels`. It must wait for that answer, because the gold returned by the reset
    // pays for the new levels.
    const auto upgrade = [&gear, row, levels](const auto&) {
      if (levels > 0) gear.RequestUpgradeEquip(row, levels, {}, refused);
    };
    const bool isWorthIt = old && old->Level > 1;
    gear.WearEquipTo(position, std::string(piece->UniqueId));
    if (isWorthIt) gear.RequestEquipLevelReset(std::span(&oldRow, 1), upgrade, refused);
    return true;
  }
  return false;
}

// Does one thing that makes the hero stronger; false if there is none.
bool grow() {
  // The order matters: better pieces and merges come before levels, so that gold isn't put into
  // something about to be replaced. Each call does one thing, and the caller must wait for its
  // answer before calling again.
  EquipManager& gear = EquipManager::Instance();
  if (changeClothes(gear)) return true;
  if (gear.CanMergeAll()) {
    gear.RequestComposeEquipAll(gear.GetMergeAllRowIds(), {}, {}, refused);
    return true;
  }
  if (const std::vector<uint64_t> merge = nextMerge(gear); !merge.empty()) {
    gear.RequestComposeEquip(merge, {}, {}, refused);
    return true;
  }
  if (neighbours().isUnlocked(SystemType::Page_Talent) && TalentRules::HasUnlockable()) {
    // A big talent that can be bought is preferred to the ordinary ones.
    const bool isBig = std::ranges::any_of(
        TalentRules::Talents(), [](const TalentItemData& talent) { return talent.IsAdvanced() && talent.CanBuy(); });
    TalentRules::RequestTalentUnlock(isBig, {}, refused);
    return true;
  }
  const EquipItemData* next = nullptr;
  // Raises the piece with the lowest level, which keeps the levels even. Among equals the first
  // one wins: of 5, 3 and 3 it is the second piece.
  for (const EquipItemData* piece : gear.GetWornEquips()) {
    if (piece->CanLevelUp() && (!next || piece->Level < next->Level)) next = piece;
  }
  if (next) gear.RequestUpgradeEquip(next->RowId, 1, {}, refused);
  return next != nullptr;
}

int spent = 0;  // gold, today

Routine growUp() {
  const int before = Currency::GetGold();
  while (grow()) {
    co_await finish(answers);
  }
  // The net change, so gold returned by a reset is deducted: from 1000 down to 300 adds 700.
  // `sumUp` needs this to work out the day's income.
  spent += before - Currency::GetGold();
}

// Spends the remaining gold at today's stall.
Routine buyAtTheStall() {
  // Accepts offers for gold that aren't bought yet and cost no more than the gold at hand. Gold is
  // read at each check, so the limit shrinks with each purchase.
  const auto affordable = [](const auto& place) {
    const DailyStore& offer = place.second;
    return offer.priceType == int(DailyStorePriceType::eGold) && !offer.isBuy && offer.price <= Currency::GetGold();
  };
  const int before = Currency::GetGold();
  while (neighbours().isUnlocked(SystemType::Page_Shop_DailyStore)) {
    const auto& offers = ShopManager::Instance().DailyStore().DailyStoreDic;
    const auto offer = std::ranges::find_if(offers, affordable);
    if (offer == offers.end()) break;
    // Reloads the shop, so that the offer counts as bought in the next pass.
    const auto bought = [](const auto&) { ShopManager::Instance().RequestShopGetInfo(true); };
    NetworkManager::RequestShopDailyStoreBuyItemRequest(offer->first, false, false, bought, refused);
    co_await finish(answers);
  }
  spent += before - Currency::GetGold();
}

// ---- the day

int battlesADay = 4;

// Whole seconds, rounded down: 2.5 hours become "time +9000".
void letTimePass(double hours) { GameUtils::Develop::DoRequestTools(fmt::format("time +{}", int(hours * 3600)), {}); }

// The first wait lets the change of time arrive before the login, which then brings the state for
// the new hour.
Routine signIn() {
  co_await finish(answers);
  NetworkManager::Login();
  co_await finish(answers);
  co_await finish(home);
}
Routine rest() {
  // All rests of a day add up to 10 hours, whatever the number of battles, and `sleep` adds 14 to
  // make 24. The decimal point matters: 10 / 4 in integers would lose half an hour each time.
  letTimePass(10. / battlesADay);
  return signIn();
}
Routine sleep() {
  letTimePass(14);
  return signIn();
}

std::string newFeatures() {
  // Kept for the whole run, so a feature is listed only on the day it first appears. Locked ones
  // aren't inserted, as the check for them comes first.
  static std::set<int> known;
  std::string names;
  for (const FunctionCfgRow& row : CsvAssistant::GetFunctionCfgCsv().GetTable()) {
    const auto feature = SystemType(row.id);
    if (!neighbours().isUnlocked(feature) || !known.insert(row.id).second) continue;
    names += (names.empty() ? "" : ", ") + row.name;
    if (row.unlock_show == 1 && !SystemUnlock::Instance().IsServerUnlocked(feature)) names += " (not announced)";
  }
  return names;
}

double inTheEvening = 0, overnight = 0;  // strength, and by how many percent the morning has raised it

Routine getUp() {
  // `inTheEvening` is set by the first `sumUp`, and the first day skips this step, so the division
  // never meets its initial 0. From 2.0 to 2.1 gives 5 percent.
  overnight = 100 * (strength() / inTheEvening - 1);
  co_return;
}

void sumUp(int day) {
  // The column shows how many entries are not later than today: on day 4 that is 5 chapters.
  constexpr int planned[] = {1, 1, 2, 2, 4, 5, 7, 9, 11, 14, 16, 18};  // planned day for clearing each chapter
  const UserInfoData& user = VekGame::User()->UserInfo;
  int quality = 0, levels = 0;
  for (const EquipItemData* piece : EquipManager::Instance().GetWornEquips()) {
    quality += piece->GetQuality();
    levels += piece->Level;
  }
  constexpr int FirstLesson = 3, LastLesson = 8;  // lessons about pages
  std::string lessons;
  for (int group = FirstLesson; group <= LastLesson; ++group) {
    if (GuideManager::Instance().IsGuideOver(group)) lessons += std::to_string(group);
  }
  static int goldBefore = 0;
  // Gold held plus gold spent on growing and at the stall: from 200 in the last evening to 500
  // now, with 700 spent, makes 1000 earned. Both statics are renewed here, so this must run
  // exactly once a day.
  const int earned = user.Gold - std::exchange(goldBefore, user.Gold) + std::exchange(spent, 0);
  const double now = strength(), before = std::exchange(inTheEvening, now);
  const double grown = before > 0 ? 100 * (now / before - 1) : 0;
  log(Severity::Plain, fmt::format("paid by everything 0 {} 0 0 0", earned));
  std::string lit;
  // Marks that are still lit in the evening show what the player has left uncollected.
  for (const RedDot& dot : redDots) {
    if (dot.count() > 0) lit += " " + std::string(dot.on);
  }
  // Writing the line also changes state: `cleared` is emptied and newFeatures remembers what it
  // lists. At least 1 is used as the income, so a day without any doesn't divide by zero.
  log(Severity::Plain,
      fmt::format("day {:>2}{:>9}{:>9}{:>8}{:>8}{:>8}{:>7}{:>5.0f} %{:>9}{:>9}{:>8}{:>7}{:>9.2f}{:>6.0f} %{:>6.1f} "
                  "%{:>8}  {}{}",
                  day, VekGame::User()->MissionInfo.GetCurChapter() - 1,
                  std::ranges::count_if(planned, [=](int one) { return one <= day; }),
                  cleared.empty() ? "-" : std::exchange(cleared, ""), fmt::format("{}/{}", won, fought), user.Level,
                  user.Gold, 100. * user.Gold / std::max(earned, 1), purse().patterns, user.Diamond, quality, levels,
                  now, grown, overnight, lessons, newFeatures(), lit.empty() ? "" : "  [still marked:" + lit + "]"));
  fought = won = 0;
}

// An exception in a step is only logged, so this also ends the run.
std::string failure;
// Keeps the first exception, as later ones may only follow from it. `live` looks at it after each
// step.
void hear(Severity severity, const std::string& line) {
  if (severity == Severity::Exception && failure.empty()) failure = line;
}

Routine live(int days, int battles) {
  // Rewards are collected before anything is spent. The stall gets the gold that growing leaves
  // over, and the second round of shop and growUp uses what was bought there.
  const std::vector<Routine (*)()> pages{openGifts,   learn, harvest, harvestQuickly, doTasks, celebrateWeek,
                                         readLetters, shop,  growUp,  buyAtTheStall,  shop,    growUp};
  std::vector<Routine (*)()> steps = pages;
  // Comes after the morning's pages and before the first battle, so it measures what they alone
  // have added.
  steps.push_back(getUp);
  battlesADay = battles;
  // The index of the first battle. With 4 battles this is 13 of 81 steps: 12 pages and getUp, then
  // 15 steps for each battle, then 8 for the evening.
  const size_t morning = steps.size();
  for (int i = 0; i < battles; ++i) {
    steps.insert(steps.end(), {fightInChapter, learn});
    steps.insert(steps.end(), pages.begin(), pages.end());
    steps.push_back(rest);
  }
  steps.insert(steps.end(), {harvest, runForGold, tryATrial, shop, growUp, doTasks, celebrateWeek, belongings});
  onLog += Delegate<Severity, std::string>::to<&hear>();
  GameUtils::Develop::DoRequestTools(fmt::format("seed {}", started().seed), {});
  GameUtils::Develop::DoRequestTools(fmt::format("mail {},500", int(Constant::ItemGoldId)), {});
  // The widths of these headings belong to the format string in `sumUp`; change both together.
  log(Severity::Plain,
      "       cleared  planned   tries     won   level   gold   idle patterns diamonds quality levels strength  growth "
      "morning lessons  opened");
  for (int day = 1; day <= days; ++day) {
    for (size_t i = day == 1 ? morning : 0; i < steps.size(); ++i) {  // the first battle starts by itself
      co_await finish(steps[i]);
      // Stops before the next step can build on one that broke off halfway.
      if (!failure.empty()) fail(failure);
    }
    // Before `sleep`, whose new day would change the figures and marks.
    sumUp(day);
    co_await finish(sleep);
  }
}

Routine beginner() {
  battleNeighbours().openBuyRebornDialog = {};  // declines to revive
  // Called when a battle needs a view. The caller owns the result, and `player` follows the latest
  // one.
  battleNeighbours().view = [] {
    auto seen = std::make_unique<Player>();
    player = seen.get();
    return seen;
  };
  co_return;
}

AT_START(word("days", live) && word("beginner", beginner));

}  // namespace
}  // namespace game
