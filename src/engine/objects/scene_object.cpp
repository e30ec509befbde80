/*
 * Builds, switches, messages, copies and destroys scene objects, and keeps the scenes that hold
 * their roots. An object's active flag follows from its own wish, its parent and its scene; a
 * change settles the flags of the whole subtree before components are created or told. Notices may
 * change or destroy what is around them, so loops that call out walk over lists of Refs or look
 * afresh at each step. DestroyNow says goodbye, detaches and puts the remains into a list of
 * graves; FreeDestroyed releases the memory later. Destroy merely marks an object for
 * DestroyMarked.
 */
#include "engine/objects/scene_object.h"

#include <unordered_map>

#include "engine/objects/boundary.h"
#include "engine/objects/destruction.h"
#include "engine/objects/routine.h"
#include "engine/objects/scene.h"
#include "engine/time/clock.h"
#include "engine/time/due.h"

namespace Tillory {

extern SceneObject* hostOfNewComponent;

// Make takes no arguments, so the host travels through the global. The previous value is put back
// because construction can nest: a constructor that makes a scene object comes through here again
// for that object's transform.
static std::unique_ptr<Component> MakeComponent(SceneObject& host, const ClassInfo& type) {
  SceneObject* outer = std::exchange(hostOfNewComponent, &host);
  std::unique_ptr<Component> made(static_cast<Component*>(type.Make()));
  hostOfNewComponent = outer;
  return made;
}

// The reference needs a transform before the constructor's body runs, so it is released here and
// handed to components at once. It is therefore the first entry, and Remove refuses to take it
// out.
SceneObject::SceneObject()
    : transform(static_cast<Transform&>(*MakeComponent(*this, ClassTable<Transform>::info).release())) {
  components.emplace_back(&transform);
}

// Goes from the back, so that the transform, which was added first, is destroyed last.
SceneObject::~SceneObject() {
  while (!components.empty()) components.pop_back();
}

SceneObject& SceneObject::CreateInactive(std::string_view name, Transform* parent) {
  if (parent && !parent->Exists()) throw NoneReference();
  auto& made = static_cast<SceneObject&>(*ClassTable<SceneObject>::info.Make());
  made.name = name;
  if (parent) {
    // Only a root gets a scene here; an object below finds out through its parents whether it is
    // active. Either link must be set before Siblings is asked for the list to join.
    made.transform.parent = parent;
  } else {
    made.scene = &Scene::Current();
  }
  made.transform.Siblings().push_back(&made.transform);
  return made;
}

SceneObject& SceneObject::Create(std::string_view name, Transform* parent) {
  SceneObject& made = CreateInactive(name, parent);
  made.SetActive(true);
  return made;
}

void SceneObject::SetActive(bool value) {
  activeSelf = value;
  UpdateActive();
}

// Flags are settled for the entire list before anyone is told, so the objects find each other
// active. Their order is free: a child listed before its inactive parent stays off at first, then
// is switched on when the parent's turn reaches down to it.
void SceneObject::Activate(const std::vector<SceneObject*>& objects) {
  std::vector<Ref<SceneObject>> switched;
  for (SceneObject* object : objects) {
    object->activeSelf = true;
    object->Switch(switched);
  }
  TellSwitched(switched);
}

void SceneObject::UpdateActive() {
  std::vector<Ref<SceneObject>> switched;
  Switch(switched);
  TellSwitched(switched);
}

// All below know where they stand before the first is told: whoever wakes up finds what is active around it.
void SceneObject::Switch(std::vector<Ref<SceneObject>>& switched) {
  // A parent's flag already includes everything above it. An object that wants to be active below
  // an inactive parent stays off, as does a root without a scene or in one that isn't live.
  bool above = transform.parent ? transform.parent->object.active : scene && scene->IsLive();
  bool should = activeSelf && above && !leaving;
  // Those below depend on this flag, so when it stays the same the walk can end here.
  if (should == active) return;
  active = should;
  switched.push_back(*this);
  for (Transform* child : transform.children) child->object.Switch(switched);
}

// A notice may destroy objects further down the list; their Refs are then empty and they are
// skipped. One that was switched back meanwhile is handled by its present state, not by the one
// that put it on the list.
void SceneObject::TellSwitched(const std::vector<Ref<SceneObject>>& switched) {
  for (auto& object : switched) {
    if (object) object->UpdateComponents();
  }
}

// Notices may do anything, also to this very object, so each round looks afresh for who comes next.
void SceneObject::UpdateComponents() {
  // On the way to inactive, routines stop before any component is told. The flag is asked again
  // each time, in case the object is switched on again meanwhile.
  for (size_t i = 0; i < components.size() && !active; ++i) StopRoutinesOf(*components[i]);
  // A component needs attention if its live state is out of date, or if it was made while the
  // object was inactive and has yet to be created. The loop below relies on each call to settle
  // this, or the same one would be picked forever.
  auto isNext = [&](auto& component) {
    return component->ShouldLive() != component->live || (active && component->life == Component::Life::Made);
  };
  for (;;) {
    auto next = std::find_if(components.begin(), components.end(), isNext);
    if (next == components.end()) return;
    Component& component = **next;
    component.life == Component::Life::Made ? component.CreateEarly() : component.UpdateLive();
  }
}

void SceneObject::SetLayer(int value) {
  if (value < 0 || value > 31) return LogError(*this, ": no layer ", value);
  if (value == layer) return;
  layer = static_cast<uint8_t>(value);
  transform.Touch(Transform::Watcher::Physics);
}

std::string SceneObject::Path() const {
  std::string path = name;
  for (const Transform* at = transform.parent; at; at = at->parent) path = at->object.name + "/" + path;
  return path;
}

Component& SceneObject::AddComponent(const ClassInfo& type) {
  // A second transform is refused, since each object has exactly one, and so is a class that can't
  // be made. Both are logged and throw.
  if (type.kind != ClassInfo::ComponentClass || !type.make || type.IsA(ClassTable<Transform>::info)) {
    LogError(*this, ": ", type.ShortName(), " can't be added");
    throw NoneReference();
  }
  // It joins the list before it is created, so its notices can already find it there. On an
  // inactive object it stays merely made until UpdateComponents runs with the object active.
  Component& added = *components.emplace_back(MakeComponent(*this, type));
  if (active) added.CreateEarly();
  return added;
}

// Goes by a list taken beforehand: components that a method adds aren't told, and those it
// destroys are skipped. Disabled components and inactive objects are not left out here.
void SceneObject::Tell(std::string_view method, const Value& argument) {
  std::vector<Ref<Component>> all;
  AppendComponents(all);
  for (auto& component : all) {
    if (component) Guard(component.Get(), [&] { Call(*component, method, argument); });
  }
}

void SceneObject::TellAbove(std::string_view method, const Value& argument) {
  std::vector<Ref<SceneObject>> all;
  // Starts with this object and goes up to the root. The chain is collected first, so a method
  // that moves the object to another parent doesn't change who is told.
  for (Transform* at = &transform; at; at = at->parent) all.push_back(at->object);
  for (auto& each : all) {
    if (each) each->Tell(method, argument);
  }
}

void SceneObject::TellBelow(std::string_view method, const Value& argument) {
  // Each object has one transform, so this lists every object once, inactive ones too.
  std::vector<Ref<Transform>> all;
  AppendComponentsBelow(all, true);
  for (auto& each : all) {
    if (each) each->object.Tell(method, argument);
  }
}

void SceneObject::Send(Notice notice, const Value& argument) {
  auto hears = [&](auto& component) { return component->IsCreated() && component->Class().Hears(notice); };
  // Spares building the list of Refs when nobody listens.
  if (std::none_of(components.begin(), components.end(), hears)) return;
  std::vector<Ref<Component>> all;
  AppendComponents(all);
  for (auto& component : all) {
    if (!component || !hears(component)) continue;
    Guard(component.Get(), [&] { component->Class().notices[static_cast<int>(notice)](*component, argument); });
  }
}

static Ref<SceneObject> FindActiveBelow(const Transform& at, std::string_view name) {
  // Nothing below an inactive object is active, so the whole branch can be left out.
  if (!at.object.IsActive()) return nullptr;
  if (at.object.name == name) return at.object;
  for (Transform* child : at.Children()) {
    if (auto found = FindActiveBelow(*child, name)) return found;
  }
  return nullptr;
}

Ref<SceneObject> SceneObject::Find(std::string_view name) {
  for (Transform* root : Scene::Current().Roots()) {
    if (auto found = FindActiveBelow(*root, name)) return found;
  }
  return nullptr;
}

// For "House/Door", objects named "House" are searched for "Door" among their children. If the
// first "House" has none, the next of that name is tried. Inactive objects are found too.
static Ref<SceneObject> FindBelow(TransformList among, std::string_view path) {
  size_t slash = path.find('/');
  for (Transform* each : among) {
    if (each->object.name != path.substr(0, slash)) continue;
    if (slash == std::string_view::npos) return each->object;
    if (auto found = FindBelow(each->Children(), path.substr(slash + 1))) return found;
  }
  return nullptr;
}

Ref<SceneObject> SceneObject::FindPath(std::string_view path) { return FindBelow(Scene::Current().Roots(), path); }

// ---- Copying

namespace {
// Works in two passes. CopyTree makes all objects and components and notes who became whom;
// CopyMembers then fills the fields. A field may refer to something further on in the tree, so
// references can be redirected only when all copies exist.
struct Copier {
  std::unordered_map<const Object*, Object*> copies;
  std::vector<std::pair<Component*, Component*>> pairs;
  SceneObject* root = nullptr;

