#pragma once
#include "save/travel/share_item.h"
#include "services/reports/room_events.h"

namespace Tillory::Core {
class TYClickSpawner;
class TYClickableObject;
class TYDraggableObject;
class TYSocket;
}
namespace Tillory::Custom {
class TYCHomeJump;
}
namespace Tillory::Extensions {
class TYECharacterController;
class TYEHelicopter;
class TYESeedHole;
class TYESticker;
class TYEWashingMachineGrandparents;
}

namespace Tillory::FB {

// A toy helicopter that is switched on.
class [[not_saved]] FB_RoomsRCHelicopter : public FB_RoomsEventBase {
 public:
  Core::RShareItem helicopterReference;
  Ref<Extensions::TYEHelicopter> helicopter;

 private:
  void Subscribe() override;
};

// Whoever is put on a pair of scales.
class [[not_saved]] FB_RoomsScale : public FB_RoomsEventBase {
 public:
  Core::RSceneObject scaleSocketReference;
  Ref<Core::TYSocket> scaleSocket;

 private:
  void Subscribe() override;
};

// Any seed that is planted.
class [[not_saved]] FB_RoomsSeeds : public FB_RoomsEventBase {
 private:
  void Subscribe() override;
};

// Each time that a cart has been pushed, also one that can be carried.
class [[not_saved]] FB_RoomsShoppingCart : public FB_RoomsEventBase {
 public:
  Core::RSceneObject clickableReference;
  Ref<Core::TYClickableObject> clickable;

 private:
  void Subscribe() override;
};

// Somebody in a seat.
class [[not_saved]] FB_RoomsSocketReceivesCharacter : public FB_RoomsEventBase {
 public:
  Core::RSceneObject socketReference;
  Ref<Core::TYSocket> socket;

 private:
  void Subscribe() override;
  void HandleSocketOnReceivedObject(Core::Sender sender, Core::TYDraggableObject& toy);
};

// Any sticker that is stuck on.
class [[not_saved]] FB_RoomsStickers : public FB_RoomsEventBase {
 private:
  void Subscribe() override;
};

// What a spawner of gifts hands out.
class [[not_saved]] FB_RoomsSurpriseGift : public FB_RoomsEventBase {
 public:
  Core::RSceneObject clickSpawnerReference;
  Ref<Core::TYClickSpawner> clickSpawner;

 private:
  void Subscribe() override;
};

// What a spawner of food hands out.
class [[not_saved]] FB_RoomsFoodSpawner : public FB_RoomsEventBase {
 public:
  Core::RSceneObject spawnerReference;
  Ref<Core::TYClickSpawner> spawner;

 private:
  void Subscribe() override;
};

// Whoever comes onto a trampoline.
class [[not_saved]] FB_RoomsTrampoline : public FB_RoomsEventBase {
 public:
  Core::RSceneObject trampolineReference;
  Ref<Custom::TYCHomeJump> trampoline;

 private:
  void Subscribe() override;
};

// A wash that begins.
class [[not_saved]] FB_RoomsWashingMachine : public FB_RoomsEventBase {
 public:
  Core::RSceneObject washingMachineReference;
  Ref<Extensions::TYEWashingMachineGrandparents> washingMachine;

 private:
  void Subscribe() override;
};

// Whoever gets into the tub.
class [[not_saved]] FB_RoomsBathtub : public FB_RoomsEventBase {
 public:
  Core::RSceneObject socketReference;
  Ref<Core::TYSocket> socket;

 private:
  void Subscribe() override;
};

// Whoever sits on the swing.
class [[not_saved]] FB_RoomsHomeSwing : public FB_RoomsEventBase {
 public:
  Core::RSceneObject socketReference;
  Ref<Core::TYSocket> socket;

 private:
  void Subscribe() override;
};

// A disc that is put into a player.
class [[not_saved]] FB_RoomsPickUpPlayer : public FB_RoomsEventBase {
 public:
  Core::RSceneObject pickupSocketReference;
  Ref<Core::TYSocket> pickupSocket;

 private:
  void Subscribe() override;
  void HandleSocketOnReceivedObject();
};

}
