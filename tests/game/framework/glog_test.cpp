/*
 * Checks the text and the destination of log lines. The fixture fixes the clock and collects what
 * reaches the console, each line marked with its severity. Calls go through the shared GLog
 * instance, whose switch and flags decide what gets through, so the fixture resets them after each
 * test.
 */
#include "game/framework/glog.h"

#include <gtest/gtest.h>

#include "engine/base/log.h"

using namespace game;

namespace {

struct Console : testing::Test {
  std::vector<std::string> lines;
  Console() {
    setLogStamp([] { return std::string("09:05:07.042"); });
    // The severity is the index into these four marks: plain, warning, error and exception.
    onLog = Delegate<Severity, std::string>::with(
        {}, [this](Severity severity, const std::string& line) { lines.push_back("-wex"[int(severity)] + line); });
  }
  ~Console() override {
    onLog.clear();
    setLogStamp(nullptr);
    GLog::Instance().enabled(true);
    GLog::Instance().SetFlag(GLog::LOG_EXCEPTION, GLog::FLAG_TO_ALL);
  }
};

}  // namespace

TEST_F(Console, ShowsTimeLevelAndMessage) {
  GLog::Log("Load {0}", 3);
  GLog::Log(GLog::Tag::eFile, "read {0}", "a");
  GLog::LogWarning(12.5);
  GLog::LogError("json {\"a\": 1}");
  GlogExtension::LogBlue("{0}");
  GLog::LogException(std::runtime_error("broken"));
  Speaker::Error("x");
  // An exception makes two lines, a stamped error and then its message with a severity of its own.
  // Text without arguments is not formatted, so the braces of the JSON survive.
  EXPECT_EQ(lines,
            (std::vector<std::string>{
                "-[09:05:07.042][Info] Load 3", "-[09:05:07.042][Info] eFile : read a", "w[09:05:07.042][Warning] 12.5",
                "e[09:05:07.042][Error] json {\"a\": 1}", "-[09:05:07.042][Info] <color=blue>[>>] {0}</color>",
                "e[09:05:07.042][Exception] Exception: ", "xbroken", "e<color=red>[>>] x</color>"}));
  // Here a bad format throws, unlike in Utils::FormatString, which logs it.
  EXPECT_THROW(GLog::Log("{1}", 1), FormatError);
}

TEST_F(Console, LeavesItToOthersWhatBecomesOfALine) {
  EXPECT_EQ(GLog::Format(GLog::LOG_ASSERT, "{0}!", 3), "[09:05:07.042][Assert] 3!");
  // An unknown level counts as Info.
  EXPECT_EQ(GLog::Format(7, "x"), "[09:05:07.042][Info] x");
  GLog::Instance().enabled(false);
  EXPECT_EQ(GLog::Format(GLog::LOG_ERROR, "x"), "");
  EXPECT_TRUE(lines.empty());
}

// Switching off silences exceptions too, but LogError still writes, even though Format gives an
// empty text for that level.
TEST_F(Console, HearsOnlyErrorsWhenLoggingIsOff) {
  GLog::Instance().enabled(false);
  GLog::Log("{0}", 1);
  GLog::LogWarning("a");
  GLog::LogException(std::runtime_error("b"));
  GLog::LogError("c");
  EXPECT_EQ(lines, (std::vector<std::string>{"e[09:05:07.042][Error] c"}));
  GLog::Instance().enabled(true);
  // With this flag the exception does not reach the console, so the count stays at one.
  GLog::Instance().SetFlag(GLog::LOG_EXCEPTION, GLog::FLAG_TO_FILE);
  GLog::LogException(std::runtime_error("d"));
  EXPECT_EQ(lines.size(), 1u);
  EXPECT_FALSE(GLog::Assert(false, "never written"));
}
