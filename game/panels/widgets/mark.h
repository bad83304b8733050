// Controls menus with keys or a gamepad. A golden frame marks the button to press, and moves from button to button.
//
// The mark appears when the player uses keys or a gamepad, and disappears when they use the mouse or a finger. It
// presses buttons with ordinary touches, so panels don't need to know about it, and the tutorial's locks apply.
//
// The mark remembers its position on each page until the page closes. It starts on the page's most important target,
// never on the tabs and counters around it, though keys can move it there. The opposite arrow undoes a step.
//
// One press too many must never change or cost anything:
// - If the marked button disappears, the mark goes on only if the page names the next one (MarkedPage), or if another
//   button takes the place, such as "Skip" after "Start", if it was in a menu that has closed, or if only "Close" is
//   left on the page. Otherwise it hides until the player presses an arrow key.
// - It hides on what costs diamonds or is OnPurpose, unless the player has just moved it there. If a page's main action
//   is such a button, the mark starts on "Close", and the first arrow key jumps to the main action. The opposite one
//   then leads to the next button that way, not always back.
// - A press right after another page has come to the front doesn't count, since it was meant for the page before. On a
//   button that costs sparks, this time is longer.
#pragma once

#include "engine/ui/canvas.h"
#include "engine/ui/targets.h"
#include "game/framework/singleton.h"

namespace game {

// For layouts: this part of a panel behaves like a panel of its own. For pages behind tabs, speech bubbles and lessons.
class MarkedPage : public Component {
 public:
  static void describe(Fields<MarkedPage>& f) { f.maybe(FIELDS(MarkedPage, First)); }
  // Where the mark starts. If this is a list, it starts on the first row. Otherwise it waits until the target is there,
  // and scrolls to it. If this changes while the mark is there, the mark follows. Null: on the main action, as on
  // panels.
  Ref<Object> First;
};

// For layouts: here one press too many would change or give away something, though it costs no diamonds. Code can
// disable it while that isn't so.
class OnPurpose : public Component {
 public:
  static void describe(Fields<OnPurpose>&) {}
};

class Mark : public SingleClass<Mark> {  // updated before panels, so that they don't receive the keys that it uses
 public:
  void OnUpdate(float) override;
  void LateUpdate(float) override;

  static void Press(Component& button);  // does nothing if a touch wouldn't reach the button

 private:
  struct Place {
    void MoveTo(const Target& target);  // remembers its position

    Ref<Object> page;
    Ref<Object> wanted;      // the page's `First` at that time
    bool follows = false;    // the mark is on it, and goes on to the next one
    Ref<Component> what;     // if it is gone, the mark hides
    Ref<Component> avoided;  // the main action, if it costs something and the mark has started on "Close" instead
    vec4 area{0};            // the last position of `what` …
    vec2 scrolled{0};        // … and of the content of its list
    vec2 step{0}, moved{0};  // the last step: its direction, and the way from the middle of one button to the other
    double reached = 0;      // when `what` could last be pressed
    bool isFirst = true;     // the player hasn't moved or pressed the mark yet
    bool waits = false;      // for the target on which the page wants to start, or for `what`, if something covers it
    bool pays = false;       // the player has moved the mark to something that costs diamonds or is OnPurpose
  };

  vec2 Step();
  std::optional<Target> Find();
  Place& PlaceOn(Object& page);
  void Go(const std::optional<Target>& marked, vec2 way);
  void PressOrLift(const Target* target);
  void RaiseBadges(const Target* target);

  std::vector<Place> places_;  // for open pages; the most recently used is last
  Ref<Object> front_;          // the page that the player sees …
  double frontSince_ = 0;      // … since this moment
  bool isSeen_ = false;
  Ref<Rect> frame_;
  std::vector<Ref<Canvas>> badges_;  // of the marked button; in front of the frame
  vec2 way_{0};                      // the held direction, along an axis
  double nextStep_ = 0;              // when the held direction counts again
  int key_ = 0;                      // the key that holds a touch down …
  vec2 pressed_{0};                  // … at this position
};

}  // namespace game
