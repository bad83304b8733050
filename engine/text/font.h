// A font: for each language the faces that speak it. load<Font>("Fonts/Jua-Regular") reads
// content/Fonts/Jua-Regular.xml; the build puts the faces that such files name beside them.
#pragma once

#include <algorithm>

#include "engine/base/assets.h"
#include "engine/text/face.h"

namespace engine {

struct Font {
  struct Language {
    std::vector<std::string> codes, display, body;  // its faces, the first to ask at the front: bold and regular ones
    float growsFrom = 0;                            // smaller display text keeps its weight: dense letters would clog
    float large = 1;                                // share that large display text keeps of its size: see sized()
  };
  std::vector<Language> languages;   // the first one stands in for those that are missing
  std::string figures;               // face of all numbers in display text; none: that of the letters
  char zero = '0';                   // the letter that draws its zero
  float growth = 0, bodyGrowth = 0;  // width of a stroke around each letter, in shares of the size
  std::string then;                  // the font to ask for letters that no face of this one has
};

struct Voice {  // what one text is set in
  std::string language;
  std::vector<const Face*> faces;  // the first one that has the letters of a word draws them
  const Face* figures = nullptr;
  char zero = '0';
  float growth = 0, growsFrom = 0;
  float growthAt(float size) const { return size < growsFrom ? 0 : growth; }

  // A script that goes far up and down needs room in headlines, while its small texts have to stay readable.
  float large = 1;
  float sized(float size) const { return std::max(std::min(size, 40.f), size * large); }
};
Voice voiceOf(const Font& font, std::string_view language, bool body);

}  // namespace engine
