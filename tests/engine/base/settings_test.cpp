/*
 * Stores settings in a file, opens them again in a second object and compares, with and without a
 * key file. The fixture gives the tests a folder named after the process and gathers the log in a
 * string, so a test can demand silence or a certain complaint. Several tests write through one
 * Settings in an inner block, because its end brings the values to disk before the file is read.
 * The damage tests then change the text of the file by hand and check what survives.
 */
#include "engine/base/settings.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <unistd.h>

#include <chrono>
#include <thread>

#include "engine/base/files.h"
#include "engine/base/log.h"

using namespace engine;
using testing::HasSubstr;

namespace {

class StoredSettings : public testing::Test {
 protected:
  const std::filesystem::path folder =
      std::filesystem::temp_directory_path() / ("settings-" + std::to_string(::getpid()));
  const std::filesystem::path file = folder / "settings.json", key = folder / "key";
  std::string logged;

  void SetUp() override {
    onLog = Delegate<Severity, std::string>::with({}, [this](Severity, const std::string& line) { logged += line; });
  }
  void TearDown() override {
    // The delegate holds this fixture, which is gone after the test, so it has to leave the log
    // first.
    onLog.clear();
    std::filesystem::remove_all(folder);
  }
};

}  // namespace

TEST_F(StoredSettings, OutlastARunInEveryKind) {
  // The first round has an empty key path and the second a key file; removing the file at the end
  // lets the second start from nothing.
  for (const auto& with : {std::filesystem::path(), key}) {
    {
      Settings first;
      first.open(file, with);
      first.set("gone", 1);
      first.clear();
      first.set("yes", true);
      first.set("int", -7);
      first.set("long", int64_t(-5'000'000'000));
      first.set("most", UINT64_MAX);
      first.set("half", 0.5);
      first.set<std::string>("text", "Füchse\n\"und\" Laternen");
    }
    Settings next;
    next.open(file, with);
    EXPECT_TRUE(next.get<bool>("yes"));
    EXPECT_EQ(next.get<int>("int"), -7);
    EXPECT_EQ(next.get<int64_t>("long"), -5'000'000'000);
    EXPECT_EQ(next.get<uint64_t>("most"), UINT64_MAX);
    EXPECT_EQ(next.get<double>("half"), 0.5);
    EXPECT_EQ(next.get<std::string>("text"), "Füchse\n\"und\" Laternen");
    EXPECT_FALSE(next.has("gone"));
    EXPECT_EQ(next.get("text", 3), 3) << "of another kind";
    EXPECT_EQ(next.get<int>("long"), INT32_MIN) << "held at the bound";
    // -7 lies below the range of an unsigned number, so it is held at 0 rather than wrapped around
    // to a huge value.
    EXPECT_EQ(next.get<uint64_t>("int"), 0u);
    std::filesystem::remove(file);
  }
  EXPECT_EQ(logged, "");
}

TEST_F(StoredSettings, ReachTheDiskByThemselves) {
  Settings store;
  store.open(file);
  store.set("coins", 12);
  // Waits at most 500 times 10 ms, which is five seconds. The store is still open and nobody calls
  // flush(), so the file can only come from the store's own doing.
  for (int i = 0; i < 500 && !std::filesystem::exists(file); ++i) {
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
  }
  EXPECT_THAT(readFile(file).value_or(""), HasSubstr("\"coins\": 12"));
}

TEST_F(StoredSettings, KeepADamagedFileAsideAndNameItsLine) {
  const struct {
    const char *text, *line;
  } cases[] = {{"{\n \"coins\": 12,\n \"gems\": oops\n}", "settings.json: line 3: "},
               {"", "settings.json: line 1: "},
               {"[1]", "settings.json: line 1: "}};
  std::string aside = file.string() + ".bad";
  for (const auto& c : cases) {
    SCOPED_TRACE(c.text);
    logged.clear();
    writeFile(file, c.text);
    Settings store;
    store.open(file);
    EXPECT_THAT(logged, HasSubstr(c.line));
    EXPECT_EQ(store.has("coins"), c.text[0] == '{') << "what can be read stays";
    store.set("coins", 1);
    store.flush();
    EXPECT_EQ(readFile(aside), c.text);
    // The names run .bad, .bad2, .bad3 over the three rounds, since a damaged file kept earlier
    // must not be overwritten.
    aside = file.string() + (aside.ends_with("bad") ? ".bad2" : ".bad3");
  }
}

TEST_F(StoredSettings, LoseNoMoreThanWhatABitHasHit) {
  {
    Settings store;
    store.open(file, key);
    for (const char* name : {"first", "second", "third", "fourth"}) store.set<std::string>(name, "battle");
  }
  const std::string whole = *readFile(file);
  // Steps of 7 bits hit each byte at least once and change the place within it: bit 7 is the top
  // bit of byte 0, bit 14 is bit 6 of byte 1.
  for (size_t bit = 0; bit < 8 * whole.size(); bit += 7) {
    std::string damaged = whole;
    damaged[bit / 8] ^= char(1 << bit % 8);
    writeFile(file, damaged);
    Settings store;
    store.open(file, key);
    int left = 0;
    for (const char* name : {"first", "second", "third", "fourth"}) left += store.get<std::string>(name) == "battle";
    EXPECT_GE(left, 2) << "the end of a line belongs to both";
    // Clears the copy set aside, so that the rounds don't pile up numbered ones.
    std::filesystem::remove_all(folder / "settings.json.bad");
  }
}

TEST_F(StoredSettings, AreSecretAndCantBeSwappedWhenTheyAreProtected) {
  {
    Settings store;
    store.open(file, key);
    store.set<std::string>("token", "moonlight");
    store.set<std::string>("name", "Wick");
  }
  const auto rights = std::filesystem::status(key).permissions();
  EXPECT_EQ(rights, std::filesystem::perms::owner_read | std::filesystem::perms::owner_write);
  std::string text = *readFile(file);
  EXPECT_THAT(text, Not(HasSubstr("moonlight")));
  // Names stay readable in the file, so one can be exchanged for another of the same length. The
  // value was protected under "name" and must not be accepted under "nick".
  text.replace(text.find("\"name\""), 6, "\"nick\"");
  writeFile(file, text);
  Settings next;
  next.open(file, key);
  EXPECT_EQ(next.get<std::string>("token"), "moonlight") << "what can be read stays";
  EXPECT_FALSE(next.has("nick"));
  EXPECT_THAT(logged, HasSubstr("settings.json: line 3: "));
  EXPECT_EQ(readFile(file.string() + ".bad"), text);
}
