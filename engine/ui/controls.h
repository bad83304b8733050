// Plain controls: something to click and something to type into.
#pragma once

#include "engine/base/delegate.h"
#include "engine/ui/changes.h"
#include "engine/ui/pointer.h"
#include "engine/ui/rect.h"

namespace engine {

class Label {  // whatever shows a text
 public:
  virtual void set(std::string_view text) = 0;
  virtual const std::string& get() const = 0;

 protected:
  ~Label() = default;
};

class Button : public Component, public Clicks {
 public:
  using Needs = Rect;
  Calls<> onClick;
  void click(Pointer&) override { onClick(); }
};

class Input : public Component, public Clicks, public Watcher {  // shows itself on the first label here or below
 public:
  using Needs = Rect;
  static void describe(Fields<Input>& f);

  Watched<std::string> text{*this}, hint{*this};  // the hint stands there while there is no text
  int limit = 0;                                  // most characters; 0: any number
  Calls<std::string> onChange;                    // after typing
  void focus();                                   // what is typed goes here, until something else is pressed
  void leave();
  bool focused() const;

  void click(Pointer&) override { focus(); }
  void changed() override;

 protected:
  void created() override { changed(); }
  void frame(float) override;
  void disabled() override { leave(); }
};

}  // namespace engine
