#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/sound/audio_clip.h"

namespace Tillory {
class Material;
}
namespace Tillory::Core {
class TYClickableObject;
class TYConstantSpawner;
}

namespace Tillory::Custom::FireStation {

// Shows the first few of its pictures, each with its ring.
class TYCVendingObject : public TYBehaviour {
 public:
  int32_t id = 0, col = 0;  // only stored
  std::vector<Ref<SpriteRenderer>> obj, rings;
  std::vector<Vector2> startPos;

  void Setup(const Ref<Material>& material, const std::vector<Vector2>& positions);
  void SetElements(int num);
};

// A vending machine without end: a tap on a snack closes a ring around it, and it falls into the tray.
class TYCFireStationVendingmachine : public TYBehaviour {
 public:
  struct VendingObject {
    int32_t id = 0, col = 0;       // only stored
    Ref<TYClickableObject> click;  // in front of the snack, with an identifier of its own
    Ref<TYConstantSpawner> spawner;
    RSceneObject ring;
  };
  struct VendingPos {
    std::vector<Vector2> startPos;
  };

  float speed = 0;         // rings a second; 0 is one in two seconds
  Ref<Material> material;  // of the rings: it cuts off what is fainter than a share
  std::vector<VendingObject> buttons;
  std::vector<RComponent> RObj;
  std::vector<VendingPos> startPos;  // only stored
  std::vector<Ref<TYCVendingObject>> obj;
  [[needed]] Ref<TYSocket> socket;  // the tray
  Ref<AudioClip> sound;
  float delay = 0;  // only stored

  void AddMat(const Ref<SceneObject>& ring);
  void SetMat(const Ref<SceneObject>& ring, float share);

 private:
  void OnStarted();
  void OnBeforeSave();
  void HandleClick(TYClickableObject& button, Vector2 position);
  Routine YStartDrop();
  void Drop();
  void HandleRemove(Sender, TYDraggableObject& snack);

  OwnSound aud{*this, sound};
  bool isanim = false;
  Ref<TYDraggableObject> falling;
  int order = 0;  // its own, outside
  Ref<SceneObject> ring;
};

}
