#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/pictures/clip_player.h"

// The cinema's screen, and what starts and stops its films.
namespace Tillory::Custom::Cinema {

class TYCCinemaTvButton : public Extensions::ClipButton {};
class TYCCinemaPlayVideo : public Extensions::ClipStarter {};

// Shows the film that the ticket machine has chosen: a still of it until it begins, and confetti when it ends.
class TYCCinemaClipPlayer : public Extensions::ClipPlayer {
 public:
  RComponent cf1, cf2;  // the confetti machines
  [[needed]] Ref<SpriteRenderer> thumbnail;

  void Choose(const std::string& film, const Ref<Sprite>& still);
  void Pause() override;  // it goes on from there

 protected:
  void OnStarted() override;

 private:
  void OnVideoEnd();
};

// On a door: who leaves by it pauses the film.
class TYCCinemaStopVideo : public TYInteractive {
 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
};

}
