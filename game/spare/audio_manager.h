// Plays sounds and returns a component to control them. The player sets their volume in percent. The game uses
// SoundManager instead, which is separate from this.
//
//   AudioComponent* wheel = AudioManager::Instance().Play(clip, {.volume = 0.5f, .parent = &cart});
//
// At most five copies of a sound play at once. Effects end by themselves, even while the game is paused.
#pragma once

#include "engine/audio/source.h"
#include "game/framework/scene_singleton.h"
#include "game/resources/local_scene_object_pool.h"

namespace game {

class AudioComponent : public Component {  // one source; idle ones wait in the manager's pool
 public:
  void Stop() { source_->sound = nullptr; }
  void Pause() { source_->pause(), isPaused_ = true; }
  void Resume() { source_->resume(), isPaused_ = false; }
  void SetLocalVolume(float volume) { volume_ = volume; }  // a share of the player's volume
  float GetVolume() const;
  void FadeIn() { fade_ = 1; }  // from the present volume; a full fade takes a second
  void FadeOut() { fade_ = -1; }

 protected:
  void created() override { source_ = &object().add<Source>(); }
  void frame(float) override;

 private:
  friend class AudioManager;
  Ref<Source> source_;
  bool isMusic_ = false, isPaused_ = false;
  bool isHeld_ = false;  // taken from the pool by a caller
  float volume_ = 1;
  float fade_ = 0;
  int id_ = 0;
};

class AudioManager : public CMonoInstance<AudioManager> {
 public:
  struct Way {
    bool isMusic = false;  // loops, replaces the previous piece, and uses the volume of music
    float volume = 1;
    int id = 0;                // 0: any number of copies
    bool ignoreCount = false;  // neither limited nor counted
    Object* parent = nullptr;  // its position in the scene; null: everywhere
  };
  AudioComponent* Play(const Asset<Sound>& clip, Way way);  // null if too many are playing
  AudioComponent* Play(int id, bool isMusic = false);       // from the Sound table; 0 stops the music

  // A source for repeated use, until you return it.
  AudioComponent& GetAudioComponent();
  void RecycleAudioComponent(AudioComponent& component);
  bool Play(AudioComponent& component, const Asset<Sound>& clip, const Way& way);  // false: too many are playing
  void ResetCounter();                                                             // excludes sounds that are playing

  void PlayMissionBGMusic(int missionId);
  void PlaySpecialMusic(int id, bool loop, float volume);  // in addition to the other music
  void StopSpecialMusic();
  void MusicFadeIn();
  void MusicFadeOut();

  // Stored settings.
  void SetSoundVolume(int percent);
  void SetMusicVolume(int percent);
  void SetAllVolume(int percent);
  void SetSoundMute(bool mute);
  void SetMusicMute(bool mute);
  float SoundVolume() const { return sound_.volume; }  // 0 … 1
  float MusicVolume() const { return music_.volume; }
  bool SoundMuteState() const { return sound_.mute; }
  bool MusicMuteState() const { return music_.mute; }

 protected:
  void OnInstanceCreate() override;

 private:
  friend class AudioComponent;
  struct Level {
    float volume = 1;
    bool mute = false;
  };
  const Level& levelOf(const AudioComponent& component) const { return component.isMusic_ ? music_ : sound_; }
  bool CheckAudioCounter(int id) const;
  bool MayPlay(const Asset<Sound>& clip, const Way& way) const {
    return clip && (way.ignoreCount || CheckAudioCounter(way.id));
  }
  AudioComponent& start(AudioComponent& component, const Asset<Sound>& clip, const Way& way);
  AudioComponent& take(Ref<AudioComponent>& component);
  void Recycle(AudioComponent& component);

  Ref<LocalSceneObjectPool> pool_;
  std::vector<Ref<AudioComponent>> components_;  // including idle ones
  Ref<AudioComponent> musicComponent_, specialMusicComponent_;
  Level sound_, music_;
};

}  // namespace game
