// Distance fields: the outline lies where the font draws it, and distances are true.
#include "engine/text/field.h"

#include <gtest/gtest.h>
#include <hb.h>

#include "engine/base/files.h"
#include "engine/text/face.h"

using namespace engine;

TEST(DistanceFields, TellHowFarTheOutlineIs) {
  setContentFolder("build/content");
  const Face& face = *findFace("NotoSans-Bold.ttf");
  // A bar has straight upright sides, so across its middle row the nearest outline is simply the
  // left or right edge.
  const uint32_t bar = face.glyph(U'|');
  hb_glyph_extents_t drawn;
  ASSERT_TRUE(hb_font_get_glyph_extents(face.shaper(), bar, &drawn));
  const float left = float(drawn.x_bearing) * face.unit() * FieldSize;
  const float right = left + float(drawn.width) * face.unit() * FieldSize;

  const DistanceField field = fieldOf(face, bar);
  const uint8_t* middle = &field.values[size_t(field.size.y / 2 * field.size.x)];
  for (int x = 0; x < field.size.x; ++x) {
    const float at = float(field.from.x + x) + 0.5f;
    // A byte of 127.5 would lie on the outline; 0 stands for FieldReach outside and 255 for
    // FieldReach inside, which is negative.
    const float distance = (0.5f - float(middle[x]) / 255) * 2 * FieldReach;
    // Bytes can't tell more than FieldReach, so the expected distance ends there, too.
    const float expected = std::min(std::max(left - at, at - right), float(FieldReach));
    if (expected < -3) continue;  // too deep inside to matter
    EXPECT_NEAR(distance, expected, 0.06f) << x;
  }
  EXPECT_EQ(fieldOf(face, face.glyph(U' ')).size, ivec2(0));
}
