/*
 * Makes instruments sound and show particles while a character has them in a slot, with their
 * tunes on one shared beat. Slot events set the player, and Follow ties the toy to that
 * character's visible, invisible and drawer events. TYEInstrument pauses and resumes its tune,
 * whereas TYEDrum lets a loop run on and changes its volume. Drum and sticks need each other:
 * whichever arrives second finds the other through the wearer's slots and starts the music. The
 * remaining toys adjust their own angle or the sorting order of their slot.
 */
#include "extensions/toys/instruments.h"

#include "core/optional_parts.h"
#include "core/sound/audio_controller.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/characters/character_controller.h"
#include "extensions/characters/wearables/mannequin.h"
#include "save/sharing.h"

namespace Tillory::Extensions {

// Moves a tune by half a beat at most, so that all who play do so in time.
static void FallInWithBand(OwnSound& tune) {
  constexpr double beatSeconds = 0.4;
  if (!tune.IsPlaying()) return;
  AudioSource& source = *tune.Controller()->Source();
  // The remainder lies between -0.2 and 0.2, and adding it leaves the tune a whole number of beats
  // from the clock. At 1.0 in the tune and 10.3 on the clock, 9.3 is 23 beats and 0.1, so the tune
  // moves to 1.1.
  double time = source.Time() + std::remainder(Clock::RealNow() - source.Time(), beatSeconds);
  // The length is added first since the shift can fall before the start: -0.1 in a tune of 8
  // seconds becomes 7.9.
  source.SetTime(static_cast<float>(std::fmod(time + tune.Length(), tune.Length())));
}

// Drops the old player's handlers before it adds new ones, so a call for the same player, as with
// a second drumstick, doesn't register them twice.
void TYEPlayedBySomebody::Follow(const Ref<TYECharacterController>& player) {
  if (followed) {
    followed->OnBecameVisible.Remove(*this, &TYEPlayedBySomebody::HandleVisible);
    followed->OnBecameInvisible.Remove(*this, &TYEPlayedBySomebody::HandleInvisible);
    followed->onManualAddToMenu.Remove(*this, &TYEPlayedBySomebody::HandleInvisible);
  }
  followed = player;
  if (!followed) return;
  followed->OnBecameVisible.Add(*this, &TYEPlayedBySomebody::HandleVisible);
  followed->OnBecameInvisible.Add(*this, &TYEPlayedBySomebody::HandleInvisible);
  followed->onManualAddToMenu.Add(*this, &TYEPlayedBySomebody::HandleInvisible);
  CallLater("LookIntoDrawer", 0.05f);
}

// Who was saved in the drawer gets back into it only after their slots have started, and without telling anybody.
void TYEPlayedBySomebody::LookIntoDrawer() {
  if (followed && followed->IsInMenu()) HandleInvisible();
}

// ---- Any instrument

void TYEInstrument::OnCreated() {
  TYInteractive::OnCreated();
  FillFromCildren(psInst);
  ac.SetVolume(volume);
  isPlaying = false;  // until its slot takes it back
}

void TYEInstrument::OnStarted() { TYSharing::Instance().onAfterSave.Add(*this, &TYEInstrument::AfterSave); }

void TYEInstrument::OnOverSocketRecieve(TYDraggableObject&, TYSocket& socket) {
  // Not in a bag that somebody holds.
  auto owner = [&]<class Holder>(Ref<Holder> holder) {
    // Climbs from the slot's parent to the holder. Another socket on the way means that the slot
    // belongs to something carried, and then there is no owner.
    for (auto* above = socket.transform.ParentPointer(); holder && above; above = above->ParentPointer()) {
      if (above->GetComponent<TYSocket>()) return Ref<Holder>();
      if (above == &holder->transform) break;
    }
    return holder;
  };
  character = owner(socket.GetComponentAbove<TYECharacterController>());
  mannequin = owner(socket.GetComponentAbove<TYECharacterMannequin>());
  Follow(character);
  if (character) PlayEffects();
  HandleHands(socket, false);
}

void TYEInstrument::OnRemovedFromSocket(TYDraggableObject&, TYSocket& socket) {
  // Has to run before the two owners are cleared, since HandleHands finds the slots through them.
  HandleHands(socket, true);
  if (character) StopEffects();
  Follow(character = nullptr);
  mannequin = nullptr;
}

void TYEInstrument::HandleHands(const TYSocket& holding, bool enable) {
  auto* slots = character ? &character->socketData : mannequin ? &mannequin->socketData : nullptr;
  if (!slots) return;
  using enum DisableHands;
  std::vector<Ref<TYSocket>> hands;
  if (disableHands == Left || disableHands == Both) hands.push_back(slots->leftHand);
  if (disableHands == Right || disableHands == Both) hands.push_back(slots->rightHand);
  // The holding hand stays as it is: with Both and the toy in the left hand, only the right is
  // emptied and closed. Removal passes the same socket, so the same hand opens again.
  std::erase_if(hands, [&](auto& hand) { return !hand || hand.Get() == &holding; });
  // Both let go first: what falls out of one may open the other.
  for (auto& hand : hands) {
    if (!enable) hand->DiscardAll();
  }
  for (auto& hand : hands) hand->SetCollider(enable);
}

void TYEInstrument::PlayEffects() {
  if (character && character->IsInMenu()) return;
  if (auto tune = ac.Controller(); tune && !tune->IsPlaying()) {
    tune->Source()->Resume();
    ac.KeepPlaying();
    // Comes last, as FallInWithBand skips a tune that isn't playing.
    FallInWithBand(ac);
  }
  SetPlaying(true);
}

void TYEInstrument::StopEffects() {
  if (auto tune = ac.Controller()) tune->Source()->Stop();  // also a paused one begins anew
  SetPlaying(false);
}

void TYEInstrument::HandleInvisible() {
  if (ac.IsPlaying()) ac.Controller()->Source()->Pause();
  SetPlaying(false);
}

void TYEInstrument::SetPlaying(bool value) {
  isPlaying = value;
  PlayOrStop(psInst, value);
}

void TYEInstrument::OnBeforeSave() {
  ac.SetVolume(0);
  CallLater("AfterSave", 0);  // a save that fails tells nobody
}

void TYEInstrument::AfterSave() { ac.SetVolume(volume); }

// ---- Drum and sticks

static Ref<TYEDrum> DrumWornBy(const Ref<TYECharacterController>& person) {
  auto worn = person && person->socketData.accesory ? person->socketData.accesory->FirstToy() : nullptr;
  return worn ? worn->GetComponent<TYEDrum>() : nullptr;
}

void TYEDrum::OnStarted() {
  // Mutes first, so that the loop starts unheard.
  StopMusic();
  ac.Play();
}

bool TYEDrum::IsBeaten() const {
  auto wearer = GetComponentAbove<TYECharacterController>();
  // The first test also proves that there is a wearer with an accessory slot, which the second one
  // dereferences.
  return DrumWornBy(wearer).Get() == this && TYEDrumSticks::CheckNrOfDrumSticks(*wearer->socketData.accesory) > 0;
}

void TYEDrum::OnOverSocketRecieve(TYDraggableObject&, TYSocket&) {
  if (IsBeaten()) PlayMusic();
}

void TYEDrum::PlayMusic() {
  Follow(tempChar = GetComponentAbove<TYECharacterController>());
  SetPlaying(true);
}

void TYEDrum::StopMusic() {
  // With nobody to follow, coming back into view doesn't start the drum again; a stick or the drum
  // has to be received anew.
  Follow(tempChar = nullptr);
  SetPlaying(false);
}

void TYEDrum::SetPlaying(bool value) {
  isPlaying = value;
  ac.SetVolume(value ? 1 : 0);
  if (value) {
    ac.KeepPlaying();  // it may have been switched off, in a bag
    FallInWithBand(ac);
  }
  PlayOrStop(GetComponentBelow<ParticleSystem>(), value);
}

int TYEDrumSticks::CheckNrOfDrumSticks(const TYSocket& sock) {
  auto person = sock.GetComponentAbove<TYECharacterController>();
  if (!person) return 0;
  int sticks = 0;
  for (auto& hand : person->socketData.Hands()) {
    for (auto& toy : hand->Toys()) sticks += toy->GetComponent<TYEDrumSticks>() ? 1 : 0;
  }
  return sticks;
}

void TYEDrumSticks::OnOverSocketRecieve(TYDraggableObject&, TYSocket& socket) {
  auto drum = DrumWornBy(socket.GetComponentAbove<TYECharacterController>());
  if (drum && CheckNrOfDrumSticks(socket) > 0) drum->PlayMusic();
}

void TYEDrumSticks::OnRemovedFromSocket(TYDraggableObject&, TYSocket& socket) {
  auto drum = DrumWornBy(socket.GetComponentAbove<TYECharacterController>());
  // Expects the leaving stick to be out of the hand's list already: with another still held the
  // count is 1 and the drum goes on.
  if (drum && CheckNrOfDrumSticks(socket) == 0) drum->StopMusic();
}

// ---- How they are held

void TYEFlute::RotateFlute() {
  auto hand = Draggable() ? Draggable()->HoldingSocket() : nullptr;
  auto person = hand ? hand->GetComponentAbove<TYECharacterController>() : nullptr;
  if (!person || !person->socketData.mouth || hand->DraggableParent() != person->DraggableObject()) return;
  Vector2 way = person->socketData.mouth->WorldPosition() - hand->WorldPosition();
  // With x before y, a mouth at (0, 1) from the hand gives 0, at (1, 1) gives 45 and at (-1, 1)
  // gives -45.
  SetLocalRotation(std::atan2(way.x, way.y) * radiansToDegrees);
}

void TYEWornInFront::OnOverSocketRecieve(TYDraggableObject&, TYSocket& socket) {
  if (!socket.socketTag.IsEqual(TYTagsDefinitions::DefaultSocketTags::CharAccessory)) return;
  // A slot that already stands at order must not overwrite the stored value: one that had 5 is set
  // to 75, and if the toy is received there again, 5 remains.
  if (socket.SortingOrder() != order) slotOrder = socket.SortingOrder();
  socket.SetSortingOrder(order);
}

void TYEWornInFront::OnRemovedFromSocket(TYDraggableObject&, TYSocket& socket) {
  if (socket.socketTag.IsEqual(TYTagsDefinitions::DefaultSocketTags::CharAccessory)) socket.SetSortingOrder(slotOrder);
}

}
