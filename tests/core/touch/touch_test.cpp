#include "core/rooms/camera_bounds.h"
#include "core/rooms/camera_manager.h"
#include "core/rooms/room.h"
#include "core/start/game_manager.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "engine/drawing/camera.h"
#include "engine/physics/collider.h"
#include "engine/sound/audio_source.h"
#include "engine/sound/output.h"
#include "tests/fixtures/played_room.h"

namespace Tillory::Test {

// Fingers on what lies about in the test room.
class TouchTest : public PlayedRoom {
 protected:
  TYCameraManager& camera = *TYCameraManager::Instance();
  TYClickableObject& wall = Get<TYClickableObject>("Wall");
  TYClickableObject& lamp = Get<TYClickableObject>("Lamp");
  static constexpr Vector2 onWall{260, 675}, onLamp{1430, 180}, onNothing{800, 600};

  float CameraX() { return camera.CameraTransform().Position().x; }

  TYDraggableObject& MakeToy(Vector2 place) {
    auto& toy = Copy(*Resources::Load<TYDraggableObject>("testroom/plaything"));
    toy.SetWorldPosition(place);
    return toy;
  }
  TYClickableObject& MakeButton(Vector2 place, int order, Transform* parent = nullptr) {
    SceneObject& button = SceneObject::CreateInactive("Button", parent);
    button.SetLayer(Layers::Find("L_INTERACTIVE"));
    button.transform.SetPosition(place);
    button.AddComponent<BoxCollider>().SetTrigger(true);
    auto& clickable = button.AddComponent<TYClickableObject>();
    clickable.actAsBackground = false;
    button.SetActive(true);
    clickable.SetSortingOrder(order);
    return clickable;
  }
};

TEST_F(TouchTest, AWallTellsTapsFromSwipesAndRests) {
  struct Case {
    const char* what;
    int frames;      // that the finger stays, moving
    float perFrame;  // pixels
    const char* heard;
    bool slides;
  };
  for (Case test : {Case{"a tap", 3, 0, "OnPointerDown OnPointerUp ", false},
                    {"a rest", 15, 0, "", false},
                    {"a swipe", 15, -10, "", true},
                    {"a press that trembles", 9, 0.05f,
                     "OnPointerDrag OnPointerDown OnPointerDrag OnPointerHold OnPointerUp ", false}}) {
    SCOPED_TRACE(test.what);
    camera.GoToRoom("Play", 0.5f);
    Listen(wall);
    Vector2 finger = onWall;
    Down(0, finger);
    for (int i = 0; i < test.frames; ++i) Move(0, finger += {test.perFrame, 0});
    Up(0);
    EXPECT_EQ(Heard(), test.heard);
    EXPECT_EQ(CameraX() != 0, test.slides);
    Wait(60);
  }
}

TEST_F(TouchTest, APlainClickableKeepsTheFinger) {
  Listen(lamp);
  Down(0, onLamp);
  EXPECT_EQ(Heard(), "OnPointerDown ");
  Move(0, onLamp + Vector2{-200, 0});
  EXPECT_EQ(Heard(), "OnPointerDrag OnPointerHold ");
  EXPECT_EQ(CameraX(), 0);
  Up(0);
  EXPECT_EQ(Heard(), "OnPointerUp ");
}

// One finger rests, another presses: whatever lifts first, a press is followed by its end.
TEST_F(TouchTest, TwoFingersOnAWallLeaveNothingPressed) {
  for (int first : {0, 1}) {
    SCOPED_TRACE(first);
    Listen(wall);
    Down(0, onWall);
    Wait(15);
    Down(1, onWall + Vector2{40, 0});
    EXPECT_EQ(Heard(), "OnPointerDown ");
    Wait(2);
    Up(first);
    Wait(2);
    Up(1 - first);
    EXPECT_EQ(Heard(), "OnPointerUp ");
  }
  // Both rest and lift together: that is no tap.
  Down(0, onWall);
  Down(1, onWall + Vector2{40, 0});
  Wait(15);
  Heard();
  Touches::Up(0), Touches::Up(1), Wait(2);
  EXPECT_EQ(Heard(), "");
  Tap(onWall);
  EXPECT_EQ(Heard(), "OnPointerDown OnPointerUp ");
}

TEST_F(TouchTest, AWallThatIsSwitchedOffUnderTheFingerCanBeTappedAgain) {
  wall.actAsBackground = false;
  Down(0, onWall);
  wall.SetActive(false);
  Wait(2);
  Up(0);
  wall.SetActive(true);
  wall.actAsBackground = true;
  Listen(wall);
  Tap(onWall);
  EXPECT_EQ(Heard(), "OnPointerDown OnPointerUp ");
}

TEST_F(TouchTest, AButtonAtTheEdgeOfThePictureIsHeardAsWellAndToItsEndInTheNextRoom) {
  auto output = SoundOutput::OpenMemory(44100);
  SoundOutput& mix = *output;
  SetSoundOutput(std::move(output));
  lamp.pointerDownSound = Resources::Load<AudioClip>("hands/happy");
  auto loudness = [&](Vector2 place, const char* leadsTo) {
    lamp.SetWorldPosition(place);
    camera.GoToRoom("Play", 0.5f);
    Wait(20);
    mix.Render(44100);
    double power = 0;
    Down(0, At(place.x, place.y));
    camera.GoToRoom(leadsTo, 0.5f);
    for (int frame = 0; frame < 18; ++frame, Wait(1)) {
      for (float sample : mix.Render(44100 / 30)) power += sample * sample;
    }
    Up(0);
    return std::sqrt(power);
  };
  double middle = loudness({0, 4}, "Play");
  EXPECT_GT(middle, 0);
  EXPECT_GT(loudness({8, 4}, "Play"), middle * 0.6);
  EXPECT_GT(loudness({0, 4}, "Next"), middle * 0.9);
  SetSoundOutput(nullptr);
}

TEST_F(TouchTest, TheFrontMostIsPressed) {
  auto& low = MakeButton({0, 5}, 1);
  auto& high = MakeButton({0.3f, 5}, 2);
  auto& part = MakeButton({0, 5}, -5, &low.transform);
  auto pressed = [&] { return camera.GetObjectAtPosition({0, 5}); };
  EXPECT_EQ(pressed(), high);
  high.GetComponent<Collider>()->SetTrigger(false);
  EXPECT_EQ(pressed(), part) << "what is below another in the hierarchy lies on it";
  part.SetEnabled(false);
  EXPECT_EQ(pressed(), low);
  high.GetComponent<Collider>()->SetTrigger(true);
  low.SetSortingOrder(12345);
  high.SetSortingOrder(20000);
  EXPECT_EQ(pressed(), low) << "comes before everything";
}

// Four millimetres are half a unit on this screen.
TEST_F(TouchTest, AFingerThatMissesTakesTheNearestThing) {
  auto& left = MakeButton({0, 5}, 1);
  auto& right = MakeButton({1.6f, 5}, 2);
  MakeButton({1.6f, 7}, 3).actAsBackground = true;
  auto& onWall = MakeButton({-6, 7.5f}, 30000);
  MakeButton({-6, 8.9f}, -30000);  // behind the wall
  struct Case {
    const char* what;
    Vector2 place;
    Ref<IInput> found;
  };
  for (const Case& test : {Case{"above it", {0, 5.9f}, left},
                           {"too far above it", {0, 6.1f}, {}},
                           {"between two, nearer to the left one", {0.7f, 5}, left},
                           {"between two, nearer to the right one", {0.9f, 5}, right},
                           {"on one, beside the other", {1.11f, 5}, right},
                           {"beside what acts as background", {1.6f, 7.7f}, {}},
                           {"on a wall, beside what stands before it", {-6, 8.1f}, onWall},
                           {"on a wall, beside what it hides", {-7, 8.9f}, wall},
                           {"on a wall alone", {-7.3f, 6.3f}, wall}}) {
    SCOPED_TRACE(test.what);
    EXPECT_EQ(camera.FindPressed(test.place), test.found);
  }
  Down(0, At(0, 5.9f));
  EXPECT_EQ(camera.GetObjectOfPointer(0), left);
  Up(0);
}

TEST_F(TouchTest, TheFingerThatMovesLeadsTheRoom) {
  for (auto [wrist, finger] :
       {std::pair{onNothing, Vector2{600, 700}}, {onWall, Vector2{600, 700}}, {onNothing, onWall}}) {
    for (bool restsFirst : {true, false}) {
      SCOPED_TRACE(Text(wrist.x, " ", finger.x, " ", restsFirst));
      camera.GoToRoom("Play", 0.5f);
      Down(restsFirst ? 0 : 1, restsFirst ? wrist : finger);
      Down(restsFirst ? 1 : 0, restsFirst ? finger : wrist);
      Wait(10);
      for (int step = 1; step <= 20; ++step) {
        Touches::Move(0, wrist + Vector2{step % 2 ? 0.8f : 0, 0});  // it trembles
        Move(1, finger + Vector2{static_cast<float>(10 * step), 0});
      }
      EXPECT_NEAR(CameraX(), -200 / 90.f, 0.4f);
      Up(1);
      Up(0);
      Wait(40);
    }
  }
}

TEST_F(TouchTest, AThumbThatHoldsAThingAtTheEdgeDoesNotRollTheRoom) {
  MakeToy({8.4f, 5});
  Down(0, At(8.4f, 5));
  for (int i = 0; i < 20; ++i) Move(0, At(8.4f, 5) + Vector2{static_cast<float>(i % 3), 0});
  EXPECT_EQ(CameraX(), 0);
  Move(0, At(8, 5));
  Move(0, At(8.4f, 5));
  Wait(10);
  EXPECT_GT(CameraX(), 0.1f) << "but a finger that carries it there does";
}

TEST_F(TouchTest, AToyInTheHandFallsWhenTheAppPauses) {
  auto& toy = MakeToy({0, 5});
  Down(0, At(0, 5));
  Move(0, At(1, 7));
  Wait(1);
  EXPECT_NEAR(toy.WorldPositionY(), 7, 0.01f);
  App::Pause(true);
  EXPECT_FALSE(toy.IsMoving());
  EXPECT_TRUE(toy.transform.IsBelow(Get<TYRoom>("Play").transform)) << "or else it isn't saved";
  EXPECT_EQ(camera.GetNumberOfInputs(), 0);
  App::Pause(false);
  camera.GoToRoom("Play", 0.5f);
  Wait(10);
  EXPECT_LT(toy.WorldPositionY(), 6.8f);
}

TEST_F(TouchTest, AToyWhoseFingerWentUnnoticedIsLetGo) {
  auto &toy = MakeToy({0, 5}), &other = MakeToy({3, 5});
  auto lose = [&] {
    Down(0, At(0, 5));
    Get<TYGameManager>("Game").SetEnabled(false);  // nobody listens while the finger lifts
    Up(0);
    Get<TYGameManager>("Game").SetEnabled(true);
    EXPECT_TRUE(toy.IsMoving());
  };
  lose();
  Down(0, At(3, 5));
  EXPECT_FALSE(toy.IsMoving());
  EXPECT_TRUE(other.IsMoving());
  Up(0);

  toy.SetWorldPosition({0, 5});
  lose();
  Down(0, onNothing);
  EXPECT_FALSE(toy.IsMoving());
  Up(0);

  toy.SetWorldPosition({0, 5});
  lose();
  camera.DropAllObjects();
  EXPECT_FALSE(toy.IsMoving());
}

TEST_F(TouchTest, AnObjectIsHandedOverOnlyToAFingerThatIsThere) {
  auto &toy = MakeToy({0, 5}), &other = MakeToy({3, 5});
  camera.SetDraggable(0, toy);
  EXPECT_EQ(camera.GetNumberOfInputs(), 0);
  EXPECT_FALSE(toy.IsMoving());

  Down(0, At(3, 5));
  EXPECT_TRUE(other.IsMoving());
  EXPECT_THROW(camera.SetDraggable(0, toy), std::logic_error) << "it holds one already";
  camera.SetDraggable(other, toy, {3, 6});
  EXPECT_FALSE(other.IsMoving());
  Move(0, At(4, 6));
  EXPECT_NEAR(toy.WorldPositionX(), 4, 0.01f);
  Up(0);
  EXPECT_FALSE(toy.IsMoving());

  Down(0, onNothing);
  camera.SetDraggable(-1, toy);
  EXPECT_TRUE(toy.IsMoving());
  EXPECT_TRUE(camera.InputsWithoutObjects().empty()) << "a finger that holds something slides nothing";
  camera.DropDraggable(toy);
  EXPECT_FALSE(toy.IsMoving());
}

static Ref<TYDraggableObject> chosenGift;

// As when it is chosen in a window that closes at once.
TEST_F(TouchTest, WhatAFingerIsGivenWhileItTouchesStaysInIt) {
  chosenGift = MakeToy({0, 5});
  auto give = [](Vector2) { TYCameraManager::Instance()->SetDraggable(0, *chosenGift); };
  camera.onPointerDown.Add(+give);
  Listen(wall);
  Down(0, onWall);
  camera.onPointerDown.Remove(+give);
  EXPECT_TRUE(chosenGift->IsMoving());
  Move(0, At(1, 6));
  EXPECT_EQ(camera.GetNumberOfInputs(), 1);
  Up(0);
  EXPECT_FALSE(chosenGift->IsMoving());
  EXPECT_EQ(Heard(), "") << "nothing else is pressed";
}

TEST_F(TouchTest, EventsTellWhatFreeFingersDo) {
  Listen(camera);
  Down(0, At(0, 5));
  EXPECT_EQ(Heard(), "onPointerDown onPointerDownUnderMenu onPointerStay ");
  Up(0);
  EXPECT_EQ(Heard(), "onPointerUp ");

  // Below world height 0 lies the drawer.
  camera.CameraTransform().SetPosition({0, 4, -100});
  Down(0, {800, 45});
  EXPECT_EQ(Heard(), "onPointerDown onUnderMoved onPointerStay ");
  Move(0, {700, 45});
  EXPECT_EQ(Heard(), "onUnderMoved onPointerStay ");
  EXPECT_EQ(CameraX(), 0);
}

}
