// The night harvest: what the garden has produced while the player was away, and Wick, who defends it from grumblers.
#include "engine/anim/skeleton.h"
#include "engine/app/frame.h"
#include "game/arena/avatar_player.h"
#include "game/data/equipment/equip_manager.h"
#include "game/data/neighbours.h"
#include "game/data/player_prefs.h"
#include "game/data/rules/hang_up.h"
#include "game/data/rules/player_rules.h"
#include "game/data/server_clock.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/guide/guide_manager.h"
#include "game/features/shop/adverts.h"
#include "game/features/shop/show_rewards.h"
#include "game/framework/glog.h"
#include "game/framework/sequence_pool.h"
#include "game/localisation/language_manager.h"
#include "game/net/account.h"
#include "game/panels/show_tips.h"
#include "game/panels/ui_assistant.h"
#include "game/panels/ui_manager.h"
#include "game/panels/widgets/time_count_down_ctrl.h"
#include "game/protocol/hangup.pb.h"
#include "game/resources/local_scene_object_pool.h"
#include "game/services/analytics/harvest_events.h"
#include "game/services/analytics/sdk_analytics.h"
#include "game/tables/constants.h"
#include "game/ui/features/rewards/props_info.h"
#include "game/ui/features/rewards/reward_item_ctrl.h"

namespace game {

namespace {

using GameUtils::TimeMgr::FakeServeUTC;

// The first names the button for the tutorial, and OnClose withdraws it. The second is reported
// after a harvest and also when the panel finds nothing to collect, so an empty list completes it
// too.
constexpr const char *GuideButton = "OfflineEarningsButtonReceive", *GuideDone = "OfflineEarningsFinish";
constexpr Colour MaxTimeColor{0.667f, 0.953f, 1, 1};
constexpr int Soon = 60;  // seconds after which an empty list is updated

// A grumbler that attacks Wick. It falls when Wick's shot hits it, and drops something.
class OfflineEarningsMonsterCtrl : public Component {
 public:
  static void describe(Fields<OfflineEarningsMonsterCtrl>& f) {
    f.need(FIELDS(OfflineEarningsMonsterCtrl, Image, Shot, Find))
        .value(FIELDS(OfflineEarningsMonsterCtrl, m_moveStartIndex, m_moveEndIndex, m_deathStartIndex, m_deathEndIndex,
                      m_startTime, m_moveTime, m_moveSpeed, m_deathTime));
  }

  // The sequence is ended first; otherwise its pending calls would make the shot or the find
  // visible again. Play uses this too, so that it can be started anew at any point.
  void Hide() {
    play_.kill();
    Image->set("_Alpha", 0.f);
    Shot->object().setActive(false);
    Find->object().setActive(false);
  }

  // Times and positions follow from the layout's values. With the defaults, the grumbler starts
  // walking at 0.3 s and is hit at 0.3 + 0.8 = 1.1 s, after 0.8 * 120 = 96 units to the left. The
  // shot starts 0.14 s before that, at 0.96 s, and ends at the same x. The find appears at 1.1 s
  // and rises 130 units by 1.6 s.
  void Play() {
    constexpr float FlyTime = 0.14f, Rise = 130, RiseTime = 0.5f;
    const float hit = m_startTime + m_moveTime, end = startX_ - m_moveTime * m_moveSpeed;
    Hide();
    Image->object().rect()->setAnchoredX(startX_);
    // First and last frame are the same until Walk sets the whole range, so no walking shows
    // before it moves.
    ShowFrames(m_moveStartIndex, m_moveStartIndex, -1);
    Shot->setAnchoredX(shotX_);
    Find->setAnchored({end, findY_});
    play_ = sequence();
    // Appended steps follow one another: standing, walking, falling. The inserted ones are placed
    // by absolute time and run alongside, so the shot overlaps the end of the walk and the rising
    // find overlaps the fall.
    play_.append(propertyTo(Image, "_Alpha", m_startTime, m_startTime).ease(Ease::Linear))
        .call(Delegate<>::to<&OfflineEarningsMonsterCtrl::Walk>(this))
        .append(moveAnchoredX(Image->object().rect(), end, m_moveTime).ease(Ease::Linear))
        .call(Delegate<>::with(this,
                               [this] {
                                 ShowFrames(m_deathStartIndex, m_deathEndIndex, 1);
                                 Shot->object().setActive(false);
                                 Find->object().setActive(true);
                               }))
        .append(propertyTo(Image, "_CurrentIndex", 0, m_deathTime).ease(Ease::Linear))
        .insertCall(hit - FlyTime, Delegate<>::with(this, [this] { Shot->object().setActive(true); }))
        .insert(hit - FlyTime, moveAnchoredX(Shot, end, FlyTime).ease(Ease::Linear))
        .insert(hit, moveAnchoredY(Find, findY_ + Rise, RiseTime).ease(Ease::OutQuad))
        .call(Delegate<>::with(this, [this] { Find->object().setActive(false); }))
        .target(this);
  }

