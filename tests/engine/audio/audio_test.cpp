// Sounds in a run without a sound card; the limiter; and the card itself, played by a driver that writes to a file.
#include <SDL.h>
#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/ioctl.h>
#include <sys/stat.h>

#include <complex>
#include <csignal>
#include <numbers>

#include "engine/app/frame.h"
#include "engine/app/run.h"
#include "engine/audio/ears.h"
#include "engine/audio/limiter.h"
#include "engine/audio/sound.h"
#include "engine/audio/source.h"
#include "engine/audio/speaker.h"
#include "engine/audio/voices.h"
#include "engine/base/files.h"
#include "engine/scene/object.h"

using namespace engine;

namespace {

// Has a length but no samples. That is enough where no card plays, since there only the length
// decides when a source ends.
Asset<Sound> silent(float seconds) {
  auto sound = std::make_shared<Sound>();
  sound->seconds = seconds;
  return sound;
}

// The reference stays valid until the test destroys the object, which is left to the caller.
Source& sourceWith(float seconds) {
  Source& source = create("Sound").add<Source>();
  source.sound = silent(seconds);
  return source;
}

void play(int frames) {
  for (int i = 0; i < frames; ++i) gameFrame();
}

}  // namespace

TEST(Sources, SoundAsLongAsTheirSoundAlsoWhileTheGameStandsStill) {
  Source& source = sourceWith(0.1f);
  now().scale = 0;
  source.play();
  // 0.1 s are 6 frames: after 5 it still sounds, the next one ends it. The scale of 0 shows that
  // the time of the game doesn't matter here.
  play(5);
  EXPECT_TRUE(source.playing());
  play(1);
  EXPECT_FALSE(source.playing());

  source.loop = true;
  source.play();
  // Five times the length of the sound.
  play(30);
  EXPECT_TRUE(source.playing());

  source.loop = false;
  source.play();
  // 3 frames before the pause and 2 after it make 5 of 6. The 30 frames in between must not count.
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
  // Each case ends the sound in another way. It has to be silent at once, without a frame passing,
  // and must not begin again when the object is active afterwards.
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
  std::vector<Playing> all;
  // Takes all voices there are. A greater number means less important, so the two with 160 are the
  // first to give way.
  for (int i = 0; i < speaker::Voices; ++i) all.push_back(beginVoice(silent(9), i < 2 ? 160 : 128, false, {}));
  // 0 stands for no voice: the newcomer matters less than those that sound, so it isn't begun at
  // all.
  EXPECT_EQ(beginVoice(silent(9), 200, false, {}), 0u) << "less important than all";
  // As important as the least important ones is enough to replace one of them.
  all.push_back(beginVoice(silent(9), 160, false, {}));
  EXPECT_FALSE(sounds(all[0])) << "the oldest of the least important ones";
  EXPECT_TRUE(sounds(all[1]));
  // Now 160 belongs to the second voice and to the one just added, and the older of the two has to
  // go.
  all.push_back(beginVoice(silent(9), 0, false, {}));
  EXPECT_FALSE(sounds(all[1]));
  EXPECT_TRUE(sounds(all.back()));
  for (Playing voice : all) endVoice(voice);
}

TEST(PlacedSounds, FadeWithTheWayAndLeanToTheirSide) {
  listenAt({100, 50, 20}, 8);
  // 60 units away, but only along y, which doesn't count: full strength on both sides.
  const auto [left, right] = heardFrom({100, -10, 20});
  EXPECT_FLOAT_EQ(left, 1);
  EXPECT_FLOAT_EQ(right, 1);
  // Two of these lie straight above the listener, at one and two times the given distance of 8.
  // The strengths expected, 0.5 and 0.2, fit 1 / (1 + (way / 8)²). The one at the side must be
  // clearly louder on the right without vanishing on the left.
  const Gain aside = heardFrom({108, 0, 20}), above = heardFrom({100, 0, 28}), far = heardFrom({100, 0, 36});
  EXPECT_GT(aside.right, 2 * aside.left);
  EXPECT_GT(aside.left, 0.1f);
  EXPECT_FLOAT_EQ(above.left, 0.5f);
  EXPECT_FLOAT_EQ(far.right, 0.2f);
  listenAt({0, 0, 0}, 10);
}

