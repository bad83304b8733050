/*
 * Scrolls a row of cards and brings one of them to rest in the middle. Init() sizes the content
 * and takes the first views from the pool; after that UpdateSize() decides from the content's
 * position which cards have views, how large they are and which is current. A released drag sets
 * lastSpeed_, which makes late() watch the speed until Snap() moves the row to the current card.
 * Taps and page turns go through Choose() and GotoInt() instead, and both ways end in Settle(),
 * which reports the card.
 */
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

// The template is measured at the first call only, so a later change of its width has no effect.
// The count must not be negative, as it becomes the size of the list.
void ScrollIntView::Init(int count) {
  if (!objPool_) {
    objPool_ = &LocalSceneObjectPool::Create(object());
    objPool_->CreateCache(View, *copyItem);
    itemWidth_ = copyItem->rect()->area().z;
    copyItem->setActive(false);
  }
  DeInit();
  list_.resize(size_t(count));
  // Lets the first and the last card reach the middle: 5 cards of 300 in a view of 700 make a
  // content of 1900, which can move by 4 cards.
  content->setWidth(itemWidth_ * float(std::max(count - 1, 0)) + object().rect()->area().z);
  for (int i = 0; i < std::min(count, showCount_); ++i) UpdateOne(i, Take(i));
  GotoInt(0, false);
}

void ScrollIntView::DeInit() {
  // The animations are stopped first, as their steps call UpdateSize(), which works on the list
  // cleared below.
  going_.kill();
  seq_.kill();
  lastSpeed_.reset();
  list_.clear();
  if (objPool_) objPool_->CollectAll();
  mScrollChild->rect()->setAnchoredX(0);
}

void ScrollIntView::GotoInt(int index, bool playanimation) {
  if (index < 0 || index >= int(list_.size())) return;
  going_.kill();
  velocity = vec2(0);
  // Card 2 with a width of 300 is at -600. This cancels the offset Take() gave it, so that its
  // centre is in the middle of the view.
  const float place = -itemWidth_ * float(index);
  if (playanimation) {
    // A stopped movement or drag can leave the content between two cards; the animation starts
    // exactly at the current one.
    content->setAnchoredX(-itemWidth_ * float(currentIndex_));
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
  // Set again here, because UpdateSize() changes it as cards pass the middle.
  currentIndex_ = index;
  ScrollEnd(index, viewOf(index));
}

// Places the view but doesn't fill it; callers pass the result to UpdateOne(). The pivot is in the
// centre, so the position is the card's centre and scaling keeps it there.
Object* ScrollIntView::Take(int index) {
  Object& view = objPool_->DeQueue(View);
  list_[size_t(index)] = &view;
  view.setParent(mScrollChild.get());
  Rect& rect = *view.rect();
  rect.setAnchors({0, 0.5f}, {0, 0.5f});
  rect.setPivot(vec2(0.5f));
  rect.setAnchored({object().rect()->area().z / 2 + itemWidth_ * float(index), 0});
  return &view;
}

// Creates views for the cards near the middle, releases the others, and makes the middle card the largest. While the
// row swings after it has stopped, the sizes stay.
void ScrollIntView::UpdateSize() {
  const float length = itemWidth_ * float(std::max(int(list_.size()) - 1, 0));
  const float middle = std::min(std::abs(content->anchored().x), length);
  float nearest = INFINITY;
  for (int i = 0; i < int(list_.size()); ++i) {
    Ref<Object>& view = list_[size_t(i)];
    const float away = std::abs(middle - itemWidth_ * float(i));
    if (away > showWidth_) {
      // Empties the card's entry in the same step, so the list doesn't refer to a view that is
      // back in the pool.
      if (view) objPool_->EnQueue(View, *std::exchange(view, {}));
      continue;
    }
    if (!view) UpdateOne(i, Take(i));
    // Falls evenly over one card's width: with scales of 1 and 1.5, a card of 300 that is 150 away
    // gets 1.25, and from 300 on it gets 1.
    const float scale = maxScale - std::min(away / std::max(itemWidth_, 1.f), 1.f) * (maxScale - minScale);
    if (view->scale().x != scale) view->setScale(vec3(scale));
    if (away < nearest) {
      nearest = away;
      currentIndex_ = i;
    }
  }
  Object* current = viewOf(currentIndex_);
  if (current) current->setSibling(mScrollChild->childCount() - 1);
  if (!list_.empty()) UpdateSizeOf(currentIndex_, current);
}

// ---- input

void ScrollIntView::beginDrag(Pointer& pointer) {
  if (takesDrags()) {
    going_.kill();
    // Otherwise late() could snap the row while the finger holds it.
    lastSpeed_.reset();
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
  if (!takesDrags() || list_.empty()) return;
  velocity.x *= Speed;
  // Starts the watch in late(). The first comparison is with 0, so a release slower than Resting
  // snaps at the next frame.
  lastSpeed_ = 0;
}

void ScrollIntView::click(Pointer& pointer) {
  ScrollRectBase::click(pointer);
  // The distance from the centre of card 0. In a view of 700 with cards of 300, a tap at 980 gives
  // 630, which rounds to card 2. Choose() drops results outside the row.
  const float place = mScrollChild->toLocal(vec3(toUi(pointer.at), 0)).x - object().rect()->area().z / 2;
  const int index = int(std::round(place / std::max(itemWidth_, 1.f)));
  if (index != currentIndex_) Choose(index);
}

void ScrollIntView::turnPage(int way) {
  // currentIndex_ changes during a movement, so a turn in the middle of one would count from a
  // passing card.
  if (!going_.running()) Choose(currentIndex_ + way);
}

void ScrollIntView::Choose(int index) {
  if (index < 0 || index >= int(list_.size())) return;
  // Ends the watch in late(), or Snap() could interfere with the movement that starts here.
  lastSpeed_.reset();
  OnBeginDragEvent();
  GotoInt(index, true);
}

void ScrollIntView::late(float dt) {
  ScrollRectBase::late(dt);
  if (!lastSpeed_) return;
  UpdateSize();
  const float before = std::exchange(*lastSpeed_, velocity.x);
  // A drop from 420 to 380 in one frame is 40, which is below the limit, so the row snaps.
  if (std::abs(velocity.x - before) < Resting) Snap();
}

// Moves the content to the card at once. The views start at their old position on the screen, and swing into place.
void ScrollIntView::Snap() {
  lastSpeed_.reset();
  velocity = vec2(0);
  // With card 2 due at -600 and the content at -580, shift is 20. The views move by 20 as the
  // content jumps by -20, so nothing is seen to jump; then they swing to -10 and back to 0.
  const float place = -itemWidth_ * float(currentIndex_), shift = content->anchored().x - place;
  content->setAnchoredX(place);
  Rect* views = mScrollChild->rect();
  views->setAnchoredX(shift);
  seq_.kill();
  const auto size = Delegate<>::to<&ScrollIntView::UpdateSize>(this);
  seq_ = sequence()
             .append(moveAnchoredX(views, shift > 0 ? -Swing : Swing, SwingTime).onStep(size))
             .append(moveAnchoredX(views, 0, SwingTime).onStep(size))
             .real();
  Settle(currentIndex_);
}

}  // namespace game
