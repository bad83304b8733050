// Plain controls: buttons and text fields.
#pragma once

#include "engine/base/delegate.h"
#include "engine/ui/changes.h"
#include "engine/ui/pointer.h"
#include "engine/ui/rect.h"

namespace engine {

class Label {  // anything that shows a text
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

class Input : public Component, public Clicks, public Watcher {  // its text shows on the first label here or below
 public:
  using Needs = Rect;
  static void describe(Fields<Input>& f);

  Watched<std::string> text{*this}, hint{*this};  // the hint shows while the text is empty
  int limit = 0;                                  // most characters; 0: no limit
  Calls<std::string> onChange;                    // after typing
  void focus();                                   // receives typed text until something else is pressed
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
