/*
 * Checks how drawings and sound recipes become baked pages and sound files. Most tests share a
 * temporary folder: they collect drawings in a list, bake the whole list, then read the index and
 * the pages back to compare sizes, outlines and pixels. Several bake again into the same folder to
 * see what is kept, what is made anew and which faults are told. Outlines and packing are tested
 * on images and boxes made in memory.
 */
#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "engine/sound/samples.h"
#include "tools/bake/outline.h"
#include "tools/bake/packing.h"
#include "tools/bake/pictures.h"
#include "tools/bake/sounds.h"

namespace Tillory {

namespace {

// A folder with drawings and recipes, and one that they are baked into.
struct BakingTest : testing::Test {
  // The process number keeps test programs that run at the same time out of each other's folder.
  std::filesystem::path root = testing::TempDir() + "/baking" + std::to_string(getpid());
  std::string baked = root / "baked";
  std::vector<PictureSource> pictures;
  BakeCache cache;

  BakingTest() { std::filesystem::create_directories(root); }
  ~BakingTest() override { std::filesystem::remove_all(root); }

  std::string Write(const std::string& name, const std::string& text) {
    std::ofstream(root / name) << text;
    return root / name;
  }

  // The box brings its own closing quote, so a caller can put further attributes behind it, as the
  // tiles do with overflow.
  void Draw(const std::string& name, const std::string& box, const std::string& shapes, const std::string& group = "") {
    PictureSource source;
    source.file =
        Write(name + ".svg", "<svg xmlns=\"http://www.w3.org/2000/svg\" viewBox=\"" + box + ">" + shapes + "</svg>");
    source.group = group;
    source.picture.path = source.picture.name = name;
    // Drawing a name again replaces the old source and puts the new one at the end of the list, so
    // a test changes a picture by drawing it once more.
    std::erase_if(pictures, [&](auto& old) { return old.file == source.file; });
    pictures.push_back(source);
  }

  // Bakes the whole list, not just the latest drawing. Errors fail the test but don't stop it, so
  // tests that expect errors call BakePictures themselves.
  std::map<std::string, BakedPicture> Bake() {
    for (auto& error : BakePictures(baked, pictures, cache))
      ADD_FAILURE() << error.file << ":" << error.line << ": " << error.text;
    std::map<std::string, BakedPicture> result;
    for (auto& picture : ReadPictures(baked)) result[picture.name] = picture;
    return result;
  }

