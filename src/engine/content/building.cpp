/*
 * Turns baked bytes back into objects. BuildObjects() makes them inactive in the file's order and
 * fills their components; once all exist, it fills the members that refer to others and switches
 * on the children. Filler reads each member in the form that its type description calls for. An
 * error empties the reader, which ends the loops, and what was built is destroyed again.
 */
#include "engine/content/building.h"

#include "engine/content/baked.h"
#include "engine/content/resources.h"
#include "engine/objects/scene.h"

namespace Tillory {

namespace {
class Filler {
 public:
  // Without built, references to objects and components of the same file come out empty.
  Filler(ByteReader& reader, const BuiltObjects* built) : reader(reader), built(built) {}

  void Members(const ClassInfo& type, void* owner) {
    // A count, then for each member its place in allFields and its value. Members that the file
    // leaves out keep what they hold.
    for (auto count = reader.Take<uint16_t>(); count > 0 && !reader.IsBroken(); --count) {
      auto place = reader.Take<uint16_t>();
      if (place >= type.allFields.size()) return Break();
      const FieldInfo& field = *type.allFields[place];
      FieldAccess access(field, owner);
      Fill(*field.type, access.Get());
      // A value that was cut short isn't stored.
      if (!reader.IsBroken()) access.Store();
    }
  }

 private:
  void Fill(const TypeInfo& type, void* value) {
    switch (type.kind) {
      case TypeKind::Text:
        *static_cast<std::string*>(value) = reader.TakeText();
        break;
      case TypeKind::Reference:
        *static_cast<Reference*>(value) = Reference(Target(*type.target));
        break;
      case TypeKind::Record:
        Members(*type.target, value);
        break;
      case TypeKind::OptionalRecord:
        if (!reader.Take<bool>()) {
          type.resize(value, 0);
        } else {
          // A record that is there already is filled in place, so the members left out keep their
          // values.
          if (!type.count(value)) type.resize(value, 1);
          Fill(*type.element, type.item(value, 0));
        }
        break;
      case TypeKind::List: {
        uint32_t count = reader.TakeCount();
        // Emptied first, so that the items begin anew instead of keeping old members.
        type.resize(value, 0);
        type.resize(value, count);
        for (uint32_t i = 0; i < count && !reader.IsBroken(); ++i) Fill(*type.element, type.item(value, i));
        break;
      }
      case TypeKind::Event:
      case TypeKind::Unstored:
        Break();
        break;
      default:
        reader.Take(value, type.size);
    }
  }

  Object* Target(const ClassInfo& type) {
    Object* target = nullptr;
    switch (reader.Take<ReferenceKind>()) {
      case ReferenceKind::None:
        return nullptr;
      case ReferenceKind::Object:
        return At(built);
      case ReferenceKind::Component:
        return ComponentOf(At(built));
      case ReferenceKind::Asset:
        return Resources::Find(reader.Take<int32_t>(), type);
      case ReferenceKind::Template:
        return At(Resources::FindTemplate(reader.Take<int32_t>()));
      case ReferenceKind::TemplateComponent:
        // The innermost call reads first: the prefab's number, then the object's place, then the
        // component's.
        return ComponentOf(At(Resources::FindTemplate(reader.Take<int32_t>())));
    }
    // Reached only by a number that is no ReferenceKind.
    Break();
    return target;
  }
  SceneObject* At(const BuiltObjects* from) {
    // Read even if there is nothing to look in, since the reader must get past it.
    auto place = reader.Take<uint32_t>();
    return from && place < from->objects.size() ? from->objects[place] : nullptr;
  }
  Component* ComponentOf(SceneObject* object) {
    auto place = reader.Take<uint16_t>();
    return object && place < object->Components().size() ? object->Components()[place].get() : nullptr;
  }
  // No content is this long, so the reader is emptied and marked as broken, and the loops stop at
  // their next check.
  void Break() { reader.TakeBytes(SIZE_MAX); }

  ByteReader& reader;
  const BuiltObjects* built;
};
}

void FillMembers(ByteReader& reader, Object& target) { Filler(reader, nullptr).Members(target.Class(), &target); }

bool BuildObjects(ByteReader& reader, Scene& scene, BuiltObjects& built) {
  // Put back at the end whether the build succeeds or not; don't return in between.
  Scene& before = Scene::Current();
  Scene::SetCurrent(&scene);
  auto classes = ClassInfo::All();
  // Members that refer to other objects wait until all are there.
  std::vector<std::pair<Component*, ByteReader>> waiting;
  std::vector<SceneObject*> active;
  uint32_t count = reader.TakeCount();
  built.objects.reserve(count);
  for (uint32_t i = 0; i < count && !reader.IsBroken(); ++i) {
    auto baked = reader.Take<BakedObject>();
    // A parent must come earlier: object 3 may name 0 to 2, or a negative number for none. So the
    // lookup below finds it and no ring can arise.
    if (baked.parent >= static_cast<int32_t>(i) || baked.layer > 31) {
      reader.TakeBytes(SIZE_MAX);
      break;
    }
    SceneObject* parent = baked.parent < 0 ? nullptr : built.objects[static_cast<size_t>(baked.parent)];
    SceneObject& object = SceneObject::CreateInactive(reader.TakeText(), parent ? &parent->transform : nullptr);
    built.objects.push_back(&object);
    if (!parent) {
      built.roots.push_back(&object);
      // Roots stay inactive here. The caller learns from this list, in step with built.roots,
      // which ones are to be active.
      built.active.push_back(baked.isActive);
    } else if (baked.isActive) {
      active.push_back(&object);
    }
    object.tag = reader.TakeText();
    object.SetLayer(baked.layer);
    object.SetContentId(baked.contentId);
    object.SetDoNotSave(baked.doNotSave);
    auto& [px, py, pz] = baked.position;
    auto& [rx, ry, rz, rw] = baked.rotation;
    auto& [sx, sy, sz] = baked.scale;
    object.transform.SetLocalPosition({px, py, pz});
    object.transform.SetLocalRotation({rx, ry, rz, rw});
    object.transform.SetLocalScale({sx, sy, sz});
    for (int left = baked.componentCount; left > 0 && !reader.IsBroken(); --left) {
      auto type = reader.Take<uint16_t>();
      if (type >= classes.size() || !classes[type]->make || classes[type]->kind != ClassInfo::ComponentClass) {
        reader.TakeBytes(SIZE_MAX);
        break;
      }
      Component& component = object.AddComponent(*classes[type]);
      // Filled at once, since some look at those before them when they are made: a box takes the size of its sprite.
      Filler(reader, nullptr).Members(*classes[type], &component);
      // The length is there even when nothing waits. The view points into the reader's bytes,
      // which must last until the loop below is done.
      std::string_view later = reader.TakeText();
      if (!later.empty()) waiting.emplace_back(&component, ByteReader(later));
    }
  }
  bool isWhole = !reader.IsBroken();
  for (auto& [component, members] : waiting) {
    if (!isWhole) break;
    Filler(members, &built).Members(component->Class(), component);
    // Each of these has its own reader, so a break in it doesn't show in the main one.
    isWhole = !members.IsBroken();
  }
  if (isWhole) {
    for (SceneObject* object : active) object->SetActive(true);  // the roots aren't, so nobody is told
  } else {
    // Every other object hangs below one of the roots. Clearing built then leaves the caller no
    // pointers to what is gone.
    for (SceneObject* root : built.roots) DestroyNow(root);
    built = {};
  }
  Scene::SetCurrent(&before);
  return isWhole;
}

}
