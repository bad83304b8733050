/*
 * Turns marked text into glyphs and fills lines with them. shape() gives each UTF-16 unit a
 * direction, a script and a face, has HarfBuzz shape the runs of equal units, and groups the
 * glyphs into words at ICU's line breaks. The glyphs stay in reading order, so linesOf() and
 * evenLinesOf() can fill lines for another width without shaping again. Only placed() puts the
 * glyphs of a finished line into their order from left to right.
 */
#include "engine/text/shape.h"

#include <hb.h>
#include <unicode/ubidi.h>
#include <unicode/ubrk.h>
#include <unicode/uchar.h>
#include <unicode/uloc.h>
#include <unicode/utf16.h>

#include <algorithm>

namespace engine {

namespace {

constexpr float FigureWidth = 0.56f;  // where all figures have the same width

struct Unit {  // properties of each position in the text; runs with equal ones are shaped together
  const Face* face = nullptr;
  hb_script_t script = HB_SCRIPT_COMMON;
  uint8_t level = 0;
  bool figure = false;
  bool operator==(const Unit&) const = default;
};

// A surrogate pair is passed on as one character of length 2, so callers set both of its units
// alike.
template <class F>
void eachCharacter(std::u16string_view text, size_t from, size_t to, F&& call) {  // call(place, length, character)
  for (size_t at = from; at < to;) {
    size_t next = at;
    char32_t character = 0;
    U16_NEXT(text.data(), next, to, character);
    call(at, next - at, character);
    at = next;
  }
}

// Returns the index after the run that begins at "from", which must be a valid index. Each element
// is compared with the first of the run.
template <class T, class Same>
size_t endOfRun(const std::vector<T>& all, size_t from, Same same) {
  size_t end = from + 1;
  while (end < all.size() && same(all[from], all[end])) ++end;
  return end;
}

// ---- directions

bool setLevels(const std::u16string& text, const std::string& language, std::vector<Unit>& units) {
  const std::unique_ptr<UBiDi, decltype(&ubidi_close)> bidi(ubidi_open(), &ubidi_close);
  UErrorCode error = U_ZERO_ERROR;
  const auto look = [&](UBiDiLevel whole) {
    ubidi_setPara(bidi.get(), text.data(), int32_t(text.size()), whole, nullptr, &error);
  };
  // The first pass takes the direction from the first letter that has one, and also shows whether
  // anything runs to the left. A purely Latin text therefore stays left to right even in Arabic.
  look(UBIDI_DEFAULT_LTR);
  // Otherwise an Arabic sentence that begins with a Latin name would run to the right.
  if (uloc_isRightToLeft(language.c_str()) && ubidi_getDirection(bidi.get()) != UBIDI_LTR) look(UBIDI_RTL);
  const UBiDiLevel* levels = ubidi_getLevels(bidi.get(), &error);
  // If ICU fails there are no levels, and the units keep 0, left to right.
  for (size_t i = 0; levels && i < text.size(); ++i) units[i].level = levels[i];
  return ubidi_getParaLevel(bidi.get()) & 1;
}

// ---- figures

constexpr std::u16string_view Digits = u"0123456789";

// "+15%", "18.4K" and "06:42" use one face, and keep their order within a text that runs to the left.
void findFigures(std::u16string_view text, std::vector<Unit>& units) {
  const auto is = [&](size_t at, std::u16string_view any) {
    return at < text.size() && any.find(text[at]) != any.npos;
  };
  for (size_t at = 0; at < text.size();) {
    // In "+15%" the sign is at 0 and first is 1. The loop position stays on the sign, so that it
    // joins the figure.
    const size_t first = at + is(at, u"+-");
    if (!is(first, Digits)) {
      ++at;
      continue;
    }
    // In "3, then" this stops after the comma, at 2, and the loop below goes back to 1. It can't
    // go back past the digit at first.
    size_t end = std::min(text.find_first_not_of(u"0123456789.,:/", first), text.size());
    while (!is(end - 1, Digits)) --end;  // drops punctuation after the number
    // The K of "18.4K" belongs to the number, but that of "5Kg" doesn't, because a letter follows.
    const bool thousands = is(end, u"KM") && !(end + 1 < text.size() && u_isalpha(text[end + 1]));
    if (is(end, u"%") || thousands) ++end;
    // In a text that runs to the left, the sign or "%" can have another level than the digits,
    // which would split the number into several runs. All of it takes the level of its first
    // digit.
    const uint8_t level = units[first].level;
    for (; at < end; ++at) units[at].figure = true, units[at].level = level;
  }
}

// ---- faces

bool isLetter(char32_t c) { return !u_isUWhiteSpace(UChar32(c)) && u_isgraph(UChar32(c)); }

hb_script_t scriptOf(char32_t c) { return hb_unicode_script(hb_unicode_funcs_get_default(), c); }
bool isShared(hb_script_t script) {
  return script == HB_SCRIPT_COMMON || script == HB_SCRIPT_INHERITED || script == HB_SCRIPT_UNKNOWN;
}

// Signs take the script of the letters before them; at the beginning of the text, that of the letters after them.
void setScripts(std::u16string_view text, std::vector<Unit>& units) {
  hb_script_t last = HB_SCRIPT_COMMON;
  eachCharacter(text, 0, text.size(), [&](size_t at, size_t length, char32_t c) {
    const hb_script_t own = scriptOf(c);
    if (!isShared(own)) {
      // In "(abc)" the bracket is COMMON until "a" is reached, which makes it Latin. This happens
      // once, since last never returns to COMMON; a text of signs alone stays COMMON.
      if (last == HB_SCRIPT_COMMON) std::for_each_n(units.begin(), at, [&](Unit& unit) { unit.script = own; });
      last = own;
    }
    std::for_each_n(units.begin() + ptrdiff_t(at), length, [&](Unit& unit) { unit.script = last; });
  });
}

// All letters of a script use the same face, so that a word never mixes faces. Only signs that it lacks come from
// others.
void setFaces(std::u16string_view text, const Voice& voice, std::vector<Unit>& units) {
  // Figures are runs of their own, although they take the script of the letters before them, so
  // that they can have their own face.
  const auto sameScript = [](const Unit& a, const Unit& b) { return a.script == b.script && a.figure == b.figure; };
  for (size_t from = 0, to = 0; from < units.size(); from = to) {
    to = endOfRun(units, from, sameScript);
    const auto speaks = [&](const Face* face) {
      bool all = true;
      // Shared characters are no reason to refuse a face, so a run of digits or signs alone gets
      // the first one.
      eachCharacter(text, from, to, [&](size_t, size_t, char32_t c) { all &= isShared(scriptOf(c)) || face->has(c); });
      return all;
    };
    const auto found = std::ranges::find_if(voice.faces, speaks);
    // If no face has all the letters, the preferred one is used and its gaps are filled one
    // character at a time below. shape() has made sure that there is at least one face.
    const Face* own = found != voice.faces.end() ? *found : voice.faces.front();
    if (units[from].figure && voice.figures) own = voice.figures;
    eachCharacter(text, from, to, [&](size_t at, size_t length, char32_t c) {
      const auto has = [&](const Face* face) { return face->has(c); };
      const bool lacks = isLetter(c) && !own->has(c);
      const auto other = lacks ? std::ranges::find_if(voice.faces, has) : voice.faces.end();
      const Face* face = other != voice.faces.end() ? *other : own;
      std::for_each_n(units.begin() + ptrdiff_t(at), length, [&](Unit& unit) { unit.face = face; });
    });
  }
}

// ---- glyphs

class Shaper {
 public:
  // Keeps a reference to the voice, which must outlive the shaper. One buffer is used again for
  // each run.
  Shaper(std::u16string text, const Voice& voice, bool counts)
      : text_(std::move(text)), voice_(voice), counts_(counts), buffer_(hb_buffer_create()) {}
  ~Shaper() { hb_buffer_destroy(buffer_); }
  Shaper(const Shaper&) = delete;