 protected:
  void created() override {
    // Read once from the layout, before Play moves anything. Reading them in Play would start each
    // round where the last one ended.
    startX_ = Image->object().rect()->anchored().x;
    shotX_ = Shot->anchored().x;
    findY_ = Find->anchored().y;
  }

 private:
  void Walk() {
    Image->set("_Alpha", 1.f);
    ShowFrames(m_moveStartIndex, m_moveEndIndex, -1);
  }

  void ShowFrames(int first, int last, float progress) {
    Image->set("_StartIndex", first);
    Image->set("_EndIndex", last);
    Image->set("_CurrentIndex", progress);
  }

  Ref<engine::Image> Image;  // its material is a sheet
  Ref<Rect> Shot, Find;
  int m_moveStartIndex = 0, m_moveEndIndex = 7, m_deathStartIndex = 8, m_deathEndIndex = 13;
  float m_startTime = 0.3f, m_moveTime = 0.8f, m_deathTime = 0.4f;  // seconds
  float m_moveSpeed = 120;
  float startX_ = 0, shotX_ = 0, findY_ = 0;  // positions in the layout
  Sequence play_;
};

// The panel asks the server for the harvest each time it opens and shows a waiting or retry view
// until Refresh can run. From then on, two timers fetch the list again, a text counts up each
// second, and Receive collects. Wick's scene runs independently of all that.
class OfflineEarningsUIPanelCtrl : public UIBase {
 public:
  static void describe(Fields<OfflineEarningsUIPanelCtrl>& f) {
    f.also<UIBase>().need(FIELDS(OfflineEarningsUIPanelCtrl, Text_Time, Text_IncomeGold, Text_IncomeExp, Text_Claim,
                                 Text_TimeDesc, Button_QuickEarnings, Button_Receive, Button_Close, Button_Mask,
                                 Button_Retry, m_netNode, m_net_loading, m_net_retry, m_offlineNode, m_quickNode,
                                 RewardRoot, NothingYet, OfflineItem, QuickEarningsRedCtrl, ReceiveRedCtrl,
                                 ReceiveTimeCtrl, ItemRefreshTimeCtrl, m_monsterCtrl, PartolDayRoot, PartolNightRoot,
                                 AvatarPlayer, StartPlaceHolder, EndPlaceHolder));
  }

  void OnInit() override {
    // ShowTime overwrites the colour when the harvest is full, so the original is kept to return
    // to.
    timeColour_ = Text_Time->colour;
    pool_ = &LocalSceneObjectPool::Create(*RewardRoot->parent());
    pool_->CreateCache<RewardItemCtrl>(OfflineItem->object());
    for (RedNodeCtrl* red : {QuickEarningsRedCtrl.get(), ReceiveRedCtrl.get()}) red->SetType(RedNodeType::eWarning);
    Button_QuickEarnings->onClick =
        Delegate<>::with(this, [] { UIManager::Instance().OpenUI(WindowID::QuickEarningsUIPanel); });
    Button_QuickEarnings->onDisable =
        Delegate<>::with(this, [] { GameUtils::Tips::Show(ETips::Tips_QuickOfflineEarningsEmpty); });
    Button_Receive->onClick = Delegate<>::to<&OfflineEarningsUIPanelCtrl::Receive>(this);
    Button_Retry->onClick = Delegate<>::to<&OfflineEarningsUIPanelCtrl::RequestHangUpInfo>(this);
    Button_Close->onClick = Button_Mask->onClick = Delegate<>::to<&UIBase::CloseSelf>(this);
  }

