#pragma once
#include "services/backend/parse_manager.h"
#include "services/frame/popups.h"

namespace Tillory::Vessant {

class UIIconCrossPromo;
class UIPopUpBanner;
class UIScreenCrossPromo;
class UIScreenParentalControl;

// What lies over every app: its messages, the grown-ups' gate, and the family's other apps. It makes its object a root
// that stays for all scenes, and does without any part that it lacks.
class [[not_saved]] UICanvasMainScene : public Behaviour, public Core::IOverlays {
 public:
  static Ref<UICanvasMainScene> Instance() { return instance; }

  Ref<UIPopUpBanner> popUpBanner;
  Ref<UIPopUpMessage> popUpMessage;  // there is no network
  Ref<UIPopUpMessageQuit> popUpNoSpace;
  Ref<UIPopUpMessage> popUpUnavailableGame;
  Ref<UIScreenCrossPromo> screenCrossPromo;
  Ref<UIScreenParentalControl> screenParentalControl;
  bool doNotDisableCrossPromoInGameButton = false;
  Event<> OnShowInGameBtn;

  // Starts the services once the game has started.
  void Initialize();
  void Reset();

  void ShowPopup(UIPopup::Type type);
  void HidePopup(UIPopup::Type type);
  void ShowScreen(UIScreen::Type type);
  void HideScreen(UIScreen::Type type);
  void HideAll();  // but the banner
  void ConnectionError() { ShowPopup(UIPopup::Type::Message); }
  void GameUnavailable() { ShowPopup(UIPopup::Type::Unavailable_Game); }
  bool TakeBackKey() override;
  void AskGrownUp(std::function<void()> action) override;

  // Whose store page lies behind the gate. Selecting one clears the other.
  const Ref<UIIconCrossPromo>& SelectedItem() const { return selectedItem; }
  const std::optional<Custom::MapGameItem>& SelectedItemOnMap() const { return selectedItemOnMap; }
  void SetSelectedItem(const Ref<UIIconCrossPromo>& icon);
  void SetSelectedItemOnMap(const std::optional<Custom::MapGameItem>& item);
  void OpenSelectedStorePage();
  void PassGate();  // opens that, or does what AskGrownUp was given
  bool AsksGrownUp() const { return behindGate != nullptr; }
  void TurnAway();  // whoever AskGrownUp didn't take for one; for a minute it asks nobody

 private:
  void OnCreated();
  void OnStarted() { OnAppFocus(true); }  // the focus of the start has gone to the loading scene
  void OnAppFocus(bool focused);
  void OnAppPause(bool paused);

  Routine YStart();
  Routine CheckFreeSpace();
  Routine ShowBanner();
  void HandleCompleteAllRequests(ParseManager::RequestResult result);
  void HandleRoomChange(Core::TYGeneralGameManager::RoomInformations& room);
  bool IsBannerDue() const;
  Ref<UIPopup> MessageOf(UIPopup::Type type) const;

  Ref<UIIconCrossPromo> selectedItem;
  std::optional<Custom::MapGameItem> selectedItemOnMap;
  std::function<void()> behindGate;
  double gateOpensAt = 0;  // real time
  RoutineHandle starting, checkingSpace, showingBanner;

  static inline Ref<UICanvasMainScene> instance;
};

// Starts the frame's services with each main scene.
class [[not_saved]] ServicesManager : public Behaviour {
 public:
  static Ref<ServicesManager> Instance() { return instance; }

 private:
  void OnCreated();
  void OnStarted();

  static inline Ref<ServicesManager> instance;
};

}
