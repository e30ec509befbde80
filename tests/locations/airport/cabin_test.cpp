/*
 * Plays the airport's cabin, lounge and tower by tapping, carrying and waiting, then checks where
 * things ended up, what can be touched and what shows. The waits have to outlast the motion before
 * them, except where a tap is meant to land in the middle of it. Many tests call Restart and look
 * at the same things again, which separates what is saved from what goes back to its start. Things
 * are named by their paths in the scene, while a mask is found through the row that owns it.
 */
#include "core/drawer/bottom_menu.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "engine/drawing/drawn_place.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "extensions/characters/character_controller.h"
#include "locations/airport/cabin_masks.h"
#include "locations/airport/cabin_service.h"
#include "locations/airport/disco_ball.h"
#include "locations/airport/seats.h"
#include "locations/airport/sounds_manager.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using namespace Custom::Airport;

class Cabin : public PlayedApp {
 protected:
  Cabin() : PlayedApp("airport") {}

  // Wherever it lies.
  static SceneObject& MaskOf(const Which& row) {
    // Goes by the socket that owns the mask and not by where it hangs now, so it is also found on
    // a face. Without a match it throws, as there is no object to return.
    for (auto& mask : Scene::Current().FindAll<TYCAirportOxygenDraggable>()) {
      if (IsIn(mask->ownerSocket, row)) return mask->object;
    }
    throw std::runtime_error("that row has no mask");
  }
};

TEST_F(Cabin, AMaskFallsOutServesItsRowAndGoesHome) {
  Go("Cabin");
  float shut = Position("Row2/Lid").x;
  Tap("Row2/Lid");
  Wait(3);
  EXPECT_LT(Position(MaskOf("Row2")).y, 3) << "it hangs out";
  Carry(MaskOf("Row2"), At(20, 0.6f));
  EXPECT_NEAR(Position(MaskOf("Row2")).x, Position("Row2").x, 4) << "its hose isn't longer";
  Carry("CH_AirportTeen", "Row2/Chair/Seat");
  Wait(1);
  Carry(MaskOf("Row2"), "CH_AirportTeen/Sprites/Mask");
  Wait(1);
  EXPECT_TRUE(IsIn(MaskOf("Row2"), "CH_AirportTeen"));
  Restart();
  Wait(2);
  Go("Cabin");
  EXPECT_FALSE(IsIn(MaskOf("Row2"), "CH_AirportTeen"));
  EXPECT_LT(Position("Row2/Lid").x, shut - 0.3f) << "still open";
  // Within reach of its row, the mask goes back to its set and the lid shuts behind it. The
  // restart before took it off the face but left the lid open.
  Carry(MaskOf("Row2"), Position("Row2/High"));
  Wait(4);
  EXPECT_TRUE(IsIn(MaskOf("Row2"), "Row2/Set"));
  EXPECT_NEAR(Position("Row2/Lid").x, shut, 0.01f);
  EXPECT_TRUE(CanTouch("Row2/Lid"));
}

TEST_F(Cabin, WhoIsStillInTheirSeatHasTheMaskOnAgain) {
  auto isWorn = [] { return IsIn(MaskOf("Row1"), "CH_AirportGirl"); };
  Go("Cabin");
  Tap("Row1/Lid"), Wait(2);
  Carry(MaskOf("Row1"), "CH_AirportGirl/Sprites/Mask");
  ASSERT_TRUE(isWorn());
  // The ways differ in the order of leaving, pausing and restarting. They run one after another in
  // the same app, so the mask has to be worn again after each, or the next begins from a wrong
  // state.
  const std::pair<const char*, std::function<void()>> ways[] = {
      {"away", [&] { LookAway(); }},
      {"a pause as soon as they are out of view", [&] { Go("Cockpit"), Pause(); }},
      {"a pause while away", [&] { LookAway(), Pause(); }},
      {"back before they are parked again", [&] { LookAway(), Pause(), Go("Row1"); }},
      {"a restart while away", [&] { LookAway(), Restart(); }},
  };
  for (auto& [name, leave] : ways) {
    SCOPED_TRACE(name);
    leave();
    Go("Row1"), WaitFrames(2);
    EXPECT_TRUE(isWorn());
  }

  Go("Cockpit"), Wait(4);
  EXPECT_FALSE(isWorn()) << "she is in the drawer, and its hose belongs to the plane";
  // Takes her out of the drawer into another room. Now she is no longer in her seat, so the mask
  // must not come back to her, but it has to be within reach in its row.
  BottomMenu::Instance()->SetActiveMenuGroup("ChildFemale");
  BottomMenu::Instance()->ShowMenu();
  Wait(1);
  Carry("CH_AirportGirl", At(-8, 1)), Wait(1);
  ASSERT_TRUE(IsIn("CH_AirportGirl", "Cockpit"));
  EXPECT_FALSE(isWorn());
  Go("Row1"), Wait(1);
  EXPECT_TRUE(CanTouch(MaskOf("Row1")));
}

