/*
 * Logs drags and socket events, and from the first socket-up on sets the object's local z to 0 in
 * each late frame.
 */
#include "core/drawer/custom_script.h"

#include "core/reports/logging.h"
#include "core/sockets/socket.h"

namespace Tillory::Core {

void CustomScript::HandleDrag() { TYCDebugLogDisplayer::OwnPrinter("drag"); }

void CustomScript::HandleSocketEnter(Sender, TYSocket& socket) {
  TYCDebugLogDisplayer::OwnPrinter("socket enter ", socket.object.name);
}
void CustomScript::HandleSocketExit(Sender, TYSocket& socket) {
  TYCDebugLogDisplayer::OwnPrinter("socket exit ", socket.object.name);
}
void CustomScript::HandleSocketDrag(Sender, TYSocket& socket) {
  TYCDebugLogDisplayer::OwnPrinter("socket drag ", socket.object.name);
}
void CustomScript::HandleSocketUp(Sender, TYSocket& socket) {
  TYCDebugLogDisplayer::OwnPrinter("socket up ", socket.object.name);
  // Nothing in this class clears it again, so one release is enough to pin z.
  isIn = true;
}

void CustomScript::OnLateFrame() {
  if (isIn) SetLocalPositionZ(0);
}

}
