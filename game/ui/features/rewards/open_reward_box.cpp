// Opening boxes: a box falls from above, shakes and bursts, and a piece of equipment comes out, then the next one. At
// the end, all pieces are shown together. Open it with an OpenBoxData.
#include "game/ui/features/rewards/open_reward_box.h"

#include "engine/anim/skeleton.h"
#include "game/data/equipment/equip_item.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/framework/glog.h"
#include "game/panels/ui_assistant.h"
#include "game/panels/ui_base.h"
#include "game/panels/widgets/mark.h"
#include "game/sound/sound_manager.h"
#include "game/tables/constants.h"
#include "game/ui/features/rewards/props_info.h"
#include "game/ui/features/rewards/reward_item_ctrl.h"
#include "game/ui/features/rewards/tap_to_close_ctrl.h"

namespace game {

namespace {

constexpr float FromPieceToPiece = 0.08f, AfterLast = 0.3f;  // seconds

struct Celebration {
  int quality;  // from this quality on
  int sound;
  bool isSuper;
};
// Must stay sorted by quality, because ShowOne() searches it with upper_bound. The index of an
// entry is also the index of its effect in RewardEffects, so a new entry needs a new effect in the
// layout.
constexpr Celebration celebrations[] = {{1, Const::Sound::UICommon_QualityGreen, false},
                                        {2, Const::Sound::UICommon_QualityGreen, false},
                                        {3, Const::Sound::UICommon_QualityBlue, false},
                                        {4, Const::Sound::UICommon_QualityPurple, true},
                                        {7, Const::Sound::UICommon_QualityPurple, true}};

// The animation drives the sequence: OpenNext() starts it, its event brings out a piece through
// HandleAnimEvent(), and a tap then calls Continue(), which opens the next box, shows the whole
// list or closes the panel. The skip button jumps straight to ShowAll().
class OpenRewardBoxPanel : public UIBase {
 public:
  static void describe(Fields<OpenRewardBoxPanel>& f) {
    f.also<UIBase>().need(FIELDS(OpenRewardBoxPanel, ContinueBtn, SkipBtn, m_boxAnimation, One, RewardItem,
                                 EquipNameText, QualityText, RewardEffects, SuperRewardEffect, All, RewardOne,
                                 RewardRoot));
  }

  void OnInit() override {
    ContinueBtn->OnClose = Delegate<>::to<&OpenRewardBoxPanel::Continue>(this);
    SkipBtn->onClick = Delegate<>::to<&OpenRewardBoxPanel::ShowAll>(this);
    m_boxAnimation->onEvent = Delegate<std::string>::to<&OpenRewardBoxPanel::HandleAnimEvent>(this);
  }

  void OnShow() override {
    const auto* given = Data<OpenBoxData>();
    // A copy, because PopIn() still reads the list after its waits. Without data the list is
    // empty, so the return below also protects the later use of `given`.
    rewards_ = given ? given->Rewards : std::vector<DropItemData>();
    if (rewards_.empty()) {
      GLog::LogError("OpenRewardBoxPanel has nothing to show");
      return CloseSelf();
    }
    shown_ = 0;
    m_boxAnimation->setSkin(given->BoxKind == OpenBoxKind::eLargeBox ? "Zi" : "Lan");
    All->setActive(false);
    SkipBtn->object().setActive(false);
    OpenNext();
  }

  void OnClose() override {
    // Otherwise the routine could go on adding cells after the panel has closed.
    popping_.stop();
    m_boxAnimation->clearTracks();
    EventManager::Dispatcher().PushEvent(EventType::UIMain_UpdateShowSystemUnlock);  // they wait for this panel
  }

 private:
  // Leaves shown_ alone: the piece counts as shown when the animation's event arrives. The
  // continue button stays hidden until then, so a tap can't start another box too early.
  void OpenNext() {
    One->setActive(false);
    SuperRewardEffect->setActive(false);
    UIAssistant::SetActiveAll(RewardEffects, false);
    ContinueBtn->Show(false);
    m_boxAnimation->object().setActive(true);
    m_boxAnimation->set(0, "Open", false);
    m_boxAnimation->queue(0, "Open_Idle", true);
    SoundManager::Instance().PlayUI(Const::Sound::ChapterBoxOpen);
  }

