// Random equipment: a basket, a parcel and ten parcels, each for a key or for diamonds; from time to time, the first
// two are available for an advert. For a few days, there are also parcels with heirlooms.
#include "game/data/kept_offers.h"
#include "game/data/rules/items.h"
#include "game/data/server_clock.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/guide/guide_manager.h"
#include "game/features/shop/adverts.h"
#include "game/framework/glog.h"
#include "game/localisation/language_manager.h"
#include "game/localisation/multi_language_assistant.h"
#include "game/net/requests.h"
#include "game/panels/gold_text_ctrl.h"
#include "game/panels/show_tips.h"
#include "game/panels/ui_manager.h"
#include "game/panels/widgets/button_ctrl.h"
#include "game/panels/widgets/red_node_ctrl.h"
#include "game/panels/widgets/time_count_down_ctrl.h"
#include "game/protocol/shop.pb.h"
#include "game/protocol/super_equip.pb.h"
#include "game/services/analytics/box_events.h"
#include "game/services/analytics/sdk_analytics.h"
#include "game/tables/constants.h"
#include "game/tables/shop.h"
#include "game/ui/features/rewards/open_reward_box.h"
#include "game/ui/features/shop/selling.h"
#include "game/ui/features/shop/shop_stack.h"

namespace game {

namespace {

using namespace SdkAnalytics;

// Sells random equipment for keys, diamonds or adverts and shows the pieces that come out. The
// cards for basket and parcels and the panel for heirlooms both hand their price and their request
// to BoxSeller::Open, which lets one request per seller run at a time, records the result and
// opens the reward panel. Prices come from the table rows numbered here; waiting times and the
// running event come from ShopManager. On a card, Show draws everything, while UpdateAds renews
// just the advert's part and is also a step of Show.
enum : int { Basket = 1, Parcel = 2, HeirloomParcel = 4, OtherHeirloomParcel = 5 };  // rows of the EquipmentBox table

ShopManager& stock() { return ShopManager::Instance(); }

// Single is the price of one box, Ten that of ten together. A box without a row gives 0.
int priceOf(int box, bool isTen) {
  const EquipmentBoxRow* row = CsvAssistant::GetEquipmentBoxCsv().GetRowByKey(box);
  return !row ? 0 : isTen ? row->Ten : row->Single;
}

// Shows the equipment piece by piece. The player has already received everything.
void ShowOpened(const Proto::Common::CommonData& changes, OpenBoxKind box) {
  // A copy, so the filter below changes only what the panel shows: from two pieces and some gold,
  // it keeps the two pieces.
  std::vector<DropItemData> pieces = toDropItems(changes.reward());
  std::erase_if(pieces, [](const DropItemData& gain) { return GetItemType(gain.DropId) != ItemType::eEquip; });
  UIManager& panels = UIManager::Instance();
  if (panels.TryGetUI(WindowID::OpenRewardBoxPanel)) panels.CloseUI(WindowID::OpenRewardBoxPanel);  // the last one
  panels.OpenUI(WindowID::OpenRewardBoxPanel, OpenBoxData{box, std::move(pieces)});
}

// Takes a function and not a number, because the kind is asked for at each press. The heirloom
// panel can thus name the event that is current at that moment.
void ShowRates(const Ref<ButtonCtrl>& button, std::function<int()> kind) {
  button->object().setActive(LocalizationAssistant::IsNeedShowRateDetail());
  button->onClick =
      Delegate<>::with(button.get(), [=] { UIManager::Instance().OpenUI(WindowID::UpBoxRatePanel, kind()); });
}

// Whatever is not the basket falls under the large advert, ten parcels included.
AdsShowType advertFor(ShopBoxType box) {
  return box == ShopBoxType::eSmallBox ? AdsShowType::eDiamondBoxSmall : AdsShowType::eDiamondBoxLarge;
}

class BoxSeller {
 protected:
  // Opens one box at a time. `request` gets two callbacks: for success and for failure.
  template <class Request>
  void Open(const BoxOpening& opening, Request request) {
    // Each seller has its own flag, so a request on one card does not hold up the others. The test
    // comes before BeginBox, so that a press during a request does not begin another box.
    if (*isAsking_) return GLog::Log("The last box is still being opened.");
    BeginBox(opening);
    // Has to come before the flag is set: after a refusal no request is sent, so no callback would
    // clear the flag and the card would stay blocked.
    if (!CanPay(CurrencyType::Diamond, opening.diamonds)) return Track_Open_Box(Const_Fail, Const_Diamond_Not_Enough);
    *isAsking_ = true;
    // Heirloom parcels are shown as large boxes too; only the basket differs.
    const OpenBoxKind kind = opening.box == ShopBoxType::eSmallBox ? OpenBoxKind::eSmallBox : OpenBoxKind::eLargeBox;
    // Copies opening, since the callers pass a temporary that no longer exists when the answer
    // comes.
    const auto track = [opening](std::string_view result, const std::string& error,
                                 const Proto::Common::CommonData* got) {
      Track_Open_Box(result, error, got);
      if (opening.cost == ShopCostType::eAd) Track_Ad(advertFor(opening.box), Const_Reward, result, error, got);
    };
    // One of the two callbacks must run, because nothing else clears the flag. Neither uses the
    // seller itself: they hold the shared flag and copies of the rest.
    request(
        [=, asked = isAsking_](const auto& answer) {
          *asked = false;
          track(Const_Success, "", &answer.commondata());
          EventManager::Dispatcher().PushEvent(EventType::UIMain_UpdateRedNode);
          EventManager::Dispatcher().PushEvent(EventType::UIMain_UpdateShopUI);
          ShowOpened(answer.commondata(), kind);
        },
        [=, asked = isAsking_](int code) {
          *asked = false;
          track(Const_Fail, std::to_string(code), nullptr);
        });
  }

