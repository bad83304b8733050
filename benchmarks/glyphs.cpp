// The cost of drawing a letter for the first time. A page of Chinese needs hundreds of them at once.
#include "benchmarks/benchmark.h"
#include "engine/text/face.h"
#include "engine/text/field.h"

using namespace engine;

namespace {

const Listed glyphs{{
    .name = "glyphs",
    .about = "distance fields of Chinese letters",
    .limits = {{"median", 400}},
    .run =
        [](const Options&) {
          const Face& face = *findFace("NotoSansCJK-Bold.ttc:2");
          char32_t next = U'一';
          return measure(1000, [&] { fieldOf(face, face.glyph(next++)); });
        },
}};

}  // namespace
