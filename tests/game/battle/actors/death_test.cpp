// The hero's death, and what revives the hero.
#include <gtest/gtest.h>

#include "tests/game/battle/field.h"
#include "tests/game/log.h"

using namespace game;

namespace {

struct Falling : Field {
  // Far more than the hero's health, but without effect while the hero is invincible.
  void fall() { battle().player->TakeDamage(1000, 0, DamageSource::Bullet); }
  std::string fate() {  // a moment after the fall
    play(1.4f);
    BattlePlayerState& hero = *battle().player;
    // Asked first, because the hero is dead in a lost battle too and would otherwise be said to
    // lie there.
    if (battle().state() == BattleState::GameOver) return "lost";
    return hero.IsDead() ? "lies" : std::to_string(int(hero.Hp)) + (hero.Invincible ? " and safe" : "");
  }
};

}  // namespace

TEST(HeroDeath, EndsTheBattleUnlessGearWakesHim) {
  Falling field;
  std::vector<int> heard;
  field->player->OnRevived += Delegate<int>::with({}, [&](int weapon) { heard.push_back(weapon); });
  TaskDeathHandler& death = field->player->DeathTask;
  // Each entry holds its kind, the health it gives and the number told to OnRevived. The order of
  // adding decides only within a kind: the clothes (2) go before both armours, then armour 1
  // before 3. Each works once, so the fourth fall is final.
  death.Add({TaskDeathHandler::Death_Revive_PowerArmor, 30, 1});
  death.Add({TaskDeathHandler::Death_Revive_EternalTechnologyClothe_1, 100, 2});
  death.Add({TaskDeathHandler::Death_Revive_PowerArmor, 40, 3});
  const int onion = field.monster({2, 0});
  field.entity(Field::Onion).MoveSpeed = 0;

  field.fall();
  EXPECT_FALSE(field->weapons->Enable());
  EXPECT_EQ(field.fate(), "100 and safe");
  field->player->MoveInput = {1, 0};
  field.play(0.6f);
  EXPECT_GT(field->player->Position.x, field.at(onion).x) << "nobody stands in the hero's way";
  field->player->MoveInput = {};
  // Takes the hero away from the onion, whose bites would otherwise mix with the falls that
  // follow.
  field->go->bodies.at[size_t(field->player->PlayerGoIndex)] = {30, 0};
  // Invincibility has to run out first, or the next fall would do nothing.
  field.play(3);
  EXPECT_FALSE(field->player->Invincible);
  field.fall();
  EXPECT_EQ(field.fate(), "30 and safe");
  field.play(3);
  field.fall();
  EXPECT_EQ(field.fate(), "40 and safe");
  field.play(3);
  field.fall();
  EXPECT_EQ(field.fate(), "lost");
  EXPECT_EQ(heard, (std::vector{2, 1, 3}));
}

TEST(HeroDeath, AsksWhetherThePlayerBuysARevive) {
  using Bought = std::function<void(EReviveType)>;
  const struct {
    const char* what;
    bool offered;
    std::function<void(const Bought&, const std::function<void()>&)> answer;
    std::string fate;
    int revives;
  } cases[] = {
      {"there is none to be had", false, {}, "lost", 0},
      {"no answer yet", true, [](auto&&...) {}, "lies", 0},
      {"declined", true, [](auto&&, auto&& declined) { declined(); }, "lost", 0},
      {"an advert, watched twice", true,
       [](auto&& bought, auto&& declined) { bought(EReviveType::Ad), bought(EReviveType::Ad), declined(); },
       "50 and safe", 1},
      {"diamonds", true, [](auto&& bought, auto&&) { bought(EReviveType::Diamond); }, "100 and safe", 1},
  };
  for (const auto& [what, offered, answer, fate, revives] : cases) {
    SCOPED_TRACE(what);
    // Declared outside the block of the field, so that the callbacks outlive the battle they came
    // from.
    Bought bought;
    std::function<void()> declined;
    {
      Falling field;
      field.start.offerRevive = [&, offered = offered](Bought yes, std::function<void()> no) {
        bought = std::move(yes), declined = std::move(no);
        return offered;
      };
      const int onion = field.monster({5, 0});
      field.fall();
      // The offer has been made by now. Before that both callbacks are empty, and calling them
      // would throw.
      field.play(1.31f);
      if (answer) answer(bought, declined);
      EXPECT_EQ(field.fate(), fate);
      EXPECT_EQ(field->reviveCount, revives);
      EXPECT_EQ(!field.alive(onion), revives > 0) << "the hero wakes with a bang";
    }
    const Heard log;
    // Callbacks may arrive after the battle has been destroyed. They must then leave it alone, and
    // the purchase only writes an error to the log.
    bought(EReviveType::Ad);  // the battle is long over
    declined();
    EXPECT_TRUE(log.has("BuyRebornDialog SuccessCallback GameState Error 0"));
  }
}
