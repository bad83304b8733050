/*
 * Turns the reported place, boss and present into a wanted piece for each layer. Reports go into
 * the shared due, and follow() then restarts the routines that fade from the old piece to the
 * wanted one. While a hush runs, follow() does nothing, so a boss or present reported meanwhile is
 * heard after it.
 */
#include "game/sound/music.h"

#include <array>

#include "engine/app/routine.h"
#include "game/sound/sound_manager.h"

namespace game::Music {

namespace {

constexpr int Silence = 0, BossMusic = 47, PresentMusic = 18;

struct Due {
  int place = Silence, boss = Silence, present = Silence;
} due;
std::array<Run, 3> changes;  // by layer
Run hush;

// A piece begins once the previous one has faded out.
Routine change(MusicPlayLayer layer, int id) {
  SoundManager& sound = SoundManager::Instance();
  if (sound.Playing(layer) != id) sound.MusicFadeOut(layer);
  const auto isFree = [=, &sound] { return sound.Playing(layer) == Silence || sound.Playing(layer) == id; };
  co_await until(isFree);
  // The wanted piece may still be fading out or playing silently; it then rises from its present
  // level instead of restarting.
  if (sound.Playing(layer) == id)
    sound.MusicRise(layer);
  else
    sound.PlayMusicFadeIn(id, layer, id != PresentMusic);
}

void follow() {
  if (hush.running()) return;
  // With place 1 and a boss the ids are 0, 47 and 0, so the music of the place fades out and
  // stops.
  const int main = due.boss != Silence ? Silence : due.place;
  const int ids[] = {main, due.boss, due.present};
  for (const auto layer : {MusicPlayLayer::Main, MusicPlayLayer::Battle, MusicPlayLayer::Special}) {
    // A routine still waiting for the old fade would otherwise start its outdated piece later.
    changes[size_t(layer)].stop();
    const bool isBelow = due.present != Silence && layer != MusicPlayLayer::Special;
    if (isBelow)
      SoundManager::Instance().MusicFadeOut(layer, false);  // it would clash with the present's
    else
      changes[size_t(layer)] = start(change(layer, ids[size_t(layer)]));
  }
}

}  // namespace

void Place(int id) {
  // This also resets boss and present to Silence.
  due = {.place = id};
  hush.stop();
  follow();
}

void Boss(bool here) {
  due.boss = here ? BossMusic : Silence;
  follow();
}

static Routine breathe(float seconds) {
  co_await realSeconds(seconds);
  // Cleared first, because follow() returns while hush is running.
  hush = {};
  follow();
}

void Hush(float seconds) {
  for (Run& one : changes) one.stop();
  for (const auto layer : {MusicPlayLayer::Main, MusicPlayLayer::Battle, MusicPlayLayer::Special}) {
    SoundManager::Instance().MusicHush(layer);
  }
  hush.stop();
  hush = start(breathe(seconds));
}

void Present(bool on) {
  due.present = on ? PresentMusic : Silence;
  follow();
}

}  // namespace game::Music
