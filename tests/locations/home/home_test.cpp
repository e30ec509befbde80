/*
 * Tests the house as a whole and the things that furnish it: the way from room to room, toys and
 * furniture moved by finger, pictures shown frame by frame, and a random choice among children.
 * Furniture tests bring their things into the free middle of the street, act on them by name and
 * then compare places, sockets or the list of sounds. The animation tests need no room: they build
 * a film of bare objects, play it and compare the order of its frames as text. Positions and
 * angles are compared with tolerances, texts exactly.
 */
#include <set>

#include "core/drawer/bottom_menu.h"
#include "core/rooms/camera_manager.h"
#include "core/rooms/room.h"
#include "core/rooms/room_navigator.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/input/touches.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "extensions/behaviours/taps/click_object_enabler.h"
#include "extensions/characters/character_controller.h"
#include "extensions/household/clock.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using namespace Extensions;

// ---- The plan of the house

static std::vector<std::string> RoomsToPlayIn() {
  std::vector<std::string> names;
  // Leaves out the first entry, where the test of the arrows has to tap Play before it can walk.
  // There must be at least one room, because subspan(1) is undefined on an empty list.
  for (auto& room : std::span(TYGeneralGameManager::Instance()->rooms).subspan(1)) names.push_back(room.RoomName);
  return names;
}

TEST_F(Home, AToyGoesAlongUpTheStairs) {
  Go("LivingRoom");
  // The duck is held over the way up and never put down in the new room, yet it has to belong
  // there afterwards.
  Hold(Put("toys/duck", At(0, 0.35f), "Guest"), "ToLanding", 1.2f);
  Wait(2);
  EXPECT_EQ(Room(), "Landing");
  EXPECT_TRUE(IsIn("Guest", "Landing"));
}

TEST_F(Showroom, ArrowsLeadThroughAllRooms) {
  auto rooms = RoomsToPlayIn();
  Tap("Play");
  for (auto& room : rooms) {
    EXPECT_EQ(Room(), room);
    Tap("Signpost/Onward");
  }
  // One step onward from the last room leads to the first again, and one step back from there to
  // the last.
  EXPECT_EQ(Room(), rooms.front());
  Tap("Signpost/Back");
  EXPECT_EQ(Room(), rooms.back());
}

TEST_F(Home, AllThingsStayWhereTheyStand) {
  // Has to happen before time passes: people who moved into the menu would change their places
  // during the wait.
  for (auto& person : TYECharacterController::characters) person->addToMenu = false;
  std::vector<std::pair<Ref<TYDraggableObject>, Vector3>> places;
  for (auto& toy : Scene::Current().FindAll<TYDraggableObject>()) {
    if (!BottomMenu::ContainsObjectSlowCheck(toy->object)) places.emplace_back(toy, toy->transform.Position());
  }
  // Makes sure that the loop below has something to compare and does not pass on an empty list.
  EXPECT_GT(places.size(), 30u);
  Wait(2);
  for (auto& [toy, place] : places) {
    EXPECT_LT(Distance(toy->transform.Position(), place), 0.001f) << toy->object.name;
  }
}

// ---- Furniture and toys

// In the middle of the street, which stays free: each test brings its own things.
class HomeThings : public Home {
 protected:
  HomeThings() { Go("Street"); }

  // A quick finger from one place in view to another.
  void Swipe(Vector2 from, Vector2 to, int frames) {
    Camera& camera = TYCameraManager::Instance()->GameCamera();
    // Both ends are turned into screen places before the finger goes down. The swipe may scroll
    // the room, and places worked out on the way would then shift with the camera.
    Vector2 first = camera.WorldToScreen(from), last = camera.WorldToScreen(to);
    Touches::Down(0, first), WaitFrames(1);
    // Counts up to and including the last step, so the finger ends exactly on its goal. With two
    // frames it is halfway after the first and there after the second.
    for (int i = 1; i <= frames; ++i)
      Touches::Move(0, Lerp(first, last, static_cast<float>(i) / static_cast<float>(frames))), WaitFrames(1);
    Touches::Up(0), WaitFrames(1);
  }
  void Bring(std::initializer_list<std::tuple<const char*, const char*, Vector2>> things) {
    for (auto& [name, prefab, place] : things) Put(prefab, At(place.x, place.y), name);
    // Gives the new things two frames to settle and then empties the list of sounds, so that a
    // test finds only what it caused itself.
    WaitFrames(2);
    Sounds();
  }
};

