/*
 * Plays the dye pot in the fixture's app, then holds the project's Markdown pages against the
 * checkout they lie in. Both page tests get a whole file as one string from ReadText and walk it
 * by position. A file that can't be opened reads as empty text, so a wrong path in an example
 * shows up as a failed comparison.
 */
#include <gtest/gtest.h>

#include <fstream>
#include <sstream>
#include <vector>

#include "engine/drawing/sprite_renderer.h"
#include "tests/fixtures/checkout.h"
#include "tests/fixtures/played_app.h"
#include "tests/props/dye_pot.h"

namespace Tillory::Test {

TEST_F(Showroom, ADuckComesOutOfThePotColouredAlsoAfterARestart) {
  Go("Workshop");
  Carry("Duck", "DyePot");
  Wait(1);
  Restart();  // all that is saved is new now: ask by name
  Wait(3);
  EXPECT_EQ(Get<SpriteRenderer>("Duck").color, Get<Custom::TYCDyePot>("DyePot").color);
}

TEST_F(Showroom, APotThatIsNoSocketSaysWhyItColoursNothing) {
  Thing("Duck").AddComponent<Custom::TYCDyePot>();
  EXPECT_NE(Errors().find("its socket isn't set"), std::string::npos);
}

static std::string ReadText(const std::filesystem::path& path) {
  std::ostringstream text;
  text << std::ifstream(path).rdbuf();
  return text.str();
}

// A block that begins with a path is a piece of that file, so what the page shows is what is built and played here.
TEST(Pages, ExamplesAreRealFiles) {
  // The newline between them lets a fence on the second page's first line be found too, as the
  // search wants one before it.
  std::string page = ReadText(Checkout() / "src/README.md") + "\n" + ReadText(Checkout() / "content/README.md");
  int examples = 0;
  for (size_t begin = 0; (begin = page.find("\n```", begin)) != page.npos;) {
    size_t first = page.find('\n', begin + 1) + 1, end = page.find("\n```", first);
    ASSERT_NE(end, page.npos) << "a block without an end";
    std::istringstream heading(page.substr(first, page.find('\n', first) - first));
    std::string mark, path;
    heading >> mark >> path;
    if (path.starts_with("tests/")) {
      // The heading line only names the file, so the comparison starts on the line after it.
      size_t code = page.find('\n', first) + 1;
      EXPECT_NE(ReadText(Checkout() / path).find(page.substr(code, end - code)), std::string::npos)
          << path << " says it in other words";
      ++examples;
    }
    // Steps over the closing fence, which would otherwise be taken for the next opening one.
    begin = end + 4;
  }
  // An exact count, so an example whose heading no longer starts with tests/ can't drop out
  // unnoticed.
  EXPECT_EQ(examples, 9);
}

// What a page links to is there.
TEST(Pages, LinksLeadSomewhere) {
  std::vector<std::filesystem::path> pages{Checkout() / "README.md"};
  for (auto folder : {"src", "content", "docs", "tests"}) {
    for (auto& entry : std::filesystem::recursive_directory_iterator(Checkout() / folder)) {
      if (entry.path().extension() == ".md") pages.push_back(entry.path());
    }
  }
  for (auto& path : pages) {
    std::string page = ReadText(path);
    for (size_t at = 0; (at = page.find("](", at)) != page.npos; at += 2) {
      // Cuts off the anchor: "](docs/a.md#part)" leaves "docs/a.md", and "](#part)" leaves nothing
      // and is skipped.
      std::string link = page.substr(at + 2, page.find_first_of("#)", at + 2) - at - 2);
      if (link.empty() || link.starts_with("http")) continue;
      EXPECT_TRUE(std::filesystem::exists(path.parent_path() / link)) << path << " links to " << link;
    }
  }
}

}
