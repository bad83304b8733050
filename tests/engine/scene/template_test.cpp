// Layout files: what a node becomes, how fields are bound, and what an unfinished file gives.
#include "engine/scene/template.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "tests/engine/scene/pause_panel.h"

using namespace engine;
using example::PausePanel, example::ButtonCtrl;
using testing::ElementsAre, testing::HasSubstr;

namespace {

struct Layouts : testing::Test {
  Layouts() { setContentFolder("tests/engine/scene/content"); }
  ~Layouts() override { destroyAll(); }
};

// Loads the text from a file of its own.
Template layout(const std::string& text) {
  // The process number keeps test programs that run side by side from writing over each other's
  // file.
  const auto file = std::filesystem::temp_directory_path() / ("layout-" + std::to_string(::getpid()) + ".xml");
  writeFile(file, text);
  // Removes the file on every way out of the function, also when the Template throws. The result
  // is built before gone is destroyed, so a Template must have read all it needs by the end of its
  // constructor.
  struct Gone {
    std::filesystem::path file;
    ~Gone() { std::filesystem::remove(file); }
  } gone{file};
  return Template(file);
}

// Club needs a Member and Member needs a Club, a circle that tests whether lending comes to an
// end.
struct Member;
struct Club : Component {
  std::vector<Ref<Member>> members;
  Ref<Object> house;
  static void describe(Fields<Club>& f);
};
struct Member : Component {
  Ref<Club> club;
  std::string title;
  static void describe(Fields<Member>& f) { f.need(FIELDS(Member, club)).value(FIELDS(Member, title)); }
};
void Club::describe(Fields<Club>& f) { f.need(FIELDS(Club, members)).maybe(FIELDS(Club, house)); }
struct Chess : Club {};  // has the fields of its base
AT_START(registerComponent<Chess>("Chess") && registerComponent<Member>("Member"));

}  // namespace

TEST_F(Layouts, BindFieldsByTheirNames) {
  const auto pause = load<Template>("UI/InGameUI/InGamePause");
  ASSERT_TRUE(pause);
  EXPECT_THAT(pause->faults(), ElementsAre());

  Object& object = instantiate(*pause);
  const PausePanel& panel = *object.get<PausePanel>();
  EXPECT_EQ(panel.TextTitle.get(), object.find("Root/Title")->get<Text>());
  EXPECT_EQ(panel.TextTitle->get(), "PauseTitle");
  EXPECT_EQ(panel.TextTitle->colour, parseColour("#FFF4D0"));
  EXPECT_EQ(panel.ButtonResume->object().name, "Resume");
  EXPECT_EQ(panel.ButtonResume->sound, 3);
  EXPECT_EQ(panel.ButtonQuit->object().find("Label")->get<Text>()->get(), "PauseQuit");
  EXPECT_EQ(panel.ButtonQuit->object().find("Label")->get<Text>()->size, 40) << "what isn't set stays as it was";
  EXPECT_EQ(panel.Weapons.get(), object.find("Root/Weapons"));
  EXPECT_FALSE(panel.Hint);
  EXPECT_FLOAT_EQ(panel.FadeTime, 0.3f);
  EXPECT_FLOAT_EQ(panel.PopCurve.at(0.6f), 1.1f);
  ASSERT_TRUE(panel.RowTemplate);
  EXPECT_EQ(instantiate(*panel.RowTemplate, panel.Weapons.get()).parent(), panel.Weapons.get());
}

