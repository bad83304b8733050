#include "engine/scene/template.h"

#include <algorithm>
#include <pugixml.hpp>
#include <stdexcept>

#include "engine/base/files.h"
#include "engine/base/json.h"
#include "engine/base/log.h"
#include "engine/scene/life.h"

namespace engine {

// What building needs, freed as a whole afterwards. The root is a mere handle into the document,
// and the text turns offsets into line numbers for faults.
struct Template::Source {
  std::string text;
  pugi::xml_document document;
  pugi::xml_node root;
};

namespace {

using pugi::xml_node;
using std::string, std::string_view;

Component* find(const Object& object, const Kind& kind) {
  for (Component* component : object.components()) {
    if (kind.is(*component)) return component;
  }
  return nullptr;
}

// False if there is no such field, if it doesn't hold a plain value, or if the text can't be read.
bool setValue(const Component& component, string_view name, string_view text) {
  const Field* field = component.kind().field(name);
  return field && field->value && field->value->read(text, field->in(component));
}

// ---- fields that refer to others

// What the field refers to on this object: the object itself, or its component of that class.
const Thing* fitting(const Object& object, const Field& field) {
  return field.link->kind ? static_cast<const Thing*>(find(object, *field.link->kind)) : &object;
}

bool fill(const Component& component, const Field& field, const Object& with) {
  const Thing* thing = fitting(with, field);
  // Checked before grow(), so that a failed attempt adds no empty entry to a list.
  if (!thing) return false;
  if (field.link->grow) field.link->grow(field.in(component));
  field.link->slots(field.in(component)).back() = thing->slot();
  return true;
}

// Returns a list of its own, so callers can fill the fields while they go through it.
std::vector<const Field*> missing(const Component& component) {
  std::vector<const Field*> all;
  for (const Field& field : component.kind().fields()) {
    if (field.needed && !field.isFilled(component)) all.push_back(&field);
  }
  return all;
}

// Creates an invisible stand-in, so that code can run before its layout is finished. A stand-in may itself need others;
// if such a class is already a stand-in above it, that one is used, which ends the recursion.
void standIn(const Component& component, const Field& field) {
  for (Object* above = &component.object(); above && Life::standsIn(*above); above = above->parent()) {
    if (fill(component, field, *above)) return;
  }
  const Kind* kind = field.link->kind;
  // Without a way to create the class, the field stays empty.
  if (kind && !kind->make) return;
  Object& made = Life::make(field.name);
  Life::standsIn(made) = true;
  Life::join(made, &component.object());
  if (component.object().rect()) setValue(*made.add("rect"), "size", "0 0");
  if (kind) made.add(*kind);
  fill(component, field, made);
  // This includes components that came along because the class requires them; their needed fields
  // are filled in the same way.
  for (const Component* part : made.components()) {
    for (const Field* inner : missing(*part)) standIn(*part, *inner);
  }
}

// ---- attributes of a node

template <void (Object::*Set)(vec3)>
bool setVector(Object& object, string_view text) {
  vec3 value{0};
  if (!readValue(text, value)) return false;
  (object.*Set)(value);
  return true;
}

bool setScale(Object& object, string_view text) {
  float all = 1;
  // Text that isn't a single number is tried as a vector, so "2" means 2 along each axis.
  if (!readValue(text, all)) return setVector<&Object::setScale>(object, text);
  object.setScale(vec3(all));
  return true;
}

bool setActive(Object& object, string_view text) {
  bool active = true;
  const bool fine = readValue(text, active);
  object.setActive(active);
  return fine;
}

bool setAttribute(Object& object, string_view name, string_view text) {
  if (name == "name") return readValue(text, object.name);
  if (name == "active") return setActive(object, text);
  if (name == "place") return setVector<&Object::setPosition>(object, text);
  if (name == "turn") return setVector<&Object::setEuler>(object, text);
  if (name == "scale") return setScale(object, text);
  const Kind* rect = findKind("rect");  // all other attributes belong to the rectangle
  // Checked before a rectangle is added, so a misspelt attribute doesn't turn a plain object into
  // a part of the UI.
  if (!rect || !rect->field(name)) return false;
  if (!object.rect()) object.add(*rect);
  return setValue(*find(object, *rect), name, text);
}

// ---- files

class Builder {
 public:
  Builder(string_view text, std::vector<string>& faults) : text_(text), faults_(faults) {}

