/*
 * Swaps whoever drinks the potion for another object and later swaps them back. Hovering remembers
 * the person, and consuming hides them, drops the object at the potion's place and starts two
 * timers. The spell ends by timer, before a save, or through FixReEnableCharacter, and all of
 * these meet in ReEnableCharacter. A set hiddenCharacter means that a spell is running, which
 * blocks a second one and makes a repeated ending harmless.
 */
#include "extensions/characters/props/potion.h"

#include "core/rooms/camera_manager.h"
#include "core/start/general_game_manager.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "core/utilities.h"
#include "engine/machines/state_machine.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/characters/character_controller.h"
#include "extensions/characters/wearables/wearing.h"
#include "extensions/food/food_item.h"

namespace Tillory::Extensions {

void TYEPotion::OnStarted() {
  parentPotion = transform;
  // Without a toy as second child, an objectToSpawn that was set beforehand is kept.
  if (auto second = NumOfChilds() > 1 ? transform.Child(1).GetComponent<TYDraggableObject>() : nullptr)
    objectToSpawn = second;
  if (!Needs(Fill(potion), "a food item") || !Needs(Fill(bottle), "a toy")) return;
  potion->OnConsumed.Add(*this, &TYEPotion::HandleConsumed);
  bottle->OnOverHoverEnter.Add(*this, &TYEPotion::HandleHoverDrag);  // a finger may come to rest at once
  bottle->OnOverHoverDrag.Add(*this, &TYEPotion::HandleHoverDrag);
}

void TYEPotion::HandleHoverDrag(TYDraggableObject&, TYHovering& hovering) {
  // During a spell the remembered person stays fixed, whoever the bottle passes over.
  if (!hiddenCharacter) characterToHide = hovering.GetComponentAbove<TYECharacterController>();
}

void TYEPotion::HandleConsumed() {
  auto drinker = characterToHide;
  // Everything is checked before the first change, so a refused drink leaves the person as they
  // were.
  if (hiddenCharacter || !drinker || !drinker->DraggableObject() || !Needs(objectToSpawn, "objectToSpawn")) return;
  const CharacterSocketData& slots = drinker->socketData;
  auto worn = slots.accesory ? slots.accesory->FirstChild() : nullptr;
  // Someone with a parachute in the accessory slot isn't swapped. The name must contain the word
  // in small letters.
  if (worn && worn->object.name.find("parachute") != std::string::npos) return;

  // What they hold is let go first, so it isn't hidden along with them.
  for (auto& hand : {slots.leftHand, slots.rightHand}) {
    if (hand) hand->DiscardAll();
  }
  // The drinker leaves any socket, camera or drawer before being hidden, as none of these should
  // go on holding them.
  TakeOutOfEverything(*drinker->DraggableObject());
  Boom(drinker->WorldPosition());
  drinker->HideCharacter();
  hiddenCharacter = drinker;

  // The object is a child of the potion, so it is freed before it gets an upright position of its
  // own in the world.
  TYUtilities::FreeTransform(*objectToSpawn);
  objectToSpawn->SetScale({1, 1});
  objectToSpawn->SetWorldRotation(0);
  objectToSpawn->SetWorldPosition(WorldPosition());
  objectToSpawn->SetActive(true);
  objectToSpawn->BeginDrop();

  // Only sprites and colliders go; the bottle itself has to stay, because the calls that end the
  // spell are made on its potion.
  HideShowPotion(false);
  // The invisible bottle falls for 5 seconds before it is held still; the drinker is back after
  // 120.
  CallLater("StopFall", 5);
  CallLater("ReEnableCharacter", 120);
}

// Without a foot the empty bottle would fall for ever.
void TYEPotion::StopFall() {
  TakeOutOfEverything(*bottle);
  bottle->lockPosition = true;
  bottle->Physics()->SetKinematic(true);
  TYUtilities::FreeTransform(*this);
}

void TYEPotion::FixReEnableCharacter() {
  if (hiddenCharacter && !hiddenCharacter->GetComponentAbove<TYSocket>()) ReEnableCharacter();
}

// What stands on a set that was changed is far away.
static bool IsInARoom(Vector2 place) {
  // A place exactly on a limit counts as outside.
  return std::ranges::any_of(TYGeneralGameManager::Instance()->rooms,
                             [&](auto& room) { return place.x > room.leftLimit && place.x < room.rightLimit; });
}

void TYEPotion::ReEnableCharacter() {
  // The field is emptied at once, so a second call finds nobody and stops.
  auto drinker = std::exchange(hiddenCharacter, nullptr);
  if (!drinker) return;
  characterToHide = nullptr;
  // The spell may end early, for example through a save after 3 seconds, when both calls are still
  // waiting.
  CancelCalls("StopFall");
  CancelCalls("ReEnableCharacter");

  TYDraggableObject& doll = *drinker->DraggableObject();
  TYUtilities::FreeTransform(doll);
  if (objectToSpawn) {
    TakeOutOfEverything(*objectToSpawn);
    Vector2 foot = objectToSpawn->Physics()->getLowestPoint();
    // The doll is moved so that its lowest point meets that of the object. With the doll at height
    // 3, its lowest point at 1 and the foot at 0, it goes to 2, and its lowest point to 0. Outside
    // the rooms it stays where it was hidden.
    if (IsInARoom(foot)) doll.SetWorldPosition(doll.WorldPosition() + foot - Vector2(doll.Physics()->getLowestPoint()));
    Boom(objectToSpawn->WorldPosition());
    // The machine gets its event while the object is still active, before it is switched off
    // below.
    if (auto machine = objectToSpawn->GetComponent<StateMachine>()) machine->Send("event1");
    objectToSpawn->Physics()->SetSimulated(true);
    objectToSpawn->SetCurrentPlacementParent(nullptr);
    objectToSpawn->SetActive(false);
    objectToSpawn->transform.SetParent(parentPotion.Get());
    // Index 1 makes it the second child again, which is where OnStarted looks for it.
    objectToSpawn->transform.SetSiblingIndex(1);
    objectToSpawn->transform.SetLocalPosition({});
  }
  drinker->ShowCharacter();
  // The doll falls from its new place only after it is visible again.
  doll.BeginDrop();
  drinker->ResetMarker();

  bottle->lockPosition = false;
  HideShowPotion(true);
  bottle->DestroyMe();
}

void TYEPotion::TakeOutOfEverything(TYDraggableObject& toy) {
  // Who carries it may be in the drawer.
  auto carrier = toy.GetComponentAbove<TYECharacterController>();
  // The search upwards can find the toy itself when it is a person; that one is not its own
  // carrier.
  if (carrier && &carrier->object != &toy.object && carrier->IsInMenu()) {
    carrier->PullOutFromMenu();
    carrier->ResetMarker();
  }
  if (auto camera = TYCameraManager::Instance()) camera->DropDraggable(toy);
  if (auto socket = toy.HoldingSocket()) socket->Discard(toy);
  auto person = toy.GetComponent<TYECharacterController>();
  // Only people are looked for in the drawer, by their group.
  if (auto drawer = BottomMenu::Instance(); drawer && person)
    drawer->RemoveIfInMenu(person->GetGroupString(), toy.object);
  toy.StopFalling();
}

void TYEPotion::HideShowPotion(bool isShown) {
  if (auto sprites = bottle->Sprites()) sprites->SetActive(isShown);
  SwitchToyColliders(*bottle, isShown);
}

void TYEPotion::Boom(Vector2 place) {
  auto boomParticle = particle ? particle->ParticleSystem() : nullptr;
  if (!boomParticle) return;
  // Only x and y move; the effect keeps its depth.
  boomParticle->transform.SetPosition({place, boomParticle->transform.Position().z});
  boomParticle->Play();
}

}
