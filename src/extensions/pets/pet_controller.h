#pragma once
#include "core/interactive.h"
#include "core/sound/own_sound.h"
#include "core/toys/person.h"
#include "engine/effects/mesh.h"
#include "extensions/characters/character_kinds.h"
#include "extensions/characters/habits.h"
#include "extensions/pets/pet_parts.h"

namespace Tillory::Extensions {

class TYECharacterController;

// An animal: looks where it is carried, sits on seats and in hands, sleeps in beds, blinks, gets dirty and is washed.
// It is never parked: it stays in its room, or travels in somebody's hand.
class TYEPetController : public TYInteractive, public IPet {
 public:
  using State = Event<CharState>;

  static constexpr float slothSlouch = 0.166f;  // by which the pictures of its head sink when it sits

  std::vector<Color> colorShades;  // of each layer, undyed
  PetBodyType bodyType = PetBodyType::Dog;
  PetVisualData visualData;
  PetSocketData socketData;
  Vector2 mouthOffset, hatOffset;  // from where all of its kind have them
  Ref<Sprite> sitDirtPattern, standDirtPattern;
  bool forcedHidden = false;       // by HideCharacter
  bool editSession = false;        // its parts stay where they are in every posture
  Ref<SceneObject> _dirtPatterns;  // none while it is clean

  Delegate OnSleep, OnSit, OnStand;
  State OnStateChanged;  // all parts are in their new places
  Delegate OnPointerDownEvent, OnPointerUpEvent, OnDoubleClickEvent, OnHoldNotMovedEvent;
  Delegate OnChangeColor;  // it has been dyed

  [[property(DraggableObject, DraggableObject, SetDraggableObject)]] Ref<TYDraggableObject> DraggableObject() const;
  void SetDraggableObject(const Ref<TYDraggableObject>& value) { draggableObject = value; }
  void HideCharacter();
  void ShowCharacter();

  // ---- Posture and eyes

  CharState charState() const { return _charState; }
  // Also when it stands or sits already. Neither takes it out of a socket.
  void ChangeToStanding() { ChangeState(CharState::Standing, true); }
  void ChangeToSit() { ChangeState(CharState::Sitting, true); }
  // Unless it is being received, a finger finds it where it did before.
  void ChangeState(CharState newState, bool force = false, bool isReceiving = true);
  void ForceUpdatePositions();
  void AnswerPress() override { CloseEyes(); }  // it blinks
  void ForceUpdateSprites();                    // also takes the foam away

  // Locked eyes don't blink. The lock is set last: a call that finds them locked changes only the lock.
  void OpenCharacterEyes(bool lock);
  void CloseCharacterEyes(bool lock);

  // ---- What it says in somebody's hand

  void playSound();
  void pauseSound();
  void stopSound();

  // ---- The drawer

  static std::string GetGroupString(PetBodyType bodyType);  // "Dog"
  bool IsInMenu() const;
  bool IsReadyToGoInMenu() const { return gap.IsOpen(); }
  void PullOutFromMenu() { VisibilityStatusChanged(true); }  // leaves it where it is

  // ---- Colours, coat, dirt and foam: pet_looks.cpp

  void Dye(int patternIndex, int paletteIndex);  // one layer of body and head, from the data asset's palette
  void UnDye(int patternIndex, bool lerp);       // at once, or else in three seconds
  void ResetDye(bool lerp);
  // The coat shows with the next change of posture.
  void ApplyPatterns(const Ref<Sprite>& sitPattern, const Ref<Sprite>& standPattern);
  void ResetPatterns() { ApplyPatterns(nullptr, nullptr); }
  void SetDirtPatterns();
  void ResetDirtPatterns();

  // Copies of the bubbles sit on head and body for so many seconds, at most for one round of them.
  void addShampoo(const Ref<SceneObject>& bubbles, const Ref<AudioClip>& bubbleSound, float resetAfter);
  void removeShampooPS();  // the dirt goes with the foam
  bool hasShampooPS() const;
  void SortHatAndMask() { removeShampooPS(); }  // something is being tried on

 protected:
  void OnCreated() override;
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerHold(Sender sender, Vector2 position) override;
  void OnPointerDrag(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;
  void OnOverSocketEnter(TYDraggableObject& sender, TYSocket& socket) override;
  void OnOverSocketExit(TYDraggableObject& sender, TYSocket& socket) override;
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;
  void OnRemovedFromSocket(TYDraggableObject& sender, TYSocket& socket) override;

 private:
  struct Foam {
    Ref<SceneObject> bubbles;
    Ref<Mesh> shape;
  };

  void OnEnabled();
  void OnStarted();
  void OnBeforeSave();
  void OnDestroyed();

  void EnableBody() { SwitchBody(true); }
  void DisableBody() { SwitchBody(false); }
  void SwitchBody(bool isOn);
  void ChangedToSit() { OnSit(*this); }
  void ChangedToStand() { OnStand(*this); }
  void ChangedToSleep() { OnSleep(*this); }
  void OpenEyes();
  void CloseEyes();
  void LeaveCharacter();

  void CheckMenu();
  void VisibilityStatusChanged(bool status);
  void SaveState();
  void RestoreState(bool fullRestore);

  std::vector<Ref<SpriteRenderer>> Layer(int patternIndex) const;
  Routine LerpColor(Ref<SpriteRenderer> renderer, Color currentColor, Color newColor);
  void ClearFoam();

  mutable Ref<TYDraggableObject> draggableObject;
  CharState _charState = CharState::Standing;
  bool lockEyesState = false;
  bool hasBeenSaved = false;
  float holdXPos = 0;  // of the finger
  Gestures gestures;
  DrawerGap gap;
  Ref<TYECharacterController> character;  // who holds it
  OwnSound ac{*this, {.loop = true}}, _shampooAudio{*this, {.loop = true}};
  std::vector<Foam> foam;

  // How it was before it went into the drawer.
  Ref<Transform> savedParent;
  Vector3 savedPos;
  Quaternion savedRotation;
  CharState savedState = CharState::Standing;
  int lastOrder = 0;
};

}
