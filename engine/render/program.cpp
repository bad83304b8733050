/*
 * Builds a program from two shader texts behind a common head, and sets its lens whenever it is
 * taken into use. An OpenGL context must be current before one is constructed.
 */
#include "engine/render/program.h"

#include <GLES3/gl3.h>

#include <array>

#include "engine/base/log.h"

namespace engine {

namespace {

// The version has to be the very first line of a shader, so nothing may precede it. OpenGL ES has
// no default precision for floats in fragment shaders, nor for array samplers.
constexpr std::string_view head = R"(#version 300 es
precision highp float;
precision highp sampler2DArray;
)";

uint32_t compile(uint32_t kind, std::string_view text) {
  const uint32_t shader = glCreateShader(kind);
  const char* parts[] = {head.data(), text.data()};
  // Lengths are passed because a string_view needn't end with a zero.
  const int sizes[] = {int(head.size()), int(text.size())};
  glShaderSource(shader, 2, parts, sizes);
  glCompileShader(shader);
  return shader;
}

}  // namespace

Program::Program(std::string_view corners, std::string_view pixels) : name_(glCreateProgram()) {
  for (const uint32_t shader : {compile(GL_VERTEX_SHADER, corners), compile(GL_FRAGMENT_SHADER, pixels)}) {
    glAttachShader(name_, shader);
    glDeleteShader(shader);  // takes effect once the program is deleted
  }
  glLinkProgram(name_);
  int fine = 0;
  glGetProgramiv(name_, GL_LINK_STATUS, &fine);
  // compile() doesn't check its result: a shader that failed makes linking fail, and its log can
  // still be read here because it stays attached.
  if (!fine) {
    std::array<char, 2000> why{};
    uint32_t shaders[2];
    glGetAttachedShaders(name_, 2, nullptr, shaders);
    for (const uint32_t shader : shaders) {
      glGetShaderInfoLog(shader, int(why.size()), nullptr, why.data());
      if (why[0]) log(Severity::Error, std::string("a shader is wrong: ") + why.data());
    }
  }
  lens_ = uniform("lens");
}

int Program::uniform(const char* name) const { return glGetUniformLocation(name_, name); }

void Program::use(const Lens& lens) const {
  glUseProgram(name_);
  glUniform4f(lens_, lens.scale.x, lens.scale.y, lens.shift.x, lens.shift.y);
}

}  // namespace engine
