// Merging: a piece becomes one quality better and uses up others. The table EquipQualityCfg says for each quality how
// many: either of the same piece, or of any piece for the same part of the body. Pieces that have reached the best
// quality of their rank, and pieces that the table doesn't know, can't merge.
#include <algorithm>

#include "game/data/ask.h"
#include "game/data/equipment/equip_manager.h"
#include "game/framework/class_name.h"
#include "game/framework/glog.h"
#include "game/protocol/common.pb.h"
#include "game/protocol/equip.pb.h"
#include "game/protocol/requests.h"
#include "game/tables/equip.h"

namespace game {

using VornethOutside::EquipRules::IsMaxQuality;

namespace {

// What one merge costs besides the piece itself: `count` pieces of the given quality, from the
// same family or for the same part. {1, 3, 2} asks for two pieces of the same family with quality
// 3.
struct Recipe {
  enum { SamePiece = 1, SamePart = 2 };
  int kind, quality, count;
};

std::optional<Recipe> recipeOf(int quality) {
  const EquipQualityCfgRow* row = CsvAssistant::GetEquipQualityCfgCsv().GetRowByKey(quality);
  if (!row || row->cost.size() < 3) return std::nullopt;
  return Recipe{row->cost[0], row->cost[1], row->cost[2]};
}

// The last two digits of an id are the quality, and the rest is shared by all qualities of a
// piece, so 10203 belongs to family 10200.
int family(int equipId) { return equipId - equipId % 100; }
// These keys share counts_ with equipment ids. Part 2 with quality 3 gives 203; a quality must
// stay below 100, or it would run into the next part.
int partKey(int part, int quality) { return part * 100 + quality; }  // no equipment id is that small

}  // namespace

bool EquipManager::isCandidate(const EquipItemData& piece) { return piece.CfgRow() && !IsMaxQuality(piece.EquipId); }

EquipManager::Pieces EquipManager::candidates() const {
  Pieces pieces;
  for (const EquipItemData& piece : items_) {
    if (isCandidate(piece)) pieces.push_back(&piece);
  }
  return pieces;
}

int EquipManager::countOf(int key) const {
  // Counts are rebuilt at the first question after countsAreOld_ was set, not at each change.
  // Whoever changes items_ has to see that the flag gets set, or old numbers are returned.
  if (std::exchange(countsAreOld_, false)) {
    counts_.clear();
    for (const EquipItemData& piece : items_) {
      if (!piece.CfgRow()) continue;
      // Each piece is counted under its id and again under its part and quality, so either kind of
      // recipe needs just one lookup.
      ++counts_[piece.EquipId];
      ++counts_[partKey(piece.GetWearType(), piece.GetQuality())];
    }
  }
  const auto found = counts_.find(key);
  return found == counts_.end() ? 0 : found->second;
}

bool EquipManager::CanEquipMerge(int equipId) const {
  const int quality = EquipCfgUtil::GetQuality(equipId);
  const auto recipe = recipeOf(quality);
  if (!recipe) GLog::LogError("EquipManager == CanEquipMerge cannot find : {0}", quality);
  if (!recipe || IsMaxQuality(equipId)) return false;
  if (recipe->count < 1) return true;
  if (recipe->kind == Recipe::SamePiece) {  // the piece itself is counted too if it has the wanted quality
    const int wanted = family(equipId) + recipe->quality;
    // With id 10203 and {1, 3, 2} the piece is itself among those counted, so three are needed;
    // with {1, 1, 2} two of 10201 are enough.
    return countOf(wanted) >= recipe->count + (wanted == equipId);
  }
  return recipe->kind != Recipe::SamePart || countOf(partKey(EquipCfgUtil::GetWearType(equipId), recipe->quality)) >=
                                                 recipe->count + (recipe->quality == quality);
}

bool EquipManager::HasAnyMergeable() const {
  const Pieces pieces = candidates();
  return std::any_of(pieces.begin(), pieces.end(), [this](const EquipItemData* piece) { return CanMerge(*piece); });
}

// Asks whether `main` could use up this candidate, however many are owned. A recipe with a count
// below 1 uses up nothing, so no piece is related, even though CanEquipMerge allows such a merge.
bool EquipManager::CanEquipMergeAsRelated(const EquipItemData& main, const EquipItemData& candidate) {
  if (main.RowId == candidate.RowId) return false;
  const auto recipe = recipeOf(main.GetQuality());
  if (!recipe) {
    GLog::LogError("EquipManager == CanEquipMergeAsRelated cannot find : {0}", main.GetQuality());
    return false;
  }
  if (recipe->count < 1) return false;
  if (recipe->kind == Recipe::SamePiece) return family(main.EquipId) + recipe->quality == candidate.EquipId;
  return recipe->kind == Recipe::SamePart && main.GetWearType() == candidate.GetWearType() &&
         candidate.GetQuality() == recipe->quality;
}

// Matches the candidate against the slots that are still open instead of the recipe, so a slot
// that is already filled must have IsChosen set. The part is compared up front because a slot of
// kind Other asks for nothing more than part and quality.
bool EquipManager::CanBeMaterial(const EquipItemData& main, const EquipItemData& candidate,
                                 std::span<const QualityCostType> slots) {
  if (main.RowId == candidate.RowId || !isCandidate(main) || !isCandidate(candidate) ||
      main.GetWearType() != candidate.GetWearType()) {
    return false;
  }
  return std::any_of(slots.begin(), slots.end(), [&](const QualityCostType& slot) {
    if (slot.IsChosen || slot.Quality != candidate.EquipId % 100) return false;
    return slot.CostKind == QualityCostType::Other || family(main.EquipId) == family(candidate.EquipId);
  });
}

int EquipManager::CountMergeRelated(const EquipItemData& main) const {
  const Pieces pieces = candidates();
  return int(std::count_if(pieces.begin(), pieces.end(), [&](const EquipItemData* piece) {
    // A piece that meets both conditions counts once, and `main` counts itself if it can merge.
    return CanMerge(*piece) || CanEquipMergeAsRelated(main, *piece);
  }));
}

std::vector<QualityCostType> EquipManager::BuildQualityCostTypeList(int equipId, int quality) {
  // The first slot is for the main piece, and it stays the only one when the recipe is missing or
  // of an unknown kind. For quality 3 and {1, 3, 2} the list has three slots.
  std::vector<QualityCostType> slots{{equipId, quality, QualityCostType::Self}};
  const auto recipe = recipeOf(quality);
  if (!recipe || (recipe->kind != Recipe::SamePiece && recipe->kind != Recipe::SamePart)) {
    GLog::LogError("{0}.qualityId cost type:[{1}] error.", className<EquipManager>(), recipe ? recipe->kind : 0);
    return slots;
  }
  const auto kind = recipe->kind == Recipe::SamePiece ? QualityCostType::Self : QualityCostType::Other;
  // A negative count would turn into a huge size_t, hence the lower bound of 0.
  slots.insert(slots.end(), size_t(std::max(recipe->count, 0)), {equipId, recipe->quality, kind});
  return slots;
}

bool EquipManager::CanQualityUp(int equipId) {
  const auto& qualities = CsvAssistant::GetEquipQualityCfgCsv();
  const int quality = equipId % 100;
  // A missing row for the next quality just means that there is nothing higher, so only a missing
  // row for the piece's own quality is logged.
  if (!qualities.GetRowByKey(quality)) GLog::LogError("EquipQualityData == there is no quality for {0}", equipId);
  return qualities.GetRowByKey(quality) && qualities.GetRowByKey(quality + 1);
}

static void requestCompose(Proto::Equip::EquipComposeRequest request, EquipManager::Composed beforeApply,
                           EquipManager::Composed onSuccess, EquipManager::Failed onError) {
  ask<Proto::Equip::EquipComposeResponse>(
      std::move(request), true,
      [=](const Proto::Equip::EquipComposeResponse& answer) {
        if (beforeApply) beforeApply(answer);  // lets a page note the state before the merge
        // Runs before onSuccess, so that callback finds the merged pieces in items_.
        EquipManager::Instance().OnEquipCompose(answer);
        if (onSuccess) onSuccess(answer);
      },
      onError);
}

void EquipManager::RequestComposeEquip(std::span<const uint64_t> rowIds, Composed beforeApply, Composed onSuccess,
                                       Failed onError) {
  requestCompose(composeRequest(rowIds), beforeApply, onSuccess, onError);
}
void EquipManager::RequestComposeEquipAll(std::span<const uint64_t> rowIds, Composed beforeApply, Composed onSuccess,
                                          Failed onError) {
  requestCompose(composeAllRequest(rowIds), beforeApply, onSuccess, onError);
}

void EquipManager::OnEquipCompose(const Proto::Equip::EquipComposeResponse& answer) {
  if (!answer.has_commondata()) return GLog::LogError("OnEquipCompose == Equipment is null!!!");
  for (const uint64_t rowId : answer.delequiprowids()) {
    const size_t gone = std::erase_if(items_, [&](const EquipItemData& piece) { return piece.RowId == rowId; });
    if (gone == 0) GLog::LogError("Equip == ComposeEquip there is no piece {0} to use up", rowId);
  }
  for (const auto& dto : answer.commondata().equipment()) {
    EquipItemData made(dto);
    if (EquipItemData* before = find(made.UniqueId)) {
      // The new piece replaces the old one as a whole, so the wear position has to be carried over
      // for a worn piece to keep its place.
      made.WearPos = before->WearPos;
      *before = std::move(made);
    } else {
      GLog::LogError("Equip == ComposeEquip the piece {0} is better now, but was not there", made.RowId);
      items_.push_back(std::move(made));
    }
  }
  // Saving and telling the pages come last, when items_ holds the full result.
  changed();
  saveEquips();
  saveWear();
  tellPages();
}

}  // namespace game
