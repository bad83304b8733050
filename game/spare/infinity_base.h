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
    f.need("infinity", &InfinityBase::infinity_)
        .need("copyItem", &InfinityBase::copyItem_)
        .value("initDisplayCount", &InfinityBase::initDisplayCount_);
  }
  Calls<int, T*> updatecallback;  // fills a cell for an item

  void Init(int count) { infinity_->Init(initDisplayCount_, count, copyItem_.get()); }
  void SetItemCount(int count) { infinity_->SetItemCount(count); }
  void Refresh() { infinity_->RefreshAll(); }

 protected:
  void created() override {
    infinity_->template RegUpdateCallback<T>(
        Delegate<int, T*>::with(this, [this](int index, T* cell) { updatecallback(index, cell); }));
  }

 private:
  Ref<InfinityScrollGroup> infinity_;
  Ref<Object> copyItem_;
  int initDisplayCount_ = 40;  // as many as are visible, plus one line
};

}  // namespace game
