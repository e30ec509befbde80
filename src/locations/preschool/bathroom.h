/*
 * Gives the shared toilet flush a preschool class, with nothing added.
 */
#pragma once
#include "extensions/household/toilet.h"

namespace Tillory::Custom::Preschool {

class TYCPreschoolFlushToiletOnRemove : public Extensions::ToiletFlush {};

}
