// Recipes of pictures: the XML files of content/art, with everything that is written once filled in.
//
// A recipe is SVG with drawings of our own as further elements; docs/content.md tells how to write one. Reading them
// needs neither icons nor a rasteriser, so whoever checks names of pictures can ask here.
//
// kit files define colours and drawings. An element named like a drawing stands for its content; "$word" in it is the
// attribute "word" of that element, else the drawing's own one, else a colour.
#pragma once

#include <filesystem>
#include <pugixml.hpp>
#include <set>
#include <string>
#include <vector>

namespace art {

// One thing that the build makes: an atlas of sprites, a sheet of frames, or a single picture.
struct Product {
  std::string path;       // below build/content, without extension: "Atlas/uicommon"
  pugi::xml_node recipe;  // <atlas>, <sheet> or <picture>; only SVG, layer, icon, glyph and leaf are left in it
};

class Recipes {
 public:
  explicit Recipes(const std::filesystem::path& folder);  // throws a std::runtime_error that names the file
  const std::vector<Product>& products() const { return all; }
  bool has(const std::string& path) const { return names.contains(path); }  // "Atlas/uicommon/Currency_Gold"

 private:
  std::vector<Product> all;
  std::set<std::string> names;
  pugi::xml_document filled;
};

}  // namespace art
