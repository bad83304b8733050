/*
 * Turns a string into glyphs on the screen in three steps, of which the first two are cached.
 * words() shapes the string, measured in fractions of the font size; shown() finds the font size
 * and line breaks for the current box; draw() places the glyphs and hands them to the brush.
 * reshape() drops both cached results, reform() only the second, and they are made again on
 * request. A text with a key gets its string from the text source, again after each
 * languageChanged().
 */
#include "engine/text/text.h"

#include <algorithm>
#include <limits>

#include "engine/render/fill.h"
#include "engine/text/field.h"
#include "engine/text/shape.h"
#include "engine/text/stamp.h"

namespace engine {

namespace {

// Fractions of the size. Capitals are centred in their line, whatever the face.
constexpr float LineHeight = 1.28f, Baseline = 1, CapHeight = 0.73f;  // the baseline from the top of the line
constexpr float LightTop = 0.58f, LightBottom = 0.14f;  // above the baseline: the ends of a copy's gradient
constexpr float Unlimited = std::numeric_limits<float>::infinity();

TextSource& source() {  // used before main(), so it is created on first use
  static TextSource only;
  return only;
}

AT_START(registerComponent<Text>("text"));

float heightOf(size_t lines) { return float(lines) * LineHeight; }

Colour operator*(const Colour& a, const Colour& b) { return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a}; }

// The field value at which a glyph ends. The field's margin limits the growth.
float edgeFor(float growth) { return std::max(0.5f - growth * float(FieldSize) / (2 * FieldReach), 0.02f); }

}  // namespace

struct Text::Words {
  Marked marked;
  Voice voice;
  Shaped shaped;
  float longest;
};

struct Text::Lines {
  vec2 room;
  float size = 0;
  std::vector<TextLine> all;
};

// Defined here, where Words and Lines are complete, as the unique_ptr members need that to delete
// them.
Text::Text() = default;
Text::~Text() = default;

void Text::describe(Fields<Text>& f) {
  f.also<Graphic>()
      .value(FIELDS(Text, size, align, wrap, rich, body, counts, look))
      .value("value", &Text::text_)
      .value("key", &Text::key_)
      .set<&Text::readFit>("fit")
      .keep(&Text::fitLeast)
      .keep(&Text::fitMost)
      .keep(&Text::font_)
      .keep(&Text::language_);
}

bool Text::readFit(std::string_view text) {
  vec2 sizes;
  if (!readValue(text, sizes)) return false;
  fitLeast = sizes.x, fitMost = sizes.y;
  return true;
}

// ---- content

void Text::created() { refresh(); }

void Text::set(std::string_view text) {
  key_.clear();
  show(text);
}

void Text::setKey(std::string_view key) {
  key_ = key;
  show(source().byKey ? source().byKey(key_) : key_);
}

void Text::show(std::string_view text) {
  // An unchanged text returns before the language is taken, so refresh() takes it itself.
  if (*text_ == text) return;
  takeLanguage();
  text_ = std::string(text);
}

void Text::refresh() {
  takeLanguage();
  if (!key_.empty()) setKey(key_);
}

void Text::takeLanguage() {
  // A locked text still takes a font if it has none yet; after that it keeps both font and
  // language.
  if (lockFont && *font_) return;
  if (source().font) font_ = source().font();
  if (source().language) language_ = source().language();
}

void setTextSource(TextSource given) { source() = std::move(given); }

void languageChanged() {
  for (const Object* root : roots()) {
    for (Text* text : root->allBelow<Text>()) text->refresh();
  }
}

// ---- size

void Text::reshape() {
  // Lines refer to glyphs by index, so they must go along with the shaped text.
  shaped_.reset();
  reform();
}

void Text::reform() {
  lines_.reset();
  changed();
  relayout(object());
}

const Text::Words& Text::words() const {
  if (!shaped_) {
    shaped_ = std::make_unique<Words>();
    Words& made = *shaped_;
    if (rich) {
      made.marked = readMarkup(*text_);
    } else {
      made.marked.text = decode(*text_);
    }
    if (*font_) made.voice = voiceOf(**font_, *language_, body);
    made.shaped = shape(made.marked, made.voice, counts);
    const auto isFigure = [&](const Glyph& glyph) { return glyph.face == made.voice.figures; };
    if (std::ranges::all_of(made.shaped.glyphs, isFigure)) made.voice.large = 1;
    made.longest = longestWord(made.shaped);
  }
  return *shaped_;
}

const Text::Lines& Text::shown() const {
  const vec4 area = object().rect()->area();
  const vec2 room(area.z, area.w);
  if (lines_ && lines_->room == room) return *lines_;
  const Words& words = this->words();
  lines_ = std::make_unique<Lines>(room);
  const auto breakAt = [&](float size) {
    lines_->size = words.voice.sized(size);
    lines_->all = linesOf(words.shaped, wrap ? room.x / lines_->size : Unlimited);
  };
  const auto fits = [&] {  // a single line may be higher than its box
    // Starts with the longest word: linesOf() breaks a word that is longer than a line, and its
    // pieces alone would seem to fit.
    float width = words.longest;
    for (const TextLine& line : lines_->all) width = std::max(width, line.width);
    const size_t count = lines_->all.size();
    // The 0.01 absorbs rounding, as the room was divided by the size before.
    return width * lines_->size <= room.x + 0.01f && (count < 2 || heightOf(count) * lines_->size <= room.y);
  };
  // A fitMost above 0 replaces size. With 40 and a fitLeast of 24.5, the sizes tried are 40, 39
  // and so on to 25, then 24.5, which is kept even if the text does not fit.
  float asked = fitMost > 0 ? fitMost : size;
  breakAt(asked);
  while (fitMost > 0 && !fits() && asked > fitLeast) breakAt(asked = std::max(asked - 1, *fitLeast));
  const bool thaiName = words.shaped.phrases.size() == 1;  // a single Thai phrase looks best in lines of similar length
  // Comes after the size is settled: the number of lines stays the same, so the height still fits.
  if (wrap && (align->min.x == 0.5f || thaiName)) lines_->all = evenLinesOf(words.shaped, room.x / lines_->size);
  return *lines_;
}

