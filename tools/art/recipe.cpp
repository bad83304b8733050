/*
 * Expands a folder of XML files with templates into finished recipes. The constructor loads
 * everything, collects the kit's colours and drawings and the named rows, and then fills in each
 * file that isn't a kit, since files may refer to one another in any order. fill chooses for each
 * child between one copy, a series and a scattering, which all end in fillOne; that replaces
 * $words, puts a drawing's contents in place of its name and calls fill again for what is inside.
 * The results live in filled_, while all_ and names_ list them by path.
 */
#include "tools/art/recipe.h"

#include <algorithm>
#include <map>
#include <sstream>
#include <stdexcept>

#include "engine/base/random.h"

namespace art {

namespace fs = std::filesystem;
using pugi::xml_node;

namespace {

using Words = std::map<std::string, std::string, std::less<>>;

// The nodes are handles that own nothing, so the loaded documents have to outlive the kit.
struct Kit {
  Words colours;
  std::map<std::string, xml_node, std::less<>> drawings;
  std::map<std::string, xml_node, std::less<>> rows;  // elements of the other files, by name
};

// Attributes that apply to a drawing as a whole, unless the drawing uses the word itself.
constexpr std::string_view layerWords[] = {"at", "turn", "scale", "edge", "grade", "light", "alpha", "eaten", "grain"};
bool ofLayer(std::string_view word) { return std::ranges::find(layerWords, word) != std::end(layerWords); }

// Instructions for the filling itself, which mustn't end up in the result or become words of a
// drawing.
bool forFilling(std::string_view word) {
  return word == "if" || word == "repeat" || word == "scatter" || word == "like";
}

std::string filledIn(std::string_view text, const Words& given, const Kit& kit) {
  std::string out;
  for (size_t i = 0; i < text.size();) {
    if (text[i] != '$') {
      out += text[i++];
      continue;
    }
    // A word consists of letters and digits, so "$x-2" is the word x followed by "-2", but
    // "$kinds" would look for kinds. Braces end a word earlier.
    const bool braced = text.substr(i + 1).starts_with('{');  // ${word}s
    const size_t start = i + 1 + braced;
    size_t end = start;
    while (end < text.size() && isalnum(static_cast<unsigned char>(text[end]))) ++end;
    const std::string_view word = text.substr(start, end - start);
    end += braced;
    // A given word hides a colour of the same name. Inserted text isn't searched for further
    // words.
    const auto own = given.find(word);
    const auto colour = kit.colours.find(word);
    if (own != given.end())
      out += own->second;
    else if (colour != kit.colours.end())
      out += colour->second;
    else
      throw std::runtime_error("nothing is called $" + std::string(word));
    i = end;
  }
  return out;
}

// Among sprites or products, a drawing becomes several of them; inside a picture it becomes one layer.
void fill(xml_node from, xml_node to, const Words& given, const Kit& kit, bool inPicture);

void fillOne(xml_node node, xml_node to, const Words& given, const Kit& kit, bool inPicture);

// repeat="5 -17 0 30": five copies, each 17 further left and turned by 30 degrees more.
void fillCopies(xml_node node, xml_node to, const Words& given, const Kit& kit, bool inPicture) {
  // Numbers that are left out count as 0, so repeat="5" makes five copies in the same place.
  std::istringstream text(filledIn(node.attribute("repeat").value(), given, kit));
  int count = 0;
  float x = 0, y = 0, turn = 0;
  text >> count >> x >> y >> turn;
  for (int i = 0; i < count; ++i) {
    xml_node copy = to.append_child("layer");
    // For "5 -17 0 30" the first copy is unmoved, and the third, i = 2, is at -34 0, turned by 60.
    copy.append_attribute("at") = (std::to_string(float(i) * x) + " " + std::to_string(float(i) * y)).c_str();
    copy.append_attribute("turn") = float(i) * turn;
    // Not fill, which would see the repeat attribute again and never end.
    fillOne(node, copy, given, kit, inPicture);
  }
}

// scatter="90 1920 1080 7 12 0.3": ninety copies in an area of 1920 x 1080, with random seed 7, turned by up to 12
// degrees and scaled by up to 30 %. The area repeats without a seam, so a copy that crosses its border continues on the
// other side.
void fillScattered(xml_node node, xml_node to, const Words& given, const Kit& kit, bool inPicture) {
  std::istringstream text(filledIn(node.attribute("scatter").value(), given, kit));
  int count = 0, seed = 0;
  float width = 0, height = 0, turn = 0, spread = 0;
  text >> count >> width >> height >> seed >> turn >> spread;
  // The same seed gives the same picture, as long as the order of the draws below stays the same.
  engine::Random random(static_cast<uint64_t>(seed));
  // How far from its centre a copy may extend. Anything larger would be cut off at the seam.
  const float reach = 360;
  std::vector<engine::vec2> taken;
  auto room = [&](engine::vec2 at) {  // distance to the nearest copy so far
    // Larger than any possible distance, so the first copy has room everywhere.
    float least = width + height;
    for (engine::vec2 other : taken) {
      const float dx = std::abs(at.x - other.x), dy = std::abs(at.y - other.y);
      // Measures across the border if that's shorter: in a width of 1920, x = 10 and x = 1910 are
      // 20 apart.
      least = std::min(least, std::hypot(std::min(dx, width - dx), std::min(dy, height - dy)));
    }
    return least;
  };
  for (int i = 0; i < count; ++i) {
    engine::vec2 at{0};
    // Of four random places the one furthest from the other copies wins, which avoids clumps
    // without looking regular.
    for (int tries = 0; tries < 4; ++tries) {
      const engine::vec2 next{random.range(0, width), random.range(0, height)};
      if (tries == 0 || room(next) > room(at)) at = next;
    }
    taken.push_back(at);
    // Drawn once, before the loops, so that all appearances of a copy across the border match.
    const float angle = random.range(-turn, turn), scale = random.range(1 - spread, 1 + spread);
    for (float x : {at.x - width, at.x, at.x + width})
      for (float y : {at.y - height, at.y, at.y + height}) {
        // With a width of 1920, a copy at x = 100 is repeated at 2020, which is within reach, but
        // not at -1820.
        if (x < -reach || x > width + reach || y < -reach || y > height + reach) continue;
        xml_node copy = to.append_child("layer");
        copy.append_attribute("at") = (std::to_string(x) + " " + std::to_string(y)).c_str();
        copy.append_attribute("turn") = angle;
        copy.append_attribute("scale") = scale;
        fillOne(node, copy, given, kit, inPicture);
      }
  }
}

void fillOne(xml_node node, xml_node to, const Words& given, const Kit& kit, bool inPicture) {
  if (node.type() == pugi::node_pcdata) {
    to.append_child(pugi::node_pcdata).set_value(filledIn(node.value(), given, kit).c_str());
    return;
  }
  // Comments and the like are left out.
  if (node.type() != pugi::node_element) return;
  // Left out if the text is empty after filling in. Anything else keeps the element, even "0" or
  // "false".
  if (auto only = node.attribute("if"); only && filledIn(only.value(), given, kit).empty()) return;

  const bool named = node.name() == std::string_view("draw");  // <draw is="$kind"/>
  const std::string name = named ? filledIn(node.attribute("is").value(), given, kit) : node.name();
  const auto drawing = kit.drawings.find(name);
  // Only <draw> has to name a drawing. Any other unknown name is taken for an ordinary element and
  // copied below.
  if (named && drawing == kit.drawings.end()) throw std::runtime_error("no drawing is called " + name);
  if (drawing == kit.drawings.end()) {
    xml_node copy = to.append_child(node.name());
    for (auto a : node.attributes())
      if (!forFilling(a.name())) copy.append_attribute(a.name()).set_value(filledIn(a.value(), given, kit).c_str());
    // From a sprite, frame or picture downwards, drawings become layers.
    fill(node, copy, given, kit, inPicture || name == "sprite" || name == "frame" || name == "picture");
    return;
  }
  Words own;
  // The drawing's own attributes are the defaults. They are filled in without the caller's words,
  // so they can refer to colours only.
  for (auto a : drawing->second.attributes()) own[a.name()] = filledIn(a.value(), {}, kit);
  if (auto like = node.attribute("like")) {  // takes over the words of another row, such as the icons of a boss
    const auto row = kit.rows.find(filledIn(like.value(), given, kit));
    if (row == kit.rows.end()) throw std::runtime_error(std::string("no row is called ") + like.value());
    // Replaces defaults, and the attributes of the node itself, set below, replace both.
    for (auto a : row->second.attributes()) own[a.name()] = filledIn(a.value(), {}, kit);
  }
  // Changes only this function's handle; the caller goes on adding to the parent.
  if (inPicture) to = to.append_child("layer");
  for (auto a : node.attributes()) {
    if (forFilling(a.name())) continue;
    std::string value = filledIn(a.value(), given, kit);
    // For <tree at="10 20" leaves="#0f0"/>, at goes on the new layer and leaves becomes the word
    // $leaves, unless tree has an at of its own: then that is a word as well.
    if (inPicture && ofLayer(a.name()) && !drawing->second.attribute(a.name()))
      to.append_attribute(a.name()).set_value(value.c_str());
    else
      own[a.name()] = std::move(value);
  }
  // The contents see only these words, not the caller's, so whatever a drawing needs has to be
  // handed over as an attribute.
  fill(drawing->second, to, own, kit, inPicture);
}

void fill(xml_node from, xml_node to, const Words& given, const Kit& kit, bool inPicture) {
  // If a child has both attributes, repeat wins and scatter is ignored.
  for (xml_node child : from.children())
    if (child.attribute("repeat"))
      fillCopies(child, to, given, kit, inPicture);
    else if (child.attribute("scatter"))
      fillScattered(child, to, given, kit, inPicture);
    else
      fillOne(child, to, given, kit, inPicture);
}

}  // namespace

Recipes::Recipes(const fs::path& folder) {
  std::map<fs::path, pugi::xml_document> files;  // sorted by name, so that results repeat
  for (const auto& entry : fs::recursive_directory_iterator(folder))
    if (entry.path().extension() == ".xml") {
      // Loaded in place: the map doesn't move its elements, so nodes stay valid while more files
      // are added.
      const auto result = files[entry.path()].load_file(entry.path().c_str());
      if (!result) throw std::runtime_error(entry.path().string() + ": " + result.description());
    }
  Kit kit;
  for (const auto& [path, file] : files)
    for (xml_node node : file.child("kit").children()) {
      // emplace reports whether the name was new. Colours and drawings are checked separately, so
      // one of each may share a name.
      auto once = [&](const char* name, bool isNew) {
        if (!isNew) throw std::runtime_error(path.string() + ": two things of the kit are called " + name);
      };
      if (node.name() == std::string_view("colours"))
        for (auto a : node.attributes()) once(a.name(), kit.colours.emplace(a.name(), a.value()).second);
      else if (node.type() == pugi::node_element)
        once(node.name(), kit.drawings.emplace(node.name(), node).second);
    }
  // Unlike in the kit, a name may occur twice here; the first in order of the files counts.
  for (const auto& [path, file] : files)
    for (xml_node product : file.child("folder").children())
      if (auto name = product.attribute("name")) kit.rows.emplace(name.value(), product);
  for (const auto& [path, file] : files) {
    if (file.child("kit")) continue;
    // The path without folder and extension, so units/bosses.xml becomes units/bosses.
    const std::string place = fs::relative(path, folder).replace_extension().string();
    try {
      // Filled into a member, because the products keep handles to these nodes after the loaded
      // files are gone.
      xml_node root = filled_.append_child("file");
      fill(file, root, {}, kit, false);
      // In a <folder> each child is a product with its own name added to the path; any other
      // element is a product at the file's path itself.
      for (xml_node made : root.children())
        if (made.name() == std::string_view("folder"))
          for (xml_node product : made.children())
            all_.push_back({place + "/" + product.attribute("name").value(), product});
        else
          all_.push_back({place, made});
    } catch (const std::runtime_error& fault) {
      // Adds the file, which the functions above don't know.
      throw std::runtime_error(path.string() + ": " + fault.what());
    }
  }
  for (const Product& product : all_) {
    // Sprites can be looked up as well, one level below their product: units/bosses/king and
    // units/bosses/king/arm.
    names_.insert(product.path);
    for (xml_node sprite : product.recipe.children("sprite"))
      names_.insert(product.path + "/" + sprite.attribute("name").value());
  }
}

}  // namespace art
