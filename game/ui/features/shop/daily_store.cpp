// The daily store: a few goods for gold or diamonds, each once, and a free one, which can be taken again for adverts.
#include "game/data/kept_offers.h"
#include "game/data/neighbours.h"
#include "game/data/rules/items.h"
#include "game/data/server_clock.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/shop/adverts.h"
#include "game/localisation/language_manager.h"
#include "game/net/requests.h"
#include "game/panels/show_tips.h"
#include "game/panels/widgets/time_count_down_ctrl.h"
#include "game/protocol/shop.pb.h"
#include "game/resources/local_scene_object_pool.h"
#include "game/resources/sprite_manager.h"
#include "game/services/analytics/sdk_analytics.h"
#include "game/ui/features/rewards/props_info.h"
#include "game/ui/features/rewards/reward_item_ctrl.h"
#include "game/ui/features/shop/selling.h"
#include "game/ui/features/shop/shop_stack.h"

namespace game {

namespace {

// Sells the day's offers as cards that are rebuilt from the shop data whenever the section is
// shown. A card copies its offer, and a tap leads to one of three ways: taking the free thing,
// watching an advert for it, or confirming a price. All three end in Purchase, which sends the
// request and then fetches the shop data again, whether the answer was good or bad. Between
// rebuilds, UpdateUI keeps the waiting time, the red dot and the grey state current.
constexpr AdsShowType Advert = AdsShowType::eDailyStore1;

ShopManager& shop() { return ShopManager::Instance(); }

class ShopDailyStoreOneCtrl : public Component {
 public:
  static void describe(Fields<ShopDailyStoreOneCtrl>& f) {
    f.need(FIELDS(ShopDailyStoreOneCtrl, ChildButton, Ground, Text_Name, RewardItem, CostRoot, CostText, FreeRoot, Film,
                  Text_Free, Text_AdsTime, FinishRoot, FinishText, RedDotCtrl, m_disCountNode, Text_Discount));
  }

  void Init(const DailyStore& store);
  void OnLanguageChange();
  void UpdateAds();

 protected:
  void created() override;

 private:
  bool IsFree() const { return offer_.priceType == int(DailyStorePriceType::eAd); }
  // Free without an advert. Once this has been used, the same offer goes on for adverts.
  bool IsFreeNow() const { return IsFree() && shop().DailyStore().m_diamondFree; }
  CurrencyType Currency() const {
    // Whatever isn't priced in gold counts as diamonds, the free offer included.
    return offer_.priceType == int(DailyStorePriceType::eGold) ? CurrencyType::Gold : CurrencyType::Diamond;
  }
  // The free offer is only finished when both ways are used up: with the free turn gone and two
  // adverts left it is still open, with none left it is sold out.
  bool IsSoldOut() const { return offer_.isBuy || (IsFree() && !IsFreeNow() && AdvertsLeft() < 1); }
  static int AdvertsLeft() { return PlayerPrefsMgr::GetAdShowTimesLeft(Advert); }

  void OnClick();
  void OnPicture(RewardItemCtrl& picture);
  void Ask();
  void WatchAdvert();
  std::function<void()> Purchase(bool isAd) const;

