#pragma once

namespace Tillory {

struct Options;

// Opens an app and plays it until it ends: in a window, or by a script. The result is the program's exit code.
int Play(const Options& options);

}
