// Packs that are available for a limited time, each once: one for watching an advert, the others for money. There are
// pages for the day, the week and the month. If the server offers none for a period, the page says that new ones will
// come. Without a store, there is only the day's page.
#include "game/data/server_clock.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/shop/adverts.h"
#include "game/features/shop/show_rewards.h"
#include "game/features/shop/store.h"
#include "game/localisation/language_manager.h"
#include "game/panels/show_tips.h"
#include "game/panels/ui_manager.h"
#include "game/panels/widgets/common_widgets.h"
#include "game/panels/widgets/mark.h"
#include "game/panels/widgets/time_count_down_ctrl.h"
#include "game/protocol/pay.pb.h"
#include "game/resources/sprite_manager.h"
#include "game/services/analytics/sdk_analytics.h"
#include "game/tables/shop.h"
#include "game/ui/features/offers/asking.h"
#include "game/ui/features/offers/charge_days.h"
#include "game/ui/features/rewards/props_info.h"
#include "game/ui/features/rewards/reward_item_ctrl.h"
#include "game/ui/features/shop/selling.h"

namespace game {

namespace {

// The index of an entry is also the index of its tab and the value of page_: tab 1 shows the Week
// packs. The panel's Tabs must not outnumber these entries, as OnInit reads pages[i] for each tab.
constexpr struct {
  GiftPackPeriod period;
  const char *tab, *title;
  AdsShowType advert;
} pages[] = {{GiftPackPeriod::Day, "GiftPackBtn_Day", "GiftPackTitle_Day", AdsShowType::eDayGiftPack},
             {GiftPackPeriod::Week, "GiftPackBtn_Week", "GiftPackTitle_Week", AdsShowType::eWeekGiftPack},
             {GiftPackPeriod::Month, "GiftPackBtn_Month", "GiftPackTitle_Month", AdsShowType::eMonthGiftPack}};

MonthGiftPackManager& packs() { return MonthGiftPackManager::Instance(); }

// The card of one pack. An empty iapId marks a pack that is paid for with an advert. Cards are
// pooled, so one card can show different packs over time, and SetData has to set each part for
// each case.
class MonthGiftPackItemCtrl : public Component {
 public:
  static void describe(Fields<MonthGiftPackItemCtrl>& f) {
    f.need(FIELDS(MonthGiftPackItemCtrl, Button_Pack, Bg, TipsText, RewardRoot, RewardItem, PurchaseNode, PurchaseText,
                  AdNode, DiscountObj, TickObj, TickText, redNode));
  }

  void SetData(const GiftPackDayData& pack, AdsShowType advert) {
    giftData_ = pack;
    place_ = advert;
    const bool isFree = pack.iapId.empty();
    // The purchase is tested first, so a pack that was taken gets "imgbig_2" whether it was free
    // or not. Otherwise a free one gets "imgbig_3" and one for money "imgbig_4".
    Bg->setSprite(SpriteManager::GetGiftPackUI(pack.isBuy ? "imgbig_2" : isFree ? "imgbig_3" : "imgbig_4"));
    TipsText->set(say(pack.tableRow->NameLanguageId));
    PurchaseText->set(PriceText(*pack.tableRow, pack.iapId));
    Button_Pack->object().get<OnPurpose>()->setEnabled(!isFree);
    // At most one of the price, the advert sign and the tick is visible: the tick once isBuy is
    // set, before that the advert sign for a free pack or the price for the others.
    PurchaseNode->setActive(!pack.isBuy && !isFree);
    AdNode->setActive(!pack.isBuy && isFree);
    TickObj->setActive(pack.isBuy);
    TickText->set(SoldText(isFree));
    DiscountObj->setActive(!isFree);
    redNode->SetType(RedNodeType::eWarning);
    redNode->SetValue(!pack.isBuy && isFree);
    ShowContents(*RewardRoot, *RewardItem, pack.rewardList);
  }

 protected:
  void created() override { Button_Pack->onClick = Delegate<>::to<&MonthGiftPackItemCtrl::OnClickPack>(this); }

