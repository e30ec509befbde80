#pragma once
#include <string>

#include "engine/sound/samples.h"

namespace Tillory {

// All that makes a baked sound unfit for a small speaker and a small child, or nothing. One that goes round or lasts
// longer than 3 s lies behind others, and is as quiet, unless it is known to answer a touch.
std::string FindSoundFault(const SoundFile& sound, bool isAnswer = false);

// "0.35 s, heard at -26 dB, peak -9 dB", and what is wrong with it.
std::string DescribeSound(const SoundFile& sound);

}
