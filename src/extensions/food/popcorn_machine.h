#pragma once
#include "extensions/food/popcorn_box.h"

namespace Tillory::Extensions {

// The base of machines that fill an empty box with popcorn, a fifth each second. Nobody can take it meanwhile, and a
// save finds it as full as it is by then.
class PopcornMachine : public TYBehaviour {
 protected:
  using PopcornColour = TYEPopcornBox::whatPopCornIsSelected;

  PopcornMachine() = default;
  virtual Ref<TYSocket> BoxSocket() const = 0;
  virtual bool& IsRunning() = 0;                // for 5 seconds
  virtual Ref<TYEPopcornBox>& FilledBox() = 0;  // none at rest
  virtual void ShowRunning(bool) {}
  virtual void OnBeforeSave();

  void ListenToSocket();  // at the start
  // With the picture of a heap. False while it runs, and without an empty box.
  bool FillBox(PopcornColour colour, const Ref<Sprite>& heap);

 private:
  void HandleReceived(Sender socket, TYDraggableObject& box);
  void HandleRemoved(Sender socket, TYDraggableObject& box);
  void Fill();
  void ReleaseBox();
  void Reset();
};

}
