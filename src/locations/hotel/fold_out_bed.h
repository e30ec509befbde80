#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Custom {

// An armchair that folds out into a bed for two. A press folds it out or up again, unless somebody sits or lies there.
class TYCHotelFoldableBed : public TYInteractive {
 public:
  RComponent anim;                           // its animator
  [[needed]] std::string openBed, closeBed;  // states of that
  [[needed]] Ref<SceneObject> sleepGo;       // there while it is a bed
  [[needed]] Ref<TYSocket> sitSocketUnfolded, sitSocketFolded, sleepSocket1, sleepSocket2;
  Ref<AudioClip> open, close;
  bool isOut = false;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void OnEnabled();
  void Show(float start);

  bool hasStarted = false;
};

// Beside it: a moment after a press, whoever is left in places that are switched off by then falls out.
class TYCHotelFixFoldingSleepSocket : public TYInteractive {
 public:
  [[needed]] Ref<TYSocket> sleep1, sleep2;

 protected:
  void OnPointerDown(Sender, Vector2) override { CallLater("DiscardLeft", 0.3f); }

 private:
  void DiscardLeft();
};

// By this others know the luggage cart.
class TYCHotelCart : public TYBehaviour {};

}
