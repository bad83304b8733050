// Sounds in the scene.
#pragma once

#include "engine/base/assets.h"
#include "engine/scene/component.h"
#include "engine/scene/fields.h"

namespace engine {

struct Sound;                // load<Sound>("Sound/Sfx/button")
float length(const Sound&);  // seconds

// Plays one sound at a time. You can change its fields at any time; changes are heard from the next frame on. It falls
// silent when you change or remove its sound, and when its object is deactivated or destroyed. It ignores the game's
// time scale.
class Source : public Component {
 public:
  Asset<Sound> sound;
  float volume = 1;
  float pitch = 1;     // at least 1; read when the sound begins
  int priority = 128;  // if there are too many sounds, the largest numbers are dropped first
  bool loop = false, mute = false;
  bool placed = false;  // placed in the arena: quieter with distance, and panned (ears.h)

  static void describe(Fields<Source>& f);

  void play();  // from the beginning
  void pause();
  void resume();
  void stop();
  bool playing() const;  // false while paused

 protected:
  void late(float) override;
  void disabled() override { stop(); }

 private:
  Asset<Sound> heard_;
  uint64_t voice_ = 0;
};

void setListening(bool listening);  // false: everything is silent but continues
bool isListening();

}  // namespace engine
