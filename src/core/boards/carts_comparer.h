#pragma once

namespace Tillory {

// The largest comes first.
template <class T>
struct CartsComparer {
  bool operator()(const T& a, const T& b) const { return b < a; }
};

}
