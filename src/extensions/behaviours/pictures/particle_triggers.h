#pragma once
#include "core/interactive.h"
#include "core/start/general_game_manager.h"
#include "core/toys/tags.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/characters/character_kinds.h"

namespace Tillory::Extensions {

// Each tap on a toy, or press on a button, shows an effect under the finger: a confetti popper.
class TYEOnClickParticleSystem : public TYInteractive {
 public:
  Ref<AudioClip> sound;
  [[needed]] Ref<SceneObject> ps;  // one of effects/once
  bool setRotationZero = true;

  Delegate OnPlayParticleSystem;
  DelegatePosition OnCreateParticleSystem;  // sent by the copy

  void PlayParticleSystem(bool callEvent, float posX, float posY);

 protected:
  // Whoever overrides it calls this one first.
  virtual void OnStarted();
  void OnTapped(TYDraggableObject& sender) override;
  void OnPointerDown(Sender sender, Vector2 position) override;
  virtual Routine DestroyCreatedPs(Ref<SceneObject> createdPs, float delay);

  Ref<TYDraggableObject> draggable;
  Ref<TYClickableObject> clickable;
};

// Taps switch the effect on its object on and off, and a sound with it: a bubble machine.
class TYCOnClickParticleSystemLoop : public TYInteractive {
 public:
  Ref<AudioClip> sound;
  TYGeneralGameManager::RoomInformations currentRoom;  // it isn't heard in any other

  Delegate OnPlayParticleSystem, OnStopParticleSystem;

 protected:
  void OnTapped(TYDraggableObject& sender) override;
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnEnabled();
  void OnStarted();
  void Toggle();
  void HandleRoomChanged(TYGeneralGameManager::RoomInformations& room);

  Ref<TYEInstantiateParticleSystem> ps;
  OwnSound audioController{*this, sound, {.loop = true}};
};

// A toy whose own effect has to do with certain sockets.
class [[not_saved]] EffectAtSockets : public TYInteractive {
 public:
  std::vector<TYTagsDefinitions::SensitiveType> mySockets;

 protected:
  EffectAtSockets() = default;
  bool IsListed(const TYSocket& socket) const;
  void SwitchEffect(bool isOn);
  Ref<ParticleSystem> Effect() const { return myPs ? myPs->ParticleSystem() : nullptr; }

 private:
  void OnStarted() { myPs = GetComponentBelow<TYEInstantiateParticleSystem>(); }

  Ref<TYEInstantiateParticleSystem> myPs;
};

// It plays while the toy is moved over one of them: a shaker over a pot.
class TYEHoverParticleSystem : public EffectAtSockets {
 protected:
  void OnOverSocketDrag(TYDraggableObject& sender, TYSocket& socket) override;
  void OnOverSocketExit(TYDraggableObject& sender, TYSocket& socket) override;
  void OnPointerUp(Sender sender, Vector2 position) override;
};

// It plays while the toy is in one of them: a wand in a hand.
class TYEOnReceiveParticleSystem : public EffectAtSockets {
 protected:
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;
  void OnPointerDrag(Sender sender, Vector2 position) override;
  void OnRemovedFromSocket(TYDraggableObject& sender, TYSocket& socket) override;

 private:
  void SetCarrier(const Ref<TYDraggableObject>& value);
  void HandleCarrierDrag();
  void DrawInFrontOf(const Ref<IRequireOrderAndLayerUpdate>& thing);

  Ref<TYDraggableObject> carrier;  // whose socket it is in
};

// On an effect: takes it away when it has played, or when the one whom it sits on falls asleep.
class DestroyParticle : public Behaviour {
 public:
  Ref<AudioClip> sound;
  bool loop = false;  // of the sound

  void DestoryMe();  // no more particles, and half a second later it is gone

 private:
  void OnEnabled();
  void HandleStateChanged(CharState state);
  void DestroyThis();

  OwnSound aud{*this, sound};
  bool start = false;  // it hears of somebody's sleep
};

}
