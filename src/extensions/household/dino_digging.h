#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "core/toys/tags.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Extensions {

// A bone from the mud, which brush, bucket and basin clean picture by picture.
class TYEDinoBones : public TYInteractive {
 public:
  bool hasBeenMoved = false;  // since it last lay in the mud
  TYTagsDefinitions::SensitiveType mudTag;
  TYTagsDefinitions::SensitiveType washingTag;  // such a socket with places for certain toys takes it only clean
  std::vector<Ref<Sprite>> states;              // from dirty to clean
  float changingSpeed = 0.5f;                   // seconds for a picture, in water
  int32_t curr = 0;
  bool hasBeenWashed = false;  // a step after the last picture

  void StartWashing() { StartRoutine(WashingBones()); }
  void StopWashing() { StopAllRoutines(); }
  void CleaningWithBrush();
  void SetToState(int index);  // only shows it
  bool HasNotBeenWashed(TYSocket& socket);

 protected:
  void OnCreated() override;
  void OnPointerDown(Sender, Vector2) override { hasBeenMoved = true; }
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;

 private:
  Routine WashingBones();
  void DraggableDestroy();
};

// Rocks over the bone at its pivot, and cleans it.
class TYEBrushForDinos : public TYInteractive {
 public:
  Ref<AudioClip> brushingSound;
  bool hasBeenCalled = false;  // it is at work
  float animSpeed = 1;         // seconds for a picture

 protected:
  void OnPointerHold(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender, Vector2) override { Rest(); }

 private:
  void OnStarted();
  Routine MovingAnimation();
  void Rest();

  Ref<SpriteRenderer> picture;
  Vector3 defaultRotation;
  float brushed = 0;  // seconds since it last cleaned something
};

// Washes the bones in the socket on its object.
class TYEBucketForDinos : public TYBehaviour {
 public:
  // A toy that has another size while it lies here.
  struct ExceptionScaling {
    Vector3 scaling;
    TYIdentifierHolder exceptionItem;
    Vector3 defaultScale;  // zero while it is elsewhere
  };

  std::vector<ExceptionScaling> exceptions;
  Ref<TYSocket> bucket;  // only stored

 private:
  void OnStarted();
  void HandleReceive(Sender sender, TYDraggableObject& toy);
  void HandleRemoved(Sender sender, TYDraggableObject& toy);
  void OnBeforeSave();
  ExceptionScaling* GetException(TYDraggableObject& toy);
};

// A basin: one tap dips its socket into the water, the next lifts it out.
class TYEWashingBones : public TYInteractive {
 public:
  [[needed]] Ref<TYSocket> socket;
  Ref<Transform> animationTr;  // the pictures from here down change between shown and hidden
  [[needed]] Ref<Transform> firstPosition, secondPosition;  // of the socket: in the water, and out of it
  bool inWater = false;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void HandleSocketReceive(Sender sender, TYDraggableObject& toy);
  void HandleSocketRemove(Sender sender, TYDraggableObject& toy);
};

// Cheers when the last bone is put into the skeleton.
class TYEDinoParticleEffectController : public TYBehaviour {
 public:
  RSceneObject particleParent;
  [[needed]] Ref<TYSocket> dinoSocket;
  Ref<AudioClip> healSound;  // heard from two objects above

 private:
  void OnStarted();
  void HandleReceived();
};

}
