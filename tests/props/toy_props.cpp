/*
 * Hands the clip to the sound manager; who sent the tap doesn't matter.
 */
#include "tests/props/toy_props.h"

#include "core/sound/sound_manager.h"
#include "core/toys/draggable.h"

namespace Tillory::Test {

void Squeaker::OnTapped(TYDraggableObject&) { TYSoundManager::Instance()->Play(squeak); }

}
