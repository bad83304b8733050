// Baskets and parcels: random equipment, with a guarantee after enough draws.
//
// The guarantee counts draws since the last purple piece and since the last heirloom. `EquipmentBoxRule` has a drop
// group for each range of these counts.
#include "game/protocol/shop.pb.h"
#include "game/protocol/super_equip.pb.h"
#include "game/tables/equip.h"
#include "game/tables/shop.h"
#include "server/drops.h"
#include "server/rules.h"
#include "server/server.h"

namespace server {

using namespace Proto::Shop;
using namespace Proto::SuperEquip;

namespace {

// The event number's parity is added to HeirloomParcel, so the two limited rows must keep adjacent
// IDs.
enum : int { Basket = 1, Parcel = 2, HeirloomParcel = 4 };  // `EquipmentBox` rows; the limited ones are 4 and 5
constexpr int Purple = 4;

constexpr Name SincePurple{"since purple"}, SinceHeirloom{"since heirloom"};  // by box
constexpr Name NextAdvert{"next advert"};                                     // by box
constexpr Name ParcelsSeen{"parcels seen"};

const EquipmentBoxRow& rowOf(int box) {
  const EquipmentBoxRow* row = CsvAssistant::GetEquipmentBoxCsv().GetRowByKey(box);
  need(row);
  return *row;
}

// Returns a reference into the player's values, so openBox can assign the next time through it.
int64_t& nextAdvert(Player& player, const EquipmentBoxRow& box) {
  int64_t& next = player[NextAdvert(box.ID)];
  next = std::min(next, player.time + box.AD_Count_Down);  // in case the clock was put back
  return next;
}

// The limit is the last number of the second list in SLimit. With fewer than two lists it is 0,
// and a second list must not be empty.
int64_t heirloomLimit(const EquipmentBoxRow& box) { return box.SLimit.size() > 1 ? box.SLimit[1].back() : 0; }

// Takes no payment, so callers pay first. Both counters are references that change after each
// piece, so within ten draws the result of one already steers the next.
void open(Player& player, const EquipmentBoxRow& box, int times) {
  int64_t& purple = player[SincePurple(box.ID)];
  int64_t& heirloom = player[SinceHeirloom(box.ID)];
  for (; times > 0; --times) {
    int group = 0;
    for (const EquipmentBoxRuleRow& rule : CsvAssistant::GetEquipmentBoxRuleCsv().GetTable()) {
      // A rule that starts above the purple limit can only be meant for the heirloom count. With a
      // PurpleLimit of 10, a rule with MinCount 11 is compared with heirloom and one with MinCount
      // 10 with purple. A PurpleLimit of 0 leaves all rules to the purple count.
      const bool forHeirlooms = box.PurpleLimit && rule.MinCount > box.PurpleLimit;
      // This is the number of the draw about to be made: after 9 draws without a purple piece it
      // is 10, so a rule with MinCount 10 applies now.
      const int64_t place = 1 + (forHeirlooms ? heirloom : purple);
      // A MaxCount of 0 means that the range has no upper end.
      if (rule.TypeId != box.ID || place < rule.MinCount || (rule.MaxCount && place > rule.MaxCount)) continue;
      group = rule.DropId;  // the last match is the strongest guarantee
    }
    const int piece = draw(player.server.dice, group).item;
    const EquipCfgRow* row = CsvAssistant::GetEquipCfgCsv().GetRowByKey(piece);
    const auto& heirlooms = box.UpEquipsID;
    // A piece without a row in the equipment table counts as a miss. The two counts are
    // independent, so an heirloom of purple quality sets both to 0.
    purple = row && row->quality >= Purple ? 0 : purple + 1;
    heirloom = std::count(heirlooms.begin(), heirlooms.end(), piece) ? 0 : heirloom + 1;
    player.give(piece, 1);
    player.count(Deed::Box);
  }
}

void openBox(Player& player, const ShopOpenBoxRequest& request, ShopOpenBoxResponse& answer) {
  const auto type = ShopBoxType(request.type());
  need(type == ShopBoxType::eLargeBox || type == ShopBoxType::eTenBox || type == ShopBoxType::eSmallBox);
  const EquipmentBoxRow& box = rowOf(type == ShopBoxType::eSmallBox ? Basket : Parcel);
  const int times = type == ShopBoxType::eTenBox ? 10 : 1;
  switch (ShopCostType(request.costtype())) {
    case ShopCostType::eAd:
      // An advert pays for a single draw only. The basket and the parcel each have their own
      // waiting time.
      need(times == 1 && player.time >= nextAdvert(player, box));
      player.watch(box.ID == Basket ? Advert::SmallBox : Advert::LargeBox);
      // Counted from now, not from the earlier time: at time 1000 with a countdown of 600 the next
      // advert is due at 1600, however long the last one was overdue.
      nextAdvert(player, box) = player.time + box.AD_Count_Down;
      break;
    case ShopCostType::eKey:
      // Keys have no bundle price: ten draws cost ten keys, while diamonds use the separate price
      // in Ten.
      player.pay(box.Key_ID, times);
      break;
    case ShopCostType::eDiamond:
      player.pay(Diamonds, times == 10 ? box.Ten : box.Single);
      break;
    default:
      refuse();
  }
  open(player, box, times);
  // Read after the draws, so that the answer holds the new advert time and purple count.
  const BoxState state = boxState(player);
  answer.set_smallboxadtime(uint64_t(state.basketAdvert));
  answer.set_largeboxadtime(uint64_t(state.parcelAdvert));
  answer.set_largeboxpurplecount(uint32_t(state.untilPurple));
}

// Heirloom parcels are there every other week, and their look alternates.
struct Event {
  int64_t number;
  int box;
  int64_t begins, ends;
};
// Also returns an event in the week without parcels, so callers must compare the time with ends.
// On day 30, number is 2, the box is row 4, and it runs from day 28 to day 35; on day 36 the same
// event comes back, already over.
Event event(const Player& player) {
  constexpr int64_t Every = 14 * ADay, For = 7 * ADay;
  const int64_t number = player.time / Every;
  return {number, HeirloomParcel + int(number % 2), number * Every, number * Every + For};
}

void getBoxes(Player& player, const SuperEquipGetInfoRequest&, SuperEquipGetInfoResponse& answer) {
  // The record is added before write can tell whether there is an event, so an empty one has to be
  // removed again.
  if (!write(player, *answer.add_superequipdto())) answer.clear_superequipdto();
}

void drawHeirlooms(Player& player, const SuperEquipDrawRequest& request, SuperEquipDrawResponse& answer) {
  const Event now = event(player);
  // The number must be that of the current event, so a request made for an earlier one is refused
  // even if parcels are on sale again.
  need(request.activityid() == uint32_t(now.number) && player.time < now.ends);
  need(request.type() <= 1 && request.costtype() == 0);  // no key opens them
  const EquipmentBoxRow& box = rowOf(now.box);
  player.pay(Diamonds, request.type() ? box.Ten : box.Single);
  open(player, box, request.type() ? 10 : 1);
  write(player, *answer.add_superequipdto());
}

}  // namespace

// untilPurple is what is left of the limit: with a PurpleLimit of 10 and 3 draws since the last
// purple piece it is 7.
BoxState boxState(Player& player) {
  return {nextAdvert(player, rowOf(Basket)), nextAdvert(player, rowOf(Parcel)),
          rowOf(Parcel).PurpleLimit - player[SincePurple(Parcel)]};
}

// Returns false and leaves the record untouched when no parcels are on offer. On success it also
// marks the event as seen, so calling it is more than a read.
bool write(Player& player, SuperEquipDto& record) {
  const Event now = event(player);
  if (player.time >= now.ends || player[Chapter] < 3) return false;  // the shop opens in chapter 3
  const EquipmentBoxRow& box = rowOf(now.box);
  record.set_activityid(uint32_t(now.number));
  record.set_configid(uint32_t(now.box));
  record.set_purplecount(uint32_t(box.PurpleLimit - player[SincePurple(box.ID)]));
  record.set_supercount(uint32_t(heirloomLimit(box) - player[SinceHeirloom(box.ID)]));
  record.set_starttimestamp(uint64_t(now.begins));
  record.set_endtimestamp(uint64_t(now.ends));
  player[ParcelsSeen] = now.number;
  return true;
}

bool hasNewParcels(Player& player) {
  SuperEquipDto record;
  // Must be read before write, which replaces it with the current number. For the same reason a
  // second call during one event returns false, as does a call after getBoxes has listed it.
  const int64_t seen = player[ParcelsSeen];
  return write(player, record) && int64_t(record.activityid()) != seen;
}

Rules boxRules() { return {rule<openBox>(), rule<getBoxes>(), rule<drawHeirlooms>()}; }

}  // namespace server
