// The bar above all pages: the player's level, power, gold and diamonds. Rewards fly here, and the counters follow.
#include "engine/app/frame.h"
#include "game/data/rules/items.h"
#include "game/data/server_clock.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/battles/game_mode_data.h"
#include "game/features/shop/store.h"
#include "game/framework/format.h"
#include "game/framework/numbers.h"
#include "game/panels/ui_base.h"
#include "game/panels/ui_manager.h"
#include "game/panels/ui_neighbours.h"
#include "game/panels/widgets/button_ctrl.h"
#include "game/panels/widgets/currency_level_ctrl.h"
#include "game/resources/game_resources_mgr.h"
#include "game/resources/ui_node_root.h"
#include "game/ui/main/feature_places.h"
#include "game/ui/main/main_page.h"
#include "game/ui/main/power_buy.h"

namespace game {

namespace {

// In seconds of real time. It stays below one second so that, at normal frame rates, no second of
// the countdown is skipped.
constexpr float ClockInterval = 0.8f;

// Subscribed in OnShow and handled in OnEvent. An event needs both an entry here and a case there:
// without the entry it is not heard, and without the case it is dropped silently.
constexpr int heardByBars[] = {EventType::PUB_TIMESTAMP_UPDATEUI,
                               EventType::CurrencyUpdate,
                               EventType::Main_Currency_SetGold,
                               EventType::Main_Currency_SetDiamond,
                               EventType::Main_Currency_SetVitality,
                               EventType::Main_Currency_SetExp,
                               EventType::Main_Currency_SetTalentStone,
                               EventType::Main_Currency_UpdateKeyAndTime,
                               EventType::Main_Currency_FlyOneEnd,
                               EventType::Main_Currency_FlyAllEnd,
                               EventType::CurrencyShowType,
                               EventType::Currency_ConsumeVitality,
                               EventType::UIShopPageUnlock};

UserInfoData& user() { return VekGame::User()->UserInfo; }

void greet(Ref<Object> counter) {  // a piece has arrived
  constexpr int Spark = 3200001;
  constexpr float SparkTime = 3;
  // CounterOf gives null for items that have no counter in the bar; their pieces land without a
  // greeting.
  if (!counter) return;
  if (Object* spark = GameResourcesMgr::Instance().PullEffectLife(Spark, SparkTime)) {
    spark->setParent(&UINodeRoot::Instance().GetCoinFlyRoot());
    spark->setPosition(counter->worldPosition());
  }
  // Pieces can land faster than the 0.16 seconds one pulse takes. The running pulse is stopped and
  // the size reset, so that the next one starts from full size and two tweens don't pull at the
  // same scale.
  killTweens(counter);
  counter->setScale(vec3(1));
  sequence().append(scaleTo(counter, 1.25f, 0.06f)).append(scaleTo(counter, 1, 0.1f)).real().target(counter);
}

class UICurrency : public UIBase {
 public:
  static void describe(Fields<UICurrency>& f) {
    f.also<UIBase>().need(FIELDS(UICurrency, Button_Power, Button_Gold, Button_Diamond, Button_TalentStone, mLevelCtrl,
                                 mProgressCtrl, Image_Power, Image_Gold, Image_Diamond, Text_Gold, Text_Diamond,
                                 Text_TalentStone, Text_Time, TextVitCost, VitCostAnimator));
  }
  void OnInit() override {
    // The cost label stays hidden until Currency_ConsumeVitality plays "Show".
    VitCostAnimator->play("Hide");
    Button_Power->onClick = Delegate<>::with(this, [] {
      if (!uiNeighbours().isInBattle()) PowerBuyUICtrl::Offer();
    });
    Button_Gold->onClick =
        Delegate<>::with(this, [this] { GoToShop(std::string(Const::Shop::String_ShopDiamondToCoinPanel)); });
    Button_Diamond->onClick =
        Delegate<>::with(this, [this] { GoToShop(std::string(Const::Shop::String_ShopPurchaseDiamondPanel)); });
  }
  void OnShow() override {
    for (const int event : heardByBars) {
      hearWhileOpen(event, EventDelegate::to<&UICurrency::OnEvent>(this));
    }
    // ShowTime runs below anyway, so the next redraw is due a full interval later.
    timer_ = 0;
    OpenShopButtons();
    RefreshAll();
    ShowTime();
    // The bar hears this itself, so the subscriptions above must come first. The 0 brings back the
    // power button and hides the talent stones, whatever was on display before.
    EventManager::Dispatcher().PushEvent(EventType::CurrencyShowType, 0);
  }
  // Stops a bar that is still filling, as RefreshAll does too.
  void OnClose() override { mLevelCtrl->OnClose(); }
  void OnUpdate() override {
    timer_ += now().realDt;
    if (timer_ < ClockInterval) return;
    // What exceeds the interval is dropped, not carried over: with frames of 0.5 seconds, a redraw
    // comes every 1.0 seconds.
    timer_ = 0;
    ShowTime();
  }
  Object* CounterOf(int itemId) const {  // the currency's icon; null if it has no counter here
    switch (itemId) {
      case Constant::ItemDiamondId:
        return &Image_Diamond->object();
      case Constant::ItemGoldId:
        return &Image_Gold->object();
      case Constant::ItemVitalityId:
        return &Image_Power->object();
      case Constant::ItemExpId:
        return &mLevelCtrl->object();
      default:
        return nullptr;
    }
  }

