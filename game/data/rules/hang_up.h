// The earnings that pile up while the player is away. The server counts them; this is the game's copy, for pages.
#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <vector>

#include "game/data/item_data.h"
#include "game/framework/singleton.h"

namespace google::protobuf {
class Message;
}
namespace Proto::HangUp {
class HangUpDto;
}

namespace game {

struct OfflineEarnCfgRow;

class HangUpManager : public PlayersOwn<HangUpManager> {
 public:
  int64_t StartTimestamp = 0;  // in seconds of the server's clock; 0: not known yet
  std::map<int, int> Rewards;  // item → count
  int QuickCount = 0;          // quick harvests today
  int64_t QuickResetTime = 0;  // when the server's day ends

  // A quick harvest doesn't touch the pile: pass keepRewards for it. Also sets the server's clock.
  void UpdateHangUpData(const Proto::HangUp::HangUpDto& dto, bool keepRewards);

  using Done = std::function<void(const google::protobuf::Message& answer)>;
  using Failed = std::function<void(int code)>;
  void RequestHangUpGetInfo(Done onSuccess, Failed onError);
  void RequestHangUpReceive(Done onSuccess, Failed onError);
  void RequestHangUpQuickReceive(bool isAd, Done onSuccess, Failed onError);

  int GetQuickLeft() const;
  bool HasQuickLeft() const { return GetQuickLeft() > 0; }
  bool CanQuickByAd() const;
  bool IsOverTwoHours() const;
  bool IsFull() const;

  std::vector<DropItemData> GetRewardList() const;
  const OfflineEarnCfgRow* GetOfflineConfigRow() const;  // row of the chapter, or of the last one in the table
  std::vector<DropItemData> GetDisplayRewards() const;   // of a quick harvest in this chapter; count 0: unknown
};

}  // namespace game
