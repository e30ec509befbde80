#pragma once
#include "core/interactive.h"
#include "core/sockets/socket_tag.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Extensions {

class TYECharacterController;

// Held to an ear, it sounds and turns towards it. What turns is its first picture.
class TYEPhone : public TYInteractive {
 public:
  enum class PhoneTypes { ModernPhone, OldPhone, WallmountedPhone };

  PhoneTypes type = PhoneTypes::ModernPhone;
  TYSocketTag sock;         // where it is used
  TYSocketTag phoneSocket;  // only stored
  float rotatePos = 0;      // degrees that an old one tilts
  Ref<AudioClip> phoneSound;
  bool isNotMuted = false;
  Ref<Sprite> inPlace, atMousePosition;  // a modern one at rest, and in use
  TYSocketTag phonePlaceSocket;          // its cradle
  bool flipIt = false;                   // one from the wall is drawn facing the other way

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnOverSocketHold(TYDraggableObject& sender, TYSocket& socket) override;
  void OnOverSocketExit(TYDraggableObject& sender, TYSocket& socket) override;
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void Mute();
  void ShowIfModern(const Ref<Sprite>& look);
  void Straighten();

  Ref<SpriteRenderer> picture;
  Quaternion defaultRot;
  OwnSound ac{*this, phoneSound, {.loop = true}};
};

// A radio: it is on while it is held or put away, and answers in the voice of whomever it is brought to.
class TYEWalkieTalkie : public TYInteractive {
 public:
  std::vector<Ref<AudioClip>> maleSounds, femaleSounds;  // two of each
  Ref<SpriteRenderer> onSprite;                          // its light
  Ref<AudioClip> onSound, offSound;
  TYSocketTag leftHand, rightHand;

 protected:
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;
  void OnRemovedFromSocket(TYDraggableObject& sender, TYSocket& socket) override;
  void OnOverHoverEnter(TYDraggableObject& sender, TYHovering& hovering) override;

 private:
  bool IsHand(const TYSocket& socket) const;
  void Cooldown() { cooldown = false; }

  Ref<TYECharacterController> character;  // who spoke last
  bool cooldown = false;
};

}
