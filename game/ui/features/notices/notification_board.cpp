// Tells the player why the game can't continue, or that there is a newer version. Open it with a NotificationBoardData.
#include <fmt/chrono.h>

#include "engine/app/device.h"
#include "engine/app/run.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/framework/glog.h"
#include "game/framework/numbers.h"
#include "game/localisation/language_manager.h"
#include "game/panels/ui_manager.h"
#include "game/panels/widgets/button_ctrl.h"
#include "game/ui/main/main_entry_flow.h"

namespace game {

namespace {

// Indexed directly with the kind, so the order must match the enum, and a new kind needs an entry
// here. Both kinds of update share the same texts.
constexpr std::string_view names[] = {"ServerOff", "Baned", "Update",  // part of the texts' keys, by NotificationKind
                                      "Update",    "Cheat", "LoginOnOtherDevice"};

// Returns an empty string if the text isn't a number, which Content takes as "no end known". A
// stamp of 0 gives 1970-01-01 08:00 (UTC).
std::string maintenanceEnd(const std::string& seconds) {
  int64_t stamp = 0;
  if (!GameTools::TryParseToLong(seconds, stamp)) {
    GLog::LogError("Notification_BoardCtrl_NotReceiveEndTimeMsg");
    return "";
  }
  constexpr int64_t From = 8 * 3600;  // the server's stamps count from 1970-01-01 08:00
  return fmt::format("{:%F %R} (UTC)", fmt::gmtime(From + stamp));
}

class NotificationBoardPanelCtrl : public UIBase {
 public:
  static void describe(Fields<NotificationBoardPanelCtrl>& f) {
    f.also<UIBase>().need(
        FIELDS(NotificationBoardPanelCtrl, TitleText, ContentText, ConfirmBtnText, CloseBtn, ConfirmBtn));
  }

  void OnInit() override {
    CloseBtn->onClick = Delegate<>::to<&UIBase::CloseSelf>(this);
    ConfirmBtn->onClick = Delegate<>::to<&NotificationBoardPanelCtrl::Confirm>(this);
  }
  void OnShow() override {
    if (const auto* given = Data<NotificationBoardData>()) data_ = *given;
    // Only a recommended update can be dismissed with this button; the other kinds leave just
    // ConfirmBtn.
    CloseBtn->object().setActive(data_.Kind == NotificationKind::eRecommendUpdate);
  }
  void OnLanguageChange() override {
    // Builds the keys from the kind, for example Notification_Update_Title and
    // Notification_Update_Content.
    const std::string text = "Notification_" + std::string(names[size_t(data_.Kind)]);
    TitleText->setKey(text + "_Title");
    ConfirmBtnText->setKey(IsUpdate() ? "Notification_Update_ConfirmBtn" : "Mail_Confirm_Text_Normal");
    ContentText->set(Content(text + "_Content"));
  }
  void OnClose() override { MainEntryFlow::ReleaseWaiting(EntryWaitSlot::UpdateNotice); }

 private:
  bool IsUpdate() const {
    return data_.Kind == NotificationKind::eForceUpdate || data_.Kind == NotificationKind::eRecommendUpdate;
  }

  // The meaning of Message depends on the kind: the page to open for an update, the end of the
  // maintenance for eServerOff, and an additional line for eCheat. The other kinds don't use it.
  std::string Content(const std::string& key) const {
    if (IsUpdate()) return say(key);
    if (data_.Kind == NotificationKind::eServerOff) {
      const std::string end = maintenanceEnd(data_.Message);
      // Without a known end the text stays empty, rather than showing a sentence with a gap.
      return end.empty() ? "" : say(key, end);
    }
    // Needs the account's data, since the remaining texts are given the player's id.
    const std::string text = say(key, std::to_string(VekGame::User()->AccountInfo.UserID));
    return data_.Kind == NotificationKind::eCheat ? text + "\n" + data_.Message : text;
  }

  // An update opens its page, eCheat only closes the panel, and every other kind ends the game.
  void Confirm() {
    if (IsUpdate()) return openPage(data_.Message);  // the panel stays open
    if (data_.Kind == NotificationKind::eCheat) return CloseSelf();
    quit();
  }

  Ref<Text> TitleText, ContentText, ConfirmBtnText;
  Ref<ButtonCtrl> CloseBtn, ConfirmBtn;
  NotificationBoardData data_;
};

AT_START(registerComponent<NotificationBoardPanelCtrl>("NotificationBoardPanelCtrl"));

}  // namespace
}  // namespace game
