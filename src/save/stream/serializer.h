#pragma once
#include <memory>

#include "engine/objects/component.h"
#include "save/stream/reader.h"
#include "save/stream/writer.h"

namespace Tillory::FastSerializer {

// How the components of one class are saved. The table of its members serves nearly every class, each member under the
// hash of its name. A class with a form of its own derives its handler from this and makes it known, in a source:
//   static const CustomSerializer<TYIdentifier, TYIdentifierSerializer> identifierSerializer;
class ISerializationHandler {
 public:
  virtual ~ISerializationHandler() = default;

  // The component as it is now: the start of an object, its members, the end.
  void SerializeUnnamedObject(SerializationWriter& writer, const Component& target) const;
  // Reads all of that into the target. Without one it only makes sure that it can be read, and steps over it.
  void DeserializeUnnamedObject(SerializationReader& reader, Component* target) const;

 protected:
  // What stands between start and end. SerializationReader::ReadFields serves members with keys.
  virtual void Serialize(SerializationWriter& writer, const Component& target) const = 0;
  virtual void Deserialize(SerializationReader& reader, Component* target) const = 0;
};

struct ReflectionExtensions {
  // nullptr for classes that are not saved.
  static const ISerializationHandler* GetSerializer(const ClassInfo& type);

  static void Add(const ClassInfo& type, std::unique_ptr<ISerializationHandler> handler);
};

template <class T, class Handler>
struct CustomSerializer {
  CustomSerializer() { ReflectionExtensions::Add(ClassTable<T>::info, std::make_unique<Handler>()); }
};

// A plain record, or an asset's settings, as an object between its markers. The type is that of the table:
// ClassTable<T>::info. Reading without a target makes sure that it can be read.
void SerializeRecord(SerializationWriter& writer, const ClassInfo& type, const void* record);
void DeserializeRecord(SerializationReader& reader, const ClassInfo& type, void* record);

}
