#pragma once
#include "save/rooms/static_savers.h"

namespace Tillory::Extensions {
class TYEClickObjectAnimation;
}

namespace Tillory::Custom {

// The frame of the animation on its object, and how it plays.
class ClickObjectAnimationSaver : public StaticSaverBase {
 public:
  std::string GetData() override;
  void SetData(std::string_view data) override;

 private:
  void OnCreated() override;
  Ref<Extensions::TYEClickObjectAnimation> clickObjectAnimation;
};

}
