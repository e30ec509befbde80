#pragma once
#include "core/behaviour.h"

namespace Tillory::Core {
class TYShareItem;
}

namespace Tillory::FB {

// Lets all people, pets and gifts of the app report when they are carried, without a word in its content.
class [[not_saved]] FB_FamilyEvents : public Core::TYBehaviour {
 private:
  void OnStarted();
  void Watch(Core::TYShareItem& item);
  template <class Gift>
  void Watch(Gift& gift);
};

}
