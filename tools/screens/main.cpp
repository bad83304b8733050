// Plays the game by script to take pictures of it: tools/screens/take runs it once for each screen size and language.
//
// Besides the words that all scripts know (engine/app/script.h):
//
//   home           waits for the main screen, and closes everything in front of it
//   tab 1          opens another page of it
//   loading 64     the loading screen at 64 %; "loading consent" has the first start's question, "loading done" ends it
//   pop question   a pop-up with data; `pops` below lists them. Those that players can't reach yet are samples
//                  (game/ui/features/developer/samples.cpp)
//   wear           puts on all gear, and upgrades the weapon
//   listen PIPE    from now on reads lines from there. Between lines the game stands still, so that you can look at a
//                  picture before each move. Prints "listening" when it is ready for the next lines
#include <cstdio>
#include <exception>
#include <fstream>
#include <map>
#include <stdexcept>

#include "engine/app/frame.h"
#include "engine/app/options.h"
#include "engine/app/script.h"
#include "engine/base/log.h"
#include "engine/base/settings.h"
#include "engine/scene/object.h"
#include "game/battle/core/battle_manager.h"
#include "game/data/equipment/equip_manager.h"
#include "game/data/neighbours.h"
#include "game/features/adverts/ad_network.h"
#include "game/features/battles/game_mode_data.h"
#include "game/features/mail/quorvel_mail_manager.h"
#include "game/features/shop/limit_gifts.h"
#include "game/features/shop/login_activities.h"
#include "game/flow/main_object.h"
#include "game/framework/times.h"
#include "game/localisation/language_manager.h"
#include "game/panels/show_tips.h"
#include "game/panels/ui_manager.h"
#include "game/resources/ui_resource_creator.h"
#include "game/ui/battle/buy_reborn_dialog_ctrl.h"
#include "game/ui/features/rewards/gift_data.h"
#include "game/ui/features/rewards/open_reward_box.h"
#include "game/ui/loading/loading_panel.h"
#include "game/ui/main/main_ui_panel.h"

