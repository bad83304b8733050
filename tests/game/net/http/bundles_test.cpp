// Newer pictures, from a server to the next start: all of them or none.
#include "game/net/http/bundles.h"

#include <sys/resource.h>

#include <csignal>

#include "engine/base/added_content.h"
#include "engine/base/assets.h"
#include "engine/ui/atlas.h"
#include "game/files/ciphers.h"
#include "game/files/file_utils.h"
#include "tests/game/net/client.h"
#include "tests/site.h"

using namespace game;

namespace {

// How wide the page of these sprites is after a start; 0: there is none.
int widthAfterStart(const std::string& atlas = "Atlas/season") {
  Bundles::Use();
  // Forgets the atlas, as a fresh process would, so that load() has to look for it again instead
  // of handing out the known one. The second erase does the same for whoever asks next. The loaded
  // page stays valid through the local asset.
  assetKind<Atlas>().known.erase(atlas);
  const Asset<Atlas> loaded = load<Atlas>(atlas);
  assetKind<Atlas>().known.erase(atlas);
  return loaded ? loaded->size.x : 0;
}

void fetch(const std::string& server) {
  const engine::Run run = Bundles::Download(server);
  // The download moves on only while frames run. The limit turns one that hangs into a failed
  // check instead of an endless test.
  for (int i = 0; i < 10'000 && run.running(); ++i) gameFrame();
  EXPECT_FALSE(run.running());
}

// A small server whose files a test can swap between two downloads. The map holds what it offers
// by name, and the other string notes what was asked for, in order, including requests answered
// with 404.
struct Pictures : testing::Test {
  const Player player;
  std::map<std::string, std::string> served;
  std::string asked;
  Site<> site;

  Pictures() {
    setContentFolder("build/content");
    site.Get("/bundles/1.0.0/(.*)", [this](const httplib::Request& request, httplib::Response& answer) {
      const auto file = served.find(request.matches[1]);
      asked += std::string(request.matches[1]) + " ";
      answer.status = file == served.end() ? 404 : 200;
      if (file != served.end()) answer.set_content(file->second, "text/plain");
    });
  }
  // Added content is global and would otherwise still replace pictures in the next test.
  ~Pictures() override { addedContent().clear(); }

  // Hash and length are taken from the bytes given here, which need not be those that are served.
  // Tests make a damaged file by letting the two differ.
  static std::string entry(const std::string& name, const std::string& bytes, const std::string& asset) {
    return "\"" + name + R"(":{"AssetName":")" + asset + R"(","HashCode":")" + PlomtreeCrypto::MD5Encode(bytes) +
           R"(","Length":)" + std::to_string(bytes.size()) + "}";
  }
  static std::string list(const std::string& entries, const std::string& version = "1.0.0") {
    return R"({"GameVersion":")" + version + R"(","BundleGroups":{"mainmenu_heroui":{)" + entries + "}}}";
  }
  void serve(const std::string& bytes) {
    served = {{"version.inf", list(entry("season.txt", bytes, "Atlas/season.txt"))}, {"season.txt", bytes}};
  }
  // One download followed by one start: what was fetched is put to use by the start, not by the
  // download.
  int widthAfterwards() {
    fetch(site.at("/"));
    return widthAfterStart();
  }
};

}  // namespace

TEST_F(Pictures, AreUsedFromTheNextStartAndOutlastTheirServer) {
  serve("64 32\n");
  EXPECT_EQ(widthAfterwards(), 64);
  serve("128 32\n");
  served.erase("season.txt");
  fetch(site.at("/"));
  // The new list has arrived but its picture has not, so one file is still to come, and "128 32\n"
  // is 7 bytes long. An unknown group has nothing to fetch.
  EXPECT_EQ(Bundles::CheckGroupResources("mainmenu_heroui").files, 1);
  EXPECT_EQ(Bundles::CheckGroupResources("mainmenu_heroui").bytes, 7);
  EXPECT_EQ(Bundles::CheckGroupResources("another").files, 0);
  serve("128 32\n");
  EXPECT_EQ(widthAfterwards(), 128);
  EXPECT_EQ(Bundles::CheckGroupResources("mainmenu_heroui").files, 0);
  served.clear();
  EXPECT_EQ(widthAfterwards(), 128);
}

TEST_F(Pictures, StayAsTheyWereWhateverIsWrongWithNewerOnes) {
  const std::string newer = "128 32\n", name = "season.txt", asset = "Atlas/season.txt";
  serve("64 32\n");
  ASSERT_EQ(widthAfterwards(), 64);

  const std::string whole = list(entry(name, newer, asset));
  // The longest cut leaves "128 32", which lacks nothing but the line break, so it takes the
  // length or the hash from the list to notice it.
  for (size_t size = 0; size < newer.size(); ++size) {
    served = {{"version.inf", whole}, {name, newer.substr(0, size)}};
    EXPECT_EQ(widthAfterwards(), 64) << "cut off at " << size;
  }
  // Tries the list cut at every byte, down to one that lacks just its last brace.
  for (size_t size = 0; size < whole.size(); ++size) {
    served = {{"version.inf", whole.substr(0, size)}, {name, newer}};
    EXPECT_EQ(widthAfterwards(), 64) << "a list cut off at " << size;
  }
  // Each list has one fault, while the file served is good. The "damaged" entry has the right
  // length, 7 bytes, so the hash alone gives it away. In "missing" the first entry is in order,
  // yet it must not be used without the second.
  const std::pair<const char*, std::string> lists[] = {
      {"damaged", list(entry(name, "256 32\n", asset))},
      {"of another version", list(entry(name, newer, asset), "1.0.1")},
      {"out of its folder", list(entry("../season.txt", newer, asset))},
      {"absolute", list(entry("/season.txt", newer, asset))},
      {"no picture", list(entry("season.xml", newer, asset))},
      {"in place of something else", list(entry(name, newer, "UI/Panel/Mask.xml"))},
      {"missing", list(entry(name, newer, asset) + "," + entry("other.txt", newer, asset))},
  };
  for (const auto& [fault, wrong] : lists) {
    served = {{"version.inf", wrong}, {name, newer}};
    EXPECT_EQ(widthAfterwards(), 64) << fault;
  }
  // Written past the download, straight over the stored file, so the check at the start has to
  // catch it.
  writeFile(FileUtils::GetPath() / "bundles/season.txt", "99 99\n");
  EXPECT_EQ(widthAfterStart(), 0) << "damaged on the disk: the game has its own";
}

