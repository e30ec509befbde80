#pragma once
#include "extensions/household/toilet.h"

namespace Tillory::Custom::Preschool {

// Only while the child looks at the bathroom.
class TYCDaycareRemoveFromToilet : public Extensions::ToiletFlush {
 private:
  bool IsHeard() const override;
};

}
