/*
 * Finishes a transport under way before a save, by stopping its routines and calling Transport
 * directly.
 */
#include "locations/museum/teleporter.h"

namespace Tillory::Custom {

void TYCTeleporter::OnBeforeSave() {
  if (!animationIsPlaying) return;
  StopAllRoutines();
  Transport();
}

}