  Ref<ButtonCtrl> ChildButton;  // the whole card
  Ref<Image> Ground;
  Ref<Text> Text_Name;
  Ref<RewardItemCtrl> RewardItem;
  Ref<Object> CostRoot, FreeRoot, FinishRoot;  // one of them is visible: the price, "free", or the mark for sold
  Ref<Object> Film;                            // beside "free": an advert is needed
  Ref<GoldTextCtrl> CostText;
  Ref<Text> Text_Free, Text_AdsTime, FinishText;  // Text_AdsTime: time until the next advert
  Ref<RedNodeCtrl> RedDotCtrl;
  Ref<Image> m_disCountNode;
  Ref<Text> Text_Discount;
  // A copy, so the card doesn't depend on the shop data staying in place.
  DailyStore offer_;
  // What the button was last told, so that UpdateAds can pass on changes only.
  bool isGray_ = false;
};

void ShopDailyStoreOneCtrl::created() {
  // Wired once, although the pool hands the card out again for other offers: the handlers read the
  // offer at the time of the tap.
  ChildButton->onClick = Delegate<>::to<&ShopDailyStoreOneCtrl::OnClick>(this);
  RewardItem->OnClickAction = Delegate<RewardItemCtrl&>::to<&ShopDailyStoreOneCtrl::OnPicture>(this);
  RedDotCtrl->SetType(RedNodeType::eWarning);
}

void ShopDailyStoreOneCtrl::Init(const DailyStore& store) {
  // Must come first, as the questions about price and state below all read the offer.
  offer_ = store;
  RewardItem->SetData(offer_.reward);
  Ground->setSprite(SpriteManager::GetUICommon(IsFree() ? "UICommon_CubeBG_1" : "UICommon_CubeBG_0"));
  // The three conditions exclude each other, so one of the roots is visible for any offer.
  CostRoot->setActive(!IsSoldOut() && !IsFree());
  FreeRoot->setActive(!IsSoldOut() && IsFree());
  Film->setActive(!IsFreeNow());
  FinishRoot->setActive(IsSoldOut());
  CostText->SetCurrencyType(Currency());
  CostText->SetValue(std::string_view(std::to_string(offer_.price)));

  const int tenths = offer_.discount;  // tenths of the usual price
  // Only 1 to 9 tenths are a reduction; 0 and 10 mean the usual price. The free offer never shows
  // one.
  const bool isCheaper = !IsFree() && tenths > 0 && tenths < 10;
  m_disCountNode->object().setActive(isCheaper);
  // The badge depends on how much is left to pay: 8 tenths take the first picture, 5 the second
  // and 2 the third.
  m_disCountNode->setSprite(SpriteManager::GetUICommon(tenths > 6   ? "DailyStore_Discount_1"
                                                       : tenths > 3 ? "DailyStore_Discount_2"
                                                                    : "DailyStore_Discount_3"));
  UpdateAds();
}

void ShopDailyStoreOneCtrl::OnLanguageChange() {
  // A free turn counts as one, which gives the plain "free" text. With three adverts left, the
  // text names the 3.
  const int times = IsFreeNow() ? 1 : AdvertsLeft();
  Text_Name->set(VornethOutside::DailyStoreNames::GetItemName(offer_.reward.DropId));
  FinishText->set(SoldText(IsFree()));
  Text_Free->set(times > 1 ? say("DailyShop_Free_Diamond_Times", times) : say("ShopUI_DailyStoreFree"));
  // Init has decided whether there is a reduction. Without one, no text is looked up for the
  // number; with 7 tenths the key is "ShopUI_DailyStoreDiscount7".
  if (!m_disCountNode->object().active()) return;
  Text_Discount->set(say(Utils::FormatString("ShopUI_DailyStoreDiscount{0}", offer_.discount)));
}

void ShopDailyStoreOneCtrl::UpdateAds() {
  // Seconds until the next advert: a time stamp of 1000 at the time 940 gives 60. Signed numbers
  // are needed, since the result is negative once the time has passed.
  const int64_t wait = int64_t(shop().DailyStore().m_diamondAdTimestemp) - GameUtils::TimeMgr::FakeServeUTC();
  // The countdown belongs only to the stage where adverts pay for the offer. It still shows at
  // zero and disappears one second later.
  const bool isForAdvert = IsFree() && !IsSoldOut() && !IsFreeNow(), waits = isForAdvert && wait >= 0;
  Text_AdsTime->object().setActive(waits);
  if (waits) Text_AdsTime->set(LanguageManager::Instance().FormatTimeSpan(std::chrono::seconds(wait)));
  RedDotCtrl->SetValue(IsFree() && AdvertsLeft() > 0 && shop().IsDailyDiamondAdReady());
  const bool lacksAdvert = isForAdvert && !AdsPlatformHelper::IsReady(Advert);
  // This runs at each update, so the button is only told when the state differs from the last one.
  if (std::exchange(isGray_, lacksAdvert) != lacksAdvert) ChildButton->SetGray(lacksAdvert);  // a press tells why
}

// ---- buying

void ShopDailyStoreOneCtrl::OnClick() {
  // The order matters: a used-up free offer must stop here before it is taken for an advert offer,
  // and the free turn goes before the adverts.
  if (IsSoldOut()) return GameUtils::Tips::Show(ETips::Tips_DailyStoreBought);
  // Purchase only prepares the action; the second pair of brackets runs it at once.
  if (IsFreeNow()) return Purchase(false)();
  if (IsFree()) return WatchAdvert();
  Ask();
}

// Explains the item. For equipment on sale, the purchase panel does that.
void ShopDailyStoreOneCtrl::OnPicture(RewardItemCtrl& picture) {
  const bool isForSale = !IsFree() && GetItemType(offer_.reward.DropId) == ItemType::eEquip;
  isForSale ? Ask() : CommonPropsInfoManager::ShowReward(picture);
}

void ShopDailyStoreOneCtrl::Ask() {
  // The purchase is prepared when the question opens, not when it is answered, so it stays tied to
  // the offer that the player saw.
  AskToBuy({Text_Name->get(), offer_.reward, Currency(), offer_.price, IsSoldOut()}, Purchase(false));
}

void ShopDailyStoreOneCtrl::WatchAdvert() {
  using namespace SdkAnalytics;
  if (neighbours().isAdLoaded()) {
    // An advert is there, but the pause since the last one isn't over. The tip borrows the
    // remaining time from the card's own countdown text.
    if (!shop().IsDailyDiamondAdReady()) {
      return GameUtils::Tips::ShowTipsInfo(say("DailyShop_AD_CD", Text_AdsTime->get()));
    }
    Track_Ad(Advert, Const_Click);
    // If the advert can't be started, control goes on to the same report and tip as when none was
    // loaded.
    if (AdsPlatformHelper::Watch(Advert, Purchase(true))) return;
  }
  Track_Ad(Advert, Const_Show, Const_Fail, Const_Ad_Not_Ready);
  GameUtils::Tips::Show(ETips::Tips_AdNotReady);
}

// Buys the offer that is shown now, even if the callback runs later: at midnight, another offer takes its place. An
// advert that was watched over midnight still pays, since the free thing is there every day.
std::function<void()> ShopDailyStoreOneCtrl::Purchase(bool isAd) const {
  using namespace SdkAnalytics;
  const auto askAnew = [] { shop().RequestShopGetInfo(true); };
  // Keeps a reference to the picture, from which the gains are shown, but nothing else of the
  // card.
  const auto bought = [=, card = Ref(&RewardItem->object())](const Proto::Shop::ShopDailyStoreBuyItemResponse& answer) {
    // The reward is reported on the server's answer, not at the end of the advert, so a refusal
    // counts as a failure in the same statistics.
    if (isAd) Track_Ad(Advert, Const_Reward, Const_Success, "", &answer.commondata());
    ShowGains(answer.commondata(), ItemFlyAmount::ePile, card);
    askAnew();
  };
  // A refusal can mean that the shown data are out of date, so they are fetched again here too.
  const auto refused = [=](int code) {
    if (isAd) Track_Ad(Advert, Const_Reward, Const_Fail, std::to_string(code));
    askAnew();
  };
  // The reset time of the present offers, kept now because the shop data may already be those of
  // the next day when the action runs.
  const auto until = int64_t(shop().DailyStore().SystemResetTime);
  // Place, currency and price are fixed here, and the action doesn't touch the card again. An
  // advert purchase is not marked as free, so at most one of the two flags in the request is true.
  return [=, place = offer_.position, isFree = IsFree() && !isAd, currency = Currency(), price = offer_.price] {
    if (!isAd && GameUtils::TimeMgr::FakeServeUTC() >= until) return askAnew();
    // Only a purchase with a price is checked against what the player owns.
    if (!isFree && !isAd && !CanPay(currency, price)) return;
    NetworkManager::RequestShopDailyStoreBuyItemRequest(place, isFree, isAd, bought, refused);
  };
}

// ---- the section

class ShopDailyStoreCtrl : public ShopItemCtrl {
 public:
  static void describe(Fields<ShopDailyStoreCtrl>& f) {
    f.need(FIELDS(ShopDailyStoreCtrl, item, m_itemLayout, TextTime));
  }

