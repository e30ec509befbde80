#pragma once
#include "core/interactive.h"

namespace Tillory::Extensions {

// The base of bins whose lid a tap opens, and the next one shuts. A shut one takes nothing.
class LidBin : public TYInteractive {
 public:
  [[needed]] Ref<TYSocket> trashSocket;
  Ref<AudioClip> sound;

 protected:
  LidBin() = default;
  virtual bool IsOpen() const = 0;  // its lid, or on the way there; also after a restart
  virtual void MoveLid(bool opens) = 0;

  virtual void OnStarted();  // whoever overrides it calls this one last
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  OwnSound ac{*this, sound};
};

}
