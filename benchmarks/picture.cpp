// A picture of a battle at its limits: what it costs the processor before the driver's calls, and these apart. A
// machine without a graphics card draws inside them, so only the first part says something about the program.
//
// Leaves build/picture.png to look at.
#include "engine/render/picture.h"

#include <GLES3/gl3.h>

#include "benchmarks/in_run.h"
#include "engine/app/window.h"
#include "engine/base/random.h"
#include "engine/render/arena.h"
#include "engine/render/renderer.h"

using namespace engine;

namespace {

constexpr vec2 Field{50, 50};  // half of it; everything stands there

Batch crowd(const char* material, const std::vector<std::string>& sheets) { return Batch(material, sheets); }

struct Crowds {
  std::vector<Instance> pickups, monsters, bullets, numbers;  // all there are, in the order of their slots
  std::vector<Instance> seen[5];
  std::array<Batch, 5> batches{crowd("cell", {"Game/Pickup/P1", "Game/Pickup/P3", "Game/Pickup/P4", "Game/Pickup/P6"}),
                               crowd("sheet", {"Game/Monster/Shadow"}),
                               crowd("sheet", {"Game/Monster/M10101", "Game/Monster/M10102", "Game/Monster/M10103"}),
                               crowd("sheet", {"Game/Bullet/B1", "Game/Bullet/B2", "Game/Bullet/B3"}),
                               crowd("cell", {"Game/UI/FloatingFont"})};

  explicit Crowds(const Options& options) {
    Random chance(1);
    const auto anywhere = [&](float height) {
      return vec3(chance.range(-Field.x, Field.x), height, chance.range(-Field.y, Field.y));
    };
    for (int i = 0; i < options.at("pickups"); ++i) {
      const float kind = float(i % 40 ? 0 : 1 + i / 40 % 3);
      pickups.push_back({.at = anywhere(-10), .size = vec2(kind == 0 ? 0.6f : 0.9f), .sheet = kind, .current = 0.1f});
    }
    for (int i = 0; i < options.at("monsters"); ++i) {
      const vec2 at = chance.inDisc() * 26.f;
      const bool hit = i % 50 == 0, dying = i % 30 == 0;
      monsters.push_back({.at = {at.x, -0.2f * at.y, at.y},
                          .size = {i % 2 ? 1.f : -1.f, 1},
                          .sheet = float(i % 3),
                          .first = dying ? 8.f : 0.f,
                          .last = dying ? 13.f : 7.f,
                          .current = dying ? chance.range(0, 1) : -1 - chance.range(0, 1),
                          .glow = hit ? 0.7f : 0});
    }
    for (int i = 0; i < options.at("bullets"); ++i) {
      bullets.push_back({.at = anywhere(20), .angle = chance.range(0, 360), .sheet = float(i % 3)});
    }
    for (int i = 0; i < options.at("numbers"); ++i) {
      const vec3 at = anywhere(500);
      for (int digit = 0; digit < 3; ++digit) {
        numbers.push_back({.at = at + vec3(0.56f * float(digit), 0, 0), .current = float((i + digit) % 10)});
      }
    }
  }

  void fill() {  // as a game does it: from its arrays what the camera sees, monsters by their depth
    const vec3 middle = camera()->object().worldPosition();
    const vec2 half = camera()->half() + 2.f;
    const auto choose = [&](const std::vector<Instance>& all, std::vector<Instance>& into) {
      into.resize(all.size());
      size_t count = 0;
      for (const Instance& one : all) {
        into[count] = one;
        count += (std::abs(one.at.x - middle.x) < half.x) & (std::abs(one.at.z - middle.z) < half.y);
      }
      into.resize(count);
    };
    choose(pickups, seen[0]);
    choose(monsters, seen[2]);
    choose(bullets, seen[3]);
    choose(numbers, seen[4]);
    sortByHeight(seen[2]);
    seen[1] = seen[2];
    for (Instance& shadow : seen[1]) shadow.at.y = -5, shadow.sheet = shadow.glow = 0;
    for (int i = 0; i < 5; ++i) batches[i].draw(seen[i]);
  }
};

Object& thing(const char* material, vec3 at, vec3 scale = vec3(1)) {
  Object& made = create(material);
  made.add<MeshRenderer>().setMaterial(material);
  made.setPosition(at);
  made.setScale(scale);
  return made;
}

std::vector<Figure> measurePictures(const Options& options) {
  if (!window()) throw std::runtime_error("there is nothing to draw with");
  Crowds crowds(options);
  onPicture = Delegate<>::with({}, [&] { crowds.fill(); });
  create("Camera").add<Camera>().halfHeight = 20;
  thing("Game/Map/Ground_1", {0, -100, 0}, {360, 1, 360}).get<MeshRenderer>()->set("_MainTex", vec4(9, 9, 0, 0));
  thing("pool", {0, -50, 0}, vec3(23)).get<MeshRenderer>()->set("_Color", Colour{1, 0.875f, 0.6f, 0.42f});
  thing("Game/Monster/M10201", {0, 0, 0}, vec3(1.3f));  // among the crowd, as the hero is
  thing("Game/Monster/M10202", {4, -2, 10}, vec3(3));

  Random places(2);
  for (int i = 0; i < options.at("things"); ++i) {  // obstacles below the crowd, effects above it
    const vec3 at{places.range(-Field.x, Field.x), i % 2 ? 10 : -8, places.range(-Field.y, Field.y)};
    thing(i % 2 ? "Game/Fx/F2005" : "Game/Block/Obstacle_1", at);
  }

  for (int i = 0; i < 20; ++i) arena().refresh(*camera());
  std::vector<Figure> figures = measure(options.at("pictures"), [] { arena().refresh(*camera()); });
  savePicture("build/picture.png");
  const auto driver = measure(5, [] {
    arena().draw();
    glFinish();
  });
  figures.push_back({"driver", driver[1].value});
  figures.push_back({"crowds' calls", double(arena().crowdCalls()), ""});
  onPicture.clear();
  return figures;
}

const Listed listed{{
    .name = "picture",
    .about = "a battle at its limits, drawn; all but \"driver\" comes before the driver's calls",
    .options = {{"monsters", 2048},
                {"bullets", 4096},
                {"pickups", 20480},
                {"numbers", 1000},
                {"things", 300},
                {"pictures", 300}},
    .limits = {{"mean", 1000}, {"crowds' calls", 12}},
    .run = inRun<measurePictures>,
}};
}  // namespace
