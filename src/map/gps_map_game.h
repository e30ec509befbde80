#pragma once
#include "core/interactive.h"
#include "engine/drawing/sprite.h"
#include "services/backend/parse_manager.h"

namespace Tillory::Custom {

class GPSPathPoint;

// The building of one app on the town's map.
class GPSMapGame : public Behaviour {
 public:
  Event<GPSMapGame&> onPressed;
  std::string androidIdentifier;  // the app's package
  std::string iosIdentifier;
  // In the family's tables. Its picture is map/town/NAME, and its label the text map_NAME.
  std::string gameName;
  std::vector<Ref<Core::TYClickableObject>> buttons;  // the second is its entry in the list
  Ref<Sprite> uderConstructionGame;
  Ref<Sprite> availGame;
  Ref<SceneObject> textSceneObject;  // the prefab of its label

  Ref<GPSPathPoint> ClosestPoint();
  bool IsThisGame() const;
  bool IsGameInstalled() const;
  bool IsGameLaunched() const;  // the stores have it
  Ref<Core::TYClickableObject> ListEntry() const { return buttons.size() > 1 ? buttons[1] : nullptr; }

  void SetAvailSprite();
  void SetUnderConstructionSprite();
  void ActivateText() { ShowText(true); }
  void DisableText() { ShowText(false); }
  void ShowOnList();
  void HideFromList();

  // Saves and starts the app, or shows the way to its store page. True when the app has started.
  bool GoToThisGame();

  static bool IsApplicationInstalled(std::string_view package);  // or any whose name contains this
  static void OpenApplication(std::string_view bundleId);

 private:
  void OnCreated();
  Routine OnStarted();
  void MakeLabel();
  void ShowText(bool shown);
  void ClickedOnButton() { onPressed(*this); }
  void ParseManager_OncompleteMapRequests(Vessant::ParseManager::RequestResult obj);

  std::optional<MapGameItem> mapData;
  Ref<GPSPathPoint> closestPoint;
};

// On something large that is dragged about: passes a press that hasn't moved it on to the nearest button below it.
class GPSForwardClickableTap : public Core::TYInteractive {
 public:
  float minRadius = 1;  // how far from the finger that may be

 protected:
  void OnPointerDown(Core::Sender sender, Vector2 position) override;
  void OnPointerHold(Core::Sender sender, Vector2 position) override;
  void OnPointerUp(Core::Sender sender, Vector2 position) override;

 private:
  Vector2 initial;
  bool hasSlid = false;
};

}
