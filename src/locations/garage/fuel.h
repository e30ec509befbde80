#pragma once
#include "core/interactive.h"
#include "engine/drawing/world_text.h"
#include "engine/physics/collider.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

// What gives cars fuel and oil.
namespace Tillory::Custom {

class TYCGarageGasFillUp;

// A funnel. Cans find its mouth only while it stands where it belongs.
class TYCGarageGasFunell : public TYInteractive {
 public:
  std::string socketname;

  Ref<Collider> Mouth() const;  // lies where a can that pours has its foot

 protected:
  void OnBeforeSocketReceive(TYDraggableObject& sender, TYSocket& socket) override;
  void OnRemovedFromSocket(TYDraggableObject& sender, TYSocket& socket) override;

 private:
  void OnStarted();
  void SetOpen(bool isOpen);
};

// The base of cans: held over their funnel they tilt and pour.
class PouringCan : public TYInteractive {
 public:
  std::string funellName;
  Ref<AudioClip> Sound;
  Ref<Extensions::TYEInstantiateParticleSystem> stream;

 protected:
  PouringCan() = default;
  void OnPointerHold(Sender sender, Vector2 finger) override;
  void OnPointerUp(Sender, Vector2) override { SetTilted(false); }
  virtual void Pour(TYCGarageGasFunell& funnel) = 0;  // each frame

 private:
  void OnDisabled() { SetTilted(false); }
  void SetTilted(bool isTilted);

  OwnSound SoundCtrl{*this, Sound, {.loop = true}};
};

class TYCGarageGasContainer : public PouringCan {
 protected:
  void Pour(TYCGarageGasFunell& funnel) override;
};

// It takes five seconds, also when the can is let go before. Only who carries it away from the funnel ends that.
class TYCGarageOilContainer : public PouringCan {
 protected:
  void Pour(TYCGarageGasFunell& funnel) override;

 private:
  Routine FillIn(Ref<TYCGarageGasFunell> funnel);

  RoutineHandle filling;
};

// The nozzle of the petrol pump. Its counter runs while a car takes fuel.
class TYCGarageGiveGas : public TYInteractive {
 public:
  [[needed]] std::vector<Ref<WorldText>> costText;  // five digits
  float time = 0;                                   // only stored
  Ref<AudioClip> flowing, full;

 protected:
  void OnOverSocketEnter(TYDraggableObject& sender, TYSocket& socket) override;
  void OnOverSocketExit(TYDraggableObject&, TYSocket&) override { Halt(); }
  void OnPointerUp(Sender, Vector2) override { Halt(); }
  void OnRemovedFromSocket(TYDraggableObject&, TYSocket&) override { SetCost(0); }

 private:
  void OnStarted() { SetCost(0); }
  void OnDisabled() { Halt(); }
  void Halt();
  Routine Give(Ref<TYSocket> socket);
  void SetCost(int value);

  int cost = 0;
  Ref<TYCGarageGasFillUp> car;  // whose filler it is held over
  OwnSound flow{*this, flowing, {.loop = true}};
};

}
