// The rules of each module, as a player meets them: requests in a row, and what each of them changes.
#include <gtest/gtest.h>

#include "tests/server/peer.h"

using namespace server;

namespace {

struct Step {
  uint16_t request;
  std::string fields, changes;
};

class Rules : public testing::Test {
 protected:
  House house;
  Peer peer{house};
  Rules() { peer.login(); }

  // A first step for riches: items and counts.
  void own(std::initializer_list<Count> items) {
    for (const Count& item : items) {
      peer.ask(9003, "itemId: " + std::to_string(item.item) + " resNum: " + std::to_string(item.count));
    }
  }
  void play(const std::vector<Step>& steps) {
    for (const Step& step : steps) {
      EXPECT_EQ(peer.tell(step.request, step.fields), step.changes) << step.request << " " << step.fields;
    }
  }
  std::string row(int piece, int nth = 0) {  // of equipment that the player owns
    for (const auto& [row, owned] : peer.pieces) {
      if (int(owned.equipid()) == piece && nth-- == 0) return std::to_string(row);
    }
    return "0";
  }
};

}  // namespace

TEST_F(Rules, ForTalentsTakeTheNextOneOfTheLineAndItsPrice) {
  own({{Gold, 200}, {Strands, 5}});
  play({{11001, "", "2-100"},
        {11001, "", "2-100"},
        {11001, "", "code 1"},  // the third asks for level 2
        {11001, "isAdvanced: true", "code 1"}});
  own({{Experience, 100}});
  play({{11001, "isAdvanced: true", "3-3"}, {11001, "isAdvanced: true", "code 1"}});
  own({{Gold, -200}});
  play({{11001, "", "code 107"}});
  EXPECT_EQ(peer.login().talentordinary(), 1002u);
  EXPECT_EQ(peer.login().talentadvanced(), 2001u);
}

TEST_F(Rules, ForEquipmentKnowWhatIsOwned) {
  own({{3010401, 4}, {3020401, 1}, {1101, 3}, {Gold, 1000}});
  const std::string first = row(3010401), second = row(3010401, 1), third = row(3010401, 2), fourth = row(3010401, 3);
  const std::string coat = row(3020401);
  play({{10303, "rowIds: [" + second + "," + coat + ",0,0,0,0]", ""},
        {10303, "rowIds: [" + coat + ",0,0,0,0,0]", "code 1"},  // a coat is no weapon
        {10303, "rowIds: [77,0,0,0,0,0]", "code 109"},
        {10303, "rowIds: [0]", "code 1"},
        {10305, "count: 2 rowId: " + first, "2-210 1101-2"},
        {10305, "count: 2 rowId: " + first, "code 110"},  // one pattern is left
        {10305, "count: 1 rowId: 77", "code 109"},
        {10309, "rowIds: " + first, "2+210 1101+2"},
        {10309, "rowIds: " + first, "code 1"},
        {10307, "composeData { rowIds: [" + first + "," + second + "] }", "code 109"},
        {10307, "composeData { rowIds: [" + first + "," + second + "," + second + "] }", "code 109"},
        {10307, "composeData { rowIds: [" + first + "," + second + "," + coat + "] }", "code 1"},
        {10307, "composeData { rowIds: [" + first + "," + second + "," + third + "] }", "3010401-3 3010402+1"}});
  EXPECT_EQ(peer.pieces[std::stoull(first)].equipid(), 3010402u) << "the main piece keeps its row";
  EXPECT_EQ(peer.login().wearequiprowids(0), 0u) << "a worn one was used up";
  EXPECT_EQ(std::to_string(peer.login().wearequiprowids(1)), coat);
}

// Nine plain pieces become a blue one: the second half uses what the first has made.
TEST_F(Rules, ForMergingTakeGroupsInTheirOrder) {
  own({{3010401, 9}});
  std::vector<std::string> rows;
  for (int i = 0; i < 9; ++i) rows.push_back(row(3010401, i));
  std::string groups;
  for (int i = 0; i < 9; i += 3)
    groups += "composeData { rowIds: [" + rows[i] + "," + rows[i + 1] + "," + rows[i + 2] + "] }";
  groups += "composeData { rowIds: [" + rows[0] + "," + rows[3] + "," + rows[6] + "] }";
  play({{10307, groups, "3010401-9 3010403+1"}});
}