  void HandleAnimEvent(std::string name) {
    // After ShowAll(), shown_ equals the size, so a late event of the animation brings out nothing
    // more.
    if (name != "Event" || shown_ >= rewards_.size()) return;
    // Counts the piece at once, since Continue() compares the count with the size. With three
    // pieces, the third event shows rewards_[2] and leaves shown_ at 3.
    ShowOne(rewards_[shown_++]);
    SkipBtn->object().setActive(rewards_.size() > 1);
    // A single piece needs no list at the end, so the tap closes the panel. With several, even the
    // last one still leads on to the list.
    LetContinue(rewards_.size() == 1);
  }

  void ShowOne(const DropItemData& reward) {
    EquipItemData piece;
    piece.EquipId = reward.DropId;
    const int quality = piece.GetQuality();
    // Finds the first entry above the quality; the one before it applies. Quality 5 stops at the
    // entry for 7, index 4, and gets band 3. Quality 0 stops at index 0, which max() raises to 1,
    // so it gets band 0 instead of an index below zero.
    const auto next = std::ranges::upper_bound(celebrations, quality, {}, &Celebration::quality);
    const size_t band = size_t(std::max(next - std::begin(celebrations), ptrdiff_t(1))) - 1;
    for (size_t i = 0; i < RewardEffects.size(); ++i) RewardEffects[i]->setActive(i == band);
    SuperRewardEffect->setActive(celebrations[band].isSuper);
    SoundManager::Instance().PlayUI(celebrations[band].sound);
    RewardItem->SetData({reward.DropId, 1});
    EquipNameText->set(piece.GetName());
    QualityText->set(piece.GetQualityName());
    EquipNameText->colour = QualityText->colour = EquipItemDataExpand::GetQualityColor(quality);
    One->setActive(true);
  }

  void LetContinue(bool closes) {
    ContinueBtn->SetLanguage(closes ? "TapToClose" : "ClickContinue");
    ContinueBtn->Show(true);
  }

  void Continue() {
    const bool isLast = shown_ == rewards_.size();
    // The list is already open, or there was just one piece and no list is needed.
    if (isLast && (rewards_.size() == 1 || All->active())) return CloseSelf();
    isLast ? ShowAll() : OpenNext();
  }

  void ShowAll() {
    // Marks all pieces as shown, also after a skip, so that the next tap in Continue() closes the
    // panel.
    shown_ = rewards_.size();
    for (Object* before : {&m_boxAnimation->object(), &SkipBtn->object(), One.get()}) before->setActive(false);
    ContinueBtn->Show(false);
    object().get<MarkedPage>()->First = &ContinueBtn->object().child(0);  // keys go on from "Skip" to "Close"
    All->setActive(true);
    SoundManager::Instance().PlayUI(Const::Sound::UICommon_RewardShow);
    // Kept in popping_ so that OnClose() can stop it.
    popping_ = start(PopIn());
  }

  Routine PopIn() {
    // Removes the cells of an earlier opening.
    destroyChildren(*RewardRoot);
    for (const DropItemData& reward : rewards_) {
      AddContent(*RewardRoot, *RewardOne, reward).PlayScaleAnim();
      co_await realSeconds(FromPieceToPiece);
    }
    co_await realSeconds(AfterLast);
    LetContinue(true);
  }

  Ref<TapToCloseCtrl> ContinueBtn;
  Ref<ButtonCtrl> SkipBtn;
  Ref<Skeleton> m_boxAnimation;
  Ref<Object> One;  // a single piece, in front of one of the effects below
  Ref<RewardItemCtrl> RewardItem;
  Ref<Text> EquipNameText, QualityText;
  std::vector<Ref<Object>> RewardEffects;  // one for each entry of `celebrations`
  Ref<Object> SuperRewardEffect;
  Ref<Object> All;
  Ref<RewardItemCtrl> RewardOne;  // copied for each
  Ref<Object> RewardRoot;

  std::vector<DropItemData> rewards_;
  size_t shown_ = 0;  // number of pieces that have come out
  Run popping_;
};

AT_START(registerComponent<OpenRewardBoxPanel>("OpenRewardBoxPanel"));

}  // namespace
}  // namespace game
