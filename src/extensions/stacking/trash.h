#pragma once
#include "core/behaviour.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Extensions {

// Takes a toy out of play, and all that lies in it or on it.
void DestroyWithContents(Ref<TYDraggableObject> toy);

// The base of sockets that swallow: what comes in leaves play at the end of that frame.
class SwallowingSocket : public TYBehaviour {
 protected:
  SwallowingSocket() = default;
  void SwallowAllOf(const Ref<TYSocket>& socket);  // from now on

 private:
  void HandleReceived(TYSocket& socket, TYDraggableObject& toy);
  Routine Swallow(Ref<TYSocket> socket, Ref<TYDraggableObject> toy);
};

// Makes its socket a bin: what goes in shrinks and leaves play. With the tag "Miscs\TrashCan" it takes every toy that
// canBeDestroyed.
class TYETrash : public TYBehaviour {
 public:
  Ref<AudioClip> throwSound;  // unless the toy has a sound of its own for this socket

 private:
  void OnCreated();
  void HandleBeforeReceived(Sender sender, TYDraggableObject& toy);
  Routine ScaleDown(Ref<TYDraggableObject> toy);
  void HandleReceived(Sender sender, TYDraggableObject& toy);
  Routine DisableObject(Ref<TYDraggableObject> toy);
  bool Holds(const Ref<TYDraggableObject>& toy) const;

  Ref<TYSocket> socket;
};

}
