#include "save/travel/visitors.h"

#include <set>

#include "core/rooms/camera_bounds.h"
#include "core/start/game_manager.h"
#include "core/toys/draggable.h"
#include "core/toys/person.h"
#include "engine/objects/boundary.h"
#include "save/doubles.h"
#include "save/rooms/lost_rooms.h"
#include "save/stream/hierarchy.h"
#include "save/stream/saved_references.h"
#include "save/travel/shared_textures.h"
#include "save/travel/travelling.h"

namespace Tillory::Core {

using Items = std::vector<Ref<TYShareItem>>;

// ---- Leaving

void Visitors::SendAway(TYShareItem& visitor) {
  if (auto drawer = BottomMenu::Instance()) drawer->RemoveIfInMenu({}, visitor.object);
  LogInfo("Destroy ", visitor.object);
  DestroyNow(&visitor.object);
}

void Visitors::SendAway() {
  for (auto& awaited : AwaitedVisitor::All()) DestroyNow(&awaited->object);
  for (auto& item : TYShareItem::All()) {
    if (item && item->IsCharacter() && !item->BelongToThisGame()) SendAway(*item);
  }
}

// ---- Coming

// The first of those that is the same as somebody, and not about to go.
static Ref<TYShareItem> FindAmong(const Items& items, const TYShareItem::ShareInformation& infos) {
  auto found = std::ranges::find_if(
      items, [&](auto& item) { return item && !item->ImDone() && item->shareInformations == infos; });
  return found == items.end() ? nullptr : *found;
}

SceneObject& RestoreTraveller(const std::string& record) {
  SceneObject& object = FastSerializer::SceneObjectWrapperSerializer(record, MayTravel).PasteData();
  FastSerializer::ComponentDictionary::Clear();
  return object;
}

void PutInDrawer(SceneObject& traveller, bool toClosest, bool snap) {
  auto person = traveller.GetComponent<IPerson>();
  if (!person || !dynamic_cast<Behaviour&>(*person).IsEnabled()) return;
  person->ForceUpdatePositions();
  person->ForceAddToMenu(toClosest, snap, false);
}

static void ShowIn(SceneObject& visitor) {
  if (auto toy = visitor.GetComponent<TYDraggableObject>()) toy->SetCurrentPlacementParent(nullptr);
  visitor.transform.SetParent(&TYGameManager::Instance()->transform);
  visitor.transform.SetPosition({0, -10, 0});
  visitor.transform.SetRotation({});
  PutInDrawer(visitor, false, true);
}

// Whoever comes is added to those that are here. A baby on an arm is in its carrier's record, and has one of its own
// as well: the one that is carried counts, whichever is read first.
static void Welcome(const Traveller& visitor, bool isOurs, Items& here, Items& carried) {
  if (visitor.infos.objectID == -1 || FindAmong(carried, visitor.infos)) return;
  if (auto held = FindAmong(here, visitor.infos)) {
    if (!LostRooms::IsKept(*held) && (isOurs || held->wasTouched)) return;
    if (held->BelongToThisGame()) {
      held->ProperDestroy();  // as it was built, or was when it left
    } else {
      Visitors::SendAway(*held);
    }
  }
  SceneObject& object = RestoreTraveller(visitor.record);
  auto brought = object.GetComponentsBelow<TYShareItem>(true);
  // What it wears may be here, too, as it was built. Only what a child has touched here since is the real one.
  for (auto& item : brought) {
    if (!item || &item->object == &object || Luggage::HolderOf(*item)) continue;
    carried.push_back(item);
    auto twin = FindAmong(here, item->shareInformations);
    if (twin && twin->BelongToThisGame()) {
      (twin->wasTouched ? item : twin)->ProperDestroy();
    } else if (twin && twin->IsCharacter()) {
      Visitors::SendAway(*twin);
    }
  }
  std::ranges::copy(brought, std::back_inserter(here));
  ShowIn(object);
  if (!isOurs) return;
  auto item = object.GetComponent<TYShareItem>();
  item->shareInformations.currentGame = TYGameManager::Instance()->GameName;
  Luggage::Exchange(*item);
}

// What people have who only wear something. None of it hears of loads, or is looked for by its number: it can come at
// any time.
static constexpr std::string_view plainThings[] = {"TYECharacterController",
                                                   "TYEEmotions",
                                                   "TYEPolygonCharacter",
                                                   "TYEPolygonParent",
                                                   "TYELimitSocketInteractionToOne",
                                                   "TYEClothing",
                                                   "TYEPaintedClothes",
                                                   "TYEShoes",
                                                   "TYEShoesPositionHandler",
                                                   "TYEHat",
                                                   "TYEBeard",
                                                   "TYEGlasses",
                                                   "TYENeck",
                                                   "TYEWig",
                                                   "TYEInstantiateParticleSystem",
                                                   "TYSocket",
                                                   "TYIdentifier",
                                                   "TYDraggableObject",
                                                   "TYPhysics",
                                                   "TYShareItem",
                                                   "TYSprites",
                                                   "TYClickableObject",
                                                   "TYHovering",
                                                   "StandsInRoom",
                                                   "Transform",
                                                   "SpriteRenderer",
                                                   "SortingGroup",
                                                   "RigidBody",
                                                   "BoxCollider",
                                                   "CapsuleCollider",
                                                   "PolygonCollider"};

bool IsPlainThing(const ClassInfo& type) {
  static const std::set<const ClassInfo*> all = [] {
    std::set<const ClassInfo*> all;
    for (auto name : plainThings) all.insert(ClassInfo::Find(name));
    return all;
  }();
  return all.contains(&type);
}

// Neither they nor what they have ever were here.
static bool IsStranger(const Traveller& visitor, const Items& here) {
  const std::string& game = TYGameManager::Instance()->GameName;
  auto isKnown = [&](auto& infos) { return infos.originGame == game || FindAmong(here, infos); };
  return !visitor.drawerGroup.empty() && !isKnown(visitor.infos) && std::ranges::none_of(visitor.luggage, isKnown);
}

void Visitors::Load() {
  const std::string& game = TYGameManager::Instance()->GameName;
  Items here = TYShareItem::All(), carried;
  // What was lost with a room may be with anybody.
  bool canWait = BottomMenu::Instance() && !LostRooms::AreThingsMissing();
  CharacterFile::ForEach([&](const std::string& path, const Travellers& found) {
    for (auto& each : found) {
      bool isOurs = path == CharacterFile::PathOf(game) || each->infos.currentGame == game;
      if (canWait && !isOurs && IsStranger(*each, here)) {
        AwaitedVisitor::Announce(each);
      } else {
        Guard(nullptr, [&] { Welcome(*each, isOurs, here, carried); });
      }
    }
  });
  for (auto& awaited : AwaitedVisitor::All()) {
    if (FindAmong(here, awaited->Infos())) DestroyNow(&awaited->object);  // somebody carries them
  }
}

// ---- Waiting

void AwaitedVisitor::Announce(std::shared_ptr<const Traveller> traveller) {
  SceneObject& place = SceneObject::Create(traveller->name);
  place.SetDoNotSave(neverSaved);
  auto& awaited = place.AddComponent<AwaitedVisitor>();
  awaited.traveller = std::move(traveller);
  BottomMenu::Instance()->AddObjectToMenu(awaited.GetGroupString(), place, false, true);
}

std::vector<Ref<AwaitedVisitor>> AwaitedVisitor::All() {
  auto all = Scene::Current().FindAll<AwaitedVisitor>(true);
  std::erase_if(all, [](auto& each) { return each->hasCome; });
  return all;
}

// A few in each frame, since the row may be pulled fast.
void AwaitedVisitor::OnLateFrame() {
  if (!transform.ParentPointer() || !BottomMenu::IsVisible()) return;
  const Rectangle& view = TYCameraBounds::Instance()->Rect();
  constexpr float margin = 4;
  float x = transform.Position().x;
  if (x < view.XMin() - margin || x > view.XMax() + margin) return;
  constexpr int most = 3;
  static int64_t frame = 0;
  static int count = 0;
  if (std::exchange(frame, Clock::Frame()) != frame) count = 0;
  if (count++ < most) Come();
}

void AwaitedVisitor::Come() {
  if (std::exchange(hasCome, true)) return;
  Destroy(&object);
  BottomMenu& drawer = *BottomMenu::Instance();
  SceneObject& person = RestoreTraveller(traveller->record);
  ShowIn(person);
  FastSerializer::SpritesList::ApplyAtlassModifications();
  Transform* row = transform.ParentPointer();
  if (!row) return;
  // In view they take the place that was kept for them.
  drawer.RemoveIfInMenu({}, person);
  for (auto& [group, members] : const_cast<BottomMenu::MenuData&>(drawer.GetMenuData()))
    std::ranges::replace(members, Ref(object), Ref(person));
  Vector2 offset = person.GetComponent<BottomMenu::IMenuLayoutElement>()->GetOffsetInMenu();
  Vector2 place = transform.LocalPosition();
  person.transform.SetParent(nullptr);
  int slot = transform.SiblingIndex();
  transform.SetParent(nullptr);
  person.transform.SetParent(row);
  person.transform.SetSiblingIndex(slot);
  person.transform.SetLocalPosition(place + offset);
  drawer.EnableDisableMenuItemPhysics(person, false);
}

void AwaitedVisitor::Bring(int32_t number) {
  for (auto& awaited : All()) {
    if (awaited->Infos().EffectiveId() == number) return awaited->Come();
  }
}

void AwaitedVisitor::BringAll() {
  for (auto& awaited : All()) Guard(nullptr, [&] { awaited->Come(); });
}

}
