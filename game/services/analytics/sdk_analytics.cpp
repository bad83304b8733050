/*
 * Gathers what the game reports and passes it to TGAManager as named events. Some events come from
 * direct calls; login, purchases and changes to the player's items come through hooks set at the
 * start. An answer from the server doesn't say why it was asked for, so the battle, box, month
 * card, offer or advert behind it is noted beforehand and read when the answer arrives. Event and
 * property names are also matched in mmp_manager.cpp, so renaming one can silence a milestone.
 */
#include "game/services/analytics/sdk_analytics.h"

#include <map>

#include "game/data/equipment/equip_manager.h"
#include "game/data/kept_offers.h"
#include "game/data/rules/talents.h"
#include "game/data/shop_records.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/features/adverts/ad_slot.h"
#include "game/features/guide/guide_neighbours.h"
#include "game/features/shop/level_invest.h"
#include "game/features/shop/month_cards.h"
#include "game/features/shop/purchase_manager.h"
#include "game/files/player_prefs_encrypt.h"
#include "game/framework/crash_report.h"
#include "game/framework/glog.h"
#include "game/framework/numbers.h"
#include "game/net/audience.h"
#include "game/net/network_manager.h"
#include "game/protocol/common.pb.h"
#include "game/protocol/pay.pb.h"
#include "game/protocol/user.pb.h"
#include "game/services/analytics/battle_events.h"
#include "game/services/analytics/box_events.h"
#include "game/services/analytics/tga_manager.h"
#include "game/tables/constants.h"
#include "game/tables/mission.h"
#include "game/tables/shop.h"

