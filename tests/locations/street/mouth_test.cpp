/*
 * Plays the dentist's mini game inside the giant mouth. The constructor enters it by way of the
 * practice, so every test begins with the game running. A finger takes a tool, rubs the tool's tip
 * on a tooth or a spot and lets go, after which the tool returns to its origin. The tests look at
 * the teeth, at the game's counters and at the height of the camera, which is 5 in the room.
 */
#include "locations/street/mouth.h"

#include "core/rooms/camera_manager.h"
#include "engine/drawing/camera.h"
#include "engine/input/touches.h"
#include "engine/interface/canvas.h"
#include "engine/physics/collider.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using namespace Custom::Street;
using Tooth = TYCStreetDentistMiniGameTooth;

class GiantMouth : public PlayedApp {
 protected:
  GiantMouth() : PlayedApp("street") { Play(); }

  void Play() {
    Go("Practice");
    Tap("GiantTooth");
    Wait(1.2f);
  }
  static TYCStreetDentistMiniGameManager& Game() { return Get<TYCStreetDentistMiniGameManager>("Mouth/Game"); }
  static std::vector<Ref<Tooth>> Teeth() { return Game().teethParent->object.GetComponentsBelow<Tooth>(true); }
  static float ViewHeight() { return Core::TYCameraManager::Instance()->CameraTransform().Position().y; }

  // ---- A finger that holds a tool

  static Vector2 Pixel(Vector2 place) { return Camera::Main()->WorldToScreen({place, 0}); }
  // The frame between press and move lets the tool notice the finger before it travels, and the
  // wait gives it time to catch up. Rub moves finger 0, so a tool meant for rubbing has to be
  // taken with that one.
  void Take(TYCStreetDentistMiniGameTool& tool, Vector2 place = At(0, 13.4f), int finger = 0) {
    Touches::Down(finger, Pixel(tool.WorldPosition()));
    WaitFrames(1);
    Touches::Move(finger, Pixel(place));
    Wait(0.6f);
  }
  void Drop(int finger = 0) {
    Touches::Up(finger);
    Wait(0.8f);
  }
  // Its tip, to and fro.
  void Rub(TYCStreetDentistMiniGameTool& tool, const Ref<Collider>& tip, Vector2 place, float seconds) {
    // Counts 30 frames to the second, so 0.6 seconds are 18 frames. The finger holds the tool and
    // not its tip, so the way the tip still has to go is added to the tool's own place. The target
    // swings 0.1 to either side from frame to frame, as the tip has to keep moving.
    for (int frame = 0; frame < std::lround(seconds * 30); ++frame) {
      Vector2 way = place + Vector2(frame % 2 ? 0.1f : -0.1f, 0) - Vector2(tip->transform.Position());
      Touches::Move(0, Pixel(tool.WorldPosition() + way));
      WaitFrames(1);
    }
  }
  void Brush(Tooth& tooth, float seconds) {
    Rub(*Game().toothBrush, Game().toothbrushTrigger, tooth.WorldPosition(), seconds);
  }
  void Pull(Tooth& tooth) { Rub(*Game().pliers, Game().pliersTrigger, tooth.WorldPosition(), 0.3f); }
  void DropInTray() {
    Wait(0.5f);  // it comes in
    Rub(*Game().pliers, Game().pliersTrigger, Game().tray->WorldPosition(), 0.3f);
  }
};

TEST_F(GiantMouth, WhoHelpsEveryToothHasWon) {
  auto& game = Game();
  auto count = [](auto isSo) { return std::ranges::count_if(Teeth(), isSo); };
  auto spots = [&](int child) {
    return count([&](auto& tooth) { return tooth->transform.Child(child).object.IsActiveSelf(); });
  };
  // The teeth are dealt by chance, so it deals again until each kind of trouble is there at least
  // once; otherwise a loop below could pass without doing anything.
  do game.RestartGame();
  while (!spots(0) || !spots(1) || !count([](auto& tooth) { return tooth->type == Tooth::Yellow; }) ||
         !count([](auto& tooth) { return tooth->type == Tooth::Dead; }));
  Wait(1.2f);
  Sounds();
  float start = Position(*game.toothMeter).y;

  Take(*game.toothBrush);
  for (auto& tooth : Teeth()) {
    if (tooth->type != Tooth::Yellow) continue;
    // A yellow tooth needs more than 0.6 and at most 1.2 seconds of brushing.
    Brush(*tooth, 0.6f);
    EXPECT_EQ(tooth->type, Tooth::Yellow);
    Brush(*tooth, 0.6f);
    EXPECT_EQ(tooth->type, Tooth::White);
  }
  Drop();
  Take(*game.cavityRemover);
  for (auto& spot : game.teethParent->object.GetComponentsBelow<TYCStreetDentistMiniGameCavity>())
    Rub(*game.cavityRemover, game.cavityRemoverTrigger, spot->WorldPosition(), 0.9f);
  Drop();
  Take(*game.holeRemover);
  for (auto& spot : game.teethParent->object.GetComponentsBelow<TYCStreetDentistMiniGameHole>())
    Rub(*game.holeRemover, game.holeRemoverTrigger, spot->WorldPosition(), 1.6f);
  Drop();
  EXPECT_EQ(spots(1), 0);
  Take(*game.pliers);
  for (auto& tooth : Teeth()) {
    if (tooth->type != Tooth::Dead) continue;
    // As long as a dead tooth is left the game may not count as won.
    EXPECT_LT(game.fixedTeeth, game.badTeeth);
    Pull(*tooth);
    EXPECT_TRUE(game.pliers->hasTooth);
    // The pliers hold one tooth at a time, so it has to go into the tray before the next is
    // pulled.
    DropInTray();
    EXPECT_FALSE(game.pliers->hasTooth);
    Wait(1.2f);
  }
  Drop();
  EXPECT_EQ(game.fixedTeeth, game.badTeeth);
  EXPECT_TRUE(Heard("all-well"));
  EXPECT_GT(Position(*game.toothMeter).y, start + 5);
  // The game closes by itself after the win.
  ASSERT_TRUE(WaitUntil([&] { return !game.IsPlaying(); }, 15));
  EXPECT_NEAR(ViewHeight(), 5, 0.01f);
  // A new game begins with its count and its meter back at the start.
  Play();
  EXPECT_EQ(game.fixedTeeth, 0);
  EXPECT_NEAR(Position(*game.toothMeter).y, start, 0.01f);
}

