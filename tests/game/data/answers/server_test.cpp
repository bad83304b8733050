// The player's record and the real game server: after each request both have to say the same.
#include "server/server.h"

#include "game/data/answers/answers.h"
#include "game/data/ask.h"
#include "game/data/equipment/player_attributes.h"
#include "game/data/rules/hang_up.h"
#include "game/data/rules/items.h"
#include "game/protocol/develop.pb.h"
#include "game/protocol/equip.pb.h"
#include "game/protocol/frame.h"
#include "game/protocol/hangup.pb.h"
#include "game/protocol/talent.pb.h"
#include "game/protocol/user.pb.h"
#include "tests/game/data/player.h"

using namespace game;
using namespace VornethOutside;

namespace {

// A player whose requests are answered by a server object in the same process. The constructor
// puts its own handler into neighbours().ask before it logs in, because the login is a request too
// and goes the same way.
class Home : public Player {
 public:
  Home() : server(folder / "server") {
    server.developer = true;
    // The handler keeps a pointer to this Home, so it may be called only while the Home lives.
    neighbours().ask = [this](const std::shared_ptr<Message>& request, bool, const Neighbours::Answered& answered) {
      Proto::Common::CommonParams& envelope = *commonParams(*request);
      envelope.set_deviceid("device");
      // Read anew for each request: the token is empty for the first login and afterwards the one
      // from the latest login.
      envelope.set_accesstoken(token);
      // One more than the last number in the record. The answers move the recorded number on, so
      // the next request counts from there.
      envelope.set_transid((*this)->AccountInfo.TransId + 1);
      // The envelope has to be complete by now, because the signature is made over exactly these
      // bytes and the server gets the same ones.
      const std::string frame = toFrame(*request);
      const server::Reply reply = server::answer(server, frame, signature(server.signingText, frame));
      const auto parts = splitFrame(reply.body);
      // The id in the reply decides which message type is created, not the type the caller
      // expects.
      const auto answer = PackageFactory::CreateMessage(parts->id);
      // Reading applies the block of changes to the record before the caller's callback runs. If
      // reading fails, the assertion leaves this handler alone: the test is marked as failed and
      // the caller gets no answer.
      ASSERT_TRUE(readMessage(parts->body, *answer, &GameUtils::HandleResponse::HandleResponse_CommonDataInternal));
      answered(answer.get(), code(*answer));
    };
    login();
  }

  // Fetches the player's state from the server again. It can be called repeatedly, and the tests
  // use that to compare the record with what the server has kept.
  void login() {
    ask<Proto::User::UserLoginResponse>(
        Proto::User::UserLoginRequest(), true,
        [this](const Proto::User::UserLoginResponse& answer) {
          // Kept before the answer is applied, so that a request made while applying it would
          // already carry the new token.
          token = answer.accesstoken();
          ApplyLogin(answer, "device");
        },
        refused);
  }
  // Has the server add the item or resource. The success callback is empty because the new amounts
  // reach the record through the block of changes in the answer.
  void give(int item, int count) {
    Proto::Develop::DevelopChangeResourceRequest request;
    request.set_itemid(item);
    request.set_resnum(count);
    ask<Proto::Develop::DevelopChangeResourceResponse>(
        std::move(request), true, [](const auto&) {}, refused);
  }

  // Handed to requests that must succeed: a refusal then fails the test and shows the code.
  std::function<void(int)> refused = [](int code) { ADD_FAILURE() << "refused with " << code; };
  server::Server server;
  std::string token;
};

}  // namespace

