/*
 * Small responders that tie a socket, a hovering region or a spawner to something that is seen or
 * heard. The behaviours hook their handlers up in OnStarted, while the podium overrides the
 * responses of its base. The ball and the lamp ask their sockets what they hold at that moment and
 * don't count arrivals, so it doesn't matter in which order things come and go.
 */
#include "locations/school/socket_props.h"

#include "core/lower_case.h"
#include "core/motions.h"
#include "core/pool/click_spawner.h"
#include "core/rest.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/characters/character_controller.h"
#include "extensions/pets/garden/seed_hole.h"

namespace Tillory::Custom {

// ---- Ball on a string

constexpr float sideDegrees = 39.6f;

void TYCSchoolMovingBall::OnStarted() {
  if (!Needs(stringWithBall.Target(), "the string")) return;
  RestsHere(stringWithBall.Target()->transform);
  for (auto& place : {left, right}) {
    place->OnReceivedObject.Add(*this, &TYCSchoolMovingBall::Watch);
    place->OnRemovedObject.Add(*this, &TYCSchoolMovingBall::Watch);
  }
}

// Serves arrivals and departures at both places. Only the first to come and the last to go change
// anything: a second arrival returns early and leaves the swing in its rhythm.
void TYCSchoolMovingBall::Watch() {
  bool isPlayed = !left->Toys().empty() || !right->Toys().empty();
  if (isPlayed == isPlaying) return;
  isPlaying = isPlayed;
  // Swing has no end of its own, so it must be stopped before the string is turned back, or both
  // would turn it.
  StopAllRoutines();
  StartRoutine(isPlaying ? Swing() : TurnTo(stringWithBall.Target(), 0, 0.1f, Ease::easeOutElastic));
}

Routine TYCSchoolMovingBall::Swing() {
  auto ball = stringWithBall.Target();
  co_await TurnTo(ball, sideDegrees, 0.2f);
  // From 39.6 degrees it turns by -79.2 to -39.6, then by 79.2 back again.
  for (float swing = -2 * sideDegrees;; swing = -swing) co_await TurnBy(ball, swing, 0.4f);
}

// ---- Grow lamp

void TYCSchoolPlantGrowing::OnStarted() {
  if (potSocket) {
    potSocket->OnReceivedObject.Add(*this, &TYCSchoolPlantGrowing::PotSocket_OnReceivedObject);
    potSocket->OnRemovedObject.Add(*this, &TYCSchoolPlantGrowing::PotSocket_OnRemovedObject);
  }
  TapSwitch::OnStarted();
}

void TYCSchoolPlantGrowing::Show() {
  if (offIndicator.Target()) offIndicator.Target()->SetActive(!isOn);
  if (lightray.Target()) lightray.Target()->SetActive(isOn);
  // A pot that already stands here follows the lamp. The two handlers see to those that come and
  // go.
  if (auto pot = potSocket ? potSocket->FirstToy() : nullptr) OpenPot(*pot, isOn);
}

void TYCSchoolPlantGrowing::OpenPot(TYDraggableObject& pot, bool isOpen) {
  auto hole = pot.GetComponentBelow<Extensions::TYESeedHole>(true);
  if (!hole) return;
  hole->SetCollider(isOpen);
  if (!hole->plantPreview) return;
  for (auto& picture : hole->plantPreview->GetComponentsBelow<SpriteRenderer>(true)) picture->SetEnabled(isOpen);
}

// ---- Podium

void TYCSchoolSocketAcceptPlaySound::OnReceivedObject(TYSocket& socket, TYDraggableObject& toy) {
  if (!toy.GetComponent<Extensions::TYECharacterController>()) return;
  // A loop starts again even then, as it lasts until they step down.
  if (!loop && !socket.IsPlayingSoundThisReceive()) return;  // they stood there before the restart
  audContr.Play();
  if (part) part->Play();
}

void TYCSchoolSocketAcceptPlaySound::OnRemovedObject(TYSocket&, TYDraggableObject&) {
  audContr.Stop();
  if (part) part->Stop();
}

// ---- Paper and tray

void TYCSchoolWriteOnPaper::OnStarted() {
  if (auto hoverArea = GetComponent<TYHovering>(); Needs(hoverArea, "its region"))
    hoverArea->OnDraggableEnterRegion.Add(*this, &TYCSchoolWriteOnPaper::HoverArea_OnDraggableEnterRegion);
}

void TYCSchoolWriteOnPaper::HoverArea_OnDraggableEnterRegion(Sender, TYDraggableObject& pen, Vector2) {
  std::pair<std::string_view, RSceneObject*> grades[] = {
      {"blue", &blueGrade}, {"red", &redGrade}, {"yellow", &yellowGrade}};
  // The first match counts, in the order blue, red, yellow. A name with none of these leaves the
  // marks as they are.
  auto given = std::ranges::find_if(grades, [&](auto& grade) { return HasWord(pen.object.name, grade.first); });
  if (given == std::end(grades)) return;
  for (auto& grade : grades) {
    // Compares addresses, so just the matching entry is switched on and an earlier mark in another
    // colour goes.
    if (auto mark = grade.second->Target()) mark->SetActive(&grade == given);
  }
}

void TYCSchoolPlaySoundOnTrayFoodSpawn::OnStarted() {
  if (auto spwner = GetComponent<TYClickSpawner>(); Needs(spwner, "its spawner"))
    spwner->OnDraggableSpawned.Add(*this, &TYCSchoolPlaySoundOnTrayFoodSpawn::Spwner_OnDraggableSpawned);
}

void TYCSchoolPlaySoundOnTrayFoodSpawn::Spwner_OnDraggableSpawned() {
  PlaySound(spwnSound, {.is3D = true, .target = transform});
}

}
