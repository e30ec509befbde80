#include "locations/beach/ledge.h"

#include "core/sound/audio_controller.h"
#include "core/sound/sound_manager.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/placement.h"
#include "core/utilities.h"
#include "engine/physics/collider.h"
#include "engine/physics/contact.h"

namespace Tillory::Custom {

void TYCPlacementColliderHelper::OnStarted() {
  auto placement = GetComponent<TYPlacementCollider>();
  if (Needs(placement, "its placement") && Needs(GetComponent<EdgeCollider>(), "its edge"))
    placement->OnCollision.Add(*this, &TYCPlacementColliderHelper::AdjustPosition);
}

void TYCPlacementColliderHelper::AdjustPosition(Sender, const Contact& contact) {
  auto toy = contact.otherObject ? contact.otherObject->GetComponent<TYDraggableObject>() : nullptr;
  if (!toy) return;
  auto edge = GetComponent<EdgeCollider>();
  float left = edge->Points()[0].x, right = edge->Points()[1].x;
  float half = TYUtilities::CalculateBoundsFromRenderers(*toy).width / 2;
  if (half >= std::abs(left)) return;
  float x = transform.ToLocal(toy->WorldPosition3()).x;
  bool guardsLeft = bothSide ? std::abs(x - left) < std::abs(x - right) : leftSide;
  float inside = guardsLeft ? std::max(x, left + half + offset) : std::min(x, right - half - offset);
  if (inside == x) return;
  float top = WorldPositionY() + edge->EdgeRadius();
  toy->SetWorldPosition({transform.ToWorld({inside, 0, 0}).x, toy->WorldPositionY() + top - toy->Physics()->Bottom()});
}

void TYCCustomColliderSound::OnContactBegan(const Contact& contact) {
  auto manager = TYSoundManager::Instance();
  auto sound = manager ? manager->Play(collisionSound, {.volume = volume, .is3D = true, .target = transform}) : nullptr;
  if (!sound) return;
  sound->SetPitch(dropPitch);
  if (contact.otherObject) sound->SetWorldPositionX(contact.otherObject->transform.Position().x);
}

void TYCDraggableMuteTrigger::OnTriggerBegan(Collider& other) {
  if (auto toy = other.GetComponent<TYDraggableObject>()) toy->dropSoundVolume = 0;
}

}
