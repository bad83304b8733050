// What the game plays by name must be there: animations of figures, states of clips, and the events that code waits
// for.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <sstream>

#include "engine/anim/figure.h"
#include "engine/anim/graph.h"
#include "engine/base/files.h"

using namespace engine;

namespace {

// Splits at any white space. The lists below are joined from several string literals, so a literal
// that continues on the next line needs a space at its end, or two names would melt into one.
std::vector<std::string> words(const std::string& text) {
  std::istringstream all(text);
  return {std::istream_iterator<std::string>(all), {}};
}

// Each word is an animation or state, or one with an event: "Jump:End".
template <class Find>
std::string missing(const std::string& wanted, Find eventsOf) {
  // Collects what is absent, each with a space before it, so an empty result means that everything
  // was found and a failed comparison prints the names. The lookup passed in returns null for an
  // unknown animation or state, and a list, perhaps an empty one, for a known one.
  std::string all;
  for (const std::string& word : words(wanted)) {
    // Without a colon this is npos, and substr then yields the whole word. With "Jump:Land" the
    // lookup gets "Jump" and the part after the colon is searched among its events.
    const size_t colon = word.find(':');
    const std::vector<AnimationEvent>* events = eventsOf(word.substr(0, colon));
    // The order of these tests matters: events may be null and is looked into only after it was
    // checked. A word without a colon asks for no event, so a known name is enough.
    const bool there = events && (colon == word.npos || std::ranges::any_of(*events, [&](const AnimationEvent& event) {
                                    return event.name == word.substr(colon + 1);
                                  }));
    if (!there) all += " " + word;
  }
  return all;
}

struct Content : testing::Test {
  Content() { setContentFolder("content"); }
  // The folder is a global setting, so it is put back to an empty path and later tests do not
  // inherit this one.
  ~Content() override { setContentFolder({}); }
};

}  // namespace

TEST_F(Content, LetsFiguresDoWhatTheirControllersPlay) {
  // The first text is a path below "Game/", the second what must be in that figure. An animation
  // that needs two events is written twice, once with each of them. Whoever plays a new animation
  // by name adds it here.
  const std::pair<const char*, const char*> figures[] = {
      {"Hero/Avatar",
       "Idle Idle_Down Move Move_Down Death Atk01_Up Atk02_Up Atk03_Up Show_Throw Show_Aim Show_Swing "
       "Show_SanDanQiang:Start"},
      {"Skeleton/Parcel", "Open:Event Open_Idle"},
      {"Skeleton/S10151", "Move Death"},
      {"Skeleton/S20103", "Move Death"},
      {"Skeleton/S20203", "Move Death Skill01 Skill01_2 Skill02_1 Skill02_2"},
      {"Skeleton/S20301", "Move Death Skill01 Atk01"},
      {"Skeleton/S20304", "Move Death Skill01 Skill01_1 Skill02_1 Skill02_2"},
      {"Skeleton/S20501", "Move Death Skill01 Skill02"},
      {"Skeleton/S20503",
       "Skill01_1 Skill01_2 Skill12_1 Skill12_2 Skill12_3 Skill13 Skill14 Death11 Move Skill02_1 "
       "Skill02_2 Skill02_3 Skill03 Skill04 Death01"},
      {"Skeleton/S20601",
       "Move Move_NoHead Jump:Land Atk02:Gone Atk01_1 Atk01_2 Atk01_3 Atk01_4 Atk01_5 Death Death_NoHead"},
      {"Skeleton/S20603", "Move Death Skill01"},
      {"Skeleton/S20604", "Move Death Jump:Land Atk01 Atk01_1 Atk01_2 Atk01_3 Atk01_4 Atk01_5"},
      {"Skeleton/S20701", "Move Death Skill01 Atk01 Jump:End"},
      {"Skeleton/S20704", "Move Death Skill02 Skill03"},
      {"Skeleton/S20801", "Move01 Death Skill01 Skill01_1 Skill01_2 Skill01_3"},
      {"Skeleton/S20903", "Move Death Jump:Land Atk01_1 Atk01_2 Atk01_3 Atk01_4 Atk01_5"},
      {"Skeleton/S21001", "Move Move_NoHead Jump:Land Atk02:Gone Atk01_1 Atk01_3 Death Death_NoHead"},
      {"Skeleton/S21004", "Move Death Skill01"},
      {"Skeleton/S21101", "Move01 Death Skill01 Skill02"},
      {"Skeleton/S21103", "Move01 Death Skill01 Skill02"},
      {"Skeleton/S21203", "Move Death Skill01_1 Skill01_2 Skill01_3 Atk01 Atk02 Jump"},
      {"Skeleton/S30005", "Bullet_02 Bullet_Death"},
      {"Skeleton/S30028", "Bullet_01 Bullet_Death"},
  };
  for (const auto& [name, wanted] : figures) {
    const Asset<Figure> figure = findFigure(std::string("Game/") + name);
    // Stops the whole test, since the lookup below goes through the pointer. A missing animation
    // is only noted, and the loop goes on to the next figure.
    ASSERT_TRUE(figure) << name;
    EXPECT_EQ(missing(wanted,
                      [&](const std::string& animation) {
                        // The pointer returned leads into the figure itself, which stays alive for
                        // this pass through the loop because the asset is held above.
                        const auto found = figure->animations.find(animation);
                        return found == figure->animations.end() ? nullptr : &found->second.events;
                      }),
              "")
        << name;
  }
}

