// The requests that pages and offers can send to the game server.
//
// Each request is one function. onSuccess gets the answer, after its changes were applied to the player's data; onError
// gets the code of a refusal (game/protocol/values.h). Both are optional. The screen is covered meanwhile unless noted
// otherwise. Equipment, talents and idle earnings send their own requests.
#pragma once

#include <cstdint>
#include <string>

#include "game/net/network_manager.h"
#include "game/protocol/values.h"

namespace Proto {
namespace GiftPack {
class GiftPackAdResponse;
class GiftPackChargeDaysRewardResponse;
class GiftPackGetInfoResponse;
}  // namespace GiftPack
namespace GrowthFund {
class GrowthFundGetInfoResponse;
class GrowthFundReceiveRewardResponse;
}  // namespace GrowthFund
namespace Item {
class ItemUseResponse;
}
namespace Mission {
class MissionChallengeRewardResponse;
class MissionCompleteResponse;
class MissionDailyPlayAdCoinsResponse;
class MissionDailyPlayBuyCountResponse;
class MissionGetInfoResponse;
class MissionReceiveBoxResponse;
class MissionRebornResponse;
class MissionStartResponse;
}  // namespace Mission
namespace Pay {
class PayInAppPurchaseResponse;
}
namespace SevenDayTask {
class SevenDayDto;
class SevenDayTaskActiveRewardResponse;
class SevenDayTaskRewardResponse;
}  // namespace SevenDayTask
namespace Shop {
class ShopBuyCoinsResponse;
class ShopBuyLifeValueResponse;
class ShopDailyStoreBuyItemResponse;
class ShopGetFirstChargeRewardResponse;
class ShopGetInfoResponse;
class ShopGetMonthCardInfoResponse;
class ShopGetMonthCardRewardResponse;
class ShopOpenBoxResponse;
class ShopReceiveFirstPayGiftResponse;
}  // namespace Shop
namespace SuperEquip {
class SuperEquipDrawResponse;
class SuperEquipGetInfoResponse;
}  // namespace SuperEquip
namespace Task {
class TaskActiveRewardResponse;
class TaskGetInfoResponse;
class TaskRewardResponse;
}  // namespace Task
}  // namespace Proto

