/*
 * Fills the protocol's records with the player's current totals. The work has two stages:
 * tellChanges() compares present numbers with the saved ones and marks the parts of the block that
 * the game needs, then refresh() fills the marked parts. Because the marks stay in the block,
 * refresh() can run on it again later to bring the totals up to date without deciding anew what to
 * send. The comparison must therefore happen while the saved numbers are still the old ones.
 */
#include "server/totals.h"

#include <set>

#include "game/protocol/common.pb.h"
#include "server/rules.h"
#include "server/server.h"

namespace server {

using namespace Proto::Common;

// Appends without clearing, so entries already in the list stay, and one item may appear several
// times.
void list(const std::vector<Count>& rewards, RewardList& into) {
  for (const Count& reward : rewards) {
    RewardDto& entry = *into.Add();
    entry.set_configid(uint32_t(reward.item));
    entry.set_count(uint32_t(reward.count));
  }
}

void list(const IntGroups& rewards, RewardList& into) {
  std::vector<Count> counts;
  // Each group must have at least two numbers.
  for (const auto& reward : rewards) counts.push_back({reward[0], reward[1]});
  list(counts, into);
}

void write(Player& player, UserCurrency& record) {
  record.set_coins(uint32_t(player[Item(Gold)]));
  record.set_diamonds(uint32_t(player[Item(Diamonds)]));
}

void write(Player& player, UserLevel& record) {
  record.set_level(uint32_t(player[Level]));
  record.set_exp(uint32_t(player[Exp]));
}

void write(Player& player, UserLifeValue& record) {
  record.set_value(uint32_t(player[Item(Sparks)]));
  record.set_maxvalue(uint32_t(mostSparks(player)));
  // Sends the later of the two times, so the game never counts from before the other one.
  record.set_lifetimestamp(uint64_t(std::max(player[SparksSince], player[SparksPaid(player[Today])])));
  record.set_buycount(uint32_t(player[SparksBought]));
}

void write(Player& player, ItemDto& stack) {
  // A stack has no row of its own, so the item's id serves as one. The caller must have set the id
  // before.
  stack.set_rowid(stack.itemid());
  stack.set_count(uint32_t(player[Item(stack.itemid())]));
}

bool write(Player& player, EquipmentDto& piece) {
  const int64_t row = int64_t(piece.rowid());
  // The number stored for a row is the piece's id, with 0 for a piece that is gone; refresh()
  // removes such records by the result.
  piece.set_equipid(uint32_t(player[Piece(row)]));
  piece.set_level(uint32_t(player[PieceLevel(row)]));
  return piece.equipid() != 0;
}

// The game receives the mission record whenever one of these numbers has changed.
static constexpr const Name* MissionRecord[] = {&Chapter,     &ChapterGift,  &BestWave,       &BestSeconds,
                                                &TrialsWon,   &TrialsPaid,   &Evolved,        &GoldDropped,
                                                &MeatDropped, &PlannedPiece, &PatternsDropped};

void write(Player& player, UserMission& record) {
  // The record may hold an earlier answer's values. Without this, a second refresh() would append
  // the skills and planned pieces to the repeated fields again.
  record.Clear();
  record.set_missionid(uint32_t(player[Chapter]));
  record.set_boxlog(uint32_t(player[ChapterGift]));
  record.set_waveid(uint32_t(player[BestWave]));
  record.set_survivalseconds(uint32_t(player[BestSeconds]));
  for (const auto& [mission, won] : player.all(TrialsWon)) (*record.mutable_challengerecords())[mission] = won.now;
  for (const auto& [mission, paid] : player.all(TrialsPaid))
    (*record.mutable_challengerewardlogs())[mission] = paid.now;
  for (const auto& [skill, is] : player.all(Evolved)) {
    if (is.now) record.add_breaklist(uint32_t(skill));
  }
  const PlannedDrops left = plannedDrops(player);
  record.set_coindropcnt(uint32_t(left.gold));
  record.set_meatdropcnt(uint32_t(left.meat));
  record.set_scrolldropcnt(uint32_t(left.patterns));
  record.set_equipdropcnt(uint32_t(left.pieces.size()));
  for (const int piece : left.pieces) record.add_dropequipids(uint32_t(piece));
  // The beginning of the current day, whereas the shop and the tasks send the end of theirs.
  record.set_talentdropitemrefreshtm(uint64_t(player[Today] * ADay));
}

void write(Player& player, AdDataDto& record) {
  // Places without adverts are skipped below, so old entries have to be cleared first or they
  // would stay.
  record.Clear();
  for (const auto& [place, watched] : player.all(Adverts)) {
    if (watched.now) (*record.mutable_addatamap())[uint32_t(place)] = uint32_t(watched.now);
  }
}

void tellChanges(Player& player, CommonData& block) {
  bool all = player.tellAll;
  // The first call on a new day sends all totals once, even if the request changed nothing, and
  // notes the day so that later calls go back to sending changes.
  if (player[Told] != player[Today]) {  // adverts and planned drops are renewed each day
    player[Told] = player[Today];
    all = true;
  }

  bool currency = all, sparks = all || player.tellSparks;
  for (const auto& [item, count] : player.all(Item)) {
    if (count.now == count.saved) continue;
    currency |= item == Diamonds || item == Gold;
    sparks |= item == Sparks;
    // Only the id is set; refresh() adds the count. A stack that has fallen to 0 is listed too,
    // since its number has changed.
    if (isStack(int(item))) block.add_items()->set_itemid(uint32_t(item));
  }
  if (currency) block.mutable_updateusercurrency()->set_ischange(true);
  if (sparks) block.mutable_updateuserlifevalue()->set_ischange(true);
  if (all || player.changed(Level) || player.changed(Exp)) block.mutable_updateuserlevel()->set_ischange(true);
  if (all || player.changed(Adverts)) block.mutable_updateaddata()->set_ischange(true);
  const auto changed = [&](const Name* name) { return player.changed(*name); };
  if (all || std::any_of(std::begin(MissionRecord), std::end(MissionRecord), changed)) {
    block.mutable_updateusermission()->set_ischange(true);
  }

  // A set, because a piece whose id and level have both changed must be sent only once.
  std::set<int64_t> rows;
  for (const Name* name : {&Piece, &PieceLevel}) {
    if (!player.changed(*name)) continue;
    for (const auto& [row, number] : player.all(*name)) {
      if (number.now != number.saved) rows.insert(row);
    }
  }
  for (const int64_t row : rows) {
    const Number piece = player.all(Piece).at(row);
    // An existing piece is marked by its row and filled by refresh(). For one that is gone the
    // present number is 0, so its id has to come from the saved number.
    if (piece.now) block.add_equipment()->set_rowid(uint64_t(row));
    if (!piece.now) block.add_deleteequipids(uint32_t(piece.saved));
  }

  list(player.rewards, *block.mutable_reward());
  // Asking for the mutable part creates it, so it is tested for rewards first. Otherwise the level
  // would be sent with every answer.
  if (!player.levelRewards.empty())
    list(player.levelRewards, *block.mutable_updateuserlevel()->mutable_levelupreward());
  for (const auto& [item, count] : player.costs) (*block.mutable_costitems())[uint32_t(item)] = uint32_t(count);
  // Must come last, as it fills only the parts marked above.
  refresh(player, block);
}

void refresh(Player& player, CommonData& block) {
  UpdateTransId& trans = *block.mutable_updatetransid();
  trans.set_ischange(true);
  trans.set_transid(uint64_t(player[TransId]));
  // The has_ tests matter: mutable_ alone would create the part and send totals that nobody
  // marked.
  if (block.has_updateusercurrency()) write(player, *block.mutable_updateusercurrency()->mutable_usercurrency());
  if (block.has_updateuserlevel()) write(player, *block.mutable_updateuserlevel()->mutable_userlevel());
  if (block.has_updateuserlifevalue()) write(player, *block.mutable_updateuserlifevalue()->mutable_userlifevalue());
  if (block.has_updateusermission()) write(player, *block.mutable_updateusermission()->mutable_usermission());
  if (block.has_updateaddata()) write(player, *block.mutable_updateaddata()->mutable_addata());
  for (ItemDto& item : *block.mutable_items()) write(player, item);
  auto& equipment = *block.mutable_equipment();
  // write() fills each piece and at the same time tells whether it still exists, so pieces lost
  // since the block was made disappear from it.
  equipment.erase(
      std::remove_if(equipment.begin(), equipment.end(), [&](EquipmentDto& piece) { return !write(player, piece); }),
      equipment.end());

  // These three hints are worked out each time, because they can change without any of the marked
  // totals changing.
  block.set_taskredpoint(hasTaskToClaim(player));
  block.set_sevendaytaskredpoint(hasFirstWeekToClaim(player));
  block.set_isopensuperequip(hasNewParcels(player));
}

}  // namespace server
