/*
 * Reads small text files as assets of a kind made up for the test, and checks how they are found,
 * shared, loaded later, dropped and complained about. load() reads at once, loadLater() hands out
 * a request that finishLoading() completes, and both share what is loaded already. The loaded
 * assets outlast a test, so the fixture gives each one a fresh folder and unloads what is left at
 * its end.
 */
#include "engine/base/assets.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <unistd.h>

#include "engine/base/files.h"
#include "engine/base/log.h"

using namespace engine;

namespace {

struct Poem {
  std::string text;
};
struct Tune {};

// An exception is how a reader refuses a file; its text ends up in the log behind the file's path.
Asset<Poem> readPoem(const std::filesystem::path& file) {
  const std::string text = readFile(file).value();
  if (text.starts_with("?")) throw std::runtime_error("line 1: a poem doesn't ask");
  return std::make_shared<Poem>(Poem{text});
}
// Registers folder, ending and reader for Poem while the program starts, before a test can ask for
// one. Tune is deliberately given no reader.
const bool poems = readsAssets<Poem>("poems", ".txt", readPoem);

class Assets : public testing::Test {
 protected:
  const std::filesystem::path folder =
      std::filesystem::temp_directory_path() / ("assets-" + std::to_string(::getpid()));
  void SetUp() override {
    setContentFolder(folder);
    writeFile(folder / "poems/night/Moon.txt", "The moon is up");
    writeFile(folder / "poems/Why.txt", "?");
  }
  void TearDown() override {
    onLog.clear();
    // Has to come before the next test, which would otherwise find the poems of this one still
    // loaded.
    unloadUnused();
    setContentFolder({});
    std::filesystem::remove_all(folder);
  }
};

}  // namespace

TEST_F(Assets, AreFoundByPathAndKindAndShared) {
  const Asset<Poem> moon = load<Poem>("night/Moon");
  ASSERT_TRUE(moon);
  EXPECT_EQ(moon->text, "The moon is up");
  EXPECT_EQ(load<Poem>("night/Moon"), moon);
  // Upper and lower case count, the path must be complete, and a folder is no asset.
  for (const char* wrong : {"night/moon", "Moon", "night", ""}) EXPECT_FALSE(load<Poem>(wrong)) << wrong;
  EXPECT_FALSE(load<Tune>("night/Moon")) << "of another kind";
}

TEST_F(Assets, ComeLaterAtTheStartOfAFrame) {
  const auto moon = loadLater<Poem>("night/Moon"), again = loadLater<Poem>("night/Moon"), none = loadLater<Poem>("no");
  EXPECT_FALSE(moon.done());
  EXPECT_FALSE(moon.result());
  finishLoading(true);
  ASSERT_TRUE(moon.done() && again.done() && none.done());
  EXPECT_EQ(moon.result()->text, "The moon is up");
  EXPECT_EQ(again.result(), moon.result());
  EXPECT_FALSE(none.result());

  const auto overtaken = loadLater<Poem>("Why");
  // Reads the file although a request for it is still waiting, and so completes that request too,
  // here with nothing.
  EXPECT_FALSE(load<Poem>("Why"));
  EXPECT_TRUE(overtaken.done()) << "read at once by somebody who could not wait";
  finishLoading(true);
}

TEST_F(Assets, StayUntilNobodyHoldsThem) {
  std::weak_ptr<const Poem> left = load<Poem>("night/Moon");
  // No Asset is held at this moment; lock() succeeds because the loaded assets are kept until
  // unloadUnused().
  Asset<Poem> held = left.lock();
  unloadUnused();
  EXPECT_EQ(load<Poem>("night/Moon"), held);
  held.reset();
  EXPECT_FALSE(left.expired());
  unloadUnused();
  EXPECT_TRUE(left.expired());
}

TEST_F(Assets, SayOnceWhatIsWrongWithThem) {
  std::vector<std::string> lines;
  onLog = Delegate<Severity, std::string>::with({}, [&](Severity, const std::string& line) { lines.push_back(line); });
  EXPECT_FALSE(load<Poem>("Why"));
  EXPECT_FALSE(load<Poem>("Why"));
  // Two failed loads, but one line: the failure is remembered.
  EXPECT_THAT(lines, testing::ElementsAre((folder / "poems/Why.txt: line 1: a poem doesn't ask").string()));
}
