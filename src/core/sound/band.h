#pragma once

namespace Tillory::Core {

// A prop whose tunes are heard beside others, such as a band's: of all other tunes in a room only the last one is.
class IPlaysAlong {
 public:
  virtual ~IPlaysAlong() = default;
};

}
