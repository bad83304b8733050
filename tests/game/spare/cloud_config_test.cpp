/*
 * Downloads a configuration from a local server three times and checks after each what the game
 * goes by. The configuration lives on from case to case, so their order matters.
 */
#include "game/spare/cloud_config.h"

#include "engine/app/frame.h"
#include "tests/game/data/player.h"
#include "tests/site.h"

using namespace game;

TEST(TheCloudConfiguration, IsKeptUntilTheServerSaysSomethingElse) {
  const Player player;
  Site<> site;
  std::string served = R"({"IfGDPREnable":true})";
  site.Get("/Common/Android/CloudConfig.json", [&](const httplib::Request&, httplib::Response& answer) {
    answer.status = served == "none" ? 500 : 200;
    answer.set_content(served, "application/json");
  });
  const struct {
    const char* served;
    bool came, asksConsent;
  } cases[] = {{R"({"IfGDPREnable":true,"other":1})", true, true}, {"none", false, true}, {"{damaged", true, false}};
  // A refusal with status 500 keeps the consent of the case before. Damaged text does arrive, but
  // then the value falls back to false.
  for (const auto& c : cases) {
    served = c.served;
    // Starts as the opposite of what is expected, so a callback that is never called fails the
    // check.
    bool came = !c.came;
    const engine::Run run = CloudConfigManager::TryDownloadCommonConfig(site.at("/"), [&](bool it) { came = it; });
    for (int i = 0; i < 100 && run.running(); ++i) gameFrame();
    EXPECT_EQ(came, c.came) << c.served;
    const Heard log;
    EXPECT_EQ(CloudConfigManager::RemoteConfig().IfGDPREnable, c.asksConsent) << c.served;
    EXPECT_FALSE(CloudConfigManager::RemoteConfig().IfRateDialogEnable);
    EXPECT_EQ(log.has("{damaged"), served == "{damaged");
  }
}
