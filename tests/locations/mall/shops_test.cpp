/*
 * Plays the mall's toy shop and boutique through taps, drags, pauses, restarts and a crash, then
 * checks what a player would see and could reach. The fixture's helpers follow a gesture with a
 * short wait, because machines, sockets and gifts need time to react. Many cases act, restart and
 * look again, so they cover the saved state as well as the live one. Some also set component
 * fields directly to reach a special state. The last two cases use the Showroom fixture and props
 * in place of the shops.
 */
#include <set>

#include "core/interface/buttons.h"
#include "core/rewards/gifts.h"
#include "core/rewards/presenting.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "core/utilities.h"
#include "engine/physics/collider.h"
#include "extensions/characters/character_controller.h"
#include "extensions/household/cash_register.h"
#include "locations/mall/bear_machines.h"
#include "locations/mall/change_color.h"
#include "locations/mall/socket_listeners.h"
#include "locations/mall/update_order.h"
#include "tests/fixtures/mall.h"

namespace Tillory::Test {

class MallShops : public Mall {
 protected:
  // The wait after each tap makes the taps count as separate ones and lets the last of them take
  // effect before the caller checks anything.
  void TapTimes(const Which& thing, int times) {
    for (int i = 0; i < times; ++i) {
      Tap(thing);
      Wait(0.3f);
    }
  }
  void Hand(const Which& toy, const Which& target) {
    Carry(toy, target);
    Wait(0.5f);
  }
  // The objects right below it that are switched on: "Body Crown ".
  static std::string Shown(const Which& parent) {
    std::string names;
    // The child's own switch counts, not that of its parents. Names come in child order, each
    // followed by a space, and the result is empty when nothing is on.
    for (Transform* child : Thing(parent).transform.Children()) {
      if (child->object.IsActiveSelf()) names += child->object.name + " ";
    }
    return names;
  }
  static Custom::TYCMallCashRegister& Till() { return Get<Custom::TYCMallCashRegister>("Till"); }

