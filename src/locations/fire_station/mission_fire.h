#pragma once
#include "core/behaviour.h"
#include "engine/effects/particle_system.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Extensions {
class TYEFire;
}

namespace Tillory::Custom {

// A fire of the burning house: hose and cannon make it smaller, and at a tenth it is out. No two are quite alike.
//
//   fire->SetFireSize(fire->FireSize() - fire->speed);
class TYCMissionFire : public TYBehaviour {
 public:
  float speed = 0.01f;  // what a jet of water takes, each time that it is felt

  [[not_saved, property(fireSize, FireSize, SetFireSize)]] float FireSize() const;
  void SetFireSize(float size);  // 0 to 1; above a tenth its flames play
  void SetSound(bool play);
  void EnableCollider() { SetBox(true); }
  void DisableCollider() { SetBox(false); }
  Ref<Extensions::TYEFire> Fire() const;

 private:
  void OnStarted();
  void OnLateFrame();
  void HandleEnd() { SetSound(false); }
  void SetBox(bool isOn);

  std::vector<Ref<ParticleSystem>> part;
  float size1 = 1, size2 = 1;  // with which the particles of the first two begin in a full fire
  float shownSize = 0;
  OwnSound crackle{*this, {.loop = true}};
};

}
