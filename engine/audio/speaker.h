// The sound card, through SDL2_mixer.
//
// Opened by the first sound; a headless run has none, and a machine without one is told so once: then all of this does
// nothing. It falls silent in the background. Voices have numbers from 0 on, music too: so two pieces can fade into
// each other.
#pragma once

#include <memory>

namespace engine {

struct Sound;

struct Gain {
  float left = 1, right = 1;
};

namespace speaker {

constexpr int Voices = 48;

void play(int voice, std::shared_ptr<const Sound> sound, bool loop, Gain gain);  // in place of what it played
void set(int voice, Gain gain);
void hold(int voice, bool held);
void stop(int voice);
void setListening(bool listening);
bool isListening();
void step();  // once a frame: begins what can be heard by now

bool open();  // answers whether there is one
void close();

}  // namespace speaker
}  // namespace engine
