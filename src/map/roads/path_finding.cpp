/*
 * Lays out a grid of road squares and finds the cheapest-looking way across it, preferring the
 * lanes. FindPath turns the places of seeker and target into nodes, Search spreads out from the
 * start, and RetracePath follows the parent pointers back and hands the result to the grid, where
 * newPath announces it. The path holds pointers into the grid's own node storage, so it lasts only
 * until CreateGrid runs again.
 */
#include "map/roads/path_finding.h"

namespace Tillory {

void vMapGrid::CreateGrid(int width, int height, Vector3 corner, int skipX, int skipY) {
  constexpr int32_t offLane = 1000;
  gridSizeX = std::max(width, 0);
  gridSizeY = std::max(height, 0);
  origin = corner;
  const float nodeDiameter = 2 * nodeRadius;
  gridWorldSize = {nodeDiameter * gridSizeX - 1, nodeDiameter * gridSizeY - 1};
  // The path points into the nodes and has to go with them. A car on its way then finds its index
  // past the end and stops.
  path.clear();
  grid.clear();
  for (int y = 0; y < gridSizeY; ++y) {
    for (int x = 0; x < gridSizeX; ++x) {
      bool isEdge = x == 0 || x == gridSizeX - 1 || y < 2;
      // With skipX 4 the pattern repeats every 5 columns: columns 5, 6 and 7 are road with the
      // lane in 6, while 8 and 9 are blocked. In rows, the lane is the top one of three. Raising a
      // negative skip to 0 keeps the divisor at 1 or more.
      int column = (x - 1) % (std::max(skipX, 0) + 1), row = (y - 2) % (std::max(skipY, 0) + 1);
      grid.push_back(
          {.walkable = isEdge || column < 2 || column == skipX || row == 0 || row > skipY - 2,
           .worldPosition = origin + Vector3{nodeDiameter * x + nodeRadius, 0, nodeDiameter * y + nodeRadius},
           .gridX = x,
           .gridY = y,
           .penalty = isEdge || (column != 0 && row != 0) ? offLane : 0});
    }
  }
}

std::vector<vMapNode*> vMapGrid::GetNeighbours(const vMapNode& node) {
  std::vector<vMapNode*> neighbours;
  neighbours.reserve(8);
  for (int dx : {-1, 0, 1}) {
    for (int dy : {-1, 0, 1}) {
      vMapNode* other = GetNode(node.gridX + dx, node.gridY + dy);
      if (other && (dx || dy)) neighbours.push_back(other);
    }
  }
  return neighbours;
}

vMapNode* vMapGrid::NodeFromWorldPoint(const Vector3& worldPosition) {
  auto nearest = [](float place, float size, int count) {
    // Places outside are clamped to the border. With 11 columns and a size of 10, place 2 gives a
    // share of 0.7 and so column 7. A size of 0 can give NaN, which mustn't be cast to an int.
    float share = (place + size / 2) / size;
    return std::isnan(share) ? 0 : static_cast<int>(std::nearbyint((count - 1) * Clamp01(share)));
  };
  return GetNode(nearest(worldPosition.x, gridWorldSize.x, gridSizeX),
                 nearest(worldPosition.z + 1, gridWorldSize.y, gridSizeY));
}

vMapNode* vMapGrid::GetNode(int x, int y) {
  return x < 0 || y < 0 || x >= gridSizeX || y >= gridSizeY ? nullptr : &grid[y * gridSizeX + x];
}

void vMapGrid::SetCurrentPath(std::vector<vMapNode*> nodes) {
  newPath = true;
  path = std::move(nodes);
}

void vMapPathfinding::FindPath() {
  if (!Needs(grid, "grid")) return;
  // Stored even when no search follows, and the camera may look at it.
  grid->target = target->transform.Position();
  vMapNode *start = grid->NodeFromWorldPoint(seeker->transform.Position()),
           *goal = grid->NodeFromWorldPoint(grid->target);
  // A blocked goal leaves the old path in place. If it is the start itself, the search still runs
  // and gives an empty path, which ends the drive.
  if (start && goal && (goal->walkable || goal == start)) Search(*start, *goal);
}

void vMapPathfinding::Search(vMapNode& start, vMapNode& goal) {
  enum class Visit : uint8_t { Never, Open, Closed };
  // Fresh for each search, which is why costs and parents left in the nodes do no harm: they are
  // read only after this search has written them.
  std::vector<Visit> visits(grid->grid.size());
  auto visit = [&](const vMapNode* node) -> Visit& { return visits[node - grid->grid.data()]; };
  start.gCost = 0;  // or costs would add up from search to search, and overflow
  std::vector<vMapNode*> open{&start};
  while (!open.empty()) {
    // A cheaper one is preferred only if it is also nearer to the goal.
    auto best = open.begin();
    for (auto other = best + 1; other != open.end(); ++other) {
      if ((*other)->fCost() <= (*best)->fCost() && (*other)->hCost < (*best)->hCost) best = other;
    }
    vMapNode* current = *best;
    open.erase(best);
    visit(current) = Visit::Closed;
    if (current == &goal) return RetracePath(start, goal);

    for (vMapNode* next : grid->GetNeighbours(*current)) {
      if (!next->walkable || visit(next) == Visit::Closed) continue;
      // A straight step costs 10 on a lane and 1010 off it, so a detour of many lane squares is
      // still cheaper.
      int32_t cost = current->gCost + GetDistance(*current, *next) + next->penalty;
      // An open node is changed only for a cheaper way; it is already in the list and isn't added
      // twice.
      if (visit(next) == Visit::Open && cost >= next->gCost) continue;
      next->gCost = cost;
      next->hCost = GetDistance(*next, goal);
      next->parent = current;
      if (std::exchange(visit(next), Visit::Open) == Visit::Never) open.push_back(next);
    }
  }
}

void vMapPathfinding::RetracePath(vMapNode& startNode, vMapNode& endNode) {
  std::vector<vMapNode*> nodes;
  // The start is left out, so equal start and goal give an empty path.
  for (vMapNode* node = &endNode; node != &startNode; node = node->parent) nodes.push_back(node);
  std::ranges::reverse(nodes);
  grid->SetCurrentPath(std::move(nodes));
}

int32_t vMapPathfinding::GetDistance(const vMapNode& a, const vMapNode& b) {
  int32_t dx = std::abs(a.gridX - b.gridX), dy = std::abs(a.gridY - b.gridY);
  // Diagonal steps cost 14 and straight ones 10: 5 across and 2 up make 2 diagonal and 3 straight
  // steps, 58.
  return 14 * std::min(dx, dy) + 10 * std::abs(dx - dy);
}

}
