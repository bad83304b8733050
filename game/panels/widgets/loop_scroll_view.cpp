/*
 * Shows a long list with a small set of cells that are moved and rebound as the content scrolls.
 * The cells in itemQueue_ cover a consecutive run of records that ends just before nextIndex_, so
 * the topmost cell shows record nextIndex_ minus the queue's size. Filling, renewing and scrolling
 * all keep that relation. Records have to be stored before Measure runs, because the columns and
 * content height it sets are what FirstSeen, HasRoom and Bind calculate with.
 */
#include "game/panels/widgets/loop_scroll_view.h"

#include "game/framework/glog.h"

namespace game {

namespace {

AT_START(registerComponent<LoopScrollView>("LoopScrollView"));

}  // namespace

void LoopScrollView::describe(Fields<LoopScrollView>& f) {
  f.need(FIELDS(LoopScrollView, CopyItem))
      .value(FIELDS(LoopScrollView, TopPadding, BottomPadding, LeftPadding, RightPadding, Horizontal_Space,
                    Vertical_Space, AutoHorizontalLayout, bUpdateWear, m_itemCreateInterval));
}

void LoopScrollView::created() {
  object().get<Scroll>()->onChange += Delegate<vec2>::to<&LoopScrollView::Scrolled>(this);
  if (!CopyItem || !CopyItem->rect()) return;
  const vec4 area = CopyItem->rect()->area();
  itemSize_ = {area.z, area.w};
  CopyItem->setActive(false);
}

ItemRender* LoopScrollView::GetItem(int i) const {
  // The cast turns a negative index into a huge one, so it gives null as well.
  return size_t(i) < itemQueue_.size() ? itemQueue_[size_t(i)].get() : nullptr;
}

void LoopScrollView::ClearScrollView() {
  fillRoutine_.stop();
  // The queue is already empty while its cells are destroyed, so GetItem can't return one of them.
  for (const Ref<ItemRender>& item : std::exchange(itemQueue_, {})) {
    if (item) destroy(item->object());
  }
  records_.clear();
  nextIndex_ = 0;
  GetContent()->setAnchored(vec2(0));
  Measure();
}

// ---- filling the list

void LoopScrollView::Init(const std::vector<std::any>& records, Delegate<ItemRender&> onItemClick,
                          Delegate<ItemRender&> onItemUse, std::function<void()> onFinish) {
  records_.insert(records_.end(), records.begin(), records.end());
  onItemClick_ = std::move(onItemClick);
  onItemUse_ = std::move(onItemUse);
  Measure();
  fillRoutine_.stop();
  if (m_itemCreateInterval > 0) {
    fillRoutine_ = start(Fill(std::move(onFinish)));
  } else {
    while (HasRoom(itemSize_.y)) Append();
    if (onFinish) onFinish();
  }
}

void LoopScrollView::Renew(const std::vector<std::any>& records, Delegate<ItemRender&> onItemClick) {
  fillRoutine_.stop();
  records_ = records;
  onItemClick_ = std::move(onItemClick);
  Measure();
  Rect& content = *GetContent();
  // A shorter list may end above the old position: with content 500 high, a view of 300 and an
  // offset of 350, the offset becomes 200.
  content.setAnchoredY(std::clamp(content.anchored().y, 0.f, std::max(content.area().w - viewHeight(), 0.f)));
  while (itemQueue_.size() > records_.size()) {
    destroy(itemQueue_.back()->object());
    itemQueue_.pop_back();
  }
  // Near the end, the cells start earlier so that each still gets a record: with 10 records, 8
  // cells and record 4 topmost, they start at 2.
  nextIndex_ = std::min(FirstSeen(), int(records_.size() - itemQueue_.size()));
  for (const Ref<ItemRender>& item : itemQueue_) Bind(*item, nextIndex_++);
  while (HasRoom(itemSize_.y)) Append();
}

Routine LoopScrollView::Fill(std::function<void()> onFinish) {
  co_await nextFrame();
  while (HasRoom(itemSize_.y)) {
    // Renew and ClearScrollView stop this routine before they touch the records, so the record
    // found by HasRoom still exists after the wait.
    co_await seconds(m_itemCreateInterval);
    Append();
  }
  if (onFinish) onFinish();
}

float LoopScrollView::viewHeight() const {
  const Scroll& scroll = *object().get<Scroll>();
  return (scroll.view ? *scroll.view : *object().rect()).area().w;
}

void LoopScrollView::Measure() {
  const Scroll& scroll = *object().get<Scroll>();
  const float width = (scroll.view ? *scroll.view : *object().rect()).area().z,
              room = width - LeftPadding - RightPadding;
  if (AutoHorizontalLayout) {
    const int fitting = int(room / itemSize_.x);
    if (fitting < 1) GLog::LogError("LoopScrollView == there is no room for a column");
    // For example, a room of 320 and cells 100 wide give 3 columns with gaps of 10.
    Horizontal_Space = fitting > 1 ? (room - itemSize_.x * float(fitting)) / float(fitting - 1) : 0;
  }
  // The last column needs no gap after it, so one is added to the room. The small addend keeps a
  // quotient like 2.9999 from losing a column.
  columnCount_ = std::max(int((room + Horizontal_Space) / std::max(pitch().x, 1.f) + 0.001f), 1);
  const float cells = rows() > 0 ? pitch().y * float(rows()) - Vertical_Space : 0;
  GetContent()->setWidth(width);
  GetContent()->setHeight(std::max(viewHeight(), TopPadding + cells + BottomPadding));
}

int LoopScrollView::FirstSeen() const {
  const float above = GetContent()->anchored().y - TopPadding;
  return std::clamp(int(above / pitch().y), 0, std::max(rows() - 1, 0)) * columnCount_;
}

// Whether more rows are needed: the last one ends less than `margin` below the view.
bool LoopScrollView::HasRoom(float margin) const {
  if (nextIndex_ >= int(records_.size())) return false;
  // A row that has been started is always completed, even below the view.
  if (int(itemQueue_.size()) % columnCount_ != 0) return true;
  const float below = TopPadding + pitch().y * float(nextIndex_ / columnCount_) - GetContent()->anchored().y;
  return below <= viewHeight() + margin;
}

void LoopScrollView::Append() {
  ItemRender* item = copy(*CopyItem, &GetContent()->object()).get<ItemRender>();
  if (!item) return GLog::LogError("{0} : item == null", "LoopScrollView");
  Rect& rect = *item->object().rect();
  rect.setAnchors({0, 1}, {0, 1});
  rect.setPivot({0, 1});
  item->object().setActive(true);
  item->OnClickEvent = onItemClick_;
  item->onClickUse = onItemUse_;
  itemQueue_.push_back(item);
  Bind(*item, nextIndex_++);
}

void LoopScrollView::Bind(ItemRender& item, int index) {
  item.Index = index;
  item.object().name = Utils::FormatString("item_{0}", index);
  // Counts down from the top left corner that Append anchors cells to: with 3 columns, index 7 is
  // column 1, row 2.
  item.object().rect()->setAnchored(vec2(LeftPadding, -TopPadding) +
                                    pitch() * vec2(index % columnCount_, -(index / columnCount_)));
  item.UpdateData(records_[size_t(index)]);
  if (bUpdateWear) item.UpdateWearUI();
}

// ---- scrolling

void LoopScrollView::Scrolled(vec2) {
  if (itemQueue_.empty() || fillRoutine_.running()) return;
  const int count = int(records_.size()), cells = int(itemQueue_.size()), first = FirstSeen();
  // Moves rows from the top to the bottom, or the other way round, until the first row is the first visible one.
  while (nextIndex_ < count && nextIndex_ - cells < first) {
    itemQueue_.push_back(itemQueue_.front());
    itemQueue_.pop_front();
    Bind(*itemQueue_.back(), nextIndex_++);
  }
  while (nextIndex_ > cells && nextIndex_ - cells > first) {
    itemQueue_.push_front(itemQueue_.back());
    itemQueue_.pop_back();
    // With nextIndex_ 10 and 8 cells, the bottom cell moves up to show record 1, just above record
    // 2.
    Bind(*itemQueue_.front(), --nextIndex_ - cells);
  }
  while (HasRoom(0)) Append();
}

}  // namespace game
