// Login, balances, unlocked features, tutorial progress, deleting the account; and the list of running events.
#include "game/protocol/activity.pb.h"
#include "game/protocol/user.pb.h"
#include "server/identity.h"
#include "server/rules.h"
#include "server/server.h"
#include "server/totals.h"

namespace server {

using namespace Proto::Activity;
using namespace Proto::User;

namespace {

constexpr Name Tutorial{"tutorial"};  // a bit for each group

// An answer holds 65535 bytes, so about five thousand pieces. The others follow when some of these are gone.
constexpr size_t MostPiecesTold = 4000;

// Gives the rows of all pieces the player has, or the best 4000 of them if there are more. Rows
// whose value is 0 are left out.
std::vector<int64_t> piecesToTell(Player& player) {
  std::vector<int64_t> rows;
  for (const auto& [row, piece] : player.all(Piece)) {
    if (piece.now) rows.push_back(row);
  }
  if (rows.size() <= MostPiecesTold) return rows;
  // The value's last two digits give at most 99, so worn pieces, at 100, come first and are never
  // cut off. A value of 1204 counts as 4. Equal pieces keep their order.
  const auto worth = [&](int64_t row) {
    for (const auto& [slot, worn] : player.all(Worn)) {
      if (worn.now == row) return int64_t(100);
    }
    return player[Piece(row)] % 100;  // its quality
  };
  std::stable_sort(rows.begin(), rows.end(), [&](int64_t a, int64_t b) { return worth(a) > worth(b); });
  rows.resize(MostPiecesTold);
  return rows;
}

void writeStacks(Player& player, google::protobuf::RepeatedPtrField<Proto::Common::ItemDto>& stacks) {
  for (const auto& [item, count] : player.all(Item)) {
    if (count.now == 0 || !isStack(int(item))) continue;
    // The id goes in first, since write gets only the player and this entry and has to know which
    // item to fill in. The equipment in login works the same way.
    stacks.Add()->set_itemid(uint32_t(item));
    write(player, *stacks.rbegin());
  }
}

void login(Player& player, const UserLoginRequest&, UserLoginResponse& answer) {
  answer.set_accesstoken(newToken(player.server, player.id));
  answer.set_timestamp(uint64_t(player.time));
  answer.set_userid(uint64_t(player.id));
  answer.set_transid(uint64_t(player[TransId]));
  answer.set_isnewuser(player.born);
  answer.set_registertimestamp(uint64_t(player[Created]));
  answer.set_logindays(uint32_t(player[Days]));
  write(player, *answer.mutable_usercurrency());
  write(player, *answer.mutable_userlevel());
  write(player, *answer.mutable_userlifevalue());
  write(player, *answer.mutable_usermission());
  write(player, *answer.mutable_addata());
  answer.set_systemmask(uint64_t(player[Unlocked]));
  answer.set_guidemask(uint64_t(player[Tutorial]));
  answer.set_talentordinary(uint32_t(player[Talents(0)]));
  answer.set_talentadvanced(uint32_t(player[Talents(1)]));
  answer.set_buylifevaluecount(uint32_t(player[SparksBought]));
  // Stored in cents to stay exact: 1299 is told as 12.99.
  answer.set_totalrechargeamount(double(player[PaidCents]) / 100);
  writeStacks(player, *answer.mutable_items());
  for (const int64_t row : piecesToTell(player)) {
    answer.add_equipments()->set_rowid(uint64_t(row));
    write(player, *answer.mutable_equipments()->rbegin());
  }
  // The position in the list is the slot, so empty slots have to be sent as well.
  for (int slot = 0; slot < 6; ++slot) answer.add_wearequiprowids(uint64_t(player[Worn(slot)]));
  write(player, *answer.add_dailyplays());
  player[Told] = player[Today];
  hasNewParcels(player);  // the game asks for events next, which include them
  player.save();          // so that being told doesn't count as a change
}

// A smaller login: balances, level, power and stacks, but no equipment, masks or token.
void getAccount(Player& player, const UserGetInfoRequest&, UserGetInfoResponse& answer) {
  write(player, *answer.mutable_usercurrency());
  write(player, *answer.mutable_userlevel());
  write(player, *answer.mutable_userlifevalue());
  writeStacks(player, *answer.mutable_items());
}

// Has no work of its own; respond has already identified the player before this runs.
void heartbeat(Player&, const UserHeartbeatRequest&, UserHeartbeatResponse&) {}

void unlock(Player& player, const UserUpdateSystemMaskRequest& request, UserUpdateSystemMaskResponse& answer) {
  need(request.position() >= 2 && request.position() < 64);  // the first two bits are for developers
  // Shifted as unsigned, because position 63 reaches the sign bit. Position 5 gives 32.
  const auto feature = int64_t(uint64_t(1) << request.position());
  player[Unlocked] = request.value() ? player[Unlocked] | feature : player[Unlocked] & ~feature;
  answer.set_systemmask(uint64_t(player[Unlocked]));
}

void learn(Player& player, const UserUpdateGuideMaskRequest& request, UserUpdateGuideMaskResponse& answer) {
  // Bits are only added, so repeating a request changes nothing: 4 on top of a stored 3 gives 7,
  // and again 7.
  player[Tutorial] |= int64_t(request.guidemask());
  answer.set_guidemask(uint64_t(player[Tutorial]));
}

void cancel(Player& player, const UserCancelAccountRequest&, UserCancelAccountResponse&) {
  player.server.database.run("DELETE FROM account WHERE id = ?", player.id);
  // Keeps act from remembering this answer for an account that no longer exists. The deletion is
  // part of act's transaction, so it is undone if anything after it throws.
  player.gone = true;
}

void activities(Player& player, const ActivityGetListRequest&, ActivityGetListResponse& answer) {
  write(player, *answer.mutable_hangupdto());
  write(player, *answer.mutable_growthfunddto());
  // Asking for the field already creates it. If write reports that there is nothing to tell, it
  // must be cleared again, or the game would receive an empty event.
  if (!write(player, *answer.mutable_sevendaydto())) answer.clear_sevendaydto();
  if (!write(player, *answer.add_superequipdto())) answer.clear_superequipdto();
  write(player, *answer.mutable_dailygiftpackdto());
}

}  // namespace

// ruleFor collects these by request id. A handler that isn't listed here is never called, and its
// request is refused.
Rules accountRules() {
  return {rule<login>(), rule<getAccount>(), rule<heartbeat>(), rule<unlock>(),
          rule<learn>(), rule<cancel>(),     rule<activities>()};
}

}  // namespace server
