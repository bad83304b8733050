// The player's mails, with their remaining time. A tap opens one.
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/mail/quorvel_mail_manager.h"
#include "game/framework/times.h"
#include "game/localisation/language_manager.h"
#include "game/panels/ui_manager.h"
#include "game/panels/widgets/button_ctrl.h"
#include "game/panels/widgets/infinity_scroll_group.h"
#include "game/resources/sprite_manager.h"

namespace game {

namespace {

// Picks the largest unit that fits and adds one to the whole units: 90000 seconds is one full day
// and a bit, so it shows 2 days; 3599 seconds shows 60 minutes. The tests must run from long to
// short, because a long time would also pass the later ones.
std::string timeLeft(const MailData& mail) {
  constexpr int64_t Minute = 60, Hour = 60 * Minute, Day = 24 * Hour, Long = 1094;  // Long: in days
  // An expired mail counts as 0 seconds left instead of a negative time, and so shows 1 minute.
  const int64_t left = std::max<int64_t>(0, mail.EndTime() - Utils::GetLocalTime());
  const auto within = [](std::string_view unit, int64_t count) { return say("Mail_RemainTime", say(unit, count)); };
  if (left / Day >= Long) return say("Mail_RemainTIme_Forever");
  if (left >= Day) return within("Time_Days", left / Day + 1);
  if (left >= Hour) return within("Time_Hours", left / Hour + 1);
  return within("Time_Mins", left / Minute + 1);
}

class MailCellCtrl : public Component {
 public:
  static void describe(Fields<MailCellCtrl>& f) {
    f.need(FIELDS(MailCellCtrl, OpacityCtrl, CellIcon, Desc, BeginTime, EndTime, ClickBtn));
  }

  void SetData(const MailData& mail) {
    constexpr size_t Date = 10;  // characters of the date, before the time
    const bool isGift = mail.mailType == QuorvelMailManager::eRewardMail;
    OpacityCtrl->alpha = mail.readed ? 0.7f : 1;
    // Joins two parts to one of four sprite names, such as ic_gift_open or ic_envelop_close.
    CellIcon->setSprite(SpriteManager::GetUICommon(std::string(isGift ? "ic_gift" : "ic_envelop") +
                                                   (mail.readed ? "_open" : "_close")));
    Desc->set(mail.mailTitleSliced);
    // A text shorter than ten characters is used as it is; substr from position 0 doesn't throw.
    BeginTime->set(mail.effectiveAt.substr(0, Date));
    EndTime->set(timeLeft(mail));
    // The handler holds its own copy of the mail, so it stays valid when Refresh replaces mails_.
    // The next SetData on this cell replaces the handler too.
    ClickBtn->onClick =
        Delegate<>::with(this, [mail] { UIManager::Instance().OpenUI(WindowID::MailContentPanel, mail); });
  }

 private:
  Ref<Group> OpacityCtrl;
  Ref<Image> CellIcon;
  Ref<Text> Desc, BeginTime, EndTime;
  Ref<ButtonCtrl> ClickBtn;
};

class MailPanelCtrl : public UIBase {
 public:
  static void describe(Fields<MailPanelCtrl>& f) {
    f.also<UIBase>().need(FIELDS(MailPanelCtrl, List, CellTemplate, NoMailWarning, CloseBtn, UnDrawMask));
  }

  void OnInit() override {
    CloseBtn->onClick = UnDrawMask->onClick = Delegate<>::to<&UIBase::CloseSelf>(this);
    // The list asks for a cell's content by index, without a range check here. The item count
    // given to the list must therefore match the size of mails_.
    List->RegUpdateCallback<MailCellCtrl>(Delegate<int, MailCellCtrl*>::with(
        this, [this](int index, MailCellCtrl* cell) { cell->SetData(mails_[size_t(index)]); }));
  }
  void OnShow() override {
    constexpr int Seen = 12;  // mails visible on the tallest screen, plus one row
    mails_ = QuorvelMailManager::Instance().mailList;
    List->Init(Seen, int(mails_.size()), CellTemplate.get());
    // A normalized position of 1 is the top of the list.
    List->object().above<Scroll>()->setNormalizedY(1);
    hearWhileOpen(EventType::MainMail_Update, EventDelegate::to<&MailPanelCtrl::OnChange>(this));
  }
  void OnLanguageChange() override { Refresh(); }
  // Mails may have been read while the panel was open, so the icons of the main screen are told to
  // update.
  void OnClose() override { EventManager::Dispatcher().PushEvent(EventType::MainUIIcon_Refresh); }

 private:
  void OnChange(const Event&) { Refresh(); }
  // The order matters: first the new mails, then their count, then the redraw, which reads mails_
  // through the callback from OnInit.
  void Refresh() {
    mails_ = QuorvelMailManager::Instance().mailList;
    List->SetItemCount(int(mails_.size()));
    List->RefreshAll();
    NoMailWarning->setActive(mails_.empty());
  }

  Ref<InfinityScrollGroup> List;
  Ref<Object> CellTemplate, NoMailWarning;
  Ref<ButtonCtrl> CloseBtn, UnDrawMask;
  // A copy of the manager's list, so the indices of the cells keep their meaning until the next
  // Refresh.
  std::vector<MailData> mails_;
};

AT_START(registerComponent<MailCellCtrl>("MailCellCtrl") && registerComponent<MailPanelCtrl>("MailPanelCtrl"));

}  // namespace
}  // namespace game
