#include "locations/airport/ring_game.h"

#include "core/motions.h"
#include "core/optional_parts.h"
#include "core/pick.h"
#include "core/reports/analytics.h"
#include "core/reports/logging.h"
#include "core/rooms/camera_manager.h"
#include "core/touch/clickable.h"
#include "core/wait.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/object_animation.h"
#include "extensions/behaviours/sounds/sound_player.h"

namespace Tillory::Custom::Airport {

static constexpr float reach = 0.832f;  // of the plane, up and down
static constexpr Vector2 lift{0, 25};
static constexpr float firstHeight = -1.5f;  // of the fireworks, from the plane's middle
static constexpr int ringsToWin = 10, ringsInGame = 25;

// ---- TYCAirportFirework

void TYCAirportFirework::Show(bool isShown) {
  if (auto picture = GetComponent<SpriteRenderer>()) picture->SetEnabled(isShown);
}

Routine TYCAirportFirework::Launch() {
  Show(true);
  co_await Seconds(Random::Range(0.1f, 0.8f));
  co_await MoveTo(*this, posToGo->Position(), 2, Ease::easeOutExpo);
  if (auto burst = GetComponent<TYEObjectAnimation>()) burst->PlayTheAnimation();
  Show(false);
  co_await TYWaitForSeconds(0.8f);
  OnExplosion(*this);
}

// ---- TYCAirportPlaneEasterEgg

void TYCAirportPlaneEasterEgg::OnStarted() {
  planeRB = plane->GetComponent<RigidBody>();
  auto sky = bg->GetComponent<TYClickableObject>();
  if (!Needs(planeRB, "a body of its plane") || !Needs(sky, "a clickable on bg")) return;
  middle = plane->transform.LocalPosition();
  ringsHome = ringPoolGO->transform.LocalPosition();
  clickable->OnPointerDown.Add(*this, &TYCAirportPlaneEasterEgg::StartGame);
  sky->OnPointerDown.Add(*this, &TYCAirportPlaneEasterEgg::ClickedOnBG);
  for (auto& firework : fireworks) {
    auto rocket = firework->GetComponent<TYCAirportFirework>();
    if (Needs(rocket, "a firework on each of them"))
      rocket->OnExplosion.Add(*this, &TYCAirportPlaneEasterEgg::HandleExplosion);
  }
  TYCameraManager::Instance()->onRoomChanged.Add(*this, &TYCAirportPlaneEasterEgg::HandleRoomChanged);
  Prepare();
}

void TYCAirportPlaneEasterEgg::Prepare() {
  isPlaying = false;
  counter = score = endGameCounter = 0;
  ringIndex = 0;
  scoreText->text = "0";
  ringPoolGO->transform.SetLocalPosition(ringsHome);
  for (auto& ring : ringPool) {
    ring->SetActive(true);
    ring->transform.SetLocalPosition({});
  }
  for (auto& firework : fireworks) {
    Vector3 place = firework->transform.LocalPosition();
    firework->transform.SetLocalPosition({place.x, middle.y + firstHeight, place.z});
  }
  planeRB->SetSimulated(false);
  if (auto propeller = plane->GetComponent<TYEObjectAnimation>()) propeller->StopAnimation();
  plane->SetActive(true);
  bg->transform.Parent()->object.SetActive(false);  // the poster covers it: nobody needs to draw it
}

void TYCAirportPlaneEasterEgg::StartGame() {
  if (isPlaying) return;
  isPlaying = true;
  bg->transform.Parent()->object.SetActive(true);
  if (auto reports = FBManager::Instance()) reports->Analytics()->LogRoom("FlappyPlaneMinigame");
  if (bgMusic) bgMusic->Play(0);
  if (auto propeller = plane->GetComponent<TYEObjectAnimation>()) propeller->PlayTheAnimation();
  planeRB->SetSimulated(true);
  for (auto& cover : gosToDisable) {
    ShowThing(cover, false);
  }
  StartRoutine(YClampPlane());
  CallRepeatedly("SpawnCircles", 2, 2);
}

void TYCAirportPlaneEasterEgg::ClickedOnBG() {
  if (tapSound) tapSound->Play(0);
  planeRB->AddForce(lift);
}

Routine TYCAirportPlaneEasterEgg::YClampPlane() {
  while (true) {
    Transform& rings = ringPoolGO->transform;
    rings.SetLocalPosition(rings.LocalPosition() - Vector3(Clock::FrameSeconds(), 0, 0));
    Vector3 place = plane->transform.LocalPosition();
    float height = place.y - middle.y;
    if (std::abs(height) >= reach) {
      plane->transform.SetLocalPosition({middle.x, middle.y + std::copysign(reach, height), place.z});
      planeRB->SetVelocity({});
    }
    co_await NextFrame();
  }
}

void TYCAirportPlaneEasterEgg::SpawnCircles() {
  if (++endGameCounter >= ringsInGame) return ResetAll();
  auto place = Pick(spawnerPos);
  ringPool[ringIndex]->transform.SetPosition(place->transform.Position());
  ringIndex = (ringIndex + 1) % ringPool.size();
}

void TYCAirportPlaneEasterEgg::IncrementPoints() {
  if (!isPlaying || score >= ringsToWin) return;
  scoreText->text = std::to_string(++score);
  if (score == ringsToWin) EndGame();
}

void TYCAirportPlaneEasterEgg::EndGame() {
  if (auto reports = FBManager::Instance())
    reports->Analytics()->LogRoom(TYCameraManager::Instance()->CurrentRoom()->RoomName);
  TYCDebugLogDisplayer::OwnPrinter("firework sound");
  if (bgMusic) bgMusic->Stop(0);
  if (fireworksSound) fireworksSound->Play(0);
  CancelCalls("SpawnCircles");
  plane->SetActive(false);
  scoreText->text = " ";
  for (auto& ring : ringPool) ring->SetActive(false);
  for (auto& firework : fireworks) {
    if (auto rocket = firework->GetComponent<TYCAirportFirework>()) StartRoutine(rocket->Launch());
  }
}

void TYCAirportPlaneEasterEgg::HandleExplosion() {
  if (++counter >= std::ssize(fireworks)) ResetAll();
}

void TYCAirportPlaneEasterEgg::ResetAll() {
  if (!isPlaying) return;
  if (bgMusic && bgMusic->IsPlaying()) bgMusic->Stop(0);
  for (auto& cover : gosToDisable) {
    ShowThing(cover, true);
  }
  StopAllRoutines();
  CancelCalls("SpawnCircles");
  Prepare();
}

// ---- TYCAirportAirplaneTriggerEnter

void TYCAirportAirplaneTriggerEnter::OnTriggerBegan(Collider& other) {
  if (other.object.name != "Ring") return;
  Core::PlaySound(hitSound);
  if (auto sparkle = other.GetComponent<TYEObjectAnimation>()) sparkle->PlayTheAnimation();
  if (script) script->IncrementPoints();
}

}
