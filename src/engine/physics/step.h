#pragma once

namespace Tillory {

// Runs the physics steps that the frame's game time holds. After each the contacts are told, then the routines that
// wait for it go on.
void StepPhysics();

}
