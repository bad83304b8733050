// What the camera sees of the arena, from the lowest layer to the highest: things that stand there as objects, canvases
// that lie in it, and crowds, which are cut where something stands among them.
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
  size_t crowdCalls() const;  // to the card; two crowds with one thing among each take four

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
    Showing::Item item;  // on no canvas, or on one that lies in the arena
  };
  struct Step {  // strips of the sketch, or a part of a crowd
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
  bool isWatched_ = false;                   // nobody looks at most headless runs
  std::vector<const Showing::Item*> lying_;  // on canvases there
  uint64_t order_ = 0;                       // changes.order by then
  std::vector<Piece> pieces_;
  std::vector<Step> steps_;
  size_t crowd_ = 0, instance_ = 0;  // the next one to draw
  Sketch all_, one_;                 // the latter is the piece at hand
  Stream stream_;
  Lens lens_;
};
Arena& arena();

}  // namespace engine
