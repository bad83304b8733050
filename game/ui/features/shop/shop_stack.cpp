/*
 * Shows a changing list of sections in a scroll view and creates each one when it is first wanted.
 * Created sections stay in sections_ while hidden, and shown_ has those of the current list in
 * their order. Show and the update event both lead to Refresh, which closes everything and shows
 * the list anew; the event merely sets a flag that the next UpdateUI or ScrollTo acts on. Close
 * ends the subscriptions that Show has added, so the two belong in pairs.
 */
#include "game/ui/features/shop/shop_stack.h"

#include <ranges>

#include "engine/ui/layout.h"
#include "game/events/event_type.h"
#include "game/framework/glog.h"
#include "game/panels/ui_assistant.h"
#include "game/panels/widgets/mark.h"
#include "game/resources/ui_resource_creator.h"

namespace game {

namespace {

constexpr float Above = 400;  // distance from the upper edge to the section that was scrolled to
constexpr float FadeTime = 0.2f, FirstFade = 0.02f, FromFadeToFade = 0.12f;

AT_START(registerComponent<ShopStack>("ShopStack"));

}  // namespace

void ShopStack::Show(Items items) {
  wanted_ = items;
  // Refreshes later, since events come in groups, before some managers have their data.
  heard_.add(EventType::UIMain_UpdateShopUI, [this](auto&) { isStale_ = true; });
  // Hidden sections aren't told; they get OnShowView when they are next wanted.
  heard_.add(EventType::Purchase_InitFinish, [this](auto&) {
    for (const Ref<ShopItemCtrl>& section : shown_) section->OnPurchaseReady();
  });
  // Has to be read before Refresh, which fills the map. Later openings find the hidden sections
  // there and skip the fade.
  const bool isFirst = sections_.empty();
  Refresh();
  scroll().velocity = vec2(0);
  scroll().Goto(0, false);
  BeginOn(object());
  isSeen_ = false;
  if (!isFirst) return;
  for (size_t i = 0; i < shown_.size(); ++i) {
    Group& group = shown_[i]->object().add<Group>();
    group.alpha = 0;
    // The starts are staggered: the first section begins at 0.02 s, the second at 0.14 s, the
    // third at 0.26 s.
    fades_.Get().wait(FirstFade + FromFadeToFade * float(i)).append(fade(&group, 1, FadeTime)).real();
  }
}

void ShopStack::Refresh() {
  isStale_ = false;
  CloseSections();
  UIAssistant::SetActiveAll(std::views::values(sections_), false);
  for (const ShopPopItem* item : wanted_()) {
    // The resource name is the key, so a list that had it twice would put the same section into
    // shown_ twice.
    Ref<ShopItemCtrl>& section = sections_[item->ResourceName];
    if (!section) section = Create(*item);
    if (!section) {
      // The lookup has already made an empty entry. It must go, as ScrollTo uses what it finds
      // without a check for null.
      sections_.erase(item->ResourceName);
      continue;
    }
    section->object().setActive(true);
    section->object().setSibling(int(shown_.size()));
    shown_.push_back(section);
    section->OnShowView();
    section->OnLanguageRefresh();
  }
}

ShopItemCtrl* ShopStack::Create(const ShopPopItem& item) {
  auto* section = UIResourceCreator::Create<ShopItemCtrl>(item.ResourcePath(), &scroll().content->object());
  if (section) section->OnInit();
  return section;
}

void ShopStack::UpdateUI() {
  if (isStale_) Refresh();
  isSeen_ = true;
  for (const Ref<ShopItemCtrl>& section : shown_) section->UpdateUI();
}

void ShopStack::LanguageChange() {
  for (const Ref<ShopItemCtrl>& section : shown_) section->OnLanguageRefresh();
}

void ShopStack::Close() {
  heard_.clear();
  // Finishes fades that are still running; otherwise a section could stay half transparent, since
  // it isn't faded in again.
  fades_.Complete();
  CloseSections();
}

void ShopStack::CloseSections() {
  // Empties shown_ before the first OnCloseView runs, so a nested call can't close the same
  // sections again.
  for (const Ref<ShopItemCtrl>& section : std::exchange(shown_, {})) section->OnCloseView();
}

void ShopStack::BeginOn(Object& wanted) {
  if (auto* page = object().above<MarkedPage>()) page->First = &wanted;
}

void ShopStack::ScrollTo(const std::string& name) {
  if (isStale_) Refresh();
  const auto found = sections_.find(name);
  if (found == sections_.end() || !found->second->object().active()) return scroll().Goto(0, false);
  Rect& content = *scroll().content;
  // A section that was just shown or changed may not have its final height yet, and the positions
  // below depend on it.
  layoutNow(content);
  Object& section = found->second->object();
  const auto topOf = [&](const Rect& rect) { return content.object().toLocal(rect.corners()[1]).y; };
  const float most = std::max(content.area().w - object().rect()->area().w, 0.f);
  // A section 1000 below the top of the content gives 600; one at 300 gives -100, which becomes 0.
  // The upper limit keeps the view from going past the end. Before the first UpdateUI after Show,
  // the view jumps instead of gliding.
  scroll().Goto(std::clamp(topOf(content) - topOf(*section.rect()) - Above, 0.f, most), isSeen_);
  BeginOn(section);
}

}  // namespace game
