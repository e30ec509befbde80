#pragma once
#include <map>

#include "core/interactive.h"
#include "core/pool/constant_spawner.h"
#include "locations/bakery/pale_pictures.h"

namespace Tillory::Custom::Bakery {

class TYCCakeBuilderUpdated;

// Its socket offers one decoration at a time out of its pool. What is put back there is the next to be offered.
class TYCCakesDecoratorSocket : public TYConstantSpawner {
 protected:
  void OnCreated() override;

 private:
  bool IsOther(TYDraggableObject& toy, Vector2 position);
  void PutAway(Sender sender, TYDraggableObject& toy);
};

}

namespace Tillory::Custom {

// The base of decorations that show where they would go while they are held.
class DecorationGhost : public TYInteractive {
 protected:
  DecorationGhost() = default;
  virtual std::vector<Ref<TYSocket>> Places() = 0;
  void OnPointerHold(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender, Vector2) override { ghosts.Clear(); }

 private:
  void OnDisabled() { ghosts.Clear(); }

  PalePictures ghosts;
};

// For the cake stands: the one place on each that it would get.
class TYCBakeryCakeDecorationGhostEffect : public DecorationGhost {
 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  std::vector<Ref<TYSocket>> Places() override;

 private:
  std::vector<Ref<Bakery::TYCCakeBuilderUpdated>> stands;
};

// For the decorating table: all free places of these names, or for one name alone that of the cake on top.
class TYCBakeryDecorationGhostingEffectv2 : public DecorationGhost {
 public:
  std::vector<std::string> socketNames;

 protected:
  std::vector<Ref<TYSocket>> Places() override;

 private:
  Ref<TYSocket> cakeSocket;
};

}

namespace Tillory::Custom::Bakery {

// While one of these things is held, pale ones show where it can go.
class TYCSocketItemPreviewer : public TYBehaviour {
 public:
  struct SocketItemPreview {
    Ref<SceneObject> socketItem;
    std::vector<Ref<TYSocket>> sockets;
  };
  std::vector<SocketItemPreview> previewItems;

 private:
  void OnStarted();
  void OnDisabled();
  void GeneratePreviews(Sender sender, Vector2 position);
  void ClearPreviews(Sender sender, Vector2 position);

  std::map<std::string, PalePictures> previews;  // of each item
};

}
