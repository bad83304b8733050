// Owning, wearing, levels. Merging is in merging.cpp, lists in lists.cpp.
#include "game/data/equipment/equip_manager.h"

#include <algorithm>

#include "game/data/ask.h"
#include "game/data/player_prefs.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/framework/class_name.h"
#include "game/framework/glog.h"
#include "game/framework/saturate.h"
#include "game/protocol/common.pb.h"
#include "game/protocol/equip.pb.h"
#include "game/storage/json_text.h"
#include "game/tables/constants.h"
#include "game/tables/equip.h"
#include "game/tables/item.h"

namespace game {

namespace {

// The form in which they are stored in the settings.
struct EquipInfo {
  std::vector<EquipItemData> EquipList;
  static constexpr auto members = std::tuple(FIELDS(EquipInfo, EquipList));
};
struct WearInfo {
  std::map<int, std::string> EquipDic;  // position → unique id
  static constexpr auto members = std::tuple(FIELDS(WearInfo, EquipDic));
};
struct EquipScrollInfo {
  std::map<int, EquipScrollOneInfo> EquipScrollDic;
  static constexpr auto members = std::tuple(FIELDS(EquipScrollInfo, EquipScrollDic));
};

// Level 3 reads levels[2], so the table must list the levels in order from 1. column picks the
// cost to read; a level outside the table is logged, with trouble as the format, and gives −1.
int cost(int level, int EquipUpgradeCfgRow::*column, const char* trouble) {
  const auto& levels = CsvAssistant::GetEquipUpgradeCfgCsv().GetTable();
  if (level >= 1 && level <= int(levels.size())) return levels[size_t(level - 1)].*column;
  GLog::LogError(trouble, level);
  return -1;
}

}  // namespace

// Pieces have to be restored before wear, because the stored wear names them by unique id and a
// stored piece has no WearPos. Pieces with id 0 or a repeated unique id are dropped. Clearing
// isWearTold_ lets the next RequestWearEquip send at once.
void EquipManager::InitFromLocal() {
  constexpr int believable = 10'000;  // far above the highest level of any piece
  items_.clear();
  isWearTold_ = false;
  changed();
  for (EquipItemData& piece : FromJson<EquipInfo>(PlayerPrefsMgr::EquipJson.Get()).EquipList) {
    if (piece.EquipId == 0 || TryGetEquip(piece.UniqueId)) continue;
    piece.Level = std::clamp(piece.Level, 1, believable);
    items_.push_back(std::move(piece));
  }
  for (const auto& [position, id] : FromJson<WearInfo>(PlayerPrefsMgr::WearJson.Get()).EquipDic) {
    if (EquipItemData* piece = find(id)) {
      piece->WearPos = position;
    } else {
      GLog::LogError("Wear == Init there is no piece for the slot {0}: {1}", position, id);
    }
  }
  scrolls_ = FromJson<EquipScrollInfo>(PlayerPrefsMgr::EquipScrollJson.Get()).EquipScrollDic;
}

void EquipManager::saveEquips() { PlayerPrefsMgr::EquipJson.SetIfChanged(ToJson(EquipInfo{items_})); }

void EquipManager::saveWear() {
  WearInfo info;
  for (const EquipItemData& piece : items_) {
    if (piece.IsWorn()) info.EquipDic[piece.WearPos] = piece.UniqueId;
  }
  PlayerPrefsMgr::WearJson.SetIfChanged(ToJson(info));
}

void EquipManager::saveScrolls() { PlayerPrefsMgr::EquipScrollJson.SetIfChanged(ToJson(EquipScrollInfo{scrolls_})); }

// Replaces the whole list, so pieces that the answer doesn't name are gone, local ones too. Places
// are taken over from the old list, because OnLoginWearUpdate leaves them as they are while the
// player's choice is untold.
void EquipManager::OnLoginEquipUpdate(const Repeated<Proto::Common::EquipmentDto>& all) {
  GLog::Log("{0}.OnLoginEquipUpdate count:{1}", className<EquipManager>(), all.size());
  const std::vector<EquipItemData> before = std::exchange(items_, {});
  changed();
  for (const auto& dto : all) {
    EquipItemData piece(dto);
    if (piece.EquipId == 0) {
      GLog::LogError("{0}.UpdateEquipItemDic rowId:{1} EquipID == 0", className<EquipManager>(), piece.RowId);
      continue;
    }
    // items_ is being filled anew, so this finds repeats within the answer.
    if (TryGetEquip(piece.UniqueId)) {
      GLog::LogError("EquipManager == UpdateEquipItemDic Already have :{0}", piece.UniqueId);
      continue;
    }
    for (const EquipItemData& old : before) {
      if (old.UniqueId == piece.UniqueId) piece.WearPos = old.WearPos;
    }
    items_.push_back(std::move(piece));
  }
  saveEquips();
}

void EquipManager::OnLoginScrollUpdate(const Repeated<Proto::Common::ItemDto>& all) {
  scrolls_.clear();
  ApplyScrollItems(all);
}

void EquipManager::OnLoginWearUpdate(const google::protobuf::RepeatedField<uint64_t>& rowIds) {
  const bool isUntold = PlayerPrefsMgr::IsWearUntold.Get();  // then the player's own choice counts
  if (!isUntold) {
    for (EquipItemData& piece : items_) {
      // The index in rowIds is the slot: with {0, 57, 0}, the piece with row id 57 gets position
      // 1. A local piece has RowId 0 and must not be searched for, or it would match an empty
      // slot.
      const auto place = piece.RowId == 0 ? rowIds.end() : std::find(rowIds.begin(), rowIds.end(), piece.RowId);
      piece.WearPos = place == rowIds.end() ? -1 : int(place - rowIds.begin());
    }
  }
  saveWear();
  tellPages();
  if (isUntold) RequestWearEquip();
}

// Each piece meets one of three cases: an id already owned can get a new level, a local piece with
// the same EquipId and Level is replaced, and the rest are added. Saving the list and telling the
// pages wait until the loop is done.
void EquipManager::ApplyEquipmentList(const Repeated<Proto::Common::EquipmentDto>& pieces) {
  if (pieces.empty()) return;
  for (const auto& dto : pieces) {
    EquipItemData piece(dto);
    if (EquipItemData* own = find(piece.UniqueId)) {
      if (own->EquipId == piece.EquipId) own->Level = piece.Level;  // otherwise it was merged; see OnEquipCompose
      continue;
    }
    const auto local = std::find_if(items_.begin(), items_.end(), [&](const EquipItemData& own) {
      return own.IsLocalEquip() && own.EquipId == piece.EquipId && own.Level == piece.Level;
    });
    if (local == items_.end()) {
      add(std::move(piece));
      continue;
    }
    GLog::Log("Equip == Replace {0} to {1}", local->UniqueId, piece.UniqueId);  // the server has given it an id
    piece.WearPos = local->WearPos;
    // WearPos is read before this, because erasing makes the iterator invalid. The counts need no
    // changed(), since the EquipId stays the same.
    items_.erase(local);
    items_.push_back(std::move(piece));
    // A local piece goes out as row id 0, so the wear has to be stored and sent again under the
    // new id.
    if (items_.back().IsWorn()) wearChanged();
  }
  saveEquips();
  tellPages();
}

void EquipManager::tellPages() {
  EventManager::Dispatcher().PushEvent(EventType::EquipUI_Refresh);
  EventManager::Dispatcher().PushEvent(EventType::UIMain_UpdateRedNode);
}

bool EquipManager::AddNewEquip(EquipItemData piece) {
  const bool isNew = add(std::move(piece));
  if (isNew) saveEquips();
  return isNew;
}

// Leaves saving to the caller, so that ApplyEquipmentList can save once for many pieces. A piece
// already owned is refused without a log entry, id 0 with one.
bool EquipManager::add(EquipItemData piece) {
  if (TryGetEquip(piece.UniqueId)) return false;
  if (piece.EquipId == 0) {
    GLog::LogError("{0}.AddNewEquip rowId:{1} EquipID == 0", className<EquipManager>(), piece.RowId);
    return false;
  }
  items_.push_back(std::move(piece));
  changed();
  return true;
}

// Each count is the new total, not a difference, and 0 removes the pattern. Items of other kinds
// are passed over, so a mixed list can be given.
void EquipManager::ApplyScrollItems(const Repeated<Proto::Common::ItemDto>& received) {
  for (const auto& item : received) {
    const int id = saturated<int>(item.itemid());
    const ItemRow* row = CsvAssistant::GetItemCsv().GetRowByKey(id);
    if (!row) {
      GLog::LogError("{0}.UpdateByResponseScroll itemData.ItemId:{1} == null.", className<EquipScrollInfo>(), id);
    } else if (ItemType(row->type) == ItemType::eItem && ItemType2(row->type2) == ItemType2::eScroll) {
      scrolls_[id] = {std::to_string(item.rowid()), item.rowid(), id, saturated<int>(item.count())};
      if (item.count() == 0) scrolls_.erase(id);
    }
  }
  saveScrolls();
}

EquipItemData* EquipManager::find(std::string_view uniqueId) {
  const auto found =
      std::find_if(items_.begin(), items_.end(), [&](const auto& piece) { return piece.UniqueId == uniqueId; });
  return found == items_.end() ? nullptr : &*found;
}
const EquipItemData* EquipManager::TryGetEquip(std::string_view uniqueId) const {
  return const_cast<EquipManager*>(this)->find(uniqueId);
}
// Local pieces share row id 0, so 0 finds the first of them.
const EquipItemData* EquipManager::TryGetEquipByRowID(uint64_t rowId) const {
  const auto found =
      std::find_if(items_.begin(), items_.end(), [&](const auto& piece) { return piece.RowId == rowId; });
  return found == items_.end() ? nullptr : &*found;
}

const EquipScrollOneInfo* EquipManager::TryGetScroll(int scrollId) const {
  const auto found = scrolls_.find(scrollId);
  return found == scrolls_.end() ? nullptr : &found->second;
}
std::vector<DropItemData> EquipManager::GetScrollDropList() const {
  std::vector<DropItemData> list;
  for (const auto& [id, scroll] : scrolls_) list.push_back({id, scroll.Count});
  return list;
}

EquipItemData* EquipManager::worn(int position) {
  const auto found =
      std::find_if(items_.begin(), items_.end(), [&](const auto& piece) { return piece.WearPos == position; });
  // Pieces that aren't worn have WearPos −1, so without the test a position of −1 would find one
  // of them.
  return position < 0 || found == items_.end() ? nullptr : &*found;
}
const EquipItemData* EquipManager::TryGetWornEquip(int position) const {
  return const_cast<EquipManager*>(this)->worn(position);
}

// Empty slots are skipped, so an index in the result isn't a position.
EquipManager::Pieces EquipManager::GetWornEquips() const {
  Pieces pieces;
  for (int position = 0; position < WearPositions; ++position) {
    if (const EquipItemData* piece = TryGetWornEquip(position)) pieces.push_back(piece);
  }
  return pieces;
}

std::vector<std::pair<int, int>> EquipManager::GetWornEquipLevels() const {
  std::vector<std::pair<int, int>> levels;
  for (const EquipItemData* piece : GetWornEquips()) levels.emplace_back(piece->EquipId, piece->Level);
  return levels;
}

// Each type has just one position, so type 3 can only give 2, or −1 if that slot is taken.
int EquipManager::TryGetEmptyWearPos(int wearType) const {
  for (int position = 0; position < WearPositions; ++position) {
    if (WearPosToType(position) == wearType && !TryGetWornEquip(position)) return position;
  }
  return -1;
}

// A piece worn elsewhere moves and leaves its old slot empty, since it has only one WearPos. Null
// comes back both for an unknown id and for a slot that was empty.
const EquipItemData* EquipManager::WearEquipTo(int position, std::string_view uniqueId) {
  EquipItemData* const piece = find(uniqueId);
  if (!piece) {
    GLog::LogError("Equip == WearEquipTo there is no piece {0}", uniqueId);
    return nullptr;
  }
  EquipItemData* const before = worn(position);
  // Clearing comes first, so that a piece put into the slot it already holds ends up worn.
  if (before) before->WearPos = -1;
  piece->WearPos = position;
  wearChanged();
  return before;
}

const EquipItemData* EquipManager::UnWearEquip(int position) {
  EquipItemData* const before = worn(position);
  if (before) before->WearPos = -1;
  wearChanged();
  return before;
}

// The untold mark is set before the request goes out, so a choice whose answer doesn't arrive is
// sent again after the next login.
void EquipManager::wearChanged() {
  saveWear();
  PlayerPrefsMgr::IsWearUntold.Set(true);
  EventManager::Dispatcher().PushEvent(EventType::UIMain_UpdateRedNode);
  RequestWearEquip();
}

// Each request names everything that is worn, and requests can overtake each other. So the next request waits for the
// answer to the last one. If the server is away or busy, the next login repeats it.
void EquipManager::RequestWearEquip() {
  // A call while a request is under way only marks that request as out of date and returns. If the
  // wear changes twice in that time, a single further request follows, with the latest state.
  isWearStale_ = isWearTold_;
  if (std::exchange(isWearTold_, true)) return;
  Proto::Equip::EquipWearRequest request;
  for (int position = 0; position < WearPositions; ++position) {
    const EquipItemData* piece = TryGetWornEquip(position);
    // A 0 for each empty slot keeps the index equal to the position, as OnLoginWearUpdate reads
    // it.
    request.add_rowids(piece ? piece->RowId : 0);
  }
  const auto answered = [this](int code) {
    // These codes settle the request, even as a refusal. After any other code the mark stays, and
    // the login asked for below repeats the request through OnLoginWearUpdate.
    const bool isDecided = code == Success || code == Refused || code == NotEnoughEquip;
    PlayerPrefsMgr::IsWearUntold.Set(!isDecided || isWearStale_);
    // Has to be false before the repeated call, which would otherwise return without sending.
    isWearTold_ = false;
    if (isWearStale_) return RequestWearEquip();
    if (!isDecided) neighbours().signInSoon();
  };
  ask<Proto::Equip::EquipWearResponse>(
      std::move(request), false, [=](const auto&) { answered(Success); }, answered);
}

// A worn piece without a row or with show_id 0 counts as none, so the default look applies. Types
// other than eWeapon and eCloth have no default and give 0.
int EquipManager::GetWearShowId(int wearType) const {
  for (const EquipItemData* piece : GetWornEquips()) {
    if (piece->GetWearType() == wearType && piece->CfgRow() && piece->CfgRow()->show_id != 0) {
      return piece->CfgRow()->show_id;
    }
  }
  return wearType == eWeapon ? Const::Equip::DefaultWeaponId : wearType == eCloth ? Const::Equip::DefaultPlayerId : 0;
}

std::vector<int> EquipManager::GetShownEquipIds() const {
  std::vector<int> ids;
  for (const EquipItemData* piece : GetWornEquips()) {
    if (piece->CfgRow() && piece->CfgRow()->show_id > 0) ids.push_back(piece->EquipId);
  }
  return ids.empty() ? std::vector{0} : ids;
}

int EquipManager::GetLevelUpCost(int level) {
  return cost(level, &EquipUpgradeCfgRow::cost_coin, "Equip == GetLevelUpCost Error {0}");
}
int EquipManager::GetLevelUpCostScroll(int level) {
  return cost(level, &EquipUpgradeCfgRow::cost_item_num, "Equip == GetLevelUpCostScroll Error {0}");
}
int EquipManager::GetLevelUpTotalCost(int level) {
  return cost(level, &EquipUpgradeCfgRow::cost_coin_total, "Equip == GetLevelUpTotalCost Error {0}");
}
int EquipManager::GetLevelUpTotalCostScroll(int level) {
  return cost(level, &EquipUpgradeCfgRow::cost_item_total, "EquipScroll == GetLevelUpTotalCostScroll Error {0}");
}

void EquipManager::RequestUpgradeEquip(uint64_t rowId, int count, std::function<void()> onSuccess, Failed onError) {
  Proto::Equip::EquipUpgradeRequest request;
  request.set_rowid(rowId);
  request.set_count(uint32_t(count));
  // The wrapper lets onSuccess be empty.
  const auto done = [=](const auto&) {
    if (onSuccess) onSuccess();
  };
  ask<Proto::Equip::EquipUpgradeResponse>(std::move(request), true, done, onError);
}

void EquipManager::RequestEquipLevelReset(std::span<const uint64_t> rowIds,
                                          std::function<void(const Proto::Equip::EquipLevelResetResponse&)> onSuccess,
                                          Failed onError) {
  Proto::Equip::EquipLevelResetRequest request;
  // The ids are copied, so the span has to last only for this call.
  request.mutable_rowids()->Add(rowIds.begin(), rowIds.end());
  ask<Proto::Equip::EquipLevelResetResponse>(std::move(request), true, onSuccess, onError);
}

std::vector<DropItemData> EquipManager::GetLevelBreakDownList(const EquipItemData& piece) {
  // At level 1 there is nothing to undo, so the list is empty, without even the piece itself.
  if (piece.Level <= 1) return {};
  return {{piece.EquipId, 1},
          {Constant::ItemGoldId, GetLevelUpTotalCost(piece.Level)},
          {piece.GetUpgradeItemId(), GetLevelUpTotalCostScroll(piece.Level)}};
}

// Goes back to the base of the step that the quality is in: id 10309 with quality 9 lies above 7
// and not above 10, so it becomes 10309 - 9 + 7 = 10307. A quality equal to a base, such as 7, or
// outside the steps gives an empty list.
std::vector<DropItemData> EquipManager::GetQualityBreakDownList(const EquipItemData& piece) {
  constexpr struct { int base, last; } steps[] = {{4, 6}, {7, 10}, {11, 15}};  // purple, orange, red
  const int quality = piece.GetQuality();
  for (const auto& step : steps) {
    if (quality <= step.base || quality > step.last) continue;
    const int id = piece.EquipId - quality + step.base, limit = EquipCfgUtil::GetLevelLimit(id);
    // If the lower quality still allows the level, no levels are paid back. Otherwise just those
    // above its limit are: at level 60 with limit 50, the totals for 60 less those for 50.
    if (limit >= piece.Level) return {{id, 1}};
    return {{id, 1},
            {Constant::ItemGoldId, GetLevelUpTotalCost(piece.Level) - GetLevelUpTotalCost(limit)},
            {piece.GetUpgradeItemId(), GetLevelUpTotalCostScroll(piece.Level) - GetLevelUpTotalCostScroll(limit)}};
  }
  return {};
}

}  // namespace game
