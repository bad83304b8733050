// Groups that lay out their children: rows, columns, grids, and rectangles that follow their content.
//
// A change marks the groups around it. They are laid out once before the picture, first all widths, then all heights.
// Inactive children take no space. While nothing changes, no work is done.
#pragma once

#include "engine/ui/changes.h"
#include "engine/ui/rect.h"

namespace engine {

struct Wish {
  float least = -1, preferred = -1, flexible = -1;  // below 0: not set; flexible: its share of extra space
};

// A component that knows the size that its object should have: texts, images, groups, elements.
class Sized {
 public:
  virtual Wish wish(int axis) const = 0;  // 0: the width; 1: the height, for the width that it has by then

 protected:
  ~Sized() = default;
};

void relayout(const Object& object);  // call it when such a wish changes: lays out the groups around the object again
void layoutNow(Rect& rect);           // lays out this subtree at once

class Arranger : public Component {
 public:
  using Needs = Rect;
  virtual void arrange(int axis) = 0;
  virtual bool followsContent() const { return false; }       // sizes itself, not its children
  static void settle(std::span<Arranger* const> outerFirst);  // those that a change has reached

 protected:
  void enabled() override;
  void disabled() override;

 private:
  friend void relayout(const Object& object);
  friend void layoutNow(Rect& rect);
  static void settle(std::span<Arranger* const> outerFirst, int axis);
  bool stale_ = true;
  vec2 size_{0};  // at the last layout
};

class LayoutGroup : public Arranger, public Sized, public Watcher {
 public:
  static void describe(Fields<LayoutGroup>& f);
  Watched<vec4> padding{*this};                            // left, right, top, bottom
  Watched<Anchors> align{*this, Anchors{{0, 1}, {0, 1}}};  // position of the children in extra space: "top-left"
  Watched<bool> reverse{*this};  // begins with the last child, which is drawn above the others
  void changed() override { relayout(object()); }

 protected:
  float inner(int axis) const;                // its own size without the padding
  float start(int axis, float needed) const;  // position of the first child, from the left or the top
  float around(int axis) const { return axis == 0 ? padding->x + padding->y : padding->z + padding->w; }
  std::vector<Rect*> children() const;  // that take space
};

class Line : public LayoutGroup {  // children keep their size, unless `stretch` gives them their preferred one
 public:
  enum class Stretch { None, Width, Height };
  static void describe(Fields<Line>& f);
  Watched<float> spacing{*this};
  Watched<Stretch> stretch{*this};

  void arrange(int axis) override;
  Wish wish(int axis) const override;

 protected:
  explicit Line(int along) : along_(along) {}

 private:
  Wish wishOf(const Rect& child, int axis) const;
  int along_;
};
bool readValue(std::string_view text, Line::Stretch& stretch);
class Row : public Line {
 public:
  Row() : Line(0) {}
};
class Column : public Line {
 public:
  Column() : Line(1) {}
};

class Grid : public LayoutGroup {  // from the top left, line after line
 public:
  static void describe(Fields<Grid>& f);
  Watched<vec2> cell{*this, vec2(100)}, spacing{*this};
  Watched<int> columns{*this};  // 0: as many as fit

  void arrange(int axis) override;
  Wish wish(int axis) const override;

 private:
  ivec2 count(int cells) const;
};

class Fit : public Arranger, public Watcher {  // gives its object the preferred size of its content
 public:
  static void describe(Fields<Fit>& f) { f.value(FIELDS(Fit, width, height)); }
  Watched<bool> width{*this}, height{*this};
  void changed() override { relayout(object()); }
  void arrange(int axis) override;
  bool followsContent() const override { return true; }
};

// Overrides the size wishes of one child.
class Element final : public Component, public Sized, public Watcher {
 public:
  using Needs = Rect;
  static void describe(Fields<Element>& f);
  Watched<vec2> least{*this, vec2(-1)}, preferred{*this, vec2(-1)}, flexible{*this, vec2(-1)};
  Watched<bool> ignore{*this};  // groups leave it out
  void changed() override { relayout(object()); }
  Wish wish(int axis) const override { return {(*least)[axis], (*preferred)[axis], (*flexible)[axis]}; }
};

}  // namespace engine
