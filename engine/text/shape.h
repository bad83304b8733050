// A text as glyphs: joined, with marks in place, and parted where a line may end. All lengths are shares of the size,
// so this is done once for all sizes.
//
// Glyphs stand in the order in which the text is read. What runs from right to left is turned when a line is placed.
#pragma once

#include "engine/text/font.h"
#include "engine/text/markup.h"

namespace engine {

struct Glyph {
  const Face* face;  // none: a picture
  uint32_t index;    // in the face, or of the picture
  uint32_t at;       // of what it shows in the text
  uint8_t level;     // odd: from right to left
  float advance;
  vec2 shift;
};

struct Word {                  // what no line parts unless it must
  uint32_t first, last, next;  // its glyphs, then the spaces behind them
  float width, space;
  bool ends;  // the line ends here in any case
};

struct Shaped {
  std::vector<Glyph> glyphs;
  std::vector<Word> words;
  std::vector<Word> phrases;  // in Thai, which has spaces between these only: better places for a line to end
  bool leftwards = false;     // the text as a whole
};

Shaped shape(const Marked& text, const Voice& voice, bool counts);  // counts: all figures are equally wide

struct TextLine {
  uint32_t first, last;  // glyphs, without spaces at the end
  float width;
};
std::vector<TextLine> linesOf(const Shaped& text, float room);      // as few as there are, each as full as can be
std::vector<TextLine> evenLinesOf(const Shaped& text, float room);  // no more, but about equally long
float longestWord(const Shaped& text);

std::vector<Glyph> placed(const Shaped& text, const TextLine& line);  // from left to right

}  // namespace engine
