#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "engine/sound/audio_clip.h"

namespace Tillory {
class Animator;
class StateMachine;
class WorldText;
}

namespace Tillory::Custom {

// The curtain around the maternity bed. A woman with a round belly sits there, and the newborn's place is free: a tap
// draws the curtain, and when it opens again one of the app's babies lies there.
class TYCHospitalPregnant : public TYInteractive {
 public:
  [[needed]] RSceneObject RbedSocket, RbabySocket;  // the objects of the two sockets
  RSceneObject clockFsm;                            // its machine hears "isTrue" as it begins, and "isFalse" at the end
  Ref<AudioClip> sound;                             // the baby's first one
  [[needed]] RComponent nav;  // the room's door, and a button over the game: both are dead meanwhile
  RComponent rbutton;

  void PlaySound();  // for the curtain's animator

 protected:
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void OnDisabled();
  void HandleRemove();
  Routine YStart();
  bool BringBaby();
  void TellClock(std::string_view event);
  void SetButton(bool isOn);
  void SetLocked(bool isLocked);

  bool isAnim = false;  // a birth goes on
  Ref<Animator> anim;
  Ref<TYSocket> bedSocket, babySocket;
  Ref<TYDraggableObject> mother;
  Ref<StateMachine> fsm;  // of her dress; its "preg" says whether the belly is round
};

// Above a group of mannequins: a maternity dress that is put on a grown one has its round belly again.
class TYCHospitalSetPregnant : public TYBehaviour {
 public:
  static void SetCloth(TYDraggableObject& drag);

 private:
  Routine OnStarted();
  void HandleRecieve(Sender, TYDraggableObject& dress) { SetCloth(dress); }
};

// Beside the socket of a cot: it takes babies alone, and shows their blanket while one lies there.
class TYCBabybed : public TYBehaviour {
 public:
  RSceneObject blanket;

  void ActivateBlanket(bool en);
  bool IgnoreDrag(TYDraggableObject& toy, Vector2 position);

 private:
  Routine OnStarted();
  void FollowSocket();

  Ref<TYSocket> socket;
};

// The baby scale shows how heavy somebody is on its pan, the first socket on it or below. The same baby always weighs
// the same.
class TYCBabyWeight : public Behaviour {
 public:
  RSceneObject rtext;  // the display

  void CalculateWeight(TYDraggableObject& dho);
  void SetWeightZero();

 private:
  void OnStarted();
  void HandleRecieve(Sender, TYDraggableObject& baby) { CalculateWeight(baby); }
  Ref<WorldText> Textnum() const;
};

}
