/*
 * Applies typed characters to one text field at a time and shows the result on its label. focus()
 * makes a field the receiver, frame() takes in what was typed, and a press elsewhere or disabling
 * the field ends it.
 */
#include "engine/ui/controls.h"

#include <algorithm>

#include "engine/app/input.h"
#include "engine/ui/targets.h"

namespace engine {

namespace {

Ref<Input> typedInto;

bool begins(char byte) { return (byte & 0xC0) != 0x80; }  // the first byte of a character, in UTF-8

// The text after typing. `limit`: most characters, 0: no limit.
std::string continued(std::string text, std::string_view typed, int limit) {
  auto length = std::ranges::count_if(text, begins);
  for (const char byte : typed) {
    if (byte == '\b') {
      while (!text.empty() && !begins(text.back())) text.pop_back();
      if (!text.empty()) text.pop_back();
      length = std::max<std::ptrdiff_t>(length - 1, 0);
    } else {
      length += begins(byte);
      // Only first bytes raise the length, so a character of several bytes is added or dropped as
      // a whole.
      if (limit <= 0 || length <= limit) text += byte;
    }
  }
  return text;
}

AT_START(registerComponent<Button>("button") && registerComponent<Input>("input"));

}  // namespace

void Input::describe(Fields<Input>& f) { f.value(FIELDS(Input, text, hint, limit)); }

void Input::focus() {
  // The receiver is replaced first, so the old field sees focused() as false and shows its text
  // without the bar.
  const Ref<Input> before = std::exchange(typedInto, this);
  if (before) before->changed();
  changed();
}

void Input::leave() {
  // Disabling a field comes here too and must not take the focus from another one.
  if (!focused()) return;
  typedInto = {};
  changed();
}

bool Input::focused() const { return typedInto == Ref<Input>(const_cast<Input*>(this)); }

Input* typing() { return typedInto.get(); }

void Input::changed() {
  Label* label = object().below<Label>();
  if (label) label->set(focused() ? *text + "|" : text->empty() ? *hint : *text);
}

void Input::frame(float) {
  if (!focused()) return;
  for (const PointerEvent& event : pointerEvents()) {
    // Events other than a press stand for the field itself, so they don't end the focus; a press
    // that hits nothing does.
    const Object* pressed = event.kind == PointerEvent::Kind::Down ? hit(event.at) : &object();
    if (!pressed || pressed->above<Input>() != this) return leave();
  }
  const std::string next = continued(text, typed(), limit);
  if (text == next) return;
  text = next;
  onChange(next);
}

}  // namespace engine
