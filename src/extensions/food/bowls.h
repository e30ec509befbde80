#pragma once
#include "core/sockets/socket_tag.h"
#include "extensions/food/eating.h"
#include "extensions/food/liquid_item.h"

namespace Tillory::Extensions {

// Holds a liquid and loose pieces, such as milk and cereal: it is spooned and drunk.
class TYEBowl : public TYELiquidItem {
 public:
  Ref<TYSocket> bowlSocket;  // only stored
  bool showRadius = true;    // only stored
  // The ellipse in which pieces lie, within the container.
  float xradius = 1, yradius = 1;
  float offsetx = 0, offsety = 0;
  int32_t capacity = 35;
  std::vector<CulteryType> canTakeWith;
  std::vector<Ref<SpriteRenderer>> sprites;  // the pieces
  [[needed]] Ref<SceneObject> spriteContainer;
  Ref<AudioClip> spriteContainerSound;  // only stored

  int Count() const { return static_cast<int>(sprites.size()); }
  float FoodLevel() const { return capacity > 0 ? static_cast<float>(Count()) / static_cast<float>(capacity) : 0; }
  bool CheckType(CulteryType type) const { return std::ranges::count(canTakeWith, type) > 0; }

  // These do nothing when it is full.
  void AddItem(const Ref<Sprite>& sprite);
  void AddItem(const Material& material);  // its texture
  void AddItemAndMat(const Ref<Sprite>& sprite);
  // Takes that share of what it can hold. The piece that it returns lasts until the end of the frame.
  Ref<SpriteRenderer> GetItem(float amount);
  void RemoveRandom() { TakePiece(); }
  void RemoveAll();  // the liquid stays

  using TYELiquidItem::Fill;
  bool Fill(float speed, Color incoming) override { return controller && TYELiquidItem::Fill(speed, incoming); }
  void Drink() override;

 protected:
  void OnOverHoverHold(TYDraggableObject& sender, TYHovering& hovering) override;

 private:
  void OnStarted();
  void HandleLeavingPlay();
  Ref<SpriteRenderer> TakePiece();
};

// A bowl whose content shrinks while it is held to a mouth.
class TYEBowlFromCave : public TYInteractive {
 public:
  TYHoverTag mouth, petMouth;
  [[needed]] Ref<Transform> growThis;
  bool alreadyCalled = false;  // it is being drunk
  bool isOver = false;
  Ref<AudioClip> drinkingSound;

 protected:
  void OnOverHoverHold(TYDraggableObject& sender, TYHovering& hovering) override;
  void OnOverHoverExit(TYDraggableObject&, TYHovering&) override { StopDrinking(); }
  void OnPointerUp(Sender, Vector2) override { StopDrinking(); }

 private:
  Routine Drink();
  void StopDrinking();

  OwnSound ac{*this, drinkingSound};
};

}