TEST(Sounds, KnowTheirLengthAtOnceAndUnpackMeanwhile) {
  setContentFolder("tests/engine/audio/content");
  const Asset<Sound> dew = load<Sound>("Sound/Sfx/dew");
  ASSERT_TRUE(dew);
  EXPECT_FLOAT_EQ(length(*dew), 0.05f);
  EXPECT_FALSE(isReady(*dew));
  // Waits here until the samples are unpacked.
  const std::vector<float>& samples = dew->samples.get();
  EXPECT_TRUE(isReady(*dew));
  // 0.05 s at 44100 samples a second are 2205, each with a left and a right value.
  EXPECT_EQ(samples.size(), 2 * 2205u);
  EXPECT_GT(*std::max_element(samples.begin(), samples.end()), 0.5f);
  EXPECT_FALSE(load<Sound>("Sound/Sfx/broken"));

  const std::string packed = readFile(dew->file).value();
  for (const bool loop : {false, true}) {  // as music plays: in pieces, round after round
    Tape tape(packed, loop);
    // Two and a half times the sound, cut to whole pairs: 4410 * 5 / 2 = 11025 becomes 11024.
    std::vector<float> heard(samples.size() * 5 / 2 / 2 * 2);
    // A round of 4410 values doesn't divide into pieces of 1024, so the end of a round falls
    // inside a piece, and the next round must follow there without a gap.
    for (size_t at = 0; at < heard.size(); at += 1024) {
      tape.read(std::span(heard).subspan(at, std::min<size_t>(1024, heard.size() - at)));
    }
    EXPECT_EQ(tape.ended(), !loop);
    for (size_t i = 0; i < heard.size(); ++i) {
      // With a loop the samples repeat exactly; without one, silence follows the last of them.
      ASSERT_EQ(heard[i], loop || i < samples.size() ? samples[i % samples.size()] : 0) << i;
    }
  }
  setContentFolder({});
}

TEST(TheLimiter, LeavesSoftSoundsAloneAndKeepsTheSumBelowFullScale) {
  std::vector<float> soft, loud;
  // Left and right are neighbours in the list, so i / 2 gives both the same value.
  for (int i = 0; i < 20000; ++i) soft.push_back(0.5f * std::sin(float(i / 2) * 0.05f));
  loud = soft;
  // Swells to 21 times the level and back, a peak of about 10 where 1 is full scale.
  for (int i = 5000; i < 9000; ++i) loud[i] *= 1 + 20 * std::pow(std::sin(float(i - 5000) / 4000 * 3.1416f), 2.f);
  std::vector<float> heard = soft;
  Limiter().run(heard);
  // The limiter answers 126 values late, which are 63 pairs. Apart from that delay, soft sounds
  // must pass unchanged.
  for (size_t i = 126; i < soft.size(); ++i) ASSERT_FLOAT_EQ(heard[i], soft[i - 126]) << i;

  Limiter().run(loud);
  float peak = 0, step = 0;
  for (size_t i = 2; i < loud.size(); ++i) {
    peak = std::max(peak, std::abs(loud[i]));
    // Two places back is the value before on the same side.
    step = std::max(step, std::abs(loud[i] - loud[i - 2]));
  }
  EXPECT_LT(peak, 1);
  // Keeping below full scale must not be bought by making everything much too quiet.
  EXPECT_GT(peak, 0.9f);
  EXPECT_LT(step, 0.15f) << "a jump clicks";
}

