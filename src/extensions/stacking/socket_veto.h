#pragma once
#include "core/behaviour.h"

namespace Tillory::Extensions {

// The base of filters: a socket doesn't notice the toys that it ignores.
class [[not_saved]] TYESocketVeto : public TYBehaviour {
 protected:
  void Guard(const Ref<TYSocket>& socket);  // from now on; may be called again
  virtual bool IgnoreThis(TYDraggableObject& toy, Vector2 position) = 0;
};

}

namespace Tillory::Custom {

// Its socket doesn't notice toys with certain components: a chair that takes no pets.
class TYCMallSocketIgnore : public Extensions::TYESocketVeto {
 public:
  Ref<TYSocket> socket;  // or else its own
  std::vector<std::string> ignoreComponent;

 private:
  void OnStarted();
  bool IgnoreThis(TYDraggableObject& toy, Vector2 position) override;
};

}
