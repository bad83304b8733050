/*
 * Turns tips and server errors into events, so callers need no access to the screen that displays
 * them. HandleError sorts the codes: those that are also tips go through Show, a few are left to
 * other notices, and the rest are sent with the message number.
 */
#include "game/panels/show_tips.h"

#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/framework/glog.h"
#include "game/protocol/values.h"

namespace game {

std::string_view nameOf(ETips tip) {
// Expands the list into pairs of value and name, so a tip added to GAME_TIPS is found here without
// further changes.
#define NAMED(name, number) std::pair(ETips::name, std::string_view(#name))
  static constexpr std::array names{GAME_TIPS(NAMED)};
#undef NAMED
  const auto found = std::find_if(names.begin(), names.end(), [=](const auto& one) { return one.first == tip; });
  return found == names.end() ? "" : found->second;
}

namespace GameUtils {

void Tips::ShowTipsInfo(std::string_view tipInfo, TipsLogType logType) {
  EventManager::Dispatcher().PushEvent(EventType::Tips_ShowString, std::string(tipInfo));
  constexpr const char* line = "Tips == {0}";
  // With eNone, the default, none of these lines logs anything.
  if (logType == TipsLogType::eInfo) GLog::Log(line, tipInfo);
  if (logType == TipsLogType::eWarning) GLog::LogWarning(line, tipInfo);
  if (logType == TipsLogType::eError) GLog::LogError(line, tipInfo);
}

void Tips::Show(ETips tip) { EventManager::Dispatcher().PushEvent(EventType::Tips_ShowEnum, int16_t(tip)); }

void NetError::HandleError(uint16_t messageId, int32_t code) {
  const auto tip = ETips(int16_t(code));
  // A code that equals a tip's number gets that tip's text: 107 shows Tips_GoldNotEnough.
  if (!nameOf(tip).empty()) return Tips::Show(tip);
  if (code == ServerMaintain || code == AccountBanned || code == TransferCodeUnavailable || code == TransferCodeUsed) {
    return;  // these have their own notices
  }
  EventManager::Dispatcher().PushEvent(EventType::Tips_ShowNetError, messageId, code);
}

}  // namespace GameUtils
}  // namespace game
