/*
 * Carries a town map between the scene, memory and files. Waypoints can be taken from the children
 * of a transform; the map is then written as one line of text or as JSON, and the JSON can be read
 * back in its place. Textures travel by name only, so reading has to find them again. The files
 * lie below the device's data folder.
 */
#include "map/map_data.h"

#include <charconv>
#include <nlohmann/json.hpp>

#include "engine/content/resources.h"
#include "engine/files.h"
#include "engine/json.h"
#include "engine/services/device.h"

namespace Tillory::GPS {

static std::string ExportFolder() {
  LogInfo(Device::DataFolder());
  return Device::DataFolder();
}

void MapDataExporter::ReadWaypoints() {
  gpsMapData.waypoints.clear();
  // Only the place is taken over: the index stays 0 and the neighbours empty, whatever the list
  // held before.
  for (Transform* child : waypointParent->Children()) gpsMapData.waypoints.push_back({child->LocalPosition()});
}

// ---- As a line of text

// With decimal points in every language: commas stand between the numbers.
std::string MapDataExporter::ReturnPosition(float x, float y) {
  auto shortest = [](float number) {
    char digits[32];
    // to_chars writes the fewest digits that read back as the same float, 1.5 as "1.5" and 2 as
    // "2". It adds no closing zero, so the string is bounded by the pointer it returns.
    return std::string(digits, std::to_chars(digits, std::end(digits), number).ptr);
  };
  return shortest(x) + "," + shortest(y);
}

std::string MapDataExporter::ReturnWaypoints(const GPSWaypointData& waypoint) {
  std::string text;
  // The comma goes before each index but the first: neighbours 1 and 4 give "1,4", and none gives
  // an empty text.
  for (auto& neighbor : waypoint.neighbors) text += Text(text.empty() ? "" : ",", neighbor.index);
  return text;
}

void MapDataExporter::ExportWaypoints() {
  std::string path = ExportFolder() + "/waypoints.txt", line;
  for (auto& waypoint : gpsMapData.waypoints) {
    LogInfo(waypoint.index);
    line += ReturnPosition(waypoint.position.x, waypoint.position.y) + "/" + ReturnWaypoints(waypoint) + "|";
  }
  // Each waypoint ends with a bar, and the last bar becomes the line's end: "1.5,2/1|3,4/0|" loses
  // its final "|" to a newline. A map without waypoints has no last character to change.
  if (!line.empty()) line.back() = '\n';
  if (!Files::Replace(path, line)) LogError("Can't write ", path);
}

// ---- As JSON

void MapDataExporter::Save() {
  auto place = [](Vector2 at) { return Json{{"x", JsonNumber(at.x)}, {"y", JsonNumber(at.y)}}; };
  // A missing texture is written as null, which Load turns back into none.
  auto picture = [](const Ref<Texture>& texture) { return texture ? Json{{"name", texture->name}} : Json(); };
  Json json{{"buildings", Json::array()}, {"waypoints", Json::array()}};
  for (auto& building : gpsMapData.buildings) {
    json["buildings"].push_back({{"name", building.name},
                                 {"gameID", building.gameID},
                                 {"texture", picture(building.texture)},
                                 {"position", place(building.position)},
                                 {"waypoint", building.waypoint}});
  }
  for (auto& waypoint : gpsMapData.waypoints) {
    Json neighbors = Json::array();
    for (auto& neighbor : waypoint.neighbors) neighbors.push_back({{"index", neighbor.index}});
    json["waypoints"].push_back(
        {{"position", place(waypoint.position)}, {"index", waypoint.index}, {"neighbors", neighbors}});
  }
  json["backgroundTexture"] = picture(gpsMapData.backgroundTexture);
  std::string folder = ExportFolder() + "/GPSJson";
  // The file is tried only once the folder is there. The replace handler puts a substitute for
  // bytes that aren't valid UTF-8, where dump would otherwise throw.
  if (!Files::MakeFolder(folder) ||
      !Files::Replace(folder + "/mapData.json", json.dump(4, ' ', false, Json::error_handler_t::replace)))
    LogError("Can't write the map into ", folder);
}

void MapDataExporter::Load() {
  std::string path = ExportFolder() + "/GPSJson/mapData.json";
  auto text = Files::Read(path, Files::largestList);
  if (!text) return;
  auto place = [](const Json& at) { return Vector2{at.value("x", 0.f), at.value("y", 0.f)}; };
  // One that is in use already comes first: it may have been made by code.
  auto picture = [&](const Json& reference) -> Ref<Texture> {
    // The search below goes through gpsMapData, which still holds the old map at this time,
    // because the new one is built apart from it.
    if (reference.is_null()) return nullptr;
    std::string name = reference.at("name");
    for (auto& building : gpsMapData.buildings) {
      if (building.texture && building.texture->name == name) return building.texture;
    }
    auto& background = gpsMapData.backgroundTexture;
    return background && background->name == name ? background : Resources::Load<Texture>(name);
  };
  try {
    Json json = ParseJson(*text);
    // Keys read with value() may be missing and get a default; those read with at() must be there,
    // or it throws. Text that is no JSON object throws here as well.
    GPSMapData map{.backgroundTexture = picture(json.value("backgroundTexture", Json()))};
    for (const Json& each : json.at("buildings")) {
      map.buildings.push_back({each.value("name", ""), each.value("gameID", 0), picture(each.value("texture", Json())),
                               place(each.at("position")), each.value("waypoint", 0)});
    }
    for (const Json& each : json.at("waypoints")) {
      map.waypoints.push_back({place(each.at("position")), each.value("index", 0)});
      for (const Json& neighbor : each.value("neighbors", Json::array()))
        map.waypoints.back().neighbors.push_back({neighbor.value("index", 0)});
    }
    // Reached only when all has been read, so an exception halfway leaves the old map whole.
    gpsMapData = std::move(map);
  } catch (const Json::exception& error) {
    LogError("Can't read ", path, ": ", error.what());
  }
}

}