  void add(const Unit& unit, size_t from, size_t to, std::vector<Glyph>& glyphs) {
    hb_buffer_clear_contents(buffer_);
    // HarfBuzz gets the whole text and the range of the run, so letters at its edges can take the
    // form that their neighbours outside require, and clusters are positions in the whole text.
    hb_buffer_add_utf16(buffer_, reinterpret_cast<const uint16_t*>(text_.data()), int(text_.size()), unsigned(from),
                        int(to - from));
    hb_buffer_set_direction(buffer_, unit.level & 1 ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
    hb_buffer_set_script(buffer_, unit.script);
    hb_buffer_set_language(buffer_, hb_language_from_string(voice_.language.c_str(), -1));
    hb_shape(unit.face->shaper(), buffer_, nullptr, 0);
    // HarfBuzz returns such a run from left to right. Reversed, it is in reading order, with
    // rising text positions, which findWords() relies on.
    if (unit.level & 1) hb_buffer_reverse(buffer_);
    unsigned count = 0;
    const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer_, &count);
    const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer_, nullptr);
    const float share = unit.face->unit();
    for (unsigned i = 0; i < count; ++i) {
      const auto& place = places[i];
      Glyph glyph{unit.face,
                  infos[i].codepoint,
                  infos[i].cluster,
                  unit.level,
                  float(place.x_advance) * share,
                  vec2(place.x_offset, place.y_offset) * share};
      const char16_t shown = text_[glyph.at];
      // The text already contains the voice's own zero in place of "0", so that character has to
      // count as a digit too.
      if (counts_ && unit.figure && (Digits.find(shown) != Digits.npos || shown == char16_t(voice_.zero))) {
        glyph.advance = FigureWidth;
        // Centres the figure: one that is 0.50 wide moves by (0.56 - 0.50) / 2 = 0.03.
        glyph.shift.x = (FigureWidth - unit.face->advance(glyph.index)) / 2;
      }
      glyphs.push_back(glyph);
    }
  }

