/*
 * Plays the squeaker's own sound through the sound manager when it is tapped.
 */
#include "tests/testroom/toy_props.h"

#include "core/toys/draggable.h"
#include "core/sound/sound_manager.h"

namespace Tillory::Test {

void Squeaker::OnTapped(TYDraggableObject&) { TYSoundManager::Instance->Play(squeak); }

}
