/*
 * Keeps the lists of menuObjects, one for each group, in step with the children of the row, which
 * after a rebuild are the shown list backwards. What joins the shown group goes into both; what
 * joins another goes only into its list and waits at hidePosition, a character with its bodies
 * noted in resting. RebuildMenu files everything anew, and in each frame KeepGroupInRow fetches
 * what the row lacks before GlideToSlots moves the children to the offsets from MenuLayout.
 */
#include "core/drawer/bottom_menu.h"
#include "core/toys/draggable.h"
#include "core/toys/person.h"
#include "core/toys/physics_link.h"
#include "core/utilities.h"
#include "engine/physics/body.h"
#include "save/travel/visitors.h"

// What lies in the drawer, and in which order.
namespace Tillory::Core {

// ---- The slots of the row

const BottomMenu::MenuEntry* BottomMenu::MenuLayout::GetMenuEntry(SceneObject& target) const {
  auto found = std::ranges::find(entrys, Ref(target), &MenuEntry::sceneObject);
  return found == entrys.end() ? nullptr : &*found;
}

float BottomMenu::MenuLayout::Update(Transform& parentTransform, float spaceBetwenObjects, int maxNumberOfObjects) {
  entrys.resize(static_cast<size_t>(parentTransform.ChildCount()));
  int slots = std::min(maxNumberOfObjects, parentTransform.ChildCount());
  // Three children with a spacing of 2 get -2, 0 and 2, and 4 is returned, one spacing past the
  // last. No children give 1.
  float x = -0.5f * static_cast<float>(slots - 1) * spaceBetwenObjects;
  for (int i = 0; i < parentTransform.ChildCount(); ++i) {
    MenuEntry& entry = entrys[static_cast<size_t>(i)];
    entry.sceneObject = parentTransform.Child(i).object;
    // A child past the last slot keeps the offset its entry had, 0 for a new one, and doesn't
    // widen the row.
    if (i >= slots) continue;
    entry.localOffset = x;
    x += spaceBetwenObjects;
  }
  return x;
}

int BottomMenu::SlotCount() const {
  return std::min(objects->transform.ChildCount(), static_cast<int>(layout.Entrys().size()));
}

Vector2 BottomMenu::OffsetIn(SceneObject& object) {
  auto element = object.GetComponent<IMenuLayoutElement>();
  return element ? element->GetOffsetInMenu() : Vector2();
}

Vector2 BottomMenu::SlotOf(int child) const {
  const MenuEntry& entry = layout.Entrys()[static_cast<size_t>(child)];
  return OffsetIn(objects->transform.Child(child).object) + Vector2{entry.localOffset, yOffset};
}

// ---- Put in

namespace {
// Those who live here stand in front, then who has gone to another app, then its people.
enum class Rank { Resident, Away, Guest };
}

static Rank RankOf(const SceneObject& object) {
  if (object.GetComponent<AwaitedVisitor>()) return Rank::Guest;
  auto traveller = object.GetComponent<TYShareItem>();
  if (!traveller || traveller->BelongToThisGame()) return Rank::Resident;
  return traveller->IsFromThisGame() ? Rank::Away : Rank::Guest;
}

// Of who is put away no body takes part in the physics: hundreds lie on one spot. By the number of whose body it is, as
// a baby can be fetched alone out of somebody's hand.
static std::map<int32_t, std::vector<Ref<RigidBody>>> resting;

// Wakes its own bodies and those of whoever it carries, each noted under their own number.
// Extracting drops the note, so a second call finds nothing.
static void WakeUp(SceneObject& object) {
  for (auto& somebody : object.GetComponentsBelow<IPerson>(true)) {
    auto bodies = resting.extract(somebody.As<Component>()->object.InstanceId());
    if (!bodies) continue;
    for (auto& body : bodies.mapped()) {
      if (body) body->SetSimulated(true);
    }
  }
}

static void PutAway(SceneObject& object, const Vector3& place) {
  object.transform.SetPosition(place);
  if (!IsCharacter(object)) return;
  for (auto& body : object.GetComponentsBelow<RigidBody>(true)) {
    // A body that was already off isn't noted, or WakeUp would switch it on.
    if (!body->IsSimulated()) continue;
    body->SetSimulated(false);
    // The nearest person above a body owns it, so a baby in a hand gets a note of its own.
    resting[body->GetComponentAbove<IPerson>().As<Component>()->object.InstanceId()].push_back(body);
  }
}

void BottomMenu::AddObjectToMenu(std::string_view group, SceneObject& object, bool toClosest, bool snap) {
  if (group.empty()) group = currentMenuGroup;
  bool isShown = group == currentMenuGroup;
  // What only keeps a place free for somebody can't be touched, and stays.
  if (isShown && group == "DELETE" && object.GetComponent<TYDraggableObject>()) return Destroy(&object);
  AddToGroupInternal(object, group);
  if (isShown) {
    AddObjectToCurrentMenu(object, toClosest, snap);
    if (isVisible) EnableDisableMenuItemPhysics(object, false);
  } else {
    object.transform.SetParent(nullptr);
    PutAway(object, hidePosition);
  }
}

// The last one of a list stands in front.
void BottomMenu::AddToGroupInternal(SceneObject& object, std::string_view group) {
  auto& members = menuObjects[std::string(group)];
  auto place = members.end();
  // The list runs from guests over those away to residents. With guest G, away A and resident R in
  // it, another one away goes in before R, and another resident at the end.
  if (Rank rank = RankOf(object); rank != Rank::Resident)
    place = std::ranges::find_if(members, [&](auto& other) { return other && RankOf(*other) < rank; });
  members.insert(place, object);
}

void BottomMenu::AddObjectToCurrentMenu(SceneObject& object, bool toClosest, bool snap) {
  int place = 0;
  // The row runs the other way: in R, A, G another one away passes R and lands in front of A, just
  // where a rebuild would put it. A resident goes to place 0.
  if (Rank rank = RankOf(object); !toClosest && rank != Rank::Resident) {
    while (place < objects->transform.ChildCount() && RankOf(objects->transform.Child(place).object) < rank) ++place;
  }
  if (toClosest) {
    // With children at -2, 0 and 2, something at 0.5 is nearest to the second and right of it, so
    // it gets place 2. In an empty row it gets 0.
    float x = object.transform.Position().x, nearest = INFINITY;
    for (int i = 0; i < objects->transform.ChildCount(); ++i) {
      float other = objects->transform.Child(i).Position().x;
      if (std::abs(other - x) > nearest) continue;
      nearest = std::abs(other - x);
      place = other < x ? i + 1 : i;
    }
  }
  WakeUp(object);
  object.transform.SetParent(&objects->transform);
  object.transform.SetSiblingIndex(place);
  layout.Update(objects->transform, spaceBetwenObjects, maxNumberOfChars);
  if (!snap) return;
  if (const MenuEntry* entry = layout.GetMenuEntry(object)) {
    object.transform.SetLocalPosition(OffsetIn(object) + Vector2{entry->localOffset, 0});
  }
}

void BottomMenu::EnableDisableMenuItemPhysics(SceneObject& object, bool enable) {
  if (object.DoNotSave() == neverSaved) return;
  std::erase_if(disabledPhysicsList, [](StilledParts& stilled) { return !stilled.object; });
  auto found = std::ranges::find(disabledPhysicsList, Ref(object), &StilledParts::object);
  bool isStill = found != disabledPhysicsList.end();
  // Goes on only to still what isn't stilled or to free what is, so a repeated call changes
  // nothing.
  if (isStill != enable) return;
  if (enable) {
    StilledParts stilled = std::move(*found);
    disabledPhysicsList.erase(found);
    for (auto& part : stilled.parts) {
      if (part) part->SetSimulated(true);
    }
    return;
  }
  StilledParts& stilled = disabledPhysicsList.emplace_back(StilledParts{object, {}});
  for (auto& part : object.GetComponentsBelow<TYPhysics>()) {
    // Its own part is left alone. What was off before isn't noted, so that enabling it later
    // doesn't switch it on.
    if (&part->object == &object || !part->Simulated()) continue;
    part->SetSimulated(false);
    stilled.parts.push_back(part);
  }
}

// ---- Take out

bool BottomMenu::ContainsObjectSlowCheck(SceneObject& object) {
  auto drawer = Instance();
  return drawer && drawer->ContainsObject({}, object);
}

bool BottomMenu::ContainsObject(std::string_view, SceneObject& object) const {
  return std::ranges::any_of(
      menuObjects, [&](auto& group) { return std::ranges::find(group.second, Ref(object)) != group.second.end(); });
}

bool BottomMenu::RemoveFromGroups(std::string_view group, SceneObject& object) {
  WakeUp(object);
  auto removeFrom = [&](std::vector<Ref<SceneObject>>& members) {
    auto found = std::ranges::find(members, Ref(object));
    if (found == members.end()) return false;
    members.erase(found);
    return true;
  };
  // The named group is only searched first: an empty or wrong name still finds the object in
  // another list.
  auto named = menuObjects.find(group);
  if (named != menuObjects.end() && removeFrom(named->second)) return true;
  return std::ranges::any_of(menuObjects, [&](auto& each) { return removeFrom(each.second); });
}

void BottomMenu::RemoveObjectFromMenu(std::string_view group, SceneObject& object) {
  if (!RemoveFromGroups(group, object)) EnableDisableMenuItemPhysics(object, true);
}

bool BottomMenu::RemoveIfInMenu(std::string_view group, SceneObject& object) {
  EnableDisableMenuItemPhysics(object, true);
  return RemoveFromGroups(group, object);
}

// ---- Lay out

void BottomMenu::RebuildMenu() {
  // The lists are emptied before they are filled again, since AddToGroupInternal doesn't look
  // whether an object is in already.
  std::vector<Ref<SceneObject>> all;
  for (auto& [group, members] : menuObjects) {
    std::ranges::copy(members, std::back_inserter(all));
    members.clear();
  }
  for (auto& object : all) {
    if (!object) continue;
    auto element = object->GetComponent<IMenuLayoutElement>();
    AddToGroupInternal(*object, element ? element->GetGroupString() : currentMenuGroup);
  }
  while (objects->transform.ChildCount() > 0) {
    Transform& child = objects->transform.Child(0);
    child.SetParent(nullptr);
    PutAway(child.object, hidePosition);
  }
  for (auto& object : menuObjects[currentMenuGroup]) {
    AddObjectToCurrentMenu(*object, false, true);
    if (auto toy = object->GetComponent<TYDraggableObject>()) {
      toy->UpdateSorting(32000, SpriteLayer::S_DRAGGABLE);
      toy->Physics()->SetSimulated(true);
      toy->Physics()->SetKinematic(true);
    }
    EnableDisableMenuItemPhysics(*object, false);
  }
  // Each was snapped by the count of that moment: the first of three was put at 0 but belongs at
  // 2, so all are placed once more.
  layout.Update(objects->transform, spaceBetwenObjects, maxNumberOfChars);
  for (auto& entry : layout.Entrys()) {
    Transform& placed = entry.sceneObject->transform;
    placed.SetLocalPosition({entry.localOffset, 0, placed.LocalPosition().z});
  }
}

void BottomMenu::KeepGroupInRow() {
  auto group = menuObjects.find(currentMenuGroup);
  if (group == menuObjects.end()) return;
  std::erase_if(group->second, [](auto& object) { return !object; });
  // Whoever takes an object out of the row has to take it off the list, too, or it is put back
  // here in the next frame. Adding to the row leaves the list being walked unchanged.
  for (auto& object : group->second) {
    if (object->transform.ParentPointer() != &objects->transform) AddObjectToCurrentMenu(*object, true, false);
  }
}

void BottomMenu::GlideToSlots() {
  float step = Clock::FrameSeconds() * characterAnimationSpeed;
  for (int i = 0; i < SlotCount(); ++i) {
    Transform& child = objects->transform.Child(i);
    Vector2 slot = SlotOf(i), place = child.LocalPosition();
    float way = Distance(place, slot);
    if (way > 100) place = slot;  // or else who comes back from out of the world would be on the way for minutes
    if (way > 0.01f) child.SetLocalPosition(TYUtilities::MoveTowards(place, slot, step));
    if (!IsCharacter(child.object)) continue;
    // Relies on each character in the row having a draggable with physics. Its body has to be
    // kinematic and at rest, or it would move against the glide.
    TYPhysics& physics = *child.GetComponent<TYDraggableObject>()->Physics();
    if (!physics.Kinematic()) physics.SetKinematic(true);
    if (physics.Velocity() != Vector2()) physics.SetVelocity({});
  }
}

}
