// Links, from the start of the game or while it runs, to the page that they name.
#include <gtest/gtest.h>

#include "engine/app/link.h"
#include "engine/app/script.h"
#include "game/data/neighbours.h"
#include "game/engine.h"
#include "tests/game/panels/played.h"

using namespace game;

namespace {

// Hands the link over at once and never waits; it is a routine only because script words are.
Routine comes(std::string link) {
  onLink(link);
  co_return;
}
// Lets the scripts below say "link" and an address while the game runs.
AT_START(word("link", comes));

}  // namespace

TEST(ALink, LeadsToItsPageWhateverItsHostOnceThePlayerHasNothingToRead) {
  neighbours().isUnlocked = [](SystemType) { return true; };
  // Set before the game begins, as if the link had started it, and cleared right after so that the
  // next runs begin without one.
  givenLink() = "kestrune://home/link/shopPanel?from=mail";
  const std::string given = played("until PageShop 5");
  givenLink().clear();
  // The output ends with the exit code, so a last 0 means that the script got to the shop.
  EXPECT_TRUE(given.ends_with('0')) << given;
  const std::string later =
      played("wait 1\nlink a://b/link/equipPanel\nlink https://c.d/link/shopPanel\nuntil PageShop 5");
  EXPECT_TRUE(later.ends_with('0')) << "the last one counts: " << later;
  const std::string over = played("wait 1\nopen SettingUIPanel\nwait 1\nlink a://b/link/shopPanel\nuntil PageShop 5");
  EXPECT_TRUE(over.ends_with('0')) << "an open panel doesn't hold it up: " << over;
}

TEST(ALink, ThatNamesNoPageIsPassedOver) {
  for (const std::string link : {"a://b/link/shopPanel/", "a://b/link/ShopPanel", "a://b?/link/shopPanel",
                                 "/link/shopPanel", "://b/link/shopPanel", "a://b", "nonsense"}) {
    const std::string printed = played("wait 1\nlink " + link + "\nwait 1");
    EXPECT_NE(printed.find("The link " + link + " leads nowhere."), printed.npos) << printed;
  }
}
