#pragma once
#include "services/promotion/promotion_buttons.h"

namespace Tillory::Test {

// Lets the balloon rise, and takes it away at its OK.
class BalloonOffer : public Behaviour {
 public:
  Ref<UIPopUpBalloonCrossPromo> balloon;
  Ref<Sprite> picture;
  int32_t accepted = 0;

  void Offer() {
    balloon->transform.SetLocalScale({0, 0, 1});
    balloon->ShowPopup(false, "more_games", true, "permission_yes", picture, {*this, &BalloonOffer::Accept});
  }

 private:
  void Accept() {
    ++accepted;
    balloon->Hide();
  }
};

}
