// Plays all sounds of the game, by their numbers in the Sound table. For music see music.h.
//
//   SoundManager::Instance().PlayUI(4);
//
// At most six copies of an effect play at once; further ones are dropped. Pausing the game doesn't stop any sound.
#pragma once

#include "game/framework/scene_singleton.h"
#include "game/sound/music_ctrl.h"

namespace game {

class SoundManager : public CMonoInstance<SoundManager>, public MusicCtrl {
 public:
  void PlayUI(int id, float volume = 1, float pitch = 1);  // 0: no sound
  // Plays at that position. Returns the playing object, or null.
  Object* Play3D(int id, vec3 position, float volume = 1, float pitch = 1);
  void ClearAllSound();                                                 // stops all effects
  void DeInit();                                                        // also unloads their sounds
  void SetAudioListenerEnable(bool enabled) { setListening(enabled); }  // false: all sounds continue silently

  // The player's settings, which are stored. Effects that are playing aren't affected.
  bool GetSoundEnable() const { return soundOn_; }
  bool GetMusicEnable() const { return musicOn_; }
  void SetSoundEnable(bool on);
  void SetMusicEnable(bool on);
  bool ChangeSound();  // toggles it; returns the new value
  bool ChangeMusic();

 protected:
  void OnInstanceCreate() override;
  void frame(float dt) override;

 private:
  struct SoundAliveCtrl {
    int id;
    std::string soundPath;
    Ref<Source> audioSource;
    float left;  // seconds of game time until the source can be reused
  };
  struct Clip {
    Asset<Sound> sound;
    std::vector<Ref<Source>> idle;
  };
  const SoundRow* rowOf(int id, std::string_view asker) const;
  Source* PlayClip(const SoundRow& row, float volume);
  void RecycleSound(const SoundAliveCtrl& sound);
  void OnApplicationPause(bool);

  std::vector<SoundAliveCtrl> playingSounds_;
  std::unordered_map<std::string, Clip> clips_;  // by path
  bool soundOn_ = true, musicOn_ = true;
};

}  // namespace game
