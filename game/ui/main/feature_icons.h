// The icons at the sides of the home page. They differ by the rows in feature_icons.cpp: when one is seen, when it has
// a dot, and what a tap on it opens. One whose panel has not been built is never seen.
#pragma once

#include "game/data/neighbours.h"
#include "game/events/event_dispatcher.h"
#include "game/panels/widgets/time_count_down_ctrl.h"
#include "game/ui/main/icon_column.h"

namespace game {

bool openFeature(SystemType feature);  // as its icon does; false while there is none to tap

std::string SharePage();  // of the web, for his friends; empty: this build has none, and its icon is never seen

struct IconFeature;

class MainUIFeatureIcon : public MainUIButtonBase {
 public:
  static void describe(Fields<MainUIFeatureIcon>& f);
  void Init() override;
  void DeInit() override;
  bool IsShow() override;
  bool IsShowRedDot() override;
  void OnRefresh(bool shown) override;
  float GetRectHeight() override;

 protected:
  void frame(float dt) override;

 private:
  const IconFeature& Feature() const;
  void OnChange(const Event&) { OnRefresh(IsShow()); }
  void Open();

  std::string Icon;  // its row
  Ref<ButtonCtrl> ShowBtn;
  Ref<RedNodeCtrl> RedCtrl;
  Ref<TimeCountDownCtrl> TimeCountDown;
  Ref<Clips> JumpAnim;
  float sinceLook = 0;  // seconds
};

}  // namespace game
