// Music: one piece for each layer, faded in and out over a second of game time.
//
// Music that is switched off plays on unheard. Whoever starts a fade can't take it back: it goes on over what is played
// on its layer meanwhile.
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
  void MusicStop(MusicPlayLayer layer);

 protected:
  void AddSource(Source& source) { m_sourceList.push_back({&source, nullptr}); }  // the next layer's
  void SetMusicOn(bool on);                                                       // ends no fade
  void StepMusic(float dt);

 private:
  struct MusicData {
    Ref<Source> m_source;
    const SoundRow* m_tableData;  // none: empty
  };
  struct MusicUpdateCtrl {
    Ref<Source> source;
    float from, to, time = 0;
    bool finishStop;
  };
  MusicData* loaded(MusicPlayLayer layer);  // none when it is empty
  bool load(int id, MusicData& data);
  void ramp(const MusicData& data, float from, float to, bool finishStop);
  float volumeOf(const MusicData& data) const;

  std::vector<MusicData> m_sourceList;
  std::vector<MusicUpdateCtrl> m_updateList;
  float m_volumnRatio = 1;
};

}  // namespace game
