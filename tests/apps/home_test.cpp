/*
 * One app is driven by touches that are given as places in its world. Seen brings a place before
 * the camera, Pixel turns it into a point on the screen, and TapOn and Carry make gestures of
 * these. Two static strings gather logged errors and the sounds that don't loop: GoTo clears the
 * sounds, and the errors are checked as a test is torn down. The film tests and the last test
 * build their own objects in the same scene and call them directly, without touches.
 */
#include <set>

#include "core/drawer/bottom_menu.h"
#include "core/rooms/camera_manager.h"
#include "core/rooms/room.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/log.h"
#include "engine/sound/audio_source.h"
#include "engine/time/calendar.h"
#include "extensions/behaviours/frames/click_object_animation.h"
#include "extensions/behaviours/frames/click_object_enabler.h"
#include "extensions/household/clock.h"
#include "tests/fixtures/played_room.h"

namespace Tillory::Test {

using namespace Extensions;

// The first app of the family, played as a child does. The clocks begin at 15:20.
class HomeTest : public PlayedRoom {
 protected:
  // Prepare runs inside the argument list and so before the base class starts the app. Clock, time
  // zone and observers are thus in place for whatever happens during the start.
  HomeTest() : PlayedRoom(1600, 900, (Prepare(), "home")) { GoTo("Bedroom"); }
  ~HomeTest() override {
    ObserveSound(nullptr);
    ObserveLog(nullptr);
    // Makes any error logged during a test fail it, whatever the test itself looks at. The
    // observers are taken off first.
    EXPECT_EQ(errors, "");
  }

  static void Prepare() {
    setenv("TZ", "UTC", 1);
    // Beyond whole days this leaves 55200 seconds, which is 15 hours and 20 minutes. It is that
    // time on the clocks because the zone has been set to UTC.
    Calendar::Set(1767280800);
    errors.clear();
    ObserveLog([](LogLevel level, std::string_view text) {
      if (level == LogLevel::Error) errors += Text(text, "\n");
    });
    ObserveSound([](const AudioSource& source) {
      if (!source.loop) sounds += source.Clip()->name + " ";  // not the music
    });
  }
  void GoTo(std::string_view room, float place = 0.5f) {
    TYCameraManager::Instance->GoToRoom(room, place);
    Wait(1);
    // What sounded on the way doesn't count. TapOn and Carry move the camera without coming
    // through here, so a test's sounds add up over several gestures.
    sounds.clear();
  }
  static std::string Room() { return DrivenGame::room(); }
  static SceneObject& Thing(std::string_view path) {
    auto found = FindNamed(path);
    EXPECT_TRUE(found) << path;
    return *found;
  }
  // Brings a place in the world into view, and says where on the screen it is.
  Vector2 Seen(Vector2 place) {
    auto& room = *TYCameraManager::Instance->CurrentRoom();
    // The camera has to move before Pixel is asked, as the point on the screen depends on where it
    // stands.
    TYCameraManager::Instance->GoToRoom(room, TYCameraManager::PlaceInRoom(room, place.x));
    return Pixel(place);
  }
  static Vector2 Pixel(Vector2 place) {
    float camera = TYCameraManager::Instance->CameraTransform().Position().x;
    // The screen is 1600 wide with the camera at 800, and a unit is 90 pixels. A place 2 to the
    // right of the camera at height 3 gives 800 + 180 = 980 and 270.
    return {800 + 90 * (place.x - camera), 90 * place.y};
  }
  void TapOn(std::string_view path, Vector2 offset) { Tap(Seen(Vector2(Thing(path).transform.Position()) + offset)); }
  // Takes a thing by its middle and lets it go with its foot at another place.
  void Carry(std::string_view path, Vector2 to) { Carry(Thing(path), to); }
  void Carry(SceneObject& thing, Vector2 to) {
    // Positions are those of the foot. The same grip is added at both ends, so the foot arrives at
    // to although the finger is 0.3 above it.
    Vector2 from = thing.transform.Position(), grip{0, 0.3f};
    Vector2 finger = Seen(from + grip);
    Down(0, finger);
    Wait(9);
    // Goes in ten equal steps. Pixel is asked anew in each, so the target stays right if the
    // camera has moved meanwhile; nothing here brings it into view, so it should lie near the
    // thing.
    for (int i = 1; i <= 10; ++i) Move(0, Lerp(finger, Pixel(to + grip), static_cast<float>(i) / 10));
    Wait(4);
    Up(0);
    // Time to fall and settle, so that callers can check the resting place at once.
    Wait(45);
  }

