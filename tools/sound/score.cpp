/*
 * Turns the text of a score into notes with times in beats. readScore() hands the words of each
 * line to Draft::read(), which gathers settings, parts and sections but leaves the bars as words.
 * Draft::play() then follows the form and lets a Writer turn those words into notes, appended to
 * the parts. Chord tones are looked up only at that point, so words can be copied between parts
 * and sections and still fit the harmony. Parts must be declared before their bars, and a section
 * before another one starts from it.
 */
#include "tools/sound/score.h"

#include <charconv>
#include <iterator>
#include <map>
#include <sstream>
#include <stdexcept>

#include "tools/sound/notes.h"

namespace sound {
namespace {

using Words = std::vector<std::string>;
using Bars = std::vector<Words>;
using Section = std::map<std::string, Bars>;  // by part; "chords" is the harmony

const std::map<char, int> drums = {
    {'k', 36},  // kick
    {'s', 38},  // snare
    {'r', 37},  // its rim
    {'c', 39},  // clap
    {'h', 42},  // closed hat
    {'C', 49},  // cymbal
    {'t', 54},  // tambourine
    {'x', 69},  // cabasa
    {'g', 75},  // claves
    {'u', 58},  // rattle
    {'w', 76},  // wood block
    {'W', 77},  // a deeper one
    {'i', 81},  // triangle
    {'j', 83},  // sleigh bells
};

// Semitones above the root. The fifth has to stay in third place, because Writer::keys() reads it
// from there for "F".
const std::map<std::string, std::vector<int>> chordKinds = {
    {"", {0, 4, 7}}, {"m", {0, 3, 7}}, {"7", {0, 4, 7, 10}}, {"m7b5", {0, 3, 6, 10}}};

struct Chord {
  int root, bass;
  std::vector<int> tones;

  // takeName() eats the root, so what is left up to the slash must be a known kind: "Am/G" gives
  // root 9, kind "m" and bass 7. Without a slash the bass is the root.
  explicit Chord(std::string_view text) {
    const std::string all(text);
    root = takeName(text);
    const size_t slash = text.find('/');
    const auto kind = chordKinds.find(std::string(text.substr(0, slash)));
    if (root < 0 || kind == chordKinds.end()) throw std::runtime_error("\"" + all + "\" is no chord");
    tones = kind->second;
    bass = root;
    if (slash == std::string_view::npos) return;
    text.remove_prefix(slash + 1);
    bass = takeName(text);
    if (bass < 0 || !text.empty()) throw std::runtime_error("\"" + all + "\" is no chord");
  }

  // The lowest key from `low` upwards with this name: low 50 and c (0) give 50 + 10 = 60.
  static int from(int low, int name) { return low + (name - low % 12 + 12) % 12; }
  // Tries key after key, beginning with `low` itself. For Am and low 48 the first three are 48, 52
  // and 57; adding 120 keeps the remainder from going negative.
  int counted(int low, int n) const {  // the n-th chord tone, counted from `low`
    int key = low - 1;
    while (n > 0)
      if (const int above = (++key - root + 120) % 12; std::count(tones.begin(), tones.end(), above)) --n;
    return key;
  }
};

// Writes the bars of a section for one part, starting at a given beat.
struct Writer {
  Part& part;
  const Bars& harmony;
  float beats, swing;
  int higher;  // semitones

  // Stretches the first half of a beat and squeezes the second, leaving whole beats in place: with
  // swing 0.6, 1.25 becomes 1.3, 1.5 becomes 1.6 and 1.75 becomes 1.8.
  double swung(double beat) const {
    const double whole = std::floor(beat), rest = beat - whole;
    return whole + (rest < 0.5 ? rest * 2 * swing : swing + (rest - 0.5) * 2 * (1 - swing));
  }

  Chord chordAt(double beat) const {
    const Words& bar = harmony.at(size_t(beat / beats) % harmony.size());
    // With four beats and two chords, beat 6 is halfway through its bar and gets the second one.
    // The small addition stops rounding from picking the chord before.
    return Chord(bar.at(size_t(std::fmod(beat, beats) / beats * double(bar.size()) + 1e-6)));
  }

