#pragma once
#include "core/behaviour.h"

namespace Tillory::Extensions {

// Beside somebody's hair, if that has a beard: it stays as it is under a hat or a wig.
class TYEBeard : public TYBehaviour {};

}
