#include "game/spare/audio_manager.h"

#include "engine/app/frame.h"
#include "engine/base/settings.h"
#include "game/resources/res.h"
#include "game/tables/mission.h"
#include "game/tables/resources.h"

namespace game {

namespace {

constexpr int MostCopies = 5;
constexpr const char *SoundVolumeKey = "Plomtree_SoundVolume", *MusicVolumeKey = "Plomtree_MusicVolume",
                     *SoundMuteKey = "Plomtree_SoundMute", *MusicMuteKey = "Plomtree_MusicMute";

void setVolume(float& volume, int percent, const char* key) {
  volume = float(std::clamp(percent, 0, 100)) / 100;
  settings().set<double>(key, volume);
}
void setMute(bool& mute, bool on, const char* key) {
  mute = on;
  settings().set<int>(key, on);
}

const SoundRow* rowOf(int id) { return CsvAssistant::GetSoundCsv().GetRowByKey(id); }

}  // namespace

float AudioComponent::GetVolume() const { return m_volume * AudioManager::Instance().levelOf(*this).volume; }

void AudioComponent::frame(float) {
  m_volume = std::clamp(m_volume + m_fade * now().realDt, 0.f, 1.f);
  if (m_volume == 0 || m_volume == 1) m_fade = 0;
  m_source->volume = GetVolume();
  m_source->mute = AudioManager::Instance().levelOf(*this).mute;
  const bool isOver = !m_isMusic && !m_isPaused && !m_source->playing();
  if (isOver && !m_isHeld) AudioManager::Instance().Recycle(*this);
}

void AudioManager::OnInstanceCreate() {
  m_sound = {float(settings().get<double>(SoundVolumeKey, 1)), settings().get<int>(SoundMuteKey) == 1};
  m_music = {float(settings().get<double>(MusicVolumeKey, 1)), settings().get<int>(MusicMuteKey) == 1};
  m_pool = &LocalSceneObjectPool::Create(object());
  Object& one = create("AudioComponent", &m_pool->object());
  one.add<AudioComponent>();
  m_pool->CreateCache<AudioComponent>(one);
}

void AudioManager::Recycle(AudioComponent& component) {
  if (m_specialMusicComponent == Ref(&component)) m_specialMusicComponent = {};  // a short piece, which ends by itself
  m_pool->EnQueue<AudioComponent>(component.object());
}

// ---- playing

bool AudioManager::CheckAudioCounter(int id) const {
  const auto sounds = [=](const Ref<AudioComponent>& one) {
    return one && one->m_id == id && one->m_source->playing();
  };
  return id <= 0 || std::count_if(m_components.begin(), m_components.end(), sounds) < MostCopies;
}

AudioComponent& AudioManager::take(Ref<AudioComponent>& component) {
  if (!component) component = m_pool->DeQueue<AudioComponent>();
  return *component;
}

AudioComponent& AudioManager::start(AudioComponent& component, const Asset<Sound>& clip, const Way& way) {
  if (std::find(m_components.begin(), m_components.end(), Ref(&component)) == m_components.end()) {
    m_components.push_back(&component);
  }
  component.object().setParent(way.parent ? way.parent : &object());
  component.object().setPosition(vec3(0));
  component.m_isMusic = way.isMusic;
  component.m_isPaused = false;
  component.m_volume = way.volume;
  component.m_fade = 0;
  component.m_id = way.id;
  Source& source = *component.m_source;
  source.sound = clip;
  source.loop = way.isMusic;
  source.placed = way.parent != nullptr;
  source.volume = component.GetVolume();
  source.mute = levelOf(component).mute;
  source.play();
  return component;
}

AudioComponent* AudioManager::Play(const Asset<Sound>& clip, Way way) {
  if (!MayPlay(clip, way)) return nullptr;
  Ref<AudioComponent> effect;
  return &start(take(way.isMusic ? m_musicComponent : effect), clip, way);
}

AudioComponent* AudioManager::Play(int id, bool isMusic) {
  if (id == 0 && isMusic && m_musicComponent) m_musicComponent->Stop();
  const SoundRow* row = id == 0 ? nullptr : rowOf(id);
  return row ? Play(Res::Load<Sound>(row->Path), {.isMusic = isMusic, .volume = row->Volumn, .id = id}) : nullptr;
}

AudioComponent& AudioManager::GetAudioComponent() {
  AudioComponent& component = *m_pool->DeQueue<AudioComponent>();
  component.m_isHeld = true;
  return component;
}

void AudioManager::RecycleAudioComponent(AudioComponent& component) {
  if (std::exchange(component.m_isHeld, false)) Recycle(component);
}

bool AudioManager::Play(AudioComponent& component, const Asset<Sound>& clip, const Way& way) {
  if (!MayPlay(clip, way)) return false;
  start(component, clip, way);
  return true;
}

void AudioManager::ResetCounter() {
  for (const Ref<AudioComponent>& one : m_components) {
    if (one) one->m_id = 0;
  }
}

void AudioManager::PlayMissionBGMusic(int missionId) {
  const MissionRow* row = CsvAssistant::GetMissionCsv().GetRowByKey(missionId);
  if (row) Play(row->BgMusicId, true);
}

void AudioManager::PlaySpecialMusic(int id, bool loop, float volume) {
  const SoundRow* row = rowOf(id);
  if (!row || !CheckAudioCounter(id)) return;
  start(take(m_specialMusicComponent), Res::Load<Sound>(row->Path), {.isMusic = loop, .volume = volume, .id = id});
}
void AudioManager::StopSpecialMusic() {
  if (m_specialMusicComponent) m_specialMusicComponent->Stop();
}

void AudioManager::MusicFadeIn() {
  if (m_musicComponent) m_musicComponent->FadeIn();
}
void AudioManager::MusicFadeOut() {
  if (m_musicComponent) m_musicComponent->FadeOut();
}

// ---- the player's settings

void AudioManager::SetSoundVolume(int percent) { setVolume(m_sound.volume, percent, SoundVolumeKey); }
void AudioManager::SetMusicVolume(int percent) { setVolume(m_music.volume, percent, MusicVolumeKey); }
void AudioManager::SetAllVolume(int percent) {
  SetSoundVolume(percent);
  SetMusicVolume(percent);
}
void AudioManager::SetSoundMute(bool mute) { setMute(m_sound.mute, mute, SoundMuteKey); }
void AudioManager::SetMusicMute(bool mute) { setMute(m_music.mute, mute, MusicMuteKey); }

}  // namespace game
