#pragma once
#include "core/interactive.h"
#include "engine/drawing/sprite.h"

// Small things of a museum.
namespace Tillory::Extensions {

// Tilts and scribbles while its pivot is dragged over the button called "BookMuseumStanding".
class TYEMuseumPen : public TYInteractive {
 public:
  Ref<AudioClip> scriblingSound;
  bool soundIsPlaying = false;

 protected:
  void OnPointerDrag(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void OnEnabled() { Scribble(false); }
  void OnStarted();
  void Scribble(bool isWriting);

  OwnSound ac{*this, scriblingSound, {.loop = true}};
};

// The pharaoh opens his eyes for good when all his jewels are in place.
class TYEPharaohOpeningEyes : public TYBehaviour {
 public:
  [[needed]] Ref<TYSocket> jewelSocket;
  Ref<AudioClip> explosionSound;
  [[needed]] Ref<Transform> moveThis;  // the open eyes; they belong at their parent's origin
  bool hasPlayed = false;
  bool sendItAway = true;  // they aren't shown yet

 private:
  void OnStarted();
  void HandleReceive();
};

// Turns for ever, at ten pictures a second.
class TYEEarthGlobe : public TYInteractive {
 public:
  std::vector<Ref<Sprite>> sprites;

 private:
  void OnEnabled();
  Routine ChangingSpritesBetweenSeconds();
};

}
