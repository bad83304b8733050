// The player's equipment: what they own, wear, upgrade, merge and take apart.
//
// The server decides all of it. Its answers are applied here, whether a page waits for them or not, and the last known
// state is kept in the settings. Pieces are held in the order in which they arrived. Pointers to them are valid until
// the next change, so pages remember unique ids.
#pragma once

#include <functional>
#include <map>
#include <span>

#include "game/data/equipment/equip_item.h"
#include "game/framework/singleton.h"

namespace google::protobuf {
template <class T>
class RepeatedField;
}
namespace Proto::Equip {
class EquipComposeResponse;
class EquipLevelResetResponse;
}  // namespace Proto::Equip

namespace game {

struct EquipScrollOneInfo {  // patterns, which upgrades cost
  std::string UniqueId;
  uint64_t RowID = 0;
  int EquipScrollID = 0, Count = 0;

  static constexpr auto members = std::tuple(FIELDS(EquipScrollOneInfo, UniqueId, RowID, EquipScrollID, Count));
};

// A slot in a merge: for the main piece itself, or for a material.
struct QualityCostType {
  enum Kind { Self, Other };  // the same piece, or any for the same part of the body
  int EquipId;                // id of the main piece
  int Quality;                // quality that the slot needs
  Kind CostKind;
  bool IsChosen = false;  // a page has filled it
};

enum EquipRedDotType { eNone, eCanWear = 1, eBetter = 2, eWearCanLevelUp = 4, eWearCanMerge = 8, AllRedDotFlags = 15 };

enum class EquipOrder { Quality, WearType, Level };
enum class MergeOrder { Default, WearType, Quality, Level };

class EquipManager : public PlayersOwn<EquipManager> {
 public:
  template <class T>
  using Repeated = google::protobuf::RepeatedPtrField<T>;
  using Failed = std::function<void(int code)>;
  using Pieces = std::vector<const EquipItemData*>;

  void InitFromLocal();  // restores the state of the last run

  // Applies a login's answer; call them in this order.
  void OnLoginEquipUpdate(const Repeated<Proto::Common::EquipmentDto>& all);
  void OnLoginScrollUpdate(const Repeated<Proto::Common::ItemDto>& all);
  void OnLoginWearUpdate(const google::protobuf::RepeatedField<uint64_t>& rowIds);

  // Applies what any answer may bring: new pieces, and changed levels of others.
  void ApplyEquipmentList(const Repeated<Proto::Common::EquipmentDto>& pieces);
  void ApplyScrollItems(const Repeated<Proto::Common::ItemDto>& items);
  bool AddNewEquip(EquipItemData piece);  // false if the player already has it

  const std::vector<EquipItemData>& all() const { return items_; }
  bool HasAnyEquip() const { return !items_.empty(); }
  const EquipItemData* TryGetEquip(std::string_view uniqueId) const;
  const EquipItemData* TryGetEquipByRowID(uint64_t rowId) const;
  const EquipScrollOneInfo* TryGetScroll(int scrollId) const;
  std::vector<DropItemData> GetScrollDropList() const;

  // Wearing. Every change is sent to the server.
  const EquipItemData* TryGetWornEquip(int position) const;
  Pieces GetWornEquips() const;                                               // by position
  std::vector<std::pair<int, int>> GetWornEquipLevels() const;                // pairs of EquipId and level, by position
  int TryGetEmptyWearPos(int wearType) const;                                 // −1: none
  const EquipItemData* WearEquipTo(int position, std::string_view uniqueId);  // returns what was worn there
  const EquipItemData* UnWearEquip(int position);
  void RequestWearEquip();
  int GetWearShowId(int wearType) const;  // EquipAvatar id
  int GetPlayerShowId() const { return GetWearShowId(eCloth); }
  std::vector<int> GetShownEquipIds() const;  // EquipCfg ids of all worn pieces with a look; {0} if there are none

  // Levels. A cost is −1 where there is no such level.
  static int GetLevelUpCost(int level);  // for the next level
  static int GetLevelUpCostScroll(int level);
  static int GetLevelUpTotalCost(int level);  // for all levels up to this one
  static int GetLevelUpTotalCostScroll(int level);
  void RequestUpgradeEquip(uint64_t rowId, int count, std::function<void()> onSuccess, Failed onError);
  void RequestEquipLevelReset(std::span<const uint64_t> rowIds,
                              std::function<void(const Proto::Equip::EquipLevelResetResponse&)> onSuccess,
                              Failed onError);

  // What taking a piece apart gives back: its levels, or its last steps of quality.
  static std::vector<DropItemData> GetLevelBreakDownList(const EquipItemData& piece);
  static std::vector<DropItemData> GetQualityBreakDownList(const EquipItemData& piece);

  // Merging: a piece becomes one quality better and uses up others.
  bool CanEquipMerge(int equipId) const;  // there are enough materials
  bool CanMerge(const EquipItemData& piece) const { return CanEquipMerge(piece.EquipId); }
  bool HasAnyMergeable() const;
  static bool CanEquipMergeAsRelated(const EquipItemData& main, const EquipItemData& candidate);
  static bool CanBeMaterial(const EquipItemData& main, const EquipItemData& candidate,
                            std::span<const QualityCostType> slots);  // fits a free slot
  int CountMergeRelated(const EquipItemData& main) const;             // pieces that can merge or be material for it
  static std::vector<QualityCostType> BuildQualityCostTypeList(int equipId, int quality);
  static bool CanQualityUp(int equipId);
  using Composed = std::function<void(const Proto::Equip::EquipComposeResponse&)>;
  void RequestComposeEquip(std::span<const uint64_t> rowIds, Composed beforeApply, Composed onSuccess, Failed onError);
  void RequestComposeEquipAll(std::span<const uint64_t> rowIds, Composed beforeApply, Composed onSuccess,
                              Failed onError);
  void OnEquipCompose(const Proto::Equip::EquipComposeResponse& answer);

  // Merging all pieces of low quality, three to one; see merge_all.cpp.
  bool CanMergeAll() const;
  std::vector<uint64_t> GetMergeAllRowIds() const;

  // Lists for pages.
  Pieces GetEquipsUnWorn(EquipOrder order) const;
  Pieces GetMergeEquips(MergeOrder order) const;                         // all that can still reach a better quality
  Pieces GetMergeEquipRelateByDefault(const EquipItemData& main) const;  // possible materials first
  int GetRedDotFlags(const EquipItemData& piece) const;
  int GetEquipRedDotState(bool stopAtWearable) const;
  int HasEquipRedDot() const;  // the reason; eNone: there is no red dot

 private:
  EquipItemData* find(std::string_view uniqueId);
  EquipItemData* worn(int position);
  bool add(EquipItemData piece);
  void saveEquips();
  void saveWear();
  void saveScrolls();
  void wearChanged();
  static void tellPages();  // what the server has changed
  void changed() { countsAreOld_ = true; }
  Pieces candidates() const;
  static bool isCandidate(const EquipItemData& piece);
  int countOf(int key) const;

  std::vector<EquipItemData> items_;
  std::map<int, EquipScrollOneInfo> scrolls_;  // by item
  mutable std::map<int, int> counts_;          // of pieces, by id and by part and quality
  mutable bool countsAreOld_ = true;
  bool isWearTold_ = false, isWearStale_ = false;  // a request is under way; what it says is out of date
};

}  // namespace game
