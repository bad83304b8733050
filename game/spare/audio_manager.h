// Nothing uses this yet: panels and battles play by SoundManager, which knows nothing of these sounds.
//
// Sounds whose volume the player sets in percent, for those who want to keep hold of what plays.
//
//   AudioComponent* wheel = AudioManager::Instance().Play(clip, {.volume = 0.5f, .parent = &cart});
//
// At most five copies of one sound at once. Effects end by themselves, also while the game is paused.
#pragma once

#include "engine/audio/source.h"
#include "game/framework/scene_singleton.h"
#include "game/resources/local_scene_object_pool.h"

namespace game {

class AudioComponent : public Component {  // one voice; idle ones wait in the manager's pool
 public:
  void Stop() { m_source->sound = nullptr; }
  void Pause() { m_source->pause(), m_isPaused = true; }
  void Resume() { m_source->resume(), m_isPaused = false; }
  void SetLocalVolume(float volume) { m_volume = volume; }  // a share of what the player has set
  float GetVolume() const;
  void FadeIn() { m_fade = 1; }  // a second for all the way, from where it stands
  void FadeOut() { m_fade = -1; }

 protected:
  void created() override { m_source = &object().add<Source>(); }
  void frame(float) override;

 private:
  friend class AudioManager;
  Ref<Source> m_source;
  bool m_isMusic = false, m_isPaused = false;
  bool m_isHeld = false;  // by who has taken it from the pool
  float m_volume = 1;
  float m_fade = 0;
  int m_id = 0;
};

class AudioManager : public CMonoInstance<AudioManager> {
 public:
  struct Way {
    bool isMusic = false;  // goes on without end in place of the last piece, with the volume of the music
    float volume = 1;
    int id = 0;                // 0: as many copies as you like
    bool ignoreCount = false;  // so are these, which still count for others
    Object* parent = nullptr;  // where it is heard from; none: everywhere
  };
  AudioComponent* Play(const Asset<Sound>& clip, Way way);  // none when there are too many
  AudioComponent* Play(int id, bool isMusic = false);       // of the Sound table; 0 ends the music

  // A voice to play on again and again, until it is given back.
  AudioComponent& GetAudioComponent();
  void RecycleAudioComponent(AudioComponent& component);
  bool Play(AudioComponent& component, const Asset<Sound>& clip, const Way& way);  // false: there are too many
  void ResetCounter();                                                             // what sounds now no longer counts

  void PlayMissionBGMusic(int missionId);
  void PlaySpecialMusic(int id, bool loop, float volume);  // besides the other music
  void StopSpecialMusic();
  void MusicFadeIn();
  void MusicFadeOut();

  // Kept for the next time.
  void SetSoundVolume(int percent);
  void SetMusicVolume(int percent);
  void SetAllVolume(int percent);
  void SetSoundMute(bool mute);
  void SetMusicMute(bool mute);
  float SoundVolume() const { return m_sound.volume; }  // 0 … 1
  float MusicVolume() const { return m_music.volume; }
  bool SoundMuteState() const { return m_sound.mute; }
  bool MusicMuteState() const { return m_music.mute; }

 protected:
  void OnInstanceCreate() override;

 private:
  friend class AudioComponent;
  struct Level {
    float volume = 1;
    bool mute = false;
  };
  const Level& levelOf(const AudioComponent& component) const { return component.m_isMusic ? m_music : m_sound; }
  bool CheckAudioCounter(int id) const;
  bool MayPlay(const Asset<Sound>& clip, const Way& way) const {
    return clip && (way.ignoreCount || CheckAudioCounter(way.id));
  }
  AudioComponent& start(AudioComponent& component, const Asset<Sound>& clip, const Way& way);
  AudioComponent& take(Ref<AudioComponent>& component);
  void Recycle(AudioComponent& component);

  Ref<LocalSceneObjectPool> m_pool;
  std::vector<Ref<AudioComponent>> m_components;  // all, idle ones too
  Ref<AudioComponent> m_musicComponent, m_specialMusicComponent;
  Level m_sound, m_music;
};

}  // namespace game