TEST_F(Cabin, AMaskThatHasFoundAnotherPlaceStaysThere) {
  Go("Cabin");
  for (auto [row, who] : {std::pair{"Row1", "CH_AirportGirl"}, {"Row3", "CH_AirportTeen"}}) {
    Tap(Text(row, "/Lid")), Wait(2);
    Carry(MaskOf(row), Person(who).socketData.mask);
  }
  // The fox takes the girl's face before the player looks away, so the mask of row 1 must not push
  // it out on return. Nothing else takes the teen's face, so there the mask of row 3 does come
  // back.
  Put("clothes/fox-mask", At(-7, 0.6f), "Fox"), Wait(0.5f);
  Carry("Fox", "CH_AirportGirl/Sprites/Mask"), Wait(1);
  LookAway();
  Go("Row1"), Wait(1);
  EXPECT_TRUE(IsIn("Fox", "CH_AirportGirl"));
  EXPECT_FALSE(IsIn(MaskOf("Row1"), "CH_AirportGirl"));
  Go("Row3"), Wait(1);
  EXPECT_TRUE(IsIn(MaskOf("Row3"), "CH_AirportTeen"));
}

TEST_F(Cabin, PocketsAndBinsKeepWhatBelongsThere) {
  Go("Cabin");
  Put("toys/ball", At(-7, 0.6f), "Ball");
  SceneObject& magazine = Thing("Row1/Pocket/Inside/magazine1");
  Carry(magazine, At(-6.6f, 0.6f));
  Carry("Ball", "Row1/Pocket/Inside");
  Wait(1);
  EXPECT_FALSE(IsIn("Ball", "Row1/Pocket"));
  Carry(magazine, "CH_AirportGirl");
  EXPECT_TRUE(IsIn(magazine, "CH_AirportGirl")) << "she reads";
  Carry(magazine, "Row1/Pocket/Inside");
  Wait(1);
  EXPECT_TRUE(IsIn(magazine, "Row1/Pocket"));
  float size = Get<Core::TYDraggableObject>("Suitcase1").Scale().x;
  EXPECT_NEAR(size, 0.85f, 0.01f);
  Restart();
  Wait(2);
  // A second shrinking at the start would give 0.85 * 0.85 = 0.72 and fail here. Away from its
  // first place the suitcase has its full size of 1 again.
  EXPECT_NEAR(Get<Core::TYDraggableObject>("Suitcase1").Scale().x, 0.85f, 0.01f) << "once, not at each start";
  Carry("Suitcase1", At(-12, 0.6f));
  EXPECT_NEAR(Get<Core::TYDraggableObject>("Suitcase1").Scale().x, 1, 0.01f);
  Carry("Suitcase1", "Bin2/Inside");
  Wait(1);
  EXPECT_TRUE(IsIn("Suitcase1", "Bin2"));
}

TEST_F(Cabin, WhoCallsIsAnswered) {
  Go("Cabin");
  Tap("Row1/CallButton");
  Tap("Row3/CallButton");
  Wait(0.5f);
  EXPECT_TRUE(Shows("Row1/CallButton/On") && Shows("Row3/CallButton/On"));
  Restart();
  Wait(1);
  Go("Cabin");
  Tap("Galley/Answer");
  Wait(0.5f);
  EXPECT_TRUE(Shows("Row1/CallButton/Off") && Shows("Row3/CallButton/Off"));
}

TEST_F(Cabin, AScreenThatIsTappedOnItsWayOutStaysDarkInItsHatch) {
  Go("Cabin");
  Tap("Tv1/Hatch");
  Wait(0.7f);
  // Comes 0.7 seconds after the hatch was tapped, while the screen still moves. The next tap on
  // the hatch has to turn it on as usual, so the early one may leave nothing behind.
  Tap("Tv1/Screen");
  Wait(2);
  EXPECT_FALSE(Get<TYCAirportTV>("Tv1/Screen").isOn);
  Tap("Tv1/Hatch");
  Wait(2);
  EXPECT_TRUE(Get<TYCAirportTV>("Tv1/Screen").isOn);
}

TEST_F(Cabin, TheLampIsRedOnlyWhileSomebodyIsBehindTheShutDoor) {
  Go("Cabin");
  auto& lamp = Get<TYCAirportToiletOccupied>("Lock");
  auto tapDoor = [&] {
    Tap("ToiletDoor");
    Wait(0.6f);
  };
  tapDoor();
  Carry("CH_AirportTeen", "Toilet/Seat");
  Wait(1);
  EXPECT_TRUE(CanTouch("CH_AirportTeen"));
  EXPECT_FALSE(lamp.locked);
  tapDoor();
  EXPECT_TRUE(lamp.locked);
  Tap("ToiletDoor");
  Tap("ToiletDoor");  // while it moves
  Wait(1);
  // Whether the second tap counts depends on the motion, so no fixed state is expected. The lamp
  // just has to agree with the door, with somebody still inside.
  EXPECT_EQ(lamp.locked, !Get<Extensions::TYEClickObjectAnimation>("ToiletDoor").IsOpen());
}

