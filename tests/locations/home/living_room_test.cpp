#include "core/interface/buttons.h"
#include "core/rewards/gift_screen.h"
#include "core/rewards/gifts.h"
#include "core/rooms/camera_manager.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/utilities.h"
#include "engine/drawing/screen.h"
#include "engine/interface/canvas.h"
#include "engine/physics/collider.h"
#include "extensions/characters/character_controller.h"
#include "extensions/rewards/set_menu.h"
#include "extensions/toys/disc_players.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using namespace Custom;
using namespace Extensions;

class HomeLivingRoom : public Home {
 protected:
  HomeLivingRoom() { Go("LivingRoom"); }

  // Empty while none runs.
  static std::string Film() {
    auto& television = Get<TYCHomeVideoPlayer>("Television");
    return television.IsPlaying() && television.screen->IsEnabled() ? television.videoPlayer->Clip()->name : "";
  }
};

TEST_F(HomeLivingRoom, EachDiscHasItsFilmWhichATapPausesAndWhichWaitsAfterARestart) {
  for (auto [disc, film] : {std::pair{"SunDisc", "ducks"}, {"MoonDisc", "rocket"}, {"StarDisc", "juggler"}}) {
    Carry(disc, "Television/Player");
    Wait(1);
    EXPECT_TRUE(Film().ends_with(film)) << disc;
  }
  Tap("Television/Glass");
  float paused = Get<VideoPlayer>("Television").Time();
  Wait(1);
  EXPECT_EQ(Film(), "");
  Tap("Television/Glass");
  EXPECT_NEAR(Get<VideoPlayer>("Television").Time(), paused + 0.1f, 0.09f);
  Restart();
  Wait(1);
  EXPECT_EQ(Film(), "");
  Tap("Television/Glass");
  EXPECT_TRUE(Film().ends_with("juggler"));
  Carry("StarDisc", At(11, 0.5f));
  Tap("Television/Glass");
  EXPECT_EQ(Film(), "");
  EXPECT_TRUE(Get<SpriteRenderer>("Television/Glass").IsEnabled());
}

TEST_F(HomeLivingRoom, TheSofasSeatAndMattressEmptyEachOtherAndNobodyIsFoldedAway) {
  auto where = [](const char* who) {
    auto socket = Get<TYDraggableObject>(who).HoldingSocket();
    return socket ? socket->object.name : "floor";
  };
  Carry("CH_Brother", "SofaBed/Seats");
  Tap("SofaBed/Knob");
  Restart();
  EXPECT_EQ(where("CH_Brother"), "Seats");
  Carry("CH_BigSister", "Mattress/Place");
  Wait(2);
  EXPECT_EQ(where("CH_BigSister"), "Place");
  EXPECT_EQ(where("CH_Brother"), "floor");
  Carry("CH_Brother", "SofaBed/Seats");
  Wait(2);
  EXPECT_EQ(where("CH_BigSister"), "floor");
  Carry("CH_BigSister", "Mattress/Place");
  Tap("SofaBed/Knob");
  Wait(2);
  EXPECT_FALSE(Thing("SofaBed/Mattress").IsActive());
  EXPECT_EQ(where("CH_BigSister"), "floor");
  EXPECT_TRUE(CanTouch("CH_BigSister"));
}

TEST_F(HomeLivingRoom, TheChairRocksWhileSomebodySitsInIt) {
  auto rocks = [&] {
    float before = Thing("RockingChair/Chair").transform.LocalEulerAngles().z;
    Wait(0.3f);
    return Thing("RockingChair/Chair").transform.LocalEulerAngles().z != before;
  };
  Carry("CH_Grandma", At(-1, 0.5f));
  EXPECT_FALSE(rocks());
  Carry("CH_Brother", "RockingChair");
  EXPECT_TRUE(rocks());
  Restart();
  EXPECT_TRUE(rocks());
}

TEST_F(HomeLivingRoom, TheTelephoneMakesItsSoundsInTurnAndBeginsAnewAfterARestart) {
  auto answer = [&] { return Sounds(), Tap("Telephone"), Sounds(); };
  for (const char* heard : {"ring ", "hello ", "chatter ", "ring "}) EXPECT_EQ(answer(), heard);
  Restart();
  EXPECT_EQ(answer(), "ring ");
}

TEST_F(HomeLivingRoom, SixFishStayInTheTankAndDartAfterATap) {
  auto& tank = Get<TYCHomeAquarium>("Tank");
  auto swum = [&](int frames) {
    float way = 0;
    for (Bounds water = tank.aquarium->Bounds(); frames--;) {
      float before = tank.fishes[0]->transform.Position().x;
      WaitFrames(1);
      way += std::abs(tank.fishes[0]->transform.Position().x - before);
      for (auto& fish : tank.fishes) {
        EXPECT_TRUE(fish->object.IsActive());
        EXPECT_LT(std::abs(fish->transform.Position().x - water.center.x), water.size.x / 2 - 0.2f);
      }
    }
    return way;
  };
  auto [lowest, highest] = std::ranges::minmax(tank.fishes, {}, [](auto& fish) { return Position(fish).y; });
  EXPECT_GT(Position(highest).y - Position(lowest).y, 0.2f) << "they are spread over the water";
  swum(260);  // the first way is a short one
  float calm = swum(25);
  Tap("Tank");
  EXPECT_GT(swum(25), 2 * calm);
}

