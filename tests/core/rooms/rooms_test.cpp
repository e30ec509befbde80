/*
 * Checks the camera and what depends on it: sliding by finger, changes of room by doors, lifts and
 * delayed calls, the crop on odd screens, and the music that follows the camera or gives way to a
 * prop. The tests act on the camera manager directly or through touches in pixels, let frames pass
 * and read places in world units. Wait() counts frames here, thirty to a second, and on the usual
 * screen 90 pixels are one unit. Play reaches from x -20 to 20, Next from 40 to 80, and the Nook
 * is six units wide around 103.
 */
#include "core/rooms/camera_bounds.h"
#include "core/rooms/camera_effects.h"
#include "core/rooms/camera_manager.h"
#include "core/rooms/main_menu.h"
#include "core/rooms/parallax.h"
#include "core/rooms/room.h"
#include "core/rooms/room_navigator.h"
#include "core/rooms/runtime_sprites.h"
#include "core/start/game_manager.h"
#include "core/toys/draggable.h"
#include "engine/drawing/camera.h"
#include "engine/physics/collider.h"
#include "engine/sound/heard.h"
#include "save/save_manager.h"
#include "save/sharing.h"
#include "tests/fixtures/played_room.h"

namespace Tillory::Test {

// The camera in the rooms and between them.
class RoomsTest : public PlayedRoom {
 protected:
  using PlayedRoom::PlayedRoom;
  TYCameraManager& camera = *TYCameraManager::Instance();
  TYRoomNavigator& door = Get<TYRoomNavigator>("Door");
  // Pixels for a camera at x 0; once it has slid, the door lies 90 pixels further left for each
  // unit.
  static constexpr Vector2 onDoor{1385, 720}, onNothing{800, 600};

