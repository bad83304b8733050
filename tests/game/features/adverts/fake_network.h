// An advert network that reports what a test wants, on a thread of its own.
#pragma once

#include <thread>

#include "engine/app/frame.h"
#include "game/features/adverts/ads_request_helper.h"

namespace game {

struct FakeNetwork {
  struct Ad : NetworkAd {
    AdRequest request;
    std::function<void(AdEvent)> tell;
    bool isShown = false, hasExpired = false;
    bool IsLoaded() const override { return !hasExpired; }
    void Show() override { isShown = true; }
    std::string Error() const override { return "sold out"; }
  };
  std::vector<std::shared_ptr<Ad>> ads;  // in the order in which they were requested
  AdNetwork load = [this](const AdRequest& request, std::function<void(AdEvent)> tell) {
    ads.push_back(std::make_shared<Ad>());
    ads.back()->request = request;
    ads.back()->tell = std::move(tell);
    return ads.back();
  };

  static void tell(const Ad& ad, AdEvent event) {
    std::thread([&] { ad.tell(event); }).join();
    gameFrame();
  }
};

// Opened, Rewarded, Closed, Failed.
inline const std::map<char, AdEvent> adEvents{
    {'O', AdEvent::Opened}, {'R', AdEvent::Rewarded}, {'C', AdEvent::Closed}, {'F', AdEvent::Failed}};

}  // namespace game
