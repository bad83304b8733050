// Shown on a page while its data are requested: a waiting animation, or a button to try again.
#pragma once

#include <functional>

#include "game/panels/widgets/button_ctrl.h"

namespace game {

class AskingCtrl : public Component {
 public:
  using Request = std::function<void(std::function<void()> onSuccess, std::function<void(int code)> onError)>;
  static void describe(Fields<AskingCtrl>& f) { f.need(FIELDS(AskingCtrl, m_netLoading, m_netRetry, m_netRetryBtn)); }

  void Ask(Request request, std::function<void()> onAnswer);  // onAnswer isn't called if the page is gone

 protected:
  void created() override { m_netRetryBtn->onClick = Delegate<>::to<&AskingCtrl::Send>(this); }

 private:
  void Send();

  Ref<Object> m_netLoading, m_netRetry;
  Ref<ButtonCtrl> m_netRetryBtn;
  Request request_;
  std::function<void()> onAnswer_;
};

}  // namespace game
