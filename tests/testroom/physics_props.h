/*
 * Counts the calls of OnJointBroken in a public member for tests to read.
 */
#pragma once
#include "engine/engine.h"

namespace Tillory::Test {

class JointEar : public Component {
 public:
  int broken = 0;

 private:
  void OnJointBroken() { ++broken; }
};

}
