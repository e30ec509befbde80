#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Extensions {
class TYEClickObjectAnimation;
}

namespace Tillory::Custom {

// A bed that tilts with its patient: its frames go from the flat pose to the tilted one and back, worked by a button in
// the first frame and one in the last. Its table is there only while it is tilted. Left alone it lies flat again.
class TYCHospitalMedicalBed : public TYBehaviour {
 public:
  Ref<TYSocket> bedSocket [[needed]];
  RSceneObject blanket;         // shown over the patient; its first child tilts
  RSceneObject blanket_folded;  // shown on the empty bed
  RSceneObject bed [[needed]];  // has the frames, and below them the buttons: first that of the flat bed
  bool isOn = false;            // only cleared
  Ref<AudioClip> sound;
  Ref<Transform> colliders;  // has the surfaces that are there while it is tilted
  bool rotateRight = false;  // the patient's head lies to the right

  void ColliderEnable(bool isThere);
  void SetBlanket(bool isOccupied);
  void Rotate();
  void RotateZero();

 private:
  Routine OnStarted();
  bool IsOccupied() const;
  void HandleAdd() { SetBlanket(true); }
  void HandleRemove();
  void HandleClickClosed();
  void HandleClickOpen();
  void HandleStart();
  void HandleEnd();
  void Move();
  void Freeze();
  void Unfreeze();
  Routine FollowFrames();
  void Pose(float share);

  Ref<Extensions::TYEClickObjectAnimation> anim;
  std::vector<Ref<Collider>> frozen;
};

}
