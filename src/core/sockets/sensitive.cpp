/*
 * Keeps track of the toys held over a place and decides which of several overlapping places gets a
 * toy. EnterRegion opens a record under the toy's InstanceId, HoldOverRegion updates it and
 * LeaveRegion erases it, so hover data exists only in between. The spots inside a place narrow
 * down what it notices, through the same question that outside listeners answer. GetSensitive asks
 * that question while it compares the candidates.
 */
#include "core/sockets/sensitive.h"

#include "core/sockets/sensitive_target.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/person.h"
#include "core/utilities.h"

namespace Tillory::Core {

void ISensitive::OnCreated() {
  sensitiveTargets = GetComponentsBelow<TYSensitiveTargetBase>();
  // Those of a place within this one are its own.
  std::erase_if(sensitiveTargets,
                [&](auto& target) { return target->template GetComponentAbove<ISensitive>() != *this; });
  draggableIgnoreInterogations.Add(*this, &ISensitive::ShouldIgnoreDraggable);
}

void ISensitive::EnterRegion(Sender, TYDraggableObject& draggable, Vector2 position) {
  // Entering again replaces the old record, so hover time starts from zero.
  HoveringData& data = (sensedObjects[draggable.InstanceId()] = {draggable, {}}).data;
  for (auto& target : sensitiveTargets) {
    if (target && target->ShouldValidate(*this) && target->ValidateDraggable(draggable, position)) {
      data.activeTarget = target;
    }
  }
}

void ISensitive::HoldOverRegion(Sender, TYDraggableObject& draggable, Vector2 position) {
  HoveringData* data = GetHoverData(draggable);
  if (!data) return;
  data->pointerPosition = position;
  data->hoverTime += Clock::FrameSeconds();
}

void ISensitive::LeaveRegion(Sender, TYDraggableObject& draggable, Vector2) {
  sensedObjects.erase(draggable.InstanceId());
}

std::vector<Ref<TYDraggableObject>> ISensitive::GetSensedObjects() const {
  std::vector<Ref<TYDraggableObject>> toys;
  for (auto& [id, sensed] : sensedObjects) {
    if (sensed.toy) toys.push_back(sensed.toy);
  }
  return toys;
}

// The pointer is good only until LeaveRegion erases the record, so don't keep it.
ISensitive::HoveringData* ISensitive::GetHoverData(const TYDraggableObject& draggable) {
  auto found = sensedObjects.find(draggable.InstanceId());
  return found == sensedObjects.end() ? nullptr : &found->second.data;
}

float ISensitive::GetHoverTime(const TYDraggableObject& draggable) {
  HoveringData* data = GetHoverData(draggable);
  return data ? data->hoverTime : 0;
}

// Each spot is tested as if the finger were at its own anchor, so for a toy that is measured from
// the finger the distance is 0 and any positive radius will do. If no spot accepts, the one
// remembered while hovering is used.
Ref<TYSensitiveTargetBase> ISensitive::GetTarget(TYDraggableObject& draggable) {
  for (auto& target : sensitiveTargets) {
    if (target && target->ShouldValidate(*this) && target->ValidateDraggable(draggable, target->Anchor()))
      return target;
  }
  // Who was sitting over a place stands up as the finger lifts, and may no longer reach it.
  HoveringData* data = GetHoverData(draggable);
  return data ? data->activeTarget : nullptr;
}

// A place without spots ignores nothing here, while one with spots ignores what none of them
// accepts. Asking also has an effect: the accepting spot becomes the toy's active target, so the
// aim follows the finger.
bool ISensitive::ShouldIgnoreDraggable(TYDraggableObject& draggable, Vector2 position) {
  bool hasTargets = false;
  for (auto& target : sensitiveTargets) {
    if (!target) continue;
    hasTargets = true;
    if (!target->ShouldValidate(*this) || !target->ValidateDraggable(draggable, position)) continue;
    if (HoveringData* data = GetHoverData(draggable)) data->activeTarget = target;
    return false;
  }
  return hasTargets;
}

// Of two hooks side by side the nearer one is meant, but not while something hangs there.
static bool IsNearer(TYDraggableObject& toy, ISensitive& candidate, ISensitive& current) {
  // Distance matters only between places with the same parent that are both for the toy, and never
  // against one that is drawn in front of the candidate.
  if (candidate.transform.Parent() != current.transform.Parent() || !candidate.IsFor(toy) || !current.IsFor(toy) ||
      TYUtilities::IsAInFront(current.SortingGroup(), candidate.SortingGroup()))
    return false;
  // A hover region always has room, and so does a socket with DiscardLastItem, even when it is
  // occupied.
  auto hasRoom = [&](ISensitive& region) {
    auto socket = dynamic_cast<TYSocket*>(&region);
    return !socket || socket->DiscardLastItem || socket->CanRecieve(toy);
  };
  // Room goes before distance: a free hook further away beats a full one close by.
  if (hasRoom(candidate) != hasRoom(current)) return hasRoom(candidate);
  auto distance = [&](const ISensitive& region) {
    auto socket = dynamic_cast<const TYSocket*>(&region);
    auto* entry = socket ? toy.ContainsSocketTag(socket->socketTag) : nullptr;
    // Measured to where the toy would hang by its tag's offset. With a hook at x 0, an offset of 2
    // and the toy at 1.5, the distance is 0.5 and not 1.5.
    return Distance(toy.WorldPosition(), region.WorldPosition() + (entry ? entry->offset : Vector2()));
  };
  return distance(candidate) < distance(current);
}

// A seat, a bed or a board to stand on: no thing can go there.
static bool IsForSomebody(const ISensitive& region) {
  using enum TYTagsDefinitions::DefaultSocketTags;
  auto socket = dynamic_cast<const TYSocket*>(&region);
  if (!socket) return false;
  auto isIt = [&](auto tag) { return socket->socketTag.IsEqual(tag); };
  return std::ranges::any_of(std::array{CharSitArea, CharStandArea, CharSleepAreaLeft, CharSleepAreaRight}, isIt) ||
         socket->socketTag.name.starts_with("Pets\\PetSit");
}

Ref<ISensitive> ISensitive::GetSensitive(Object& caller, Vector2 position,
                                         const std::vector<Ref<ISensitive>>& regions) {
  // Compares the exact class, so toys of derived classes skip the questions below. It also makes
  // the static_cast there valid.
  bool isPlainToy = &caller.Class() == &ClassTable<TYDraggableObject>::info;
  auto* held = dynamic_cast<TYDraggableObject*>(&caller);
  bool isSomebody = held && (held->GetComponent<IPerson>() || held->GetComponent<IPet>());
  Ref<ISensitive> chosen;
  for (auto& region : regions) {
    if (!region || !region->IsEnabled()) continue;
    // A laid table keeps nobody off the bench behind it, nor does a seat keep a bucket out of the basket.
    if (held && !region->IsFor(*held) && (isSomebody || IsForSomebody(*region))) continue;
    if (isPlainToy) {
      auto& toy = static_cast<TYDraggableObject&>(caller);
      auto socket = region.As<TYSocket>();
      // Either side can refuse: the toy is asked about the socket, then the region about the toy.
      if (socket && toy.socketIgnoreInterogations.Ask(*socket)) continue;
      if (region->draggableIgnoreInterogations.Ask(toy, position)) continue;
    }
    // FrontFirst must come first: it returns true while nothing is chosen, which keeps IsNearer
    // from dereferencing an empty reference.
    if (FrontFirst(caller, chosen, *region) || (held && IsNearer(*held, *region, *chosen))) chosen = region;
  }
  return chosen;
}

bool ISensitive::FrontFirst(Object& caller, const Ref<ISensitive>& current, ISensitive& candidate) {
  if (!current) return true;
  bool isInFront = TYUtilities::IsAInFront(candidate.SortingGroup(), current->SortingGroup());
  Transform* parent = current->transform.ParentPointer();
  // Places count as neighbours when they share a parent or when the candidate is the parent of the
  // current one. For all others only the drawing order decides.
  if (parent != candidate.transform.ParentPointer() && parent != &candidate.transform) return isInFront;
  auto toy = FromObject<TYDraggableObject>(&caller);
  // Among neighbours the candidate must be for the toy. It then wins from behind too if the
  // current one is not for it. A caller that is no toy keeps the current one.
  return toy && candidate.IsFor(*toy) && (isInFront || !current->IsFor(*toy));
}

}
