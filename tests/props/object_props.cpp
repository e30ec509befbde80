/*
 * Collects the life of all Diaries in one shared list, in the order of the calls.
 */
#include "tests/props/object_props.h"

namespace Tillory::Test {

std::vector<std::string> Diary::lines;

std::string Diary::Take() {
  std::string all;
  for (auto& line : std::exchange(lines, {})) all += (all.empty() ? "" : ", ") + line;
  return all;
}

void Diary::Write(const char* what) {
  lines.push_back(object.name + " " + what);
  // Compares without the object's name: "created" matches the line "Lamp created".
  if (awaited == what) OnAwaited(*this);
}

void Diary::OnCreated() {
  Write("created");
  if (switchOff) switchOff->SetActive(false);
  if (destroy) DestroyNow(destroy);
}

}
