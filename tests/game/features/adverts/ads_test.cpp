// Adverts of a network that reports things late, twice and in any order, on a thread of its own.
#include <gtest/gtest.h>

#include "game/data/player_prefs.h"
#include "tests/game/data/player.h"
#include "tests/game/features/adverts/fake_network.h"

using namespace game;

namespace {

// Runs the slot for so many seconds at 60 frames each. The slot is stepped by hand, as nothing
// else here does it.
void watch(float seconds, AdSlot& slot) {
  for (int i = 0; i < int(seconds * 60); ++i) {
    gameFrame();
    slot.Step();
  }
}

}  // namespace

// A reward may come shortly after the closing ("OCR "), but not a second later ("OC RC "), when
// the advert has already been settled as missed. Repeated reports change nothing, and an advert
// that fails before it opens is missed without having been shown.
TEST(AnAdvert, IsRewardedOnceOrNotAtAllWhateverTheNetworkTells) {
  const struct {
    const char* events;  // Opened, Rewarded, Closed, Failed; a blank is a second
    const char* happens;
  } cases[] = {
      {"ORC ", "shown watched "}, {"OCR ", "shown watched "},  {"OORRCCRC ", "shown watched "},
      {"OC ", "shown missed "},   {"OC RC ", "shown missed "}, {"OC C ", "shown missed "},
      {"F ", "missed "},          {"OF R ", "shown missed "},
  };
  FakeNetwork network;
  const auto slot = std::make_shared<AdSlot>(network.load, "M");
  slot->Request();
  for (const auto& c : cases) {
    // The slot asks for its next advert in the course of each case, so the newest request is the
    // one that belongs to this case.
    const auto ad = network.ads.back();
    network.tell(*ad, AdEvent::Loaded);
    ASSERT_TRUE(slot->IsLoaded()) << c.events;
    std::string happened;
    const auto adds = [&](const char* what) { return [&happened, what] { happened += what; }; };
    slot->Show({adds("shown "), adds("watched "), adds("missed ")});
    for (const char* event = c.events; *event; ++event) {
      *event == ' ' ? watch(1, *slot) : network.tell(*ad, adEvents.at(*event));
    }
    EXPECT_EQ(happened, c.happens) << c.events;
    EXPECT_NE(network.ads.back(), ad) << "the next one has been asked for";
  }
}

TEST(AnAdvert, ThatDoesNotComeIsAskedForLessAndLessOften) {
  std::string asked;  // seconds
  int second = 0;
  const AdNetwork empty = [&](const AdRequest&, const std::function<void(AdEvent)>& tell) {
    asked += std::to_string(second) + " ";
    // The failure arrives while the request is still being made, before the slot has got the
    // returned null.
    tell(AdEvent::Failed);
    return nullptr;
  };
  const auto slot = std::make_shared<AdSlot>(empty, "M");
  slot->Request();
  for (second = 1; second <= 220; ++second) {
    // This is 61 frames, slightly more than a second, so a wait of whole seconds is over when
    // Check runs.
    watch(1.02f, *slot);
    slot->Check({}, false);
  }
  // The gaps grow as 6, 7, 9, 13, 21 and 37 seconds and then stay at 60.
  EXPECT_EQ(asked, "0 6 13 22 35 56 93 153 213 ");
}