 private:
  const std::shared_ptr<bool> isAsking_ = std::make_shared<bool>(false);  // shared: an answer may outlive the card
};

// ---- basket and parcels

class ShopDiamondBoxOneCtrl : public Component, BoxSeller {
 public:
  static void describe(Fields<ShopDiamondBoxOneCtrl>& f) {
    // The optional fields depend on each other: Show and UpdateAds test AdBtn and then use
    // Text_FreeTime and RedAd, so a card with AdBtn needs all three.
    f.need(FIELDS(ShopDiamondBoxOneCtrl, KeyBtn, DiamondBtn, KeyConstText, CostText, RateDetailBtn, RedKey))
        .maybe(FIELDS(ShopDiamondBoxOneCtrl, LargePromptText, AdBtn, Text_FreeTime, RedAd))
        .value(FIELDS(ShopDiamondBoxOneCtrl, BoxType));
  }

  void Show();
  void OnLanguageRefresh() {
    if (LargePromptText) {
      LargePromptText->set(say("MainUI_Shop_LargePromptPurple", stock().LargeBox().OpenBoxPurpleCount));
    }
  }
  void UpdateAds();
  bool IsSmall() const { return Type() == ShopBoxType::eSmallBox; }
  // Show decides which button is visible, so it has to run first.
  Object& Button() const { return (KeyBtn->object().active() ? KeyBtn : DiamondBtn)->object(); }

 protected:
  void created() override {
    KeyBtn->onClick = Delegate<>::with(this, [this] {
      // Asks again how the box is paid for, as the keys may have changed since Show. If a key is
      // no longer the way to pay, the press does nothing and does not spend diamonds instead.
      if (PaidWay() == ShopCostType::eKey) Open(ShopCostType::eKey);
    });
    DiamondBtn->onClick = Delegate<>::with(this, [this] { Open(ShopCostType::eDiamond); });
    if (AdBtn) AdBtn->onClick = Delegate<>::to<&ShopDiamondBoxOneCtrl::OnAdBtnClick>(this);
    for (const auto& red : {RedKey, RedAd}) {
      if (red) red->SetType(RedNodeType::eWarning);
    }
  }

 private:
  ShopBoxType Type() const { return ShopBoxType(BoxType); }
  int Row() const { return IsSmall() ? Basket : Parcel; }
  int Keys() const { return Type() == ShopBoxType::eTenBox ? 10 : 1; }
  // Ten parcels use the row of the single parcel but another column: Keys() is 10, so the price is
  // Ten and not Single.
  int Price() const { return priceOf(Row(), Keys() > 1); }
  AdsShowType Advert() const { return advertFor(Type()); }
  // The basket has a time of its own; all other types read that of the large box.
  int64_t FreeFrom() const { return int64_t((IsSmall() ? stock().SmallBox() : stock().LargeBox()).TimeStamp); }
  ShopCostType PaidWay() const {
    const ShopManager::Cost cost = ShopManager::GetShopBoxCostType(Type());
    // An advert has its own button, so while one is offered, the key and diamond buttons go by the
    // second way to pay. Otherwise the first one applies.
    return cost.isAdOffered ? cost.second : cost.first;
  }
  // Hides the inherited Open, which is therefore called by its full name. Only a purchase for
  // diamonds carries a price; keys and adverts pass 0.
  void Open(ShopCostType cost) {
    // BoxSeller::Open calls this lambda before it returns, so it may capture cost by reference. It
    // passes both callbacks on unchanged.
    BoxSeller::Open({Type(), cost, cost == ShopCostType::eDiamond ? Price() : 0},
                    [&](auto... then) { NetworkManager::RequestShopOpenBox(Type(), cost, then...); });
  }
  void OnAdBtnClick();