namespace {

// A tenth of a second in whole waves.
Asset<Sound> tone(int hertz, float level) {
  // 300 Hz make exactly 30 waves in this time, so the end fits the beginning and a loop has no
  // jump. The tones used here are multiples of 10 Hz for that reason.
  std::vector<float> samples(2 * SoundRate / 10);
  for (size_t i = 0; i < samples.size(); ++i)
    samples[i] = level * float(std::sin(2 * std::numbers::pi * hertz * double(i / 2) / SoundRate));
  // The promise is kept before anyone asks, so the sound counts as unpacked from the start.
  std::promise<std::vector<float>> unpacked;
  unpacked.set_value(std::move(samples));
  auto sound = std::make_shared<Sound>();
  sound->samples = unpacked.get_future().share();
  return sound;
}

// How strong one tone is in a stretch of the left channel.
double strength(std::span<const float> heard, size_t from, int hertz) {
  std::complex<double> sum;
  for (size_t i = 0; i < 4410; ++i)
    sum += double(heard[2 * (from + i)]) * std::polar(1., 2 * std::numbers::pi * hertz * double(i) / SoundRate);
  // Over a tenth of a second, other multiples of 10 Hz cancel out, and a tone of level 0.3 adds up
  // to 0.3 * 4410 / 2. Dividing by 2205 gives back 0.3.
  return std::abs(sum) / 2205;
}

float greatestJump(std::span<const float> heard) {  // a cut wave clicks
  // Before the first sample there was silence, so a sound that starts high counts as a jump as
  // well.
  float jump = std::abs(heard[0]);
  for (size_t i = 2; i < heard.size(); ++i) jump = std::max(jump, std::abs(heard[i] - heard[i - 2]));
  return jump;
}

struct Recorder {  // a sound card that writes its input to a file
  const std::filesystem::path file = std::filesystem::temp_directory_path() / ("heard-" + std::to_string(::getpid()));

  // SDL reads these variables when the card is opened, so a Recorder has to exist before
  // speaker::open().
  Recorder() {
    setenv("SDL_AUDIODRIVER", "disk", 1);
    setenv("SDL_DISKAUDIOFILE", file.c_str(), 1);
    setenv("SDL_DISKAUDIODELAY", "2", 1);
  }
  ~Recorder() { std::filesystem::remove(file); }

  // One sample is a left and a right float, 8 bytes together.
  size_t taken() const { return size_t(std::filesystem::file_size(file)) / 8; }
  // Waits until the card has taken that many more samples, however busy the machine is. Returns the total.
  size_t pass(size_t samples) const {
    // The end is fixed once, before the waiting begins. No game frames run here, so
    // speaker::step() has to be called by hand.
    for (const size_t end = taken() + samples; taken() < end; SDL_Delay(1)) speaker::step();
    return taken();
  }
  std::vector<float> heard() const {
    const std::string bytes = readFile(file).value_or("");
    // Counts whole pairs, so a pair that is only partly written is left out.
    std::vector<float> all(bytes.size() / 8 * 2);
    std::memcpy(all.data(), bytes.data(), all.size() * sizeof(float));
    return all;
  }
};

}  // namespace

TEST(TheSpeaker, FadesOnePieceIntoTheNextAndKeepsTwentyEqualSoundsWhole) {
  const Recorder card;
  ASSERT_TRUE(speaker::open());
  speaker::play(0, tone(300, 0.3f), true, {});
  speaker::play(1, tone(700, 0.3f), true, {0, 0});
  // The start of the last tenth of a second before the change, when the beginning is long over.
  const size_t before = card.pass(10000) - 4410;
  // Moves the strength from one piece to the other in 21 steps of 500 samples, about 11 ms each. A
  // step that cut the wave would show in greatestJump().
  for (int i = 0; i <= 20; ++i) {
    speaker::set(0, {1 - i / 20.f, 1 - i / 20.f});
    speaker::set(1, {i / 20.f, i / 20.f});
    card.pass(500);
  }
  const size_t after = card.pass(10000) - 4410;
  const Asset<Sound> same = tone(500, 0.5f);
  // Twenty voices of level 0.5 in the same phase add up to 10, which the limiter has to bring
  // below 1.
  for (int i = 2; i < 22; ++i) speaker::play(i, same, true, {});
  const size_t end = card.pass(10000);
  speaker::close();
  std::vector<float> all = card.heard();
  all.resize(2 * end);  // the card may still take some silence while it closes

  EXPECT_NEAR(strength(all, before, 300), 0.3, 0.02);
  EXPECT_NEAR(strength(all, before, 700), 0, 0.02);
  EXPECT_NEAR(strength(all, after, 300), 0, 0.02);
  EXPECT_NEAR(strength(all, after, 700), 0.3, 0.02);
  EXPECT_GT(strength(all, end - 4410, 500), 0.85) << "ten times too much is still one clean tone";
  EXPECT_LT(std::abs(std::ranges::max(all, {}, [](float one) { return std::abs(one); })), 1);
  // A tone of 500 Hz at full scale changes by at most about 0.07 from one sample to the next, so
  // 0.2 leaves room for the changes of strength but not for a click.
  EXPECT_LT(greatestJump(all), 0.2f);
}

