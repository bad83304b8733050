/*
 * Builds the pages and tabs of the main screen, keeps one of them current and changes between
 * them. Clicks, keys and events from elsewhere all end in GoToTab, which swaps the pages and moves
 * the buttons. One index is shared by the tab table, the buttons and the pages, so their order
 * must agree. Opening starts the entry flow and picks the first tab; closing stops the flow and
 * hides the current page, so that the next opening shows it afresh.
 */
#include "game/ui/main/main_ui_panel.h"

#include "engine/anim/sequence.h"
#include "engine/app/input.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/battles/game_mode_data.h"
#include "game/features/guide/guide_manager.h"
#include "game/localisation/language_manager.h"
#include "game/panels/show_tips.h"
#include "game/panels/ui_manager.h"
#include "game/panels/ui_neighbours.h"
#include "game/panels/widgets/mark.h"
#include "game/resources/ui_resource_creator.h"
#include "game/ui/main/main_entry_flow.h"

namespace game {

namespace {

constexpr int HomeTab = int(MainPageIndex::eBattle), ShopTab = int(MainPageIndex::eShop);

// Each event here has its case in OnEvent. They are heard only while the main screen is open.
constexpr int heardByTabs[] = {EventType::GotoShop,
                               EventType::UIMain_UpdateRedNode,
                               EventType::UIMain_UpdateSystemUnlock,
                               EventType::UIMain_UpdateShowSystemUnlock,
                               EventType::UIMain_JumpToIndex,
                               EventType::UIMain_DeepLinkJumpToIndex,
                               EventType::UIMain_PageUpdate_Shop};

MainUIPanel* panel() { return UIManager::Instance().TryGetUI<MainUIPanel>(WindowID::MainUIPanel); }

// Closes everything above the main screen, as the back key does, so that the player sees the page.
void uncover() {
  // The list is held by reference, so it shrinks as Back closes windows. With the main screen and
  // two windows above it, the size goes from 3 to 2 to 1, and the main screen is then last. If a
  // window refuses to close, the size equals the one before and the loop ends instead of running
  // forever. An empty list ends it before back() is called.
  UIManager& panels = UIManager::Instance();
  const std::vector<WindowID>& open = panels.OpenWindowIds();
  for (size_t before = 0; before != open.size() && open.back() != WindowID::MainUIPanel;) {
    before = open.size();
    panels.Back(true);
  }
}

AT_START(registerComponent<MainUIPanel>("MainUIPanel"));
// Other panels ask for the edges of the pages through these hooks; without a main screen they get
// a zero vector.
AT_START(
    uiNeighbours().mainTop = [] { return panel() ? panel()->GetTopPosition() : vec3(0); },
    uiNeighbours().mainBottom = [] { return panel() ? panel()->GetBottomPosition() : vec3(0); });

}  // namespace

void MainUIPanel::describe(Fields<MainUIPanel>& f) {
  f.also<UIBase>()
      .need(FIELDS(MainUIPanel, mDownCtrl, mButtonFront, m_pageParent))
      .maybe(FIELDS(MainUIPanel, TopHolder, BottomHolder));
}

void MainUIPanel::OnInit() {
  mDownCtrl->OnInit();
  for (int i = 0; i < mDownCtrl->Count(); ++i) {
    const MainTab& tab = mainTabs[i];
    Object& parent = m_pageParent->object();
    auto* page = UIResourceCreator::Create<MainUIPageBase>(tab.Layout(), &parent);
    if (page) page->Init();
    // Added even if the page could not be created, because skipping it would shift the indices of
    // the tabs after it. GetUIMainBase then returns null for this tab.
    tabs_.emplace_back(i, mDownCtrl->Item(i).object(), page);
    mDownCtrl->Item(i).Button->onClick = Delegate<>::with(this, [this, i] { OnTabClick(i); });
  }
}

void MainUIPanel::OnShow() {
  mDownCtrl->OnShow();
  for (const int event : heardByTabs) {
    hearWhileOpen(event, EventDelegate::to<&MainUIPanel::OnEvent>(this));
  }
  UpdateRedNode();
  MainEntryFlow::StartFlow();
  const int wanted = MainEntryFlow::GetMainTabIndex();
  // Falls back to the battle page if the wanted index is out of range or has no page. The old
  // index is kept, because the buttons still stand as that tab left them and need moving only if
  // the tab differs.
  const int before = std::exchange(current_, GetUIMainBase(wanted) ? wanted : HomeTab);
  tabs_[size_t(current_)].ShowPage();
  if (current_ != before) PlayButtons(before, current_, true);
  MoveFront(true);
}

void MainUIPanel::OnClose() {
  MainEntryFlow::StopFlow();
  mDownCtrl->OnClose();
  tabs_[size_t(current_)].HidePage();
}

void MainUIPanel::OnUpdate() {
  tabs_[size_t(current_)].OnUpdate();
  const bool back = keyDown(keys::PageUp) || keyDown(keys::PadLeftShoulder);
  if (back || keyDown(keys::PageDown) || keyDown(keys::PadRightShoulder)) TurnPage(back ? -1 : 1);
}

// Skips locked tabs. From tab 2 going right with 3 locked, it presses 4; if 4 is locked too, next
// becomes 5 and nothing happens. It presses the button rather than calling GoToTab, so that it
// acts like a click.
void MainUIPanel::TurnPage(int by) {
  int next = current_ + by;
  while (next >= 0 && next < mDownCtrl->Count() && mDownCtrl->GetLock(next)) next += by;
  if (next >= 0 && next < mDownCtrl->Count()) Mark::Press(*mDownCtrl->Item(next).Button);
}

bool MainUIPanel::OnBackKey() { return tabs_[size_t(current_)].Page()->OnBackKey(); }

void MainUIPanel::OnDestroy() {
  for (MainPageTab& tab : tabs_) tab.OnTeardown();
}

void MainUIPanel::OnLanguageChange() {
  for (int i = 0; i < mDownCtrl->Count(); ++i) {
    mDownCtrl->Item(i).Text_Button->set(say(mainTabs[i].label));
  }
  tabs_[size_t(current_)].OnLanguageChange();
}

void MainUIPanel::UpdateRedNode() {
  mDownCtrl->RefreshTalentRedDot();
  mDownCtrl->RefreshEquipRedDot();
  mDownCtrl->RefreshShopRedDot();
}

// ---- changing pages

void MainUIPanel::OnTabClick(int index) {
  if (mDownCtrl->GetLock(index)) {
    GameUtils::Tips::ShowTipsInfo(mainTabs[index].LockText());
  } else if (index != current_) {
    GoToTab(index);
  }
}

// Does nothing for a missing page or the current one. It doesn't look at the lock, which
// OnTabClick tests first. current_ changes before the guide and the event are told, so whoever
// asks for the current page then gets the new one. The old page closes before the new one opens.
void MainUIPanel::GoToTab(int index) {
  if (!GetUIMainBase(index) || index == current_) return;
  UpdateRedNode();
  const int before = std::exchange(current_, index);
  GuideManager::Instance().CompleteByMainDownButton(index);
  EventManager::Dispatcher().PushEvent(EventType::Guide_Trigger, int(GuideTriggerKind::MainDownButton),
                                       std::to_string(index));
  PlayButtons(before, index, false);
  tabs_[size_t(before)].HidePage();
  tabs_[size_t(index)].ShowPage();
  MoveFront(false);
}

// The old tab shrinks, the new one grows, and those in between move.
void MainUIPanel::PlayButtons(int from, int to, bool atEnd) {
  // From 1 to 3 this plays Button_RightOut1, Button_RightOutMove2 and Button_RightIn3; back from 3
  // to 1, Button_LeftOut3, Button_LeftOutMove2 and Button_LeftIn1.
  const std::string way = to < from ? "Button_Left" : "Button_Right";
  const int step = to < from ? -1 : 1;
  for (int i = from; i != to; i += step) {
    tabs_[size_t(i)].PlayButtonClip(way + (i == from ? "Out" : "OutMove") + std::to_string(i), atEnd);
  }
  tabs_[size_t(to)].PlayButtonClip(way + "In" + std::to_string(to), atEnd);
}

void MainUIPanel::MoveFront(bool atOnce) {
  constexpr float FromTabToTab = 184, SlideTime = 0.2f;
  // Measured from the battle tab in the middle: tab 0 gives (0 - 2) × 184 = -368, tab 4 gives 368.
  // A slide still under way is stopped first, or it would go on moving the background to its old
  // target.
  const float place = float(current_ - HomeTab) * FromTabToTab;
  killTweens(mButtonFront);
  if (atOnce) return mButtonFront->setAnchoredX(place);
  sequence().append(moveAnchoredX(mButtonFront, place, SlideTime)).real().target(mButtonFront);
}

// ---- events

void MainUIPanel::OnEvent(const Event& event) {
  switch (event.eventID) {
    case EventType::GotoShop:
      uncover();
      GoToTab(ShopTab);
      // Sent after the change of tab, so that the shop page is already open when it arrives.
      EventManager::Dispatcher().PushEvent(EventType::UIMain_GotoShop_Shop, event.GetString(0));
      break;
    case EventType::UIMain_UpdateRedNode:
      UpdateRedNode();
      break;
    case EventType::UIMain_UpdateSystemUnlock:
      mDownCtrl->UpdateUI();
      UpdateRedNode();  // locked tabs have none
      if (const auto* feature = event.GetValue<SystemType>(0)) mDownCtrl->PlaySystemUnlockAni(*feature, 0.2f);
      break;
    case EventType::UIMain_UpdateShowSystemUnlock:
      MainEntryFlow::AnnounceFeatures();
      break;
    case EventType::UIMain_JumpToIndex:
      if (event.GetInt(0) < 0) break;
      uncover();
      GoToTab(event.GetInt(0));
      break;
    case EventType::UIMain_DeepLinkJumpToIndex:  // the page, and a chapter or 0
      if (event.GetInt(1) > 0) VekGame::User()->MissionInfo.SetSelectedMission(event.GetInt(1));
      if (event.GetInt(0) < 0) break;
      uncover();
      // GoToTab does nothing if the battle page is already open, so a newly selected chapter needs
      // this event to appear. Coming from another tab, the page refreshes itself in OnShow.
      if (event.GetInt(0) == HomeTab && current_ == HomeTab && event.GetInt(1) > 0) {
        EventManager::Dispatcher().PushEvent(EventType::UIMainRefreshMode);
      }
      GoToTab(event.GetInt(0));
      break;
    case EventType::UIMain_PageUpdate_Shop:
      mDownCtrl->RefreshShopRedDot();
      break;
  }
}

}  // namespace game
