// For pages that show menus: uses layouts of the game and fills nodes by their paths. So you can see a layout with any
// data, even before its class exists.
#pragma once

#include <string>
#include <string_view>

#include "engine/scene/object.h"
#include "game/engine.h"
#include "game/panels/widgets/red_node_ctrl.h"

namespace game {

Object& makeScreen();            // a canvas
void paintDusk(Object& screen);  // the background, for screens without one
void paint(Object& parent, vec4 place, std::string_view atlas, std::string_view sprite);  // a frame
Object& lay(std::string_view layout, Object& parent);                                     // a layout at its own size
Object& lay(std::string_view layout, Object& parent, vec4 place);  // x and y from the upper left corner, width, height
Object& at(const Object& in, std::string_view path);               // throws if there is none
void write(const Object& in, std::string_view path, std::string_view text);
void mark(const Object& in, std::string_view path, RedNodeType type, int count = 1);
Object& note(Object& parent, vec4 place, float size, std::string_view text, const char* colour,
             const char* align = "left");

std::string textOf(std::string_view key);  // of the Language table

}  // namespace game
