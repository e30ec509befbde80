#pragma once

namespace Tillory {

// For what is done at the start and again after each load: however often it is called, the method hears the event once.
template <class Happening, class T, class Method>
void ListenOnce(Happening& event, T& target, Method method) {
  event.Remove(target, method);
  event.Add(target, method);
}

}
