// Texts on panels: their words by key, number and stat, and what a change of the language does to them.
#include <gtest/gtest.h>

#include "engine/base/files.h"
#include "game/localisation/multi_language_assistant.h"
#include "game/tables/json_object.h"
#include "tests/engine/ui/screen.h"

using namespace game;

TEST(PanelTexts, SpeakTheLanguageOfThePlayer) {
  setContentFolder("build/content");
  LanguageManager& manager = LanguageManager::Instance();
  manager.SetLanguage(LanguageType::English);
  onScreen({1080, 1920}, [&] {
    Object& canvas = makeCanvas();
    Text &byKey = create("a", &canvas).add<Text>(), &byNumber = create("b", &canvas).add<Text>();
    Text &once = create("c", &canvas).add<Text>(), &nothing = create("d", &canvas).add<Text>();
    byKey.setKey("Tips_Cancel");
    // A key made of digits is looked up as the number of a text, here the same one that
    // "Tips_Cancel" names.
    byNumber.setKey("1002");
    // Writes the words of the moment and ties nothing to the language, so this text still says
    // "Cancel" after the switch to Korean, while the two with keys follow it.
    MultiLanguageAssistant::SetMultiLanguageById(once, 1002);
    // The number 0 leaves the text empty instead of failing.
    MultiLanguageAssistant::SetMultiLanguageById(nothing, 0);
    const auto all = [&] { return byKey.get() + "," + byNumber.get() + "," + once.get() + "," + nothing.get(); };
    EXPECT_EQ(all(), "Cancel,Cancel,Cancel,");
    EXPECT_FALSE(LocalizationAssistant::IsNeedShowRateDetail());
    manager.SetLanguage(LanguageType::Korean);
    EXPECT_EQ(all(), "취소,취소,Cancel,");
    EXPECT_TRUE(LocalizationAssistant::IsNeedShowRateDetail());
    // Text drawn without glyphs would have next to no width, so a width above 40 tells that the
    // font was found.
    EXPECT_GT(byKey.preferred().x, 40) << "the Korean font is there";
  });
}

TEST(PanelTexts, TellStatsLineByLine) {
  setContentFolder("build/content");
  LanguageManager::Instance().SetLanguage(LanguageType::English);
  JsonObject stats;
  std::string reason;
  ASSERT_TRUE(stats.parse(R"({"Ap": 5, "ApRate": 0.15})", reason)) << reason;
  // Both stats read "Attack", and the one ending in Rate is written as a percentage, 0.15 as +15%.
  // The line break stands between the lines, not after the last.
  EXPECT_EQ(MultiLanguageAssistant::GetAttributeMultiLanguageString(stats), "Attack +5\nAttack +15%");
}
