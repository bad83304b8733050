// Shows the time that is left until a moment on the server's clock.
//
//   count->ShowTimeCountDown(offer.EndTime, [this] { Refresh(); });
#pragma once

#include <functional>

#include "engine/text/text.h"
#include "game/engine.h"

namespace game {

class TimeCountDownCtrl : public Component {
 public:
  static void describe(Fields<TimeCountDownCtrl>& f);
  void ShowTimeCountDown(int64_t endTime, std::function<void()> onFinish = {});  // in seconds; 0 shows nothing
  void Say(std::string key) { TimeCountDownLan = std::move(key); }               // a text around the time or instead
  void StopTimeCountDown() { routine_.stop(); }                                  // the text stays
  bool IfShowTimeCountDown() const { return !TimeText->get().empty(); }

 protected:
  void created() override { TimeText->set(""); }

 private:
  void Refresh(int64_t left);
  Routine Count(int64_t endTime, std::function<void()> onFinish);

  Ref<Text> TimeText;
  std::string TimeCountDownLan;  // key of a text around the time; empty: only the time
  float deltaCheckTime = 0.9f;   // seconds of game time between updates
  Run routine_;
};

// For a page while it is open: calls `ask` as soon as the day of its data is over, until new data have come.
Routine FollowDays(std::function<bool()> isOver, std::function<void()> ask);

}  // namespace game
