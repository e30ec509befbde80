#pragma once
#include "engine/drawing/sprite.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Extensions {

class TYEBowl;

// A box that tips over the bowl that it is held over, and fills it piece by piece.
class TYECereal : public TYBehaviour {
 public:
  bool leftPour = false;
  Ref<Sprite> cerealSprite;  // a piece
  Ref<TYEInstantiateParticleSystem> instPs;
  Ref<ParticleSystem> cerealParticle;  // taken from that
  float addItemDelay = 0;              // seconds that a piece falls
  Ref<AudioClip> fillSound;

  Delegate OnFinnished;  // the bowl is full

 private:
  void OnStarted();
  void HandleEnter(Sender sender, TYSocket& socket);
  void SwitchRecieve();
  void HandlePour(Sender sender, TYSocket& socket);
  void StartParticle();
  Routine IEAddItem(Ref<TYEBowl> myBowl);
  void HandleReset();
  void OnBeforeSave() { StopAllRoutines(); }

  Ref<TYDraggableObject> tyo;
  Ref<TYEBowl> bowl;          // of the socket that it came over last
  bool canRecieve = false;    // the next piece is due
  bool actionCalled = false;  // it has told that the bowl is full
  OwnSound fillSoundController{*this, fillSound, {.is3D = false}};
};

}
