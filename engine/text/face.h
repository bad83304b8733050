// One face of a font file. It is opened when a text first needs it and stays open.
#pragma once

#include <string>
#include <unordered_map>

struct hb_font_t;
struct FT_FaceRec_;

namespace engine {

class Face {
 public:
  explicit Face(const std::string& name);
  ~Face();
  Face(const Face&) = delete;

  bool has(char32_t character) const;        // with a visible glyph
  uint32_t glyph(char32_t character) const;  // 0: none
  float advance(uint32_t glyph) const;       // as a fraction of the font size, like all lengths in this folder
  hb_font_t* shaper() const { return shaper_; }
  float unit() const { return unit_; }  // scale of the shaper's numbers
  FT_FaceRec_* painter() const;         // nullptr if the file is damaged

 private:
  hb_font_t* shaper_;
  float unit_;
  mutable FT_FaceRec_* painter_ = nullptr;
  mutable std::unordered_map<char32_t, bool> has_;
};

// "NotoSansCJK-Bold.ttc:2" is the third face of a collection. nullptr if there is no such file, which is logged once.
const Face* findFace(const std::string& name);

}  // namespace engine
