/*
 * Keeps blankets, pillows and sockets of the beds in step with who lies in them. In the beds built
 * on PillowBed, each arrival or departure at the sleep socket leads to UpdateBed, which shows the
 * blanket and dents the pillows; Init has to run first, as it finds the pillows and adds the
 * listeners. The red bed adds an open state that decides which sockets can be reached. The bed for
 * two only switches its blankets, and the loose blanket swaps its own picture.
 */
#include "locations/hotel/beds.h"

#include "core/listen_once.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "core/toys/person.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "extensions/characters/occupant.h"
#include "extensions/stacking/socket_targets.h"
#include "extensions/toys/small_props.h"
#include "save/sharing.h"

namespace Tillory::Custom::Hotel {

using Extensions::TYEMultipleSocketTarget;
using Extensions::TYEPillow;

static bool IsTaken(const Ref<TYSocket>& place) { return static_cast<bool>(Extensions::Occupant(place)); }

// ---- Pillows

void PillowBed::OnStarted() {
  Init();
  UpdateBed();
}

void PillowBed::Init() {
  if (sleepSocket) {
    // UpdateBed is virtual, so this listener reaches the override of the actual bed, such as the
    // one in TYEBed that also switches the socket's collider.
    sleepSocket->OnReceivedObject.Add(*this, &PillowBed::UpdateBed);
    sleepSocket->OnRemovedObject.Add(*this, &PillowBed::UpdateBed);
  }
  if (!pillowSocket) return;
  auto lyingOn = [](const Ref<TYEMultipleSocketTarget>& spot) {
    return spot ? spot->GetComponentBelow<TYEPillow>() : nullptr;
  };
  pillow1 = lyingOn(pillowTarget1);
  pillow2 = lyingOn(pillowTarget2);
  pillowSocket->OnReceivedObject.Add(*this, &PillowBed::HandleRecievePillow1);
  pillowSocket->OnRemovedObject.Add(*this, &PillowBed::HandleRemovePillow1);
}

void PillowBed::HandleRecievePillow1(Sender, TYDraggableObject& toy) {
  auto pillow = toy.GetComponent<TYEPillow>();
  if (pillow && pillow != pillow1 && pillow != pillow2) {
    // Pillows fill the first free slot in order of arrival, whichever side they lie on. A third
    // one is not tracked and never gets a dent.
    if (!pillow1 && pillowTarget1)
      pillow1 = pillow;
    else if (!pillow2 && pillowTarget2)
      pillow2 = pillow;
  }
  UpdateBed();
  toy.Physics()->UpdateDragCollider();
}

void PillowBed::HandleRemovePillow1(Sender, TYDraggableObject& toy) {
  // Clearing the slot lets the next pillow take it.
  for (auto* pillow : {&pillow1, &pillow2}) {
    if (!*pillow || &(*pillow)->object != &toy.object) continue;
    (*pillow)->SetState(1, false);
    *pillow = nullptr;
  }
}

bool PillowBed::InBed() const { return IsTaken(sleepSocket); }

void PillowBed::UpdateBed() {
  if (auto blanket = Blanket()) blanket->SetActive(InBed());
  ShowPillow(pillow2, target2);
  ShowPillow(pillow1, target1);
}

void PillowBed::ShowPillow(const Ref<TYEPillow>& pillow, const Ref<TYEMultipleSocketTarget>& side) {
  if (!pillow || !pillow->TYO() || !side) return;
  auto sleepers = side->DraggablesList();
  bool isDented = std::ranges::any_of(sleepers, [&](auto& sleeper) { return Dents(*sleeper); });
  pillow->SetState(isDented, true);
  // The offset depends on anybody lying there, not on a dent: in a TYEBedOptimized a pet moves the
  // picture but leaves the pillow undented.
  if (auto pictures = pillow->TYO()->Sprites(); pictures && !sleepers.empty()) pictures->SetLocalPosition(pillowOffset);
}

bool TYEBedOptimized::Dents(const TYDraggableObject& sleeper) const {
  return static_cast<bool>(sleeper.GetComponent<IPerson>());
}

// ---- The plain bed

Ref<SceneObject> TYEBed::Blanket() const {
  if (!Needs(blanket, "its blanket")) return nullptr;
  return blanket->object;
}

void TYEBed::UpdateBed() {
  PillowBed::UpdateBed();
  // An occupied bed turns its own socket off, which is what limits it to one sleeper.
  if (sleepSocket) sleepSocket->SetCollider(IsMade() && !InBed());
}

// ---- The red bed

void TYCRedbed::OnStarted() {
  // Only Init is called, not the base OnStarted, so that the sockets are set for the open or shut
  // bed before UpdateBed looks at them.
  Init();
  auto button = GetComponent<TYClickableObject>();
  if (Needs(button, "its button")) button->OnPointerUp.Add(*this, &TYCRedbed::HandleClick);
  open ? ShowSockets() : HideSockets();
  UpdateBed();
  hasStarted = true;
  Play(1);
}

// An animator that was switched off has forgotten its state.
void TYCRedbed::OnEnabled() {
  // Before OnStarted has run there is nothing to restore, as it plays the state itself.
  if (hasStarted) Play(1);
}

// A start of 1 jumps to the end of the movement, for a bed that is already open or shut; 0 plays
// it from the beginning, after a tap.
void TYCRedbed::Play(float start) { Ranim->Play(open ? "Open" : "Close", start); }

void TYCRedbed::HandleClick() {
  if (open && !Checksockets()) return;
  // The flag changes first because Play, the sockets and the sound below all go by it.
  open = !open;
  Play(0);
  open ? ShowSockets() : HideSockets();
  PlaySound(open ? openSound : closeSound);
}

bool TYCRedbed::Checksockets() const {
  return !InBed() && !IsTaken(pillowSocket) && std::ranges::none_of(sitSockets, IsTaken);
}

void TYCRedbed::ShowSockets() {
  for (auto& seat : sitSockets) seat->SetCollider(true);
  if (pillowSocket) pillowSocket->SetCollider(true);
  // A sleeper keeps this collider off, the same rule as in UpdateBed.
  if (sleepSocket) sleepSocket->SetCollider(!InBed());
}

void TYCRedbed::HideSockets() {
  auto hide = [](const Ref<TYSocket>& place) {
    if (!place) return;
    place->DiscardAll();
    place->SetCollider(false);
  };
  hide(sleepSocket);
  std::ranges::for_each(sitSockets, hide);
  // Unlike the other sockets, this one is not emptied, so pillows stay in the bed.
  if (pillowSocket) pillowSocket->SetCollider(false);
}

void TYCRedbed::SetColliderState(bool state) {
  // The sockets show only if the bed is open and state is true. Every other case hides them, which
  // also discards whoever sits or sleeps there.
  open&& state ? ShowSockets() : HideSockets();
  if (auto button = GetComponent<TYClickableObject>()) button->SetCollider(open == state);
}

// ---- The bed for two

void TYCHotelBed::OnStarted() {
  sleepSocket1->OnReceivedObject.Add(*this, &TYCHotelBed::HandleAdd1);
  sleepSocket1->OnRemovedObject.Add(*this, &TYCHotelBed::HandleRemove1);
  sleepSocket2->OnReceivedObject.Add(*this, &TYCHotelBed::HandleAdd2);
  sleepSocket2->OnRemovedObject.Add(*this, &TYCHotelBed::HandleRemove2);
  // Loading can change who lies in the bed, so both blankets are then set afresh from the sockets.
  TYSharing::Instance().onAfterLoad.Add(*this, &TYCHotelBed::HandleLoad);
  HandleLoad();
}

void TYCHotelBed::HandleLoad() {
  SetBlanket(IsTaken(sleepSocket1), 0);
  SetBlanket(IsTaken(sleepSocket2), 1);
}

void TYCHotelBed::SetBlanket(bool en, int num) {
  if (auto& blanket = num == 0 ? blanket1 : blanket2; blanket.IsAssigned()) blanket.Target()->SetActive(en);
}

// ---- A loose blanket

void TYCBlanket::TakeUp() {
  Show(sprite0, false);
  // The collider is updated after the picture has changed, here and when the blanket is spread
  // out.
  Draggable()->Physics()->UpdateDragCollider();
}

void TYCBlanket::OnOverSocketRecieve(TYDraggableObject& toy, TYSocket& socket) {
  // In a socket without this tag the blanket keeps the picture it had in the hand.
  if (!socket.HasTag(socketType)) return;
  SetState(true);
  toy.Physics()->UpdateDragCollider();
}

void TYCBlanket::SetState(bool state) { Show(sprite1, state); }

void TYCBlanket::Show(const Ref<Sprite>& picture, bool isSpread) {
  auto pictures = Draggable() ? Draggable()->Sprites() : nullptr;
  if (!Needs(pictures && pictures->MainSprite(), "its picture")) return;
  pictures->MainSprite()->sprite = picture;
  if (inBedSprite) inBedSprite->object.SetActive(isSpread);
}

}