TEST_F(GiantMouth, HoweverItEndsTheRoomIsBackAndTheNextGameHasItsToolsInPlace) {
  for (const char* end : {"back key", "button", "pause", "restart", "other room"}) {
    SCOPED_TRACE(end);
    // Every way out is taken with the brush in hand and turned over, the state that is hardest to
    // tidy up. The finger is lifted only after the game has ended.
    Take(*Game().toothBrush, At(0, 18));
    EXPECT_LT(Game().toothBrush->Scale().y, 0) << "its bristles are up";
    // Comparing the char pointers themselves would compare addresses and not the words.
    std::string_view way = end;
    if (way == "back key") PressBack();
    if (way == "button") Tap("Buttons/Leave");
    if (way == "pause") Pause();
    if (way == "restart") Restart();
    if (way == "other room") Go("WaitingRoom");
    Touches::Up(0);
    Wait(1);
    EXPECT_FALSE(Game().IsPlaying() || Game().miniGameBody->IsActive());
    EXPECT_NEAR(ViewHeight(), 5, 0.01f);
    // Starts the game for the checks below and for the next round.
    Play();
    auto& brush = *Game().toothBrush;
    EXPECT_NEAR(Distance(brush.WorldPosition(), Vector2(brush.origin)), 0, 0.01f);
    EXPECT_NEAR(brush.Scale().y, 1, 0.01f);
  }
}

TEST_F(GiantMouth, AToolInTheHandGoesBackToItsPlaceWhenTheTeethAreDealtAnew) {
  auto& brush = *Game().toothBrush;
  Take(brush, At(0, 18));
  Tap("Buttons/Again");
  // The finger is still down and moves on after the new deal.
  Touches::Move(0, Pixel(At(1, 18)));
  Wait(0.5f);
  Drop();
  EXPECT_NEAR(Distance(brush.WorldPosition(), Vector2(brush.origin)), 0, 0.01f);
  EXPECT_NEAR(brush.Scale().y, 1, 0.01f);
}

TEST_F(GiantMouth, APulledToothGrowsAgainAndFullPliersPullNoOther) {
  auto& game = Game();
  auto &first = *Teeth()[1], &second = *Teeth()[3];
  // Both teeth are made dead by hand, so the test doesn't hang on how they were dealt.
  for (auto* tooth : {&first, &second}) tooth->SetCollider(true), tooth->ChangeType(Tooth::Dead);
  Take(*game.pliers);
  Pull(first);
  EXPECT_FALSE(first.spr->IsEnabled());
  // The pliers are still full, so the second tooth has to stay; after the tray it comes out.
  Pull(second);
  EXPECT_TRUE(second.spr->IsEnabled());
  DropInTray();
  Pull(second);
  EXPECT_FALSE(second.spr->IsEnabled());
  Drop();
  // A pulled tooth is back within 31 seconds, white and in full size.
  Wait(31);
  for (auto* tooth : {&first, &second}) {
    EXPECT_TRUE(tooth->spr->IsEnabled());
    EXPECT_EQ(tooth->type, Tooth::White);
    EXPECT_NEAR(tooth->Scale().x, 1, 0.01f);
  }
}

TEST_F(GiantMouth, ATouchedToothGigglesAndHops) {
  Sounds();
  Tap(Teeth()[2]);
  EXPECT_TRUE(Heard("giggle"));
  // Caught in the middle of the hop, when its height differs from 1.
  EXPECT_NE(Teeth()[2]->Scale().y, 1);
  Wait(1);
  EXPECT_NEAR(Teeth()[2]->Scale().y, 1, 0.001f);
}

TEST_F(GiantMouth, ASecondFingerOnAToolNeitherMovesItNorTakesItAway) {
  auto& brush = *Game().toothBrush;
  Take(brush, At(1, 14));
  // Still on the brush, but beside its middle, so following this finger would show in the brush's
  // place.
  Touches::Down(1, Pixel(brush.WorldPosition() + Vector2(0.4f, 0)));
  WaitFrames(2);
  Touches::Move(1, Pixel(At(-3, 18)));
  Wait(0.5f);
  EXPECT_NEAR(Distance(brush.WorldPosition(), At(1, 14)), 0, 0.05f);
  Touches::Up(1);
  Wait(0.8f);
  EXPECT_NEAR(Distance(brush.WorldPosition(), At(1, 14)), 0, 0.05f);
  Drop();
  EXPECT_NEAR(Distance(brush.WorldPosition(), Vector2(brush.origin)), 0, 0.05f);
}

}
