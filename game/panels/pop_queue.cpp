// Pop-ups that wait until their scene is ready and the previous one has closed.
#include <climits>

#include "engine/base/guard.h"
#include "game/framework/glog.h"
#include "game/panels/transition_ui.h"
#include "game/panels/ui_manager.h"
#include "game/tables/panel.h"

namespace game {

namespace {

struct SceneInfo {
  const char* name;
  WindowID anchor;  // open while the scene is active
  const char* absent;
};
// infoOf uses the scene's number as the index, so the order here must match the values of UIScene.
constexpr SceneInfo scenes[] = {{"eLogin", WindowID::Login, "LoginUI"},
                                {"eMain", WindowID::MainUIPanel, "MainUI"},
                                {"eBattle", WindowID::Joystick, "BattleUI"}};
const SceneInfo& infoOf(UIScene scene) { return scenes[size_t(scene)]; }

void logEnqueued(const PopRequest& request, const char* how) {
  GLog::Log("PopQueue == {0}: Enqueue {1} == {2} Success", how, infoOf(request.Scene).name, nameOf(request.WindowId));
}

void drop(const PopRequest& request) {
  if (request.OnDropped) guarded(request.OnDropped);
}

}  // namespace

void UIManager::TryOpenPopDelay(PopRequest request) {
  logEnqueued(request, "TryOpenPopDelay");
  popQueues_[request.Scene].push_back(std::move(request));
}

// Being in front decides between requests of equal priority. One with a smaller priority number
// further back still opens earlier.
void UIManager::TryOpenPopDelayFirst(PopRequest request) {
  logEnqueued(request, "TryOpenPopDelayFirst");
  popQueues_[request.Scene].push_front(std::move(request));
}

// Opens at most one request and returns true if that worked. Nothing happens while an earlier
// pop-up is current. A request that can't be opened is dropped, not put back, and the next one has
// to wait for another call.
bool UIManager::TryOpenFirstPop(UIScene scene) {
  std::deque<PopRequest>& queue = popQueues_[scene];
  if (currentPop_ || queue.empty()) return false;
  const auto priorityOf = [](const PopRequest& request) {
    const PanelUIRow* row = rowOf(request.WindowId);
    return row ? row->PopWindowPriority : INT_MIN;  // opening it will log the mistake
  };
  // The smallest number wins, and the first of equals: with priorities 3, 1, 1 the second request
  // is taken.
  const auto next = std::ranges::min_element(queue, {}, priorityOf);
  if (TryGetUI(next->WindowId)) return false;  // it is already open, so the request waits
  // Moved out and erased before any callback runs, since a callback may add requests to this queue
  // and make the iterator invalid.
  const PopRequest request = std::move(*next);
  queue.erase(next);

  const SceneInfo& info = infoOf(scene);
  const std::string_view window = nameOf(request.WindowId);
  if (!TryGetUI(info.anchor)) {
    GLog::Log("PopQueue == TryOpenFirstPop:{0} == {1} Fail as {2} Closed", info.name, window, info.absent);
    drop(request);
    return false;
  }
  // Set before opening, so that CheckClosePop recognises the window if it closes during OpenUI. A
  // copy is stored because the request is still needed below, even if the pop-up has closed by
  // then.
  currentPop_ = request;
  if (!OpenUI(request.WindowId, request.Data)) {
    currentPop_.reset();
    drop(request);
    return false;
  }
  if (request.OnOpen) guarded([&] { request.OnOpen(request); });
  return true;
}

// While leaves cover the screen, the player is leaving: a pop-up would be closed unseen, and its news count as told.
void UIManager::LateUpdate(float) {
  // Requests are tried if the transition panel isn't open or its leaves are already moving apart.
  // This serves the eMain queue alone.
  const auto* leaves = TryGetUI<TransitionUICtrl>(WindowID::TransitionUI);
  if (!leaves || leaves->IsHiding()) TryOpenFirstPop(UIScene::eMain);
}

bool UIManager::HasPopRequest(UIScene scene) const {
  const auto queue = popQueues_.find(scene);
  return queue != popQueues_.end() && !queue->second.empty();
}

void UIManager::RemovePopRequests(UIScene scene, WindowID id) {
  std::deque<PopRequest>& queue = popQueues_[scene];
  // The requests that stay keep their order. The others are copied and erased before OnDropped is
  // called, because that callback may change the queue.
  const auto removed = std::stable_partition(queue.begin(), queue.end(),
                                             [=](const PopRequest& request) { return request.WindowId != id; });
  const std::vector<PopRequest> dropped(removed, queue.end());
  queue.erase(removed, queue.end());
  for (const PopRequest& request : dropped) drop(request);
}

void UIManager::ClearPopQueues() {
  if (currentPop_) CloseUI(currentPop_->WindowId);
  currentPop_.reset();
  // The map is emptied before the callbacks run, so a request that OnDropped adds goes into the
  // new map and survives.
  for (const auto& [scene, queue] : std::exchange(popQueues_, {})) {
    for (const PopRequest& request : queue) drop(request);
  }
}

void UIManager::CheckClosePop(WindowID id) {
  if (!currentPop_ || currentPop_->WindowId != id) return;
  // currentPop_ is cleared first, so OnClose can already open the next pop-up. The callback
  // receives the local copy.
  const PopRequest closed = *std::exchange(currentPop_, std::nullopt);
  if (closed.OnClose) guarded([&] { closed.OnClose(closed); });
}

}  // namespace game
