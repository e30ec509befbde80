#pragma once
#include "core/interactive.h"
#include "core/sockets/socket_tag.h"
#include "engine/animation/animator.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Extensions {

class TYEInstantiateParticleSystem;

// Its button starts a wash, if there is laundry in the drum and the door has switched that off, and ends one. Meanwhile
// the door is locked, and powder and softener get less.
class TYEWashingMachineGrandparents : public TYInteractive {
 public:
  [[needed]] Ref<TYSocket> washingSocket;
  Ref<Animator> washingAnimation;  // its object shows during a wash
  Ref<TYClickableObject> washingDoor;
  Ref<AudioClip> buttonPush, washingSound, finishSound;
  float washingTime = 20;
  Ref<SpriteRenderer> lightSpriteRenderer;
  [[needed]] std::vector<Ref<Sprite>> lightTextures;  // the next one whenever a wash begins or ends
  Ref<TYSocket> traySocket;                           // boxes pour over it
  Ref<Transform> trayPowder, traySoftener;            // as wide as they are full
  Vector2 powderMinMax{0.2f, 1}, softenerMinMax{0.2f, 1};
  float washingConsume = 0.01f;  // in a tenth of a second
  bool isOn = false, consuming = false;

  Event<> OnWashingMachineOn;

  bool powderIsFull() const { return trayPowder && trayPowder->LocalScale().x >= powderMinMax.y; }
  bool softenerIsFull() const { return traySoftener && traySoftener->LocalScale().x >= softenerMinMax.y; }

 protected:
  void OnPointerDown(Sender, Vector2) override { Press(); }

 private:
  void OnStarted();
  void Press();
  void StopWashing() { Press(); }
  void ShowWashing();
  void ShowLight(int index);
  Routine Consume();
  void TraySocket_OnDraggableHoldOverMe(Sender sender, TYDraggableObject& toy, Vector2 position);

  int lightIndex = 0;
  OwnSound ac{*this, washingSound, {.loop = true}};
};

// A box of powder or a bottle of softener, which tilts and pours over the drawer of a washing machine.
class TYEWashingPowder : public TYBehaviour {
 public:
  enum class item : int32_t { powder, softener };

  float rotateZ = 45;
  Ref<SpriteRenderer> cap;
  bool disableCap = false;  // it pours without its cap
  TYSocketTag overSocket;   // the drawer's tag, its place over that, and the sound of pouring
  Ref<TYEInstantiateParticleSystem> ps;
  float duration = 5;  // only stored
  float fillSpeed = 0.01f;
  item type = item::powder;

 private:
  void OnStarted();
  void HandlePointerDrag() { doIt = true; }
  void HandleOverSocketHold(Sender sender, TYSocket& socket);
  void StopPouring();

  bool alreadyCalled = false;  // it pours
  bool doIt = false;           // it has been moved since it last began to
  OwnSound ac{*this, overSocket.enterClip, {.loop = true}};
};

}