TEST_F(Layouts, ShowThemselvesAsATree) {
  // A line shows a node, its components and, where it is bound, the field that refers to it.
  // Optional fields without a target stand beside their component.
  EXPECT_EQ(outline(*load<Template>("UI/InGameUI/InGamePause")),
            R"(InGamePause                       PausePanel (no Hint)
  Root                            clips group image
    Title                         text                              = PausePanel.TextTitle
    Weapons                       grid                              = PausePanel.Weapons
    Buttons                       column
      Resume                      ButtonCtrl image                  = PausePanel.ButtonResume
        Label                     text
      Quit                        ButtonCtrl image                  = PausePanel.ButtonQuit
        Label                     text
)");
  // The lent Member fills Chess.members and also the members of the Club that is lent to it in
  // turn. That closes the circle after two objects; a new Member for each Club would go on without
  // end.
  EXPECT_EQ(outline(layout("<layout><node name='A'><Chess/></node></layout>")),
            R"(A                                 Chess (no house)
  members                         Member                            missing: Chess.members, Club.members
    club                          Club (no house)                   missing: Member.club
)");
}

TEST_F(Layouts, LendWhatTheyLack) {
  const Template unfinished = layout(R"(<layout><node name="A"><PausePanel/>
    <node name="B" bind="Weapons"/><use name="C" layout="UI/Common/Button/Wide" bind="ButtonQuit"/></node></layout>)");
  // The needed fields that one component lacks share a line, in the order of describe; the
  // optional Hint isn't among them.
  EXPECT_THAT(unfinished.faults(), ElementsAre("PausePanel lacks TextTitle, ButtonResume"));
  Object& object = instantiate(unfinished);
  const PausePanel& panel = *object.get<PausePanel>();
  ASSERT_TRUE(panel.TextTitle && panel.ButtonResume);
  EXPECT_TRUE(panel.TextTitle->object().active());
  // ButtonResume isn't filled with the ButtonCtrl that ButtonQuit has; otherwise both fields would
  // share one onClick.
  EXPECT_NE(panel.ButtonResume, panel.ButtonQuit);
}

TEST_F(Layouts, FillListsInTheOrderOfTheFileAndLendThemOne) {
  // M2 lies deeper than M1 but later in the file, and the list follows the file. The path Low/Door
  // starts at A and may lead to nodes that come after the attribute.
  const Template full = layout(R"(<layout><node name="A"><Chess house="Low/Door"/>
    <node name="M1" bind="members"><Member title="first"/></node>
    <node name="Low"><node name="M2" bind="members"><Member title="second"/></node><node name="Door"/></node></node></layout>)");
  const Club& both = *instantiate(full).get<Club>();
  ASSERT_EQ(both.members.size(), 2u);
  EXPECT_EQ(both.members[0]->title + both.members[1]->title, "firstsecond");
  EXPECT_EQ(both.house->name, "Door");
  const Template empty = layout(R"(<layout><node name="A"><Chess/></node></layout>)");
  EXPECT_THAT(empty.faults(), ElementsAre("Chess lacks members"));
  const Club& club = *instantiate(empty).get<Club>();
  // A needed list counts as lacking when it is empty, and is lent a single entry.
  ASSERT_EQ(club.members.size(), 1u);
  EXPECT_TRUE(club.members[0]->club) << "what is lent lacks nothing";
}

TEST_F(Layouts, TellTheirFaultsWithTheLine) {
  // An empty path means the used layout itself, so that fault names Wide. A use may go without a
  // name, unlike a node: the first fault of those cases is about the path or the element.
  const struct {
    const char *nodes, *fault;
  } cases[] = {
      {"<node/>", "line 2: a node without a name"},
      {"<node name='X'>\n<imag/></node>", "line 3: unknown element imag"},
      {"<node name='X' active='maybe'/>", "line 2: active=\"maybe\" means nothing to node"},
      {"<node name='X' size='5'/>", "line 2: size=\"5\" means nothing to node"},
      {"<node name='X' width='5'/>", "line 2: width=\"5\" means nothing to node"},
      {"<node name='X'><image touch='1'/></node>", "line 2: touch=\"1\" means nothing to image"},
      {"<node name='X' bind='Nobody'/>", "line 2: nobody has a field Nobody"},
      {"<node name='X' bind='ButtonQuit'/>", "line 2: ButtonQuit is a ButtonCtrl, which X has not"},
      {"<node name='X' bind='Hint'/><node name='Y' bind='Hint'/>", "line 2: Hint is bound already"},
      {"<use name='X' layout='UI/None'/>", "line 2: there is no layout \"UI/None\""},
      {"<use layout='UI/Common/Button/Wide'><set path='Lable'/></use>", "line 2: nothing to change at \"Lable\""},
      {"<use layout='UI/Common/Button/Wide'><set path=''><text/></set></use>", "line 2: Wide has no text"},
      {"<node name='X'><Chess house='Gone'/></node>", "line 2: house=\"Gone\" leads to nothing that fits"},
  };
  for (const auto& c : cases) {
    const Template file =
        layout("<layout><node name='Top'><PausePanel/>\n" + std::string(c.nodes) + "</node></layout>");
    // No case binds all that PausePanel needs, so there is at least one fault to take the front
    // of. Others may follow, and only the first is compared.
    EXPECT_EQ(file.faults().front(), c.fault) << c.nodes;
  }
}