TEST(TheSpeaker, LetsTheCardGoWhileTheWindowIsHiddenAndComesBackSoftly) {
  const Recorder card;
  ASSERT_TRUE(speaker::open());
  speaker::play(0, tone(300, 0.3f), true, {});
  speaker::play(1, tone(700, 0.3f), true, {});
  // Lasts 4410 samples and is still sounding when the window is hidden after about 2000.
  speaker::play(2, tone(1100, 0.3f), false, {});
  card.pass(2000);
  setBackground(true);
  const size_t taken = card.taken();
  // What is stopped or begun while there is no card has to be remembered and hold once it is back.
  speaker::stop(1);
  speaker::play(3, tone(500, 0.3f), true, {});
  SDL_Delay(50);
  EXPECT_EQ(card.taken(), taken);
  setBackground(false);
  card.pass(10000);  // into a new file
  speaker::close();
  const std::vector<float> all = card.heard();
  // The place where the last tenth of a second begins.
  const size_t end = all.size() / 2 - 4410;
  EXPECT_NEAR(strength(all, end, 300), 0.3, 0.02);
  EXPECT_NEAR(strength(all, end, 500), 0.3, 0.02) << "begun meanwhile";
  EXPECT_NEAR(strength(all, end, 700), 0, 0.02) << "ended meanwhile";
  EXPECT_NEAR(strength(all, end, 1100), 0, 0.02) << "over long ago";
  EXPECT_LT(greatestJump(all), 0.1f);
}

// The card is a pipe, and its driver hangs while nobody reads from it.
TEST(TheSpeaker, ComesBackOnceACardThatHungHasClosed) {
  const Recorder card;
  ASSERT_EQ(mkfifo(card.file.c_str(), 0600), 0);
  // Opened before the speaker, since the driver could otherwise wait for a reader already when it
  // opens the pipe. O_NONBLOCK lets this call return although nobody writes yet.
  const int end = ::open(card.file.c_str(), O_RDONLY | O_NONBLOCK);
  char bytes[1 << 16];
  ASSERT_TRUE(speaker::open());
  speaker::play(0, tone(300, 0.3f), true, {});
  // When the number of waiting bytes hasn't changed for 100 ms and isn't 0, the driver is stuck in
  // writing.
  for (int waiting = 0, before = -1; waiting != before || waiting == 0; SDL_Delay(100)) {  // until the pipe is full
    before = waiting;
    ioctl(end, FIONREAD, &waiting);
  }

  // Both calls come while the driver hangs and must return all the same. Only the reading that
  // follows frees it, so that it can close.
  setBackground(true);
  setBackground(false);
  while (::read(end, bytes, sizeof bytes) != 0) SDL_Delay(1);  // 0: it has closed
  ssize_t taken = 0;
  // read() gives 0 or -1 until the card is open again and has written something. The tries end
  // after roughly ten seconds.
  for (int tries = 0; taken <= 0 && tries < 10'000; ++tries, SDL_Delay(1)) {
    speaker::step();
    taken = ::read(end, bytes, sizeof bytes);
  }
  EXPECT_GT(taken, 0);
  // Writing to a pipe without a reader raises this signal, which would end the whole test program.
  std::signal(SIGPIPE, SIG_IGN);
  ::close(end);  // otherwise the driver could hang once more
  speaker::close();
}
