// Effects and music, in a run without a sound card.
#include "game/sound/sound_manager.h"

#include <gtest/gtest.h>

#include "engine/app/frame.h"
#include "engine/audio/sound.h"
#include "engine/base/files.h"
#include "game/resources/ui_node_root.h"
#include "game/spare/audio_manager.h"

using namespace game;

namespace {

constexpr int Click = 2, HomeMusic = 1, BossMusic = 47;

// Counts 60 frames to the second, so 0.6 s are 36 frames. Rounding keeps a small error of the
// float from costing a frame.
void listen(float seconds) {
  for (int i = 0; i < int(std::lround(seconds * 60)); ++i) gameFrame();
}

class Sounds : public testing::Test {
 protected:
  Sounds() {
    setContentFolder("build/content");
    lasts("Sound/Sfx/button", 0.5f);
    lasts("Sound/Music/M1", 60);
    lasts("Sound/Music/M47", 60);
  }
  // The time scale and the objects outlive a test. Without this, the test that pauses the game
  // would leave the next one at a scale of 0.
  ~Sounds() {
    now().scale = 1;
    destroyAll();
  }
  // Enters a finished asset that has only a length under the path by which it is looked up. The
  // effect's 0.5 s are over after listen(0.6f), while 60 s of music outlast each test here.
  static void lasts(const char* path, float seconds) {  // independent of the sounds in the build
    assetKind<Sound>().known[path] =
        std::make_shared<LoadedAsset>(LoadedAsset{true, std::make_shared<const Sound>(Sound{.seconds = seconds})});
  }
  // Looks at every source below the parent but counts only those at work; ended ones stay there to
  // be used again.
  static int playing(const Object& parent) {
    const auto all = parent.allBelow<Source>();
    return int(std::count_if(all.begin(), all.end(), [](const Source* source) { return source->playing(); }));
  }

  SoundManager& sounds = SoundManager::Instance();
  Object& effects = UINodeRoot::Instance().GetSoundParent();
};

}  // namespace

TEST_F(Sounds, PlayAtMostSixCopiesAtOnceAndUseThemAgain) {
  for (int i = 0; i < 20; ++i) sounds.PlayUI(Click);
  EXPECT_EQ(playing(effects), 6);
  listen(0.6f);
  EXPECT_EQ(playing(effects), 0);
  for (int i = 0; i < 20; ++i) sounds.Play3D(Click, {3, 0, 0});
  EXPECT_EQ(playing(effects), 6);
  // Still six children after both rounds: Play3D has taken over the sources that PlayUI made.
  EXPECT_EQ(effects.childCount(), 6);

  sounds.ClearAllSound();
  EXPECT_EQ(playing(effects), 0);
  sounds.SetSoundEnable(false);
  sounds.PlayUI(Click);
  EXPECT_FALSE(sounds.Play3D(Click, {0, 0, 0}));
  // Switches effects on again, so the silence after PlayUI(0) is due to the number and not to the
  // switch.
  EXPECT_TRUE(sounds.ChangeSound());
  sounds.PlayUI(0);
  EXPECT_EQ(playing(effects), 0);
}

TEST_F(Sounds, GoOnWhileTheGameIsPaused) {
  // Sources must run out although game time stands still. If they didn't, the six of the first
  // round would block those of the second.
  now().scale = 0;
  for (int i = 0; i < 3; ++i) {
    for (int copy = 0; copy < 6; ++copy) sounds.PlayUI(Click);
    EXPECT_EQ(playing(effects), 6) << "those that have ended make room";
    listen(0.6f);
  }
}

