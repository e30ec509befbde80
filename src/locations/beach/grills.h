#pragma once
#include "core/pool/references.h"
#include "engine/sound/audio_clip.h"
#include "extensions/food/barbecue.h"

namespace Tillory::Custom {

// On the grate of a barbecue whose body is another object: a press on that lights it and puts it out.
class TYCBarbecueGrill : public Extensions::Barbecue {
 public:
  bool isOn = false;
  float cookingSpeed = 10;  // seconds
  Ref<AudioClip> loopSound;
  RSceneObject barbecueGrillGo [[needed]];  // its body, with the button and "Coals"

 private:
  void OnStarted();
  bool& IsLit() override { return isOn; }
  float CookingSeconds() const override { return cookingSpeed; }
  OwnSound& Crackling() override { return ac; }

  OwnSound ac{*this, loopSound, {.loop = true}};
};

// A barbecue that is lit as the finger lifts from its button, which is the first one on it or below.
class TYCBbq : public Extensions::Barbecue {
 public:
  float cookingSpeed = 6;  // seconds
  bool isOn = false;
  RComponent rSocket [[needed]];
  std::vector<Ref<SpriteRenderer>> coals;
  Ref<AudioClip> loopSound;

 private:
  void OnStarted();
  bool& IsLit() override { return isOn; }
  float CookingSeconds() const override { return cookingSpeed; }
  OwnSound& Crackling() override { return ac; }
  void Say(std::string_view text) const override;

  OwnSound ac{*this, loopSound, {.loop = true}};
};

}
