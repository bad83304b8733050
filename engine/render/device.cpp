/*
 * Puts a sketch's vertices on the graphics card and draws them strip by strip. Stream::send() must
 * come before draw(), which uses the copied strips to find its way through the vertices. The
 * strips refer to textures by pointer, so those must live until the drawing is done. All streams
 * share one list of indices, as the pattern is the same for every quad.
 */
#include "engine/render/device.h"

#include <GLES3/gl3.h>

#include <cstddef>

#include "engine/base/log.h"

namespace engine {

namespace {

// Goes before each shader's text, because the version must come first.
constexpr const char* head = "#version 300 es\nprecision highp float;\n";

constexpr const char* corners = R"(
uniform vec4 lens;
layout(location = 0) in vec2 at;
layout(location = 1) in vec2 on;
layout(location = 2) in vec4 colour;
layout(location = 3) in vec4 second;
layout(location = 4) in vec2 more;
out vec2 place;
out vec4 tint, tintBelow;
out vec2 inside;
void main() {
  gl_Position = vec4(at * lens.xy + lens.zw, 0.0, 1.0);
  place = on, tint = colour, tintBelow = second, inside = more;
}
)";

constexpr const char* plain = R"(
uniform sampler2D picture;
in vec2 place;
in vec4 tint;
out vec4 colour;
void main() { colour = texture(picture, place) * tint; }
)";

// The colour follows from the height in the line for each pixel: the quads of joined letters differ in height, and
// colours mixed between their corners would show every joint.
constexpr const char* glyphs = R"(
uniform sampler2D picture;
in vec2 place;
in vec4 tint, tintBelow;
in vec2 inside;
out vec4 colour;
void main() {
  float field = texture(picture, place).r;
  float pixel = max(length(vec2(dFdx(field), dFdy(field))), 0.0001);
  colour = mix(tintBelow, tint, clamp(inside.x, 0.0, 1.0)) * clamp((field - inside.y) / pixel + 0.5, 0.0, 1.0);
}
)";

// An error is logged, and the shader's name is returned even then.
uint32_t compile(uint32_t kind, const char* text) {
  const uint32_t shader = glCreateShader(kind);
  const char* parts[] = {head, text};
  glShaderSource(shader, 2, parts, nullptr);
  glCompileShader(shader);
  int fine = 0;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &fine);
  if (!fine) {
    char why[1000];
    glGetShaderInfoLog(shader, sizeof why, nullptr, why);
    log(Severity::Error, std::string("a shader doesn't compile: ") + why);
  }
  return shader;
}

// Both programs share the vertex shader with its fixed locations, so one vertex layout serves
// them.
struct Program {
  uint32_t name;
  int lens;
  explicit Program(const char* pixels) : name(glCreateProgram()) {
    glAttachShader(name, compile(GL_VERTEX_SHADER, corners));
    glAttachShader(name, compile(GL_FRAGMENT_SHADER, pixels));
    glLinkProgram(name);
    lens = glGetUniformLocation(name, "lens");
  }
};

// The layout must be bound before this call, since it remembers which list of indices belongs to
// it. Quad 1 becomes 4, 5, 6, 6, 7, 4.
uint32_t quadIndices(uint32_t vertices) {  // binds a list that turns every four vertices into two triangles
  static uint32_t buffer = 0, known = 0;
  if (!buffer) glGenBuffers(1, &buffer);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffer);
  if (vertices <= known) return buffer;
  // Twice the need, so that a slowly growing sketch doesn't rebuild the list each time. The buffer
  // keeps its name, so layouts that already refer to it stay valid.
  known = vertices * 2;
  std::vector<uint32_t> indices;
  for (uint32_t first = 0; first < known; first += 4) {
    for (const uint32_t corner : {0, 1, 2, 2, 3, 0}) indices.push_back(first + corner);
  }
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices.size() * 4), indices.data(), GL_STATIC_DRAW);
  return buffer;
}

const void* offset(size_t bytes) { return reinterpret_cast<const void*>(bytes); }

}  // namespace

void Stream::send(const Sketch& sketch) {
  strips_ = sketch.strips;
  // Made at the first use, so a Stream can be created before OpenGL is ready.
  if (!layout_) {
    glGenVertexArrays(1, &layout_);
    glGenBuffers(1, &vertices_);
  }
  glBindVertexArray(layout_);
  quadIndices(uint32_t(sketch.vertices.size()));
  glBindBuffer(GL_ARRAY_BUFFER, vertices_);
  glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(sketch.vertices.size() * sizeof(Vertex)), sketch.vertices.data(),
               GL_STREAM_DRAW);
  // Bytes are normalised, so the shader sees colours from 0 to 1; floats pass unchanged.
  const auto field = [](uint32_t index, int size, uint32_t kind, size_t at) {
    glEnableVertexAttribArray(index);
    glVertexAttribPointer(index, size, kind, kind == GL_UNSIGNED_BYTE, sizeof(Vertex), offset(at));
  };
  field(0, 2, GL_FLOAT, offsetof(Vertex, at));
  field(1, 2, GL_FLOAT, offsetof(Vertex, on));
  field(2, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, colour));
  field(3, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, second));
  field(4, 2, GL_FLOAT, offsetof(Vertex, more));
}

void Stream::draw(const Lens& lens) const {
  // Compiled at the first call and then shared by all streams.
  static const Program ways[] = {Program(plain), Program(glyphs)};
  if (strips_.empty()) return;
  glBindVertexArray(layout_);
  glEnable(GL_BLEND);
  // Colours are premultiplied, so the source isn't multiplied by its alpha again.
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  size_t first = 0;
  for (const Strip& strip : strips_) {
    const Program& way = ways[strip.glyphs];
    glUseProgram(way.name);
    glUniform4f(way.lens, lens.scale.x, lens.scale.y, lens.shift.x, lens.shift.y);
    glBindTexture(GL_TEXTURE_2D, strip.texture->sent());
    // Four vertices stand for six indices of four bytes: a strip that starts at vertex 8 begins at
    // index 12, which is byte 48.
    glDrawElements(GL_TRIANGLES, GLsizei(strip.vertices / 4 * 6), GL_UNSIGNED_INT, offset(first / 4 * 6 * 4));
    first += strip.vertices;
  }
}

}  // namespace engine
