#pragma once
#include "core/sockets/socket.h"

namespace Tillory::Extensions {

class TYECharacterController;

// The base of what closes the hands, say, of whoever sits somewhere: they take nothing until they leave. In the drawer
// they are open, and in every save: what is saved of somebody travels to other apps, where nothing would open them.
//
//   void TYCBakeryToilet::OnStarted() { CloseFor(sock); }
class SocketCloser : public TYBehaviour {
 protected:
  SocketCloser() = default;
  void CloseFor(const Ref<TYSocket>& seat);  // at each start

  virtual std::vector<Ref<TYSocket>> SocketsOf(TYDraggableObject& toy) const;  // or else both hands
  virtual bool Empties() const { return true; }                                // they drop what they hold
  virtual std::vector<Ref<TYSocket>>& Closed() { return closed; }              // for those that save it

  void EmptyAndClose(TYSocket& seat, TYDraggableObject& toy);  // if it is there
  void Open(TYDraggableObject& toy);

 private:
  void Release(TYSocket&, TYDraggableObject& toy) { Open(toy); }
  void OnDestroyed();
  void HandleParked(TYECharacterController& person);
  void HandleBack(TYECharacterController& person);
  void Switch(const Transform& owner, bool on);

  std::vector<Ref<TYSocket>> closed;
};

}