  Object& build(const xml_node& root) {
    Object& made = object(root, nullptr);
    for (const Path& path : paths_) {
      const Object* end = path.component->object().find(path.to);
      if (!end || !fill(*path.component, *path.field, *end)) {
        fault(path.at, string(path.field->name) + "=\"" + path.to + "\" leads to nothing that fits");
      }
    }
    string all;
    // Gives one fault for the whole file, such as "Panel lacks Title, Icon; Menu lacks Button".
    // Components of used layouts are left out, since their own patterns were completed when they
    // were built.
    for (const Component* component : own_) {
      string names;
      for (const Field* field : missing(*component)) {
        names += (names.empty() ? " lacks " : ", ") + string(field->name);
        standIn(*component, *field);
      }
      if (!names.empty()) all += (all.empty() ? "" : "; ") + component->kind().name + names;
    }
    if (!all.empty()) faults_.push_back(all);
    return made;
  }

 private:
  struct Path {  // to an object that may not be built yet
    const Component* component;
    const Field* field;
    string to;
    xml_node at;
  };

  // The offset counts from the start of the parsed text, so text_ must be that same text.
  void fault(const xml_node& at, const string& what) {
    faults_.push_back(lineAt(text_, size_t(at.offset_debug())) + ": " + what);
  }

  Object& object(const xml_node& element, Object* parent) {
    const bool used = is(element, "use");
    const string path = element.attribute("layout").value();
    const Asset<Template> layout = used ? load<Template>(path) : nullptr;
    if (used && !layout) fault(element, "there is no layout \"" + path + "\"");
    if (!used && !element.attribute("name")) fault(element, "a node without a name");

    // If a used layout can't be loaded, a new object named after its path takes its place, and the
    // rest of the file can still be built and checked.
    Object& made = layout ? Life::twin(layout->pattern()) : Life::make(path);
    if (!layout) made.layer = Life::ParentsLayer;
    if (parent) Life::join(made, parent);
    // Needs the parent, so it follows join(). Below a rectangle, "place" keeps a node a plain
    // object, unless another attribute asks for a rectangle.
    if (parent && parent->rect() && !made.rect() && !element.attribute("place")) made.add("rect");
    attributes(element, made, used ? "layout" : "");
    if (used) {
      for (const xml_node& change : element) set(change, made);
      bind(element, made, parent);  // its own components were bound in its own file
      return made;
    }
    for (const xml_node& part : element) {
      if (!is(part, "node") && !is(part, "use")) component(part, made);
    }
    bind(element, made, &made);
    // Children come after the components, because a bind on a child looks for its field in the
    // components above it.
    for (const xml_node& child : element) {
      if (is(child, "node") || is(child, "use")) object(child, &made);
    }
    return made;
  }

  static bool is(const xml_node& element, string_view name) { return element.name() == name; }

  // Skips "bind", which is handled once the components exist, and the one attribute that the
  // caller reads itself.
  void attributes(const xml_node& element, Object& object, string_view but) {
    for (const pugi::xml_attribute& one : element.attributes()) {
      const string_view name = one.name();
      if (name != "bind" && name != but && !setAttribute(object, name, one.value())) wrong(element, one);
    }
  }

  void wrong(const xml_node& element, const pugi::xml_attribute& attribute) {
    fault(element, string(attribute.name()) + "=\"" + attribute.value() + "\" means nothing to " + element.name());
  }

  void component(const xml_node& element, Object& object) {
    const Kind* kind = findKind(element.name());
    if (!kind || !kind->make) {
      // Remembered so that bind() doesn't report follow-up faults for fields that this element
      // might have had.
      unknown_.push_back(&object);
      return fault(element, string("unknown element ") + element.name());
    }
    const Component& made = object.add(*kind);
    own_.push_back(&made);
    values(element, made);
  }

  void values(const xml_node& element, const Component& component) {
    for (const pugi::xml_attribute& one : element.attributes()) {
      const Field* field = component.kind().field(one.name());
      // References wait for build(), as their target may come later in the file; plain values are
      // set at once.
      if (field && field->link) {
        paths_.push_back({&component, field, one.value(), element});
      } else if (!setValue(component, one.name(), one.value())) {
        wrong(element, one);
      }
    }
  }