vec2 Text::preferredFor(float width) const {
  // Takes the largest allowed size, not the fitted one, so the result does not depend on what
  // shown() chose for the current box.
  const float size = words().voice.sized(fitMost > 0 ? fitMost : this->size);
  const std::vector<TextLine> lines = linesOf(words().shaped, width / size);
  float widest = 0;
  for (const TextLine& line : lines) widest = std::max(widest, line.width);
  return vec2(widest, heightOf(lines.size())) * size;
}

vec2 Text::preferred() const {
  const vec2 whole = preferredFor(Unlimited);
  return wrap ? vec2(whole.x, preferredFor(object().rect()->area().z).y) : whole;
}

Wish Text::wish(int axis) const { return {0, preferred()[axis], -1}; }

int Text::lines() const { return int(shown().all.size()); }
float Text::fittedSize() const { return shown().size; }

// ---- drawing

void Text::draw(Brush& brush) const {
  const Lines& lines = shown();
  const Words& words = this->words();
  const vec4 area = object().rect()->area();
  const float size = lines.size;
  const vec2 side = align->min;

  struct Spot {
    const Stamp* stamp;
    const Picture* picture;
    vec2 at;         // of the glyph's origin
    float baseline;  // of its line
    const Colour* tint;
  };
  std::vector<Spot> spots;
  // Finds the last tint that begins at or before the glyph, so tints must be ordered by from. With
  // tints from 3 and 8, a glyph at 5 gets the first, one at 8 the second and one at 2 none.
  const auto tintAt = [&](uint32_t at) -> const Colour* {
    const auto next = std::ranges::upper_bound(words.marked.tints, at, {}, &Marked::Tint::from);
    return next == words.marked.tints.begin() || !next[-1].colour ? nullptr : &*next[-1].colour;
  };
  float widest = 0;
  for (const TextLine& line : lines.all) widest = std::max(widest, line.width * size);
  const float left = area.x + (area.z - widest) * side.x;
  // y points up, so this goes down from the top edge. In a box from 0 to 100, one line of size 20
  // is 25.6 high; with side.y 0.5, 37.2 stay free above it and the baseline is at 100 - 37.2 - 20
  // = 42.8.
  float baseline = area.y + area.w - (area.w - heightOf(lines.all.size()) * size) * (1 - side.y) - Baseline * size;
  for (const TextLine& line : lines.all) {
    // Text that runs to the left begins at the right, so left-aligned lines are aligned right within their block.
    const float share = words.shaped.leftwards && side.x == 0 ? 1 : side.x;
    vec2 pen(left + (widest - line.width * size) * share, baseline);
    for (const Glyph& glyph : placed(words.shaped, line)) {
      Spot spot{nullptr, nullptr, pen + glyph.shift * size, baseline, tintAt(glyph.at)};
      if (glyph.face) {
        spot.stamp = &stampOf(*glyph.face, glyph.index);
      } else {
        spot.picture = &words.marked.pictures[glyph.index].picture;
      }
      if (spot.picture || spot.stamp->page) spots.push_back(spot);
      pen.x += glyph.advance * size;
    }
    baseline -= LineHeight * size;
  }
  // Sorted by texture, so that each texture is drawn in one go.
  std::ranges::stable_sort(spots, {}, [](const Spot& spot) { return spot.stamp ? spot.stamp->page : nullptr; });

  static const std::vector<TextLook::Copy> plain(1);
  const auto& copies = look->copies.empty() ? plain : look->copies;
  // Each copy is drawn for the whole text before the next, so the last one, the face, is not
  // covered by copies of neighbouring glyphs.
  for (const TextLook::Copy& copy : copies) {
    const bool face = &copy == &copies.back();
    const float edge = edgeFor(words.voice.growthAt(size) / 2 + copy.grow);
    for (const Spot& spot : spots) {
      if (!spot.stamp) continue;
      const vec2 at = spot.at + copy.at * size;
      const float line = spot.baseline + copy.at.y * size;
      // Only the face takes the text's colour and tints; the other copies take just its alpha.
      const Colour own = face ? *colour : Colour{1, 1, 1, colour->a};
      // The gradient is tied to the line's baseline, not the glyph's origin, so shifted marks
      // match their letters. At size 50 with a baseline at 100 it runs from 129 down to 107.
      Ink ink{copy.top * own, copy.bottom * own, line + LightTop * size, line + LightBottom * size, edge};
      if (face && spot.tint) ink.top = ink.bottom = *spot.tint * Colour{1, 1, 1, colour->a};
      brush.take(*spot.stamp->page);
      brush.glyph(vec4(at, 0, 0) + spot.stamp->area * size, spot.stamp->on, ink);
    }
  }
  for (const Spot& spot : spots) {
    if (!spot.picture) continue;  // as high as the text size, centred on the letters
    const vec2 whole = spot.picture->size();
    // The middle of the capitals is 0.365 above the baseline, so a picture of height 1 must begin
    // 0.135 below it.
    const vec4 place(spot.at.x, spot.at.y + (CapHeight - 1) / 2 * size, size * whole.x / whole.y, size);
    fill(brush, nullptr, {.picture = *spot.picture, .area = place, .colour = {1, 1, 1, colour->a}});
  }
}

}  // namespace engine
