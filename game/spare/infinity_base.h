// A list with cells of one class, together with their template. The game's panels bind a list and its template
// themselves instead, which is as short and needs no registered class for each type of cell.
//
//   AT_START(registerComponent<InfinityBase<MailCellCtrl>>("MailCells"));
#pragma once

#include "game/panels/widgets/infinity_scroll_group.h"

namespace game {

template <class T>
class InfinityBase : public Component {
 public:
  static void describe(Fields<InfinityBase>& f) {
    f.need("infinity", &InfinityBase::infinity)
        .need("copyItem", &InfinityBase::copyItem)
        .value("initDisplayCount", &InfinityBase::initDisplayCount);
  }
  Calls<int, T*> updatecallback;  // fills a cell for an item

  void Init(int count) { infinity->Init(initDisplayCount, count, copyItem.get()); }
  void SetItemCount(int count) { infinity->SetItemCount(count); }
  void Refresh() { infinity->RefreshAll(); }

 protected:
  void created() override {
    infinity->template RegUpdateCallback<T>(
        Delegate<int, T*>::with(this, [this](int index, T* cell) { updatecallback(index, cell); }));
  }

 private:
  Ref<InfinityScrollGroup> infinity;
  Ref<Object> copyItem;
  int initDisplayCount = 40;  // as many as are visible, plus one line
};

}  // namespace game
