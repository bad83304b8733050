// A list all of whose cells are of one class, together with the part that they are copied from. Panels bind list and
// part themselves: that is as short, and needs no class registered for each kind of cell.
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
  Calls<int, T*> updatecallback;  // the cell stands for that item now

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
  int initDisplayCount = 40;  // as many as can be seen, and a line more
};

}  // namespace game
