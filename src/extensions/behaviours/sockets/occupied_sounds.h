#pragma once
#include "core/interactive.h"

namespace Tillory::Extensions {

// The base of sockets that are heard now and then while something is in them: barks from a kennel.
class OccupiedSounds : public TYInteractive {
 public:
  Ref<TYSocket> socket;
  Vector2 delays;  // the shortest and the longest pause, in seconds
  std::vector<Ref<AudioClip>> sounds;
  Ref<SceneObject> check;  // what comes while this is on stays silent

  void StartSound();  // one more voice
  void EndSound() { CancelCalls(); }

 protected:
  OccupiedSounds() = default;
  virtual void HandleReceived(Sender sender, TYDraggableObject& toy);
  virtual void Tune(TYAudioController&) {}

 private:
  void OnStarted();
  void PlaySound();
};

// The same, and they are heard only so far.
class NearbySounds : public OccupiedSounds {
 public:
  Vector2 distance;  // at full volume up to x, silent from y on

 protected:
  NearbySounds() = default;
  void HandleReceived(Sender sender, TYDraggableObject& toy) override;
  void Tune(TYAudioController& sound) override;
};

}
