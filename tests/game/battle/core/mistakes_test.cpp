// Content with mistakes: a line in the log says what is wrong, and the battle goes on.
#include <gtest/gtest.h>

#include "tests/game/battle/field.h"
#include "tests/game/log.h"
#include "tests/game/tables/changes.h"

using namespace game;

TEST(AMistakeInTheContent, IsLoggedOnceAndTheBattleGoesOn) {
  // An id without a row in any of the tables used here. The log line has to name it, so the test
  // looks for its digits.
  static constexpr int Nobody = 77777;
  struct {
    const char* what;
    std::function<void(Field&)> make;
    // Part of the expected error line, or null if the content is fine and nothing may be logged.
    const char* said;
  } cases[] = {
      {"monster", [](Field& field) { field.wave(10001).CircleMonsterPool = {Nobody}; }, "77777"},
      {"boss", [](Field& field) { field.wave(10001).BossPool = {{Nobody}}; }, "77777"},
      {"wave",
       [](Field& field) {
         field.mission().WavePool = {10001, Nobody};
       },
       "77777"},
      {"bullet", [](Field& field) { field.weapon(Field::Darts).BulletID = Nobody; }, "77777"},
      {"no bullet", [](Field& field) { field.weapon(Field::Darts).BulletID = 0; }, "10111"},
      {"weapon", [](Field& field) { field.entity(Field::Hero).WeaponId.push_back(Nobody); }, "77777"},
      {"drop", [](Field& field) { field.entity(Field::Onion).drop_id = {Nobody}; }, "77777"},
      {"item",
       [](Field& field) {
         // Here the drop row exists and only the item in it is unknown, unlike the case before,
         // where the drop row itself is missing.
         changeRow(CsvAssistant::GetDropCsv(), 1001).DropId = {{Nobody, 1, 1}};
         field.entity(Field::Onion).drop_id = {1001};
       },
       "77777"},
      {"nobody at all", [](Field& field) { field.wave(10001).CircleMonsterPool.clear(); }, nullptr},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    Field field;
    // The hero is armed and has a million health, while the onions die of one hit. So weapons
    // fire, monsters fall and drops are drawn within seconds, which brings up mistakes in each of
    // these rows.
    field.entity(Field::Hero).WeaponId = {Field::Darts}, field.entity(Field::Hero).MaxHp = 1e6f;
    field.entity(Field::Onion).MoveSpeed = 3, field.entity(Field::Onion).MaxHp = 1;
    field.mission().TimePart = {0, 10, 20}, field.mission().WavePool = {10001, 10001};
    WaveRow& wave = field.wave(10001);
    wave.CircleMonsterPool = {Field::Onion}, wave.CircleRefreshCount = 8, wave.CircleRefreshTime = 1000;
    wave.CircleRefreshType = {6, 7, 6, 7}, wave.BossPool.clear();
    // The mistake goes in after the sound setup, which would overwrite it otherwise, and before
    // play() starts the battle.
    c.make(field);
    int errors = 0;
    std::string text;
    const auto count = Delegate<Severity, std::string>::with({}, [&](Severity severity, const std::string& line) {
      // Only errors and worse count. The comma keeps both the counter and the text under the same
      // condition.
      if (severity >= Severity::Error) ++errors, text += line + "\n";
    });
    onLog += count;
    field.play(8);
    // The delegate refers to errors and text, which end with this pass of the loop, so it has to
    // be taken off the log before then. The 5 seconds that follow are not counted and only have to
    // pass.
    onLog -= count;
    EXPECT_EQ(errors, c.said ? 1 : 0) << text;
    EXPECT_NE(text.find(c.said ? c.said : ""), std::string::npos) << text;
    EXPECT_EQ(field->state(), BattleState::InGame);
    field.play(5);
  }
}
