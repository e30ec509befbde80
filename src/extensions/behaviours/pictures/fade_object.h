#pragma once
#include "core/interactive.h"
#include "core/toys/tags.h"

namespace Tillory::Core {
class TYSprites;
}

namespace Tillory::Extensions {

// Lets a toy grow pale after a while and leave play: a soap bubble, a used plaster.
class TYEFadeObject : public TYInteractive {
 public:
  // How it fades in one kind of socket. A time below 0 is the usual one.
  struct mySockets {
    TYTagsDefinitions::SensitiveType tag;
    float fadeDelayTime = 0, fadeTime = 0;
    bool noFade = false;
    bool disableColliders = false;
  };

  Ref<TYDraggableObject> draggable;  // or else the one on its own object
  float fadeDelayTime = 2, fadeTime = 2;
  bool fadeOnStart = false;    // and when it is taken out of a socket
  bool fadeOnClick = false;    // with fadeOnStart: when it is let go, too
  bool stopOnClick = false;    // unless a press makes it fade
  bool disableOnFade = false;  // its body is out of the world while it grows pale
  std::vector<mySockets> inSocketFade;

  void StartFade();  // unless one runs
  void StopFade();   // it stays as pale as it is
  bool IsFading() const { return fade.IsRunning(); }

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;
  void OnRemovedFromSocket(TYDraggableObject& sender, TYSocket& socket) override;

 private:
  void OnStarted();
  void OnDisabled();
  Routine Fade(float delay, float duration, bool disableColliders);
  void SwitchOff(bool disableColliders);
  void TotallyFade();
  void HandleDestroy();
  void Restore();
  void OnBeforeSave() { Restore(); }  // the fade goes on afterwards
  void SwitchOn();

  Ref<TYSprites> sprites;
  RoutineHandle fade;
  bool hasSocket = false;  // one of the listed ones has taken it, once
  // What the fade has done to the toy.
  bool isPale = false, hasStoppedBody = false;
  std::vector<Ref<Collider>> disabledColliders;
};

}
