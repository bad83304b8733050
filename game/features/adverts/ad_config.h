// How often slots request adverts, and how much they report. The defaults are built in; the remote configuration may
// change them while the game runs.
#pragma once

#include "game/storage/record.h"

namespace game {

struct AdsItemConfigData {  // for one slot; times in seconds
  int request_interval_min = 5;
  bool progressive_interval = true;  // each wait is longer than the one before
  int request_interval_max = 60;
  bool is_high = false;    // request again at once when a battle begins or ends
  int request_limit = -1;  // how often to try again; −1: without limit
  bool enabled = true;

  static constexpr auto members = std::tuple(FIELDS(AdsItemConfigData, request_interval_min, progressive_interval,
                                                    request_interval_max, is_high, request_limit, enabled));
};

enum class RemoteLogLevel { NONE, IMPRESSION_ONLY, IMPRESSION_AND_FILL, ALL };

struct AdsConfigData {
  RemoteLogLevel remote_log_level{};
  std::map<std::string, AdsItemConfigData> slots;  // by slot letter; missing slots keep their defaults

  AdsItemConfigData slotConfig(char code) const;
  static constexpr auto members = std::tuple(FIELDS(AdsConfigData, remote_log_level, slots));
};

AdsConfigData extConfig();  // the configuration that applies now

// Stored for later runs, and used while the remote configuration has no "AdsConfig"; null: back to the defaults.
// The game doesn't call it: put "AdsConfig" into the remote configuration instead.
void UpdateAdsConfig(const AdsConfigData* config);

}  // namespace game
