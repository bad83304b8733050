// Newer pictures, from a server to the next start: all of them or none.
#include "game/net/http/bundles.h"

#include <gtest/gtest.h>

#include "engine/app/frame.h"
#include "engine/base/added_content.h"
#include "engine/base/assets.h"
#include "engine/ui/atlas.h"
#include "game/files/ciphers.h"
#include "game/files/file_utils.h"
#include "tests/game/data/player.h"
#include "tests/site.h"

using namespace game;

namespace {

struct Pictures : testing::Test {
  const Player player;
  std::map<std::string, std::string> served;
  Site<> site;

  Pictures() {
    setContentFolder("build/content");
    site.Get("/bundles/1.0.0/(.*)", [this](const httplib::Request& request, httplib::Response& answer) {
      const auto file = served.find(request.matches[1]);
      answer.status = file == served.end() ? 404 : 200;
      if (file != served.end()) answer.set_content(file->second, "text/plain");
    });
  }
  ~Pictures() override { addedContent().clear(); }

  static std::string list(const std::string& name, const std::string& bytes, const std::string& version = "1.0.0") {
    return R"({"GameVersion":")" + version + R"(","BundleGroups":{"mainmenu_heroui":[{"BundleName":")" + name +
           R"(","HashCode":")" + PlomtreeCrypto::MD5Encode(bytes) + R"(","Length":)" + std::to_string(bytes.size()) +
           "}]}}";
  }

  // How wide the atlas of this name is after a download and another start; 0: there is none.
  int widthAfterwards() {
    const engine::Run run = Bundles::Download(site.at("/"));
    for (int i = 0; i < 100 && run.running(); ++i) gameFrame();
    EXPECT_FALSE(run.running());
    return widthAfterStart();
  }
  static int widthAfterStart() {
    Bundles::Use();
    assetKind<Atlas>().known.erase("Atlas/season");
    const Asset<Atlas> atlas = load<Atlas>("Atlas/season");
    return atlas ? atlas->size.x : 0;
  }
};

}  // namespace

TEST_F(Pictures, AreUsedFromTheNextStartAndOutlastTheirServer) {
  const std::string first = "64 32\n", second = "128 32\n";
  served = {{"version.inf", list("season.txt", first)}, {"season.txt", first}};
  EXPECT_EQ(widthAfterwards(), 64);
  served = {{"version.inf", list("season.txt", second)}, {"season.txt", second}};
  EXPECT_EQ(widthAfterwards(), 128);
  served.clear();
  EXPECT_EQ(widthAfterwards(), 128);
}

TEST_F(Pictures, StayAsTheyWereWhateverIsWrongWithNewerOnes) {
  const std::string old = "64 32\n", newer = "128 32\n";
  served = {{"version.inf", list("season.txt", old)}, {"season.txt", old}};
  ASSERT_EQ(widthAfterwards(), 64);

  const std::string whole = list("season.txt", newer);
  for (size_t size = 0; size < newer.size(); ++size) {
    served = {{"version.inf", whole}, {"season.txt", newer.substr(0, size)}};
    EXPECT_EQ(widthAfterwards(), 64) << "cut off at " << size;
  }
  for (size_t size = 0; size < whole.size(); ++size) {
    served = {{"version.inf", whole.substr(0, size)}, {"season.txt", newer}};
    EXPECT_EQ(widthAfterwards(), 64) << "a list cut off at " << size;
  }
  const std::pair<const char*, std::string> lists[] = {
      {"damaged", list("season.txt", "256 32\n")},         {"of another version", list("season.txt", newer, "1.0.1")},
      {"out of its folder", list("../season.txt", newer)}, {"absolute", list("/season.txt", newer)},
      {"no picture", list("season.xml", newer)},           {"missing", list("other.txt", newer)},
  };
  for (const auto& [fault, wrong] : lists) {
    served = {{"version.inf", wrong}, {"season.txt", newer}};
    EXPECT_EQ(widthAfterwards(), 64) << fault;
  }

  const auto bundles = FileUtils::GetPath() / "bundles";
  const auto kept = std::filesystem::directory_iterator(bundles)->path();
  writeFile(kept / "Atlas/season.txt", "99 99\n");
  EXPECT_EQ(widthAfterStart(), 0) << "damaged on the disk: the game has its own";
  std::filesystem::remove_all(bundles);
  writeFile(bundles, "no room for a folder");
  served = {{"version.inf", whole}, {"season.txt", newer}};
  EXPECT_EQ(widthAfterwards(), 0);
  std::filesystem::remove_all(bundles);
  EXPECT_EQ(widthAfterwards(), 128) << "there is room again";
}
