/*
 * Gives the shared blackboard and chalk preschool classes, with nothing added.
 */
#pragma once
#include "extensions/household/blackboard.h"

namespace Tillory::Custom {

class TYCPreschoolBlackboard : public Extensions::TYEBlackboard {};
class TYCPreschoolChalk : public Extensions::TYEChalk {};

}
