// Short messages that tell the player what went wrong or right. They are sent as events; the current screen shows them.
//
//   GameUtils::Tips::Show(ETips::Tips_AdNotReady);
#pragma once

#include <cstdint>
#include <string_view>

namespace game {

// The name of a tip is also the key of its text. −14 and 102 to 602 are also codes of the game server.
#define GAME_TIPS(tip)                                                                                             \
  tip(Tips_RequestTooOften, -14), tip(Tips_EquipMaterialNotEnough, 10), tip(Tips_LoginFailed, 102),                \
      tip(Tips_ParametersInvalid, 103), tip(Tips_AccessTokenInvalid, 104), tip(Tips_GoldNotEnough, 107),           \
      tip(Tips_DiamondNotEnough, 108), tip(Tips_EquipCountNotEnough, 109), tip(Tips_ItemCountNotEnough, 110),      \
      tip(Tips_KeyCountNotEnough, 111), tip(Tips_RewardAlreadyGot, 114), tip(Tips_LevelNotEnough, 115),            \
      tip(Tips_KeyNotEnough, 116), tip(Tips_Cheat, 117), tip(Tips_CountNotEnough, 118),                            \
      tip(Tips_IAPServerConnectionFailed, 201), tip(Tips_IAPProductidError, 202), tip(Tips_IAPCheckFailed, 203),   \
      tip(Tips_IAPOrderRepeat, 204), tip(Tips_EquipNotFound, 301), tip(Tips_EquipMaxLevel, 302),                   \
      tip(Tips_DataFindError, 303), tip(Tips_EquipMaxQuality, 304), tip(Tips_Task_RewardReceived, 501),            \
      tip(Tips_Task_DontFinish, 502), tip(Tips_Task_NotFound, 503), tip(Tips_KeyNotEnough601, 601),                \
      tip(Tips_DailyStoreBought, 602), tip(Tips_PurchaseSuccess, 1003), tip(Tips_DiamondNotEnoughBuy, 1004),       \
      tip(Tips_ShopNotReady, 1006), tip(Tips_MailAlreadyGot, 1007), tip(Tips_Count_NotEnough, 1009),               \
      tip(Tips_NetError, 3001), tip(Tips_NetReconnect, 3002), tip(Tips_AdNotReady, 3003), tip(Tips_NeedNet, 3005), \
      tip(Tips_Data_Not_Sync, 3007), tip(Tips_EquipLevelResetError, 3008), tip(Tips_CopySuccessfully, 3009),       \
      tip(Tips_AdsCountEmpty, 3011), tip(Tips_QuickOfflineEarningsEmpty, 3012), tip(Tips_7DaysLocked, 3013)

enum class ETips : int16_t {
#define NUMBERED(name, number) name = number
  GAME_TIPS(NUMBERED)
#undef NUMBERED
};
std::string_view nameOf(ETips tip);  // empty for an unknown number

namespace GameUtils {

namespace Tips {
enum class TipsLogType { eNone, eInfo, eWarning, eError };
void ShowTipsInfo(std::string_view tipInfo, TipsLogType logType = TipsLogType::eNone);  // the text itself, not a key
void Show(ETips tip);
}  // namespace Tips

namespace NetError {
void HandleError(uint16_t messageId, int32_t code);  // tells the player why the game server refused a request
}

}  // namespace GameUtils
}  // namespace game