TEST(Adverts, ComeFromTheFirstSlotThatHasOneOrByTheirShares) {
  FakeNetwork network;
  AdsAdapter& all = *AdsRequestHelper::getRewardedAdapter();
  AdsAdapter& best = *AdsRequestHelper::getRewardedAdapter(1);
  EXPECT_FALSE(all.Show({})) << "the slots don't exist yet";
  EXPECT_FALSE(AdsRequestHelper::getRewardedAdapter(5));
  std::string heard;  // of the best ones
  const auto listener = AdsRequestHelper::Listener::with(
      {}, [&](AdStep step, const std::string& text) { heard += std::to_string(int(step)) + text + " "; });
  AdsRequestHelper::rewardedAddCallback(listener, 1);
  AdsRequestHelper& adverts = AdsRequestHelper::Instance();
  adverts.Init(network.load, {.slots = {"HJKMN", "P"}, .adapters = {{{"H,J,K,M,N", "H,J,K"}, {"P"}}}});
  // One request for each slot, in the order H, J, K, M, N, P, which gives the indices used below.
  // Slots shared by two adapters are requested once.
  ASSERT_EQ(network.ads.size(), 6u);
  EXPECT_FALSE(all.Show({}));
  network.tell(*network.ads[3], AdEvent::Loaded);  // M
  network.tell(*network.ads[0], AdEvent::Failed);  // H
  AdsRequestHelper::rewardedRemoveCallback(listener, 1);
  network.tell(*network.ads[1], AdEvent::Failed);
  EXPECT_EQ(heard, "0 0 0 2sold out ") << "asked for thrice, and once in vain";
  EXPECT_TRUE(all.IsLoaded());
  EXPECT_FALSE(best.IsLoaded());
  for (const char* slots : {"M0,H", "M,H50", ""}) {
    best.UpdateConfig(slots);
    EXPECT_FALSE(best.IsLoaded()) << "M has no share: " << slots;
  }
  // H has the larger share but its advert failed, so the loaded M is taken.
  best.UpdateConfig("H60,M40");
  EXPECT_TRUE(best.Show({}));
  EXPECT_FALSE(all.IsLoaded()) << "each is shown once";
  heard.clear();
  for (const int adapter : {0, 1}) AdsRequestHelper::rewardedAddCallback(listener, adapter);
  network.tell(*network.ads[3], AdEvent::Closed);
  network.tell(*network.ads[3], AdEvent::Rewarded);
  // The closing is held back until the reward is in, and both are told to the adapter that showed
  // the advert. The two zeros are the next request for M, which now belongs to both adapters.
  EXPECT_EQ(heard, "6 4 0 0 ") << "one of them showed it, and the reward comes first";
  for (const int adapter : {0, 1}) AdsRequestHelper::rewardedRemoveCallback(listener, adapter);

  EXPECT_TRUE(network.ads[5]->request.isInterstitial);
  network.tell(*network.ads[5], AdEvent::Loaded);
  EXPECT_FALSE(all.IsLoaded());
  EXPECT_TRUE(AdsRequestHelper::getInterstitialAdapter()->Show({}));
  destroy(adverts.object());
  gameFrame();
}

TEST(Adverts, AreAskedForAsTheRemoteConfigurationHasItAndWithThePlayersConsent) {
  const Player player;
  FakeNetwork network;
  std::string told;
  // The old log is kept and put back at the end, since this one writes to a string that dies with
  // the test.
  const auto log = std::exchange(RemoteLog(), [&](const AdLog& log) {
    told += Utils::FormatString("{0}{1}:{2} ", log.step, log.count, log.advert);
  });
  const auto slot = std::make_shared<AdSlot>(network.load, "M");
  slot->Request();
  PlayerPrefsMgr::QuorvelCloudConfigJson.Set(
      R"({"AdsConfig":{"remote_log_level":3,"slots":{"M":{"enabled":false,"request_limit":0}}}})");
  PlayerPrefsMgr::IfShowGdpr.Set(true);
  EXPECT_FALSE(extConfig().slotConfig('M').enabled);
  EXPECT_TRUE(extConfig().slotConfig('H').is_high) << "as built in";
  network.tell(*network.ads[0], AdEvent::Failed);
  // Far longer than the first wait after a failure, so it is the configuration that prevents a new
  // request here. The same call with true as its last argument asks nevertheless.
  watch(30, *slot);
  slot->Check(extConfig().slotConfig('M'), false);
  EXPECT_EQ(network.ads.size(), 1u) << "it may not ask again";
  slot->Check(extConfig().slotConfig('M'), true);
  ASSERT_EQ(network.ads.size(), 2u);
  // This request was made before the consent setting was changed; the extra appears in the first
  // one made after it.
  EXPECT_TRUE(network.ads[0]->request.extras.empty());
  EXPECT_EQ(network.ads[1]->request.extras["npa"], "1");
  network.tell(*network.ads[1], AdEvent::Loaded);
  slot->Show({});
  for (const AdEvent event : {AdEvent::Opened, AdEvent::Rewarded, AdEvent::Closed})
    network.tell(*network.ads[1], event);
  // The number after the step starts again at 1 once an advert has been shown, while the one after
  // M goes on counting. The very first request precedes the configuration and isn't in the text.
  EXPECT_EQ(told, "loadFail1:M1 request2:M2 load2:M2 show2:M2 open2:M2 reward2:M2 close2:M2 request1:M3 ");
  RemoteLog() = log;
}
