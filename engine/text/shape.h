// A text as glyphs: letters joined, marks in place, and possible line breaks found. All lengths are fractions of the
// font size, so this is done once for all sizes.
//
// Glyphs are in reading order. Text that runs from right to left is reversed when a line is placed.
#pragma once

#include "engine/text/font.h"
#include "engine/text/markup.h"

namespace engine {

struct Glyph {
  const Face* face;  // nullptr: a picture
  uint32_t index;    // in the face, or in the list of pictures
  uint32_t at;       // its position in the text
  uint8_t level;     // odd: from right to left
  float advance;
  vec2 shift;
};

struct Word {                  // a part that is broken only if it is longer than a line
  uint32_t first, last, next;  // its glyphs, then the spaces after them
  float width, space;
  bool ends;  // the line always ends here
};

struct Shaped {
  std::vector<Glyph> glyphs;
  std::vector<Word> words;
  std::vector<Word> phrases;  // in Thai, where only phrases have spaces between them: better line breaks
  bool leftwards = false;     // the text as a whole runs to the left
};

Shaped shape(const Marked& text, const Voice& voice, bool counts);  // counts: all figures have the same width

struct TextLine {
  uint32_t first, last;  // glyphs, without trailing spaces
  float width;
};
std::vector<TextLine> linesOf(const Shaped& text, float room);      // as few as possible, each as full as possible
std::vector<TextLine> evenLinesOf(const Shaped& text, float room);  // as many lines, but of similar length
float longestWord(const Shaped& text);

std::vector<Glyph> placed(const Shaped& text, const TextLine& line);  // from left to right

}  // namespace engine
