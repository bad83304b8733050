// Animations, clip states and events that the game's code uses by name. If one were missing, a boss would stand still
// or a panel would wait for ever.
#include <nlohmann/json.hpp>

#include "engine/anim/figure.h"
#include "engine/base/files.h"
#include "engine/base/json.h"
#include "game/battle/actors/mono_entity_controller.h"
#include "game/battle/weapons/weapon_base.h"
#include "game/tables/entity.h"
#include "game/tables/resources.h"
#include "tools/content/check.h"

namespace content {

using namespace game::CsvAssistant;

namespace {

using Json = nlohmann::ordered_json;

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
};

// A file that can't be read gives a null value. The loops of checkPictures() find no figures in
// it.
Json read(const std::filesystem::path& file) {
  const auto text = engine::readFile(file);
  return text ? engine::parseJson(*text) : Json();
}

// Each event is an array with its name in second place. An empty `event` accepts any name, but
// there must still be at least one event.
bool tells(const Json& owner, std::string_view event) {
  const Json events = owner.value("events", Json::array());
  return std::ranges::any_of(events, [&](const Json& one) { return event.empty() || one[1] == event; });
}

// Calls `each` with the name of each word, and its event if it has one.
template <class Each>
void eachWord(std::string_view words, Each each) {
  // "Show:OnEnd" gives the name "Show" and the event "OnEnd", and "Show" alone gives no event.
  // "Show:" gives an empty event, which the callers take as "any event will do". The event is a
  // view into `words`, so it must not outlive that text.
  for (std::string_view word : game::split(words, ' ')) {
    if (word.empty()) continue;
    const size_t colon = word.find(':');
    const bool waits = colon != word.npos;
    // Without a colon, `colon` is npos and substr() returns the whole word.
    each(std::string(word.substr(0, colon)), waits ? std::optional(word.substr(colon + 1)) : std::nullopt);
  }
}

// Compares what the controller of each entity needs with the animations of the entity's own model.
// The same controller can therefore be fine for one row and wrong for another.
void checkFigures(Check& check) {
  for (const game::EntityRow& row : GetEntityCsv().GetTable()) {
    const auto* controller = game::ClassHelper::Find<game::MonoEntityController>(row.ControllerId);
    // 0 means that the entity has no controller, which is no mistake.
    if (row.ControllerId && !controller) check.wrong(&row, "ControllerId", "there is no such controller");
    const game::ResourcesRow* model = row.SpinId ? GetResourcesCsv().GetRowByKey(row.SpinId) : nullptr;
    const auto figure = engine::findFigure(model ? model->Path : "");
    // A missing figure isn't reported here, as there is nothing to compare. Whether SpinId is a
    // row of Resources is tested by checkLinks().
    if (!controller || !figure) continue;
    eachWord(controller->needs, [&](const std::string& name, std::optional<std::string_view> event) {
      const auto found = figure->animations.find(name);
      const bool plays = found != figure->animations.end();
      if (!plays) check.wrong(&row, "ControllerId", model->Path + " has no animation " + name);
      // This leaves only the lambda, so the next word is still checked. A missing animation has
      // been reported already and has no events to search, and a word without an event only needs
      // the animation to exist.
      if (!plays || !event) return;
      const auto isIt = [&](const engine::AnimationEvent& one) { return event->empty() || one.name == *event; };
      if (std::ranges::any_of(found->second.events, isIt)) return;
      check.wrong(&row, "ControllerId", name + " of " + model->Path + " sends no event " + std::string(*event));
    });
  }
}

// If two classes have the same number, the game only uses the first.
template <class Base>
void checkNumbers(Check& check, const char* folder) {
  // Only neighbours are compared, which is enough because the list is sorted by number. In 3, 5, 5
  // the last two are equal and 5 is reported once; a number used three times is reported twice.
  const auto& known = game::ClassHelper::GetAllDerivedTypes<Base>();  // in their order
  for (size_t i = 1; i < known.size(); ++i) {
    if (known[i].order != known[i - 1].order) continue;
    check.wrong({folder, 0, "", std::to_string(known[i].order) + " is registered twice"});
  }
}

// Collects the pictures that the slots show at first and those that an animation switches to
// later, so a picture seen only in the middle of a move counts too. The set keeps each name once.
std::set<std::string> shownBy(const engine::Figure& figure) {
  std::set<std::string> pictures;
  for (const auto& slot : figure.slots) pictures.insert(slot.shows);
  for (const auto& [title, animation] : figure.animations) {
    for (const auto& slot : animation.moves->slots) {
      for (const auto& [time, shown] : slot.shows) pictures.insert(shown);
    }
  }
  // An empty name isn't a picture. If it stayed, it would be looked up as the atlas with a bare
  // slash behind it.
  pictures.erase("");
  return pictures;
}

// A figure may lack some parts of its rig, but not all. Large pictures that only figures use must all exist.
void checkPictures(Check& check, const std::filesystem::path& folder) {
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
    if (entry.path().extension() != ".json") continue;
    // The name of a figure is the path of its file below `folder`, without the extension, and then
    // its key in the file: "boss/a.json" with the key "b" is "boss/a/b".
    const std::string part = std::filesystem::relative(entry.path(), folder).replace_extension().string();
    const Json figures = read(entry.path());
    std::set<std::string> rigs;  // figures that only serve as a base for others
    // This needs a loop of its own before the next one, because a base may stand before or after
    // the figures that use it.
    for (const Json& lines : figures) rigs.insert(lines.value("like", ""));
    for (const auto& [name, lines] : figures.items()) {
      const auto figure = engine::findFigure(part + "/" + name);
      if (!figure) continue;
      const std::set<std::string> pictures = shownBy(*figure);
      const auto isPainted = [&](const std::string& shown) { return check.has("Path", figure->atlas + "/" + shown); };
      const auto wrong = [&](const std::string& what) {
        check.wrong({entry.path().lexically_normal().string(), 0, "", what});
      };
      // In this atlas each missing picture is a mistake of its own. In the others one picture that
      // exists is enough, so a figure is reported only if none does, which includes a figure that
      // shows nothing at all. Bases are left out there.
      if (figure->atlas == "Texture") {
        for (const std::string& shown : pictures) {
          if (!isPainted(shown)) wrong("no picture " + figure->atlas + "/" + shown);
        }
      } else if (!rigs.contains(name) && std::ranges::none_of(pictures, isPainted)) {
        wrong("nobody has painted " + name);
      }
    }
  }
}

