#include "game/sound/music_ctrl.h"

#include <algorithm>

#include "game/resources/resource_manager.h"
#include "game/tables/resources.h"

namespace game {

namespace {

constexpr float FadeDuration = 1;

}  // namespace

MusicCtrl::MusicData* MusicCtrl::loaded(MusicPlayLayer layer) {
  MusicData* data = size_t(layer) < m_sourceList.size() ? &m_sourceList[size_t(layer)] : nullptr;
  return data && data->m_tableData && data->m_source ? data : nullptr;
}

bool MusicCtrl::load(int id, MusicData& data) {
  const SoundRow* row = CsvAssistant::GetSoundCsv().GetRowByKey(id);
  if (!row) return false;
  data.m_tableData = row;
  data.m_source->sound = ResourceManager::Load<Sound>(row->Path);
  data.m_source->priority = row->Priority;
  return true;
}

void MusicCtrl::setVolume(const MusicData& data) const {
  data.m_source->volume = data.m_tableData->Volumn * m_volumnRatio * data.level;
}

void MusicCtrl::PlayMusicNormal(int id, MusicPlayLayer layer, bool loop) {
  MusicData& data = m_sourceList.at(size_t(layer));
  if (!load(id, data)) return;
  data.level = 1;
  data.fade = 0;
  setVolume(data);
  data.m_source->loop = loop;
  data.m_source->play();
}

void MusicCtrl::PlayMusicFadeIn(int id, MusicPlayLayer layer, bool loop) {
  MusicData& data = m_sourceList.at(size_t(layer));
  if (Playing(layer) != id) {
    if (!load(id, data)) return;
    data.m_source->stop();
  }
  data.m_source->loop = loop;
  MusicFadeIn(layer);
}

void MusicCtrl::MusicFadeIn(MusicPlayLayer layer) {
  MusicData* data = loaded(layer);
  if (!data) return;
  if (!data->m_source->playing()) {
    data->level = 0;
    setVolume(*data);
    data->m_source->play();
  }
  data->fade = 1 / FadeDuration;
  setVolume(*data);
}

void MusicCtrl::MusicFadeOut(MusicPlayLayer layer, bool finishStop) {
  MusicData* data = loaded(layer);
  if (!data) return;
  data->fade = -1 / FadeDuration;
  data->finishStop = finishStop;
}

void MusicCtrl::setLevel(MusicPlayLayer layer, float level) {
  MusicData* data = loaded(layer);
  if (!data) return;
  data->level = level;
  data->fade = 0;
  setVolume(*data);
}
void MusicCtrl::MusicHush(MusicPlayLayer layer) { setLevel(layer, 0); }
void MusicCtrl::MusicResume(MusicPlayLayer layer) { setLevel(layer, 1); }

void MusicCtrl::MusicStop(MusicPlayLayer layer) {
  MusicData* data = loaded(layer);
  if (!data) return;
  data->m_tableData = nullptr;
  data->m_source->sound = nullptr;
}

int MusicCtrl::Playing(MusicPlayLayer layer) const {
  const MusicData* data = const_cast<MusicCtrl*>(this)->loaded(layer);
  return data && data->m_source->playing() ? data->m_tableData->id : 0;
}

void MusicCtrl::SetMusicOn(bool on) {
  m_volumnRatio = on ? 1 : 0;
  for (const MusicData& data : m_sourceList) {
    if (data.m_tableData && data.m_source) setVolume(data);
  }
}

void MusicCtrl::StepMusic(float dt) {
  for (MusicData& data : m_sourceList) {
    if (data.fade == 0 || !data.m_tableData || !data.m_source) continue;
    data.level = std::clamp(data.level + data.fade * dt, 0.f, 1.f);
    setVolume(data);
    if (data.level == 0 && data.finishStop) data.m_source->stop();
    if (data.level == 0 || data.level == 1) data.fade = 0;
  }
}

}  // namespace game
