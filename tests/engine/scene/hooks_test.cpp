// Which hooks run, and in which order, whatever happens to an object.
#include <gtest/gtest.h>

#include <map>
#include <stdexcept>

#include "engine/app/frame.h"
#include "engine/scene/object.h"
#include "tests/heard.h"

using namespace engine;

namespace {

std::map<std::string, std::function<void()>> act;  // what happens once inside a hook, by its line: "a.frame"

// Each hook leads to tell, which adds a line such as "a.frame" to what was heard and then does
// what the test has planned for just that moment. The tests compare the whole text, so a missing,
// additional or misplaced hook shows up.
class Teller : public Component {
  void tell(const char* hook) {
    const std::string line = object().name + "." + hook;
    heard += (heard.empty() ? "" : " ") + line;
    // The entry is taken out before it runs, so it happens once even if the same hook comes again,
    // and it may change the map while it runs.
    if (const auto once = act.extract(line)) once.mapped()();
  }
  void created() override { tell("created"); }
  void enabled() override { tell("enabled"); }
  void firstFrame() override { tell("first"); }
  void frame(float) override { tell("frame"); }
  void late(float) override { tell("late"); }
  void disabled() override { tell("disabled"); }
  void destroyed() override { tell("destroyed"); }
};

// p has the children a and b; b is inactive. Beside them stand the active "on" and the inactive "off".
struct Family {
  // These turn empty as soon as their object is destroyed, so a test can tell whether one is still
  // there.
  Ref<Object> p, a, b, on, off;
  Family() {
    act.clear();
    on = &create("on");
    off = &create("off");
    off->setActive(false);
    p = &create("p");
    p->add<Teller>();
    a = &create("a", p.get());
    a->add<Teller>();
    b = &create("b", p.get());
    // Switched off before it gets its component, b has neither been enabled nor had its first
    // frame when a test begins.
    b->setActive(false);
    b->add<Teller>();
    // This frame gets the first hooks of p and a over with; what was heard so far is then dropped,
    // so each test starts from an empty text.
    gameFrame();
    heard.clear();
  }
  ~Family() {
    // Plans that were not used must go first, or they could run while the family is destroyed.
    act.clear();
    destroyAll();
  }
};

std::string after(const std::function<void(Family&)>& happens, int frames = 0) {
  Family tree;
  happens(tree);
  for (int i = 0; i < frames; ++i) gameFrame();
  // The text is copied before the family is destroyed, so the hooks of its end are not part of the
  // result.
  return heard;
}

void makeC() { create("c").add<Teller>(); }

}  // namespace

TEST(Hooks, FollowWhatHappensToAnObject) {
  // Some rules behind the lines: children are created before their parent but enabled after it.
  // What is destroyed gets no further frame and hears of its end when the current frame ends. An
  // object that was destroyed first also ends first, hence a before p in the case that is
  // destroyed twice.
  const struct {
    const char* what;
    std::function<void(Family&)> happens;
    // With 0 only what happens at once is heard; what waits for the end of the frame needs 1.
    int frames;
    const char* expected;
  } cases[] = {
      {"nothing", [](Family&) {}, 1, "p.frame a.frame p.late a.late"},
      {"made", [](Family&) { makeC(); }, 0, "c.created c.enabled"},
      {"made inactive", [](Family& t) { t.p->setActive(false); }, 1, "p.disabled a.disabled"},
      {"made inactive twice", [](Family& t) { t.p->setActive(false), t.a->setActive(false); }, 0,
       "p.disabled a.disabled"},
      {"made active below an inactive parent",
       [](Family& t) { t.p->setActive(false), heard.clear(), t.b->setActive(true); }, 0, ""},
      {"made active for the first time", [](Family& t) { t.b->setActive(true); }, 1,
       "b.enabled b.first p.frame a.frame b.frame p.late a.late b.late"},
      {"switched off alone", [](Family& t) { t.p->get<Teller>()->setEnabled(false); }, 1, "p.disabled a.frame a.late"},
      {"put below an inactive parent", [](Family& t) { t.p->setParent(t.off.get()); }, 0, "p.disabled a.disabled"},
      {"put below an active parent", [](Family& t) { t.p->setParent(t.on.get()); }, 0, ""},
      {"copied", [](Family& t) { copy(*t.p); }, 0, "a.created b.created p.created p.enabled a.enabled"},
      {"copied to an inactive parent", [](Family& t) { copy(*t.p, t.off.get()); }, 1,
       "a.created b.created p.created p.frame a.frame p.late a.late"},
      {"destroyed", [](Family& t) { destroy(*t.p); }, 0, ""},
      {"destroyed, at the end of the frame", [](Family& t) { destroy(*t.p); }, 1,
       "p.disabled a.disabled p.destroyed a.destroyed b.destroyed"},
      {"destroyed twice", [](Family& t) { destroy(*t.a), t.p->setActive(false), destroy(*t.p); }, 1,
       "p.disabled a.disabled a.destroyed p.destroyed b.destroyed"},
      {"destroyed now", [](Family& t) { destroyNow(*t.p); }, 0,
       "p.disabled a.disabled p.destroyed a.destroyed b.destroyed"},
      {"destroyed later", [](Family& t) { destroy(*t.p, 1 / 60.f); }, 1,
       "p.frame a.frame p.disabled a.disabled p.destroyed a.destroyed b.destroyed"},
      {"one component destroyed", [](Family& t) { destroy(*t.p->get<Teller>()); }, 1,
       "a.frame a.late p.disabled p.destroyed"},
  };
  for (const auto& c : cases) EXPECT_EQ(after(c.happens, c.frames), c.expected) << c.what;
}

