#pragma once
#include "core/behaviour.h"
#include "core/toys/tags.h"

// Things that don't go together with everything else that somebody, or a mannequin, wears.
namespace Tillory::Extensions {

// A medal doesn't go over a hat. Such a thing enters no socket but those of people and mannequins.
class TYECharacterReceiveLimiter : public TYBehaviour {
 public:
  std::vector<TYTagsDefinitions::SensitiveType> checkSocketTags;  // are emptied when a person gets it all the same
  TYTagsDefinitions::SensitiveType targetSocketTag;               // refuses it while one of those holds something

  bool Ignore(TYSocket& socket);

 private:
  void OnCreated();
  void Discard(Sender sender, TYSocket& socket);
};

// Under a diving helmet there is no room for a mask.
class TYECharacterSocketLimiter : public TYBehaviour {
 public:
  std::vector<TYTagsDefinitions::SensitiveType> placementSockets;  // while it is in one of these
  std::vector<TYTagsDefinitions::SensitiveType> disableSockets;    // those are empty and switched off

  void ToggleSockets(TYSocket& socket, bool enable);

 private:
  void OnStarted();
  void Received(Sender sender, TYSocket& socket);
  void Removed(Sender sender, TYSocket& socket);
};

}
