#include "locations/home/destroy_socket.h"

#include "core/sockets/socket.h"
#include "core/toys/draggable.h"

namespace Tillory::Custom {

void TYCHomeDestroySocket::OnStarted() {
  mySocket = GetComponent<TYSocket>();
  if (Needs(mySocket, "the socket beside it"))
    mySocket->OnReceivedObject.Add(*this, &TYCHomeDestroySocket::MySocket_OnReceivedObject);
}

void TYCHomeDestroySocket::MySocket_OnReceivedObject(Sender, TYDraggableObject& toy) { StartRoutine(MyReceive(toy)); }

Routine TYCHomeDestroySocket::MyReceive(Ref<TYDraggableObject> toy) {
  co_await EndOfFrame();
  if (toy && mySocket->Remove(toy)) toy->DestroyMe();
}

}
