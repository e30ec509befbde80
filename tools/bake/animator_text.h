#pragma once
#include "tools/bake/text.h"

namespace Tillory {

class Faults;

// Turns the text of an animator into that of the settings that it stands for: an AnimatorController with its states.
//
//   - Default                                       the first state is the one that it begins in
//       Clapper  angle  0=0                         an object, what changes of it, and how it is at which second
//   - ring  next Default                            also: speed 2, loop, lasts 3
//       Clapper  angle  0=0 0.1=14 0.3=-12 0.7=0
//       Face     sprite 0=eyes-closed 0.4=eyes-open
//       self     color stepped  0=white 1=clear
//       at 0.4 Say "ding"                           calls a method of the components beside the animator
//       to Open when open=true                      or: to Open on Knock
//       behaviour course/playing                    settings that hear of the state
//   - still  back ring                              the same, from its end to its beginning
void ReadAnimator(TextFile& file, Faults& faults);

// The objects that an animator changes, by their paths from its own down. ReadAnimator() must be done with the text.
std::vector<std::string> FindAnimatedObjects(const TextFile& file);

}
