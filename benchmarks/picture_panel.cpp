// A panel of many rectangles with alternating pictures: drawn completely, after one change, and without a change.
#include "benchmarks/in_run.h"
#include "engine/render/panels.h"

using namespace engine;

namespace {

std::vector<Figure> measurePanels(const Options& options) {
  Object& canvas = create("Canvas");
  canvas.add<Canvas>();
  std::vector<Image*> images;
  for (int i = 0; i < options.at("rectangles"); ++i) {
    Object& made = create("Cell", &canvas);
    // Fifty to a row: cell 0 is at (-490, -900), cell 51 at (-470, -870). The size of 18 by 28
    // leaves a gap of 2 to each neighbour.
    made.rect()->setAnchored({float(i % 50) * 20 - 490, float(i / 50) * 30 - 900});
    made.rect()->setSizeDelta({18, 28});
    images.push_back(&made.add<Image>());
    if (i % 3) images.back()->setSprite(i % 3 == 1 ? "uicommon" : "Game/UI/WeaponIcon", i % 3 == 1 ? "Pill" : "W11");
  }
  Panels panels;
  // The change is made inside the measured time, so its own cost counts too. Index 1 of the
  // summary is the median.
  const auto median = [&](const char* name, auto change) {
    const auto times = measure(options.at("pictures"), [&] {
      change();
      panels.refresh();
    });
    return Figure{name, times[1].value};
  };
  size_t next = 0;
  // A braced list is evaluated from left to right, and the figures depend on it: the first
  // measurement leaves a complete panel for the other two, and the draw calls are read after the
  // last refresh.
  return {median("all new", [] { reordered(); }),
          median("one changes",
                 [&] {
                   images[++next % images.size()]->colour = {1, 1, float(next % 7) / 7, 1};
                 }),
          median("still", [] {}),
          {"draw calls", double(panels.all().strips.size()), ""}};
}

const Listed listed{{
    .name = "picture_panel",
    .about = "a panel of many rectangles, before the driver's calls",
    .options = {{"rectangles", 3000}, {"pictures", 300}},
    .limits = {{"all new", 1000}, {"one changes", 200}, {"still", 1}},
    .run = inRun<measurePanels>,
}};

}  // namespace
