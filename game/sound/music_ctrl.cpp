/*
 * Keeps one audio source for each layer and moves its level towards 0 or 1. The fade methods just
 * set level, fade and finishStop; StepMusic() has to be called regularly to do the fading and to
 * stop the source at the end where that was asked. Sources must be added in layer order before a
 * layer can play.
 */
#include "game/sound/music_ctrl.h"

#include <algorithm>

#include "game/resources/resource_manager.h"
#include "game/tables/resources.h"

namespace game {

namespace {

constexpr float FadeDuration = 1;

}  // namespace

MusicCtrl::MusicData* MusicCtrl::loaded(MusicPlayLayer layer) {
  MusicData* data = size_t(layer) < sourceList_.size() ? &sourceList_[size_t(layer)] : nullptr;
  return data && data->tableData && data->source ? data : nullptr;
}

bool MusicCtrl::load(int id, MusicData& data) {
  const SoundRow* row = CsvAssistant::GetSoundCsv().GetRowByKey(id);
  if (!row) return false;
  // Written after the check, so an unknown id leaves the layer as it was.
  data.tableData = row;
  data.source->sound = ResourceManager::Load<Sound>(row->Path);
  data.source->priority = row->Priority;
  return true;
}

void MusicCtrl::setVolume(const MusicData& data) const {
  // For example, 0.8 in the table at level 0.5 gives 0.4, or 0 while music is off.
  data.source->volume = data.tableData->Volumn * volumeRatio_ * data.level;
}

void MusicCtrl::PlayMusicNormal(int id, MusicPlayLayer layer, bool loop) {
  MusicData& data = sourceList_.at(size_t(layer));
  if (!load(id, data)) return;
  // During a fade the level is kept, so the new piece takes over the fade where it stands.
  if (data.fade == 0) data.level = 1;
  setVolume(data);
  data.source->loop = loop;
  data.source->play();
}

void MusicCtrl::PlayMusicFadeIn(int id, MusicPlayLayer layer, bool loop) {
  MusicData& data = sourceList_.at(size_t(layer));
  if (Playing(layer) != id) {
    if (!load(id, data)) return;
    // MusicFadeIn() calls play() if the source isn't playing, so this makes the new piece start.
    data.source->stop();
  }
  data.source->loop = loop;
  MusicFadeIn(layer);
}

void MusicCtrl::MusicFadeIn(MusicPlayLayer layer) {
  MusicData* data = loaded(layer);
  if (!data) return;
  if (!data->source->playing()) data->source->play();
  // The order matters: MusicHush() clears the fade that MusicRise() sets, and MusicRise() ignores
  // a source that isn't playing yet.
  MusicHush(layer);
  MusicRise(layer);
}

void MusicCtrl::MusicRise(MusicPlayLayer layer) {
  if (Playing(layer) != 0) sourceList_[size_t(layer)].fade = 1 / FadeDuration;
}

void MusicCtrl::MusicFadeOut(MusicPlayLayer layer, bool finishStop) {
  MusicData* data = loaded(layer);
  if (!data) return;
  // A layer already at level 0 is finished by the next StepMusic().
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
  // Without a row, loaded() counts the layer as empty, yet the source stays for the next piece.
  data->tableData = nullptr;
  data->source->sound = nullptr;
}

int MusicCtrl::Playing(MusicPlayLayer layer) const {
  const MusicData* data = const_cast<MusicCtrl*>(this)->loaded(layer);
  return data && data->source->playing() ? data->tableData->id : 0;
}

void MusicCtrl::SetMusicOn(bool on) {
  volumeRatio_ = on ? 1 : 0;
  for (const MusicData& data : sourceList_) {
    if (data.tableData && data.source) setVolume(data);
  }
}

void MusicCtrl::StepMusic(float dt) {
  for (MusicData& data : sourceList_) {
    if (data.fade == 0 || !data.source) continue;
    // The clamp makes the level land exactly on 0 or 1, which the comparisons below rely on: 0.01
    // - 0.016 becomes 0.
    data.level = std::clamp(data.level + data.fade * dt, 0.f, 1.f);
    if (data.tableData) setVolume(data);  // a fade also ends after MusicStop, or the next piece would follow it
    if (data.level == 0 && data.finishStop) data.source->stop();
    if (data.level == 0 || data.level == 1) data.fade = 0;
  }
}

}  // namespace game
