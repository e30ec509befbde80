#pragma once
#include "core/interactive.h"
#include "core/sound/band.h"
#include "core/toys/tags.h"

// The band: whoever holds or wears an instrument plays it.
namespace Tillory::Extensions {

class TYECharacterController;
class TYECharacterMannequin;
class TYEInstantiateParticleSystem;

// What rests while its player is in the drawer.
class TYEPlayedBySomebody : public TYInteractive, public IPlaysAlong {
 protected:
  TYEPlayedBySomebody() = default;
  void Follow(const Ref<TYECharacterController>& player);  // in place of the last one; none for nobody
  virtual void HandleVisible() = 0;
  virtual void HandleInvisible() = 0;

 private:
  void LookIntoDrawer();

  Ref<TYECharacterController> followed;
};

// Its tune and its effect run while somebody has it in any slot. A mannequin only holds it.
class TYEInstrument : public TYEPlayedBySomebody {
 public:
  enum class DisableHands : uint8_t { None, Left, Right, Both };

  Ref<AudioClip> loopSound;
  bool isPlaying = false;
  DisableHands disableHands = DisableHands::None;  // never the one that holds it
  float volume = 1;

  void PlayEffects();  // goes on where it was paused; not in the drawer
  void StopEffects();

 protected:
  void OnCreated() override;
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;
  void OnRemovedFromSocket(TYDraggableObject& sender, TYSocket& socket) override;
  void HandleVisible() override { PlayEffects(); }
  void HandleInvisible() override;

 private:
  void OnStarted();
  void HandleHands(const TYSocket& holding, bool enable);
  void SetPlaying(bool value);
  void OnBeforeSave();
  void AfterSave();

  Ref<TYECharacterController> character;
  Ref<TYECharacterMannequin> mannequin;
  Ref<TYEInstantiateParticleSystem> psInst;
  OwnSound ac{*this, loopSound, {.loop = true}};
};

// Is worn as an accessory, and heard while its wearer has a stick in a hand. Its beat runs on silently in between.
class TYEDrum : public TYEPlayedBySomebody {
 public:
  Ref<AudioClip> loopSound;
  bool isPlaying = false;
  Ref<TYECharacterController> tempChar;  // who beats it

  void PlayMusic();
  void StopMusic();

 protected:
  void OnPointerDown(Sender, Vector2) override { StopMusic(); }
  void OnOverSocketRecieve(TYDraggableObject&, TYSocket&) override;
  void OnRemovedFromSocket(TYDraggableObject&, TYSocket&) override { StopMusic(); }
  void HandleVisible() override { SetPlaying(IsBeaten()); }
  void HandleInvisible() override { SetPlaying(false); }

 private:
  void OnStarted();
  bool IsBeaten() const;
  void SetPlaying(bool value);

  OwnSound ac{*this, loopSound, {.loop = true}};
};

// The first one that comes into a hand starts the drum, the last one that leaves stops it.
class TYEDrumSticks : public TYInteractive {
 public:
  static int CheckNrOfDrumSticks(const TYSocket& sock);  // in the hands of whose slot that is

 protected:
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;
  void OnRemovedFromSocket(TYDraggableObject& sender, TYSocket& socket) override;
};

// Turns from the hand towards the mouth. Its angle is that of the mouth from straight up, clockwise, so its picture
// points to 150 degrees, and is mirrored in the right hand.
class TYEFlute : public TYInteractive {
 public:
  TYTagsDefinitions::SensitiveType rightHand;  // only stored

 protected:
  void OnOverSocketRecieve(TYDraggableObject&, TYSocket&) override { RotateFlute(); }

 private:
  void OnFrame() { RotateFlute(); }
  void RotateFlute();
};

// Accessories lie behind the body; this one is carried before the belly.
class TYEWornInFront : public TYInteractive {
 public:
  int32_t order = 75;     // before the outfit, behind what the hands hold
  int32_t slotOrder = 0;  // what the slot gets back

 protected:
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;
  void OnRemovedFromSocket(TYDraggableObject& sender, TYSocket& socket) override;
};

}
