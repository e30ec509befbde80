/*
 * Plays the gate and the hall of the haunted house as a player would: a test goes to a room, taps,
 * carries or holds things by name, lets time pass and then reads the state of the scene. Many
 * tests call Restart in the middle and check again, so they also cover what has to outlast a
 * restart. Things are looked up by name after a Restart instead of being kept from before it.
 * Waits are in seconds of play and belong to the check: shortening one can turn an end state into
 * a state on the way.
 */
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/placement.h"
#include "engine/physics/collider.h"
#include "engine/sound/audio_source.h"
#include "extensions/behaviours/pictures/object_animation.h"
#include "extensions/behaviours/sockets/discard.h"
#include "extensions/characters/character_controller.h"
#include "extensions/stacking/trash.h"
#include "locations/haunted_house/activation_switches.h"
#include "locations/haunted_house/clean_all_pets.h"
#include "save/sharing.h"
#include "tests/fixtures/haunted_house.h"

namespace Tillory::Test {

// Restart lies between the two taps, so the ghosts have to be out again without a new tap, and the
// lantern must still know that it is lit: the next tap has to put it out, not light it once more.
TEST_F(HauntedHouse, TheLanternBringsOutGhostsForAsLongAsItShines) {
  Go("Gate");
  EXPECT_FALSE(Thing("Ghost1").IsActive());
  Tap("GateLantern");
  Wait(1);
  Restart();
  for (auto ghost : {"Ghost1", "Ghost2", "Ghost3"}) EXPECT_TRUE(CanTouch(ghost)) << ghost;
  Tap("GateLantern");
  Wait(1);
  for (auto ghost : {"Ghost1", "Ghost2", "Ghost3"}) EXPECT_FALSE(Thing(ghost).IsActive()) << ghost;
}

TEST_F(HauntedHouse, EyesInTheHedgeOpenOneByOneAndAllOfThemAfterARestart) {
  // Looks the component up at each call, so the same lambda serves before and after the Restart.
  auto open = [] {
    return std::ranges::count_if(Get<Custom::TYCHomeInvokeEnable>("Sleepers").items,
                                 [](auto& eyes) { return eyes->IsActive(); });
  };
  Go("Gate");
  Tap("Hedge/Hedge");
  ASSERT_TRUE(WaitUntil([&] { return open() > 0; }));
  // Some but not all four are open as soon as the first one is seen, which shows that they open in
  // turn and not together.
  EXPECT_LT(open(), 4);
  Restart();
  Wait(3.1f);
  EXPECT_EQ(open(), 4);
}

TEST_F(HauntedHouse, EyesInTheHedgeOpenAlsoAfterQuickTaps) {
  Go("Gate");
  // No time passes between these taps beyond what Tap itself takes. They must neither close the
  // eyes again nor hold up the row, which gets the same 3.1 seconds as after a restart.
  for (int taps = 0; taps < 3; ++taps) Tap("Hedge/Hedge");
  Wait(3.1f);
  for (auto& eyes : Get<Custom::TYCHomeInvokeEnable>("Sleepers").items) EXPECT_TRUE(eyes->IsActive()) << eyes->name;
}

TEST_F(HauntedHouse, ABatFlapsOnceWithItsSoundUnlessItLoops) {
  Go("Gate");
  auto& wings = Get<Extensions::TYESpriteAnimation>("Bat1");
  Tap("Bat1");
  Wait(0.3f);
  // This tap comes 0.3 seconds into the flap and must not stop it while loop is off. The flap then
  // runs out by itself: 1.5 seconds after the first tap the bat is back on its first picture and
  // silent.
  Tap("Bat1");
  EXPECT_TRUE(wings.IsPlaying());
  EXPECT_TRUE(Get<AudioSource>("Bat1").IsPlaying());
  Wait(1.2f);
  EXPECT_EQ(Picture("Bat1"), "bat-1");
  EXPECT_FALSE(Get<AudioSource>("Bat1").IsPlaying());

  wings.loop = true;
  Tap("Bat1");
  // Twice as long as the 1.5 seconds in which a single flap was over, so sound at this point can
  // only come from the loop. In a loop a second tap does stop picture and sound.
  Wait(3);
  EXPECT_TRUE(Get<AudioSource>("Bat1").IsPlaying());
  Tap("Bat1");
  EXPECT_FALSE(wings.IsPlaying());
  EXPECT_FALSE(Get<AudioSource>("Bat1").IsPlaying());

  Tap("Bat2");
  Wait(0.3f);
  // Cuts the flap off in the middle; the bat has to come back in its resting picture and not in
  // the one it had when the app went.
  Restart();
  EXPECT_EQ(Picture("Bat2"), "bat-1");
}

TEST_F(HauntedHouse, APickedPumpkinGrowsAgain) {
  Go("Gate");
  auto pumpkin = Get<TYSocket>("Vine3").FirstToy();
  // The pumpkin on Vine3 has to be drawn in front of the one on Vine2, and the order has to be the
  // same after the Restart. Both toys are fetched anew for the second look.
  EXPECT_GT(pumpkin->SortingOrder(), Get<TYSocket>("Vine2").FirstToy()->SortingOrder());
  Restart();
  pumpkin = Get<TYSocket>("Vine3").FirstToy();
  EXPECT_GT(pumpkin->SortingOrder(), Get<TYSocket>("Vine2").FirstToy()->SortingOrder());
  Carry(pumpkin, At(-15, 0.6f));
  EXPECT_FALSE(IsIn(pumpkin, "Patch"));
  // The picked pumpkin lies elsewhere by now, so a count of 1 means that another one has grown.
  // WaitUntil is used because the test does not fix how long that takes.
  EXPECT_TRUE(WaitUntil([] { return Get<TYSocket>("Vine3").Count() == 1; }));
}

TEST_F(HauntedHouse, ThingsSlideDownTheStairsButStayOnTheLanding) {
  Go("Hall");
  // Raised by 3 before each use, so the toys are put away at -23, -20 and -17, each on a place of
  // its own and out of the way of the next one.
  float aside = -26;
  for (auto toy : {"MantelPumpkin", "CH_Victor", "Misty"}) {
    SCOPED_TRACE(toy);
    Carry(toy, At(-22.4f, 5.6f));
    Wait(1);
    EXPECT_TRUE(IsIn(toy, "Landing"));
    // A spot on the steps. From here the toy has to travel at least 4.6 to the right and drop from
    // 5.2 to below 1.3, and at the foot it must no longer belong to the staircase.
    Carry(toy, At(-20.6f, 5.2f));
    Wait(5);
    EXPECT_GT(Position(toy).x, At(-16, 0).x);
    EXPECT_LT(Position(toy).x, At(-14, 0).x);
    EXPECT_LT(Position(toy).y, 1.3f);
    EXPECT_FALSE(IsIn(toy, "Staircase"));
    Carry(toy, At(aside += 3, 0.6f));
  }
  Carry("MantelPumpkin", At(-20.6f, 5.2f));
  Wait(0.6f);
  // Comes 0.6 seconds into the slide, so the pumpkin is restored on the steps and has to finish
  // its way down from there.
  Restart();
  Wait(5);
  EXPECT_LT(Position("MantelPumpkin").y, 1.6f);
}

TEST_F(HauntedHouse, WhoIsParkedOnTheStairsSlidesOnOnlyWhenTheyAreBack) {
  Go("Hall");
  Carry("CH_Victor", At(-20.6f, 5.2f));
  Wait(0.3f);
  LookAway();
  auto& victor = Person("CH_Victor");
  ASSERT_TRUE(victor.IsInMenu());
  float parked = Position(victor).x;
  Wait(2);
  // Compared exactly, without a tolerance: whoever is in the menu must not slide even a little in
  // these two seconds.
  EXPECT_EQ(Position(victor).x, parked);
  Go("Staircase");
  Wait(5);
  EXPECT_GT(Position(victor).x, At(-16, 0).x);
  EXPECT_LT(Position(victor).y, 1.3f);
}

TEST_F(HauntedHouse, EitherChanceTakesSomePetsAndLeavesSome) {
  using State = Custom::TYCHomeCleanAllPets::PetCleanState;
  Go("Hall");
  std::vector<Ref<Extensions::TYEPetController>> cats;
  // Runs from -8 to 7, which makes sixteen cats in a row, enough for a random choice to hit some
  // and miss some.
  for (float x = -8; x < 8; ++x) cats.push_back(Get<Extensions::TYEPetController>(Put("pets/cat", At(x, 0.6f))));
  WaitFrames(2);
  // The first state of each pair brings all cats to the same condition, so the mixture counted
  // afterwards comes from the random state alone. Both directions are tried: some made dirty among
  // clean ones, and some cleaned among dirty ones.
  for (auto [before, chance] :
       {std::pair{State::CleanAll, State::DirtyRandom}, {State::DirtyAll, State::CleanRandom}}) {
    for (State state : {before, chance}) {
      Thing("Throne").AddComponent<Custom::TYCHomeCleanAllPets>().state = state;
      WaitFrames(2);
    }
    auto dirty = std::ranges::count_if(cats, [](auto& cat) { return static_cast<bool>(cat->_dirtPatterns); });
    // With sixteen cats the two limits allow 2 to 14 dirty ones. If each cat had an even chance, a
    // result outside that range would turn up about once in 1900 tries.
    EXPECT_GT(dirty, 1);
    EXPECT_LT(dirty, std::ssize(cats) - 1);
  }
}

TEST_F(HauntedHouse, SootDirtiesThePetsEachTimeButNotAtARestart) {
  auto isDirty = [] { return static_cast<bool>(Get<Extensions::TYEPetController>("Misty")._dirtPatterns); };
  Go("Hall");
  for (int round = 0; round < 2; ++round) {
    // Cleans the cat before each tap, so that dirt found afterwards comes from this tap and not
    // from the round before.
    Get<Extensions::TYEPetController>("Misty").ResetDirtPatterns();
    Tap("Chimney/Chimney");
    Wait(2);
    EXPECT_TRUE(isDirty());
  }
  // The soot has fallen twice by now. If the Restart played that effect again, the cleaned cat
  // would be dirty.
  Get<Custom::TYCHomeCleanAllPets>("Soot").CleanAll();
  Restart();
  EXPECT_FALSE(isDirty());

  Tap("Chimney/Chimney");
  Hold("Misty", "ToBathroom", 3);
  Wait(2);
  Carry("Misty", At(-8, 0.6f));
  ASSERT_TRUE(isDirty());
  // The wipes are held slightly below the outfit socket and not dropped into it; being near for
  // 0.3 seconds has to be enough.
  Hold("Wipes", Get<Extensions::TYEPetController>("Misty").socketData.outfit->WorldPosition() - Vector2{0, 0.3f}, 0.3f);
  EXPECT_FALSE(isDirty());
}

TEST_F(HauntedHouse, ABooMakesFingersLetGo) {
  Go("Hall");
  Keep("MantelPumpkin", At(9, 6));
  Tap("Boo");
  // Checked before LetGo, so it is the Boo that ended the dragging and not the lifted finger.
  EXPECT_FALSE(Get<TYDraggableObject>("MantelPumpkin").IsMoving());
  LetGo();
}

TEST_F(HauntedHouse, TheHallAnswersTaps) {
  Go("Hall");
  for (auto [key, note] : {std::pair{"NoteC", "organ-c"}, {"NoteE", "organ-e"}, {"NoteA", "organ-a"}}) {
    Tap(key);
    EXPECT_TRUE(Heard(note)) << note;
  }
  for (auto face : {"face-tongue", "face-squint", "face-cheeks", "face-proud"}) {
    Tap("Portrait");
    EXPECT_EQ(Picture("Portrait/Face"), face);
  }
  // The vase works as a switch: the first tap brings the genie out, the second sends it back.
  for (bool isOut : {true, false}) {
    Tap("GhostVase");
    Wait(1);
    EXPECT_EQ(Thing("Genie").IsActive(), isOut);
  }
}

TEST_F(HauntedHouse, EveryDoorOfTheHallLeadsThereAndBackWithWhatIsCarried) {
  Go("Hall");
  for (std::string room : {"Gate", "Kitchen", "Bathroom", "Attic"}) {
    Hold("MantelPumpkin", "Hall/Things/To" + room, 3);
    Wait(2);
    EXPECT_EQ(Room(), room);
    EXPECT_TRUE(IsIn("MantelPumpkin", room + "/Things"));
    Hold("MantelPumpkin", room + "/Things/ToHall", 3);
    Wait(2);
    // An ASSERT, because the next door is looked up below the hall and the remaining rounds would
    // mean nothing from another room.
    ASSERT_EQ(Room(), "Hall");
  }
}

TEST_F(HauntedHouse, ToysFallWhenTheirShelfIsEnabledButKeepWhatTheyHold) {
  Go("Hall");
  Carry("Candle", "CH_Victor");
  Carry("CH_Victor", At(11, 5.3f));
  Wait(1);
  ASSERT_TRUE(IsIn("CH_Victor", "Mantel"));
  Get<BoxCollider>("Mantel").SetEnabled(false);
  // Added to an object that is already active, so the component is enabled at once and throws the
  // toys off.
  Thing("Mantel").AddComponent<Custom::TYCHomeOnEnableDiscard>();
  Wait(3);
  for (auto toy : {"MantelPumpkin", "CH_Victor"}) {
    EXPECT_LT(Position(toy).y, 1.6f) << toy;
    EXPECT_FALSE(IsIn(toy, "Mantel")) << toy;
  }
  // Only what stands on the shelf itself is let go; the candle sits in a socket of the person and
  // has to fall along with him.
  EXPECT_TRUE(IsIn("Candle", "CH_Victor"));
}

TEST_F(HauntedHouse, HandsThatASeatClosedOpenForSavesAndWhenTheyLeaveAfterARestart) {
  auto hand = [] { return Person("CH_Victor").socketData.rightHand; };
  Go("Hall");
  auto& discard = Thing("Throne/Seat").AddComponent<Custom::TYCHomeDiscard>();
  // The seat picks the sockets to empty and close by their tags, so it gets the tags of both
  // hands.
  discard.sockets = {hand()->socketTag, Person("CH_Victor").socketData.leftHand->socketTag};
  Carry("Candle", "CH_Victor");
  ASSERT_TRUE(IsIn("Candle", "CH_Victor"));
  Carry("CH_Victor", "Throne/Seat");
  Wait(1);
  EXPECT_FALSE(IsIn("Candle", "CH_Victor"));
  EXPECT_FALSE(hand()->Collider()->IsEnabled());
  // The listener below is a plain function pointer and cannot capture a local variable, hence the
  // static. It outlives a run of the test and is therefore reset.
  static bool wasSavedOpen;
  wasSavedOpen = false;
  // Collects with |=, so one call that finds the hand open is enough, however often the event is
  // raised. While the save runs the hand must be open, and closed again when it is done.
  auto look = +[](TYRoom&) { wasSavedOpen |= Person("CH_Victor").socketData.rightHand->Collider()->IsEnabled(); };
  TYSharing::Instance().beforeRoomSave.Add(look);
  ASSERT_TRUE(TYSharing::Instance().Save());
  TYSharing::Instance().beforeRoomSave.Remove(look);
  EXPECT_TRUE(wasSavedOpen);
  EXPECT_FALSE(hand()->Collider()->IsEnabled());
  Restart();
  Wait(0.5f);
  EXPECT_FALSE(hand()->Collider()->IsEnabled());
  // Leaving the seat has to open the hand although the closing happened before the Restart.
  Carry("CH_Victor", At(3, 0.7f));
  EXPECT_TRUE(hand()->Collider()->IsEnabled());
}

TEST_F(HauntedHouse, AMaskHeldOverSomebodyWhoIsThrownAwayLeavesTheBustAlone) {
  Go("Hall");
  Carry("PumpkinMask", At(15, 1));
  Carry("OwlMask", "Bust/Mask");
  Go("CH_Victor");
  Keep("PumpkinMask", "CH_Victor/Sprites/Mask");
  // The finger is still down, so what sits on the face is a preview of the mask. The test needs it
  // there at the moment the person is destroyed.
  ASSERT_TRUE(IsIn("PumpkinMask(Preview)", "CH_Victor"));
  Extensions::DestroyWithContents(Get<TYDraggableObject>("CH_Victor"));
  LetGo();
  Wait(1);
  EXPECT_TRUE(IsIn("OwlMask", "Bust"));
  // The list has to hold exactly the owl mask: no leftover of the other mask and no second entry
  // for the same one.
  EXPECT_EQ(Get<TYSocket>("Bust/Mask").DraggablesList(), std::vector{Ref(Get<TYDraggableObject>("OwlMask"))});
}

}
