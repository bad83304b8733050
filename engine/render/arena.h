// What the camera sees of the arena, from the lowest layer to the highest: things that stand there as objects, canvases
// that lie in it, and crowds, which are cut where something stands among them.
#pragma once

#include "engine/render/batch.h"
#include "engine/render/camera.h"
#include "engine/render/stream.h"
#include "engine/ui/showing.h"

namespace engine {

class Renderer;

class Arena {
 public:
  void refresh(const Camera& camera);
  void draw();
  size_t calls() const;  // to the card, for things and crowds

  struct Crowd {
    Batch* batch;
    std::span<const Instance> instances;
  };
  std::vector<Crowd> crowds;  // in their order; filled anew for each picture

 private:
  struct Piece {  // something that is drawn at one height
    bool above;   // on the layer "UI"
    int order;
    float y;
    const Renderer* renderer;   // this …
    const Showing::Item* item;  // … or that
  };
  struct Step {  // strips of the sketch, or a part of a crowd
    const Crowd* crowd;
    size_t from, to;
  };
  void collect();
  void sketch(const Piece& piece);
  bool isSeen() const;
  void addOne();
  void drawCrowdsBelow(float y);

  std::vector<Piece> pieces_;
  std::vector<Step> steps_;
  size_t crowd_ = 0, instance_ = 0;  // the next one to draw
  Sketch all_, one_;                 // the latter is the piece at hand
  Stream stream_;
  Lens lens_;
};
Arena& arena();

}  // namespace engine
