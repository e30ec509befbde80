/*
 * Shows the games as a list of buttons and switches to a download view while one is fetched. Each
 * button is noted in `offers` with the method to run and the game's id, so one click handler
 * serves them all. The manager's events bring progress and result into the download view, and
 * ButtonOK returns to a freshly built list.
 */
#include "autotest/extensions_panel.h"

#include "autotest/panels.h"
#include "core/optional_parts.h"
#include "engine/interface/dropdown.h"
#include "engine/interface/image.h"
#include "engine/interface/text.h"

namespace Tillory {

void AutoTest_Extensions::OnStarted() {
  if (!ACM) return;
  if (ddnPath && ACM->m_path == AssetContentManager::PathType::InternalScenes) {
    Destroy(&ddnPath->object);
  } else if (ddnPath) {
    // The value is set before the handler is added, so showing the current path doesn't count as
    // choosing one.
    ddnPath->SetValue(static_cast<int32_t>(ACM->m_path));
    ddnPath->OnChanged.Add(*this, &AutoTest_Extensions::PathChosen);
  }
  ACM->OnDownloading.Add(*this, &AutoTest_Extensions::DownloadProgress);
  ACM->OnDownloaded.Add(*this, &AutoTest_Extensions::DownloadMessage);
  ACM->OnRefused.Add(*this, &AutoTest_Extensions::ButtonList);
  ButtonOK();
}

// ---- The list

void AutoTest_Extensions::ButtonList() {
  if (!ACM || !btnParent) return;
  // The offers refer to the buttons that are about to be cleared, so both go together.
  offers.clear();
  ClearButtonList(*btnParent);
  for (const GamesData& game : ACM->gamesData) {
    auto offer = [&](Button& button, auto deed) {
      offers.push_back({button, deed, game.id});
      button.OnClicked.Add(*this, &AutoTest_Extensions::Clicked);
    };
    // The default game can be started even if GetGame doesn't find it. It then has the look of the
    // download template, but a click loads it.
    const bool isPresent = ACM->GetGame(game.id), isDefault = game.id == ACM->defaultGameId;
    Ref<Button> pattern = isPresent ? btnTemplateEx : btnTemplateDl;
    if (!pattern) continue;
    Button& button = AddListButton(*pattern, *btnParent, game.name);
    button.object.name = game.name;
    if (!isPresent && !isDefault) {
      offer(button, &AutoTest_Extensions::Download);
      continue;
    }
    offer(button, &AutoTest_Extensions::Load);
    auto bin = button.transform.ChildCount() > 1 ? button.transform.Child(1).GetComponent<Button>() : nullptr;
    // Only an extension kept as files can be deleted. For the default game, and with
    // InternalScenes, the bin is removed from the button.
    if (bin && !isDefault && ACM->m_path != AssetContentManager::PathType::InternalScenes) {
      offer(*bin, &AutoTest_Extensions::Delete);
    } else if (bin) {
      Destroy(&bin->object);
    }
  }
}

void AutoTest_Extensions::Clicked(Button& button) {
  auto found = std::ranges::find_if(offers, [&](auto& offer) { return offer.button == &button; });
  if (found != offers.end()) (this->*found->deed)(std::string(found->id));  // the list may be made anew
}

void AutoTest_Extensions::PathChosen(Dropdown& paths) { ChangeDownloadPath(paths.Value()); }

void AutoTest_Extensions::ChangeDownloadPath(int32_t value) {
  if (!ACM) return;
  // ButtonList asks the manager which games are present, so the new path and the search under it
  // have to come first.
  ACM->SetPathType(static_cast<AssetContentManager::PathType>(value));
  ACM->GetInstalledGames();
  ButtonList();
}

void AutoTest_Extensions::Load(const std::string& id) {
  if (ACM) ACM->LoadGame(id);
}

void AutoTest_Extensions::Delete(const std::string& id) {
  if (ACM) ACM->DeleteGame(id);
  ButtonList();
}

// ---- A download

void AutoTest_Extensions::Download(const std::string& gameID) {
  if (!ACM) return;
  DownloadProgress(0);
  ShowHideGOs(defaultGOs, false);
  ShowHideGOs(downloadGOs, true);
  const GamesData* game = ACM->GetGameData(gameID);
  if (!game) return;
  if (txtDlMessage) txtDlMessage->text = Text("Downloading:\n<color=white>", game->name, "</color>");
  // Locked before DownloadGame, because a refusal may be announced within that call; locking
  // afterwards would undo DownloadMessage and leave OK locked.
  if (btnOK) btnOK->SetInteractable(false);
  ACM->DownloadGame(gameID);
}

void AutoTest_Extensions::DownloadProgress(float progress) {
  if (imgProgress) imgProgress->fillAmount = progress;
  // Rounded to whole percent: 0.256 becomes 26%.
  if (txtProgress) txtProgress->text = Text(std::lrint(progress * 100), "%");
}

// The result replaces the "Downloading" text, and the view stays until OK is pressed.
void AutoTest_Extensions::DownloadMessage(AssetContentManager::DownloadMessage message, const std::string&) {
  if (btnOK) btnOK->SetInteractable(true);
  if (txtDlMessage) txtDlMessage->text = AssetContentManager::NameOf(message);
}

void AutoTest_Extensions::ButtonOK() {
  ShowHideGOs(defaultGOs, true);
  ShowHideGOs(downloadGOs, false);
  ButtonList();
}

void AutoTest_Extensions::ShowHideGOs(const std::vector<Ref<SceneObject>>& objects, bool active) {
  for (auto& each : objects) {
    ShowThing(each, active);
  }
}

}
