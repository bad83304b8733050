// The icons at the sides of the home page. They differ in their rows in feature_icons.cpp: when an icon is visible,
// when it has a dot, and what it opens.
#pragma once

#include "game/data/neighbours.h"
#include "game/events/subscriptions.h"
#include "game/panels/widgets/time_count_down_ctrl.h"
#include "game/ui/main/icon_column.h"

namespace game {

bool openFeature(SystemType feature);  // does the same as a tap on the icon; false if the icon is hidden

std::string SharePage();  // a web page to share with friends; empty: there is none, and the icon is hidden

struct IconFeature;

class MainUIFeatureIcon : public MainUIButtonBase {
 public:
  static void describe(Fields<MainUIFeatureIcon>& f);
  void Init() override;
  void DeInit() override { heard_.clear(); }
  bool IsShow() override;
  bool IsShowRedDot() override;
  void OnRefresh(bool shown) override;
  float GetRectHeight() override;

 protected:
  void frame(float dt) override;

 private:
  const IconFeature& Feature() const;
  void Open();

  std::string Icon;  // name of its row
  Ref<ButtonCtrl> ShowBtn;
  Ref<RedNodeCtrl> RedCtrl;
  Ref<TimeCountDownCtrl> TimeCountDown;
  Ref<Clips> JumpAnim;
  Subscriptions heard_;
  float sinceLook_ = 0;  // seconds
};

}  // namespace game
