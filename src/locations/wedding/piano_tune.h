#pragma once
#include "core/response.h"

namespace Tillory::Custom {

// Where a roll of music goes into the piano: it plays once, and the room's own music waits until the roll is out again.
class TYCWeddingPianoPlayOnSocketRec : public TYResponse {
 public:
  Ref<AudioClip> sound;    // of a roll that has no AudioSource with a tune of its own
  Ref<SceneObject> paper;  // shows while the tune plays

 protected:
  void OnReceivedObject(TYSocket& socket, TYDraggableObject& roll) override;
  void OnRemovedObject(TYSocket& socket, TYDraggableObject& roll) override;

 private:
  void OnStarted() { ShowPaper(false); }
  Routine Play(Ref<AudioClip> clip);
  void ShowPaper(bool isShown);

  RoutineHandle playing;
  OwnSound tune{*this, {.fillsRoom = true}};
};

}
