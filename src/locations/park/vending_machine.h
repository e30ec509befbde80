#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory {
class WorldText;
}
namespace Tillory::Core {
class TYClickableObject;
class TYConstantSpawner;
}
namespace Tillory::Extensions {
class TYESpriteAnimation;
}

// The machine that gives toys for the tickets of the booths.
namespace Tillory::Custom {

class TYCFrosk1VendingMachineItem;

// Counts what tickets are worth, up to the price of its dearest toy. What isn't spent lasts until the game is left, and
// is one for all machines. Its door is open while a toy lies in the tray.
class TYCFrosk1VendingMachine : public TYBehaviour {
 public:
  static inline Event<int32_t> OnReceiveTicket;  // with what there is now
  static inline Event<int32_t> OnTransaction;    // for counters: also after a purchase

  Ref<TYSocket> ticketInput;            // a plain slot, for which each ticket counts as one; or none
  [[needed]] Ref<TYSocket> itemOutput;  // the tray
  Ref<TYESpriteAnimation> door;
  std::vector<Ref<TYCFrosk1VendingMachineItem>> items;

  static int32_t TicketCount() { return Balance(); }
  static void DecreaseTicketCount(int32_t value);
  void Receive(int32_t value);
  int32_t GetReturning(int32_t value) const;  // what of a ticket of that value is too much
  int32_t TicketLimit() const;
  bool IsFull() const { return TicketCount() >= TicketLimit(); }

 private:
  void OnStarted();
  void OnFrame();
  void RefuseWhenFull(TYSocket& slot, TYDraggableObject& ticket);
  void CountTicket();
  static int32_t& Balance();
};

// One of its toys, with a button that is lit while there are enough tickets for the one on show.
class TYCFrosk1VendingMachineItem : public TYBehaviour {
 public:
  static inline Event<> OnTakeItem;  // somebody has bought something

  [[needed]] Ref<TYConstantSpawner> spawner;  // keeps a toy on show in its first place
  [[needed]] Ref<TYClickableObject> buttonClickable;
  [[needed]] Ref<SpriteRenderer> buttonSpriteRenderer;
  Ref<Sprite> notAvailable, available;
  int32_t price = 1;

 private:
  void OnStarted();
  void ShowAvailability();
  void Buy();
  bool IsAvailable() const;
  Ref<TYDraggableObject> ToyOnShow() const;
};

// The slot that reads what a ticket is worth, once that has glided in. What is too much comes out again. It and the
// counter stand beside what is saved.
class TYCFrosk1VendingMachineTicketAdapter : public TYBehaviour {
 public:
  [[not_saved]] RComponent rVendingMachine, rReceiveMove;

 private:
  void OnStarted();
  void Connect();
  void TakeTicket(Sender sender, TYDraggableObject& ticket);
};

class TYCFrosk1VendingMachineTicketCountDisplay : public TYBehaviour {
 public:
  [[not_saved, needed]] Ref<WorldText> textComponent;

 private:
  void OnStarted();
  void Show(int32_t count);
};

// Marks the machine.
class TYCFrosk1GiftMachine : public TYBehaviour {};

}
