#include "services/backend/parse_manager.h"

#include <ctime>
#include <sstream>

#include "core/lower_case.h"
#include "core/start/game_information.h"
#include "core/start/game_manager.h"
#include "engine/content/resources.h"
#include "engine/content/text_asset.h"
#include "engine/files.h"
#include "engine/services/network.h"
#include "engine/time/calendar.h"
#include "services/backend/cache.h"
#include "services/backend/store_columns.h"

namespace Tillory::Vessant {

using Core::TYGameManager;

static constexpr int mostRegistrations = 3;
static constexpr int32_t homeGameID = 1;
static constexpr std::string_view homeAppStoreID = "";  // it isn't in that store

// ---- The caches

static std::string BackendGameName() {
  auto build = RuntimeGameInformations::Instance();
  return build ? build->gameName : "";
}

std::string ParseManager::GetLocalDataPath() {
  return Text(TYGameManager::SharedFolder(), "/CrossPromo/", BackendGameName());
}
std::string ParseManager::GetLocalMapTranslationPath() { return TYGameManager::SharedFolder() + "/MapTranslation/"; }
std::string ParseManager::GetGameVersionText() { return Text(GetLocalDataPath(), "/", BackendGameName(), ".txt"); }
std::string ParseManager::GetCrossPromoVisibility() {
  return Text(TYGameManager::SharedFolder(), "/CrossPromoVisibility/", BackendGameName(), "_visibility.txt");
}

void ParseManager::OnCreated() {
  if (auto build = RuntimeGameInformations::Instance()) {
    GameID = build->backendGameID;
    General::SelectedStore = build->backendSelectedStore;
  }
  if (!FamilyTables::AreNamed()) return;  // what earlier tables have allowed counts no more
  if (auto stored = Files::Read(GetCrossPromoVisibility(), 100)) {
    std::string word;
    std::istringstream(*stored) >> word;
    _canShowCrossPromo = ToLower(word) == "true";
    LogInfo("### PARSE MANAGER: Can show cross promo (local): ", _canShowCrossPromo ? "True" : "False");
  }
  StoreVisibility();
  GameUpdate();
}

void ParseManager::StoreVisibility() const {
  BackendCache::Write(GetCrossPromoVisibility(), _canShowCrossPromo ? "True" : "False");
}

void ParseManager::GameUpdate() {
  auto version = Files::Read(GetGameVersionText(), 1000);
  if (version == General::GameVersion()) return LogInfo("### PARSE: use cross promo folder");
  if (version) {
    for (auto& name : BackendCache::NamesIn(GetLocalDataPath())) Files::Remove(Text(GetLocalDataPath(), "/", name));
  }
  LogInfo("### PARSE: ", version ? "delete" : "create", " cross promo folder");
  BackendCache::Write(GetGameVersionText(), General::GameVersion());
}

// ---- The other apps

bool ParseManager::IsOnline() { return FamilyTables::AreNamed() && Network::Reach() != Reachability::None; }

void ParseManager::Initialize() {
  StopRoutine(initializing);
  initializing = StartRoutine(YInitialize());
}

static int DayOfMonthAt(time_t seconds) {
  std::tm parts{};
  localtime_r(&seconds, &parts);
  return parts.tm_mday;
}

Routine ParseManager::YInitialize() {
  if (!IsOnline()) CallLater("OnConnectionError", 0);
  LogInfo("### PARSE MANAGER: Waiting for internet connection...");
  co_await Until([] { return IsOnline(); });
  mapDataLoaded = false;
  LogInfo("### PARSE MANAGER: Start initialization...");

  for (int registrations = 0;; ++registrations) {
    if (!MayAsk()) co_return;
    LogInfo("### PARSE MANAGER: Check bought games...");
    std::string device = General::GetUDID();
    TableRequest request = FamilyTables::Find<games>({.column = "user_id", .equals = device});
    co_await request;
    if (!HasSucceeded(request, "Error getting games table")) co_return;
    boughtGamesList = request.Rows<games>();
    if (registrations == mostRegistrations) {
      LogInfo("### PARSE MANAGER: To many requestes, stack overflow...");
      co_return;
    }
    auto own = std::find_if(boughtGamesList.rbegin(), boughtGamesList.rend(),
                            [&](const games& row) { return row.game_id == GameID; });
    if (own != boughtGamesList.rend()) {
      if (DayOfMonthAt(own->updatedAt) != DayOfMonthAt(Calendar::Now())) StartRoutine(POST_UpdateUser(*own));
      break;
    }

    if (!MayAsk()) co_return;
    LogInfo("### PARSE MANAGER: Register user...");
    request = FamilyTables::Save(WithDeviceFacts({.user_id = device, .game_id = GameID}));
    co_await request;
    if (!HasSucceeded(request, "Error registering user to games table")) co_return;
    LogInfo("### PARSE MANAGER: Registering user was successfully complete!");
  }
  co_await GET_CrossMarketingVisibility();
}

games ParseManager::WithDeviceFacts(games row) const {
  row.time_stamp = Calendar::Now();
  row.os = General::GetOS();
  row.os_version = General::GetOSVersion();
  return row;
}

Routine ParseManager::POST_UpdateUser(games registeredUser) {
  if (!MayAsk()) co_return;
  LogInfo("### PARSE MANAGER: Update user...");
  TableRequest request = FamilyTables::Save(WithDeviceFacts(registeredUser));
  co_await request;
  if (HasSucceeded(request, "Error updating user in games table"))
    LogInfo("### PARSE MANAGER: Updating user was successfully complete!");
}

Routine ParseManager::GET_CrossMarketingVisibility() {
  if (!MayAsk()) co_return;
  LogInfo("### PARSE MANAGER: Checking cross promo visibility");
  TableRequest request = FamilyTables::Find<cross_marketing>({.column = "game_id", .equals = GameID, .limit = 1});
  co_await request;
  if (request.HasFailed()) {
    LogInfo("### Parse Manager: Checking cross promo visibility failed. ", request.Error());
    co_return;
  }
  auto rows = request.Rows<cross_marketing>();
  LogInfo("### PARSE MANAGER: RESULT COUNT ", rows.size());
  _canShowCrossPromo = rows.empty() || General::GetVisibility(rows[0]);
  if (!rows.empty()) StoreVisibility();
  if (_canShowCrossPromo) co_await GET_CrossMarketingItems();
}

Routine ParseManager::GET_CrossMarketingItems() {
  if (!MayAsk()) co_return;
  TableRequest request = FamilyTables::Find<cross_marketing>({.column = "show" + General::GetPlatform(),
                                                              .equals = 1,
                                                              .ascending = General::GetPriority(),
                                                              .include = {"games_id"}});
  co_await request;
  if (!HasSucceeded(request)) co_return;
  allGamesList = request.Rows<cross_marketing>();
  std::erase_if(allGamesList, [](const cross_marketing& row) { return !row.games_id; });
  if (_canShowCrossPromo) RetrieveGamesList();
  OnCompleteAllRequests(_canShowCrossPromo ? RequestResult::NO_EXCEPTION : RequestResult::DONT_SHOW);
}

static CrossPromoGameItem GetNewCrossPromoItem(const cross_marketing& row) {
  auto stamp = [](const TableRow& of) { return of.updatedAt ? Text(of.updatedAt) : ""; };
  const games_id& app = *row.games_id;
  CrossPromoGameItem item;
  item.crossMarketingData = {.gameID = row.game_id,
                             .serverIconURL = General::GetIconURL(row),
                             .dateUpdate = Text(General::GetDateUpdate(row)),
                             .bannerPriorityColumn = General::GetPriority(),
                             .serverBigBannerURL = General::GetTopImageURL(row),
                             .serverSmallBannerURL = General::GetBannerURL(row),
                             .updatedAt = stamp(row)};
  item.gamesIDData = {.gameID = app.game_id,
                      .schemeURL = app.url_scheme,
                      .appID = General::GetAppID(app),
                      .typeUpdate = General::GetUpdateType(app),
                      .versionUpdate = General::GetVersionUpdate(app),
                      .storeURL = General::GetStoreUrl(app),
                      .bundleID = General::GetBundle(app),
                      .updatedAt = stamp(app)};
  return item;
}

void ParseManager::RetrieveGamesList() {
  _gamesList.clear();
  for (const cross_marketing& row : allGamesList) {
    if (row.games_id->game_id == homeGameID) homeGameDetails = row.games_id;
    _gamesList.push_back(GetNewCrossPromoItem(row));
    _gamesList.back().gamesIDData.isInstalled = std::any_of(
        boughtGamesList.begin(), boughtGamesList.end(), [&](const games& own) { return own.game_id == row.game_id; });
  }
}

ParseManager::Games ParseManager::PromoGames() const {
  Games found = _gamesList;
  std::erase_if(found, [](const CrossPromoGameItem& game) { return game.gamesIDData.isInstalled; });
  return found;
}

ParseManager::Games ParseManager::GamesBetween(int32_t first, int32_t last) const {
  Games found = _gamesList;
  std::erase_if(found, [&](const CrossPromoGameItem& game) {
    int32_t id = game.gamesIDData.gameID;
    return id < first || id > last || id == GameID;
  });
  return found;
}

const Optional<games_id>& ParseManager::GetHomeGameDetails() {
  for (const cross_marketing& row : allGamesList) {
    if (row.games_id && row.games_id->game_id == homeGameID) return homeGameDetails = row.games_id;
  }
  if (allGamesList.empty()) {
    games_id& home = homeGameDetails.emplace();
    home.AppIDiOS = homeAppStoreID;
    home.AppIDAndroid = home.AppIDAmazon_paid = home.game_bundle = home.amazon_bundle_paid = General::homePackage;
  }
  return homeGameDetails;
}

// ---- The map

void ParseManager::InitializeMap() { StartRoutine(GET_MapData()); }

Routine ParseManager::GET_MapData() {
  if (!MayAsk()) co_return;
  LogInfo("### PARSE MANAGER: Request map games...");
  TableRequest request =
      FamilyTables::Find<brightlane_map>({.include = {"translation", "games_id", "cross_marketing"}});
  co_await request;
  if (!HasSucceeded(request)) co_return;
  mapRows = request.Rows<brightlane_map>();
  mapItems.clear();
  for (const brightlane_map& row : mapRows) {
    if (!row.games_id) continue;
    Custom::MapGameItem& item = mapItems.emplace_back();
    item.GameName = row.game_name;
    item.IsPublished = row.is_published;
    if (row.translation) item.Translation.emplace(*row.translation);
    item.GamesId = row.games_id;
    if (row.cross_marketing) item.downloadUrl = row.cross_marketing->image;
    item.Save(row.games_id->game_id);
  }
  mapDataLoaded = true;
  LogInfo("### PARSE MANAGER: Map request is completed with ", mapItems.size(), " entries.");
  if (!mapItems.empty()) OncompleteMapRequests(RequestResult::NO_EXCEPTION);
}

// ---- When there is no answer

bool ParseManager::MayAsk() {
  if (IsOnline()) return true;
  CallLater("OnConnectionError", 0);
  return false;
}

bool ParseManager::HasSucceeded(const TableRequest& request, std::string_view complaint) {
  if (!request.HasFailed()) return true;
  if (!complaint.empty()) LogInfo("### PARSE MANAGER: ", complaint, ": ", request.Error());
  OnError();
  return false;
}

void ParseManager::OnConnectionError() {
  LogInfo("### PARSE MANAGER: No Internet connection");
  if (_canShowCrossPromo) {
    ServeCachedGames(RequestResult::CONNECTION_ERROR);
  } else {
    OncompleteMapRequests(RequestResult::DONT_SHOW);
  }
  ServeCachedMap();
}

void ParseManager::OnError() {
  LogInfo("### PARSE MANAGER: Server error");
  if (!_canShowCrossPromo && OncompleteMapRequests.HasListeners()) {
    OncompleteMapRequests(RequestResult::DONT_SHOW);
  } else {
    ServeCachedGames(RequestResult::SERVER_ERROR);
  }
  ServeCachedMap();
}

void ParseManager::ServeCachedGames(RequestResult result) {
  _gamesList.clear();
  std::string prefix = Text(CrossPromoGameItem::filePrefix, GetGameItemNamePrefix());
  for (int32_t number : BackendCache::NumbersIn(GetLocalDataPath(), prefix, ".json")) {
    CrossPromoGameItem item;
    if (!item.LoadData(Text(GetGameItemNamePrefix(), number))) continue;
    item.gamesIDData.isInstalled = false;  // only the tables know
    _gamesList.push_back(item);
  }
  if (!_gamesList.empty()) OnCompleteAllRequests(result);
}

void ParseManager::ServeCachedMap() {
  using Custom::MapGameItem;
  std::vector<MapGameItem> found;
  for (int32_t number : BackendCache::NumbersIn(GetLocalMapTranslationPath(), "data_", ".mgi")) {
    if (auto item = MapGameItem::Load(number)) found.push_back(*item);
  }
  LogInfo("### PARSE MANAGER: Loading from ", found.empty() ? "resources" : "saved", " folder");
  if (found.empty()) {
    for (auto& shipped : Resources::LoadAll<TextAsset>("MapGameItems")) {
      if (auto item = MapGameItem::Load(shipped->text)) found.push_back(*item);
    }
  }
  if (found.empty()) {
    LogInfo("### PARSE MANAGER: Could not find resources for map");
  } else {
    mapItems = std::move(found);
  }
  if (mapItems.empty()) LogInfo("### PARSE MANAGER: mapItems array is empty");
  for (auto& item : mapItems) LogInfo(item.GameName, item.IsPublished ? " True" : " False");
  mapDataLoaded = true;
  if (!mapItems.empty()) OncompleteMapRequests(RequestResult::CONNECTION_ERROR);
}

}
