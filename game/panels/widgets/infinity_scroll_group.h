// A grid of any length in a scroll view. It only has as many cells as are visible, plus one line. A cell that leaves
// the view on one side is reused on the other, for another item.
//
//   grid->RegUpdateCallback(Delegate<int, Object&>::to<&Satchel::Fill>(this));      fills a cell for an item
//   grid->Init(40, items.size(), CellTemplate.get());
//   grid->ScrollToItem(12);
//
// Put it on the scroll view's content. InfinityScrollContent beside it adjusts the content to the length of the list.
#pragma once

#include <map>

#include "engine/ui/layout.h"
#include "engine/ui/scroll.h"
#include "game/engine.h"

namespace game {

struct ComponentAction {  // calls for one type of component in a cell
  virtual ~ComponentAction() = default;
  virtual void invoke(int index, Component& component) const = 0;
};
template <class T>
struct ChildComponentAction : ComponentAction {
  Calls<int, T*> callBack;
  void invoke(int index, Component& component) const override { callBack(index, static_cast<T*>(&component)); }
};

class InfinityScrollGroup : public Component, public Sized {
 public:
  using Needs = Rect;
  enum class Axis { Horizontal, Vertical };  // Horizontal: lines of cells run to the right, and the view scrolls down
  static void describe(Fields<InfinityScrollGroup>& f);

  void SetCell(vec2 size, vec2 gap) { cellSize = size, spacing = gap; }  // call it before Init
  void Init(int displayCount, int itemCount, Object* copyItemChild = nullptr);
  void SetDisplayCount(int newCount);
  void SetItemCount(int newCount);
  void RefreshAll() { Place(true); }
  void ScrollToItem(int itemIndex);

  void RegUpdateCallback(Delegate<int, Object&> call) { updateChildCallBack_ += std::move(call); }
  void UnRegUpdateCallback(const Delegate<int, Object&>& call) { updateChildCallBack_ -= call; }
  template <class T>
  void RegUpdateCallback(Delegate<int, T*> call) {
    auto& action = updateChildComponentCallBack_[&kindOf<T>()];
    if (!action) action = std::make_unique<ChildComponentAction<T>>();
    static_cast<ChildComponentAction<T>&>(*action).callBack += std::move(call);
  }
  template <class T>
  void UnRegUpdateCallback(const Delegate<int, T*>& call) {
    const auto action = updateChildComponentCallBack_.find(&kindOf<T>());
    if (action != updateChildComponentCallBack_.end()) {
      static_cast<ChildComponentAction<T>&>(*action->second).callBack -= call;
    }
  }

  // Positions are relative to the grid's upper left corner, so y is negative.
  ivec2 PositionToGrid(vec2 place) const;               // column and row
  int PositionToRealIndex(vec2 place) const;            // index of the item
  float ContentPositionToRowIndex(vec2 content) const;  // number of lines that were scrolled

  Calls<vec2> onSizeChange;
  Axis Along() const { return sortAxis; }
  Wish wish(int axis) const override { return {size_[axis], size_[axis], -1}; }

 protected:
  void created() override;

 private:
  struct Cell {
    Ref<Object> object;
    int item = -1;  // its index, which may be beyond the last one; −1: none yet
  };
  int lines(int cells) const { return (cells + constraintCount - 1) / constraintCount; }
  vec2 pitch() const { return cellSize + spacing; }
  vec2 placeOf(int item) const;
  void Scrolled(vec2);
  void Place(bool tellAll);
  void Tell(int index, Object& cell) const;
  void Measure();
  Routine ScrollToItemImpl();

  Ref<Object> copyItemChild;
  Ref<Scroll> scrollRect;  // null: the nearest parent
  vec4 padding{0};         // left, right, top, bottom
  vec2 cellSize{100}, spacing{0};
  Axis sortAxis = Axis::Horizontal;
  int constraintCount = 1;    // cells in a line
  float MinScrollLength = 0;  // minimum length of the grid in the scrolling direction

  Calls<int, Object&> updateChildCallBack_;
  std::map<const Kind*, std::unique_ptr<ComponentAction>> updateChildComponentCallBack_;
  std::vector<Cell> rectChildren_;  // sorted by item
  std::vector<Ref<Object>> childCache_;
  int itemCount_ = 0, lastRowIndex_ = 0;
  vec2 size_{0};
};
bool readValue(std::string_view text, InfinityScrollGroup::Axis& axis);  // horizontal, vertical

class InfinityScrollContent : public Component {
 public:
  using Needs = Rect;
  static void describe(Fields<InfinityScrollContent>& f) { f.maybe(FIELDS(InfinityScrollContent, mGroup)); }

 protected:
  void created() override;

 private:
  void FitContent(vec2 size);
  Ref<InfinityScrollGroup> mGroup;  // null: the first one in this object or below
};

}  // namespace game