TEST(Hooks, MayMakeSwitchAndDestroyAnything) {
  // What is made or woken within a frame is enabled at once but has its first hook and its first
  // frame in the next one. What is destroyed misses the rest of the current frame, and a hook that
  // throws does not keep the others from running.
  const struct {
    const char *in, *what;
    std::function<void(Family&)> happens;
    const char* expected;  // over two frames
  } cases[] = {
      {"a.frame", "destroys its parent", [](Family& t) { destroy(*t.p); },
       "p.frame a.frame p.disabled a.disabled p.destroyed a.destroyed b.destroyed"},
      {"p.frame", "destroys a younger one", [](Family& t) { destroy(*t.a); },
       "p.frame p.late a.disabled a.destroyed p.frame p.late"},
      {"p.frame", "makes another", [](Family&) { makeC(); },
       "p.frame c.created c.enabled a.frame p.late a.late c.first p.frame a.frame c.frame p.late a.late c.late"},
      {"a.frame", "wakes another", [](Family& t) { t.b->setActive(true); },
       "p.frame a.frame b.enabled p.late a.late b.first p.frame a.frame b.frame p.late a.late b.late"},
      {"p.late", "switches itself off", [](Family& t) { t.p->setActive(false); },
       "p.frame a.frame p.late p.disabled a.disabled"},
      {"p.late", "fails", [](Family&) { throw std::runtime_error("on purpose"); },
       "p.frame a.frame p.late a.late p.frame a.frame p.late a.late"},
  };
  for (const auto& c : cases) {
    // The plan is only laid here; it runs once, when the named hook comes up in the first of the
    // two frames.
    const auto happens = [&](Family& tree) { act[c.in] = [&] { c.happens(tree); }; };
    EXPECT_EQ(after(happens, 2), c.expected) << c.in << " " << c.what;
  }
}

TEST(Hooks, ThatRunAtTheEndStillFindEverythingWhole) {
  Family tree;
  // The plain pointer is taken beforehand, because the reference is empty once p has been
  // destroyed.
  act["a.destroyed"] = [p = tree.p.get()] {
    EXPECT_EQ(p->childCount(), 2);
    EXPECT_EQ(p->child(0).parent(), p);
    EXPECT_TRUE(p->get<Teller>());
    makeC();
    // The object just made is the youngest root, so it is destroyed in the same clean-up that is
    // still running, after b has had its turn.
    destroy(*roots().back());
  };
  destroy(*tree.p);
  EXPECT_FALSE(tree.a);
  // Only "on" and "off" are left, though the hooks of p have not run yet.
  EXPECT_EQ(roots().size(), 2u) << "it has left the tree";
  gameFrame();
  EXPECT_EQ(heard,
            "p.disabled a.disabled p.destroyed a.destroyed c.created c.enabled b.destroyed c.disabled c.destroyed");
}

TEST(Hooks, OfOneThatIsSwitchedWhileItIsMade) {
  Family tree;
  act["a.created"] = [] { roots().back()->child(1).setActive(true); };  // b, whose turn comes later
  // The copy is the youngest root and its first child is the copy of a. Destroyed before the
  // enabling begins, it is not enabled at all.
  act["b.created"] = [] { destroy(roots().back()->child(0)); };
  // Copies keep their names, and the family was made before the plans, so both run for the copy.
  copy(*tree.p);
  EXPECT_EQ(heard, "a.created b.created p.created p.enabled b.enabled");
  gameFrame();
  // The frame also lets the others speak, so only the end of the text is compared.
  EXPECT_TRUE(heard.ends_with("a.destroyed")) << heard;
}

namespace {

Routine ticks() {
  // The routine has no end of its own, so when it stops, something outside has stopped it.
  for (;;) {
    heard += "tick ";
    co_await nextFrame();
  }
}

}  // namespace

TEST(RoutinesOfComponents, EndWithTheirObjectButNotWithTheirComponent) {
  Family tree;
  Teller& a = *tree.a->get<Teller>();
  // Within a test the bare name would find a member of the test's base class.
  const engine::Run run = a.start(ticks());
  a.setEnabled(false);
  EXPECT_TRUE(run.running());
  // The parent is switched off, not a itself: being inactive through a parent is enough to end the
  // routine.
  tree.p->setActive(false);
  EXPECT_FALSE(run.running());
  EXPECT_FALSE(a.start(ticks()).running()) << "refused on an inactive object";
  // Waking the object does not bring the old routine back; a new one has to be started.
  tree.p->setActive(true);
  const engine::Run last = a.start(ticks());
  EXPECT_TRUE(last.running());
  destroy(*tree.p);
  // The routine ends with the call to destroy, without waiting for the end of the frame.
  EXPECT_FALSE(last.running());
}
