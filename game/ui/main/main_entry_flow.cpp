/*
 * Leads a player who enters the main screen through all that is due, one kind of pop-up after
 * another, from the story to the login offers. EntryRoutine runs the steps in order and waits
 * after each until its slot in the waiting counters is back at zero; pop() raises a slot, and
 * ReleaseWaiting lowers it when a panel closes or its request is dropped. StartFlow begins the
 * routine and StopFlow breaks it off when the player leaves for a battle. Links are followed only
 * while it isn't running, and late server answers start it again.
 */
#include "game/ui/main/main_entry_flow.h"

#include <array>

#include "engine/app/routine.h"
#include "game/data/battle_data.h"
#include "game/data/player_prefs.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/battles/battle_record.h"
#include "game/features/battles/game_mode_data.h"
#include "game/features/guide/guide_manager.h"
#include "game/features/guide/system_unlock_manager.h"
#include "game/features/mail/remote_config_loader.h"
#include "game/features/shop/login_activities.h"
#include "game/features/shop/shop_manager.h"
#include "game/features/shop/store.h"
#include "game/features/tasks/carnival_manager.h"
#include "game/localisation/language_manager.h"
#include "game/net/audience.h"
#include "game/net/network_manager.h"
#include "game/panels/show_tips.h"
#include "game/panels/ui_manager.h"
#include "game/panels/ui_screen_util.h"
#include "game/protocol/mission.pb.h"
#include "game/ui/main/app_link.h"

