#pragma once

namespace Tillory {

// What the frame does for Destroy(): step 8, and, when no game code is on the stack, the freeing of memory.
void DestroyMarked();
void FreeDestroyed();

}