void checkStates(Check& check, const std::filesystem::path& folder) {
  for (const auto& [name, wanted] : states) {
    const std::string path = (folder / name).string() + ".json";
    const Json file = read(path);
    eachWord(wanted, [&](const std::string& state, std::optional<std::string_view> event) {
      // The state may be in any layer. One that is found but doesn't send the wanted event doesn't
      // end the search, since a later layer may have a state of the same name that does. The
      // return leaves only the lambda, so the next word follows.
      for (const Json& layer : file.value("layers", Json::object())) {
        const auto found = layer["states"].find(state);
        if (found != layer["states"].end() && (!event || tells(file["clips"][found->value("clip", "")], *event)))
          return;
      }
      // Reached only if no layer had a match. The message names the event if one was wanted.
      check.wrong({path, 0, "", "no state " + state + (event ? " that sends " + std::string(*event) : "")});
    });
  }
}

}  // namespace

// `project` is the folder that contains content/. The folders given to checkNumbers() are only
// names for its messages and aren't opened.
void checkMoves(Check& check, const std::filesystem::path& project) {
  checkNumbers<game::MonoEntityController>(check, "game/battle/monsters");
  checkNumbers<game::WeaponBase>(check, "game/battle/weapons");
  checkFigures(check);
  checkPictures(check, project / "content/skeleton");
  checkStates(check, project / "content/clips");
}

}  // namespace content
