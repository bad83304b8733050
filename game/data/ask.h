// Asks the game server for something, and tells apart how it went. Included by the .cpp of whoever asks.
#pragma once

#include "game/data/neighbours.h"

namespace game {

template <class Answer, class Request>
void ask(Request request, bool busy, std::function<void(const Answer&)> onSuccess,
         std::function<void(int code)> onError = {}) {
  neighbours().ask(std::make_shared<Request>(std::move(request)), busy, [=](const Message* answer, int code) {
    const auto* expected = dynamic_cast<const Answer*>(answer);
    if (expected && code == Success) {
      if (onSuccess) onSuccess(*expected);
    } else if (onError) {
      onError(code == Success ? NotConnect : code);
    }
  });
}

}  // namespace game
