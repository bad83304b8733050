// What the player can set, by script.
#include <gtest/gtest.h>

#include "tests/game/ui/framework/played.h"

TEST(TheLanguagePanel, ChangesAllTextsByATapAndStaysOpen) {
  EXPECT_EQ(played("open LanguageUIPanel\nwait 0.5\nprint LanguageUIPanel/Root/Card/Title/Text\n"
                   "tap Languages/Deutsch\nwait 0.2\nprint LanguageUIPanel/Root/Card/Title/Text\n"
                   "print Languages/Deutsch/ChosenName"),
            "Language\nSprache\nDeutsch\n0");
}
