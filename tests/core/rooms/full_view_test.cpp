/*
 * Checks that a game which fills the view takes over camera, interface and music while it plays
 * and hands them back afterwards. The fixture puts a ball named "Kite" with such a game into the
 * living room; the tests note the camera's place or Surroundings(), call Play(), end the game one
 * way or another and compare. During a game without a tune of its own Surroundings() is empty.
 */
#include "core/drawer/bottom_menu.h"
#include "core/interface/user_interface.h"
#include "core/rooms/camera_manager.h"
#include "core/touch/clickable.h"
#include "engine/content/resources.h"
#include "engine/drawing/screen.h"
#include "engine/interface/canvas.h"
#include "engine/sound/audio_source.h"
#include "save/save_manager.h"
#include "save/sharing.h"
#include "tests/fixtures/played_app.h"
#include "tests/props/view_props.h"

namespace Tillory::Test {

class FilledView : public Home {
 protected:
  FilledView() { Go("LivingRoom"), Wait(1); }

  static SkyGame& Game() { return Get<SkyGame>("Kite"); }
  void PutGame() {
    // Game() finds the game by its name, so one left by an earlier round has to go before the next
    // is put.
    if (auto old = SceneObject::Find("Kite")) DestroyNow(old);
    Put("toys/ball", At(0, 3), "Kite").AddComponent<SkyGame>();
    WaitFrames(2);
  }
  static Vector3 Camera() { return TYCameraManager::Instance()->CameraTransform().Position(); }
  // All that the child sees of the interface, and the loudest music.
  static std::string Surroundings() {
    std::string seen;
    for (auto& root : TYUserInterface::interfaces) {
      auto canvas = root->GetComponent<Canvas>();
      if (canvas ? canvas->IsEnabled() : root->Active()) seen += root->object.name + " ";
    }
    for (auto& player : Get<TYRoom>(Room()).GetComponents<AudioSource>()) {
      // The volume is part of the text, so a fade that is still under way counts as a difference.
      if (player->IsPlaying() && player->volume > 0) seen += Text(player->Clip()->name, " ", player->volume, " ");
    }
    return seen;
  }
};

TEST_F(FilledView, GivesTheRoomBackHoweverItEnds) {
  const std::string room = Room(), surroundings = Surroundings();
  const Vector3 camera = Camera();
  // A game in play is expected to give "", so an empty text here would make the comparison at the
  // end prove nothing.
  ASSERT_NE(surroundings, "");
  struct Ending {
    const char* name;
    std::function<void()> end;
    // What the game has noted about its endings; "" skips the check, as it must where the game is
    // destroyed.
    const char* told;
    bool staysHere = true;
  } endings[] = {
      {"the game itself", [] { Game().Stop(); }, "by itself "},
      {"the back key", [&] { PressBack(); }, "cut short "},
      {"a save", [] { TYSharing::Instance().Save(); }, "cut short "},
      {"its object is put away", [] { Game().SetActive(false); }, "cut short "},
      {"its object is destroyed", [] { DestroyNow(&Game().object); }, ""},
      {"its component is destroyed", [] { DestroyNow(&Game()); }, ""},
      {"another room", [&] { Go("Kitchen"); }, "cut short ", false},
      {"a pause", [&] { Pause(); }, ""},
  };
  for (auto& [name, end, told, staysHere] : endings) {
    SCOPED_TRACE(name);
    Go(room);
    TYCameraManager::Instance()->SlideTo(camera.x);
    PutGame();
    Game().Play();
    Clock::SetScale(0);
    WaitFrames(3);
    ASSERT_TRUE(Game().IsPlaying());
    EXPECT_EQ(Camera(), Vector3(Game().WorldPositionX(), 200, -50));
    EXPECT_EQ(Surroundings(), "");

    end();
    Wait(0.5f);  // the music fades in
    EXPECT_EQ(Clock::Scale(), 1);
    EXPECT_EQ(Room() == room, staysHere);
    EXPECT_EQ(Camera().y, camera.y);
    EXPECT_EQ(Camera().z, camera.z);
    if (*told) EXPECT_EQ(Game().endings, told);
    if (!staysHere) Go(room), Wait(1), TYCameraManager::Instance()->SlideTo(camera.x);
    EXPECT_EQ(Camera(), camera);
    EXPECT_EQ(Surroundings(), surroundings);
    TYCameraManager::Instance()->SlideTo(camera.x - 1);  // a finger can slide it again
    EXPECT_NEAR(Camera().x, camera.x - 1, 0.001f);
  }
}

TEST_F(FilledView, ShowsAsMuchAsAt4To3OnANarrowScreenAndOnlyMeanwhile) {
  Screen::SetSize(2152, 2076, 370);
  WaitFrames(2);
  auto& cameras = *TYCameraManager::Instance();
  // Far outside the room, so the camera stops at its left end. That place depends on the width of
  // the view: if it were put back while the view is still the wider one, it would stand too far
  // right.
  cameras.SlideTo(-1000);
  const Vector3 camera = Camera();
  const float width = cameras.HalfCameraWidth();
  PutGame();
  Game().Play();
  // Ten units of height at 4:3 are 40 / 3 across, half of it 20 / 3. No frame passes after Play(),
  // so it must set the width itself.
  EXPECT_NEAR(cameras.HalfCameraWidth(), 20 / 3.f, 0.01f) << "already in its first picture";
  Game().Stop();
  EXPECT_EQ(cameras.HalfCameraWidth(), width);
  EXPECT_EQ(Camera(), camera);
}

TEST_F(FilledView, CanHaveATuneOfItsOwnAlsoInARoomWithoutOne) {
  auto& music = Get<TYRoom>(Room()).backgroundAudioInterpolation;
  for (bool roomHasMusic : {true, false}) {
    SCOPED_TRACE(roomHasMusic);
    // Nothing puts the music back, so the round without it has to be the last.
    if (!roomHasMusic) music.soundData.clear(), Get<TYRoom>(Room()).UpdateBackgroundMusic(0);
    const std::string surroundings = Surroundings();
    PutGame();
    Game().Play();
    Game().Sing(Resources::Load<AudioClip>("hands/happy"));
    EXPECT_EQ(Surroundings(), "happy 1 ");
    Game().Stop();
    EXPECT_EQ(Surroundings(), surroundings);
  }
}

TEST_F(FilledView, TheNextOneEndsItAndTheTitleBeginsWhereTheChildWas) {
  TYCameraManager::Instance()->SlideTo(Camera().x + 3);
  float x = Camera().x;
  PutGame();
  auto& second = Put("toys/ball", At(5, 3), "Second").AddComponent<SkyGame>();
  Game().Play();
  second.Play();
  EXPECT_EQ(Game().endings, "cut short ");
  EXPECT_FALSE(TYCameraManager::Instance()->TakeAlong({Room()}, {"Kitchen"}, 0)) << "no lift ends a game";
  PressBack();
  EXPECT_FALSE(second.IsPlaying());
  // The second game began while the camera stood at the first, yet it leads back to where the
  // child was before both.
  EXPECT_EQ(Camera().x, x);

  Game().Play();
  TYCameraManager::Instance()->GoToRoom("MainMenu", 0.5f);
  // Saved on the way to the menu in the middle of a game: it must hold the child's place in the
  // room, not that of the game.
  auto& last = TYSaveManager::Instance()->roomInformations;
  EXPECT_TRUE(TYCameraManager::Instance()->GoToRoom(last.lastRoom, last.lastRoomPosition));
  EXPECT_NEAR(Camera().x, x, 0.01f);
}

}
