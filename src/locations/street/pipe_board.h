#pragma once
#include <array>

#include "core/interactive.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Core {
class TYClickableObject;
}
namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

namespace Tillory::Custom::Street {

class TYCStreetPipeGameManager;

enum class TileType { None, Straight, Curve, DoubleCurve, Cross, Start, End };

// Where a piece lies on the board: columns from the left, rows from the top.
struct IntInt {
  int32_t x = 0, y = 0;
  bool operator==(const IntInt&) const = default;
};

// The valve on the first piece: it spins when the water comes.
class TYCStreetStartTileHandle : public TYBehaviour {
 public:
  void Rotate();
};

// What grows out of the last piece when the water is there.
class TYCStreetEndTileHandler : public TYBehaviour {
 public:
  Ref<AudioClip> grown;

  void ScaleUp();
  void ScaleDown() { transform.SetLocalScale({}); }
};

// A piece of the board. A tap turns it by a quarter, until water has come. Its sides count clockwise from the upper
// one.
class TYCStreetPipeGameTile : public TYInteractive {
 public:
  Event<int32_t, int32_t, int32_t> OnFilled;  // where it lies, and by which side the water leaves it
  Event<> OnWonGame;                          // it is the last one, and has its water

  TileType tileType = TileType::None;
  int32_t rotation = 0;     // quarter turns, clockwise
  float speed = 1;          // of the water, in its own units a second
  std::vector<Flag> gates;  // which sides are open, as it lies now
  int32_t x = 0, y = 0;
  bool full = false;
  [[needed]] Ref<SpriteRenderer> topSR, botSR;
  [[needed]] Ref<SceneObject> waterObject;  // copied for each way through it: a trail, and what leads it

  // As it lies at first, dry.
  void Init();
  // Water comes in by a side of the board. The first piece has it from its valve, however it lies.
  void StartWater(int32_t gateIndex, bool isFromValve = false);

 protected:
  void OnCreated() override;
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  Routine Rotate();
  Routine Flow(int32_t entry);
  int32_t GetRotated(int32_t value, bool plus = true) const { return (value + (plus ? rotation : 4 - rotation)) % 4; }
  void Dry();

  Ref<TYCStreetPipeGameManager> gameManager;
  std::vector<Ref<SceneObject>> water;
  bool isTurning = false;
  int timesEntered = 0;
};

// Lays the board, and leads the water from piece to piece.
class TYCStreetPipeGameSpawner : public TYBehaviour {
 public:
  static constexpr int32_t columns = 9, rows = 6;

  // Two looks of a straight piece, two of a curve, the double curve and the cross.
  [[needed]] std::vector<Ref<Sprite>> tileSprites, backTileSprites;
  [[needed]] Ref<Sprite> startTileSprite, startBackTileSprite, endTileSprite, endBackTileSprite;
  std::vector<Ref<SpriteRenderer>> tileSpriteRenderers;  // only stored
  [[needed]] Ref<TYCStreetPipeGameManager> manager;
  [[needed]] std::vector<Ref<Extensions::TYEInstantiateParticleSystem>> endWaterInsts;  // leaks, one for each side
  bool finishedSpawning = false;                                                        // only stored

  void StartSpawn(float waitTime);
  void StopParticles();  // of the last leak
  // A new way from the first piece to the last one; all else is None.
  void Generate();
  TileType TypeAt(IntInt cell) const { return tileTypes[static_cast<size_t>(cell.y * columns + cell.x)]; }
  // None beside the board.
  Ref<TYCStreetPipeGameTile> TileAt(IntInt cell) const;

 private:
  void OnStarted();
  bool IsNextTileNull(IntInt cell, int32_t dir) const;
  bool LayRun(IntInt& cell, int32_t dir, int32_t length);
  bool IsFlowerFar() const;
  void SetType(IntInt cell, TileType type) { tileTypes[static_cast<size_t>(cell.y * columns + cell.x)] = type; }
  Routine SpawnTiles(float waitTime);
  void NewSetTile(IntInt cell);
  void OnTileFilled(int32_t x, int32_t y, int32_t endGateIndex);
  void OnWonGame();

  std::array<TileType, columns * rows> tileTypes{};
  std::vector<Ref<TYCStreetPipeGameTile>> tiles;  // row by row
  Ref<Extensions::TYEInstantiateParticleSystem> particle;
};

}