 private:
  std::u16string text_;
  const Voice& voice_;
  bool counts_;
  hb_buffer_t* buffer_;
};

// The text for the shaper: a face may draw its zero with a letter, and line ends have no glyph.
std::u16string drawn(std::u16string text, const Voice& voice, const std::vector<Unit>& units) {
  for (size_t i = 0; i < text.size(); ++i) {
    // One unit replaces one unit, so positions still match the original text. A zero that comes
    // from another face stays as it is.
    if (text[i] == '0' && units[i].face == voice.figures && voice.figures) text[i] = char16_t(voice.zero);
    if (u_iscntrl(text[i])) text[i] = ' ';
  }
  return text;
}

// ---- words

UBreakIterator* breaksFor(const std::string& language) {
  using Breaks = std::unique_ptr<UBreakIterator, decltype(&ubrk_close)>;
  // Iterators are kept under the plain language, without the options added below. Each is shared
  // by all texts in its language, and findWords() gives it a new text before use.
  static std::unordered_map<std::string, Breaks> known;
  const auto found = known.find(language);
  if (found != known.end()) return found->second.get();
  std::string locale = language;
  // With "strict", small kana don't begin a line; with "phrase", Japanese breaks between phrases
  // and not between almost any two characters.
  if (language.starts_with("ja")) locale += "@lb=strict;lw=phrase";
  if (language.starts_with("zh")) locale += "@lb=strict";
  UErrorCode error = U_ZERO_ERROR;
  UBreakIterator* made = ubrk_open(UBRK_LINE, locale.c_str(), nullptr, 0, &error);
  return known.emplace(language, Breaks(made, &ubrk_close)).first->second.get();
}

bool endsLine(char16_t c) {
  const int kind = u_getIntPropertyValue(c, UCHAR_LINE_BREAK);
  return kind == U_LB_LINE_FEED || kind == U_LB_CARRIAGE_RETURN || kind == U_LB_NEXT_LINE ||
         kind == U_LB_MANDATORY_BREAK;
}

// Walks through breaks and glyphs side by side, which works because both follow the text
// positions. It needs the original text, where line ends haven't been replaced by spaces.
void findWords(const std::u16string& text, const std::string& language, Shaped& shaped) {
  UBreakIterator* breaks = breaksFor(language);
  UErrorCode error = U_ZERO_ERROR;
  ubrk_setText(breaks, text.data(), int32_t(text.size()), &error);
  const bool onlySpaces = language.starts_with("ko");  // Korean readers dislike breaks between syllables
  const std::vector<Glyph>& glyphs = shaped.glyphs;
  uint32_t at = 0;
  for (int32_t end = ubrk_next(breaks); end != UBRK_DONE; end = ubrk_next(breaks)) {
    const char16_t last = text[size_t(end) - 1];
    const bool ends = end == int32_t(text.size()) || endsLine(last);
    const bool isInAmount = !ends && text[size_t(end)] == '%';  // "+%10", as Turkish writes it
    // Nothing is lost by skipping a break: the next word still begins at the same glyph and covers
    // this part too. The end of the text is never skipped.
    if ((onlySpaces || isInAmount) && !ends && !u_isUWhiteSpace(last)) continue;
    Word word{at, at, at, 0, 0, ends};
    for (; word.next < glyphs.size() && glyphs[word.next].at < uint32_t(end); ++word.next) {
      const Glyph& glyph = glyphs[word.next];
      // Collects the width since the last visible glyph. The next visible one moves it into the
      // word's width, so only white space at the end is left over. Advances of 0.5, 0.5 and 0.25
      // for "ab " give a width of 1 and a space of 0.25, and last leaves out the space.
      word.space += glyph.advance;
      if (u_isUWhiteSpace(text[glyph.at])) continue;
      word.width += std::exchange(word.space, 0);
      word.last = word.next + 1;
    }
    at = word.next;
    shaped.words.push_back(word);
  }
}

// Joins words up to the next white space or line end. Thai is written without spaces between
// words, so ICU's breaks also fall inside its phrases.
void findPhrases(Shaped& shaped) {
  bool ended = true;
  for (const Word& word : shaped.words) {
    if (ended) {
      shaped.phrases.push_back(word);
    } else {
      Word& phrase = shaped.phrases.back();
      // The phrase has no space at its end here, or it would have ended, so the widths simply add
      // up.
      phrase.width += word.width;
      phrase.last = word.last, phrase.next = word.next, phrase.space = word.space, phrase.ends = word.ends;
    }
    ended = word.ends || word.space > 0;
  }
}

float longest(const std::vector<Word>& words) {
  float longest = 0;
  for (const Word& word : words) longest = std::max(longest, word.width);
  return longest;
}

// ---- lines

std::vector<TextLine> fill(const Shaped& text, const std::vector<Word>& words, float room) {
  room += 0.001f;  // so that a text fits into its own measured width
  std::vector<TextLine> lines;
  const auto begin = [&](uint32_t first) { lines.push_back({first, first, 0}); };
  float space = 0;  // after the last word of the line
  bool fresh = true;
  for (const Word& word : words) {
    // The space before a word counts only if the word stays on the line. With a room of 5, a line
    // of 3, a space of 0.3 and a word of 2 make 5.3, so the word moves down. White space alone has
    // no width and never begins a line for lack of room.
    if (word.width > 0 && !fresh && lines.back().width + space + word.width > room) fresh = true;
    if (fresh) begin(word.first), space = 0;
    TextLine* line = &lines.back();
    if (word.width <= room) {
      line->width += space + word.width;
    } else {  // longer than a line, so it is broken between letters
      for (uint32_t i = word.first; i < word.last; ++i) {
        const Glyph& glyph = text.glyphs[i];
        // Glyphs with the same position belong together, like a letter and its accent, and aren't
        // separated. The first letter is placed however small the room is, so the loop leaves no
        // line empty.
        const bool letter = i > word.first && glyph.at != text.glyphs[i - 1].at;
        if (letter && line->width + glyph.advance > room) {
          line->last = i;
          begin(i);
          line = &lines.back();
        }
        line->width += glyph.advance;
      }
    }
    line->last = word.last;
    space = word.space;
    // A line end makes the next word begin a line. After one at the very end of the text no word
    // follows, so there is no empty last line.
    fresh = word.ends;
  }
  return lines;
}

// Keeps phrases whole if that takes no extra line.
const std::vector<Word>& partsOf(const Shaped& text, float room) {
  // A phrase wider than the room would be broken between letters, although it could break between
  // its words, so the longest one is checked first.
  const bool whole = !text.phrases.empty() && longest(text.phrases) <= room &&
                     fill(text, text.phrases, room).size() == fill(text, text.words, room).size();
  return whole ? text.phrases : text.words;
}

}  // namespace