 private:
  void OnClickPack() {
    // This test must come first: a free pack that was already taken still has an empty iapId and
    // would otherwise start another advert.
    if (giftData_.isBuy) return GameUtils::Tips::Show(ETips::Tips_DailyStoreBought);
    if (giftData_.iapId.empty()) return WatchAdvert();
    // The callback captures nothing from the card, which may show another pack by the time the
    // purchase is answered. The new request brings the manager's packs up to date.
    BuyForMoney(giftData_.iapId, [](const PurchaseResponse& answer) {
      showRewards(answer.commondata());
      packs().RequestGiftPackGetInfo();
    });
  }

  void WatchAdvert() {
    using namespace SdkAnalytics;
    // The click is tracked before the attempt, so it counts even if no advert is ready.
    Track_Ad(place_, Const_Click);
    // The place and the pack's ID are copied, because a refresh during the advert can give this
    // card another pack. The reward must still go to the pack that was tapped.
    const auto claim = [place = place_, id = giftData_.tableRow->ID] {
      packs().RequestGiftPackRewardByAd(id, [=] {
        Track_Ad(place, Const_Reward, Const_Success);
        packs().RequestGiftPackGetInfo();
      });
    };
    // A false result is handled as "no advert ready": it is tracked as a failed show, and the
    // player gets a tip. Otherwise the rest happens in claim.
    if (AdsPlatformHelper::Watch(place_, claim)) return;
    Track_Ad(place_, Const_Show, Const_Fail, Const_Ad_Not_Ready);
    GameUtils::Tips::Show(ETips::Tips_AdNotReady);
  }

  Ref<ButtonCtrl> Button_Pack;  // the whole card
  Ref<Image> Bg;
  Ref<Text> TipsText, PurchaseText, TickText;  // its name, its price, and the mark after a purchase
  Ref<Object> RewardRoot;
  Ref<RewardItemCtrl> RewardItem;  // copied for each
  Ref<Object> PurchaseNode, AdNode, DiscountObj, TickObj;
  Ref<RedNodeCtrl> redNode;
  GiftPackDayData giftData_;
  AdsShowType place_{};
};

// The panel draws from the manager's GiftPackGroups and keeps no packs itself. Requests go to the
// manager, RefreshMonthGiftPackagePanel reports new data, and Refresh then rebuilds the current
// page. The same rebuild serves a change of tab or language.
class MonthGiftPackagePanelCtrl : public UIBase {
 public:
  static void describe(Fields<MonthGiftPackagePanelCtrl>& f) {
    f.also<UIBase>().need(FIELDS(MonthGiftPackagePanelCtrl, BackBtn, TabRow, Tabs, RedCtrl, TitleText, TimeCtrl, Soon,
                                 ItemCtrl, ItemRoot, dayChargeRewardCtrl, m_netNode));
  }

  void OnInit() override {
    BackBtn->onClick = Delegate<>::to<&UIBase::CloseSelf>(this);
    // The pool comes before the tabs, since a tab's callback leads to Refresh, which needs it.
    pool_ = &LocalSceneObjectPool::Create(*GetRoot());
    pool_->CreateCache<MonthGiftPackItemCtrl>(ItemCtrl->object());
    RedCtrl->SetType(RedNodeType::eWarning);
    for (size_t i = 0; i < Tabs.size(); ++i) {
      Tabs[i]->Init(i == 0, pages[i].tab, pages[i].tab, [this, i] { ShowGiftPack(i); });
    }
  }
  void OnShow() override {
    UIManager::Instance().ShowCurrency();
    // Listening starts before the request, so that the event with its result isn't missed.
    hearWhileOpen(EventType::RefreshMonthGiftPackagePanel,
                  EventDelegate::to<&MonthGiftPackagePanelCtrl::OnPacks>(this));
    // The cards stay hidden until the first request succeeds. After an error they remain hidden
    // while AskingCtrl offers its retry button.
    ItemRoot->setActive(false);
    TabRow->setActive(hasStore());
    m_netNode->Ask([](auto done, auto failed) { packs().RequestGiftPackGetInfo(done, failed); },
                   [this] { ItemRoot->setActive(true); });  // the packs arrive with an event
  }
  void OnLanguageChange() override { Refresh(); }
  void OnUpdate() override {
    constexpr int64_t Pause = 60;  // if the next packs are late, it asks once a minute
    const auto group = packs().GiftPackGroups.find(pages[page_].period);
    // An EndTime of 0 means that there is no end to wait for. Without a group there is nothing to
    // renew here either.
    if (group == packs().GiftPackGroups.end() || group->second.EndTime == 0) return;
    const int64_t now = GameUtils::TimeMgr::FakeServeUTC();
    // With an EndTime of 1000, the first request goes out at 1000 and, if the data still haven't
    // changed, the next at 1060. As askedAt_ starts at 0, the first one has no delay. The pause is
    // shared by the three pages.
    if (now < int64_t(group->second.EndTime) || now < askedAt_ + Pause) return;
    // Set before the request and not on its answer, so that the updates in between don't send more
    // requests.
    askedAt_ = now;
    packs().RequestGiftPackGetInfo();
  }
  void OnClose() override { UIManager::Instance().HideCurrency(); }

