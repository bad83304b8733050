// The language and the texts in it.
#include <gtest/gtest.h>

#include "engine/app/device.h"
#include "engine/base/files.h"
#include "engine/base/settings.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/localisation/language_manager.h"
#include "game/localisation/stat_text.h"

using namespace game;

namespace {

// Outside any object because the listener below is bound to a plain function at compile time and
// cannot capture a counter.
int switches = 0;
void count(const Event&) { ++switches; }

}  // namespace

TEST(Language, IsTheStoredOneElseTheDevices) {
  // A stored value of -1 means that nothing is stored, so the device decides. An unsupported "nl"
  // ends at English, the region in "pt-BR" is ignored, but the script in "zh-Hant" counts. In the
  // last case the stored 10 wins over the device.
  const struct {
    int stored;
    const char* device;
    LanguageType language;
  } cases[] = {
      {-1, "nl", LanguageType::English},
      {-1, "zh", LanguageType::ChineseSimplified},
      {-1, "zh-Hant", LanguageType::ChineseTraditional},
      {-1, "pt-BR", LanguageType::Portuguese},
      {10, "pt-BR", LanguageType::Korean},
  };
  const Facts before = facts();
  for (const auto& c : cases) {
    settings().clear();
    if (c.stored >= 0) settings().set("language", c.stored);
    // Copied from the real facts so that nothing but the language differs.
    Facts device = before;
    device.language = c.device;
    setFacts(device);
    // The manager is one shared instance, so it has to be woken again to read the settings and
    // facts of this case.
    LanguageManager::Instance().Awake();
    EXPECT_EQ(LanguageManager::Instance().CurrentLanguage(), c.language) << c.device;
    // The choice is written back even if it came from the device, so the next start finds it
    // stored.
    EXPECT_EQ(settings().get<int>("language"), int(c.language));
  }
  setFacts(before);
}

TEST(Language, FillsTextsInTheChosenOne) {
  setContentFolder("build/content");
  LanguageManager& manager = LanguageManager::Instance();
  const auto listener = EventDelegate::to<&count>();
  EventManager::Dispatcher().AddReceiver(EventType::Global_LanguageUpdate, listener);
  switches = 0;
  manager.SetLanguage(LanguageType::German);
  manager.SetLanguage(LanguageType::German);
  EXPECT_EQ(switches, 2) << "also when it stays the same";
  EventManager::Dispatcher().RemoveReceiver(EventType::Global_LanguageUpdate, listener);

  EXPECT_EQ(manager.GetLanguageByTID("Tips_Cancel"), manager.GetLanguageByID(1002));
  // The language given here goes before German, the chosen one.
  EXPECT_EQ(manager.GetLanguageByID(1002, LanguageType::French), "Annuler");
  EXPECT_EQ(manager.GetLanguageByTID("Nothing"), "");
  EXPECT_EQ(manager.GetLanguageByTID("Time_H_M", 1), "") << "two places, one value";

  manager.SetLanguage(LanguageType::English);
  // Two neighbouring units are shown: 97200 seconds are 86400 + 3 * 3600, one day and three hours,
  // and 7500 are 2 * 3600 + 5 * 60. Below a minute the padded form keeps "00m" while the plain one
  // drops it.
  const struct {
    int64_t seconds;
    const char *padded, *plain;
  } times[] = {
      {97200, "01d 03h", "1d 3h"}, {7500, "02h 05m", "2h 5m"}, {3545, "59m 05s", "59m 5s"}, {45, "00m 45s", "45s"}};
  for (const auto& c : times) {
    EXPECT_EQ(manager.FormatTimeSpan(std::chrono::seconds(c.seconds)), c.padded);
    EXPECT_EQ(manager.FormatSeconds(c.seconds), c.plain);
  }
}

TEST(Lists, AreWrittenAsTheLanguageDoesIt) {
  LanguageManager& manager = LanguageManager::Instance();
  // Japanese joins with its own comma and no space, Arabic with its own comma and a space.
  const struct {
    LanguageType language;
    const char* list;
  } cases[] = {
      {LanguageType::English, "a, b, c"}, {LanguageType::Japanese, "a、b、c"}, {LanguageType::Arabic, "a، b، c"}};
  for (const auto& c : cases) {
    manager.SetLanguage(c.language);
    EXPECT_EQ(manager.FormatList(std::array<std::string, 3>{"a", "b", "c"}), c.list);
  }
  // The manager outlives the test, and the language would carry over to whatever runs next.
  manager.SetLanguage(LanguageType::English);
}

TEST(StatTexts, GoByTheKindOfNumber) {
  const JsonObject::Member share{"ApRate", 0.15, "0.15"};
  // Kind 1 cuts 0.15 down to a whole number before the percent sign is added, hence "0%".
  EXPECT_EQ(ToObjectString(1, true, share), "0%");
  // Kind 2 shows a share as a percentage, but only when the flag asks for it; otherwise the number
  // appears as it was written. Kind 3 ignores the flag.
  EXPECT_EQ(ToObjectString(2, true, share), "15%");
  EXPECT_EQ(ToObjectString(2, false, share), "0.15");
  EXPECT_EQ(ToObjectString(3, true, share), "0.15");
}
