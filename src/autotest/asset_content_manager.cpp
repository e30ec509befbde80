/*
 * Lists the games that can be played, starts one of them, and fetches or deletes extensions on the
 * disk. The list in infos links these parts: GetInstalledGames fills it, starting and fetching
 * look games up in it, and downloads and deletions change it. The path type decides whether a game
 * is a scene of the app, a bundle shipped with it or files in a folder. LoadGame and DownloadGame
 * only check the request and then leave the work to a routine that runs over several frames, one
 * of each kind at a time.
 */
#include "autotest/asset_content_manager.h"

#include <filesystem>

#include "core/start/game_information.h"
#include "core/start/load_game.h"
#include "core/utilities.h"
#include "engine/content/bundle.h"
#include "engine/content/resources.h"
#include "engine/content/scenes.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/files.h"
#include "engine/services/device.h"
#include "engine/services/network.h"
#include "engine/services/preferences.h"
#include "engine/services/web.h"

namespace Tillory {

static constexpr std::string_view lastExtensionKey = "LastPlayedExtension";
static constexpr std::string_view unfinishedEnding = ".part";  // no id has a dot
static constexpr int32_t builtInGameScene = 2;

static std::string WithEndingSlash(std::string text) { return text.ends_with('/') ? text : text + "/"; }

// "https://example.org"; empty when the device's settings name none.
static std::string BundleServer() {
  std::string server = Device::Setting("bundles");
  return server.empty() || server.find("://") != server.npos ? server : "https://" + server;
}

void AssetContentManager::OnCreated() {
  Scenes::Keep(object);
  if (link.empty() && !BundleServer().empty())
    link = WithEndingSlash(BundleServer()) + "games/trash/brightlane_bundles";
  // The path has to be known before the list is made, since GetInstalledGames looks for extensions
  // under it.
  GetPath();
  GetInstalledGames();
}

void AssetContentManager::OnStarted() {
  if (loadLastGame) LoadGame(Preferences::GetText(lastExtensionKey, defaultGameId));
}

// ---- What there is

std::string AssetContentManager::GetPath() {
  // For the other path types the base stays empty, so a folder "games" gives "/games/";
  // LoadInternalBundle takes that first slash off again.
  std::string base;
  if (m_path == PathType::NextToApp) base = Resources::Folder() + "/..";
  if (m_path == PathType::InAppData) base = Device::DataFolder();
  return path = Text(base, "/", m_folder, "/");
}

// Only the path changes here; infos keeps its entries until GetInstalledGames runs again.
void AssetContentManager::SetPathType(PathType type) {
  m_path = type;
  GetPath();
}

// An empty name stands for the current path, which is created only if this path type keeps files.
void AssetContentManager::MakeSureFolderExists(const std::string& folder) {
  std::error_code error;  // shows when something is written there
  if (KeepsFiles() || !folder.empty()) std::filesystem::create_directories(folder.empty() ? path : folder, error);
}

void AssetContentManager::GetInstalledGames() {
  infos.clear();
  // Listed without looking at the disk, because Starting loads no bundles for the default game.
  if (m_path != PathType::InternalScenes) AddAssetBundleInfo(defaultGameId);
  if (!KeepsFiles()) {
    for (auto& game : gamesData) infos.push_back({game.id, game.name, game.sprite, game.scene});
    return;
  }
  MakeSureFolderExists(path);
  for (auto& game : gamesData) {
    std::error_code error;
    auto isThere = [&](auto& file) { return std::filesystem::is_regular_file(Text(path, game.id, "/", file), error); };
    bool hasFolder = Bundle::IsPlainName(game.id) && std::filesystem::is_directory(path + game.id, error);
    // A folder that lacks one of the files isn't listed. That leaves it open to DownloadGame,
    // which turns down games that are in the list.
    if (hasFolder && std::ranges::all_of(gamefiles, isThere)) AddAssetBundleInfo(game.id);
  }
}

void AssetContentManager::AddAssetBundleInfo(const std::string& gameID) {
  // An empty or unknown id adds nothing. The entry has no scene, as that of a bundle is read from
  // the bundle itself.
  if (auto* game = gameID.empty() ? nullptr : GetGameData(gameID)) infos.push_back({gameID, game->name, game->sprite});
}

// The pointer leads into infos and holds only until that list changes. An empty list is read anew
// first.
const AssetBundleInfo* AssetContentManager::GetGame(const std::string& gameID) {
  if (infos.empty()) GetInstalledGames();
  auto found = std::ranges::find(infos, gameID, &AssetBundleInfo::id);
  return found == infos.end() ? nullptr : &*found;
}

const GamesData* AssetContentManager::GetGameData(const std::string& gameID) const {
  if (gamesData.empty()) LogInfo("No Game Data was introduced to the AssetContentManager!");
  return GetGamesData(gameID);
}

const GamesData* AssetContentManager::GetGamesData(const std::string& id) const {
  auto found = std::ranges::find(gamesData, id, &GamesData::id);
  return found == gamesData.end() ? nullptr : &*found;
}

// ---- Loading

bool AssetContentManager::LoadGame(const std::string& gameID) {
  // While another game is starting, no info is looked up and the call is refused. True means only
  // that the start has begun; it can still fail in a later frame.
  const AssetBundleInfo* info = coStarting.IsRunning() ? nullptr : GetGame(gameID);
  if (!info) return false;
  if (m_path == PathType::InternalScenes && info->scene.empty()) {
    LogError("Using InternalScenes mode but no scene was given to the game #", info->id, " ", info->name, "!");
    return false;
  }
  coStarting = StartRoutine(Starting(*info));
  return true;
}

// Takes its own copy of the entry, since infos can change between frames, and a failed load below
// even erases the entry it came from.
Routine AssetContentManager::Starting(AssetBundleInfo info) {
  auto fail = [&](std::string_view what) { LogInfo("GAME <b>NOT</b> LOADED (", what, " not found!): ", info.id); };
  const bool isDefault = info.id == defaultGameId;
  if (!isDefault) co_await NextFrame();

  // A game that still runs holds its bundles itself, until its scene is gone.
  abScene = abData = nullptr;
  std::string scene = m_path == PathType::InternalScenes ? info.scene : "";
  if (!isDefault && m_path != PathType::InternalScenes) {
    if (!LoadBundles(info.id)) {
      // Damaged, or of an earlier release: as long as it is listed, it can't be fetched again.
      if (KeepsFiles()) std::erase_if(infos, [&](auto& each) { return each.id == info.id; });
      OnRefused();
      co_return fail("AssetBundle");
    }
    scene = abScene->FirstScene();
  }
  // Asked now: once the loading scene is there, it leads to some game.
  if (!scene.empty() && !Scenes::CanLoad(scene)) co_return fail("LoadGame");

  Resources::Release(RuntimeGameInformations::Instance());  // an earlier loading scene has taken its picture
  const Scene* before = &Scene::Current();
  Scenes::Load(loadScene);
  co_await NextFrame();
  if (&Scene::Current() == before) co_await NextFrame();  // it was asked for between two frames
  // LoadScene needs the LoadGame component of the loading scene, so it comes after the wait for
  // that scene. The same holds for the picture set next.
  if (!LoadScene(scene)) co_return fail("LoadGame");
  SetSplashSprite(info.id);
  co_await Seconds(1);

  GameLoaded(info);
  // From here on LoadGame accepts another game, although this routine has one more frame to go.
  coStarting = {};
  co_await NextFrame();
  // Written last, so a start that failed leaves the game remembered before in place.
  Preferences::SetText(lastExtensionKey, info.id);
  Preferences::Save();
}

// "…/ID/FILE", if it is what was baked as that.
static std::shared_ptr<const Bundle> OpenBundleFile(const std::filesystem::path& file) {
  auto bytes = Files::Read(file);
  if (!bytes) return nullptr;
  LogInfo(bytes->size());
  return Bundle::Open(file.parent_path().filename().string(), file.filename().string(), *bytes);
}

// Both or none.
bool AssetContentManager::LoadBundles(const std::string& gameID) {
  if (!Bundle::IsPlainName(gameID)) return false;
  auto load = [&](std::string_view name) {
    const std::string file = Text(path, gameID, "/", name);
    return KeepsFiles() ? OpenBundleFile(file) : LoadInternalBundle(file);
  };
  abData = load(Bundle::dataFile);
  // The scene isn't even read when the data can't be opened, and if the scene fails, the data is
  // let go again.
  abScene = abData ? load(Bundle::sceneFile) : nullptr;
  if (!abScene) abData = nullptr;
  return abScene != nullptr;
}

std::shared_ptr<const Bundle> AssetContentManager::LoadInternalBundle(const std::string& file) const {
  if (file.empty() || !Scenes::App()) return nullptr;
  LogInfo("path ", file.substr(1));
  // Turns "/games/ID/FILE" into a path below the app's own folder among the resources.
  return OpenBundleFile(Text(Resources::Folder(), "/", Scenes::App()->name, "/", file.substr(1)));
}

// An empty name selects the built-in scene by its number. Without the component, or with a scene
// that can't be loaded, the result is null and nothing has been changed.
Ref<Core::LoadGame> AssetContentManager::LoadScene(const std::string& scene) {
  auto loading = TYUtilities::FindComponent<Core::LoadGame>();
  if (!loading) return nullptr;
  if (scene.empty()) {
    loading->SceneToLoad = builtInGameScene;
  } else if (!Scenes::CanLoad(scene)) {
    LogInfo("<color=red><b>LoadGame not found for ", scene, " </b></color>");
    return nullptr;
  }
  loading->namedScene = scene;
  return loading;
}

// An empty id means the game that was loaded last. If a picture or the place for it is lacking,
// the loading scene keeps what it shows.
void AssetContentManager::SetSplashSprite(const std::string& gameID) {
  const AssetBundleInfo* info = !gameID.empty() ? GetGame(gameID) : currentGame ? &*currentGame : nullptr;
  auto loading = TYUtilities::FindComponent<Core::LoadGame>();
  if (info && info->loadSprite && loading && loading->backgroundSpriteRenderer)
    loading->backgroundSpriteRenderer->sprite = info->loadSprite;
}

void AssetContentManager::GameLoaded(const AssetBundleInfo& info) {
  currentGame = info;
  LogInfo("GAME LOADED: ", info.id);
  if (auto canvas = SceneObject::Find("AutoTest Canvas")) return Destroy(canvas);
  LogError("AutoTest Canvas NOT FOUND");
}

// ---- Fetching and deleting

bool AssetContentManager::MayChangeFilesOf(const std::string& gameID) const {
  // Guards fetching and deleting alike: the id becomes part of a path that is removed with all it
  // holds, so it must be a plain name that gamesData knows.
  return KeepsFiles() && Bundle::IsPlainName(gameID) && GetGamesData(gameID);
}

// Each refusal is answered at once with its own message, and the first that applies counts:
// without a network, even an installed game gets NoInternet.
void AssetContentManager::DownloadGame(const std::string& gameID) {
  if (Network::Reach() == Reachability::None) return SendEvent_OnDownloaded(DownloadMessage::NoInternet, gameID);
  if (GetGame(gameID)) return SendEvent_OnDownloaded(DownloadMessage::AlreadyExists, gameID);
  if (coDownloading.IsRunning()) return SendEvent_OnDownloaded(DownloadMessage::AlreadyDownloading, gameID);
  if (!MayChangeFilesOf(gameID) || BundleServer().empty())
    return SendEvent_OnDownloaded(DownloadMessage::MissingFile, gameID);
  coDownloading = StartRoutine(Downloading(Text(WithEndingSlash(link), gameID, "/"), gameID));
}

static bool IsWholeExtension(const std::string& gameID, const Bundle::Contents& files) {
  for (std::string_view name : {Bundle::sceneFile, Bundle::dataFile}) {
    // Both bundles are required. A manifest may be absent, but one that came along has to match
    // its bundle.
    auto bundle = files.find(name), manifest = files.find(Text(name, Bundle::manifestEnding));
    if (bundle == files.end() || !Bundle::IsGenuine(gameID, name, bundle->second)) return false;
    if (manifest != files.end() && manifest->second != Bundle::Manifest(bundle->second)) return false;
  }
  return true;
}

// All of it or nothing, whenever the disk is full or the app is ended.
static bool InstallExtension(const std::string& folder, const Bundle::Contents& files) {
  // Written next to its final place, as "ID.part", and renamed when complete. The files are synced
  // before the rename, so that the final name can't come to stand for contents that haven't
  // reached the disk; syncing the parent folder afterwards makes the rename itself last.
  const std::string unfinished = Text(folder, unfinishedEnding);
  std::error_code error;
  std::filesystem::remove_all(unfinished, error);
  std::filesystem::create_directories(unfinished, error);
  auto write = [&](auto& file) { return Files::Write(unfinished + "/" + file.first, file.second); };
  if (std::ranges::all_of(files, write) && Files::SyncFolder(unfinished)) {
    std::filesystem::remove_all(folder, error);  // what lay there wasn't whole
    if (Files::Rename(unfinished, folder)) {
      Files::SyncFolder(Files::FolderOf(folder));
      return true;
    }
  }
  std::filesystem::remove_all(unfinished, error);
  return false;
}

Routine AssetContentManager::Downloading(std::string address, std::string gameID) {
  // Folder and names are copied, because the path or the list of files may change while the
  // download waits between frames.
  const std::string folder = path + gameID;
  const std::vector<std::string> names = gamefiles;
  Bundle::Contents files;
  for (size_t index = 0; index < names.size(); ++index) {
    WebRequest request = WebRequest::FromServer(BundleServer(), address + names[index]);
    // No progress equals -1, so the first pass counts as a change and sets the time. The timeout
    // runs from the last change and not from the beginning: a slow download goes on as long as it
    // moves. With a timeOut of 0 or less there is no limit.
    float seen = -1;
    double seenAt = 0;
    do {
      const float progress = request.Progress();
      // Every file has the same share, whatever its size: the second of four, half done, gives (1
      // + 0.5) / 4 = 0.375.
      SendEvent_OnDownloading((static_cast<float>(index) + progress) / static_cast<float>(names.size()));
      if (std::exchange(seen, progress) != progress) seenAt = Clock::RealNow();
      if (timeOut > 0 && Clock::RealNow() > seenAt + timeOut) co_return EndDownload(DownloadMessage::TimedOut, gameID);
      co_await NextFrame();
    } while (!request.IsDone());
    if (!request.HasSucceeded()) {
      LogError(request.Error());
      co_return EndDownload(DownloadMessage::MissingFile, gameID);
    }
    files[names[index]] = request.Bytes();
  }

  // Nothing is written until all files are in memory and have been checked, so a download that
  // breaks off leaves the disk as it was.
  const bool isWhole = IsWholeExtension(gameID, files);
  if (!isWhole || !InstallExtension(folder, files)) {
    LogError("The extension ", gameID, isWhole ? " can't be written" : " is not the one that was baked for this app");
    co_return EndDownload(DownloadMessage::MissingFile, gameID);
  }
  if (folder == path + gameID) AddAssetBundleInfo(gameID);  // unless another path was chosen meanwhile
  EndDownload(DownloadMessage::OK, gameID);
  SendEvent_OnDownloading(1);
  if (playNewGame) LoadGame(gameID);
}

void AssetContentManager::EndDownload(DownloadMessage message, const std::string& gameID) {
  // Cleared before the event goes out, so a listener can ask for the next download right away.
  // After MissingFile, remains on the disk are deleted unless the game is listed; a timeout leaves
  // them alone.
  coDownloading = {};
  if (message == DownloadMessage::MissingFile && !GetGame(gameID)) DeleteGame(gameID);
  SendEvent_OnDownloaded(message, gameID);
}

void AssetContentManager::DeleteGame(const std::string& gameID) {
  std::error_code error;
  // Removes the finished folder and a partly written one beside it. The entry leaves the list even
  // if the files could not be deleted or this path type keeps none.
  for (std::string_view ending : {std::string_view(), unfinishedEnding}) {
    if (MayChangeFilesOf(gameID)) std::filesystem::remove_all(Text(path, gameID, ending), error);
    if (error) LogError("The extension ", gameID, " can't be deleted: ", error.message());
  }
  auto entry = std::ranges::find(infos, gameID, &AssetBundleInfo::id);
  if (entry != infos.end()) infos.erase(entry);
}

void AssetContentManager::SendEvent_OnDownloaded(DownloadMessage message, const std::string& gameID) {
  OnDownloaded(message, gameID);
  LogInfo(gameID, " :::: ", NameOf(message));
}

std::string_view AssetContentManager::NameOf(DownloadMessage message) {
  // In the order of DownloadMessage, whose value is the index; a new message needs its name at the
  // same position.
  static constexpr std::string_view names[] = {
      "OK", "NoInternet", "MissingFile", "AlreadyDownloading", "AlreadyExists", "TimedOut"};
  return names[static_cast<size_t>(message)];
}

}
