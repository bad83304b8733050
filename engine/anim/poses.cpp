#include "engine/anim/poses.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "engine/app/frame.h"
#include "engine/base/guard.h"

namespace engine {

namespace {

std::vector<Posing*> awake;  // none where one has fallen asleep since the last frame
std::vector<std::pair<float, std::function<void()>>> news;

void step(float) {
  std::erase(awake, nullptr);
  for (size_t i = 0; i < awake.size(); ++i) {  // a pose may switch others on and off
    Posing* one = awake[i];
    if (one) guarded([&] { one->pose(); });
  }
  std::stable_sort(news.begin(), news.end(), [](const auto& a, const auto& b) { return a.first > b.first; });
  for (const auto& [ago, tell] : std::exchange(news, {})) guarded(tell);
}

const bool known = fill(Step::Poses, step);

}  // namespace

void Posing::wake() { awake.push_back(this); }
void Posing::sleep() { std::ranges::replace(awake, this, nullptr); }

void tellAfterPoses(float ago, std::function<void()> tell) { news.emplace_back(ago, std::move(tell)); }

}  // namespace engine