class HomeCloseUp : public Home {
 protected:
  HomeCloseUp() { Go("Aquarium"), Wait(0.5f); }

  bool Swims(const char* fish) {
    Vector2 before = Position(fish);
    WaitFrames(5);
    return IsIn(fish, "Water") && Get<Collider>("Water").Contains(Position(fish)) && Position(fish) != before;
  }
  static bool ShowsInterface() { return Get<Canvas>("OverlayCanvas").IsEnabled(); }
};

TEST_F(HomeCloseUp, HasOnlyItsBackButtonAlsoWhenItIsEnteredFromTheTitle) {
  Restart();
  Wait(0.5f);
  EXPECT_TRUE(Swims("Goldfish"));
  EXPECT_FALSE(ShowsInterface());
  EXPECT_FALSE(TYHeartsUI::Instance()->Active());
  EXPECT_TRUE(Get<ParticleSystem>("CloseUp/Bubbles").IsPlaying());
  Tap("Camera/ToLivingRoom");
  Wait(1);
  EXPECT_EQ(Room(), "LivingRoom");
  EXPECT_TRUE(ShowsInterface());
  EXPECT_TRUE(TYHeartsUI::Instance()->Active());
  EXPECT_NEAR(Position(TYHeartsUI::Instance()).y, 10, 0.1f);
  EXPECT_GT(Position("CloseUp/ToLivingRoom").x, 600);
  EXPECT_FALSE(Swims("Goldfish"));
}

TEST_F(HomeCloseUp, ItsBackButtonKeepsToTheCornerOfEveryScreen) {
  for (auto [width, x] :
       {std::pair{480, -5.5f}, {960, -5.5f}, {1080, -6.4f}, {1152, -6.4f}, {1224, -7.4f}, {1280, -7.4f}}) {
    SCOPED_TRACE(width);
    Go("LivingRoom"), Go("Aquarium");
    Screen::SetSize(width, 720, 160);  // a window that is drawn to another shape
    WaitFrames(2);
    EXPECT_NEAR(Position("Camera/ToLivingRoom").x, At(x, 0).x, 0.01f);
    Tap("Camera/ToLivingRoom");
    Wait(2.1f);  // it rests for that long
    EXPECT_EQ(Room(), "LivingRoom");
  }
}

TEST_F(HomeCloseUp, AFishLetGoAnywhereSwimsInTheWaterAndTurnsAtItsEnds) {
  for (Vector2 place : {At(-8.2f, 5), At(8.2f, 9.5f), At(-2, 0.6f)}) {
    Carry("SlimFish", place);
    Wait(1);
    EXPECT_TRUE(Swims("SlimFish")) << place.x;
  }
  Wait(25);
  EXPECT_TRUE(Swims("SlimFish"));
}

TEST_F(HomeCloseUp, AFishStaysInTheJarUntilTheNextVisitAndLeavesItFree) {
  for (const char* fish : {"SlimFish", "RoundFish"}) {
    Carry(fish, "Jar");
    Wait(1);
    EXPECT_TRUE(IsIn(fish, "Jar"));
    Go("LivingRoom"), Go("Aquarium");
    Wait(0.5f);
    EXPECT_TRUE(Swims(fish));
  }
}

TEST_F(HomeCloseUp, AFishThatIsWonJoinsTheOthersForGood) {
  Go("LivingRoom");
  for (auto& gift : TYUtilities::FindAllComponentsOfType<TYGiftItem>()) {
    if (gift->object.name != "RainbowFish") DestroyNow(&gift->object);
  }
  ASSERT_TRUE(Get<TYGiftSystem>("GiftScreen").ShowGiftScreen(1));
  for (int presses = 0; presses < 2; ++presses) {
    Wait(1);
    Tap(Get<TYInterfaceButton>("GiftScreen"));
  }
  Wait(1);
  EXPECT_EQ(Room(), "Aquarium");
  EXPECT_TRUE(Swims("RainbowFish"));
  EXPECT_TRUE(CanTouch("RainbowFish"));
  EXPECT_FALSE(ShowsInterface());
  PressBack();
  Wait(1);
  EXPECT_TRUE(ShowsInterface());
  Restart();
  Go("Aquarium");
  Wait(0.5f);
  EXPECT_TRUE(Swims("RainbowFish"));
}

}
