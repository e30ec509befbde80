/*
 * Lets a machine's state make one socket or one toy turn down partners. On entry, an action finds
 * the component through its variable and adds its own test to that component's interrogations; on
 * leaving it takes the test off again. Both tests tell the machine who was asked about, then leave
 * the answer to IgnoreOptions::ShouldIgnore.
 */
#include "core/toys/ignoring.h"

#include "core/pool/identifier.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/utilities.h"
#include "engine/machines/state_machine.h"

namespace Tillory::Core {

bool IgnoreOptions::ShouldIgnore(StateMachine& machine, const SceneObject& object) const {
  if (machine.GetBool(ignoreAll.name)) return true;
  Ref<TYIdentifier> identifier;
  TYUtilities::GetIdentifier(object, identifier);
  return std::ranges::any_of(ignoreOptions, [&](const IgnoreOption& option) {
    // Find comes first, so an option whose number variable the machine lacks can't match by
    // whatever GetInt would give. If the variable holds 7, an object with ID 7 is ignored whatever
    // its tag.
    bool hasNumber = identifier && machine.Find(VariableKind::Int, option.ID.name);
    if (hasNumber && identifier->ID == machine.GetInt(option.ID.name)) return true;
    std::string tag = machine.GetText(option.tag.name);
    // A blank tag matches nothing, or else it would match objects whose tag is blank too.
    return !tag.empty() && object.tag == tag;
  });
}

void SocketIgnoreDraggable::OnEntered() {
  ignoring = ComponentIn<TYSocket>(socket);
  if (ignoring) ignoring->draggableIgnoreInterogations.Add(*this, &SocketIgnoreDraggable::ShouldIgnoreSocket);
  Finish();
}

void SocketIgnoreDraggable::OnLeft() {
  // Goes by the component kept on entry, since the variable may name another one by now.
  if (ignoring) ignoring->draggableIgnoreInterogations.Remove(*this, &SocketIgnoreDraggable::ShouldIgnoreSocket);
}

bool SocketIgnoreDraggable::ShouldIgnoreSocket(TYDraggableObject& toy, Vector2) {
  Send(onIgnoredObject);
  if (MachineVariable* last = Variable(draggable)) last->Take(toy);
  return ignore.ShouldIgnore(Machine(), toy.object);
}

void DraggableIgnoreSocket::OnEntered() {
  ignoring = ComponentIn<TYDraggableObject>(draggable);
  if (ignoring) ignoring->socketIgnoreInterogations.Add(*this, &DraggableIgnoreSocket::ShouldIgnoreSocket);
}

void DraggableIgnoreSocket::OnLeft() {
  if (ignoring) ignoring->socketIgnoreInterogations.Remove(*this, &DraggableIgnoreSocket::ShouldIgnoreSocket);
}

bool DraggableIgnoreSocket::ShouldIgnoreSocket(TYSocket& asked) {
  Send(onIgnoredObject);
  if (MachineVariable* last = Variable(socket)) last->Take(asked);
  return ignore.ShouldIgnore(Machine(), asked.object);
}

}
