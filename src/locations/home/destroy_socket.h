#pragma once
#include "extensions/stacking/trash.h"

namespace Tillory::Custom {

// Makes the socket on its object a bin.
class TYCHomeDestroySocket : public Extensions::SwallowingSocket {
 private:
  void OnStarted();
};

}