  void OnShow() override {
    UIManager::Instance().ShowCurrency();
    hearWhileOpen(EventType::QuickEarnings_Refresh,
                  EventDelegate::to<&OfflineEarningsUIPanelCtrl::OnQuickEarnings>(this));
    GuideManager::Instance().PointAt(GuideButton, &Button_Receive->object());
    SdkAnalytics::Track_Harvest(SdkAnalytics::Const_Show);
    RequestHangUpInfo();
    PlayPatrolScene();
  }

  void OnClose() override {
    UIManager::Instance().HideCurrency();
    GuideManager::Instance().PointAt(GuideButton, nullptr);
    patrol_.Clear();
    again_.stop();
    ItemRefreshTimeCtrl->StopTimeCountDown();
    m_monsterCtrl->Hide();
    pool_->CollectAll();
  }

  void OnLanguageChange() override {
    for (const auto& [text, item] :
         {std::pair(Text_IncomeGold, Constant::ItemGoldId), std::pair(Text_IncomeExp, Constant::ItemExpId)}) {
      text->set(say("OfflineEarningsPanel_Time_H", UIAssistant::GetOffLineEarningsString(item)));
    }
    Text_TimeDesc->set(say("OfflineEarningsPanel_TimeDesc", Constant::idle_time_max / 3600));
    ShowTime();
  }

  void OnUpdate() override {
    // Real time adds up only while the content is visible and the harvest isn't full. ShowTime
    // sets both the sum and isFull_, so a full harvest ends these updates until something else
    // calls ShowTime again.
    if (!m_offlineNode->active() || isFull_ || (sinceTime_ += now().realDt) < 1) return;
    ShowTime();
  }

 private:
  static HangUpManager& harvest() { return HangUpManager::Instance(); }
  void OnQuickEarnings(const Event&) { ShowQuick(); }

  // ---- display

  void ShowNet(bool waits, bool failed) {
    // One of three views is visible: waiting, failed, or the content. Callers pass at most one
    // true value; with two false ones the content appears.
    m_netNode->setActive(waits || failed);
    m_net_loading->setActive(waits);
    m_net_retry->setActive(failed);
    m_offlineNode->setActive(!waits && !failed);
  }

  void RequestHangUpInfo() {
    ShowNet(true, false);
    const auto came = whileOpen([this](const auto&) {
      ShowNet(false, false);
      Refresh();
      GuideManager& guide = GuideManager::Instance();
      if (harvest().Rewards.empty()) {
        guide.CompleteSpecialString(GuideDone, true);
      } else {
        guide.TriggerCustomString("OfflineEarningsUIOpen");
      }
    });
    harvest().RequestHangUpGetInfo(came, whileOpen([this](int) { ShowNet(false, true); }));
  }

  void Refresh() {
    ShowQuick();
    ShowTime();
    ShowReceive();
    // Cells go back to the pool before new ones are taken, so a repeated Refresh reuses them and
    // shows no find twice.
    pool_->Collect<RewardItemCtrl>();
    NothingYet->setActive(harvest().Rewards.empty());
    for (const DropItemData& find : harvest().GetRewardList()) {
      RewardItemCtrl& cell = *pool_->DeQueue<RewardItemCtrl>();
      cell.object().setParent(RewardRoot.get());
      cell.SetData(find);
      cell.OnClickAction = Delegate<RewardItemCtrl&>::to<&CommonPropsInfoManager::ShowReward>();
    }
    WaitForFinds();
  }

  // Finds arrive at fixed intervals after the start; gold and experience grow continuously.
  void WaitForFinds() {
    // For an interval of 600, a start at 1000 and a time of 2500, 1500 % 600 = 300 have passed and
    // 300 remain, so the countdown ends at 2800. Exactly on a boundary, the whole 600 remain. The
    // lower limits prevent a division by zero and, if the start lies ahead of the clock, a
    // negative remainder.
    const int64_t every = std::max(VornethOutside::OfflineEarn::GetOfflineItemEarningsTime(), 1), time = FakeServeUTC(),
                  next = every - std::max<int64_t>(time - harvest().StartTimestamp, 0) % every;
    ItemRefreshTimeCtrl->object().parent()->setActive(!harvest().IsFull());
    if (harvest().IsFull()) return ItemRefreshTimeCtrl->StopTimeCountDown();
    ItemRefreshTimeCtrl->ShowTimeCountDown(time + next, LookAgain());
    again_.stop();
    // An empty list is asked for again after Soon as well, without waiting for the interval. Each
    // successful answer comes back here through Refresh, so this repeats until something is found
    // or the harvest is full.
    if (harvest().Rewards.empty()) again_ = start(LookSoon());
  }
  std::function<void()> LookAgain() {
    // A failure is ignored here, unlike in RequestHangUpInfo: the finds already shown stay and no
    // retry view appears.
    return [this] { harvest().RequestHangUpGetInfo(whileOpen([this](const auto&) { Refresh(); }), {}); };
  }
  Routine LookSoon() {
    co_await realSeconds(Soon);
    LookAgain()();
  }

