// What plain numbers in messages mean.
#pragma once

#include <cstdint>

namespace game {

enum ErrorCode : int32_t {  // an answer's `code`
  Success = 0,
  Refused = 1,       // for all that has no code of its own
  OutOfOrder = 100,  // repeat with the right transaction id
  UpdateWarn = 101,
  LoginFail = 102,
  AccessTokenError = 104,  // sign in and repeat
  LoginOnOtherDevice = 105,
  MultiPlayerLogin = 105,
  NotEnoughCoin = 107,
  NotEnoughDiamond = 108,
  NotEnoughEquip = 109,
  NotEnoughGoods = 110,
  NotEnoughKeys = 111,
  ServerMaintain = 112,
  AccountBanned = 113,
  RewardAlreadyGot = 114,
  NotEnoughPower = 115,
  TransferCodeUnavailable = 119,
  TransferCodeUsed = 120,
  IAPConnectError = 601,
  TowerTimeCountDown = 2501,
  ServerException = -3,
  ServerMaintaining = -13,
  ServerRequestTooOften = -14,
  // The game itself creates these if there is no answer.
  NotConnect = 9999,
  ConnectionError = 9998,
  ProtocolError = 9997,  // an HTTP error status
  DataProcessingError = 9996,
};
constexpr bool isNotEnough(int32_t code) {  // the player can't pay for it
  return (code >= NotEnoughCoin && code <= NotEnoughKeys) || code == NotEnoughPower;
}

enum class ShopBoxType { eInvalid = -1, eLargeBox = 0, eTenBox = 1, eSmallBox = 2, eSUpEquip = 3, eSUpEquipTen = 4 };
enum class ShopCostType { eAd = 0, eKey = 1, eDiamond = 2 };
enum class DailyStorePriceType { eAd = 0, eGold = 1, eDiamond = 2 };
enum class TaskKind { eDailyTask = 1, eWeeklyTask = 2, eAchievement = 3 };

}  // namespace game