  SceneObject& CopyTree(SceneObject& original, Transform* parent) {
    SceneObject& copy = SceneObject::CreateInactive(original.name, parent);
    if (!root) root = &copy;
    copy.tag = original.tag;
    copy.SetLayer(original.Layer());
    copy.SetDoNotSave(original.DoNotSave());
    copies[&original] = &copy;
    for (auto& component : original.Components()) {
      // The copy is inactive, so AddComponent doesn't create the component yet: it must not wake
      // up before its fields are filled. The transform is there already and AddComponent would
      // refuse another.
      Component& twin = component.get() == &original.transform ? copy.transform : copy.AddComponent(component->Class());
      twin.SetDoNotSave(component->DoNotSave());
      copies[component.get()] = &twin;
      pairs.emplace_back(component.get(), &twin);
    }
    for (Transform* child : original.transform.Children()) {
      if (&child->object == root) continue;  // the copy goes below its original
      SceneObject& below = CopyTree(child->object, &copy.transform);
      if (child->object.IsActiveSelf()) below.SetActive(true);  // its parent isn't active yet, so nobody is told
    }
    return copy;
  }

  // References into the copied tree lead to the copies, others stay as they are: a door's field
  // for its own handle gets the new handle, one for a player outside the tree keeps that player.
  static void Redirect(void* context, Reference& reference) {
    auto& copies = static_cast<Copier*>(context)->copies;
    auto found = copies.find(reference.Target());
    if (found != copies.end()) reference = Reference(found->second);
  }