  // The colour on the page, counted in the picture's baked pixels.
  Color32 Pixel(const BakedPicture& picture, int x, int y) {
    // x and y count from the picture's own corner on the page and may lie outside it: -1 is the
    // pixel just beside the picture. An index beyond the page's pixels throws.
    BakedPage page = ReadPage(baked, picture.page);
    return page.pixels.at((picture.y + y) * page.width + picture.x + x);
  }
};

// Covers x from -20 to 20 and y from -60 to -20. SVG counts y downward, so the square floats 20
// above the origin.
const char* const square = "<path fill=\"#EE5A45\" d=\"M-20 -60H20V-20H-20Z\"/>";

// Ten by ten pixels for each character.
BakedPage Image(const std::vector<std::string>& rows) {
  // The text's last row is pushed first, so row 0 of the image is its bottom. With five rows the
  // height is 50, and the first pixel comes from rows[49 / 10], which is rows[4].
  BakedPage image{static_cast<int>(rows[0].size()) * 10, static_cast<int>(rows.size()) * 10, {}};
  for (int y = image.height - 1; y >= 0; --y) {
    for (int x = 0; x < image.width; ++x)
      image.pixels.push_back(rows[y / 10][x / 10] == '#' ? Color32(255, 255, 255) : Color32(0, 0, 0, 0));
  }
  return image;
}

}

TEST_F(BakingTest, PicturesAreTrimmedAroundTheirPivot) {
  Draw("square", "-50 -100 100 104\"", square);
  for (float scale : {1.f, 0.5f, 2.f}) {
    SCOPED_TRACE(scale);
    pictures[0].scale = scale;
    BakedPicture picture = Bake()["square"];
    EXPECT_EQ(picture.size, Vector2(40, 40));
    // Counted from the lower left corner of what is left after trimming: the origin lies 20 to the
    // right and 20 below the square, hence the negative y.
    EXPECT_EQ(picture.pivot, Vector2(20, -20));
    // Only the pixels follow the scale: at 0.5 the picture is 20 pixels wide, while its size stays
    // 40.
    EXPECT_EQ(picture.width, 40 * scale);
    EXPECT_EQ(Pixel(picture, 0, 0), Color32(0xEE, 0x5A, 0x45));
    EXPECT_EQ(Pixel(picture, -1, 0).a, 0);
    ASSERT_EQ(picture.outlines.size(), 1u);
    EXPECT_EQ(picture.outlines[0].size(), 4u);
    // Four corners make two triangles with three corners each.
    EXPECT_EQ(picture.triangles.size(), 6u);
  }
}

TEST_F(BakingTest, PicturesThatJoinKeepTheirBoxAndContinueBeyondIt) {
  Draw("tile", "0 -37 75 37\" overflow=\"hidden\"", "<path stroke=\"#78B259\" stroke-width=\"20\" d=\"M-9 -20H99\"/>");
  BakedPicture tile = Bake()["tile"];
  EXPECT_EQ(tile.size, Vector2(75, 37));
  EXPECT_EQ(tile.pivot, Vector2(0, 0));
  // The stroke runs from -9 to 99, past both ends of the box. At -2 and 76 the pixels outside the
  // 75 wide box still have its colour, so no gap shows where tiles meet.
  for (int x : {-2, 0, 74, 76}) EXPECT_EQ(Pixel(tile, x, 20), Color32(0x78, 0xB2, 0x59));
  EXPECT_EQ(Pixel(tile, 3, 3).a, 0);
}

TEST_F(BakingTest, OnlyWhatChangedIsBakedAgain) {
  Draw("square", "-50 -100 100 104\"", square, "home");
  Draw("ball", "-20 -20 40 40\"", "<circle r=\"18\" fill=\"#F9C441\"/>", "home");
  Draw("wheel", "-20 -20 40 40\"", "<circle r=\"18\" fill=\"#4A3840\"/>", "street");
  auto before = Bake();
  auto written = [&](const BakedPicture& picture) {
    return std::filesystem::last_write_time(baked + "/page" + std::to_string(picture.page));
  };
  // Has to be read before the second bake, which could write the page again.
  auto streetWritten = written(before["wheel"]);

  // Only the group home changes here: ball looks different and copy is new. The page of street has
  // to stay untouched.
  Draw("ball", "-20 -20 40 40\"", "<circle r=\"10\" fill=\"#74B6DD\"/>", "home");
  Draw("copy", "-50 -100 100 104\"", square, "home");
  auto after = Bake();
  EXPECT_EQ(Pixel(after["ball"], 10, 10), Color32(0x74, 0xB6, 0xDD));
  EXPECT_EQ(Pixel(after["square"], 39, 39), Color32(0xEE, 0x5A, 0x45));
  EXPECT_EQ(Pixel(after["copy"], 39, 39), Color32(0xEE, 0x5A, 0x45));
  EXPECT_EQ(Pixel(after["wheel"], 10, 10), Color32(0x4A, 0x38, 0x40));
  EXPECT_EQ(written(after["wheel"]), streetWritten);
  // The changed ball went to a page with another number, and the file of its old page is gone.
  EXPECT_FALSE(std::filesystem::exists(baked + "/page" + std::to_string(before["ball"].page)));
}

TEST_F(BakingTest, ADamagedFolderIsBakedAnew) {
  Draw("square", "-50 -100 100 104\"", square);
  for (bool isGone : {true, false}) {
    SCOPED_TRACE(isGone);
    std::string page = baked + "/page" + std::to_string(Bake()["square"].page);
    // The first round deletes the page, the second leaves it with 20 bytes, so both a missing and
    // a damaged page are met.
    std::filesystem::resize_file(page, 20);
    if (isGone) std::filesystem::remove(page);
    // The other drawings differ in each round and give the bake something to do, while square
    // itself is unchanged. Its pixels can't be taken from the broken page.
    Draw(isGone ? "copy" : "another", "-50 -100 100 104\"", square);
    Draw("ball", "-20 -20 40 40\"", isGone ? "<circle r=\"9\"/>" : "<circle r=\"8\"/>");
    EXPECT_EQ(Pixel(Bake()["square"], 5, 5), Color32(0xEE, 0x5A, 0x45));
  }
}

// The same drawings and sound are baked into one folder after another, and the bytes of index,
// page and sound have to be the same however the cache fares.
TEST_F(BakingTest, ASharedCacheSparesTheWorkAndMayBeDamaged) {
  cache = BakeCache(root / "cache");
  Draw("tile", "0 -37 75 37\" overflow=\"hidden\"", "<path stroke=\"#78B259\" stroke-width=\"20\" d=\"M-9 -20H99\"/>");
  Draw("ball", "-20 -20 40 40\"", "<circle r=\"18\" fill=\"#F9C441\"/>");
  auto bakeInto = [&](const std::string& name, const BakeCache& used) {
    const std::string out = root / name;
    EXPECT_TRUE(BakePictures(out, pictures, used).empty());
    EXPECT_TRUE(BakeSounds(out, {{"hums.sounds", 1, "low", ".1 sin 880 fade l .003 .1 .09 gain -n -9"}}, used).empty());
    return ReadWholeFile(out + "/pictures") + ReadWholeFile(out + "/page0") + ReadWholeFile(out + "/low.ogg");
  };
  // Baked with a cache made from nothing, this is what the later bakes are measured by.
  const std::string expected = bakeInto("alone", {});
  // Four bakes at once write into folders of their own, so the cache is the one thing they share.
  ForEachInParallel(4, [&](size_t i) { EXPECT_TRUE(bakeInto(Text("together", i), cache) == expected); });

  const std::string programs = getenv("PATH");
  // No program can be found by name now, so what an outside program would make has to come from
  // the cache.
  setenv("PATH", "/nowhere", 1);
  EXPECT_TRUE(bakeInto("without-sox", cache) == expected);
  // Put back before the next bakes, which can't use the cache and need the programs again.
  setenv("PATH", programs.c_str(), 1);

  int kept = 0;
  for (auto& file : std::filesystem::directory_iterator(root / "cache")) {
    // One byte less in each kept file: the bake has to notice and do the work itself instead of
    // passing the damage on.
    std::filesystem::resize_file(file, file.file_size() - 1);
    ++kept;
  }
  EXPECT_EQ(kept, 3);
  EXPECT_TRUE(bakeInto("damaged", cache) == expected);
  // A plain file stands where the cache's parent folder would have to be, so the folder can't be
  // made. The bake must succeed all the same.
  EXPECT_TRUE(bakeInto("unusable", BakeCache(Write("file", "") + "/cache")) == expected);
}

TEST_F(BakingTest, TheCacheForgetsWhatNobodyWants) {
  cache = BakeCache(root);
  cache.Keep(1, "wanted"), cache.Keep(2, "unwanted"), Write("notes", "");
  // Makes entries and notes alike 40 days old.
  for (auto& file : std::filesystem::directory_iterator(root))
    std::filesystem::last_write_time(file, file.last_write_time() - std::chrono::days(40));
  // Finding an entry counts as using it, which saves it from ForgetUnused. Without this line both
  // entries would be equally old.
  cache.Find(1);
  cache.ForgetUnused();
  EXPECT_EQ(cache.Find(1), "wanted");
  EXPECT_EQ(cache.Find(2), "");
  // Just as old as the forgotten entry, but not one of the cache's own files, so it is left alone.
  EXPECT_TRUE(std::filesystem::exists(root / "notes"));
}

TEST_F(BakingTest, BrokenPicturesNameTheirLine) {
  struct {
    const char *shapes, *text;
    int line;
  } cases[] = {
      {"\n<text>Hi</text>", "<text> is not for pictures", 2},
      {"\n\n<image href=\"cat.png\"/>", "<image> is not for pictures", 3},
      {"<linearGradient/>", "<linearGradient> is not for pictures", 1},
      {"\n<use href=\"other.svg#a\"/>", "cannot read href", 2},
      {"\n<path fill=\"url(other.svg#a)\" d=\"M0 0\"/>", "cannot read fill", 2},
      {"<g>\n<circle r=\"9\" stroke=\"#F80\"/></g>", "cannot read stroke=\"#F80\": colours are written #RRGGBB", 2},
      {"\n<use href=\"#a\"/>", "nothing here has the id a", 2},
      {"\n<path\n d=\"M-20 -60H20V-20 7H-20Q3Z\"/>", "cannot read d", 3},
      {"\n<path fil=\"#FFFFFF\" d=\"M0 0\"/>", "pictures do without fil", 2},
      {"\n<circle r=\"big\"/>", "cannot read r", 2},
      {"\n<g><path d=\"M-20 -60H20V-20Z\"/>\n", "Premature end", 3},
      {"\n<path d=\"M0 0H9", "closes", 2},
      {"\n<circle r=\"90\"/>", "it needs \"-92 -92 184 184\"", 1},
      {"", "nothing is drawn", 1},
  };
  Draw("good", "-50 -100 100 104\"", square);
  Bake();
  // Drawing bad again replaces the one before, so the list holds good at 0 and the current case at
  // 1.
  for (auto& [shapes, text, line] : cases) {
    SCOPED_TRACE(shapes);
    Draw("bad", "-50 -100 100 104\"", shapes);
    auto errors = BakePictures(baked, pictures);
    ASSERT_EQ(errors.size(), 1u);
    EXPECT_EQ(errors[0].file, pictures[1].file);
    EXPECT_EQ(errors[0].line, line) << errors[0].text;
    EXPECT_NE(errors[0].text.find(text), std::string::npos) << errors[0].text;
    // The faulty bake leaves the index of the first bake as it was, with good alone in it.
    EXPECT_EQ(ReadPictures(baked).size(), 1u);
  }
}

// The ring is 60 by 50 pixels, which makes 3000 with its hole filled. The bar beside it is 20 by
// 30, which makes 600. The small island inside the hole gets no outline, so two are left.
TEST(Outline, FollowsIslandsAndFillsHoles) {
  auto outlines = TraceOutlines(Image({"######....",  //
                                       "#....#..##",  //
                                       "#.##.#..##",  //
                                       "#....#..##",  //
                                       "######...."}),
                                1);
  ASSERT_EQ(outlines.size(), 2u);
  for (auto& outline : outlines) {
    float area = 0;
    // Half the cross products of neighbouring corners add up to the area. It is positive only if
    // the corners run counterclockwise, so the direction is checked too.
    for (size_t i = 0; i < outline.size(); ++i) area += Cross(outline[i], outline[(i + 1) % outline.size()]) / 2;
    EXPECT_NEAR(area, &outline == &outlines[0] ? 3000 : 600, 80);
  }
}

TEST(Outline, WrapCoversAllThatIsSeenAndNoMoreThanItsBox) {
  // A ladder that leans to the right.
  BakedPage image{120, 90, std::vector<Color32>(120 * 90, Color32(0, 0, 0, 0))};
  for (int y = 0; y < 90; ++y) {
    // Each row begins one pixel further right and is 30 wide, with five of nine columns filled.
    // The top row ends at 118, just inside the width of 120.
    for (int x = y; x < y + 30; ++x) image.pixels[y * 120 + x] = x % 9 < 5 ? Color32(9, 9, 9) : Color32(0, 0, 0, 0);
  }
  auto wrap = WrapPicture(image, 0.5f);
  EXPECT_LE(wrap.size(), 8u);
  float area = 0;
  for (size_t i = 0; i < wrap.size(); ++i) {
    Vector2 from = wrap[i], side = wrap[(i + 1) % wrap.size()] - from;
    area += Cross(from, from + side) / 2;
    for (int y = 0; y < 90; ++y) {
      for (int x = 0; x < 120; ++x) {
        if (image.pixels[y * 120 + x].a > 0)
          ASSERT_GT(Cross(side, Vector2(x + 0.5f, y + 0.5f) - from), 0) << x << " " << y;
      }
    }
  }
  // The leaning band takes up about 30 * 90 = 2700, so a wrap that follows it stays below half of
  // the box, 5400. A plain box around it would not.
  EXPECT_LT(area, 120 * 90 / 2);
}

TEST(Packing, BoxesLieApartOnFewPages) {
  std::vector<PackedBox> boxes;
  // Widths from 5 to 94 and heights from 5 to 124, mixed but the same in each run.
  for (int i = 0; i < 500; ++i) boxes.push_back({5 + i * 37 % 90, 5 + i * 61 % 120});
  auto pages = Pack(boxes, 512);
  std::vector<std::vector<bool>> taken(pages.size(), std::vector<bool>(512 * 512));
  size_t area = 0;
  for (auto& box : boxes) {
    area += box.width * box.height;
    ASSERT_LE(box.x + box.width, pages[box.page].width);
    ASSERT_LE(box.y + box.height, pages[box.page].height);
    for (int y = box.y; y < box.y + box.height; ++y) {
      for (int x = box.x; x < box.x + box.width; ++x) {
        // Marks each pixel of a box as taken, so two boxes that overlap by a single pixel fail
        // here.
        ASSERT_FALSE(taken[box.page][y * 512 + x]);
        taken[box.page][y * 512 + x] = true;
      }
    }
  }
  // Allows as many pages as the boxes would need at 85 percent filling, and one more for the rest.
  EXPECT_LE(pages.size(), area / (512 * 512 * 0.85) + 1);
}

TEST_F(BakingTest, SoundsComeFromRecipes) {
  std::vector<BakingError> errors;
  auto sources = ReadSounds(
      Write(
          "hands.sounds",
          "# Taps\ntap  .1 pl E5 fade .004 .1 .06 gain -n -14\n\nlow .5 sin 880 fade l .003 .5 .48 gain -n -14 # hum"),
      "sounds/hands", errors);
  // The comment line, the blank line and the words behind # make no sound of their own.
  ASSERT_EQ(sources.size(), 2u);
  EXPECT_EQ(sources[1].path, "sounds/hands/low");
  EXPECT_TRUE(BakeSounds(baked, sources).empty());
  for (auto [name, seconds] : {std::pair{"tap", 0.1}, {"low", 0.5}}) {
    std::ifstream file(baked + "/sounds/hands/" + name + ".ogg", std::ios::binary);
    auto sound = SoundFile::Open({std::istreambuf_iterator<char>(file), {}});
    ASSERT_TRUE(sound) << name;
    EXPECT_NEAR(sound->Format().Seconds(), seconds, 0.001);
  }

  auto written = std::filesystem::last_write_time(baked + "/sounds/hands/tap.ogg");
  // Without low in the list its file has to go, while tap is unchanged and must not be written
  // again.
  sources.pop_back();
  EXPECT_TRUE(BakeSounds(baked, sources).empty());
  // A recipe that fails leaves the file from the earlier bake in place.
  EXPECT_EQ(BakeSounds(baked, {{"hands.sounds", 2, "sounds/hands/tap", ".1 pl E5 gain -n -50"}}).size(), 1u);
  EXPECT_EQ(std::filesystem::last_write_time(baked + "/sounds/hands/tap.ogg"), written);
  EXPECT_FALSE(std::filesystem::exists(baked + "/sounds/hands/low.ogg"));
}

// Or else it would click where it begins anew.
TEST_F(BakingTest, ALoopBeginsAsItGoesOn) {
  // At 44100 samples a second a tone of 441 takes 100 samples a wave. 22000 is a whole number of
  // waves, so the first samples should look like those from 22000 on.
  EXPECT_TRUE(BakeSounds(baked, {{"hums.sounds", 1, "hum", "1 saw 441 0 75 gain -n -30"}}).empty());
  std::ifstream file(baked + "/hum.ogg", std::ios::binary);
  auto samples = SoundFile::Open({std::istreambuf_iterator<char>(file), {}}).value().Samples();
  ASSERT_EQ(samples.size(), 44100u);
  // The loudest sample within one whole wave, as the measure for how far the beginning may differ.
  const float peak = *std::max_element(samples.begin() + 22000, samples.begin() + 22100);
  for (size_t i = 0; i < 30; ++i) EXPECT_NEAR(samples[i], samples[22000 + i], peak * 0.35f) << i;
}

TEST_F(BakingTest, BrokenSoundsNameTheirLine) {
  // The file really exists, so its name is refused for standing in a recipe and not for leading
  // nowhere.
  std::string secret = Write("secret", "");
  for (auto [recipe, text] : {std::pair<std::string, std::string>{"", "begins with its length"},
                              {"pl E5", "begins with its length"},
                              {".1 pl E5 noiseprof " + secret, "\"noiseprof\" is no part"},
                              {".1 pl E5 gain " + secret, "is no part"},
                              {".1 pl E5 lowpass", "lowpass"},
                              {".1 pl E5 fade nine", "\"nine\" is no part"},
                              {".1 sin 880 fade l .003 .1 .09 gain -n -40", "sounds/bad is too quiet"}}) {
    SCOPED_TRACE(recipe);
    auto errors = BakeSounds(baked, {{"hands.sounds", 7, "sounds/bad", recipe}});
    ASSERT_EQ(errors.size(), 1u);
    // The line given with the source comes back in the error, whatever the recipe holds.
    EXPECT_EQ(errors[0].line, 7);
    EXPECT_NE(errors[0].text.find(text), std::string::npos) << errors[0].text;
  }
}

}
