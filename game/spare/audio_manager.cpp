/*
 * Plays sounds and music through pooled components. A play call checks whether it may start,
 * take() fetches a component, and start() sets it up and plays it; from then on
 * AudioComponent::frame() applies fades and settings and returns finished effects to the pool.
 * Main music and special music have a component each, so a new piece replaces the old one there.
 * Volumes and mutes are read at creation and stored when they change.
 */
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
  // Kept as a fraction: 55 gives 0.55, and 130 is cut to 1.
  volume = float(std::clamp(percent, 0, 100)) / 100;
  settings().set<double>(key, volume);
}
void setMute(bool& mute, bool on, const char* key) {
  mute = on;
  settings().set<int>(key, on);
}

const SoundRow* rowOf(int id) { return CsvAssistant::GetSoundCsv().GetRowByKey(id); }

}  // namespace

float AudioComponent::GetVolume() const { return volume_ * AudioManager::Instance().levelOf(*this).volume; }

void AudioComponent::frame(float) {
  volume_ = std::clamp(volume_ + fade_ * now().realDt, 0.f, 1.f);
  if (volume_ == 0 || volume_ == 1) fade_ = 0;
  // Written in each frame so that changed settings reach sounds that are already playing.
  source_->volume = GetVolume();
  source_->mute = AudioManager::Instance().levelOf(*this).mute;
  // Music keeps its component after its end, and a paused source isn't playing but isn't over
  // either.
  const bool isOver = !isMusic_ && !isPaused_ && !source_->playing();
  // A held component stays with whoever took it until RecycleAudioComponent().
  if (isOver && !isHeld_) AudioManager::Instance().Recycle(*this);
}

void AudioManager::OnInstanceCreate() {
  sound_ = {float(settings().get<double>(SoundVolumeKey, 1)), settings().get<int>(SoundMuteKey) == 1};
  music_ = {float(settings().get<double>(MusicVolumeKey, 1)), settings().get<int>(MusicMuteKey) == 1};
  settings().set<double>(SoundVolumeKey, sound_.volume);
  settings().set<double>(MusicVolumeKey, music_.volume);
  settings().set<int>(SoundMuteKey, sound_.mute);
  settings().set<int>(MusicMuteKey, music_.mute);
  pool_ = &LocalSceneObjectPool::Create(object());
  Object& one = create("AudioComponent", &pool_->object());
  one.add<AudioComponent>();
  pool_->CreateCache<AudioComponent>(one);
}

void AudioManager::Recycle(AudioComponent& component) {
  // Without this, StopSpecialMusic() could stop an unrelated sound that has since been given the
  // component.
  if (specialMusicComponent_ == Ref(&component)) specialMusicComponent_ = {};  // a short piece, which ends by itself
  pool_->EnQueue<AudioComponent>(component.object());
}

// ---- playing

bool AudioManager::CheckAudioCounter(int id) const {
  const auto sounds = [=](const Ref<AudioComponent>& one) { return one && one->id_ == id && one->source_->playing(); };
  // With five playing, the sixth copy is refused; ids of 0 or less aren't limited.
  return id <= 0 || std::count_if(components_.begin(), components_.end(), sounds) < MostCopies;
}

AudioComponent& AudioManager::take(Ref<AudioComponent>& component) {
  // An empty reference is filled for the caller, so musicComponent_ is drawn from the pool once
  // and then reused.
  if (!component) component = pool_->DeQueue<AudioComponent>();
  return *component;
}

