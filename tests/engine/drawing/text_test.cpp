/*
 * Takes text the whole way through the engine: a little content is written to a folder of the
 * test's own and baked, the resources are opened, and labels in a scene are measured or drawn to
 * the screen. Other tests call the markup reader, the letter reader or the layout directly. Log
 * messages above Info gather in one static string, which shows whether something was reported
 * once, or not at all. Log observer, language and current scene outlive a test, so the fixture
 * puts them back.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/content/resources.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/draw.h"
#include "engine/drawing/font_face.h"
#include "engine/drawing/screen.h"
#include "engine/drawing/text_letters.h"
#include "engine/drawing/text_markup.h"
#include "engine/drawing/world_text.h"
#include "engine/objects/scene.h"
#include "tools/bake/content.h"

namespace Tillory::Test {

// Static because the log observer captures nothing and can reach only what is static. The fixture
// empties it before each test.
static std::string textWarnings;

// A game of one font, cut to what its few texts say. The camera shows 8 by 4 units at 40 pixels each.
class TextTest : public testing::Test {
 protected:
  TextTest() {
    Write("apps/den/den.app", "package tillory.den\nscene Main\n    - Den den\n");
    Write("apps/den/den.room", "- Sign\n    WorldText text=\"人形の家。「骨」 다람쥐\"\n");
    // The raw string leaves the escape for the JSON reader, which makes it 鰐. No other content has
    // that letter, so a label that shows it without a warning proves that language files count
    // when fonts are cut.
    Write("languages/german.json", R"({"languageName": "German", "entrys": [{"key": "a", "data": "\u9c10"}]})");
    Write("fonts/round.asset", "Font faces=[Andika-Regular.ttf NotoSansCJK-Regular.ttc]\n");
    auto errors = BakeContent(folder + "/baked", {folder + "/content"});
    // The message is built only if the expectation fails, so errors[0] is not read from an empty
    // list.
    EXPECT_TRUE(errors.empty()) << errors[0].text;
    EXPECT_TRUE(Resources::Open(folder + "/baked"));
    textWarnings.clear();
    ObserveLog([](LogLevel level, std::string_view text) {
      if (level != LogLevel::Info) textWarnings += std::string(text) + "\n";
    });
    Scene::SetCurrent(&scene);
    Screen::SetSize(320, 160, 160);
    camera = SceneObject::Create("Camera").AddComponent<Camera>();
    camera->size = 2;
    camera->transform.SetPosition({0, 0, -10});
  }
  // The body runs before the members are destroyed, so the former scene is current again while
  // this one still lives.
  ~TextTest() override {
    ObserveLog(nullptr);
    SetTextLanguage("en");
    Scene::SetCurrent(before);
    std::filesystem::remove_all(folder);
  }

  void Write(const std::string& path, std::string_view text) {
    std::filesystem::path file = folder + "/content/" + path;
    std::filesystem::create_directories(file.parent_path());
    std::ofstream(file, std::ios::binary) << text;
  }
  static WorldText& Label(std::string text) {
    auto& label = SceneObject::Create("Label").AddComponent<WorldText>();
    label.text = std::move(text);
    label.fontSize = 10;
    return label;
  }
  // How many glyphs stand in each line.
  static std::vector<int> Lines(const TextLayout& layout) {
    std::vector<int> lines;
    // Lines relies on no text beginning at y = 1: the first glyph then differs from this and opens
    // the first line. A layout without glyphs gives no lines.
    float last = 1;
    for (auto& glyph : layout.glyphs) {
      if (glyph.origin.y != std::exchange(last, glyph.origin.y)) lines.push_back(0);
      ++lines.back();
    }
    return lines;
  }
  // How many pixels of the screen show some of a colour and nothing else.
  static int Count(const Color& color) {
    auto pixels = Screen::Read();
    return static_cast<int>(std::count_if(pixels.begin(), pixels.end(), [&](Color32 pixel) {
      // Of the colour asked for, only which channels are above zero matters, not how bright they
      // are or its alpha. A pixel of (200, 0, 0) counts as red, one of (50, 0, 0) at a letter's
      // rim as black.
      return (pixel.r > 60) == (color.r > 0) && (pixel.g > 60) == (color.g > 0) && (pixel.b > 60) == (color.b > 0);
    }));
  }

  // Fonts are remembered by their file.
  std::string folder =
      testing::TempDir() + "tillory-text-" + testing::UnitTest::GetInstance()->current_test_info()->name();
  // Members are set before the constructor's body makes the new scene current, so this is the
  // scene from outside the test.
  Scene* before = &Scene::Current();
  Scene scene{"Text"};
  Ref<Camera> camera;
};

TEST_F(TextTest, SavesHoldTheseSettingsInThisOrder) {
  std::string names;
  for (auto& field : ClassInfo::Of<WorldText>().fields) names += Text(field.name, " ");
  EXPECT_EQ(names,
            "text font fontSize fontStyle offsetZ alignment anchor characterSize lineSpacing tabSize richText color ");
}

TEST_F(TextTest, ReadsMarkupAndLeavesTheRest) {
  // Tags may close out of order: after </b> the d is still italic. Sizes nest, so c goes back to
  // 20 once the 5 is closed. What is no valid tag stays as text, and where the styles are nullptr
  // only the letters are compared.
  for (auto [text, letters, styles] : std::initializer_list<std::tuple<const char*, std::u32string_view, const char*>>{
           {"a<b>b<i>c</b>d</i>e", U"abcde", "- b bi i -"},
           {"<size=20>a<size=5>b</size>c</size>d", U"abcd", "20 5 20 -"},
           {"<color=red>a</color><color=#00ff0080>b</color>", U"ab", "#255,0,0,255 #0,255,0,128"},
           {"</b>a", U"</b>a", "- - - - -"},
           {"<u>a", U"<u>a", "- - - -"},
           {"<color=nocolor>", U"<color=nocolor>", nullptr},
           {"<color=#12345>", U"<color=#12345>", nullptr},
           {"<size=0>", U"<size=0>", nullptr},
           {"<size=99999>", U"<size=99999>", nullptr},
           {"<size=-3>", U"<size=-3>", nullptr},
           {"1 < 2 <b", U"1 < 2 <b", nullptr},
           {"a\r\nb", U"a\nb", nullptr}}) {
    SCOPED_TRACE(text);
    StyledText read = ReadMarkup(text, {.fontSize = 10});
    EXPECT_TRUE(read.letters == letters);
    std::string seen;
    for (size_t i = 0; i < read.letters.size(); ++i) {
      const LetterStyle& style = read.Style(i);
      Color32 color = style.color;
      std::string one = Text(style.isBold ? "b" : "", style.isItalic ? "i" : "");
      if (style.size != 10) one += Text(style.size);
      if (style.hasColor) one += Text("#", int{color.r}, ",", int{color.g}, ",", int{color.b}, ",", int{color.a});
      seen += (i ? " " : "") + (one.empty() ? "-" : one);
    }
    if (styles) EXPECT_EQ(seen, styles);
  }
  EXPECT_TRUE(ReadMarkup("<b>a</b>", {.hasMarkup = false}).letters == U"<b>a</b>");
}

TEST_F(TextTest, BrokenBytesReadAsBrokenLetters) {
  // Each byte that fits no valid letter gives one U+FFFD of its own, so the cut-off E4 BA gives
  // two. The last case would be U+110000, just beyond the last code point.
  for (auto [text, letters] : std::initializer_list<std::pair<std::string_view, std::u32string_view>>{
           {"aä€𠀀", U"aä€𠀀"},
           {"\xFFz", U"\uFFFDz"},
           {"a\xC3", U"a\uFFFD"},
           {"\xE4\xBAz", U"\uFFFD\uFFFDz"},
           {"\xC0\xAF", U"\uFFFD\uFFFD"},            // "/" in two bytes
           {"\xED\xA0\x80", U"\uFFFD\uFFFD\uFFFD"},  // half a pair
           {"\xF4\x90\x80\x80", U"\uFFFD\uFFFD\uFFFD\uFFFD"}}) {
    std::u32string read;
    // TakeLetter shortens rest by what it has read. It must take at least one byte, even a broken
    // one, or this loop would not end.
    for (std::string_view rest = text; !rest.empty();) read += TakeLetter(rest);
    EXPECT_TRUE(read == letters) << text;
  }
  Label("\xFF\xFF").Bounds();
  EXPECT_EQ(textWarnings, "");
}

TEST_F(TextTest, BreaksLinesWhereTheLanguageAllows) {
  Font& font = *Font::Default();
  // Widths are measured from a sample laid out without a limit, so the cases need no numbers from
  // the font. The 0.1 keeps rounding from breaking a line that just fits.
  auto widthOf = [&](const char* text) { return LayOutText(font, text, {.fontSize = 10}).size.x + 0.1f; };
  // Blanks give no glyph, so "one two" counts 6. A word that does not fit moves down whole, as
  // marmalade does; only one wider than the line is cut, so nine m at a width of four give 4, 4
  // and 1. In "人形の家。" four characters would fit, but 家 goes down with the full stop.
  for (auto [text, widest, lines] : std::initializer_list<std::tuple<const char*, const char*, std::vector<int>>>{
           {"one two three", "one two", {6, 5}},
           {"one   two", "two", {3, 3}},  // the spaces hang over
           {"one\ntwo three", "two three", {3, 8}},
           {"over-all", "over-", {5, 3}},
           {"mmmmmmmmm", "mmmm", {4, 4, 1}},
           {"a marmalade", "marmalade", {1, 9}},
           {"人形の家人形", "人形の家", {4, 2}},
           {"人形の家。", "人形の家", {3, 2}},    // "。" never begins a line
           {"人形の「家」", "人形の「", {3, 3}},  // "「" never ends one
           {"다람쥐 다람쥐", "다람쥐 다람", {3, 3}},
           {"", "a", {}}}) {
    SCOPED_TRACE(text);
    TextLayout layout = LayOutText(font, text, {.fontSize = 10}, widthOf(widest));
    EXPECT_EQ(Lines(layout), lines);
    EXPECT_LE(layout.size.x, widthOf(widest));
  }
}

TEST_F(TextTest, StandsWhereItsAnchorSays) {
  WorldText& label = Label("wide line\n-");
  Bounds upperLeft = label.Bounds();
  EXPECT_NEAR(upperLeft.size.y, 2.4f, 1e-3f);  // two lines of 1.2 units
  EXPECT_NEAR(upperLeft.Min().x, 0, 1e-3f);
  EXPECT_NEAR(upperLeft.Max().y, 0, 1e-3f);
  label.anchor = TextAnchor::MiddleCenter;
  EXPECT_NEAR(label.Bounds().center.x, 0, 1e-3f);
  EXPECT_NEAR(label.Bounds().center.y, 0, 1e-3f);
  label.anchor = TextAnchor::LowerRight;
  EXPECT_NEAR(label.Bounds().Max().x, 0, 1e-3f);
  EXPECT_NEAR(label.Bounds().Min().y, 0, 1e-3f);
  label.characterSize = 2;
  EXPECT_NEAR(label.Bounds().size.y, 4.8f, 1e-3f);
  label.characterSize = 1;
  label.lineSpacing = 2;
  // Only the step between the lines doubles, not the height of the first: 1.2 + 2 * 1.2 = 3.6.
  EXPECT_NEAR(label.Bounds().size.y, 3.6f, 1e-3f);
  // Bounds follow the axes of the world, so after a quarter turn the height lies along x.
  label.transform.SetAngle(90);
  EXPECT_NEAR(label.Bounds().size.x, 3.6f, 1e-3f);

  Font& font = *Font::Default();
  auto lastX = [&](TextAlignment alignment) {
    // The last glyph is the dash on the short line, which shifts within the width that the longer
    // line sets.
    return LayOutText(font, "wide line\n-", {.fontSize = 10, .alignment = alignment}).glyphs.back().origin.x;
  };
  float left = lastX(TextAlignment::Left), right = lastX(TextAlignment::Right);
  EXPECT_GT(right, left + 10);
  EXPECT_NEAR(lastX(TextAlignment::Center), (left + right) / 2, 1e-3f);
}

TEST_F(TextTest, TabsLeadToTheSameColumns) {
  Font& font = *Font::Default();
  auto columnOf = [&](const char* text) { return LayOutText(font, text, {.tabSize = 10}).glyphs.back().origin.x; };
  EXPECT_NEAR(columnOf("a\tb"), columnOf("iii\tb"), 1e-3f);
  // A lone b stands at the start of the line, so this compares the step to the first tab column
  // with the step from there to the second.
  EXPECT_NEAR(columnOf("a\tb\tb") - columnOf("a\tb"), columnOf("a\tb") - columnOf("b"), 1e-3f);
}

TEST_F(TextTest, ShowsTheColoursOfTheFrame) {
  WorldText& label = Label("HHH");
  label.anchor = TextAnchor::MiddleCenter;
  label.color = {1, 0, 0};
  DrawFrame();
  int red = Count({1, 0, 0});
  EXPECT_GT(red, 300);
  EXPECT_EQ(Count({0, 1, 0}), 0);
  label.text = "HHH<color=lime>HHH</color>";
  DrawFrame();
  EXPECT_NEAR(Count({1, 0, 0}), red, red / 5);
  EXPECT_NEAR(Count({0, 1, 0}), red, red / 5);
  // The label's alpha also governs letters that markup has coloured: at 0 the lime ones vanish
  // too, and all 51200 pixels are dark.
  label.color.a = 0;
  DrawFrame();
  EXPECT_EQ(Count({0, 0, 0}), 320 * 160);
  // Many sizes need more room than there is; it is used again.
  label.color.a = 1;
  // 40 sizes of 52 letters make 2080 different pictures of glyphs.
  for (int size = 8; size < 48; ++size) {
    label.fontSize = size;
    label.text = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz";
    DrawFrame();
    Screen::Read(0, 0, 1, 1);
  }
  label.fontSize = 10;
  label.text = "HHH";
  DrawFrame();
  // Letters that had to give up their room must come back as they were, hence the narrow
  // tolerance.
  EXPECT_NEAR(Count({1, 0, 0}), red, 2);
}

TEST_F(TextTest, ChineseCharactersFollowTheLanguage) {
  Font& font = *Font::Default();
  // Japanese and Simplified Chinese write 骨 differently under one code point. The set has two
  // entries only if the language chose different glyphs.
  std::set<uint32_t> glyphs;
  for (const char* language : {"ja", "zh-Hans"}) {
    SetTextLanguage(language);
    glyphs.insert(LayOutText(font, "骨", {}).glyphs[0].glyph);
  }
  EXPECT_EQ(glyphs.size(), 2u);
}

TEST_F(TextTest, FontsHoldWhatTheGameSays) {
  // The full CJK collection takes many megabytes, so files this small show that unused letters
  // were cut away.
  for (auto& file : std::filesystem::directory_iterator(folder + "/baked/fonts")) EXPECT_LT(file.file_size(), 100'000u);
  Label("Größe, Ёж, 人形の家 다람쥐 鰐").Bounds();
  EXPECT_EQ(textWarnings, "");
  // The content never mentions 鼠, so the baked font lacks it. It occurs three times in the two
  // texts here but is reported once.
  WorldText& label = Label("鼠 鼠");
  EXPECT_GT(label.Bounds().size.x, 1);  // boxes
  label.text = "鼠!";
  label.Bounds();
  EXPECT_EQ(textWarnings, "The font round has no character U+9F20\n");
}

TEST_F(TextTest, DamagedFontsAreRefusedAndTheGamePlaysOn) {
  std::string path = folder + "/baked/fonts/Andika-Regular.ttf";
  std::fstream file(path, std::ios::binary | std::ios::in | std::ios::out);
  file.seekp(20'000);
  // One flipped bit leaves the file's length as it was, so the damage shows only in its bytes. It
  // is done before the first text is drawn.
  char byte = static_cast<char>(file.peek() ^ 1);
  file.write(&byte, 1);
  file.close();
  std::filesystem::remove(folder + "/baked/fonts/NotoSansCJK-Regular.ttc");
  WorldText& label = Label("HHH");
  for (int i = 0; i < 3; ++i) {
    // A new text each time calls for a new layout, so a message repeated at each attempt would
    // bring the count above 3.
    label.text += "H";
    DrawFrame();
    EXPECT_EQ(Count({1, 1, 1}), 0);
  }
  EXPECT_EQ(std::count(textWarnings.begin(), textWarnings.end(), '\n'), 3) << textWarnings;  // two files, one font
}

TEST_F(TextTest, AFontThatIsNotInstalledStopsTheBuild) {
  Write("fonts/other.asset", "# Not there.\nFont faces=[Nowhere.ttf]\n");
  auto errors = BakeContent(folder + "/baked", {folder + "/content"});
  // The font from the fixture is still valid, so the new asset alone is at fault. ASSERT ends the
  // test if the list is empty, as errors[0] is read next.
  ASSERT_EQ(errors.size(), 1u);
  EXPECT_EQ(errors[0].text, "no font file Nowhere.ttf is installed");
  EXPECT_TRUE(errors[0].file.ends_with("fonts/other.asset"));
}

}
