#pragma once
#include "core/pool/references.h"
#include "core/sockets/socket.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Custom::BeautyContest {

// A hood over a seat. A button brings it down on whoever sits there, and up again; meanwhile two others try on the hair
// of everybody in the app. They keep what they have on as it leaves.
class TYCBeautyContestHairChanger : public TYBehaviour {
 public:
  RComponent rMyTransform;   // the hood. Its origin goes to that of the hair: the neck
  RComponent rHairTemplate;  // shows the hair while the hood is down
  RComponent rSittingSocket, rLeftButton, rRightButton, rDownButton;
  float moveDuration = 1;
  RComponent part;  // an effect while it is down
  Ref<AudioClip> loop;

 private:
  using Person = Extensions::TYECharacterController;
  struct HairStyle {
    Ref<Sprite> hairFront, hairBack;
  };

  Routine OnStarted();
  void OnBeforeSave() { PutUp(); }
  void OnDestroyed() { Free(); }

  void HandleButtonDown();
  void HandleButtonLeft() { Browse(-1); }
  void HandleButtonRight() { Browse(1); }
  void SittingSocket_OnRemovedObject(TYSocket&, TYDraggableObject& toy);
  void HandleRoomChanged(TYGeneralGameManager::RoomInformations& room);

  Routine ComeDown();
  Routine GoUp();
  void PutUp();  // at once
  void Work(bool isWorking);
  void BareHead();
  void Browse(int step);
  void PutOn(const HairStyle& style);
  void Hold(Person& sitter);
  void Free();

  Ref<Transform> hood;
  Ref<SpriteRenderer> hairTemplate;
  Ref<TYSocket> seat;
  std::vector<HairStyle> hairStyles;
  int listCounter = 0;
  Ref<Person> held;  // can't get up
  bool isDown = false, isMoving = false;
  Vector3 topPosition;
  RoutineHandle move;
  OwnSound loopSound{*this, loop, {.loop = true}};
};

// On the water over a seat, which a tap opens: it rinses the foam out of the hair of whoever sits there.
class TYCBeautyContestHairWasher : public TYBehaviour {
 public:
  [[needed]] Ref<TYSocket> sittingSocket;
  float destroyDelay = 2;  // seconds under the water

 private:
  void OnFrame();

  float rinsedFor = 0;
};

}
