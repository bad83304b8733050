// Chooses the pieces that the button "merge all" sends: three of a kind at a time, up to the third quality.
//
// The result of a merge can be used for the next one in the same request, so nine white pieces become three green ones,
// and those become a blue one. The server merges them three by three in this order, and the first of each three stays.
// Sometimes three pieces are left for a second press; that follows from the order.
#include <algorithm>
#include <tuple>

#include "game/data/equipment/equip_manager.h"

namespace game {

namespace {

constexpr int BestQuality = 3;  // the highest quality that is merged

int qualityOf(int equipId) { return equipId % 100; }

class MergeAll {
 public:
  std::vector<uint64_t> output;

  // All pieces with one id, from the lowest quality up.
  void add(const EquipManager::Pieces& same) {
    const int id = same[0]->EquipId;
    std::vector<uint64_t> rows;
    for (const EquipItemData* piece : same) rows.push_back(piece->RowId);
    const std::vector<uint64_t> made = takeMade(id);
    rows.insert(rows.begin() + same[0]->IsWorn(), made.begin(), made.end());  // a worn piece stays, so it comes first
    merge(id, rows);
  }

  void finish() {
    for (size_t at = 0; at < pending_.size() && qualityOf(pending_[at].id) <= BestQuality;) {
      if (pending_[at].rows.size() < 3) {
        ++at;
      } else {
        flush(at);
      }
    }
  }

 private:
  struct Made {
    int id;
    std::vector<uint64_t> rows;  // the pieces that will become this id
  };

  void merge(int id, const std::vector<uint64_t>& rows) {
    if (rows.size() < 3) return;
    Made better{id + 1, {}};
    for (size_t i = 0; i + 3 <= rows.size(); i += 3) {
      output.insert(output.end(), &rows[i], &rows[i] + 3);
      better.rows.push_back(rows[i]);
    }
    pending_.push_back(std::move(better));
  }

  void flush(size_t at) {
    const Made from = pending_[at];
    pending_.erase(pending_.begin() + std::ptrdiff_t(at));
    merge(from.id, from.rows);
  }

  // Returns what has been made of this id so far. Lower qualities that were passed over on the way are merged now.
  std::vector<uint64_t> takeMade(int id) {
    for (size_t at = 0; at < pending_.size();) {
      const bool found = pending_[at].id == id, lower = qualityOf(pending_[at].id) < qualityOf(id);
      if (found || (lower && pending_[at].rows.size() < 3)) {
        const Made taken = pending_[at];
        pending_.erase(pending_.begin() + std::ptrdiff_t(at));
        return found ? taken.rows : std::vector<uint64_t>();
      }
      if (lower) {
        flush(at);
      } else {
        ++at;
      }
    }
    return {};
  }

  std::vector<Made> pending_;
};

}  // namespace

bool EquipManager::CanMergeAll() const {
  std::map<int, int> owned;
  return std::any_of(items_.begin(), items_.end(), [&](const EquipItemData& piece) {
    return piece.CfgRow() && qualityOf(piece.EquipId) <= BestQuality && ++owned[piece.EquipId] == 3;
  });
}

std::vector<uint64_t> EquipManager::GetMergeAllRowIds() const {
  Pieces pieces;
  for (const EquipItemData& piece : items_) {
    if (piece.CfgRow()) pieces.push_back(&piece);
  }
  const auto key = [](const EquipItemData* piece) {
    return std::tuple(-qualityOf(piece->EquipId), piece->GetWearType(), piece->EquipId, piece->IsWorn(), -piece->Level);
  };
  std::stable_sort(pieces.begin(), pieces.end(), [&](auto* one, auto* other) { return key(one) < key(other); });
  std::reverse(pieces.begin(), pieces.end());

  MergeAll all;
  for (auto from = pieces.begin(); from != pieces.end() && qualityOf((*from)->EquipId) <= BestQuality;) {
    const auto to = std::find_if(from, pieces.end(), [&](auto* piece) { return piece->EquipId != (*from)->EquipId; });
    all.add({from, to});
    from = to;
  }
  all.finish();
  return all.output;
}

}  // namespace game
