#pragma once
#include "core/interactive.h"

namespace Tillory {
class SpriteRenderer;
}

namespace Tillory::Custom::Cinema {

// The projector's film case. Only open it takes a reel or gives it back, and only shut it lets the projector run, which
// stands on its parent or below that.
class TYCCinemaRightFilmCase : public TYInteractive {
 public:
  [[needed]] Ref<SpriteRenderer> openState;
  [[needed]] Ref<SpriteRenderer> filmCaseLever;  // upside down while it is open
  [[needed]] Ref<TYSocket> caseContainer;
  // Its own reel behind the shut lid, and the one on the left: without a film, with one, and what turns.
  [[needed]] Ref<SpriteRenderer> emptyFilmCap, fullFilmCap;
  [[needed]] Ref<SpriteRenderer> emptyLeftFilmCap, fullLeftFilmCap;
  [[needed]] Ref<SpriteRenderer> rotationSpriteRight, rotationSpriteLeft;
  bool isOpen = true;
  Ref<AudioClip> openSound, closeSound;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void Show();
};

// On a socket for film reels: there a reel shows its face, and none can be piled on it. Of the first four pictures of a
// reel, the first and the third are its look outside, the others the one in here.
class TYCCinemaFilmSocket : public TYBehaviour {
 private:
  void OnStarted();
  void HandleReceivedObject(TYSocket& socket, TYDraggableObject& reel);
  void HandleRemovedObject(TYSocket& socket, TYDraggableObject& reel);
};

// On the socket for a film can's lid, which shuts the film in.
class TYEFilmCap : public TYBehaviour {
 public:
  [[needed]] Ref<TYSocket> filmSocket;
  Ref<TYSocket> capSocket;  // the one on its object

 private:
  void OnStarted();
  void FollowLid();
};

}
