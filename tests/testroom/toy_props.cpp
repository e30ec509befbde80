#include "tests/testroom/toy_props.h"

#include "core/draggable.h"
#include "core/sound_manager.h"

namespace Tillory::Test {

void Squeaker::OnTapped(TYDraggableObject&) { TYSoundManager::Instance->Play(squeak); }

}
