#pragma once
#include "core/interactive.h"
#include "core/sockets/socket_tag.h"
#include "engine/drawing/sprite.h"

namespace Tillory::Extensions {

// A pillow that is dented from its first use on. Beds plump it up again.
class TYEPillow : public TYInteractive {
 public:
  Ref<Sprite> sprite0;  // in use
  Ref<Sprite> sprite1;  // free

  void SetState(int state, bool isinBed);  // by how many lie on it
  Ref<TYDraggableObject> TYO() const { return tyo; }

 protected:
  void OnPointerDown(Sender, Vector2) override { SetState(1, false); }

 private:
  void OnStarted() { tyo = Draggable(); }

  Ref<TYDraggableObject> tyo;
};

// Keeps a counter for whoever works the safe's door.
class TYESafe : public TYInteractive {
 public:
  [[not_saved]] int32_t clicknum = 0;

 protected:
  void OnPointerUp(Sender sender, Vector2 position) override;
};

// Binoculars look different in a hand, and show big blinking eyes when somebody looks through them.
class TYEBinocular : public TYInteractive {
 public:
  TYSocketTag inGlassSocket, inHandLeftSocket, inHandRightSocket;  // only their tags count
  Ref<Transform> disableThis;                                      // shows unless somebody has them
  Ref<Transform> enableThis;  // shows at the eyes; its animator has the state "Blinking"
  Ref<Transform> lying, inhand;

 protected:
  void OnPointerDown(Sender, Vector2) override { Show(Pose::Loose); }
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;
  void OnRemovedFromSocket(TYDraggableObject&, TYSocket&) override { Show(Pose::Loose); }

 private:
  enum class Pose { Loose, InHand, AtEyes };
  void Show(Pose pose);
  void Blinking();
};

// A bird that flutters for a while after each press.
class TYEBird : public TYInteractive {
 public:
  std::string loopAnim, defaultAnim;  // states of the animator beside it

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void StopAnimation() { Play(defaultAnim); }
  void Play(const std::string& state);
};

}
