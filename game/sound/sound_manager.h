// All that the game lets hear, by its numbers in the Sound table. Music: see music.h.
//
//   SoundManager::Instance().PlayUI(4);
//
// At most six copies of an effect sound at once; a seventh is dropped. Pausing the game silences nothing.
#pragma once

#include "game/framework/scene_singleton.h"
#include "game/sound/music_ctrl.h"

namespace game {

class SoundManager : public CMonoInstance<SoundManager>, public MusicCtrl {
 public:
  void PlayUI(int id, float volume = 1);                    // 0 is no sound
  Object* Play3D(int id, vec3 position, float volume = 1);  // heard from there; answers what sounds, or none
  void ClearAllSound();                                     // ends all effects
  void DeInit();                                            // and forgets what they were made of
  void SetAudioListenerEnable(bool enabled) { setListening(enabled); }  // false: all goes on unheard

  // The player's settings, kept for the next time. Effects that sound already go on.
  bool GetSoundEnable() const { return m_soundOn; }
  bool GetMusicEnable() const { return m_musicOn; }
  void SetSoundEnable(bool on);
  void SetMusicEnable(bool on);
  bool ChangeSound();  // to the other; answers which
  bool ChangeMusic();

 protected:
  void OnInstanceCreate() override;
  void frame(float dt) override;

 private:
  struct SoundAliveCtrl {
    int m_id;
    std::string m_soundPath;
    Ref<Source> m_audioSource;
    float m_left;  // seconds of game until it can be used again
  };
  struct Clip {
    Asset<Sound> sound;
    std::vector<Ref<Source>> idle;
  };
  const SoundRow* rowOf(int id, std::string_view asker) const;
  Source* PlayClip(const SoundRow& row, float volume);
  void RecycleSound(const SoundAliveCtrl& sound);
  void OnApplicationPause(bool);

  std::vector<SoundAliveCtrl> m_playingSounds;
  std::unordered_map<std::string, Clip> m_clips;  // by path
  bool m_soundOn = true, m_musicOn = true;
};

}  // namespace game
