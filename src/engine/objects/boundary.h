#pragma once
#include <exception>

namespace Tillory {

class Object;
void ReportError(const Object* who, const char* what);

// Runs game code where the engine calls it: an error is logged, and the engine goes on with the next callee.
template <class F>
bool Guard(const Object* who, F&& call) {
  try {
    call();
    return true;
  } catch (const std::exception& error) {
    ReportError(who, error.what());
  } catch (...) {
    ReportError(who, "Unknown error");
  }
  return false;
}

}
