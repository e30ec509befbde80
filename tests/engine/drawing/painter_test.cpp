/*
 * Draws small pictures with a Painter, reads the target's pixels back and compares them, while
 * onDrawCall counts the calls or triangles that were spent. Both the look and the effort are thus
 * held: quads of one page may share a call, and a repeated picture may redraw only what differs.
 * Quads go between Begin and End; where a picture is to be compared with the last one,
 * BeginPicture and EndPicture enclose these. Such tests keep one Painter, as it remembers that
 * picture.
 */
#include "engine/drawing/painter.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <fstream>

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
  // In the third case both r00 can go first, then b23 with b00, then r33: three calls for five
  // stripes, with b00 still over r00 and r33 over b23. The last case could do with two calls, all
  // red and then all blue, but its 2000 quads keep their order and take four.
  for (auto& test : {Case{"r00 b33 r00 b33 ", 1, "r..b", 2},
                     {"r03 b12 r22 ", 1, "rbrr", 3},
                     {"r00 b23 r33 r00 b00 ", 1, "b.br", 3},
                     {"r00 b22 r23 ", 1, "r.rr", 2},              // the first waits for the last
                     {"r00 b00 r22 r00 b23 b00 ", 1, "b.bb", 4},  // those that overlap stay in order
                     {"r00 b33 r00 b00 ", 500, "b..b", 4}}) {     // too many to sort
    SCOPED_TRACE(test.stripes);
    Painter painter;
    int calls = 0;
    painter.onDrawCall = [&](auto&) { ++calls; };
    painter.Begin(target, {0, 0, 4, 1}, {});
    painter.Clear({0, 0, 0, 0});
    // Each stripe takes four characters, so the last one needs its blank too: remove_prefix must
    // not take more than is left.
    for (auto stripe = test.stripes; !stripe.empty(); stripe.remove_prefix(4)) {
      // The four pixels span -1 to 1, half a unit each: b23 gives left 2 / 2 - 1 = 0 and right 3 /
      // 2 - 0.5 = 1, the far edge of pixel 3.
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

TEST(PainterTest, DrawsOnlyWhatDiffersFromTheLastPicture) {
  const Color32 white, black(0, 0, 0), grey(99, 99, 99), red(255, 0, 0), green(0, 255, 0), blue(0, 0, 255);
  // Only the blue stripe uses the second page, so a write to that page touches one stripe.
  Surface page(1, 1, &white), other(1, 1, &white);
  const Surface target(400, 100), whole(400, 100);
  struct Stripe {
    const Surface* page;
    float left, right;
    Color32 color;
  };
  std::vector<Stripe> stripes{{&page, 0, 400, grey}, {&page, 10, 60, red}, {&other, 300, 350, blue}};
  auto draw = [&](Painter& painter, const Surface& where) {
    painter.BeginPicture(where);
    // Maps x from 0..400 and y from 0..1 to -1..1: x = 100 becomes 100 * 2 / 400 - 1 = -0.5.
    // Stripes are given in pixels across and fill the whole height.
    painter.Begin(where, {0, 0, 400, 100}, {{2 / 400.f, 0}, {0, 2}, {-1, -1}});
    painter.Clear({0, 0, 0});
    for (auto& [from, left, right, color] : stripes)
      painter.AddQuad(
          *from,
          {{{left, 0}, 0, 0, color}, {{right, 0}, 0, 0, color}, {{right, 1}, 0, 0, color}, {{left, 1}, 0, 0, color}});
    painter.End();
    painter.EndPicture();
  };
  Painter painter;
  size_t triangles = 0;
  painter.onDrawCall = [&](auto& call) { triangles += call.indices.size() / 3; };
  draw(painter, target);
  EXPECT_EQ(triangles, 6);

  struct Case {
    const char* name;
    std::function<void()> change;
    size_t triangles;
    int place;
    Color32 seen;
  };
  // The cases build on one another: each change finds the stripes as the last one left them, so
  // moving or dropping a case upsets the indexes. The triangles belong to the stripes that touch
  // the changed part. When red moves from 10..60 to 20..70, grey and red are drawn again, 4
  // triangles, and blue is not.
  for (auto& test : std::vector<Case>{
           {"nothing", [] {}, 0, 20, red},
           {"one moves",
            [&] {
              stripes[1] = {&page, 20, 70, red};
            },
            4, 15, grey},
           {"one comes beyond the rim",
            [&] {
              stripes.push_back({&page, 500, 550, red});
            },
            0, 399, grey},
           {"one comes that is clear",
            [&] {
              stripes.push_back({&page, 100, 150, {0, 0, 0, 0}});
            },
            0, 120, grey},
           {"one comes behind another",
            [&] {
              stripes.insert(stripes.begin() + 1, {&page, 340, 360, green});
            },
            6, 355, green},
           {"two change places", [&] { std::swap(stripes[1], stripes[3]); }, 6, 345, green},
           {"one goes", [&] { stripes.erase(stripes.begin() + 3); }, 4, 355, grey},
           {"a flame comes behind all",
            [&] {
              stripes.insert(stripes.begin() + 1, {{&page, 200, 210, red}, {&page, 205, 215, green}});
            },
            6, 207, green},
           {"the flame has fewer tongues",
            [&] {
              stripes.erase(stripes.begin() + 1);
              stripes[1] = {&page, 202, 212, red};
            },
            4, 207, red},
           {"the flame goes out", [&] { stripes.erase(stripes.begin() + 1); }, 2, 207, grey},
           {"a page is written to", [&] { other.Write(0, 0, 1, 1, &black); }, 4, 320, black},
           {"somebody else has drawn there",
            [&] {
              // Drawn outside BeginPicture and EndPicture, so the remembered picture no longer
              // holds and all five stripes come again, even the clear one and the one beyond the
              // rim.
              painter.Begin(target, {0, 0, 400, 100}, {});
              painter.Clear({1, 1, 1});
              painter.End();
            },
            10, 200, grey},
       }) {
    SCOPED_TRACE(test.name);
    test.change();
    triangles = 0;
    draw(painter, target);
    EXPECT_EQ(triangles, test.triangles);
    EXPECT_EQ(target.Read(test.place, 50, 1, 1)[0], test.seen);
    // A painter without a last picture draws everything, so its result is the measure for the
    // target that was redrawn in parts.
    Painter fresh;
    draw(fresh, whole);
    EXPECT_TRUE(target.Read(0, 0, 400, 100) == whole.Read(0, 0, 400, 100));
  }
}

TEST(PainterTest, APageThatChangesWithinAPictureIsShownBothWays) {
  const Color32 red(255, 0, 0), blue(0, 0, 255);
  Surface page(1, 1, &red);
  const Surface target(2, 1);
  Painter painter;
  for (int picture = 0; picture < 3; ++picture) {
    page.Write(0, 0, 1, 1, &red);
    painter.BeginPicture(target);
    painter.Begin(target, {0, 0, 2, 1}, {});
    painter.Clear({0, 0, 0});
    painter.AddQuad(page, {{{-1, -1}}, {{0, -1}}, {{0, 1}}, {{-1, 1}}});
    // The quad added before this write covers the first pixel and must keep the red, though the
    // page is blue by the time the picture ends.
    page.Write(0, 0, 1, 1, &blue);
    painter.AddQuad(page, {{{0, -1}}, {{1, -1}}, {{1, 1}}, {{0, 1}}});
    painter.End();
    painter.EndPicture();
    EXPECT_EQ(target.Read(0, 0, 2, 1), (std::vector{red, blue}));
  }
}

TEST(PainterTest, ANewLetterOnAPageLeavesTheOthersAsTheyAre) {
  const Color32 red(255, 0, 0), blue(0, 0, 255);
  Surface page(2, 1);
  const Surface target(2, 1);
  page.Write(0, 0, 1, 1, &red);
  Painter painter;
  int calls = 0;
  painter.onDrawCall = [&](auto&) { ++calls; };
  for (int picture = 0; picture < 2; ++picture) {
    painter.BeginPicture(target);
    painter.Begin(target, {0, 0, 2, 1}, {});
    painter.Clear({0, 0, 0});
    // 16383 and 49149, a quarter and three quarters of the range, are the middles of the page's
    // two pixels. The corners of a quad share one value, so it takes its colour from one pixel.
    constexpr uint16_t left = 65535 / 4, right = left * 3;
    painter.AddQuad(page, {{{-1, -1}, left}, {{0, -1}, left}, {{0, 1}, left}, {{-1, 1}, left}});
    // The quad already added reads only the first pixel, so filling the second cannot change it
    // and both quads can stay in one call.
    if (picture == 0) page.WriteUnseen(1, 0, 1, 1, &blue);
    painter.AddQuad(page, {{{0, -1}, right}, {{1, -1}, right}, {{1, 1}, right}, {{0, 1}, right}});
    painter.End();
    painter.EndPicture();
    EXPECT_EQ(target.Read(0, 0, 2, 1), (std::vector{red, blue}));
    EXPECT_EQ(calls, 1);  // the second picture is the same
  }
}

// An app that shows many rooms one after the other would need more and more.
TEST(PainterTest, GivesBackWhatWasShownOnSeveralTargets) {
  auto megabytes = [] {
    double all = 0, resident = 0;
    // The second number in statm counts resident memory pages; the first is read only to get past
    // it.
    std::ifstream("/proc/self/statm") >> all >> resident;
    return resident * static_cast<double>(getpagesize()) / (1 << 20);
  };
  constexpr int side = 1024;  // 4 MB a page
  const std::vector<Color32> pixels(side * side);
  const Surface targets[] = {{500, 500}, {500, 500}, {500, 500}, {500, 500}, {500, 500}, {500, 500}};
  Painter painter;
  auto show = [&](int pageSide) {
    // The pages die when show returns. Six of 4 MB make 24 MB, so a rise below 10 means that their
    // memory was given back.
    std::vector<std::unique_ptr<Surface>> pages;
    for (size_t i = 0; i < std::size(targets); ++i)
      pages.push_back(std::make_unique<Surface>(pageSide, pageSide, pixels.data()));
    for (size_t i = 0; i < std::size(targets); ++i) {
      painter.Begin(targets[i], {0, 0, 500, 500}, {});
      for (int copy = 0; copy < 10; ++copy) painter.AddQuad(*pages[i], {{{-1, -1}}, {{1, -1}}, {{1, 1}}, {{-1, 1}}});
      painter.End();
    }
  };
  // A round with tiny pages first, so that what is set up only once is already part of the measure
  // before.
  show(1);
  const double before = megabytes();
  show(side);
  targets[0].Read(0, 0, 1, 1);  // all is drawn
  EXPECT_LT(megabytes() - before, 10);
}

}