namespace game::MainEntryFlow {

namespace {

// Indexed by the slot's numeric value, so it has to be longer than the highest one.
std::array<int, 8> waiting{};  // for each slot: the number of pop-ups that haven't closed yet
Run flow, following;
bool hasSuggestedUpdate = false;  // in this run
bool hasLeft = false;             // the player has left for a battle and isn't back yet

// A slot to which nothing was added counts as closed, so steps without news don't hold up the
// flow.
Wait closed(EntryWaitSlot slot) {
  return until([slot] { return !IsWaiting(slot); });
}

// Queues a pop-up; closed() waits for it. Its news only counts as told when it opens, so nothing gets lost if the
// player leaves before.
void pop(EntryWaitSlot slot, WindowID window, PanelData data = {}, std::function<void(const PopRequest&)> onOpen = {}) {
  // Counted before the request is made: if that were dropped at once, ReleaseWaiting would find 0,
  // and a later increment would never be undone.
  AddWaiting(slot, 1);
  UIManager::Instance().TryOpenPopDelay(
      {.WindowId = window, .Data = std::move(data), .OnOpen = std::move(onOpen), .OnDropped = [slot] {
         // Without this, a dropped request would keep the flow waiting forever.
         ReleaseWaiting(slot);
       }});
}

void resumeBattle() {
  // The flow ends first, so that releasing the slot of this question can't lead on to the next
  // pop-up during the transition.
  StopFlow();
  UIScreenUtil::PlayBattleTransition([] {
    UIManager::Instance().ClearPopQueues();
    GameModeData::ResumeBattle();
    GameModeData::EnterBattle();
  });
}

void TryShowBattleResume() {
  const GameDataBattle& battle = *VekGame::BattleData();
  if (!battle.HasResume) return;
  if (!battle.CanResume()) return GiveUp();  // it was resumed too often
  // With no close button and a mask that doesn't close it, the player has to choose one of the two
  // buttons.
  pop(EntryWaitSlot::BattleResume, WindowID::PopListCommonUIPanel,
      PopCommonData{.Title = say("Tips_Title"),
                    .Content = say("Tips_ResumeGame"),
                    .ShowCloseButton = false,
                    .TwoButtons = true,
                    .MaskCloses = false,
                    .OnOk = resumeBattle,
                    .OnCancel = GiveUp,
                    .OnClosed = [] { ReleaseWaiting(EntryWaitSlot::BattleResume); }});
}

void celebrateLevels() {
  const UserInfoData& user = VekGame::User()->UserInfo;
  if (user.CelebratedLevel == 0) return;
  // With CelebratedLevel 4 and Level 6, this queues pop-ups for 5 and 6. The slot then stands at
  // 2, and the flow goes on when both are closed.
  for (int level = user.CelebratedLevel + 1; level <= user.Level; ++level) {
    pop(EntryWaitSlot::LevelUp, WindowID::ExpLevelUpUIPanel, level);
  }
}

void celebrateChapter() {
  MissionInfoData& progress = VekGame::User()->MissionInfo;
  if (progress.CelebratedChapter == 0 || progress.GetCurChapter() <= progress.CelebratedChapter) return;
  if (!progress.HasClearedAll()) {
    pop(EntryWaitSlot::ChapterUnlock, WindowID::ChapterUnlockUIPanel);
  } else {
    // No panel opens that could record this, so it is done at once; otherwise every later start
    // would take the chapter for news again.
    progress.SetCelebratedChapter(progress.GetCurChapter());  // there is no further chapter to show
  }
  if (!NetworkManager::IsNetConnect()) return;
  ShopManager::Instance().RequestShopGetInfo(false);     // a new chapter brings new offers
  CarnivalManager::Instance().RequestCarnivalGetInfo();  // the first week begins with the second chapter
}

void TryShowRating() {
  if (!RemoteConfigLoader::Config().IfShowRate || PlayerPrefsMgr::ScoreIsAlreadyOpen.Get()) return;
  if (storePage().empty()) return;
  if (PlayerPrefsMgr::ScoreIsOpen.Get()) pop(EntryWaitSlot::Rating, WindowID::ScoreUIPanel);
}

void showLoginActivities() {
  TimeLimitEquipBoxManager& offers = TimeLimitEquipBoxManager::Instance();
  if (offers.activities.empty() || offers.IsPopupShown) return;
  // Marked when it opens, not when it is queued, so a dropped request is made again by the next
  // flow.
  pop(EntryWaitSlot::LoginActivity, WindowID::LoginActivityPanel, {},
      [&offers](const auto&) { offers.IsPopupShown = true; });
}

bool openNotice(NotificationKind kind) {
  return UIManager::Instance().OpenUI(WindowID::NotificationBoard,
                                      NotificationBoardData{kind, RemoteConfigLoader::Config().upgradeURI});
}

// New players fight before they first see the main screen, and SelectedMission is only set there.
bool isFirstReturn() {
  const MissionInfoData& progress = VekGame::User()->MissionInfo;
  // Reads the field itself, because GetSelectedMission() would set it and the story would never be
  // told.
  const bool hasFought = progress.IsEnter || progress.CurChapter > Const::Chapter::DefaultMissionId;
  return VekGame::User()->UserInfo.IsNewUser && hasFought && progress.SelectedMission < 0;
}

Routine EntryRoutine(bool tellStory) {
  co_await nextFrame();
  // The slot is raised only if the panel did open; otherwise nobody would release it.
  if (tellStory && UIManager::Instance().OpenUI(WindowID::GameStoryPanel)) AddWaiting(EntryWaitSlot::Story, 1);
  co_await closed(EntryWaitSlot::Story);
  if (RemoteConfigLoader::IsForceUpdate() && openNotice(NotificationKind::eForceUpdate)) {
    // The flow counts as running all this time, so StartFlow doesn't begin another and no links
    // are followed.
    co_await until([] { return false; });  // this version can't continue
  }
  // The exchange sets the flag as soon as an update is suggested, even if the notice then fails to
  // open, so there is at most one attempt in a run.
  if (RemoteConfigLoader::IsSuggestUpdate() && !std::exchange(hasSuggestedUpdate, true) &&
      openNotice(NotificationKind::eRecommendUpdate)) {
    AddWaiting(EntryWaitSlot::UpdateNotice, 1);
  }
  co_await closed(EntryWaitSlot::UpdateNotice);
  TryShowBattleResume();
  co_await closed(EntryWaitSlot::BattleResume);
  // The exchange stands first so that hasLeft is cleared after a battle of any mode; only a daily
  // one brings its panel back.
  if (std::exchange(hasLeft, false) && GameModeData::Start().mode == GameMode::Daily) {
    UIManager::Instance().OpenUI(WindowID::DailyMissionPanel);
  }
  // From here on, each step looks up its news only after the previous one has closed, so it sees
  // what has changed meanwhile.
  celebrateLevels();
  co_await closed(EntryWaitSlot::LevelUp);
  celebrateChapter();
  co_await closed(EntryWaitSlot::ChapterUnlock);
  AnnounceFeatures();
  co_await closed(EntryWaitSlot::SystemUnlock);
  TryShowRating();
  co_await closed(EntryWaitSlot::Rating);
  showLoginActivities();
  co_await closed(EntryWaitSlot::LoginActivity);
  // The guide is left alone while pop-ups are still queued, so its lesson doesn't begin underneath
  // them.
  if (!UIManager::Instance().HasPopRequest(UIScene::eMain)) GuideManager::Instance().TriggerCustomString("OpenMainUI");
}

// Links can arrive at any time. They wait until the player has read all pop-ups and finished the lesson.
Routine followLinks() {
  const auto isFree = [] {
    return !AppLinkManager::GetLinkTarget().empty() && !flow.running() && !GuideManager::Instance().GetCurGuide() &&
           !UIManager::Instance().HasPopRequest(UIScene::eMain);
  };
  while (true) {
    co_await until(isFree);
    AppLinkManager::DispatchDeepLink();
  }
}

// The server's answer to a battle may arrive late, when the player is already on the main screen: shows its news there.
Routine tellLate() {
  co_await nextFrame();
  const auto ended = [] { return !flow.running(); };
  // StartFlow does nothing while a flow is running, so news that arrived during one has to wait
  // for its end.
  co_await until(ended);
  // If the main screen has been left meanwhile, the news stays untold until the next StartFlow.
  if (!UIManager::Instance().TryGetUI(WindowID::MainUIPanel)) co_return;
  EventManager::Dispatcher().PushEvent(EventType::CurrencyUpdate);
  StartFlow();
}

void onLogin(const Proto::User::UserLoginResponse&, bool) {
  GameDataUser& user = *VekGame::User();
  const bool isNews = user.UserInfo.Level > user.UserInfo.CelebratedLevel ||
                      user.MissionInfo.GetCurChapter() > user.MissionInfo.CelebratedChapter;
  if (isNews) start(tellLate());
}
AT_START(audience().loggedIn += Delegate<const Proto::User::UserLoginResponse&, bool>::to<&onLogin>());
AT_START(hear<Proto::Mission::MissionCompleteResponse>([](const auto&) { start(tellLate()); }));

}  // namespace

void StartFlow() {
  if (flow.running()) return;
  // A flow that was stopped can leave counts behind, which would block the new one.
  waiting = {};
  SystemUnlockManager::Instance().SyncUnlockStates();  // so that announcements that were cut short are repeated
  // isFirstReturn() is evaluated here, before the routine lets a frame pass: GrowthCtrl on the
  // home page calls GetSelectedMission(), after which the answer would be false.
  flow = start(EntryRoutine(isFirstReturn()));
  if (!following.running()) following = start(followLinks());
}

void StopFlow() {
  hasLeft = true;
  // Stopped before the requests are removed, so that slots released by them can't move the flow on
  // to queue more.
  flow.stop();
  following.stop();
  for (const WindowID told : {WindowID::ExpLevelUpUIPanel, WindowID::ChapterUnlockUIPanel,
                              WindowID::SystemUnlockUIPanel, WindowID::ScoreUIPanel, WindowID::LoginActivityPanel}) {
    UIManager::Instance().RemovePopRequests(UIScene::eMain, told);
  }
}

void Forget() {
  UIManager::Instance().ClearPopQueues();
  // Otherwise the next flow could take the player for one who returns from a daily battle and open
  // that panel.
  hasLeft = false;
}

void AnnounceFeatures() {
  for (const SystemType feature : SystemUnlockManager::Instance().ShowUnlocks()) {
    pop(EntryWaitSlot::SystemUnlock, WindowID::SystemUnlockUIPanel, feature);
  }
}

bool IsWaiting(EntryWaitSlot slot) { return waiting[size_t(slot)] > 0; }
void AddWaiting(EntryWaitSlot slot, int count) { waiting[size_t(slot)] += count; }
void ReleaseWaiting(EntryWaitSlot slot) {  // some of these panels are also opened elsewhere, without AddWaiting
  // Keeps the count from falling below 0: at −1, the next AddWaiting of 1 would give 0, and the
  // flow wouldn't wait for that pop-up.
  if (IsWaiting(slot)) --waiting[size_t(slot)];
}

bool CheckUnlockWithTip(SystemType unlockId) {
  // SystemType::None stands for no condition and passes. For a locked feature the tip is shown
  // here, so the caller only has to stop.
  if (unlockId == SystemType::None || neighbours().isUnlocked(unlockId)) return true;
  GameUtils::Tips::ShowTipsInfo(neighbours().lockText(unlockId));
  return false;
}

int GetMainTabIndex() { return int(GameModeData::GetReturnTab()); }

}  // namespace game::MainEntryFlow
