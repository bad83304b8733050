// Offers for a few days. The main screen presents them once after each start.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "game/data/shop_records.h"
#include "game/framework/singleton.h"

namespace Proto::SuperEquip {
class SuperEquipDto;
}

namespace game {

struct LoginActivityEntry {
  int ActivityId = 0;
  int64_t StartTimestamp = 0, EndTimestamp = 0;  // in seconds
  std::string ResourcePath;                      // path of its page
};

class TimeLimitEquipBoxManager : public PlayersOwn<TimeLimitEquipBoxManager> {
 public:
  std::vector<LoginActivityEntry> activities;
  bool IsPopupShown = false;

  void ResetActivities() { activities.clear(), IsPopupShown = false; }  // call it before a login
  void UpdateActivities(const Repeated<Proto::SuperEquip::SuperEquipDto>& all);
};

class PiggyBankManager : public PlayersOwn<PiggyBankManager> {
 public:
  std::optional<PiggyBankItemData> current;  // nothing sets it yet, so its icon stays hidden
};

}  // namespace game
