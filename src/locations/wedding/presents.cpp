#include "locations/wedding/presents.h"

#include "core/lower_case.h"
#include "core/pool/click_spawner.h"
#include "core/pool/constant_spawner.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/behaviours/sockets/bag.h"
#include "extensions/food/cup.h"
#include "extensions/stacking/gift_box.h"
#include "extensions/stacking/scanned_suitcase.h"

namespace Tillory::Custom {

using Extensions::TYEMallGiftBox;

static bool IsBoxOrFlower(const TYDraggableObject& toy) {
  return HasWord(toy.object.name, "giftbox") || HasWord(toy.object.name, "flower");
}

void TYCWeddingGiftWrapper::OnStarted() {
  if (!Needs(Socket(), "its socket")) return;
  Socket()->draggableIgnoreInterogations.Add(*this, &TYCWeddingGiftWrapper::IsIgnored);
  spawner->OnDraggableSpawned.Add(*this, &TYCWeddingGiftWrapper::HandleSpawned);
}

// Whatever holds something itself. Some of it is noticed all the same, and falls off again.
bool TYCWeddingGiftWrapper::IsIgnored(TYDraggableObject& toy, Vector2) {
  if (IsBoxOrFlower(toy) || toy.GetComponent<Extensions::TYECup>()) return false;
  return toy.GetComponentBelow<TYClickSpawner>() || toy.GetComponentBelow<TYConstantSpawner>() ||
         toy.GetComponentBelow<TYSocket>();
}

bool TYCWeddingGiftWrapper::IsRefused(const TYDraggableObject& toy) const {
  auto place = spawner->spawnTarget ? spawner->spawnTarget->GetComponent<TYSocket>() : nullptr;
  return (place && place->FirstToy()) || IsBoxOrFlower(toy) || toy.GetComponent<Extensions::TYECup>() ||
         HasWord(toy.object.tag, "bigcake") || toy.GetComponent<Extensions::TYEBag>() ||
         toy.GetComponent<Extensions::TYEScannedSuitcase>() || toy.GetComponent<TYEMallGiftBox>();
}

void TYCWeddingGiftWrapper::OnReceivedObject(TYSocket& table, TYDraggableObject& toy) {
  if (!table.IsPlayingSoundThisReceive()) return;  // it lay there before the restart
  if (IsRefused(toy)) return table.Discard(toy);
  if (spawner->AvailItemsCount() < 1) return toy.SetLocalPosition({});
  PlaySound(sound, {.is3D = true, .target = transform});
  table.Discard(toy);
  wrapItemDrag = toy;
  spawner->GenerateNewItem();
  wrapItemDrag = nullptr;
}

void TYCWeddingGiftWrapper::HandleSpawned(Sender, TYDraggableObject& box) {
  auto wrapping = box.GetComponent<TYEMallGiftBox>();
  if (wrapItemDrag && wrapping) wrapping->Wrap(*wrapItemDrag);
  for (auto& effect : box.GetComponentsBelow<Extensions::TYEInstantiateParticleSystem>()) effect->Play();
}

void TYCWeddingGiftBoxes::OnStarted() {
  for (auto& [box, toy] : {std::pair{giftBox1, itemToWrap1}, {giftBox2, itemToWrap2}}) {
    auto wrapping = box ? box->GetComponent<TYEMallGiftBox>() : nullptr;
    if (!Needs(wrapping, "two gift boxes") || !Needs(toy, "two things to wrap")) continue;
    box->SetActive(true);
    wrapping->Wrap(*toy);
  }
  CallLater("DestroyMeNow", 2);
}

}
