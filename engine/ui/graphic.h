// What a canvas shows.
#pragma once

#include "engine/ui/atlas.h"
#include "engine/ui/layout.h"
#include "engine/ui/material.h"
#include "engine/ui/rect.h"

namespace engine {

class Brush;
class Graphic;

// Everything with a place in the drawing order of canvases: graphics, and sprites, particles or skeletons below a
// canvas. See showing.h.
class Visual : public Watcher {
 public:
  uint64_t lastChange() const { return changed_; }  // of its look; see changes.h
  void changed() override { changed_ = ++changes.last; }

  struct Level {
    std::string layer;
    int order = 0;
  };
  virtual std::optional<Level> ownLevel() const { return {}; }  // without one, its place in the tree decides
  virtual const Graphic* graphic() const { return nullptr; }
  virtual void draw(Brush&) const {}  // in its object's coordinates; see engine/render/brush.h

  void setMaterial(std::string_view name);  // empty: the default one
  const Asset<Material>& material() const { return material_; }
  Property get(std::string_view property) const;
  void set(std::string_view property, const Property& value);  // only for this object

 protected:
  ~Visual() = default;
  Watched<Asset<Material>> material_{*this};  // nullptr: the default one

 private:
  uint64_t changed_ = ++changes.last;
};

class Graphic : public Component, public Visual {
 public:
  using Needs = Rect;
  static void describe(Fields<Graphic>& f);

  Watched<Colour> colour{*this};
  bool touch = false;  // may be hit by a pointer
  const Graphic* graphic() const override { return this; }
};

class Image : public Graphic, public Sized {
 public:
  enum class Mode { Simple, Sliced, Tiled, FilledSliced };
  static void describe(Fields<Image>& f);

  // A missing sprite is logged and leaves a plain rectangle. To keep the old one, ask hasSprite() first.
  void setSprite(std::string_view atlas, std::string_view name);
  void setSprite(const Picture& found) { picture_ = found; }  // an empty one leaves a plain rectangle
  bool setPicture(std::string_view pngOrJpeg);  // its bytes; if they are damaged, returns false and changes nothing

  Watched<float> fill{*this, 1};  // the share that FilledSliced shows, from the left
  Watched<Mode> mode{*this};
  Watched<std::string> around{*this};  // the picture for a window's margins while this is the frontmost image with one

  const Picture& picture() const { return picture_; }

  Wish wish(int axis) const override;

 private:
  Watched<Picture> picture_{*this};
};
bool readValue(std::string_view text, Image::Mode& mode);

class Area : public Graphic {  // takes touches and draws nothing
 public:
  Area() { touch = true; }
};

// Dims everything below it. Invisible things still take space and touches.
class Group final : public Component, public Watcher {
 public:
  using Needs = Rect;
  static void describe(Fields<Group>& f) { f.value(FIELDS(Group, alpha)); }
  Watched<float> alpha{*this, 1};
  void changed() override { ++changes.last; }
};

// Clips everything below it to its rectangle, touches included.
class Mask final : public Component {
 public:
  using Needs = Rect;
};

}  // namespace engine
