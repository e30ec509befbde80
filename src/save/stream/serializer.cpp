/*
 * Saves and loads whole components and records by walking the tables of their classes' members.
 * GetSerializer hands out the handler of a class; the usual one calls WriteMembers or ReadMembers,
 * which pass each member on to the functions for objects, lists or single values, and these come
 * back for nested records. Reading without a target takes the same path and stores nothing, and
 * ReadMembers goes over the bytes that way before it fills anything. Writers and readers mirror
 * each other marker by marker, so they must change together.
 */
#include "save/stream/serializer.h"

#include <unordered_map>

#include "core/toys/tags.h"
#include "save/stream/saved_values.h"

namespace Tillory::FastSerializer {

void ISerializationHandler::SerializeUnnamedObject(SerializationWriter& writer, const Component& target) const {
  writer.StartObject();
  Serialize(writer, target);
  writer.EndObject();
}

void ISerializationHandler::DeserializeUnnamedObject(SerializationReader& reader, Component* target) const {
  reader.IgnorePattern(Markers::startObject);
  Deserialize(reader, target);
  reader.IgnorePattern(Markers::endObject);
}

namespace {

// What saves hold of a class.
struct SavedMembers {
  struct Member {
    int32_t key;
    SavedForm form;
    const FieldInfo* field;
  };
  std::vector<Member> members;
  // The same keys as in members, at the same indices: ReadMembers uses a position found here as an
  // index there.
  std::vector<int32_t> keys;

