/*
 * Builds menus from layout files and plain nodes, and fills them by path. lay, at, write and mark
 * throw with the name of whatever is absent, so a wrong path shows up at once and callers needn't
 * check for null. Positions count from the parent's upper left corner with y downwards, which
 * place turns into the upward y of the rects.
 */
#include "tools/gallery/menu.h"

#include <stdexcept>

#include "engine/text/text.h"
#include "game/localisation/language_manager.h"
#include "game/resources/ui_resource_creator.h"

namespace game {

Object& makeScreen() { return UIResourceCreator::CreateCanvas()->object(); }

Object& lay(std::string_view layout, Object& parent) {
  Object* made = UIResourceCreator::Instantiate(layout, &parent);
  if (!made) throw std::runtime_error("there is no layout " + std::string(layout));
  return *made;
}

// With anchors and pivot all at the upper left, the position is simply that corner. A y of -9
// becomes +9 and so lies 9 above the parent's edge.
static void place(Rect& rect, vec4 place) {
  rect.setAnchors({0, 1}, {0, 1});
  rect.setPivot({0, 1});
  rect.setAnchored({place.x, -place.y});
  rect.setSizeDelta({place.z, place.w});
}

Object& lay(std::string_view layout, Object& parent, vec4 where) {
  Object& made = lay(layout, parent);
  place(*made.rect(), where);
  made.rect()->setPivot(vec2(0.5f));  // buttons grow about it
  // Moving the pivot to the middle means the position must now name the middle too: {22, 294, 210,
  // 92} gives (127, -340).
  made.rect()->setAnchored({where.x + where.z / 2, -where.y - where.w / 2});
  return made;
}

void paint(Object& parent, vec4 where, std::string_view atlas, std::string_view sprite) {
  Image& made = create("Frame", &parent).add<Image>();
  place(*made.object().rect(), where);
  made.setSprite(atlas, sprite);
  made.mode = Image::Mode::Sliced;
}

void paintDusk(Object& screen) {
  Image& made = create("Dusk", &screen).add<Image>();
  made.object().rect()->setAnchors({0, 0}, {1, 1});
  // With anchors at opposite corners the size is relative to the parent, so zero fills it.
  made.object().rect()->setSizeDelta({0, 0});
  made.colour = *parseColour("#262D5E");
}

Object& at(const Object& in, std::string_view path) {
  Object* found = in.find(path);
  if (!found) throw std::runtime_error(in.name + " has no " + std::string(path));
  return *found;
}

void write(const Object& in, std::string_view path, std::string_view text) {
  Text* found = at(in, path).get<Text>();
  if (!found) throw std::runtime_error(in.name + " has no text at " + std::string(path));
  found->set(text);
}

void mark(const Object& in, std::string_view path, RedNodeType type, int count) {
  auto* red = at(in, path).get<RedNodeCtrl>();
  if (!red) throw std::runtime_error(in.name + " has no badge at " + std::string(path));
  red->SetType(type);
  red->SetValue(count);
}

// The object is called Note, so a caller that wants to find it by path among several has to rename
// it. The colour must be one that parseColour can read, since its result is dereferenced.
Object& note(Object& parent, vec4 where, float size, std::string_view text, const char* colour, const char* align) {
  Object& made = create("Note", &parent);
  place(*made.rect(), where);
  Text& note = made.add<Text>();
  note.size = size;
  note.wrap = false;
  note.colour = *parseColour(colour);
  readValue(align, note.align);
  note.set(text);
  return made;
}

std::string textOf(std::string_view key) { return LanguageManager::Instance().GetLanguageByTID(key); }

}  // namespace game
