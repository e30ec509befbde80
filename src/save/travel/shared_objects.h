#pragma once
#include <optional>

#include "save/travel/share_item.h"

namespace Tillory::Core {

class ActionQueue;
class TempFileHolder;

// What an app tells the others of what it holds, as JSON.
class [[not_saved]] ListOfSharedItems : public Object {
 public:
  std::vector<TYShareItem::ShareInformation> data;
  int64_t version = 11;
};

// Who is where, as the apps of the family tell each other. Each has a list of all that it holds, and a file with the
// characters that belong to it now. All of this is for holders of the family's lock.
struct SharedObjects {
  using ShareInformation = TYShareItem::ShareInformation;
  using Informations = std::vector<ShareInformation>;

  // Visitors that nobody has touched leave, since they are saved elsewhere. All others belong here now.
  static void SayGoodbye();
  // This app's characters and lists. Whoever is here is taken out of the others' files.
  static void Save(TempFileHolder& files, ActionQueue& queue);

  // Whoever has been touched in another app since the last save, and not here.
  static void DeleteThoseWhoMoved();
  // Characters that other apps have sent home. Their files are done with once the game is saved: they are added to
  // those that were loaded already.
  static void LoadReturned(std::vector<std::string>& loaded);

  // As the last saves tell: what this app has, if it was ever saved, and what the others have.
  static std::optional<Informations> SavedHere();
  static Informations SavedElsewhere();

  static bool HasHome(const TYShareItem& item);  // the app that it comes from has a folder here
  // Writes a visitor into the files of the app that it comes from. False, and nothing has changed, if that can't be.
  static bool SendHome(TYShareItem& item);

  // Takes somebody, with all that they wear and hold, out of the lists, the characters and the rooms of all apps, this
  // one too. It takes the family's lock itself. False, and nothing has changed, if that can't be.
  static bool DeleteForGood(const ShareInformation& who);

  // Takes these out of the other apps' files.
  static void DeleteItemsFromSharable(const Informations& items, TempFileHolder& files);
  static void DeleteItemFromLists(const Informations& items, TempFileHolder& files, const std::string& butNot = {});
};

}
