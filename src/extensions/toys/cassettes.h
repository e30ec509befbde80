#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "core/sockets/socket_tag.h"
#include "engine/animation/animator.h"
#include "engine/drawing/sprite.h"

namespace Tillory::Extensions {

class TYEInstantiateParticleSystem;

// Plays its music while it sits in a cassette player.
class TYECassette : public TYInteractive {
 public:
  RSceneObject cassettePlayer;  // the slot whose door it opens
  TYSocketTag sock;             // it plays in any slot with this tag
  Ref<AudioClip> openCasetteSound, closeCassetteSound;
  Ref<Sprite> inCassettePlayer;
  Ref<AudioClip> music;
  Ref<Sprite> defaultSprite;  // or else what it shows at its first start

 protected:
  void OnPointerDown(Sender, Vector2) override { musicAc.Stop(); }
  void OnPointerUp(Sender sender, Vector2 position) override;
  void OnOverSocketHold(TYDraggableObject& sender, TYSocket& socket) override;
  void OnOverSocketExit(TYDraggableObject& sender, TYSocket& socket) override;
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;
  void OnRemovedFromSocket(TYDraggableObject& sender, TYSocket& socket) override;

 private:
  void OnStarted();
  bool IsItsFreePlayer(TYSocket& socket);
  void Show(const Ref<Sprite>& look);

  bool cassetteOpened = false, cassetteClosed = false;
  OwnSound musicAc{*this, music, {.loop = true}};
};

// What moves on a cassette player: its door ("Open", "Close"), its speaker ("Play", "Default") and two effects.
class TYEGrandparentsCassettePlayerSprites : public Behaviour {
 public:
  Ref<Animator> door, speaker;
  Ref<TYEInstantiateParticleSystem> part1, part2;
  Ref<AudioClip> openSound, closeSound, playSound;

  void OpenDoor();
  void CloseDoor();
  void PlaySpeaker();
  void StopSpeaker();

 private:
  void Sound(const Ref<AudioClip>& clip);

  bool isSoundPlaying = false;  // the door has been heard to open
};

// Beside a player's slot: throws out all but the cassettes that it lists.
class TYECassettePlayerSocket : public TYBehaviour {
 public:
  RComponent cassettePlayerSprites;
  std::vector<RSceneObject> cassette;
  Ref<TYEGrandparentsCassettePlayerSprites> cassPlayerSprites;

  bool CanBeAccepted(const TYDraggableObject& obj) const;

 private:
  void OnStarted();
  void HandleReceived(TYSocket& sock, TYDraggableObject& obj);
  void HandleRemoved();
};

// Tells a film player which of its films to show.
class TYEDisc : public TYBehaviour {
 public:
  int32_t clipIndex = 0;
};

}
