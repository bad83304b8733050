/*
 * Frames each page's own callbacks with the steps that pages share, and ties a page to its tab
 * button. Opening uncovers the page and closing covers it again and drops its subscriptions. A tab
 * remembers whether it is shown: a second show or hide does nothing, and updates and language
 * changes reach the page only in between.
 */
#include "game/ui/main/main_page.h"

#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/battles/game_mode_data.h"
#include "game/framework/game_tools.h"

namespace game {

const MainTab mainTabs[] = {{"PageShop", "MainUIBottomButtonShop", SystemType::Page_Shop},
                            {"PageEquip", "MainUIBottomButtonEquip", SystemType::Page_Equip},
                            {"PageBattle", "MainUIBottomButtonBattle", SystemType::None},
                            {"PageChallenge", "MainUIBottomButtonChallenge", SystemType::Page_Challenge},
                            {"PageTalent", "MainUIBottomButtonTalent", SystemType::Page_Talent}};

// ---- pages

void MainUIPageBase::Cover(bool covered) { GameTools::SetActiveSafe(PageMask.get(), covered); }

void MainUIPageBase::Init() {
  Cover(true);
  OnInit();
}
void MainUIPageBase::Show() {
  Cover(false);
  OnShow();
}
// OnClose still runs with the subscriptions in place. Clearing them afterwards lets OnShow add
// them anew at each opening without hearing an event twice.
void MainUIPageBase::Close() {
  Cover(true);
  OnClose();
  heard_.clear();
}

// ---- tabs

MainPageTab::MainPageTab(int index, const Object& buttonRoot, MainUIPageBase* page) : index_(index), page_(page) {
  const Object* button = buttonRoot.find("child/child/Button");
  const Object* child = buttonRoot.find("child");
  buttonRect_ = button ? button->rect() : nullptr;
  buttonAnimation_ = child ? child->get<Clips>() : nullptr;
  if (page) page->object().setActive(false);
}

// Works without a page or button too. With one of five tabs chosen, the widths add up to 360 + 4 ×
// 225 = 1260.
void MainPageTab::SetShown(bool show) {
  constexpr float Chosen = 360, Other = 225;
  shown_ = show;
  if (page_) page_->object().setActive(show);
  if (buttonRect_) buttonRect_->setWidth(show ? Chosen : Other);
}

// The page's object is active before its OnShow runs, and the texts are set last, so they also
// reach what OnShow has created.
void MainPageTab::ShowPage() {
  if (shown_) return;
  SetShown(true);
  const bool showsStrands = index_ == int(MainPageIndex::eTalent);
  EventManager::Dispatcher().PushEvent(EventType::CurrencyShowType, int(showsStrands));
  if (!page_) return;
  page_->Show();
  page_->OnLanguageChange();
}

void MainPageTab::HidePage() {
  if (!shown_) return;
  SetShown(false);
  if (page_) page_->Close();
}

void MainPageTab::PlayButtonClip(const std::string& clip, bool atEnd) {
  if (buttonAnimation_) buttonAnimation_->play(clip, {}, atEnd ? 1.f : 0.f);
}

void MainPageTab::OnUpdate() {
  if (shown_ && page_) page_->OnUpdate();
}
void MainPageTab::OnLanguageChange() {
  if (shown_ && page_) page_->OnLanguageChange();
}
void MainPageTab::OnTeardown() {
  if (page_) page_->OnDestroy();
}

}  // namespace game