TEST_F(HomeThings, WhatIsThrownAtTheFrontStaysInTheRoom) {
  for (const char* room : {"Street", "Landing"}) {
    SCOPED_TRACE(room);
    Go(room);
    auto& toy = Get<TYDraggableObject>(Put("toys/block-star", At(0, 0.7f)));
    WaitFrames(2);
    // Two frames make this a throw and not a careful carry: the toy is still falling when the
    // finger is lifted and must come to rest near the front edge at a height of 0.3.
    Swipe(At(0, 1), At(0.67f, 1.04f), 2);
    EXPECT_TRUE(toy.IsFalling());
    Wait(2);
    EXPECT_NEAR(toy.WorldPositionY(), 0.3f, 0.05f);
    EXPECT_FALSE(toy.IsFalling());
  }
}

TEST_F(HomeThings, AWallAnswersATapAndLetsASwipePass) {
  Bring({{"Mouse", "house/mousehole", {0, 2.3f}}});
  auto& mouse = Get<TYEClickObjectAnimation>("Mouse");
  // Moves 4.4 to the left in 20 frames. That has to scroll the camera to the right and leave the
  // animation at its first frame.
  Swipe(At(0.6f, 5.4f), At(-3.8f, 5.4f), 20);
  Wait(1);
  EXPECT_GT(TYCameraManager::Instance()->CameraTransform().Position().x, At(1, 0).x);
  EXPECT_EQ(mouse.index, 0);

  Tap("Mouse");
  Wait(1);
  EXPECT_TRUE(mouse.objects[3]->IsActive());
  // The list was last emptied by Bring, so it also proves that the swipe made no sound.
  EXPECT_EQ(Sounds(), "knock hamster-1 ");
}

TEST_F(HomeThings, TheBoxTakesToysAndHooksTakeHats) {
  Bring({{"Chest", "furniture/toybox", {-3, 1.95f}},
         {"Hooks", "furniture/hooks", {3, 6.7f}},
         {"Duck", "toys/duck", {-1, 0.7f}},
         {"Star", "toys/block-star", {0.5f, 0.7f}},
         {"Boat", "toys/boat", {2, 0.7f}},
         {"Cap", "clothes/hat", {4, 0.7f}}});
  Vector2 box = Position("Chest"), hook = Position("Hooks/Hook2");
  // An empty name as taker means that no socket may hold the thing. The cap comes twice: the hook
  // takes it first, and later the box has to refuse it.
  for (auto [thing, to, taker] : {std::tuple{"Duck", box + Vector2{0, 0.8f}, "Inside"},
                                  {"Star", box + Vector2{0.3f, 2.6f}, "Inside"},  // it falls in
                                  {"Cap", hook, "Hook2"},
                                  {"Boat", hook - Vector2{0, 0.3f}, ""},
                                  {"Cap", box + Vector2{0, 0.8f}, ""}}) {
    SCOPED_TRACE(thing);
    Carry(thing, to);
    Wait(1.5f);
    auto socket = Get<TYDraggableObject>(thing).CurrentSocketParent();
    EXPECT_EQ(socket ? socket->object.name : "", taker);
  }
}

TEST_F(HomeThings, ATapLeavesAHatOnItsHook) {
  Bring({{"Hooks", "furniture/hooks", {0, 6.7f}}, {"Cap", "clothes/hat", {4, 0.7f}}});
  Carry("Cap", "Hook1");
  Wait(1);
  for (float x : {-0.5f, 0.f, 0.5f}) {
    Vector2 brim = Position("Cap") + Vector2{x, 0.2f};
    // Starts and ends on the same point, which makes a tap at an exact place. Three places across
    // the hat are tried, so a tap off its middle must not unhook it either.
    Swipe(brim, brim, 1);
    Wait(0.7f);
    EXPECT_TRUE(IsIn("Cap", "Hook1")) << x;
  }
}

TEST_F(HomeThings, AHatGoesFromHeadToHeadAndAlongWithWhoWearsIt) {
  Bring({{"Father", "people/father", {-4, 1}},
         {"Baby", "people/baby-brother", {-1.5f, 1}},
         {"Cap", "clothes/hat", {4, 0.7f}}});
  for (const char* wearer : {"Father", "Baby"}) {
    Carry("Cap", wearer);
    Wait(1.5f);
    EXPECT_TRUE(IsIn("Cap", wearer)) << wearer;
  }
  // The place of the cap relative to the baby, compared again after the move: the cap has to keep
  // its seat and not just stay somewhere near.
  Vector2 before = Position("Cap") - Position("Baby");
  Carry("Baby", At(4, 0.9f));
  Wait(1.5f);
  EXPECT_LT(Distance(Position("Cap") - Position("Baby"), before), 0.1f);
}

