// A list of records in a scroll view, in rows of equal cells. It only has as many cells as are visible, plus one row.
// Rows that leave the view at the top are reused at the bottom, with other records.
//
//   list->ClearScrollView();
//   list->Init({mails.begin(), mails.end()}, …clicked);
//   …
//   list->Renew({mails.begin(), mails.end()}, …clicked);     after changes; keeps the scroll position
//
// The template of a cell needs a component derived from ItemRender, which shows a record.
#pragma once

#include <any>
#include <deque>
#include <functional>

#include "engine/ui/scroll.h"
#include "game/engine.h"

namespace game {

class ItemRender : public Component {  // one cell
 public:
  int Index = 0;  // index of its record
  std::any Data;
  Calls<ItemRender&> OnClickEvent, onClickUse;

  virtual void UpdateData(const std::any& data) { Data = data; }  // shows the record
  virtual void UpdateWearUI() {}                                  // called when worn equipment may have changed
};

class LoopScrollView : public Component {
 public:
  using Needs = Scroll;
  static void describe(Fields<LoopScrollView>& f);

  // Adds records at the end. onFinish is called when all visible cells exist.
  void Init(const std::vector<std::any>& records, Delegate<ItemRender&> onItemClick = {},
            Delegate<ItemRender&> onItemUse = {}, std::function<void()> onFinish = {});
  // Replaces all records, and keeps the scroll position.
  void Renew(const std::vector<std::any>& records, Delegate<ItemRender&> onItemClick);
  void ClearScrollView();
  void SetBottomPadding(float space) { BottomPadding = space; }                 // from the next Init or Renew on
  float GetCellsEnd() const { return TopPadding + pitch().y * float(rows()); }  // distance from the top of the content
  ItemRender* GetItem(int i) const;  // i is counted from the topmost cell; null if it is too high
  Rect* GetContent() const { return object().get<Scroll>()->content.get(); }

 protected:
  void created() override;

 private:
  vec2 pitch() const { return itemSize_ + vec2(Horizontal_Space, Vertical_Space); }
  int rows() const { return (int(records_.size()) + columnCount_ - 1) / columnCount_; }
  float viewHeight() const;
  void Measure();
  Routine Fill(std::function<void()> onFinish);
  int FirstSeen() const;  // the first record in the topmost visible row
  bool HasRoom(float margin) const;
  void Append();
  void Bind(ItemRender& item, int index);
  void Scrolled(vec2);

  Ref<Object> CopyItem;
  float TopPadding = 0, BottomPadding = 0, LeftPadding = 0, RightPadding = 0;
  float Horizontal_Space = 0, Vertical_Space = 0;
  bool AutoHorizontalLayout = false;  // spreads the columns over the width
  bool bUpdateWear = false;           // also calls UpdateWearUI
  float m_itemCreateInterval = 0;     // seconds between cells when the list is first filled

  vec2 itemSize_{0};
  int columnCount_ = 1, nextIndex_ = 0;  // nextIndex_: the first record below the cells
  std::vector<std::any> records_;
  std::deque<Ref<ItemRender>> itemQueue_;  // topmost first
  Delegate<ItemRender&> onItemClick_, onItemUse_;
  Run fillRoutine_;
};

}  // namespace game
