// How often slots ask for adverts, and how much they tell of it. Built in; the remote configuration may change it while
// the game runs.
#pragma once

#include "game/storage/record.h"

namespace game {

struct AdsItemConfigData {  // of a slot; times in seconds
  int request_interval_min = 5;
  bool progressive_interval = true;  // each wait is longer than the one before
  int request_interval_max = 60;
  bool is_high = false;    // worth asking for again at once when a battle begins or ends
  int request_limit = -1;  // how often it asks again; −1: for ever
  bool enabled = true;

  static constexpr auto members = std::tuple(FIELDS(AdsItemConfigData, request_interval_min, progressive_interval,
                                                    request_interval_max, is_high, request_limit, enabled));
};

enum class RemoteLogLevel { NONE, IMPRESSION_ONLY, IMPRESSION_AND_FILL, ALL };

struct AdsConfigData {
  RemoteLogLevel remote_log_level{};
  std::map<std::string, AdsItemConfigData> slots;  // by their letter; those that it leaves out keep what is built in

  AdsItemConfigData slot_config(char code) const;
  static constexpr auto members = std::tuple(FIELDS(AdsConfigData, remote_log_level, slots));
};

AdsConfigData ext_config();  // what holds now

// Kept for later runs, and used as long as the remote configuration says nothing; none: what is built in. Nothing calls
// it yet: put "AdsConfig" into the remote configuration instead.
void UpdateAdsConfig(const AdsConfigData* config);

}  // namespace game