 private:
  void OnPacks(const Event&) { Refresh(); }

  void ShowGiftPack(size_t chosen) {
    // Has to be set before Refresh, which takes the period, title and advert from page_.
    page_ = chosen;
    for (size_t i = 0; i < Tabs.size(); ++i) {
      if (i != chosen) Tabs[i]->TriInActive();
    }
    Refresh();
  }

  void Refresh() {
    const auto group = packs().GiftPackGroups.find(pages[page_].period);
    const bool isFilled = group != packs().GiftPackGroups.end();
    TitleText->set(say(pages[page_].title));
    // The mark is for the Day packs whichever page is open.
    RedCtrl->SetValue(packs().HasRedDot(GiftPackPeriod::Day));
    // While the request is running or has failed, m_netNode is active, and a missing group doesn't
    // yet mean that there are no packs.
    Soon->setActive(!isFilled && !m_netNode->object().active());
    // The old cards go back before the early return below. Otherwise the cards of the previous
    // page would stay when the new page has no group.
    pool_->Collect<MonthGiftPackItemCtrl>();
    TimeCtrl->ShowTimeCountDown(isFilled ? int64_t(group->second.EndTime) : 0);
    if (!isFilled) return;
    dayChargeRewardCtrl->SetData(group->second);
    constexpr float Alone = 1.6f;  // without a store there is only the free pack, which would look lost on the page
    // This goes by the number of unlocked packs: exactly one gives a scale of 1.6, while none or
    // several give 1. The scale is set each time, so a larger one doesn't carry over to the next
    // page.
    const bool isAlone = std::ranges::count_if(group->second.DayDataList, &GiftPackDayData::IsUnlock) == 1;
    ItemRoot->setScale(vec3(isAlone ? Alone : 1));
    for (const GiftPackDayData& pack : group->second.DayDataList) {
      if (!pack.IsUnlock()) continue;
      MonthGiftPackItemCtrl& shown = *pool_->DeQueue<MonthGiftPackItemCtrl>();
      shown.object().setParent(ItemRoot.get());
      shown.SetData(pack, pages[page_].advert);
    }
  }

  Ref<ButtonCtrl> BackBtn;
  Ref<Object> TabRow;
  std::vector<Ref<ToggleCtrl>> Tabs;
  Ref<RedNodeCtrl> RedCtrl;
  Ref<Text> TitleText;
  Ref<TimeCountDownCtrl> TimeCtrl;
  Ref<Object> Soon;                     // visible if there are no packs at the moment
  Ref<MonthGiftPackItemCtrl> ItemCtrl;  // copied for each
  Ref<Object> ItemRoot;
  Ref<DayChargeRewardCtrl> dayChargeRewardCtrl;
  Ref<AskingCtrl> m_netNode;
  Ref<LocalSceneObjectPool> pool_;
  size_t page_ = 0;
  int64_t askedAt_ = 0;
};

AT_START(registerComponent<MonthGiftPackItemCtrl>("MonthGiftPackItemCtrl") &&
         registerComponent<MonthGiftPackagePanelCtrl>("MonthGiftPackagePanelCtrl"));

}  // namespace
}  // namespace game
