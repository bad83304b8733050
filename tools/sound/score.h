// Music as text: content/music holds one such score a piece.
//
//   as Music/M101                   the file it becomes, below content's "Sound"
//   tempo 108                       beats a minute;  beats 3: beats a bar (4);  swing 0.6: place of the half beat (0.5)
//   part tune 45 level 0 pan -0.3   a player: General MIDI program counted from 0, or "drums"; then what is needed of
//                                   level (dB as heard, whatever the instrument gives), pan (-1 to 1), room (0 to 1),
//                                   hold (how much of a note's length sounds) and low (where its chord tones begin)
//   form A A B+3                    the sections in order, that one three half tones higher; "form A B end" does not
//                                   begin again
//   section A                       from here on: bars, parted by "|"
//   section C from A                the same as A but for the parts given anew
//     chords Am | F G               what the harmony is: one or more a bar
//     tune   a4 - c5 e5 | c5 - - -  a bar is cut into as many equal steps as it has words
//     horn   like tune lower        the same as that part so far, an octave lower (or higher)
//
// A word is a note (c#5, bb3; several at once: c4+e4), "-" (the last one goes on), "." (silence) or a tone of the
// chord: R root, F fifth, or 1 to 9, counted upwards from the part's low end (135: all three). Drums have
// letters (score.cpp). "!" behind a word makes it louder, "," softer. A part with fewer bars than its section begins
// again; lines of one part follow each other.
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
