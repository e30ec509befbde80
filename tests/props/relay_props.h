/*
 * Two recorders that turn callbacks into words in a text, so that the order of events can be read
 * off as one string. TouchDiary hears the toy's or button's side, SocketDiary the socket's side.
 * Each word ends with a space, and Take hands over the text and empties it. SocketDiary can also
 * answer three of its reports by changing the socket.
 */
#pragma once
#include "core/interactive.h"
#include "core/response.h"

namespace Tillory::Test {

// Writes down all that happens to the toy or button that it stands on: "down tapped ".
class TouchDiary : public TYInteractive {
 public:
  std::string text;
  // Returns only what was added since the last call; with nothing new it is "".
  std::string Take() { return std::exchange(text, {}); }

 protected:
  void OnPointerDown(Sender, Vector2) override { text += "down "; }
  // Adds a word at each call, so a long hold repeats "hold ".
  void OnPointerHold(Sender, Vector2) override { text += "hold "; }
  void OnPointerDrag(Sender, Vector2) override { text += "drag "; }
  void OnPointerUp(Sender, Vector2) override { text += "up "; }
  // Keeps x alone: a tap at x = 3 gives "tapped at 3 ".
  void OnTapped(TYDraggableObject&) override { text += Text("tapped at ", TapPosition().x, " "); }
  void OnOverSocketEnter(TYDraggableObject&, TYSocket&) override { text += "socket-enter "; }
  void OnOverSocketHold(TYDraggableObject&, TYSocket&) override { text += "socket-hold "; }
  void OnOverSocketDrag(TYDraggableObject&, TYSocket&) override { text += "socket-drag "; }
  void OnOverSocketExit(TYDraggableObject&, TYSocket&) override { text += "socket-exit "; }
  void OnOverSocketUp(TYDraggableObject&, TYSocket&) override { text += "socket-up "; }
  // Has a word of its own, so the text shows whether "received " followed.
  void OnBeforeSocketReceive(TYDraggableObject&, TYSocket&) override { text += "before-receive "; }
  void OnOverSocketRecieve(TYDraggableObject&, TYSocket&) override { text += "received "; }
  void OnRemovedFromSocket(TYDraggableObject&, TYSocket&) override { text += "removed "; }
  void OnOverHoverEnter(TYDraggableObject&, TYHovering&) override { text += "hover-enter "; }
  void OnOverHoverHold(TYDraggableObject&, TYHovering&) override { text += "hover-hold "; }
  void OnOverHoverDrag(TYDraggableObject&, TYHovering&) override { text += "hover-drag "; }
  void OnOverHoverExit(TYDraggableObject&, TYHovering&) override { text += "hover-exit "; }
  void OnOverHoverUp(TYDraggableObject&, TYHovering&) override { text += "hover-up "; }
  void OnAir(TYDraggableObject&) override { text += "air "; }
  void OnGroundDroped(TYDraggableObject&, const Contact&) override { text += "dropped "; }
  void OnGroundPlaced(TYDraggableObject&, Collider&) override { text += "placed "; }
};

// The same for a socket, with the names of the toys; what it does with them can be set.
class SocketDiary : public TYResponse {
 public:
  // Each answer belongs to one report: Refuse to OnBeforeReceivedObject, SendOn to
  // OnReceivedObject and PutBack to OnRemovedObject. In the other reports it has no effect.
  enum class Answer { None, Refuse, SendOn, PutBack };

  std::string text;
  Answer answer = Answer::None;
  std::string Take() { return std::exchange(text, {}); }
  // The comma operator raises the caller's place by 5 and then returns true: a y of 2 becomes 7.
  bool Lift(Vector2& place) { return place.y += 5, true; }

 protected:
  // Write joins the word and the toy's name, as in "enter-Ball ".
  void OnDraggableEnterOverMe(TYSocket&, TYDraggableObject& toy, Vector2) override { Write("enter", toy); }
  void OnDraggableOverMe(TYSocket&, TYDraggableObject& toy, Vector2) override { Write("drag", toy); }
  void OnDraggableExitOverMe(TYSocket&, TYDraggableObject& toy, Vector2) override { Write("exit", toy); }
  void OnDraggableDropOverMe(TYSocket&, TYDraggableObject& toy, Vector2) override { Write("drop", toy); }
  void OnBeforeReceivedObject(TYSocket& socket, TYDraggableObject& toy) override;
  void OnReceivedObject(TYSocket& socket, TYDraggableObject& toy) override;
  void OnRemovedObject(TYSocket& socket, TYDraggableObject& toy) override;
  // Differs from "discarded", so both steps of a discard can be told apart.
  void OnBeforeDiscardObject(TYSocket&, TYDraggableObject& toy) override { Write("before-discard", toy); }
  void OnDiscardObject(TYSocket&, TYDraggableObject& toy) override { Write("discarded", toy); }
  // No toy comes with this report, so it goes round Write and adds the bare word.
  void OnBeforeDestroyEvent(TYSocket&) override { text += "gone "; }

 private:
  void Write(std::string_view what, TYDraggableObject& toy);
};

}