TEST_F(Content, HasTheStatesThatPanelsPlay) {
  // These are full paths, with nothing put in front of them. The names are those of states, while
  // the events come from the clip that a state plays: "Throw:Fire Throw:FireFinish" asks for both
  // events in the clip of the one state Throw.
  const std::pair<const char*, const char*> graphs[] = {
      {"UI/Common/FrontEventCtrl", "FrontEvent_Show FrontEvent_Hide"},
      {"UI/Common/Button/Animation/ButtonCommonAniCtrl", "ButtonCtrl_Down ButtonCtrl_Up ButtonCtrl_Disable"},
      {"UI/Common/Pop", "Show Hide"},
      {"UI/Common/Rise", "Show Hide TipsOne_Go"},
      {"UI/Common/Signs", "Idle CanGet MainIconJump Change FlashBomb GuideHand"},
      {"UI/MainUI/DownButton", "Button_LeftOut4 Button_LeftOutMove3 Button_LeftIn0 Button_RightOut0 Button_RightIn4"},
      {"UI/MainUI/SystemUnlock", "Show:OnSystemUnlockAniEnd Show:OnSystemShowAniEnd"},
      {"UI/TransitionUI", "Show Hide"},
      {"UI/InGameUI/Warning", "Enter Warning Finish"},
      {"UI/InGameUI/ExpBar", "Normal Full AddExp Show Hide"},
      {"UI/InGameUI/GameOver", "Show"},
      {"UI/InGameUI/Lottery", "Enter Show Idle ItemFly 1 2"},
      {"Game/Customizer/CustomizerCarionCrawler", "Move Dead Angry Melee Spit:Spit"},
      {"Game/Customizer/CustomizerCarionBull",
       "Move Aim:ChargeStart Brake:ChargeExit Throw:Fire Throw:FireFinish "
       "Jump:JumpGround Jump:JumpFinish JumpStand:JumpStandFinish Death"},
  };
  for (const auto& [name, wanted] : graphs) {
    const Asset<Graph> graph = load<Graph>(name);
    ASSERT_TRUE(graph) << name;
    EXPECT_EQ(missing(wanted,
                      [&](const std::string& state) -> const std::vector<AnimationEvent>* {
                        // Stands for a state that has no clip: it is there, but has no events. It
                        // is static because its address leaves the lambda. Returning null instead
                        // would report the state itself as missing.
                        static const std::vector<AnimationEvent> none;
                        // Layers are searched in order and the first state of that name decides.
                        // If the same name occurs again in a later layer, the events of that one
                        // are not looked at.
                        for (const Graph::Layer& layer : graph->layers) {
                          const auto found = std::ranges::find(layer.states, state, &Graph::State::name);
                          if (found == layer.states.end()) continue;
                          // A negative index means no clip. It has to be tested before the
                          // conversion to size_t, which would turn it into a huge index.
                          return found->clip < 0 ? &none : &graph->clips[size_t(found->clip)].events;
                        }
                        return nullptr;
                      }),
              "")
        << name;
  }
}
