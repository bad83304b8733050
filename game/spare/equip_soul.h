// Stores how many souls of equipment the player owns. No table contains souls; the game uses patterns instead
// (game/data/equipment).
#pragma once

#include <map>
#include <string>

#include "game/data/player_prefs.h"
#include "game/data/shop_records.h"
#include "game/storage/json_text.h"

namespace Proto::Common {
class ItemDto;
}

namespace game {

struct EquipSoulOneInfo {
  uint64_t RowID = 0;
  int EquipSoulId = 0, Count = 0;

  static constexpr auto members = std::tuple(FIELDS(EquipSoulOneInfo, RowID, EquipSoulId, Count));
};

struct EquipSoulInfo {
  std::map<std::string, EquipSoulOneInfo> EquipSoulDic;  // by RowID

  void CoverEquipSoul(const EquipSoulOneInfo& soul) { EquipSoulDic[std::to_string(soul.RowID)] = soul; }
  bool RemoveEquipSoul(const EquipSoulOneInfo& soul) { return EquipSoulDic.erase(std::to_string(soul.RowID)) > 0; }
  void UpdateByResponse(const Repeated<Proto::Common::ItemDto>& all);
  void UpdateByResponseEquipSoul(const Repeated<Proto::Common::ItemDto>& changed);  // a count of 0 removes it

  static EquipSoulInfo Load() { return FromJson<EquipSoulInfo>(PlayerPrefsMgr::EquipSoulJson.Get()); }
  void Save() const { PlayerPrefsMgr::EquipSoulJson.SetIfChanged(ToJson(*this)); }
  static constexpr auto members = std::tuple(FIELDS(EquipSoulInfo, EquipSoulDic));
};

}  // namespace game
