// Music: one piece for each layer, faded in and out over a second. What is due where is in music.h.
//
// Music that is switched off plays on unheard. What is asked for last counts, whatever fade it comes upon.
#pragma once

#include "engine/audio/source.h"
#include "game/engine.h"

namespace game {

struct SoundRow;

enum class MusicPlayLayer {
  Main,    // of the main screen, or of the chapter
  Battle,  // of a boss
  Special  // short pieces over the others
};

class MusicCtrl {
 public:
  void PlayMusicNormal(int id, MusicPlayLayer layer, bool loop);    // from its beginning
  void PlayMusicFadeIn(int id, MusicPlayLayer layer, bool loop);    // goes on when it is there already
  void MusicFadeIn(MusicPlayLayer layer);                           // what the layer holds; the same below
  void MusicFadeOut(MusicPlayLayer layer, bool finishStop = true);  // else it plays on unheard
  void MusicHush(MusicPlayLayer layer);    // at once; it plays on unheard until it fades in again
  void MusicResume(MusicPlayLayer layer);  // at once as loud as it may be
  void MusicStop(MusicPlayLayer layer);
  int Playing(MusicPlayLayer layer) const;  // its id; 0: none

 protected:
  void AddSource(Source& source) { m_sourceList.push_back({.m_source = &source}); }  // the next layer's
  void SetMusicOn(bool on);
  void StepMusic(float dt);

 private:
  struct MusicData {
    Ref<Source> m_source;
    const SoundRow* m_tableData = nullptr;  // none: empty
    float level = 1, fade = 0;              // 0 … 1; its change a second
    bool finishStop = false;                // when it has faded out
  };
  MusicData* loaded(MusicPlayLayer layer);  // none when it is empty
  void setLevel(MusicPlayLayer layer, float level);
  bool load(int id, MusicData& data);
  void setVolume(const MusicData& data) const;

  std::vector<MusicData> m_sourceList;
  float m_volumnRatio = 1;
};

}  // namespace game
