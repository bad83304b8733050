/*
 * Sells power for diamonds or for watching an advert. Offer opens the panel with its data, OnShow
 * copies that data and sets up both buttons, and OnClose runs the callback that came with it. Both
 * ways end in RequestShopBuyPower, whose first argument is true for an advert, and on success the
 * power flies in. The diamond way closes the panel at once, while the advert way keeps it open
 * until the server has answered.
 */
#include "game/ui/main/power_buy.h"

#include "game/data/rules/player_rules.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/shop/adverts.h"
#include "game/framework/glog.h"
#include "game/localisation/language_manager.h"
#include "game/net/requests.h"
#include "game/panels/item_fly.h"
#include "game/panels/show_tips.h"
#include "game/panels/ui_manager.h"
#include "game/protocol/shop.pb.h"
#include "game/services/analytics/sdk_analytics.h"

namespace game {

namespace {

using namespace VornethOutside;

constexpr int ForDiamonds = Constant::VitalityDiamondBuyGetCount, ForAdvert = Constant::VitalityAdGetCount;

void fly(int power) {
  // Several pieces fly, but the event is sent only once, with the last of them.
  ItemFlyMgr::Instance().Fly({Constant::ItemVitalityId, power}, ItemFlyAmount::eSome, {}, {},
                             [](bool isLast, int, int, const DropItemData&) {
                               if (isLast) EventManager::Dispatcher().PushEvent(EventType::PUB_TIMESTAMP_UPDATEUI);
                             });
}

AT_START(registerComponent<PowerBuyUICtrl>("PowerBuyUICtrl"));

}  // namespace

// If the panel is already open, the new data is dropped together with its OnClosed, and the first
// caller's data stays in force.
void PowerBuyUICtrl::Offer(PowerBuyPanelData data) {
  UIManager& panels = UIManager::Instance();
  if (!panels.TryGetUI(WindowID::PowerBuyPanel)) panels.OpenUI(WindowID::PowerBuyPanel, std::move(data));
}

void PowerBuyUICtrl::describe(Fields<PowerBuyUICtrl>& f) {
  f.also<UIBase>().need(FIELDS(PowerBuyUICtrl, Text_Title, Text_RestDiamondBuy, Text_RestAdsBuy, DiamondBuyPowerCount,
                               AdsBuyPowerCount, TextBtnOKCost, diamondNode, Button_Diamond, Button_Ads, Button_Close,
                               Advert));
}

void PowerBuyUICtrl::OnInit() {
  Button_Diamond->onClick = Delegate<>::to<&PowerBuyUICtrl::BuyForDiamonds>(this);
  Button_Ads->onClick = Delegate<>::to<&PowerBuyUICtrl::WatchAdvert>(this);
  Button_Close->onClick = Delegate<>::to<&UIBase::CloseSelf>(this);
}

void PowerBuyUICtrl::OnShow() {
  const auto* given = Data<PowerBuyPanelData>();
  // Without data there is nothing to offer: the error is logged and the rest of the setup is
  // skipped.
  if (!given) return GLog::LogError("PopWindow OnShow mData == null");
  data_ = *given;
  DiamondBuyPowerCount->set(Utils::FormatString("x {0}", ForDiamonds));
  AdsBuyPowerCount->set(Utils::FormatString("x {0}", ForAdvert));
  TextBtnOKCost->SetCurrencyType(CurrencyType::Diamond);
  TextBtnOKCost->SetValue(Currency::GetPowerBuyCost());
  // Without purchases left, the price disappears and the button is disabled, unlike the advert
  // button, which is only greyed.
  const bool canBuy = Currency::GetPowerBuyLeft() > 0;
  diamondNode->setActive(canBuy);
  Button_Diamond->SetEnable(canBuy);
  const bool canWatch = PlayerPrefsMgr::GetAdShowTimesLeft(AdsShowType::ePowerBuy) > 0;
  Advert->setEnabled(canWatch);
  Button_Ads->SetGray(!canWatch || !Advert->IfAdEnable());  // it can still be pressed, and then explains why
}

void PowerBuyUICtrl::OnLanguageChange() {
  // The same panel serves two occasions: the player ran out of power, or came to buy some. Only
  // the title differs.
  const bool lacks = data_.OpenType == PowerBuyOpenType::eNotEnough;
  Text_Title->set(say(lacks ? "PowerNotEnough_Title" : "BuyPower_Title"));
  Text_RestAdsBuy->set(say("PowerBuyRestDiamondTime",  // the keys are swapped
                           PlayerPrefsMgr::GetAdShowTimesLeft(AdsShowType::ePowerBuy)));
  Text_RestDiamondBuy->set(say("PowerBuyRestAdTime", Currency::GetPowerBuyLeft()));
}

void PowerBuyUICtrl::OnClose() {
  // data_ is emptied before the callback runs, so a callback that offers the panel again can't
  // have its new data wiped afterwards.
  const PowerBuyPanelData shown = std::exchange(data_, {});
  if (shown.OnClosed) shown.OnClosed();
}

void PowerBuyUICtrl::BuyForDiamonds() {
  using namespace SdkAnalytics;
  // With a price of 100 and 70 diamonds, 30 are missing and the player is told so. At 0 or below
  // the purchase goes ahead.
  const int price = Currency::GetPowerBuyCost(), missing = price - Currency::GetDiamond();
  if (missing > 0) {
    Track_Buy_Power(price, Const_Fail, Const_Diamond_Not_Enough);
    UIManager::Instance().ShowMaterialNeeded({}, missing, {Constant::ItemDiamondId});
  } else {
    // The price is captured so that the tracking reports what was asked at the press, even if the
    // cost changes with the purchase. The panel itself isn't captured, because it closes below
    // without waiting for the answer.
    const auto bought = [price](const Proto::Shop::ShopBuyLifeValueResponse& answer) {
      Track_Buy_Power(price, Const_Success);
      VekGame::User()->UserInfo.SetBuyPowerCount(int(answer.buylifevaluecount()));
      fly(ForDiamonds);
    };
    NetworkManager::RequestShopBuyPower(
        false, bought, [price](int code) { Track_Buy_Power(price, Const_Fail, std::to_string(code)); });
  }
  CloseSelf();
}

void PowerBuyUICtrl::WatchAdvert() {
  using namespace SdkAnalytics;
  // A failure is reported twice: as a step of the advert and as a purchase at price 0.
  const auto fail = [](std::string_view step, std::string_view why) {
    Track_Ad(AdsShowType::ePowerBuy, step, Const_Fail, why);
    Track_Buy_Power(0, Const_Fail, why);
  };
  Track_Ad(AdsShowType::ePowerBuy, Const_Click);
  // An advert and a request take time, and the panel may be closed meanwhile; whileOpen ties the
  // closing to its being open.
  const auto close = whileOpen([this] { CloseSelf(); });
  const auto bought = [close](const Proto::Shop::ShopBuyLifeValueResponse& answer) {
    Track_Ad(AdsShowType::ePowerBuy, Const_Reward, Const_Success, "", &answer.commondata());
    Track_Buy_Power(0, Const_Success);
    fly(ForAdvert);
    close();
  };
  const auto refused = [close, fail](int code) {
    fail(Const_Reward, std::to_string(code));
    close();
  };
  // Copies both handlers, since they are needed long after this function has returned.
  const auto watched = [=] { NetworkManager::RequestShopBuyPower(true, bought, refused); };
  // If the advert starts, the handlers above do the rest. Otherwise the player learns whether the
  // daily views are used up or no advert is ready, and the panel stays open.
  if (AdsPlatformHelper::Watch(AdsShowType::ePowerBuy, watched)) return;
  const bool isOver = PlayerPrefsMgr::GetAdShowTimesLeft(AdsShowType::ePowerBuy) < 1;
  fail(Const_Show, isOver ? Const_Count_Not_Enough : Const_Ad_Not_Ready);
  GameUtils::Tips::Show(isOver ? ETips::Tips_AdsCountEmpty : ETips::Tips_AdNotReady);
}

}  // namespace game
