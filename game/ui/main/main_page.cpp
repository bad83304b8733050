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
void MainUIPageBase::Close() {
  Cover(true);
  OnClose();
  heard_.clear();
}

// ---- tabs

MainPageTab::MainPageTab(int index, const Object& buttonRoot, MainUIPageBase* page) : index(index), page(page) {
  const Object* button = buttonRoot.find("child/child/Button");
  const Object* child = buttonRoot.find("child");
  buttonRect = button ? button->rect() : nullptr;
  buttonAnimation = child ? child->get<Clips>() : nullptr;
  if (page) page->object().setActive(false);
}

void MainPageTab::SetShown(bool show) {
  constexpr float Chosen = 360, Other = 225;
  shown = show;
  if (page) page->object().setActive(show);
  if (buttonRect) buttonRect->setWidth(show ? Chosen : Other);
}

void MainPageTab::ShowPage() {
  if (shown) return;
  SetShown(true);
  const bool showsStrands = index == int(MainPageIndex::eTalent);
  EventManager::Dispatcher().PushEvent(EventType::CurrencyShowType, int(showsStrands));
  if (!page) return;
  page->Show();
  page->OnLanguageChange();
}

void MainPageTab::HidePage() {
  if (!shown) return;
  SetShown(false);
  if (page) page->Close();
}

void MainPageTab::PlayButtonClip(const std::string& clip, bool atEnd) {
  if (buttonAnimation) buttonAnimation->play(clip, {}, atEnd ? 1.f : 0.f);
}

void MainPageTab::OnUpdate() {
  if (shown && page) page->OnUpdate();
}
void MainPageTab::OnLanguageChange() {
  if (shown && page) page->OnLanguageChange();
}
void MainPageTab::OnTeardown() {
  if (page) page->OnDestroy();
}

}  // namespace game
