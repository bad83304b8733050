#include "game/ui/main/power_buy.h"

#include "game/data/rules/player_rules.h"
#include "game/data/server_clock.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/battles/game_mode_data.h"
#include "game/features/shop/adverts.h"
#include "game/framework/glog.h"
#include "game/framework/times.h"
#include "game/localisation/language_manager.h"
#include "game/net/requests.h"
#include "game/panels/item_fly.h"
#include "game/panels/show_tips.h"
#include "game/panels/ui_manager.h"
#include "game/protocol/shop.pb.h"
#include "game/services/analytics/sdk_analytics.h"
#include "game/ui/main/main_page.h"

namespace game {

namespace {

using namespace VornethOutside;

constexpr int ForDiamonds = Constant::VitalityDiamondBuyGetCount, ForAdvert = Constant::VitalityAdGetCount;

using AdsPlatformHelper::AdShowStatus, AdsPlatformHelper::TryGetAdStatus;

ETips whyNoAdvert(AdShowStatus status) {
  return status == AdShowStatus::eShowOff ? ETips::Tips_AdsCountEmpty : ETips::Tips_AdNotReady;
}

std::string clock(int seconds) {
  return seconds < 3600 ? Utils::GetSecond2String(seconds) : Utils::GetSecond3String(seconds);
}

void fly(int power) {
  ItemFlyMgr::Instance().Fly({Constant::ItemVitalityId, power}, ItemFlyAmount::eSome, {}, {},
                             [](bool isLast, int, int, const DropItemData&) {
                               if (isLast) EventManager::Dispatcher().PushEvent(EventType::PUB_TIMESTAMP_UPDATEUI);
                             });
}

AT_START(registerComponent<PowerBuyUICtrl>("PowerBuyUICtrl"));

}  // namespace

void PowerBuyUICtrl::Offer(PowerBuyPanelData data) {
  UIManager& panels = UIManager::Instance();
  if (!panels.TryGetUI(WindowID::PowerBuyPanel)) panels.OpenUI(WindowID::PowerBuyPanel, std::move(data));
}

void PowerBuyUICtrl::describe(Fields<PowerBuyUICtrl>& f) {
  f.also<UIBase>().need(FIELDS(PowerBuyUICtrl, Text_Title, Text_RestDiamondBuy, Text_RestAdsBuy, DiamondBuyPowerCount,
                               AdsBuyPowerCount, TextBtnOKCost, diamondNode, Button_Diamond, Button_Ads, Button_Close,
                               Waiting, Trials, Advert));
}

void PowerBuyUICtrl::OnInit() {
  Button_Diamond->onClick = Delegate<>::to<&PowerBuyUICtrl::BuyForDiamonds>(this);
  Button_Ads->onClick = Delegate<>::to<&PowerBuyUICtrl::WatchAdvert>(this);
  Button_Close->onClick = Delegate<>::to<&UIBase::CloseSelf>(this);
  Trials->onClick = Delegate<>::with(this, [] {
    EventManager::Dispatcher().PushEvent(EventType::UIMain_JumpToIndex, int(MainPageIndex::eChallenge));
  });
  Advert->OnChange = Delegate<>::to<&PowerBuyUICtrl::ShowAdvert>(this);
}

void PowerBuyUICtrl::OnShow() {
  const auto* given = Data<PowerBuyPanelData>();
  if (!given) return GLog::LogError("PopWindow OnShow mData == null");
  data_ = *given;
  DiamondBuyPowerCount->set(Utils::FormatString("x {0}", ForDiamonds));
  AdsBuyPowerCount->set(Utils::FormatString("x {0}", ForAdvert));
  TextBtnOKCost->SetCurrencyType(CurrencyType::Diamond);
  TextBtnOKCost->SetValue(Currency::GetPowerBuyCost());
  const bool canBuy = Currency::GetPowerBuyLeft() > 0;
  diamondNode->setActive(canBuy);
  Button_Diamond->SetEnable(canBuy);
  const bool lacks = data_.OpenType == PowerBuyOpenType::eNotEnough;
  Trials->object().setActive(lacks && mainTabs[int(MainPageIndex::eChallenge)].IsOpen() && Challenge::IsOneLeft());
}

void PowerBuyUICtrl::OnUpdate() { ShowWaiting(); }

void PowerBuyUICtrl::ShowAdvert() {
  AdShowStatus status;
  const bool isReady = TryGetAdStatus(AdsShowType::ePowerBuy, status);
  Button_Ads->SetGray(!isReady);  // it can still be pressed, and then explains why
  const int left = PlayerPrefsMgr::GetAdShowTimesLeft(AdsShowType::ePowerBuy);
  Text_RestAdsBuy->set(isReady ? say("PowerBuyRestDiamondTime", left)  // the keys are swapped
                               : say(nameOf(whyNoAdvert(status))));
}

void PowerBuyUICtrl::OnLanguageChange() {
  const bool lacks = data_.OpenType == PowerBuyOpenType::eNotEnough;
  Text_Title->set(say(lacks ? "PowerNotEnough_Title" : "BuyPower_Title"));
  ShowAdvert();
  Text_RestDiamondBuy->set(say("PowerBuyRestAdTime", Currency::GetPowerBuyLeft()));
  ShowWaiting();
}

void PowerBuyUICtrl::ShowWaiting() {
  const auto recovery = VekGame::User()->RecoverPower(GameUtils::TimeMgr::FakeServeUTC(), true);
  std::string text;
  if (recovery.power < recovery.maxPower) {
    text = say("PowerBuy_NextPoint", clock(recovery.secondsToNext));
  }
  if (const int missing = Constant::VitalityCostMainMission - recovery.power; missing > 0) {
    const int seconds = recovery.secondsToNext + (missing - 1) * Constant::VitalityRecoveryDuration;
    text += "\n" + say("PowerBuy_NextBattle", clock(seconds));
  }
  Waiting->set(text);
  Waiting->object().setActive(!text.empty());
}

void PowerBuyUICtrl::OnClose() {
  const PowerBuyPanelData shown = std::exchange(data_, {});
  if (shown.OnClosed) shown.OnClosed();
}

void PowerBuyUICtrl::BuyForDiamonds() {
  using namespace SdkAnalytics;
  const int price = Currency::GetPowerBuyCost(), missing = price - Currency::GetDiamond();
  if (missing > 0) {
    Track_Buy_Power(price, Const_Fail, Const_Diamond_Not_Enough);
    UIManager::Instance().ShowMaterialNeeded({}, missing, {Constant::ItemDiamondId});
  } else {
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
  const auto fail = [](std::string_view step, std::string_view why) {
    Track_Ad(AdsShowType::ePowerBuy, step, Const_Fail, why);
    Track_Buy_Power(0, Const_Fail, why);
  };
  Track_Ad(AdsShowType::ePowerBuy, Const_Click);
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
  const auto watched = [=] { NetworkManager::RequestShopBuyPower(true, bought, refused); };
  if (AdsPlatformHelper::TryShow(AdsShowType::ePowerBuy, watched)) return;
  AdShowStatus status;
  TryGetAdStatus(AdsShowType::ePowerBuy, status);
  fail(Const_Show, status == AdShowStatus::eShowOff ? Const_Count_Not_Enough : Const_Ad_Not_Ready);
  GameUtils::Tips::Show(whyNoAdvert(status));
}

}  // namespace game
