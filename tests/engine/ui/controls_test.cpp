/*
 * Types into one text field and presses inside and outside it, then compares the text it holds,
 * the text it shows and the changes it reports. The cases share the field, so each starts from
 * what the one before it left.
 */
#include "engine/ui/controls.h"

#include <gtest/gtest.h>

#include "engine/app/frame.h"
#include "engine/app/input.h"
#include "tests/engine/scene/pause_panel.h"
#include "tests/engine/ui/screen.h"

using namespace engine;

TEST(Inputs, TakeWhatIsTypedWhileTheyHaveTheFocus) {
  onScreen({1080, 1920}, [] {
    Object& object = create("field", &makeCanvas());
    object.add<Area>();
    example::Text& label = create("label", &object).add<example::Text>();
    Input& input = object.add<Input>();
    input.hint = "name";
    input.limit = 4;
    std::string heard;
    input.onChange = Delegate<std::string>::with({}, [&](const std::string& text) { heard += text + ","; });
    const auto press = [](vec2 at) {
      feedPointer({PointerEvent::Kind::Down, 1, at});
      feedPointer({PointerEvent::Kind::Up, 1, at});
    };
    // A backspace takes back a whole letter, not a byte: "aé\bb" leaves "ab". The limit of 4
    // counts letters too, so "éàç" adds only two of them.
    const struct {
      const char* what;
      std::function<void()> happens;
      const char *text, *shown;
    } cases[] = {
        {"not yet", [] { feedText("x"); }, "", "name"},
        {"pressed",
         [&] {
           press({540, 960});
         },
         "", "|"},
        {"typed", [] { feedText("aé\bb"); }, "ab", "ab|"},
        {"no more than it may have", [] { feedText("éàç"); }, "abéà", "abéà|"},
        {"taken back", [] { feedText("\b\b\b\b\b"); }, "", "|"},
        {"typed again", [] { feedText("z"); }, "z", "z|"},
        {"left",
         [&] {
           // The press outside ends the typing before the y arrives.
           press({5, 5}), feedText("y");
         },
         "z", "z"},
        {"set by code", [&] { input.text = "code"; }, "code", "code"},
    };
    for (const auto& c : cases) {
      c.happens();
      gameFrame();
      EXPECT_EQ(*input.text, c.text) << c.what;
      EXPECT_EQ(label.get(), c.shown) << c.what;
    }
    // Typing reports once per case that changes the text; setting it by code reports nothing.
    EXPECT_EQ(heard, "ab,abéà,,z,");
  });
}
