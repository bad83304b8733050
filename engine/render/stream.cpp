/*
 * Copies a sketch to the graphics card and draws its strips, each with its own material state from
 * takeUp(). send() must come before draw(), which relies on the strips and starts kept there.
 * Vertices come in fours, and all streams share one index list that turns them into triangles.
 */
#include "engine/render/stream.h"

#include <GLES3/gl3.h>

#include <cstddef>

#include "engine/render/painter.h"

namespace engine {

namespace {

// Binds an index list that draws every four vertices as two triangles.
void bindQuads(size_t vertices) {
  // Shared by all streams. The binding belongs to the vertex array, so it is made before the early
  // return, and the stream's layout must be bound already.
  static uint32_t buffer = 0;
  static size_t known = 0;
  if (!buffer) glGenBuffers(1, &buffer);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffer);
  if (vertices <= known) return;
  // Doubling makes reallocation rare: 8 vertices give indices for 16, which are 24. The buffer
  // keeps its name, so other layouts see the longer list, too.
  known = vertices * 2;
  std::vector<uint32_t> indices;
  for (uint32_t first = 0; first < known; first += 4) {
    for (const uint32_t corner : {0, 1, 2, 2, 3, 0}) indices.push_back(first + corner);
  }
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices.size() * 4), indices.data(), GL_STATIC_DRAW);
}

// Bytes are normalised to 0 … 1. The vertex buffer must be bound, since the layout records it
// along with the offset.
void field(uint32_t index, int size, uint32_t kind, size_t at) {
  glEnableVertexAttribArray(index);
  glVertexAttribPointer(index, size, kind, kind == GL_UNSIGNED_BYTE, sizeof(Vertex), reinterpret_cast<void*>(at));
}

}  // namespace

void Stream::send(const Sketch& sketch) {
  strips_ = sketch.strips;
  starts_.clear();
  // Strips of 8 and 12 vertices start at 0 and 8.
  for (size_t start = 0; const Strip& strip : strips_) starts_.push_back(start), start += strip.vertices;
  const bool first = !layout_;
  if (first) glGenVertexArrays(1, &layout_), glGenBuffers(1, &vertices_);
  glBindVertexArray(layout_);
  bindQuads(sketch.vertices.size());
  glBindBuffer(GL_ARRAY_BUFFER, vertices_);
  glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(sketch.vertices.size() * sizeof(Vertex)), sketch.vertices.data(),
               GL_STREAM_DRAW);
  // The layout remembers the fields, and new data keeps the buffer's name, so once is enough.
  if (!first) return;
  field(0, 2, GL_FLOAT, offsetof(Vertex, at));
  field(1, 2, GL_FLOAT, offsetof(Vertex, on));
  field(2, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, colour));
  field(3, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, second));
  field(4, 2, GL_FLOAT, offsetof(Vertex, more));
}

void Stream::draw(const Lens& lens, size_t from, size_t to) const {
  if (from == to) return;
  glBindVertexArray(layout_);
  for (size_t i = from; i < to; ++i) {
    takeUp(strips_[i], lens);
    // A strip of 8 vertices takes 12 indices; one that starts at vertex 8 begins at byte 48,
    // behind 12 indices of four bytes.
    glDrawElements(GL_TRIANGLES, GLsizei(strips_[i].vertices / 4 * 6), GL_UNSIGNED_INT,
                   reinterpret_cast<void*>(starts_[i] * 6));  // four bytes for each index, six for each four vertices
  }
}

}  // namespace engine
