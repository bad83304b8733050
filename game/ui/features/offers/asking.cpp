/*
 * Keeps a request so that it can be sent again: each attempt shows the waiting display, success
 * hides the whole object before onAnswer_ runs, and an error swaps in the retry display.
 */
#include "game/ui/features/offers/asking.h"

namespace game {

AT_START(registerComponent<AskingCtrl>("AskingCtrl"));

void AskingCtrl::Ask(Request request, std::function<void()> onAnswer) {
  request_ = std::move(request);
  onAnswer_ = std::move(onAnswer);
  Send();
}

void AskingCtrl::Send() {
  object().setActive(true);
  m_netLoading->setActive(true);
  m_netRetry->setActive(false);
  // The answer may come after the page is gone, so both callbacks hold a Ref and test it first.
  const auto answered = [self = Ref<AskingCtrl>(this)] {
    if (!self) return;
    self->object().setActive(false);
    self->onAnswer_();
  };
  request_(answered, [self = Ref<AskingCtrl>(this)](int) {
    if (!self) return;
    self->m_netLoading->setActive(false);
    self->m_netRetry->setActive(true);
  });
}

}  // namespace game
