// Draws the animations of a figure: a row for each, with six moments from start to end.
//
//   tools/figures/show out.png Game/Skeleton/S20203               all animations
//   tools/figures/show out.png Game/Skeleton/S20203 Move Jump     only these
//
// It also takes the engine's options, such as --screen 1080x2400.
#include "engine/anim/skeleton.h"
#include "engine/ui/canvas.h"
#include "tools/one_picture.h"

using namespace engine;

namespace {

constexpr int Moments = 6;

Routine draw() {
  Object& canvas = create("Canvas");
  canvas.add<Canvas>();
  create("Ground", &canvas).add<Image>().colour = *parseColour("#2F4A57");
  canvas.find("Ground")->rect()->setSizeDelta(canvasSize());

  const Asset<Figure> figure = findFigure(words[1]);
  if (!figure) throw std::runtime_error("there is no figure " + words[1]);
  std::vector<std::string> rows(words.begin() + 2, words.end());
  if (rows.empty()) {
    for (const auto& [name, animation] : figure->animations) rows.push_back(name);
  }
  const Asset<Atlas> atlas = loadAtlas(figure->atlas);  // otherwise its pictures are as large as the screen
  const float canvasHeight = atlas ? float(atlas->sprites.begin()->second.whole.y) : canvasSize().y;
  const float height = canvasHeight * figure->size / figure->pixels;  // with room for movement
  const vec2 cell = canvasSize() / vec2(Moments, std::max<size_t>(rows.size(), 1));
  for (size_t row = 0; row < rows.size(); ++row) {
    for (int column = 0; column < Moments; ++column) {
      Object& object = create(rows[row], &canvas);
      object.rect()->setAnchors({0, 1}, {0, 1});
      object.rect()->setAnchored(cell * vec2(float(column) + 0.5f, -float(row) - 0.85f));
      object.setScale(vec3(std::min(cell.x, cell.y) * 0.9f / height));
      Skeleton& skeleton = object.add<Skeleton>();
      skeleton.setFigure(words[1]);
      Entry& entry = skeleton.set(0, rows[row], false);
      entry.mix = 0;
      entry.speed =
          skeleton.duration(rows[row]) * 60 * float(column) / (Moments - 1);  // reaches the moment in a single frame
    }
  }
  co_await endOfFrame();
  takePicture();
}

}  // namespace

int main(int count, char** given) { return drawPicture(count, given, 2, "which picture, of which figure?", draw); }
