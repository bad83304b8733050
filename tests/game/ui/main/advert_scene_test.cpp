// The scene that an advert shows.
#include "engine/text/text.h"
#include "game/data/player_prefs.h"
#include "game/features/adverts/ad_network.h"
#include "tests/game/data/player.h"
#include "tests/game/panels/widgets/finger.h"

using namespace game;

TEST(AnAdvert, ShowsAnotherPosterThanTheLastAlsoAfterARestart) {
  setContentFolder("build/content");
  onScreen({1080, 1920}, [] {
    Player player;
    const auto poster = [] {
      showPoster()([](bool) {});
      pass(1);
      // The scene is found among the roots by name and must be there, as the result isn't checked.
      // It is destroyed below, so that the next call doesn't find this one again.
      Object& advert = **std::ranges::find(roots(), "Advert", [](const Object* root) { return root->name; });
      const std::string name = advert.child(0).find("Poster/Sign/Name/Text")->get<Text>()->get();
      destroy(advert);
      pass(1);
      return name;
    };
    const std::string first = poster();
    EXPECT_NE(poster(), first);
    // With the setting back at its start, the choice must repeat the first poster; any other state
    // that took part would show here.
    PlayerPrefsMgr::AdvertsShown.Reset();
    EXPECT_EQ(poster(), first) << "only the setting, which outlives the game, chooses the poster";
  });
}
