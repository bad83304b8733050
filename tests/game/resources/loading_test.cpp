// Pictures from the web, and work that is spread over frames.
#include <gtest/gtest.h>

#include "engine/app/frame.h"
#include "engine/base/files.h"
#include "engine/scene/object.h"
#include "game/files/file_utils.h"
#include "game/framework/class_registry.h"
#include "game/framework/update_hub.h"
#include "game/resources/preload_base.h"
#include "game/resources/preload_manager.h"
#include "game/spare/image_loader.h"
#include "tests/site.h"

using namespace game;

namespace {

// The length has to be given because the picture contains zero bytes, and a string built from the
// bare literal would end at the first of them. The literal is cut before "c" and "B" because both
// are hex digits, which the escapes \x9c and \xae would otherwise swallow.
const std::string png(  // one pixel
    "\x89PNG\r\n\x1a\n\0\0\0\rIHDR\0\0\0\1\0\0\0\1\x8\2\0\0\0\x90wS\xde\0\0\0\fIDATx\x9c"
    "c\xf8\xcf\xc0\0\0\3\1\1\0\xc9\xfe\x92\xef\0\0\0\0IEND\xae"
    "B`\x82",
    69);

// Serves one picture from a local site and counts what the loader does with it. The folder carries
// the process id, so that test programs running at the same time don't share their files.
struct Portraits : testing::Test {
  std::filesystem::path folder = std::filesystem::temp_directory_path() / ("icons-" + std::to_string(::getpid()));
  std::string served = png;
  int asked = 0, shown = 0, failed = 0;
  Site<> site;

  Portraits() {
    setDataFolder(folder);
    // The handler reads served at each request, so a test can change the answer between two loads.
    // An empty body is answered with 404, and asked goes up even then.
    site.Get("/b", [this](const httplib::Request&, httplib::Response& answer) {
      ++asked;
      answer.status = served.empty() ? 404 : 200;
      answer.set_content(served, "image/png");
    });
  }
  ~Portraits() override { std::filesystem::remove_all(folder); }
  void count() { ++shown; }
  void miss() { ++failed; }

  // Asks for a portrait and returns what happened.
  std::string load(const std::string& address, const char* name) {
    // The counters start anew here, so the returned text tells of this load alone.
    asked = shown = failed = 0;
    Object& object = create("portrait");
    ImageLoader& loader = object.add<ImageLoader>();
    loader.onFinish += Delegate<>::to<&Portraits::count>(this);
    loader.onFail += Delegate<>::to<&Portraits::miss>(this);
    loader.LoadIcon(address, name);
    for (int i = 0; i < 3; ++i) gameFrame();
    const bool picture = object.get<Image>()->picture().pixels != nullptr;
    // The image must hold pixels exactly when onFinish came once. A picture without the event, the
    // event without a picture, or a picture with the event told twice all fail here.
    EXPECT_EQ(picture, shown == 1);
    destroy(object);
    gameFrame();
    return std::string(asked ? "fetched, " : "") + (shown ? "shown" : failed ? "failed" : "nothing");
  }
};

}  // namespace

TEST_F(Portraits, AreFetchedOnceAndKept) {
  EXPECT_EQ(load(site.at("/b"), "7"), "fetched, shown");
  EXPECT_TRUE(FileUtils::IsExistFile("data/icon/player_icon_7.jpg"));
  // The site has no handler for /other, so a request there could not bring a picture. "shown"
  // therefore means that the file kept under the name 7 was used, whatever the address.
  EXPECT_EQ(load(site.at("/other"), "7"), "shown");
  // The first load after this finds the damaged file and fails without a request. The second one
  // fetches again, which it can do only if the failing load removed the file.
  ASSERT_TRUE(FileUtils::SaveFile("data/icon/player_icon_7.jpg", "damaged", false));
  EXPECT_EQ(load(site.at("/b"), "7"), "failed");
  EXPECT_EQ(load(site.at("/b"), "7"), "fetched, shown") << "a damaged file is gone";
}

TEST_F(Portraits, FailWithoutLeavingAnythingBehind) {
  const struct {
    std::string address;
    const char *name, *body, *expected;
  } cases[] = {
      {site.at("/b"), "8", "no picture", "fetched, failed"},
      {site.at("/b"), "8", "", "fetched, failed"},
      {"http://a/b", "8", "", "failed"},
      {"", "8", "", "failed"},
      {site.at("/b"), "../../8", "", "failed"},
  };
  // The bodies "no picture" and "" reach the server and fail afterwards. The last three cases must
  // fail without a request to it, the name "../../8" even though its address is good, since it
  // would lead out of the icon folder.
  for (const auto& c : cases) {
    served = c.body;
    EXPECT_EQ(load(c.address, c.name), c.expected) << c.address << " " << c.name;
  }
  // Not even the folder may have been made, so a failing load must not prepare the place for its
  // file before it has a picture.
  EXPECT_FALSE(std::filesystem::exists(FileUtils::GetPath()));
}

TEST(Preloading, DoesEachPieceOnce) {
  struct Step : PreloadBase {
    std::string done;
    int LoopTime() const override { return 3; }
    void SingleFunction(int piece) override { done += std::to_string(piece); }
  } step;
  const engine::Run run = start(step.StartLoad());
  // The limit of 4 frames leaves one to spare for three pieces, and keeps a run that never ends
  // from hanging the test.
  for (int i = 0; i < 4 && run.running(); ++i) gameFrame();
  EXPECT_EQ(step.done, "012");
  EXPECT_EQ(step.CurrentTime, 3);
}

TEST(Preloading, TellsHowFarAllStepsAre) {
  struct Step : PreloadBase {
    int LoopTime() const override { return 4; }
    // Each piece sets off another update while it is at work. That nested update must not start
    // the next piece or tell a share twice, or the list of shares below would differ.
    void SingleFunction(int) override { UpdateManager::Instance().UpdateEvent(0); }
  };
  struct Heard {
    std::vector<float> shares;
    int ends = 0;
    void percent(float share) { shares.push_back(share); }
    void end() { ++ends; }
  } heard;
  auto& steps = ClassHelper::GetAllDerivedTypes<PreloadBase>();
  // The registered steps are taken out for the test, so that this Step alone makes up the whole.
  // They are put back at the end for the tests that follow.
  const auto own = std::exchange(steps, {});
  ClassHelper::registerClass<PreloadBase, Step>(0);
  PreloadManager::Percent += Delegate<float>::to<&Heard::percent>(&heard);
  PreloadManager::LoadFinishEvent += Delegate<>::to<&Heard::end>(&heard);

  PreloadManager::StartLoad();
  for (int i = 0; i < 9; ++i) gameFrame();
  // A share is told before its piece: 0/4, 1/4, 2/4, 3/4. The full 1 is not told as a share;
  // LoadFinishEvent stands for it. Nine frames are more than the four pieces need, so a surplus
  // event would be noticed.
  EXPECT_EQ(heard.shares, (std::vector<float>{0, 0.25f, 0.5f, 0.75f}));
  EXPECT_EQ(heard.ends, 1);

  // Both events outlive this test while heard does not, so its delegates must be gone before it
  // leaves scope.
  PreloadManager::Percent -= Delegate<float>::to<&Heard::percent>(&heard);
  PreloadManager::LoadFinishEvent -= Delegate<>::to<&Heard::end>(&heard);
  steps = own;
}
