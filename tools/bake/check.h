#pragma once
#include <exception>
#include <string>
#include <string_view>

#include "engine/content/baked.h"
#include "engine/did_you_mean.h"
#include "engine/objects/registry.h"
#include "tools/bake/text.h"

// Turns the values of a text into those of members, and says what is wrong with them.
namespace Tillory {

// Something that the author must mend. Line 0 is that of the whole member.
class ContentFault : public std::exception {
 public:
  ContentFault(int line, std::string text) : line(line), text(std::move(text)) {}
  const char* what() const noexcept override { return text.c_str(); }
  int line;
  std::string text;
};

// Finds what a reference means. Only the one who knows all files and the whole room can.
class ReferenceFinder {
 public:
  virtual ~ReferenceFinder() = default;
  // Writes a ReferenceKind and what belongs to it. True for objects of the same file, which may not be there yet.
  virtual bool PutReference(const ClassInfo& target, const TextValue& value, ByteWriter& out) = 0;
  // The tag of a socket or a hover region must be declared.
  virtual void CheckTag(const TextValue& tag) = 0;
  // Its scene must have that room.
  virtual void CheckRoom(const TextValue& name) = 0;
};

// Writes one value as the game reads it. True when it refers to scene objects.
bool PutValue(const TypeInfo& type, const TextValue& value, ReferenceFinder& finder, ByteWriter& out);

// The place of a member among all of its class.
uint16_t FindMember(const ClassInfo& type, std::string_view name, int line);

// An object layer by name or number.
int FindLayer(std::string_view name, int line);

// A word as a number, and whether it is one.
bool ReadNumber(std::string_view word, double& number);

}
