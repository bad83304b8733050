// A font: for each language, the faces that have its letters. load<Font>("Fonts/Jua-Regular") reads
// content/Fonts/Jua-Regular.xml; the build copies the faces that such files name.
#pragma once

#include <algorithm>

#include "engine/base/assets.h"
#include "engine/text/face.h"

namespace engine {

struct Font {
  struct Language {
    std::vector<std::string> codes, display, body;  // bold and regular faces, in order of preference
    float growsFrom = 0;                            // smaller display text doesn't grow: its letters would clog
    float large = 1;                                // factor for the size of large display text: see sized()
  };
  std::vector<Language> languages;   // the first one is used for languages that are missing
  std::string figures;               // face of all numbers in display text; empty: the face of the letters
  char zero = '0';                   // the character that draws the zero
  float growth = 0, bodyGrowth = 0;  // width of a stroke around each letter, as a fraction of the size
  std::string then;                  // another font, for letters that no face of this one has
};

struct Voice {  // the faces and settings for one text
  std::string language;
  std::vector<const Face*> faces;  // a word uses the first one that has all its letters
  const Face* figures = nullptr;
  char zero = '0';
  float growth = 0, growsFrom = 0;
  float growthAt(float size) const { return size < growsFrom ? 0 : growth; }

  // Scripts with tall letters need a smaller size in headlines, while their small texts must stay readable.
  float large = 1;
  float sized(float size) const { return std::max(std::min(size, 40.f), size * large); }
};
Voice voiceOf(const Font& font, std::string_view language, bool body);

}  // namespace engine
