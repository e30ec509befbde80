/*
 * Turns a short name into the full paths to try, and finds the app folder that a path lies in.
 */
#include "engine/content/names.h"

namespace Tillory {

std::string_view AppFolderOf(std::string_view path) {
  constexpr std::string_view apps = "apps/";
  // In "apps/home/toys/duck" the search from 5 finds the slash at 9, so 10 characters stay.
  // "apps/home" has no such slash and gives nothing.
  size_t end = path.starts_with(apps) ? path.find('/', apps.size()) : path.npos;
  return end == path.npos ? "" : path.substr(0, end + 1);
}

std::vector<std::string> PathsOfName(std::string_view name, AssetKind kind, std::string_view appFolder) {
  static constexpr std::pair<AssetKind, std::string_view> folders[] = {
      {AssetKind::Picture, "pictures/"},   {AssetKind::Sound, "sounds/"},      {AssetKind::Prefab, "prefabs/"},
      {AssetKind::Settings, "animators/"}, {AssetKind::Settings, "machines/"}, {AssetKind::Settings, "materials/"}};
  if (name.starts_with('/')) return {std::string(name.substr(1))};
  std::vector<std::string> paths;
  for (auto [held, folder] : folders) {
    if (held == kind) paths.push_back(std::string(appFolder).append(folder).append(name));
  }
  // The bare path comes last, so settings yield four paths.
  paths.push_back(std::string(appFolder).append(name));
  return paths;
}

}
