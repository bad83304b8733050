#include "game/panels/widgets/scroll_int_ctrl.h"

#include "engine/ui/canvas.h"

namespace game {

namespace {

constexpr float Resting = 50;  // the row stops when its speed changes by less than this in a frame
constexpr float Swing = 10, SwingTime = 0.2f, GotoTime = 0.5f;
const std::string View = "View";

}  // namespace

void ScrollIntView::describe(Fields<ScrollIntView>& f) {
  f.also<ScrollRectBase>()
      .maybe(FIELDS(ScrollIntView, copyItem, mScrollChild))
      .value(FIELDS(ScrollIntView, Speed, minScale, maxScale));
}

float ScrollIntView::screenWidth() { return canvasSize().x; }

void ScrollIntView::Init(int count) {
  if (!mObjPool) {
    mObjPool = &LocalSceneObjectPool::Create(object());
    mObjPool->CreateCache(View, *copyItem);
    itemWidth = copyItem->rect()->area().z;
    copyItem->setActive(false);
  }
  DeInit();
  mList.resize(size_t(count));
  content->setWidth(itemWidth * float(std::max(count - 1, 0)) + object().rect()->area().z);
  GotoInt(0, false);
}

void ScrollIntView::DeInit() {
  going_.kill();
  seq.kill();
  lastspeed.reset();
  mList.clear();
  if (mObjPool) mObjPool->CollectAll();
  mScrollChild->rect()->setAnchoredX(0);
}

void ScrollIntView::GotoInt(int index, bool playanimation) {
  if (index < 0 || index >= int(mList.size())) return;
  going_.kill();
  velocity = vec2(0);
  const float place = -itemWidth * float(index);
  if (playanimation) {
    going_ =
        sequence()
            .append(moveAnchoredX(content, place, GotoTime).onStep(Delegate<>::to<&ScrollIntView::UpdateSize>(this)))
            .call(Delegate<>::with(this, [this, index] { Settle(index); }))
            .real();
  } else {
    content->setAnchoredX(place);
    UpdateSize();
    Settle(index);
  }
}

void ScrollIntView::Settle(int index) {
  mCurrentIndex = index;
  ScrollEnd(index, viewOf(index));
}

Object& ScrollIntView::Take(int index) {
  Object& view = mObjPool->DeQueue(View);
  view.setParent(mScrollChild.get());
  Rect& rect = *view.rect();
  rect.setAnchors({0, 0.5f}, {0, 0.5f});
  rect.setPivot(vec2(0.5f));
  rect.setAnchored({object().rect()->area().z / 2 + itemWidth * float(index), 0});
  return view;
}

// Creates views for the cards near the middle, releases the others, and makes the middle card the largest.
void ScrollIntView::UpdateSize() {
  const float middle = -content->anchored().x;
  float nearest = INFINITY;
  for (int i = 0; i < int(mList.size()); ++i) {
    Ref<Object>& view = mList[size_t(i)];
    const float away = std::abs(middle - itemWidth * float(i));
    if (away > ShowWidth) {
      if (view) mObjPool->EnQueue(View, *std::exchange(view, {}));
      continue;
    }
    if (!view) {
      view = &Take(i);
      UpdateOne(i, view.get());
    }
    const float scale = maxScale - std::min(away / std::max(itemWidth, 1.f), 1.f) * (maxScale - minScale);
    if (view->scale().x != scale) view->setScale(vec3(scale));
    if (away < nearest) {
      nearest = away;
      mCurrentIndex = i;
    }
  }
  Object* current = viewOf(mCurrentIndex);
  if (current) current->setSibling(mScrollChild->childCount() - 1);
  if (!mList.empty()) UpdateSizeOf(mCurrentIndex, current);
}

// ---- input

void ScrollIntView::beginDrag(Pointer& pointer) {
  if (takesDrags()) {
    going_.kill();
    lastspeed.reset();
    OnBeginDragEvent();
  }
  ScrollRectBase::beginDrag(pointer);
}

void ScrollIntView::drag(Pointer& pointer) {
  ScrollRectBase::drag(pointer);
  if (takesDrags()) UpdateSize();
}

void ScrollIntView::endDrag(Pointer& pointer) {
  ScrollRectBase::endDrag(pointer);
  if (!takesDrags() || mList.empty()) return;
  velocity.x *= Speed;
  lastspeed = 0;
}

void ScrollIntView::click(Pointer& pointer) {
  ScrollRectBase::click(pointer);
  const float place = mScrollChild->toLocal(vec3(toUi(pointer.at), 0)).x - object().rect()->area().z / 2;
  const int index = int(std::round(place / std::max(itemWidth, 1.f)));
  if (index != mCurrentIndex) Choose(index);
}

void ScrollIntView::turnPage(int way) {
  if (!going_.running()) Choose(mCurrentIndex + way);
}

void ScrollIntView::Choose(int index) {
  if (index < 0 || index >= int(mList.size())) return;
  lastspeed.reset();
  OnBeginDragEvent();
  GotoInt(index, true);
}

void ScrollIntView::late(float dt) {
  ScrollRectBase::late(dt);
  if (!lastspeed) return;
  UpdateSize();
  const float before = std::exchange(*lastspeed, velocity.x);
  if (std::abs(velocity.x - before) < Resting) Snap();
}

// Moves the content to the card at once. The views start at their old position on the screen, and swing into place.
void ScrollIntView::Snap() {
  lastspeed.reset();
  velocity = vec2(0);
  const float place = -itemWidth * float(mCurrentIndex), shift = content->anchored().x - place;
  content->setAnchoredX(place);
  Rect* views = mScrollChild->rect();
  views->setAnchoredX(shift);
  seq.kill();
  seq = sequence()
            .append(moveAnchoredX(views, shift > 0 ? -Swing : Swing, SwingTime))
            .append(moveAnchoredX(views, 0, SwingTime))
            .real();
  Settle(mCurrentIndex);
}

}  // namespace game
