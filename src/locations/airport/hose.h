#pragma once
#include "extensions/household/hose.h"

namespace Tillory::Custom::Airport {

// The hose of a breathing mask, or of the lemonade.
class TYCAirportHose : public Extensions::TYEHose {};

// What hangs on one, and sprays while it is held.
class TYCAirportFullHose : public Extensions::TYEFullHose {};

}
