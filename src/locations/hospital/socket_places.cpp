/*
 * Small additions to a socket, each made by a component on the same object. Some listen for
 * arrivals and change the toy that came, some run once after the start and put right what lies
 * there, and some guard the socket by answering whether a toy is to be ignored. The pile of
 * clothes does all three: its list, lowest first, serves both as the count for the guard and as
 * the order in which the garments are laid out.
 */
#include "locations/hospital/socket_places.h"

#include "core/reports/logging.h"
#include "core/sockets/coming_and_going.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/sockets/data_holder.h"
#include "extensions/characters/character_controller.h"
#include "extensions/characters/wearables/clothing.h"

namespace Tillory::Custom {

using Extensions::TYECharacterController;

// The number that the toy carries is one of these.
static bool IsListed(const std::vector<int32_t>& numbers, const TYDraggableObject& toy) {
  // A toy without a data holder counts as not listed.
  auto data = toy.GetComponent<Extensions::TYEDataHolder>();
  return data && std::ranges::count(numbers, data->ints);
}

void TYCRemoveBedBubbles::OnStarted() {
  if (auto socket = GetComponent<TYSocket>(); Needs(socket, "its socket"))
    socket->OnReceivedObject.Add(*this, &TYCRemoveBedBubbles::HandleAdd);
}

void TYCRemoveBedBubbles::HandleAdd(Sender, TYDraggableObject& patient) {
  if (auto person = patient.GetComponent<TYECharacterController>()) person->removeShampooPS();
}

void TYCSetCharacterInSocket::OnStarted() {
  if (auto socket = GetComponent<TYSocket>(); Needs(socket, "its socket"))
    socket->OnReceivedObject.Add(*this, &TYCSetCharacterInSocket::HandleRecieve);
}

void TYCSetCharacterInSocket::HandleRecieve(TYSocket& socket, TYDraggableObject& toy) {
  auto person = toy.GetComponent<TYECharacterController>();
  if (!person) return;
  const Vector2 offsets[][2] = {{adultMaleOffset, adultFemaleOffset},
                                {teenMaleOffset, teenFemaleOffset},
                                {kidMaleOffset, kidFemaleOffset},
                                {babyOffset, {}}};
  // The enum values are the indices, so the rows must keep the order of the body types and the
  // columns that of the genders.
  Vector2 aside = offsets[static_cast<size_t>(person->bodyType)][static_cast<size_t>(person->gender)];
  // After a restart they have kept their place, and with it what was added then, unless the socket has set it anew.
  bool isNew = socket.IsPlayingSoundThisReceive();
  // An axis that the socket has not set anew still contains the offset. With 0.3 added before,
  // adding it again would put them at 0.6.
  if (!socket.GoToAnchorX && !isNew) aside.x = 0;
  if (!socket.GoToAnchorY && !isNew) aside.y = 0;
  toy.SetLocalPosition(toy.LocalPosition() + aside);
}

bool TYCIgnoreObject::IgnoreThis(TYDraggableObject& toy, Vector2) {
  // With the list {3}, toy 3 is ignored and toy 5 is taken. With acceptOnlyList it is the other
  // way round, and a toy without a number is ignored, too.
  return IsListed(ignoreList, toy) != acceptOnlyList;
}

Routine TYCFixLoadRotate::OnStarted() {
  co_await Seconds(0.5f);
  auto socket = GetComponent<TYSocket>();
  if (!Needs(socket, "its socket")) co_return;
  for (auto& toy : socket->Toys()) {
    auto* entry = IsListed(ids, *toy) ? toy->ContainsSocketTag(socket->socketTag) : nullptr;
    if (!entry) continue;
    toy->SetLocalRotation(entry->rotate);
    if (toy->Sprites()) toy->Sprites()->SetLocalRotation(toy->defaultRotation);
  }
}

void TYCPutChildInSocket::OnStarted() {
  auto socket = GetComponent<TYSocket>();
  if (!Needs(socket, "its socket")) return;
  for (auto& toy : GetComponentsBelow<TYDraggableObject>()) {
    // What a socket holds already is left there, and so is a toy that has no tag for this socket.
    auto* entry = toy->HoldingSocket() ? nullptr : toy->ContainsSocketTag(socket->socketTag);
    if (!entry) continue;
    const TYSocketTag tag{
        .socketTag = socket->socketTag, .offset = entry->offset, .rotate = entry->rotate + toy->defaultRotation};
    socket->Receive(toy, {.tagData = &tag, .playSound = false, .disableAnimation = true});
  }
}

// ---- A pile of clothes

Routine TYCStackClothes::OnStarted() {
  auto socket = GetComponent<TYSocket>();
  if (!Needs(socket, "its socket")) co_return;
  // The guard stands before the wait, but the listening begins only after the list is filled, so
  // what lay there at the start enters it once, through the loop.
  Guard(socket);
  co_await EndOfStart();
  for (auto& toy : socket->Toys()) {
    if (std::ssize(list) < maxNum && toy->GetComponent<Extensions::TYEClothing>()) Add(*toy);
  }
  Rearrange();
  HearComingAndGoing(*socket, *this, &TYCStackClothes::HandleRecieve, &TYCStackClothes::HandleRemove);
}

bool TYCStackClothes::IgnoreThis(TYDraggableObject& toy, Vector2) {
  // Other things than clothes pass this guard, but they do not enter the list and do not count.
  if (!toy.GetComponent<Extensions::TYEClothing>()) return false;
  TYCDebugLogDisplayer::OwnPrinter(toy.object.name, " ", list.size(), " /", maxNum);
  // With maxNum 5, a fourth garment gives 3 + 1 and is taken, while a fifth gives 4 + 1 and is
  // ignored.
  return std::ssize(list) + 1 >= maxNum;
}

void TYCStackClothes::HandleRecieve(Sender, TYDraggableObject& toy) {
  if (!toy.GetComponent<Extensions::TYEClothing>() || std::ssize(list) + 1 >= maxNum ||
      std::ranges::count(list, Ref(toy)))
    return;
  Add(toy);
  TYCDebugLogDisplayer::OwnPrinter("added ", list.size());
  Rearrange();
}

void TYCStackClothes::HandleRemove(Sender, TYDraggableObject& toy) {
  if (std::erase(list, toy)) Rearrange();
}

void TYCStackClothes::Add(TYDraggableObject& toy) {
  // Rearrange measures by the drag collider, so the colliders are updated before the garment joins
  // the list.
  toy.Physics()->UpdateDragCollider();
  toy.Physics()->UpdateSupportCollider();
  list.push_back(toy);
}

void TYCStackClothes::Rearrange() {
  if (std::ssize(list) >= maxNum) return;
  constexpr float lift = 0.035f;  // above the board
  auto box = [](TYDraggableObject& toy) {
    // Without a collider the garment counts as a point at its position.
    auto grip = toy.Physics()->DraggableCollider();
    return grip ? grip->Bounds() : Bounds{toy.WorldPosition3(), {}};
  };
  bool calcFromBase = GetComponent<TYSocket>()->CalcFromBase;
  // It goes from the lowest up, as each rests on the one placed just before, and ends at a toy
  // that is gone.
  for (size_t i = 0; i < list.size() && list[i]; ++i) {
    TYDraggableObject& toy = *list[i];
    // A garment at local height 0.5 with its underside at 0.4, above one whose top is at 0.2, gets
    // 0.5 + 0.2 - 0.4 = 0.3, plus offsetY. The lowest gets the bare lift, or with calcFromBase
    // also the distance from its underside to its origin.
    float y = lift;
    if (i > 0)
      y = toy.LocalPositionY() + box(*list[i - 1]).Max().y - box(toy).Min().y + offsetY;
    else if (calcFromBase)
      y = toy.WorldPositionY() - box(toy).Min().y + lift;
    toy.SetLocalPosition({0, y});
  }
}

}