  // <set path="Label" …><text …/></set> changes what a used layout has there.
  void set(const xml_node& change, const Object& in) {
    Object* target = is(change, "set") ? in.find(change.attribute("path").value()) : nullptr;
    if (!target) return fault(change, string("nothing to change at \"") + change.attribute("path").value() + "\"");
    attributes(change, *target, "path");
    for (const xml_node& element : change) {
      const Kind* kind = findKind(element.name());
      const Component* component = kind ? engine::find(*target, *kind) : nullptr;
      if (component) values(element, *component);
      if (!component) fault(element, target->name + " has no " + element.name());
    }
  }

  // Each name is a field of the nearest component, from that object upwards. A missing field isn't reported below an
  // unknown element, which may be the one that has it.
  void bind(const xml_node& element, const Object& object, const Object* from) {
    string_view names = element.attribute("bind").value();
    for (string_view name = takeWord(names); !name.empty(); name = takeWord(names)) {
      const auto [owner, field] = owning(name, from);
      if (!field && isBelowUnknown(object)) continue;
      if (!field) {
        fault(element, "nobody has a field " + string(name));
      } else if (!field->link->grow && field->isFilled(*owner)) {
        fault(element, string(name) + " is bound already");
      } else if (!fill(*owner, *field, object) && !std::ranges::count(unknown_, &object)) {
        // fill() can fail only if the field asks for a class, so kind isn't null here. An object
        // with an unknown element is spared, as that element may be the component in question.
        fault(element, string(name) + " is a " + field->link->kind->name + ", which " + object.name + " has not");
      }
    }
  }

  // The nearest object wins, and on it the first component with a reference of that name; plain
  // values with the same name are passed over. Both results are null if nothing is found.
  static std::pair<const Component*, const Field*> owning(string_view name, const Object* from) {
    for (; from; from = from->parent()) {
      for (const Component* component : from->components()) {
        const Field* field = component->kind().field(name);
        if (field && field->link) return {component, field};
      }
    }
    return {};
  }

  bool isBelowUnknown(const Object& object) const {
    const Object* at = &object;
    while (at && !std::ranges::count(unknown_, at)) at = at->parent();
    return at;
  }

  string_view text_;
  std::vector<string>& faults_;
  std::vector<const Object*> unknown_;  // objects with elements of unknown classes
  std::vector<const Component*> own_;   // of this file, not of the files that it uses
  std::vector<Path> paths_;
};

}  // namespace

Template::Template(const std::filesystem::path& file) : file_(file.string()), source_(std::make_unique<Source>()) {
  // A file that can't be read counts as empty text, which the parser rejects, so it ends in the
  // exception below.
  source_->text = readFile(file).value_or("");
  const auto result = source_->document.load_buffer(source_->text.data(), source_->text.size());
  if (!result) throw std::runtime_error(lineAt(source_->text, size_t(result.offset)) + ": " + result.description());
  const xml_node layout = source_->document.child("layout");
  source_->root = layout.first_child();
  // First and last child are the same only if there is exactly one. Comments in the XML don't
  // count, since the parser drops them by default.
  if (!source_->root || source_->root != layout.last_child()) {
    throw std::runtime_error("line 1: a <layout> holds one <node> or <use>");
  }
}

Template::~Template() { delete pattern_; }

const Object& Template::pattern() const {
  if (source_ && !pattern_) {
    const std::unique_ptr<Object> nothing(&Life::make(""));
    // Marks the building as begun. If the layout uses itself, directly or through others, the
    // inner call finds this empty object, adds a fault and returns it, which ends the recursion.
    // It is freed at the end of this block, when the real pattern has replaced it.
    pattern_ = nothing.get();
    pattern_ = &Builder(source_->text, faults_).build(source_->root);
    // From now on, calls return the finished pattern without building or reporting again.
    source_.reset();
    for (const string& fault : faults_) report(Severity::Warning, file_ + ": " + fault);
  } else if (source_) {
    faults_.push_back("it uses itself");
  }
  return *pattern_;
}

const std::vector<string>& Template::faults() const {
  // Most faults only come to light while building, so that has to happen first.
  pattern();
  return faults_;
}

Object& instantiate(const Template& layout, Object* parent) { return copy(layout.pattern(), parent); }

namespace {

Asset<Template> read(const std::filesystem::path& file) { return std::make_shared<Template>(file); }
AT_START(readsAssets<Template>("layout", ".xml", read));

}  // namespace
}  // namespace engine
