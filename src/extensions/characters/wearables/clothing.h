#pragma once
#include "extensions/characters/wearables/cloth_item.h"

namespace Tillory::Extensions {

enum class ClothStateType : int32_t { Standing = 0, Sitting = 1, Folded = 4 };

// An outfit: it lies folded, and stands and sits with whoever wears it. It comes off them only for another one.
class TYEClothing : public TYEClothItem {
 public:
  struct StateObjects {
    Ref<SceneObject> standing, sitting;

    void Enable(const Ref<SceneObject>& shown) const;
    void ToStand() const;  // without that object, nothing changes
    void ToSit() const;
    void HideAll() const { Enable(nullptr); }
  };
  struct ClothCompatibility {
    CharacterBodyType characterType = CharacterBodyType::Adult;
    CharacterGender characterGender = CharacterGender::Male;

    bool IsCompatibleWithCharacter(const Ref<TYECharacterController>& character) const;  // or there is none
  };
  using StateChange = Event<ClothStateType>;

  // Somebody has been dressed, and not by a load.
  static inline Event<TYEClothing&> ShouldSendAnalyticsEvent;
  StateChange onChangedState;
  Delegate onSit, onStand, onFolded;

  bool babySize = false;                     // for babies alone, or else for all others
  StateObjects adultSet, childSet, babySet;  // teenagers wear the first; a baby's stands even when the baby sits
  Ref<SceneObject> folded;
  [[not_saved]] std::vector<ClothCompatibility> charCompatible = Everybody();
  bool forceGlovesBack = false, forceShoesBack = false;  // they are drawn behind it

  ClothStateType ClothState() const { return clothState; }
  Ref<TYECharacterController> CurrentCharacter() const { return currentCharacter; }
  const StateObjects& CurrentStateObjects() const { return *currentStateObjects; }

  void ChangeState(ClothStateType state, bool force = false);
  void ChangeToFolded();  // only its pictures
  void ChangeToCharacter(TYECharacterController& character, bool resize);
  void HideAll();
  // It is the outfit slot of somebody whom it doesn't fit. Forced, it says so while it is disabled, too.
  bool ShouldIgnoreSocket(TYSocket& socket, bool forceCalculation);
  void AddToSocket(TYDraggableObject& sender, TYSocket& socket) { OnOverSocketRecieve(sender, socket); }
  void ActAsPreview(TYSocket& socket, bool active) override;

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;
  void OnOverSocketEnter(TYDraggableObject& sender, TYSocket& socket) override;
  void OnOverSocketExit(TYDraggableObject& sender, TYSocket& socket) override;
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;
  void OnRemovedFromSocket(TYDraggableObject& sender, TYSocket& socket) override;

 private:
  static std::vector<ClothCompatibility> Everybody();
  bool DoesNotFit(TYSocket& socket);
  void Dress(const Wearer& wearer);
  void CharacterStateChanged();
  void StopFollowing();
  bool UpdateStateObjects(CharacterBodyType bodyType);  // true when it is another set now
  static float GetScale(const Wearer& wearer);
  void SetScale(float scale);
  Routine KeepScale();
  void GrowGrip();
  void FitGripTo(const TYECharacterMannequin& mannequin);

  ClothStateType clothState = ClothStateType::Standing;
  const StateObjects* currentStateObjects = &adultSet;
  float wornScale = 1;
  RoutineHandle scaling;
};

}