TEST(TheRecordAndTheServer, AgreeOnAnEveningAtHome) {
  constexpr int Brolly = 3010101;
  Home home;
  EquipManager& equips = EquipManager::Instance();
  // The starting gold is the server's choice, so later checks work with differences from it.
  const int gold = home->UserInfo.Gold;
  home.give(Brolly, 3);
  home.give(Constant::ItemGoldId, 10000);
  home.give(1101, 20);
  EXPECT_EQ(home->UserInfo.Gold, gold + 10000);
  // Gold and patterns went into the record elsewhere. Only the three weapons count as equipment.
  ASSERT_EQ(equips.all().size(), 3u);

  // The middle piece is followed by its row id from here on, through upgrading, merging and
  // resetting.
  const uint64_t main = equips.all()[1].RowId;
  equips.WearEquipTo(0, std::to_string(main));
  int coins;
  EXPECT_EQ(equips.TryGetWornEquip(0)->GetLevelUpState(coins), eCanLevelUp);
  // Two levels up from 1 gives 3, and the gold spent has to equal the game's own total for
  // reaching level 3.
  equips.RequestUpgradeEquip(main, 2, {}, home.refused);
  EXPECT_EQ(equips.TryGetWornEquip(0)->Level, 3);
  EXPECT_EQ(home->UserInfo.Gold, gold + 10000 - EquipManager::GetLevelUpTotalCost(3));

  EXPECT_TRUE(equips.CanMergeAll());
  // The three equal weapons become one of the next id. It is still at position 0, so the worn
  // piece is the one that stayed.
  equips.RequestComposeEquipAll(equips.GetMergeAllRowIds(), {}, {}, home.refused);
  ASSERT_EQ(equips.all().size(), 1u);
  EXPECT_EQ(equips.TryGetWornEquip(0)->EquipId, Brolly + 1);
  // Worked out before the reset, because it depends on the level the piece still has. Entry 1 of
  // the list is the gold and entry 2 the patterns.
  const auto back = EquipManager::GetLevelBreakDownList(equips.all()[0]);
  const int before = home->UserInfo.Gold, patterns = equips.TryGetScroll(1101)->Count;
  equips.RequestEquipLevelReset(std::array{main}, {}, home.refused);
  EXPECT_EQ(home->UserInfo.Gold, before + back.at(1).DropCount);
  EXPECT_EQ(equips.TryGetScroll(1101)->Count, patterns + back.at(2).DropCount);

  EXPECT_TRUE(TalentRules::HasUnlockable());
  // False asks for an ordinary talent, whose progress then stands at 1001.
  TalentRules::RequestTalentUnlock(false, {}, home.refused);
  EXPECT_EQ(TalentRules::GetOrdinaryProgress(), 1001);
  HangUpManager::Instance().RequestHangUpGetInfo({}, home.refused);
  EXPECT_FALSE(HangUpManager::Instance().IsFull());

  // The same from the disk, and once more from the server.
  const auto strength = [] {
    float ap = 0;
    // The same stat can appear several times, once for each source, so the entries are added up.
    for (const StatsItem& item : BuildPlayerAttributes().Stats) ap += item.Index == StatsGroup::Ap ? item.Value : 0;
    return ap;
  };
  const float ap = strength();
  // Without this, the comparisons below would also pass with 0 on both sides.
  EXPECT_GT(ap, 0);
  const int left = home->UserInfo.Gold;
  // First the record is written and read back, then the login replaces it with the server's view.
  // Strength and gold must survive both.
  DataCenter::Instance().Pause(true);
  home.load();
  EXPECT_EQ(strength(), ap);
  EXPECT_EQ(home->UserInfo.Gold, left);
  home.login();
  EXPECT_EQ(strength(), ap);
  EXPECT_EQ(home->UserInfo.Gold, left);
}

// Wearing and taking off have to hold when the request gets no answer, and must not be undone by
// the server's older view at the next login.
TEST(TheRecordAndTheServer, AgreeOnWhatWasWornWhileTheServerWasAway) {
  constexpr int Brolly = 3010101;
  Home home;
  EquipManager& equips = EquipManager::Instance();
  home.give(Brolly, 1);
  home.give(Brolly + 1, 1);
  const std::string first = equips.all()[0].UniqueId, better = equips.all()[1].UniqueId;
  equips.WearEquipTo(0, first);

  const auto change = [&](int trouble, const std::function<void()>& wear) {
    // Every request made by wear gets no message, just the trouble code. The real handler is kept
    // and put back before the logins.
    const auto server =
        std::exchange(neighbours().ask, [=](const auto&, bool, const auto& answered) { answered(nullptr, trouble); });
    wear();
    neighbours().ask = server;
    for (int logins = 0; logins < 2; ++logins) home.login();  // the second one brings what the server knows by now
  };
  for (const int trouble : {ConnectionError, ServerMaintain}) {
    SCOPED_TRACE(trouble);
    // In the first round this replaces the weaker piece. The second round starts with the position
    // emptied by the round before.
    change(trouble, [&] { equips.WearEquipTo(0, better); });
    ASSERT_TRUE(equips.TryGetWornEquip(0));
    EXPECT_EQ(equips.TryGetWornEquip(0)->UniqueId, better);
    // An empty position has to reach the server as well, or the second login would put the piece
    // back on.
    change(trouble, [&] { equips.UnWearEquip(0); });
    EXPECT_FALSE(equips.TryGetWornEquip(0));
  }
}
