#pragma once
#include "core/start/manager.h"
#include "map/map_game_item.h"
#include "services/backend/promoted_app.h"

namespace Tillory::Vessant {

// Asks the family's tables which other apps to show and which buildings the map has, and remembers the answers for when
// it can't ask. Unless the device's settings name tables it never asks, and shows no other app.
class [[not_saved]] ParseManager : public Core::Singleton<ParseManager> {
 public:
  enum class RequestResult : int32_t {
    NO_EXCEPTION,
    ALL_GAMES_ARE_INSTALLED,
    CONNECTION_ERROR,
    SERVER_ERROR,
    DONT_SHOW
  };
  using Games = std::vector<CrossPromoGameItem>;

  Event<RequestResult> OnCompleteAllRequests;  // of the other apps
  Event<RequestResult> OncompleteMapRequests;
  bool mapDataLoaded = false;
  // The rows as they came last.
  std::vector<games> boughtGamesList;  // of this device
  std::vector<cross_marketing> allGamesList;
  std::vector<brightlane_map> mapRows;

  // Listeners hear of both in a later frame.
  void Initialize();
  void InitializeMap();
  static bool IsOnline();  // there are tables, and a network

  bool CanShowCrossPromo() const { return _canShowCrossPromo; }
  void SetCanShowCrossPromo(bool canShow) { _canShowCrossPromo = canShow; }
  const Games& AllGames() const { return _gamesList; }
  Games PromoGames() const;  // those that aren't installed
  // The one that the banner shows.
  const std::optional<CrossPromoGameItem>& PromoGame() const { return promoGame; }
  void SetPromoGame(const std::optional<CrossPromoGameItem>& game) { promoGame = game; }
  // By families, without this app.
  Games GetBLGamesList() const { return GamesBetween(1, 999); }
  Games GetGHGamesList() const { return GamesBetween(1001, 1999); }
  Games GetHarborvaleGamesList() const { return GamesBetween(2001, 2999); }
  Games GetSeafoamGamesList() const { return GamesBetween(3001, 3999); }
  Games GetBLThreedGamesList() const { return GamesBetween(4001, 4001); }

  const std::vector<Custom::MapGameItem>& GetMapItems() const { return mapItems; }
  const Optional<games_id>& GetHomeGameDetails();

  static constexpr std::string_view GetGameItemNamePrefix() { return "game_icon_"; }
  static std::string GetLocalDataPath();
  static std::string GetLocalMapTranslationPath();  // ends with "/"
  static std::string GetGameVersionText();
  static std::string GetCrossPromoVisibility();

 private:
  void OnCreated();
  void GameUpdate();
  void StoreVisibility() const;

  Routine YInitialize();
  Routine POST_UpdateUser(games registeredUser);
  Routine GET_CrossMarketingVisibility();
  Routine GET_CrossMarketingItems();
  Routine GET_MapData();
  games WithDeviceFacts(games row) const;
  void RetrieveGamesList();

  // Both false when the step has taken the path of the caches.
  bool MayAsk();
  bool HasSucceeded(const TableRequest& request, std::string_view complaint = {});
  void OnConnectionError();
  void OnError();
  void ServeCachedGames(RequestResult result);
  void ServeCachedMap();
  Games GamesBetween(int32_t first, int32_t last) const;

  int32_t GameID = 0;
  bool _canShowCrossPromo = false;
  Games _gamesList;
  std::optional<CrossPromoGameItem> promoGame;
  std::vector<Custom::MapGameItem> mapItems;
  Optional<games_id> homeGameDetails;
  RoutineHandle initializing;
};

}
