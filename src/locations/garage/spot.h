#pragma once

namespace Tillory::Custom {

class TYCGarageCarTire;

// A machine that works on the car that stands at its spot: a colour picker, the lift, the car wash. TYCGarageParking
// tells it. After a restart it is told again.
class ICarSpot {
 public:
  virtual ~ICarSpot() = default;
  virtual bool TakeCar(TYCGarageCarTire& car) = 0;   // false when it has another one
  virtual void LetCarGo(TYCGarageCarTire& car) = 0;  // only its own is gone
};

}
