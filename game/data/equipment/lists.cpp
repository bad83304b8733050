// The orders in which pages list equipment, and the red dots that point to a better piece.
#include <algorithm>
#include <array>

#include "game/data/equipment/equip_manager.h"
#include "game/framework/glog.h"

namespace game {

namespace {

// Lower places come first. An order is a list of criteria, the most important one first.
enum class By { Rank, Quality, WearType, Level, Id };
using Order = std::array<By, 5>;

// Keys are sorted upwards, so rank, quality and level are negated to put high values first, while
// wear type and id run from low to high.
int place(const EquipItemData& piece, By by) {
  switch (by) {
    case By::Rank:
      return -piece.GetRank();
    case By::Quality:
      return -piece.GetQuality();
    case By::WearType:
      return piece.GetWearType();
    case By::Level:
      return -piece.Level;
    case By::Id:
      return piece.EquipId;
  }
  return 0;
}

using enum By;
constexpr Order unworn[] = {
    // in the order of EquipOrder
    {Rank, Quality, WearType, Level, Id},
    {WearType, Rank, Quality, Level, Id},
    {Level, Rank, Quality, WearType, Id},
};
constexpr Order mergeable[] = {
    // in the order of MergeOrder
    {Rank, Quality, WearType, Level, Id},
    {WearType, Rank, Quality, Id, Level},
    {Rank, Quality, WearType, Id, Level},
    {Level, Rank, Quality, WearType, Id},
};

// `first` returns a group number for each piece. Groups are listed one after the other, each in the given order.
template <class First>
void sort(EquipManager::Pieces& pieces, const Order& order, First first) {
  std::vector<std::pair<std::array<int, 6>, const EquipItemData*>> keyed;
  for (const EquipItemData* piece : pieces) {
    // The group comes first in the key and so outweighs every criterion. In the first order, a
    // piece of group 0 with rank 3, quality 2, wear type 1, level 5 and id 10102 gets {0, -3, -2,
    // 1, -5, 10102}.
    std::array<int, 6> key{first(*piece)};
    for (size_t i = 0; i < order.size(); ++i) key[i + 1] = place(*piece, order[i]);
    keyed.emplace_back(key, piece);
  }
  std::stable_sort(keyed.begin(), keyed.end(),
                   [](const auto& one, const auto& other) { return one.first < other.first; });
  std::transform(keyed.begin(), keyed.end(), pieces.begin(), [](const auto& one) { return one.second; });
}

}  // namespace

EquipManager::Pieces EquipManager::GetEquipsUnWorn(EquipOrder order) const {
  Pieces pieces;
  for (const EquipItemData& piece : items_) {
    if (!piece.IsWorn() && piece.CfgRow()) pieces.push_back(&piece);
  }
  sort(pieces, unworn[int(order)], [](const EquipItemData&) { return 0; });
  return pieces;
}

EquipManager::Pieces EquipManager::GetMergeEquips(MergeOrder order) const {
  Pieces pieces = candidates();
  sort(pieces, mergeable[int(order)], [this](const EquipItemData& piece) {
    // Mergeable pieces that are worn come first, then other mergeable ones, then those that can't
    // merge now.
    return !CanMerge(piece) ? 2 : piece.IsWorn() ? 0 : 1;
  });
  return pieces;
}

EquipManager::Pieces EquipManager::GetMergeEquipRelateByDefault(const EquipItemData& main) const {
  Pieces pieces = GetMergeEquips(MergeOrder::Default);
  // Moves the pieces that `main` can use up to the front; being stable, it keeps the order of
  // GetMergeEquips within both parts.
  std::stable_partition(pieces.begin(), pieces.end(),
                        [&](const EquipItemData* piece) { return CanEquipMergeAsRelated(main, *piece); });
  return pieces;
}

// An unworn piece can only get eCanWear, for an empty place, or eBetter, for a higher quality than
// the worn one; rank and level aren't compared. The flags for levelling up and merging go to the
// worn piece alone.
int EquipManager::GetRedDotFlags(const EquipItemData& piece) const {
  if (!piece.CfgRow()) return eNone;
  const EquipItemData* worn = TryGetWornEquip(piece.GetWearType() - 1);
  if (!worn) return eCanWear;
  int flags = worn->GetQuality() < piece.GetQuality() ? eBetter : eNone;
  if (worn->UniqueId == piece.UniqueId) {
    if (piece.CanLevelUp()) flags |= eWearCanLevelUp;
    if (CanMerge(piece)) flags |= eWearCanMerge;
  }
  return flags;
}

// With stopAtWearable the search ends at the first piece worth wearing, so flags of later pieces
// may be missing. Without it, the search ends early only once AllRedDotFlags is reached.
int EquipManager::GetEquipRedDotState(bool stopAtWearable) const {
  const int enough = stopAtWearable ? eCanWear | eBetter : AllRedDotFlags;
  int flags = eNone;
  for (const EquipItemData& piece : items_) {
    flags |= GetRedDotFlags(piece);
    if (stopAtWearable ? (flags & enough) != 0 : flags == enough) break;
  }
  return flags;
}

int EquipManager::HasEquipRedDot() const {
  const int flags = GetEquipRedDotState(true);
  // Merging is looked up only when no piece gave a flag, and then over all candidates, since
  // GetRedDotFlags gives the merge flag to worn pieces alone.
  return flags != eNone ? flags : HasAnyMergeable() ? eWearCanMerge : eNone;
}

}  // namespace game
