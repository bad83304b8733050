// Draws a battle at its limits. Measures the processor's time before the driver's calls, and these calls separately.
// Without a graphics card, the driver draws in software, so only the first figure says something about the program.
//
// Saves build/picture.png to look at.
#include "engine/render/picture.h"

#include <GLES3/gl3.h>

#include "benchmarks/battle/held_battle.h"
#include "benchmarks/in_run.h"
#include "engine/app/window.h"
#include "engine/render/arena.h"
#include "game/arena/battle_scene.h"

using namespace engine;

namespace {

std::vector<Figure> measurePictures(const Options& options) {
  if (!window()) throw std::runtime_error("there is nothing to draw with");
  game::BattleScene scene;
  HeldBattle battle({options.at("monsters"), options.at("bullets"), options.at("pickups")}, 1, &scene);
  for (int i = 0; i < 120; ++i) battle.frame();

  for (int i = 0; i < 20; ++i) arena().refresh(*camera());
  std::vector<Figure> figures = measure(options.at("pictures"), [] { arena().refresh(*camera()); });
  savePicture("build/picture.png");
  const auto driver = measure(5, [] {
    arena().draw();
    glFinish();
  });
  figures.push_back({"driver", driver[1].value});
  figures.push_back({"crowds' calls", double(arena().crowdCalls()), ""});
  return figures;
}

const Listed listed{{
    .name = "picture",
    .about = "a battle at its limits, drawn; all but \"driver\" comes before the driver's calls",
    .options = {{"monsters", 2048}, {"bullets", 4096}, {"pickups", 20480}, {"pictures", 300}},
    .limits = {{"mean", 1000}, {"crowds' calls", 12}},
    .run = inRun<measurePictures>,
}};
}  // namespace
