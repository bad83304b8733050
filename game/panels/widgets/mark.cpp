#include "game/panels/widgets/mark.h"

#include <algorithm>
#include <ranges>

#include "engine/app/frame.h"
#include "engine/app/input.h"
#include "engine/ui/atlas.h"
#include "engine/ui/canvas.h"
#include "engine/ui/controls.h"
#include "engine/ui/graphic.h"
#include "engine/ui/scroll.h"
#include "game/panels/gold_text_ctrl.h"
#include "game/panels/ui_base.h"
#include "game/panels/ui_manager.h"
#include "game/panels/widgets/button_ctrl.h"
#include "game/panels/widgets/drop_down_list_ctrl.h"
#include "game/panels/widgets/joy.h"
#include "game/panels/widgets/red_node_ctrl.h"
#include "game/resources/sprite_manager.h"
#include "game/resources/ui_resource_creator.h"

namespace game {

namespace {

constexpr int Order = 650;  // of the frame's canvas: above tips

AT_START(registerComponent<MarkedPage>("MarkedPage") && registerComponent<OnPurpose>("OnPurpose"));

void touch(PointerEvent::Kind kind, vec2 at, float turned = 0) { feedPointer({kind, PressedByKey, at, turned}); }

vec2 alongAxis(vec2 way) {
  if (way == vec2(0)) return way;
  return std::abs(way.x) > std::abs(way.y) ? vec2(std::copysign(1, way.x), 0) : vec2(0, std::copysign(1, way.y));
}

// The page that contains the component: it opens and closes as a unit. Null for the tabs and counters around all pages.
Object* pageOf(const Component& what) {
  for (Object* at = &what.object(); at; at = at->parent()) {
    if (at->get<MarkedPage>()) return at;
    const UIBase* panel = at->get<UIBase>();
    if (!panel) continue;
    return panel->WindowId() == WindowID::MainUIPanel || panel->WindowId() == WindowID::Currency ? nullptr : at;
  }
  return nullptr;
}

// How recently the component's panel was opened; −1 for permanent displays, some of which are above newer panels.
int newnessOf(const Component& what) {
  const std::vector<WindowID>& open = UIManager::Instance().OpenWindowIds();
  const UIBase* panel = what.object().above<UIBase>();
  const auto found = panel ? std::ranges::find(open, panel->WindowId()) : open.end();
  return found == open.end() ? -1 : int(found - open.begin());
}

Object* newestPageOf(const std::vector<Target>& all) {
  Object* page = nullptr;
  int newest = -2;
  for (const Target& one : all) {  // sorted from bottom to top
    Object* const its = pageOf(*one.what);
    if (const int newness = its ? newnessOf(*one.what) : newest - 1; newness >= newest) newest = newness, page = its;
  }
  return page;
}

Object* wantedOn(const Object* page) {
  const MarkedPage* part = page ? page->get<MarkedPage>() : nullptr;
  return part && part->First && part->First->active() ? part->First.get() : nullptr;
}

bool isIn(const Object* inner, const Object* outer) {
  while (inner && inner != outer) inner = inner->parent();
  return inner;
}

vec2 middle(vec4 area) { return vec2(area.x + area.z, area.y + area.w) / 2.f; }
vec2 upperLeft(vec4 area) { return {area.x, area.w}; }
vec2 middleOfScreen() { return toUi(screenSize()) / 2.f; }

vec2 scrolledOf(const Component& what) {  // the position of its list's content
  const Scroll* list = what.object().above<Scroll>();
  return list && list->content ? vec2(list->content->corners()[1]) : vec2(0);
}

bool isLeaving(const Target& one) {  // such as counters that make room for a panel, but no row at the end of a list
  const float height = toScreen(middle(one.area)).y;
  return one.touch && !one.what->object().above<Scroll>() && (height < 0 || height > screenSize().y);
}

std::vector<Target> offeredOn(const Object* page, std::vector<Target> all) {
  std::erase_if(all, [&](const Target& one) { return pageOf(*one.what) != page || isLeaving(one); });
  return all;
}

const Target* nearestTo(vec2 place, const std::vector<Target>& all, vec2 (*placeOf)(vec4 area) = middle) {
  const auto distance = [&](const Target& one) { return glm::distance(placeOf(one.area), place); };
  const auto nearest = std::ranges::min_element(all, {}, distance);
  return nearest == all.end() ? nullptr : &*nearest;
}

// Whether the button shows this icon, and it is accepted. The icon may lie on the button without being part of it.
bool shows(const Target& button, const char* icon, bool (*accepts)(const Object& icon)) {
  const Picture picture = SpriteManager::GetUICommon(icon);
  const auto isOnIt = [&](const Image* image) {
    if (image->picture() != picture || !accepts(image->object())) return false;
    const auto corners = image->object().rect()->corners();
    const vec3 at = (corners[0] + corners[2]) / 2.f;
    const vec4 area = button.area;
    return at.x > area.x && at.x < area.z && at.y > area.y && at.y < area.w;
  };
  const Object& object = button.what->object();
  const Object& around = object.parent() ? *object.parent() : object;
  return std::ranges::any_of(around.allBelow<Image>(false), isOnIt);
}

bool costsDiamonds(const Target& button) {
  const auto isPrice = [](const Object& icon) { return icon.above<GoldTextCtrl>() != nullptr; };  // not a gift
  return shows(button, "Currency_Diamond", isPrice);
}
bool costsSparks(const Target& button) {
  return shows(button, "Currency_Power", [](const Object&) { return true; });
}

bool isCostly(const Target& button) {
  const OnPurpose* part = button.what->object().above<OnPurpose>();
  return (part && part->isEnabled()) || costsDiamonds(button);
}

// The button that closes the page, unless that would give something away.
const Target* closeOf(const std::vector<Target>& all) {
  Picture cross;
  engine::readValue("uicommon/Button_Close", cross);
  const auto closes = [&](const Target& one) {
    const Image* image = one.what->object().get<Image>();
    return one.touch && image && image->picture() == cross && !isCostly(one);
  };
  const auto found = std::ranges::find_if(all, closes);
  return found == all.end() ? nullptr : &*found;
}

void preferFree(std::vector<Target>& all) {  // nobody should spend diamonds with one key too many
  if (std::ranges::any_of(all, std::not_fn(isCostly))) std::erase_if(all, isCostly);
}

// The target that a player is most likely to press first: the main action, then a reward, then what costs diamonds.
// Then comes a full-screen target with a text that asks for a tap, then the target closest to the middle. What is
// switched off comes last.
const Target* firstOf(const std::vector<Target>& all) {
  constexpr std::string_view frames[] = {"mainui/Start", "uicommon/UICommon_Button_Yellow",
                                         "uicommon/UICommon_Button_Green", "uicommon/UICommon_Button_Green_Small"};
  std::vector<Picture> main(std::size(frames));
  for (size_t i = 0; i < main.size(); ++i) engine::readValue(frames[i], main[i]);
  const auto distance = [&](const Target& one) {
    const Object& object = one.what->object();
    if (const ButtonCtrl* button = object.get<ButtonCtrl>(); button && !button->IsEnable()) return INFINITY;
    const Image* frame = object.get<Image>();
    const auto found = frame ? std::ranges::find(main, frame->picture()) : main.end();
    if (found != main.end()) return float(found - main.begin()) - (isCostly(one) ? 10.f : 20.f);
    if (object.rect()->area().w >= canvasSize().y) return 0.f;
    return 1 + glm::distance(middle(one.area), middleOfScreen());
  };
  const Target* best = nullptr;
  for (const Target& one : all) {
    if (one.touch && (!best || distance(one) < distance(*best) - 0.5f)) best = &one;
  }
  return best;
}

}  // namespace

void Mark::Place::MoveTo(const Target& target) {
  area = target.area;
  scrolled = scrolledOf(*target.what);
}

void Mark::OnUpdate(float) {
  std::erase_if(places_, [](const Place& one) { return !one.page || !one.page->active(); });
  const vec2 way = Step();
  const bool wasSeen = std::exchange(isSeen_, lastUsed() != Device::Pointer && !steersByKeys());
  if (!isSeen_) nextStep_ = INFINITY;  // a direction that was already held when the panel opened doesn't count
  Input* field = typing();
  for (const int key : {keys::Enter, keys::Back, keys::PadA, keys::PadB}) {
    if (field && keyDown(key)) field->leave(), takeKey(key);
  }
  const std::optional<Target> target = isSeen_ && !field ? Find() : std::nullopt;
  if (!wasSeen) frontSince_ = 0;                        // the player has been looking at the page for a while
  PressOrLift(target && wasSeen ? &*target : nullptr);  // the first key press only shows the mark
  if (wasSeen && isSeen_ && !field && way != vec2(0)) Go(target, way);
}

// The direction to move in this frame. A held direction repeats after a pause.
vec2 Mark::Step() {
  constexpr double First = 0.4, Next = 0.13;  // seconds
  const vec2 way = alongAxis(pressedWay());
  const bool isNew = way != std::exchange(way_, way);
  if (way == vec2(0) || (!isNew && now().realTime < nextStep_)) return vec2(0);
  nextStep_ = now().realTime + (isNew ? First : Next);
  return way;
}

std::optional<Target> Mark::Find() {
  constexpr int Often = 15;       // in frames: the main action may appear late, and a closing page may stay touchable
  constexpr float Jump = 150;     // a cell that moves this far within its list has been reused for another row
  constexpr double Moment = 0.5;  // seconds
  const auto marked = [](Place& place) {
    const std::optional<Target> target = place.what ? targetOf(*place.what) : std::nullopt;
    const bool isInList = target && target->what->object().above<Scroll>();
    const vec2 scrolled = isInList ? scrolledOf(*place.what) - place.scrolled : vec2(0);
    if (isInList && glm::distance(middle(target->area), middle(place.area) + scrolled) > Jump) {
      place.what = nullptr;
      return std::optional<Target>();
    }
    if (target) place.MoveTo(*target), place.reached = now().realTime, place.waits = false;
    if (target && !target->touch) bring(*target);
    return target && !place.pays && isCostly(*target) ? std::nullopt : target;
  };
  if (now().frame % Often != 0 && !places_.empty()) {
    if (const auto target = marked(places_.back())) return target;
  }
  const std::vector<Target> all = targets();
  if (all.empty()) return {};
  Object* const page = newestPageOf(all);
  std::vector<Target> offered = offeredOn(page, all);
  Place& place = PlaceOn(page ? *page : all.back().what->object());
  Object* const wanted = wantedOn(page);
  const bool isNew = wanted && std::exchange(place.wanted, wanted).get() != wanted;
  if (isNew && (place.follows || !place.what || !place.what->object().active())) place.isFirst = true;
  if (place.isFirst) {
    const bool isList = wanted && wanted->get<Scroll>();
    // On a list it is the first row in sight. Any other target may be out of sight: then its list scrolls to it.
    const auto isWanted = [&](const Target& one) {
      return (one.touch || !isList) && isIn(&one.what->object(), wanted);
    };
    std::vector<Target> inside = all;  // includes other pages, since a lesson may point at them
    std::erase_if(inside, std::not_fn(isWanted));
    preferFree(inside);
    place.waits = wanted && inside.empty() && !isList;
    const Target* first = nullptr;
    if (!place.waits) {
      first = inside.empty() ? firstOf(offered) : nearestTo(wanted->rect()->corners()[1], inside, upperLeft);
      const Target* const close = first && isCostly(*first) ? closeOf(offered) : nullptr;
      place.avoided = close ? first->what : nullptr;
      if (close) first = close;
    }
    place.follows = first && isIn(&first->what->object(), wanted);
    place.pays = false;
    place.step = vec2(0);
    if (first && first->what != place.what) bring(*first);
    if (first) place.MoveTo(*first);
    place.what = first ? first->what : nullptr;
    return marked(place);
  }
  if (const auto target = marked(place)) return target;
  const auto* menu = place.what ? place.what->object().above<DropDownListCtrl>() : nullptr;
  if (menu && !menu->IsOpen() && place.what != &menu->Header()) {
    if (const auto header = targetOf(menu->Header())) {
      place.what = header->what;
      place.MoveTo(*header);
      return header;
    }
  }
  const bool isActive = place.what && place.what->isEnabled() && place.what->object().active();
  const bool isCovered = isActive && !targetOf(*place.what);
  place.waits = isCovered && now().realTime < place.reached + Moment;
  if (place.waits) return Target{place.what, place.area, {}};
  const bool isDone = offered.size() == 1 && closeOf(offered);  // such as the post after the last letter
  std::erase_if(offered, [at = middle(place.area), isDone](const Target& one) {
    const bool isThere = at.x >= one.area.x && at.x <= one.area.z && at.y >= one.area.y && at.y <= one.area.w;
    return !isDone && (!one.touch || !isThere);
  });
  const auto likeness = [&](const Target& one) { return glm::distance(one.area, place.area); };
  const auto next = std::ranges::min_element(offered, {}, likeness);
  if (next == offered.end() || isCostly(*next)) return {};
  if (!place.what) {  // otherwise only until the old one is back
    place.what = next->what;
    place.MoveTo(*next);
    place.pays = false;
  }
  return *next;
}

Mark::Place& Mark::PlaceOn(Object& page) {
  const auto known = std::ranges::find(places_, &page, [](const Place& one) { return one.page.get(); });
  const bool isOther = !places_.empty() && places_.back().page.get() != &page;
  if (isOther) places_.back().pays = false;  // after an opened parcel, one press too many would buy the next one
  if (std::exchange(front_, &page).get() != &page) frontSince_ = now().realTime;
  if (known == places_.end()) return places_.emplace_back(Place{.page = &page});
  std::rotate(known, known + 1, places_.end());
  return places_.back();
}

void Mark::Go(const std::optional<Target>& marked, vec2 way) {
  if (!places_.empty() && places_.back().waits) return;  // the stick may still be held from the battle
  const Object* shown = hit(screenSize() / 2.f);
  const Scroll* pages = shown ? shown->above<Scroll>() : nullptr;
  if (way.x != 0 && pages && !pages->vertical) {  // such as chapters, which have no buttons
    return touch(PointerEvent::Kind::Wheel, screenSize() / 2.f, -way.x);
  }
  const std::vector<Target> all = targets();
  const Object* const page = newestPageOf(all);
  const std::vector<Target> offered = offeredOn(page, all);
  const Target from = marked.value_or(Target{.area = vec4(middleOfScreen(), middleOfScreen())});
  const bool returns = !marked && !places_.empty() && !offered.empty();  // near the place where it was
  const Target* next = returns ? nearestTo(middle(places_.back().area), offered) : nullptr;
  const bool isOnPanel = marked && page && page->get<UIBase>() && pageOf(*marked->what) == page;
  if (isOnPanel) next = nextTarget(offered, from, way);  // before the counters above it
  if (!next) next = nextTarget(all, from, way);
  if (marked && way == -places_.back().step) {
    constexpr float Same = 10;
    const vec2 before = middle(from.area) - places_.back().moved;  // a list may have scrolled since then
    const Target* const there = nearestTo(before, all);
    if (there && glm::distance(middle(there->area), before) < Same) next = there;
  }
  if (marked) {
    const auto avoided = std::ranges::find(offered, places_.back().avoided, &Target::what);
    const bool isThatWay = avoided != offered.end() && glm::dot(middle(avoided->area) - middle(from.area), way) > 0;
    if (isThatWay) next = &*avoided;
  }
  if (!next) return touch(PointerEvent::Kind::Wheel, from.touch.value_or(screenSize() / 2.f), way.y);  // scrolls on
  Place& place = places_.back();
  const bool isStep = marked && next->what != place.avoided;  // otherwise something may lie in between
  place.step = isStep ? way : vec2(0);
  place.moved = middle(next->area) - middle(from.area);
  place.what = next->what;
  place.avoided = nullptr;
  place.MoveTo(*next);
  place.isFirst = false;
  place.follows = isIn(&next->what->object(), place.wanted.get());
  place.pays = isCostly(*next);
  bring(*next);
}

void Mark::PressOrLift(const Target* target) {
  // In seconds. Until then, the press was still meant for the page before. Players who close several pop-ups don't know
  // which one is the last, so they get more time before a press begins a battle.
  constexpr double TooSoon = 0.35, TooSoonForBattles = 1;
  if (key_ != 0 && !keyHeld(key_)) {
    touch(PointerEvent::Kind::Up, pressed_);
    key_ = 0;
  }
  for (const int key : {keys::Enter, keys::Space, keys::PadA}) {
    if (!target || !target->touch || key_ != 0 || !keyDown(key)) continue;
    takeKey(key);
    const bool startsBattle = places_.back().isFirst && costsSparks(*target);
    if (now().realTime < frontSince_ + (startsBattle ? TooSoonForBattles : TooSoon)) continue;
    key_ = key;
    pressed_ = *target->touch;
    places_.back().isFirst = false;
    touch(PointerEvent::Kind::Down, pressed_);
  }
}

void Mark::Press(Component& button) {
  const std::optional<Target> target = targetOf(button);
  if (!target || !target->touch) return;
  touch(PointerEvent::Kind::Down, *target->touch);
  touch(PointerEvent::Kind::Up, *target->touch);
}

// Otherwise the frame would cut the badge on the button's edge in two.
void Mark::RaiseBadges(const Target* target) {
  std::vector<Ref<Canvas>> raised;
  const auto isSmall = [&](const Object& part) {  // not much larger than the button
    return part.rect() && part.rect()->area().z <= 1.5f * (target->area.z - target->area.x);
  };
  const Object* around = target ? target->what->object().parent() : nullptr;
  while (around && around->parent() && isSmall(*around)) around = around->parent();
  for (RedNodeOneCtrl* badge : around ? around->allBelow<RedNodeOneCtrl>(false) : std::vector<RedNodeOneCtrl*>()) {
    constexpr float Reach = 30;  // beyond the button's edge
    const auto corners = badge->object().rect()->corners();
    const vec2 at = (corners[0] + corners[2]) / 2.f;
    const vec2 nearest = glm::clamp(at, vec2(target->area), vec2(target->area.z, target->area.w));
    if (glm::distance(at, nearest) > Reach) continue;
    Canvas* canvas = badge->object().get<Canvas>();
    raised.emplace_back(canvas ? canvas : &badge->object().add<Canvas>());
  }
  for (const Ref<Canvas>& badge : badges_) {
    if (badge && std::ranges::find(raised, badge) == raised.end()) badge->ownOrder = false;
  }
  for (const Ref<Canvas>& badge : raised) {
    badge->layer = frame_->object().above<Canvas>()->layer;
    badge->order = Order + 1;
    badge->ownOrder = true;
  }
  badges_ = std::move(raised);
}

void Mark::LateUpdate(float) {
  constexpr float RimWidth = 18;
  const bool isSeen = isSeen_ && !typing() && !steersByKeys();  // a panel above a battle may just have closed
  const std::optional<Target> target = isSeen ? Find() : std::nullopt;
  if (!frame_) {
    if (!target) return;
    Canvas* canvas = UIResourceCreator::CreateCanvas();
    canvas->object().name = "Mark";
    canvas->order = Order;
    frame_ = UIResourceCreator::Instantiate("UI/Common/Mark", &canvas->object())->rect();
  }
  const vec4 visible = target ? visibleArea(*target) : vec4(0);
  frame_->object().setActive(visible.x < visible.z && visible.y < visible.w);
  RaiseBadges(frame_->object().activeSelf() ? &*target : nullptr);
  if (!frame_->object().activeSelf()) return;
  const vec2 edge(RimWidth / 2), most = toUi(screenSize()) - edge;
  const auto inside = [&](float x, float y) { return glm::clamp(vec2(x, y), edge, most); };
  const vec4 seen(inside(visible.x, visible.y), inside(visible.z, visible.w));
  const vec4 area = seen / frame_->object().parent()->worldScale().x;  // the UI is scaled on tablets
  frame_->setAnchored({(area.x + area.z) / 2, (area.y + area.w) / 2});
  frame_->setSizeDelta(vec2(area.z - area.x, area.w - area.y) + RimWidth);
}

}  // namespace game
