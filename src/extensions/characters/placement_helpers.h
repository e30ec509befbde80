#pragma once
#include "core/interactive.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/characters/character_kinds.h"

// How people sit in places, who may, and how they hold things there.
namespace Tillory::Extensions {

class TYECharacterController;

// Beside the socket of a seat in the shade: who sits there is darker, and nothing can be taken from them.
class TYEShadingCharacters : public TYBehaviour {
 public:
  Ref<Material> originalShader;  // of the first picture of who sits there
  Ref<TYECharacterController> characterInSocket;
  Ref<Material> shader;

 protected:
  virtual float SecondsUntilShaded() const { return 0; }
  virtual bool ClosesHands() const { return false; }  // they take nothing more either

 private:
  void OnStarted();
  void OnDestroyed() { Release(); }
  void HandleReceivedObject(TYSocket& seat, TYDraggableObject& toy);
  void HandleRemovedObject(TYSocket& seat, TYDraggableObject& toy);
  void OnBeforeSave();
  void Refresh();
  void Lock(const Ref<Collider>& place);
  void Release();

  // What it has changed, and so has to put back.
  std::vector<std::pair<Ref<SpriteRenderer>, Ref<Material>>> ownMaterials;
  std::vector<Ref<Collider>> lockedItems;
};

// Beside a socket: who may get into it. Beside a toy: who may hold or wear it.
// A socket without a limit takes nothing at all with it.
class TYEAllowCharacter : public TYBehaviour {
 public:
  bool adultMale = false, adultFemale = false;
  bool teenMale = false, teenFemale = false;
  bool kidMale = false, kidFemale = false;
  bool baby = false;

  bool IgnoreCharacter(const TYECharacterController& character) const;

 private:
  void OnStarted();
  bool IgnoreDraggable(TYDraggableObject& toy, Vector2 position);
  bool IgnoreSocket(TYSocket& socket);
};

// Something long in the right hand, such as a flag: it is lowered while its bearer sits.
class TYERotateDraggableWithHand : public TYInteractive {
 protected:
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;
  void OnRemovedFromSocket(TYDraggableObject& sender, TYSocket& socket) override;

 private:
  void OnStateChanged(CharState state);
  void ForgetBearer();

  Ref<TYECharacterController> character;
};

}
