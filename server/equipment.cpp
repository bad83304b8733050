// Equipment: wearing, upgrading, resetting levels, merging.
#include "game/protocol/equip.pb.h"
#include "game/tables/equip.h"
#include "server/rules.h"

namespace server {

using namespace Proto::Equip;

namespace {

constexpr int Slots = 6;

// Reads the piece's id from the player's row and refuses the request if the table has no such
// piece, so callers can use the result unchecked.
const EquipCfgRow& owned(Player& player, uint64_t row) {
  const EquipCfgRow* piece = CsvAssistant::GetEquipCfgCsv().GetRowByKey(int(player[Piece(int64_t(row))]));
  need(piece, NotEnoughEquip);
  return *piece;
}

// The request replaces the whole outfit. Row 0 empties a slot; any other row must hold a piece
// whose part is the slot plus 1, so slot 2 takes only part 3.
void wear(Player& player, const EquipWearRequest& request, EquipWearResponse&) {
  need(request.rowids_size() == Slots);
  for (int slot = 0; slot < Slots; ++slot) {
    const auto row = int64_t(request.rowids(slot));
    need(row == 0 || owned(player, uint64_t(row)).part == slot + 1);
    player[Worn(slot)] = row;
  }
}

void upgrade(Player& player, const EquipUpgradeRequest& request, EquipUpgradeResponse&) {
  const EquipCfgRow& piece = owned(player, request.rowid());
  // A reference, so the loop below raises the stored level itself.
  int64_t& level = player[PieceLevel(int64_t(request.rowid()))];
  const EquipQualityCfgRow* quality = CsvAssistant::GetEquipQualityCfgCsv().GetRowByKey(piece.quality);
  need(quality);
  const int64_t most = std::min<int64_t>(level + request.count(), quality->level_limit);
  // Refuses a count of 0 as well as a piece that is already at its limit.
  need(most > level);
  // Each step costs what the row of the level being left says. From level 4 with a count of 3 and
  // a limit of 6, `most` is 6, and rows 4 and 5 are paid.
  for (; level < most; ++level) {
    const EquipUpgradeCfgRow* cost = CsvAssistant::GetEquipUpgradeCfgCsv().GetRowByKey(int(level));
    need(cost);
    player.pay(Gold, cost->cost_coin);
    player.pay(piece.upgrade_item, cost->cost_item_num);
    player.count(Deed::Upgrade);
  }
}

// Resets levels and sums up their costs, to refund them in one amount for each item.
class Refund {
 public:
  explicit Refund(Player& player) : player_(player) {}

  int64_t take(uint64_t row) {  // returns the old level
    const EquipCfgRow& piece = owned(player_, row);
    int64_t& level = player_[PieceLevel(int64_t(row))];
    // The row of the present level holds the totals to refund, so no loop over the lower levels is
    // needed.
    const EquipUpgradeCfgRow* spent = CsvAssistant::GetEquipUpgradeCfgCsv().GetRowByKey(int(level));
    need(spent);
    paid_[Gold] += spent->cost_coin_total;
    paid_[piece.upgrade_item] += spent->cost_item_total;
    return std::exchange(level, 1);
  }
  void give() const {
    for (const auto& [item, count] : paid_) player_.give(item, count);
  }

 private:
  Player& player_;
  std::map<int, int64_t> paid_;
};

void reset(Player& player, const EquipLevelResetRequest& request, EquipLevelResetResponse&) {
  Refund refund(player);
  // A piece at level 1 fails the request. So does a row listed twice, since the first `take`
  // leaves it at level 1.
  for (const uint64_t row : request.rowids()) need(refund.take(row) > 1);
  refund.give();
}

// The first piece of a group becomes the next of its family; the others are used up and their upgrades refunded. Groups
// are processed in order, so a later one can use the result of an earlier one.
void compose(Player& player, const EquipComposeRequest& request, EquipComposeResponse& answer) {
  need(request.composedata_size() > 0);
  Refund refund(player);
  for (const EquipComposeData& group : request.composedata()) {
    need(group.rowids_size() > 0);
    const EquipCfgRow& main = owned(player, group.rowids(0));
    const EquipQualityCfgRow* quality = CsvAssistant::GetEquipQualityCfgCsv().GetRowByKey(main.quality);
    // `cost` holds the kind of match, the quality of the materials and their number: {1, 3, 2}
    // asks for two more pieces of quality 3 from the same family. The piece with the next id must
    // exist, as it is the result.
    need(quality && quality->cost.size() == 3 && CsvAssistant::GetEquipCfgCsv().GetRowByKey(main.id + 1));
    const bool samePiece = quality->cost[0] == 1;
    need(group.rowids_size() == 1 + quality->cost[2], NotEnoughEquip);

    for (int i = 1; i < group.rowids_size(); ++i) {
      const int64_t row = int64_t(group.rowids(i));
      const EquipCfgRow& material = owned(player, group.rowids(i));
      need(group.rowids(i) != group.rowids(0) && material.quality == quality->cost[1]);
      // Ids that agree without their last two digits are of one family: 1203 and 1207 both give
      // 12.
      need(samePiece ? material.id / 100 == main.id / 100 : material.part == main.part);
      // Has to come before the next line, which clears the id and the level that the refund is
      // computed from.
      refund.take(group.rowids(i));
      player[Piece(row)] = player[PieceLevel(row)] = 0;
      // A used-up piece may be worn, and its slot must not go on pointing at an empty row.
      for (int slot = 0; slot < Slots; ++slot) {
        if (player[Worn(slot)] == row) player[Worn(slot)] = 0;
      }
      answer.add_delequiprowids(group.rowids(i));
    }
    // Only the id changes, so the piece keeps its row, its level and the slot it is worn in.
    player[Piece(int64_t(group.rowids(0)))] = main.id + 1;
    player.count(Deed::Merge);
  }
  refund.give();
}

}  // namespace

Rules equipmentRules() { return {rule<wear>(), rule<upgrade>(), rule<reset>(), rule<compose>()}; }

}  // namespace server
