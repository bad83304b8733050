// Animations of figures and states of clips that the game's code plays by name, and the events that it waits for: what
// is missing would leave a boss standing or a panel waiting for ever.
#include <nlohmann/json.hpp>

#include "engine/base/files.h"
#include "engine/base/json.h"
#include "game/tables/entity.h"
#include "game/tables/resources.h"
#include "tools/content/check.h"

namespace content {

using namespace game::CsvAssistant;

namespace {

using Json = nlohmann::ordered_json;

// Animations of a controller's skeleton; "Jump:End" sends that event, "Jump:" any.
const struct {
  std::vector<int> controllers;
  std::string_view animations;
} played[] = {
    {{10001, 10002, 20022, 30030, 30031, 30032}, "Death Move"},
    {{30001}, "Death Move Skill01"},
    {{30004}, "Death Death_NoHead Move Move_NoHead Jump: Atk02: Atk01_1 Atk01_2 Atk01_3 Atk01_4 Atk01_5"},
    {{30005, 30027}, "Bullet_Death Bullet_02"},
    {{30006}, "Death Move Skill02_1 Skill02_2"},
    {{30017}, "Death Move Jump: Atk01_1 Atk01_2 Atk01_3 Atk01_4 Atk01_5"},
    {{30021}, "Death Move Jump: Atk01 Atk01_1 Atk01_2 Atk01_3 Atk01_4 Atk01_5"},
    {{30026}, "Death Death_NoHead Move Move_NoHead Jump: Atk02: Atk01_1 Atk01_3"},
    {{30028}, "Bullet_Death Bullet_01"},
    {{30033}, "Death Move01 Skill01 Skill01_1 Skill01_2 Skill01_3"},
    {{30034, 30035}, "Death Move01 Skill01 Skill02"},
    {{30038, 30039, 30040, 30047}, "Death Move Skill01"},
    {{30048}, "Death Move Skill01 Skill01_1 Skill02_1 Skill02_2"},
    {{30050}, "Death Move Skill01 Skill02"},
    {{30051}, "Death Move Skill01 Atk01"},
    {{30052}, "Death Move Skill01 Atk01 Jump:End"},
    {{30053}, "Death Move Skill02 Skill03"},
    {{30054},
     "Death11 Death01 Skill01_1 Skill01_2 Skill12_1 Skill12_2 Skill12_3 Skill13 Skill14 Move Skill02_1 Skill02_2 "
     "Skill02_3 Skill03 Skill04"},
    {{30055}, "Death Move Skill01 Skill01_2 Skill02_1 Skill02_2"},
    {{30056}, "Death Move Skill01_1 Skill01_2 Skill01_3 Atk01 Atk02 Jump"},
};

// States of clip files.
const std::pair<const char*, std::string_view> states[] = {
    {"UI/Common/FrontEventCtrl", "FrontEvent_Show FrontEvent_Hide"},
    {"UI/Common/Button/Animation/ButtonCommonAniCtrl", "ButtonCtrl_Down ButtonCtrl_Up ButtonCtrl_Disable"},
    {"UI/Common/Pop", "Show Hide"},
    {"UI/Common/Rise", "Show Hide TipsOne_Go"},
    {"UI/Common/Signs", "Idle CanGet MainIconJump Change FlashBomb"},
    {"UI/MainUI/SystemUnlock", "Show:OnSystemUnlockAniEnd Show:OnSystemShowAniEnd"},
    {"UI/TransitionUI", "Show Hide"},
    {"UI/InGameUI/Warning", "Enter Warning"},
    {"UI/InGameUI/ExpBar", "Normal Full AddExp Show Hide"},
    {"UI/InGameUI/GameOver", "Show"},
    {"UI/InGameUI/Lottery", "Enter Show Idle ItemFly 1 2"},
    {"Game/Customizer/CustomizerCarionCrawler", "Move Dead Angry Melee Spit:Spit"},
    {"Game/Customizer/CustomizerCarionBull",
     "Move Aim:ChargeStart Brake:ChargeExit Throw:Fire Throw:FireFinish Jump:JumpGround Jump:JumpFinish "
     "JumpStand:JumpStandFinish Death"},
};

Json read(const std::filesystem::path& file) {
  const auto text = engine::readFile(file);
  return text ? engine::parseJson(*text) : Json();
}

bool tells(const Json& owner, std::string_view event) {
  const Json events = owner.value("events", Json::array());
  return std::ranges::any_of(events, [&](const Json& one) { return event.empty() || one[1] == event; });
}

// What the figure can do, by name; what it is like stands behind its own.
struct Figure {
  std::vector<const Json*> animations;
  Figure(const Json& file, const std::string& name) {
    const auto own = file.find(name);
    if (own == file.end()) return;
    if (own->contains("animations")) animations.push_back(&(*own)["animations"]);
    if (!own->contains("like")) return;
    const Figure other(file, (*own)["like"]);
    animations.insert(animations.end(), other.animations.begin(), other.animations.end());
  }
  const Json* find(const std::string& name) const {
    for (const Json* some : animations) {
      if (const auto found = some->find(name); found != some->end()) return &*found;
    }
    return nullptr;
  }
  bool sends(const Json& animation, std::string_view event) const {
    if (animation.is_object() && animation.contains("events")) return tells(animation, event);
    const Json like = animation.is_object() ? animation.value("like", Json()) : animation;
    const Json first = like.is_array() ? like[0] : like;
    const Json* other = first.is_string() ? find(first) : nullptr;
    return other && sends(*other, event);
  }
};

// Calls `each` with every word's name, and its event when it has one.
template <class Each>
void eachWord(std::string_view words, Each each) {
  for (std::string_view word : game::split(words, ' ')) {
    const size_t colon = word.find(':');
    const bool waits = colon != word.npos;
    each(std::string(word.substr(0, colon)), waits ? std::optional(word.substr(colon + 1)) : std::nullopt);
  }
}

void checkFigures(Check& check, const Json& file) {
  for (const game::EntityRow& row : GetEntityCsv().GetTable()) {
    const game::ResourcesRow* model = row.SpinId ? GetResourcesCsv().GetRowByKey(row.SpinId) : nullptr;
    if (!model) continue;
    const Figure figure(file, model->Path.substr(model->Path.rfind('/') + 1));
    for (const auto& [controllers, animations] : played) {
      if (!holds(controllers, row.ControllerId)) continue;
      eachWord(animations, [&](const std::string& name, std::optional<std::string_view> event) {
        const Json* animation = figure.find(name);
        if (!animation) check.wrong(&row, "ControllerId", model->Path + " has no animation " + name);
        if (animation && event && !figure.sends(*animation, *event)) {
          check.wrong(&row, "ControllerId", name + " of " + model->Path + " sends no event " + std::string(*event));
        }
      });
    }
  }
}

void checkStates(Check& check, const std::filesystem::path& folder) {
  for (const auto& [name, wanted] : states) {
    const std::string path = (folder / name).string() + ".json";
    const Json file = read(path);
    eachWord(wanted, [&](const std::string& state, std::optional<std::string_view> event) {
      for (const Json& layer : file.value("layers", Json::object())) {
        const auto found = layer["states"].find(state);
        if (found != layer["states"].end() && (!event || tells(file["clips"][found->value("clip", "")], *event)))
          return;
      }
      check.wrong({path, 0, "", "no state " + state + (event ? " that sends " + std::string(*event) : "")});
    });
  }
}

}  // namespace

void checkMoves(Check& check, const std::filesystem::path& project) {
  checkFigures(check, read(project / "content/skeleton/Game/Skeleton.json"));
  checkStates(check, project / "content/clips");
}

}  // namespace content
