#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"

namespace Tillory::Core {

// For SetDoNotSave: it is saved with its room, but left out of what travels.
inline constexpr int staysBehind = 16;

// Marks what can travel between the apps of the family: characters, with all that they wear and hold. Each belongs to
// the app in which it was touched last, and is a visitor in all others.
class TYShareItem : public TYBehaviour {
 public:
  struct ShareInformation {
    std::string originGame = "none";   // where it comes from
    std::string currentGame = "none";  // where it was touched last
    int32_t objectID = -1;
    int32_t staticObjectID = 0;  // known everywhere, whatever its origin; 0 when it has none
    float memorySize = 0;

    int32_t EffectiveId() const { return staticObjectID ? staticObjectID : objectID; }
    bool operator==(const ShareInformation& other) const;  // the same character, wherever it is
    std::string ToString() const { return Text(originGame, "_", objectID); }
  };
  ShareInformation shareInformations;
  bool enabledSharing = false;
  [[not_saved]] bool wasTouched = false;  // here, since the last save; whatever other apps say, it is here now

  // Those in the scene, switched off or on, that have a number and are not about to go.
  static std::vector<Ref<TYShareItem>> All();
  static Ref<TYShareItem> Find(const ShareInformation& information);  // searches the whole scene
  static bool ContainsObject(const ShareInformation& information) { return static_cast<bool>(Find(information)); }

  bool IsFromThisGame() const;
  bool BelongToThisGame() const;
  bool IsCharacter() const;
  bool ImDone() const { return imDone; }
  // It was touched here: it belongs here now, with all that it holds.
  void UpdateCurrentGame();
  // Goes for good. What it holds stays, and goes back to its place.
  void ProperDestroy();

 private:
  void OnCreated() { Register(); }
  Routine OnStarted();
  void OnDestroyed() { imDone = true; }
  bool Register();
  void HandleReceived(Sender sender, TYSocket& socket);
  void HandleSocketEvent(Sender sender, TYSocket& socket);
  void HandleGift();

  bool imDone = false;
  Ref<TYSocket> restoredIn;  // which may still be about to say that it has received this
};

// A character that is found again after a load, by its number.
struct RShareItem : Listed<RShareItem> {
  int32_t ShareItemId = 0;
  [[not_saved]] Ref<TYShareItem> found;

  bool IsAssigned() const { return static_cast<bool>(found); }
  [[not_saved, property(_shareItem, Target, SetTarget)]] Ref<TYShareItem> Target() const { return found; }
  void SetTarget(const Ref<TYShareItem>& item);

  static void AssignAll();  // after every load
};

}
