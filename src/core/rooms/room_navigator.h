#pragma once
#include "core/start/general_game_manager.h"
#include "core/touch/clickable.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Core {

// A door or an arrow: a press leads into another room, and so does holding a toy over it.
class TYRoomNavigator : public TYClickableObject {
 public:
  std::vector<Ref<Sprite>> arrowSprites;  // two that take turns
  float delay = 0;                        // seconds from the press to the change
  TYGeneralGameManager::RoomInformations goToRoom;
  Ref<SpriteRenderer> spriteRenderer;  // its own unless set
  float startLocation = 0;             // in the new room, 0 to 1; below 0, where the camera stood there last
  bool keepRelativeCameraPosition = false;
  bool ignoreAutomaticRoomChange = false;    // holding a toy over it does nothing
  bool ignoreRoomChangeByDraggable = false;  // nor does asking on behalf of a toy
  bool navigateToLastRoom = false;           // the one that was left last comes before goToRoom

  void ChangeRoom(bool useDelay, bool isCalledByDraggable);
  // For a finger that goes on and slides the room. False when its press leads nowhere, or has led there already.
  bool CallOff();
  void EnableCollider();

 private:
  void OnStarted();
  void OnDestroyed();
  void HandlePointerClick();
  void EnableArrow1();
  void EnableArrow2();
};

}