  float CameraX() { return camera.CameraTransform().Position().x; }
  std::string Room() { return camera.CurrentRoom()->RoomName; }
};

TEST_F(RoomsTest, AFreeFingerSlidesAndTheCameraGlidesOn) {
  Down(0, onNothing);
  Move(0, onNothing - Vector2{90, 0});
  EXPECT_NEAR(CameraX(), 1, 0.001f);
  // A second finger that rests doesn't hold it.
  Down(1, onNothing + Vector2{0, 90});
  Move(0, onNothing - Vector2{180, 0});
  EXPECT_NEAR(CameraX(), 2, 0.001f);
  Up(1);
  for (int i = 3; i <= 6; ++i) Move(0, onNothing - Vector2{90.f * static_cast<float>(i), 0});
  EXPECT_NEAR(CameraX(), 6, 0.001f);
  Up(0);
  // The frame that lifts the finger already makes the first step of the glide, and each later one
  // loses 8 / 30 of the speed. A step of 0.9 would be followed by 0.66, and all steps together
  // come to 0.9 * 30 / 8 = 3.375, which is the sum checked at the end.
  float speed = CameraX() - 6, before = CameraX();
  EXPECT_GT(speed, 0.2f);
  Wait(1);
  EXPECT_NEAR(CameraX() - before, speed * 22 / 30, 0.01f);
  Wait(60);
  EXPECT_NEAR(CameraX(), 6 + speed * 30 / 8, 0.1f);
}

TEST_F(RoomsTest, TheCameraStaysWithinTheRoom) {
  Down(0, {1500, 600});
  for (int x = 1400; x > 0; x -= 100) Move(0, {static_cast<float>(x), 600});
  // The finger covers 1400 pixels, more than 15 units, but half the view is 80 / 9 = 8.89 wide, so
  // the camera stops at 11.11, where the right edge of the view meets the end of the room at 20.
  EXPECT_NEAR(CameraX(), 20 - 80 / 9.f, 0.001f);
  camera.CurrentRoom()->DisableSliderInThisRoom = true;
  Move(0, {900, 600});
  EXPECT_NEAR(CameraX(), 20 - 80 / 9.f, 0.001f);
}

TEST_F(RoomsTest, WhatIsHeldAtTheEdgeTakesTheCameraAlong) {
  struct Case {
    Vector2 finger;
    float perFrame;
  };
  // 100 pixels wide; as far as the square of the depth.
  for (auto [finger, perFrame] :
       {Case{{1500, 200}, 0}, {{1550, 200}, 0.0625f}, {{1600, 200}, 0.25f}, {{50, 200}, -0.0625f}}) {
    SCOPED_TRACE(finger.x);
    camera.GoToRoom("Play", 0.5f);
    Down(0, At(7, 2));
    EXPECT_EQ(camera.GetNumberOfInputs(), 1);
    Move(0, finger);
    float before = CameraX();
    Wait(1);
    // At 1550 the finger is 50 of the 100 pixels deep: 0.5 squared is 0.25, and times the 0.25
    // units per frame of the outermost pixel that gives 0.0625.
    EXPECT_NEAR(CameraX() - before, perFrame, 0.0001f);
    Up(0);
    Wait(60);
  }
}

TEST_F(RoomsTest, ANarrowRoomHasBarsBesideIt) {
  Camera& lens = camera.GameCamera();
  Wait(1);
  camera.CameraBounds().Rect();  // known for this frame, as in play
  camera.GoToRoom("Nook", 0.5f);
  EXPECT_NEAR(CameraX(), 103, 0.001f);
  EXPECT_NEAR(lens.View().x, 100, 0.01f);
  EXPECT_NEAR(lens.View().width, 6, 0.01f);
  // Six of the 160 / 9 = 17.78 units that fit across the screen are 0.3375 of it; the rest is
  // split evenly between both sides.
  EXPECT_NEAR(lens.viewport.x, (1 - 0.3375f) / 2, 0.0001f);

  camera.GoToRoom("Play", 1);
  EXPECT_EQ(lens.viewport, (Rect{0, 0, 1, 1}));
  EXPECT_NEAR(CameraX(), 20 - 80 / 9.f, 0.001f);
}

TEST_F(RoomsTest, EveryRoomRemembersWhereTheCameraStood) {
  Listen(camera);
  // A place is a share of the room's width: -20 + 0.4 * 40 = -4. A negative one asks for the place
  // where the camera last stood in that room.
  camera.GoToRoom("Play", 0.4f);
  EXPECT_EQ(Heard(), "onRoomChanged onCameraMoved ");
  EXPECT_NEAR(CameraX(), -4, 0.001f);
  camera.GoToRoom("Next", -1);
  EXPECT_NEAR(CameraX(), 40 + 80 / 9.f, 0.001f) << "never seen before: as near to x 0 as it goes";
  EXPECT_EQ(TYSaveManager::Instance()->roomInformations.lastRoom, "Play");
  EXPECT_NEAR(TYSaveManager::Instance()->roomInformations.lastRoomPosition, 0.4f, 0.001f);
  camera.GoToRoom("Play", -0.1f);
  EXPECT_NEAR(CameraX(), -4, 0.001f);

  // Empties what was noted so far, so that the next check sees the repeated call alone.
  Heard();
  camera.GoToRoom("Play", -0.1f);
  EXPECT_EQ(Heard(), "") << "it is there already";
  camera.GoToRoom("Menu", 0.5f);
  camera.GoToRoom("Next", 0.5f);
  EXPECT_EQ(TYSaveManager::Instance()->roomInformations.lastRoom, "Play") << "the menu is no room to return to";
}

TEST_F(RoomsTest, ARoomThatIsNoneChangesNothing) {
  EXPECT_FALSE(camera.GoToRoom("Attic", 0.5f));
  camera.GoToRoom(TYCameraManager::RoomInformations{}, 0.5f);
  EXPECT_EQ(Room(), "Play");
  EXPECT_EQ(CameraX(), 0);
}

TEST_F(RoomsTest, NothingFailsWithoutARoom) {
  TYGeneralGameManager::Instance()->rooms.clear();
  EXPECT_EQ(camera.CurrentRoom(), nullptr);
  door.keepRelativeCameraPosition = true;
  door.ChangeRoom(false, false);
  camera.SendRoomChangedEvent();
  Touches::PressBack();
  Down(0, onNothing);
  Move(0, onNothing + Vector2{90, 0});
  EXPECT_EQ(CameraX(), 0);
}

TEST_F(RoomsTest, HeavyPicturesLeaveWithTheCamera) {
  auto& rug = Get<SpriteRenderer>("Rug");
  auto sprite = rug.sprite;
  camera.GoToRoom("Next", 0.5f);
  // Leaving the room swaps the sprite for another, and coming back restores it. A save in between
  // needs the real one, so beforeRoomSave puts it back for the moment and afterRoomSave takes it
  // away again.
  EXPECT_NE(rug.sprite, sprite);
  TYSharing::Instance().beforeRoomSave(Get<TYRoom>("Play"));
  EXPECT_EQ(rug.sprite, sprite) << "a save must know it";
  TYSharing::Instance().afterRoomSave(Get<TYRoom>("Play"));
  EXPECT_NE(rug.sprite, sprite);
  camera.GoToRoom("Play", 0.5f);
  EXPECT_EQ(rug.sprite, sprite);

  // What a load has put there leaves with them.
  auto& play = Get<TYRoom>("Play");
  play.SaveHierarchy = SceneObject::Create("SaveHierarchy", &play.transform);
  auto& restored = play.SaveHierarchy->AddComponent<SpriteRenderer>();
  restored.sprite = sprite;
  restored.object.AddComponent<RuntimeSprite>();
  // This renderer came into the room later than the rug. After onAfterLoad it is swapped like the
  // others when the camera leaves, but it keeps its sprite as long as the camera is here.
  TYSharing::Instance().onAfterLoad();
  EXPECT_EQ(restored.sprite, sprite);
  camera.GoToRoom("Next", 0.5f);
  EXPECT_NE(restored.sprite, sprite);
  EXPECT_NE(rug.sprite, sprite);
}

TEST_F(RoomsTest, TheLastDelayedChangeCounts) {
  camera.GoToRoom("Next", 0.5f, 0.5f);
  camera.GoToRoom("Nook", 0.5f, 1);
  // Twenty frames are past the 15 of the first change, which the second has replaced; 32 are past
  // the 30 of the second.
  Wait(20);
  EXPECT_EQ(Room(), "Play");
  Wait(12);
  EXPECT_EQ(Room(), "Nook");
}

TEST_F(RoomsTest, ADoorLeadsOnOncePerPress) {
  Down(0, onDoor);
  EXPECT_EQ(Room(), "Next") << "on the press";
  EXPECT_NEAR(CameraX(), 60, 0.001f);
  Up(0);
  camera.GoToRoom("Play", 0.5f);
  Tap(onDoor);
  EXPECT_EQ(Room(), "Play") << "shut for two seconds";
  Wait(58);
  Tap(onDoor);
  EXPECT_EQ(Room(), "Next");
}

TEST_F(RoomsTest, ASwipeThatBeginsOnADoorSlidesTheRoom) {
  door.delay = 0.4f;
  // The delay gives a swipe time to show itself before the door leads on. 40 pixels still count as
  // a press, even spread over 15 frames; 90 and 300 are a slide, which calls the door off.
  for (auto [way, frames, leads] : {std::tuple{40.f, 3, true}, {40, 15, true}, {-90, 3, false}, {-300, 1, false}}) {
    SCOPED_TRACE(Text(way, " pixels in ", frames, " frames"));
    camera.GoToRoom("Play", 0.5f);
    Wait(65);  // it may have led on just now
    Down(0, onDoor);
    for (int i = 1; i <= frames; ++i)
      Move(0, onDoor + Vector2{way * static_cast<float>(i) / static_cast<float>(frames), 0});
    Up(0);
    Wait(15);
    EXPECT_EQ(Room(), leads ? "Next" : "Play");
    if (!leads) EXPECT_GT(CameraX(), 0.3f);
  }
  // The camera still stands where the last swipe left it, so the tap has to follow the door to the
  // left. It comes without the two seconds' wait: a press that became a swipe doesn't keep the
  // door shut.
  Tap(onDoor - Vector2{90 * CameraX(), 0});
  Wait(15);
  EXPECT_EQ(Room(), "Next") << "it is no longer shut after that";
}

TEST_F(RoomsTest, DoorsKnowOtherWays) {
  door.ignoreRoomChangeByDraggable = true;
  // The second argument says that something dragged brings about the change, which this door
  // ignores. Its collider has to stay on, or the door couldn't be pressed afterwards.
  door.ChangeRoom(false, true);
  EXPECT_EQ(Room(), "Play");
  EXPECT_TRUE(door.EventCollider()->IsEnabled());

  camera.GoToRoom("Play", 0.3f);
  door.keepRelativeCameraPosition = true;
  door.ChangeRoom(false, false);
  // 0.3 of Play is -20 + 12 = -8; the same share of Next is 40 + 12 = 52, and the way back below
  // gives -8 again.
  EXPECT_NEAR(CameraX(), 52, 0.001f);

  door.navigateToLastRoom = true;  // which is Play, but then Next
  door.ChangeRoom(false, false);
  EXPECT_EQ(Room(), "Play");
  EXPECT_NEAR(CameraX(), -8, 0.001f);
  // A last room that doesn't exist leaves the door its own target.
  TYSaveManager::Instance()->roomInformations.lastRoom = "Attic";
  door.ChangeRoom(false, false);
  EXPECT_EQ(Room(), "Next") << "nobody knows an attic";

  camera.GoToRoom("Play", 0.5f);
  door.navigateToLastRoom = door.keepRelativeCameraPosition = false;
  door.delay = 0.8f;
  Wait(1);
  door.ChangeRoom(true, false);
  // 0.8 seconds are 24 frames: one short of it nothing has happened, one past it the camera has
  // moved.
  Wait(23);
  EXPECT_EQ(Room(), "Play");
  Wait(2);
  EXPECT_EQ(Room(), "Next");
}

TEST_F(RoomsTest, ALiftTakesTheCameraAlongOnlyIfItIsStillThere) {
  using Room = TYCameraManager::RoomInformations;
  const Room play{"Play"}, next{"Next"};
  // The first room is where the lift starts. The camera is taken along if it stands there and has
  // no change of room pending; otherwise the call returns false and leaves it alone.
  EXPECT_FALSE(camera.TakeAlong(next, play, 0)) << "it has never been there";
  EXPECT_TRUE(camera.TakeAlong(play, next, 0));
  // The alias above hides the method of the same name, hence this->.
  EXPECT_EQ(this->Room(), "Next");
  EXPECT_FALSE(camera.TakeAlong(play, {"Nook"}, 0)) << "it has gone on by itself";
  EXPECT_EQ(this->Room(), "Next");

  camera.GoToRoom("Menu", 0.5f, 0.5f);  // just pressed, and still on its way
  EXPECT_FALSE(camera.TakeAlong(next, play, 0));
  Wait(20);
  EXPECT_EQ(this->Room(), "Menu");
  camera.GoToRoom("Next", 0.5f);
  EXPECT_TRUE(camera.TakeAlong(next, play, 0)) << "that way is over";
}

TEST_F(RoomsTest, ARoomGivesTheCameraItsHeight) {
  float height = camera.CameraTransform().Position().y;
  camera.CameraTransform().SetPosition({5, 300, camera.CameraTransform().Position().z});
  camera.GoToRoom("Next", 0.5f);
  EXPECT_EQ(camera.CameraTransform().Position().y, height);
}

TEST_F(RoomsTest, TheArrowsOfADoorTakeTurns) {
  // Inactive until the sprites are set, so that the navigator starts with them.
  SceneObject& arrow = SceneObject::CreateInactive("Arrow");
  auto& renderer = arrow.AddComponent<SpriteRenderer>();
  auto ball = Resources::Load<Sprite>("testroom/ball"), duck = Resources::Load<Sprite>("testroom/duck");
  arrow.AddComponent<TYRoomNavigator>().arrowSprites = {ball, duck};
  arrow.SetActive(true);
  Wait(1);
  EXPECT_EQ(renderer.sprite, ball);
  Wait(15);
  EXPECT_EQ(renderer.sprite, duck);
  Wait(15);
  EXPECT_EQ(renderer.sprite, ball);
}

// Tests the fading without a camera. Hear() passes a place in the room, from 0 to 1, to
// UpdateSounds() together with two players and lists the clips that play in the order a, b, c,
// whichever player has them.
class MusicTest : public RoomsTest {
 protected:
  AudioSource &one = MakePlayer(), &two = MakePlayer();
  TYRoom::BackgroundAudioInterpolation music;
  Ref<AudioClip> a = Resources::Load<AudioClip>("hands/tap"), b = Resources::Load<AudioClip>("hands/happy"),
                 c = Resources::Load<AudioClip>("home/door");

