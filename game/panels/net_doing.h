// The busy panel: it blocks all input while the game waits for the server. If that takes long, it shows the reason.
#pragma once

#include "engine/anim/sequence.h"
#include "engine/text/text.h"
#include "game/panels/ui_base.h"

namespace game {

// A text with animated dots, which move even while the game is paused.
class NetConnectingCtrl : public Component {
 public:
  static void describe(Fields<NetConnectingCtrl>& f);
  void SetText(std::string languageKey);  // empty: "Loading"

 protected:
  void enabled() override;
  void frame(float) override;

 private:
  void Refresh();

  Ref<Text> mText;
  std::string loadingLanguageID;
  float Interval = 0.5f;  // seconds between dots
  float timer_ = 0;
  size_t dots_ = 0;
};

class NetDoingUIPanelCtrl : public UIBase {  // opened with a NetDoingType
 public:
  static void describe(Fields<NetDoingUIPanelCtrl>& f);
  void OnShow() override;
  void OnClose() override;

 private:
  Ref<Group> mCanvasGroup;
  Ref<NetConnectingCtrl> mConnect;
  Sequence fading_;
};

}  // namespace game
