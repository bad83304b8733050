// A row of equal cards of which one always comes to rest in the middle, larger than the others. A tap brings another
// one there.
//
//   cards->copyItem = CardTemplate;              its width is the distance from card to card
//   cards->mScrollChild = Cards;                 below the content, whose left edge it shares
//   cards->OnUpdateOne += …                      a view shows another card now: fill it
//   cards->Init(chapters.size());
//   cards->GotoInt(current, false);
//
// Only cards near the middle have views. They come from a pool and go back to it.
#pragma once

#include "engine/anim/sequence.h"
#include "game/panels/widgets/scroll_rect_base.h"
#include "game/resources/local_scene_object_pool.h"

namespace game {

class ScrollIntView : public ScrollRectBase {  // all of it that doesn't depend on the class of the views
 public:
  static void describe(Fields<ScrollIntView>& f);

  Ref<Object> copyItem, mScrollChild;
  float Speed = 3;  // by how much faster the row goes on than the finger
  Calls<> OnBeginDragEvent;

  void SetShowWidthScale(float screens) { ShowWidth = screenWidth() * screens; }  // how far from the middle views are
  void SetScale(float min, float max) { minScale = min, maxScale = max; }  // of cards beside the middle one; of that
  void Init(int count);
  void GotoInt(int index, bool playanimation);
  void DeInit();
  int CurrentIndex() const { return mCurrentIndex; }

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
  Object* viewOf(int index) const { return size_t(index) < mList.size() ? mList[size_t(index)].get() : nullptr; }
  Object& Take(int index);
  void Choose(int index);
  void UpdateSize();
  void Snap();
  void Settle(int index);

  std::vector<Ref<Object>> mList;  // the views by card; none for those far away
  Ref<LocalSceneObjectPool> mObjPool;
  float ShowWidth = screenWidth(), maxScale = 1.5f, minScale = 1, itemWidth = 0;
  int mCurrentIndex = 0;
  std::optional<float> lastspeed;  // while it runs out after a drag
  Sequence going, seq;             // to a card; the swing after coming to rest
};

template <class T>
class ScrollIntCtrl : public ScrollIntView {  // T: the component of a view
 public:
  static void describe(Fields<ScrollIntCtrl>& f) { f.template also<ScrollIntView>(); }
  Calls<int, T*> OnUpdateOne, OnUpdateSize, OnScrollEnd;  // the latter two tell of the card in the middle

 private:
  static T* of(Object* view) { return view ? view->get<T>() : nullptr; }
  void UpdateOne(int index, Object* view) override { OnUpdateOne(index, of(view)); }
  void UpdateSizeOf(int index, Object* view) override { OnUpdateSize(index, of(view)); }
  void ScrollEnd(int index, Object* view) override { OnScrollEnd(index, of(view)); }
};

}  // namespace game
