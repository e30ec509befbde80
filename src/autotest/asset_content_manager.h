#pragma once
#include <memory>

#include "core/start/manager.h"

namespace Tillory {

class Bundle;
class Sprite;
namespace Core {
class LoadGame;
}

// A game that is on the device.
struct AssetBundleInfo {
  std::string id;
  std::string name;
  Ref<Sprite> loadSprite;
  std::string scene;
};

// A game that the app knows of, on the device or not.
struct GamesData {
  std::string id;
  std::string name;
  Ref<Sprite> sprite;  // shown while it is loaded
  std::string scene;   // for InternalScenes: one of the app's, or "ID/SCENE" of an extension that it carries
};

struct ABProfile {
  std::string name;
  Ref<Object> scene;
  std::vector<Ref<Object>> data;
  int32_t platform = 0;
};

// Starts one of several games: the built-in one, or an extension. It also fetches and deletes extensions. It stands in
// scene 0 of its app, which has the loading scene at 1 and the built-in game at 2.
class [[not_saved]] AssetContentManager : public Singleton<AssetContentManager> {
 public:
  enum class PathType { InternalScenes, InternalBundles, NextToApp, InAppData };
  enum class DownloadMessage { OK, NoInternet, MissingFile, AlreadyDownloading, AlreadyExists, TimedOut };
  static std::string_view NameOf(DownloadMessage message);

  Event<DownloadMessage, const std::string&> OnDownloaded;  // it has ended or was refused; the game's id
  Event<float> OnDownloading;                               // 0 to 1
  Event<> OnRefused;                                        // a game's bundles can't be loaded
  PathType m_path = PathType::InternalScenes;
  std::string m_folder = "AssetBundles";
  std::string defaultGameId = "1";
  std::vector<GamesData> gamesData;
  // The web folder of the extensions, on the server that the device's setting "bundles" names. Empty: the usual one.
  std::string link;
  int32_t loadScene = 1;
  std::vector<std::string> gamefiles = {"scene.manifest", "scene", "data.manifest", "data"};
  std::string path;
  Optional<AssetBundleInfo> currentGame;
  bool loadLastGame = true;
  bool playNewGame = false;  // as soon as it is downloaded
  float timeOut = 10;        // seconds without progress; 0 waits for ever
  std::vector<AssetBundleInfo> infos;
  std::vector<ABProfile> profiles;

  // ---- What there is

  std::string GetPath();
  void SetPathType(PathType type);
  PathType GetPathType() const { return m_path; }
  void MakeSureFolderExists(const std::string& folder);  // empty means `path`
  void GetInstalledGames();
  void AddAssetBundleInfo(const std::string& gameID);
  const AssetBundleInfo* GetGame(const std::string& gameID);
  const GamesData* GetGameData(const std::string& gameID) const;  // says so when there are no data at all
  const GamesData* GetGamesData(const std::string& id) const;

  // ---- Loading

  bool LoadGame(const std::string& gameID);  // false when it isn't even tried
  std::shared_ptr<const Bundle> LoadInternalBundle(const std::string& file) const;
  // Tells the loading scene where to go; empty means the built-in game. None when it can't.
  Ref<Core::LoadGame> LoadScene(const std::string& scene);
  void SetSplashSprite(const std::string& gameID);  // empty means the current game
  void GameLoaded(const AssetBundleInfo& info);

  // ---- Fetching and deleting

  void DownloadGame(const std::string& gameID);
  void DeleteGame(const std::string& gameID);
  void SendEvent_OnDownloaded(DownloadMessage message, const std::string& gameID);
  void SendEvent_OnDownloading(float progress) { OnDownloading(progress); }

 private:
  void OnCreated();
  void OnStarted();
  void OnDestroyed() { abScene = abData = nullptr; }

  Routine Starting(AssetBundleInfo info);
  bool LoadBundles(const std::string& gameID);
  Routine Downloading(std::string address, std::string gameID);
  void EndDownload(DownloadMessage message, const std::string& gameID);
  bool KeepsFiles() const { return m_path == PathType::NextToApp || m_path == PathType::InAppData; }
  bool MayChangeFilesOf(const std::string& gameID) const;

  RoutineHandle coDownloading, coStarting;
  std::shared_ptr<const Bundle> abScene, abData;
};

}
