// A row of equal cards. One of them always stops in the middle, larger than the others. A tap moves another one there.
//
//   cards->copyItem = CardTemplate;              its width is the distance between cards
//   cards->mScrollChild = Cards;                 a child of the content, aligned with its left edge
//   cards->OnUpdateOne += …                      fills a view for a card
//   cards->Init(chapters.size());
//   cards->GotoInt(current, false);
//
// Only cards near the middle have views, which are taken from a pool.
#pragma once

#include "engine/anim/sequence.h"
#include "game/panels/widgets/scroll_rect_base.h"
#include "game/resources/local_scene_object_pool.h"

namespace game {

class ScrollIntView : public ScrollRectBase {  // everything that doesn't depend on the type of the views
 public:
  static void describe(Fields<ScrollIntView>& f);

  Ref<Object> copyItem, mScrollChild;
  float Speed = 3;  // factor for the speed after the finger is lifted
  Calls<> OnBeginDragEvent;

  void SetShowWidthScale(float screens) { showWidth_ = screenWidth() * screens; }  // maximum distance from the middle
  void SetScale(float min, float max) { minScale = min, maxScale = max; }  // for other cards; for the middle one
  void SetShowCount(int count) { showCount_ = count; }
  void Init(int count);
  void GotoInt(int index, bool playanimation);
  void DeInit();
  int CurrentIndex() const { return currentIndex_; }

  void beginDrag(Pointer& pointer) override;
  void drag(Pointer& pointer) override;
  void endDrag(Pointer& pointer) override;
  void click(Pointer& pointer) override;

 protected:
  virtual void UpdateOne(int index, Object* view) = 0;
  virtual void UpdateSizeOf(int index, Object* view) = 0;
  virtual void ScrollEnd(int index, Object* view) = 0;
  void late(float dt) override;
  void turnPage(int way) override;

 private:
  static float screenWidth();
  Object* viewOf(int index) const { return size_t(index) < list_.size() ? list_[size_t(index)].get() : nullptr; }
  Object* Take(int index);
  void Choose(int index);
  void UpdateSize();
  void Snap();
  void Settle(int index);

  std::vector<Ref<Object>> list_;  // by card; null without a view
  Ref<LocalSceneObjectPool> objPool_;
  float showWidth_ = screenWidth(), maxScale = 1.5f, minScale = 1, itemWidth_ = 0;
  int currentIndex_ = 0, showCount_ = 10;  // showCount_: number of cards that are filled at first
  std::optional<float> lastSpeed_;         // set while the row slows down after a drag
  Sequence going_, seq_;                   // movement to a card; swing after stopping
};

template <class T>
class ScrollIntCtrl : public ScrollIntView {  // T: the component of the views
 public:
  static void describe(Fields<ScrollIntCtrl>& f) { f.template also<ScrollIntView>(); }
  Calls<int, T*> OnUpdateOne, OnUpdateSize, OnScrollEnd;  // the last two are called for the middle card

 private:
  static T* of(Object* view) { return view ? view->get<T>() : nullptr; }
  void UpdateOne(int index, Object* view) override { OnUpdateOne(index, of(view)); }
  void UpdateSizeOf(int index, Object* view) override { OnUpdateSize(index, of(view)); }
  void ScrollEnd(int index, Object* view) override { OnScrollEnd(index, of(view)); }
};

}  // namespace game