TEST_F(HomeThings, BlocksMakeATowerThatIsCarriedByItsLowestOne) {
  Bring({{"Arch", "toys/block-arch", {0, 1}},
         {"Star", "toys/block-star", {-2, 0.7f}},
         {"Heart", "toys/block-heart", {-4, 0.7f}}});
  for (auto [block, below] : {std::pair{"Star", "Arch"}, {"Heart", "Star"}}) {
    Carry(block, Position(below) + Vector2{0.1f, 0.8f});
    Wait(1.5f);
  }
  // Only the lowest block is moved. The others have to follow and keep their distance of 0.66
  // each: 0.7, 1.36 and 2.02.
  Carry("Arch", At(4, 0.7f));
  Wait(1.5f);
  EXPECT_NEAR(Position("Arch").y, 0.7f, 0.05f);
  EXPECT_NEAR(Position("Star").y, 1.36f, 0.05f);
  EXPECT_NEAR(Position("Heart").y, 2.02f, 0.05f);
}

TEST_F(HomeThings, FurnitureAlongTheWallHidesNoToy) {
  Bring({{"Nightstand", "furniture/nightstand", {0, 1.75f}}, {"Star", "toys/block-star", {-3, 0.7f}}});
  Carry("Star", At(0, 2.1f));
  Wait(1.5f);
  // Dropped at the height of the nightstand, the star has to come down below it and must not be
  // left hanging there.
  EXPECT_LT(Position("Star").y, 1.6f);
}

TEST_F(HomeThings, AnOpenFridgeHandsOutItsFoodAndTakesMore) {
  Bring({{"Fridge", "kitchen/fridge", {0, 1.9f}}, {"Pizza", "food/pizza", {-4, 0.7f}}});
  // The milk is found by its full path and kept by reference, because it is carried out of the
  // fridge before it is looked at again.
  SceneObject& milk = Thing("Street/Things/Fridge/Open/Upper/Milk");
  EXPECT_FALSE(milk.IsActive());
  Tap("Fridge");
  Wait(0.3f);
  Carry(milk, At(3, 0.9f));
  Carry("Pizza", "Fridge/Open/Upper");
  Wait(1);
  SceneObject& pizza = Thing("Fridge/Open/Upper/Pizza");
  Tap("Fridge");
  Wait(0.3f);
  // Closing the door hides what is inside. The milk now stands outside and stays visible, while
  // the pizza has become part of the contents and disappears.
  EXPECT_TRUE(milk.IsActive());
  EXPECT_FALSE(pizza.IsActive());
}

TEST_F(HomeThings, ALightFadesInAndOutWhileTheCordIsPulled) {
  Bring({{"Lamp", "furniture/lamp", {0, 2}}});
  Transform& lamp = Thing("Lamp").transform;
  auto& light = *lamp.Find("On");
  // A switched-off light counts as 0 whatever colour its renderer still has.
  auto alpha = [&] { return light.object.IsActive() ? light.GetComponent<SpriteRenderer>()->color.a : 0; };
  Tap(lamp);
  WaitFrames(2);
  // Two frames after the tap the light has to be somewhere in between, which a sudden switch would
  // fail.
  EXPECT_GT(alpha(), 0.1f);
  EXPECT_LT(alpha(), 0.8f);
  Tap(lamp);  // too soon
  Wait(1);
  EXPECT_EQ(alpha(), 1);
  EXPECT_TRUE(lamp.Find("Pulled")->object.IsActive());
  Tap(lamp);
  Wait(1);
  EXPECT_EQ(alpha(), 0);
  EXPECT_TRUE(lamp.Find("Cord")->object.IsActive());
  // Three taps but two sounds: the one that came during the fade had no effect at all.
  EXPECT_EQ(Sounds(), "switch-on switch-off ");
}

