/*
 * Opens font files from the content folder and answers questions about their glyphs through
 * HarfBuzz, in fractions of the font size. A second handle, for drawing with FreeType, is made
 * over the same mapped bytes when painter() is first called. findFace() owns the faces in a table
 * by name, which also remembers the names that had no file, so its pointers stay valid until the
 * program ends.
 */
#include "engine/text/face.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include <hb.h>

#include "engine/base/files.h"
#include "engine/base/log.h"

namespace engine {

namespace {

struct Name {
  std::filesystem::path file;
  unsigned index = 0;
  // Without a colon, find() gives npos, so the whole text is the file name and the index stays 0.
  // What follows a colon must begin with a number, or stoul() throws.
  explicit Name(const std::string& text) : file(contentFolder() / "faces" / text.substr(0, text.find(':'))) {
    if (const size_t colon = text.find(':'); colon != text.npos) index = unsigned(std::stoul(text.substr(colon + 1)));
  }
};

FT_Library painting() {
  static const std::unique_ptr<FT_LibraryRec_, decltype(&FT_Done_FreeType)> library(
      [] {
        FT_Library made = nullptr;
        FT_Init_FreeType(&made);
        return made;
      }(),
      &FT_Done_FreeType);
  return library.get();
}

}  // namespace

Face::Face(const std::string& name) {
  const Name from(name);
  hb_blob_t* bytes = hb_blob_create_from_file(from.file.c_str());  // maps the file, doesn't read it
  hb_face_t* face = hb_face_create(bytes, from.index);
  shaper_ = hb_font_create(face);
  // With 1000 units per em, an advance of 560 becomes 0.56.
  unit_ = 1 / float(hb_face_get_upem(face));
  // The font holds a reference to the face, and the face one to the bytes, so both can be released
  // here.
  hb_face_destroy(face);
  hb_blob_destroy(bytes);
}

Face::~Face() {
  // FreeType reads the shaper's bytes without a copy, so its face must go before them.
  if (painter_) FT_Done_Face(painter_);
  hb_font_destroy(shaper_);
}

bool Face::has(char32_t character) const {
  const auto [known, first] = has_.try_emplace(character);
  if (first) {  // some fonts have an empty glyph for thousands of characters
    hb_glyph_extents_t ink{};
    const uint32_t found = glyph(character);
    // A space has no ink, so it counts as missing too; setFaces() therefore tests for white space
    // itself.
    known->second = found && hb_font_get_glyph_extents(shaper_, found, &ink) && ink.width != 0;
  }
  return known->second;
}

uint32_t Face::glyph(char32_t character) const {
  hb_codepoint_t found = 0;
  return hb_font_get_nominal_glyph(shaper_, character, &found) ? found : 0;
}

float Face::advance(uint32_t glyph) const { return float(hb_font_get_glyph_h_advance(shaper_, glyph)) * unit_; }

FT_FaceRec_* Face::painter() const {
  if (!painter_) {
    hb_face_t* face = hb_font_get_face(shaper_);
    hb_blob_t* bytes = hb_face_reference_blob(face);  // the whole file, which stays mapped anyway
    unsigned length = 0;
    const char* data = hb_blob_get_data(bytes, &length);
    FT_New_Memory_Face(painting(), reinterpret_cast<const FT_Byte*>(data), FT_Long(length),
                       FT_Long(hb_face_get_index(face)), &painter_);
    hb_blob_destroy(bytes);
  }
  return painter_;
}

const Face* findFace(const std::string& name) {
  painting();  // created first, since it must outlast the faces
  static std::unordered_map<std::string, std::unique_ptr<Face>> known;
  const auto [place, first] = known.try_emplace(name);
  if (first && std::filesystem::exists(Name(name).file)) place->second = std::make_unique<Face>(name);
  if (first && !place->second) log(Severity::Error, "there is no face " + name);
  return place->second.get();
}

}  // namespace engine
