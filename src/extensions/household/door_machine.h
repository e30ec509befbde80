#pragma once
#include "core/interactive.h"
#include "core/sockets/socket.h"

namespace Tillory::Extensions {

// The base of ovens, microwaves and washing machines: what takes things while its door is open, and works on them
// behind a locked one. It ends as soon as they are gone, and every save finds it idle.
//
// A tap that opens the door calls End, one that shuts it or presses the button calls Begin. After a pause it goes on,
// after a restart it is idle.
class DoorMachine : public TYInteractive {
 protected:
  DoorMachine() = default;

  // ---- What each one has

  virtual Ref<TYSocket> Shelf() const = 0;
  virtual Ref<SceneObject> Door() const = 0;  // what is tapped to open it
  virtual bool IsOpen() const = 0;
  virtual bool IsLoaded() const;                   // with something to work on: anything
  virtual bool LocksDoor() const { return true; }  // and what lies behind it
  virtual OwnSound* Hum() { return nullptr; }      // one that loops

  // ---- What each one does

  static constexpr int idle = -1;
  virtual void Show(int step) = 0;  // its light, its dial, its effects: idle, or in a step of its work
  virtual Routine Work() = 0;       // takes its time: Turn(1); co_await Seconds(2); ...
  virtual void Finish() = 0;        // all is free again: cooks what is there, beeps, opens the door

  // ---- What all do

  virtual void OnStarted();  // whoever overrides it finds its parts first
  void Begin();              // unless it is at work or open, or not loaded
  void End();                // before its time, without Finish
  void Turn(int step);

 private:
  bool IsShut(TYDraggableObject&, Vector2) { return !IsOpen(); }
  void EndUnlessLoaded();
  Routine Run();
  void Lock(bool isLocked);
  void Rest();
  void OnDisabled() { End(); }
  void RestForSave();
  void GoOn();

  RoutineHandle run;
  int step = idle;  // step 0 lasts until the door locks: a quick second tap still opens it
  bool isAtWork = false;
};

}
