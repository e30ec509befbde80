/*
 * Shows either the still fan or its animation with particles, depending on isOn.
 */
#include "locations/bakery/floor_fan.h"

#include "extensions/behaviours/pictures/object_animation.h"

namespace Tillory::Custom::Bakery {

void TYCBakeryFloorFan::Show() {
  ac.SetVolume(volume);
  fan->SetActive(!isOn);
  if (isOn) {
    anim->SetActive(true);
    anim->PlayTheAnimation();
    psInt->Play();
  } else {
    // Rewound before it is hidden.
    Rewind(anim);
    anim->SetActive(false);
    psInt->Stop();
  }
}

}