 private:
  // Without anything to open, these buttons are only counters.
  void OpenShopButtons() {
    const auto leads = [](ButtonCtrl& button, bool somewhere) {
      button.setEnabled(somewhere);
      // The plus sign is optional; a button without such a child is only enabled or disabled.
      if (Object* plus = button.object().find("Plus")) plus->setActive(somewhere);
    };
    // Checked on each opening and again on UIShopPageUnlock, since the shop can open while the bar
    // is on display.
    const bool isShopOpen = mainTabs[int(MainPageIndex::eShop)].IsOpen();
    leads(*Button_Gold, isShopOpen);
    leads(*Button_Diamond, isShopOpen && hasStore());  // diamonds are only sold for money
  }

  void GoToShop(std::string section) {
    if (!uiNeighbours().isInBattle()) EventManager::Dispatcher().PushEvent(EventType::GotoShop, section);
  }

  // Redraws the countdown only; the amount of power waits for an event or RefreshAll.
  void ShowTime() {  // time until the next point of power
    const auto recovery = VekGame::User()->RecoverPower(GameUtils::TimeMgr::FakeServeUTC(), true);
    Text_Time->set(Utils::GetSecond2String(recovery.secondsToNext));
  }

  // Takes the amount as a parameter because the counter may lag behind the player's data while
  // pieces fly. The countdown follows the displayed amount: with a maximum of 30 it shows at 29
  // and is hidden at 30 or 35.
  void ShowPower(int power) {
    mProgressCtrl->SetMax(user().MaxPower);
    mProgressCtrl->SetCurrent(power);
    Text_Time->object().setActive(power < user().MaxPower);
  }

  // Jumps to the stored values, which also ends any lag that the Main_Currency_Set events have
  // caused.
  void RefreshAll() {
    const int needed = GameUtils::User::GetExpByLevel(user().Level);
    mLevelCtrl->OnClose();  // otherwise the bar would continue to fill and count a level twice
    // A level without a required amount gives an empty bar instead of a division by zero.
    mLevelCtrl->SetLevel(user().Level, needed > 0 ? float(user().Exp) / float(needed) : 0);
    Text_Gold->set(Utils::FormatNumber(user().Gold));
    Text_Diamond->set(Utils::FormatNumber(user().Diamond));
    Text_TalentStone->set(Utils::FormatNumber(VornethOutside::ItemRules::GetDnaCount()));
    ShowPower(user().Power);
  }

  // The displayed level is never below the player's level.
  void SetExp(int total, bool atOnce) {
    const auto [level, exp] = user().FromTotalExp(total);
    // With the player at level 7, a total that only amounts to level 5 still shows 7. The inner
    // max keeps the upper bound from falling below the lower one, which std::clamp doesn't allow.
    const int shown = std::clamp(level, user().Level, std::max(user().MaxLevel, user().Level));
    const int needed = GameUtils::User::GetExpByLevel(shown);
    const float percent = needed > 0 ? float(exp) / float(needed) : 0;
    // At the highest level the bar is simply full. This comes before the atOnce case, so it holds
    // for both ways.
    if (shown >= user().MaxLevel) return mLevelCtrl->SetLevel(shown, 1);
    // Keeps the level on display, at least 1, and sets only the bar. No callback is passed, so
    // this way opens no level-up panel.
    if (atOnce) return mLevelCtrl->SetLevel(std::max(mLevelCtrl->Level(), 1), percent);
    mLevelCtrl->UpdateToLevel(shown, percent, {},
                              [](int reached) { UIManager::Instance().OpenUI(WindowID::ExpLevelUpUIPanel, reached); });
  }

