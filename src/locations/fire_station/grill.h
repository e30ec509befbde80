#pragma once
#include "core/pool/references.h"
#include "engine/sound/audio_clip.h"
#include "extensions/food/barbecue.h"

namespace Tillory::Custom::FireStation {

// A barbecue. The button on it or below lights it and puts it out; lit, it cooks what is put on it.
class TYCFireStationBBQ : public Extensions::Barbecue {
 public:
  float cookingSpeed = 6;  // seconds
  bool isOn = false;
  RComponent rSocket [[needed]];
  std::vector<Ref<SpriteRenderer>> coals;  // they glow one after the other
  Ref<AudioClip> loopSound;
  Ref<Extensions::TYEInstantiateParticleSystem> smoke;  // the first one on it or below

 private:
  void OnStarted();
  bool IgnoreFood(TYDraggableObject& toy, Vector2 position);
  bool& IsLit() override { return isOn; }
  float CookingSeconds() const override { return cookingSpeed; }
  OwnSound& Crackling() override { return ac; }
  bool CooksOnlyFirst() const override { return true; }
  void Say(std::string_view text) const override;
  void Receive(Sender sender, TYDraggableObject& toy) override;

  OwnSound ac{*this, loopSound, {.loop = true}};
};

}