TEST_F(HomeThings, AClockHurriesAndATapTakesItFourHoursOn) {
  SetDate(1767280800);  // 15:20
  Bring({{"Clock", "furniture/clock", {0, 6}}});
  auto& clock = Get<TYEClock>("Clock");
  auto hands = [&] {
    // The remainder keeps the angles between -180 and 180, and the differences below are treated
    // likewise, so a hand that passes the turning point does not give a jump of 360.
    return std::pair{std::remainder(clock.arm1->LocalAngle(), 360.f), std::remainder(clock.arm2->LocalAngle(), 360.f)};
  };
  // So many seconds later it is so many minutes later.
  Wait(1.5f);
  auto before = hands();
  Wait(1);
  auto after = hands();
  // One second is one minute on the clock: the hour hand turns 360 / 720 = 0.5 degrees and the
  // minute hand 360 / 60 = 6. The earlier angle comes first in the difference because clockwise
  // turning lowers it.
  EXPECT_NEAR(std::remainder(before.first - after.first, 360.f), 0.5f, 0.01f);
  EXPECT_NEAR(std::remainder(before.second - after.second, 360.f), 6, 0.01f);
  Tap(clock);
  Wait(0.2f);
  // In 0.2 seconds the minute hand would normally turn 1.2 degrees, so more than 20 shows the
  // spin.
  EXPECT_GT(std::abs(std::remainder(hands().second - after.second, 360.f)), 20) << "the hands spin";
  Wait(1.3f);
  // Four hours are 120 degrees for the hour hand. The 1.5 seconds since the last reading add 0.75,
  // which the tolerance has to cover.
  EXPECT_NEAR(std::remainder(after.first - hands().first, 360.f), 120, 1.6f);
  EXPECT_EQ(Sounds(), "clock ");
}

// ---- Pictures in turn

class FilmTest : public Home {
 protected:
  // Ties an animation to a written record of the frames it has shown, so a whole run can be
  // compared as one text.
  struct Film {
    TYEClickObjectAnimation& animation;
    std::string seen;  // the number of each new frame; > and < where a run passed an end

    void Note() {
      for (size_t i = 0; i < animation.objects.size(); ++i) {
        char name = static_cast<char>('0' + i);
        // A frame is written when it differs from the last one, so a frame that stays on view
        // appears once. After the text has been cleared the frame on view is written again, even
        // if it is the same.
        if (animation.objects[i]->IsActive() && (last != name || seen.empty())) seen += last = name;
      }
    }
    char last = 0;
  };