  static AudioSource& MakePlayer() {
    auto& player = SceneObject::Create("Player").AddComponent<AudioSource>();
    player.loop = true;
    return player;
  }
  // What sounds how loud: "happy 100".
  std::string Hear(float place) {
    music.UpdateSounds(one, two, place);
    std::string heard;
    for (auto* clip : {&a, &b, &c}) {
      for (AudioSource* player : {&one, &two}) {
        if (player->IsPlaying() && player->Clip() == *clip)
          heard += (heard.empty() ? "" : ", ") + Text((*clip)->name, " ", std::lround(player->volume * 100));
      }
    }
    return heard;
  }
};

TEST_F(MusicTest, FadesFromOneStretchOfARoomToTheNext) {
  // Each clip has a stretch at full volume, and the gap between two is the cross-fade. At 0.46 the
  // fade from 0.4 to 0.6 is 0.3 done: of the volume 0.5 the first clip gets 0.7, which is 35
  // percent, and the second 0.3, which is 15.
  music.soundData = {{a, 0, 0.4f}, {b, 0.6f, 1}};
  music.SetVolume(1.5f);
  EXPECT_EQ(Hear(0.3f), "tap 100");
  EXPECT_EQ(Hear(0.5f), "tap 50, happy 50");
  EXPECT_EQ(Hear(0.7f), "happy 100");
  music.SetVolume(0.5f);
  EXPECT_EQ(Hear(0.46f), "tap 35, happy 15");
  music.soundData.resize(1);
  // With one stretch left, its clip plays on beyond its end at 0.4. The text is cut after that
  // clip, so whatever the other player still does is left open.
  EXPECT_EQ(Hear(0.9f).substr(0, 6), "tap 50");
}

TEST_F(MusicTest, GoesOnWhileTheCameraMovesThroughTheMiddle) {
  // Three clips share two players, so one of them has to change from the first clip to the third
  // while the other keeps the middle one running.
  music.soundData = {{a, 0, 0.2f}, {b, 0.3f, 0.7f}, {c, 0.8f, 1}};
  EXPECT_EQ(Hear(0.25f), "tap 50, happy 50");
  AudioSource& player = one.Clip() == b ? one : two;
  for (auto [place, heard] : {std::pair{0.35f, "happy 100"},
                              {0.5f, "happy 100"},
                              {0.65f, "happy 100"},
                              {0.75f, "happy 50, door 50"},
                              {0.6f, "happy 100"}}) {
    SCOPED_TRACE(place);
    float before = player.Time();
    Wait(1);
    EXPECT_EQ(Hear(place), heard);
    EXPECT_GT(player.Time(), before) << "it never starts anew";
  }
}

TEST_F(RoomsTest, MusicPlaysWhereTheCameraIs) {
  TYRoom &play = Get<TYRoom>("Play"), &next = Get<TYRoom>("Next");
  for (TYRoom* room : {&play, &next})
    room->backgroundAudioInterpolation.soundData = {{Resources::Load<AudioClip>("hands/tap")}};
  auto volumes = [](TYRoom& room) {
    float sum = 0;
    for (auto& player : room.GetComponents<AudioSource>()) sum += player->IsPlaying() ? player->volume : 0;
    return sum;
  };
  for (auto [here, there, name] : {std::tuple{&next, &play, "Next"}, {&play, &next, "Play"}}) {
    SCOPED_TRACE(name);
    Wait(10);
    camera.GoToRoom(name, 0.5f);
    EXPECT_EQ(volumes(*here), 0);
    float before = volumes(*there);
    Wait(5);
    // A fade takes about ten frames: half is done after five, and eleven are past the end. The
    // room that is left fades from the volume it had reached, not from 1.
    EXPECT_NEAR(volumes(*here), 0.5f, 0.05f);
    EXPECT_NEAR(volumes(*there), before / 2, 0.05f) << "it isn't cut off";
    Wait(6);
    EXPECT_EQ(volumes(*here), 1);
    EXPECT_EQ(volumes(*there), 0);
  }

  EXPECT_FALSE(play.Mute());
  play.SetMute(true);
  EXPECT_TRUE(play.Mute());
  // Play, Next, Nook and Menu; disabling a room takes it off the shared list.
  EXPECT_EQ(TYRoom::rooms.size(), 4u);
  next.SetEnabled(false);
  EXPECT_EQ(TYRoom::rooms.size(), 3u);
}

TEST_F(RoomsTest, MusicGivesWayToTheTuneOfAProp) {
  TYRoom &play = Get<TYRoom>("Play"), &next = Get<TYRoom>("Next");
  AudioSource& radio = SceneObject::Create("Radio", &play.transform).AddComponent<AudioSource>();
  radio.loop = true;
  radio.spatialBlend = 1;
  radio.rolloffMode = RolloffMode::Linear;
  radio.maxDistance = 25;
  const Vector3 ear = Scene::Current().FindFirst<AudioListener>()->transform.Position();
  // A room's music gives way to a tune of a prop that can be heard at the listener, and the
  // neighbouring room isn't touched. No volume, a distance of 100 where the linear rolloff ends at
  // 25, or a sound that is no tune, such as water, leaves the room its music.
  for (auto [clip, volume, distance, isOutplayed] : {std::tuple{"band/sun", 1.f, 0.f, true},
                                                     {"band/sun", 0.f, 0.f, false},
                                                     {"band/sun", 1.f, 100.f, false},
                                                     {"home/water", 1.f, 0.f, false}}) {
    SCOPED_TRACE(testing::Message() << clip << " at " << volume << ", " << distance << " away");
    radio.SetClip(Resources::Load<AudioClip>(clip));
    radio.volume = volume;
    radio.transform.SetPosition(ear + Vector3{distance, 0, 0});
    radio.Play();
    Wait(2);
    EXPECT_EQ(play.Mute(), isOutplayed);
    EXPECT_FALSE(next.Mute());
    radio.Stop();
    Wait(3);
    EXPECT_FALSE(play.Mute());
  }
  radio.SetClip(Resources::Load<AudioClip>("band/sun"));
  radio.transform.SetPosition(ear);
  play.SetMute(true);  // by somebody else, who isn't overruled
  radio.Play(), Wait(2);
  radio.Stop(), Wait(3);
  // The end of the tune lifts the mute that the tune brought about, but one that was set before
  // has to outlast it.
  EXPECT_TRUE(play.Mute());
}

// The tune that loses isn't stopped but marked as outplayed, so it can take over as soon as the
// winner stops or falls silent. Being started last isn't enough: the box that starts at volume 0
// wins only once its volume goes up.
TEST_F(RoomsTest, OfTwoTunesTheOneThatIsSwitchedOnLastIsHeard) {
  auto add = [](const char* name, const char* tune) -> AudioSource& {
    auto& player = SceneObject::Create(name, &Get<TYRoom>("Play").transform).AddComponent<AudioSource>();
    player.loop = true;
    player.SetClip(Resources::Load<AudioClip>(tune));
    return player;
  };
  AudioSource &radio = add("Radio", "band/sun"), &box = add("Box", "band/moon");
  auto heard = [&] {
    Wait(3);
    std::string names;
    for (auto& sound : HeardSounds()) {
      bool isPlayer = sound.source == radio || sound.source == box;
      if (isPlayer && sound.volume > 0 && !sound.isOutplayed) names += sound.source->object.name;
    }
    return names;
  };
  radio.Play();
  EXPECT_EQ(heard(), "Radio");
  box.Play();
  EXPECT_EQ(heard(), "Box");
  box.Stop();
  EXPECT_EQ(heard(), "Radio") << "it has played on";
  box.volume = 0;  // as the stations of a radio begin
  box.Play();
  EXPECT_EQ(heard(), "Radio");
  box.volume = 1;
  EXPECT_EQ(heard(), "Box");
  radio.SetClip(Resources::Load<AudioClip>("band/star"));
  radio.Play();
  EXPECT_EQ(heard(), "Radio") << "it plays another tune now";
  radio.volume = 0;
  EXPECT_EQ(heard(), "Box");
  radio.volume = 1;
  box.loop = false;
  EXPECT_EQ(heard(), "Radio");
  box.SetTime(box.Clip()->Length() - 0.05f);
  while (box.IsPlaying()) Wait(1);
  // The later start doesn't win here: Box ran out and begins the same clip once more, and Radio is
  // still the one heard.
  box.Play();  // as a film does at its end
  EXPECT_EQ(heard(), "Radio");
  for (auto* player : {&radio, &box}) {
    player->spatialBlend = 1;
    player->rolloffMode = RolloffMode::Linear;
    player->maxDistance = 25;
  }
  // Both go out of reach together and come back. Neither was switched on in between, so the order
  // from before has to hold.
  for (float away : {200.f, -200.f}) {
    for (auto* player : {&radio, &box}) player->transform.SetPosition(player->transform.Position() + Vector3{away, 0, 0});
    EXPECT_EQ(heard(), away > 0 ? "" : "Radio") << "after a walk it is still the same one";
  }
}

TEST_F(RoomsTest, TheViewIsOneAllFrameLong) {
  TYCameraBounds& bounds = camera.CameraBounds();
  EXPECT_NEAR(bounds.Rect().XMin(), -80 / 9.f, 0.001f);
  bounds.transform.SetPosition({3, 5, -100});
  // The rectangle stays the same for the whole frame, so all who ask within it get one answer,
  // even if the camera has moved meanwhile. Here x is the middle of the view and XMin its left
  // edge.
  EXPECT_EQ(bounds.Rect().x, 0);
  Wait(1);
  EXPECT_EQ(bounds.Rect().x, 3);
}

TEST_F(RoomsTest, TheCameraCalmsDownAfterAShake) {
  Camera& lens = camera.GameCamera();
  camera.HitCamera();
  Wait(2);
  EXPECT_NEAR(lens.size, 4.7f, 0.001f);
  EXPECT_NE(lens.transform.Position(), Vector3(0, 5, -100));
  // This hit comes in the middle of the first shake. It must not take the shaken size of 4.7 and
  // the shaken place for those at rest, or the camera wouldn't get back to 5.
  camera.HitCamera();
  Wait(7);
  EXPECT_EQ(lens.size, 5);
  EXPECT_EQ(lens.transform.Position(), Vector3(0, 5, -100));

  camera.HitCamera();
  Wait(2);
  // The change of room gives the camera a new place to rest while the shake is under way; ending
  // at (0, 5, -100) would take it back to the old room.
  camera.GoToRoom("Nook", 0.5f);
  Wait(9);
  EXPECT_EQ(lens.transform.Position(), Vector3(103, 5, -100)) << "it doesn't shake itself back";
}

TEST_F(RoomsTest, TheBackdropOfTheMenuFollowsTheTilt) {
  auto& backdrop = SceneObject::Create("Backdrop").AddComponent<TYParalax>();
  for (int i = 0; i < 3; ++i) backdrop.layers.push_back(SceneObject::Create("Layer", &backdrop.transform));
  auto x = [&](size_t layer) { return backdrop.layers[layer]->transform.LocalPosition().x; };
  camera.GoToRoom("Menu", 0.5f);
  Touches::SetAcceleration({1, 0, 0});
  Wait(90);
  EXPECT_EQ(x(0), 0);
  // At full tilt a layer moves by 0.2 times its index, so the first stays put and the third goes
  // 0.4.
  EXPECT_NEAR(x(1), 0.2f, 0.001f);
  EXPECT_NEAR(x(2), 0.4f, 0.001f);
  camera.GoToRoom("Play", 0.5f);
  Touches::SetAcceleration({});
  Wait(30);
  EXPECT_NEAR(x(2), 0.4f, 0.001f) << "nobody sees it";
}

TEST_F(RoomsTest, AnOldPictureFadesAway) {
  auto& effects = camera.GameCamera().object.AddComponent<TYCameraEffects>();
  Listen(effects);
  TYCameraEffects::BeginTransition();
  for (int frame = 1; frame < 52; ++frame) Wait(1);
  EXPECT_TRUE(TYCameraEffects::IsTransitioning());
  EXPECT_EQ(Heard(), "");
  // The 52nd frame ends the fade, and the event comes with it, not earlier.
  Wait(1);
  EXPECT_FALSE(TYCameraEffects::IsTransitioning());
  EXPECT_EQ(Heard(), "fadeComplete ");
}

TEST_F(RoomsTest, PlayCanBePressedAfterTheTitle) {
  auto letters = New<AnimatorController>();
  letters->states = {{.name = "Default"}, {.name = "play"}};
  for (size_t parts : {3, 1}) {  // a scene that lacks some is no reason to fail
    SCOPED_TRACE(parts);
    SceneObject &menu = SceneObject::CreateInactive("Title"), &play = SceneObject::Create("PlayButton");
    auto& title = menu.AddComponent<RoomMainMenu>();
    title.btnPlay = play.AddComponent<TYClickableObject>();
    for (size_t i = 0; i < parts; ++i) {
      title.titleAnimations.push_back(SceneObject::Create("Part").AddComponent<Animator>());
      title.titleAnimations.back()->runtimeAnimatorController = *letters;
    }
    menu.SetActive(true);
    Wait(1);
    EXPECT_FALSE(play.IsActive());
    EXPECT_EQ(title.titleAnimations[0]->State(), "play");
    Wait(58);
    EXPECT_FALSE(play.IsActive());
    // The last part has begun by frame 59 and the button shows by frame 62, no matter whether
    // there are three parts or one.
    EXPECT_EQ(title.titleAnimations[parts - 1]->State(), "play");
    Wait(3);
    EXPECT_TRUE(play.IsActive());
  }
}

class NarrowScreen : public RoomsTest {
 protected:
  NarrowScreen() : RoomsTest(900, 900) {}
};

TEST_F(NarrowScreen, IsFilledByRoomsThatSlideAndShowsOthersBetweenBars) {
  const Camera& lens = camera.GameCamera();
  EXPECT_EQ(lens.viewport, (Rect{0, 0, 1, 1}));
  camera.CurrentRoom()->DisableSliderInThisRoom = true;
  // UpdateCrop() takes up the changed flag. A room that can't slide is shown at 4:3 here, so ten
  // units of height need 40 / 3 across, and the square screen keeps bars above and below.
  camera.UpdateCrop();
  EXPECT_NEAR(lens.View().width, 40 / 3.f, 0.02f);

  // No finger takes anything in the bars, nor carries it there.
  auto pixel = [&](Vector2 place) { return lens.WorldToScreen(place); };
  auto& ball = Get<TYDraggableObject>("Ball");
  // The picture ends at height 10, so the ball lies in the upper bar.
  ball.SetWorldPosition({0, 10.2f});
  Down(0, pixel({0, 10.2f}));
  EXPECT_EQ(camera.GetNumberOfInputs(), 0);
  Up(0);
  ball.SetWorldPosition({0, 2});
  Wait(1);
  Down(0, pixel({0, 2}));
  EXPECT_EQ(camera.GetNumberOfInputs(), 1);
  for (float slipped : {-1.f, 11.f}) {
    Move(0, pixel({0, slipped}));
    EXPECT_NEAR(ball.WorldPositionY(), std::clamp(slipped, 0.f, 10.f), 0.1f);
  }
  Up(0);

  // UpdateCrop() isn't called here: the new size has to take effect by itself within a frame.
  Screen::SetSize(1600, 900, 300);  // it unfolds
  Wait(1);
  EXPECT_EQ(lens.viewport, (Rect{0, 0, 1, 1}));
}

// A screen wider than 16:9 shows a wide room whole all the same.
class WideScreen : public RoomsTest {
 protected:
  WideScreen() : RoomsTest(2000, 900) {}
};

TEST_F(WideScreen, ShowsRoomsAcrossItsWholeWidth) {
  EXPECT_EQ(camera.GameCamera().viewport, (Rect{0, 0, 1, 1}));
  camera.GoToRoom("Play", 0);
  // 2000 pixels at 90 per unit are 200 / 9 units. Half of it is 11.11, so the leftmost place is
  // -20 + 11.11 = -8.89.
  EXPECT_NEAR(CameraX(), -20 + 100 / 9.f, 0.001f);
}

}