namespace game::SdkAnalytics {

using Proto::Common::CommonData;
using TGAManager::Track;

namespace {

// Requests that the code below treats specially. All but Purchase get their source in sourceOf
// from what was noted before the answer, not from the table.
constexpr int BattleReport = 10405, Purchase = 10701, Box = 10603, HeirloomBox = 11303, CardReward = 10617;

// Track_Ad sets it, and the first get or cost event that is written takes it and clears it.
bool isAd = false;                // the next reward or cost belongs to an advert
// Only the address is kept, so the row must outlive the answer to the purchase.
const ShopRow* bought = nullptr;  // the last offer that the player tried to buy for money
// Set by BeginMonthCard, then read by sourceOf and Track_Month_Card once the reward is there.
struct {
  MonthCardType card;
  int days;
} collected;

// ---- the start

void Track_App_Install() {
  constexpr const char* Told = "app_install";
  // The key's presence is the mark, not its value, which is 0.
  if (PlayerPrefsEncrypt::HasKey(Told)) return;
  PlayerPrefsEncrypt::SetInt(Told, 0);
  Track("app_install");
}

void OnLogin(const Proto::User::UserLoginResponse& answer, bool) {
  // The account is set first, so that first_active and the player's data below are logged under
  // it.
  TGAManager::Login(answer.userid());
  CrashReport::SetKey("user_id", std::to_string(answer.userid()));
  if (answer.isnewuser()) Track("first_active");
  TGAManager::UpdateUserData();
}

Properties gained(const CommonData* changes) {  // items, then equipment
  if (!changes) return {};
  Items all = toDropItems(changes->reward());
  // A piece of equipment has no count in the answer, so each is listed as one.
  for (const auto& piece : changes->equipment()) all.push_back({int(piece.equipid()), 1});
  return ifAny("item_num", listOf(all));
}

// ---- what answers bring and cost

const std::map<int, const char*> sources = {
    // by number of the request
    {NetworkManager::ByMail, "郵件"},
    {10201, "道具使用"},
    {10303, "裝備穿戴"},
    {10305, "裝備升級"},
    {10307, "裝備合成"},
    {10309, "裝備分解"},
    {10403, "開啟關卡"},
    {10407, "關卡寶箱"},
    {10409, "復活"},
    {10411, "挑戰章節進度獎勵"},
    {10413, "購買每日玩法次數"},
    {10415, "打金本"},
    {10503, "任務"},
    {10505, "任務活躍度"},
    {10605, "購買體力"},
    {10607, "每日商店"},
    {10609, "金幣商店"},
    {10611, "首充禮包獎勵"},
    {10701, "內購"},
    {10705, "PC內購"},
    {10707, "內購"},
    {10903, "挂機"},
    {10905, "快速挂機"},
    {11001, "天賦升級"},
    {11103, "成長基金"},
    {11203, "開服嘉年華"},
    {11205, "開服嘉年華活躍度"},
    {11403, "每日禮包廣告"},
};

// Finds the source of a change from the number of the request that caused it. Battles, boxes and
// month cards come first, since one number covers several sources there. For an unlisted number
// the result is "NULL", with an error in the log from 10000 on: 10999 is logged, 200 isn't.
const char* sourceOf(int request) {
  constexpr int FirstOfPlayers = 10000;  // lower ones are for developers
  if (request == BattleReport) return battlePlace().source;
  if (request == Box || request == HeirloomBox) return BoxSource();
  if (request == CardReward) return collected.card == MonthCardType::Card ? "小月卡" : "大月卡";
  const auto known = sources.find(request);
  if (known != sources.end()) return known->second;
  if (request == NetworkManager::ByMail || request >= FirstOfPlayers) {
    GLog::LogError("SdkManager_Analytics_Data.GetGetSource m_get_request_id:{0} error.", request);
  }
  return "NULL";
}

Properties battleOf() { return {{"chapter", battlePlace().chapter}, {"wave", battlePlace().wave}}; }

void Track_Get(const CommonData& changes, int request) {
  const Items got = toDropItems(changes.reward());
  // Leaves before isAd is cleared, so that an advert which brought nothing can still mark the cost
  // that follows.
  if (!isAnything(got)) return;
  // Of the requests that count as purchases, only this one names its product; bought then holds
  // the offer from Track_Iap.
  const bool isPurchase = request == Purchase && bought;
  Track("get", {byKind(got),
                {"source", sourceOf(request)},
                {"product_id", isPurchase ? bought->IapId : ""},
                {"shop_id", isPurchase ? bought->ID : 0},
                {"if_ad", std::exchange(isAd, false)},
                request == BattleReport ? battleOf() : Properties()});
  const auto& level = changes.updateuserlevel();
  if (!level.ischange() || level.levelupreward().empty()) return;
  Track("levelup", {byKind(toDropItems(level.levelupreward())), {"level", level.userlevel().level()}});
}

void Track_Cost(const CommonData& changes, int request) {
  Items paid;
  // Copied into a sorted map, because the order of a protobuf map isn't defined and the log should
  // list the items by id.
  for (const auto& [item, count] : std::map(changes.costitems().begin(), changes.costitems().end())) {
    paid.push_back({int(item), int(count)});
  }
  // Equipment that was used up counts as a cost of one each.
  for (const uint32_t piece : changes.deleteequipids()) paid.push_back({int(piece), 1});
  if (!isAnything(paid)) return;
  Track("cost", {byKind(paid), {"source", sourceOf(request)}, {"if_ad", std::exchange(isAd, false)}, battleOf()});
}

void OnChanged(const CommonData& changes, int request) {
  // Gains go before costs: if an advert leads to both, the get event takes the if_ad mark and the
  // cost event reports false.
  Track_Get(changes, request);
  Track_Cost(changes, request);
}

// ---- purchases for money

const char* kindOf(const ShopRow& offer) {
  constexpr std::pair<int, const char*> kinds[] = {
      {100, "章節禮包"},  {200, "鑽石"},    {400, "日禮包"}, {5001, ""},
      {5002, "成長基金"}, {7002, "小月卡"}, {7003, "大月卡"}};  // each for ids below its number
  // Finds the first number above the id: 99 gives the chapter pack, 100 gives diamonds, 450 falls
  // below 5001 and gets an empty text, and 7002 gives the big month card. From 7003 on there is no
  // entry, which also gives an empty text.
  const auto kind = std::ranges::upper_bound(kinds, offer.ID, {}, &std::pair<int, const char*>::first);
  return kind == std::end(kinds) ? "" : kind->second;
}

// Called at the click with isOver false, and again at the end, where a missing answer means
// failure. The milestones rely on both calls: the click notes the earlier total, and a successful
// FINISH_SERVER counts the purchase.
void Track_Iap(const ShopRow& offer, bool isOver, const PurchaseResponse* answer) {
  bought = &offer;
  Track("iap", {gained(answer ? &answer->commondata() : nullptr),
                {"product_id", offer.IapId},
                {"shop_id", offer.ID},
                {"source", kindOf(offer)},
                {"product_price", Utils::ParseFloat(offer.Price)},
                {"step", isOver ? "FINISH_SERVER" : Const_Click},
                {"result", !isOver  ? ""
                           : answer ? Const_Success
                                    : Const_Fail},
                {"error_code", isOver && !answer ? "NULL" : ""}});
}

void Track_Ad_Debug(const AdLog& log) {
  Track("ad_debug", {{"ad_unit", log.unit},
                     {"step", log.step},
                     {"error_code", log.error},
                     {"count", log.count},
                     {"duration", log.duration},
                     {"ad_request_id", log.advert},
                     {"ad_network", log.network}});
}

// OnLogin, OnChanged, Track_Iap and Track_Ad_Debug are local to this file, so other code reaches
// them only through these hooks.
AT_START(audience().loggedIn += Delegate<const Proto::User::UserLoginResponse&, bool>::to<&OnLogin>(),
         audience().changed += Delegate<const CommonData&, int>::to<&OnChanged>(),
         onAnotherPlayer += Delegate<>::to<&Forget>(), guideNeighbours().track = &Track_Guide,
         onPurchase() = &Track_Iap, RemoteLog() = &Track_Ad_Debug);

// onAdvert in mmp_manager.cpp looks up some of these names, so a change here has to be made there
// too. Both kinds of revival share one name.
const std::map<AdsShowType, const char*> advertPlaces = {{AdsShowType::eDailyStore1, "每日商店"},
                                                         {AdsShowType::eDiamondToCoin, "廣告金幣"},
                                                         {AdsShowType::eQuickEarnings, "廣告加速挂機"},
                                                         {AdsShowType::ePowerBuy, "廣告體力"},
                                                         {AdsShowType::eDiamondBoxSmall, "SMALL"},
                                                         {AdsShowType::eDiamondBoxLarge, "LARGE"},
                                                         {AdsShowType::eRevive, "廣告復活"},
                                                         {AdsShowType::DailyMission_Gold, "打金本"},
                                                         {AdsShowType::DailyMission_AdRevive, "廣告復活"},
                                                         {AdsShowType::eDayGiftPack, "日禮包"},
                                                         {AdsShowType::eWeekGiftPack, "周禮包"},
                                                         {AdsShowType::eMonthGiftPack, "月禮包"}};

}  // namespace

void Forget() {
  // Otherwise the next player's first reward could be marked as coming from the previous player's
  // advert.
  isAd = false;
  forgetBattlePlace();
}

void Track_Log_in(int step, int error) {
  // Some steps of the login also bring other events, which are logged before the step itself.
  constexpr int Begins = 1, Loads = 10, PlayerIsRead = 20;
  if (step == Begins) Track("app_start_loading");
  if (step == Loads) Track_App_Install();
  if (step == PlayerIsRead) TGAManager::OnAppStart(false);
  // Negative steps are failures, and only they carry a code: step -3 with error 7 gives error_code
  // "7", while step 20 has no error_code at all.
  Track("log_in", {{"log_step", step}, ifAny("error_code", step < 0 ? std::to_string(error) : "")});
}

void Track_OpenWindow(std::string_view window) { Track("open_window", {{"windowid", window}}); }

void Track_Guide(int group, int subId, std::string_view step) {
  Track("guide", {{"guide_id", group}, {"guide_sub_id", subId}, {"step", step}});
}

void Track_ChapterBox_Get(const MissionBoxRow& box, const CommonData& got) {
  Track("chapter_get", {{"source", "主線關卡"},
                        {"chapter", box.ChapterId},
                        {"difficulty", 0},
                        {"wave", box.WaveId},
                        byKind(toDropItems(got.reward()))});
}

void Track_Carnival_Get(int id, int day, std::string_view step, std::string_view result, const CommonData* got) {
  // The chests of the carnival use the day after the seventh: 8 gives ROAD_MAP, 3 gives DAY3.
  constexpr int OfChests = 8;
  Track("carnival_task_get", {gained(got),
                              {"carnival_id", id},
                              {"source", day == OfChests ? "ROAD_MAP" : "DAY" + std::to_string(day)},
                              {"step", step},
                              {"result", result},
                              {"error_code", ""}});
}

void Track_Talent_Learn(const TalentItemData& talent, std::string_view result, std::string_view error) {
  Track("talent_learn", {{"talentid", talent.Id()},
                         {"type", talent.IsAdvanced() ? "BIG" : "SMALL"},
                         {"result", result},
                         {"error_code", error},
                         {"talent_stone_num", result == Const_Success ? talent.StoneCost() : 0},
                         {"coin_num", talent.GoldCost()}});
}

void Track_Buy_Power(int diamonds, std::string_view result, std::string_view error) {
  // A price of 0 means that an advert paid for the power. The count of purchases is read from the
  // player's data, so a player must be loaded.
  Track("buy_power", {{"source", diamonds > 0 ? "DIAMOND" : "AD"},
                      {"result", result},
                      {"error_code", error},
                      {"diamond_num", diamonds},
                      {"times", VekGame::User()->UserInfo.BuyPowerCount}});
}

void Track_Rate(std::string_view step, int hearts) { Track("rate", {{"step", step}, {"rate", hearts}}); }

void Track_Ad(AdsShowType place, std::string_view step, std::string_view result, std::string_view error,
              const CommonData* got) {
  const auto known = advertPlaces.find(place);
  // An unknown place is logged as an error, but the event is still sent, with the source "NULL".
  if (known == advertPlaces.end()) {
    GLog::LogError("SdkManager_Analytics_Data.GetAdsShowType[{0}] error.", int(place));
  }
  // Tracking the reward step clears the mark, so the answer with the reward has to pass through
  // OnChanged before that step is tracked; otherwise its get event says that no advert was
  // involved. A failure clears it too.
  isAd = step != Const_Reward && result != Const_Fail;  // true from the tap to the reward
  Track("ad", {gained(got),
               {"source", known == advertPlaces.end() ? "NULL" : known->second},
               {"chapter", battlePlace().chapter},
               {"step", step},
               {"result", result},
               {"error_code", error}});
}

void Track_Invest_Get(std::string_view step, std::string_view result, std::string_view error,
                      const LevelInvestReward* reward) {
  Track("invest_get", {{"source", "DIAMOND"},
                       {"step", step},
                       {"result", result},
                       {"error_code", error},
                       {"reward_id", reward ? reward->Id : 0},
                       {"diamond_num", reward ? reward->GetDiamondCount() : 0}});
}

// Has to be called before the answer arrives, because sourceOf already needs the card for the get
// event.
void BeginMonthCard(MonthCardType card, int days) { collected = {card, days}; }

void Track_Month_Card(const CommonData& got) {
  int diamonds = 0;
  // Diamonds may be spread over several entries, so they are added up: 300 and 90 are reported as
  // 390. Other items are ignored.
  for (const DropItemData& item : toDropItems(got.reward())) {
    if (item.DropId == Constant::ItemDiamondId) diamonds += item.DropCount;
  }
  Track("month_card", {{"source", collected.card == MonthCardType::Card ? "Small" : "Big"},
                       {"diamond_num", diamonds},
                       {"days", collected.days}});
}

void Track_Equip_levelUp(const EquipUpgrade& asked, std::string_view result, std::string_view error) {
  // If the upgrade failed, nothing was paid, so a default cost takes the place of the one asked
  // for.
  const EquipItemData::QuickUpgrade paid = result == Const_Success ? asked.cost : EquipItemData::QuickUpgrade();
  Track("equip_levelup", {{"coin_count", asked.coinsBefore},
                          {"source", asked.isQuick ? "QUICK" : "NORMAL"},
                          {"equipment_id", asked.piece.EquipId},
                          {"level", asked.piece.Level + asked.cost.levels},
                          {"level_num", paid.levels},
                          {"scrolls_id", asked.piece.GetUpgradeItemId()},
                          {"scroll_count", paid.scrolls},
                          {"coin_num", paid.coins},
                          {"result", result},
                          {"error_code", error}});
}

// The scrolls and coins are the totals for the piece's level, so it must be passed with the level
// it had before the reset.
void Track_Equip_LevelDown(const EquipItemData& piece) {
  Track("equip_leveldown", {{"equipment_id", piece.EquipId},
                            {"equipment_lv", piece.Level},
                            {"scrolls_id", piece.GetUpgradeItemId()},
                            {"scroll_count", EquipManager::GetLevelUpTotalCostScroll(piece.Level)},
                            {"coin_num", EquipManager::GetLevelUpTotalCost(piece.Level)}});
}

void Track_Equip_merge(const EquipMerge& asked, std::string_view result, std::string_view error) {
  // An empty list is left out, so an attempt that brought nothing has no equipment_get.
  Track("equip_merge", {ifAny("equipment_get", TGAManager::listOf(asked.got)),
                        ifAny("equipment_cost", TGAManager::listOf(asked.used)),
                        {"source", asked.isQuick ? "QUICK" : "NORMAL"},
                        {"result", result},
                        {"error_code", error}});
}

}  // namespace game::SdkAnalytics
