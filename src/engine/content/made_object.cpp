/*
 * Makes an object from the class name in settings, or nothing when that class is unknown, cannot
 * be made or is not of the wanted one, and then fills its baked members.
 */
#include "engine/content/made_object.h"

#include "engine/content/baked.h"
#include "engine/content/building.h"
#include "engine/log.h"

namespace Tillory {

std::unique_ptr<Object> MadeObject::Make(const ClassInfo& wanted) const {
  const ClassInfo* found = ClassInfo::Find(type);
  if (!found || !found->make || !found->IsA(wanted)) {
    LogWarning("No ", wanted.ShortName(), " is called ", type);
    return nullptr;
  }
  std::unique_ptr<Object> made(found->Make());
  ByteReader reader(members);
  if (!members.empty()) FillMembers(reader, *made);
  return made;
}

}