  // Shows each gift but the named one, which leaves that one to be offered. It must still be
  // hidden when this is called, because nothing here hides it. The seven hearts are added before
  // the bar is tapped.
  void BuyCostume(std::string_view name) {
    for (auto& gift : Scene::Current().FindAll<TYGiftItem>(true)) {
      if (gift->object.name != name) gift->SetActive(true);  // only hidden ones are offered
    }
    AddHearts(7);
    Tap("HeartsBar");
    Wait(0.5f);
    TapTimes(Thing("Offers").GetComponentBelow<TYInterfaceButton>(), 2);
  }
  // One mark per costume in list order, so "xxxxx--x-" means that the first five and the eighth of
  // nine are unlocked.
  static std::string UnlockedCostumes() {
    std::string marks;
    for (auto& costume : Get<Custom::TYCMallBearMachineFixed>("CostumeMachine").costumes)
      marks += costume.IsUnlocked() ? 'x' : '-';
    return marks;
  }
};

// ---- The till

TEST_F(MallShops, TheTillOpensAtEveryThirdTapAndItsReceiptPushesOutTheLast) {
  Go("ToyShop");
  for (int round = 0; round < 6; ++round) {  // more than it has receipts
    SCOPED_TRACE(round);
    TapTimes("Till", 2);
    ASSERT_FALSE(Till().isOpen);
    EXPECT_FALSE(CanTouch("Coin2"));
    auto last = Get<TYSocket>("Till/Printer/Slot").FirstToy();
    Tap("Till");
    Wait(1.2f);
    EXPECT_TRUE(CanTouch("Coin2"));
    // A single receipt that differs from the former one shows that the new one replaced it instead
    // of joining it.
    auto receipts = Get<TYSocket>("Till/Printer/Slot").Toys();
    ASSERT_EQ(receipts.size(), 1u);
    EXPECT_NE(receipts[0], last);
    // This fourth tap shuts the drawer, so that the next round again needs three taps from a
    // closed till.
    TapTimes("Till", 1);
  }
}

TEST_F(MallShops, TheDrawerPushesAsideWhatStandsOnTheCounter) {
  Go("ToyShop");
  Carry("ToyMoney", At(-16.1f, 3.4f));
  Wait(1);
  TapTimes("Till", 3);
  Wait(1);
  // The money was put down at -16.1 and has to end near -15, so the opening drawer moved it by
  // about 1.1 without throwing it off the counter.
  EXPECT_NEAR(Position("ToyMoney").x, At(-15, 0).x, 0.2f);
  EXPECT_TRUE(IsIn("ToyMoney", "Counter/Top"));
}

TEST_F(MallShops, MoneyOpensTheTillButNotAgainAfterARestart) {
  Go("ToyShop");
  Hand("ToyMoney", "Till/Drawer/Inside");
  ASSERT_TRUE(Till().isOpen);
  std::string receipt = Get<TYSocket>("Till/Printer/Slot").FirstToy()->object.name;
  // The first restart finds the till as the money left it, open, and the tap at the end of the
  // pass shuts it. The second restart must find it shut. The receipt keeps its name throughout, so
  // loading an open till prints nothing new.
  for (bool isOpen : {true, false}) {
    Restart();
    Wait(1);
    EXPECT_EQ(Till().isOpen, isOpen);
    EXPECT_EQ(CanTouch("Coin2") || CanTouch("ToyMoney"), isOpen);
    EXPECT_EQ(Get<TYSocket>("Till/Printer/Slot").FirstToy()->object.name, receipt);
    TapTimes("Till", 1);
  }
  // The loop's last tap is just the first of three, so the till is still shut and the money out of
  // reach. Leaving the socket has to switch the money's collider on again.
  Till().socket->Discard(Get<TYDraggableObject>("ToyMoney"));
  EXPECT_TRUE(Get<Collider>("ToyMoney").IsEnabled());
}

TEST_F(MallShops, AReceiptThatIsHeldAgainstAWallAsTheGameIsLeftIsKept) {
  Go("ToyShop");
  TapTimes("Till", 3);
  for (float side : {-1.f, 1.f}) {
    // The receipt is still held when the restart comes. Held at 22.4 from the middle on either
    // side, it must turn up within 0.3 of 22 and not be lost beyond the wall.
    Keep("Receipt1", At(22.4f * side, 4));
    Restart();
    Wait(2);
    EXPECT_NEAR(Position("Receipt1").x, At(22 * side, 0).x, 0.3f);
  }
}

// ---- Bears

TEST_F(MallShops, ABearKeepsOnlyTheOutfitThatWasConfirmed) {
  Go("ToyShop");
  Hand("BrownBear", "OutfitMachine/Hollow");
  EXPECT_EQ(Shown("OutfitMachine/Screens"), "Shirt ");
  TapTimes("OutfitMachine/Left", 1);
  EXPECT_EQ(Shown("BrownBear/Sprites/Body"), "Waistcoat ");
  // Waistcoat was never confirmed, yet it outlasts the restart as long as the bear stays in the
  // hollow. Taking the bear out is what drops it and brings Shirt back.
  Restart();
  EXPECT_EQ(Shown("OutfitMachine/Screens"), "Waistcoat ");
  Carry("BrownBear", At(-9, 0.7f));
  EXPECT_EQ(Shown("BrownBear/Sprites/Body"), "Shirt ");
  EXPECT_EQ(Shown("OutfitMachine/Screens"), "");

  Hand("BrownBear", "OutfitMachine/Hollow");
  TapTimes("OutfitMachine/Right", 2);
  TapTimes("OutfitMachine/Keep", 1);
  EXPECT_TRUE(Heard("dressed"));
  // A step after the confirmation is a mere preview again. The bear that is pushed out therefore
  // returns to Tutu, which was confirmed, and not to what the screen showed last.
  TapTimes("OutfitMachine/Right", 1);
  Hand("WhiteBear", "OutfitMachine/Hollow");  // pushes it out
  EXPECT_EQ(Shown("BrownBear/Sprites/Body"), "Tutu ");
  EXPECT_EQ(Shown("OutfitMachine/Screens"), "Jumper ");

  // Nothing is confirmed in this part either, and rOk is emptied. The bear came in with Jumper on
  // the screen and leaves in Shirt, so here it does not get its earlier outfit back.
  Get<Custom::TYCMallBearMachine>("OutfitMachine").rOk = {};
  TapTimes("OutfitMachine/Right", 2);
  Carry("WhiteBear", At(-12, 0.7f));
  EXPECT_EQ(Shown("WhiteBear/Sprites/Body"), "Shirt ");
}

TEST_F(MallShops, LockedCostumesAreSkippedUntilTheyAreWonAndStayWon) {
  Go("ToyShop");
  Hand("PinkBear", "CostumeMachine/Hollow");
  TapTimes("CostumeMachine/Left", 1);
  EXPECT_EQ(Shown("PinkBear/Sprites"), "Body Flower ");
  Go("Boutique");
  BuyCostume("DragonCostume");
  EXPECT_EQ(Room(), "ToyShop");
  Ref<SceneObject> gift = Thing("DragonCostume");
  // The reference turns empty once the gift object is destroyed, which ends the wait. The restart
  // below thus comes after the gift has run its full course.
  EXPECT_TRUE(WaitUntil([&] { return !gift; }, 5));
  Restart();
  EXPECT_EQ(UnlockedCostumes(), "xxxxx--x-");
  // Counted from 0, Flower is costume 4 and Dragon 7. Costumes 5 and 6 are still locked, so one
  // step right goes from 4 to 7. The next step skips 8, which is locked too, and wraps round to
  // the bare bear at 0.
  TapTimes("CostumeMachine/Right", 1);
  EXPECT_EQ(Shown("PinkBear/Sprites"), "Body Dragon ");
  EXPECT_EQ(Shown("CostumeMachine/Screens"), "Dragon ");
  TapTimes("CostumeMachine/Right", 1);
  EXPECT_EQ(Shown("PinkBear/Sprites"), "Body ");

  // With each entry reset to its default there is no costume to move on to. The tap must still
  // come to an end and leave the bear as it was.
  for (auto& costume : Get<Custom::TYCMallBearMachineFixed>("CostumeMachine").costumes) costume = {};
  TapTimes("CostumeMachine/Right", 1);
  EXPECT_EQ(Shown("PinkBear/Sprites"), "Body ");
}

TEST_F(MallShops, ACostumeThatBlinksAsTheGameIsLeftIsUnlockedAndGone) {
  Restart();
  Go("Boutique");
  BuyCostume("AstronautCostume");
  EXPECT_EQ(Room(), "ToyShop");
  // The restart falls into the time in which the gift is still on its way out. The unlocking has
  // to be saved by then, and the gift must not come back.
  Wait(0.7f);
  Restart();
  EXPECT_EQ(UnlockedCostumes(), "xxxxx-x--");
  // Passing true includes hidden gifts, so a count of three shows that the won one is really gone.
  // The three match the costumes that are still locked.
  EXPECT_EQ(Scene::Current().FindAll<Custom::TYCMallGiftCostume>(true).size(), 3u);
}

TEST_F(MallShops, ACostumeThatWasWonBeforeACrashIsUnlocked) {
  Go("ToyShop");
  // The pause saves the scene while the gift is still in it, before the purchase. After the crash
  // the costume must be unlocked all the same, and the gift from that older state removed.
  Pause();
  BuyCostume("WizardCostume");
  Crash();
  Go("ToyShop");
  EXPECT_EQ(UnlockedCostumes(), "xxxxxx---");
  EXPECT_EQ(Scene::Current().FindAll<Custom::TYCMallGiftCostume>(true).size(), 3u);
}

// ---- Toys

TEST_F(MallShops, TheTrainPausesJackJumpsAndThePiecesFindTheirHoles) {
  Go("ToyShop");
  // Tells movement from rest by comparing two positions 0.3 seconds apart, so each call also lets
  // that much time pass.
  auto moves = [this] {
    Vector2 before = Position("Train/Engine");
    Wait(0.3f);
    return Position("Train/Engine") != before;
  };
  EXPECT_TRUE(moves());
  Tap("Train");
  EXPECT_FALSE(moves());
  Tap("Train");
  EXPECT_TRUE(moves());

  // The second pass checks that the box can spring again once its star has gone.
  for (int i = 0; i < 2; ++i) {
    TapTimes("JackInTheBox", 2);
    EXPECT_TRUE(Thing("JackInTheBox/Star").IsActive());
    Wait(3);
    EXPECT_FALSE(Thing("JackInTheBox/Star").IsActive());
  }

  // The pieces are dropped on the board as a whole, not on their holes. Each must be found exactly
  // in its own hole after the restart.
  for (std::string shape : {"Star", "Sun", "House", "Heart"}) Hand(shape + "Piece", "Puzzle/Board");
  Restart();
  for (std::string shape : {"Star", "Sun", "House", "Heart"}) {
    EXPECT_NEAR(Position(shape + "Piece").x, Position(shape + "Hole").x, 0.01f) << shape;
    EXPECT_NEAR(Position(shape + "Piece").y, Position(shape + "Hole").y, 0.01f) << shape;
  }
}

TEST_F(MallShops, OnlyTheFirstTwoReceiptsLieWhereTheirNamesSay) {
  Go("ToyShop");
  auto& socket = *Put("socket", At(0, 5)).GetComponent<TYSocket>();
  socket.socketTag.name = "Toys\\Box";
  socket.maxAcceptedItems = -1;
  socket.GoToAnchorX = false;
  auto& placer = socket.object.AddComponent<Custom::TYCMallFirstReceive>();
  placer.socket = socket;
  placer.items = {{"ToyDoll", {1, 0}}, {"ToyBall", {2, 0}}};
  WaitFrames(2);
  // The doll arrives first and goes to its offset of 1. The whale has no entry and lies at 0, but
  // it uses up the second receipt. The ball is the third, so its offset of 2 no longer applies and
  // it lies at 0.2.
  for (auto [name, x] : {std::pair{"ToyDoll", 1.f}, {"ToyWhale", 0.f}, {"ToyBall", 0.2f}}) {
    socket.Receive(Get<TYDraggableObject>(name));
    WaitFrames(2);
    EXPECT_NEAR(Position(name).x, At(x, 0).x, 0.01f) << name;
  }
}

// ---- The boutique

TEST_F(MallShops, TheWindowChangesColoursAndItsPaletteDoesNotGrow) {
  using Changer = Custom::TYCMallChangeColor;
  Go("Boutique");
  auto palette = Get<Changer>("ShopWindow").color;
  ASSERT_EQ(palette.size(), 8u);
  Restart();
  auto& window = Get<Changer>("ShopWindow");
  // Loading must replace the eight colours and not append the saved ones to them.
  EXPECT_EQ(window.color.size(), 8u);
  palette = window.color;
  auto tapped = [&](Changer::Mode mode) {
    window.mode = mode;
    Tap("ShopWindow");
    return std::vector{window.item[0]->color, window.item[1]->color, window.item[2]->color};
  };
  // The three items move on by three colours per tap and wrap at eight: 3, 4, 5 and then 6, 7, 0.
  EXPECT_EQ(tapped(Changer::Mode::Sequence), (std::vector{palette[3], palette[4], palette[5]}));
  EXPECT_EQ(tapped(Changer::Mode::Sequence), (std::vector{palette[6], palette[7], palette[0]}));
  auto before = tapped(Changer::Mode::Shuffle);
  // Shuffle reorders the window's own list and shows its first three, so the comparison is with
  // the window's list and not with the copy made earlier.
  EXPECT_EQ(before, (std::vector{window.color[0], window.color[1], window.color[2]}));
  // Four colours for three items is a tight choice. Each item must change its colour at each tap
  // and still differ from the other two, which the index modulo 3 compares pair by pair.
  window.color.resize(4);
  for (int i = 0; i < 8; ++i) {
    auto now = tapped(Changer::Mode::UniqueRandom);
    for (size_t k = 0; k < 3; ++k) EXPECT_TRUE(now[k] != before[k] && now[k] != now[(k + 1) % 3]);
    before = now;
  }
  auto alike = tapped(Changer::Mode::CommonRandom);
  EXPECT_EQ(alike, std::vector(3, alike[0]));
}

TEST_F(MallShops, TheBasketCarriesFourPiecesOfClothingToTheTill) {
  Go("Boutique");
  const auto wares = {"Kimono", "FrogHat", "SkiGoggles", "CowboyBoots"};
  for (auto ware : wares) Carry(ware, "SecondBasket/Inside/Socket");
  // The raincoat is the fifth piece and must find no room, before the restart and after it.
  Carry("Raincoat", "SecondBasket/Inside/Socket");
  Wait(1);
  Carry("SecondBasket", At(-12, 0.7f));
  for (bool isRestarted : {false, true}) {
    if (isRestarted) Restart();
    for (auto ware : wares) EXPECT_TRUE(IsIn(ware, "SecondBasket")) << ware;
    EXPECT_FALSE(IsIn("Raincoat", "SecondBasket"));
  }
}

TEST_F(MallShops, WhatIsBoughtGoesHomeWithItsWearer) {
  Go("Boutique");
  Hand("Kimono", "SecondBasket/Inside/Socket");
  for (auto ware : {"Raincoat", "FrogHat", "SkiGoggles", "CowboyBoots", "SecondBasket"}) Hand(ware, "CH_MallTailor");
  Open("home");
  Wait(1);
  std::set<std::string> shown;
  for (auto& picture : Person("CH_MallTailor").GetComponentsBelow<SpriteRenderer>()) {
    if (picture->sprite) shown.insert(picture->sprite->name);
  }
  // The kimono was handed over inside the basket, so its folded picture is expected next to the
  // basket's front, while the other pieces show as worn or carried.
  for (auto name : {"raincoat-stand", "frog-hat", "ski-goggles", "cowboy-boots", "basket-front", "kimono-folded"})
    EXPECT_TRUE(shown.contains(name)) << name;
}

TEST_F(MallShops, ABasketOfAnEarlierBuildStaysWholeInOtherApps) {
  Go("Boutique");
  // Attached by hand, this component hangs the basket's front picture below the toy that lies
  // inside, as the assertion on the kimono shows.
  auto& order = Thing("SecondBasket").AddComponent<Custom::TYCMallMaskOrder>();
  order.socket = Get<TYSocket>("SecondBasket");
  order.mask = Get<SpriteRenderer>("SecondBasket/Sprites/Front");
  order.maskDefaultParent = Thing("SecondBasket/Sprites").transform;
  Hand("Kimono", "SecondBasket/Inside/Socket");
  ASSERT_TRUE(IsIn(order.mask, "Kimono"));
  Hand("SecondBasket", "CH_MallTailor");
  Open("home");
  Go("LivingRoom");
  Tap("CharactersButton"), Wait(1), Tap("Women"), Wait(2);
  Carry("CH_MallTailor", At(0, 1)), Wait(1);
  // The front picture hung below the kimono before the journey. Taking the kimono out must not
  // carry it off, so it is looked for at its own place in the basket.
  Carry("Kimono", At(5, 1));
  EXPECT_TRUE(Shows("SecondBasket/Sprites/Front"));
}

TEST_F(MallShops, TheSmallMannequinGetsItsSuitBackInItsSize) {
  Go("Boutique");
  auto size = [] { return Get<TYSprites>("ShownSailorSuit").transform.Scale().x; };
  const float worn = size();
  EXPECT_LT(worn, 0.8f);
  // The destroyed suit comes back in two ways, after a wait of up to 35 seconds or with a pause.
  // Both must put it on the mannequin at the reduced scale it was worn in.
  for (bool isPaused : {false, true}) {
    SCOPED_TRACE(isPaused);
    Get<TYDraggableObject>("ShownSailorSuit").DestroyMe();
    isPaused ? Pause() : Wait(35);
    EXPECT_TRUE(IsIn("ShownSailorSuit", "SmallMannequin"));
    EXPECT_FLOAT_EQ(size(), worn);
  }
}

TEST_F(MallShops, TheStageChangesItsBackdropWhileSomebodyStandsOnIt) {
  Go("Boutique");
  EXPECT_FALSE(CanTouch("Backdrop"));
  Hand("CH_MallTailor", "Stage/Spot");
  TapTimes("Backdrop", 2);
  EXPECT_EQ(Picture("Backdrop"), "backdrop-castle");
  // When the tailor steps down, the backdrop returns to the curtain by itself, without a tap.
  Carry("CH_MallTailor", At(9, 0.7f));
  EXPECT_EQ(Picture("Backdrop"), "backdrop-curtain");
}

TEST_F(Showroom, TheBasketsFrontGoesWithWhatLiesInItAndComesBack) {
  Go("Props");
  Put("one-thing-basket", At(0, 0.8f), "Basket");
  // The component is looked up at each call, because a reference from before the restart would no
  // longer be valid.
  auto mask = []() -> SpriteRenderer& { return *Get<Custom::TYCMallMaskOrder>("Basket").mask; };
  Put("toys/duck", At(2, 0.8f), "Prize");
  Carry("Prize", "Basket/Inside");
  Restart();
  EXPECT_TRUE(IsIn("Prize", "Basket"));
  EXPECT_TRUE(IsIn(mask(), "Prize"));
  // One step above the prize, the front is drawn over what lies in the basket.
  EXPECT_EQ(mask().sortingOrder, Get<SpriteRenderer>("Prize/Sprites").sortingOrder + 1);
  Carry("Prize", At(4, 0.8f));
  EXPECT_FALSE(IsIn(mask(), "Prize"));
  EXPECT_LT(Distance(Position(mask()), Position("Basket")), 0.01f);
}

TEST_F(Showroom, WhatUpdatesItsOrderFollowsItsHeightAlsoAfterARestart) {
  Go("Props");
  Restart();
  auto& block = Get<TYDraggableObject>("OrderedBlock");
  // The same sprite on an object that is no toy. It is moved to wherever the block is, so both
  // orders are compared with the one expected for that height.
  auto& picture = SceneObject::Create("Picture").AddComponent<SpriteRenderer>();
  picture.sprite = Get<SpriteRenderer>(block).sprite;
  picture.object.AddComponent<Costum::Mall::TYCMallUpdateOrder>();
  for (float y : {2.f, 0.5f}) {
    block.SetWorldPositionY(y);
    picture.transform.SetPosition(block.WorldPosition3());
    WaitFrames(2);
    EXPECT_NEAR(block.SortingOrder(), TYUtilities::GetOrderByY(y), 10);
    EXPECT_NEAR(picture.sortingOrder, TYUtilities::GetOrderByY(y), 300);
  }
}

}