  void CopyMembers() {
    for (auto [from, to] : pairs) {
      for (const FieldInfo* field : from->Class().allFields) {
        if (!field->type->IsStored()) continue;
        FieldAccess source(*field, from), target(*field, to);
        field->type->assign(target.Get(), source.Get());
        // Relies on the order of TypeKind: kinds before Reference are taken to hold no references.
        // Store comes after this, so that it passes on the redirected ones.
        if (field->type->kind >= TypeKind::Reference) MapReferences(*field->type, target.Get(), Redirect, this);
        target.Store();
      }
    }
  }
};
}

// The order matters. Placing comes after CopyMembers, which would overwrite the transform's stored
// fields, and switching on comes last, so components wake up filled and in place. Only the root's
// name gets the suffix.
template <class Place>
static SceneObject& CopyAndPlace(SceneObject& original, Transform* parent, Place place) {
  Copier copier;
  SceneObject& copy = copier.CopyTree(original, parent);
  copier.CopyMembers();
  copy.name += "(Clone)";
  place(copy.transform);
  if (original.IsActiveSelf()) copy.SetActive(true);
  return copy;
}

SceneObject& Copy(SceneObject& original, Transform* parent) {
  return CopyAndPlace(original, parent, [](Transform&) {});
}

SceneObject& Copy(SceneObject& original, const Vector3& position, const Quaternion& rotation, Transform* parent) {
  return CopyAndPlace(original, parent, [&](Transform& transform) {
    transform.SetPosition(position);
    transform.SetRotation(rotation);
  });
}

// ---- Destruction

class Destruction {
 public:
  struct Marked {
    Reference object;
    double due;
  };
  static std::vector<Marked> marked;
  // It stays at exit: what the last of them still need may be gone then.
  static std::vector<std::unique_ptr<Object>>& Graves() {
    static auto* graves = std::make_unique<std::vector<std::unique_ptr<Object>>>().release();
    return *graves;
  }

