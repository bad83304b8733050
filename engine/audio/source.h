// Sounds in the scene.
#pragma once

#include "engine/base/assets.h"
#include "engine/scene/component.h"
#include "engine/scene/fields.h"

namespace engine {

struct Sound;                // load<Sound>("Sound/Sfx/button")
float length(const Sound&);  // seconds

// One voice. Its fields may be changed at any time and are heard from the next frame on. It falls silent when its sound
// is set to none or another, and when its object is deactivated or destroyed. Time scale 0 leaves it alone.
class Source : public Component {
 public:
  Asset<Sound> sound;
  float volume = 1;
  int priority = 128;  // the largest numbers are dropped first when there are too many sounds
  bool loop = false, mute = false;
  bool placed = false;  // softer and to one side with the distance (ears.h)

  static void describe(Fields<Source>& f);

  void play();  // from the beginning
  void pause();
  void resume();
  void stop();
  bool playing() const;  // not while it is paused

 protected:
  void late(float) override;
  void disabled() override { stop(); }

 private:
  Asset<Sound> heard_;
  uint64_t voice_ = 0;
};

void setListening(bool listening);  // false: all is silent but goes on
bool isListening();

}  // namespace engine