  static inline std::string errors, sounds;
};

TEST_F(HomeTest, AllThingsStayWhereTheyStand) {
  std::vector<std::pair<Ref<TYDraggableObject>, Vector3>> places;
  for (auto& toy : Scene::Current().FindAll<TYDraggableObject>()) {
    // What lies in the drawer at the bottom is left out, as it doesn't stand in a room.
    if (!BottomMenu::ContainsObjectSlowCheck(toy->object)) places.emplace_back(toy, toy->transform.Position());
  }
  // Guards against a loop over nothing, which would pass without having checked a single toy.
  EXPECT_GT(places.size(), 30u);
  Wait(60);
  for (auto& [toy, place] : places) {
    EXPECT_LT(Distance(toy->transform.Position(), place), 0.001f) << toy->object.name;
  }
}

TEST_F(HomeTest, WhatIsThrownAtTheFrontStaysInTheRoom) {
  auto& toy = *Thing("Things/Star").GetComponent<TYDraggableObject>();
  for (std::string_view room : {"Bedroom", "Kitchen"}) {
    SCOPED_TRACE(room);
    GoTo(room);
    // Put in the middle of the view, so that Pixel gives a point on the screen without moving the
    // camera.
    toy.SetWorldPosition({TYCameraManager::Instance->CameraTransform().Position().x, 0.7f});
    Vector2 finger = Pixel(toy.WorldPosition() + Vector2{0, 0.3f});
    Down(0, finger);
    // Two quick moves, 60 pixels to the right and 4 up in all, and then the release with no rest
    // between, which makes it a throw.
    for (int i = 1; i <= 2; ++i) Move(0, finger + Vector2{30.f * static_cast<float>(i), 2.f * static_cast<float>(i)});
    Up(0);
    EXPECT_TRUE(toy.IsFalling());
    Wait(60);
    // The toy has to land near the front edge of the floor, at 0.3, and not fall past it.
    EXPECT_NEAR(toy.WorldPositionY(), 0.3f, 0.05f);
    EXPECT_FALSE(toy.IsFalling());
  }
}

TEST_F(HomeTest, DoorsLeadToAndFroAndTheBackKeyOut) {
  TapOn("Bedroom/Things/Door", {0, 2});
  // The door may open at once or within four steps. The wait is made only in the second case, so a
  // quick door isn't missed.
  EXPECT_TRUE(Thing("Bedroom/Things/Door/Open").IsActive() || (Wait(4), Thing("Bedroom/Things/Door/Open").IsActive()));
  Wait(30);
  EXPECT_EQ(Room(), "Kitchen");
  EXPECT_FALSE(Thing("Bedroom/Things/Door/Open").IsActiveSelf()) << "it closes by itself";
  TapOn("Kitchen/Things/Door", {0, 2});
  Wait(15);
  EXPECT_EQ(Room(), "Bedroom");

  GoTo("Kitchen");
  // The second "Menu" is meant: a press in the menu must leave the player there.
  for (std::string_view room : {"Bedroom", "Menu", "Menu"}) {
    Touches::PressBack();
    Wait(1);
    EXPECT_EQ(Room(), room);
  }
  // The kitchen is visited again to be the last room before the menu, which is where Play should
  // lead.
  GoTo("Kitchen");
  GoTo("Menu");
  Tap(Pixel(Thing("Menu/Play").transform.Position()));
  EXPECT_EQ(Room(), "Kitchen") << "play goes on where it was left";
}

TEST_F(HomeTest, AWallAnswersATapAndLetsASwipePass) {
  auto& mouse = *Thing("Bedroom/Things/Mouse").GetComponent<TYEClickObjectAnimation>();
  Vector2 place = Thing("Bedroom").transform.Position() + Vector3{-5, 5.4f}, wall = Seen(place);
  float camera = TYCameraManager::Instance->CameraTransform().Position().x;
  Down(0, wall);
  // Twenty moves of 20 pixels are 400, or about 4.4 units, far more than the one unit by which the
  // camera has to follow.
  for (int i = 1; i <= 20; ++i) Move(0, wall - Vector2{20.f * static_cast<float>(i), 0});
  Up(0);
  Wait(30);
  EXPECT_GT(TYCameraManager::Instance->CameraTransform().Position().x, camera + 1);
  // The touch began on the mouse's place, yet as a swipe it must not have set the mouse going.
  EXPECT_EQ(mouse.index, 0);

  // The swipe has moved the camera, so the old point on the screen no longer shows this place.
  Tap(Seen(place));
  Wait(30);
  EXPECT_TRUE(mouse.objects[3]->IsActive());
  // Holds for both gestures, since nothing has cleared the sounds: a knock from the swipe would
  // stand here as a second one.
  EXPECT_EQ(sounds, "knock squeak ");
}

TEST_F(HomeTest, TheBoxTakesToysAndHooksTakeHats) {
  Vector2 box = Thing("Chest").transform.Position(), hook = Thing("Hooks/Hook2").transform.Position();
  // The order matters: the third case brings the hat to Hook2, and the fifth takes it from there.
  // An empty taker means that no socket may hold the thing, as with a boat at a hook or a hat over
  // the box.
  for (auto [thing, to, taker] : {std::tuple{"Shelf/Middle/Duck", box + Vector2{0, 0.8f}, "Inside"},
                                  {"Things/Star", box + Vector2{0.3f, 2.6f}, "Inside"},  // it falls in
                                  {"Hook1/Hat", hook, "Hook2"},
                                  {"Shelf/Middle/Boat", hook - Vector2{0, 0.3f}, ""},
                                  {"Hook2/Hat", box + Vector2{0, 0.8f}, ""}}) {
    SCOPED_TRACE(thing);
    // Fetched before the carry, because the path no longer fits once the toy has changed its
    // parent.
    auto& toy = *Thing(thing).GetComponent<TYDraggableObject>();
    Carry(thing, to);
    auto socket = toy.CurrentSocketParent();
    EXPECT_EQ(socket ? socket->object.name : "", taker);
  }
}

TEST_F(HomeTest, ATapLeavesAHatOnItsHook) {
  // Tries the hat left of its middle, at it and right of it, as a tap anywhere on it must not take
  // it down.
  for (float x : {-0.5f, 0.f, 0.5f}) {
    TapOn("Things/Hooks/Hook1/Hat", {x, 0.2f});
    Wait(20);
    EXPECT_TRUE(FindNamed("Hook1/Hat")) << x;
  }
}

TEST_F(HomeTest, AHatGoesFromHeadToHeadAndAlongWithWhoWearsIt) {
  // Kept by reference, since "Hook1/Hat" names it just until the first carry.
  auto& hat = Thing("Hook1/Hat");
  auto& dog = Thing("Bedroom/Things/Dog");
  for (std::string_view wearer : {"Father", "Baby", "Dog"}) {
    SCOPED_TRACE(wearer);
    auto& head = Thing(Text("Bedroom/Things/", wearer, "/Sprites/Head/Hat")).transform;
    Carry(hat, Vector2(head.Position()) + Vector2{0.2f, 0.2f});
    EXPECT_EQ(hat.transform.ParentPointer(), &head);
  }
  // The dog wears the hat last, so their distance now is the one that has to survive the dog's
  // being carried.
  Vector2 before = hat.transform.Position() - dog.transform.Position();
  Carry(dog, Vector2(dog.transform.Position()) + Vector2{3, -0.1f});
  EXPECT_LT(Distance(Vector2(hat.transform.Position() - dog.transform.Position()), before), 0.1f);
}

TEST_F(HomeTest, BlocksMakeATowerThatIsCarriedByItsLowestOne) {
  auto &arch = Thing("Arch"), &star = Thing("Things/Star"), &heart = Thing("Things/Heart");
  // Reads the block's place when it is called, so the lower block has to be at rest. It lets go at
  // 0.8 above the foot, a little higher than the 0.66 at which a block comes to lie, and slightly
  // to the side.
  auto above = [](SceneObject& block) { return Vector2(block.transform.Position()) + Vector2{0.1f, 0.8f}; };
  // First clears star and heart from where they stand to the floor beside each other, so that the
  // tower is built from separate blocks.
  Carry(star, Vector2(arch.transform.Position()) + Vector2{-2, -2});
  Carry(heart, Vector2(arch.transform.Position()) + Vector2{-1, -2});
  Carry(star, above(arch));
  Carry(heart, above(star));
  Carry(arch, Vector2(Thing("Bedroom").transform.Position()) + Vector2{4, 0.7f});
  // Only the arch is carried, yet all three heights are checked: 0.7, then 0.7 + 0.66 = 1.36, then
  // 1.36 + 0.66 = 2.02.
  EXPECT_NEAR(arch.transform.Position().y, 0.7f, 0.05f);
  EXPECT_NEAR(star.transform.Position().y, 1.36f, 0.05f);
  EXPECT_NEAR(heart.transform.Position().y, 2.02f, 0.05f);
}

TEST_F(HomeTest, FurnitureAlongTheWallHidesNoToy) {
  auto& toy = Thing("Things/Star");
  for (std::string_view furniture : {"Bedroom/Things/Nightstand", "Kitchen/Things/Counter2", "Kitchen/Things/Fridge"}) {
    SCOPED_TRACE(furniture);
    Vector2 place = Thing(furniture).transform.Position();
    // "Bedroom" and "Kitchen" both have seven letters, so the first seven name the room. A piece
    // in a room with a longer or shorter name would need another way.
    GoTo(furniture.substr(0, 7));
    Seen(place);
    toy.GetComponent<TYDraggableObject>()->SetWorldPosition({place.x, 0.6f});
    Carry("Star", {place.x, 2.1f});
    // Let go at 2.1 before the furniture, the toy has to come down below 1.6 and not stay up
    // there.
    EXPECT_LT(toy.transform.Position().y, 1.6f);
  }
}

TEST_F(HomeTest, AnOpenFridgeHandsOutItsFoodAndTakesMore) {
  GoTo("Kitchen", 0);
  Vector2 fridge = Thing("Fridge").transform.Position();
  EXPECT_FALSE(Thing("Fridge/Open/Upper/Milk").IsActive());
  TapOn("Fridge", {0, 3});
  Wait(10);
  ASSERT_TRUE(Thing("Fridge/Open/Upper/Milk").IsActive());
  // Milk goes out and the pie moves to another shelf, so that one thing has left the fridge and
  // one is still inside when it closes.
  Carry("Upper/Milk", fridge + Vector2{2, -1});
  Carry("Top/Pie", fridge + Vector2{-0.3f, 1.5f});
  EXPECT_TRUE(FindNamed("Upper/Pie"));
  TapOn("Fridge", {-1.7f, 1.5f});  // the knob on its open door
  Wait(10);
  // Closing hides what is in the fridge. The milk, now outside, stays visible, while the pie has
  // to vanish with its new shelf.
  EXPECT_TRUE(FindNamed("Milk")->IsActive());
  EXPECT_FALSE(Thing("Upper/Pie").IsActive());
}

// ---- Lights

TEST_F(HomeTest, ALightFadesInAndOutWhileTheCordIsPulled) {
  SceneObject& lamp = Thing("Nightstand/Top/Lamp");
  auto& light = *lamp.transform.Find("On");
  // An inactive light counts as 0, whatever alpha its color still has.
  auto alpha = [&] { return light.object.IsActive() ? light.GetComponent<SpriteRenderer>()->color.a : 0; };
  TapOn("Nightstand/Top/Lamp", {0, 1});
  Wait(3);
  // Three steps after the tap the light has to be between dark and full, which shows that it fades
  // and doesn't jump.
  EXPECT_GT(alpha(), 0.1f);
  EXPECT_LT(alpha(), 0.8f);
  TapOn("Nightstand/Top/Lamp", {0, 1});  // too soon
  Wait(30);
  EXPECT_EQ(alpha(), 1);
  EXPECT_TRUE(lamp.transform.Find("Pulled")->object.IsActive());
  TapOn("Nightstand/Top/Lamp", {0, 1});
  Wait(30);
  EXPECT_EQ(alpha(), 0);
  EXPECT_TRUE(lamp.transform.Find("Cord")->object.IsActive());
  // One sound each way: the tap that came too soon has neither turned the light off nor been
  // heard.
  EXPECT_EQ(sounds, "switch-on switch-off ");
}

// ---- Clocks

TEST_F(HomeTest, AClockHurriesAndATapTakesItFourHoursOn) {
  auto& clock = *Thing("Bedroom/Things/Clock").GetComponent<TYEClock>();
  auto hands = [&] {
    // Brings angles into -180 to 180, and the differences below are treated the same way, so a
    // hand that passes the top doesn't seem to leap by a full turn.
    return std::pair{std::remainder(clock.arm1->LocalAngle(), 360.f), std::remainder(clock.arm2->LocalAngle(), 360.f)};
  };
  // So many seconds after 15:20 it is so many minutes later.
  auto before = hands();
  Wait(30);
  auto after = hands();
  // Thirty steps are one second and so one minute on this clock: the hour hand goes 30 / 60 = 0.5
  // degrees, the minute hand 360 / 60 = 6. The angles fall as the hands advance, hence before
  // minus after.
  EXPECT_NEAR(std::remainder(before.first - after.first, 360.f), 0.5f, 0.01f);
  EXPECT_NEAR(std::remainder(before.second - after.second, 360.f), 6, 0.01f);
  TapOn("Bedroom/Things/Clock", {0, 0.3f});
  Wait(6);
  // In six steps the minute hand would go little more than one degree by itself, so over 20 can
  // come only from the tap.
  EXPECT_GT(std::abs(std::remainder(hands().second - after.second, 360.f)), 20) << "the hands spin";
  Wait(40);
  // Four hours are 4 * 30 = 120 degrees. The tolerance covers the time that runs on meanwhile: 46
  // steps are about a minute and a half, less than one degree.
  EXPECT_NEAR(std::remainder(after.first - hands().first, 360.f), 120, 1.6f);
  EXPECT_EQ(sounds, "clock ");
}

// ---- Pictures in turn

class FilmTest : public HomeTest {
 protected:
  struct Film {
    TYEClickObjectAnimation& animation;
    std::string seen;  // the number of each new frame; > and < where a run passed an end