  std::vector<int> keys(const std::string& word, double beat) const {
    std::vector<int> found;
    if (part.program == Drums) {
      for (char letter : word) {
        if (!drums.contains(letter)) throw std::runtime_error("\"" + word + "\" is no drum");
        found.push_back(drums.at(letter));
      }
    } else if (std::isdigit(word[0])) {
      for (char n : word) found.push_back(chordAt(beat).counted(part.low, n - '0'));
    } else if (word == "R") {
      found = {Chord::from(part.low, chordAt(beat).bass)};
    } else if (word == "F") {
      const Chord chord = chordAt(beat);
      found = {Chord::from(part.low, (chord.root + chord.tones[2]) % 12)};
    } else {
      std::istringstream notes(word);
      for (std::string note; std::getline(notes, note, '+');) found.push_back(keyOf(note));
    }
    return found;
  }

  void write(std::string word, double sectionStart, double at, double length) {
    const double from = swung(sectionStart + at), to = swung(sectionStart + at + length);
    if (word == ".") return;
    // Lengthens the notes that end where this step begins, several at once for a chord. After a
    // silence there are none. At the start of a section it can hold a note of the section before.
    if (word == "-") {
      for (Note& note : part.notes)
        if (std::abs(note.start + note.length - from) < 1e-6) note.length = to - note.start;
      return;
    }
    const double inBar = std::fmod(at, beats);
    // The first beat is strongest, then the other whole beats, then what lies between. With the
    // marks below, the force stays within 0.42 and 0.94.
    float force = inBar < 1e-6 ? 0.78f : std::abs(inBar - std::round(inBar)) < 1e-6 ? 0.7f : 0.62f;
    if (word.ends_with("!")) force += 0.16f, word.pop_back();
    if (word.ends_with(",")) force -= 0.2f, word.pop_back();
    // A drum's key selects an instrument, so transposing would swap it for another.
    const int more = part.program == Drums ? 0 : higher;
    for (int key : keys(word, at)) part.notes.push_back({from, to - from, key + more, force});
  }
};

Words split(const std::string& text) {
  std::istringstream in(text);
  return {std::istream_iterator<std::string>(in), {}};
}

float number(const std::string& text) {
  float value = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  if (error != std::errc() || end != text.data() + text.size())
    throw std::runtime_error("\"" + text + "\" is no number");
  return value;
}

const std::string& wordAt(const Words& words, size_t place) {
  if (place >= words.size()) throw std::runtime_error("a word is missing");
  return words[place];
}

Part readPart(const Words& words) {
  static const std::map<std::string, float Part::*> values = {
      {"level", &Part::level}, {"pan", &Part::pan}, {"room", &Part::room}, {"hold", &Part::hold}};
  Part part;
  part.name = wordAt(words, 1);
  part.program = wordAt(words, 2) == "drums" ? Drums : int(number(words[2]));
  for (size_t i = 3; i < words.size(); i += 2) {
    const std::string& value = wordAt(words, i + 1);
    if (words[i] == "low") {
      part.low = keyOf(value);
    } else if (values.contains(words[i])) {
      part.*values.at(words[i]) = number(value);
    } else {
      throw std::runtime_error("a part has no \"" + words[i] + "\"");
    }
  }
  return part;
}

// A parsed score before it is played: sections by name, and their order.
struct Draft {
  Score score;
  Words form;
  std::map<std::string, Section> sections;
  std::string section;               // the one being read
  std::map<std::string, bool> anew;  // parts with new bars in this section

  bool knows(const std::string& name) const {
    return name == "chords" ||
           std::any_of(score.parts.begin(), score.parts.end(), [&](const Part& p) { return p.name == name; });
  }

  void read(const Words& words) {
    static const std::map<std::string, float Score::*> values = {
        {"tempo", &Score::tempo}, {"beats", &Score::beats}, {"swing", &Score::swing}};
    const std::string& first = words[0];
    if (values.contains(first)) {
      score.*values.at(first) = number(wordAt(words, 1));
    } else if (first == "as") {
      score.as = wordAt(words, 1);
    } else if (first == "part") {
      score.parts.push_back(readPart(words));
    } else if (first == "form") {
      form.assign(words.begin() + 1, words.end());
    } else if (first == "section") {
      begin(words);
    } else if (!section.empty() && knows(first)) {
      readBars(words);
    } else {
      throw std::runtime_error("\"" + first + "\" is neither a setting nor a part");
    }
  }

