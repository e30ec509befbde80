#pragma once
#include <list>

#include "engine/drawing/material.h"
#include "engine/drawing/sprite.h"
#include "engine/effects/mesh.h"
#include "engine/engine.h"
#include "map/roads/path_finding.h"

namespace Tillory {

// Builds a town of blocks and roads that lies flat, over x and z. The roads that are seen are always those of 5 by 4
// blocks of 10 by 5, 3 apart; the blocks that take taps and the grid follow the settings.
class [[not_saved]] GenerateMap : public Behaviour {
 public:
  // A straight road. Others point at its ends, so it stays where it was made.
  class PathLine {
   public:
    struct Vertice {
      PathLine* parentLine = nullptr;
      Vector3 pos;
    };
    Vertice start, end;
    std::vector<Vertice*> startConnections, endConnections;  // ends of other lines

    PathLine(const Vector3& from, const Vector3& to) : start{this, from}, end{this, to} {}
    PathLine(const PathLine&) = delete;
    PathLine& operator=(const PathLine&) = delete;

    bool Equals(const PathLine& other) const;  // in either direction
    void Offset(float value);                  // longer by so much, half at each end
    // 0 on it, 1 before it, 2 beyond it.
    static int PointOnWhichSideOfLineSegment(Vector3 linePoint1, Vector3 linePoint2, Vector3 point);
    static Vector3 ProjectPointOnLine(Vector3 linePoint, Vector3 lineVec, Vector3 point);
    static Vector3 ProjectPointOnLineSegment(Vector3 linePoint1, Vector3 linePoint2, Vector3 point);
  };

  int32_t columns = 3, rows = 3;
  float islandWidth = 100, islandHeight = 100;
  float roadWidth = 10, sidewalkWidth = 2;
  float intersectionRadius = 3;
  bool renderHouses = false;  // only stored, like houseMat: the houses are those of MapBuildings
  Ref<Material> houseMat, islandMat, sideWalkMat, roadLineMat;
  std::vector<Ref<Sprite>> houseSprites;  // one is used up for each block, and none shown
  Ref<Texture> roadTexCorner, roadTexIntersect, roadTexCross;
  Ref<Material> mat;
  Ref<Texture> tex;  // four tiles: a crossing and a corner, above a straight road and a crosswalk
  Ref<vMapPathfinding> pathfinding;
  std::vector<Vector3> intersectionPoints;

  std::list<PathLine>& HorizontalLines() { return horizontalLines; }
  std::list<PathLine>& VerticalLines() { return verticalLines; }
  const std::list<PathLine>& ProcessedLines() const { return processedLines; }
  // Joins the crossings of the horizontal and vertical lines into processedLines.
  void ProcessLines();
  // Lays crosswalks, crossings and corners around so many blocks, below a new "Intersections".
  void GenerateIntersections(int rowCount, int columnCount);
  // All meshes of an object and below it become one, with a part for each name of a material. Of its children the
  // houses and the colliders of the floor stay, and walls are put around the map.
  void Combine(Ref<SceneObject> obj);
  // The same for its own object, last mesh first and a part for each material; nothing is taken away or added.
  void Combine2();

 private:
  void OnCreated();
  void OnDestroyed();
  void GeneratePathfinderGrid();
  void GenerateRoadMesh(float roadSize, Vector2 islandSize, int islandsX, int islandsY);
  SceneObject& GenerateRoadSegment(std::string_view name, int segments, float width, float height, Vector2 u,
                                   Vector2 v);
  void CombineMeshes(SceneObject& go);
  void CombineByMaterial(SceneObject& obj, bool isOwn);
  SceneObject& GenerateObject(std::string_view name, Ref<Mesh> mesh, Ref<Material> material);
  Ref<Mesh> GenerateMesh(float width, float length, float level);
  Ref<Mesh> GenerateQuad(float w, float h, Vector2 u, Vector2 v);
  Ref<Mesh> NewMesh() { return madeMeshes.emplace_back(Mesh::Create()); }

  std::list<PathLine> horizontalLines, verticalLines, processedLines;
  float mapWidth = 0, mapHeight = 0;
  // They go with it. Materials aren't their renderers' own, since a merged mesh outlives those.
  std::vector<Ref<Mesh>> madeMeshes;
  std::vector<Ref<Material>> madeMaterials;
};

}