TEST_F(Sounds, OfMusicFadeIntoEachOther) {
  const auto on = [&](const char* layer) { return sounds.object().find(layer)->get<Source>(); };
  // Packs both volumes into one number, in percent: Main times 1000 plus Battle. So 60'100 means
  // Main at 60 and Battle, not yet played, at 100.
  const auto volumes = [&] {
    return std::lround(on("Main")->volume * 100) * 1000 + std::lround(on("Battle")->volume * 100);
  };
  sounds.PlayMusicNormal(HomeMusic, MusicPlayLayer::Main, true);
  EXPECT_EQ(volumes(), 60'100);
  sounds.MusicFadeOut(MusicPlayLayer::Main);
  sounds.PlayMusicFadeIn(BossMusic, MusicPlayLayer::Battle, true);
  listen(0.5f);
  // Halfway through a fade of one second: Main has come down from 60 to 30 and Battle has risen
  // from 0 to 30. The next 0.6 s complete it, and Main's source stops at the end.
  EXPECT_EQ(volumes(), 30'030);
  listen(0.6f);
  EXPECT_EQ(volumes(), 60);
  EXPECT_FALSE(on("Main")->playing());
  sounds.MusicFadeIn(MusicPlayLayer::Main);
  listen(1.1f);
  EXPECT_TRUE(on("Main")->playing());

  // Turning music off only mutes it. Both pieces run on, so ChangeMusic brings them back at 60
  // each.
  sounds.SetMusicEnable(false);
  EXPECT_EQ(volumes(), 0);
  EXPECT_TRUE(on("Battle")->playing()) << "unheard";
  EXPECT_TRUE(sounds.ChangeMusic());
  EXPECT_EQ(volumes(), 60'060);
  sounds.MusicFadeOut(MusicPlayLayer::Battle);
  // Stops the layer while its fade-out has just begun. The volume lowered by that fade must not
  // stick to the next piece on the same layer.
  sounds.MusicStop(MusicPlayLayer::Battle);
  listen(1.1f);
  EXPECT_FALSE(on("Battle")->playing());
  sounds.PlayMusicNormal(BossMusic, MusicPlayLayer::Battle, true);
  listen(0.5f);
  EXPECT_EQ(volumes(), 60'060) << "the fade of the piece before is over";
}

TEST_F(Sounds, OfTheAudioManagerFollowThePlayersVolumes) {
  AudioManager& audio = AudioManager::Instance();
  audio.SetAllVolume(150);
  // Volumes are set in percent and held as a share of 1, so 150 is cut to 1.
  EXPECT_EQ(audio.SoundVolume(), 1);
  for (int i = 0; i < 20; ++i) audio.Play(Click);
  audio.Play(HomeMusic, true);
  // Of twenty effects five play at once; the music comes on top of them.
  EXPECT_EQ(playing(audio.object()), 5 + 1);
  listen(0.6f);
  EXPECT_EQ(playing(audio.object()), 1) << "effects end by themselves";
  audio.SetSoundVolume(50);
  EXPECT_FLOAT_EQ(audio.Play(Click)->GetVolume(), 0.225f);
  // Number 0 as music ends the current piece. The click from the line above runs out within the
  // 0.6 s, so nothing is left.
  audio.Play(0, true);
  listen(0.6f);
  EXPECT_EQ(playing(audio.object()), 0);
  audio.SetAllVolume(100);

  const auto sound = load<Sound>("Sound/Sfx/button");
  // The order matters: had the first nine been counted, the limit of five would be used up and the
  // second round would add nothing.
  for (const bool ignoreCount : {true, false}) {
    for (int i = 0; i < 9; ++i) audio.Play(sound, {.id = Click, .ignoreCount = ignoreCount});
  }
  EXPECT_EQ(playing(audio.object()), 9 + 5) << "the first nine aren't counted";
  listen(0.6f);

  AudioComponent& own = audio.GetAudioComponent();
  EXPECT_TRUE(audio.Play(own, sound, {}));
  // The pause is longer than the sound's 0.5 s, so a source still playing after Resume shows that
  // its time stood still.
  own.Pause();
  listen(0.6f);
  own.Resume();
  EXPECT_EQ(playing(audio.object()), 1);
  listen(0.6f);
  EXPECT_TRUE(audio.Play(own, sound, {})) << "it is still in use";
  // A component fetched by hand stays with its user even after its sound has ended, until it is
  // given back here.
  audio.RecycleAudioComponent(own);
}