  explicit SavedMembers(const ClassInfo& type) {
    auto fields = type.allFields;
    // Three classes of the engine are saved in their own way: texts can't be switched off, ...
    if (type.name == "Tillory.WorldText") fields = fields.first(type.fields.size());
    for (const FieldInfo* field : fields) {
      Member member{field->Key(), field->saved ? FormOf(*field->type) : SavedForm::None, field};
      // ... lines have two members with numbers for names, and an effector's layers are a plain number.
      if (type.name == "Tillory.LineRenderer" && field->name == "positions") member.key = 23;
      if (type.name == "Tillory.LineRenderer" && field->name == "widthMultiplier") member.key = 24;
      if (type.name == "Tillory.AreaEffector" && field->name == "colliderMask") member.form = SavedForm::Scalar;
      if (member.form == SavedForm::None) continue;
      members.push_back(member);
      keys.push_back(member.key);
    }
  }
};

// A table is made at the first use of its class and then stays at its address, so serializers may
// keep references to it. Making one asks only for forms and not for further tables, so a record
// that contains a list of its own class doesn't loop.
const SavedMembers& MembersOf(const ClassInfo& type) {
  static std::vector<std::unique_ptr<SavedMembers>> all(ClassInfo::All().size());
  auto& members = all[type.first];
  if (!members) members = std::make_unique<SavedMembers>(type);
  return *members;
}

// What a member becomes that a save doesn't hold: nothing, nowhere, zero; not what the class begins with.
void Clear(const TypeInfo& type, void* value) {
  if (type.kind == TypeKind::Record) {
    for (auto& member : MembersOf(*type.target).members) {
      FieldAccess access(*member.field, value);
      Clear(*member.field->type, access.Get());
      access.Store();
    }
  } else if (type.kind == TypeKind::List || type.kind == TypeKind::OptionalRecord) {
    type.resize(value, 0);
  } else {
    ClearValue(type, value);
  }
}

void WriteMembers(SerializationWriter& writer, const SavedMembers& members, void* owner);
void ReadMembers(SerializationReader& reader, const SavedMembers& members, void* owner);

// A tag without a name is no tag.
bool IsNone(const TypeInfo& type, const void* record) {
  if (type.kind == TypeKind::OptionalRecord) return type.count(record) == 0;
  return type.target == &ClassTable<Core::TYTagsDefinitions::SensitiveType>::info &&
         static_cast<const Core::TYTagsDefinitions::SensitiveType*>(record)->name.empty();
}

void WriteObject(SerializationWriter& writer, const TypeInfo& type, void* record) {
  if (IsNone(type, record)) return writer.EndValue();
  writer.StartObject();
  WriteMembers(writer, MembersOf(*type.target), type.item ? type.item(record, 0) : record);
  writer.EndObject();
}

void ReadObject(SerializationReader& reader, const TypeInfo& type, void* to) {
  if (reader.CheckEndValue()) {
    if (to) Clear(type, to);
    return;
  }
  // Room for an optional record has to be made before item can point to it. CheckEndValue has
  // already taken the start marker, so the members follow at once.
  if (to && type.item) {
    type.resize(to, 1);
    to = type.item(to, 0);
  }
  ReadMembers(reader, MembersOf(*type.target), to);
  reader.IgnorePattern(Markers::endObject);
}

// Scalars stand between a true and one endValue: three Int32 take 1 + 4 + 12 + 4 = 21 bytes after
// the key. Other items stand inside an object, where each that is there has markers of its own, so
// a Vector2 takes 4 + 8 + 4 = 16 bytes.
void WriteList(SerializationWriter& writer, const TypeInfo& type, void* list) {
  const TypeInfo& items = *type.element;
  SavedForm form = FormOf(items);
  if (form == SavedForm::Scalar) {
    writer.Write(true);
  } else {
    writer.StartObject();
  }
  size_t count = type.count(list);
  writer.Write(static_cast<int32_t>(count));
  for (size_t i = 0; i < count; ++i) {
    void* item = type.item(list, i);
    if (form == SavedForm::Object) {
      WriteObject(writer, items, item);
    } else {
      if (form == SavedForm::Block) writer.StartObject();
      WriteValue(writer, items, item);
      if (form == SavedForm::Block) writer.EndObject();
    }
  }
  writer.Write(form == SavedForm::Scalar ? Markers::endValue : Markers::endObject);
}

void ReadList(SerializationReader& reader, const TypeInfo& type, void* to) {
  const TypeInfo& items = *type.element;
  SavedForm form = FormOf(items);
  bool isThere = form == SavedForm::Scalar ? reader.ReadBool() : !reader.CheckEndValue();
  // A false has nothing behind it, as SetNullArray writes it, and an endValue is already taken, so
  // there is no end left to read.
  if (!isThere) {
    if (to) type.resize(to, 0);
    return;
  }
  // The fewest bytes that an item can take: a marker for objects and blocks, the length byte of an
  // empty text, else its size in memory up to 4. An enumeration of one byte takes four in the
  // save, so for it the bound is lower than it could be.
  size_t leastSize = form != SavedForm::Scalar ? 4 : items.kind == TypeKind::Text ? 1 : std::min(items.size, 4u);
  int32_t count = reader.ReadCount(leastSize);
  if (to && items.kind == TypeKind::Record) {  // the list closes up where one is none
    size_t start = reader.Position();
    int32_t there = 0;
    for (int32_t i = 0; i < count; ++i) {
      size_t before = reader.Position();
      ReadObject(reader, items, nullptr);
      // An item of four bytes is endValue alone, while even an empty record has two markers and
      // takes eight. With three items and a none in the middle this counts 2, so the list has its
      // final size before item hands out places.
      there += reader.Position() - before > sizeof Markers::endValue;
    }
    reader.SetPosition(start);
    type.resize(to, there);
  } else if (to) {
    type.resize(to, count);
  }
  for (int32_t i = 0, place = 0; i < count; ++i) {
    if (form == SavedForm::Object) {
      size_t before = reader.Position();
      bool isNone = items.kind == TypeKind::Record && reader.CheckEndValue();
      // Here i goes on but place stays, so the next record closes the gap. For a record that is
      // there, the reader goes back to the start marker, which ReadObject has to see again.
      if (isNone) continue;
      reader.SetPosition(before);
      ReadObject(reader, items, to ? type.item(to, place++) : nullptr);
    } else {
      if (form == SavedForm::Block) reader.IgnorePattern(Markers::startObject);
      ReadValue(reader, items, to ? type.item(to, place++) : nullptr);
      if (form == SavedForm::Block) reader.IgnorePattern(Markers::endObject);
    }
  }
  reader.IgnorePattern(form == SavedForm::Scalar ? Markers::endValue : Markers::endObject);
}

void WriteMembers(SerializationWriter& writer, const SavedMembers& members, void* owner) {
  for (auto& [key, form, field] : members.members) {
    FieldAccess access(*field, owner);
    writer.Write(key);
    switch (form) {
      case SavedForm::Object:
        WriteObject(writer, *field->type, access.Get());
        break;
      case SavedForm::List:
        WriteList(writer, *field->type, access.Get());
        break;
      case SavedForm::Block:
        writer.StartObject();
        WriteValue(writer, *field->type, access.Get());
        writer.EndObject();
        break;
      default:
        WriteValue(writer, *field->type, access.Get());
        writer.EndValue();
    }
  }
}

void ReadMember(SerializationReader& reader, const SavedMembers::Member& member, void* to) {
  const TypeInfo& type = *member.field->type;
  switch (member.form) {
    case SavedForm::Object:
      return ReadObject(reader, type, to);
    case SavedForm::List:
      return ReadList(reader, type, to);
    case SavedForm::Block:
      reader.IgnorePattern(Markers::startObject);
      ReadValue(reader, type, to);
      return reader.IgnorePattern(Markers::endObject);
    default:
      ReadValue(reader, type, to);
      return reader.IgnorePattern(Markers::endValue);
  }
}

// Members may come in any order, and of those that come twice the last one counts. They are applied in their own order.
void ReadMembers(SerializationReader& reader, const SavedMembers& members, void* owner) {
  SerializationReader::Level level(reader);
  auto& all = members.members;
  // 0 means that the member wasn't seen. No real place can be 0, because its key stands before it.
  std::vector<size_t> places(owner ? all.size() : 0);
  size_t next = 0;
  reader.ReadFields(
      [&](int32_t key) {
        // WriteMembers keeps the order of the table, so the next entry is tried before the search.
        // An unknown key leaves next at the end, and the check of the size keeps the following key
        // from being compared with an entry past it.
        if (next >= all.size() || all[next].key != key) {
          next = std::find(members.keys.begin(), members.keys.end(), key) - members.keys.begin();
          if (next == all.size()) return false;
        }
        if (owner) places[next] = reader.Position();
        ReadMember(reader, all[next++], nullptr);
        return true;
      },
      members.keys);
  if (!owner) return;
  // The second pass jumps from place to place, so the position behind the last member is kept for
  // the caller, who reads the end marker there.
  size_t end = reader.Position();
  for (size_t i = 0; i < all.size(); ++i) {
    FieldAccess access(*all[i].field, owner);
    if (places[i] > 0) {
      reader.SetPosition(places[i]);
      ReadMember(reader, all[i], access.Get());
    } else {
      Clear(*all[i].field->type, access.Get());
    }
    access.Store();
  }
  reader.SetPosition(end);
}

class TableSerializer : public ISerializationHandler {
 public:
  explicit TableSerializer(const SavedMembers& members) : members(members) {}