TEST_F(Cabin, TheHandleUnlocksThePantry) {
  Go("Cabin");
  Vector2 shut = Position("PantryDoor");
  EXPECT_FALSE(CanTouch("PantryDoor"));
  Tap("Pantry/Plate/Handle");
  Wait(1.2f);
  Tap("PantryDoor");
  Wait(1.2f);
  EXPECT_GT(Position("PantryDoor").x, shut.x + 2);
  // Handle and door take turns: an open door blocks the handle, and a shut one frees it again. The
  // open state outlasts the restart below.
  EXPECT_FALSE(CanTouch("Pantry/Plate/Handle"));
  Restart();
  Wait(1);
  Go("Cabin");
  EXPECT_GT(Position("PantryDoor").x, shut.x + 2);
  Tap("PantryDoor");
  Wait(1.2f);
  EXPECT_NEAR(Position("PantryDoor").x, shut.x, 0.01f);
  EXPECT_TRUE(CanTouch("Pantry/Plate/Handle"));
}

TEST_F(Cabin, TheLavatorysDoorHidesWhoIsBehindIt) {
  Go("Cabin");
  Tap("ToiletDoor");
  Wait(1);
  Carry("CH_Attendant", "ToiletCorner/Toilet/Seat");
  Wait(1);
  Tap("ToiletDoor");
  Wait(1);
  ASSERT_TRUE(IsIn("CH_Attendant", "ToiletCorner/Toilet"));
  // A positive result means that the door is drawn in front of the attendant.
  EXPECT_GT(DrawnPlace(Thing("ToiletDoor/Shut")).Compare(DrawnPlace(Thing("CH_Attendant"))), 0);
}

TEST_F(Cabin, WhoSitsInALoungeChairLiesDownWithIt) {
  Go("Lounge");
  // The first chair has one button for each way, the second has the same button for both, so its
  // second press has to undo the first.
  for (auto [chair, button, back, sitting, lying] :
       {std::tuple{"Honour/Sitting/Seat", "LieButton", "SitButton", "Honour/Sitting", "Honour/Lying"},
        {"Recliner/Sit/Seat", "ReclinerButton", "ReclinerButton", "Recliner/Sit", "Recliner/Sleep"}}) {
    SCOPED_TRACE(button);
    Carry("CH_Steward", chair);
    Wait(1);
    Tap(button);
    Wait(1);
    EXPECT_TRUE(IsIn("CH_Steward", lying));
    EXPECT_FALSE(Shows(sitting));
    LookAway();  // the edge of the screen shows a button without its chair
    // The press goes straight to the button, as it isn't in view after LookAway. The chair has to
    // sit up even though nobody sees it.
    Get<TYClickableObject>(back).SimulatePointerDown(Position(back));
    Wait(1);
    Go("CH_Steward");
    EXPECT_TRUE(IsIn("CH_Steward", sitting));
    Carry("CH_Steward", At(12, 0.6f));
    Wait(1);
  }
}

TEST_F(Cabin, TheBallDancesOnAfterARestart) {
  Go("Lounge");
  Tap("DiscoSwitch");
  Wait(2);
  float low = Position("Ball").y;
  EXPECT_LT(low, 8);
  Restart();
  Wait(1);
  Go("Lounge");
  EXPECT_NEAR(Position("Ball").y, low, 0.01f);
  EXPECT_TRUE(Get<TYCAirportSoundsManager>("Ball").IsPlaying());
  Tap("DiscoSwitch");
  Wait(2);
  EXPECT_GT(Position("Ball").y, 10);
}

TEST_F(Cabin, ABlankSheetIsPrintedOnceAndStaysInThePrinter) {
  Go("Tower");
  Carry("PaperPack", "Printer/Slot");
  Wait(1);
  Restart();  // it goes on
  Wait(5);
  EXPECT_EQ(Picture("Blank_Paper1"), "paper-printed");
  Restart();
  Wait(2);
  Go("Tower");
  EXPECT_TRUE(IsIn("Blank_Paper1", "Printer"));
  Carry("Blank_Paper1", At(0, 0.6f));
  Wait(1);
  Carry("Blank_Paper1", "Printer/Slot");
  Wait(1);
  // A sheet that is already printed is refused, unlike the pack that was put into the same slot at
  // the beginning.
  EXPECT_FALSE(IsIn("Blank_Paper1", "Printer"));
}

}
