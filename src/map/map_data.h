#pragma once
#include "engine/drawing/texture.h"
#include "engine/engine.h"

// A town map as plain data, for those who draw one. The game reads none of it.
namespace Tillory::GPS {

struct GPSBuildingData {
  std::string name;
  int32_t gameID = 0;
  Ref<Texture> texture;
  Vector2 position;
  int32_t waypoint = 0;  // its place among the map's
};

struct GPSWaypointData {
  struct WaypointNeighbor {
    int32_t index = 0;
  };
  Vector2 position;
  int32_t index = 0;
  std::vector<WaypointNeighbor> neighbors;
};

struct GPSMapData {
  std::vector<GPSBuildingData> buildings;
  std::vector<GPSWaypointData> waypoints;
  Ref<Texture> backgroundTexture;
};

// Writes such a map into the app's own folder, and reads it back. What fails is logged, and changes nothing.
class [[not_saved]] MapDataExporter : public Behaviour {
 public:
  Ref<Transform> houseParent;
  [[needed]] Ref<Transform> waypointParent;
  GPSMapData gpsMapData;

  void ReadWaypoints();    // the places of the children of waypointParent
  void ExportWaypoints();  // as "waypoints.txt": 1.5,2/1|3,4/0
  void Save();             // as "GPSJson/mapData.json"
  void Load();

  static std::string ReturnPosition(float x, float y);
  static std::string ReturnWaypoints(const GPSWaypointData& waypoint);
};

}
