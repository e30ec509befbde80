#pragma once
#include "save/stream/reader.h"
#include "save/stream/writer.h"

// Single values as saves hold them: numbers, texts, vectors, references.
namespace Tillory::FastSerializer {

// How a member stands behind its key.
enum class SavedForm {
  None,    // not at all
  Scalar,  // a value and its end; so are references to components
  Block,   // an object of fixed layout: a vector, a colour, a reference to an asset or to a scene object
  Object,  // an object of members with keys, or none
  List
};
SavedForm FormOf(const TypeInfo& type);

// The bytes of one value, without key, start and end.
void WriteValue(SerializationWriter& writer, const TypeInfo& type, const void* value);
// Without a place to put it, it is only stepped over.
void ReadValue(SerializationReader& reader, const TypeInfo& type, void* to);
void ClearValue(const TypeInfo& type, void* value);

// What stands for an object of that class: a component's instance id, that of a scene object's transform, or the number
// of an asset or a template. 0 for none.
int32_t IdOfReference(const ClassInfo& type, const Reference& reference);
Object* ObjectOfId(const ClassInfo& type, int32_t id);

}
