#pragma once
#include "core/response.h"
#include "extensions/household/automatic_door.h"

// Props that notice people who are carried to them, or bump into them.
namespace Tillory::Core {
class TYPlacementCollider;
}

namespace Tillory::Custom {

class TYCMallAnim;
class TYCMallSoundManager;

// Beside a floor, a shelf or a bale: whoever lands on it makes a face, and says so. The face stays.
class TYCFrosk1CharacterCollider : public TYBehaviour {
 public:
  enum Emotion : int32_t { angry, laugh, normal, sad, smile, surprise };  // as in TYEEmotions

  Emotion emotion = surprise;

  void SetCharacterEmotion(const Ref<TYECharacterController>& character);

 private:
  void OnStarted();
  void HandleContact(Sender sender, const Contact& contact);
};

// The base of sockets that sound when somebody is carried over them.
class TYCFrosk1CharacterOverMe : public TYResponse {
 public:
  [[needed]] std::vector<Ref<TYCMallSoundManager>> sounds;  // any one of them
  float delay = 0;                                          // seconds

  void PlaySound();

 protected:
  TYCFrosk1CharacterOverMe() = default;
  void PlaySoundFor(TYDraggableObject& carried);  // if it is somebody
};

// With each of their moves: one sound after the other, or anew each time if it may be interrupted.
class TYCFrosk1CharacterDragOverMe : public TYCFrosk1CharacterOverMe {
 protected:
  void OnDraggableOverMe(TYSocket& sender, TYDraggableObject& draggable, Vector2 position) override;
};

// When they are let go there.
class TYCFrosk1CharacterPutOverMe : public TYCFrosk1CharacterOverMe {
 protected:
  void OnDraggableDropOverMe(TYSocket& sender, TYDraggableObject& draggable, Vector2 position) override;
};

// Opens while somebody is carried over its socket, and shuts when the last one has left. What has begun is played to
// its end first.
class TYCFrosk1DetectCharacter : public TYCMallDetectCharacter {
 public:
  [[not_saved]] Ref<TYCMallAnim> animManager;  // or else the one beside it

 protected:
  void Socket_OnDraggableDragOverMe(Sender sender, TYDraggableObject& draggable, Vector2 position) override;
  void Socket_OnDraggableExitOverMe(Sender sender, TYDraggableObject& draggable, Vector2 position) override;

 private:
  Routine Open();
  Routine Close();
  bool FindAnimation();

  double busyUntil = 0;
  RoutineHandle opening, closing;
};

}
