/*
 * Holds what a socket does over several frames, and its sound. Take starts a glide after
 * BeginGlide has given it a number. After each frame the routine asks GoesOn whether that number
 * is still the toy's present one, so ending or replacing a glide only means changing the shared
 * map. SortCharacters moves those on a bench to separate seats and cuts short glides into the same
 * socket.
 */
#include "core/sockets/socket.h"
#include "core/sound/sound_manager.h"
#include "core/start/game_manager.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/physics/collider.h"
#include "engine/sound/audio_source.h"

namespace Tillory::Core {

// ---- A toy glides into its place

static void SwitchDragCollider(TYDraggableObject& toy, bool enabled) {
  if (auto collider = toy.Physics()->DraggableCollider()) collider->SetEnabled(enabled);
}

int TYSocket::BeginGlide(TYDraggableObject& draggable) {
  // One count for all toys and sockets, so an old routine can never take a later glide for its
  // own.
  static int latest = 0;
  SwitchDragCollider(draggable, false);
  return socketEnterAnimations[draggable.InstanceId()] = ++latest;
}

void TYSocket::EndGlide(TYDraggableObject& draggable) {
  // Does nothing for a toy that isn't gliding, so a collider that is off for another reason stays
  // off.
  if (socketEnterAnimations.erase(draggable.InstanceId())) SwitchDragCollider(draggable, true);
}

bool TYSocket::GoesOn(const Ref<TYDraggableObject>& draggable, int glide) const {
  auto present = socketEnterAnimations.find(draggable.InstanceId());
  // Ended or replaced: whoever did that has already seen to the collider and the entry, so nothing
  // is touched here.
  if (present == socketEnterAnimations.end() || present->second != glide) return false;
  // The routine runs on the game manager and can outlive both the socket and the toy.
  if (draggable && Exists() && Holds(*draggable)) return true;
  // Nobody ended this glide properly, so the collider is switched on again, or only the entry is
  // dropped if the toy is gone.
  draggable ? EndGlide(*draggable) : static_cast<void>(socketEnterAnimations.erase(present));
  return false;
}

Routine TYSocket::YSocketEnterAnimation(Ref<TYDraggableObject> draggable, Vector2 place, TYSocketTag tagData,
                                        bool playSound, int glide) {
  Vector2 from = draggable->LocalPosition();
  if (UpAnimation) {
    // The toy moves sideways while it rises: from a height of 1 with UpDistance 2, it ends at 3,
    // right above its place.
    Vector2 above{place.x, from.y + UpDistance};
    for (float share = 0; share < 1 && !sortCorutine.IsRunning();) {
      // Each part takes 1 / AnimSpeed seconds. At speed 2 a frame of 0.02 seconds adds 0.04, so it
      // is there after 25 frames.
      share = std::min(share + Clock::FrameSeconds() * AnimSpeed, 1.f);
      draggable->SetLocalPosition(Lerp(from, above, share));
      co_await NextFrame();
      if (!GoesOn(draggable, glide)) co_return;
    }
    UpdateSorting();
    from = draggable->LocalPosition();
  }

  float rotation = draggable->LocalRotation();
  for (float share = 0; share < 1 && !sortCorutine.IsRunning();) {
    share = std::min(share + Clock::FrameSeconds() * AnimSpeed, 1.f);
    draggable->SetLocalPosition(Lerp(from, place, share));
    // A toy whose own rotation is already the tag's takes it at once and does not turn on the way.
    bool isTurned = tagData.rotate == draggable->draggableRotation;
    draggable->SetLocalRotation(isTurned ? tagData.rotate : LerpAngle(rotation, tagData.rotate, share));
    if (animateScale) draggable->SetScale(Vector2{1, 1} * (1 - share));
    co_await NextFrame();
    if (!GoesOn(draggable, glide)) co_return;
  }
  draggable->SetLocalRotation(tagData.rotate);  // also when the others on the bench have cut it short

  // Before the listeners are told, so that one of them can send the toy on and a new glide isn't
  // ended here.
  EndGlide(*draggable);
  UpdateSorting();
  if (playSound) PlayReceiveSound(draggable, tagData);
  isPlayingSoundThisReceive = playSound;  // others may have come meanwhile
  draggable->ReceivedBySocket(*this, &tagData, playSound);
  if (draggable) OnReceivedObject(*this, *draggable);
}

// ---- Those on a bench slide apart

void TYSocket::SortCharacters() {
  if (!AcceptMultipleObjects() || objectsSplits < 2 || !Collider()) return;
  // A newcomer changes who sits where, so a sort that is under way starts afresh.
  StopRoutine(sortCorutine);
  sortCorutine = StartRoutine(YSortItems());
}

int TYSocket::GetClosest(const std::vector<float>& positions, float position) {
  // Of two that are equally close, the first in the list wins.
  auto closest = std::ranges::min_element(positions, {}, [&](float each) { return std::abs(each - position); });
  return closest == positions.end() ? -1 : static_cast<int>(closest - positions.begin());
}

// The closest seat to which nobody else is closer, or else the last one that it looked at.
static float FindSeat(const TYDraggableObject& toy, const std::vector<Ref<TYDraggableObject>>& all,
                      std::vector<float> seats) {
  // With seats at 1, 3 and 5 and toys at 1.2 and 1.4, the second toy loses seat 1, since 0.2 is
  // less than 0.4, and gets 3. The seats are a copy, so striking one out affects nobody else.
  for (;;) {
    auto closest = seats.begin() + TYSocket::GetClosest(seats, toy.WorldPositionX());
    float seat = *closest, distance = std::abs(seat - toy.WorldPositionX());
    bool isAnothers = std::ranges::any_of(
        all, [&](auto& other) { return other && std::abs(seat - other->WorldPositionX()) < distance; });
    seats.erase(closest);
    if (!isAnothers || seats.empty()) return seat;
  }
}

Routine TYSocket::YSortItems() {
  const auto characters = socketDraggablesList;
  if (characters.empty()) co_return;
  Bounds bench = Collider()->Bounds();
  float width = bench.size.x / static_cast<float>(objectsSplits);
  std::vector<float> seats;
  for (int i = 0; i < objectsSplits; ++i) {
    // The middle of each seat: a bench from 0 to 6 with 3 splits gives 1, 3 and 5.
    seats.push_back(bench.Min().x + (static_cast<float>(i) + 0.5f) * width);
  }
  for (float share = 0; share < 1;) {
    std::vector<float> targets;
    // Chosen anew in each frame, as everybody moves. The 0 for a destroyed toy only keeps the
    // indices in step.
    for (auto& each : characters) targets.push_back(each ? FindSeat(*each, characters, seats) : 0);
    share = std::min(share + Clock::FrameSeconds() * 2.2f, 1.f);
    for (size_t i = 0; i < characters.size(); ++i) {
      auto& character = characters[i];
      // Someone may have been lifted off the bench since the list was copied.
      if (!character || !Holds(*character)) continue;
      // It starts from the present position, not the first one, so the pace isn't even; at a share
      // of 1 it lands exactly on the seat.
      character->SetWorldPositionX(Lerp(character->WorldPositionX(), targets[i], share));
      if (GoToAnchorY) character->SetWorldPositionY(Lerp(character->WorldPositionY(), WorldPositionY(), share));
    }
    co_await NextFrame();
  }
}

// ---- Sound

void TYSocket::PlayReceiveSound(Ref<TYDraggableObject> draggable, const TYSocketTag& tagData) {
  auto sounds = TYSoundManager::Instance();
  if (!sounds) return;
  // The socket's own clip comes first, then the tag's at the toy's volume, then the toy's drop
  // sound at its pitch. Without any of them it stays silent.
  Ref<AudioClip> clip = recieveClip;
  float volume = recieveVolume, pitch = 1;
  if (!clip && tagData.enterClip) {
    clip = tagData.enterClip;
    if (draggable) volume = draggable->dropSoundVolume;
  } else if (!clip && draggable) {
    if (auto* drop = sounds->GetDropData(draggable->dropSound)) clip = drop->clip;
    pitch = draggable->dropPitch;
  }
  if (!clip) return;
  audioController = sounds->Get(clip, {.volume = volume, .is3D = true, .target = transform});
  if (!audioController) return;
  audioController->SetVolume(volume);
  audioController->SetPitch(pitch);
  audioController->transform.SetLastSibling();
  audioController->Play();
}

}
