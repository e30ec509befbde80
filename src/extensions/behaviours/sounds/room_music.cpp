/*
 * Mutes a room while a prop below it in the transform tree is listed as playing; this is worked
 * out anew with each report from a prop there.
 */
#include "extensions/behaviours/sounds/room_music.h"

#include "core/rooms/room.h"

namespace Tillory::Extensions {

void PlaysMusic(TYBehaviour& prop, bool isPlaying) {
  static std::vector<Ref<TYBehaviour>> players;
  Ref<TYBehaviour> player = prop.Handle<TYBehaviour>();
  // The caller goes out first, so that a second report can't list it twice; props that no longer
  // exist go too.
  std::erase_if(players, [&](auto& other) { return !other || other == player; });
  if (isPlaying) players.push_back(player);
  auto room = prop.GetComponentAbove<TYRoom>();
  if (!room) return;
  room->SetMute(std::ranges::any_of(players, [&](auto& other) { return other->transform.IsBelow(room->transform); }));
}

}
