// Current offers, shown once after each start: a pop-up for each, one after the other. A tap goes on to the next; the
// pop-up's button opens the offer and closes all of them.
#include <fmt/chrono.h>

#include "engine/anim/sequence.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/shop/login_activities.h"
#include "game/features/shop/shop_manager.h"
#include "game/panels/ui_assistant.h"
#include "game/panels/ui_base.h"
#include "game/panels/widgets/button_ctrl.h"
#include "game/resources/ui_resource_creator.h"
#include "game/ui/main/main_entry_flow.h"

namespace game {

namespace {

// The common face of all pop-ups: LoginActivityCtrl creates one from the entry's ResourcePath and
// only needs Show, so a new layout needs no change there.
class LoginActivity_ItemBase : public Component {
 public:
  virtual void Show(const LoginActivityEntry& entry) = 0;
};

// Takes seconds since 1970 and gives the day in UTC: 86400 becomes 1970.01.02.
std::string dateOf(int64_t time) {
  return fmt::format("{:%Y.%m.%d}", std::chrono::sys_seconds(std::chrono::seconds(time)));
}

// Parcels with heirlooms. Each of these offers has its own layout.
class LoginActivity_TimeLimitSEquipUpBox : public LoginActivity_ItemBase {
 public:
  static void describe(Fields<LoginActivity_TimeLimitSEquipUpBox>& f) {
    f.need(FIELDS(LoginActivity_TimeLimitSEquipUpBox, scaleAniTarget, bg, bg_2, timestampCountText, gotoBtn, maskBtn,
                  closeBtn));
  }

  void Show(const LoginActivityEntry& entry) override {
    constexpr int SecondStyleConfigId = 5;
    // The shop's current configuration picks one of two backgrounds; exactly one of them is active
    // afterwards.
    const bool isSecond = ShopManager::Instance().GetSuperEquip().configId == SecondStyleConfigId;
    bg->setActive(!isSecond);
    bg_2->setActive(isSecond);
    timestampCountText->set(dateOf(entry.StartTimestamp) + "-" + dateOf(entry.EndTimestamp));
    object().setActive(true);
    Sequence pop = sequence();
    UIAssistant::DoSequencePopupScale(pop, *scaleAniTarget, 0.5f, 1.2f).real().target(this);
  }

 protected:
  // The buttons only push events and don't know the panel that holds them. LoginActivityCtrl
  // listens while it is open and moves on or closes.
  void created() override {
    maskBtn->onClick = closeBtn->onClick =
        Delegate<>::with(this, [] { EventManager::Dispatcher().PushEvent(EventType::LoginActivityQueuePop); });
    gotoBtn->onClick = Delegate<>::with(this, [] {
      // The request to close goes out before the one to open the shop, so the remaining offers
      // don't come up over it.
      EventManager::Dispatcher().PushEvent(EventType::LoginActivityClosePop);
      EventManager::Dispatcher().PushEvent(EventType::GotoShop, "ShopTimeLimitSEquipUpBoxPanel");
    });
  }

 private:
  Ref<Rect> scaleAniTarget;
  Ref<Object> bg, bg_2;
  Ref<Text> timestampCountText;
  Ref<ButtonCtrl> gotoBtn, maskBtn, closeBtn;
};

class LoginActivityCtrl : public UIBase {
 public:
  static void describe(Fields<LoginActivityCtrl>& f) { f.also<UIBase>().need(FIELDS(LoginActivityCtrl, root)); }

  void OnShow() override {
    // Works on a copy, so next_ still fits if the manager's list changes while the pop-ups are
    // shown.
    entries_ = TimeLimitEquipBoxManager::Instance().activities;
    hearWhileOpen(EventType::LoginActivityQueuePop, EventDelegate::to<&LoginActivityCtrl::Next>(this));
    hearWhileOpen(EventType::LoginActivityClosePop, EventDelegate::to<&LoginActivityCtrl::Leave>(this));
    ShowNext();
  }
  // The entry flow waits for this slot, so it is released on closing, whether the player saw all
  // offers, left for the shop or there were none.
  void OnClose() override { MainEntryFlow::ReleaseWaiting(EntryWaitSlot::LoginActivity); }

 private:
  void Next(const Event&) { ShowNext(); }
  void Leave(const Event&) { CloseSelf(); }
  // Removes the current pop-up and shows the next, or closes the panel after the last one. With an
  // empty list, that happens directly from OnShow.
  void ShowNext() {
    destroyChildren(*root);
    if (next_ == entries_.size()) return CloseSelf();
    // next_ moves on before the pop-up is created, so an entry that can't be created is skipped
    // and never tried again. With two entries of which the first fails, next_ goes from 0 to 1,
    // the call repeats, and the second is shown with next_ at 2. The recursion thus ends at the
    // latest after the last entry.
    const LoginActivityEntry& entry = entries_[next_++];
    auto* item = UIResourceCreator::Create<LoginActivity_ItemBase>(entry.ResourcePath, root.get());
    item ? item->Show(entry) : ShowNext();
  }

  Ref<Object> root;
  std::vector<LoginActivityEntry> entries_;
  size_t next_ = 0;
};

// The second registration only runs if the first returned true, because && stops at the first
// false.
AT_START(registerComponent<LoginActivity_TimeLimitSEquipUpBox>("LoginActivity_TimeLimitSEquipUpBox") &&
         registerComponent<LoginActivityCtrl>("LoginActivityCtrl"));

}  // namespace
}  // namespace game
