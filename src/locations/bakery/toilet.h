#pragma once
#include "engine/drawing/sprite_renderer.h"
#include "engine/sound/audio_clip.h"
#include "extensions/behaviours/sockets/socket_closer.h"

namespace Tillory::Core {
class TYClickableObject;
}

namespace Tillory::Custom {

// Whoever sits down on it has empty hands, and after a while it is heard what for. Nobody can be set on it while its
// lid is down.
class TYCBakeryToilet : public Extensions::SocketCloser {
 public:
  [[needed]] Ref<SpriteRenderer> redButton1, redButton2;  // lit while somebody sits there
  [[needed]] Ref<TYClickableObject> tyc;                  // the lid: each tap opens or shuts it
  [[needed]] Ref<TYSocket> sock;
  Ref<AudioClip> sound, flushSound;

 private:
  void OnStarted();
  void Tyc_OnPointerDown();
  void Sock_OnReceivedObject();
  void Sock_OnRemovedObject();
  void PlaySounds();
  void ShowButtons(bool areLit);
};

}