  void OnEvent(const Event& event) {
    // The meaning depends on the event: a total to display, an item id, the kind of display, or a
    // cost.
    const int value = event.GetInt(0);
    switch (event.eventID) {
      case EventType::PUB_TIMESTAMP_UPDATEUI:
      case EventType::CurrencyUpdate:
        return RefreshAll();
      // The Set events carry the new total, not a difference, and change only the display. The
      // player's data stays as it is.
      case EventType::Main_Currency_SetGold:
        return Text_Gold->set(Utils::FormatNumber(value));
      case EventType::Main_Currency_SetDiamond:
        return Text_Diamond->set(Utils::FormatNumber(value));
      case EventType::Main_Currency_SetVitality:
        return ShowPower(value);
      case EventType::Main_Currency_SetExp:
        return SetExp(value, event.GetBool(1));
      case EventType::Main_Currency_SetTalentStone:
        return Text_TalentStone->set(Utils::FormatNumber(value));
      case EventType::Main_Currency_FlyOneEnd:
        return greet(CounterOf(value));
      case EventType::Main_Currency_FlyAllEnd:
        // After the last piece of power, the counter is set from the player's data, so that it
        // ends on the exact amount. Other items need nothing here.
        if (value != Constant::ItemVitalityId) return;
        [[fallthrough]];
      case EventType::Main_Currency_UpdateKeyAndTime:
        return ShowPower(user().Power);
      case EventType::CurrencyShowType:
        // 0 shows power and 1 talent stones, never both. Other values leave the buttons as they
        // are.
        if (value != 0 && value != 1) return;
        Button_TalentStone->object().setActive(value == 1);
        Button_Power->object().setActive(value == 0);
        return;
      case EventType::Currency_ConsumeVitality:
        TextVitCost->set(Utils::FormatString("-{0}", value));
        VitCostAnimator->play("Show");
        return;
      case EventType::UIShopPageUnlock:
        return OpenShopButtons();
    }
  }

  Ref<ButtonCtrl> Button_Power, Button_Gold, Button_Diamond, Button_TalentStone;
  Ref<CurrencyLevelCtrl> mLevelCtrl;
  Ref<ProgressTextCtrl> mProgressCtrl;  // for power
  Ref<Image> Image_Power, Image_Gold, Image_Diamond;
  Ref<Text> Text_Gold, Text_Diamond, Text_TalentStone, Text_Time, TextVitCost;
  Ref<Clips> VitCostAnimator;
  // Real seconds since OnUpdate last redrew the countdown, or since the bar was shown.
  float timer_ = 0;
};

vec3 counterOf(int itemId) {
  // Activity points have their own place outside the bar, if one is set at the moment.
  if (itemId == Constant::ItemActivePointId && GameUtils::UI::activePoints)
    return GameUtils::UI::activePoints->worldPosition();
  const auto* bar = UIManager::Instance().TryGetUI<UICurrency>(WindowID::Currency);
  const Object* counter = bar ? bar->CounterOf(itemId) : nullptr;
  // Without a counter, the target is half the width at full height: on a UI of 1080 by 1920 that
  // is (540, 1920).
  return counter ? counter->worldPosition() : vec3(toUi(screenSize()) * vec2(0.5f, 1), 0);
}

// If a currency occurs twice, both amounts are subtracted together.
void rollBackCurrency(const std::vector<DropItemData>& items) {
  constexpr std::pair<int, int> counters[] = {{Constant::ItemDiamondId, EventType::Main_Currency_SetDiamond},
                                              {Constant::ItemGoldId, EventType::Main_Currency_SetGold},
                                              {Constant::ItemVitalityId, EventType::Main_Currency_SetVitality}};
  for (const auto& [item, event] : counters) {
    int gained = 0;
    for (const DropItemData& one : items) gained += one.DropId == item ? one.DropCount : 0;
    // Sets the counter back to what it was before the gain, so the items must already be in the
    // player's data. With 500 gold owned, of which 30 and 20 are new, it shows 450. Currencies
    // without a gain aren't touched.
    if (gained > 0) EventManager::Dispatcher().PushEvent(event, uiNeighbours().countOf(item) - gained);
  }
}

AT_START(registerComponent<UICurrency>("UICurrency"));
// Both functions are local to this file, so other pages can reach them only through
// uiNeighbours().
AT_START(uiNeighbours().counterOf = counterOf, uiNeighbours().rollBackCurrency = rollBackCurrency);

}  // namespace
}  // namespace game
