// Music as text: content/music has one score for each piece.
//
//   as Music/M101                   the resulting file, below content's "Sound"
//   tempo 108                       beats a minute;  beats 3: beats a bar (4);  swing 0.6: place of the half beat (0.5)
//   part tune 45 level 0 pan -0.3   a player: General MIDI program counted from 0, or "drums"; then optionally
//                                   level (dB as heard, whatever the instrument), pan (-1 to 1), room (0 to 1),
//                                   hold (how much of a note's length sounds) and low (where its chord tones begin)
//   form A A B+3                    the order of the sections, B three semitones higher; "form A B end" doesn't loop
//   section A                       its bars follow, separated by "|"
//   section C from A                the same as A, except for the parts that follow
//     chords Am | F G               the harmony: one or more chords a bar
//     tune   a4 - c5 e5 | c5 - - -  each bar is divided into as many equal steps as it has words
//     horn   like tune lower        copies the bars of that part so far, an octave lower (or higher)
//
// A word is a note (c#5, bb3; several at once: c4+e4), "-" (holds the last one), "." (silence) or a tone of the chord:
// R root, F fifth, or 1 to 9, counted upwards from the part's low end (135: all three). Drums have letters (score.cpp).
// Add "!" to play a word louder, "," for softer. A part with fewer bars than its section repeats them. Lines of the
// same part continue it.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace sound {

struct Note {
  double start, length;  // beats
  int key;               // 60 is c4
  float force;           // 0 to 1
};

struct Part {
  std::string name;
  int program = 0;  // or Drums
  float level = 0, pan = 0, room = 0.35f, hold = 0.95f;
  int low = 48;
  std::vector<Note> notes;
};
constexpr int Drums = -1;

struct Score {
  std::string as;
  float tempo = 120, beats = 4, swing = 0.5f;
  bool loops = true;
  double length = 0;  // beats
  std::vector<Part> parts;
};

// Throws std::runtime_error that names the line.
Score readScore(std::string_view text);

}  // namespace sound