Shaped shape(const Marked& marked, const Voice& voice, bool counts) {
  const std::u16string& text = marked.text;
  Shaped shaped;
  if (text.empty() || voice.faces.empty()) return shaped;
  std::vector<Unit> units(text.size());
  shaped.leftwards = setLevels(text, voice.language, units);
  // The order matters: figures copy the levels set before, and faces depend on both figures and
  // scripts.
  findFigures(text, units);
  setScripts(text, units);
  setFaces(text, voice, units);
  // Comes after setFaces(), which gives every unit a face. A null face marks a picture from here
  // on.
  for (const Marked::Inlay& inlay : marked.pictures) units[inlay.at].face = nullptr;

  Shaper shaper(drawn(text, voice, units), voice, counts);
  uint32_t picture = 0;
  for (size_t from = 0, to = 0; from < units.size(); from = to) {
    to = endOfRun(units, from, std::equal_to<>());
    if (units[from].face) {
      shaper.add(units[from], from, to, shaped.glyphs);
      continue;
    }
    for (; from < to; ++from, ++picture) {
      const vec2 size = marked.pictures[picture].picture.size();
      // For a picture, the index is its place in marked.pictures and not a glyph. Its advance is
      // its width for a height of 1: a picture of 64 by 32 gets 2.
      shaped.glyphs.push_back({nullptr, picture, uint32_t(from), units[from].level, size.x / size.y, vec2(0)});
    }
  }
  findWords(text, voice.language, shaped);
  if (voice.language.starts_with("th")) findPhrases(shaped);
  return shaped;
}

