// A text on a canvas, in the player's language.
//
// Sizes are computed from the font files at once and need no window. Setting the same text again costs nothing.
#pragma once

#include <functional>

#include "engine/text/look.h"
#include "engine/ui/controls.h"
#include "engine/ui/graphic.h"

namespace engine {

struct Font;
struct Shaped;
struct TextLine;

class Text : public Graphic, public Sized, public Label {
  struct Part final : Watcher {  // for values that change more than the picture
    Part(Text& text, void (Text::*stale)()) : text(text), stale(stale) {}
    void changed() override { (text.*stale)(); }
    Text& text;
    void (Text::*stale)();
  };
  Part words_{*this, &Text::reshape}, form_{*this, &Text::reform};

 public:
  static void describe(Fields<Text>& f);
  Text();
  ~Text() override;

  void set(std::string_view text) override;
  const std::string& get() const override { return text_; }
  void setKey(std::string_view key);  // a key or a number; languageChanged() updates the text

  bool lockFont = false;                           // false: each new text uses the font of the language
  Watched<float> size{form_, 30};                  // font size, in design units
  Watched<float> fitLeast{form_}, fitMost{form_};  // instead: uses the largest size in between that shows everything
  Watched<bool> wrap{form_, true};
  Watched<bool> rich{words_, true};
  Watched<bool> body{words_};    // running text, in the font's regular faces
  Watched<bool> counts{words_};  // a number that changes: all figures get the same width
  Watched<Anchors> align{*this, Anchors{{0, 1}, {0, 1}}};
  Watched<TextLook> look{*this};

  vec2 preferred() const;  // the width without line breaks, and the height for the current width
  vec2 preferredFor(float width) const;
  int lines() const;
  float fittedSize() const;

  Wish wish(int axis) const override;
  void draw(Brush& brush) const override;

 protected:
  void created() override;

 private:
  friend void languageChanged();
  struct Words;
  struct Lines;
  void show(std::string_view text);
  void refresh();
  void takeLanguage();
  void reshape();
  void reform();
  bool readFit(std::string_view text);
  const Words& words() const;
  const Lines& shown() const;

  Watched<std::string> text_{words_}, language_{words_};
  Watched<Asset<Font>> font_{words_};
  std::string key_;
  mutable std::unique_ptr<Words> shaped_;  // this and lines_ are computed on request
  mutable std::unique_ptr<Lines> lines_;
};

struct TextSource {
  std::function<std::string(std::string_view key)> byKey;
  std::function<Asset<Font>()> font;      // of the current language
  std::function<std::string()> language;  // "en", "zh-TW" …
};
void setTextSource(TextSource source);  // call it once, in the game
void languageChanged();                 // updates texts that have a key; the game sets the others again

}  // namespace engine
