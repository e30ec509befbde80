#pragma once
#include "core/interactive.h"
#include "core/sockets/socket_tag.h"

// Balloons, puzzle pieces, darts, rackets and balls.
namespace Tillory::Extensions {

// For a toy that has been let go: unless it lies in a socket, this one takes it, by its own tag or the given one.
void ReturnUnlessHeld(const Ref<TYDraggableObject>& toy, const Ref<TYSocket>& home, const TYSocketTag* tag = nullptr);

// Flies back to its holder when it is let go outside of a socket.
class TYEBalloon : public TYInteractive {
 public:
  Ref<TYSocket> whichSocket;

 protected:
  void OnPointerUp(Sender, Vector2) override { ReturnUnlessHeld(Draggable(), whichSocket); }
};

// A piece that a board (TYEPositionInSocket) takes only near its own place. Elsewhere it goes back into its box.
class TYEPuzzle : public TYInteractive {
 public:
  Ref<TYSocket> puzzleBoxSocket;
  TYSocketTag puzzleBoxSocketTag;

 protected:
  void OnCreated() override;
  void OnPointerUp(Sender, Vector2) override { ReturnUnlessHeld(Draggable(), puzzleBoxSocket, &puzzleBoxSocketTag); }

 private:
  bool IsFarFromItsPlace(TYSocket& socket);
};

// Flies past sockets when it is thrown, and sticks to a collider on the layer "Water" whose name has "Darts".
class TYEDarts : public TYInteractive {
 public:
  TYSocketTag removeSocket;  // only stored

 protected:
  void OnCreated() override;
  void OnPointerHold(Sender sender, Vector2 position) override;
  void OnAir(TYDraggableObject& sender) override;

 private:
  bool ShouldIgnoreSocket() const { return vel.Length() > 0.35f; }

  Vector2 last, vel;  // in the hand, by frame
};

// Tells a ping-pong table where its face is.
class TYEPingPongRacket : public TYBehaviour {
 public:
  Ref<Transform> middle;
};

// A ball that sounds when it hits something, and differently in a net.
class TYEOnGroundSound : public TYInteractive {
 public:
  Ref<AudioClip> ballHittingGround, ballInNet;

 private:
  void OnContactBegan(const Contact& contact);
};

}
