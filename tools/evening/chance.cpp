// A simulated player who acts at random, on a day on which everything goes wrong. The same seed repeats the same run.
//
//   chance 150   taps, drags, goes back, turns away; the network comes and goes; answers are late, lost or refused
//   free         everything works again; the player must get home by touch alone, into a battle, and home again
//   die          kills the game at once; its exit code is 9
//
// After each of the first two, an error in the log ends the run, unless the network explains it.
#include <unistd.h>

#include <algorithm>

#include "engine/app/frame.h"
#include "engine/app/input.h"
#include "engine/app/run.h"
#include "engine/app/script.h"
#include "engine/base/log.h"
#include "engine/net/request.h"
#include "engine/ui/controls.h"
#include "engine/ui/showing.h"
#include "game/battle/core/battle_manager.h"
#include "game/battle/core/player_state.h"
#include "game/battle/skills/choice_queue.h"
#include "game/localisation/language_manager.h"
#include "game/net/account.h"
#include "game/net/http_net_manager.h"
#include "game/net/network_manager.h"
#include "game/panels/ui_manager.h"
#include "game/panels/widgets/button_ctrl.h"
#include "game/tables/constants.h"
#include "game/tables/drop.h"
#include "tools/evening/evening.h"

namespace game {

namespace {

// ---- the log

std::string firstFault;

// Errors that a bad network causes: requests without an answer or with an ordered one, gifts taken twice, gold and
// patterns spent before the answer told of them, and tutorial steps that wait for a missing button. Also errors that
// hasty taps cause: a second tap while a panel opens.
constexpr std::string_view expected[] = {"NetworkManager ==",
                                         "Network ==",
                                         "HttpNetManager.",
                                         "QuorvelMail ==",
                                         "RequestCloudConfig ==",
                                         "StartLoading Login",
                                         " 999",
                                         ":999",
                                         ":102",
                                         ":104",
                                         ":107",
                                         ":108",
                                         ":110",
                                         "ReceiveChapterBox",
                                         "GetMailReward. code:4 ",
                                         "RequestShopBuyCoins == Error:1",
                                         "RequestShopOpenBox == Error:1",
                                         " ui open.",
                                         " is put on hold"};

void hear(Severity severity, const std::string& line) {
  const auto isIn = [&](std::string_view part) { return line.find(part) != line.npos; };
  if (severity >= Severity::Error && firstFault.empty() && std::ranges::none_of(expected, isIn)) firstFault = line;
}
void listen() {
  const auto ear = Delegate<Severity, std::string>::to<&hear>();
  onLog -= ear;
  onLog += ear;
}

void needQuietLog() {
  if (!firstFault.empty()) fail("the log has an error: " + std::exchange(firstFault, {}));
}

// ---- touches

vec2 centre(const Object& object) {
  const auto corners = object.rect()->corners();
  return toScreen(vec2(corners[0] + corners[2]) * 0.5f);
}

bool isInside(const Object* at, const Object& whole) {
  while (at && at != &whole) at = at->parent();
  return at != nullptr;
}

bool isTouchable(const Object& object) { return object.active() && isInside(hit(centre(object)), object); }

std::vector<Object*> touchable() {  // buttons, front ones first
  std::vector<Object*> found;
  for (size_t i = showing().items.size(); i-- > 0;) {
    Object* at = &showing().items[i].component->object();
    while (at && !at->get<ButtonCtrl>() && !at->get<Button>()) at = at->parent();
    if (at && at->name == "Developers") continue;  // opens the developers' panel
    if (at && std::ranges::find(found, at) == found.end() && isTouchable(*at)) found.push_back(at);
  }
  return found;
}

void feed(PointerEvent::Kind kind, vec2 at) { feedPointer({kind, ScriptedPointer, at}); }

Routine touch(vec2 from, vec2 to) {
  constexpr int Frames = 12;
  feed(PointerEvent::Kind::Down, from);
  for (int i = 1; i <= Frames && from != to; ++i) {
    co_await nextFrame();
    feed(PointerEvent::Kind::Move, glm::mix(from, to, float(i) / Frames));
  }
  co_await frames(2);
  feed(PointerEvent::Kind::Up, to);
}

vec2 anywhere() { return vec2(dice().range(0, 1), dice().range(0, 1)) * screenSize(); }

Routine tapSomething() {
  const std::vector<Object*> buttons = touchable();
  const vec2 at = buttons.empty() ? anywhere() : centre(*buttons[size_t(dice().pick(0, int(buttons.size())))]);
  return touch(at, at);
}

Routine goBack() {
  feedKey(keys::Back, true);
  co_await nextFrame();
  feedKey(keys::Back, false);
  if (BattleManager::State() == BattleState::Outside) co_await realSeconds(1.6f);  // a second press would quit
}

// ---- faults

void hurryBattle() {
  constexpr int Present = 151;
  Battle* battle = BattleManager::Current();
  if (BattleManager::State() != BattleState::InGame || battle->player->IsDead()) return;
  switch (dice().pick(0, 4)) {
    case 0:
      return battle->GameOver(true, false);
    case 1:
      return battle->player->TakeDamage(1'000'000, 0, DamageSource::Collision);
    case 2:
      return battle->choices->QueueLottery(*CsvAssistant::GetBattleItemCsv().GetRowByKey(Present));
    default:
      return battle->choices->QueueStartSkillChoices(dice().pick(1, 3));
  }
}

void troubleServer() {
  static constexpr const char* orders[] = {"next any drop-before", "next any drop-after-commit", "next any code 104",
                                           "next any short"};
  if (NetworkManager::IsLogin()) GameUtils::Develop::DoRequestTools(orders[dice().pick(0, std::size(orders))]);
}

void troublePlayer() {
  const auto& languages = LanguageManager::SupportedLanguages();
  switch (dice().pick(0, 7)) {
    case 0:
      return setOnline(false);
    case 1:
      return setOnline(true);
    case 2:
      return setLateness(dice().range(0, 3));
    case 3:
      return troubleServer();
    case 4:
      return LanguageManager::Instance().SetLanguage(languages[size_t(dice().pick(0, int(languages.size())))].type);
    case 5:
      setBackground(true);
      return setBackground(false);
    default:
      return hurryBattle();
  }
}

Routine act() {
  const int what = dice().pick(0, 100);
  if (what < 60) return tapSomething();
  if (what < 70) return touch(anywhere(), anywhere());
  if (what < 80) return goBack();
  if (what < 90) troublePlayer();
  return tapSomething();
}

Routine playByChance(int acts) {
  listen();
  for (int i = 0; i < acts; ++i) {
    co_await finish(act);
    co_await realSeconds(dice().pick(0, 3) ? dice().range(0, 0.5f) : dice().range(0, 4));
    needQuietLog();
  }
}

// ---- getting home

std::string whatIsOpen() {
  std::string names;
  for (const WindowID id : UIManager::Instance().OpenWindowIds()) names += " " + std::string(nameOf(id));
  for (const WindowID id : {WindowID::Mask, WindowID::NetDoing, WindowID::TransitionUI, WindowID::GuideUIPanel}) {
    if (UIManager::Instance().TryGetUI(id)) names += " " + std::string(nameOf(id));
  }
  return names + ", and " + std::to_string(touchable().size()) + " buttons";
}

bool canStart() {
  const Object* start = startButton();
  return BattleManager::State() == BattleState::Outside && start && isTouchable(*start);
}

Routine tryToLeave() {  // from any screen
  const std::vector<WindowID>& open = UIManager::Instance().OpenWindowIds();
  const bool isAtHome = !open.empty() && open.back() == WindowID::MainUIPanel;
  return !isAtHome && dice().pick(0, 3) == 0 ? goBack() : tapSomething();
}

Routine getHome() {
  constexpr int Patience = 500, Sure = 6;  // acts
  for (int i = 0, quiet = 0; quiet < Sure; ++i) {
    if (i == Patience) fail("the player can't get home from" + whatIsOpen());
    quiet = canStart() ? quiet + 1 : 0;
    if (quiet == 0) co_await finish(tryToLeave);
    co_await realSeconds(0.3f);
  }
}

Routine fightOn() {
  const UIManager& panels = UIManager::Instance();
  if (canStart()) return touch(centre(*startButton()), centre(*startButton()));
  const bool isFighting = BattleManager::State() == BattleState::InGame;
  if (isFighting && panels.OpenWindowIds().back() == WindowID::InGameBattle) return touch(anywhere(), anywhere());
  const bool isLeaving = panels.TryGetUI(WindowID::InGamePause) || panels.TryGetUI(WindowID::PopCommon);
  return isFighting && isLeaving ? goBack() : tapSomething();
}

Routine fightForAMoment() {
  constexpr int Patience = 200, Sparks = 30;  // `Sparks` covers a battle; the gift may get lost
  constexpr float Moment = 3;
  for (int i = 0; BattleManager::State() != BattleState::InGame || BattleManager::Current()->time() < Moment; ++i) {
    if (i == Patience) fail("no battle goes on in" + whatIsOpen());
    if (canStart()) GameUtils::Develop::DoRequestChangeResource(Sparks, Constant::ItemVitalityId);
    co_await finish(fightOn);
    co_await realSeconds(0.5f);
  }
}

// Continues until game and server agree. Some answers may still have an ordered fault.
Routine settle() {
  HttpNetManager& net = HttpNetManager::Instance();
  const auto idle = [&] { return net.IsIdle(); };
  for (bool isDone = false; !isDone;) {
    co_await until(idle);
    NetworkManager::Login({.loggedIn = [&](const auto&) { isDone = true; }});
    co_await until(idle);
  }
  while (net.TrySyncAllCache()) co_await until(idle);
}

Routine free() {
  listen();
  setOnline(true);
  setLateness(0);
  co_await finish(getHome);
  needQuietLog();  // reports what has ended getHome()
  co_await realSeconds(1);
  co_await finish(fightForAMoment);
  needQuietLog();
  co_await finish(getHome);
  co_await finish(settle);
  needQuietLog();
}

Routine die() {
  ::_exit(9);
  co_return;
}

AT_START(word("chance", playByChance) && word("free", free) && word("die", die));

}  // namespace
}  // namespace game
