/*
 * Makes a held bottle pour. HandlePour is reached through the toy's slot events or, with
 * useRaycast, through a search under the tip, and starts YPour, a timed routine that moves liquid
 * until the bottle is empty or the item full. When that ends by itself, pouring stays true until
 * the bottle has turned back, which keeps a second pour from starting. Leaving the slot, letting
 * go and saving end it early.
 */
#include "extensions/food/bottle.h"

#include "core/sockets/socket.h"
#include "core/start/game_manager.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "engine/time/timed.h"
#include "extensions/household/tools.h"
#include "save/sharing.h"

namespace Tillory::Extensions {

void TYEBottle::OnCreated() {
  TYInteractive::OnCreated();
  TYSharing::Instance().onAfterLoad.Add(*this, &TYEBottle::OnAfterLoad);
  // Where sharing is off it doesn't wait for the event; inited keeps it from filling twice.
  if (auto game = TYGameManager::Instance(); game && !game->enableSharing) OnAfterLoad();
}

void TYEBottle::OnStarted() {
  NameMouths();
  if (particle && particle->ParticleSystem()) waterParticle = particle->ParticleSystem();
  StopParticles();
  LiquidSetup();
  if (targetPoint) {
    wateringPoint = targetPoint->transform.LocalPosition();
    rotatePoint = targetPoint->transform.LocalEulerAngles();
  }
  if (!tyo) return;
  tyo->OnPointerDown.Add(*this, &TYEBottle::HandlePickedUp);
  tyo->OnPointerHold.Add(*this, &TYEBottle::HandleHeld);
  tyo->OnPointerUp.Add(*this, &TYEBottle::HandleReleased);
  tyo->OnOverSocketEnter.Add(*this, &TYEBottle::HandleOverSocket);
  tyo->OnOverSocketHold.Add(*this, &TYEBottle::HandleHeldOverSocket);
  tyo->OnOverSocketExit.Add(*this, &TYEBottle::StopDrink);
  tyo->OnDestroyEvent.Add(*this, &TYEBottle::StopFilling);
  tyo->OnDestroyEvent.Add(*this, &TYEBottle::ComeToRest);
}

void TYEBottle::OnAfterLoad() {
  if (!std::exchange(inited, true) && autoRefill && scale <= 0.001f) FillAll();
}

void TYEBottle::OnBeforeSave() {
  inited = false;
  if (pouring) StopFilling();
  ComeToRest();
}

bool TYEBottle::Pour(float speed) {
  if (infinite) return true;
  // An empty bottle stops here, so onConsumed comes once, from the pour that took the last of it.
  if (scale <= 0) return false;
  bool fits = TYEVessel::Pour(speed);
  if (scale > 0) return fits;
  onConsumed();
  RefillLater();
  return fits;
}

// ---- In the hand

void TYEBottle::HandlePickedUp() {
  if (!targetPoint) return;
  targetPoint->transform.SetPosition({WateringPoint(), 0});
  targetPoint->SetEnabled(true);
}

void TYEBottle::HandleHeld() {
  if (useRaycast) {
    auto socket = SocketFor(containersSocket.socketTag, AllUnderTip(WateringPoint(), "L_SOCKET"));
    if (!socket && pouring && wateritem) StopDrink();
    if (socket && !pouring && canPour) HandlePour(*socket);
    return;
  }
  auto target = pouring && wateritem ? wateritem->Draggable() : nullptr;
  if (!target || !target->Sprites()) return;
  if (wateritem->IsFilled()) return StopParticles();
  // The bottle goes one below the frontmost picture of its target: with pictures at 12 and 15 it
  // gets 14, between them.
  int front = 0;
  for (auto& picture : target->Sprites()->GetComponentsBelow<SpriteRenderer>())
    front = std::max(front, picture->sortingOrder);
  tyo->SetSortingOrder(front - 1);
}

void TYEBottle::HandleReleased() {
  StopDrink();
  if (targetPoint) targetPoint->SetEnabled(false);
  pouring = false;
}

bool TYEBottle::CheckSocket(const TYSocket& socket) const {
  return socket.HasTag(glassSocket) || socket.HasTag(bowlSocket);
}

void TYEBottle::HandleOverSocket(Sender, TYSocket& socket) {
  if (!CheckSocket(socket)) return;
  isOverTarget = true;
  curTime = Clock::RealNow();
}

void TYEBottle::HandleHeldOverSocket(Sender, TYSocket& socket) {
  if (isOverTarget) HandlePour(socket);
}

// ---- Pouring

void TYEBottle::HandlePour(TYSocket& socket) {
  auto owner = socket.DraggableParent();
  if (!owner) return;
  wateritem = owner->GetComponent<TYELiquidItem>();
  if (!wateritem || !canPour || !CheckSocket(socket)) return;
  // This comes before the check for pouring and waiting, so the bottle is put in its place over
  // the item during both.
  if (!useRaycast && wateritem->scale < 1 && !IsEmpty() && wateritem->waterSocket) {
    auto* entry = tyo->CurrentSocketTag();
    SetWorldPosition(wateritem->waterSocket->WorldPosition() + (entry ? entry->offset : Vector2()));
  }
  // A bottle that enters at 10.0 seconds pours from 10.5 at the earliest, so passing over a glass
  // quickly spills nothing.
  if (pouring || Clock::RealNow() - curTime < 0.5) return;
  // Else the turn back and the pour would tilt the bottle against each other.
  Timed::Kill(RotateTag());
  pouring = true;
  Timed::Start(YPour(wateritem), PourTag(), TimedSegment::Late);
}

Routine TYEBottle::YPour(Ref<TYELiquidItem> item) {
  auto goesOn = [&] { return item && !IsEmpty() && !item->IsFilled(); };
  auto pivot = [this] { return WorldPosition() + bottleEnd; };
  if (item && item->waterCollider) item->waterCollider->SetEnabled(false);
  // A full bottle starts at startTilt, an emptier one nearer to endTilt: with 60 and 120 for
  // these, one at 0.5 starts at 90.
  float startPour = Lerp(endTilt, startTilt, Clamp01(scale));
  if (goesOn()) co_await TiltIn(pivot, startPour).While(goesOn);
  if (goesOn()) {
    StartParticles();
    PlayPourSound();
  }
  while (goesOn()) {
    float speed = item->pourSpeed;
    Pour(speed);
    // Pour may have run the listeners of onConsumed, so the item is checked again. It is filled by
    // twice what is asked of the bottle: 0.1 for a pourSpeed of 0.05.
    if (item) item->Fill(speed * 2, color);
    TiltTo(pivot(), Lerp(endTilt, startPour, Clamp01(scale)));
    co_await Seconds(0.2f);
  }
  RotateBack();
}

void TYEBottle::StopDrink() {
  if (wateritem && wateritem->waterCollider) wateritem->waterCollider->SetEnabled(false);
  StopFilling();
  // With pouring false at once, a new pour may begin during the turn back, which it then kills.
  // Slot events need a fresh entry first, since isOverTarget is false too.
  pouring = isOverTarget = false;
  wateritem = nullptr;
  RotateBack();
}

void TYEBottle::RotateBack() {
  // A save can't wait for the turn, so the bottle stands up at once.
  if (TYSharing::Instance().BeforeSave()) return ComeToRest();
  Timed::Kill(RotateTag());
  Timed::Start(YRotateBack(), RotateTag(), TimedSegment::Late);
}

Routine TYEBottle::YRotateBack() {
  StopParticles();
  StopPourSound();
  co_await TurnBack();
  pouring = false;
}

void TYEBottle::ComeToRest() {
  Timed::Kill(RotateTag());
  StopParticles();
  StopPourSound();
  StandUpright();
  pouring = false;
}

void TYEBottle::StartParticles() {
  if (!waterParticle) return;
  waterParticle->main.startColor = color.WithAlpha(1);
  waterParticle->emission.enabled = true;
}

void TYEBottle::StopParticles() {
  if (waterParticle) waterParticle->emission.enabled = false;
}

}
