// Adverts of a network that tells things late, twice and in any order, on a thread of its own.
#include <gtest/gtest.h>

#include <thread>

#include "engine/app/frame.h"
#include "game/services/ads/ads_request_helper.h"

using namespace game;

namespace {

// Keeps each advert with the function it reports to, so a test can decide what is told and when.
struct FakeNetwork {
  struct Ad : RewardedAd {
    std::function<void(AdEvent)> tell;
    bool IsLoaded() const override { return true; }
    void Show() override {}
  };
  std::vector<std::shared_ptr<Ad>> ads;  // as they were asked for
  // The function holds on to this object, so a copy of the network would still add its adverts to
  // the first one.
  AdNetwork load = [this](std::function<void(AdEvent)> tell) {
    ads.push_back(std::make_shared<Ad>());
    ads.back()->tell = std::move(tell);
    return ads.back();
  };

  static void tell(const Ad& ad, AdEvent event) {
    // The event comes from another thread, as a real network may send it. Joining makes sure it
    // has been told, and the frame lets what it caused arrive on the test's own thread.
    std::thread([&] { ad.tell(event); }).join();
    gameFrame();
  }
};

// The slot does not step by itself in these tests, so it is stepped once a frame, 60 times a
// second.
void pass(float seconds, AdSlot& slot) {
  for (int i = 0; i < int(seconds * 60); ++i) {
    gameFrame();
    slot.Step();
  }
}

}  // namespace

TEST(AnAdvert, IsRewardedOnceOrNotAtAllWhateverTheNetworkTells) {
  const struct {
    const char* events;  // Opened, Rewarded, Closed, Failed; a blank is a second
    const char* happens;
  } cases[] = {
      {"ORC ", "shown watched "}, {"OCR ", "shown watched "},  {"OORRCCRC ", "shown watched "},
      {"OC ", "shown missed "},   {"OC RC ", "shown missed "}, {"OC C ", "shown missed "},
      {"F ", "missed "},          {"OF R ", "shown missed "},
  };
  const std::map<char, AdEvent> events{
      {'O', AdEvent::Opened}, {'R', AdEvent::Rewarded}, {'C', AdEvent::Closed}, {'F', AdEvent::Failed}};
  FakeNetwork network;
  const auto slot = std::make_shared<AdSlot>(network.load);
  slot->Request();
  // A reward may come shortly after the closing: "OCR " is watched. Once a second has passed the
  // advert counts as missed, and the late reward in "OC RC " changes nothing. Events told twice do
  // not call anything twice.
  for (const auto& c : cases) {
    // All cases go through the same slot, each with the advert requested after the one before.
    const auto ad = network.ads.back();
    network.tell(*ad, AdEvent::Loaded);
    ASSERT_TRUE(slot->IsLoaded()) << c.events;
    std::string happened;
    const auto adds = [&](const char* what) { return [&happened, what] { happened += what; }; };
    slot->Show({adds("shown "), adds("watched "), adds("missed ")});
    for (const char* event = c.events; *event; ++event) {
      *event == ' ' ? pass(1, *slot) : network.tell(*ad, events.at(*event));
    }
    EXPECT_EQ(happened, c.happens) << c.events;
    EXPECT_NE(network.ads.back(), ad) << "the next one has been asked for";
  }
}

TEST(AnAdvert, ThatDoesNotComeIsAskedForLessAndLessOften) {
  std::string asked;  // seconds
  int second = 0;
  const auto slot = std::make_shared<AdSlot>([&](const std::function<void(AdEvent)>& tell) {
    asked += std::to_string(second) + " ";
    // The failure is told before the function has even returned, so the slot must bear an event
    // for an advert it does not hold yet.
    tell(AdEvent::Failed);
    return nullptr;
  });
  slot->Request();
  for (second = 1; second <= 220; ++second) {
    // 1.02 seconds come to 61 frames, one more than a second, so that a wait of whole seconds is
    // over in time despite rounding.
    pass(1.02f, *slot);
    slot->Check({}, false);
  }
  // The waits are 6, 7, 9, 13, 21 and 37 seconds, growing by 1, 2, 4, 8 and 16. From then on they
  // stay at 60.
  EXPECT_EQ(asked, "0 6 13 22 35 56 93 153 213 ");
}

TEST(Adverts, ComeFromTheFirstSlotThatHasOneOrByTheirShares) {
  FakeNetwork network;
  AdsRequestHelper& adverts = AdsRequestHelper::Instance();
  adverts.Init(network.load);
  // The test goes on to use the advert at place 3, so it has to stop here if there are fewer.
  ASSERT_EQ(network.ads.size(), 5u);
  EXPECT_FALSE(adverts.Show({}));
  network.tell(*network.ads[3], AdEvent::Loaded);  // M
  EXPECT_TRUE(adverts.IsLoaded());
  EXPECT_FALSE(adverts.IsLoaded(AdsRequestHelper::High));
  // A slot named in the list counts only with a share above nothing: "M0" gives it zero, "M" gives
  // no number, and the empty list does not name it.
  EXPECT_FALSE(adverts.IsLoaded("M0,H") || adverts.IsLoaded("M,H50") || adverts.IsLoaded("")) << "M has no share";
  // H has the larger share but no advert, so the loaded one of M is shown.
  EXPECT_TRUE(adverts.Show({}, "H60,M40"));
  EXPECT_FALSE(adverts.IsLoaded()) << "each is shown once";
  // The helper keeps a function that refers to the local network, so it has to go before the
  // network does.
  destroy(adverts.object());
  gameFrame();
}
