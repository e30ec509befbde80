#include "tests/fixtures/mall.h"

#include "core/rooms/camera_manager.h"
#include "core/rooms/room.h"
#include "core/rooms/room_navigator.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/animation/animator.h"
#include "engine/drawing/camera.h"
#include "engine/effects/particle_system.h"
#include "extensions/behaviours/motion/anim.h"
#include "extensions/behaviours/pictures/photo.h"
#include "extensions/behaviours/sockets/cyclic_spawner.h"
#include "extensions/behaviours/sounds/sound_player.h"
#include "extensions/characters/character_controller.h"
#include "extensions/household/cash_machine.h"
#include "extensions/playground/coin_ride.h"
#include "locations/mall/small_props.h"
#include "locations/mall/socket_placing.h"
#include "save/sharing.h"

namespace Tillory::Test {

using namespace Custom;

TEST_F(Mall, EverybodyOnTheTitleAppears) {
  Wait(5);
  auto groups = Thing("MainMenu").GetComponentsBelow<Animator>();
  ASSERT_FALSE(groups.empty());
  for (auto& group : groups) EXPECT_GT(group->transform.LocalScale().y, 0) << group->object.name;
}

class MallForecourt : public Mall {
 protected:
  MallForecourt() { Go("Forecourt"), Wait(1); }

