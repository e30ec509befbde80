#include "extensions/food/cereal.h"

#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "engine/effects/particle_renderer.h"
#include "extensions/food/bowls.h"

namespace Tillory::Extensions {

void TYECereal::OnStarted() {
  if (instPs) cerealParticle = instPs->ParticleSystem();
  if (!Needs(Fill(tyo), "a toy")) return;
  tyo->OnOverSocketEnter.Add(*this, &TYECereal::HandleEnter);
  tyo->OnOverSocketHold.Add(*this, &TYECereal::HandlePour);
  tyo->OnOverSocketExit.Add(*this, &TYECereal::HandleReset);
  tyo->OnPointerUp.Add(*this, &TYECereal::HandleReset);
}

void TYECereal::HandleEnter(Sender, TYSocket& socket) {
  if (!Needs(cerealParticle, "instPs")) return;
  bowl = socket.GetComponentAbove<TYEBowl>();
  if (!bowl) return;
  if (bowl->FoodLevel() < 1 && !fillSoundController.IsPlaying()) fillSoundController.Play(addItemDelay);
  CallLater("SwitchRecieve", 0.5f);
}

void TYECereal::SwitchRecieve() {
  canRecieve = true;
  CallLater("SwitchRecieve", 0.1f);
}

void TYECereal::HandlePour(Sender, TYSocket& socket) {
  if (!bowl) return;
  if (bowl->FoodLevel() >= 1) {
    HandleReset();
    if (!std::exchange(actionCalled, true)) OnFinnished(*this);
    return;
  }
  actionCalled = false;
  auto* entry = tyo->CurrentSocketTag();
  SetWorldPosition(socket.WorldPosition() + Vector2{-0.2f, 0.3f} + (entry ? entry->offset : Vector2()));
  if (tyo->Sprites()) tyo->Sprites()->SetLocalRotation(leftPour ? 60 : -60);
  if (!std::exchange(canRecieve, false)) return;
  StartParticle();
  StartRoutine(IEAddItem(bowl));
}

void TYECereal::StartParticle() {
  if (!cerealParticle || cerealParticle->IsEmitting()) return;
  cerealParticle->Play();
  if (auto renderer = cerealParticle->GetComponent<ParticleRenderer>()) renderer->sortingOrder = tyo->SortingOrder();
}

Routine TYECereal::IEAddItem(Ref<TYEBowl> myBowl) {
  co_await Seconds(addItemDelay);
  if (myBowl && myBowl == bowl) myBowl->AddItemAndMat(cerealSprite);
}

void TYECereal::HandleReset() {
  fillSoundController.Stop();
  CancelCalls();
  if (cerealParticle) cerealParticle->Stop();
  if (tyo->Sprites()) tyo->Sprites()->SetLocalRotation(0);
}

}
