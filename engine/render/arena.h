// Everything that the camera sees of the arena, from the lowest layer to the highest: objects, canvases placed there,
// and crowds. If an object stands among a crowd, the crowd is drawn in two parts.
#pragma once

#include "engine/render/batch.h"
#include "engine/render/camera.h"
#include "engine/render/stream.h"
#include "engine/render/ways.h"
#include "engine/ui/showing.h"

namespace engine {

class Arena {
 public:
  void step();  // once a frame
  void refresh(const Camera& camera);
  void draw();
  size_t crowdCalls() const;  // draw calls; two crowds with an object among each take four

  struct Crowd {
    Batch* batch;
    std::span<const Instance> instances;
  };
  std::vector<Crowd> crowds;  // in drawing order; filled for each picture

 private:
  struct Piece {  // one thing, drawn at one height
    bool above;   // on the layer "UI"
    int order;
    float y;
    Showing::Item item;  // without a canvas, or on one in the arena
  };
  struct Step {  // strips of all_, or a part of a crowd
    const Crowd* crowd;
    size_t from, to;
  };
  vec2 seenAt(const Component& one) const;
  void findLying();
  void collect();
  void sketch(const Showing::Item& item);
  bool isSeen() const;
  void addOne();
  void drawCrowdsBelow(float y);

  Ways ways_;
  bool isWatched_ = false;                   // false until the first picture; most headless runs draw none
  std::vector<const Showing::Item*> lying_;  // items on canvases in the arena
  uint64_t order_ = 0;                       // value of changes.order for which lying_ is valid
  std::vector<Piece> pieces_;
  std::vector<Step> steps_;
  size_t crowd_ = 0, instance_ = 0;  // the next crowd and record to draw
  Sketch all_, one_;                 // one_: the piece that is being added
  Stream stream_;
  Lens lens_;
};
Arena& arena();

}  // namespace engine
