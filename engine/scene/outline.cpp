// Writes the tree of a layout file as text, with the fields that each node fills: tools/layout/show prints it.
#include <algorithm>
#include <unordered_map>

#include "engine/scene/life.h"
#include "engine/scene/template.h"

namespace engine {

namespace {

constexpr size_t Column = 34;

// The fields that refer to an object or one of its components: "PausePanel.TextTitle".
using Uses = std::unordered_map<const Thing*, std::string>;

// Gathers references from the whole tree before anything is printed, because a node may be named
// by a component that stands further down.
void collect(const Object& object, Uses& uses) {
  for (const Component* component : object.components()) {
    for (const Field& field : component->kind().fields()) {
      if (!field.link) continue;
      for (const Slot slot : field.link->slots(field.in(*component))) {
        const Thing* thing = Thing::find(slot);
        const auto* part = dynamic_cast<const Component*>(thing);
        // A reference to a component counts for its object. A slot that leads to nothing ends up
        // under the null key, which print() never looks up.
        std::string& names = uses[part ? &part->object() : thing];
        names += (names.empty() ? "" : ", ") + component->kind().name + "." + field.name;
      }
    }
  }
  for (int i = 0; i < object.childCount(); ++i) collect(object.child(i), uses);
}

std::string unbound(const Component& component) {
  std::string names;
  for (const Field& field : component.kind().fields()) {
    if (!field.link || field.isFilled(component)) continue;
    names += (names.empty() ? " (no " : ", ") + std::string(field.name);
  }
  return names + (names.empty() ? "" : ")");
}

void print(Object& object, size_t depth, const Uses& uses, std::string& out) {
  std::string line = std::string(2 * depth, ' ') + object.name;
  const auto append = [&](size_t column, const std::string& text) {
    if (text.empty()) return;
    // Pads to the column, but leaves at least two spaces: for column 34, a line of 10 characters
    // grows to 34, one of 40 to 42.
    line.resize(std::max(line.size() + 2, column), ' ');
    line += text;
  };
  std::string parts;
  for (const Component* component : object.components()) {
    if (component->kind().name != "rect")
      parts += (parts.empty() ? "" : " ") + component->kind().name + unbound(*component);
  }
  append(Column, parts);
  const auto used = uses.find(&object);
  if (used != uses.end()) append(2 * Column, (Life::standsIn(object) ? "missing: " : "= ") + used->second);
  out += line + "\n";
  for (int i = 0; i < object.childCount(); ++i) print(object.child(i), depth + 1, uses, out);
}

}  // namespace

std::string outline(const Template& layout) {
  Uses uses;
  collect(layout.pattern(), uses);
  std::string out;
  // The cast is only for standsIn(), which takes a mutable object; printing changes nothing.
  print(const_cast<Object&>(layout.pattern()), 0, uses, out);
  return out;
}

}  // namespace engine