TEST_F(Layouts, MayNameFieldsOfAClassThatIsStillToCome) {
  // The fields of an unknown class can't be known, so binding Title is no second fault. With known
  // classes alone it would be one, as with Nobody above.
  const Template early = layout("<layout><node name='A'><FuturePanel/><node name='B' bind='Title'/></node></layout>");
  EXPECT_THAT(early.faults(), ElementsAre("line 1: unknown element FuturePanel"));
}

TEST_F(Layouts, ThatDoNotParseAnswerNoneAndOneLine) {
  std::vector<std::string> lines;
  const auto hear =
      Delegate<Severity, std::string>::with({}, [&](Severity, const std::string& line) { lines.push_back(line); });
  onLog += hear;
  EXPECT_FALSE(load<Template>("UI/Broken"));
  // The second load answers none as well, but adds no line to the log: the failure is told once.
  EXPECT_FALSE(load<Template>("UI/Broken"));
  // The listener writes to the local lines, so it must be taken off before they go out of scope.
  onLog -= hear;
  EXPECT_THAT(lines, ElementsAre(testing::EndsWith("UI/Broken.xml: line 3: Start-end tags mismatch")));
}

TEST_F(Layouts, ThatUseThemselvesEndSomewhere) {
  // The layout still loads, with the nesting cut off and a fault that tells why; followed blindly,
  // it would nest forever.
  const auto endless = load<Template>("UI/Endless");
  ASSERT_TRUE(endless);
  EXPECT_THAT(endless->faults(), ElementsAre("it uses itself"));
}

TEST_F(Layouts, AreCopiedWithTheirCurrentValuesAndTurnedToThemselves) {
  Object& first = instantiate(*load<Template>("UI/InGameUI/InGamePause"));
  PausePanel& panel = *first.get<PausePanel>();
  Object& elsewhere = create("Elsewhere");
  // Elsewhere isn't part of the tree that gets copied, so the twin's Hint goes on pointing to it,
  // even though the copy is put below it. References to objects inside the tree are turned to
  // their counterparts.
  panel.Hint = &elsewhere;
  panel.FadeTime = 5;
  panel.TextTitle->set("changed");
  first.find("Root")->setActive(false);
  first.find("Root/Buttons")->setScale({2, 2, 2});

  Object& second = copy(first, &elsewhere);
  const PausePanel& twin = *second.get<PausePanel>();
  EXPECT_EQ(twin.TextTitle.get(), second.find("Root/Title")->get<Text>());
  EXPECT_EQ(twin.TextTitle->get(), "changed");
  EXPECT_EQ(twin.Weapons.get(), second.find("Root/Weapons"));
  EXPECT_EQ(twin.Hint.get(), &elsewhere);
  EXPECT_EQ(twin.FadeTime, 5);
  EXPECT_EQ(twin.RowTemplate, panel.RowTemplate);
  EXPECT_FALSE(second.find("Root")->activeSelf());
  EXPECT_EQ(second.find("Root/Buttons")->scale().x, 2);
}
