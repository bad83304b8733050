// Plays music: one piece in each layer, faded in and out over a second. music.h decides which.
//
// Music that is switched off continues silently. The last call counts, even during a fade.
#pragma once

#include "engine/audio/source.h"
#include "game/engine.h"

namespace game {

struct SoundRow;

enum class MusicPlayLayer {
  Main,    // for the main screen or a chapter
  Battle,  // for a boss
  Special  // for presents
};

class MusicCtrl {
 public:
  void PlayMusicNormal(int id, MusicPlayLayer layer, bool loop);    // starts from the beginning; a running fade goes on
  void PlayMusicFadeIn(int id, MusicPlayLayer layer, bool loop);    // continues from silence if it is already playing
  void MusicFadeIn(MusicPlayLayer layer);                           // here and below: the layer's current piece
  void MusicRise(MusicPlayLayer layer);                             // from the present volume, if it is playing
  void MusicFadeOut(MusicPlayLayer layer, bool finishStop = true);  // finishStop false: it continues silently
  void MusicHush(MusicPlayLayer layer);    // at once; continues silently until the next fade-in
  void MusicResume(MusicPlayLayer layer);  // at full volume at once
  void MusicStop(MusicPlayLayer layer);
  int Playing(MusicPlayLayer layer) const;  // id; 0: none

 protected:
  void AddSource(Source& source) { sourceList_.push_back({.source = &source}); }  // for the next layer
  void SetMusicOn(bool on);
  void StepMusic(float dt);

 private:
  struct MusicData {
    Ref<Source> source;
    const SoundRow* tableData = nullptr;  // null: empty
    float level = 1, fade = 0;            // 0 … 1; change per second
    bool finishStop = false;              // after fading out
  };
  MusicData* loaded(MusicPlayLayer layer);  // null if the layer is empty
  void setLevel(MusicPlayLayer layer, float level);
  bool load(int id, MusicData& data);
  void setVolume(const MusicData& data) const;

  std::vector<MusicData> sourceList_;
  float volumeRatio_ = 1;
};

}  // namespace game