namespace game::NetworkManager {

// Battles. Start and report are in vorneth_network.h, which uses this function; a report counts once under its name.
void RequestMissionComplete(std::shared_ptr<Message> report, const std::string& name);
void MissionGetInfoRequest(Done<Proto::Mission::MissionGetInfoResponse> onSuccess, Failed onError = {});
void MissionDailyPlayBuyCountRequest(int configId, Done<Proto::Mission::MissionDailyPlayBuyCountResponse> onSuccess,
                                     Failed onError = {});
void MissionDailyGoldRequestAd(Done<Proto::Mission::MissionDailyPlayAdCoinsResponse> onSuccess, Failed onError = {});
void RequestBuyReborn(GameMode mode, bool isAd, bool isRebornCoin,
                      Done<Proto::Mission::MissionRebornResponse> onSuccess, Failed onError = {});
void RequestMissionReceiveBox(int boxId, Done<Proto::Mission::MissionReceiveBoxResponse> onSuccess,
                              Failed onError = {});
void RequestCollectChallengeMissionBox(int challengeId, Done<Proto::Mission::MissionChallengeRewardResponse> onSuccess,
                                       Failed onError = {});

void RequestItemUse(int rowId, int count, int selectedIndex, Done<Proto::Item::ItemUseResponse> onSuccess,
                    Failed onError = {});

// Tasks and events.
void RequestGetTaskInfo(bool ifShowMask, Done<Proto::Task::TaskGetInfoResponse> onSuccess, Failed onError = {});
void RequestReceiveTaskReward(TaskKind kind, int id, Done<Proto::Task::TaskRewardResponse> onSuccess,
                              Failed onError = {});
void RequestActiveRewardRequest(TaskKind kind, int id, Done<Proto::Task::TaskActiveRewardResponse> onSuccess,
                                Failed onError = {});
void RequestGetSevenDayInfo(Done<Proto::SevenDayTask::SevenDayDto> onSuccess, Failed onError = {});
void RequestGetSevenDayTaskReward(int taskId, Done<Proto::SevenDayTask::SevenDayTaskRewardResponse> onSuccess,
                                  Failed onError = {});
void RequestGetCarnivalActiveReward(int configId, int selectedReward,
                                    Done<Proto::SevenDayTask::SevenDayTaskActiveRewardResponse> onSuccess,
                                    Failed onError = {});
void RequestGetActivityListWhenLogin(Done<Proto::Activity::ActivityGetListResponse> onSuccess, Failed onError = {});

// Offers.
void RequestGiftPackGetInfo(Done<Proto::GiftPack::GiftPackGetInfoResponse> onSuccess, Failed onError = {});
void RequestGiftPackRewardByAd(int shopId, Done<Proto::GiftPack::GiftPackAdResponse> onSuccess, Failed onError = {});
void RequestGiftPackChargeDaysReward(int configId, Done<Proto::GiftPack::GiftPackChargeDaysRewardResponse> onSuccess,
                                     Failed onError = {});
void RequestGrowthFundGetInfo(Done<Proto::GrowthFund::GrowthFundGetInfoResponse> onSuccess, Failed onError = {});
void RequestGrowthFundReceiveReward(int configId, Done<Proto::GrowthFund::GrowthFundReceiveRewardResponse> onSuccess,
                                    Failed onError = {});
void RequestGetMonthCardInfo(Done<Proto::Shop::ShopGetMonthCardInfoResponse> onSuccess, Failed onError = {});
void RequestGetMonthCardReward(int cardType, Done<Proto::Shop::ShopGetMonthCardRewardResponse> onSuccess,
                               Failed onError = {});  // 1: the small one, 2: the large one

// Shop.
void RequestShopGetInfo(bool ifForce, Done<Proto::Shop::ShopGetInfoResponse> onSuccess, Failed onError = {});
void RequestShopOpenBox(ShopBoxType box, ShopCostType cost, Done<Proto::Shop::ShopOpenBoxResponse> onSuccess,
                        Failed onError = {});
void RequestShopSuperEquipDraw(uint32_t activityId, ShopBoxType box, ShopCostType cost,
                               Done<Proto::SuperEquip::SuperEquipDrawResponse> onSuccess, Failed onError = {});
void RequestGetSuperEquipGetInfo(Done<Proto::SuperEquip::SuperEquipGetInfoResponse> onSuccess = {},
                                 Failed onError = {});
void RequestShopBuyCoins(int goldLevel, bool isFree, bool isAd, Done<Proto::Shop::ShopBuyCoinsResponse> onSuccess,
                         Failed onError = {});
void RequestShopDailyStoreBuyItemRequest(int position, bool isFree, bool isAd,
                                         Done<Proto::Shop::ShopDailyStoreBuyItemResponse> onSuccess,
                                         Failed onError = {});
void RequestShopBuyPower(bool isAd, Done<Proto::Shop::ShopBuyLifeValueResponse> onSuccess, Failed onError = {});
void RequestShopReceiveFirstPayGift(Done<Proto::Shop::ShopReceiveFirstPayGiftResponse> onSuccess, Failed onError = {});
void RequestShopGetFirstChargeReward(Done<Proto::Shop::ShopGetFirstChargeRewardResponse> onSuccess,
                                     Failed onError = {});

// Purchases for money; both requests are stored until they have arrived.
void PayPreOrderRequest(std::string iapId, std::string extraInfo, uint64_t preOrderId);
// settled: the server needs no more requests for this purchase, since the player has received it, now or earlier, or
// never will. The answer contains what the player has just received.
using Paid = std::function<void(bool settled, const Proto::Pay::PayInAppPurchaseResponse* answer)>;
void RequestPayInAppPurchaseRequest(std::string iapId, std::string receipt, std::string extraInfo, uint64_t preOrderId,
                                    Paid callback);

}  // namespace game::NetworkManager
