/*
 * Plays the wedding app's piano game as a child would, by tapping things and then reading the
 * score, the end screen and the sound. Open leads from the chapel into the game, NextTile picks
 * what to press, and the static readers look the game up afresh at each call, so they still work
 * after a restart. Much depends on the waits between steps, because a tap that comes too early is
 * expected to do nothing. The last test presses no tiles and follows the paper rolls in the
 * piano's slot instead.
 */
#include "core/rooms/camera_manager.h"
#include "core/rooms/full_view.h"
#include "core/rooms/room.h"
#include "core/touch/clickable.h"
#include "engine/physics/collider.h"
#include "engine/services/preferences.h"
#include "engine/sound/audio_source.h"
#include "locations/wedding/piano_game.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using Custom::TYCWeddingPianoMain;

class WeddingPiano : public PlayedApp {
 protected:
  WeddingPiano() : PlayedApp("wedding") {}

  static TYCWeddingPianoMain& Game() { return Get<TYCWeddingPianoMain>("PianoGame"); }
  static bool IsOpen() { return Thing("PianoGame").IsActive(); }
  static bool HasEnded() { return Game().endScreen->IsActive(); }
  static int Score() { return std::stoi(Game().scoreText->text); }
  static bool RoomIsSilent() { return Thing("Piano").GetComponentAbove<TYRoom>()->Mute(); }
  static Vector3 Camera() { return Core::TYCameraManager::Instance()->CameraTransform().Position(); }
  static int Best(const char* song) { return Preferences::GetInt(song); }

  // The lowest one that shows and can still be pressed.
  static Ref<Transform> NextTile() {
    // A tile counts while its collider is enabled and its height is from 0.2 to 9.5; of tiles at
    // 0.1, 3 and 6 the one at 3 is taken. Without such a tile the reference stays empty.
    Ref<Transform> next;
    for (auto& tile : Game().blackTiles) {
      const float height = tile->Position().y;
      if (!tile->GetComponent<BoxCollider>()->IsEnabled() || height < 0.2f || height > 9.5f) continue;
      if (!next || height < next->Position().y) next = tile;
    }
    return next;
  }
  void Open() {
    Go("Chapel");
    Tap("Keyboard");
    Wait(1);
    ASSERT_TRUE(IsOpen() && Core::FullView::IsAnyOn());
  }
};

TEST_F(WeddingPiano, AChildThatDrumsAsFastAsItCanPlaysEachSongToItsEnd) {
  Open();
  // A song is told by its final score, so twelve games have to end in exactly three different
  // scores.
  std::map<int, int> ends;  // how often each length
  for (int game = 0; game < 12; ++game) {
    SCOPED_TRACE(game);
    for (int press = 0; press < 18 && !HasEnded(); ++press) {
      auto tile = NextTile();
      ASSERT_TRUE(tile) << "out of tiles after " << press;
      Tap(*tile);
    }
    ASSERT_TRUE(HasEnded());
    ++ends[Score()];
    EXPECT_EQ(Game().currentScoreText->text, Game().scoreText->text);
    Tap("EndScreen/Again");  // still drumming
    EXPECT_TRUE(HasEnded());
    Wait(1.5f);
    EXPECT_TRUE(Heard("happy"));
    Sounds();
    Tap("EndScreen/Again");
    Wait(0.7f);
    EXPECT_FALSE(HasEnded());
    EXPECT_EQ(Score(), 0);
  }
  EXPECT_EQ(ends.size(), 3u);
  EXPECT_GE(Best("jingleBells"), 11);
  EXPECT_GE(Best("lullabyTtls"), 14);
  EXPECT_EQ(Best("weddingMarch"), 18);
}

