#pragma once
#include "core/response.h"

namespace Tillory::Custom {

// Beside a socket that makes things smaller or larger: taken out, they have the size that they came with.
class TYCFrosk1ResetRemovedItemScale : public TYResponse {
 protected:
  void OnBeforeReceivedObject(TYSocket& socket, TYDraggableObject& item) override;
  void OnDiscardObject(TYSocket& socket, TYDraggableObject& item) override;
  void OnRemovedObject(TYSocket& socket, TYDraggableObject& item) override;

 private:
  struct ItemScale {
    Ref<TYDraggableObject> item;
    Vector3 scale;
  };
  void GiveBack(TYDraggableObject& item);

  std::vector<ItemScale> items;
};

// Seats that change to another part of a ride on its way, with whoever sits there.
class TYCFrosk1SocketPositioning : public TYBehaviour {
 public:
  struct DefaultState {
    Ref<Transform> parent;
    Vector3 position;  // below it
  };

  std::vector<Ref<TYSocket>> sockets;
  std::vector<Ref<Transform>> possibleParents;
  bool resetOnLoad = false;  // saves and loads find them where they were at the start

  // "0 1 0.5 -2 0": which socket, which parent, and its place there.
  void SetSocketPosition(const std::string& text);
  void SetSocketPosition(TYSocket& socket, const Ref<Transform>& parent, const Vector3& position);
  void SitCharactersInSocket(const Ref<TYSocket>& socket);
  void SitCharactersInAllSocket();
  void SitCharactersInSocketByIndex(int32_t index);

 private:
  using States = std::vector<DefaultState>;  // of each socket
  void OnStarted();
  void OnBeforeSave();
  void HandleSaved();
  void Reset() { Put(defaultStates); }
  States CurrentStates() const;
  void Put(const States& states);

  States defaultStates;
  States riding;  // while the game is being saved
};

}
