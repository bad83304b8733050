/*
 * Turns calls from the game into protocol messages and passes the outcome back to the caller's
 * callbacks. Apart from RequestMissionComplete, the public functions build one message and hand it
 * to ask, with a flag for covering the screen. At start-up, send is installed as neighbours().ask;
 * it logs refusals, decides whether a request must be stored and gives it to HttpNetManager.
 * RequestMissionComplete calls send directly, since it brings its own name.
 */
#include "game/net/requests.h"

#include "game/battle/core/start_data.h"
#include "game/data/ask.h"
#include "game/framework/glog.h"
#include "game/net/http_net_manager.h"
#include "game/protocol/activity.pb.h"
#include "game/protocol/gift_pack.pb.h"
#include "game/protocol/growth_fund.pb.h"
#include "game/protocol/item.pb.h"
#include "game/protocol/mission.pb.h"
#include "game/protocol/pay.pb.h"
#include "game/protocol/requests.h"
#include "game/protocol/seven_day_task.pb.h"
#include "game/protocol/shop.pb.h"
#include "game/protocol/super_equip.pb.h"
#include "game/protocol/task.pb.h"

namespace game::NetworkManager {

using namespace Proto::Activity;
using namespace Proto::GiftPack;
using namespace Proto::GrowthFund;
using namespace Proto::Pay;
using namespace Proto::SevenDayTask;
using namespace Proto::Shop;
using namespace Proto::SuperEquip;
using namespace Proto::Task;
namespace Mission = Proto::Mission;  // two of its messages have the same names as functions here

namespace {

// For the log, when a request is refused.
constexpr std::pair<uint16_t, const char*> refusals[] = {
    {10201, "RequestItemUse == Error:{0}"},
    {10303, "RequestWearEquip == Error:{0}"},
    {10305, "RequestUpgradeEquip == Error:{0}"},
    {10307, "RequestComposeEquip == Error:{0}"},
    {10309, "RequestEquipLevelReset == Error:{0}"},
    {10401, "MissionGetInfoRequest == Error:{0}"},
    {10403, "RequestBattleStart == Error:{0}"},
    {10405, "RequestMissionComplete == Error Code {0}"},
    {10407, "RequestBattleReceiveChapterBox == Error:{0}"},
    {10409, "RequestBuyReborn == Error:{0}"},
    {10411, "RequestCollectChallengeMissionBox == Error:{0}"},
    {10413, "MissionDailyPlayBuyCountRequest == Error Code {0}"},
    {10415, "MissionDailyGoldRequestAd == Error:{0}"},
    {10601, "RequestShopGetInfo == Error:{0}"},
    {10603, "RequestShopOpenBox == Error:{0}"},
    {10605, "RequestShopBuyPower == Error:{0}"},
    {10607, "RequestShopDailyStoreBuyItemRequest == Error:{0}"},
    {10609, "RequestShopBuyCoins == Error:{0}"},
    {10611, "RequestShopReceiveFirstPayGift == Error:{0}"},
    {10613, "RequestShopGetFirstChargeReward == Error:{0}"},
    {10615, "RequestGetMonthCardInfo == Error:{0}"},
    {10617, "RequestGetMonthCardReward == Error:{0}"},
    {10701, "PayInAppPurchaseRequest == Error:{0}"},
    {10703, "PayPreOrderRequest == Error:{0}"},
    {10901, "RequestHangUpGetInfo == Error:{0}"},
    {10903, "RequestHangUpReceive == Error:{0}"},
    {10905, "RequestHangUpQuickReceive == Error:{0}"},
    {11001, "RequestUpgradeTalent == Error:{0}"},
    {11301, "RequestGetSuperEquipGetInfo == Error:{0}"},
    {11303, "RequestShopSuperEquipDraw == Error:{0}"},
    {11401, "RequestGiftPackGetInfo == Error:{0}"},
    {11403, "RequestGiftPackRewardByAd == Error:{0}"},
    {11405, "GiftPackChargeDaysRewardResponse == Error:{0}"},
};

// Battles and purchases count no matter when they arrive. A daily run isn't stored: it waits for the server's answer.
bool hasToArrive(const Message& request) {
  // Recognised by its type instead of its number, because the battle type inside decides: a daily
  // run gives false, any other start true.
  if (const auto* start = dynamic_cast<const Mission::MissionStartRequest*>(&request)) {
    return start->battletype() != GetBattleType(GameMode::Daily);
  }
  // By the texts in refusals, these are the mission report, the reborn, the purchase and its
  // pre-order.
  constexpr uint16_t others[] = {10405, 10409, 10701, 10703};
  return std::find(std::begin(others), std::end(others), GetMessageId(request)) != std::end(others);
}

// answered runs for successes and refusals alike, so it must not be empty. The default name is
// created anew for each call, so two equal requests count as two.
void send(std::shared_ptr<Message> request, bool busy, Neighbours::Answered answered,
          const std::string& name = RequestCache::newName()) {
  // The pointer may outlive this call inside hear, because refusals is a constant that lasts as
  // long as the program. If the number isn't in the table, a refusal isn't logged but still
  // reaches answered.
  const auto refused = std::find_if(std::begin(refusals), std::end(refusals),
                                    [id = GetMessageId(*request)](const auto& one) { return one.first == id; });
  const auto hear = [=](const Message& answer) {
    const int32_t result = code(answer);
    if (result != Success && refused != std::end(refusals)) GLog::LogError(refused->second, result);
    answered(&answer, result);
  };
  HttpNetManager::Instance().SendMessage(request, hear, busy, hasToArrive(*request), name);
}

// The initializer is there for its side effect: it assigns the function, then the comma operator
// yields true for the constant. No name is passed on, so each request gets a new one.
const bool serves = (
    neighbours().ask = [](auto request, bool busy, auto answered) { send(request, busy, answered); }, true);

}  // namespace

// The callback is an empty function rather than none, since send's handler calls it without a
// check. RequestCache::append ignores a name that it already has, so a repeated report isn't
// stored twice.
void RequestMissionComplete(std::shared_ptr<Message> report, const std::string& name) {
  // The player already sees the reward, and the report counts no matter when it arrives.
  send(
      std::move(report), false, [](const Message*, int) {}, name);
}

void MissionGetInfoRequest(Done<Mission::MissionGetInfoResponse> onSuccess, Failed onError) {
  // The message needs the prefix Mission::, since without it the name would mean this function.
  ask(Mission::MissionGetInfoRequest(), true, onSuccess, onError);
}

void MissionDailyPlayBuyCountRequest(int configId, Done<Mission::MissionDailyPlayBuyCountResponse> onSuccess,
                                     Failed onError) {
  Mission::MissionDailyPlayBuyCountRequest request;
  // Ids are unsigned in the messages, here as in the functions below. A negative one would wrap:
  // -1 becomes 4294967295, so callers have to pass real ids.
  request.set_dailyconfigid(uint32_t(configId));
  ask(request, true, onSuccess, onError);
}

void MissionDailyGoldRequestAd(Done<Mission::MissionDailyPlayAdCoinsResponse> onSuccess, Failed onError) {
  ask(Mission::MissionDailyPlayAdCoinsRequest(), true, onSuccess, onError);
}

void RequestBuyReborn(GameMode mode, bool isAd, bool isRebornCoin, Done<Mission::MissionRebornResponse> onSuccess,
                      Failed onError) {
  Mission::MissionRebornRequest request;
  // Throws for GameMode::None before anything is sent, so a battle has to have begun.
  request.set_battletype(GetBattleType(mode));
  request.set_isad(isAd);
  request.set_isusecoin(isRebornCoin);
  // hasToArrive lists this request (10409), so it is stored and can still reach the server after
  // the connection was lost.
  ask(request, true, onSuccess, onError);
}

void RequestMissionReceiveBox(int boxId, Done<Mission::MissionReceiveBoxResponse> onSuccess, Failed onError) {
  Mission::MissionReceiveBoxRequest request;
  request.set_configid(uint32_t(boxId));
  ask(request, true, onSuccess, onError);
}

void RequestCollectChallengeMissionBox(int challengeId, Done<Mission::MissionChallengeRewardResponse> onSuccess,
                                       Failed onError) {
  Mission::MissionChallengeRewardRequest request;
  request.set_challengeid(uint32_t(challengeId));
  ask(request, true, onSuccess, onError);
}

void RequestItemUse(int rowId, int count, int selectedIndex, Done<Proto::Item::ItemUseResponse> onSuccess,
                    Failed onError) {
  ask(itemUseRequest(rowId, count, selectedIndex), true, onSuccess, onError);
}

void RequestGetTaskInfo(bool ifShowMask, Done<TaskGetInfoResponse> onSuccess, Failed onError) {
  ask(TaskGetInfoRequest(), ifShowMask, onSuccess, onError);
}

void RequestReceiveTaskReward(TaskKind kind, int id, Done<TaskRewardResponse> onSuccess, Failed onError) {
  TaskRewardRequest request;
  // The value of the enum goes to the server as it is, so TaskKind must not be renumbered on one
  // side alone.
  request.set_type(uint32_t(kind));
  request.set_id(uint32_t(id));
  ask(request, true, onSuccess, onError);
}

void RequestActiveRewardRequest(TaskKind kind, int id, Done<TaskActiveRewardResponse> onSuccess, Failed onError) {
  TaskActiveRewardRequest request;
  request.set_type(uint32_t(kind));
  request.set_id(uint32_t(id));
  ask(request, true, onSuccess, onError);
}

void RequestGetSevenDayInfo(Done<SevenDayDto> onSuccess, Failed onError) {
  // Callers get only the inner part of the answer, so it is unwrapped here. The wrapper itself is
  // never empty, so it has to check onSuccess, which may be.
  const Done<SevenDayTaskGetInfoResponse> open = [=](const auto& answer) {
    if (onSuccess) onSuccess(answer.sevendaydto());
  };
  ask(SevenDayTaskGetInfoRequest(), true, open, onError);
}

void RequestGetSevenDayTaskReward(int taskId, Done<SevenDayTaskRewardResponse> onSuccess, Failed onError) {
  SevenDayTaskRewardRequest request;
  request.set_taskid(uint32_t(taskId));
  ask(request, true, onSuccess, onError);
}

void RequestGetCarnivalActiveReward(int configId, int selectedReward, Done<SevenDayTaskActiveRewardResponse> onSuccess,
                                    Failed onError) {
  SevenDayTaskActiveRewardRequest request;
  request.set_configid(uint32_t(configId));
  request.set_selectidx(uint32_t(selectedReward));
  ask(request, true, onSuccess, onError);
}

void RequestGetActivityListWhenLogin(Done<ActivityGetListResponse> onSuccess, Failed onError) {
  // Nothing here checks for a login; askForActivities calls this right after the new token is set.
  // It covers the screen, even for a login that doesn't.
  ask(ActivityGetListRequest(), true, onSuccess, onError);
}

void RequestGiftPackGetInfo(Done<GiftPackGetInfoResponse> onSuccess, Failed onError) {
  ask(GiftPackGetInfoRequest(), true, onSuccess, onError);
}

void RequestGiftPackRewardByAd(int shopId, Done<GiftPackAdResponse> onSuccess, Failed onError) {
  GiftPackAdRequest request;
  request.set_shopid(uint32_t(shopId));
  ask(request, true, onSuccess, onError);
}

void RequestGiftPackChargeDaysReward(int configId, Done<GiftPackChargeDaysRewardResponse> onSuccess, Failed onError) {
  GiftPackChargeDaysRewardRequest request;
  request.set_configid(uint32_t(configId));
  ask(request, true, onSuccess, onError);
}

void RequestGrowthFundGetInfo(Done<GrowthFundGetInfoResponse> onSuccess, Failed onError) {
  ask(GrowthFundGetInfoRequest(), true, onSuccess, onError);
}

void RequestGrowthFundReceiveReward(int configId, Done<GrowthFundReceiveRewardResponse> onSuccess, Failed onError) {
  GrowthFundReceiveRewardRequest request;
  request.set_configid(uint32_t(configId));
  ask(request, true, onSuccess, onError);
}

void RequestGetMonthCardInfo(Done<ShopGetMonthCardInfoResponse> onSuccess, Failed onError) {
  ask(ShopGetMonthCardInfoRequest(), true, onSuccess, onError);
}

void RequestGetMonthCardReward(int cardType, Done<ShopGetMonthCardRewardResponse> onSuccess, Failed onError) {
  ShopGetMonthCardRewardRequest request;
  request.set_type(uint32_t(cardType));
  ask(request, true, onSuccess, onError);
}

void RequestShopGetInfo(bool ifForce, Done<ShopGetInfoResponse> onSuccess, Failed onError) {
  // ifForce only decides whether the screen is covered; the request goes out either way.
  ask(ShopGetInfoRequest(), ifForce, onSuccess, onError);
}

void RequestShopOpenBox(ShopBoxType box, ShopCostType cost, Done<ShopOpenBoxResponse> onSuccess, Failed onError) {
  ShopOpenBoxRequest request;
  // Box and cost go out as the numbers of their enums, without a check here that they fit
  // together. A refusal by the server arrives in onError.
  request.set_type(uint32_t(box));
  request.set_costtype(uint32_t(cost));
  ask(request, true, onSuccess, onError);
}

void RequestShopSuperEquipDraw(uint32_t activityId, ShopBoxType box, ShopCostType cost,
                               Done<SuperEquipDrawResponse> onSuccess, Failed onError) {
  ask(drawRequest(activityId, box, cost), true, onSuccess, onError);
}

void RequestGetSuperEquipGetInfo(Done<SuperEquipGetInfoResponse> onSuccess, Failed onError) {
  // ApplyChanges calls this without callbacks when the event has just begun, so both have to stay
  // optional. The screen is covered in that case too.
  ask(SuperEquipGetInfoRequest(), true, onSuccess, onError);
}

void RequestShopBuyCoins(int goldLevel, bool isFree, bool isAd, Done<ShopBuyCoinsResponse> onSuccess, Failed onError) {
  ShopBuyCoinsRequest request;
  // goldLevel travels in the field type. isFree and isAd are sent as given, and nothing here rules
  // out both at once.
  request.set_type(uint32_t(goldLevel));
  request.set_isfree(isFree);
  request.set_isad(isAd);
  ask(request, true, onSuccess, onError);
}

void RequestShopDailyStoreBuyItemRequest(int position, bool isFree, bool isAd,
                                         Done<ShopDailyStoreBuyItemResponse> onSuccess, Failed onError) {
  ShopDailyStoreBuyItemRequest request;
  // The item is named by its position alone, so the list that the player sees has to match the
  // server's.
  request.set_position(uint32_t(position));
  request.set_isfree(isFree);
  request.set_isad(isAd);
  ask(request, true, onSuccess, onError);
}

void RequestShopBuyPower(bool isAd, Done<ShopBuyLifeValueResponse> onSuccess, Failed onError) {
  ShopBuyLifeValueRequest request;
  request.set_isad(isAd);
  ask(request, true, onSuccess, onError);
}

void RequestShopReceiveFirstPayGift(Done<ShopReceiveFirstPayGiftResponse> onSuccess, Failed onError) {
  ask(ShopReceiveFirstPayGiftRequest(), true, onSuccess, onError);
}

void RequestShopGetFirstChargeReward(Done<ShopGetFirstChargeRewardResponse> onSuccess, Failed onError) {
  ask(ShopGetFirstChargeRewardRequest(), true, onSuccess, onError);
}

void PayPreOrderRequest(std::string iapId, std::string extraInfo, uint64_t preOrderId) {
  // Written with its namespaces, since inside this function the short name means the function.
  Proto::Pay::PayPreOrderRequest request;
  request.set_productid(std::move(iapId));
  request.set_extrainfo(std::move(extraInfo));
  request.set_preorderid(preOrderId);
  // The empty Done only names the type of the answer; the caller hears of neither success nor
  // refusal. The request is stored (10703), so its delivery doesn't depend on the caller.
  ask(request, true, Done<PayPreOrderResponse>());
}

// callback isn't optional, unlike those of the other requests: both outcomes call it without a
// check. It gets a pointer to the answer, so it should copy what it needs later.
void RequestPayInAppPurchaseRequest(std::string iapId, std::string receipt, std::string extraInfo, uint64_t preOrderId,
                                    Paid callback) {
  // Success settles the purchase. Of the refusals, RewardAlreadyGot and Refused settle it too, but
  // without an answer; any other code gives false, which tells the caller that the purchase is
  // still open.
  ask(purchaseRequest(std::move(iapId), std::move(receipt), std::move(extraInfo), preOrderId), true,
      Done<PayInAppPurchaseResponse>([=](const auto& answer) { callback(true, &answer); }),
      [=](int code) { callback(code == RewardAlreadyGot || code == Refused, nullptr); });
}

}  // namespace game::NetworkManager
