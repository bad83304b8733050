// Picture recipes: the XML files of content/art, with all shared drawings filled in.
//
// A recipe is SVG with our own drawings as further elements; docs/content.md explains how to write one. Reading recipes
// needs neither icons nor a rasteriser, so code that only checks picture names can use this.
//
// Kit files define colours and drawings. An element with the name of a drawing is replaced by the drawing's content.
// "$word" in it becomes the attribute "word" of that element, else the drawing's own attribute, else a colour.
#pragma once

#include <filesystem>
#include <pugixml.hpp>
#include <set>
#include <string>
#include <vector>

namespace art {

// One result of the build: an atlas of sprites, a sheet of frames, or a single picture.
struct Product {
  std::string path;       // below build/content, without extension: "Atlas/uicommon"
  pugi::xml_node recipe;  // <atlas>, <sheet> or <picture>, with only SVG, layer, icon, glyph and leaf inside
};

class Recipes {
 public:
  explicit Recipes(const std::filesystem::path& folder);  // throws a std::runtime_error that names the file
  const std::vector<Product>& products() const { return all_; }
  bool has(const std::string& path) const { return names_.contains(path); }  // "Atlas/uicommon/Currency_Gold"

 private:
  std::vector<Product> all_;
  std::set<std::string> names_;
  pugi::xml_document filled_;
};

}  // namespace art
