#pragma once
#include "core/pool/references.h"
#include "engine/sound/audio_clip.h"
#include "extensions/household/tube.h"

namespace Tillory {
class Animator;
class Material;
}

namespace Tillory::Custom {

// The base of oxygen masks on a tube, which runs from the object of this to the mask: below its pictures an object
// whose name has "end" says where to. Let go at the mouth of who lies in the bed, the mask stays on their face, and
// they breathe. Let go anywhere else it glides back.
class OxygenMask : public Extensions::TubeHolder {
 public:
  RComponent draggable [[needed]];  // the mask
  RComponent animator;              // its "move2" is set while somebody breathes; with one, hasAir counts
  RComponent bed [[needed]];        // its socket
  RComponent Masksocket [[needed]];
  RSceneObject bedPos;             // a mask that is let go half a unit from here goes onto the face
  RSceneObject startPos;           // where it hangs; or else here
  float maskRotate = 0;            // degrees, on a face
  Ref<Material> mat;               // of the tube; or else its own
  float width = 0.08f;             // of the tube
  float lengthX = 3, lengthY = 3;  // of the box around startPos that the mask can't leave
  float offsetX = 0, offsetY = 0;  // from there to the middle of the box
  Ref<AudioClip> putSound, breathSound;
  bool isEquiped = false;  // it is on a face
  bool mute = false;       // they breathe without a sound
  bool hasAir = false;

  void GoBack();
  void SetTank(bool on);
  void Mute() { SetMute(true); }
  void Unmute() { SetMute(false); }
  void PlaySound(float delay);
  void StopSound() { breath.Stop(); }

 protected:
  OxygenMask() = default;
  Ref<TYDraggableObject> Toy() const { return draggable.GetTarget<TYDraggableObject>(); }
  // Who lies in the bed first; none when that is nobody.
  Ref<TYDraggableObject> Patient() const;
  // Lets it be touched, and hangs up its tube. The tube is drawn within the box, or wherever it hangs.
  void HangUp(bool isTubeInBox);
  void BeAtHome();  // at once, and silent

 private:
  Vector2 StartPos() const;
  Vector2 IntoBox(Vector2 place) const;
  Ref<Transform> FindTubeEnd() const;
  void HandleDown();
  void HandleHold(Sender, Vector2 position);
  void HandleUp(Sender, Vector2 position);
  void PutOn(TYDraggableObject& patient);
  void HandleRecieve();
  void HandleRemove();
  void Glide(Vector2 place, float degrees);
  Routine MoveMask(Vector2 place, float degrees);
  void ShowBreathing(bool isBreathing);
  void SetMute(bool isMute);

  OwnSound breath{*this, breathSound, {.loop = true}};
  RoutineHandle gliding;
};

// The one in a ward or an ambulance. After a restart it hangs in its place again.
class TYCHospitalMask : public OxygenMask {
 public:
  bool alwaysUpdate = false;  // only stored: the tube follows in every room
  Color color{0, 0, 0, 0};    // of the tube; a clear one leaves it its own

 private:
  void OnStarted();
  void HandleLoad();
};

// The one of an oxygen tank by a stretcher. After a restart it is still on the face that it was on.
class TYCFireStationOxygenTank : public OxygenMask {
 private:
  Routine OnStarted();
};

}
