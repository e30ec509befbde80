#pragma once
#include "core/drawer/bottom_menu.h"
#include "core/interactive.h"
#include "core/toys/person.h"
#include "extensions/characters/character_kinds.h"
#include "extensions/characters/character_parts.h"
#include "extensions/characters/habits.h"

namespace Tillory::Extensions {

class TYEEmotions;
class TYELegCast;
class TYEVisibility;

// Somebody: stands, sits and sleeps, blinks, and holds and wears things in thirteen slots.
//
// Whoever has been off screen for a second is parked: they stand in the drawer, and are no child of the seat that still
// lists them. A marker keeps their place, and when that comes into view they are back as they were.
class TYECharacterController : public TYInteractive, public IPerson, public BottomMenu::IMenuLayoutElement {
 public:
  using State = Event<CharState>;

  // All that have been created with this component enabled, in that order.
  static inline std::vector<Ref<TYECharacterController>> characters;

  CharacterBodyType bodyType = CharacterBodyType::Adult;
  CharacterGender gender = CharacterGender::Male;
  CharacterVisualData visualData;
  CharacterSocketData socketData;
  bool addToMenu = true;      // is parked when off screen
  bool forcedHidden = false;  // by HideCharacter

  Delegate OnSleep, OnSit, OnStand;  // charState() is still the old one
  State OnStateChanged;              // all parts are in their new places
  Delegate OnPointerDownEvent, OnPointerUpEvent, OnDoubleClickEvent, OnHoldNotMovedEvent;
  Delegate OnBecameInvisible;  // parked
  Delegate OnBecameVisible;    // back from the drawer, by themselves or in a hand
  Delegate onManualAddToMenu;  // the child has put them into the drawer

  Ref<TYDraggableObject> DraggableObject() const { return draggableObject; }
  void SetDraggableObject(const Ref<TYDraggableObject>& value) { draggableObject = value; }
  Ref<TYEEmotions> Emotions() const;  // their own, never those of a baby on their arm
  void HideCharacter();
  void ShowCharacter();

  // ---- Posture and face: character_posture.cpp

  CharState charState() const { return _charState; }
  // Also when they stand or sit already. Neither takes them out of a socket.
  void ChangeToStanding() { ChangeState(CharState::Standing, true); }
  void ChangeToSit() { ChangeState(CharState::Sitting, true); }
  void ForceUpdatePositions() override;  // after a change of body type, say
  Ref<TYAudioController> SleepAudioController();
  void SetSleepAudioController(const Ref<TYAudioController>& value) { sleepAudioController = value; }

  // Locked eyes don't blink. The lock is set last: a call that finds them locked changes only the lock.
  void OpenCharacterEyes(bool lock);
  void CloseCharacterEyes(bool lock);

  void MouthOffset(const Ref<TYEEmotions>& emotions);
  Ref<TYEEmotions> SetFaceRenderersPosition();
  void Personality();  // moves mouth and eyes by the offsets of their emotions
  static Vector3 PersonalityShifter(const Vector3& position, float defaultValue, float offsetValue) {
    return {0, defaultValue + offsetValue, position.z};
  }

  // ---- The drawer: character_parking.cpp

  static std::string GetGroupString(CharacterBodyType bodyType, CharacterGender gender);  // "TeenagerFemale"
  std::string GetGroupString() const override { return GetGroupString(bodyType, gender); }
  Vector2 GetOffsetInMenu() const override;
  void ForceAddToMenu(bool toClosest, bool snap, bool putInAnyCategory) override;
  void PullOutFromMenu() override;
  void ResetMarker() override;
  Ref<SceneObject> StandIn() const override;
  void AnswerPress() override { CloseEyes(); }  // they blink
  bool IsInMenu() const;                        // parked, or put there
  bool OwnedByMenu() const;                     // put there
  bool IsReadyToGoInMenu() const;               // held over the open drawer
  bool FeetsBelowGround() const;
  Ref<TYEVisibility> Visibility();  // the marker

  // ---- What is worn on the head and the legs: character_layers.cpp

  // Sorts the slots, chooses the hair and shows or hides the wig. For none, what the slot holds counts.
  void SortHatMaskAndWig(Ref<TYEHat> hat = {}, Ref<TYEMask> mask = {}, Ref<TYEWig> wig = {});
  void HideWig();
  void ShowWig();
  void SortLegcast(Ref<TYELegCast> legCast = {});
  void ChangeHairColor(const Color& color);
  void ChangeBackHairColor() { ChangeHairColor(hairColor); }

  // A copy of the bubbles sits on the hair for so many seconds, at most for one round of them.
  void addShampoo(const Ref<SceneObject>& bubbles, const Ref<AudioClip>& bubbleSound, float resetAfter);
  void removeShampooPS();
  bool hasShampooPS() const;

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
  // Where rooms keep those who are in the drawer.
  static constexpr float farAway = -999;

  void OnEnabled();
  Routine OnStarted();
  void OnLateFrame();
  void OnDestroyed();

  void SocketRecieve(TYSocket& slot, TYDraggableObject& item);
  bool SocketIgnoreChecks_Hands(TYDraggableObject& item, Vector2 position);
  bool ShouldIgnoreSocket(TYSocket& socket);

  void ChangeState(CharState state, bool force = false);
  void SwitchBody(bool isOn);
  void EmptySlotsForSleep();
  void StartSnoring();
  void StopSnoring();
  void ApplyLayout();
  void OpenEyes();
  void CloseEyes();

  bool IsParked() const;
  void VisibilityStatusChanged(bool isVisible);
  void Park();
  void StandForDrawer();
  void ReturnToRoom();
  void BackFromDrawer();
  void AttachMarker();
  void FitMarker();
  void DestroyVisibility();

  Ref<TYDraggableObject> draggableObject;  // none unless they were created enabled
  mutable Ref<TYEEmotions> emotions;
  Ref<TYHovering> headRegion;  // where dye and radios find them
  CharState _charState = CharState::Standing;
  bool lockEyesState = false;
  Color hairColor;
  Gestures gestures;
  DrawerGap gap;
  Ref<TYAudioController> sleepAudioController, _shampooAudio;
  RoutineHandle fadeOutSoundRoutine;
  std::vector<Ref<SceneObject>> shampoo;

  Ref<TYEVisibility> visibility;
  // How they were before they were parked.
  Vector3 savedPos, savedScale;
  Quaternion savedRotation;
  CharState savedState = CharState::Standing;
  bool savedKinematic = true, wasFalling = false;
  int lastOrder = 0;
};

}
