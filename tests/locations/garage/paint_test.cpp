/*
 * These tests play the paint room as fingers would, by tapping, holding and carrying through the
 * Garage fixture, and then read colours, pictures and positions from the scene. They cover spray
 * guns and the palette, the sticker strip, the car door and the roof decorations. A usual test
 * goes to the room, acts, waits for movement to end and compares. Several compare again after
 * Restart(), so what a car shows must come back from the save and not only live in memory.
 */
#include "locations/garage/paint.h"

#include "core/rewards/gifts.h"
#include "core/toys/draggable.h"
#include "engine/effects/particle_system.h"
#include "engine/effects/sprite_mask.h"
#include "locations/garage/stickers.h"
#include "tests/fixtures/garage.h"

namespace Tillory::Test {

using namespace Custom;

class PaintShop : public Garage {
 protected:
  static Color Paint(const std::string& car) { return Get<SpriteRenderer>(car + "/Outside/Body").color; }
  static TYCGarageStickerScroller& Strip() { return Get<TYCGarageStickerScroller>("StickerStrip"); }
  // Adds up the differences of red, green and blue and leaves alpha out. Equal colours give 0, and
  // yellow {1, 1, 0} against black gives 2.
  static float Away(const Color& a, const Color& b) {
    return std::abs(a.r - b.r) + std::abs(a.g - b.g) + std::abs(a.b - b.b);
  }
  // A picture without a sprite gives "", so a test can expect emptiness without following a null
  // sprite.
  static std::string Shown(const std::string& picture) {
    auto& sprite = Get<SpriteRenderer>(picture).sprite;
    return sprite ? sprite->name : "";
  }
  // With a pause of 0 the next tap comes while the strip may still be moving. The last second lets
  // it settle before a position is read.
  void Scroll(const char* button, int taps, float pause) {
    for (int i = 0; i < taps; ++i) {
      Tap(button);
      Wait(pause);
    }
    Wait(1);
  }
};

// ---- Colours

TEST_F(PaintShop, ASprayedCarTakesOnTheColourMoreAndMoreAndKeepsIt) {
  Go("PaintShop");
  Color paint = Get<TYCGaragePaint>("DenimGun").color;
  // A known yellow start makes the distance to the gun's colour measurable, and the line below
  // uses the same numbers.
  Get<TYCGarageCarColor>("PickUp").color = {1, 1, 0, 1};
  float before = Away({1, 1, 0, 1}, paint);
  Hold("DenimGun", Position("PickUp") + Vector2{1, 1}, 1);
  float once = Away(Paint("PickUp"), paint);
  // The first second must cover more than a tenth of the way, and the four seconds after it must
  // leave less than a fifth of the rest. The bounds are loose, so the exact speed may change.
  EXPECT_LT(once, before * 0.9f);
  EXPECT_FALSE(Get<ParticleSystem>("DenimGun").IsEmitting());
  Hold("DenimGun", Position("PickUp") + Vector2{1, 1}, 4);
  EXPECT_LT(Away(Paint("PickUp"), paint), once * 0.2f);

  Color kept = Paint("PickUp");
  Hold("HoneyGun", At(0, 5), 2);  // over no car
  EXPECT_EQ(Paint("PickUp"), kept);
  Restart();
  // One step of 255 is about 0.0039. Away() adds three channels, so a rounding of one step in each
  // still stays below 0.012.
  constexpr float byte = 0.004f;  // saves hold no more of each channel
  EXPECT_LT(Away(Paint("PickUp"), kept), 3 * byte);
  EXPECT_LT(Away(Get<SpriteRenderer>("PickUpInWash/Body").color, kept), 3 * byte);
}

TEST_F(PaintShop, ThePaletteGoesRoundAndColoursOnlyTheCarThatStandsThere) {
  Go("PaintShop");
  auto colour = [](size_t i) { return Get<TYCGarageColorPicker>("LeftPicker").colors[i]; };
  Color other = Paint("Camper");
  Tap("LeftPicker/Back");
  // Back leads to index 4 and Next from there to 0, so the index wraps at both ends.
  EXPECT_EQ(Paint("PickUp"), colour(4));
  Tap("LeftPicker/Next");
  EXPECT_EQ(Paint("PickUp"), colour(0));
  DriveTo("PickUp", {183, 1.2f});
  Tap("LeftPicker/Next");
  Tap("LeftPicker/Next");
  // The car is away and keeps its paint, yet both taps still move the index from 0 to 2. That is
  // why the next tap, with the car back, gives colour 3.
  EXPECT_EQ(Paint("PickUp"), colour(0));
  DriveTo("PickUp", {178.6f, 1.2f});
  Wait(1);
  Tap("LeftPicker/Next");
  EXPECT_EQ(Paint("PickUp"), colour(3));
  EXPECT_EQ(Paint("Camper"), other);
}

// ---- Stickers

TEST_F(PaintShop, AStickerStaysOnTheCarAndIsOnTheStripAgain) {
  Go("PaintShop");
  Vector2 place = Position("StarSticker");
  Carry("StarSticker", "PickUp/Outside/DoorStickerSocket1");
  Wait(1);
  // The first pass looks after a simple return to the room, the second after a restart. Both
  // expect the sticker on the car and a fresh one at its old place and full size on the strip.
  for (bool isRestarted : {false, true}) {
    if (isRestarted) Restart();
    Go("PaintShop");
    EXPECT_EQ(Shown("PickUp/Outside/DoorStickerSocket1/Picture"), "star");
    EXPECT_EQ(Shown("PickUp/Outside/DoorOpen/Sticker1"), "star");
    EXPECT_EQ(Position("StarSticker"), place);
    EXPECT_EQ(Thing("StarSticker").transform.LocalScale().x, 1);
    EXPECT_TRUE(CanTouch("StarSticker"));
  }
  Carry("HeartSticker", "PickUp/Outside/DoorStickerSocket1");
  EXPECT_EQ(Shown("PickUp/Outside/DoorStickerSocket1/Picture"), "heart");
}

TEST_F(PaintShop, AStickerFromAnotherRoomFindsItsPlaceOnTheStripAlsoAfterARestart) {
  Go("PaintShop");
  Vector2 place = Position("FlowerSticker");
  Carry("FlowerSticker", At(9.5f, 0.6f));
  Wait(1);
  // The sticker lies outside the strip when the game is saved, so its place there can't be taken
  // from where it is found on loading.
  Restart();
  Go("PaintShop");
  Carry("FlowerSticker", "StickerStrip");
  EXPECT_EQ(Position("FlowerSticker"), place);
}

TEST_F(PaintShop, TheStripKeepsItsPagesHoweverFastItIsTapped) {
  for (float pause : {0.f, 0.7f}) {
    SCOPED_TRACE(pause);
    Go("PaintShop");
    Scroll("StickersBack", 1, pause);
    EXPECT_NEAR(Thing("Strip").transform.LocalPosition().x, -0.04f, 0.001f);
    // Seven taps are two more than the strip has room for, so it must stop at 5. A page is 1.3
    // wide: -0.04 - 5 * 1.3 = -6.54.
    Scroll("StickersNext", 7, pause);
    EXPECT_EQ(Strip().scrollPos, 5);
    EXPECT_NEAR(Thing("Strip").transform.LocalPosition().x, -6.54f, 0.001f);
    EXPECT_FALSE(CanTouch("StarSticker"));
    EXPECT_TRUE(CanTouch("RocketSticker"));
    EXPECT_FALSE(Thing("StickersNext/Rolling").IsActiveSelf());
    Tap("StickersBack");
    // The page isn't kept: after the restart the strip is at its first page, which the next pass
    // also counts on.
    Restart();
    Go("PaintShop");
    EXPECT_NEAR(Thing("Strip").transform.LocalPosition().x, -0.04f, 0.001f);
    EXPECT_TRUE(CanTouch("StarSticker"));
  }
}

TEST_F(PaintShop, AWonStickerIsOnTheLastPage) {
  Go("Road");
  auto& gift = Get<TYGiftItem>("CrownSticker");
  // The parent has to be read before SetParent(nullptr) takes it away, as AllocateGift() needs the
  // strip to bring the gift to.
  auto strip = gift.transform.Parent();
  gift.SetActive(true);  // as its bubble shows it
  gift.transform.SetParent(nullptr);
  gift.SetWorldPosition(TYCameraManager::Instance()->CameraTransform().Position());
  gift.AllocateGift(0, strip);
  Wait(2);
  EXPECT_EQ(Room(), "PaintShop");
  EXPECT_EQ(Strip().scrollPos, 5);
  // Read only after the strip has scrolled to page 5, so this is the place to which the sticker
  // must return.
  Vector2 place = Position("CrownSticker");
  Carry("CrownSticker", "PickUp/Outside/BackStickerSocket");
  EXPECT_EQ(Shown("PickUp/Outside/BackStickerSocket/Picture"), "crown");
  Wait(1);
  EXPECT_LT(Distance(Position("CrownSticker"), place), 0.02f);
}

TEST_F(PaintShop, ThroughTheOpenDoorTheDriverIsSeenAlsoAfterARestart) {
  Go("PaintShop");
  auto isOpen = [] { return Thing("PickUp/Outside/DoorOpen").IsActive(); };
  auto isSeen = [] { return Get<SpriteMask>("PickUp/Outside").IsEnabled(); };
  // The same knob opens and shuts, so the order true, false matters. Each state is checked at once
  // and after a restart.
  for (bool opens : {true, false}) {
    Tap("PickUp/Outside/DoorKnob");
    for (bool isRestarted : {false, true}) {
      if (isRestarted) Restart();
      EXPECT_EQ(isOpen(), opens);
      EXPECT_EQ(isSeen(), opens);
    }
    Go("PaintShop");
  }
}

// ---- Decorations

TEST_F(PaintShop, ADecorationShowsWhereItGoesAndPushesOutTheOneBeforeIt) {
  PutCar("Camper", "PaintShop", {188.92f, 1.2f});
  Go("PaintShop");
  Keep("CatEars", At(0, 4.5f));
  for (auto car : {"PickUp", "Camper"}) {
    EXPECT_EQ(Shown(Text(car, "/Wheels/RoofPlace")), "ears");
    EXPECT_NEAR(Get<SpriteRenderer>(Text(car, "/Wheels/RoofPlace")).color.a, 0.4f, 0.01f);
  }
  // A pause clears the preview though the finger is still down. LetGo() then ends that hold before
  // the next toy is carried.
  Pause();
  EXPECT_EQ(Shown("PickUp/Wheels/RoofPlace"), "");
  LetGo();
  Carry("CatEars", "PickUp/Wheels/RoofPlace");
  Carry("TinyCrown", "PickUp/Wheels/RoofPlace");
  EXPECT_TRUE(IsIn("TinyCrown", "PickUp"));
  EXPECT_FALSE(IsIn("CatEars", "PickUp"));
  Restart();
  EXPECT_TRUE(IsIn("TinyCrown", "PickUp"));
}

}
