// Tells the pages whether the server has something to collect at a festival. The game only has such a dot for the first
// week, and HandleResponse_CommonDataInternal announces it (game/data/answers/answers.h).
#pragma once

namespace game::GameUtils::HandleResponse {

void HandleResponse_RefreshThanksGivingRedeNodeState(bool isWaiting);

}  // namespace game::GameUtils::HandleResponse