  // Frames are numbered from 0, and Note writes each as a single digit, so a film should have no
  // more than ten.
  static Film Make(int frames) {
    auto& animation = SceneObject::Create("Film").AddComponent<TYEClickObjectAnimation>();
    for (int i = 0; i < frames; ++i) animation.objects.push_back(SceneObject::Create(Text("Frame", i)));
    return {animation, {}};
  }
  // Plays it so often, with time to come to its end.
  void Play(Film& film, int times) {
    WaitFrames(1);
    film.Note();
    for (; times > 0; --times) {
      film.animation.PlayAnimation();
      for (int i = 0; i < 20; ++i) {
        film.Note();
        WaitFrames(1);
      }
      // The space closes a run, including one that showed nothing new.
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
  // Without circularPlay the direction turns at each end: 0123, then 210, as the 3 is still on
  // view and not written twice. With it each run starts anew. A single frame is written once and
  // leaves three spaces. From index 9 the first run shows nothing and the second comes back
  // through 3210.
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
  // Static because the two listeners are plain function pointers without captures, and cleared
  // because it outlives the run.
  static std::string told;
  told.clear();
  Film film = Make(3);
  film.animation.onEndAnimReached.Add(
      +[](Sender sender) { told += Text("end ", static_cast<TYEClickObjectAnimation&>(sender).index, " "); });
  film.animation.onStartAnimReached.Add(+[](Sender sender) {
    auto& animation = static_cast<TYEClickObjectAnimation&>(sender);
    told += Text("start ", animation.index, " ");
    // Without this the loop would turn again and the text would grow until the 60 frames are over.
    animation.StopAnimation();  // the end of a loop
  });
  film.animation.loop = true;
  film.animation.PlayAnimation();
  WaitFrames(60);
  // For three frames the valid numbers are 0 to 2. The listeners are told while the index is still
  // one step past the end, 3 or -1, before the animation turns.
  EXPECT_EQ(told, "end 3 start -1 ");
}

TEST_F(FilmTest, TwinsFollow) {
  Film film = Make(3), twin = Make(3);
  twin.animation.object.AddComponent<TYIdentifier>();
  // The second entry is empty on purpose: GetTwin has to give nothing both for an empty entry and
  // for a number past the end of the list.
  film.animation.twins = {RComponent(Ref<Component>(twin.animation)), RComponent()};
  Play(film, 1);
  EXPECT_TRUE(twin.animation.objects[2]->IsActive());
  film.animation.ResetAnimation();
  EXPECT_TRUE(twin.animation.objects[0]->IsActive());
  EXPECT_FALSE(film.animation.GetTwin(1));
  EXPECT_FALSE(film.animation.GetTwin(2));
}

TEST_F(FilmTest, BeginsForwardsAfterAReset) {
  Film film = Make(4);
  Play(film, 1);
  film.animation.PlayAnimation();
  WaitFrames(4);
  film.animation.StopAnimation();  // on its way back
  // Stopped on the way back, the film must forget its direction with the reset: the next run has
  // to read 0123 from the first frame.
  film.animation.ResetAnimation();
  EXPECT_FALSE(film.animation.IsOpen());
  film.seen.clear();
  Play(film, 1);
  EXPECT_EQ(film.seen, "0123 ");
  film.animation.PlayAnimation();
  WaitFrames(2);
  // This run was on its way back after a full one forwards. Reset during play must not turn it
  // round, so it still ends on the first frame.
  film.animation.ResetAnimation();  // one that plays keeps its direction
  EXPECT_FALSE(film.animation.IsOpen());
  Wait(1);
  EXPECT_TRUE(film.animation.objects[0]->IsActive());
}

TEST_F(Home, FramesKnowWhetherTheyAreOpen) {
  Go("Landing");
  struct Case {
    const char* when;
    int taps, frames;
    bool isOpen;
  };
  for (auto [when, taps, frames, isOpen] : {Case{"on the way", 1, 5, true},
                                            {"after a quick second tap", 2, 1, true},
                                            {"open", 1, 40, true},
                                            {"on the way back", 2, 40, false}}) {
    for (bool isLeft : {false, true}) {
      SCOPED_TRACE(Text(when, isLeft ? ", after a restart" : ""));
      Put("house/mousehole", At(0, 2.3f), "MouseHole");
      WaitFrames(2);
      for (int tap = 0; tap < taps; ++tap) {
        if (tap > 0) WaitFrames(frames);
        Tap("MouseHole");
      }
      // The number of frames means two things: with one tap it is the wait after it, with two taps
      // the wait between them, and then four frames follow the second.
      WaitFrames(taps == 1 ? frames : 4);
      if (isLeft) Restart();
      auto& mouse = Get<TYEClickObjectAnimation>("MouseHole");
      // Looks at once and again after 1.5 seconds. The answer has to be right while the frames
      // still change and must not differ when they have come to rest.
      for (float seconds : {0.f, 1.5f}) {
        Wait(seconds);
        EXPECT_EQ(mouse.IsOpen(), isOpen);
        EXPECT_EQ(mouse.isInOriginalState(), !isOpen);
      }
      EXPECT_TRUE(mouse.objects[isOpen ? 3 : 0]->IsActive());
      // Removes the mousehole so that the name belongs to a new one in the next round.
      Destroy(&mouse.object);
      WaitFrames(1);
    }
  }
}

// ---- One of several, by lot

TEST_F(Home, ATapShowsAnyChildAndHidesTheOthers) {
  auto& prop = SceneObject::Create("Prop").AddComponent<TYEEnableRandomObject>();
  auto& box = SceneObject::Create("Box").AddComponent<TYIdentifier>();
  for (int i = 0; i < 3; ++i) SceneObject::Create("Card").transform.SetParent(&box.transform, false);
  prop.enableChild.SetTarget(box.transform);
  std::set<int> shown;
  for (int i = 0; i < 30; ++i) {
    WaitFrames(3);
    prop.ForceOnPointerDown(prop, {}, true);
    int count = 0;
    for (auto* card : box.transform.Children()) {
      // The card on show is told by its local height of 0, not by being active.
      if (card->LocalPosition().y != 0) continue;
      shown.insert(card->SiblingIndex());
      ++count;
    }
    EXPECT_EQ(count, 1);
  }
  // In 30 draws each of the three cards has to come up. With even chances one would be missing
  // about once in 64000 runs.
  EXPECT_EQ(shown.size(), 3u);
}

}