  int BoxType = 0;                     // a ShopBoxType
  Ref<ButtonCtrl> KeyBtn, DiamondBtn;  // one of them is visible
  Ref<GoldTextCtrl> KeyConstText, CostText;
  Ref<ButtonCtrl> RateDetailBtn;
  Ref<Text> LargePromptText;             // boxes until a purple piece is certain
  Ref<ButtonCtrl> AdBtn;                 // the button for an advert, or else:
  Ref<TimeCountDownCtrl> Text_FreeTime;  // time until the next advert
  Ref<RedNodeCtrl> RedKey, RedAd;
  // The state last given to SetGray.
  bool isGray_ = false;
};

void ShopDiamondBoxOneCtrl::Show() {
  const bool isForKeys = PaidWay() == ShopCostType::eKey;
  const UserInfoData& user = VekGame::User()->UserInfo;
  KeyBtn->object().setActive(isForKeys);
  DiamondBtn->object().setActive(!isForKeys);
  KeyConstText->SetKeyValue(IsSmall() ? user.SmallBoxKeyCount : user.LargeBoxKeyCount, Keys());
  CostText->SetCurrencyType(CurrencyType::Diamond);
  CostText->SetValue(std::string_view(std::to_string(Price())));
  // Marks a single box that a key can open. Ten parcels get no dot, even with enough keys.
  RedKey->SetValue(isForKeys && Keys() == 1);
  ShowRates(RateDetailBtn, [row = Row()] { return row; });
  if (!AdBtn) return;
  UpdateAds();
  // Read back from what UpdateAds has just set, so the countdown and the advert's button follow
  // the same decision. Without a wait, the countdown gets 0.
  const bool waits = Text_FreeTime->object().active();
  // At the end, the count of adverts is reset before Show, so that Show already draws the card
  // with the new count.
  Text_FreeTime->ShowTimeCountDown(waits ? FreeFrom() : 0, Delegate<>::with(this, [this] {
                                     PlayerPrefsMgr::SetAdShowTimes(Advert(), 0);  // the waiting time is over
                                     Show();
                                   }));
}

void ShopDiamondBoxOneCtrl::UpdateAds() {
  if (!AdBtn) return;
  // The wait ends in the very second of the time stamp: with FreeFrom() at 1000, it lasts through
  // 999 and is over at 1000.
  const bool waits = FreeFrom() > GameUtils::TimeMgr::FakeServeUTC();
  Text_FreeTime->object().setActive(waits);
  AdBtn->object().setActive(!waits && ShopManager::GetShopBoxCostType(Type()).isAdOffered);
  const bool lacksAdvert = !AdsPlatformHelper::IsReady(Advert());
  // exchange stores the new state and returns the old one, so SetGray is called only on a change.
  // As isGray_ starts as false, a first call with an advert ready changes nothing.
  if (std::exchange(isGray_, lacksAdvert) != lacksAdvert) AdBtn->SetGray(lacksAdvert);  // a press tells why
  RedAd->SetValue(!waits && !lacksAdvert);
}

void ShopDiamondBoxOneCtrl::OnAdBtnClick() {
  Track_Ad(Advert(), Const_Click);
  // The box is opened from the delegate. Only when Watch returns false do the failure record and
  // the tip follow.
  if (AdsPlatformHelper::Watch(Advert(), Delegate<>::with(this, [this] { Open(ShopCostType::eAd); }))) return;
  Track_Ad(Advert(), Const_Show, Const_Fail, Const_Ad_Not_Ready);
  GameUtils::Tips::Show(ETips::Tips_AdNotReady);
}

class ShopDiamondBoxCtrl : public ShopItemCtrl {
 public:
  static void describe(Fields<ShopDiamondBoxCtrl>& f) { f.need(FIELDS(ShopDiamondBoxCtrl, ShopDiamondBox)); }

