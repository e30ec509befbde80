#pragma once
#include "extensions/stacking/socket_veto.h"
#include "extensions/stacking/trash.h"

namespace Tillory::Custom::Bakery {

// Beside a socket: it notices only toys whose names contain one of these words. A basket for bread alone.
class TYCSocketAcceptByString : public Extensions::TYESocketVeto {
 public:
  std::vector<std::string> types;  // in upper or lower case

 private:
  void OnCreated();
  bool IgnoreThis(TYDraggableObject& toy, Vector2 position) override;
};

// A socket that sends home what it gets.
class TYCDestroyDraggableOnReceive : public Extensions::SwallowingSocket {
 public:
  Ref<TYSocket> socket;  // or else its own

 private:
  void OnStarted();
};

}