    void Note() {
      for (size_t i = 0; i < animation.objects.size(); ++i) {
        // One character for each frame, so a film here can have ten frames at most.
        char name = static_cast<char>('0' + i);
        // Notes a frame when it differs from the last one noted. A run that begins on the frame
        // where the former ended therefore doesn't write it again.
        if (animation.objects[i]->IsActive() && (last != name || seen.empty())) seen += last = name;
      }
    }
    char last = 0;
  };

  static Film Make(int frames) {
    auto& animation = SceneObject::Create("Film").AddComponent<TYEClickObjectAnimation>();
    for (int i = 0; i < frames; ++i) animation.objects.push_back(SceneObject::Create(Text("Frame", i)));
    return {animation, {}};
  }
  // Plays it so often, with time to come to its end.
  void Play(Film& film, int times) {
    // Gives the new component a step before the first look, and lets the caller set its fields
    // between Make and Play.
    Wait(1);
    film.Note();
    for (; times > 0; --times) {
      film.animation.PlayAnimation();
      for (int i = 0; i < 20; ++i) {
        film.Note();
        Wait(1);
      }
      film.seen += ' ';
    }
  }
};

TEST_F(FilmTest, RunsToAnEndAndTurnsOrBeginsAnew) {
  struct Case {
    int frames;
    bool circularPlay, inverse;
    int index;
    std::string_view seen;
  };
  // Without circularPlay the second run turns back from 3, which is noted already, and so reads
  // "210". With it each run begins at the first frame again. A single frame leaves just the three
  // spaces of the runs. An index of 9 shows nothing new in the first run and is back in range for
  // the second.
  for (auto& test : {Case{4, false, false, 0, "0123 210 123 "},
                     {4, true, false, 0, "0123 0123 0123 "},
                     {4, true, true, 3, "3210 3210 3210 "},
                     {1, false, false, 0, "0   "},
                     {4, false, false, 9, " 3210 123 "}}) {  // out of a damaged save
    SCOPED_TRACE(test.seen);
    Film film = Make(test.frames);
    film.animation.circularPlay = test.circularPlay;
    film.animation.inverse = test.inverse;
    film.animation.index = test.index;
    Play(film, 3);
    EXPECT_EQ(film.seen, test.seen);
    EXPECT_FALSE(film.animation.isPlaying);
    EXPECT_FALSE(film.animation.isInOriginalState());
  }
}

TEST_F(FilmTest, TellsOfItsEndsBeforeItTurns) {
  // Static, because the handlers are plain function pointers and can capture nothing. It is
  // cleared at once for the case that the test is run repeatedly in one process.
  static std::string told;
  told.clear();
  Film film = Make(3);
  film.animation.onEndAnimReached.Add(
      +[](Sender sender) { told += Text("end ", static_cast<TYEClickObjectAnimation&>(sender).index, " "); });
  film.animation.onStartAnimReached.Add(+[](Sender sender) {
    auto& animation = static_cast<TYEClickObjectAnimation&>(sender);
    told += Text("start ", animation.index, " ");
    // Without this the loop would go on for the rest of the 60 steps and tell of more ends.
    animation.StopAnimation();  // the end of a loop
  });
  film.animation.loop = true;
  film.animation.PlayAnimation();
  Wait(60);
  // Three frames have the numbers 0 to 2, so the handlers see an index that is one past either
  // end, before it has been brought back.
  EXPECT_EQ(told, "end 3 start -1 ");
}

TEST_F(FilmTest, TwinsFollow) {
  Film film = Make(3), twin = Make(3);
  twin.animation.object.AddComponent<TYIdentifier>();
  // The second reference is empty on purpose: playing and resetting have to pass over it.
  film.animation.twins = {RComponent(Ref<Component>(twin.animation)), RComponent()};
  Play(film, 1);
  EXPECT_TRUE(twin.animation.objects[2]->IsActive());
  film.animation.ResetAnimation();
  EXPECT_TRUE(twin.animation.objects[0]->IsActive());
  // Twin 1 is the empty reference, and 2 lies beyond the list of two. Both have to give nothing.
  EXPECT_FALSE(film.animation.GetTwin(1));
  EXPECT_FALSE(film.animation.GetTwin(2));
}

// ---- One of several, by lot

TEST_F(HomeTest, ATapShowsAnyChildAndHidesTheOthers) {
  auto& prop = SceneObject::Create("Prop").AddComponent<TYEEnableRandomObject>();
  auto& box = SceneObject::Create("Box").AddComponent<TYIdentifier>();
  for (int i = 0; i < 3; ++i) SceneObject::Create("Card").transform.SetParent(&box.transform, false);
  prop.enableChild.SetTarget(box.transform);
  std::set<int> shown;
  // If the lot is even, one of three cards is missed in 30 draws with a chance of about 3 *
  // (2/3)^30, less than one in fifty thousand.
  for (int i = 0; i < 30; ++i) {
    Wait(3);
    prop.ForceOnPointerDown(prop, {}, true);
    int count = 0;
    for (auto* card : box.transform.Children()) {
      // A card counts as shown by its height of 0, not by being active, as the others are moved
      // away from there.
      if (card->LocalPosition().y != 0) continue;
      shown.insert(card->SiblingIndex());
      ++count;
    }
    EXPECT_EQ(count, 1);
  }
  EXPECT_EQ(shown.size(), 3u);
}

}
