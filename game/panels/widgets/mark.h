// Menus by keys and gamepad: a golden frame stands on what is pressed next and goes from button to button.
//
// It appears when the player uses keys or a gamepad, and leaves when he uses the mouse or a thumb. What it presses gets
// a touch like any other, so panels know nothing of it, and the tutorial's locks hold.
//
// Each page has a place of its own for it, forgotten as the page closes. It begins on what the page offers first, never
// on the tabs and counters around, though keys lead there.
#pragma once

#include "engine/ui/targets.h"
#include "game/framework/singleton.h"

namespace game {

// For layouts: that node opens like a panel, though it is only a part of one. A page behind a tab, a bubble, a lesson.
class MarkedPage : public Component {
 public:
  static void describe(Fields<MarkedPage>& f) { f.maybe(FIELDS(MarkedPage, First)); }
  // Where the mark begins: in a list on its first row, else as soon as it can be pressed. The mark follows when this
  // changes while it stands there. None: on the main action, as on panels.
  Ref<Object> First;
};

class Mark : public SingleClass<Mark> {  // ticked before panels, which don't hear of keys that it takes
 public:
  void OnUpdate(float) override;
  void LateUpdate(float) override;

  static void Press(Component& button);  // if a touch would reach it

 private:
  struct Place {
    Ref<Object> page;
    Ref<Object> wanted;  // by the page, when the mark came there
    Ref<Component> what;
    vec4 area{0};         // where that was last
    bool isFirst = true;  // the player has neither moved nor pressed it yet
    bool waits = false;   // for what the page wants to begin on
  };

  vec2 Step();
  std::optional<Target> Find();
  Place& PlaceOn(Object& page);
  void Go(const Target& from, vec2 way);
  void PressOrLift(const Target* target);

  std::vector<Place> m_places;  // on open pages, the one that is used last
  bool m_isSeen = false;
  Ref<Rect> m_frame;
  vec2 m_way{0};          // that is held, along an axis
  double m_nextStep = 0;  // when it counts again
  int m_key = 0;          // that holds something down …
  vec2 m_pressed{0};      // … there
};

}  // namespace game
