/*
 * Plays one source for each layer, which must have been added before music is played on it.
 * Starting a piece stores its table row with the source, and that row marks the layer as occupied
 * and gives its volume. Fades are entries in a list of their own, which StepMusic() advances and
 * removes when their time is up.
 */
#include "game/services/sound/music_ctrl.h"

#include "game/resources/resource_manager.h"
#include "game/tables/resources.h"

namespace game {

namespace {

constexpr float FadeDuration = 1;

}  // namespace

MusicCtrl::MusicData* MusicCtrl::loaded(MusicPlayLayer layer) {
  // A layer without a source gives null here, so fading or stopping it does nothing, whereas the
  // Play methods throw through at().
  MusicData* data = size_t(layer) < m_sourceList.size() ? &m_sourceList[size_t(layer)] : nullptr;
  return data && data->m_tableData && data->m_source ? data : nullptr;
}

bool MusicCtrl::load(int id, MusicData& data) {
  const SoundRow* row = CsvAssistant::GetSoundCsv().GetRowByKey(id);
  // Leaves before anything is changed, so an unknown id lets the present piece play on.
  if (!row) return false;
  data.m_tableData = row;
  data.m_source->sound = ResourceManager::Load<Sound>(row->Path);
  data.m_source->priority = row->Priority;
  return true;
}

float MusicCtrl::volumeOf(const MusicData& data) const { return data.m_tableData->Volumn * m_volumnRatio; }

void MusicCtrl::ramp(const MusicData& data, float from, float to, bool finishStop) {
  // Set at once, or the old volume would be heard until the next StepMusic().
  data.m_source->volume = from;
  m_updateList.push_back({.source = data.m_source, .from = from, .to = to, .finishStop = finishStop});
}

void MusicCtrl::PlayMusicNormal(int id, MusicPlayLayer layer, bool loop) {
  MusicData& data = m_sourceList.at(size_t(layer));
  if (!load(id, data)) return;
  data.m_source->volume = volumeOf(data);
  data.m_source->loop = loop;
  data.m_source->play();
}

void MusicCtrl::PlayMusicFadeIn(int id, MusicPlayLayer layer, bool loop) {
  MusicData& data = m_sourceList.at(size_t(layer));
  // The same piece is not loaded again, so it keeps its position and only its volume starts from
  // 0.
  const bool isThere = data.m_tableData && data.m_tableData->id == id;
  if (!isThere && !load(id, data)) return;
  data.m_source->loop = loop;
  ramp(data, 0, volumeOf(data), false);
  if (!data.m_source->playing()) data.m_source->play();
}

void MusicCtrl::MusicFadeIn(MusicPlayLayer layer) {
  MusicData* data = loaded(layer);
  if (!data) return;
  ramp(*data, 0, volumeOf(*data), false);
  if (!data->m_source->playing()) data->m_source->play();
}

void MusicCtrl::MusicFadeOut(MusicPlayLayer layer, bool finishStop) {
  if (MusicData* data = loaded(layer)) ramp(*data, volumeOf(*data), 0, finishStop);
}

void MusicCtrl::MusicStop(MusicPlayLayer layer) {
  MusicData* data = loaded(layer);
  if (!data) return;
  // Marks the layer as empty: fades and volume changes then pass it over, and PlayMusicFadeIn()
  // with the same id loads the piece anew.
  data->m_tableData = nullptr;
  data->m_source->sound = nullptr;
}

void MusicCtrl::SetMusicOn(bool on) {
  // A ratio of 0 silences the sources without stopping them, so switching on again restores each
  // volume from its row.
  m_volumnRatio = on ? 1 : 0;
  for (const MusicData& data : m_sourceList) {
    if (data.m_tableData && data.m_source) data.m_source->volume = volumeOf(data);
  }
}

void MusicCtrl::StepMusic(float dt) {
  // Going backwards also makes it possible to erase the current entry, since those that move up
  // have already been handled.
  for (size_t i = m_updateList.size(); i-- > 0;) {  // the fade that began first has the last word
    MusicUpdateCtrl& fade = m_updateList[i];
    fade.time += dt;
    // Half a second into a fade from 0 to 0.8 the volume is 0.4. The minimum stops a long frame
    // from overshooting, so the last step lands exactly on the target.
    if (fade.source) fade.source->volume = std::lerp(fade.from, fade.to, std::min(fade.time / FadeDuration, 1.f));
    if (fade.time < FadeDuration) continue;
    // A source that no longer exists is skipped, but its fade still runs out and is removed.
    if (fade.source && fade.finishStop) fade.source->stop();
    m_updateList.erase(m_updateList.begin() + std::ptrdiff_t(i));
  }
}

}  // namespace game
