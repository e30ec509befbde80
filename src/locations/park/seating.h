#pragma once
#include "core/pool/references.h"
#include "core/response.h"
#include "extensions/behaviours/sockets/socket_closer.h"

// The seats of rides.
namespace Tillory::Extensions {
class TYEVisibility;
}

namespace Tillory::Custom {

// Everybody below it sits down, hidden ones too, but for those who are in the drawer.
void SeatPeopleBelow(const SceneObject& place);

// Beside a seat: who is thrown out stands up.
class TYCFrosk1CharacterDiscard : public TYResponse {
 protected:
  void OnDiscardObject(TYSocket& seat, TYDraggableObject& rider) override;
};

// The same, and whenever it is switched on all who are in it sit.
class TYCFrosk1CharacterReceive : public TYCFrosk1CharacterDiscard {
 private:
  void OnEnabled() { SeatPeopleBelow(object); }
};

// Who sits there drops what they hold, and takes nothing until they leave.
class TYCFrosk1HandDisabler : public SocketCloser {
 public:
  // For somebody in a seat that this one isn't beside.
  void HandleReceivedItem(const Ref<TYBehaviour>& target);
  void HandleRemovedItem(const Ref<TYBehaviour>& target);

 private:
  void OnStarted() { CloseFor(GetComponent<TYSocket>()); }
};

// Everybody below it sits, also after a load. With a hand disabler beside it their hands are empty.
class TYCFrosk1CharacterSit : public TYBehaviour {
 private:
  void OnStarted();
  void OnEnabled() { SeatAll(); }
  void SeatAll();
};

// Lets an animator seat everybody in several places at once.
class TYCFrosk1CharacterSitter : public TYBehaviour {
 public:
  std::vector<RSceneObject> targets;

  void SitAllTarget();
};

// Riders who leave the picture with their ride: who is marked invisible isn't parked in the drawer, and comes back with
// it. A mark holds only out of the picture: give it in the second after they have left that.
class TYCFrosk1CharacterVisibilityHandler : public TYBehaviour {
 public:
  std::vector<RSceneObject> targets;
  Ref<Transform> limit_y;

  void HandleAllTargetVisibilityByY();  // who is above the limit is invisible
  void SetTargetChildrenVisible(int32_t targetIndex) { MarkRiders(targetIndex, true); }
  void SetTargetChildrenInvisible(int32_t targetIndex) { MarkRiders(targetIndex, false); }

 private:
  void MarkRiders(int32_t targetIndex, bool isVisible);
};

}
