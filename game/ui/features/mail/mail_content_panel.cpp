// A mail; open it with its MailData. Opening marks it as read. A button collects its rewards.
//
// It shows a copy, so the player can finish reading even if the mail is removed from the list.
#include "game/features/mail/quorvel_mail_manager.h"
#include "game/features/shop/show_rewards.h"
#include "game/framework/numbers.h"
#include "game/framework/saturate.h"
#include "game/panels/ui_manager.h"
#include "game/protocol/common.pb.h"
#include "game/resources/sprite_manager.h"
#include "game/ui/features/rewards/props_info.h"
#include "game/ui/features/rewards/reward_item_ctrl.h"

namespace game {

namespace {

class MailContentPanelCtrl : public UIBase {
 public:
  static void describe(Fields<MailContentPanelCtrl>& f) {
    f.also<UIBase>().need(FIELDS(MailContentPanelCtrl, TitleText, ContentText, ConfirmBtnText, ConfirmBtn, CloseBtn,
                                 Button_Mask, RewardOne, RewardRoot));
  }

  void OnInit() override {
    CloseBtn->onClick = Button_Mask->onClick = Delegate<>::to<&UIBase::CloseSelf>(this);
    ConfirmBtn->onClick = Delegate<>::to<&MailContentPanelCtrl::Confirm>(this);
  }

  void OnShow() override {
    if (const auto* given = Data<MailData>()) mail_ = *given;
    RewardRoot->setActive(IsGift() && mail_.IfHaveReward());
    ConfirmBtn->object().get<Image>()->setSprite(
        SpriteManager::GetUICommon(IsGift() ? "UICommon_Button_Green" : "UICommon_Button_Yellow"));
    destroyChildren(*RewardRoot);
    for (const MailReward& reward : mail_.rewards) Add(reward);
    TitleText->set(mail_.mailTitleSliced);
    ContentText->set(mail_.mailContent);
    QuorvelMailManager::Instance().MarkRead(mail_.mailId);
  }
  void OnLanguageChange() override {
    ConfirmBtnText->setKey(IsGift() ? "Mail_Confirm_Text_Rewards" : "Mail_Confirm_Text_Normal");
  }

 private:
  bool IsGift() const { return mail_.mailType == QuorvelMailManager::eRewardMail; }

  void Add(const MailReward& reward) {
    int id = 0;
    if (GameTools::TryParseToInt(reward.id, id))
      AddContent(*RewardRoot, *RewardOne, {id, saturated<int>(reward.count)});
  }

  void Confirm() {
    const bool isGift = IsGift();
    CloseSelf();
    if (!isGift) return;
    const auto came = [id = mail_.mailId](const Proto::Common::CommonData& changes) {
      auto* again = UIManager::Instance().TryGetUI<MailContentPanelCtrl>(WindowID::MailContentPanel);
      if (again && again->mail_.mailId == id) again->CloseSelf();  // after a slow answer it may be open again
      showRewards(changes);
    };
    QuorvelMailManager::Instance().CallReceiveReward(mail_.mailId, came, {});
  }

  Ref<Text> TitleText, ContentText, ConfirmBtnText;
  Ref<ButtonCtrl> ConfirmBtn, CloseBtn, Button_Mask;
  Ref<Object> RewardRoot;
  Ref<RewardItemCtrl> RewardOne;  // copied for each reward
  MailData mail_;
};

AT_START(registerComponent<MailContentPanelCtrl>("MailContentPanelCtrl"));

}  // namespace
}  // namespace game
