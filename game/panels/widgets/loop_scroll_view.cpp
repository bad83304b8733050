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
  ItemSize = {area.z, area.w};
  CopyItem->setActive(false);
}

ItemRender* LoopScrollView::GetItem(int i) const {
  return size_t(i) < m_itemQueue.size() ? m_itemQueue[size_t(i)].get() : nullptr;
}

void LoopScrollView::ClearScrollView() {
  m_fillRoutine.stop();
  for (const Ref<ItemRender>& item : std::exchange(m_itemQueue, {})) {
    if (item) destroy(item->object());
  }
  m_datas.clear();
  m_nextIndex = 0;
  GetContent()->setAnchored(vec2(0));
  Measure();
}

// ---- filling the list

void LoopScrollView::Init(const std::vector<std::any>& datas, Delegate<ItemRender&> onItemClick,
                          Delegate<ItemRender&> onItemUse, std::function<void()> onFinish) {
  m_datas.insert(m_datas.end(), datas.begin(), datas.end());
  m_onItemClick = std::move(onItemClick);
  m_onItemUse = std::move(onItemUse);
  Measure();
  m_fillRoutine.stop();
  if (m_itemCreateInterval > 0) {
    m_fillRoutine = start(Fill(std::move(onFinish)));
  } else {
    while (HasRoom(ItemSize.y)) Append();
    if (onFinish) onFinish();
  }
}

void LoopScrollView::Renew(const std::vector<std::any>& datas, Delegate<ItemRender&> onItemClick) {
  m_fillRoutine.stop();
  m_datas = datas;
  m_onItemClick = std::move(onItemClick);
  Measure();
  Rect& content = *GetContent();
  content.setAnchoredY(std::clamp(content.anchored().y, 0.f, std::max(content.area().w - viewHeight(), 0.f)));
  while (m_itemQueue.size() > m_datas.size()) {
    destroy(m_itemQueue.back()->object());
    m_itemQueue.pop_back();
  }
  m_nextIndex = std::min(FirstSeen(), int(m_datas.size() - m_itemQueue.size()));
  for (const Ref<ItemRender>& item : m_itemQueue) Bind(*item, m_nextIndex++);
  while (HasRoom(ItemSize.y)) Append();
}

Routine LoopScrollView::Fill(std::function<void()> onFinish) {
  co_await nextFrame();
  while (HasRoom(ItemSize.y)) {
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
    const int fitting = int(room / ItemSize.x);
    if (fitting < 1) GLog::LogError("LoopScrollView == there is no room for a column");
    Horizontal_Space = fitting > 1 ? (room - ItemSize.x * float(fitting)) / float(fitting - 1) : 0;
  }
  m_columnCount = std::max(int((room + Horizontal_Space) / std::max(pitch().x, 1.f) + 0.001f), 1);
  const float cells = rows() > 0 ? pitch().y * float(rows()) - Vertical_Space : 0;
  GetContent()->setWidth(width);
  GetContent()->setHeight(std::max(viewHeight(), TopPadding + cells + BottomPadding));
}

int LoopScrollView::FirstSeen() const {
  const float above = GetContent()->anchored().y - TopPadding;
  return std::clamp(int(above / pitch().y), 0, std::max(rows() - 1, 0)) * m_columnCount;
}

// Whether more rows are needed: the last one ends less than `margin` below the view.
bool LoopScrollView::HasRoom(float margin) const {
  if (m_nextIndex >= int(m_datas.size())) return false;
  if (int(m_itemQueue.size()) % m_columnCount != 0) return true;
  const float below = TopPadding + pitch().y * float(m_nextIndex / m_columnCount) - GetContent()->anchored().y;
  return below <= viewHeight() + margin;
}

void LoopScrollView::Append() {
  ItemRender* item = copy(*CopyItem, &GetContent()->object()).get<ItemRender>();
  if (!item) return GLog::LogError("{0} : item == null", "LoopScrollView");
  Rect& rect = *item->object().rect();
  rect.setAnchors({0, 1}, {0, 1});
  rect.setPivot({0, 1});
  item->object().setActive(true);
  item->OnClickEvent = m_onItemClick;
  item->onClickUse = m_onItemUse;
  m_itemQueue.push_back(item);
  Bind(*item, m_nextIndex++);
}

void LoopScrollView::Bind(ItemRender& item, int index) {
  item.Index = index;
  item.object().name = Utils::FormatString("item_{0}", index);
  item.object().rect()->setAnchored(vec2(LeftPadding, -TopPadding) +
                                    pitch() * vec2(index % m_columnCount, -(index / m_columnCount)));
  item.UpdateData(m_datas[size_t(index)]);
  if (bUpdateWear) item.UpdateWearUI();
}

// ---- scrolling

void LoopScrollView::Scrolled(vec2) {
  if (m_itemQueue.empty() || m_fillRoutine.running()) return;
  const int count = int(m_datas.size()), cells = int(m_itemQueue.size()), first = FirstSeen();
  // Moves rows from the top to the bottom, or the other way round, until the first row is the first visible one.
  while (m_nextIndex < count && m_nextIndex - cells < first) {
    m_itemQueue.push_back(m_itemQueue.front());
    m_itemQueue.pop_front();
    Bind(*m_itemQueue.back(), m_nextIndex++);
  }
  while (m_nextIndex > cells && m_nextIndex - cells > first) {
    m_itemQueue.push_front(m_itemQueue.back());
    m_itemQueue.pop_back();
    Bind(*m_itemQueue.front(), --m_nextIndex - cells);
  }
  while (HasRoom(0)) Append();
}

}  // namespace game
