// Sounds in a run without a sound card; the limiter; and the card itself, played by a driver that writes to a file.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <numbers>

#include "engine/app/frame.h"
#include "engine/audio/limiter.h"
#include "engine/audio/sound.h"
#include "engine/audio/source.h"
#include "engine/audio/speaker.h"
#include "engine/audio/voices.h"
#include "engine/base/files.h"
#include "engine/scene/object.h"

using namespace engine;

namespace {

Asset<Sound> silent(float seconds) {
  auto sound = std::make_shared<Sound>();
  sound->seconds = seconds;
  return sound;
}

Source& sourceWith(float seconds) {
  Source& source = create("Sound").add<Source>();
  source.sound = silent(seconds);
  return source;
}

void play(int frames) {
  for (int i = 0; i < frames; ++i) gameFrame();
}

template <class T>
void append(std::string& bytes, T value) {
  bytes.append(reinterpret_cast<const char*>(&value), sizeof value);
}

}  // namespace

TEST(Sources, SoundAsLongAsTheirSoundAlsoWhileTheGameStandsStill) {
  Source& source = sourceWith(0.1f);
  now().scale = 0;
  source.play();
  play(5);
  EXPECT_TRUE(source.playing());
  play(1);
  EXPECT_FALSE(source.playing());

  source.loop = true;
  source.play();
  play(30);
  EXPECT_TRUE(source.playing());

  source.loop = false;
  source.play();
  play(3);
  source.pause();
  play(30);
  EXPECT_FALSE(source.playing());
  source.resume();
  play(2);
  EXPECT_TRUE(source.playing()) << "goes on where it was";
  play(1);
  EXPECT_FALSE(source.playing());
  now().scale = 1;
  destroy(source.object());
  play(1);
}

TEST(Sources, FallSilentWithTheirSoundAndTheirObject) {
  const struct {
    const char* by;
    void (*end)(Source&);
  } cases[] = {{"none", [](Source& s) { s.sound = nullptr; }},
               {"another sound", [](Source& s) { s.sound = silent(9); }},
               {"inactive", [](Source& s) { s.object().setActive(false); }},
               {"stop", [](Source& s) { s.stop(); }}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.by);
    Source& source = sourceWith(9);
    source.play();
    ASSERT_TRUE(source.playing());
    c.end(source);
    EXPECT_FALSE(source.playing());
    play(1);
    source.object().setActive(true);
    EXPECT_FALSE(source.playing()) << "and stays so";
    destroy(source.object());
  }
  play(1);
}

TEST(Voices, GiveWayToWhatMattersMore) {
  std::vector<Voice> all;
  for (int i = 0; i < speaker::Voices; ++i) all.push_back(beginVoice(silent(9), i < 2 ? 160 : 128, false, {}));
  EXPECT_EQ(beginVoice(silent(9), 200, false, {}), 0u) << "less important than all";
  all.push_back(beginVoice(silent(9), 160, false, {}));
  EXPECT_FALSE(sounds(all[0])) << "the oldest of the least important ones";
  EXPECT_TRUE(sounds(all[1]));
  all.push_back(beginVoice(silent(9), 0, false, {}));
  EXPECT_FALSE(sounds(all[1]));
  EXPECT_TRUE(sounds(all.back()));
  for (Voice voice : all) endVoice(voice);
}

TEST(Sounds, KnowTheirLengthBeforeTheyAreUnpacked) {
  const auto folder = std::filesystem::temp_directory_path() / ("sounds-" + std::to_string(::getpid()));
  std::string bytes = "OggS........................\1vorbis....\2";
  append(bytes, uint32_t(44100));
  bytes += "OggS..";
  append(bytes, int64_t(66150));
  writeFile(folder / "Sound/Sfx/page.ogg", bytes);
  writeFile(folder / "Sound/Sfx/broken.ogg", "OggS");
  setContentFolder(folder);
  ASSERT_TRUE(load<Sound>("Sound/Sfx/page"));
  EXPECT_FLOAT_EQ(length(*load<Sound>("Sound/Sfx/page")), 1.5f);
  EXPECT_FALSE(load<Sound>("Sound/Sfx/broken"));
  setContentFolder({});
  unloadUnused();
  std::filesystem::remove_all(folder);
}

TEST(TheLimiter, LeavesSoftSoundsAloneAndKeepsTheSumBelowFullScale) {
  Limiter limiter;
  std::vector<float> soft, loud;
  for (int i = 0; i < 20000; ++i) soft.push_back(0.5f * std::sin(float(i / 2) * 0.05f));
  loud = soft;
  for (size_t i = 5000; i < 9000; ++i) loud[i] *= 20;
  std::vector<float> heard = soft;
  limiter.run(heard);
  for (size_t i = 126; i < soft.size(); ++i) ASSERT_FLOAT_EQ(heard[i], soft[i - 126]) << i;

  limiter.run(loud);
  float peak = 0, step = 0;
  for (size_t i = 2; i < loud.size(); ++i) {
    peak = std::max(peak, std::abs(loud[i]));
    step = std::max(step, std::abs(loud[i] - loud[i - 2]));
  }
  EXPECT_LT(peak, 1);
  EXPECT_GT(peak, 0.9f);
  EXPECT_LT(step, 0.15f) << "a jump clicks";
}
