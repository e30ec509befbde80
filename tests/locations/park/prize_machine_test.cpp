/*
 * Plays the prize machines through the same steps a player takes: a ticket goes into the slot, the
 * balance decides which buttons are lit, and a lit button pays for a toy that drops into the tray
 * behind a door. The helpers pay tickets in and read the balance and the buttons back from what
 * the room shows. The second machine, in the test app "booth", counts tickets instead of adding up
 * their values.
 */
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/drawing/world_text.h"
#include "locations/park/prizes.h"
#include "locations/park/vending_machine.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using namespace Custom;

class PrizeMachine : public PlayedApp {
 protected:
  PrizeMachine() : PlayedApp("park") { Go("PrizeMachine"); }

  // The ticket gets its value after two frames in the room and before it reaches the slot. A
  // failed ASSERT leaves only this helper, so the calling test would go on without the payment.
  // The default wait lets a ticket be counted; after 0.4 seconds it is still on its way and the
  // balance is unchanged.
  void Pay(int value, float seconds = 1.5f) {
    auto name = Text("Paid", ++paid);
    auto& ticket = Put("/apps/park/prefabs/ticket", At(-1, 0.6f), name);
    WaitFrames(2);
    ASSERT_TRUE(TYCFrosk1GameTicket::TrySetTicketValue(ticket.GetComponent<TYDraggableObject>(), value));
    Carry(name, "PrizeMachine/Slot");
    Wait(seconds);
  }
  static std::string Balance() { return Get<WorldText>("Balance/Count").text; }
  // The buttons that are lit, from the left.
  static std::string Lit() {
    std::string lit;
    for (int i = 1; i <= 6; ++i) lit += Picture(Text("Prize", i, "/Button")).ends_with("on") ? '*' : '.';
    return lit;
  }

  // Keeps counting across a restart, so a new ticket never gets the name of one that is still
  // lying in the room.
  int paid = 0;
};

TEST_F(PrizeMachine, TicketsLightTheButtonsOfWhatTheyBuy) {
  EXPECT_FALSE(CanTouch("Carousel1"));  // behind its pane
  Tap("Prize1/Button");
  EXPECT_TRUE(Get<TYSocket>("PrizeMachine/Tray").Toys().empty());
  Pay(3);
  EXPECT_EQ(Balance(), "3");
  EXPECT_EQ(Lit(), "***...");
  Pay(2);
  EXPECT_EQ(Lit(), "*****.");

  // One is enough for the dearest toy: the other two come out again.
  Pay(3, 4);
  EXPECT_EQ(Balance(), "6");
  EXPECT_EQ(Picture("Paid3"), "ticket-2-folded");
  EXPECT_TRUE(CanTouch("Paid3"));
  // At 6 the machine is full, so even a ticket of 1 comes back whole.
  Pay(1, 4);
  EXPECT_EQ(Picture("Paid4"), "ticket-1-folded");
  EXPECT_TRUE(CanTouch("Paid4"));

  // The second toy costs 2, so 6 - 2 leaves 4 and four buttons stay lit.
  Tap("Prize2/Button");
  Wait(2);
  EXPECT_EQ(Balance(), "4");
  EXPECT_EQ(Lit(), "****..");
  EXPECT_TRUE(IsIn("Drum1", "PrizeMachine/Tray"));
  EXPECT_EQ(Picture("PrizeMachine/Door"), "door-3");
  Tap("Prize1/Button");  // first the tray must be empty
  EXPECT_EQ(Balance(), "4");
  Wait(3);
  EXPECT_TRUE(IsIn("Drum2", "Prize2/Place"));
  Carry("Drum1", At(2, 0.6f));
  Wait(1);
  EXPECT_EQ(Picture("PrizeMachine/Door"), "door-1");
}

TEST_F(PrizeMachine, AnEmptyWindowHasADarkButtonAndWhatWasBoughtStays) {
  auto& machine = Get<TYCFrosk1VendingMachine>("PrizeMachine");
  for (int bought = 1; bought <= 6; ++bought) {
    // Credit goes in without a ticket, just the price of one drum, so the balance is back at 0
    // after each round.
    machine.Receive(2);
    Tap("Prize2/Button");
    Wait(2);
    ASSERT_TRUE(IsIn(Text("Drum", bought), "PrizeMachine/Tray")) << bought;
    Carry(Text("Drum", bought), At(static_cast<float>(bought), 0.6f));
    Wait(4);
  }
  for (int bought = 1; bought <= 6; ++bought) EXPECT_TRUE(Thing(Text("Drum", bought)).IsActive()) << bought;
  machine.Receive(6);
  // A balance of 6 would pay for every toy, but the six drums are all outside and the second
  // window has nothing to sell.
  EXPECT_EQ(Lit(), "*.****");
  Tap("Prize2/Button");
  EXPECT_EQ(Balance(), "6");
  // Destroying one bought drum gives the window something to offer again.
  Get<TYDraggableObject>("Drum1").DestroyMe();
  Wait(5);
  EXPECT_EQ(Lit(), "******");
}

TEST_F(PrizeMachine, ATicketCountsOnceHoweverTheGameIsLeft) {
  Pay(2, 0.4f);
  EXPECT_EQ(Balance(), "0");
  Pause();
  Wait(2);
  EXPECT_EQ(Balance(), "2");
  Pay(2, 0.4f);
  // Two tickets of 2 were paid, yet 2 is expected: the counted one is lost with the balance, and
  // the one still gliding in is saved and counts after loading.
  Restart();  // what was paid in is gone, the ticket isn't
  Wait(2);
  EXPECT_EQ(Balance(), "2");
  EXPECT_EQ(Lit(), "**....");
}

TEST_F(PrizeMachine, TheDoorIsOpenWhileAToyLiesThere) {
  Pay(3);
  Tap("Prize1/Button");
  WaitUntil([] { return Picture("PrizeMachine/Door") == "door-2"; });
  // The toy is gone while the door is still halfway, so the door has to close again without
  // anybody lifting a toy out.
  Get<TYSocket>("PrizeMachine/Tray").DiscardAll();  // whoever takes it at once
  Wait(3);
  EXPECT_EQ(Picture("PrizeMachine/Door"), "door-1");
  Tap("Prize1/Button");
  Wait(1);
  EXPECT_EQ(Picture("PrizeMachine/Door"), "door-3");
  Restart();
  Wait(1);
  EXPECT_EQ(Picture("PrizeMachine/Door"), "door-3");
}

class PlainPrizeMachine : public PlayedApp {
 protected:
  PlainPrizeMachine() : PlayedApp("booth") { Go("PlainMachine"); }
};

TEST_F(PlainPrizeMachine, EachTicketCountsAsOneUntilItIsFull) {
  for (int i = 1; i <= 3; ++i) {
    auto name = Text("Paid", i);
    Put("/apps/park/prefabs/ticket", At(4, 0.7f), name);
    WaitFrames(2);
    Carry(name, "PlainMachine/Slot");
    Wait(1);
    // This machine holds two tickets. The third is turned away, and one toy uses up both.
    EXPECT_EQ(TYCFrosk1VendingMachine::TicketCount(), std::min(i, 2));
    EXPECT_EQ(IsIn(name, "PlainMachine/Slot"), i <= 2);
  }
  Tap("Prize/Button");
  Wait(1);
  EXPECT_TRUE(IsIn("Prize1", "PlainMachine/Tray"));
  EXPECT_EQ(TYCFrosk1VendingMachine::TicketCount(), 0);
}

}
