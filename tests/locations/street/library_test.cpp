/*
 * Tests the library's books, armchair, card holder, computer, globe and card reader. SetUp goes to
 * the room; after a restart the tests go back there before they touch anything. Some states have
 * to last over a restart (the vision of a magic book, a computer that is on), others have to be
 * gone (a book halfway through its hop, a lamp of the reader).
 */
#include <set>

#include "core/toys/draggable.h"
#include "engine/drawing/sprite_renderer.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

class StreetLibrary : public PlayedApp {
 protected:
  StreetLibrary() : PlayedApp("street") {}
  void SetUp() override { Go("Library"); }
  // Adds up three answers of 0 or 1; 0 means the computer is off, and more than 1 would mean two
  // screens on top of each other.
  static int ScreensShown() { return Shows("Monitor/Duck") + Shows("Monitor/Star") + Shows("Monitor/Towers"); }
};

TEST_F(StreetLibrary, BooksComeBackToTheirPlacesAlsoWhenTheGameIsLeft) {
  const char* const books[] = {"Sign/Books/Book1", "Row/Book4"};
  std::vector<float> places;
  for (auto* book : books) places.push_back(Position(book).y);
  Tap("Sign");
  Tap("Row");  // in its middle
  Wait(0.2f);
  // They have to be caught out of place here, or the checks after the restart would prove nothing.
  for (size_t i = 0; i < 2; ++i) EXPECT_GT(std::abs(Position(books[i]).y - places[i]), 0.1f) << books[i];
  Restart();
  // Looked at right after the restart, with no wait in which the books could still travel home.
  for (size_t i = 0; i < 2; ++i) EXPECT_NEAR(Position(books[i]).y, places[i], 0.01f) << books[i];
  Go("Library");
  Tap("Sign");
  Tap("Row");
  Wait(3);
  for (size_t i = 0; i < 2; ++i) EXPECT_NEAR(Position(books[i]).y, places[i], 0.01f) << books[i];
}

TEST_F(StreetLibrary, WhoReadsAMagicBookInTheArmchairSeesWhatItIsAbout) {
  // The book alone doesn't do it; she has to sit in the armchair as well.
  Carry("magicbook2", "CH_StreetLibrarian");
  EXPECT_FALSE(Shows("Witch"));
  Carry("CH_StreetLibrarian", "Armchair/Seat");
  Wait(1);
  EXPECT_TRUE(Shows("Witch"));
  Restart();
  Go("Library");
  EXPECT_TRUE(Shows("Witch"));
  Carry("CH_StreetLibrarian", At(0, 0.6f));
  EXPECT_FALSE(Shows("Witch"));
}

TEST_F(StreetLibrary, OnlyCardsStayInTheirHolder) {
  Put("toys/ball", At(0, 0.6f), "Beachball");
  Carry("Beachball", Position("CardHolder") + Vector2(0, 0.4f));
  Wait(1);
  EXPECT_FALSE(IsIn("Beachball", "CardHolder"));
  Carry("Beachball", At(3, 0.6f));
  Carry("Library card 1", "CardHolder");
  Wait(1);
  EXPECT_TRUE(IsIn("Library card 1", "CardHolder"));
  // A card has a sprite of its own for the holder, which has to go when the card is taken out.
  EXPECT_TRUE(Shows("Library card 1/Sprites/Held"));
  Carry("Library card 1", At(0, 0.6f));
  EXPECT_FALSE(Shows("Library card 1/Sprites/Held"));
}

TEST_F(StreetLibrary, TheComputerShowsOneScreenAtATime) {
  EXPECT_EQ(ScreensShown(), 0);
  // The keyboard does nothing until the monitor is switched on.
  Tap("Keyboard");
  EXPECT_EQ(ScreensShown(), 0);
  Tap("Monitor");
  for (int start = 0; start < 3; ++start) {
    // One tap more than there are screens, so the choice has to go round past the last one.
    for (int taps = 0; taps < 4; ++taps) Tap("Keyboard");
    EXPECT_EQ(ScreensShown(), 1);
    Restart();
    Go("Library");
  }
  Tap("Monitor");
  EXPECT_EQ(ScreensShown(), 0);
}

TEST_F(StreetLibrary, TheGlobeTurnsUntilItIsTappedAgain) {
  auto frame = [] { return Get<SpriteRenderer>("Globe").sprite->name; };
  Tap("Globe");
  std::set<std::string> frames;
  // Twelve looks, 0.14 seconds apart, cover about 1.7 seconds, enough to meet all six frames; the
  // set drops those seen twice.
  for (int i = 0; i < 12; ++i) {
    frames.insert(frame());
    Wait(0.14f);
  }
  EXPECT_EQ(frames.size(), 6u);
  Tap("Globe");
  std::string last = frame();
  Wait(0.5f);
  EXPECT_EQ(frame(), last);
}

TEST_F(StreetLibrary, TheReaderKnowsCards) {
  auto isLit = [](const char* lamp) { return Get<SpriteRenderer>(lamp).IsEnabled(); };
  Keep("Library card 1", "CardReader");
  EXPECT_TRUE(isLit("CardReader/Green"));
  EXPECT_FALSE(isLit("CardReader/Red"));
  // The green lamp goes out by itself, though the card is still held there.
  Wait(1.1f);
  EXPECT_FALSE(isLit("CardReader/Green"));
  LetGo();
  Keep("magicbook1", "CardReader");
  EXPECT_FALSE(isLit("CardReader/Green"));
  EXPECT_TRUE(isLit("CardReader/Red"));
  // The book is still held and the red lamp lit when the restart comes.
  Restart();
  EXPECT_FALSE(isLit("CardReader/Red"));
}

}
