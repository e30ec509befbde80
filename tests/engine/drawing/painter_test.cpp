#include "engine/drawing/painter.h"

#include <gtest/gtest.h>

namespace Tillory::Test {

TEST(PainterTest, DrawsAPageAtOnceButKeepsWhatOverlapsInOrder) {
  const Color32 red(255, 0, 0, 255), blue(0, 0, 255, 255);
  const Surface redPage(1, 1, &red), bluePage(1, 1, &blue), target(4, 1);
  struct Case {
    std::string_view stripes;  // each is its colour, its first pixel and its last one
    int copies;                // of each stripe
    std::string_view seen;
    int calls;
  };
  for (auto& test : {Case{"r00 b33 r00 b33 ", 1, "r..b", 2},
                     {"r03 b12 r22 ", 1, "rbrr", 3},
                     {"r00 b23 r33 r00 b00 ", 1, "b.br", 3},
                     {"r00 b33 r00 b00 ", 500, "b..b", 4}}) {  // too many to sort
    SCOPED_TRACE(test.stripes);
    Painter painter;
    int calls = 0;
    painter.onDrawCall = [&](auto&) { ++calls; };
    painter.Begin(target, {0, 0, 4, 1}, {});
    painter.Clear({0, 0, 0, 0});
    for (auto stripe = test.stripes; !stripe.empty(); stripe.remove_prefix(4)) {
      float left = static_cast<float>(stripe[1] - '0') / 2 - 1, right = static_cast<float>(stripe[2] - '0') / 2 - 0.5f;
      for (int copy = 0; copy < test.copies; ++copy)
        painter.AddQuad(stripe[0] == 'r' ? redPage : bluePage,
                        {{{left, -1}}, {{right, -1}}, {{right, 1}}, {{left, 1}}});
    }
    painter.End();
    std::string seen;
    for (Color32 pixel : target.Read(0, 0, 4, 1)) seen += pixel.r ? 'r' : pixel.b ? 'b' : '.';
    EXPECT_EQ(seen, test.seen);
    EXPECT_EQ(calls, test.calls);
  }
}

}
