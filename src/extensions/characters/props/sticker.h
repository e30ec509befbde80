#pragma once
#include "core/interactive.h"
#include "core/sound/own_sound.h"
#include "core/toys/tags.h"
#include "engine/drawing/texture.h"

namespace Tillory {
class ParticleSystem;
}

namespace Tillory::Extensions {

class TYEInstantiateParticleSystem;

// Let go over a face it sticks to the nearer cheek, in place of the sticker that was there. It stays until another one
// takes its place or something washes it off with DestroyMe.
class TYESticker : public TYInteractive {
 public:
  enum class State { none = 0, left = -1, right = 1 };  // as the child sees it

  static inline Event<> OnStickerApplied;

  TYTagsDefinitions::SensitiveType myTag;  // of the socket over the face
  // How it sits on the right of the make-up; on the left it is mirrored.
  Vector3 offset{0, 0, 0.1f};
  Vector2 scale{1, 1};
  float rotation = 0;
  State state = State::none;
  bool reserveBothSide = false;
  Ref<TYEInstantiateParticleSystem> effect;  // or else the one beside it
  Ref<AudioClip> sound;

  void KillMe() { SetEnabled(false); }
  Routine DestroyCreatedPs(Ref<ParticleSystem> createdPs, float delay);
  static Color32 AverageColorFromTexture(const Texture& texture);

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnOverSocketEnter(TYDraggableObject& sender, TYSocket& socket) override;
  void OnOverSocketExit(TYDraggableObject& sender, TYSocket& socket) override;
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void Execute(Transform& makeup, State side);

  Ref<TYSocket> currentSocket;  // that it is held over
  OwnSound soundController{*this, sound, {.is3D = false}};
};

}