  static void Remove(SceneObject& root) {
    if (root.leaving) return;
    // Set first: it makes UpdateActive switch the whole subtree off, and a notice that destroys
    // the same object again returns above.
    root.leaving = true;
    root.UpdateActive();
    // The last words of all below are heard while everything can still be read. What they add goes too.
    std::vector<SceneObject*> all;
    // Repeats until a round finds nobody new. If three objects say goodbye and one of them adds a
    // child, the second round tells only that fourth one and the third round ends the loop.
    for (size_t told = 0;;) {
      Collect(root, all);
      if (told == all.size()) break;
      for (; told < all.size(); ++told) {
        std::vector<Ref<Component>> components;
        all[told]->AppendComponents(components);
        for (auto& component : components) {
          if (component) SayGoodbye(*component);
        }
      }
    }
    for (SceneObject* each : all) each->transform.children.clear();
    for (SceneObject* each : all) {
      // Also takes the root out of the list that it shares with objects that stay, and any object
      // that a farewell moved elsewhere out of its new one.
      each->transform.LeaveSiblings();
      each->transform.parent = nullptr;
      each->scene = nullptr;
      for (auto& component : each->components) component->Forget();
      each->Forget();
    }
    for (SceneObject* each : all) Graves().emplace_back(each);
  }

  static void Remove(Component& component) {
    SceneObject& object = component.object;
    if (&component == &object.transform) return LogError(object, ": can't lose its transform");
    // Stops a component that destroys itself again in its own OnDestroyed.
    if (component.life == Component::Life::Ended) return;
    SayGoodbye(component);
    if (!component.Exists()) return;  // its object has gone meanwhile
    component.Forget();
    auto place = std::find_if(object.components.begin(), object.components.end(),
                              [&](auto& each) { return each.get() == &component; });
    // The component refers to its object, so the object must outlast it in the graves. Free undoes
    // this pin.
    object.Pin();
    Graves().push_back(std::move(*place));
    object.components.erase(place);
  }

  static void Free() {
    // What a destructor destroys waits for the next round.
    std::vector<std::unique_ptr<Object>> open;
    open.swap(Graves());
    for (auto& grave : open) {
      if (IsEntered(*grave)) {
        Graves().push_back(std::move(grave));
        continue;
      }
      SceneObject* host = nullptr;
      // Read before the component is gone. The pin is released only after its destructor has run;
      // a host that came earlier in this round waits for the next.
      if (grave->Class().kind == ClassInfo::ComponentClass) host = &static_cast<Component&>(*grave).object;
      grave.reset();
      if (host) host->Unpin();
    }
  }

