// Groups that lay out their children: rows, columns, grids, and rectangles that follow their content.
//
// A change marks the groups around it; they are laid out once, before the picture, first all widths, then all heights.
// Inactive children take no place. Nothing happens while nothing changes.
#pragma once

#include "engine/ui/changes.h"
#include "engine/ui/rect.h"

namespace engine {

struct Wish {
  float least = -1, preferred = -1, flexible = -1;  // below 0: no opinion; flexible: the share of what is left over
};

// A component that knows how large its object would like to be: texts, images, groups, elements.
class Sized {
 public:
  virtual Wish wish(int axis) const = 0;  // 0 the width; 1 the height, at the width that it has by then

 protected:
  ~Sized() = default;
};

void relayout(const Object& object);  // for whoever changes such a wish: the groups around it are laid out again
void layoutNow(Rect& rect);           // final sizes and corners of this subtree when it returns

class Arranger : public Component {
 public:
  using Needs = Rect;
  virtual void arrange(int axis) = 0;
  virtual bool followsContent() const { return false; }       // sizes itself instead of its children
  static void settle(std::span<Arranger* const> outerFirst);  // those that a change has reached

 protected:
  void enabled() override;
  void disabled() override;

 private:
  friend void relayout(const Object& object);
  friend void layoutNow(Rect& rect);
  static void settle(std::span<Arranger* const> outerFirst, int axis);
  bool stale_ = true;
  vec2 size_{0};  // at which it was laid out last
};

class LayoutGroup : public Arranger, public Sized, public Watcher {
 public:
  static void describe(Fields<LayoutGroup>& f);
  Watched<vec4> padding{*this};                            // left, right, top, bottom
  Watched<Anchors> align{*this, Anchors{{0, 1}, {0, 1}}};  // where the children stand when there is room: "top-left"
  void changed() override { relayout(object()); }

 protected:
  float inner(int axis) const;                // its own size without the padding
  float start(int axis, float needed) const;  // of the first child, from the left or the top
  float around(int axis) const { return axis == 0 ? padding->x + padding->y : padding->z + padding->w; }
  std::vector<Rect*> children() const;  // that take a place
};

class Line : public LayoutGroup {  // children keep their size unless they are stretched to the one that they prefer
 public:
  enum class Stretch { None, Width, Height, Both };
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
  Watched<int> columns{*this}, rows{*this};  // one of them; neither: as many columns as fit

  void arrange(int axis) override;
  Wish wish(int axis) const override;

 private:
  ivec2 count(int cells) const;
};

class Fit : public Arranger, public Watcher {  // its own size follows what its content prefers
 public:
  static void describe(Fields<Fit>& f) { f.value(FIELDS(Fit, width, height)); }
  Watched<bool> width{*this}, height{*this};
  void changed() override { relayout(object()); }
  void arrange(int axis) override;
  bool followsContent() const override { return true; }
};

// What one child wishes, whatever it has inside.
class Element final : public Component, public Sized, public Watcher {
 public:
  using Needs = Rect;
  static void describe(Fields<Element>& f);
  Watched<vec2> least{*this, vec2(-1)}, preferred{*this, vec2(-1)}, flexible{*this, vec2(-1)};
  Watched<bool> ignore{*this};  // takes no place in a group
  void changed() override { relayout(object()); }
  Wish wish(int axis) const override { return {(*least)[axis], (*preferred)[axis], (*flexible)[axis]}; }
};

}  // namespace engine