 private:
  void Serialize(SerializationWriter& writer, const Component& target) const override {
    WriteMembers(writer, members, const_cast<Component*>(&target));
  }
  void Deserialize(SerializationReader& reader, Component* target) const override {
    ReadMembers(reader, members, target);
  }

  const SavedMembers& members;
};

// A transform is one block without keys: position, rotation, scale. Nothing in the save names the
// parts, so changing their order or types makes existing saves unreadable. The block is read
// before the target is checked, so that the reader moves on without one too.
class TransformSerializer : public ISerializationHandler {
  struct Place {
    Vector3 position;
    Quaternion rotation;
    Vector3 scale;
  };
  void Serialize(SerializationWriter& writer, const Component& target) const override {
    auto& transform = static_cast<const Transform&>(target);
    writer.Write(Place{transform.LocalPosition(), transform.LocalRotation(), transform.LocalScale()});
  }
  void Deserialize(SerializationReader& reader, Component* target) const override {
    auto place = reader.Read<Place>();
    if (!target) return;
    auto& transform = static_cast<Transform&>(*target);
    transform.SetLocalPosition(place.position);
    transform.SetLocalRotation(place.rotation);
    transform.SetLocalScale(place.scale);
  }
};

auto& GetCustomSerializers() {
  // Lives inside the function so that it exists as soon as the first CustomSerializer, in whatever
  // source, calls Add while the program's statics are being set up.
  static std::unordered_map<const ClassInfo*, std::unique_ptr<ISerializationHandler>> all;
  return all;
}

const CustomSerializer<Transform, TransformSerializer> transformSerializer;

std::vector<std::unique_ptr<ISerializationHandler>> MakeSerializers() {
  std::vector<std::unique_ptr<ISerializationHandler>> all(ClassInfo::All().size());
  for (const ClassInfo* type : ClassInfo::All()) {
    auto custom = GetCustomSerializers().find(type);
    if (custom != GetCustomSerializers().end()) {
      // A custom handler goes before the table. It is moved out, which leaves an empty pointer in
      // the map, so a second run of this function would find nothing to hand out.
      all[type->first] = std::move(custom->second);
    } else if (type->kind == ClassInfo::ComponentClass && type->saved && type->make) {
      all[type->first] = std::make_unique<TableSerializer>(MembersOf(*type));
    }
  }
  return all;
}

}

const ISerializationHandler* ReflectionExtensions::GetSerializer(const ClassInfo& type) {
  // Made at the first call and then fixed: a handler added later is not seen.
  static const std::vector<std::unique_ptr<ISerializationHandler>> all = MakeSerializers();
  return all[type.first].get();
}

// A second handler for the same class replaces the first.
void ReflectionExtensions::Add(const ClassInfo& type, std::unique_ptr<ISerializationHandler> handler) {
  GetCustomSerializers()[&type] = std::move(handler);
}

void SerializeRecord(SerializationWriter& writer, const ClassInfo& type, const void* record) {
  writer.StartObject();
  WriteMembers(writer, MembersOf(type), const_cast<void*>(record));
  writer.EndObject();
}

void DeserializeRecord(SerializationReader& reader, const ClassInfo& type, void* record) {
  reader.IgnorePattern(Markers::startObject);
  ReadMembers(reader, MembersOf(type), record);
  reader.IgnorePattern(Markers::endObject);
}

}
