/*
 * Hands out a heart from a tapped parcel and keeps letter boxes supplied. A tap starts one routine
 * that flies the heart, adds it to the hearts, puffs and then resets the parcel; a save goes
 * straight to that reset. The letter part keeps at most one waiting routine, started at the
 * beginning and again when the spawner reports new items.
 */
#include "locations/apartment/post.h"

#include "core/pick.h"
#include "core/rewards/presenting.h"
#include "core/sockets/socket.h"
#include "core/toys/in_use.h"
#include "engine/machines/state_machine.h"
#include "engine/time/tween.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/rewards/hearts_bar.h"

namespace Tillory::Custom::Apartment {

void TYCApartmentGiftBox::OnPointerDown(Sender, Vector2) {
  if (!isOpen) StartRoutine(FlyToBox());
}

Routine TYCApartmentGiftBox::FlyToBox() {
  isOpen = true;
  SetCollider(false);
  if (auto bar = TYHeartsUI::Instance()) bar->OpenHeartBar();
  startPos = heart->transform.Position();
  Tween::MoveTo(*heart, {.value = Vector3{Vector2(flyHere->Position()), 0}});
  AddHearts(1);
  co_await Seconds(1);
  PlayParticle();
  co_await Seconds(0.2f);
  ResetBox();
}

void TYCApartmentGiftBox::PlayParticle() {
  if (auto inst = GetComponent<Extensions::TYEInstantiateParticleSystem>()) inst->Play();
}

void TYCApartmentGiftBox::ResetBox() {
  // The flag lets each opening be reset once: a save during the flight does it early, and a save
  // with an untouched parcel changes nothing.
  if (!std::exchange(isOpen, false)) return;
  SetCollider(true);
  if (Needs(NumOfChilds() >= 3, "its third child")) {
    transform.Child(0).object.SetActive(true);
    transform.Child(2).object.SetActive(false);
  }
  PlaySound(poofSound);
  PlayParticle();
  auto parent = transform.Parent();
  if (auto parentFSM = parent ? parent->GetComponent<StateMachine>() : nullptr) parentFSM->Send("OnSendClick");
  if (heart) {
    // Stopped first, or a flight still under way would carry the heart off from startPos again.
    Tween::Stop(*heart);
    heart->transform.SetPosition(startPos);
  }
  SetActive(false);
}

// ---- Letters

static bool TakesNoLetter(const Ref<Transform>& spot) {
  // An empty entry counts as taken, so Spawn drops it with the full boxes.
  if (!spot) return true;
  auto socket = spot->GetComponent<TYSocket>();
  return socket ? !socket->Toys().empty() : CountToysOn(*spot) > 0;
}

void TYCApartmentLetterSpawner::OnStarted() {
  Fill(spawner);
  if (!Needs(spawner, "a spawner") || !Needs(waitTime > 0, "waitTime")) return;
  spawner->OnHaveItemsAgain.Add(*this, &TYCApartmentLetterSpawner::SpawnLetters);
  SpawnLetters();
}

void TYCApartmentLetterSpawner::SpawnLetters() {
  if (!std::exchange(isWaiting, true)) StartRoutine(Spawn());
}

Routine TYCApartmentLetterSpawner::Spawn() {
  do {
    co_await Seconds(static_cast<float>(waitTime));
    // A copy, so that the boxes dropped for this round are candidates again in the next.
    auto spots = spawnTargets;
    std::erase_if(spots, TakesNoLetter);
    // In a do-while this jumps to the condition: with every box full it waits another waitTime as
    // long as letters are left.
    if (spots.empty()) continue;
    spawner->spawnTarget = Pick(spots);
    spawner->GenerateNewItem();
  } while (spawner->AvailItemsCount() > 0);
  isWaiting = false;
}

}