  void begin(const Words& words) {
    section = wordAt(words, 1);
    anew.clear();
    Section start;
    if (words.size() > 2) {
      if (words[2] != "from" || !sections.contains(wordAt(words, 3)))
        throw std::runtime_error("no such section before");
      // A copy: the two sections change independently from here on.
      start = sections[words[3]];
    }
    sections[section] = start;
  }

  void readBars(const Words& words) {
    Bars& bars = sections[section][words[0]];
    if (wordAt(words, 1) == "like") {
      // Map entries stay where they are when another is added, so `bars` remains valid here.
      bars = sections[section][wordAt(words, 2)];
      return shift(bars, words.size() < 4 ? 0 : words[3] == "lower" ? -1 : 1);
    }
    // The first line of a part drops the bars inherited through "from"; the lines after it append.
    if (!std::exchange(anew[words[0]], true)) bars.clear();
    bars.emplace_back();
    for (size_t i = 1; i < words.size(); ++i) {
      if (words[i] == "|") {
        bars.emplace_back();
      } else {
        bars.back().push_back(words[i]);
      }
    }
    // A "|" at either end or two in a row leaves an empty bar. play() divides by the number of
    // words in a bar, so none may pass.
    if (std::any_of(bars.begin(), bars.end(), [](const Words& bar) { return bar.empty(); }))
      throw std::runtime_error("a bar is empty");
  }

  // Moves the octave digits, so "c4+e4" lowered is "c3+e3". Beyond 0 or 9 the character is no
  // digit any more, and keyOf() refuses it when the part is played.
  static void shift(Bars& bars, int octaves) {
    for (Words& bar : bars) {
      for (std::string& word : bar) {
        if (std::isdigit(word[0])) continue;  // a chord tone
        for (char& letter : word) letter = char(std::isdigit(letter) ? letter + octaves : letter);
      }
    }
  }

  Score play() {
    // "end" has to go before the loop, which would look it up as a section.
    if (!form.empty() && form.back() == "end") score.loops = false, form.pop_back();
    for (const std::string& entry : form) {
      const size_t plus = entry.find('+');
      const std::string name = entry.substr(0, plus);
      const int higher = plus == std::string::npos ? 0 : int(number(entry.substr(plus + 1)));
      if (!sections.contains(name)) throw std::runtime_error("there is no section \"" + name + "\"");
      const Section& all = sections[name];
      if (!all.contains("chords")) throw std::runtime_error("section \"" + name + "\" has no chords");
      const Bars& harmony = all.at("chords");
      for (Part& part : score.parts) {
        if (!all.contains(part.name)) continue;
        const Bars& bars = all.at(part.name);
        // Two bars under eight bars of chords are played four times; three don't fit.
        if (harmony.size() % bars.size() != 0)
          throw std::runtime_error(part.name + " has " + std::to_string(bars.size()) + " bars in section \"" + name +
                                   "\" of " + std::to_string(harmony.size()));
        Writer writer{part, harmony, score.beats, score.swing, higher};
        for (size_t bar = 0; bar < harmony.size(); ++bar) {
          const Words& words = bars[bar % bars.size()];
          // Eight words in a bar of four beats last half a beat each, so the fourth word of the
          // second bar starts at 4 + 3 * 0.5 = 5.5.
          const double step = score.beats / double(words.size());
          for (size_t i = 0; i < words.size(); ++i)
            writer.write(words[i], score.length, double(bar) * score.beats + double(i) * step, step);
        }
      }
      // Grows only after the parts are written, since it is their common start in this section.
      score.length += double(harmony.size()) * score.beats;
    }
    if (score.length == 0) throw std::runtime_error("the score has no form");
    // Moves the notes out, so play() can run only once on a draft.
    return std::move(score);
  }
};

}  // namespace

Score readScore(std::string_view text) {
  Draft draft;
  std::istringstream lines{std::string(text)};
  std::string line;
  for (int n = 1; std::getline(lines, line); ++n) {
    try {
      if (const Words words = split(line); !words.empty() && words[0][0] != '#') draft.read(words);
    } catch (const std::exception& error) {
      throw std::runtime_error("line " + std::to_string(n) + ": " + error.what());
    }
  }
  return draft.play();
}

}  // namespace sound
