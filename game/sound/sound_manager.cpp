/*
 * Plays effects through reusable sources and drives the music layers it inherits. A play call
 * looks up the row, PlayClip() finds the sound and an idle source or creates one, and the caller
 * then sets pitch and placement and starts it. frame() counts down the length of each effect and
 * returns its source to the idle list of its path.
 */
#include "game/sound/sound_manager.h"

#include "engine/app/frame.h"
#include "engine/app/run.h"
#include "engine/base/settings.h"
#include "game/resources/resource_manager.h"
#include "game/resources/ui_node_root.h"
#include "game/resources/ui_resource_creator.h"
#include "game/tables/resources.h"

namespace game {

namespace {

constexpr int MostCopies = 6;

// On unless something other than 1 is stored, so a new player starts with sound and music.
bool readSetting(const char* name) { return settings().get<int>(name, 1) == 1; }
void writeSetting(const char* name, bool on) { settings().set<int>(name, on); }

}  // namespace

void SoundManager::OnInstanceCreate() {
  // The order must match MusicPlayLayer, whose values are the indices of these sources.
  for (const char* layer : {"Main", "Battle", "Special"}) AddSource(create(layer, &object()).add<Source>());
  soundOn_ = readSetting("sound");
  musicOn_ = readSetting("music");
  SetMusicOn(musicOn_);
  onPause += Delegate<bool>::to<&SoundManager::OnApplicationPause>(this);
}

// Id 0 means no sound and passes quietly, while other ids without a row are logged. Both give
// null.
const SoundRow* SoundManager::rowOf(int id, std::string_view asker) const {
  const SoundRow* row = id == 0 ? nullptr : CsvAssistant::GetSoundCsv().GetRowByKey(id);
  if (id != 0 && !row) GLog::LogError("{0}.{1}[{2}] isn't in the table Sound.", "Vorneth.SoundManager", asker, id);
  return row;
}

void SoundManager::PlayUI(int id, float volume, float pitch) {
  const SoundRow* row = rowOf(id, "PlayUI");
  Source* source = row ? PlayClip(*row, volume) : nullptr;
  if (!source) return;
  // Set anew, because a reused source may still be placed from Play3D().
  source->placed = false;
  source->pitch = pitch;
  source->play();
}

Object* SoundManager::Play3D(int id, vec3 position, float volume, float pitch) {
  const SoundRow* row = rowOf(id, "Play3D");
  Source* source = row ? PlayClip(*row, volume) : nullptr;
  if (!source) return nullptr;
  source->placed = true;
  source->pitch = pitch;
  source->object().setWorldPosition(position);
  source->play();
  return &source->object();
}

Source* SoundManager::PlayClip(const SoundRow& row, float volume) {
  if (!soundOn_) return nullptr;
  const auto sounds = [&](const SoundAliveCtrl& one) {
    return one.id == row.id && one.audioSource && one.audioSource->playing();
  };
  // With six already playing, the seventh is dropped here, before anything is loaded or created.
  if (std::count_if(playingSounds_.begin(), playingSounds_.end(), sounds) >= MostCopies) return nullptr;
  Clip& clip = clips_[row.Path];
  if (!clip.sound) clip.sound = ResourceManager::Load<Sound>(row.Path);
  if (!clip.sound) return nullptr;

  Ref<Source> source;
  while (!source && !clip.idle.empty()) {  // an idle one may have been destroyed
    source = clip.idle.back();
    clip.idle.pop_back();
  }
  if (!source) {
    source = UIResourceCreator::Create<Source>("Sound/AudioSource", &UINodeRoot::Instance().GetSoundParent());
    if (!source) return nullptr;
    source->object().name = row.Path;
  }
  source->object().setActive(true);
  source->sound = clip.sound;
  source->volume = row.Volumn * volume;
  source->priority = row.Priority;
  // The path is kept so that RecycleSound() finds the idle list to which the source returns.
  playingSounds_.push_back({row.id, row.Path, source, length(*clip.sound)});
  return source.get();
}

void SoundManager::RecycleSound(const SoundAliveCtrl& sound) {
  if (!sound.audioSource) return;
  sound.audioSource->object().setActive(false);
  clips_[sound.soundPath].idle.push_back(sound.audioSource);
}

void SoundManager::frame(float dt) {
  StepMusic(now().realDt);  // real time, so that the music doesn't stop when a level-up pauses the game
  // A sound of 1.5 seconds with steps of 0.5 has 0 left after three, which keeps it in the list,
  // and is recycled at the fourth.
  std::erase_if(playingSounds_, [&](SoundAliveCtrl& sound) {
    sound.left -= dt;
    if (sound.left >= 0) return false;
    RecycleSound(sound);
    return true;
  });
}

void SoundManager::ClearAllSound() {
  for (const SoundAliveCtrl& sound : std::exchange(playingSounds_, {})) RecycleSound(sound);
}

void SoundManager::DeInit() {
  // Playing and idle effects were created under the sound parent, so the last line destroys both
  // kinds.
  playingSounds_.clear();
  clips_.clear();
  destroyChildren(UINodeRoot::Instance().GetSoundParent());
}

void SoundManager::SetSoundEnable(bool on) {
  writeSetting("sound", on);
  soundOn_ = on;
}
void SoundManager::SetMusicEnable(bool on) {
  writeSetting("music", on);
  musicOn_ = on;
  SetMusicOn(on);
}
bool SoundManager::ChangeSound() {
  SetSoundEnable(!soundOn_);
  return soundOn_;
}
bool SoundManager::ChangeMusic() {
  SetMusicEnable(!musicOn_);
  return musicOn_;
}

void SoundManager::OnApplicationPause(bool) {
  // Pausing and resuming both restore the volume of music that is switched on; if it is off, the
  // ratio stays 0.
  if (musicOn_) SetMusicOn(true);
}

}  // namespace game