TEST_F(WeddingPiano, OnlyAPressBesideTheTilesEndsAGame) {
  Open();
  Tap("BeforeTheFirstNote");  // nobody can lose yet
  Wait(1.2f);
  EXPECT_FALSE(HasEnded());
  for (float seconds : {0.f, 0.2f, 0.4f}) {
    SCOPED_TRACE(seconds);
    auto tile = NextTile();
    // Kept before the tap, so that the second press lands on the same spot even if the tile has
    // moved on. That press may score too, hence at least one more point and not exactly one.
    Vector2 place = tile->Position();
    const int before = Score();
    Tap(*tile);
    Wait(seconds);
    Core::TYCameraManager::Instance()->FindPressed(place).As<TYClickableObject>()->SimulatePointerDown(place);
    EXPECT_GE(Score(), before + 1);
    Wait(1.5f);
    EXPECT_FALSE(HasEnded()) << "it was tapped twice";
  }
  const int score = Score();
  auto cells = Thing("WrongTiles").GetComponentsBelow<TYClickableObject>();
  // A tile may lie over a cell and take the press, so the cell must be the one the camera finds
  // first at its own position.
  auto wrong = std::ranges::find_if(cells, [](auto& each) {
    return Core::TYCameraManager::Instance()->FindPressed(each->transform.Position()) == each;
  });
  ASSERT_NE(wrong, cells.end());
  Tap(*wrong);
  EXPECT_FALSE(HasEnded());
  Wait(1.1f);
  EXPECT_TRUE(HasEnded());
  EXPECT_EQ(Get<SpriteRenderer>(*wrong).color.a, 1);
  EXPECT_EQ(Score(), score);
  Wait(1.5f);
  Tap("EndScreen/Again");
  Wait(0.1f);
  EXPECT_EQ(Get<SpriteRenderer>(*wrong).color.a, 0);
}

TEST_F(WeddingPiano, AGameGoesOnAfterAPauseAndATitleButNotAfterAnotherRoom) {
  Go("Chapel");
  Go("Keyboard");
  const Vector3 before = Camera();
  Tap("Keyboard");
  Wait(1);
  Tap(*NextTile());
  EXPECT_TRUE(RoomIsSilent());
  for (bool pauses : {true, false}) {
    SCOPED_TRACE(pauses);
    if (pauses) {
      Pause();
    } else {
      Go("MainMenu");
      EXPECT_FALSE(Core::FullView::IsAnyOn());
      Go("Chapel");
    }
    Wait(0.5f);
    EXPECT_TRUE(IsOpen() && Core::FullView::IsAnyOn());
    EXPECT_NEAR(Camera().x, Thing("PianoGame").transform.Position().x, 0.01f);
    EXPECT_EQ(Score(), 1);
  }
  Tap("PianoGame/Leave");
  Wait(0.6f);
  EXPECT_FALSE(IsOpen() || RoomIsSilent() || Core::FullView::IsAnyOn());
  EXPECT_NEAR(Camera().y, before.y, 0.01f);

  const std::pair<const char*, std::function<void()>> ways[] = {
      {"back key", [&] { PressBack(); }}, {"another room", [&] { Go("Party"); }}, {"restart", [&] { Restart(); }}};
  for (auto& [name, leave] : ways) {
    SCOPED_TRACE(name);
    Open();
    leave();
    // Read right after leaving: a camera move that was still running would change x during the
    // next second.
    const float x = Camera().x;
    Wait(1);
    EXPECT_FLOAT_EQ(Camera().x, x);
    EXPECT_FALSE(Core::FullView::IsAnyOn());
    EXPECT_TRUE(CanTouch("HomeButton"));
    Go("Chapel");
    EXPECT_FALSE(IsOpen() || RoomIsSilent());
  }
}

TEST_F(WeddingPiano, ARollPlaysOnceAndTheRoomIsSilentUntilItIsTakenOut) {
  auto plays = [](const char* tune) { return IsSounding("Piano/Slot", tune); };
  Go("Chapel");
  Carry("ParadeRoll", "Piano/Slot");
  EXPECT_TRUE(plays("roll-parade") && RoomIsSilent() && Thing("Piano/Paper").IsActive());
  Carry("WaltzRoll", "Piano/Slot");  // the first one makes room
  EXPECT_FALSE(IsIn("ParadeRoll", "Piano/Slot"));
  EXPECT_TRUE(plays("roll-waltz") && !plays("roll-parade") && RoomIsSilent());
  Open();
  EXPECT_FALSE(plays("roll-waltz")) << "the child plays itself";
  Tap("PianoGame/Leave");
  Wait(0.6f);
  EXPECT_TRUE(plays("roll-waltz") && RoomIsSilent());
  Restart();
  Wait(0.5f);
  EXPECT_TRUE(plays("roll-waltz") && RoomIsSilent());
  // The tune and its paper run out by themselves, but the roll is still in the slot, and the room
  // stays silent until it is carried away.
  Wait(82);
  EXPECT_FALSE(plays("roll-waltz") || Thing("Piano/Paper").IsActive());
  EXPECT_TRUE(RoomIsSilent());
  Carry("WaltzRoll", At(-2, 0.6f));
  EXPECT_FALSE(RoomIsSilent());
}

}