TEST_F(Pictures, ThatArriveInPartsAreNotFetchedTwice) {
  const std::string first = "64 32\n", second = "128 32\n";
  served = {{"version.inf",
             list(entry("one.txt", first, "Atlas/season.txt") + "," + entry("two.txt", second, "Atlas/other.txt"))},
            {"one.txt", first}};
  EXPECT_EQ(widthAfterwards(), 0);
  std::string tries;
  // A file that the server does not have is asked for twelve times before the download gives up.
  for (int i = 0; i < 12; ++i) tries += "two.txt ";
  EXPECT_EQ(asked, "version.inf one.txt " + tries);
  served["two.txt"] = second;
  asked.clear();
  EXPECT_EQ(widthAfterwards(), 64);
  // The list is fetched anew, but one.txt was kept from the failed download and is not asked for
  // again.
  EXPECT_EQ(asked, "version.inf two.txt ");
}

TEST_F(Pictures, LeaveAFullDiskAsItWas) {
  serve("64 32\n");
  ASSERT_EQ(widthAfterwards(), 64);
  // Spaces blow the file up to 5007 bytes, well over the limit of 1000 set below, without changing
  // the size of the page.
  serve("128 32" + std::string(5000, ' ') + "\n");
  rlimit before;
  getrlimit(RLIMIT_FSIZE, &before);
  // Crossing the limit raises this signal, which by default ends the process. Ignored, it leaves
  // the write to fail with an error that the download can handle.
  const auto signalled = std::signal(SIGXFSZ, SIG_IGN);
  // Lowers just the soft limit. The hard one stays, so the old value can be set again without
  // special rights.
  const rlimit little{1000, before.rlim_max};
  setrlimit(RLIMIT_FSIZE, &little);  // a write ends as on a full disk
  fetch(site.at("/"));
  setrlimit(RLIMIT_FSIZE, &before);
  std::signal(SIGXFSZ, signalled);
  EXPECT_FALSE(std::filesystem::exists(FileUtils::GetPath() / "bundles.new"));
  EXPECT_FALSE(isDiskRefusing()) << "which the player would be told";
  EXPECT_EQ(widthAfterStart(), 64);
  EXPECT_EQ(widthAfterwards(), 128) << "there is room again";
}

TEST_F(Pictures, MayFollowAnExtraByte) {
  serve("x64 32\n");
  // Position 1 is right behind the opening brace of the list. Hash and length cover the extra x as
  // well, so it has to be dropped after the check and before the page is read.
  served["version.inf"].insert(1, R"("IfEncryption":true,)");
  EXPECT_EQ(widthAfterwards(), 64);
}

TEST_F(Pictures, OfSeveralGroupsStayUntilTheLastOfThemIsUnloaded) {
  const std::string page = "64 32\n", shared = entry("season.txt", page, "Atlas/season.txt");
  served = {{"version.inf", R"({"GameVersion":"1.0.0","BundleGroups":{"mainmenu_heroui":{)" + shared +
                                R"(},"party":{)" + shared + "}}}"},
            {"season.txt", page}};
  EXPECT_EQ(widthAfterwards(), 64);
  EXPECT_TRUE(Bundles::LoadBundleGroup("party"));
  EXPECT_FALSE(Bundles::LoadBundleGroup("unknown"));
  // Both groups name the same file, so it stays while "party" still uses it and goes with that
  // group. Unloading a group a second time answers false.
  EXPECT_TRUE(Bundles::UnloadBundleGroup("mainmenu_heroui"));
  EXPECT_EQ(addedContent().size(), 1u);
  EXPECT_TRUE(Bundles::UnloadBundleGroup("party"));
  EXPECT_TRUE(addedContent().empty());
  EXPECT_FALSE(Bundles::UnloadBundleGroup("party"));
}

// How a developer gives everybody another hero, and what players see of it.
TEST(TheHerosPictures, ComeFromTheGameServerThatTheyWereGivenTo) {
  setContentFolder("build/content");
  Client client;
  client.login();
  // The folder from which this client's own server hands out bundles, so the tool publishes there
  // as a developer would.
  const std::string hero = "Game/Hero/Avatar", files = client.folder / "server/files/bundles/1.0.0";
  const int width = widthAfterStart(hero);
  ASSERT_EQ(std::system(("tools/bundles " + files).c_str()), 0);
  fetch(NetworkGlobalDefine::CDN_URL());
  // The pictures are the same as the game's own, so the width cannot tell whether the fetched ones
  // are in use. The entries counted below do.
  EXPECT_EQ(widthAfterStart(hero), width);
  EXPECT_EQ(addedContent().size(), 4u) << "both of Wick's figures, with their pages";
  EXPECT_TRUE(addedContent().contains(hero + ".png"));
  // No fixture clears up here, so the test does it itself.
  addedContent().clear();
}