 private:
  static void Collect(SceneObject& at, std::vector<SceneObject*>& all) {
    if (!at.dying) {
      at.leaving = at.dying = true;
      all.push_back(&at);
    }
    // Goes on below objects that are dying already, since that is how children added by a farewell
    // are found.
    for (Transform* child : at.transform.children) Collect(child->object, all);
  }

  static void SayGoodbye(Component& component) {
    // Asked before life changes. A component that was never created, because its object was never
    // active, ends without OnDestroyed.
    bool wasCreated = component.IsCreated();
    component.life = Component::Life::Ended;
    component.UpdateLive();
    StopRoutinesOf(component);
    auto* call = component.Class().notices[static_cast<int>(Notice::OnDestroyed)];
    if (wasCreated && call) Guard(&component, [&] { call(component, {}); });
  }

  // A routine of the object, or of one of its components, can still wake up in it.
  static bool IsEntered(const Object& object) {
    if (object.IsPinned()) return true;
    if (object.Class().kind != ClassInfo::SceneObjectClass) return false;
    // Components are freed along with their object, so a pin on one of them holds back the whole
    // object.
    auto& components = static_cast<const SceneObject&>(object).components;
    return std::any_of(components.begin(), components.end(), [](auto& component) { return component->IsPinned(); });
  }
};
std::vector<Destruction::Marked> Destruction::marked;

void Destroy(Object* object, float delay) {
  // At time 12 a delay of 1.5 gives 13.5; zero or less is stored as 0. Marking twice does no harm,
  // as DestroyNow ignores what has gone.
  if (object) Destruction::marked.push_back({Reference(object), delay > 0 ? Clock::Now() + delay : 0});
}

void DestroyNow(Object* object) {
  if (!object || !object->Exists()) return;
  switch (object->Class().kind) {
    case ClassInfo::SceneObjectClass: return Destruction::Remove(static_cast<SceneObject&>(*object));
    case ClassInfo::ComponentClass: return Destruction::Remove(static_cast<Component&>(*object));
    default: LogError(*object, ": only scene objects and components are destroyed; assets are released");
  }
}

void DestroyMarked() {
  // Due entries are taken out before anything is destroyed, because notices may call Destroy and
  // so add to the marked list. What they add waits for the next call.
  std::vector<Destruction::Marked> due;
  std::erase_if(Destruction::marked, [&](auto& entry) {
    if (!IsDue(entry.due)) return false;
    due.push_back(entry);
    return true;
  });
  for (auto& entry : due) DestroyNow(entry.object.Target());
}

// Pins hold back only what routines still use. Call this where no other method of a destroyed
// object is still running.
void FreeDestroyed() { Destruction::Free(); }

// ---- Scenes

static Scene* currentScene = nullptr;

Scene& Scene::Current() {
  static Scene& nowhere = *std::make_unique<Scene>("").release();  // it stays, whoever looks back here at exit
  return currentScene ? *currentScene : nowhere;
}
void Scene::SetCurrent(Scene* scene) { currentScene = scene; }

Scene::~Scene() {
  while (!roots.empty()) DestroyNow(&roots.front()->object);
}

void Scene::Adopt(SceneObject& root) {
  if (root.transform.parent || root.scene == this) return;
  // Must come before the scene changes, while the old list can still be found. UpdateActive comes
  // last, since a move from a scene of templates to a live one can wake the object up.
  root.transform.LeaveSiblings();
  root.scene = this;
  roots.push_back(&root.transform);
  root.UpdateActive();
}

void Scene::Send(Notice notice, const Value& argument) {
  for (auto& transform : FindAll<Transform>()) {
    // Asked again because an earlier listener may have switched this object off or destroyed it.
    if (transform && transform->object.IsActive()) transform->object.Send(notice, argument);
  }
}

}