  void OnShowView() override {
    for (const auto& box : ShopDiamondBox) {
      box->Show();
      // Comes after Show, which settles whether the key or the diamond button is visible. PointAt
      // gets a plain pointer, and OnCloseView replaces it with nullptr.
      if (box->IsSmall()) GuideManager::Instance().PointAt(GuideButton, &box->Button());
    }
  }
  void OnLanguageRefresh() override {
    for (const auto& box : ShopDiamondBox) box->OnLanguageRefresh();
  }
  void UpdateUI() override {
    // Renews the adverts only; keys and prices are drawn by Show.
    for (const auto& box : ShopDiamondBox) box->UpdateAds();
  }
  void OnCloseView() override { GuideManager::Instance().PointAt(GuideButton, nullptr); }

 private:
  static constexpr const char* GuideButton = "Shop_DiamondButton";
  std::vector<Ref<ShopDiamondBoxOneCtrl>> ShopDiamondBox;
};

// ---- parcels with heirlooms

class ShopTimeLimitSEquipUpBoxPanel : public ShopItemCtrl, BoxSeller {
 public:
  static void describe(Fields<ShopTimeLimitSEquipUpBoxPanel>& f) {
    f.need(FIELDS(ShopTimeLimitSEquipUpBoxPanel, bg_1, bg_2, BoxDesc3, BoxDesc4, OneBtn, TenBtn, OneCostText,
                  TenCostText, RateDetailBtn, DetailsBtn, leftTimeText));
  }

  void OnShowView() override {
    // configId is a row number of the box table. It selects the background and the rates, but both
    // variants take their price from the HeirloomParcel row, here and in Draw, so the price shown
    // is the one that is checked.
    const bool isOther = Event().configId == OtherHeirloomParcel;
    bg_1->setActive(!isOther);
    bg_2->setActive(isOther);
    for (const auto& [text, isTen] : {std::pair(OneCostText, false), std::pair(TenCostText, true)}) {
      text->SetCurrencyType(CurrencyType::Diamond);
      text->SetValue(std::string_view(std::to_string(priceOf(HeirloomParcel, isTen))));
    }
    ShowRates(RateDetailBtn, [] { return Event().configId; });
  }
  void OnLanguageRefresh() override {
    BoxDesc3->set(say("MainUI_Shop_SPromptPurple", Event().purpleCount));
    BoxDesc4->set(say("MainUI_Shop_LargeSPromptPurple", Event().superCount));
  }
  void UpdateUI() override {
    const int64_t left = Event().endTimestamp - GameUtils::TimeMgr::FakeServeUTC();
    // Returns before the text is set, so the label never shows a negative time.
    if (left <= 0) return EventManager::Dispatcher().PushEvent(EventType::UIMain_UpdateShopUI);  // removes it
    const LanguageManager& language = LanguageManager::Instance();
    leftTimeText->set(say("Common_TimeOut") + language.FormatTimeSpan(std::chrono::seconds(left)));
  }

 protected:
  void created() override {
    OneBtn->onClick = Delegate<>::with(this, [this] { Draw(ShopBoxType::eSUpEquip); });
    TenBtn->onClick = Delegate<>::with(this, [this] { Draw(ShopBoxType::eSUpEquipTen); });
    DetailsBtn->onClick = Delegate<>::with(
        this, [] { UIManager::Instance().OpenUI(WindowID::ShopBoxEquipDetailsPanel, Event().configId); });
  }

 private:
  // Looked up at each use and not kept, so texts, time and requests follow the event that
  // ShopManager holds at that moment.
  static const ShopManager::SuperEquip& Event() { return stock().GetSuperEquip(); }
  void Draw(ShopBoxType box) {
    constexpr ShopCostType Cost = ShopCostType::eDiamond;
    // The ten-box type selects the Ten price and is also sent with the request, so price and
    // number of boxes come from the same argument.
    Open({box, Cost, priceOf(HeirloomParcel, box == ShopBoxType::eSUpEquipTen)},
         [&](auto... then) { NetworkManager::RequestShopSuperEquipDraw(Event().activityId, box, Cost, then...); });
  }

  Ref<Object> bg_1, bg_2;        // its two backgrounds
  Ref<Text> BoxDesc3, BoxDesc4;  // boxes until a purple piece, and until an heirloom, are certain
  Ref<ButtonCtrl> OneBtn, TenBtn;
  Ref<GoldTextCtrl> OneCostText, TenCostText;
  Ref<ButtonCtrl> RateDetailBtn, DetailsBtn;
  Ref<Text> leftTimeText;
};

AT_START(registerComponent<ShopDiamondBoxCtrl>("ShopDiamondBoxCtrl") &&
         registerComponent<ShopDiamondBoxOneCtrl>("ShopDiamondBoxOneCtrl") &&
         registerComponent<ShopTimeLimitSEquipUpBoxPanel>("ShopTimeLimitSEquipUpBoxPanel"));

}  // namespace
}  // namespace game
