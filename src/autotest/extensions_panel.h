#pragma once
#include "autotest/asset_content_manager.h"

namespace Tillory {

class Button;
class Dropdown;
class Image;
class InterfaceText;

// A button for each game that the app knows of: it starts one that is there, and fetches one that isn't.
class [[not_saved]] AutoTest_Extensions : public Behaviour {
 public:
  // Their first text gets the game's name. A button on their second child deletes the game.
  Ref<Button> btnTemplateEx;
  Ref<Button> btnTemplateDl;
  Ref<Transform> btnParent;
  Ref<Dropdown> ddnPath;                      // its options are the path types, in their order
  std::vector<Ref<SceneObject>> defaultGOs;   // the list
  std::vector<Ref<SceneObject>> downloadGOs;  // in its place during a download
  Ref<Image> imgProgress;
  Ref<InterfaceText> txtProgress;
  Ref<Button> btnOK;
  Ref<InterfaceText> txtDlMessage;
  Ref<AssetContentManager> ACM;

  void ButtonList();
  void ChangeDownloadPath(int32_t value);
  void Load(const std::string& id);
  void Delete(const std::string& id);

  void Download(const std::string& gameID);
  void DownloadProgress(float progress);
  void DownloadMessage(AssetContentManager::DownloadMessage message, const std::string& content);
  void ButtonOK();

  static void ShowHideGOs(const std::vector<Ref<SceneObject>>& objects, bool active);

 private:
  void OnCreated() { ACM = AssetContentManager::Instance(); }
  void OnStarted();

  void PathChosen(Dropdown& paths);
  void Clicked(Button& button);

  struct Offer {
    Ref<Button> button;
    void (AutoTest_Extensions::*deed)(const std::string&);
    std::string id;
  };
  std::vector<Offer> offers;
};

}
