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
// A node is an object, any other element one of its components with its fields. bind="X" fills the field X of the
// nearest component, on the node or above it, that has one. A file is read anywhere; the first instance builds its
// pattern, with everything bound, and each instance is a copy of that.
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
  explicit Template(const std::filesystem::path& file);  // throws when it is no layout
  ~Template();

  const Object& pattern() const;
  const std::vector<std::string>& faults() const;  // "line 3: …", and what needed fields lack in one line for all

 private:
  struct Source;
  std::string file_;
  mutable std::unique_ptr<Source> source_;  // until the pattern is built
  mutable Object* pattern_ = nullptr;
  mutable std::vector<std::string> faults_;
};

Object& instantiate(const Template& layout, Object* parent = nullptr);  // keeps the template's own local place

// The tree as text: components, and which fields each node fills. Stand-ins for what a file lacks are marked.
std::string outline(const Template& layout);

}  // namespace engine
