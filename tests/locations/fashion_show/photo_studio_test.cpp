/*
 * Tries out the photo studio: backdrops on a rope, an umbrella lamp on a string, reflectors that
 * are aimed by dragging, a camera and machines that stay on. The tests read heights, angles,
 * visible parts and, for the photograph, the pixels themselves. Several leave or restart the game
 * during a movement, which then has to be at its end at once, while whatever was switched on has
 * to stay on.
 */
#include "core/pool/click_spawner.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "engine/drawing/sprite_renderer.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

class PhotoStudio : public PlayedApp {
 protected:
  PhotoStudio() : PlayedApp("fashion-show") { Go("PhotoStudio"); }

  // The one that hangs; "" while two do.
  static std::string Backdrop() {
    std::string hanging;
    for (std::string_view name : {"City", "Jungle", "Shoes", "Space"}) {
      // A cloth hangs at 0 and is out of sight at 5. One at another height is on its way, and that
      // alone makes the answer empty.
      float height = Thing(Text("Cloths/", name)).transform.LocalPosition().y;
      if (height == 0)
        hanging += name;
      else if (height != 5)
        return {};
    }
    return hanging;
  }
  static int Angle(const Which& reflector) {
    float angle = Thing(Text(reflector.Find().name, "/Head")).transform.LocalAngle();
    // Angles come as 0 to 360 and are turned into signed whole degrees: 315 becomes -45 and 350
    // becomes -10.
    return static_cast<int>(std::lround(angle > 180 ? angle - 360 : angle));
  }
};

TEST_F(PhotoStudio, EachPullLetsTheNextBackdropDownAlsoAfterARestart) {
  for (auto shown : {"Jungle", "Shoes", "Space", "City"}) {
    Tap("BackdropRope");
    Wait(0.6f);
    Tap("BackdropRope");
    EXPECT_EQ(Backdrop(), "");
    Wait(0.6f);
    EXPECT_EQ(Backdrop(), shown);
  }
  for (bool isRestart : {false, true}) {
    Tap("BackdropRope");
    Wait(0.1f);
    // Only a tenth of a second after the tap, pausing as well as restarting must finish the
    // change. From City the first round ends at Jungle and the second at Shoes, each time with the
    // rope back in its place.
    isRestart ? Restart() : Pause();
    EXPECT_EQ(Backdrop(), isRestart ? "Shoes" : "Jungle");
    EXPECT_FLOAT_EQ(Thing("BackdropRope/Rope").transform.LocalPosition().y, 7.2f);
  }
}

TEST_F(PhotoStudio, AStringSwitchesTheLampOfAnOpenUmbrella) {
  // The wait lets the string come back up before it is pulled again.
  auto pull = [this] {
    Tap("PullString");
    Wait(0.6f);
  };
  pull();
  EXPECT_FALSE(Shows("Umbrella/Lit")) << "it is shut";
  Tap("Umbrella");
  EXPECT_TRUE(Shows("Umbrella/Open"));
  pull();
  EXPECT_TRUE(Shows("Umbrella/Lit"));
  pull();
  EXPECT_FALSE(Shows("Umbrella/Lit"));
  pull();
  Restart();
  EXPECT_TRUE(Shows("Umbrella/Lit"));
  Tap("Umbrella");
  EXPECT_FALSE(Shows("Umbrella/Lit"));
  EXPECT_TRUE(Shows("Umbrella/Shut"));
  Tap("Umbrella");
  // The umbrella was shut while lit. One pull lights it after reopening, so shutting must really
  // switch the lamp off; if it were merely hidden, this pull would put it out.
  pull();
  EXPECT_TRUE(Shows("Umbrella/Lit"));

  float height = Position("PullString").y;
  Tap("PullString");
  Wait(0.2f);
  EXPECT_LT(Position("PullString").y, height - 0.1f);
  Restart();
  EXPECT_FLOAT_EQ(Position("PullString").y, height);
}

TEST_F(PhotoStudio, AReflectorsHeadFollowsTheFinger) {
  // The way is measured from the reflector itself, so it gives the direction in which the head
  // should look.
  auto drag = [this](const char* reflector, Vector2 way) {
    Press(reflector, 0.1f);
    Get<Core::TYClickableObject>(reflector).OnPointerDrag(Get<Core::TYClickableObject>(reflector),
                                                          Position(reflector) + way);
    return Angle(reflector);
  };
  // The head turns only between -10 and 45 degrees: straight up would be 90 and stops at 45,
  // straight down stops at -10. The second reflector is the mirror image, with left as its 0 and
  // the signs reversed.
  EXPECT_EQ(drag("Reflector1", {0, 2}), 45);
  EXPECT_EQ(drag("Reflector1", {2, 0}), 0);
  EXPECT_EQ(drag("Reflector1", {0, -2}), -10);
  EXPECT_EQ(drag("Reflector2", {0, 2}), -45);
  EXPECT_EQ(drag("Reflector2", {-2, 0}), 0);
  EXPECT_EQ(drag("Reflector2", {0, -2}), 10);
}

TEST_F(PhotoStudio, WhoAimsALitReflectorKeepsItLit) {
  // No tap lights it beforehand: the first drag has to do that, and the second must not put it
  // out.
  for (float height : {2.f, 0.f}) {
    Carry("Reflector1", Position("Reflector1") + Vector2(2, height));
    EXPECT_TRUE(Shows("Reflector1/Head/Beam")) << height;
  }
}

TEST_F(PhotoStudio, APhotographShowsTheFaceBeforeTheCamera) {
  for (auto* model : {"CH_FashionPineappleModel", "CH_FashionPhotographer"}) {
    SCOPED_TRACE(model);
    Hold("StudioCamera", Text(model, "/Sprites/Mask"), 0.5f);
    auto photo = Get<Core::TYClickSpawner>("StudioCamera/Roll").SpawnedDraggable();
    ASSERT_TRUE(photo);
    Color32 skin = Get<SpriteRenderer>(Text(model, "/Sprites/Head")).color;
    auto pixels = photo->Sprites()->MainSprite()->sprite->texture->Pixels();
    // More than a twentieth of the photograph must have exactly the colour of this model's head,
    // for example over 200 of 4000 pixels. An empty picture or one of something else fails.
    EXPECT_GT(std::ranges::count(pixels, skin), std::ssize(pixels) / 20);
    // The camera is taken away from this face before it is held up to the next one.
    Carry("StudioCamera", At(4, 0.6f));
    Wait(1);
  }
}

TEST_F(PhotoStudio, WhatWasOnRunsOnAfterARestartAndTheNextTapSwitchesItOff) {
  for (auto machine : {"StudioFan", "SmokeMachine", "Reflector1"}) {
    SCOPED_TRACE(machine);
    auto shown = [machine] {
      for (auto& picture : Thing(machine).GetComponentsBelow<SpriteRenderer>()) {
        if (picture->sprite->name.find("-on") != std::string::npos ||
            picture->sprite->name.find("beam") != std::string::npos)
          return true;
      }
      return false;
    };
    EXPECT_FALSE(shown());
    Tap(machine);
    EXPECT_TRUE(shown());
    Restart();
    EXPECT_TRUE(shown());
    // If a machine ran on but had forgotten that it was on, this tap would switch it on once more
    // and the picture would stay.
    Tap(machine);
    EXPECT_FALSE(shown()) << "one tap is enough";
  }
}

}
