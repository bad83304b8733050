/*
 * Fetches the tasks from the server and replaces TaskData as a whole with each answer, so
 * references into the old data don't outlive a request.
 */
#include "game/features/tasks/achievement_manager.h"

#include "game/data/player_prefs.h"
#include "game/net/requests.h"
#include "game/panels/ui_manager.h"
#include "game/protocol/task.pb.h"

namespace game {

void AchievementManager::OpenTaskPanel() { UIManager::Instance().OpenUI(WindowID::GameAchievementPanel); }

void AchievementManager::RequestAchievementData(bool busy, std::function<void()> onSuccess,
                                                std::function<void()> onFail) {
  const auto came = [this, onSuccess = std::move(onSuccess)](const Proto::Task::TaskGetInfoResponse& answer) {
    TaskData = GameTaskData(answer);
    // Until this is set, GetActivePoints returns 0. Both are updated before onSuccess, which can
    // therefore read the new state.
    isTold_ = true;
    if (onSuccess) onSuccess();
  };
  const auto failed = [onFail = std::move(onFail)](int) {
    if (onFail) onFail();
  };
  NetworkManager::RequestGetTaskInfo(busy, came, failed);
}

// Reads a stored flag and not TaskData, so it works before the first answer.
bool AchievementManager::HasTaskRedDot() { return PlayerPrefsMgr::TaskRedDot.Get(); }

}  // namespace game
