/*
 * Reads fonts from XML, through a reader that is registered at the start, and picks the faces for
 * a text. voiceOf() lists the faces in the order in which they are tried: those of the text's own
 * language, then those of the font's other languages, then those of the font named as the next
 * one.
 */
#include "engine/text/font.h"

#include <algorithm>
#include <pugixml.hpp>
#include <stdexcept>

#include "engine/scene/fields.h"

namespace engine {

namespace {

std::vector<std::string> wordsOf(std::string_view text) {
  std::vector<std::string> words;
  for (std::string_view word = takeWord(text); !word.empty(); word = takeWord(text)) words.emplace_back(word);
  return words;
}

Asset<Font> read(const std::filesystem::path& file) {
  pugi::xml_document document;
  const auto result = document.load_file(file.c_str());
  const pugi::xml_node root = document.child("font");
  // At least one language is required, because languageOf() falls back to the first.
  if (!result || !root.child("language")) throw std::runtime_error("not a font");
  auto font = std::make_shared<Font>();
  font->figures = root.attribute("figures").value();
  font->zero = *root.attribute("zero").as_string("0");
  font->growth = root.attribute("growth").as_float();
  font->bodyGrowth = root.attribute("body-growth").as_float();
  font->then = root.attribute("then").value();
  for (const pugi::xml_node& one : root.children("language")) {
    font->languages.push_back({wordsOf(one.attribute("codes").value()), wordsOf(one.attribute("display").value()),
                               wordsOf(one.attribute("body").value()), one.attribute("grows-from").as_float(),
                               one.attribute("large").as_float(1)});
  }
  return font;
}

AT_START(readsAssets<Font>("", ".xml", read));

const Font::Language& languageOf(const Font& font, std::string_view code) {
  for (const Font::Language& language : font.languages) {
    if (std::ranges::count(language.codes, code)) return language;
  }
  return font.languages.front();
}

void add(const Font::Language& language, bool body, std::vector<const Face*>& faces) {
  for (const std::string& name : body ? language.body : language.display) {
    const Face* face = findFace(name);
    // A face that several languages name keeps its first, most preferred place.
    if (face && !std::ranges::count(faces, face)) faces.push_back(face);
  }
}

}  // namespace

Voice voiceOf(const Font& font, std::string_view code, bool body) {
  const Font::Language& own = languageOf(font, code);
  Voice voice{.language = std::string(code), .growth = body ? font.bodyGrowth : font.growth};
  add(own, body, voice.faces);
  for (const Font::Language& other : font.languages) add(other, body, voice.faces);
  // Goes one step only: the font that the next one names in turn isn't followed, so two fonts may
  // name each other.
  if (const Asset<Font> next = font.then.empty() ? nullptr : load<Font>(font.then)) {
    for (const Font::Language& other : next->languages) add(other, body, voice.faces);
  }
  // Body text keeps the defaults: it grows at any size, sized() returns its size unchanged, and
  // its figures use the faces of the letters.
  if (!body) {
    voice.growsFrom = own.growsFrom;
    // With 0.8, a size of 100 becomes 80 and 45 becomes 40, but 30 stays 30.
    voice.large = own.large;
    voice.figures = font.figures.empty() ? nullptr : findFace(font.figures);
    voice.zero = font.zero;
  }
  return voice;
}

}  // namespace engine
