// A canvas on a screen of any shape, and rectangles as text.
#pragma once

#include <functional>
#include <string>

#include "engine/app/run.h"
#include "engine/ui/canvas.h"

// Left, bottom, width and height in the world of the UI.
inline std::string place(const engine::Object* object) {
  if (!object) return "none";
  const auto corners = object->rect()->corners();
  const engine::vec2 at = corners[0], size = engine::vec2(corners[2]) - at;
  std::string text;
  for (const float value : {at.x, at.y, size.x, size.y}) {
    text += (text.empty() ? "" : " ") + std::to_string(std::lround(value));
  }
  return text;
}

inline engine::Object& makeCanvas(const char* name = "Canvas", int order = 0) {
  engine::Object& object = engine::create(name);
  object.add<engine::Canvas>().order = order;
  return object;
}

inline void onScreen(engine::ivec2 screen, const std::function<void()>& happens) {
  const auto begin = [&] {
    happens();
    engine::quit();
  };
  engine::run({.headless = true, .screen = screen}, engine::Delegate<>::with({}, begin));
}
