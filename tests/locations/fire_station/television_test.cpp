/*
 * Starts the film on the dorm's television and leaves it in each of several ways. The constructor
 * goes to the set, Begin starts the film and fills the view if asked, and ExpectIdle states what
 * must hold once it has ended.
 */
#include "locations/fire_station/television.h"

#include "core/rooms/room.h"
#include "engine/video/video_player.h"
#include "tests/fixtures/fire_station.h"

namespace Tillory::Test {

class StationTelevision : public FireStation {
 protected:
  StationTelevision() { Go("Television"); }
  static Custom::FireStation::TYCFireStationClipPlayer& Television() {
    return Get<Custom::FireStation::TYCFireStationClipPlayer>("Television");
  }
  static bool Plays() { return Get<VideoPlayer>("Television").IsPlaying(); }
  static void ExpectIdle() {
    EXPECT_FALSE(Plays());
    // The room is muted only for the film, so a film that ends without lifting this would leave
    // the room silent.
    EXPECT_FALSE(Get<TYRoom>("Dorm").Mute());
    EXPECT_FALSE(Television().IsFullScreen());
    EXPECT_FALSE(Thing("Television/Overlay").IsActive());
    EXPECT_TRUE(Thing("Television/Set/Start/Button").IsActive());
    EXPECT_FALSE(Thing("Television/Set/Stop").IsActive());
  }
  void Begin(bool fillsView) {
    Tap("Television/Set/Start/Button");
    Wait(1);
    EXPECT_TRUE(Plays());
    EXPECT_TRUE(Get<TYRoom>("Dorm").Mute()) << "one hears the film alone";
    if (!fillsView) return;
    Tap("Television/Set/Fill");
    Wait(0.5f);
    EXPECT_TRUE(Television().IsFullScreen());
  }
};

TEST_F(StationTelevision, ATapAnywhereLeavesTheFullViewAndNothingBehindItIsTouched) {
  Begin(true);
  Vector2 cat = Position("Cinder");
  Sounds();
  Tap("Television/Overlay/Anywhere");
  Wait(0.5f);
  EXPECT_FALSE(Television().IsFullScreen());
  EXPECT_TRUE(Plays());
  // The cat has not moved, so the overlay took the tap and passed nothing on to the room.
  EXPECT_EQ(Position("Cinder"), cat);
  Tap("Television/Set/Stop");
  // Checked without a wait, so stopping has to take effect at once.
  ExpectIdle();
}

TEST_F(StationTelevision, WhoeverLeavesEndsTheFilmAndCanBeginItAnew) {
  struct Way {
    const char* name;
    std::function<void()> leave;
  };
  for (auto& [name, leave] : std::vector<Way>{
           {"back key", [&] { PressBack(); }}, {"pause", [&] { Pause(); }}, {"room", [&] { Go("Bathroom"); }}}) {
    for (bool fillsView : {true, false}) {
      if (!fillsView && std::string_view(name) == "back key") continue;  // leads into another room
      SCOPED_TRACE(Text(name, fillsView));
      Begin(fillsView);
      leave();
      Wait(0.5f);
      ExpectIdle();
      // Begin needs the set in view again, and starting anew from here proves that the film was
      // not left half ended.
      Go("Television");
      Wait(0.5f);
    }
  }
  EXPECT_EQ(Room(), "Dorm");
}

}
