/*
 * Subscribes to an egg when the state is entered and unsubscribes when it is left. Finish ends
 * only the action; the listeners stay.
 */
#include "tests/props/motion_props.h"

namespace Tillory::Test {

void WatchEgg::OnEntered() {
  Ref<Egg> watched = Machine().GetObject<Egg>(egg.name);
  Listen(*watched, "OnCracked", *this, &Hear);
  watched->mayHatch.Add(*this, &WatchEgg::IsLeft);
  Finish();
}

void WatchEgg::OnLeft() {
  Ref<Egg> watched = Machine().GetObject<Egg>(egg.name);
  Unlisten(*watched, "OnCracked", *this, &Hear);
  watched->mayHatch.Remove(*this, &WatchEgg::IsLeft);
}

void WatchEgg::Hear(Object& self, std::span<const Value> arguments) {
  auto& action = static_cast<WatchEgg&>(self);
  // OnCracked carries the egg and then a number, so index 1 is the number.
  action.Variable(action.cracks)->Take(arguments[1]);
  action.Send(action.event);
}

}
