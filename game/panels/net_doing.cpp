/*
 * Shows that the game is waiting for the server. The panel picks a language key from its
 * NetDoingType and gives it to NetConnectingCtrl, which translates it and adds the dots. The panel
 * is open but transparent at first, and a sequence fades it in only if the wait lasts.
 */
#include "game/panels/net_doing.h"

#include "engine/app/frame.h"
#include "game/localisation/language_manager.h"
#include "game/panels/pop_data.h"

namespace game {

namespace {

constexpr float Patience = 1.5f;  // seconds until the panel becomes visible

std::string textOf(NetDoingType type) {
  switch (type) {
    case NetDoingType::netdoing_purchase:
      return "netdoing_purchase";
    case NetDoingType::netdoing_sync:
      return "netdoing_sync";
    default:
      return "netdoing_http";
  }
}

AT_START(registerComponent<NetDoingUIPanelCtrl>("NetDoingUIPanelCtrl") &&
         registerComponent<NetConnectingCtrl>("NetConnectingCtrl"));

}  // namespace

void NetConnectingCtrl::describe(Fields<NetConnectingCtrl>& f) {
  f.need(FIELDS(NetConnectingCtrl, mText)).value(FIELDS(NetConnectingCtrl, loadingLanguageID, Interval));
}

void NetConnectingCtrl::SetText(std::string languageKey) {
  loadingLanguageID = std::move(languageKey);
  Refresh();
}

void NetConnectingCtrl::enabled() {
  dots_ = 0;
  timer_ = 0;
  Refresh();
}

void NetConnectingCtrl::frame(float) {
  timer_ += now().realDt;
  if (timer_ < Interval) return;
  timer_ = 0;
  // Runs through 0, 1, 2 and 3 dots and back to none, in about 2 seconds with the default
  // Interval.
  dots_ = (dots_ + 1) % 4;
  Refresh();
}

void NetConnectingCtrl::Refresh() {
  const std::string key = loadingLanguageID.empty() ? "netdoing_loading" : loadingLanguageID;
  mText->set(say(key) + std::string(dots_, '.'));
}

void NetDoingUIPanelCtrl::describe(Fields<NetDoingUIPanelCtrl>& f) {
  f.also<UIBase>().need(FIELDS(NetDoingUIPanelCtrl, mCanvasGroup, mConnect));
}

void NetDoingUIPanelCtrl::OnShow() {
  const NetDoingType* type = Data<NetDoingType>();
  // Without a type, the empty key makes Refresh fall back to netdoing_loading.
  mConnect->SetText(type ? textOf(*type) : "");
  mCanvasGroup->alpha = 0;
  fading_ = sequence().wait(Patience).append(fade(mCanvasGroup, 1, 1)).real();
}

// Otherwise the fade of an earlier wait could show a panel that was opened again a moment ago.
void NetDoingUIPanelCtrl::OnClose() { fading_.kill(); }

}  // namespace game
