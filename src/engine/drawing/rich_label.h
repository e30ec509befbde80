#pragma once
#include "engine/drawing/world_text.h"

namespace Tillory {

// A text in the world that is known apart from the others, and changes its font with the language.
class [[not_recorded]] RichLabel : public WorldText {};

}