AudioComponent& AudioManager::start(AudioComponent& component, const Asset<Sound>& clip, const Way& way) {
  // Components come back from the pool, and a second entry would count one sound twice.
  if (std::find(components_.begin(), components_.end(), Ref(&component)) == components_.end()) {
    components_.push_back(&component);
  }
  component.object().setParent(way.parent ? way.parent : &object());
  component.object().setPosition(vec3(0));
  component.isMusic_ = way.isMusic;
  component.isPaused_ = false;
  component.volume_ = way.volume;
  component.fade_ = 0;
  // An id of 0 keeps the sound out of the count in CheckAudioCounter().
  component.id_ = way.ignoreCount ? 0 : way.id;
  Source& source = *component.source_;
  source.sound = clip;
  source.loop = way.isMusic;
  source.placed = way.parent != nullptr;
  // Needs volume_ from above, or the sound would start at the volume of the component's previous
  // use.
  source.volume = component.GetVolume();
  source.mute = levelOf(component).mute;
  source.play();
  return component;
}

AudioComponent* AudioManager::Play(const Asset<Sound>& clip, Way way) {
  if (!MayPlay(clip, way)) return nullptr;
  // Stays empty for an effect, so that take() draws a new component and effects can overlap.
  Ref<AudioComponent> effect;
  return &start(take(way.isMusic ? musicComponent_ : effect), clip, way);
}

AudioComponent* AudioManager::Play(int id, bool isMusic) {
  // Id 0 as music means silence, while an unknown id leaves the current piece playing.
  if (id == 0 && isMusic && musicComponent_) musicComponent_->Stop();
  const SoundRow* row = id == 0 ? nullptr : rowOf(id);
  return row ? Play(Res::Load<Sound>(row->Path), {.isMusic = isMusic, .volume = row->Volumn, .id = id}) : nullptr;
}

AudioComponent& AudioManager::GetAudioComponent() {
  AudioComponent& component = *pool_->DeQueue<AudioComponent>();
  component.isHeld_ = true;
  return component;
}

void AudioManager::RecycleAudioComponent(AudioComponent& component) {
  // The flag is cleared here, so a second call does nothing and the component isn't returned to
  // the pool twice.
  if (std::exchange(component.isHeld_, false)) Recycle(component);
}

bool AudioManager::Play(AudioComponent& component, const Asset<Sound>& clip, const Way& way) {
  if (!MayPlay(clip, way)) return false;
  start(component, clip, way);
  return true;
}

void AudioManager::ResetCounter() {
  for (const Ref<AudioComponent>& one : components_) {
    // Copies playing now no longer count, so five more of the same id may start beside them.
    if (one) one->id_ = 0;
  }
}

void AudioManager::PlayMissionBGMusic(int missionId) {
  const MissionRow* row = CsvAssistant::GetMissionCsv().GetRowByKey(missionId);
  // A mission without a row keeps the current music; a BgMusicId of 0 stops it.
  if (row) Play(row->BgMusicId, true);
}

void AudioManager::PlaySpecialMusic(int id, bool loop, float volume) {
  const SoundRow* row = rowOf(id);
  if (!row || !CheckAudioCounter(id)) return;
  // A loop is treated as music and so keeps its component, while a single run is recycled when it
  // is over. The given volume replaces the one in the table.
  start(take(specialMusicComponent_), Res::Load<Sound>(row->Path), {.isMusic = loop, .volume = volume, .id = id});
}
void AudioManager::StopSpecialMusic() {
  if (specialMusicComponent_) specialMusicComponent_->Stop();
}

void AudioManager::MusicFadeIn() {
  if (musicComponent_) musicComponent_->FadeIn();
}
void AudioManager::MusicFadeOut() {
  if (musicComponent_) musicComponent_->FadeOut();
}

// ---- the player's settings

void AudioManager::SetSoundVolume(int percent) { setVolume(sound_.volume, percent, SoundVolumeKey); }
void AudioManager::SetMusicVolume(int percent) { setVolume(music_.volume, percent, MusicVolumeKey); }
void AudioManager::SetAllVolume(int percent) {
  SetSoundVolume(percent);
  SetMusicVolume(percent);
}
void AudioManager::SetSoundMute(bool mute) { setMute(sound_.mute, mute, SoundMuteKey); }
void AudioManager::SetMusicMute(bool mute) { setMute(music_.mute, mute, MusicMuteKey); }

}  // namespace game
