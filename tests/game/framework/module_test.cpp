/*
 * Checks the order in which a container starts, ticks and resets its modules. Each module writes
 * its mark to a shared text, small for start and tick and capital for reset, and each step is
 * compared with what it should add. The container gets plain pointers to local modules, so they
 * must outlive its last call.
 */
#include "game/framework/module.h"

#include <gtest/gtest.h>

#include "game/framework/class_name.h"
#include "game/framework/singleton.h"
#include "tests/heard.h"

using namespace game;

namespace {

struct Part : ModuleBase {
  explicit Part(char mark, bool fails = false) : mark(mark), fails(fails) {}
  bool Init(int type) override {
    heard += mark;
    // Throwing before the base class is called leaves the module uninitialised.
    if (fails) throw std::runtime_error("on purpose");
    return ModuleBase::Init(type);
  }
  void Reset(int type) override {
    heard += char(std::toupper(mark));
    ModuleBase::Reset(type);
  }
  void OnUpdate(float) override { heard += mark; }
  void FixedUpdate() override { heard += mark; }
  char mark;
  bool fails;
};

}  // namespace

TEST(Modules, StartByPassAndTickOnlyWhenTheyAreInitialised) {
  heard.clear();
  ModuleContainer all;
  EXPECT_TRUE(all.Init(1)) << "an empty one";
  Part a('a'), b('b', true), c('c'), d('d');
  EXPECT_FALSE(all.AddModule(nullptr, 1));
  EXPECT_TRUE(all.AddModule(&a, 1) && all.AddModule(&b, 1) && all.AddModule(&c, 2) && all.AddModule(&d, 1));
  EXPECT_TRUE(all.AddModule(&a, 2)) << "again: nothing happens";

  // The failing b does not stop d or turn the result of Init to false. It gets no ticks, and the
  // next Init of its pass tries it alone again. Reset goes backwards through the initialised
  // modules of one pass, while Destroy resets all four, b included.
  const struct {
    std::function<void()> call;
    const char* expected;
  } steps[] = {
      {[&] { EXPECT_TRUE(all.Init(2)); }, "c"},
      {[&] { EXPECT_TRUE(all.Init(1)); }, "abd"},
      {[&] { all.OnUpdate(0); }, "acd"},
      {[&] { all.FixedUpdate(); }, "acd"},
      {[&] { all.Init(1); }, "b"},
      {[&] { all.Reset(1); }, "DA"},
      {[&] { all.OnUpdate(0); }, "c"},
      {[&] { all.Destroy(); }, "DCBA"},
  };
  for (const auto& step : steps) {
    heard.clear();
    step.call();
    EXPECT_EQ(heard, step.expected);
  }
}

TEST(ClassNames, LeaveOutTheNamespace) {
  EXPECT_EQ(className<ModuleBase>(), "ModuleBase");
  // Only the outer namespace goes, and the one inside the template argument stays.
  EXPECT_EQ(className<Singleton<ModuleBase>>(), "Singleton<game::ModuleBase>");
  EXPECT_EQ(className<Part>(), "Part");
}
