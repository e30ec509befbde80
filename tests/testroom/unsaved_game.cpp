/*
 * Sets the preference DisableSave to 1 as soon as it is created.
 */
#include "tests/testroom/unsaved_game.h"

#include "engine/time/preferences.h"

namespace Tillory::Test {

void UnsavedGame::OnCreated() { Preferences::SetInt("DisableSave", 1); }

}
