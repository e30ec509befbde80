/*
 * Builds a flat town out of meshes made in code. OnCreated measures the map from the settings,
 * lays unseen blocks with colliders, prepares the path finder's grid and then makes the visible
 * roads as one merged mesh. New meshes and material copies are recorded as they are made, so that
 * they can be released when the component goes. GenerateIntersections and Combine use the measured
 * sizes, so they must run after OnCreated.
 */
#include "map/roads/generate_map.h"

#include "core/rooms/look_at_camera.h"
#include "engine/effects/mesh_merging.h"
#include "engine/effects/mesh_renderer.h"
#include "engine/ground/ground.h"
#include "engine/physics/layers.h"

namespace Tillory {

void GenerateMap::OnCreated() {
  // There is one road more than there are blocks, to have one on both outer sides: 10 + (100 + 10)
  // * 3 = 340 with the defaults.
  mapHeight = roadWidth + (islandHeight + roadWidth) * rows;
  mapWidth = roadWidth + (islandWidth + roadWidth) * columns;
  auto unseen = [&](std::string_view name, Ref<Mesh> mesh) -> SceneObject& {
    SceneObject& made = GenerateObject(name, mesh, sideWalkMat);
    made.GetComponent<MeshRenderer>()->SetEnabled(false);
    return made;
  };
  unseen("mapsideWalk", GenerateMesh(mapWidth + sidewalkWidth, mapHeight + sidewalkWidth, 0));

  Ref<Mesh> blockMesh = GenerateMesh(islandWidth + 0.1f, islandHeight + 0.1f, 0.1f);
  for (int row = 0; row < rows; ++row) {
    for (int column = 0; column < columns; ++column) {
      // Blocks are laid from the high end of both axes down. With the defaults the columns stand
      // at x = 110, 0 and -110.
      Vector3 place{mapWidth / 2 - islandWidth / 2 - roadWidth - (islandWidth + roadWidth) * column, 0,
                    mapHeight / 2 - islandHeight / 2 - roadWidth - (islandHeight + roadWidth) * row};
      SceneObject& block = unseen("sidewalk", blockMesh);
      block.SetLayer(Layers::Find("L_FLOOR"));
      block.transform.SetLocalPosition(place);
      auto& box = block.AddComponent<GroundBox>();
      // The mesh is flat, so the added 2 is what gives the box its height.
      box.size = blockMesh->Bounds().size + Vector3{0, 2, 0};
      box.center = {0, 0, -0.7f};
      GenerateObject("islandbase", nullptr, islandMat).transform.SetLocalPosition(place);
      if (!houseSprites.empty()) houseSprites.erase(houseSprites.begin());
    }
  }
  auto& houses = SceneObject::Create("houses", &transform).AddComponent<LookAtCamera>();
  houses.hasChildren = true;
  houses.directionInfluence = 0.6f;

  GeneratePathfinderGrid();
  GenerateRoadMesh(3, {10, 5}, 5, 4);
}

void GenerateMap::OnDestroyed() {
  for (auto& mesh : madeMeshes) {
    // CombineMeshes has released some of these already while they stayed in the list, so those
    // that are gone are passed over.
    if (mesh) Mesh::Release(mesh);
  }
  for (auto& material : madeMaterials) Material::Release(material);
}

void GenerateMap::GeneratePathfinderGrid() {
  pathfinding = GetComponent<vMapPathfinding>();
  auto grid = GetComponent<vMapGrid>();  // the path finder may not have been created yet
  if (!Needs(pathfinding, "pathfinding") || !Needs(grid, "grid")) return;
  int road = static_cast<int>(roadWidth);
  // Sizes are cut to whole numbers before they are multiplied: the defaults give 3 * (10 + 100) +
  // 3 = 333 both ways.
  grid->CreateGrid(columns * (road + static_cast<int>(islandWidth)) + 3,
                   rows * (road + static_cast<int>(islandHeight)) + 3, {-mapWidth / 2, 0.1f, -mapHeight / 2 - 0.5f}, 12,
                   7);
}

void GenerateMap::GenerateRoadMesh(float roadSize, Vector2 islandSize, int islandsX, int islandsY) {
  constexpr Rect straight{0, 0, 0.5f, 0.5f}, crosswalk{0.5f, 0, 0.5f, 0.5f}, crossing{0, 0.5f, 0.5f, 0.5f},
      corner{0.5f, 0.5f, 0.5f, 0.5f}, island{0, 0.5f, 1, 0};
  // For a road of 3 and islands of 10 by 5, laid 5 by 4, side is 3.5, wide 50 + 18 = 68 and deep
  // 20 + 15 = 35.
  const float road = roadSize, half = road / 2, side = (islandSize.x - road) / 2;
  const float wide = islandSize.x * islandsX + (islandsX + 1) * road,
              deep = islandSize.y * islandsY + (islandsY + 1) * road;
  SceneObject& map = SceneObject::Create("NEW MAP");
  // Pieces are laid with the map's corner as origin. The map is held back by half its size while
  // they are merged, which centres the mesh, and is put back to the origin afterwards.
  map.transform.SetPosition({-wide / 2, 0, -deep / 2});
  auto lay = [&](std::string_view name, int segments, Vector2 size, Rect tile, Vector2 place, float turn = 0) {
    // The very rim of a picture blends with the nothing around it, and would show as a seam.
    const Vector2 rim = (tile.Max() - tile.Min()) * 0.015f;
    Transform& piece =
        GenerateRoadSegment(name, segments, size.x, size.y, tile.Min() + rim, tile.Max() - rim).transform;
    // The parent comes first, since the local place and turn count from it.
    piece.SetParent(&map.transform);
    piece.SetLocalPosition({place.x, 0, place.y});
    piece.SetLocalEulerAngles({0, turn, 0});
  };

  for (int i = 0; i < 4; ++i) {
    // The corners go round from the low end of both axes, a quarter turn further each time. For 68
    // by 35 they are (1.5, 1.5), (1.5, 33.5), (66.5, 33.5) and (66.5, 1.5).
    lay("Road Corner", 1, {road, road}, corner, {i < 2 ? half : wide - half, i % 3 ? deep - half : half}, 90.f * i);
  }
  const float across = wide - 2 * road, along = deep - 2 * road;
  // Strips are made along x, so the sides are turned to run along z. A segment is about 2 long: 29
  // / 2 is cut to 14 segments of some 2.07, which leaves no gap.
  lay("Road Left", static_cast<int>(along / 2), {along, road}, straight, {half, deep / 2}, 90);
  lay("Road Right", static_cast<int>(along / 2), {along, road}, straight, {wide - half, deep / 2}, 90);
  lay("Road Top", static_cast<int>(across / 2), {across, road}, straight, {wide / 2, deep - half});

  for (int row = 0; row < islandsY; ++row) {
    const float z = road * (row + 1) + islandSize.y * (row + 0.5f), below = z - islandHeight / 2 - half;
    for (int column = 0; column < islandsX; ++column) {
      // Island centres are an island and a road apart: 8, 21, 34 and so on for 10 and 3.
      const float x = road * (column + 1) + islandSize.x * (column + 0.5f);
      const bool isLast = column == islandsX - 1;
      lay("Island", 1, islandSize, island, {x, z});
      if (column > 0) lay("Road Mid Vertical", 3, {islandSize.y, road}, straight, {x - half - islandSize.x / 2, z}, 90);
      // The lowest road has no crossings: it runs from crosswalk to crosswalk.
      if (row == 0 && column > 0) {
        // Reaches from the previous column's crosswalk to this one's: 3.5 + 3 + 3.5 = 10 long,
        // with its middle 6.5 before x.
        lay("Road Mid Horizontal C", 5, {2 * side + road, road}, straight, {x - road - side, below});
      } else {
        lay("Road Mid Horizontal A", 2, {side, road}, straight, {x - half - side / 2, below});
      }
      lay("Crosswalk", 1, {road, road}, crosswalk, {x, below});
      // In the lowest row the next column's long strip covers the way on from this crosswalk, so
      // only the last column lays its own right half.
      if (row == 0 && !isLast) continue;
      if (!isLast) lay("Crossing", 1, {road, road}, crossing, {x + islandSize.x / 2 + half, below});
      lay("Road Mid Horizontal B", 2, {side, road}, straight, {x + half + side / 2, below});
    }
  }
  CombineMeshes(map);
  map.transform.SetPosition({});
  auto& renderer = map.AddComponent<MeshRenderer>();
  renderer.SetSharedMaterial(mat);
  renderer.OwnMaterial().SetMainTexture(tex);
  object.AddComponent<GroundBox>().size = {wide + 2 * islandWidth, 0.2f, deep + 2 * islandWidth};
}

// Makes a strip along x, centred on its own origin, of equal quads that each show the whole tile.
// Here u and v are the tile's lowest and highest corners, not axes. A width of 10 in 5 segments
// puts the quads at -4, -2, 0, 2 and 4.
SceneObject& GenerateMap::GenerateRoadSegment(std::string_view name, int segments, float width, float height, Vector2 u,
                                              Vector2 v) {
  SceneObject& strip = SceneObject::Create(name);
  for (int i = 0; i < segments; ++i) {
    const float step = width / segments;
    SceneObject& quad = SceneObject::Create(name, &strip.transform);
    quad.AddComponent<MeshFilter>().mesh = GenerateQuad(step, height, u, v);
    quad.transform.SetLocalPosition({step * (i + 0.5f) - width / 2, 0, 0});
  }
  CombineMeshes(strip);
  return strip;
}

// Melts the meshes below an object into one and does away with the sources, so nothing else may
// use those. The object must not have a MeshFilter of its own yet: the search covers it too, and
// it would be destroyed with the pieces.
void GenerateMap::CombineMeshes(SceneObject& go) {
  std::vector<MeshPiece> pieces;
  for (auto& holder : go.GetComponentsBelow<MeshFilter>()) pieces.push_back({holder->mesh, holder->transform});
  Ref<Mesh> merged = NewMesh();
  MergeMeshes(*merged, pieces);
  for (auto& piece : pieces) {
    Mesh::Release(piece.mesh);
    // They must be gone at once: GenerateRoadMesh merges the finished strips again, and would
    // still find quads whose meshes are released.
    DestroyNow(&piece.place->object);
  }
  go.AddComponent<MeshFilter>().mesh = merged;
}

// Gives each object its own copy of the material, so a caller can change its texture without
// touching the others. The copy keeps the name, by which Combine later brings such copies
// together. Without a material it is a new one, and without a mesh the object only marks a place.
SceneObject& GenerateMap::GenerateObject(std::string_view name, Ref<Mesh> mesh, Ref<Material> material) {
  Ref<Material> copy = madeMaterials.emplace_back(Material::Create());
  if (material) {
    copy->name = material->name;
    copy->shader = material->shader;
    static_cast<MaterialValues&>(*copy) = *material;
  }
  copy->SetMainColor({});
  SceneObject& made = SceneObject::Create(name, &transform);
  made.AddComponent<MeshFilter>().mesh = mesh;
  made.AddComponent<MeshRenderer>().SetSharedMaterial(copy);
  return made;
}

// Makes a flat sheet of 3 by 3 corners around its origin, the picture spread once over it. The
// level counts in twentieths: 1 lies at a height of 0.05.
Ref<Mesh> GenerateMap::GenerateMesh(float width, float length, float level) {
  Ref<Mesh> mesh = NewMesh();
  for (float along : {0.f, 0.5f, 1.f}) {
    for (float across : {0.f, 0.5f, 1.f}) {
      mesh->vertices.push_back({(across - 0.5f) * width, level * 0.05f, (along - 0.5f) * length});
      mesh->uv.push_back({across, along});
    }
  }
  // These are the first corners of the four cells; 2 and 5 end their rows and start none. In a row
  // of three, v + 1 is the next across and v + 3 the next along, so cell 0 gives 3, 1, 0 and 3, 4,
  // 1.
  for (int32_t v : {0, 1, 3, 4}) mesh->triangles.insert(mesh->triangles.end(), {v + 3, v + 1, v, v + 3, v + 4, v + 1});
  return mesh;
}

Ref<Mesh> GenerateMap::GenerateQuad(float w, float h, Vector2 u, Vector2 v) {
  Ref<Mesh> mesh = NewMesh();
  mesh->vertices = {{w / 2, 0, h / 2}, {w / 2, 0, -h / 2}, {-w / 2, 0, h / 2}, {-w / 2, 0, -h / 2}};
  // The order follows the vertices: the corner at high x and high z gets v, the one at low x and
  // low z gets u.
  mesh->uv = {v, {v.x, u.y}, {u.x, v.y}, u};
  mesh->triangles = {0, 1, 2, 2, 1, 3};
  return mesh;
}

void GenerateMap::GenerateIntersections(int rowCount, int columnCount) {
  Transform& all = SceneObject::Create("Intersections").transform;
  for (int row = 0; row <= rowCount; ++row) {
    for (int column = 0; column <= columnCount; ++column) {
      auto lay = [&](std::string_view kind, Vector3 place, Ref<Texture> texture) -> SceneObject& {
        SceneObject& piece =
            GenerateObject(Text(kind, " ", column, " : ", row), GenerateMesh(roadWidth, roadWidth, 1), roadLineMat);
        piece.transform.SetParent(&all);
        piece.transform.SetLocalPosition(place);
        // GenerateObject made this material for the piece alone, so roadLineMat and the other
        // pieces keep their texture.
        piece.GetComponent<MeshRenderer>()->SharedMaterial()->SetMainTexture(texture);
        return piece;
      };
      // Road lines lie half a road inside the map's edge and a block and a road apart: 165, 55,
      // -55 and -165 with the defaults.
      const float x = mapWidth / 2 - (islandWidth + roadWidth) * column - roadWidth / 2;
      const float z = mapHeight / 2 - (islandHeight + roadWidth) * row - roadWidth / 2;
      // Half a step back is the middle of the block between this road line and the one before; the
      // first row and column get none.
      if (row > 0 && column > 0) lay("Crosswalk", {x + (islandWidth + roadWidth) / 2, 0.16f, z}, roadTexCross);
      const bool isAtSide = column == 0 || column == columnCount, isAtEnd = row == 0 || row == rowCount;
      // Places on just one edge are left out. What remains is on both, a corner, or on neither, an
      // inner crossing, so isAtSide alone tells them apart below. Of the 16 places around 3 by 3
      // blocks, 4 are corners and 4 crossings.
      if (isAtSide != isAtEnd) continue;
      SceneObject& piece = lay("Intersection", {x, 0.2f, z}, isAtSide ? roadTexCorner : roadTexIntersect);
      piece.SetLayer(Layers::Find("L_FLOOR"));
      float turn = column == 0 ? (row == 0 ? 180 : -90) : (row == 0 ? 90 : 0);
      if (isAtSide) piece.transform.SetLocalEulerAngles({0, turn, 0});
    }
  }
}

void GenerateMap::Combine(Ref<SceneObject> obj) {
  if (!Needs(obj, "the object to combine")) return;
  // Comes before anything is taken away, since it reads the meshes of the children.
  CombineByMaterial(*obj, false);
  const int floor = Layers::Find("L_FLOOR");
  for (auto& below : obj->GetComponentsBelow<Transform>()) {
    // The list was made beforehand: destroying a parent takes its children along, and their
    // entries are then empty. The object itself is in the list too, and has to stay.
    if (!below || below == obj->transform || below->object.tag == "house") continue;
    if (below->object.Layer() == floor) {
      // The merged mesh shows this block now, so only what draws it goes and its collider stays.
      Destroy(below->GetComponent<MeshFilter>());
      Destroy(below->GetComponent<MeshRenderer>());
    } else {
      DestroyNow(&below->object);
    }
  }

  SceneObject& walls = SceneObject::Create("bounds", &obj->transform);
  walls.SetLayer(floor);
  auto wall = [&](Vector3 center, Vector3 size) {
    auto& box = walls.AddComponent<GroundBox>();
    box.center = center;
    box.size = size;
  };
  const float wide = mapWidth + sidewalkWidth, deep = mapHeight + sidewalkWidth;
  // A wall is 10 thick, so its middle stands 4.6 outside for its inner face to be 0.4 inside the
  // edge. With the defaults the edge is at 171, the middle at 175.6 and the face at 170.6.
  for (float side : {1.f, -1.f}) wall({0, 0, side * (deep / 2 + 4.6f)}, {wide, 10, 10});
  for (float side : {1.f, -1.f}) wall({side * (wide / 2 + 4.68f), 0, 0}, {10, 10, deep});
}

void GenerateMap::Combine2() { CombineByMaterial(object, true); }

// Sorts the parts of the meshes by material and merges them group by group. The sources are
// neither changed nor released here; Combine clears the children away itself.
void GenerateMap::CombineByMaterial(SceneObject& obj, bool isOwn) {
  auto holders = obj.GetComponentsBelow<MeshFilter>();
  if (isOwn) std::ranges::reverse(holders);
  std::vector<Ref<Material>> materials;
  std::vector<std::vector<MeshPiece>> pieces;  // for each of them
  for (auto& holder : holders) {
    auto renderer = holder->GetComponent<MeshRenderer>();
    if (!renderer) {
      LogError(holder->object, ": its mesh holder has no corresponding mesh renderer");
      continue;
    }
    if (!holder->mesh) continue;
    // A mesh without a list of parts counts as one part, and needs one material.
    const int32_t partCount = std::max(static_cast<int32_t>(holder->mesh->parts.size()), 1);
    if (std::ssize(renderer->sharedMaterials) != partCount) {
      LogError(holder->object, ": the counts of materials and sub-meshes do not match. Is it the right renderer?");
      continue;
    }
    for (int32_t part = 0; part < partCount; ++part) {
      const Ref<Material>& material = renderer->sharedMaterials[part];
      auto isSame = [&](auto& known) {
        // Combine takes materials of one name as the same, which joins the copies from
        // GenerateObject; Combine2 wants the very same one. Both must be there before their names
        // are compared.
        return known == material || (!isOwn && known && material && known->name == material->name);
      };
      const size_t index = std::ranges::find_if(materials, isSame) - materials.begin();
      // An index at the end means a new material. Both lists grow together, so one index serves
      // both.
      if (index == materials.size()) {
        materials.push_back(material);
        pieces.emplace_back();
      }
      pieces[index].push_back({holder->mesh, holder->transform, part});
    }
  }
  Ref<Mesh> merged = NewMesh();
  // Groups are merged in the order of the materials, so that part and material agree by index on
  // the renderer.
  for (auto& ofOneMaterial : pieces) MergeMeshes(*merged, ofOneMaterial);
  // Added only after the search above, so a new, empty holder isn't taken for a source.
  if (!obj.GetComponent<MeshFilter>()) obj.AddComponent<MeshFilter>();
  if (!obj.GetComponent<MeshRenderer>()) obj.AddComponent<MeshRenderer>();
  obj.GetComponent<MeshFilter>()->mesh = merged;
  obj.GetComponent<MeshRenderer>()->sharedMaterials = materials;
}

}
