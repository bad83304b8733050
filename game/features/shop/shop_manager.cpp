/*
 * Holds what the shop knows from the server and decides which sections, prices and red dots the
 * player sees. The constructor restores most of the state from the preferences, so there is
 * something to show before the first answer. After a login the shop asks for fresh data; listeners
 * pass the answers to the Update methods, which replace the state and store much of it again. The
 * questions further down combine that state with the server's clock, the connection, the keys and
 * the adverts left, and work out their result at each call.
 */
#include "game/features/shop/shop_manager.h"

#include <algorithm>
#include <climits>

#include "game/data/kept_offers.h"
#include "game/data/neighbours.h"
#include "game/data/player_prefs.h"
#include "game/data/server_clock.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/shop/month_cards.h"
#include "game/features/shop/store.h"
#include "game/features/shop/up_boxes.h"
#include "game/framework/glog.h"
#include "game/framework/saturate.h"
#include "game/net/audience.h"
#include "game/net/requests.h"
#include "game/protocol/activity.pb.h"
#include "game/protocol/pay.pb.h"
#include "game/protocol/shop.pb.h"
#include "game/protocol/super_equip.pb.h"
#include "game/storage/json_text.h"
#include "game/tables/shop.h"

namespace game {

using namespace PlayerPrefsMgr;
using namespace Proto::Shop;
using namespace Proto::SuperEquip;

namespace {

constexpr uint32_t FreeDiamonds = 1;  // its position in the daily store
constexpr int KeysForTen = 10;

ShopManager& shop() { return ShopManager::Instance(); }
int64_t serverTime() { return GameUtils::TimeMgr::FakeServeUTC(); }
// A valid super card counts as a loaded advert, so its owner needn't wait for a real one.
bool isAdLoaded() { return MonthCardManager::Instance().IsSuperCardValid() || neighbours().isAdLoaded(); }
bool isUnlocked(SystemType system) { return neighbours().isUnlocked(system); }
bool isUpBoxOpen(UpBoxType type) { return UpBoxDataManager::Instance().IsUpBoxOpen(type); }

// The order here is the order on the shop page. The conditions are asked anew at each call, so a
// section comes and goes with the clock or the connection. Three sections share eEquipUp; asking
// for that kind succeeds if one of them is open.
const ShopPopItem sections[] = {
    {ShopPopKind::eChapterBox, "ShopChapterBoxPanel",
     [] { return isUnlocked(SystemType::ChapterBoxPurchase) && !shop().ChapterBoxes().empty(); }},
    {ShopPopKind::eDailyStore, "ShopDailyStorePanel",
     [] { return isUnlocked(SystemType::Page_Shop_DailyStore) && shop().IsDailyStoreValid(); }},
    {ShopPopKind::eTimeLimitDiamondBox, "ShopTimeLimitSEquipUpBoxPanel",
     [] { return shop().GetSuperEquip().endTimestamp > serverTime(); }},
    {ShopPopKind::eEquipUp, "ShopEquipUpBoxPanel", [] { return isUpBoxOpen(UpBoxType::eUpBox); }},
    {ShopPopKind::eEquipUp, "ShopChristmasEquipUpPanel", [] { return isUpBoxOpen(UpBoxType::eChristmasUpBox); }},
    {ShopPopKind::eEquipUp, "ShopMonthlyEquipUpBoxPanel", [] { return isUpBoxOpen(UpBoxType::eMonthlyUpBox); }},
    {ShopPopKind::eDiamondBox, "ShopDiamondBoxPanel", [] { return true; }},
    {ShopPopKind::ePurchaseDiamond, "ShopPurchaseDiamondPanel", hasStore},
    {ShopPopKind::eDiamondToCoin, "ShopDiamondToCoinPanel", [] { return true; }},
};

// Keeps the order of the table and returns pointers into it, which stay good because the table is
// static. `wanted` comes first, so the conditions of other kinds aren't evaluated.
template <class Wanted>
std::vector<const ShopPopItem*> shown(Wanted wanted) {
  std::vector<const ShopPopItem*> items;
  for (const ShopPopItem& item : sections) {
    if (wanted(item.Kind) && item.IsShow()) items.push_back(&item);
  }
  return items;
}

void takeDraws(const Proto::Activity::ActivityGetListResponse& answer) {
  shop().UpdateSuperEquipData(answer.superequipdto());
}
void askForShop(const Proto::User::UserLoginResponse&, bool) { shop().RequestShopGetInfo(false); }

// The data are taken here whoever sent the request, so the callbacks of requests needn't store
// anything. A purchase answer without diamond offers is passed over, and the offers stay as they
// are.
AT_START(hear<ShopGetInfoResponse>([](const auto& info) { shop().UpdateByResponse(info); }) &&
         hear<ShopBuyCoinsResponse>([](const auto& gold) { shop().SetBuyCoinFree(gold.isbuycoinfree()); }) &&
         hear<ShopOpenBoxResponse>([](const auto& boxes) { shop().UpdateBoxes(boxes); }) &&
         hear<Proto::Pay::PayInAppPurchaseResponse>([](const auto& paid) {
           if (!paid.diamondsconfig().empty()) shop().UpdateRechargeDiamondConfig(paid.diamondsconfig());
         }) &&
         hear<SuperEquipDrawResponse>([](const auto& drawn) { shop().UpdateSuperEquipData(drawn.superequipdto()); }) &&
         hear<SuperEquipGetInfoResponse>([](const auto& info) { shop().UpdateSuperEquipData(info.superequipdto()); }));
AT_START(audience().activities += Delegate<const Proto::Activity::ActivityGetListResponse&>::to<&takeDraws>(),
         audience().loggedIn += Delegate<const Proto::User::UserLoginResponse&, bool>::to<&askForShop>());

}  // namespace

// The draws in superEquip_ aren't restored; their section needs an end later than now, which comes
// with the server's list.
ShopManager::ShopManager()
    : dailyStore_(FromJson<ShopDailyStoreInfo>(ShopDailyStoreConfig.Get())),
      rechargeDiamonds_(FromJson<ShopRechargeDiamondData>(ShopRechargeDiamondConfig.Get())),
      diamondToCoin_(FromJson<LocalShopDiamondToCoinData>(ShopDiamondToCoin.Get())),
      chapterBoxes_(FromJson<ShopChapterData>(ShopChapterBoxData.Get())),
      largeBox_(FromJson<ShopDiamondBoxInfo>(ShopDiamondBoxConfig.Get())),
      smallBox_(FromJson<ShopDiamondBoxInfo>(ShopSmallBoxConfig.Get())) {}

void ShopManager::RequestShopGetInfo(bool ifForce, std::function<void()> onSuccess, std::function<void(int)> onError) {
  // The answer itself goes to UpdateByResponse through the listener above; this just tells the
  // caller that it came.
  const auto came = [=](const ShopGetInfoResponse&) {
    if (onSuccess) onSuccess();
  };
  NetworkManager::RequestShopGetInfo(ifForce, came, onError);
}

void ShopManager::UpdateByResponse(const ShopGetInfoResponse& answer) {
  largeBox_ = {answer.largeboxadtime(), answer.largeboxpurplecount()};
  // Sets the time alone, unlike the large box, whose count of purple items comes with the answer.
  smallBox_.TimeStamp = answer.smallboxadtime();
  storeBoxes();

  dailyStore_.UpdateStores(answer.dailystores());
  // The free diamonds are the entry paid for with an advert. Its state is copied into fields of
  // its own, which HasDailyStoreFreeReward and IsDailyDiamondAdReady read; with several such
  // entries the last one would win.
  for (const auto& [position, store] : dailyStore_.DailyStoreDic) {
    if (store.priceType != int(DailyStorePriceType::eAd)) continue;
    dailyStore_.m_diamondFree = store.isFree;
    dailyStore_.m_diamondAdTimestemp = store.adTimestamp;
    dailyStore_.m_diamondFreeTotalCount = store.adTotalCnt;
  }
  // An answer without entries leaves the old reset time.
  if (!dailyStore_.DailyStoreDic.empty()) dailyStore_.SystemResetTime = answer.systemresettimestamp();
  ShopDailyStoreConfig.SetIfChanged(ToJson(dailyStore_));

  updateChapterBoxes(answer.shopchaptergifts());
  UpdateRechargeDiamondConfig(answer.diamondsconfig());
  ShopRechargeDiamondConfig.SetIfChanged(ToJson(rechargeDiamonds_));
  SetBuyCoinFree(answer.isbuycoinfree());

  // Sent last, so that listeners find the boxes, the daily store and the offers already updated.
  EventManager::Dispatcher().PushEvent(EventType::UIMain_UpdateShopUI);
}

void ShopManager::updateChapterBoxes(const Repeated<ShopChapterGift>& gifts) {
  ShopChapterData fresh = ShopChapterData::CreateByResponse(gifts);
  std::vector<ChapterBoxData>& boxes = fresh.ChapterBoxDataList;
  // Lower numbers come first; boxes of equal priority keep the server's order, which also keeps
  // the stored text the same from one answer to the next.
  std::stable_sort(boxes.begin(), boxes.end(),
                   [](const auto& one, const auto& other) { return one.Priority < other.Priority; });
  const bool isOther = ShopChapterBoxData.SetIfChanged(ToJson(fresh));
  // Returns without an event if the stored text is unchanged and the number of boxes agrees. The
  // text alone isn't enough: with three boxes in the answer and two in ChapterBoxes(), the list is
  // replaced even though the text is the same.
  if (!isOther && boxes.size() == ChapterBoxes().size()) return;
  chapterBoxes_ = std::move(fresh);
  EventManager::Dispatcher().PushEvent(EventType::UIMain_ShopChapterDataChanged);
}

void ShopManager::UpdateBoxes(const ShopOpenBoxResponse& answer) {
  largeBox_ = {answer.largeboxadtime(), answer.largeboxpurplecount()};
  smallBox_.TimeStamp = answer.smallboxadtime();
  storeBoxes();
}

void ShopManager::storeBoxes() {
  ShopSmallBoxConfig.Set(ToJson(smallBox_));
  ShopDiamondBoxConfig.Set(ToJson(largeBox_));
}

void ShopManager::UpdateRechargeDiamondConfig(const Repeated<DiamondsConfigDto>& configs) {
  rechargeDiamonds_.UpdateConfigs(configs);
}

void ShopManager::SetBuyCoinFree(bool isFree) {
  diamondToCoin_.m_isBuyCoinFree = isFree;
  ShopDiamondToCoin.Set(ToJson(diamondToCoin_));
}

void ShopManager::UpdateSuperEquipData(const Repeated<SuperEquipDto>& activities) {
  // An empty list keeps the former activity. Otherwise the first one counts and the rest are
  // ignored.
  if (activities.empty()) return;
  const SuperEquipDto& first = activities[0];
  superEquip_ = {first.activityid(), saturated<int>(first.configid()), saturated<int>(first.purplecount()),
                 saturated<int>(first.supercount()), saturated<int64_t>(first.endtimestamp())};
  if (const EquipmentBoxRow* box = CsvAssistant::GetEquipmentBoxCsv().GetRowByKey(superEquip_.configId)) {
    // The limit is the last number of the second group in SLimit. Without a second group it
    // becomes INT_MAX, so the test below can't fail.
    const int heirloomLimit = box->SLimit.size() > 1 ? box->SLimit[1].back() : INT_MAX;
    if (superEquip_.purpleCount > box->PurpleLimit) GLog::LogError("PurpleCount > {0}", box->PurpleLimit);
    if (superEquip_.superCount > heirloomLimit) GLog::LogError("SuperCount > {0}", heirloomLimit);
  }
  // These checks, like the ones above, merely log; the data have already been taken over.
  if (first.starttimestamp() == 0) GLog::LogError("activityData.StartTimestamp == 0!");
  if (first.endtimestamp() == 0) GLog::LogError("activityData.EndTimestamp == 0!");
  if (first.endtimestamp() < first.starttimestamp()) GLog::LogError("StartTimestamp>EndTimestamp");
}

std::vector<const ShopPopItem*> ShopManager::GetShopPageItems() {
  return shown([](ShopPopKind) { return true; });
}

std::vector<const ShopPopItem*> ShopManager::GetShopPopItems() {
  return shown(
      [](ShopPopKind kind) { return kind == ShopPopKind::eChapterBox || kind == ShopPopKind::ePurchaseDiamond; });
}

bool ShopManager::IsPopItemShown(ShopPopKind kind) {
  return !shown([=](ShopPopKind other) { return other == kind; }).empty();
}

// The reset second itself already counts as expired: with a reset at 1000, the store is valid up
// to 999.
bool ShopManager::IsDailyStoreExpired() const { return serverTime() >= int64_t(dailyStore_.SystemResetTime); }

bool ShopManager::IsDailyStoreValid() const {
  // Needs a connection too, so entries restored from the preferences aren't offered while offline.
  return NetworkManager::IsNetConnect() && !dailyStore_.DailyStoreDic.empty() && !IsDailyStoreExpired();
}

// Ready from the second after the stored one: 1000 allows the advert at 1001.
bool ShopManager::IsDailyDiamondAdReady() const { return int64_t(dailyStore_.m_diamondAdTimestemp) < serverTime(); }

bool ShopManager::HasDailyStoreFreeReward() const {
  const auto place = dailyStore_.DailyStoreDic.find(FreeDiamonds);
  // The section test covers the unlocked system, the connection and the reset time. The test for a
  // missing entry has to come before `place` is used below.
  if (!IsPopItemShown(ShopPopKind::eDailyStore) || place == dailyStore_.DailyStoreDic.end()) return false;
  if (place->second.priceType != int(DailyStorePriceType::eAd) || place->second.isBuy) return false;
  // A free claim needs nothing more. Otherwise three things must hold: showings left today, the
  // waiting time over, and an advert loaded.
  return dailyStore_.m_diamondFree ||
         (GetAdShowTimesLeft(AdsShowType::eDailyStore1) > 0 && IsDailyDiamondAdReady() && isAdLoaded());
}

bool ShopManager::HasSmallBoxKey() { return VekGame::User()->UserInfo.SmallBoxKeyCount > 0; }
bool ShopManager::HasLargeBoxKey() { return VekGame::User()->UserInfo.LargeBoxKeyCount > 0; }

bool ShopManager::IsBoxAdReady(ShopBoxType box) const {
  // The box of ten can't be opened by advert, so it is never ready.
  if (box != ShopBoxType::eLargeBox && box != ShopBoxType::eSmallBox) return false;
  const uint64_t from = (box == ShopBoxType::eLargeBox ? largeBox_ : smallBox_).TimeStamp;
  return isAdLoaded() && serverTime() >= int64_t(from);
}

ShopManager::Cost ShopManager::GetShopBoxCostType(ShopBoxType box) {
  using enum ShopCostType;
  if (box == ShopBoxType::eTenBox) {
    // Keys pay for all ten or not at all: with 9 keys the price is in diamonds, with 10 in keys.
    return {VekGame::User()->UserInfo.LargeBoxKeyCount >= KeysForTen ? eKey : eDiamond, eDiamond, false};
  }
  if (box != ShopBoxType::eLargeBox && box != ShopBoxType::eSmallBox) {
    GLog::LogError("GetShopBoxCostType == invalid:{0}", int(box));
    return {eDiamond, eDiamond, false};
  }
  const bool isSmall = box == ShopBoxType::eSmallBox;
  // What the player pays without an advert: a key if there is one, otherwise diamonds.
  const ShopCostType own = (isSmall ? HasSmallBoxKey() : HasLargeBoxKey()) ? eKey : eDiamond;
  if (GetAdShowTimesLeft(isSmall ? AdsShowType::eDiamondBoxSmall : AdsShowType::eDiamondBoxLarge) < 1) {
    return {own, eDiamond, false};
  }
  // The advert comes first and the player's own means second. With a showing left and one small
  // key, the small box gives eAd, eKey, true; after the last showing it gives eKey, eDiamond,
  // false. Only the showings left count here; IsBoxAdReady tells whether the waiting time is over.
  return {eAd, own, true};
}

bool ShopManager::HasShopRedDot() const {
  // One reason is enough. The cheap reads of keys and flags are mixed with tests that walk the
  // sections, and evaluation stops at the first that holds. Chapter boxes and diamond packs don't
  // light the dot.
  return IsBoxAdReady(ShopBoxType::eLargeBox) || IsBoxAdReady(ShopBoxType::eSmallBox) || HasDailyStoreFreeReward() ||
         HasSmallBoxKey() || HasLargeBoxKey() ||
         (GetAdShowTimesLeft(AdsShowType::eDiamondToCoin) > 0 && isAdLoaded()) || IsBuyCoinFree();
}

}  // namespace game
