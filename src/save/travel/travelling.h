#pragma once

namespace Tillory {
struct ClassInfo;
}

namespace Tillory::Core {

// Any app can write any class into the record of somebody who travels. Only those come along that content has on what
// can be carried, whichever app it belongs to, and the few that the game adds to it.
bool MayTravel(const ClassInfo& type);

}
