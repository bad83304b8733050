/*
 * Runs once a frame: calls pose() on the registered objects, then delivers the news gathered
 * meanwhile.
 */
#include "engine/anim/poses.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "engine/app/frame.h"
#include "engine/base/guard.h"

namespace engine {

namespace {

struct Awake {
  Slot self;
  Posing* posing;
};
std::vector<Awake> awake;
std::vector<std::pair<float, std::function<void()>>> news;

void step(float) {
  std::erase_if(awake, [](const Awake& one) { return !Thing::find(one.self); });
  for (size_t i = 0; i < awake.size(); ++i) {  // pose() may add and remove entries
    const Awake one = awake[i];
    if (Thing::find(one.self)) guarded([&] { one.posing->pose(); });
  }
  // A larger `ago` is earlier, so 0.012 goes before 0.004.
  std::stable_sort(news.begin(), news.end(), [](const auto& a, const auto& b) { return a.first > b.first; });
  // The list is emptied first, so news from a receiver waits for the next frame.
  for (const auto& [ago, tell] : std::exchange(news, {})) guarded(tell);
}

AT_START(fill(Step::Poses, step));

}  // namespace

void Posing::wake(const Thing& self) { awake.push_back({self.slot(), this}); }
void Posing::sleep() {
  // Only blanks the entry, since step() may be going through the list; the next step erases it.
  for (Awake& one : awake) {  // a destroyed one may have had the same address
    if (one.posing == this) one.self = {};
  }
}

void tellAfterPoses(float ago, std::function<void()> tell) { news.emplace_back(ago, std::move(tell)); }

}  // namespace engine
