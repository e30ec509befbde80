#pragma once
#include "core/interactive.h"
#include "core/sockets/socket_tag.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Extensions {

enum class Tools : int32_t { saw, handsaw, hammer, axe, screwDriver, planer };

// A tool. Held over the socket of a log that it can work, it snaps to it, waits a second and makes three strokes with
// its first picture.
class TYECarpentry : public TYInteractive {
 public:
  Tools tool = Tools::saw;
  TYSocketTag socket;    // the bench's tag, and its place and angle there
  std::string animName;  // only stored
  Ref<AudioClip> carpentrySound;

 protected:
  void OnPointerHold(Sender sender, Vector2 position) override;
  void OnOverSocketHold(TYDraggableObject& sender, TYSocket& bench) override;
  void OnOverSocketExit(TYDraggableObject& sender, TYSocket& bench) override;
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  Routine Work(Ref<TYSocket> bench);
  void Pose(float share);  // of a stroke
  void ResetTool();

  bool alreadyCalled = false;  // it works once each time that it comes to the bench
  Ref<SpriteRenderer> sprite;
  Vector3 defaultPosition, defaultRotation;
};

// Becomes something once both tools of a pair have worked it. Thrown away, it comes back raw.
class TYECarpentryLog : public TYInteractive {
 public:
  struct Combinations {
    Tools tool1 = Tools::saw;
    bool hasBeenWorkedTool1 = false;
    Tools tool2 = Tools::saw;
    bool hasBeenWorkedTool2 = false;
    Ref<Sprite> result;
  };

  Ref<Sprite> normalSprite, inSocketSprite, treatedSprite;
  std::vector<Combinations> combinations;  // the first that is complete counts
  bool canBeWorked = true;

  bool CanBeWorked(Tools tool) const;
  void WorkingOnTheLog(Tools tool);
  void ResetLog();

 protected:
  void OnOverSocketRecieve(TYDraggableObject&, TYSocket&) override { ShowIfRaw(inSocketSprite); }
  void OnRemovedFromSocket(TYDraggableObject&, TYSocket&) override { ShowIfRaw(normalSprite); }

 private:
  void OnStarted();
  void Show(const Ref<Sprite>& look);
  void ShowIfRaw(const Ref<Sprite>& look);

  Ref<SpriteRenderer> sr;
};

}
