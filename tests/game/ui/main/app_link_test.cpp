// Links, from the start of the game or while it runs, to the page that they name.
#include <gtest/gtest.h>

#include "engine/app/link.h"
#include "engine/app/script.h"
#include "game/engine.h"
#include "tests/game/ui/framework/played.h"

using namespace game;

namespace {

Routine comes(std::string link) {
  onLink(link);
  co_return;
}
const bool known = word("link", comes);

}  // namespace

TEST(ALink, LeadsToItsPageWhateverItsHostOnceThePlayerHasNothingToRead) {
  givenLink() = "kestrune://home/link/shopPanel?from=mail";
  const std::string printed = played("until PageShop 1");
  givenLink().clear();
  EXPECT_EQ(printed, "0");
  EXPECT_EQ(played("wait 1\nlink a://b/link/equipPanel\nlink https://c.d/link/shopPanel\nuntil PageShop 1"), "0")
      << "the last one counts";
}

TEST(ALink, ThatNamesNoPageOrIsNoneLeavesThePlayerWhereHeIs) {
  for (const std::string link : {"a://b/link/shopPanel/", "a://b/link/ShopPanel", "a://b?/link/shopPanel",
                                 "/link/shopPanel", "://b/link/shopPanel", "a://b", "nonsense"}) {
    EXPECT_EQ(played("wait 1\nlink " + link + "\nwait 1\ntap Start"),
              "The link " + link + " leads nowhere.\n0");
  }
}
