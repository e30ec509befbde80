/*
 * Sets the preference DisableSave to 1 when the object is created.
 */
#include "tests/props/unsaved_game.h"

#include "engine/services/preferences.h"

namespace Tillory::Test {

void UnsavedGame::OnCreated() { Preferences::SetInt("DisableSave", 1); }

}