std::vector<TextLine> linesOf(const Shaped& text, float room) { return fill(text, partsOf(text, room), room); }

// With at least this much room, no word is broken between letters.
float longestWord(const Shaped& text) { return longest(text.words); }

// Makes the lines similar in length by narrowing the room for as long as the number of lines stays
// the same.
std::vector<TextLine> evenLinesOf(const Shaped& text, float room) {
  const std::vector<Word>& parts = partsOf(text, room);
  std::vector<TextLine> lines = fill(text, parts, room);
  // The search never goes below the longest part, so it breaks none between letters. If that part
  // is already wider than the room, the loop doesn't run.
  float least = longest(parts);
  for (int i = 0; i < 6 && lines.size() > 1 && least < room; ++i) {  // finds the narrowest width with as many lines
    const float middle = (least + room) / 2;
    // From 4 and 10 this tries 7, then 5.5 if the number of lines held, or 8.5 if it grew. Six
    // steps narrow the range to 1/64.
    std::vector<TextLine> narrower = fill(text, parts, middle);
    if (narrower.size() == lines.size()) {
      lines = std::move(narrower), room = middle;
    } else {
      least = middle;
    }
  }
  return lines;
}

// Works on one line at a time, because the order of runs in mixed directions depends on where the
// line breaks.
std::vector<Glyph> placed(const Shaped& text, const TextLine& line) {
  const std::span glyphs(text.glyphs.data() + line.first, line.last - line.first);
  std::vector<UBiDiLevel> levels;
  for (const Glyph& glyph : glyphs) levels.push_back(glyph.level);
  std::vector<int32_t> order(glyphs.size());
  // Gives the glyph for each place from the left: levels 0, 1, 1 become the order 0, 2, 1.
  ubidi_reorderVisual(levels.data(), int32_t(levels.size()), order.data());
  std::vector<Glyph> all;
  for (const int32_t i : order) all.push_back(glyphs[size_t(i)]);
  return all;
}

}  // namespace engine