  void ShowTime() {
    sinceTime_ = 0;
    isFull_ = harvest().IsFull();
    ReceiveRedCtrl->SetValue(harvest().IsOverTwoHours());
    Text_Time->object().parent()->setActive(harvest().StartTimestamp != 0);  // hidden if the start is unknown
    const LanguageManager& language = LanguageManager::Instance();
    // Not below 0, in case the clock is behind the start.
    const std::chrono::seconds idle(std::max<int64_t>(FakeServeUTC() - harvest().StartTimestamp, 0));
    Text_Time->colour = isFull_ ? MaxTimeColor : timeColour_;
    Text_Time->set(isFull_ ? say("OfflineEarningsPanel_TimeTitleMax")
                           : say("OfflineEarningsPanel_TimeTitle", language.FormatTimeSpan(idle)));
  }

  void ShowQuick() {
    m_quickNode->setActive(neighbours().isUnlocked(SystemType::QuickOfflineEarns));
    QuickEarningsRedCtrl->SetValue(AdsPlatformHelper::IsReady(AdsShowType::eQuickEarnings));
    Button_QuickEarnings->SetEnable(harvest().HasQuickLeft() || harvest().CanQuickByAd());
  }

  // ---- collecting

  // After a harvest, the button is disabled while the list is empty and nothing can have been found.
  void ShowReceive() {
    const int64_t every = VornethOutside::OfflineEarn::GetOfflineItemEarningsTime(), time = FakeServeUTC();
    // atoll gives 0 for a text without a number, and then nothing waits.
    const int64_t kept = std::atoll(PlayerPrefsMgr::OfflineReceiveTime.Get().c_str());
    const int64_t until = std::min(kept, time + every);  // limited, since the clock may have been set back
    // The shortened time is stored, because time + every moves along with the clock: without this,
    // each call would push the end further away. With 600 as the interval and a stored end 7200
    // ahead, the wait becomes 600 and then runs out.
    if (until < kept) PlayerPrefsMgr::OfflineReceiveTime.Set(std::to_string(until));
    const bool waits = time < until && harvest().Rewards.empty();
    Button_Receive->SetEnable(!waits);
    Text_Claim->object().setActive(!waits);
    ReceiveTimeCtrl->object().setActive(waits);
    if (!waits) return ReceiveTimeCtrl->StopTimeCountDown();
    // The stored time is reset before ShowReceive reads it, so the button is enabled; LookAgain
    // then fetches what was found meanwhile.
    ReceiveTimeCtrl->ShowTimeCountDown(until, [this] {
      PlayerPrefsMgr::OfflineReceiveTime.Reset();
      ShowReceive();
      LookAgain()();
    });
  }

  void Receive() {
    using namespace SdkAnalytics;
    // The button can be enabled with an empty list, as ShowReceive disables it only during the
    // wait.
    if (harvest().Rewards.empty()) return;
    Track_Harvest("CLICK_NORMAL");
    const auto wait = whileOpen([this] { ShowReceive(); });
    const auto leave = whileOpen([this] { CloseSelf(); });
    // This callback isn't tied to the open panel, only wait and leave are. The tracking, the
    // stored time and the rewards are therefore handled even if the player has closed the panel
    // before the answer.
    const auto came = [wait, leave](const google::protobuf::Message& message) {
      const auto& answer = static_cast<const Proto::HangUp::HangUpReceiveResponse&>(message);
      Track_Harvest(Const_Reward, Const_Success, "", 0, &answer.commondata());
      // Stored before the answer is examined, since wait runs ShowReceive, which reads it. At 5000
      // with an interval of 600, 5600 is stored.
      PlayerPrefsMgr::OfflineReceiveTime.Set(
          std::to_string(FakeServeUTC() + VornethOutside::OfflineEarn::GetOfflineItemEarningsTime()));
      if (!answer.has_commondata()) {  // the player has received it, but the answer doesn't contain the amounts
        GLog::LogError("OfflineEarningsUIPanelCtrl == RequestHangUpReceive  response.CommonData == null");
        GameUtils::User::DoRequestUserGetInfo([] { GLog::Log("RequestUserGetInfo Success"); });
        return wait();
      }
      EventManager::Dispatcher().PushEvent(EventType::MainUIIcon_Refresh);
      GuideManager::Instance().CompleteSpecialString(GuideDone, true);
      showRewards(answer.commondata());
      leave();
    };
    // A failure is only tracked: the panel stays open with its finds, and the button can be
    // pressed again.
    harvest().RequestHangUpReceive(came,
                                   [](int code) { Track_Harvest(Const_Reward, Const_Fail, std::to_string(code)); });
  }

