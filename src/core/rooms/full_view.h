#pragma once
#include <optional>

#include "core/rooms/room.h"

namespace Tillory {
class Canvas;
}

namespace Tillory::Core {

class TYFullViewEnd;
class TYUserInterface;

// Takes the whole view for a game, a show or a film, and gives it back. A private member of the prop:
//
//   FullView view{*this, &TYCPipeGame::Leave};
//   view.Begin({.camera = camPos, .canvas = gameUI});
//
// Meanwhile the game's interface and its drawer are away, and no finger slides the camera. However it ends, the prop is
// told, when all of it is as before: camera, interface, game time and the room's music. It ends with End(), the back
// key, a change of room, a save, and when its object is switched off or destroyed. One view at a time: the next one
// ends it, too.
class FullView {
 public:
  struct Look {
    std::optional<Vector3> camera;  // or else it stays where it is
    Ref<Canvas> canvas;             // the prop's own, which is left as it is
    bool keepsHeld = false;         // or else all fingers let go first
  };

  // The method takes whether something else than End() has ended the view, or nothing.
  template <class T, class Method>
  FullView(T& owner, Method ended) : owner(owner), ended(owner, ended) {}
  FullView(const FullView&) = delete;
  ~FullView();

  void Begin(const Look& look);  // on an object that is on; while it shows already, it only moves the camera
  void End() { End(false); }
  bool IsOn() const { return current == this; }

  void MoveCamera(const Vector3& place);
  void SetMusicVolume(float share);            // of the room's music: 0 is silence
  void PlayMusic(const Ref<AudioClip>& tune);  // in place of the room's

  static bool IsAnyOn() { return current; }
  // Ends the one that is on. False when there is none.
  static bool Interrupt();

 private:
  friend class TYFullViewEnd;
  // What it gives back.
  struct Before {
    Vector3 camera;
    bool isSliderOff = false;
    float timeScale = 1;
    Ref<TYRoom> room;
    TYRoom::BackgroundAudioInterpolation music;
    std::vector<Ref<TYUserInterface>> hidden;
  };

  void End(bool isInterrupted);
  void GiveBack();
  void UpdateMusic();  // of the room that it lies in

  static inline FullView* current = nullptr;
  Component& owner;
  Handler<void, bool> ended;
  Before before;
  Ref<TYFullViewEnd> end;
};

// What a FullView leaves on its prop's object, to hear of its end.
class [[not_saved]] TYFullViewEnd : public Behaviour {
 private:
  friend class FullView;
  void OnDisabled();
};

}
