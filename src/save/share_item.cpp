/*
 * Gives an item its identifier's number, and this app's name wherever it still says "none"; names
 * already set stay, so a traveller keeps its origin.
 */
#include "save/share_item.h"

#include "core/game_manager.h"
#include "core/identifier.h"

namespace Tillory::Core {

void TYShareItem::OnCreated() {
  auto game = TYGameManager::Instance();
  for (auto* name : {&shareInformations.originGame, &shareInformations.currentGame}) {
    if (game && *name == "none") *name = game->GameName;
  }
  shareInformations.objectID = IdentifierID();
}

bool TYShareItem::IsFromThisGame() const {
  auto game = TYGameManager::Instance();
  return game && shareInformations.originGame == game->GameName;
}

}
