#pragma once
#include "core/pool/references.h"
#include "core/response.h"

// Rides stand beside what is saved of a room. What children put on them is moved into the room for every save.
namespace Tillory::Extensions {
class TYECharacterController;
}

namespace Tillory::Custom {

// The base of what lives in one place while the game runs, and in another one in saves, where content has it.
class SavedElsewhere : public TYBehaviour {
 protected:
  SavedElsewhere() = default;
  void MoveForSaves();  // at the start
  virtual void PutIntoSavePlace() = 0;
  virtual void PutIntoGamePlace() = 0;
};

// The seats of a boat: below its hull, and at the landing in saves.
class TYCFrosk1StaticSavePlace : public SavedElsewhere {
 public:
  RComponent target;        // a transform, or else its own
  RComponent staticParent;  // likewise, while the game runs
  Vector3 staticLocalPosition;
  bool setStaticPosition = false;  // or else it stays where it is in the world
  RComponent saveParent;
  Vector3 saveLocalPosition;
  bool setSavePosition = false;

 protected:
  void PutIntoSavePlace() override { Place(saveParent, setSavePosition, saveLocalPosition); }
  void PutIntoGamePlace() override { Place(staticParent, setStaticPosition, staticLocalPosition); }

 private:
  void OnStarted() { MoveForSaves(); }
  void Place(const RComponent& parent, bool setPosition, const Vector3& position);
};

// A socket on something that rides. Saves have it where it was at the start.
class TYCFrosk1StaticSocket : public SavedElsewhere {
 public:
  RSceneObject inGameParent, onSaveParent;

 protected:
  void PutIntoSavePlace() override;
  void PutIntoGamePlace() override;

 private:
  struct Pose {
    Vector3 position;
    Quaternion rotation;
  };
  void OnStarted();
  Pose CurrentPose() const { return {transform.LocalPosition(), transform.LocalRotation()}; }
  void Put(const Ref<SceneObject>& parent, const Pose& pose);

  Pose saved;
  std::optional<Pose> riding;  // while the game is being saved
};

// Beside a socket that is saved: it keeps those who sit in a seat that isn't, while the game is being saved.
class TYCFrosk1SocketCharacterResetter : public TYResponse {
 public:
  std::vector<Ref<TYECharacterController>> characters;  // only stored
  RSceneObject saveTarget;                              // the seat
  Ref<TYSocket> socket;                                 // its own
  Ref<TYECharacterController> chr;                      // who has sat down last

 private:
  Routine OnStarted();
  Ref<TYSocket> Seat() const;
  void NoteRider(TYSocket& seat, TYDraggableObject& rider);
  void PutAway() { MoveAll(Seat(), socket); }
  void MoveCharacters() { MoveAll(socket, Seat()); }
  static void MoveAll(const Ref<TYSocket>& from, const Ref<TYSocket>& to);
};

// Its object is on, or off, after every load. So it is in every save: what is restored switched off never starts.
class TYCFrosk1SetActiveAfterLoad : public TYBehaviour {
 public:
  bool value = true;

 private:
  void OnStarted();
  void OnAfterLoad() { SetActive(value); }
  void OnBeforeSave();
  void HandleSaved() { SetActive(wasActive); }

  bool wasActive = true;
};

// What sways is upright in every save.
class TYCFrosk1ResetTransform : public TYBehaviour {
 public:
  Vector3 rotation;  // its own, as it starts

 private:
  void OnStarted();
  void OnBeforeSave();
  void HandleSaved();

  Vector3 swaying;
};

}
