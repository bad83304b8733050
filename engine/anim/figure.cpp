/*
 * Reads skeleton files into maps of figures and works out where bones are at a time of an
 * animation. Everything that a "like" or a parent refers to is resolved while reading, so it must
 * come earlier in the file or be inherited. For a pose, keys give a Stand, Figure::Bone::stand
 * turns that into a mapping of rest positions, and placeOf applies these mappings from the bone up
 * to its root.
 */
#include "engine/anim/figure.h"

#include <glm/trigonometric.hpp>
#include <nlohmann/json.hpp>

#include "engine/base/files.h"
#include "engine/base/json.h"

namespace engine {

namespace {

using Json = nlohmann::ordered_json;
using Figures = std::map<std::string, Figure, std::less<>>;

constexpr const char* Folder = "skeleton";
constexpr size_t Most = 64;  // of bones and of slots: a pose keeps one bit for each

// The map is still being filled when this is called, in the order of the file, which ordered_json
// keeps.
template <class T>
T& known(std::map<std::string, T, std::less<>>& all, const std::string& name) {
  const auto found = all.find(name);
  if (found == all.end()) throw std::runtime_error("nothing is called \"" + name + "\" so far");
  return found->second;
}

// If a bone or slot is listed twice, the last entry counts.
void readMoves(const Json& from, const Figure& figure, Animation::Moves& into) {
  const bool round = from.value("loop", false);
  for (const auto& [name, lines] : partOf(from, "bones").items()) {
    const Flow flow = readFlow(lines, Flow::Smooth);
    // A missing line becomes empty Keys, which later yield the rest value. `least` lets one number
    // stand for both axes: a scale key [0.2, 1.1] means 1.1 in x and y.
    const auto keys = [&, &lines = lines](const char* line, size_t least) {
      return lines.contains(line) ? Keys(lines[line], flow, round, least) : Keys();
    };
    into.bones.push_back({indexOf(figure.bones, name), keys("move", 2), keys("turn", 1), keys("scale", 2)});
  }
  for (const auto& [name, lines] : partOf(from, "slots").items()) {
    Animation::Slot slot{};
    for (const Json& key : partOf(lines, "shows")) slot.shows.emplace_back(key.at(0), key.at(1));
    if (lines.contains("colour")) slot.colour = Keys(lines["colour"], Flow::Linear, round);
    // "all" adds an entry for each slot known now; any other name adds one and leaves the loop. As
    // the last entry counts, "all" must come before the slots that differ from it.
    for (size_t i = 0; i < figure.slots.size(); ++i) {
      slot.slot = name == "all" ? i : indexOf(figure.slots, name);
      into.slots.push_back(slot);
      if (name != "all") break;
    }
  }
}

// `like` may list several animations. The result takes everything from the first, and the moves of the others on top.
Animation readAnimation(const Json& from, Figure& figure) {
  // A plain string makes a second name for an earlier animation; the copy shares its moves.
  if (from.is_string()) return known(figure.animations, from);
  const Json like = from.value("like", Json::array());
  const auto others = like.is_string() ? std::vector<std::string>{like} : like.get<std::vector<std::string>>();
  Animation made;
  auto moves = std::make_shared<Animation::Moves>();
  for (const std::string& name : others) {
    const Animation& other = known(figure.animations, name);
    if (name == others[0]) made = other;
    moves->bones.insert(moves->bones.end(), other.moves->bones.begin(), other.moves->bones.end());
    moves->slots.insert(moves->slots.end(), other.moves->slots.begin(), other.moves->slots.end());
  }
  const float length = others.empty() ? from.at("length").get<float>() : from.value("length", made.length);
  // The moves keep their own time, and pace makes up for the new length. Length 0.9 cut to 0.3
  // makes `slower` a third and pace 3, and an event at 0.9 comes at 0.3. Keys added below are in
  // the time of the moves too: one at 0.9 is reached at 0.3.
  if (!others.empty() && made.length > 0) {
    const float slower = length / made.length;
    made.pace /= slower;
    for (AnimationEvent& event : made.events) event.at *= slower;
  }
  made.length = length;
  // Own events replace the inherited ones and are in the new time already, so this has to follow
  // the scaling.
  if (from.contains("events")) made.events = readEvents(from);
  readMoves(from, figure, *moves);
  made.moves = std::move(moves);
  return made;
}

Figure readFigure(const std::string& path, const Json& from, Figures& others) {
  Figure figure;
  if (from.contains("like")) figure = known(others, from["like"]);
  // Unlike the settings below, the atlas isn't taken over from `like`.
  figure.atlas = from.value("atlas", path);
  figure.pixels = from.value("pixels", figure.pixels);
  // New pixels without a size set the size as well; with neither, both are inherited.
  figure.size = from.value("size", from.contains("pixels") ? figure.pixels : figure.size);
  figure.behind = from.value("behind", figure.behind);
  figure.play = from.value("play", figure.play);
  for (const Json& bone : partOf(from, "bones")) {
    const auto at = bone.value("at", std::array{0.f, 0.f});
    // The parent is sought among the bones read so far, so its index is lower than the child's.
    // placeOf relies on this to reach −1.
    const int parent = bone.contains("parent") ? int(indexOf(figure.bones, bone["parent"])) : -1;
    figure.bones.push_back({bone.at("name"), parent, {at[0], at[1]}, bone.value("object", false)});
  }
  for (const Json& slot : partOf(from, "slots")) {
    const std::string name = slot.is_string() ? slot : slot.at("name");
    const auto own = [&](const char* what) { return slot.is_object() ? slot.value(what, name) : name; };
    figure.slots.push_back({name, indexOf(figure.bones, own("bone")), own("shows")});
  }
  if (figure.bones.size() > Most || figure.slots.size() > Most) throw std::runtime_error(path + " has too many parts");
  for (const auto& [name, skin] : partOf(from, "skins").items())
    figure.skins.emplace_back(name, skin.get<Figure::Skin>());
  if (from.contains("mix")) from["mix"].get_to(figure.mix);
  // Comes last because animations store indices of bones and slots. Inherited indices stay valid,
  // as parts are only appended. An animation may be like the inherited one of its own name, which
  // it then replaces.
  for (const auto& [name, animation] : partOf(from, "animations").items()) {
    figure.animations.insert_or_assign(name, readAnimation(animation, figure));
  }
  return figure;
}

Asset<Figures> readFigures(const std::filesystem::path& file) {
  auto figures = std::make_shared<Figures>();
  const auto folder = std::filesystem::path(file).replace_extension().lexically_relative(contentFolder() / Folder);
  const Json all = parseJson(readFile(file).value());
  for (const auto& [name, figure] : all.items()) {
    figures->emplace(name, readFigure((folder / name).string(), figure, *figures));
  }
  return figures;
}

const bool ready = readsAssets<Figures>(Folder, ".json", readFigures);

}  // namespace

Stand Animation::Bone::at(float time) const {
  return {move.at(time, vec4(0)), turn.at(time, vec4(0)).x, scale.at(time, vec4(1))};
}

Axes Figure::Bone::stand(const Stand& stand) const {
  const float angle = glm::radians(stand.turn), c = std::cos(angle), s = std::sin(angle);
  // The result is at + move + turned and scaled (p − at), sorted by p.x and p.y. With the bone at
  // (0, 14) and a turn of 90, (10, 14) goes to (0, 24).
  const vec2 x = vec2(c, s) * stand.scale.x, y = vec2(-s, c) * stand.scale.y;
  return {at + stand.move - x * at.x - y * at.y, x, y};
}

vec2 Figure::placeOf(std::string_view name, const Animation& animation, float time) const {
  const auto found = std::ranges::find(bones, name, &Bone::name);
  if (found == bones.end()) return vec2(0);
  // Rest positions count from the figure's origin, so parents add no offset of their own. In the
  // header's example, "head" in "Jump" at 0.4 starts at (1, 54), the coat lifts it to (1, 114),
  // and a size of 3.75 gives (3.75, 427.5).
  vec2 place = found->at;
  for (int i = int(found - bones.begin()); i >= 0; i = bones[size_t(i)].parent) {
    Stand stand;
    // Runs to the end without a break, since the last entry for a bone counts.
    for (const Animation::Bone& moved : animation.moves->bones) {
      if (moved.bone == size_t(i)) stand = moved.at(time * animation.pace);
    }
    place = bones[size_t(i)].stand(stand)(place);
  }
  return place * size;
}

Asset<Figure> findFigure(std::string_view path) {
  // Both cuts are limited to the length because substr throws beyond it. A path without a slash
  // names the file, and the figure name is empty.
  const size_t slash = std::min(path.rfind('/'), path.size());
  const Asset<Figures> figures = load<Figures>(path.substr(0, slash));
  const auto found = figures ? figures->find(path.substr(std::min(slash + 1, path.size()))) : Figures::const_iterator();
  // The result holds on to the map of the whole file, which owns the figure.
  return figures && found != figures->end() ? Asset<Figure>(figures, &found->second) : nullptr;
}

bool readValue(std::string_view path, Asset<Figure>& figure) {
  figure = findFigure(path);
  return figure != nullptr;
}

}  // namespace engine