  void OnInit() override {
    pool_ = &LocalSceneObjectPool::Create(object());
    pool_->CreateCache<ShopDailyStoreOneCtrl>(item->object());
  }
  void OnShowView() override {
    pool_->Collect<ShopDailyStoreOneCtrl>();
    cells_.clear();
    // The cards follow the order of the dictionary. The place isn't passed on, since the offer
    // carries its own position for the request.
    for (const auto& [place, offer] : shop().DailyStore().DailyStoreDic) {
      cells_.emplace_back(pool_->DeQueue<ShopDailyStoreOneCtrl>());
      cells_.back()->object().setParent(m_itemLayout.get());
      cells_.back()->Init(offer);
    }
    // Counts down to the same moment after which Purchase refuses to send an offer without an
    // advert.
    TextTime->ShowTimeCountDown(int64_t(shop().DailyStore().SystemResetTime));
  }
  void OnLanguageRefresh() override {
    for (const auto& cell : cells_) cell->OnLanguageChange();
  }
  void UpdateUI() override {
    // The event is pushed at each update for as long as the store isn't valid; the cards are still
    // updated in the same call.
    if (!shop().IsDailyStoreValid())
      EventManager::Dispatcher().PushEvent(EventType::UIMain_UpdateShopUI);  // removes it
    for (const auto& cell : cells_) cell->UpdateAds();
  }
  // The counterpart of the start in OnShowView, so the countdown doesn't go on for a closed
  // section.
  void OnCloseView() override { TextTime->StopTimeCountDown(); }

 private:
  Ref<ShopDailyStoreOneCtrl> item;  // copied for each
  Ref<Object> m_itemLayout;
  Ref<TimeCountDownCtrl> TextTime;
  Ref<LocalSceneObjectPool> pool_;
  std::vector<Ref<ShopDailyStoreOneCtrl>> cells_;
};

AT_START(registerComponent<ShopDailyStoreCtrl>("ShopDailyStoreCtrl") &&
         registerComponent<ShopDailyStoreOneCtrl>("ShopDailyStoreOneCtrl"));

}  // namespace
}  // namespace game
