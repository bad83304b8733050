/*
 * Builds requests from plain arguments and returns them by value, without sending them or checking
 * the arguments. The work lies in conversions: enums become flags, and row ids are grouped into
 * merges.
 */
#include "game/protocol/requests.h"

#include "game/protocol/equip.pb.h"
#include "game/protocol/item.pb.h"
#include "game/protocol/pay.pb.h"
#include "game/protocol/super_equip.pb.h"
#include "game/protocol/user.pb.h"

namespace game {

constexpr uint32_t Channel = 2;  // the channel through which the game is distributed

Proto::User::UserLoginRequest loginRequest() {
  Proto::User::UserLoginRequest request;
  request.set_channelid(Channel);
  return request;
}

Proto::User::UserUpdateSystemMaskRequest unlockRequest(uint32_t systemType, bool use) {
  Proto::User::UserUpdateSystemMaskRequest request;
  request.set_position(systemType);
  request.set_value(use);
  return request;
}

Proto::Equip::EquipComposeRequest composeRequest(std::span<const uint64_t> rowIds) {
  Proto::Equip::EquipComposeRequest request;
  // All ids go into a single entry in the order given, however many there are.
  request.add_composedata()->mutable_rowids()->Add(rowIds.begin(), rowIds.end());
  return request;
}

Proto::Equip::EquipComposeRequest composeAllRequest(std::span<const uint64_t> rowIds) {
  Proto::Equip::EquipComposeRequest request;
  // Seven ids give two merges, and the seventh is left out; fewer than three give a request
  // without merges. Neighbours are grouped as they come, so the caller must sort the ids into
  // fitting threes.
  for (; rowIds.size() >= 3; rowIds = rowIds.subspan(3)) {
    request.add_composedata()->mutable_rowids()->Add(rowIds.begin(), rowIds.begin() + 3);
  }
  return request;
}

Proto::Item::ItemUseRequest itemUseRequest(int32_t rowId, int32_t count, int32_t selectIdx) {
  Proto::Item::ItemUseRequest request;
  // The conversion wraps negative numbers: -1 would be sent as 4294967295.
  request.set_rowid(uint32_t(rowId));
  request.set_count(uint32_t(count));
  request.set_selectidx(uint32_t(selectIdx));
  return request;
}

Proto::SuperEquip::SuperEquipDrawRequest drawRequest(uint32_t activityId, ShopBoxType box, ShopCostType cost) {
  Proto::SuperEquip::SuperEquipDrawRequest request;
  request.set_activityid(activityId);
  // Only eSUpEquipTen gives 1, so the enum's own values aren't what is sent.
  request.set_type(box == ShopBoxType::eSUpEquipTen);
  // eDiamond and eAd both give 0 here.
  request.set_costtype(cost == ShopCostType::eKey);
  return request;
}

Proto::Pay::PayInAppPurchaseRequest purchaseRequest(std::string productId, std::string receipt, std::string extraInfo,
                                                    uint64_t preOrderId) {
  Proto::Pay::PayInAppPurchaseRequest request;
  request.set_channelid(Channel);
  request.set_productid(std::move(productId));
  request.set_receiptdata(std::move(receipt));
  request.set_extrainfo(std::move(extraInfo));
  request.set_preorderid(preOrderId);
  return request;
}

}  // namespace game