namespace game {

namespace {

UIManager& panels() { return UIManager::Instance(); }
void open(WindowID window, PanelData data = {}) { panels().OpenUI(window, std::move(data)); }

// Leaves a battle if one is running, then closes one window per frame, the last in the list first,
// until the main screen has been alone for 1.5 s on end. A single look isn't enough, since another
// window may open a moment later. All times are real time.
Routine home() {
  constexpr float Quiet = 1.5f, Patience = 30;  // seconds
  if (BattleManager::State() != BattleState::Outside) GameModeData::LeaveBattle();
  // `start` stays fixed for the 30 s limit, while `since` moves on with each disturbance. If the
  // last pop-up is closed after 1 s, the routine ends at about 2.5 s.
  const double start = now().realTime;
  for (double since = start; now().realTime - since < Quiet; co_await nextFrame()) {
    // Without this limit, a window that comes back after each closing would keep the loop going
    // forever.
    if (now().realTime - start > Patience) throw std::runtime_error("the main screen does not come");
    const bool isHome = panels().TryGetUI(WindowID::MainUIPanel) != nullptr;
    // The window list is read only once the main screen exists, so back() has something to return.
    const WindowID last = isHome ? panels().OpenWindowIds().back() : WindowID::Invalid;
    // Leaves `since` alone, so the quiet time goes on growing. The loop still waits for the next
    // frame.
    if (last == WindowID::MainUIPanel) continue;
    if (isHome) panels().CloseUI(last);
    // Reached after closing a window and also while the main screen isn't there yet: both start
    // the quiet time again.
    since = now().realTime;
  }
}

// The main screen must be open already, because the panel is used without a check. Run `home`
// first.
Routine tab(int index) {
  panels().TryGetUI<MainUIPanel>(WindowID::MainUIPanel)->GoToTab(index);
  co_return;
}

// Any word other than "done" and "consent" is taken as the percentage.
Routine loading(std::string how) {
  ApplicationLifecycleLoadingPanel& screen = *ApplicationLifecycleLoadingPanel::Instance;
  if (how == "done") {
    screen.Hide();
  } else if (how == "consent") {
    // Adds a new copy of the question at each call and doesn't call Show() itself.
    UIResourceCreator::Instantiate("UI/Loading/Consent", &screen.object());
  } else {
    screen.Show();
    screen.SetLoadContent(StartLoadingStep::eDownloadResources);
    screen.SetLoadingPercent(0, true);
    // Parsed last: a word that isn't a number throws here, with the screen already shown and set
    // to 0.
    screen.SetLoadingPercent(std::stoi(how));
  }
  co_return;
}

// Runs lines from a named pipe until the game ends. A failing line is logged and the next one is
// read, so a typing error doesn't cost the whole session.
Routine listen(std::string pipe) {
  for (;;) {
    log(Severity::Plain, "listening");
    // Opening a named pipe blocks until somebody opens it for writing, and getline blocks until a
    // line arrives. Both hold up the whole game, which is why it stands still between moves. An
    // ordinary file would be read again from its start in each round.
    std::ifstream lines(pipe);
    for (std::string line; std::getline(lines, line);) {
      // Declared outside the `try` and before the routine, so that it outlives the routine that
      // writes to it.
      std::exception_ptr failure;
      try {
        Routine act = readLine(line)();
        // An exception inside a started routine doesn't reach this one by itself. It is left in
        // `failure` and thrown again below. This must be set before start(), which takes the
        // routine over and may run it at once.
        act.body.promise().failure = &failure;
        const Run acting = engine::start(std::move(act));
        // Frames go on while the line is being carried out; only then is the next one read.
        co_await done(acting);
        if (failure) std::rethrow_exception(failure);
      } catch (const std::exception& why) {
        // Also catches what readLine() throws for a line that it can't read.
        log(Severity::Plain, why.what());
      }
    }
    co_await nextFrame();  // "quit" must end here, or this would read lines that are meant for the next start
  }
}

const std::vector<DropItemData> gains{{1, 60}, {2, 20400}, {4, 5},       {1101, 3},
                                      {3, 4},  {7, 2},     {3060104, 1}, {3010610, 1}};

const std::vector<DropItemData> pieces{{3040404, 1}, {3010502, 1}, {3020603, 1}, {3030402, 1}, {3050403, 1},
                                       {3060502, 1}, {3010402, 1}, {3040602, 1}, {3020402, 1}, {3030503, 1}};

// Makes a sample letter that expires in `days` days. It counts as sent so that its whole life is
// 30 days, but at least one day ago: 29 gives yesterday, 12 gives 18 days ago, and 1200 gives
// yesterday again.
MailData letter(const char* title, int days, std::vector<MailReward> rewards, bool isRead) {
  const auto date = [](int64_t time) { return Utils::NormalizeTimestamp0(time) + "T00:00:00Z"; };
  const int64_t now = Utils::GetLocalTime(), day = 86400;
  // The order of the fields matters: they are evaluated from top to bottom, so mailType looks at
  // `rewards` before they are moved away.
  return {.effectiveAt = date(now - std::max(30 - days, 1) * day),
          .expireAt = date(now + days * day),
          .mailContent = "You kept the lantern lit while we slept. Here is something for the next night.",
          .mailTitle = title,
          .mailType = rewards.empty() ? QuorvelMailManager::eNormalMail : QuorvelMailManager::eRewardMail,
          .rewards = std::move(rewards),
          .readed = isRead,
          .mailTitleSliced = title};
}

// Plain function pointers, so the entries can't capture anything and use only globals and
// managers. They run when `pop` asks for them, not when the map is built. "gear" and "breakdown"
// show the first worn piece, so something must be worn: run `wear` before them.
const std::map<std::string, void (*)()> pops{
    {"letters",
     [] {
       // Replaces the player's list, so that the picture has just these four: read and unread,
       // with and without rewards, and with near and far expiry.
       QuorvelMailManager::Instance().mailList = {
           letter("From the gardeners", 29, {{"2", 500}}, false), letter("The gate is mended", 12, {}, false),
           letter("A parcel for you", 1, {{"1", 60}}, true), letter("Lost: one mitten", 1200, {}, true)};
       open(WindowID::MailUIPanel);
     }},
    {"letter",
     [] {
       open(WindowID::MailContentPanel,
            letter("From the gardeners", 29, {{"1", 60}, {"2", 20400}, {"1101", 3}, {"3010104", 1}, {"3", 4}}, false));
     }},
    {"repairs",
     [] {
       open(WindowID::NotificationBoard,
            NotificationBoardData{NotificationKind::eServerOff, std::to_string(Utils::GetLocalTime())});
     }},
    {"version", [] { open(WindowID::NotificationBoard, NotificationBoardData{NotificationKind::eRecommendUpdate}); }},
    {"heirlooms",
     [] {
       const int64_t now = Utils::GetLocalTime(), week = 7 * 86400;
       // Replaces all activities with a single one that starts now and lasts a week, 604800 s. It
       // is set before the panel opens, so that the panel finds it.
       TimeLimitEquipBoxManager::Instance().activities = {
           {1, now, now + week, "UI/LoginActivity/LoginActivity_TimeLimitSEquipUpBox"}};
       open(WindowID::LoginActivityPanel);
     }},
    {"question",
     [] {
       panels().ShowPopCommon(
           {.Title = say("DiamondNotEnough_Title"), .Content = say("DiamondNotEnough_Content"), .TwoButtons = true});
     }},
    {"resume",
     [] {
       panels().ShowPopCommon({.Title = say("Tips_Title"),
                               .Content = say("Tips_ResumeGame"),
                               .ShowCloseButton = false,
                               .TwoButtons = true});
     }},
    {"offer",
     [] {
       panels().ShowPopCommon({.Title = say("Tips_Title"), .Item = DropItemData{3010610, 1}, .Cost = 900});
     }},
    {"rewards", [] { panels().ShowRewards({.Rewards = gains}); }},
    {"level", [] { open(WindowID::ExpLevelUpUIPanel, 12); }},
    {"feature", [] { open(WindowID::SystemUnlockUIPanel, SystemType::Page_Equip); }},
    {"sparks", [] { open(WindowID::PowerBuyPanel, PowerBuyPanelData{PowerBuyOpenType::eNotEnough}); }},
    {"busy", [] { open(WindowID::NetDoing, NetDoingType::netdoing_sync); }},
    {"gear", [] { open(WindowID::EquipInfoUIPanel, *EquipManager::Instance().GetWornEquips().front()); }},
    {"breakdown", [] { open(WindowID::EquipBreakDownDialog, *EquipManager::Instance().GetWornEquips().front()); }},
    {"piece",
     [] {
       open(WindowID::ShopEquipDetailPanel,
            ShopEquipDetailArgs{3010204, ShopEquipDetailMode::BuyEquip, {}, [] {}, CurrencyType::Diamond, 900});
     }},
    {"featured", [] { open(WindowID::ShopBoxEquipDetailsPanel, 4); }},
    {"chest",
     [] {
       open(WindowID::ChapterBoxInfo, ChapterBoxInfoArg{{{1, 10}, {1101, 1}, {1102, 1}}, vec3(200, 900, 0)});
     }},
    {"trial", [] { open(WindowID::ChallengeInfoPanel, 101); }},
    {"box",
     [] {
       open(WindowID::OpenRewardBoxPanel, OpenBoxData{OpenBoxKind::eLargeBox, pieces});
     }},
    {"rates", [] { open(WindowID::UpBoxRatePanel, 2); }},
    {"choice", [] { open(WindowID::SelectGiftPanel, SelectGiftData{.GiftId = 2101, .OnSelect = [](int) {}}); }},
    {"needed", [] { panels().ShowMaterialNeeded({}, 1250, {2}); }},
    {"hours",
     [] {
       // The trigger is raised first, and the panel is then opened for that same trigger.
       LimitGiftManager::Instance().DispatchTriggerEvent(LimitGiftTrigger::eUserLevel, 1, 10);
       LimitGiftManager::Instance().TryShowLimitGift();
       open(WindowID::LimitGiftPackagePanel, LimitGiftTrigger::eUserLevel);
     }},
    {"revive", [] { open(WindowID::BuyRebornDialog, BuyRebornDialogData{}); }},
    {"advert", [] { showPoster()([](bool) {}); }},
    {"tip", [] { GameUtils::Tips::Show(ETips::Tips_NetError); }},
};

// Ends as soon as the window has been asked for. A script that wants a picture of the finished
// window has to wait by itself.
Routine pop(std::string name) {
  const auto known = pops.find(name);
  if (known == pops.end()) throw std::runtime_error("there is no pop-up " + name);
  known->second();
  co_return;
}

// Fills the free places in the order of the player's gear, so the first fitting piece gets a
// place, not the best.
Routine wear() {
  EquipManager& gear = EquipManager::Instance();
  std::vector<std::string> pieces;
  // Collects the ids first and looks each piece up again below, so that the loop doesn't depend on
  // references staying valid while gear is put on.
  for (const EquipItemData& piece : gear.all()) pieces.emplace_back(piece.UniqueId);
  for (const std::string& id : pieces) {
    const EquipItemData& piece = *gear.TryGetEquip(id);
    // A negative WearPos means that the piece isn't worn. Pieces already worn, and those without a
    // free place, end up with a negative `place` and are skipped.
    const int place = piece.WearPos < 0 ? gear.TryGetEmptyWearPos(piece.GetWearType()) : -1;
    if (place >= 0) gear.WearEquipTo(place, id);
  }
  // The next line takes the first worn piece, so there must be one.
  if (gear.GetWornEquips().empty()) throw std::runtime_error("there is no gear to wear");
  // Upgrades whichever piece is listed first. The callback ignores the result, so a refused
  // upgrade goes unnoticed here.
  gear.RequestUpgradeEquip(gear.GetWornEquips().front()->RowId, 6, {}, [](int) {});
  co_return;
}

// Because of the &&, a word that returned false would keep those after it from being added.
AT_START(word("home", home) && word("tab", tab) && word("loading", loading) && word("pop", pop) && word("wear", wear) &&
         word("listen", listen));

// Passes the language from main() to begin(), which the engine calls without arguments.
std::string language;

// The language is set before Main is created, so that the game starts with it. A code that isn't
// supported changes nothing, and the earlier setting stays.
void begin() {
  for (const LanguageInfo& one : LanguageManager::SupportedLanguages()) {
    if (one.code == language) engine::settings().set("language", int(one.type));
  }
  engine::create("Main").add<Main>();
}

}  // namespace
}  // namespace game

int main(int count, char** words) try {
  std::vector<std::string> options(words + 1, words + count);
  // Removes the engine's own options from the list, so that only the language should remain.
  engine::Start start = engine::takeOptions(options);
  // Set after the options are read, so that none of them can undo it.
  start.headless = true;
  if (options.size() != 1) throw std::invalid_argument("which language?");
  game::language = options[0];
  return engine::run(start, engine::Delegate<>::to<&game::begin>());
} catch (const std::exception& wrong) {
  std::fprintf(stderr, "%s\n", wrong.what());
  return 2;
}
