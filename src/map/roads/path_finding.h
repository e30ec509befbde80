#pragma once
#include "engine/engine.h"

namespace Tillory {

// One square of the road map.
struct [[not_saved]] vMapNode {
  bool walkable = false;
  Vector3 worldPosition;
  int32_t gridX = 0, gridY = 0;
  int32_t penalty = 0;  // for entering it; the lanes have none
  // Left by the last search that came here.
  int32_t gCost = 0, hCost = 0;
  vMapNode* parent = nullptr;

  int32_t fCost() const { return gCost + hCost; }
};

// Knows where the road map has roads and lanes, and holds the way that the car is to take.
class [[not_saved]] vMapGrid : public Behaviour {
 public:
  float nodeRadius = 0;
  Vector2 gridWorldSize;
  Vector3 origin;        // its lower left corner
  bool newPath = false;  // the car hasn't taken the path yet
  Vector3 target;        // of the last search

  // A road every skipX + 1 columns and every skipY + 1 rows, and one around it all.
  void CreateGrid(int width, int height, Vector3 corner, int skipX, int skipY);
  std::vector<vMapNode*> GetNeighbours(const vMapNode& node);
  // The nearest one, for a grid around the world's origin; none before it is built.
  vMapNode* NodeFromWorldPoint(const Vector3& worldPosition);
  vMapNode* GetNode(int x, int y);                             // none outside
  const std::vector<vMapNode*>& Path() const { return path; }  // from the first step to the goal
  void SetCurrentPath(std::vector<vMapNode*> nodes);

 private:
  friend class vMapPathfinding;
  std::vector<vMapNode> grid;  // row by row
  std::vector<vMapNode*> path;
  int gridSizeX = 0, gridSizeY = 0;
};

// Finds the road from the car to its marker, on the grid beside it.
class [[not_saved]] vMapPathfinding : public Behaviour {
 public:
  [[needed]] Ref<SceneObject> seeker, target;
  Ref<vMapGrid> grid;

  // Where no road leads, the grid keeps the path that it has.
  void FindPath();

 private:
  void OnCreated() { grid = GetComponent<vMapGrid>(); }
  void Search(vMapNode& start, vMapNode& goal);
  void RetracePath(vMapNode& startNode, vMapNode& endNode);
  static int32_t GetDistance(const vMapNode& a, const vMapNode& b);
};

}