  // ---- the scene with Wick

  void PlayPatrolScene() {
    const std::time_t now = Utils::GetLocalTime();
    std::tm local{};
    localtime_r(&now, &local);
    // Both limits are included and only the hour counts, so day lasts from 8:00 to 20:59.
    const bool isDay = local.tm_hour >= 8 && local.tm_hour <= 20;
    PartolDayRoot->setActive(isDay);
    PartolNightRoot->setActive(!isDay);

    const int weapon = EquipManager::Instance().GetWearShowId(eWeapon);
    m_monsterCtrl->Hide();
    AvatarPlayer->SetSkin(weapon, false, false);
    AvatarPlayer->ShowWeapon(weapon);
    AvatarPlayer->PlayAnimation(0, "Move", true);
    AvatarPlayer->object().setPosition(StartPlaceHolder->position());
    patrol_.Clear();
    patrol_.Get()
        .wait(0.2f)
        .append(moveLocal(&AvatarPlayer->object(), EndPlaceHolder->position(), 1).ease(Ease::Linear))
        .call(Delegate<>::with(this,
                               [this] {
                                 Entry* shoots = AvatarPlayer->PlayAnimation(0, "Show_SanDanQiang", true);
                                 if (!shoots) return;
                                 // The animation loops, and each Start event in it restarts the
                                 // grumbler. Play hides and ends the previous round first, so an
                                 // event that comes early cuts that round short.
                                 shoots->onEvent += Delegate<std::string>::with(this, [this](const std::string& event) {
                                   if (event == "Start") m_monsterCtrl->Play();
                                 });
                               }))
        .insertCall(1.03f,
                    Delegate<>::to<&OfflineEarningsMonsterCtrl::Play>(m_monsterCtrl.get()))  // for the first shot
        .real();
  }

  Ref<Text> Text_Time, Text_IncomeGold, Text_IncomeExp, Text_Claim, Text_TimeDesc;
  Ref<ButtonCtrl> Button_QuickEarnings, Button_Receive, Button_Close, Button_Mask, Button_Retry;
  Ref<Object> m_netNode, m_net_loading, m_net_retry;  // visible until the server has answered
  Ref<Object> m_offlineNode;                          // visible after that
  Ref<Object> m_quickNode;
  Ref<Object> RewardRoot, NothingYet;
  Ref<RewardItemCtrl> OfflineItem;  // copied for each find
  Ref<RedNodeCtrl> QuickEarningsRedCtrl, ReceiveRedCtrl;
  Ref<TimeCountDownCtrl> ReceiveTimeCtrl, ItemRefreshTimeCtrl;
  Ref<OfflineEarningsMonsterCtrl> m_monsterCtrl;
  Ref<Object> PartolDayRoot, PartolNightRoot;
  Ref<game::AvatarPlayer> AvatarPlayer;
  Ref<Object> StartPlaceHolder, EndPlaceHolder;  // ends of Wick's path

  Ref<LocalSceneObjectPool> pool_;
  SequencePool patrol_;
  Run again_;
  Colour timeColour_;    // from the layout
  float sinceTime_ = 0;  // seconds since the text was updated
  bool isFull_ = false;  // nothing changes any more
};

AT_START(registerComponent<OfflineEarningsMonsterCtrl>("OfflineEarningsMonsterCtrl") &&
         registerComponent<OfflineEarningsUIPanelCtrl>("OfflineEarningsUIPanelCtrl"));

}  // namespace
}  // namespace game
