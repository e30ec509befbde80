#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/sound/audio_clip.h"
#include "extensions/behaviours/motion/sliding_print.h"

namespace Tillory::Core {
class TYClickableObject;
}

namespace Tillory::Custom::Cinema {

// Its arrows choose what the cinema's screen shows, and a press on the machine itself prints a ticket.
class TYCCinemaTicketMachine : public TYInteractive {
 public:
  struct VideoData {
    std::string Name;  // of the film
    std::string Url;   // only stored
    Ref<Sprite> Thumbnail;
  };

  [[needed]] Ref<SpriteRenderer> screen;  // its own small one
  [[needed]] Ref<TYClickableObject> leftButton, rightButton;
  int32_t currentScreen = 0;                      // of the films
  [[needed]] Ref<TYClickableObject> spawnTicket;  // beside the tickets' spawner
  [[needed]] Ref<Transform> ticketPlace;
  Ref<AudioClip> spawnSound;
  Ref<Transform> spawnPlace;  // only stored: the next ticket pushes out what lies in its place
  RComponent videoPlayer;     // the cinema's screen
  [[needed]] std::vector<VideoData> Videos;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void HandleLeftMouseDown() { Choose(currentScreen - 1); }
  void HandleRightMouseDown() { Choose(currentScreen + 1); }
  void Choose(int index);
  void OnBeforeSave() { print.Finish(); }

  Extensions::SlidingPrint print;
};

}
