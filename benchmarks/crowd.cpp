// A crowd walks to a point from all sides and stands around it, as around the hero. Draws the result from above: @ is
// the point, o a body, 8 several in one place.
#include <fmt/format.h>

#include <algorithm>
#include <string>

#include "benchmarks/benchmark.h"
#include "engine/base/random.h"
#include "engine/nav/nav.h"

namespace {

using engine::vec2;

// Parallel arrays: index i is the same body in each, so they must keep equal lengths. Speed is the
// distance covered in one frame, not in a second.
struct Crowd {
  std::vector<vec2> at;
  std::vector<float> radius, speed;
  std::vector<uint8_t> priority, area, on;
};

void draw(const Crowd& crowd) {
  float far = 0;
  for (const vec2 at : crowd.at) far = std::max(far, glm::length(at));
  // If the farthest body is 12.3 away, half is 13, which gives 27 lines of 53 letters. Bodies
  // beyond the cap of 40 may fall outside and are skipped below.
  const int half = int(std::min(far, 40.0f)) + 1;
  std::vector<std::string> lines(size_t(2 * half + 1), std::string(size_t(4 * half + 1), ' '));
  for (const vec2 at : crowd.at) {
    const int row = half - int(std::round(at.y)), column = 2 * half + int(std::round(2 * at.x));  // letters are tall
    if (row < 0 || row > 2 * half || column < 0 || column > 4 * half) continue;
    char& place = lines[size_t(row)][size_t(column)];
    place = place == ' ' ? 'o' : '8';
  }
  // Written last, so that no body hides the point.
  lines[size_t(half)][size_t(2 * half)] = '@';
  for (const std::string& line : lines) fmt::print("  {}\n", line);
}

std::vector<Figure> run(const Options& options) {
  const auto bodies = size_t(options.at("bodies"));
  Crowd crowd{.at = std::vector<vec2>(bodies),
              .radius = std::vector<float>(bodies),
              .speed = std::vector<float>(bodies),
              .priority = std::vector<uint8_t>(bodies, 50),
              .area = std::vector<uint8_t>(bodies, 1),
              .on = std::vector<uint8_t>(bodies, 1)};
  engine::Random random(1);
  for (size_t i = 0; i < bodies; ++i) {
    crowd.at[i] = random.inDisc() * 30.0f;
    crowd.radius[i] = random.range(0.4f, 0.55f);
    crowd.speed[i] = random.range(1.5f, 3) / 60;
  }
  const engine::nav::Ground ground{{0, 0}, {40, 40}, {40, 40}, {}};
  engine::nav::Bodies view{crowd.at, crowd.radius, crowd.priority, crowd.area, crowd.on};
  const std::vector<Figure> figures = measure(options.at("frames"), [&] {
    for (size_t i = 0; i < bodies; ++i) {
      const float distance = glm::length(crowd.at[i]);
      // A body less than one step away stays, or it would jump past the point. This also keeps a
      // distance of zero out of the division below.
      if (distance < crowd.speed[i]) continue;
      // Scaling the position by -speed / distance gives a step of length speed towards the origin:
      // at (3, 4) with speed 0.05 the factor is -0.01 and the step (-0.03, -0.04).
      crowd.at[i] = step(ground, crowd.at[i], crowd.at[i] * (-crowd.speed[i] / distance), crowd.radius[i], 1);
    }
    // Runs once all bodies have stepped, so that it separates them at their new places.
    keepApart(ground, view);
  });
  draw(crowd);
  return figures;
}

const Listed listed{{
    .name = "crowd",
    .about = "bodies walk to a point and stand around it",
    .options = {{"bodies", 300}, {"frames", 1200}},
    .limits = {},
    .run = run,
}};

}  // namespace
