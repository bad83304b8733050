// Sends a request to the game server and tells success from failure. For the .cpp files that send requests.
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
