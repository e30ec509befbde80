/*
 * Notes what a socket reports and then, if an answer is set, acts on the socket from inside that
 * very report. The note comes first, so whatever the action adds to the text stands after it.
 */
#include "tests/props/relay_props.h"

#include "core/sockets/socket.h"
#include "core/toys/draggable.h"

namespace Tillory::Test {

void SocketDiary::Write(std::string_view what, TYDraggableObject& toy) {
  text += Text(what, "-", toy.object.name, " ");
}

void SocketDiary::OnBeforeReceivedObject(TYSocket& socket, TYDraggableObject& toy) {
  Write("before", toy);
  if (answer == Answer::Refuse) socket.RemoveOnBeforeRecieveObject(toy);
}

void SocketDiary::OnReceivedObject(TYSocket& socket, TYDraggableObject& toy) {
  Write("received", toy);
  if (answer == Answer::SendOn) socket.Discard(toy);
}

void SocketDiary::OnRemovedObject(TYSocket& socket, TYDraggableObject& toy) {
  Write("removed", toy);
  if (answer == Answer::PutBack) socket.Receive(toy);
}

}
