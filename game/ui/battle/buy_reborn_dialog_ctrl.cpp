/*
 * Offers to revive the fallen hero, takes the payment and reports the outcome through the two
 * callbacks the panel was opened with. OnShow copies those callbacks and fixes the prices; the
 * buttons rely on both. Diamonds, coins and adverts all lead to Request, which asks the server,
 * and the answer goes to OnBought or OnRefused. While an advert or a request runs, isBusy_ blocks
 * further purchases and freezes the countdown.
 */
#include "game/ui/battle/buy_reborn_dialog_ctrl.h"

#include <algorithm>

#include "engine/app/frame.h"
#include "game/data/kept_offers.h"
#include "game/data/rules/items.h"
#include "game/data/rules/player_rules.h"
#include "game/data/user_data.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/battles/battle_record.h"
#include "game/features/battles/game_mode_data.h"
#include "game/features/shop/adverts.h"
#include "game/features/shop/store.h"
#include "game/framework/glog.h"
#include "game/net/requests.h"
#include "game/panels/show_tips.h"
#include "game/panels/ui_manager.h"
#include "game/protocol/mission.pb.h"
#include "game/services/analytics/sdk_analytics.h"
#include "game/sound/sound_manager.h"

namespace game {

namespace {

constexpr int Seconds = Constant::reborn_time, TickSound = 32;
constexpr int RebornCoinId = 12;

// Error codes that aren't the player's fault: the hero revives, and the price is taken from the local data.
constexpr int Forgiven[] = {-13, -3, 0, 9999};

// The check for views left, the advert itself and its tracking must all name the same place, so
// they all ask here.
AdsShowType advertPlace() {
  return GameModeData::Start().mode == GameMode::Daily ? AdsShowType::DailyMission_AdRevive : AdsShowType::eRevive;
}

AT_START(registerComponent<BuyRebornDialogCtrl>("BuyRebornDialogCtrl"));
AT_START(battleNeighbours().openBuyRebornDialog = &BuyRebornDialogCtrl::TryOpenBuyRebornDialog);

}  // namespace

// If no revive can be offered, the result is false, no panel opens and neither callback runs, so
// the caller has to carry on by itself.
bool BuyRebornDialogCtrl::TryOpenBuyRebornDialog(std::function<void(EReviveType)> onRevive,
                                                 std::function<void()> onCancel) {
  return GameModeData::CanOfferRevive() &&
         UIManager::Instance().OpenUI(WindowID::BuyRebornDialog,
                                      BuyRebornDialogData{std::move(onRevive), std::move(onCancel)});
}

void BuyRebornDialogCtrl::describe(Fields<BuyRebornDialogCtrl>& f) {
  f.also<UIBase>().need(FIELDS(BuyRebornDialogCtrl, TextTime, adsNode, buttonOkGameObj, buttonOkGameObj_RebornCoin,
                               ButtonAds, ButtonOK, ButtonOK_RebornCoin, ButtonClose, goldCtrl, rebornCoinCtrl));
}

void BuyRebornDialogCtrl::OnInit() {
  const auto buys = [this](EReviveType type) { return Delegate<>::with(this, [this, type] { OnBuyClick(type); }); };
  ButtonOK->onClick = buys(EReviveType::Diamond);
  ButtonOK_RebornCoin->onClick = buys(EReviveType::RebornCoin);
  ButtonAds->onClick = Delegate<>::to<&BuyRebornDialogCtrl::WatchAdvert>(this);
  // Cancel has to come before closing, because OnClose empties data_ and OnCancel with it.
  ButtonClose->onClick = Delegate<>::with(this, [this] {
    Cancel();
    CloseSelf();
  });
}

void BuyRebornDialogCtrl::OnShow() {
  pause_.emplace();
  isBusy_ = false;
  elapsed_ = 0;
  SdkAnalytics::Track_Revive({}, SdkAnalytics::Const_Show);
  TextTime->set(std::to_string(Seconds));
  EventManager::Dispatcher().PushEvent(EventType::Guide_HangGuideUI, 0, 0);
  UIManager::Instance().ShowCurrency();
  hearWhileOpen(EventType::BuyRebronResetTime, EventDelegate::to<&BuyRebornDialogCtrl::OnResetTime>(this));
  const auto* given = Data<BuyRebornDialogData>();
  if (!given) return GLog::LogError("BuyRebornDialogCtrl OnShow mData == null");
  data_ = *given;

  // The prices are read once per opening, so the amount shown is also the one that OnBuyClick
  // checks and OnRefused deducts. ShowWayToPay compares against coinPrice_ and therefore has to
  // come after this.
  diamondPrice_ = GameModeData::GetReviveDiamondCost();
  coinPrice_ = GameModeData::GetReviveCoinCost();
  goldCtrl->SetValue(diamondPrice_);
  rebornCoinCtrl->SetValue(coinPrice_);
  ShowWayToPay();
  adsNode->setActive(GameModeData::CanShowReviveAd() && PlayerPrefsMgr::GetAdShowTimesLeft(advertPlace()) > 0);
  ButtonClose->object().setActive(data_.ShowClose);
}

// Gives back what OnShow took: the pause, the callbacks with all they captured, and the currency
// display.
void BuyRebornDialogCtrl::OnClose() {
  pause_.reset();
  data_ = {};
  UIManager::Instance().HideCurrency();
}

// ---- countdown

void BuyRebornDialogCtrl::OnUpdate() {
  if (isBusy_ || elapsed_ >= Seconds) return;
  // A tick sounds when the whole second changes: going from 0.99 to 1.01 turns 0 into 1. A long
  // frame that skips several seconds still ticks only once.
  const int before = int(elapsed_);
  // Real time, so that the pause held since OnShow doesn't stop the countdown.
  elapsed_ += now().realDt;
  if (int(elapsed_) != before) SoundManager::Instance().PlayUI(TickSound);
  // The last frame can carry elapsed_ past the end, so the text is kept from going below 0.
  TextTime->set(std::to_string(std::max(Seconds - int(elapsed_), 0)));
}

void BuyRebornDialogCtrl::OnResetTime(const Event&) {
  ShowWayToPay();  // the player may have bought diamonds or coins
  // A countdown that has already run out stays at 0; only a running one starts again.
  if (elapsed_ < Seconds) elapsed_ = 0;
}

// ---- buying

void BuyRebornDialogCtrl::ShowWayToPay() {
  // With a price of 2, a player who owns 2 coins gets the coin button, and one who owns 1 falls
  // back to diamonds. If the mode accepts neither, both buttons are hidden.
  const bool byCoin =
      GameModeData::AcceptsReviveCoins() && VornethOutside::ItemRules::GetCount(RebornCoinId) >= coinPrice_;
  buttonOkGameObj_RebornCoin->setActive(byCoin);
  buttonOkGameObj->setActive(!byCoin && GameModeData::AcceptsReviveDiamonds());
}

// Only diamonds are checked before the server is asked, since the coin button shows only if there
// are enough coins.
void BuyRebornDialogCtrl::OnBuyClick(EReviveType type) {
  if (isBusy_) return;
  SdkAnalytics::Track_Revive(type, SdkAnalytics::Const_Click);
  if (type == EReviveType::Diamond && VornethOutside::Currency::GetDiamond() < diamondPrice_) {
    SdkAnalytics::Track_Revive(type, SdkAnalytics::Const_Result, SdkAnalytics::Const_Diamond_Not_Enough);
    // Without a store there is nowhere to buy diamonds, so a tip has to do. Either way this panel
    // stays open and isn't busy, so the player can still choose.
    if (!hasStore()) return GameUtils::Tips::Show(ETips::Tips_DiamondNotEnough);
    return UIManager::Instance().DelayOpenPurchaseDiamondUIPop(0);
  }
  Request(type);
}

void BuyRebornDialogCtrl::WatchAdvert() {
  using namespace SdkAnalytics;
  if (isBusy_) return;
  Track_Revive(EReviveType::Ad, Const_Click);
  Track_Ad(advertPlace(), Const_Click);
  const auto then = whileOpen([this](bool toItsEnd) {
    // Cleared first, so that an advert that was broken off leaves the buttons usable. After a full
    // view, Request sets it again.
    isBusy_ = false;
    if (toItsEnd) Request(EReviveType::Ad);
  });
  // Set before Watch, because a callback that came at once would otherwise have its reset
  // overwritten.
  isBusy_ = true;
  const bool isWatching = AdsPlatformHelper::Watch(
      advertPlace(), [=] { then(true); }, [=] { then(false); });
  if (isWatching) return;
  isBusy_ = false;
  Track_Ad(advertPlace(), Const_Show, Const_Fail, Const_Ad_Not_Ready);
  Track_Revive(EReviveType::Ad, Const_Result, Const_Ad_Not_Ready);
  GameUtils::Tips::Show(ETips::Tips_AdNotReady);
}

// From here on isBusy_ stays true, as both answers end by closing the panel; the next OnShow
// clears it.
void BuyRebornDialogCtrl::Request(EReviveType type) {
  using namespace SdkAnalytics;
  isBusy_ = true;
  RecordRevival(type);
  // Only the steps that touch the panel are wrapped in whileOpen. The advert tracking below stands
  // outside, so it doesn't depend on the panel.
  const auto bought = whileOpen([=, this] { OnBought(type); });
  const auto refused = whileOpen([=, this](int code) { OnRefused(type, code); });
  // If both flags are false, the price is paid in diamonds.
  NetworkManager::RequestBuyReborn(
      GameModeData::Start().mode, type == EReviveType::Ad, type == EReviveType::RebornCoin,
      [=](const Proto::Mission::MissionRebornResponse& answer) {
        if (type == EReviveType::Ad) Track_Ad(advertPlace(), Const_Reward, Const_Success, "", &answer.commondata());
        bought();
      },
      [=](int code) {
        if (type == EReviveType::Ad) Track_Ad(advertPlace(), Const_Reward, Const_Fail, std::to_string(code));
        refused(code);
      });
}

void BuyRebornDialogCtrl::OnBought(EReviveType type) {
  // The callback has to run before closing, since OnClose empties data_.
  if (data_.OnRevive) data_.OnRevive(type);
  CloseSelf();
}

void BuyRebornDialogCtrl::OnRefused(EReviveType type, int code) {
  SdkAnalytics::Track_Revive(type, SdkAnalytics::Const_Result, std::to_string(code));
  // A code outside the list, such as 5, is a real refusal: OnCancel runs and the panel closes. A
  // listed code goes on to the deduction and the revival below.
  if (std::ranges::find(Forgiven, code) == std::end(Forgiven)) {
    GLog::LogError("BuyReborn == Error Force Revive Error {0}", code);
    Cancel();
    return CloseSelf();
  }
  if (type == EReviveType::RebornCoin) VornethOutside::ItemRules::AddCount(RebornCoinId, -coinPrice_);
  if (type == EReviveType::Diamond) {
    // With 200 diamonds and a price of 80, left is 120 and the sum changes by 120 - 200 = -80.
    // With only 50, left is -30, which is logged, and the change of 0 - 50 stops the local sum at
    // 0.
    const int left = VornethOutside::Currency::GetDiamond() - diamondPrice_;
    if (left < 0) GLog::LogError("BuyReborn == Diamond Error {0}", left);
    VornethOutside::Currency::AddDiamond(std::max(left, 0) - VornethOutside::Currency::GetDiamond());
  }
  OnBought(type);
}

void BuyRebornDialogCtrl::Cancel() {
  // Calling an empty std::function would throw, and data_ is empty if the panel was opened without
  // data.
  if (data_.OnCancel) data_.OnCancel();
}

}  // namespace game
