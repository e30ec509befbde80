#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "core/start/general_game_manager.h"

namespace Tillory {
class BoxCollider;
class EdgeCollider;
}
namespace Tillory::Core {
class TYClickableObject;
class TYPlacementCollider;
class TYSocket;
}
namespace Tillory::Extensions {
class TYEClickObjectAnimation;
}

namespace Tillory::Custom::Police {

// The door of a cell: it only opens with a key in its lock. While it is shut, whoever is in the cell stays there.
class TYCPoliceCellDoor : public TYInteractive {
 public:
  [[needed]] Ref<SceneObject> state0, state1, state2;  // shut to open; the first thing on each is the key in its lock
  [[needed]] Ref<TYPlacementCollider> coll;            // the floor: what stands beside it is in the cell, too
  bool isOpened = false;
  Ref<TYSocket> posterSocket;                   // takes no posters through the bars
  TYGeneralGameManager::RoomInformations room;  // only on the ground floor is that so
  [[needed]] Ref<TYSocket> socket;              // the lock

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void Stand();
  Routine KeepKeysOut();
  bool IgnoreDraggables(TYDraggableObject& toy, Vector2) const;
  bool IgnorePoster() const { return !isOpened && room.RoomName == "GroundFloorRoom"; }
  void SocketReceive(Sender lock, TYDraggableObject& key);
  void Socket_OnRemovedObject(Sender lock, TYDraggableObject& key);

  Ref<Extensions::TYEClickObjectAnimation> anim;
  Ref<BoxCollider> doorBxcl;  // of the bars: fingers ring them, and don't reach in
};

// A hole in the wall of a cell, and nine places for bricks to close it. A tap makes them fall again, and so does
// whoever comes up from the basement. A poster hides it all.
class TYCPoliceBricks : public TYBehaviour {
 public:
  [[needed]] std::vector<Ref<SceneObject>> bricksList;  // from the first place to the last one
  [[needed]] Ref<TYClickableObject> clickable;          // the bricks as a whole
  RSceneObject goTo;                                    // leads through the hole
  [[needed]] Ref<TYSocket> socketPoster;
  [[needed]] Ref<EdgeCollider> coll;  // the cell's floor, on which they land, also behind a shut door
  RComponent cellDoorR;               // only stored
  bool isFalling = false;
  bool isEmpty = true;
  std::vector<Ref<TYDraggableObject>> bricksDob;  // only stored

  Event<> OnEscapeRouteRevealed;

  Routine BricksFall();

 private:
  void OnStarted();
  void Stand();
  void DiscardAll();
  void Drop(int place);
  void OnRoomChange(TYGeneralGameManager::RoomInformations& room);

  std::vector<Ref<TYSocket>> places;
  std::string prevName;
};

// Marks the hole behind the bricks.
class TYCPoliceBricksDummy : public TYBehaviour {};

// Lets somebody or something fall on a floor that a shut door keeps out of reach for all others.
void DropOnto(TYPlacementCollider& floor, TYSocket& from, TYDraggableObject& toy);

}
