// The sound card, through SDL2_mixer.
//
// The first sound opens it. A headless run doesn't open it. If there is no sound card, that is logged once and these
// functions do nothing. It is silent in the background. Voices are numbered from 0. Music uses voices, too, so that two
// pieces can fade into each other.
#pragma once

#include <memory>

namespace engine {

struct Sound;

struct Gain {
  float left = 1, right = 1;
};

namespace speaker {

constexpr int Voices = 48;

// Replaces the voice's last sound. A short sound that doesn't loop can play at a higher pitch, and then ends earlier.
void play(int voice, std::shared_ptr<const Sound> sound, bool loop, Gain gain, float pitch = 1);
void set(int voice, Gain gain);
void hold(int voice, bool held);
void stop(int voice);
void setListening(bool listening);
bool isListening();
void step();  // once a frame: starts sounds that have become ready

bool open();  // returns whether there is a sound card
void close();

}  // namespace speaker
}  // namespace engine
