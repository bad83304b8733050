// Layout files, like prefabs: content/layout/UI/Panel/InGamePause.xml is the template "UI/Panel/InGamePause".
//
//   <layout>
//     <node name="InGamePause" at="fill" size="0 0">
//       <PauseUICtrl/>
//       <node name="Gold" at="top" size="210 74" bind="Text_Gold"><text value="0"/></node>
//       <use name="Resume" layout="UI/Common/Button/Yellow" bind="ButtonResume">
//         <set path="Text"><text key="PausePanel_Resume"/></set></use>
//     </node>
//   </layout>
//
// A node is an object. Every other element is one of its components, with that component's fields. bind="X" fills the
// field X of the nearest component, on the node or above it, that has one. Any thread can read the file. The first
// instance builds a pattern with everything bound, and each instance is a copy of it.
#pragma once

#include <filesystem>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/assets.h"
#include "engine/scene/object.h"

namespace engine {

class Template {
 public:
  explicit Template(const std::filesystem::path& file);  // throws if it isn't a layout
  ~Template();

  const Object& pattern() const;
  const std::vector<std::string>& faults() const;  // "line 3: …"; missing fields are on one line

 private:
  struct Source;
  std::string file_;
  mutable std::unique_ptr<Source> source_;  // until the pattern is built
  mutable Object* pattern_ = nullptr;
  mutable std::vector<std::string> faults_;
};

Object& instantiate(const Template& layout, Object* parent = nullptr);  // keeps the template's local position

// The tree as text: components, and the fields that each node fills. Marks stand-ins.
std::string outline(const Template& layout);

}  // namespace engine
