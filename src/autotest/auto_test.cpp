/*
 * Keeps the first canvas object alive across scenes and destroys later duplicates on creation.
 */
#include "autotest/auto_test.h"

#include "engine/content/scenes.h"
#include "engine/interface/canvas.h"

namespace Tillory {

void AutoTest::OnCreated() {
  if (instance) return DestroyNow(&object);
  if (!GetComponent<Canvas>()) return;
  instance = *this;
  Scenes::Keep(object);
}

}
