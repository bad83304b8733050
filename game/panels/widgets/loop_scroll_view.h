// A list of records in a scroll view, in rows of equal cells. There are only as many cells as can be seen and a row
// more: those that leave above come back below with other records.
//
//   list->ClearScrollView();
//   list->Init({mails.begin(), mails.end()}, …clicked);
//   …
//   list->Renew({mails.begin(), mails.end()}, …clicked);     some have gone; it stays where it is
//
// The template of a cell has a component derived from ItemRender, which shows a record.
#pragma once

#include <any>
#include <deque>
#include <functional>

#include "engine/ui/scroll.h"
#include "game/engine.h"

namespace game {

class ItemRender : public Component {  // one cell
 public:
  int Index = 0;  // of its record
  std::any Data;
  Calls<ItemRender&> OnClickEvent, onClickUse;

  virtual void UpdateData(const std::any& data) { Data = data; }  // shows it
  virtual void UpdateWearUI() {}                                  // what is worn may have changed
};

class LoopScrollView : public Component {
 public:
  using Needs = Scroll;
  static void describe(Fields<LoopScrollView>& f);

  // Behind what is there already. onFinish comes when all that can be seen is there.
  void Init(const std::vector<std::any>& datas, Delegate<ItemRender&> onItemClick = {},
            Delegate<ItemRender&> onItemUse = {}, std::function<void()> onFinish = {});
  // In place of all that is there, without moving the list.
  void Renew(const std::vector<std::any>& datas, Delegate<ItemRender&> onItemClick);
  void ClearScrollView();
  void SetBottomPadding(float space) { BottomPadding = space; }                 // for the next Init or Renew
  float GetCellsEnd() const { return TopPadding + pitch().y * float(rows()); }  // from the top of the content
  ItemRender* GetItem(int i) const;  // from the topmost one that stands for a record; none behind the last
  Rect* GetContent() const { return object().get<Scroll>()->content.get(); }

 protected:
  void created() override;

 private:
  vec2 pitch() const { return ItemSize + vec2(Horizontal_Space, Vertical_Space); }
  int rows() const { return (int(m_datas.size()) + m_columnCount - 1) / m_columnCount; }
  float viewHeight() const;
  void Measure();
  Routine Fill(std::function<void()> onFinish);
  int FirstSeen() const;  // the first record of the topmost row in the view
  bool HasRoom(float margin) const;
  void Append();
  void Bind(ItemRender& item, int index);
  void Scrolled(vec2);

  Ref<Object> CopyItem;
  float TopPadding = 0, BottomPadding = 0, LeftPadding = 0, RightPadding = 0;
  float Horizontal_Space = 0, Vertical_Space = 0;
  bool AutoHorizontalLayout = false;  // columns spread over the width
  bool bUpdateWear = false;           // tells cells to look at what is worn, too
  float m_itemCreateInterval = 0;     // seconds from cell to cell in the first fill

  vec2 ItemSize{0};
  int m_columnCount = 1, m_nextIndex = 0;  // the first record below the cells
  std::vector<std::any> m_datas;
  std::deque<Ref<ItemRender>> m_itemQueue;  // from the top
  Delegate<ItemRender&> m_onItemClick, m_onItemUse;
  Run m_fillRoutine;
};

}  // namespace game
