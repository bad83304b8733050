// Creates requests whose fields need some computation. All others are filled in where they are sent. The envelope is
// added last for all requests.
#pragma once

#include <cstdint>
#include <span>
#include <string>

#include "game/protocol/values.h"

namespace Proto {
namespace Equip {
class EquipComposeRequest;
}
namespace Item {
class ItemUseRequest;
}
namespace Pay {
class PayInAppPurchaseRequest;
}
namespace SuperEquip {
class SuperEquipDrawRequest;
}
namespace User {
class UserLoginRequest;
class UserUpdateSystemMaskRequest;
}  // namespace User
}  // namespace Proto

namespace game {

Proto::User::UserLoginRequest loginRequest();
Proto::User::UserUpdateSystemMaskRequest unlockRequest(uint32_t systemType, bool use);
Proto::Equip::EquipComposeRequest composeRequest(std::span<const uint64_t> rowIds);  // one merge, the main piece first
Proto::Equip::EquipComposeRequest composeAllRequest(std::span<const uint64_t> rowIds);  // one merge for every three
Proto::Item::ItemUseRequest itemUseRequest(int32_t rowId, int32_t count, int32_t selectIdx);
Proto::SuperEquip::SuperEquipDrawRequest drawRequest(uint32_t activityId, ShopBoxType box, ShopCostType cost);
Proto::Pay::PayInAppPurchaseRequest purchaseRequest(std::string productId, std::string receipt, std::string extraInfo,
                                                    uint64_t preOrderId);

}  // namespace game