  // Onto the road, which is free.
  template <class T>
  T& Bring(std::string_view part, float y = 1) {
    SceneObject& thing = Put(Text("mall-parts/", part), At(0, y), "Part");
    WaitFrames(3);
    return Get<T>(thing);
  }
  void TapKeys(int times) {
    for (; times > 0; --times) Tap("CashMachine/Keys");
  }
  Ref<TYDraggableObject> DrawNote() {
    TapKeys(5);
    Wait(2.5f);
    return Get<TYSocket>("CashMachine/Slot").FirstToy();
  }
};

TEST_F(MallForecourt, TheGlassDoorOpensForPeopleAndTapsAndShutsAgain) {
  Put("toys/duck", At(9, 0.5f), "Guest");
  Go("ToHall");
  for (auto [carried, picture] : {std::pair{"Guest", "sliding-door-1"}, {"CH_MallGuard", "sliding-door-4"}}) {
    Keep(carried, At(11, 1.2f));
    Wait(1.2f);
    EXPECT_EQ(Picture("ToHall/Leaves"), picture) << carried;
    LetGo();
    Wait(1.2f);
    EXPECT_EQ(Picture("ToHall/Leaves"), "sliding-door-1");
  }
  for (float secondsUntilRestart : {0.4f, 1.6f, 3.f}) {  // open, shutting, shut
    Go("Forecourt");
    Tap("ToHall");
    Wait(0.3f);
    EXPECT_EQ(Picture("ToHall/Leaves"), "sliding-door-4");
    Wait(secondsUntilRestart - 0.4f);
    if (secondsUntilRestart < 3) Restart(), Wait(3);
    EXPECT_EQ(Picture("ToHall/Leaves"), "sliding-door-1") << secondsUntilRestart;
  }
}

TEST_F(MallForecourt, TheCashMachineTakesACodeShowsAmountsAndLocksAgain) {
  auto screen = [] { return Picture("CashMachine/Screen"); };
  TapKeys(3);
  EXPECT_EQ(screen(), "");
  EXPECT_EQ(Picture("CashMachine/Star3") + Picture("CashMachine/Star4"), "screen-star");
  Wait(9);
  EXPECT_EQ(screen() + Picture("CashMachine/Star1"), "screen-locked");
  TapKeys(4);
  for (auto* amount : {"screen-sum-1", "screen-sum-2", "screen-sum-3", "screen-sum-1"}) {
    EXPECT_EQ(screen(), amount);
    Tap("CashMachine/Screen");
  }
  Restart();
  EXPECT_EQ(screen(), "screen-locked");
  TapKeys(7);  // the last two while it pays
  Wait(3);
  EXPECT_EQ(screen(), "screen-locked");
  EXPECT_EQ(Get<TYCMallCyclicSpawner>("CashMachine").getItems().size(), 1u);
}

TEST_F(MallForecourt, TheCashMachineNeverRunsOutWhereverItsNotesWent) {
  auto out = [] { return Get<TYCMallCyclicSpawner>("CashMachine").getItems(); };
  for (int i = 0; i < 7; ++i) ASSERT_TRUE(DrawNote());
  std::string oldest = out()[0]->object.name;
  Restart();
  ASSERT_TRUE(DrawNote());
  EXPECT_FALSE(Thing(oldest).IsActive());

  auto held = out()[0]->object.name, next = out()[1]->object.name;
  ASSERT_TRUE(Person("CH_MallBoy").socketData.leftHand->Receive(Get<TYDraggableObject>(held)));
  ASSERT_TRUE(DrawNote());
  EXPECT_TRUE(IsIn(held, "CH_MallBoy")) << "it isn't taken out of a hand";
  EXPECT_FALSE(Thing(next).IsActive());
  Get<TYDraggableObject>(held).DestroyMe();

  auto packed = out()[0]->object.name;
  next = out()[1]->object.name;
  SceneObject& bag = Put("packing/paper-bag", At(0, 1), "Purse");
  WaitFrames(3);
  ASSERT_TRUE(Get<TYSocket>(bag).Receive(Get<TYDraggableObject>(packed)));
  while (Thing(next).IsActive()) ASSERT_TRUE(DrawNote());
  EXPECT_TRUE(IsIn(packed, "Purse")) << "what lies about is taken first";
  Get<TYDraggableObject>(packed).DestroyMe();

  Get<TYSocket>("CashMachine/Slot").RemoveAll();
  for (auto& note : out()) note->transform.SetParent(&*Thing("ToFoodCourt").transform.Parent());
  Restart();
  Ref<TYDraggableObject> last;
  for (int i = 0; i < 3; ++i) {
    auto note = DrawNote();
    ASSERT_TRUE(note && note != last) << i;
    last = note;
  }
  Carry(last, "Rest/Bin");
  Wait(2);
  EXPECT_EQ(out().size(), 6u);
}

TEST_F(MallForecourt, TheRocketFliesItsRoundsAndFreesItsRider) {
  auto ride = []() -> auto& { return Get<TYCMallSlotMachine>("RidesCorner/Rocket"); };
  Vector2 rest = Position("Rocket/Car");
  ride().ignoreDraggable = true;
  Carry("CH_MallBoy", "Rocket/Car/Seat");
  Wait(2);
  EXPECT_GT(Position("Rocket/Car").y, rest.y + 0.8f);
  EXPECT_TRUE(ride().occupied->IsEnabled() && ride().soundManager->IsPlaying());
  EXPECT_FALSE(CanTouch("CH_MallBoy"));
  Wait(9);
  EXPECT_LT(Distance(Position("Rocket/Car"), rest), 0.1f);
  EXPECT_FALSE(ride().soundManager->IsPlaying());

  LookAway();
  Go("RidesCorner/Rocket");
  Wait(2);
  EXPECT_FALSE(ride().soundManager->IsPlaying()) << "coming back pays for no new ride";

  Carry("CH_MallBoy", At(-7, 0.6f));
  EXPECT_TRUE(ride().empty->IsEnabled());
  Carry("CH_MallBoy", "Rocket/Car/Seat");
  Wait(2);
  Restart();
  Go("RidesCorner/Rocket");
  Wait(2);
  EXPECT_LT(Distance(Position("Rocket/Car"), rest), 0.001f);
  EXPECT_TRUE(CanTouch("CH_MallBoy"));
}

TEST_F(MallForecourt, ThePinwheelThatIsLeftInATurnStandsStraightAfterwards) {
  Tap("RidesCorner/Pinwheel");
  Restart();
  EXPECT_NEAR(std::remainder(Thing("Pinwheel/Wheel").transform.LocalAngle(), 360.f), 0, 0.5f);
}

TEST_F(MallForecourt, ThePinwheelTurnsAndLeavesDriftOnlyHere) {
  Tap("RidesCorner/Pinwheel");
  EXPECT_GT(std::abs(std::remainder(Thing("Pinwheel/Wheel").transform.LocalAngle(), 360.f)), 30);
  Wait(3);
  EXPECT_NEAR(std::remainder(Thing("Pinwheel/Wheel").transform.LocalAngle(), 360.f), 0, 0.5f);
  Restart();
  Wait(3);
  auto& leaves = Get<ParticleSystem>("Forecourt/Leaves");
  EXPECT_GT(leaves.ParticleCount(), 1);
  Go("Hall");
  EXPECT_FALSE(leaves.IsEmitting());
}

// ---- What other props are built from

TEST_F(MallForecourt, ARideAnswersTapsAsItIsSet) {
  using enum TYCMallAnim::ActivatorChangeAction;
  auto& ride = Bring<TYCMallAnim>("ride");
  struct Case {
    bool loop;
    TYCMallAnim::ActivatorChangeAction effect;
    std::string_view seen;  // it runs, is paused, or rests
  };
  for (auto& test : {Case{true, Stop, "r-r"},
                     {true, Pause, "prp"},
                     {false, Pause, "rrr"},
                     {false, DoNothing, "rrr"},
                     {false, Stop, "rr-"}}) {
    ride.loop = test.loop;
    ride.activatorEffect = test.effect;
    ride.Enable();
    Wait(2.1f);
    std::string seen;
    for (int i = 0; i < 3; ++i) {
      Tap(ride);
      seen += ride.isPaused() ? 'p' : ride.anim->IsIn("Interactive") ? 'r' : '-';
      EXPECT_EQ(ride.sounds[0]->IsPlaying(), seen.back() == 'r');
      Wait(1.2f);
    }
    EXPECT_EQ(seen, test.seen);
  }
}

TEST_F(MallForecourt, ARideRestsWhileNobodyLooksAndGoesOnAfterBeingSavedPaused) {
  auto& ride = Bring<TYCMallAnim>("ride");
  ride.SetAnimatorSpeed(2);
  ride.PlayInteractiveState();
  Go("Hall");
  EXPECT_TRUE(ride.anim->IsIn("Default"));
  Go("Forecourt");
  EXPECT_TRUE(ride.anim->IsIn("Interactive"));
  ride.activatorEffect = TYCMallAnim::ActivatorChangeAction::Pause;
  Tap(ride);
  Restart();
  EXPECT_TRUE(Get<TYCMallAnim>("Part").isPaused());
  Tap("Part");
  EXPECT_EQ(Get<Animator>("Part").speed, 2);
  Get<TYCMallAnim>("Part").ResetAnimatorSpeed();
  EXPECT_EQ(Get<Animator>("Part").speed, 1) << "what it had before any save";
}

TEST_F(MallForecourt, ARideThatLocksItselfIsFreedByASave) {
  auto& ride = Bring<TYCMallAnim>("ride");
  ride.loop = false;
  ride.Play("Locking");
  Wait(1);
  EXPECT_FALSE(CanTouch(ride));
  TYSharing::Instance().TellBeforeSave();
  Wait(2);
  EXPECT_TRUE(CanTouch(ride)) << "its second flip doesn't lock it again";
  ride.Stop();
  ride.Play("Locking");
  Wait(1);
  EXPECT_FALSE(CanTouch(ride));
  Restart();
  EXPECT_TRUE(CanTouch("Part"));
}

TEST_F(MallForecourt, ARideRunsWhileSomebodySitsInItAlsoAfterARestart) {
  EXPECT_FALSE(Bring<TYCMallAnim>("seat-ride").isActive());
  auto runs = [] { return Get<Animator>("Part").IsIn("Interactive") && Get<TYCMallSoundManager>("Part").IsPlaying(); };
  Carry("CH_MallBoy", "Part/Seat");
  Wait(0.2f);
  EXPECT_TRUE(runs());
  Restart();
  Go("Part");
  Wait(0.5f);
  EXPECT_TRUE(runs());
  Carry("CH_MallBoy", At(4, 0.6f));
  EXPECT_TRUE(Get<Animator>("Part").IsIn("Default"));
  EXPECT_FALSE(Get<TYCMallSoundManager>("Part").IsPlaying());
}

TEST_F(MallForecourt, ARestoredRideDoesWhatItsAnimatorCallsFor) {
  Bring<TYCMallAnim>("seat-ride");
  Restart();
  Get<TYCMallAnim>("Part").Play("Showing");
  Wait(0.5f);
  EXPECT_GT(Get<ParticleSystem>("Part/Exhaust").ParticleCount(), 0);
  EXPECT_EQ(Get<SpriteRenderer>("Part/Arm").sortingOrder, 10);
  EXPECT_EQ(Get<SpriteRenderer>("Part/Arm/Hand").sortingOrder, 11);
  EXPECT_NEAR(TYCameraManager::Instance()->CameraTransform().Position().x, -57.5f, 0.01f);
  Wait(1);
  EXPECT_EQ(Room(), "Hall");
}

TEST_F(MallForecourt, OfAPlayAndAStopThatWaitTheLastOneCounts) {
  auto& sound = Bring<TYCMallSoundManager>("ride");
  sound.Play(1), sound.Stop(0), Wait(1.5f);
  EXPECT_FALSE(sound.IsPlaying());
  sound.Stop(1), sound.Play(0);
  EXPECT_FALSE(sound.IsPlaying()) << "not before the next frame";
  Wait(1.5f);
  EXPECT_TRUE(sound.IsPlaying());
  sound.Pause();
  EXPECT_FALSE(sound.IsPlaying());
  sound.UnPause(false), sound.Stop(1);
  EXPECT_FALSE(sound.Play(0));
  Wait(1.5f);
  EXPECT_FALSE(sound.IsPlaying());
}

TEST_F(MallForecourt, PhotographsAreReleasedAndComeBackAsTemplates) {
  auto& booth = Bring<TYCMallPhoto>("booth");
  auto& camera = SceneObject::Create("Lens").AddComponent<Camera>();
  camera.transform.SetPosition({0, 500, -10});
  camera.backgroundColor = {1, 0, 0, 1};
  booth.rCamera = RSceneObject(camera.object);
  auto& print = Get<TYDraggableObject>(Put("shop/note", At(2, 0.7f), "Print"));
  WaitFrames(2);
  auto& picture = Get<SpriteRenderer>(print);
  Vector2 size = picture.sprite->Size();
  booth.Capture(0, 0, 1);
  booth.Capture(100, 50, 1);
  booth.Capture(print, 2);
  std::vector<Ref<Sprite>> others;
  for (int i = 0; i < 20; ++i) others.push_back(booth.Capture(100, 50, 3));
  auto left = [&] { return std::ranges::count_if(others, [](auto& sprite) { return !!sprite; }); };
  EXPECT_LE(left(), 2);
  {
    KeptPhotograph cabin = booth.Capture(100, 50, 1);
    std::vector<KeptPhotograph> list{others.back(), cabin};
    cabin = booth.Capture(100, 50, 1);
    for (int i = 0; i < 5; ++i) booth.Capture(100, 50, 1);
    EXPECT_TRUE(Ref<Sprite>(cabin) && Ref<Sprite>(list[0]) && Ref<Sprite>(list[1]));
    EXPECT_EQ(Ref<Sprite>(list[0])->texture->Width(), 300);
  }
  booth.Capture(100, 50, 1);
  EXPECT_EQ(left(), 0);
  EXPECT_LT(Distance(picture.sprite->Size(), size), 0.02f);
  EXPECT_EQ(picture.sprite->texture->Pixel(5, 5).r, 255);
  EXPECT_FALSE(camera.IsEnabled());
  Restart();
  EXPECT_EQ(Picture("Print"), "screen-sum-2");
}

TEST_F(MallForecourt, APlainPhotographHasThePixelsOfItsPrintAndABallIsMovedEvenly) {
  auto& print = Get<TYDraggableObject>(Put("shop/note", At(2, 0.7f)));
  auto& lens = SceneObject::Create("Lens");
  auto& camera = lens.AddComponent<Camera>();
  camera.transform.SetPosition({0, 500, -10});
  camera.backgroundColor = {0, 1, 0, 1};
  auto& taker = lens.AddComponent<TYCMallTavik>();
  WaitFrames(2);
  auto& picture = Get<SpriteRenderer>(print);
  int width = static_cast<int>(picture.sprite->rect.width);
  taker.Capture(camera, print);
  EXPECT_EQ(picture.sprite->texture->Width(), width);
  EXPECT_EQ(picture.sprite->texture->Pixel(5, 5).g, 255);
  EXPECT_FALSE(camera.IsEnabled());
  taker.StartMove(lens.transform, {0, 0}, {4, 2}, 2);
  Wait(1);
  EXPECT_LT(Distance(Position(lens), Vector2{2, 1}), 0.1f);
}

TEST_F(MallForecourt, ALeverShowsItsPicturesAndRocksBeforeItIsFree) {
  Bring<Transform>("lever");
  Tap("Part");
  EXPECT_EQ(Picture("Part"), "screen-sum-2");
  Wait(0.85f);
  EXPECT_EQ(Picture("Part"), "screen-sum-1");
  EXPECT_NEAR(Thing("Part").transform.LocalAngle(), 20, 2);
  EXPECT_FALSE(CanTouch("Part"));
  Wait(1.2f);
  Tap("Part");
  Restart();
  EXPECT_EQ(Picture("Part"), "screen-sum-1");
  EXPECT_NEAR(Thing("Part").transform.LocalAngle(), 0, 0.01f);
  EXPECT_TRUE(CanTouch("Part"));
}

TEST_F(MallForecourt, ABalloonBurstsAtTheThirdTapAndComesBackAfterARestart) {
  Bring<TYCMallBreak>("balloon");
  Sounds();
  for (int i = 0; i < 3; ++i) Tap("Part");
  EXPECT_EQ(Sounds(), "key key pay ");
  Restart();
  EXPECT_EQ(Picture("Part"), "");
  Wait(15.5f);
  EXPECT_EQ(Picture("Part"), "teddy");
  for (int i = 0; i < 3; ++i) Tap("Part");
  EXPECT_GT(Get<ParticleSystem>("Part").ParticleCount(), 0);
}

TEST_F(MallForecourt, APuzzleTakesOnlyItsPiecesAndHintsAtThem) {
  Bring<TYCMallDraggableFilter>("puzzle");
  Put("toys/duck", At(3, 0.7f), "Stranger");
  Restart();
  EXPECT_EQ(Get<TYCMallDraggableFilter>("Part").id.size(), 1u);
  for (auto [toy, belongs] : {std::pair{"Stranger", false}, {"Part/Pieces/Piece", true}}) {
    Keep(toy, Position("Part/Hole") - Vector2{0, 0.4f});
    EXPECT_EQ(Picture("Part/Hint"), belongs ? "duck" : "");
    LetGo();
    Wait(1);
    EXPECT_EQ(Get<TYSocket>("Part/Hole").Count(), belongs);
    EXPECT_EQ(Picture("Part/Hint"), "");
  }
}

TEST_F(MallForecourt, PlacesWithinPlacesAreBakedAndSaved) {
  Bring<TYCMallSocketPositions>("stand", 4);
  Put("toys/duck", At(3, 0.7f), "Model");
  Restart();
  auto& deepest = Get<TYCMallSocketPositions>("Part").items.at(0).childs.at(0).childs.at(0);
  EXPECT_EQ(deepest.name, "Deepest");
  EXPECT_EQ(deepest.position, Ref(Thing("Part/Foot").transform));
  EXPECT_EQ(deepest.rotation.z, 5);
  Carry("Model", "Part");
  Wait(0.5f);
  EXPECT_LT(Distance(Position("Model/Sprites"), Position("Part/Peg")), 0.01f);
  Carry("Model", At(3, 0.7f));
  EXPECT_NEAR(Thing("Model/Sprites").transform.LocalPosition().y, 0.1f, 0.001f);
}

TEST_F(MallForecourt, AGongSoundsWhenSomethingFallsOnIt) {
  Bring<TYCMallCollision>("gong", 3);
  Carry(Put("toys/duck", At(3, 0.7f)), At(0, 5));
  Wait(1.5f);
  EXPECT_TRUE(Heard("pay"));
}

}
